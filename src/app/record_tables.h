#pragma once

#include "net/records/fields.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace app {

// Tells the session what kind each item is, without which no list of items can be read.
class GameRecordTables : public net::RecordTables {
 public:
  explicit GameRecordTables(const gamedata::GameDataContext& data) : data_(data) {}

  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;
  void OnSession(net::GameSession& session);

 private:
  const gamedata::GameDataContext& data_;
};

}  // namespace app
