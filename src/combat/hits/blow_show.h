#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "combat/hits/hit_numbers.h"
#include "engine/core/geometry.h"

namespace engine {
class Clocks;
}
namespace gamedata {
struct SkillRow;
}
namespace render {
class SoundPlayer;
}
namespace world {
struct EntityScope;
struct Figure;
class ModelStore;
}  // namespace world

namespace combat {

class SkillEffectPlayer;

// One blow that lands on somebody.
struct Blow {
  double At = 0;  // game time
  net::HitRecord Hit;
  std::uint32_t CasterId = 0, SkillId = 0;  // 0: unknown
};

// The one place that shows a blow, whoever has dealt it to whomever: number, sound, spark, the bar,
// and what it does to the body. Part of the `ActionPlayback`; main thread only.
class BlowShow {
 public:
  struct Services {
    world::EntityScope& Scope;
    const world::ModelStore& Models;  // knows the game data
    SkillEffectPlayer& Effects;
    render::SoundPlayer& Sounds;
    const engine::Clocks& Time;
  };
  explicit BlowShow(const Services& services) : services_(services) {}

  HitNumbers Numbers;

  // `last`: nothing else is on its way to him.
  void Land(const Blow& blow, bool last);
  // Blue, over the own character.
  void AddOwnNumber(std::uint32_t value);
  bool IsNearOwnCharacter(std::uint32_t uniqueId, std::uint32_t otherId) const;

 private:
  void AddHitNumber(const Blow& blow);
  void PlaySounds(const Blow& blow, const world::Figure& target);
  void PlayHitSound(const Blow& blow, const world::Figure& caster);
  void React(const net::HitRecord& hit, world::Figure& target);
  void Knock(const net::HitRecord& hit, world::Figure& target);
  const gamedata::SkillRow* SkillOf(const Blow& blow) const;
  int WeaponKindOf(const world::Figure& figure) const;
  std::string_view SoundSetOf(const world::Figure& figure);  // empty for players

  Services services_;
  std::unordered_map<std::uint32_t, std::string> soundSets_;  // by object
};

std::string_view WeaponTypeName(int weaponKind);  // "SWORD"; "PUNCH" without one

}  // namespace combat
