/*
 * Turns one fixed table of rows into the entries of the main menu. EntryOf gives a row the
 * behaviour that follows from its columns: the switch that can hide it, and the window or link
 * that it opens. MakeMenuEntries then finds some entries by label and sets their own callbacks,
 * and a later pass wraps the actions that open a known window, so that windows in the way close
 * first. The callbacks keep references to the HUD, the guard and the news, which must therefore
 * outlive the entries.
 */
#include "features/menu/menu_entries.h"

#include <algorithm>
#include <string_view>

#include "features/menu/guard_features.h"
#include "features/menu/player_news.h"
#include "hud/game_hud.h"
#include "hud/registry/framed_window.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/guild/guild_window.h"
#include "hud/windows/options/options_window.h"
#include "hud/windows/pets/pet_filter_window.h"
#include "hud/windows/stall/stall_window.h"
#include "hud/windows/stall_network/stall_network_window.h"
#include "net/records/own_character.h"

namespace features {
namespace {

using Place = hud::MenuEntry::Place;

// What an entry opens, by its name in the table of windows; empty: nobody has made that.
struct Row {
  // Label is also how MakeMenuEntries finds an entry and how the HUD is asked for a link, so a new
  // label here must be changed there too.
  std::string_view Label, Key, Icon, Window;
  Place On = Place::Main;
  // A name here also marks the entry as OfServer, which is what puts it in the server menu as
  // well.
  std::string_view Feature = {};  // which the operator may have switched off
};
// Rows become entries in this order. Labels must be unique, as a search stops at the first match.
// The callbacks keep views of these strings, which last because they are literals.
constexpr Row Rows[] = {
    {"Item Mall", "UIIT_STT_SILKMALL", "interface/underbar/ub_new_icon_mall", "Mall"},
    {"Party Matching", "UIIT_PAG_PARTYMATCH_PSEARCH", "interface/underbar/ub_new_icon_ptm",
     "PartyMatch"},
    {"Guild", "UIIT_CTL_GUILD", "interface/underbar/ub_new_icon_guild", "Guild"},
    {"Academy", "UIIT_CTL_TC_TRAININGCAMP", "interface/underbar/ub_new_icon_apprenticeship",
     "Academy"},
    {"Guardian Matching", "UIIT_STT_TC_MACHING_TITLE",
     "interface/underbar/ub_new_icon_apprenticeship_m", "Guardian"},
    {"Community", "UIIT_STT_COMMUNITY", "interface/underbar/ub_new_icon_commu", "Community"},
    {"Exchange", "UIIT_CTL_EXCHANGE_TT", "icon/action/icon_cha_exchange", "Exchange"},
    {"Action", "UIIT_STT_ACTION", "interface/underbar/ub_new_icon_action", "Action"},
    {"Help", "UIIT_STT_HELP", "icon/etc/eventguide_1", "GameGuide"},
    {"Quest", "UIIT_STT_QUEST", "interface/underbar/ub_new_icon_quest", "Quest"},
    {"SP Daily Quests", "TVM_SPD_TITLE", "icon/item/etc/mall_sp_100up_1time", "SpDaily"},
    {"Alchemy", "UIIT_CTL_ALCHEMYBOX", "interface/underbar/ub_new_icon_alchemy", "Alchemy"},
    {"Collection book", "UIIT_PAG_COLLECTION_WINDOW", "interface/underbar/ub_new_icon_collection",
     "Collection"},
    {"Stall", "UIIT_STT_STALL", "interface/underbar/ub_new_icon_stall", "Stall"},
    {"Stall network", "UIIT_STT_WARENETWORK_TITLE", "interface/underbar/ub_new_icon_stallnet",
     "StallNet"},
    {"Auto Potion", "TVM_MENU_AUTO_POTION", "interface/underbar/ub_new_icon_recovery",
     "AutoPotion"},
    {"Pet filter", "TVM_W_PET_FILTER", "icon/action/cos_cmd_coswindow", "PetFilter"},
    {"System", "UIIT_PAG_SYSTEM", "interface/underbar/ub_new_icon_system", "System"},

    {"Grant name", "UIIT_STT_GUILD_NAME_GRANT", "interface/underbar/ub_new_icon_guild", "",
     Place::Extra},
    {"Item Chest", "OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT", "interface/underbar/ub_new_icon_chest",
     "ItemChest", Place::Extra},
    {"Title Manager", "OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT",
     "interface/underbar/ub_new_icon_title_manager", "TitlesManager", Place::Extra,
     "MenuTitleManager"},
    {"TOP Rankings", "OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT",
     "interface/underbar/ub_new_icon_ranking", "Ranking", Place::Extra, "MenuRanking"},
    {"Points", "OMBRELIS_UI_MENU_BUTTON_POINTS_TEXT", "interface/underbar/ub_new_icon_points", "",
     Place::Extra, "MenuPoints"},
    {"Unique History", "OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT",
     "interface/underbar/ub_new_icon_unique_history", "UniqueHistory", Place::Extra,
     "MenuUniqueHistory"},
    {"Events Schedule", "OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT",
     "interface/underbar/ub_new_icon_schedules", "Schedules", Place::Extra, "MenuSchedules"},
    {"Custom Title", "TVM_MENU_CUSTOM_TITLE", "interface/underbar/ub_new_icon_custom_title", "",
     Place::Extra, "MenuCustomTitle"},
    {"Achievements", "OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT",
     "interface/underbar/ub_new_icon_achievements", "Achievements", Place::Extra,
     "MenuAchievements"},
    {"Battle Zone", "TVM_MENU_BATTLE_ZONE", "interface/underbar/ub_new_icon_battle_zone", "",
     Place::Extra, "MenuBattleZone"},
    {"JackPot", "TVM_MENU_JACKPOT", "interface/underbar/ub_new_icon_jackpot", "", Place::Extra,
     "MenuJackPot"},
    {"Settings", "TVM_GS_TAB_SETTINGS", "interface/underbar/ub_new_icon_settings", "", Place::Extra,
     "MenuSettings"},
    {"Change Log", "TVM_CL_CAPTION", "interface/underbar/ub_new_icon_quest", "ChangeLog",
     Place::Extra},
    {"GM Tools", "", "interface/underbar/ub_new_icon_making", "GmTools", Place::Extra},
    {"GM Console", "", "interface/underbar/ub_new_icon_action", "GmConsole", Place::Extra},

    {"Website", "", "interface/underbar/ub_new_icon_website", "", Place::Link},
    {"Facebook", "", "interface/underbar/ub_new_icon_facebook", "", Place::Link},
    {"Discord", "", "interface/underbar/ub_new_icon_discord", "", Place::Link},
    {"WhatsApp", "", "interface/underbar/ub_new_icon_whatsapp", "", Place::Link},
};

// Whether one would cover the other in their usual places. Boxes and tips lie on everything.
bool LiesOn(const hud::WindowRow& one, const hud::WindowRow& other) {
  using enum hud::WindowPlace;
  // Only what stays in the world, is not ordered to the front and has depth 0 can count as a
  // window. A row placed Own or Box must be Counted as well.
  const auto isWindow = [](const hud::WindowRow& row) {
    return !row.LeavesWorld && row.Order != hud::WindowOrder::Front && row.Depth == 0 &&
           (row.Counted || (row.Place != Own && row.Place != Box));
  };
  if (!isWindow(one) || !isWindow(other)) return false;
  // The main windows make room for each other, and for those beside the bag.
  const bool beside = (one.Place == Left && (other.Place == Left || other.Place == Right)) ||
                      (one.Place == Right && other.Place == Left);
  // Left with Left, Left with Right and Right with Left stand side by side. Right with Right does
  // not, so there the answer is true.
  return !beside;
}

// Closes what that window would lie on, but for what another player is at.
void MakeRoomFor(hud::GameHud& hud, std::string_view name) {
  // The name must be in the table of windows, as the result is used unchecked. It must also point
  // into the table that WindowRows walks, since the window itself is left out by its address.
  const hud::WindowRow& row = *hud::FindWindowRow(name);
  for (const hud::WindowRow& other : hud::WindowRows())
    if (&other != &row && !other.WithOthers && LiesOn(row, other))
      hud.Windows.CloseWindow(other.Name);
}

void OpenFromMenu(hud::GameHud& hud, std::string_view name) {
  // A window with a MainKind goes through the HUD's OpenMenuEntry; the rest are opened by name.
  const int mainKind = hud::FindWindowRow(name)->MainKind;
  mainKind != 0 ? hud.OpenMenuEntry(mainKind) : static_cast<void>(hud.Windows.OpenWindow(name));
}

// Copies the plain columns and adds callbacks only where a column asks for them. A row that is no
// link and names no window, such as Points, comes back without an Action.
hud::MenuEntry EntryOf(hud::GameHud& hud, const GuardFeatures& guard, const Row& row) {
  hud::MenuEntry entry{.Label = row.Label,
                       .Key = row.Key,
                       .Icon = row.Icon,
                       .On = row.On,
                       .OfServer = !row.Feature.empty()};
  if (!row.Feature.empty())
    entry.Shown = [&guard, name = row.Feature] { return guard.IsGuardFeatureOn(name); };
  if (row.On == Place::Link) {
    // Replaces a Shown set from Feature, so a link row can't have both conditions.
    entry.Shown = [&hud, name = row.Label] { return hud.HasSideLink(name); };
    entry.Action = [&hud, name = row.Label] { hud.OpenSideLink(name); };
  } else if (!row.Window.empty()) {
    entry.Action = [&hud, name = row.Window] { OpenFromMenu(hud, name); };
    entry.Exists = [&hud, name = row.Window] { return hud.Windows.Find(name) != nullptr; };
  }
  return entry;
}

}  // namespace

// The order of the steps matters: rows become entries, single entries get their own actions, and
// the loop then wraps the actions as they stand. An Action set after that loop would no longer
// make room for its window.
std::vector<hud::MenuEntry> MakeMenuEntries(hud::GameHud& hud, const GuardFeatures& guard,
                                            const PlayerNews& news) {
  std::vector<hud::MenuEntry> entries;
  for (const Row& row : Rows) entries.push_back(EntryOf(hud, guard, row));
  const auto entry = [&entries](std::string_view label) -> hud::MenuEntry& {
    // The label must belong to a row, since the result of the search is used unchecked. The
    // reference holds only while the vector does not grow, so the entries must be complete by now.
    return *std::ranges::find(entries, label, &hud::MenuEntry::Label);
  };

  entry("SP Daily Quests").Shown = [&news] { return news.HasSpDaily(); };
  entry("SP Daily Quests").Badge = [&news] { return news.SpDailyLabel(); };
  // This entry and the two stall entries lose the plain opening that EntryOf gave them, but keep
  // its Exists, which still looks for the window of the row.
  entry("Exchange").Action = [&hud] { hud.ExchangeRequest(); };
  entry("Stall").Action = [&hud] { hud.Stall->StallOpen(); };
  entry("Stall network").Action = [&hud] { hud.StallNet->OpenStallNetwork(); };
  entry("Pet filter").Shown = [&hud] { return hud.PetFilter && hud.PetFilter->HasPet(); };
  entry("Grant name").Enabled = [&hud] { return hud.Guild && hud.Guild->MayGrantName(); };
  entry("Grant name").Action = [&hud] { hud.Guild->GrantName(); };
  entry("Item Chest").Highlighted = true;
  entry("Item Chest").Badge = [&news] { return news.ChestText(); };
  entry("Achievements").Action = [&hud] {
    // The cast gives null when there is no such window or it is of another type; then only the
    // page reset is skipped.
    if (auto* window = dynamic_cast<hud::FramedWindow*>(hud.Windows.Find("Achievements")))
      window->Page = 0;
    OpenFromMenu(hud, "Achievements");
  };
  entry("Achievements").Badge = [&news] { return news.AchievementProgressText(); };
  // The capture copies the operator's switch before the assignment replaces it, so both conditions
  // count. The row must keep its Feature, for without one there is no Shown to copy.
  entry("Title Manager").Shown = [&news, on = entry("Title Manager").Shown] {
    return news.TitleManagerShown() && on();
  };
  entry("Change Log").Shown = [&news] { return news.ChangeLogShown(); };
  entry("Change Log").IsNew = [&news] { return news.ChangeLogUnseen(); };
  entry("Settings").Action = [&hud] {
    if (!hud.Options) return;
    // Makes room itself, because its row names no window for the loop below to work with.
    MakeRoomFor(hud, "Options");
    hud.Options->Page = hud::OptionsWindow::Game;
    hud.Options->Open = true;
  };
  // What the menu opens lies on nothing that was open before.
  for (const Row& row : Rows) {
    const hud::WindowRow* window = hud::FindWindowRow(row.Window);
    if (!window || window->WithOthers || !entry(row.Label).Action) continue;  // they ask first
    // Keeps a copy of the present Action inside the new one. Pressing Achievements thus closes
    // what its window would lie on, then resets the page, then opens it.
    entry(row.Label).Action = [&hud, name = row.Window, open = entry(row.Label).Action] {
      MakeRoomFor(hud, name);
      open();
    };
  }
  for (const std::string_view tool : {"GM Tools", "GM Console"})
    entry(tool).Shown = [&hud] {
      // Looked up at each call, and hidden as long as there is no own character.
      const net::OwnCharacterState* own = hud.OwnCharacter();
      return own && own->IsGameMaster;
    };
  return entries;
}

}  // namespace features
