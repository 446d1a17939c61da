#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/actions.h"
#include "realm/world/entities.h"

namespace gamedata {
struct SkillRow;
}

namespace realm {

class Realm;

bool IsPlain(const gamedata::SkillRow& skill);  // a stroke, not a cast
bool Flies(const gamedata::SkillRow& skill);    // to whoever it strikes

// What strokes and skills do to those whom they hit: how hard, how long they fly there, and who
// sends them back.
class Blows {
 public:
  using Hits = std::vector<net::HitRecord>;
  explicit Blows(Realm& realm) : realm_(realm) {}

  // To be told now; they cost nothing before they are applied.
  Hits Plan(const Entity& one, Entity& target, const gamedata::SkillRow& skill);
  void ApplyOnArrival(Entity& one, const Entity& target, const gamedata::SkillRow& skill,
                      const Hits& hits);
  // What somebody has left there strikes for him.
  void GoOff(std::uint32_t by, const Entity& trap, const gamedata::SkillRow& skill, Entity& target);

  // Some guards throw back what flies: then the hits do nothing, and these go to whoever threw it.
  Hits SendBack(const Entity& target, const gamedata::SkillRow& skill, Hits& hits);
  void ReturnOnArrival(const Entity& one, const Entity& target, const gamedata::SkillRow& skill,
                       const Hits& hits);

  engine::Event<Entity*, Entity*> Struck;  // and by whom; null: he has left
  // All were told that a monster is ended, and by whom; the blow may land after he has left.
  engine::Event<Entity*, Entity*> Doomed;
  // Of the next blow, whoever strikes it.
  std::optional<net::HitRecord> Laid;
  bool Returned = false;  // the next thing that flies comes back to who has sent it

 private:
  bool SendsBack(const Entity& one);
  void Return(std::uint32_t by, std::uint32_t to, const gamedata::SkillRow& skill, Hits hits);
  Time::duration FlightTo(const Entity& one, const Entity& target) const;
  void ApplyLater(Time::duration wait, std::uint32_t by, const Hits& hits);
  void Apply(std::uint32_t by, const Hits& hits);
  Entity* KillerOf(Entity& target, Entity* striker) const;

  Realm& realm_;
};

}  // namespace realm
