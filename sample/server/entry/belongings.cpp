/*
 * Gives characters their things and knowledge out of fixed tables. FirstBelongings returns a new
 * list: the worn things in their own slots, then drinks, and arrows if there is a bow. FillPockets
 * changes a character's state in place, from jewels and bag to masteries, skills and quick slots.
 * Both look things up in GameTables and leave out what has no row there. Some code picks things by
 * their place in Bag, so the order of that table counts.
 */
#include "sample/server/entry/belongings.h"

#include <algorithm>
#include <string_view>

#include "net/records/bag_rules.h"
#include "net/records/quick_slots.h"
#include "rules/things.h"
#include "sample/server/game_tables.h"

namespace sample {
namespace {

using net::FirstBagSlot;

// From +5 on a thing also gets two magic options: in Bag the blade at +7 and the shield at +5 have
// them, while the bow at +3 gets none here.
net::InventoryItem MakeItem(const gamedata::ObjectRow& row, std::uint8_t slot, std::uint8_t plus,
                            std::uint16_t count) {
  net::InventoryItem item = rules::NewItem(row, slot, count);
  item.PlusLevel = plus;
  // Strength and hit rate, by "magicoption.txt".
  if (plus >= 5) item.MagicOptions = {{1, 3}, {4, 12}};
  return item;
}

struct Thing {
  std::string_view Code;
  std::uint16_t Count = 1;
  std::uint8_t Plus = 0;
};

constexpr Thing Jewels[] = {{"ITEM_CH_EARRING_03_A"},
                            {"ITEM_CH_NECKLACE_03_A", 1, 2},
                            {"ITEM_CH_RING_03_A"},
                            {"ITEM_EU_RING_07_A"}};
constexpr Thing Costumes[] = {{"ITEM_MALL_AVATAR_M_03"}};
// The first entry lies in FirstBagSlot, and both FillQuickSlots and the repair step of FillPockets
// count from there. A line put in near the top shifts what they point at.
constexpr Thing Bag[] = {{"ITEM_ETC_HP_POTION_01", 148},
                         {"ITEM_ETC_HP_POTION_04", 60},
                         {"ITEM_ETC_MP_POTION_01", 96},
                         {"ITEM_ETC_VIGOR_POTION_01", 20},
                         {"ITEM_CH_BLADE_03_A", 1, 7},
                         {"ITEM_CH_BOW_DEF", 1, 3},
                         {"ITEM_CH_SHIELD_03_A", 1, 5},
                         {"ITEM_CH_M_LIGHT_03_HA", 1, 2},
                         {"ITEM_CH_M_LIGHT_03_BA"},
                         {"ITEM_CH_M_LIGHT_03_LA"},
                         {"ITEM_CH_M_LIGHT_03_AA"},
                         {"ITEM_CH_M_LIGHT_03_FA"},
                         {"ITEM_ETC_SCROLL_RETURN_01", 6},
                         {"ITEM_MALL_RETURN_SCROLL_HIGH_SPEED", 2},
                         {"ITEM_ETC_CURE_ALL_01", 12},
                         {"ITEM_ETC_FOOD_01", 9},
                         {"ITEM_ETC_ARCHEMY_MAGICSTONE_STR_08", 14},
                         {"ITEM_ETC_ARCHEMY_MAGICSTONE_ATHANASIA_11", 3},
                         {"ITEM_ETC_ARCHEMY_REINFORCE_PROB_UP_A_08", 40},
                         {"ITEM_ETC_ARCHEMY_TABLET_08", 2},
                         {"ITEM_CH_NECKLACE_03_A"},
                         {"ITEM_CH_RING_03_A"},
                         {"ITEM_CH_TBLADE_09_B_RARE"},
                         {"ITEM_ETC_TRADE_CH_01", 5},
                         {"ITEM_ETC_AMMO_ARROW_01", 250},
                         {"ITEM_MALL_REPAIR_HAMMER"},
                         {"ITEM_QNO_RM_OLDWOMAN_2_02"},
                         {"ITEM_COS_P_SPOT_RABBIT_SCROLL"},
                         {"ITEM_ETC_COLLECTION_LAMP"},
                         {"ITEM_MALL_GLOBAL_CHATTING", 30}};

// Slots are given out one after another from the one passed in. The number goes up only when a row
// is found, so an unknown code leaves no gap but moves the later things up by one.
template <std::size_t Count>
void Add(std::vector<net::InventoryItem>& to, const Thing (&things)[Count], std::uint8_t slot) {
  for (const Thing& thing : things)
    if (const auto* row = GameTables::Get().Items().FindByCode(thing.Code))
      to.push_back(MakeItem(*row, slot++, thing.Plus, thing.Count));
}

// Skills has room for five; places left out are zero, which FillPockets skips.
struct Knowledge {
  std::uint32_t Mastery;
  std::uint8_t Behind;  // levels behind the character's own
  struct {
    std::uint32_t Skill;
    std::uint8_t From;  // the mastery's level
  } Skills[5];
};
// At character level 20 the second entry gives mastery 258 the level 20 - 12 = 8, and with it
// skills 40, 100 and 104, but not 107, which needs 12.
constexpr Knowledge Ways[] = {{257, 0, {{2, 0}, {79, 5}, {90, 8}, {95, 12}}},
                              {258, 12, {{40, 0}, {100, 1}, {104, 8}, {107, 12}}},
                              {259, 20, {{70, 0}, {110, 1}, {114, 12}}},
                              {273, 8, {{130, 1}, {134, 4}, {181, 8}}},
                              {274, 2, {{140, 1}, {141, 8}, {144, 40}, {182, 12}}},
                              {275, 30, {{150, 1}, {154, 8}, {183, 12}}},
                              {276, 16, {{164, 1}, {168, 4}, {160, 12}}}};

// Draughts by the clock, a way home beside them, and the first skills on the first page.
void FillQuickSlots(net::OwnCharacterState& state) {
  using enum net::QuickSlotKind;
  constexpr std::uint8_t Draughts[] = {0, 2, 3, 12};  // of the bag
  // The four draughts take slots 1 to 4, so skills begin at 5 and stop before 5 + 6 = 11. Another
  // number of Draughts needs another FirstSkill.
  constexpr int FirstSkill = 5, Skills = 6;
  int slot = 1;
  const auto add = [&](net::QuickSlotKind kind, std::uint32_t what) {
    state.QuickSlots.push_back(
        {static_cast<std::uint8_t>(slot++), static_cast<std::uint8_t>(kind), what});
  };
  for (const std::uint8_t place : Draughts) add(BagItem, place);
  for (const std::uint32_t skill : state.Skills)
    if (slot < FirstSkill + Skills) add(Skill, skill);
}

}  // namespace

std::vector<net::InventoryItem> FirstBelongings(const std::vector<net::WornItem>& worn) {
  const auto& items = GameTables::Get().Items();
  std::vector<net::InventoryItem> owned;
  for (const auto& [ref, plus] : worn) {
    const auto* row = items.Find(ref);
    // A thing without a slot of its own is left out; a negative slot would turn into a high one in
    // the cast.
    if (row && row->AsItem()->Slot >= 0)
      owned.push_back(MakeItem(*row, static_cast<std::uint8_t>(row->AsItem()->Slot), plus, 1));
  }
  constexpr Thing Drinks[] = {{"ITEM_ETC_HP_POTION_01", 50}, {"ITEM_ETC_MP_POTION_01", 50}};
  Add(owned, Drinks, FirstBagSlot);
  constexpr Thing Arrows[] = {{"ITEM_ETC_AMMO_ARROW_01", 1'000}};
  constexpr int Bow = 6;
  if (std::ranges::any_of(owned, [&items](const net::InventoryItem& item) {
        const auto* row = items.Find(item.RefId);
        return row && row->AsItem()->WeaponKind == Bow;
      }))
    Add(owned, Arrows, FirstBagSlot + std::size(Drinks));
  return owned;
}

void FillPockets(net::OwnCharacterState& state) {
  // The bag is emptied first, or old things would share slots with those of Bag.
  std::erase_if(state.Inventory, [](const auto& item) { return item.Slot >= FirstBagSlot; });
  constexpr std::uint8_t FirstJewel = 9, WingsSlot = 2;
  Add(state.Inventory, Jewels, FirstJewel);
  // Runs before the bag is filled, so that things he merely carries need not be fit for him to
  // wear.
  std::erase_if(state.Inventory, [&state](const net::InventoryItem& worn) {
    return !rules::MayWear(state, *GameTables::Get().Items().Find(worn.RefId));
  });
  Add(state.Inventory, Bag, FirstBagSlot);
  // Something to repair.
  for (net::InventoryItem& item : state.Inventory)
    if (item.Slot == FirstBagSlot + 9) item.Durability = 0;
  Add(state.AvatarItems, Costumes, WingsSlot);
  for (const Knowledge& way : Ways) {
    // Held at zero for low levels: at level 5 the entry that is 12 behind still lists its mastery,
    // at 0, and gives only skill 40.
    const int level = std::max(0, state.Level - way.Behind);
    state.Masteries.push_back({way.Mastery, static_cast<std::uint8_t>(level)});
    for (const auto& [skill, from] : way.Skills)
      if (skill != 0 && level >= from) state.Skills.push_back(skill);
  }
  // Comes last, because it takes the first six of state.Skills.
  FillQuickSlots(state);
}

}  // namespace sample
