#pragma once

#include <cstdint>

namespace net {
struct InventoryItem;
struct ItemMove;
struct OwnCharacterState;
}  // namespace net

// What lies before others, in an exchange or a stall, stays in its slot of the bag as it is until
// that ends (`OwnCharacterState::LaidOut`). Whatever uses, changes, joins or takes things of the
// bag asks here, and whoever only looks for one of a kind takes another.
namespace rules {

bool IsLaidOut(const net::OwnCharacterState& own, int slot);
// In the bag, and before nobody: he can use it up.
bool IsAtHand(const net::OwnCharacterState& own, const net::InventoryItem& item);
bool Disturbs(const net::OwnCharacterState& own, const net::ItemMove& wish);
// What he can spend: less by what he offers, which is in the purse as well.
std::uint64_t FreeGold(const net::OwnCharacterState& own);

}  // namespace rules
