#pragma once

#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/fields.h"

namespace sample {

// The items of the sample game: what the practice server hands out, and what its clients send.
class GameTables : public net::RecordTables {
 public:
  static const GameTables& Get();  // read at the first call

  const gamedata::ObjectTable& Items() const { return items_; }
  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;

 private:
  GameTables();
  gamedata::ObjectTable items_;
};

}  // namespace sample
