/*
 * Checks the rules behind a trip to town: what may be sold or stored, what is bought for the gold
 * at hand, which potion is drunk, who serves in which town, how a path is recorded and when the
 * player is asked whether he is still there. Most tests fill a Hunter with items and settings and
 * compare whole lists, so an item too many fails as well as one too few. Items, prices and people
 * come from the shared sample tables, while each test has its own player.
 */
#include <gmock/gmock.h>

#include "automation/hunt/auto_potion_rules.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/town/belongings.h"
#include "automation/town/presence_check.h"
#include "automation/town/supplies.h"
#include "automation/town/town_people.h"
#include "automation/town/trail_recorder.h"
#include "engine/preferences/preferences.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/panels/weapon_sets/weapon_set_store.h"
#include "net/records/bag_rules.h"
#include "net/records/quick_slots.h"
#include "rules/laid_out.h"
#include "rules/things.h"
#include "sample/server/game_tables.h"
#include "support/temporary_folder.h"

// What a trip to town takes out of the bag, and what it brings.
namespace automation {
namespace {

using net::InventoryItem;
using testing::ElementsAre;

// A code that the tables lack throws with its name, so a misspelt item fails its test clearly
// instead of passing on a null row.
const gamedata::ObjectRow& Row(std::string_view code) {
  const auto* row = sample::GameTables::Get().Data().ObjectByCodeName(code);
  if (!row) throw std::logic_error("no " + std::string(code));
  return *row;
}

// A player of level 10 with his settings, to be changed freely before Sold or Stored is asked.
// Nothing is kept between calls: both look at the bag and the settings anew.
struct Hunter {
  net::OwnCharacterState Own;
  TownLoopSettings Town;
  MacroSettings Macro;
  hud::WeaponSetStore Sets;

  Hunter() {
    Own.BagSize = 45;
    Own.Level = 10;
    Own.Gold = 100'000;
  }
  // Hands back the new item so that a test can mark it in the same statement, as with PlusLevel or
  // Sockets.
  InventoryItem& Give(std::string_view code, int slot, std::uint16_t count = 1) {
    return Own.Inventory.emplace_back(
        rules::NewItem(Row(code), static_cast<std::uint8_t>(slot), count));
  }
  // Built afresh for each question, so that a later change to Town or Sets counts at once, as when
  // the marks are cleared at the end of the first test.
  Belongings Look() const {
    return Belongings({Own, sample::GameTables::Get(), Town, Macro, Sets});
  }
  // Slots come in the order in which the items were given. ElementsAre compares order too, so
  // tests give their items by rising slot.
  std::vector<int> Sold() const {
    std::vector<int> slots;
    const Belongings mine = Look();
    for (const InventoryItem& item : Own.Inventory)
      if (mine.MayBeSold(item)) slots.push_back(item.Slot);
    return slots;
  }
  std::vector<int> Stored() const {
    std::vector<int> slots;
    const Belongings mine = Look();
    for (const InventoryItem& item : Own.Inventory)
      if (mine.MayBeStored(item)) slots.push_back(item.Slot);
    return slots;
  }
};

// With all marks set.
TEST(BelongingsTest, WhatHeMayWantLaterIsNeverSold) {
  Hunter hunter;
  // Every bit is set, so whatever is still held back is held back by a rule of its own and not for
  // want of a mark.
  hunter.Town.Sells = hunter.Town.Stores = ~std::uint64_t{0};
  // Only the first wish is filled. It protects the HP potions in slot 20, while no wish protects
  // the MP potions in 21 and 22.
  hunter.Town.Buys = {{1, 0, 200}, {}, {}};
  hunter.Give("ITEM_CH_SWORD_02_A", net::WeaponSlot);
  hunter.Give("ITEM_CH_SWORD_01_A", 13);
  hunter.Give("ITEM_CH_SWORD_08_A", 14);  // he is still too young for it,
  hunter.Give("ITEM_CH_SWORD_08_A", 15);  // and one of them is enough
  hunter.Give("ITEM_CH_SHIELD_01_A", 16).PlusLevel = 1;
  hunter.Give("ITEM_CH_TBLADE_09_B_RARE", 17);
  hunter.Give("ITEM_MALL_REPAIR_HAMMER", 18);
  hunter.Give("ITEM_QNO_RM_OLDWOMAN_2_02", 19);
  hunter.Give("ITEM_ETC_HP_POTION_01", 20, 30);  // he buys such
  hunter.Give("ITEM_ETC_MP_POTION_01", 21, 30);  // in a quick slot
  hunter.Give("ITEM_ETC_MP_POTION_01", 22, 30);
  hunter.Give("ITEM_CH_BOW_01_A", 23);  // in a set of weapons
  hunter.Give("ITEM_ETC_THIMBLE", 24);  // nobody buys or stores that
  hunter.Give("ITEM_COS_P_RAM_SCROLL", 25).PetState = 2;
  hunter.Give("ITEM_COS_C_HORSE_SCROLL", 26);
  hunter.Give("ITEM_ETC_SCROLL_RETURN_01", 27);
  hunter.Give("ITEM_CH_SWORD_01_A", 28).MagicOptions = {{}, {}};
  hunter.Give("ITEM_CH_SWORD_01_A", 29).Sockets = {{}};
  // The 8 counts from the first slot of the bag, 13, and so means slot 21. The same potions in
  // slot 22 are not covered by it and may go.
  hunter.Own.QuickSlots = {{1, static_cast<std::uint8_t>(net::QuickSlotKind::BagItem), 8}};
  hunter.Sets.SetWeapon(1, Row("ITEM_CH_BOW_01_A").Id);
  // Of the two swords he is too young for, 14 is kept and 15 is sold. Storing is less strict than
  // selling: the improved shield (16), the rare blade (17) and the swords with magic options or
  // sockets (28, 29) may be stored but not sold.
  EXPECT_THAT(hunter.Sold(), ElementsAre(13, 15, 22));
  EXPECT_THAT(hunter.Stored(), ElementsAre(13, 14, 15, 16, 17, 22, 28, 29));
  hunter.Town.Sells = hunter.Town.Stores = 0;
  EXPECT_THAT(hunter.Sold(), ElementsAre());
  EXPECT_THAT(hunter.Stored(), ElementsAre());
}

// The same arrows are tried with two weapons in hand: the bow holds them back from both sale and
// storage, and with the sword they may go either way.
TEST(BelongingsTest, ABowKeepsItsArrows) {
  for (const char* weapon : {"ITEM_CH_BOW_01_A", "ITEM_CH_SWORD_01_A"}) {
    Hunter hunter;
    hunter.Town.Sells = hunter.Town.Stores = ~std::uint64_t{0};
    hunter.Give(weapon, net::WeaponSlot);
    hunter.Give("ITEM_ETC_AMMO_ARROW_01", 13, 250);
    const bool shoots = std::string_view(weapon).find("BOW") != std::string_view::npos;
    EXPECT_EQ(hunter.Sold().empty(), shoots);
    EXPECT_EQ(hunter.Stored().empty(), shoots);
  }
}

TEST(SuppliesTest, AreBoughtAsFarAsTheGoldGoesDraughtsFirst) {
  const gamedata::ReferenceData& data = sample::GameTables::Get().Data();
  const TownPeople town = ListTownPeople(data).front();
  const TownLoopSettings usual;
  const std::uint32_t red = Row("ITEM_ETC_HP_POTION_01").Id,
                      large = Row("ITEM_ETC_HP_POTION_04").Id,
                      blue = Row("ITEM_ETC_MP_POTION_01").Id,
                      scroll = Row("ITEM_ETC_SCROLL_RETURN_01").Id;
  using Bought = std::map<std::uint32_t, int>;
  // Red is how many red potions he already has, Free how many slots are empty, Held what he had
  // before. The sums fit prices of 60 for red and blue and 800 for a scroll. With 7,000 gold a
  // quarter of each wish comes first: 50 red, 50 blue and 1 scroll cost 6,800, and the 200 left
  // buy 3 more red. The beginner is still below his quarter of red, so his 1,000 gold buys 16 of
  // them for 960.
  const struct {
    const char* What;
    std::int64_t Gold;
    int Red, Free;
    std::uint32_t Held;
    Bought Buys;
  } cases[] = {
      {"all of it", 26'400, 0, 20, 0, {{red, 200}, {blue, 200}, {scroll, 3}}},
      {"only what is missing", 100'000, 150, 20, 0, {{red, 50}, {blue, 200}, {scroll, 3}}},
      {"a quarter of everything first", 7'000, 0, 20, 0, {{red, 53}, {blue, 50}, {scroll, 1}}},
      {"a beginner", 1'000, 9, 20, 0, {{red, 16}}},
      {"nothing", 59, 0, 20, 0, {}},
      {"as long as there is room", 100'000, 150, 1, 0, {{red, 50}, {blue, 200}}},
      {"what he has had before", 100'000, 0, 20, large, {{large, 200}, {blue, 53}, {scroll, 1}}},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.What);
    Hunter hunter;
    // The 1 is for slot 13, which is filled in every case. With one free slot, 50 red go onto the
    // 150 he has, blue takes the free slot and the scrolls find no room.
    hunter.Own.BagSize = static_cast<std::uint8_t>(net::FirstBagSlot + 1 + one.Free);
    hunter.Give("ITEM_ETC_HP_POTION_01", 13, static_cast<std::uint16_t>(std::max(1, one.Red)));
    // Without potions something else has to lie in slot 13, or he would have one slot more than
    // Free says.
    if (one.Red == 0) hunter.Own.Inventory.back() = rules::NewItem(Row("ITEM_ETC_THIMBLE"), 13);
    ShoppingTrip trip{.Own = hunter.Own,
                      .Data = data,
                      .Wishes = usual.Buys,
                      .Offers = town.Offers,
                      .Gold = one.Gold,
                      .Held = {0, one.Held}};
    Bought bought;
    for (const SupplyPurchase& purchase : trip.Plan()) {
      EXPECT_LE(purchase.Count, 250) << "no more than a stack";
      // Counts are added up because one item may come in several purchases, each no larger than a
      // stack.
      bought[purchase.Offer->Item] += purchase.Count;
    }
    EXPECT_EQ(bought, one.Buys);
  }
}

TEST(SuppliesTest, ABowmanBringsArrowsHome) {
  const TownPeople town = ListTownPeople(sample::GameTables::Get().Data()).front();
  // The wishes are the same for both weapons, so the 1000 arrows can only come from the bow in his
  // hand.
  const TownLoopSettings usual;
  for (const char* weapon : {"ITEM_CH_BOW_01_A", "ITEM_CH_SWORD_01_A"}) {
    SCOPED_TRACE(weapon);
    Hunter hunter;
    hunter.Give(weapon, net::WeaponSlot);
    ShoppingTrip trip{.Own = hunter.Own,
                      .Data = sample::GameTables::Get().Data(),
                      .Wishes = usual.Buys,
                      .Offers = town.Offers,
                      .Gold = 1'000'000,
                      .Held = {}};
    int arrows = 0;
    for (const SupplyPurchase& purchase : trip.Plan())
      arrows += purchase.Kind == Supply::Ammunition ? purchase.Count : 0;
    EXPECT_EQ(arrows, std::string_view(weapon).find("BOW") != std::string_view::npos ? 1000 : 0);
  }
}

TEST(AutoPotionTest, DrinksTheCheapestThatIsEnough) {
  using automation::AutoPotionRules::Choose;
  const gamedata::ReferenceData& data = sample::GameTables::Get().Data();
  Hunter hunter;
  hunter.Give("ITEM_ETC_HP_POTION_01", 13, 200);
  hunter.Give("ITEM_ETC_HP_POTION_04", 14, 3);
  // Taken from the table, so that the next two checks sit exactly on the border: the small potion
  // serves for a lack of just this much, and one more calls for the large one.
  const std::uint64_t small = Row("ITEM_ETC_HP_POTION_01").AsItem()->ScrollValue;
  // Gives the slot of the chosen potion, or 0 for none, which cannot be confused with slots 13 and
  // 14. The filter passes over whatever is not at hand.
  const auto slot = [&](std::uint64_t lacks, std::uint32_t chosen = 0) {
    const auto* item =
        Choose(hunter.Own, data, {.Chosen = chosen, .Lacks = lacks},
               [&](const InventoryItem& one) { return rules::IsAtHand(hunter.Own, one); });
    return item ? item->Slot : 0;
  };
  EXPECT_EQ(slot(small), 13);
  EXPECT_EQ(slot(small + 1), 14);
  EXPECT_EQ(slot(1'000'000), 14) << "nothing is enough";
  // A potion that he has picked himself goes before the cheapest, even for a lack of 1.
  EXPECT_EQ(slot(1, Row("ITEM_ETC_HP_POTION_04").Id), 14);
  hunter.Own.LaidOut.set(13);
  EXPECT_EQ(slot(1), 14) << "the others lie in his stall";
}

TEST(TownPeopleTest, KnowWhoDoesWhat) {
  const auto towns = ListTownPeople(sample::GameTables::Get().Data());
  ASSERT_EQ(towns.size(), 2u);
  EXPECT_THAT(towns[0].Smiths, ElementsAre(Row("NPC_CH_SMITH").Id));
  EXPECT_EQ(towns[0].Keepers.front(), Row("NPC_CH_WAREHOUSE_M").Id);
  // The specialty trader is in this town too, but must not be listed among the merchants.
  EXPECT_THAT(towns[0].Merchants, testing::Not(testing::Contains(Row("NPC_CH_SPECIALTY").Id)));
  EXPECT_THAT(towns[1].Smiths, ElementsAre());
  EXPECT_THAT(towns[1].Keepers, ElementsAre(Row("NPC_SANDS_WAREHOUSE").Id));
}

TEST(TrailRecorderTest, KeepsPointsThatLieApartAndEndsWhenThereIsNoRoom) {
  // Each of these is built upon the one before it, so the folder comes first and goes last.
  tests::TemporaryFolder folder;
  engine::Preferences stored{folder.Path() / "stored"};
  HuntSettings settings{stored};
  settings.Load("Aldis");
  TrailRecorder trail{settings};
  // Before Begin a look leaves no point behind.
  trail.Look({{6418, 1010}});
  EXPECT_TRUE(settings.Town().Path.empty());
  trail.Begin();
  // From 1010 the steps to 1005 and 998 are only 5 and 12 and are passed over. 990 is 20 away and
  // becomes the second point.
  for (const float y : {1010.0f, 1005.0f, 998.0f, 990.0f}) trail.Look({{6418, y}});
  ASSERT_EQ(settings.Town().Path.size(), 2u);
  EXPECT_EQ(settings.Town().Path[1].Y, 990);
  TownLoopSettings full = settings.Town();
  // Leaves room for one point. Of the three looks that follow, all far enough apart, the first
  // fills it, and the others find the recording ended.
  full.Path.resize(TownLoopSettings::MostPoints - 1, full.Path[0]);
  settings.Adopt(full);
  for (int i = 0; i < 3; ++i) trail.Look({{7000 + 20.0f * static_cast<float>(i), 900}});
  EXPECT_EQ(settings.Town().Path.size(), TownLoopSettings::MostPoints);
  EXPECT_FALSE(trail.IsRecording());
}

TEST(PresenceCheckTest, AsksAfterLongAndHeedsTheAnswer) {
  using enum PresenceCheck::Wish;
  // Step takes the time now, the time of the last touch and whether a hunt is on. All times below
  // are set against these two spans, so the test holds whatever their values are.
  constexpr double Long = PresenceCheck::AsksAfter, Wait = PresenceCheck::WaitsFor;
  PresenceCheck check;
  EXPECT_EQ(check.Step(100, 90, true), None);
  EXPECT_EQ(check.Step(5'000, 4'000, true), None);
  // One short of Long since the touch at 4,000. The next step is one past it, and only then is he
  // asked.
  EXPECT_EQ(check.Step(Long + 3'999, 4'000, true), None);
  EXPECT_EQ(check.Step(Long + 4'001, 4'000, true), Ask);
  const double touched = Long + 4'100;
  EXPECT_EQ(check.Step(touched + 1, touched, true), Close) << "any touch says yes";
  EXPECT_FALSE(check.IsOver());
  EXPECT_EQ(check.Step(touched + Long + 1, touched, true), Ask);
  // He was asked at touched + Long + 1 and has not touched anything since, so this is one more
  // than Wait after the question.
  EXPECT_EQ(check.Step(touched + Long + 2 + Wait, touched, true), Close);
  EXPECT_TRUE(check.IsOver()) << "nobody has answered";
  const double back = touched + 2 * Long;
  EXPECT_EQ(check.Step(back + 1, back, true), None);
  EXPECT_FALSE(check.IsOver()) << "he has come back before it ended";
  EXPECT_EQ(check.Step(back + Long + 1, back, true), Ask);
  check.Refuse();
  // This touch is later than the question and would otherwise count as a yes. The refusal has to
  // outweigh it.
  check.Step(back + Long + 2, back + Long + 1.5, true);
  EXPECT_TRUE(check.IsOver()) << "no is no, though it is a touch";
  // With no hunt on, even a refusal is forgotten.
  check.Step(back + Long + 3, back, false);
  EXPECT_FALSE(check.IsOver()) << "for the next hunt";
}

}  // namespace
}  // namespace automation
