/*
 * Checks how moves within a bag are planned, using seven invented kinds of item instead of real
 * game data. Each test builds a character's state, asks a planner for a move, carries it out with
 * net::ApplyMove and compares the bag as one line of text. A planner that refuses gives back
 * nothing. Comparing the whole bag also catches changes in slots that the move shouldn't touch.
 */
#include "rules/bag_moves.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "net/records/bag_rules.h"

namespace rules {
namespace {

using net::InventoryItem, net::ItemClass, net::ItemMoveRecord, net::MoveKind;
using net::OwnCharacterState;

constexpr std::uint32_t Draught = 1, Ring = 2, Helmet = 3, Sword = 4, Bow = 5, Shield = 6,
                        Wings = 7;

// Draughts stack to 50 and have -1 for a slot, so they can't be worn; an id not named here counts
// as worn at slot 0, like the helmet.
struct ItemKinds : net::RecordTables {
  std::optional<ItemKind> ItemKindOf(std::uint32_t refId) const override {
    if (refId == Draught) return ItemKind{3, false, -1, 50};
    if (refId == Wings) return ItemKind{.TypeId2 = 1, .WornSlot = 2, .Costume = true};
    // The last number is all that sets a sword's kind apart from a bow's, so it alone makes the
    // bow drive out the shield below.
    if (refId == Sword || refId == Bow)
      return ItemKind{1, false, net::WeaponSlot, 1, refId == Sword ? 2 : 6};
    return ItemKind{1, false, refId == Ring ? 11 : refId == Shield ? net::ShieldSlot : 0, 1};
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

// Writes slot:id x count and a space for each item, which is why the expected texts end in one.
// The state comes as a copy, so sorting it leaves the caller's order alone.
std::string Text(OwnCharacterState own) {
  std::ranges::sort(own.Inventory, {}, &InventoryItem::Slot);
  std::string text;
  for (const auto& item : own.Inventory)
    text += fmt::format("{}:{}x{} ", item.Slot, item.RefId, item.Count);
  return text;
}

TEST(BagMovesTest, MovesJoinSplitAndSwap) {
  struct Case {
    int From, To, Count;
    const char* After;  // empty: refused
  };
  // A count of 0 moves the whole stack. From 13 to 14, 30 draughts meet a stack of 45 with a limit
  // of 50, so 5 go over and 25 stay. Equal rings that change places (15 to 11) look as before; a
  // text that isn't empty shows the move was allowed.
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
        PlanMove(own, ItemKinds(), static_cast<std::uint8_t>(test.From),
                 static_cast<std::uint8_t>(test.To), static_cast<std::uint16_t>(test.Count));
    if (move) net::ApplyMove(own, *move);
    EXPECT_EQ(move ? Text(own) : "", test.After);
  }
}

TEST(BagMovesTest, BothHandsHoldOneWeaponOrAShieldBeside) {
  struct Case {
    std::vector<InventoryItem> Before;
    int From, To;
    const char* After;  // empty: refused
  };
  // With a size of 15 the bag has just slots 13 and 14. In the first case the sword goes to 13,
  // where the bow was, and the shield to 14; in the last a ring lies at 14, so the shield has
  // nowhere to go and nothing moves.
  const Case cases[] = {
      {{Item(6, Sword), Item(7, Shield), Item(13, Bow)}, 13, 6, "6:5x1 13:4x1 14:6x1 "},
      {{Item(7, Shield), Item(13, Bow)}, 13, 6, "6:5x1 13:6x1 "},
      {{Item(6, Bow), Item(14, Shield)}, 14, 7, "7:6x1 13:5x1 "},
      {{Item(6, Sword), Item(7, Shield), Item(14, Bow)}, 6, 14, "6:5x1 13:6x1 14:4x1 "},
      {{Item(6, Bow), Item(13, Sword)}, 13, 6, "6:4x1 13:5x1 "},
      {{Item(6, Sword), Item(7, Shield), Item(13, Bow), Item(14, Ring)}, 13, 6, ""},
  };
  for (const Case& test : cases) {
    OwnCharacterState own;
    own.BagSize = 15;
    own.Inventory = test.Before;
    SCOPED_TRACE(Text(own));
    const auto moves = PlanMoves(own, ItemKinds(), static_cast<std::uint8_t>(test.From),
                                 static_cast<std::uint8_t>(test.To), 0);
    for (const ItemMoveRecord& move : moves) net::ApplyMove(own, move);
    EXPECT_EQ(moves.empty() ? "" : Text(own), test.After);
  }
}

TEST(BagMovesTest, CostumesHaveSlotsOfTheirOwn) {
  OwnCharacterState own;
  own.BagSize = 15;
  own.Inventory = {Item(13, Wings), Item(14, Ring)};
  own.AvatarItems = {Item(2, Wings)};
  EXPECT_FALSE(PlanMove(own, ItemKinds(), 13, 2, 0)) << "that is where shoulders are worn";
  EXPECT_FALSE(PlanCostumeOn(own, ItemKinds(), 14));
  EXPECT_FALSE(PlanCostumeOff(own, 2, 14)) << "something lies there";
  auto change = PlanCostumeOn(own, ItemKinds(), 13);
  ASSERT_TRUE(change);
  net::ApplyMove(own, *change);
  EXPECT_EQ(Text(own), "13:7x1 14:2x1 ") << "the old ones come back";
  // Slot 13 has to be empty for the costume to come off into it, as the ring takes the other one.
  own.Inventory = {Item(14, Ring)};
  change = PlanCostumeOff(own, 2, 13);
  ASSERT_TRUE(change);
  net::ApplyMove(own, *change);
  EXPECT_EQ(Text(own), "13:7x1 14:2x1 ");
  EXPECT_TRUE(own.AvatarItems.empty());
}

TEST(BagMovesTest, AFullBagTakesOnlyWhatJoins) {
  OwnCharacterState own;
  own.BagSize = 15;
  own.Inventory = {Item(13, Draught, 30), Item(14, Ring)};
  EXPECT_FALSE(PlanGain(own, ItemKinds(), Item(0, Ring)));
  // 30 and 21 make 51, one over the limit, and no slot is free for the rest; 20 fill the stack
  // exactly.
  EXPECT_FALSE(PlanGain(own, ItemKinds(), Item(0, Draught, 21)));
  const auto gained = PlanGain(own, ItemKinds(), Item(0, Draught, 20));
  ASSERT_TRUE(gained);
  net::ApplyMove(own, *gained);
  EXPECT_EQ(Text(own), "13:1x50 14:2x1 ");
  EXPECT_EQ(net::CountBagItems(own, Draught), 50);
  // Taking 60 from a stack of 50 removes the stack; the count doesn't wrap around below zero.
  net::ApplyMove(own, {.Kind = MoveKind::Gone, .Source = 13, .Count = 60});
  EXPECT_EQ(Text(own), "14:2x1 ");
}

}  // namespace
}  // namespace rules
