#pragma once

#include "rules/tables.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace app {

// Tells the session what the loaded game data knows: the kinds of items, without which no list of
// them can be read, what levels take, and what buffs come with.
class GameRecordTables : public rules::Tables {
 public:
  explicit GameRecordTables(const gamedata::GameDataContext& data) : data_(data) {}

  const gamedata::ReferenceData& Data() const override;
  void OnSession(net::GameSession& session);

 private:
  const gamedata::GameDataContext& data_;
};

}  // namespace app
