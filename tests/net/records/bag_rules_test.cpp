#include "net/records/bag_rules.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace net {
namespace {

constexpr std::uint32_t Draught = 1, Ring = 2, Helmet = 3;

struct Tables : RecordTables {
  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override {
    if (refId == Draught) return ItemKind{3, false, -1, 50};
    return ItemKind{1, false, refId == Ring ? 11 : 0, 1};
  }
};

InventoryItem Item(std::uint8_t slot, std::uint32_t refId, std::uint16_t count = 1) {
  InventoryItem item;
  item.Slot = slot;
  item.RefId = refId;
  item.Class = refId == Draught ? ItemClass::Stackable : ItemClass::Equipment;
  item.Count = count;
  return item;
}

std::string Text(OwnCharacterState own) {
  std::ranges::sort(own.Inventory, {}, &InventoryItem::Slot);
  std::string text;
  for (const auto& item : own.Inventory)
    text += fmt::format("{}:{}x{} ", item.Slot, item.RefId, item.Count);
  return text;
}

TEST(BagRulesTest, MovesJoinSplitAndSwap) {
  struct Case {
    int From, To, Count;
    const char* After;  // empty: refused
  };
  constexpr Case cases[] = {
      {13, 20, 0, "0:3x1 11:2x1 14:1x45 15:2x1 16:3x1 20:1x30 "},
      {13, 20, 10, "0:3x1 11:2x1 13:1x20 14:1x45 15:2x1 16:3x1 20:1x10 "},
      {13, 14, 0, "0:3x1 11:2x1 13:1x25 14:1x50 15:2x1 16:3x1 "},  // as far as the stack goes
      {14, 13, 0, "0:3x1 11:2x1 13:1x50 14:1x25 15:2x1 16:3x1 "},
      {13, 15, 0, "0:3x1 11:2x1 13:2x1 14:1x45 15:1x30 16:3x1 "},
      {13, 15, 10, ""},                                            // a part can't change places
      {15, 12, 0, "0:3x1 11:2x1 12:2x1 13:1x30 14:1x45 16:3x1 "},  // the second finger
      {15, 11, 0, "0:3x1 11:2x1 13:1x30 14:1x45 15:2x1 16:3x1 "},
      {15, 0, 0, ""},
      {0, 13, 0, ""},  // nobody wears a draught
      {0, 16, 0, "0:3x1 11:2x1 13:1x30 14:1x45 15:2x1 16:3x1 "},
      {13, 13, 0, ""},
      {13, 30, 0, ""},  // beyond the bag
      {19, 20, 0, ""},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(fmt::format("{} to {}, {}", test.From, test.To, test.Count));
    OwnCharacterState own;
    own.BagSize = 30;
    own.Inventory = {Item(0, Helmet),       Item(11, Ring), Item(13, Draught, 30),
                     Item(14, Draught, 45), Item(15, Ring), Item(16, Helmet)};
    const auto move =
        PlanMove(own, Tables(), static_cast<std::uint8_t>(test.From),
                 static_cast<std::uint8_t>(test.To), static_cast<std::uint16_t>(test.Count));
    if (move) ApplyMove(own, *move);
    EXPECT_EQ(move ? Text(own) : "", test.After);
  }
}

TEST(BagRulesTest, AFullBagTakesOnlyWhatJoins) {
  OwnCharacterState own;
  own.BagSize = 15;
  own.Inventory = {Item(13, Draught, 30), Item(14, Ring)};
  EXPECT_FALSE(PlanGain(own, Tables(), Item(0, Ring)));
  EXPECT_FALSE(PlanGain(own, Tables(), Item(0, Draught, 21)));
  const auto gained = PlanGain(own, Tables(), Item(0, Draught, 20));
  ASSERT_TRUE(gained);
  ApplyMove(own, *gained);
  EXPECT_EQ(Text(own), "13:1x50 14:2x1 ");
  ApplyMove(own, {.Kind = MoveKind::Gone, .Source = 13, .Count = 60});
  EXPECT_EQ(Text(own), "14:2x1 ");
}

}  // namespace
}  // namespace net
