#pragma once

#include <memory>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "rules/tables.h"

namespace sample {

// All tables of the sample game, as clients read them: what the practice server hands out, who
// lives where, and what its clients send.
class GameTables : public rules::Tables {
 public:
  static const GameTables& Get();  // read at the first call

  const gamedata::ReferenceData& Data() const override { return *data_; }

 private:
  GameTables();
  std::shared_ptr<const gamedata::ReferenceData> data_;
};

}  // namespace sample
