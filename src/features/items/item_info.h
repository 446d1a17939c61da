#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/info_lines.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace net {
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net

namespace features {

// What a tip says of an item. `own` compares it with what is worn and tells whether it can be; null
// does neither. `longForm` adds what a small screen has no room for.
std::vector<hud::InfoLine> ItemInfoLines(const gamedata::GameDataContext& data,
                                         const net::InventoryItem& item,
                                         const net::OwnCharacterState* own, bool longForm = false);

// The client's word for a kind of weapon, in English; empty: none.
std::string_view WeaponKindName(int kind);

// The name as it is shown, "Lantern Sword (+3)", in its rarity's ink.
std::string ItemName(const gamedata::GameDataContext& data, const net::InventoryItem& item);
engine::Color ItemInk(const gamedata::ObjectRow& row);

}  // namespace features
