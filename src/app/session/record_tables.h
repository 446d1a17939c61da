#pragma once

#include "net/records/fields.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace app {

// Tells the session what the loaded game data knows: the kinds of items, without which no list of
// them can be read, what levels take, and what buffs come with.
class GameRecordTables : public net::RecordTables {
 public:
  explicit GameRecordTables(const gamedata::GameDataContext& data) : data_(data) {}

  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;
  std::uint64_t ExperienceOf(int level) const override;
  std::uint8_t SkillFlagsOf(std::uint32_t skill) const override;
  void OnSession(net::GameSession& session);

 private:
  const gamedata::GameDataContext& data_;
};

}  // namespace app
