#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "automation/hunt/hunt_records.h"

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
}  // namespace gamedata
namespace net {
struct OwnCharacterState;
}

namespace automation {

// What is bought in town; the numbers are those of `TownLoopSettings::Purchase`.
enum class Supply : std::uint8_t { None, Health, Mana, Cure, Ammunition, ReturnScroll, Other };
inline constexpr std::size_t Supplies = 7;

bool IsOf(Supply kind, const gamedata::ObjectRow& item);
bool IsWished(const TownLoopSettings::Purchase& wish, const gamedata::ObjectRow& item);
// Of ammunition only what his weapon shoots.
int CountOf(const net::OwnCharacterState& own, const gamedata::ReferenceData& data, Supply kind);
// Whoever has no bow in his hands needs no arrows, unless he has named them.
bool HasUseFor(const net::OwnCharacterState& own, const gamedata::ReferenceData& data,
               const TownLoopSettings::Purchase& wish, const gamedata::ObjectRow& item);

// A thing on somebody's shelf.
struct ShopOffer {
  std::uint32_t Npc = 0;  // his kind
  std::uint8_t Tab = 0, Slot = 0;
  std::uint32_t Item = 0;
  std::int64_t Price = 0;  // with his taxes, for one
};

struct SupplyPurchase {
  Supply Kind = Supply::None;
  const ShopOffer* Offer = nullptr;
  int Count = 0;
};

// What is still to be bought, in this order and in stacks: first a part of everything, draughts
// before the rest, then the whole list; as far as the gold and the bag go.
struct ShoppingTrip {
  const net::OwnCharacterState& Own;
  const gamedata::ReferenceData& Data;
  std::span<const TownLoopSettings::Purchase> Wishes;
  std::span<const ShopOffer> Offers;
  std::int64_t Gold = 0;                     // that may be spent
  std::array<std::uint32_t, Supplies> Held;  // what he last had of each kind; 0: nothing yet
  std::vector<SupplyPurchase> Plan() const;

 private:
  const ShopOffer* Choose(const TownLoopSettings::Purchase& wish) const;
};

}  // namespace automation
