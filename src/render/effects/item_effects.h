#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "engine/core/object.h"

namespace gamedata {
struct ItemEffectRow;
}
namespace world {
class BodyModel;
class ModelStore;
class ShownModel;
}  // namespace world

namespace render {

class EffectStore;

// Lights on what bodies wear, as "itemeffect.txt" says: blades that were made better, moonstones.
// Each goes with its thing. The player may switch all of them off. Owned by the app, which makes it
// after the models; main thread only.
class ItemEffects {
 public:
  static constexpr bool RunsInBackground = false;

  ItemEffects(world::ModelStore& models, EffectStore& effects, std::function<bool()> wanted);

  void Tick();  // asks whether they are wanted

 private:
  struct Thing {
    world::BodyModel& Body;
    std::string_view Code;
    int Plus;
    const std::vector<world::ShownModel>& Models;
  };
  void Light(const Thing& thing);
  void Play(const Thing& thing, const gamedata::ItemEffectRow& row);

  world::ModelStore& models_;
  EffectStore& effects_;
  std::function<bool()> wanted_;
  std::vector<engine::Handle<engine::Object>> playing_;  // and some that are gone
  bool on_ = true;
  engine::Subscription worn_;
};

}  // namespace render
