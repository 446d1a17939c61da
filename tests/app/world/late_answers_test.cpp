/*
 * Plays against a practice server that answers 300 milliseconds late and checks what comes of
 * orders given before the earlier ones are answered. SetUp starts that server and enters the
 * world; the tests then tap slots, move stacks or switch sets, and Until runs the app until the
 * own record shows the outcome. Settle follows where a late answer could still upset it. The bag
 * is read afresh at each look, so a wait sees every change.
 */
#include <gmock/gmock.h>

#include "features/items/bag.h"
#include "features/items/bag_transfers.h"
#include "features/items/weapon_sets.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/weapon_sets/weapon_sets_panel.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/storage/storage_window.h"
#include "net/guard/guard_values.h"
#include "net/records/bag_rules.h"
#include "support/world_road.h"

namespace tests {
namespace {

// A player whose fingers are quicker than the server.
class LateAnswersTest : public WorldRoad {
 protected:
  void SetUp() override {
    sample::Scenario slow;
    slow.Delay = std::chrono::milliseconds(300);
    Begin({}, SampleGame().string(), slow);
    Enter();
  }
  const net::InventoryItem* At(int slot) { return net::ItemIn(Own().Inventory, slot); }
  // An empty slot gives 0, so waiting for In(slot) == 0 means waiting until the item has left it.
  std::uint32_t In(int slot) { return At(slot) ? At(slot)->RefId : 0; }
};

TEST_F(LateAnswersTest, TwoQuickTapsDoWhatOneDoes) {
  constexpr int Boots = 5;
  Hud().Inventory->Open = true;
  const std::uint32_t boots = In(Boots);
  ASSERT_NE(boots, 0u);
  // Both are read before the taps: the boots must land in this first free slot and the slot after
  // it must be filled too, while a refusal would add a line to the log.
  const int free = *net::FirstFreeSlot(Own()), lines = Hud().SystemLog->Lines().Count();
  Hud().Inventory->TapSlot(Boots);
  Hud().Inventory->TapSlot(Boots);
  Hud().Inventory->TapSlot(4);  // goes beside them
  ASSERT_TRUE(app_->Until([&] { return In(Boots) == 0 && In(4) == 0; }));
  Settle();
  EXPECT_EQ(In(free), boots);
  EXPECT_NE(In(free + 1), 0u);
  EXPECT_EQ(Hud().SystemLog->Lines().Count(), lines) << "nothing was refused";

  Say("!storage");
  ASSERT_TRUE(app_->Until([&] { return Hud().Storage->Open; }));
  // Slot 13 is tapped again before an answer can have come, yet the storage must end with two
  // items, one from 13 and one from 15.
  for (const int slot : {13, 13, 15}) Hud().Inventory->TapSlot(slot);
  ASSERT_TRUE(app_->Until([&] { return !At(13) && !At(15); }));
  EXPECT_EQ(Own().Bags[{net::BagKind::Storage}].Items.size(), 2u);
}

TEST_F(LateAnswersTest, APartOfAStackStaysWhereItIsOnceTheStorageIsClosed) {
  Say("!storage");
  ASSERT_TRUE(app_->Until([&] { return Hud().Storage->Open; }));
  const int free = *net::FirstFreeSlot(Own());
  app_->Get<features::BagTransfers>().Carry(*At(13), {}, {net::BagKind::Storage}, -1, 5);
  // Closed before the answer to the split is there, so the five pieces turn up in the bag's first
  // free slot and must still be there after Settle.
  Hud().Storage->Close();
  ASSERT_TRUE(app_->Until([&] { return At(free) != nullptr; }));
  Settle();
  EXPECT_EQ(At(free)->Count, 5);
}

TEST_F(LateAnswersTest, TheSetTappedLastIsInHand) {
  constexpr int Hand = net::WeaponSlot;
  auto& sets = app_->Get<features::WeaponSets>();
  hud::WeaponSetStore& stored = Hud().WeaponSets->Sets;
  const std::uint32_t sword = In(Hand), other = In(17), bow = In(18);
  stored.SetWeapon(0, sword);
  stored.SetWeapon(1, bow);
  stored.SetWeapon(2, other);
  sets.SwitchWeaponSet(1);
  // Given while the switch to the bow is unanswered, so the hand must end with the weapon of set 2
  // and stay with it.
  sets.SwitchWeaponSet(2);
  ASSERT_TRUE(app_->Until([&] { return In(Hand) == other; }));
  Settle();
  EXPECT_EQ(In(Hand), other);
  EXPECT_EQ(stored.Active(), 2);

  // The finest of its kind; and none without an answer.
  Say("!give " + std::to_string(sword) + " 1 5");
  // A set names its weapon by RefId alone, and now two pieces share that of the sword. The check
  // at the end wants the one with plus 5.
  ASSERT_TRUE(app_->Until(
      [&] { return std::ranges::count(Own().Inventory, sword, &net::InventoryItem::RefId) == 2; }));
  Say("!next ItemMove never");
  sets.SwitchWeaponSet(0);
  // The set counts as active at once. Since this move is never answered, the store has to go back
  // to set 2 by itself, and the same switch must work when it is tried again.
  EXPECT_EQ(stored.Active(), 0);
  ASSERT_TRUE(app_->Until([&] { return stored.Active() == 2; }));
  Settle();
  sets.SwitchWeaponSet(0);
  ASSERT_TRUE(app_->Until([&] { return In(Hand) == sword; }));
  EXPECT_EQ(At(Hand)->PlusLevel, 5);
}

TEST_F(LateAnswersTest, TheOperatorDecidesWhetherBetterThingsAreMarked) {
  const features::Bag& bag = app_->Get<features::Bag>();
  const auto marked = [&] {
    return std::ranges::any_of(Own().Inventory,
                               [&](const auto& item) { return bag.IsMarked(item); });
  };
  ASSERT_TRUE(marked());
  app_->Session().Raise(
      net::GuardValue{static_cast<std::uint32_t>(net::GuardFeature::BetterMarksOff), 1});
  EXPECT_FALSE(marked());
}

}  // namespace
}  // namespace tests
