#pragma once

#include <cstdint>

namespace gamedata {
struct ObjectRow;
struct ReferenceData;
}  // namespace gamedata
namespace net {
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net

// When somebody drinks by himself, and what.
namespace automation::AutoPotionRules {

enum class Kind : std::uint8_t { Health, Mana, Cure, PetHealth };
inline constexpr int Kinds = 4;

bool IsOf(const gamedata::ObjectRow& item, Kind kind);
constexpr bool IsLow(std::uint64_t value, std::uint64_t most, int percent) {
  return most > 0 && value * 100 < most * static_cast<std::uint64_t>(percent);
}
// The chosen one, else of the smallest stack; null: he has none. `states`: what a cure is to end.
const net::InventoryItem* Choose(const net::OwnCharacterState& own,
                                 const gamedata::ReferenceData& data, Kind kind,
                                 std::uint32_t chosen, std::uint32_t states = 0);

}  // namespace automation::AutoPotionRules
