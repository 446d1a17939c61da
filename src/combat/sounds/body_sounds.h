#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/geometry.h"
#include "net/records/actions.h"
#include "world/entities/entity_service.h"

namespace gamedata {
struct SkillRow;
}
namespace render {
class SoundPlayer;
}
namespace world {
struct EntityScope;
class ModelStore;
}  // namespace world

namespace combat {

// What bodies are heard to do: steps by the ground below them, swings by the weapon, voices, and
// blows that land. Joined to the registry of entities; main thread only.
class BodySounds final : public world::EntityService {
 public:
  BodySounds(const world::EntityScope& scope, const world::ModelStore& models,
             render::SoundPlayer& sounds)
      : scope_(scope), models_(models), sounds_(sounds) {}

  // A blow that hurts, by who deals it; null: nobody knows.
  void PlayHitSound(const net::HitRecord& hit, const world::Figure* caster,
                    const gamedata::SkillRow* skill);
  void PlayBlockSound(const net::HitRecord& hit, const world::Figure& target);
  void PlayActivationSound(const world::Figure& caster, const gamedata::SkillRow* skill);

  // What his animation tells.
  void ClipEvent(world::Figure& figure, const gamedata::ModelFile::Event& event) override;

 private:
  using Event = gamedata::ModelFile::Event;
  void PlayEntitySound(const world::Figure& figure, std::string_view event);
  void PlaySwing(const world::Figure& figure, std::string_view event);
  void PlayCharacterHit(const net::HitRecord& hit, const world::Figure& caster,
                        const gamedata::SkillRow* skill);
  void PlayVoice(const world::Figure& figure, std::string_view event, bool critical);
  // That the object of this figure has in the table of sounds; empty: none.
  std::string_view EntitySoundSetName(const world::Figure& figure);
  const gamedata::SkillRow* Skill(std::uint32_t id) const;
  std::string_view SkillChainRootCode(const gamedata::SkillRow* skill) const;
  int WeaponKindOf(const world::Figure& figure) const;

  const world::EntityScope& scope_;
  const world::ModelStore& models_;  // knows the game data
  render::SoundPlayer& sounds_;
  std::unordered_map<std::uint32_t, std::string> soundSets_;  // by object
};

std::string_view WeaponTypeName(int weaponKind);  // "SWORD"; "PUNCH" without one

}  // namespace combat
