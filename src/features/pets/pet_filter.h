#pragma once

#include <cstdint>

namespace gamedata {
struct ObjectRow;
}

namespace features {

// What the pet that gathers may fetch. A value; the numbers of the kinds are stored.
class PetFilter {
 public:
  enum class Kind : std::uint8_t {
    PicksUp,   // without it, nothing
    OwnDrops,  // nothing else
    // Without any of these, everything but trade goods.
    Gold,
    Potions,
    Scrolls,
    Ammunition,
    Weapons,
    Shields,
    Armour,
    Jewels,
    Rare,
    Elixirs,
    Stones,
    Materials,
    QuestItems,
    TradeGoods,
    Others,
  };
  static constexpr int Kinds = static_cast<int>(Kind::Others) + 1;

  PetFilter() = default;
  explicit PetFilter(std::uint64_t mask) : mask_(mask) {}

  std::uint64_t Mask() const { return mask_; }
  bool Has(Kind kind) const { return (mask_ >> static_cast<int>(kind) & 1) != 0; }
  void Set(Kind kind, bool on);
  bool Takes(Kind kind, bool ownDrop) const;
  bool TakesAll() const { return mask_ == 1; }

 private:
  std::uint64_t mask_ = 1;
};

// Which kind a thing on the ground is.
PetFilter::Kind PetFilterKindOf(const gamedata::ObjectRow& row);

}  // namespace features
