#pragma once

#include <cstdint>
#include <functional>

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
struct Need {
  Kind For = Kind::Health;
  std::uint32_t Chosen = 0;  // kind of thing; 0: any that fits
  std::uint64_t Lacks = 0;   // so much is missing,
  std::uint32_t States = 0;  // or these are to be ended
};
// The chosen one, else the cheapest that is enough, else the strongest; null: he has none that he
// `may` take.
const net::InventoryItem* Choose(const net::OwnCharacterState& own,
                                 const gamedata::ReferenceData& data, const Need& need,
                                 const std::function<bool(const net::InventoryItem&)>& may);

}  // namespace automation::AutoPotionRules
