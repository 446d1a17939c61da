#pragma once

#include <map>

#include "engine/core/event.h"
#include "net/records/actions.h"
#include "sample/server/world/entities.h"

namespace gamedata {
struct SkillRow;
}

namespace sample {

class Realm;

// Whoever fights walks up to the other one and strikes again and again; skills come in between. It
// is told as by a real server: a stroke at once with its hits, a cast first, and its hits when they
// fall.
class Fights {
 public:
  explicit Fights(Realm& realm);

  void Attack(Entity& one, const Entity& target);
  // 0: it begins as soon as he is near enough and free; else why not.
  std::uint16_t Cast(Entity& one, const gamedata::SkillRow& skill, std::uint32_t target,
                     const std::optional<net::PlaceF>& aim = {});
  // What somebody has left there strikes for him.
  void GoOff(std::uint32_t by, const Entity& trap, const gamedata::SkillRow& skill, Entity& target);
  void End(Entity& one);
  void EndWithRide(Client& client);            // what he sits on may fight too
  void BreakOff(Entity& one);                  // also a skill that he is in the middle of
  static std::uint32_t TargetOf(Entity& one);  // 0: it is at peace
  static bool MayStrike(const Entity& one, const Entity& target);

  engine::Event<Entity*, Entity*> Struck;  // and by whom
  engine::Event<Entity*> GivenUp;          // whatever he was at, by his own wish
  // A skill that is to stay at a place.
  engine::Event<Entity*, const gamedata::SkillRow*, net::PlaceF> Placed;
  // Of the next blow, whoever strikes it.
  std::optional<net::HitRecord> Laid;
  bool Returned = false;  // the next thing that flies comes back to who has sent it

 private:
  struct Fight;
  static Fight& Of(Entity& one);
  void Begin(Entity& one);
  void Again(Entity& one, Time::duration wait);
  void Step(Entity& one);
  bool ComesNear(Entity& one, const Entity& target, float reach);
  void Act(Entity& one, std::uint32_t target, const gamedata::SkillRow& skill);
  // Null: he has broken off what he began then, fallen or gone.
  Entity* StillAt(std::uint32_t id, std::uint32_t deed);
  void Land(Entity& one, std::uint32_t target, const gamedata::SkillRow& skill);
  void TakeEffect(Entity& one, Entity& target, const gamedata::SkillRow& skill);
  std::vector<net::HitRecord> Blows(const Entity& one, Entity& target,
                                    const gamedata::SkillRow& skill);
  void ApplyOnArrival(Entity& one, const Entity& target, const gamedata::SkillRow& skill,
                      const std::vector<net::HitRecord>& hits);
  bool SendsBack(const Entity& one);
  void Return(std::uint32_t by, std::uint32_t to, const gamedata::SkillRow& skill,
              std::vector<net::HitRecord> hits);
  Time::duration FlightTo(const Entity& one, const Entity& target) const;
  void ApplyLater(Time::duration wait, std::uint32_t by, const std::vector<net::HitRecord>& hits);
  void Apply(std::uint32_t by, const std::vector<net::HitRecord>& hits);
  void Tell(const Entity& one, std::uint8_t state, net::ActionState::Action kind) const;

  Realm& realm_;
  std::uint32_t numbers_ = 0;
};

}  // namespace sample
