/*
 * Gives an item its waiting time and the group that shares it, chosen by the item's type numbers;
 * kinds not covered get a rule without delay.
 */
#include "gamedata/tables/reuse_rule.h"

#include "gamedata/tables/object_row.h"

namespace gamedata {

using namespace std::chrono_literals;

ReuseRule ReuseRuleOf(const ObjectRow& item) {
  constexpr int Stackable = 3, Draught = 1, Cure = 2, Scroll = 3;
  constexpr int Vigor = 3, ReturnScroll = 1;
  // Whatever their strength: all red draughts wait together, and all ways home.
  constexpr std::uint32_t Cures = 0x200000, Scrolls = 0x400000;
  if (item.TypeId2 != Stackable) return {};
  switch (item.TypeId3) {
    case Draught:
      // Clearing the two lowest bits puts type words such as 12 to 15 into one group, 12.
      return {item.TypeWord() & ~3u, item.TypeId4 == Vigor ? 4'000ms : 1'000ms};
    case Cure:
      // This group number lies above 16 bits, so it can't meet one made from a type word.
      return {Cures, 1'000ms};
    case Scroll:
      return {Scrolls, item.TypeId4 == ReturnScroll ? 20'000ms : 15'000ms};
    default:
      return {};
  }
}

}  // namespace gamedata
