#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/heads/head_marks.h"
#include "features/heads/plates.h"
#include "features/heads/pointer.h"
#include "features/subjects.h"
#include "render/effects/effect_store.h"
#include "world/entities/entity_settings.h"

namespace features {

void AddHeads(FeatureTable& table, const Basics& basics) {
  table.Make<HeadMarks>("head marks", table.Get<render::EffectStore>(), basics.Models);
  const auto& pointer = table.Make<Pointer>("pointer", basics.Engine, basics.GameFolder);
  table.Make<Plates>(
      "plates", basics.Options, pointer,
      [&phone = basics.Engine.Phone(), &settings = table.Get<world::EntitySettings>()] {
        return phone.Identity().OnPhone || settings.PhoneDropNames;
      });
}

}  // namespace features
