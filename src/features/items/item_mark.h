#pragma once

#include <cstdint>

namespace gamedata {
class GameDataContext;
}
namespace net {
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net

namespace features {

// What is wrong with something to wear.
enum class ItemMark : std::uint8_t { None, CannotBeWorn, NearBreaking, Broken };

ItemMark InventoryItemMark(const gamedata::GameDataContext& data, const net::InventoryItem& item,
                           const net::OwnCharacterState* own);

}  // namespace features
