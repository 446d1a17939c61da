#pragma once

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "rules/tables.h"

namespace realm {

// The tables of the game that is played; whoever makes a realm brings them.
struct GameTables {
  static const rules::Tables& Get();
};

}  // namespace realm
