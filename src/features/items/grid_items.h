#pragma once

#include <vector>

#include "hud/kit/item_grid.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
struct OwnCharacterState;
}

namespace features {

// Things as the slots of a window show them, with what is wrong for `own` to wear; null: nothing
// is.
std::vector<hud::ItemGrid::Item> GridItems(const gamedata::GameDataContext& data,
                                           const std::vector<net::InventoryItem>& things,
                                           const net::OwnCharacterState* own);

}  // namespace features
