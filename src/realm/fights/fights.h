#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <utility>

#include "engine/core/event.h"
#include "net/records/actions.h"
#include "realm/world/entities.h"

namespace gamedata {
struct SkillRow;
}

namespace realm {

class Realm;

// Whoever fights walks up to the other one and strikes again and again; skills come in between. It
// is told as by a real server: a stroke at once with its hits, a cast first, and its hits when they
// fall. What those do is the business of `Blows`.
class Fights {
 public:
  explicit Fights(Realm& realm);

  // As the game messages of skills know them.
  enum Refusal : std::uint16_t {
    NotReadyYet = 0x3005,
    WrongTarget = 0x3006,
    NoTarget = 0x3011,
    CannotAttackNow = 0x3020,
    NotWhileRiding = 0x3021,
    OfTheParty = 0x3022,
    PetOfTheParty = 0x3023,
    TooLittleMana = 0x30F0,
    WrongWeapon = 0x30F1,
  };

  // How a refusal of strokes is told.
  static constexpr std::uint16_t AttackRequest = 0x8203;
  static constexpr std::uint8_t SkillMessages = 4;  // the category of their texts

  void Attack(Entity& one, const Entity& target);
  std::uint16_t RefusalOfStroke(const Entity& one) const;  // by his weapon; 0: it strikes
  // 0: it begins as soon as he is near enough and free; else why not.
  std::uint16_t Cast(Entity& one, const gamedata::SkillRow& skill, std::uint32_t target,
                     const std::optional<net::PlaceF>& aim = {});
  bool IsReady(Entity& one, const gamedata::SkillRow& skill) const;  // for it, since the last time
  void End(Entity& one);
  void EndWithRide(Client& client);            // what he sits on may fight too
  void BreakOff(Entity& one);                  // also a skill that he is in the middle of
  static bool Casts(Entity& one);              // a skill, and may do nothing else meanwhile
  static std::uint32_t TargetOf(Entity& one);  // 0: it is at peace
  // By its own will or its master's. 0: it may; else why not. `meant`: it has been chosen, and
  // doesn't only stand beside somebody else.
  std::uint16_t RefusalOfBlow(const Entity& one, const Entity& target, bool meant = true) const;
  bool MayStrike(const Entity& one, const Entity& target, bool meant = true) const {
    return RefusalOfBlow(one, target, meant) == 0;
  }

  engine::Event<Entity*> GivenUp;  // whatever he was at, by his own wish
  // A skill that is to stay at a place.
  engine::Event<Entity*, const gamedata::SkillRow*, net::PlaceF> Placed;

 private:
  struct Fight;
  static Fight& Of(Entity& one);
  void Begin(Entity& one);
  void Again(Entity& one, Time::duration wait);
  void Step(Entity& one);
  bool HasFreeWay(const Entity& one, const Entity& target) const;
  bool ComesNear(Entity& one, const Entity& target, float reach, bool flies);
  Time::duration UntilTheyMeet(const Entity& one, const Entity& target, float reach) const;
  void Act(Entity& one, std::uint32_t target, const gamedata::SkillRow& skill);
  // Null: he has broken off what he began then, fallen or gone.
  Entity* StillAt(std::uint32_t id, std::uint32_t deed);
  void Land(Entity& one, std::uint32_t target, const gamedata::SkillRow& skill);
  void TakeEffect(Entity& one, Entity& target, const gamedata::SkillRow& skill);
  void Tell(const Entity& one, std::uint8_t state, net::ActionState::Action kind) const;
  std::uint16_t RefusalOfWeapon(const Entity& one, const gamedata::SkillRow& skill) const;

  bool HasStruck(std::uint32_t by, std::uint32_t other) const;  // a short while ago

  Realm& realm_;
  std::uint32_t numbers_ = 0;
  std::map<std::pair<std::uint32_t, std::uint32_t>, Time> struck_;  // until when it counts
};

}  // namespace realm
