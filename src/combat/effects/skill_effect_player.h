#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "combat/effects/skill_effect_table.h"
#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "world/entities/entity_service.h"

namespace engine {
class Clocks;
class Object;
}  // namespace engine
namespace render {
class EffectStore;
}  // namespace render
namespace world {
class BodyModel;
struct EntityScope;
class ModelStore;
}  // namespace world

namespace combat {

// Shows what `skilleffect.txt` names on the bodies of entities, the own character's too. Effects go
// with their bodies; those that last are put on again when a body is made anew. Joined to the
// registry of entities; main thread only.
class SkillEffectPlayer final : public world::EntityService {
 public:
  struct Services {
    world::EntityScope& Scope;
    const world::ModelStore& Models;  // knows the game data
    render::EffectStore& Effects;
    const engine::Clocks& Time;
  };
  explicit SkillEffectPlayer(const Services& services) : services_(services) {}

  // All sounds of effects go through here.
  engine::Callback<void(std::string_view file, engine::Vec3 at)> SoundAtHook;

  // The set of this name, once, or until it is ended. One whose body is still being read waits for
  // it, a while. False when the game has no such set.
  bool PlayNamedEffect(std::uint32_t uniqueId, std::string_view name, bool loops = false);
  // Ends one that loops; nothing when there is none.
  void EndNamedEffect(std::uint32_t uniqueId, std::string_view name);
  bool IsNamedEffectOn(std::uint32_t uniqueId, std::string_view name) const;  // and loops

  // What the use of this item looks like, on whoever uses it.
  void ShowItemEffect(std::uint32_t uniqueId, std::uint32_t itemRefId);

  // The spark of a blow on somebody.
  void ShowHit(world::Figure& target, bool critical);

  const SkillEffectTable& Table();  // of the game data as they are now

  void Step(double now, float seconds) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  using Objects = std::vector<engine::Handle<engine::Object>>;
  struct Named {
    std::uint32_t UniqueId;
    std::string Name;
    bool Loops;
    double GivesUpAt;                     // while a single one has no body
    engine::Handle<world::BodyModel> On;  // that shows it
    Objects Shown;
  };
  world::BodyModel* BodyOf(std::uint32_t uniqueId) const;
  void PutOn(Named& named);  // once it has a body
  engine::Object* PlayRow(world::BodyModel& body, const SkillEffectSetRow& row, bool loops);
  static void End(Objects& objects);

  Services services_;
  std::vector<Named> named_;  // that loop, and single ones that wait for their body
  std::unordered_map<std::uint32_t, std::string> hitFiles_;  // of objects with a spark of their own
  SkillEffectTable table_;
  const void* tableOf_ = nullptr;  // the game data
};

}  // namespace combat
