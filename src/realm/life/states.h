#pragma once

#include "realm/world/entities.h"

namespace gamedata {
struct SkillRow;
}

namespace realm {

class Realm;

// What befalls somebody for a while: frost, fire, sleep. Players take theirs along through gates.
class States {
 public:
  explicit States(Realm& realm);

  // `bits` as `SpawnRecord::StateBits`. One that he has already lasts longer, never shorter.
  void Begin(Entity& one, std::uint32_t bits, Time::duration length, Entity* by = nullptr);
  void End(std::uint32_t id, std::uint32_t bits);  // those that he has
  // What a skill's row says that its blows bring.
  void Strike(Entity& one, const gamedata::SkillRow& skill, Entity& by);

  bool IsRooted(const Entity& one) const;    // stays where he is
  bool IsHelpless(const Entity& one) const;  // does nothing at all
  static bool Aches(const Entity& one);      // loses health to fire, poison or wounds

 private:
  struct State {
    Time Until;
    std::uint32_t By = 0;
  };
  void Tell(const Entity& one) const;
  bool IsFrozenBySkill(const Entity& one) const;  // that lies on him
  void Watch(std::uint32_t id, std::uint32_t bit);
  void Ache(std::uint32_t id, std::uint32_t bit);

  Realm& realm_;
  std::map<std::pair<std::uint32_t, std::uint32_t>, State> running_;  // by whose and which
};

}  // namespace realm
