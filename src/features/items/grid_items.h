#pragma once

#include <cstdint>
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

// Another number than before when other things lie there, or in other places.
std::uint64_t StateOf(const std::vector<net::InventoryItem>& things, std::uint64_t before);

}  // namespace features
