/*
 * Opens windows and message boxes with sample content, from two tables of cases. A row can name a
 * window, the words for its sample, a window beside it and a function that stages data or opens a
 * box. OpenWindowCase carries a row out and hands back the function that undoes the staging. The
 * functions named in rows take the stage alone, so values that differ between rows come in as
 * template arguments or through a lambda.
 */
#include "devtools/capture/window_cases.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <memory>
#include <stdexcept>

#include "devtools/staging/growth_staging.h"
#include "devtools/staging/guild_staging.h"
#include "devtools/staging/hud_staging.h"
#include "devtools/staging/quest_staging.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/game_hud.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/repair/repair_all_box.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"

namespace devtools {

namespace {

using hud::GoldAmountBox;
using Thing = hud::StoreAmountBox::Thing;

TakeBack Boxes(Stage& stage) {
  // Asks for the world when it is called, not when it is made, as he may have left it by then. The
  // stage is held by reference and has to outlive the function.
  return [&stage] {
    if (!stage.InWorld()) return;
    stage.Hud().StoreBox->Close();
    stage.Hud().Questions.CloseAll();
  };
}

// The first thing in his bag, or "Item".
Thing OwnThing(const Stage& stage) {
  const auto& things = stage.Own().Inventory;
  // First in the order of the list, not by the lowest slot; slots below FirstBagSlot are passed
  // over. An empty bag and an object without a row both end in "Item" without an id.
  const auto first =
      std::ranges::find_if(things, [](const auto& item) { return item.Slot >= net::FirstBagSlot; });
  const auto* row = first == things.end() ? nullptr : stage.Data().ObjectById(first->RefId);
  if (!row) return {"Item"};
  return {std::string(stage.Get<gamedata::GameDataContext>().LookUpText(row->NameKey)), row->Id};
}

Thing NamedThing(const Stage& stage, std::string_view code, std::string_view otherwise) {
  const auto* row = stage.Data().ObjectByCodeName(code);
  if (!row) return {std::string(otherwise)};
  return {std::string(stage.Get<gamedata::GameDataContext>().LookUpText(row->NameKey)), row->Id};
}

// A key without a text comes back as the key itself, so the box still shows something.
std::string TextOf(const Stage& stage, std::string_view key) {
  return std::string(stage.Hud().Skin().TextOr(key, key));
}

// Yes runs an empty function, so that answer changes nothing. A second key that is empty isn't
// looked up.
TakeBack Ask(Stage& stage, std::string_view key, std::string_view second = {}) {
  stage.Hud().Questions.AskYesNo(TextOf(stage, key), second.empty() ? "" : TextOf(stage, second),
                                 [] {});
  return Boxes(stage);
}

// Mode and sum are template arguments, so AskGold<Drop, 939'442> is a function of its own that
// fits into a row without a lambda.
template <GoldAmountBox::Mode Mode, std::int64_t Gold>
TakeBack AskGold(Stage& stage) {
  stage.Hud().StoreBox->AskGold(Mode, Gold, {});
  return Boxes(stage);
}

TakeBack Trade(Stage& stage, Thing thing, std::string_view title, std::int64_t price,
               std::int64_t limit) {
  stage.Hud().StoreBox->AskTrade(std::move(thing), title, price, 1, limit, {});
  return Boxes(stage);
}

// At least so many, from the first level on, as far as there are any.
template <int Count>
TakeBack NewQuests(Stage& stage) {
  // Levels are staged until enough quests have begun at them: with Count 2 and one quest at level
  // 1, none at 2 and two at 3, told goes 1, 1, 3 and level 3 is the last. Past LastLevel the
  // search ends with fewer.
  constexpr int LastLevel = 30;
  TakeBack back = [] {};
  int told = 0;
  for (int level = 1; level <= LastLevel && told < Count; ++level) {
    for (const auto& quest : stage.Data().QuestWalks->Quests().All())
      told += quest.LevelFrom == level;
    back = StageNewQuests(stage, level);
  }
  return back;
}

// A string literal can't be a template argument of this kind, but the name of a constant array
// can; hence the four arrays below.
template <const char* What>
TakeBack Practice(Stage& stage) {
  return StagePractice(stage, What);
}
constexpr char Next[] = "", First[] = "first", Mastery[] = "mastery", Short[] = "short";

TakeBack Withdrawal(Stage& stage) {
  return StageWithdrawal(stage, "box");
}

TakeBack RepairAll(Stage& stage) {
  constexpr std::int64_t Cost = 12'345;
  const auto box = std::make_shared<hud::RepairAllBox>(stage.Hud().Questions, stage.Hud().Skin());
  box->ShowRepairAll(Cost, [] {});
  // The box is a local, so the returned function holds a share of it: it lives at least until that
  // function is dropped, though only back is called.
  return [box, back = Boxes(stage)] { back(); };
}

using enum GoldAmountBox::Mode;

// Positions in a row are name, window, words, window beside and staging function. Rows with no
// window of their own name their fields and leave it out; their function opens the box.
constexpr auto Forms = std::to_array<WindowCase>({
    {"character", "Character"},
    {"inventory", "Inventory"},
    {"skill", "Skills"},
    {"practice_skill", "Practice", "", "Skills", Practice<Next>},
    {"practice_first", "Practice", "", "Skills", Practice<First>},
    {"practice_mastery", "Practice", "", "Skills", Practice<Mastery>},
    {"practice_short", "Practice", "", "Skills", Practice<Short>},
    {"removal_mastery", "Removal", "", "Skills", Withdrawal},
    {"quest_list", "Quest", "", "", StageQuests},
    {"quest_detail", "Quest", "page", "", StageQuests},
    {"questinfo_1", "QuestInfo", "", "", NewQuests<1>},
    {"questinfo_2", "QuestInfo", "", "", NewQuests<2>},
    {"questinfo_5", "QuestInfo", "", "", NewQuests<5>},
    {.Name = "yesno",
     .Stage =
         [](Stage& stage) {
           return Ask(stage, "UIIT_MSG_DROP_WARNING_GOLD", "UIIT_MSG_DROP_WARNING_2");
         }},
    {.Name = "yesno_one",
     .Stage = [](Stage& stage) { return Ask(stage, "UIIT_MSG_QUEST_GIVEUP_WINDOW_1"); }},
    {.Name = "gold_drop", .Beside = "Inventory", .Stage = AskGold<Drop, 939'442>},
    {.Name = "gold_deposit", .Stage = AskGold<Deposit, 1'000'000'000>},
    {.Name = "gold_take", .Stage = AskGold<Take, 544'663'680>},
    {.Name = "keypad_count",
     .Stage =
         [](Stage& stage) {
           stage.Hud().StoreBox->AskAmount(1, 544'663'680, {});
           return Boxes(stage);
         }},
    {.Name = "keypad_price",
     .Stage =
         [](Stage& stage) {
           // Ten digits, more than 32 bits hold, so this value needs a 64-bit price.
           stage.Hud().StoreBox->AskPrice(9'999'999'999, {});
           return Boxes(stage);
         }},
    {.Name = "store_buy",
     .Stage = [](Stage& stage) { return Trade(stage, OwnThing(stage), "UIIT_STT_BUY", 120, 50); }},
    {.Name = "store_buy_ring",
     .Stage =
         [](Stage& stage) {
           return Trade(stage, NamedThing(stage, "ITEM_EU_RING_07_A", "Libra Pearl Ring"),
                        "UIIT_STT_BUY", 282'000, 1);
         }},
    {.Name = "store_buy_hp",
     .Stage =
         [](Stage& stage) {
           return Trade(stage,
                        NamedThing(stage, "ITEM_ETC_HP_POTION_04", "HP Recovery Potion (Large)"),
                        "UIIT_STT_BUY", 400, 50);
         }},
    {.Name = "store_sell",
     .Stage = [](Stage& stage) { return Trade(stage, OwnThing(stage), "UIIT_STT_SELL", 24, 5); }},
    {.Name = "split",
     .Beside = "Inventory",
     .Stage =
         [](Stage& stage) {
           stage.Hud().StoreBox->AskCount(OwnThing(stage), 20, {});
           return Boxes(stage);
         }},
    {.Name = "amount",
     .Stage =
         [](Stage& stage) {
           stage.Hud().StoreBox->AskAmount(OwnThing(stage).Name, 20, {});
           return Boxes(stage);
         }},
    {"resurrect", "Resurrect"},
    {.Name = "repairall", .Stage = RepairAll},
});

// Five rows use this to have StageGuild run before the window gets its words.
TakeBack OwnGuild(Stage& stage) {
  return StageGuild(stage);
}
TakeBack AtWar(Stage& stage) {
  return StageGuildWar(stage, "war");
}
TakeBack AskedForWar(Stage& stage) {
  return StageGuildWar(stage, "ask");
}

constexpr auto Others = std::to_array<WindowCase>({
    {"guild", "Guild"},
    {"guildrel", "Guild", "relations"},
    {"guildwar", "Guild", "war"},
    {"academy", "Academy"},
    {"party", "Party"},
    {"letters", "Community", "letters"},
    {"exchange", "Exchange", "", "Inventory"},
    {.Name = "stallinput", .Stage = [](Stage& stage) { return StageInputBox(stage, "stall"); }},
    {"stall", "Stall", "", "Inventory"},
    {"stalltrading", "Stall", "trading", "Inventory"},
    {"stallvisit", "Stall", "visit", "Inventory"},
    {"openmarket", "OpenMarket", "", "Inventory"},
    {"mall", "Mall"},
    {"npc", "Npc"},
    {"store", "Store", "", "Inventory"},
    {"storage", "Storage", "", "Inventory"},
    {"tradeinfo", "TradeInfo"},
    {"alchemy", "Alchemy", "", "Inventory"},
    {"honor", "Academy", "honor"},
    {"judge", "Academy", "judge"},
    {"noticecontents", "Academy", "notice"},
    {"mentormatch", "Guardian", "matching"},
    {"skinchange", "SkinChange"},
    {"election", "Guild", "election", "", OwnGuild},
    {"leave", "Guild", "leave", "", OwnGuild},
    {"noticewrite", "Guild", "notice", "", OwnGuild},
    {"position", "Guild", "position", "", OwnGuild},
    {"warrequest", "Guild", "request", "", OwnGuild},
    {"warconfirm", "Guild", "confirm", "", AtWar},
    {"waragree", "Guild", "agree", "", AskedForWar},
    {"deal", "Deal"},
    {"dealsell", "Deal", "sell"},
    {"collectionbox", "Collection"},
    {"collectionstory", "Collection", "story"},
    {"miniconfirm", "Alchemy", "confirm"},
    {"grantmagic", "GrantMagic"},
    {"multiletter", "Community", "letter to several"},
});

}  // namespace

std::span<const WindowCase> EveryForm() {
  return Forms;
}
std::span<const WindowCase> AmongOthers() {
  return Others;
}

TakeBack OpenWindowCase(Stage& stage, const WindowCase& one) {
  hud::HudWindowRegistry& windows = stage.Hud().Windows;
  hud::HudWindow* window = nullptr;
  // Looked up before anything is staged, so the throw for an unknown window leaves nothing to take
  // back.
  if (!one.Window.empty() && !(window = windows.Find(one.Window)))
    throw std::runtime_error(fmt::format("no window called {}", one.Window));
  if (hud::HudWindow* beside = windows.Find(one.Beside)) beside->Sample("");
  // Staging comes before the words, so the window is sampled with the data in place. A row without
  // a function gets one that does nothing, and the caller has something to call either way.
  TakeBack back = one.Stage ? one.Stage(stage) : TakeBack([] {});
  if (window) window->Sample(one.Words);
  return back;
}

}  // namespace devtools
