#pragma once

#include "gamedata/tables/level_table.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "net/records/fields.h"

namespace sample {

// The items and levels of the sample game: what the practice server hands out, and what its clients
// send.
class GameTables : public net::RecordTables {
 public:
  static const GameTables& Get();  // read at the first call

  const gamedata::ObjectTable& Items() const { return items_; }
  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override;
  std::uint64_t ExperienceOf(int level) const override { return levels_.Experience(level); }

 private:
  GameTables();
  gamedata::ObjectTable items_;
  gamedata::LevelTable levels_;
};

}  // namespace sample
