/*
 * Tidies a storage filled by chance and checks that it ends up in order with nothing lost. A plan
 * gives one move at a time; each goes through PlanTransfer, the rule for moves between slots, and
 * is applied before the next is asked for. Stacks are merged first, then gaps are closed and
 * things sorted.
 */
#include "rules/tidying.h"

#include <gmock/gmock.h>
#include <random>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "net/records/bag_rules.h"
#include "rules/bag_moves.h"
#include "rules/things.h"
#include "sample/server/game_tables.h"

namespace rules {
namespace {

const Tables& All = sample::GameTables::Get();
constexpr std::uint8_t Slots = 255;

// Full to two thirds, by chance.
net::OwnCharacterState MixedStorage() {
  std::vector<const gamedata::ObjectRow*> rows;
  for (const auto& row : All.Data().Objects->All())
    if (row.AsItem() && row.Service && (row.AsItem()->MaxStack > 1 || row.Id % 8 == 0))
      rows.push_back(&row);
  // The fixed seed gives the same storage on each run, and both tests get the same one.
  std::minstd_rand dice(7);
  net::OwnCharacterState own;
  net::Bag& storage = own.Bags[{net::BagKind::Storage}];
  storage.Size = Slots;
  for (int slot = 0; slot < Slots; ++slot) {
    if (dice() % 3 == 0) continue;
    // At most 40 kinds for some 170 filled slots, so that there are stacks to merge.
    const auto& row = *rows[dice() % std::min<std::size_t>(rows.size(), 40)];
    const auto count = 1 + dice() % static_cast<unsigned>(std::max(1, row.AsItem()->MaxStack));
    storage.Items.push_back(NewItem(row, static_cast<std::uint8_t>(slot),
                                    static_cast<std::uint16_t>(row.TypeId2 == 3 ? count : 1)));
  }
  return own;
}

// Adds up the pieces of each id wherever they lie, so merging stacks mustn't change the result.
std::map<std::uint32_t, int> Counts(const std::vector<net::InventoryItem>& things) {
  std::map<std::uint32_t, int> counts;
  for (const auto& thing : things) counts[thing.RefId] += thing.Count;
  return counts;
}

// Each move by the rules that both sides keep to; how many it took.
template <class Plan>
int TidyWith(net::OwnCharacterState& own, Plan plan) {
  auto& things = own.Bags[{net::BagKind::Storage}].Items;
  // The result is -1 when a move was refused or the plan still wanted more after 512; both fail
  // the checks for more than 10 moves.
  for (int moves = 0; moves <= 512; ++moves) {
    const auto next = plan(things, Slots, All);
    if (!next) return moves;
    const auto move = rules::PlanTransfer(own, All,
                                          {.Kind = net::MoveKind::InStorage,
                                           .Source = next->Source,
                                           .Target = next->Target,
                                           .Count = next->Count});
    if (!move) return -1;
    net::ApplyMove(own, *move);
  }
  return -1;
}

TEST(TidyingTest, AFullStorageIsPutInOrderAndLosesNothing) {
  net::OwnCharacterState own = MixedStorage();
  const auto& things = own.Bags[{net::BagKind::Storage}].Items;
  const auto before = Counts(things);
  EXPECT_GT(TidyWith(own, PlanStackMerge), 10);
  EXPECT_EQ(Counts(things), before);
  EXPECT_GT(TidyWith(own, PlanCompactAndSort), 10);
  EXPECT_EQ(Counts(things), before);

  // As many keys as things: if each slot lies below that number, there is no gap. The keys then
  // stand in slot order, and equal ones may follow each other.
  std::vector<int> keys(things.size(), -1);
  for (const auto& thing : things) {
    const auto* row = All.Data().ObjectById(thing.RefId);
    ASSERT_LT(thing.Slot, things.size()) << "a gap";
    keys[thing.Slot] = ItemTypeSortKey(row->TypeId2, row->TypeId3, row->TypeId4);
  }
  EXPECT_TRUE(std::ranges::is_sorted(keys));
}

TEST(TidyingTest, TheFirstThingMovesIntoTheFreeSlot) {
  const net::OwnCharacterState own = MixedStorage();
  const auto& things = own.Bags.at({net::BagKind::Storage}).Items;
  EXPECT_EQ(PlanMoveToInventory(things, 40, All)->Source, things.front().Slot);
  EXPECT_FALSE(PlanMoveToInventory({}, 40, All));
}

}  // namespace
}  // namespace rules
