/*
 * Holds the stops of the picture tours in two constant tables, one of the character's own windows
 * and question boxes, one of what players do with each other and the town. A stop is a name with
 * console lines, a staging function, or both. The boxes have no console line here, so small
 * functions open them through the HUD, filled with things from the bag or the game data, and
 * return a TakeBack that closes them again. These functions use the HUD straight away, so the
 * character must be in the world. The tours in window_tours.cpp get the tables through the two
 * functions at the end.
 */
#include "devtools/capture/window_stops.h"

#include <algorithm>
#include <array>
#include <memory>

#include "devtools/staging/exchange_staging.h"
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

// The common way back for the functions below that open a box. It closes whatever the store box
// and the questions show, not just what one stop asked, so a stop needn't remember what it opened.
// The stage is held by reference and must outlive the TakeBack.
TakeBack Boxes(Stage& stage) {
  return [&stage] {
    // A TakeBack runs later than the staging, and by then the character may have left the world;
    // the HUD is asked for only while he is in it.
    if (!stage.InWorld()) return;
    stage.Hud().StoreBox->Close();
    stage.Hud().Questions.CloseAll();
  };
}

// The first thing in his bag, or "Item".
Thing OwnThing(const Stage& stage) {
  const auto& things = stage.Own().Inventory;
  // Slots below FirstBagSlot are passed over. The first match is the first in the order of the
  // list, which need not be the lowest slot.
  const auto first =
      std::ranges::find_if(things, [](const auto& item) { return item.Slot >= net::FirstBagSlot; });
  // An empty bag and a RefId that the tables don't know both end as a null row, so one check below
  // covers the two.
  const auto* row = first == things.end() ? nullptr : stage.Data().ObjectById(first->RefId);
  if (!row) return {"Item"};
  return {std::string(stage.Get<gamedata::GameDataContext>().LookUpText(row->NameKey)), row->Id};
}

// Looks a thing up by its code, so that the stop shows the same item whatever the character
// carries. When the data has no such code, the box still opens with the fallback name but without
// an id from the tables: the ring stop then reads "Libra Pearl Ring".
Thing NamedThing(const Stage& stage, std::string_view code, std::string_view otherwise) {
  const auto* row = stage.Data().ObjectByCodeName(code);
  if (!row) return {std::string(otherwise)};
  return {std::string(stage.Get<gamedata::GameDataContext>().LookUpText(row->NameKey)), row->Id};
}

// The key is its own fallback, so a text that the skin lacks shows up in the picture as its key.
std::string TextOf(const Stage& stage, std::string_view key) {
  return std::string(stage.Hud().Skin().TextOr(key, key));
}

// Both lines of the question are given as keys and looked up here; without a second key the second
// line stays empty. The action handed over does nothing, so a yes has no effect on the game.
TakeBack Ask(Stage& stage, std::string_view key, std::string_view second = {}) {
  stage.Hud().Questions.AskYesNo(TextOf(stage, key), second.empty() ? "" : TextOf(stage, second),
                                 [] {});
  return Boxes(stage);
}

// Mode and sum are template arguments, so that each instance is a plain function taking just the
// stage. That is the form AskAbout wants: gold_drop hands it AskGold<Drop, 939'442>.
template <GoldAmountBox::Mode Mode, std::int64_t Gold>
TakeBack AskGold(Stage& stage) {
  stage.Hud().StoreBox->AskGold(Mode, Gold, {});
  return Boxes(stage);
}

// Unlike Ask, this passes the title on as the key itself, without TextOf. The thing is moved into
// the box, since the caller has no more use for it.
TakeBack Trade(Stage& stage, Thing thing, std::string_view title, std::int64_t price,
               std::int64_t limit) {
  stage.Hud().StoreBox->AskTrade(std::move(thing), title, price, 1, limit, {});
  return Boxes(stage);
}

// At least so many, from the first level on, as far as there are any.
template <int Count>
TakeBack NewQuests(Stage& stage) {
  // Bounds the search, so it ends even when the data has fewer new quests than asked for.
  constexpr int LastLevel = 30;
  TakeBack back = [] {};
  int told = 0;
  for (int level = 1; level <= LastLevel && told < Count; ++level) {
    // Counts the quests that begin at exactly this level. A level is staged whole and the count is
    // compared only before the next one, so more than Count may be told: with one quest at level 1
    // and three at level 2, NewQuests<2> goes from 1 to 4 and stops after level 2.
    for (const auto& quest : stage.Data().QuestWalks->Quests().All())
      told += quest.LevelFrom == level;
    back = StageNewQuests(stage, level);
  }
  return back;
}

// The window is opened first, so that it is there when the box is asked for. The TakeBack is that
// of the box alone.
TakeBack AskAbout(Stage& stage, std::string_view window, TakeBack (*ask)(Stage&)) {
  stage.Hud().OpenWindowByName(window);
  return ask(stage);
}

TakeBack AskSplit(Stage& stage) {
  stage.Hud().StoreBox->AskCount(OwnThing(stage), 20, {});
  return Boxes(stage);
}

// This box is an object of its own and not a part of the HUD, so somebody must own it while it
// shows. The returned TakeBack holds the shared pointer for that reason; without the capture the
// box would be gone when this function returns.
TakeBack RepairAll(Stage& stage) {
  constexpr std::int64_t Cost = 12'345;
  const auto box = std::make_shared<hud::RepairAllBox>(stage.Hud().Questions, stage.Hud().Skin());
  box->ShowRepairAll(Cost, [] {});
  return [box, back = Boxes(stage)] { back(); };
}

using enum GoldAmountBox::Mode;

// The order of the members is name, lines, staging function; entries that skip the lines name
// their members instead. The questinfo stops have both lines and a function, and differ only in
// how many quests are staged at least. The table is constexpr, so the functions in it must be
// captureless.
constexpr auto Forms = std::to_array<Stop>({
    {"character", {"open Character"}},
    {"inventory", {"open Inventory"}},
    {"skill", {"open Skills"}},
    {"practice_skill", {"open Skills", "-fakepractice", "open Practice"}},
    {"practice_first", {"open Skills", "-fakepractice first", "open Practice"}},
    {"practice_mastery", {"open Skills", "-fakepractice mastery", "open Practice"}},
    {"practice_short", {"open Skills", "-fakepractice short", "open Practice"}},
    {"removal_mastery", {"open Skills", "-fakewithdraw box", "open Removal"}},
    {"quest_list", {"-fakequest track", "open Quest"}},
    {"quest_detail", {"-fakequest track", "open Quest page"}},
    {"questinfo_1", {"open QuestInfo"}, NewQuests<1>},
    {"questinfo_2", {"open QuestInfo"}, NewQuests<2>},
    {"questinfo_5", {"open QuestInfo"}, NewQuests<5>},
    {.Name = "yesno",
     .Show =
         [](Stage& stage) {
           return Ask(stage, "UIIT_MSG_DROP_WARNING_GOLD", "UIIT_MSG_DROP_WARNING_2");
         }},
    {.Name = "yesno_one",
     .Show = [](Stage& stage) { return Ask(stage, "UIIT_MSG_QUEST_GIVEUP_WINDOW_1"); }},
    {.Name = "gold_drop",
     .Show = [](Stage& stage) { return AskAbout(stage, "Inventory", AskGold<Drop, 939'442>); }},
    {.Name = "gold_deposit", .Show = AskGold<Deposit, 1'000'000'000>},
    {.Name = "gold_take", .Show = AskGold<Take, 544'663'680>},
    {.Name = "keypad_count",
     .Show =
         [](Stage& stage) {
           stage.Hud().StoreBox->AskAmount(1, 544'663'680, {});
           return Boxes(stage);
         }},
    {.Name = "keypad_price",
     .Show =
         [](Stage& stage) {
           // Ten digits, and more than 32 bits can hold (4'294'967'295 at most), so the picture
           // shows a price of full width.
           stage.Hud().StoreBox->AskPrice(9'999'999'999, {});
           return Boxes(stage);
         }},
    {.Name = "store_buy",
     .Show = [](Stage& stage) { return Trade(stage, OwnThing(stage), "UIIT_STT_BUY", 120, 50); }},
    {.Name = "store_buy_ring",
     .Show =
         [](Stage& stage) {
           return Trade(stage, NamedThing(stage, "ITEM_EU_RING_07_A", "Libra Pearl Ring"),
                        "UIIT_STT_BUY", 282'000, 1);
         }},
    {.Name = "store_buy_hp",
     .Show =
         [](Stage& stage) {
           return Trade(stage,
                        NamedThing(stage, "ITEM_ETC_HP_POTION_04", "HP Recovery Potion (Large)"),
                        "UIIT_STT_BUY", 400, 50);
         }},
    {.Name = "store_sell",
     .Show = [](Stage& stage) { return Trade(stage, OwnThing(stage), "UIIT_STT_SELL", 24, 5); }},
    {.Name = "split", .Show = [](Stage& stage) { return AskAbout(stage, "Inventory", AskSplit); }},
    {.Name = "amount",
     .Show =
         [](Stage& stage) {
           // Takes only the name from OwnThing, where split hands over the whole thing with its
           // id.
           stage.Hud().StoreBox->AskAmount(OwnThing(stage).Name, 20, {});
           return Boxes(stage);
         }},
    {"resurrect", {"open Resurrect.Sample()"}},
    {.Name = "repairall", .Show = RepairAll},
});

// Mostly console lines; exchange alone needs a staging function too. Some stops share their lines
// and differ only in name, as academy and judge do, or letters and multiletter, so a change to the
// lines of one usually belongs in the other as well.
constexpr auto Others = std::to_array<Stop>({
    {"guild", {"-fakeguild", "open Guild members"}},
    {"guildrel", {"-fakeguild union"}},
    {"guildwar", {"-fakeguildwar war"}},
    {"academy", {"-fakeacademy", "open Academy members"}},
    {"party", {"-fakeparty many", "open Party"}},
    {"letters", {"-fakefriends"}},
    {.Name = "exchange",
     .Lines = {"open Inventory"},
     .Show = [](Stage& stage) { return StageExchange(stage); }},
    {"stallinput", {"-fakeinputbox stall"}},
    {"stall", {"open Inventory", "open Stall.Sample()"}},
    {"stalltrading", {"open Inventory", "open Stall.Sample(trading)"}},
    {"stallvisit", {"open Inventory", "open Stall.Sample(visit)"}},
    {"openmarket", {"open Inventory", "open OpenMarket.Sample()"}},
    {"mall", {"open Mall"}},
    {"npc", {"open Npc.Sample()"}},
    {"store", {"open Inventory", "open Store.Sample()"}},
    {"storage", {"-openstorage"}},
    {"tradeinfo", {"open TradeInfo"}},
    {"alchemy", {"open Inventory", "open Alchemy"}},
    {"honor", {"-fakeacademy", "open Academy honor"}},
    {"judge", {"-fakeacademy", "open Academy members"}},
    {"noticecontents", {"-fakeacademy", "open Academy notice"}},
    {"mentormatch", {"-fakeacademy list"}},
    {"skinchange", {"open SkinChange"}},
    {"election", {"-fakeguild window", "open Guild.Press(1)", "open Guild.Dialog(election)"}},
    {"leave", {"-fakeguild window", "open Guild members", "open Guild.Dialog(leave)"}},
    {"noticewrite", {"-fakeguild window", "open Guild members", "open Guild.Dialog(notice)"}},
    {"position", {"-fakeguild window", "open Guild.Press(1)", "open Guild.Dialog(position)"}},
    {"warrequest", {"-fakeguildwar request"}},
    {"warconfirm", {"-fakeguildwar war", "open Guild.Dialog(confirm)"}},
    {"waragree", {"open Guild war", "-fakeguildwar ask"}},
    {"deal", {"open Deal.Sample()"}},
    {"dealsell", {"open Deal.Sample(sell)"}},
    {"collectionbox", {"open Collection"}},
    {"collectionstory", {"open Collection story"}},
    {"miniconfirm", {"open Alchemy confirm"}},
    {"grantmagic", {"open GrantMagic"}},
    {"multiletter", {"-fakefriends"}},
});

}  // namespace

// The spans of both functions point into constants with static storage, so they stay valid for as
// long as the program runs.
std::span<const Stop> EveryForm() {
  return Forms;
}
std::span<const Stop> AmongOthers() {
  return Others;
}

}  // namespace devtools
