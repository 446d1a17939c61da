#pragma once

#include <cstdint>
#include <optional>

#include "net/records/actions.h"

namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata
namespace net {
class GameSession;
}

namespace features {

// What a server would make of the own character's casts, where there is none. Owned by the app.
class FightAnswers {
 public:
  explicit FightAnswers(const gamedata::GameDataContext& data) : data_(data) {}

  void OnSession(net::GameSession& session);

 private:
  void Cast(const gamedata::SkillRow& skill, std::uint32_t targetId,
            const std::optional<net::PlaceF>& slide = {}) const;
  void BeginBuff(const gamedata::SkillRow& skill);

  const gamedata::GameDataContext& data_;
  net::GameSession* session_ = nullptr;
  std::uint32_t buffs_ = 0;  // begun so far
};

}  // namespace features
