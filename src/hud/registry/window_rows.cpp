/*
 * Holds the fixed table of window names with their places, titles, closing ranks and order, and
 * the lookups over it. The registry builds one entry for each row and finds it again by the row's
 * distance from the start, so the pointers handed out must lead into this very array. Within its
 * order group, a row's position is also its first place from back to front. Two checks at compile
 * time guard the number of rows and the depth of questions.
 */
#include "hud/registry/window_rows.h"

#include <algorithm>
#include <array>

#include "engine/platform/texts.h"

namespace hud {

namespace {

using enum WindowPlace;
using enum WindowOrder;
using enum Dye;

// In front of the map and of the layout editor; questions, at the same depth, are drawn later.
constexpr int Asking = -6;

// Rows without designators give name, place, strip, title key, title words, main number, closing
// rank and order in that sequence: Community has number 9 and rank 6, Mall 0 and 5, and Deal needs
// two zeros to reach `Front`. Names must differ even when case is ignored, since a lookup stops at
// the first match. A Right row brings the bag with it unless `Counted` is false, as for Practice
// and Removal, so changing that flag changes more than what `IsWindowOpen` answers.
constexpr auto Rows = std::to_array<WindowRow>({
    {.Name = "Chat", .Order = Behind, .LeavesWorld = true, .Stays = true, .Counted = false},
    {.Name = "ChatDrawers", .LeavesWorld = true},
    {"Action", Left, Madder, "UIIT_STT_ACTION", "Action", 5, 9},
    {"Inventory", Left, Madder, "UIIT_STT_INVENTORY", "Inventory", 3, 9},
    {"Character", Left, Madder, "UIIT_STT_CHARACTER", "Character", 2, 9},
    {"Skills", Left, Madder, "UIIT_STT_SKILL", "Skills", 4, 9},
    {"Store", Right, Moss, "", "Store"},
    {"MoonSwap", Middle, Moss, "TVM_MSWAP_TITLE", "Weapon swap"},
    {"SpDaily", Small, Madder, "TVM_SPD_TITLE", "SP Daily Quests"},
    {"Storage", Right, Moss, "UIIT_STT_STORAGEROOM", "Storage"},
    {.Name = "Alchemy",
     .Place = Right,
     .Strip = Moss,
     .TitleKey = "UIIT_CTL_ALCHEMYBOX",
     .TitleOr = "Alchemy",
     .ClosesFirst = 8,
     .HoldsThings = true},
    {"AutoAlchemy", Right, Moss, "", "Auto alchemy", 0, 7},
    {"Npc", Left, Walnut, "", "Talk"},
    {"Quest", Left, Madder, "UIIT_STT_QUEST", "Quest", 7, 9},
    {.Name = "PartyQuick", .Order = Behind, .LeavesWorld = true, .Stays = true},
    {"Party", Left, Indigo, "", "Party", 6, 9},
    {.Name = "PlayerMenu"},
    {.Name = "System", .TitleKey = "UIIT_PAG_SYSTEM", .TitleOr = "System", .ClosesFirst = 2},
    {"Options", Wide, Walnut, "", "Options"},
    {"Mall", Wide, Moss, "UIIT_STT_SILKMALL", "Item Mall", 0, 5},
    {"Collection", Wide, Madder, "UIIT_PAG_COLLECTION_WINDOW", "Collection book"},
    {"Ombrelis", Middle, Walnut, "", "Server menu"},
    {"MacroOptions", Wide, Madder, "", "Auto hunt"},
    {"Ranking", Middle, Plum, "OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT", "TOP Rankings"},
    {"ItemChest", Middle, Moss, "OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT", "Item Chest"},
    {"UniqueHistory", Middle, Plum, "OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT",
     "Unique History"},
    {"UniqueDamage", Small, Plum, "", "Damage"},
    {"ChangeLog", Middle, Walnut, "TVM_CL_CAPTION", "Change Log"},
    {"GmTools", Wide, Walnut, "", "GM Tools"},
    {"Schedules", Middle, Plum, "OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT", "Events Schedule"},
    {"GhostHunt", Middle, Plum, "", "Ghost hunt"},
    {"Attendance", Middle, Plum, "", "Attendance"},
    {"Achievements", Middle, Plum, "OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT", "Achievements"},
    {"TitlesManager", Middle, Madder, "OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT",
     "Title Manager"},
    {"Academy", Left, Indigo, "UIIT_CTL_TC_TRAININGCAMP", "Academy", 8},
    {"Guardian", Wide, Indigo, "UIIT_STT_TC_MACHING_TITLE", "Guardian Matching"},
    {"TeamGames", Middle, Plum, "", "Team games"},
    {"FortressTax", Small, Plum, "", "Taxes"},
    {"FortressBusiness", Middle, Plum, "", "Fortress war"},
    {"FortressWarApply", Middle, Plum, "", "War application"},
    {"FortressMakeItem", Middle, Plum, "", "Fortress smith"},
    {"FortressMap", Wide, Plum, "", "Fortress map"},
    {"FortressGuildIntro", Small, Plum, "", "Guild introduction"},
    {"SkinChange", Middle, Moss, "", "Change of looks"},
    {"Reputation", Middle, Plum, "", "Reputation"},
    {"PartySummon", Small, Indigo, "", "Call the party"},
    {"OpenMarket", Wide, Moss, "", "Market"},
    {.Name = "OpenMarketAlarm", .LeavesWorld = true, .Stays = true},
    {"FortressGpHistory", Middle, Plum, "", "Guild points"},
    {"GameGuide", Wide, Walnut, "UIIT_STT_GAMEEVENTGUIDE", "Game guide", 0, 3},
    {"QuestInfo", Small, Madder, "", "New quests"},
    {.Name = "GrantMagic",
     .Place = Right,
     .Strip = Moss,
     .TitleOr = "Attribute grant",
     .HoldsThings = true},
    {"Composite", Small, Moss, "", "Composite"},
    {"CheckConfirm", Small, Plum, "", "Choose"},
    {"ReverseExtra", Small, Moss, "", "Return places"},
    {"WholeChat", Box, Indigo, "", "Message to all"},
    {"PartyMatch", Wide, Indigo, "UIIT_PAG_PARTYMATCH_PSEARCH", "Party Matching", 0, 11},
    {"StallNet", Wide, Moss, "UIIT_STT_WARENETWORK_TITLE", "Stall network", 0, 10},
    {"Pet", Right, Madder, "", "Pet"},
    {"PetFilter", Middle, Madder, "", "Pet filter"},
    {"Deal", Small, Moss, "", "Trade goods", 0, 0, Front},
    {"TradeInfo", Small, Moss, "", "Trade info"},
    {"Picker", Middle, Madder, "", "Quick slot"},
    {.Name = "WorldMap",
     .Place = Full,
     .TitleKey = "UIIT_STT_WORLDMAP",
     .TitleOr = "World map",
     .ClosesFirst = 4,
     .Depth = -5},
    {.Name = "Exchange",
     .Place = Right,
     .Strip = Moss,
     .TitleKey = "UIIT_CTL_EXCHANGE_TT",
     .TitleOr = "Exchange",
     .WithOthers = true},
    {.Name = "Stall",
     .Place = Right,
     .Strip = Moss,
     .TitleKey = "UIIT_STT_STALL",
     .TitleOr = "Stall",
     .HoldsThings = true,
     .WithOthers = true},
    {"Community", Left, Indigo, "UIIT_STT_COMMUNITY", "Community", 9, 6},
    {"AutoPotion", Middle, Madder, "TVM_MENU_AUTO_POTION", "Auto Potion"},
    {"FreePvp", Small, Madder, "", "Free PvP"},
    {"JobAlias", Small, Madder, "", "Job alias"},
    {"JobRanks", Middle, Madder, "", "Job rankings"},
    {"PreviousJob", Small, Madder, "", "Former job"},
    {"Guild", Middle, Indigo, "UIIT_CTL_GUILD", "Guild", 10},
    {"GuildLevelUp", Small, Indigo, "", "Guild level"},
    {.Name = "GmConsole", .Place = Middle, .TitleOr = "GM Console", .Counted = false},
    {.Name = "Menu", .Counted = false},
    {.Name = "Practice", .Place = Right, .Strip = Madder, .TitleOr = "Practice", .Counted = false},
    {.Name = "Removal", .Place = Right, .Strip = Madder, .TitleOr = "Withdrawal", .Counted = false},
    {.Name = "Resurrect",
     .Place = Box,
     .Depth = Asking,
     .LeavesWorld = true,
     .Asks = true,
     .Counted = false},
    {.Name = "BatteryAsk",
     .Place = Box,
     .TitleOr = "Battery",
     .Depth = Asking,
     .LeavesWorld = true,
     .Asks = true,
     .Counted = false},
    {.Name = "LoopAsk",
     .Place = Box,
     .TitleOr = "Auto hunt",
     .Order = Front,
     .Depth = -10,
     .LeavesWorld = true,
     .Asks = true,
     .Counted = false},
    {.Name = "MagicPop",
     .Place = Wide,
     .Strip = Moss,
     .TitleOr = "Card box",
     .HoldsThings = true,
     .Counted = false},
    {.Name = "BuffTip", .LeavesWorld = true, .Tip = true, .Counted = false},
    {.Name = "WeaponSetBox", .Counted = false},
    {.Name = "Tooltip", .LeavesWorld = true, .Tip = true, .Counted = false},
    {.Name = "Revive",
     .Place = Box,
     .Depth = Asking,
     .LeavesWorld = true,
     .Asks = true,
     .Counted = false},
    {.Name = "NumberBox", .ClosesFirst = 1, .Order = Front, .Depth = -5, .Counted = false},
});
// `to_array` counts the rows by itself, so this catches one added or lost by accident; the number
// has to change along with the table.
static_assert(Rows.size() == 87);
// Whatever waits for an answer is seen: it may run out.
static_assert(std::ranges::all_of(Rows, [](const WindowRow& row) {
  // Lower depth is in front, so a question needs -6 or less to lie over WorldMap at -5. LoopAsk at
  // -10 passes; a question left at the default 0 wouldn't compile.
  return !row.Asks || row.Depth <= Asking;
}));

}  // namespace

engine::Vec2 SizeOf(WindowPlace place) {
  switch (place) {
    // Zero means that the place prescribes no size.
    case Own:
    case Full:
      return {0, 0};
    case Left:
      return {388, 488};
    case Right:
      return {440, 488};
    case Middle:
      return {600, 448};
    case Wide:
      return {844, 480};
    case Small:
      return {400, 300};
    case Box:
      return {400, 210};
  }
  // Reached only by a value outside the enumerators, as each of them has its case. Without a
  // `default`, a compiler can warn about a new place that was forgotten above.
  return {0, 0};
}

// A view of the static array, valid for as long as the program runs; its `data()` is the base from
// which `HudWindowRegistry::EntryOf` counts.
std::span<const WindowRow> WindowRows() {
  return Rows;
}

const WindowRow* FindWindowRow(std::string_view name) {
  // The exact comparison covers the whole table first, so the one that ignores case runs just for
  // names in another spelling or unknown ones: "inventory" fails here and is found by the second.
  // Null when both fail.
  auto found = std::ranges::find(Rows, name, &WindowRow::Name);  // as code asks, in each frame
  if (found == Rows.end())
    found = std::ranges::find_if(
        Rows, [&](const WindowRow& row) { return engine::EqualIgnoringCase(row.Name, name); });
  return found == Rows.end() ? nullptr : &*found;
}

// 3 gives Inventory, 10 gives Guild, and 11 or a negative number gives an empty view.
std::string_view WindowOfKind(int mainKind) {
  // The row of Mall has `MainKind` 0, so the search below would miss it.
  if (mainKind == 1) return "Mall";
  const auto found = std::ranges::find(Rows, mainKind, &WindowRow::MainKind);
  // 0 is what rows have that aren't numbered main windows: the search would stop at Chat, the
  // first row, so 0 is turned away here. `found` is read only once it is known not to be the end.
  return mainKind == 0 || found == Rows.end() ? "" : found->Name;
}

}  // namespace hud
