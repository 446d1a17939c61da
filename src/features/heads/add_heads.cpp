#include "features/basics.h"
#include "features/feature_table.h"
#include "features/heads/head_marks.h"
#include "features/subjects.h"
#include "render/effects/effect_store.h"

namespace features {

void AddHeads(FeatureTable& table, const Basics& basics) {
  table.Make<HeadMarks>("head marks", table.Get<render::EffectStore>(), basics.Models);
}

}  // namespace features
