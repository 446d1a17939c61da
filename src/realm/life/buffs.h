#pragma once

#include "realm/world/entities.h"

namespace realm {

class Realm;

// Skills that stay on somebody for a while. Players take theirs along through gates, and find them
// again when they come back another time.
class Buffs {
 public:
  explicit Buffs(Realm& realm);

  // Its token; 0: he is under a stronger one of its kind. One that is there already is renewed, a
  // weaker one gives way.
  std::uint32_t Begin(Entity& one, std::uint32_t skill, Time::duration length,
                      const Entity* by = nullptr);
  void End(std::uint32_t token);
  void EndAll(std::uint32_t id);  // of somebody
  bool IsOn(std::uint32_t id, std::uint32_t token) const;
  Time::duration LeftOf(std::uint32_t token) const;  // none: it has ended

 private:
  struct Buff {
    std::uint32_t On;
    Time Until;
    std::uint32_t SkillId;
    std::uint8_t Own;  // 1: he has cast it himself
  };
  void End(std::uint32_t on, std::vector<std::uint32_t> tokens);
  struct Resting;  // while he isn't there
  void Start(std::uint32_t token, const Buff& buff);
  void Rest(Client& client);
  void GoOn(Client& client);
  std::uint32_t LeftMs(const Buff& buff) const;
  void Describe(Client& client);
  Realm& realm_;
  std::map<std::uint32_t, Buff> running_;  // by token
};

}  // namespace realm
