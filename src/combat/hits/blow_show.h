#pragma once

#include <cstdint>
#include <string>

#include "combat/hits/hit_numbers.h"
#include "engine/core/geometry.h"

namespace engine {
class Clocks;
}
namespace world {
struct EntityScope;
struct Figure;
class ModelStore;
}  // namespace world

namespace combat {

class BodySounds;
class SkillEffectPlayer;

bool Hurts(const net::HitRecord& hit);  // rather than missing, or doing good

// One blow that lands on somebody.
struct Blow {
  double At = 0;  // game time
  double Told = 0;
  net::HitRecord Hit;
  int Number = 1;                           // of his blows on this one
  std::uint32_t CasterId = 0, SkillId = 0;  // 0: unknown
  std::uint32_t FlightOf = 0;  // comes with something that flies, of this cast; 0: by itself
};

// The one place that shows a blow, whoever has dealt it to whomever: number, sound, spark, the bar,
// and what it does to the body. Part of the `ActionPlayback`; main thread only.
class BlowShow {
 public:
  struct Services {
    world::EntityScope& Scope;
    const world::ModelStore& Models;  // knows the game data
    SkillEffectPlayer& Effects;
    BodySounds& Sounds;
    const engine::Clocks& Time;
  };
  explicit BlowShow(const Services& services) : services_(services) {}

  HitNumbers Numbers;

  // `last`: nothing else is on its way to him.
  void Land(const Blow& blow, bool last);
  // Blue, over the own character.
  void AddOwnNumber(std::uint32_t value);
  // What somebody's fall has brought, over him.
  void AddGain(std::uint32_t uniqueId, std::string words, engine::Color ink);
  bool IsNearOwnCharacter(std::uint32_t uniqueId, std::uint32_t otherId) const;

 private:
  void AddHitNumber(const Blow& blow);
  void ShowHit(const Blow& blow, const world::Figure& target);
  void SoundHit(const Blow& blow, const world::Figure& target);
  void React(const net::HitRecord& hit, world::Figure& target);
  void Knock(const net::HitRecord& hit, world::Figure& target);

  Services services_;
};

}  // namespace combat
