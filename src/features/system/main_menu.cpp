/*
 * Builds the main menu, the bar of menu buttons and the status line for a HUD, and measures the
 * frame rate that the status line shows. The parts get callbacks instead of values, so they read
 * the current state of windows, character, phone and options each time they ask. Those callbacks
 * hold references to the HUD, and some to this object, so both have to outlive the parts. Tick
 * must run once a frame for the rate to be right.
 */
#include "features/system/main_menu.h"

#include <cmath>
#include <memory>
#include <string_view>

#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/dates.h"
#include "hud/game_hud.h"
#include "hud/panels/menu/menu_buttons.h"
#include "hud/panels/menu/status_line.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/menu/main_menu_window.h"
#include "net/records/own_character.h"
#include "options/options_store.h"

namespace features {
namespace {

// These are the kinds that the two bar buttons hand to OpenMenuEntry.
constexpr int kSkills = 4, kInventory = 3;  // main windows

// What an entry opens, by its name in the table of windows.
struct Row {
  std::string_view Label, Key, Icon, Window;
  // Existing hides an entry whose window doesn't exist. With Nothing the entry stays visible in
  // that case and is merely disabled.
  enum Needs { Nothing, Existing, GameMaster, Titles } Shown = Nothing;
  bool Highlighted = false;
};
// The menu gets its entries in this order.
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
    {"SP Daily Quests", "TVM_SPD_TITLE", "icon/item/etc/mall_sp_100up_1time", "SpDaily",
     Row::Existing},
    {"Alchemy", "UIIT_CTL_ALCHEMYBOX", "interface/underbar/ub_new_icon_alchemy", "Alchemy"},
    {"Collection book", "UIIT_PAG_COLLECTION_WINDOW", "interface/underbar/ub_new_icon_collection",
     "Collection"},
    {"Stall", "UIIT_STT_STALL", "interface/underbar/ub_new_icon_stall", "Stall"},
    {"Stall network", "UIIT_STT_WARENETWORK_TITLE", "interface/underbar/ub_new_icon_stallnet",
     "StallNet", Row::Existing},
    {"Auto Potion", "TVM_MENU_AUTO_POTION", "interface/underbar/ub_new_icon_recovery",
     "AutoPotion"},
    {"System", "UIIT_PAG_SYSTEM", "interface/underbar/ub_new_icon_system", "System"},
    // Whoever knows of guilds gives this one its action.
    {"Grant name", "UIIT_STT_GUILD_NAME_GRANT", "interface/underbar/ub_new_icon_guild", ""},
    {"Item Chest", "OMBRELIS_UI_MENU_BUTTON_CHEST_TEXT", "interface/underbar/ub_new_icon_chest",
     "ItemChest", Row::Nothing, true},
    {"Title Manager", "OMBRELIS_UI_MENU_BUTTON_TITLE_MANAGER_TEXT",
     "interface/underbar/ub_new_icon_title_manager", "TitlesManager", Row::Titles},
    {"Achievements", "OMBRELIS_UI_MENU_BUTTON_ACHIEVEMENTS_TEXT",
     "interface/underbar/ub_new_icon_achievements", "Achievements"},
    {"TOP Rankings", "OMBRELIS_UI_MENU_BUTTON_RANKING_TEXT",
     "interface/underbar/ub_new_icon_ranking", "Ranking"},
    {"Unique History", "OMBRELIS_UI_MENU_BUTTON_UNIQUE_HISTORY_TEXT",
     "interface/underbar/ub_new_icon_unique_history", "UniqueHistory"},
    {"Events Schedule", "OMBRELIS_UI_MENU_BUTTON_SCHEDULES_TEXT",
     "interface/underbar/ub_new_icon_schedules", "Schedules"},
    {"Change Log", "TVM_CL_CAPTION", "interface/underbar/ub_new_icon_quest", "ChangeLog",
     Row::Existing},
    {"GM Tools", "", "interface/underbar/ub_new_icon_making", "GmTools", Row::GameMaster},
    {"GM Console", "", "interface/underbar/ub_new_icon_action", "GmConsole", Row::GameMaster},
};

void OpenFromMenu(hud::GameHud& hud, std::string_view name) {
  // The name has to be in the table of windows, since its row is read without a check.
  const int mainKind = hud::FindWindowRow(name)->MainKind;
  // A window with a main kind goes through OpenMenuEntry, and one with kind 0 is opened by its
  // name. The cast is needed because both branches of the conditional must be void.
  mainKind != 0 ? hud.OpenMenuEntry(mainKind) : static_cast<void>(hud.Windows.OpenWindow(name));
}

hud::MenuEntry EntryOf(hud::GameHud& hud, const Row& row) {
  hud::MenuEntry entry{.Label = row.Label, .Key = row.Key, .Icon = row.Icon};
  entry.Highlighted = row.Highlighted;
  // With no window there is nothing to open or look for, so Action, Enabled and Shown keep their
  // defaults.
  if (row.Window.empty()) return entry;
  // Looks the window up at each call, so one that is added after the menu was made counts too. The
  // captured name stays valid because it views a literal of the constant table.
  const auto exists = [&hud, name = row.Window] { return hud.Windows.Find(name) != nullptr; };
  entry.Action = [&hud, name = row.Window] { OpenFromMenu(hud, name); };
  entry.Enabled = exists;
  if (row.Shown == Row::Existing) entry.Shown = exists;
  if (row.Shown == Row::GameMaster)
    entry.Shown = [&hud] {
      // As long as there is no own character, the entries for game masters stay hidden.
      const net::OwnCharacterState* own = hud.OwnCharacter();
      return own && own->IsGameMaster;
    };
  // If the HUD has no TitleManagerShown function, the entry is shown.
  if (row.Shown == Row::Titles)
    entry.Shown = [&hud] { return !hud.TitleManagerShown || hud.TitleManagerShown(); };
  return entry;
}

}  // namespace

void MainMenu::OnHud(hud::GameHud& hud) {
  MakeMenu(hud);
  MakeStatusLine(hud);
}

void MainMenu::MakeMenu(hud::GameHud& hud) {
  auto menu = std::make_shared<hud::MainMenuWindow>(hud.Skin());
  for (const Row& row : Rows) menu->Entries.push_back(EntryOf(hud, row));
  menu->Own = [&hud] { return hud.OwnCharacter(); };
  menu->Anchor = [&hud] { return hud.Layout.RectOf("burger"); };

  auto bar = std::make_shared<hud::MenuButtons>(hud.Skin(), hud.Layout);
  // Passes 0 if the window is open and its own kind otherwise: for the bag that is 3 while it is
  // closed and 0 while it is open.
  const auto toggle = [&hud](std::string_view name, int kind) {
    hud.OpenMenuEntry(hud.IsWindowOpen(name) ? 0 : kind);
  };
  bar->ToggleBag = [toggle] { toggle("Inventory", kInventory); };
  bar->ToggleSkills = [toggle] { toggle("Skills", kSkills); };
  // The bar holds a plain pointer to the menu window, which hud.Menu keeps alive. Whoever replaces
  // hud.Menu has to replace the bar too, as is done here. The pointer is taken before the move
  // below, which leaves `menu` empty.
  bar->ToggleMenu = [window = menu.get()] { window->Open = !window->Open; };
  bar->HasNews = [window = menu.get()] { return window->HasNews(); };
  hud.Menu = std::move(menu);
  hud.MenuButtons = std::move(bar);
}

void MainMenu::MakeStatusLine(hud::GameHud& hud) {
  auto line = std::make_shared<hud::StatusLine>(hud);
  line->Minute = [] {
    const engine::Date now = engine::LocalDate(std::chrono::system_clock::now());
    // Minutes since local midnight, so 14:05 gives 845.
    return now.hour * 60 + now.minute;
  };
  line->Battery = [this] { return engine_.Phone().BatteryLevel(); };
  line->HasBattery = [this] { return engine_.Phone().Identity().onPhone; };
  line->HasNetwork = [this] { return engine_.Phone().Network() != engine::NetworkKind::None; };
  line->ShowsFrames = [this] { return options_.Current().ShowStats; };
  line->FrameRate = [this] { return frameRate_; };
  line->SkillPoints = [&hud] {
    const net::OwnCharacterState* own = hud.OwnCharacter();
    // No character gives -1, which keeps it apart from a character with 0 skill points.
    return own ? static_cast<std::int64_t>(own->SkillPoints) : -1;
  };
  hud.StatusLine = std::move(line);
}

void MainMenu::Tick(double now) {
  ++frames_;
  const double passed = now - countedSince_;
  if (passed < 1) return;
  // Divides by the time that really passed, not by one second: 90 frames in 1.5 seconds give 60.
  // The check above keeps the divisor at 1 or more.
  frameRate_ = static_cast<int>(std::lround(frames_ / passed));
  frames_ = 0;
  // The next count starts at this frame, so a late one doesn't shorten the interval after it.
  countedSince_ = now;
}

}  // namespace features
