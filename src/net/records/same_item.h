#pragma once

#include "net/records/items.h"

namespace net {

// What somebody meant still lies there, wherever that is: be it more or less of it, or more worn.
// Null: nothing does.
bool IsStill(const InventoryItem* there, const InventoryItem& meant);

}  // namespace net
