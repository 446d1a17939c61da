/*
 * Opens, closes and hides the windows of the interface as a player would, by name, menu, key or
 * cross, and checks that the screen follows. A deed acts first and predicts second: where a key or
 * tap could rightly do something else, it still acts but registers no expectation. The table from
 * WindowRows says which windows exist and how they behave, and its names are what the checks look
 * windows up by. Checks run after the deed has returned, so they hold the HUD, the witness and
 * copies, not the Player.
 */
#include <algorithm>
#include <fmt/format.h>

#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "engine/input/keys.h"
#include "features/menu/logout.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/menu/main_menu_window.h"
#include "hud/windows/options/options_window.h"
#include "login/connection/passcode_flow.h"
#include "net/records/characters.h"
#include "net/records/quest_talks.h"
#include "net/records/selection.h"

namespace dice {
namespace {

using Turn = Witness::Turn;

// Leaves out rows marked Stays or Tip, and names without a window. The names are views into the
// window table, and checks keep them after the deed, so that table must outlive them.
std::vector<std::string_view> OpenWindows(const hud::GameHud& hud) {
  std::vector<std::string_view> names;
  for (const hud::WindowRow& row : hud::WindowRows()) {
    const hud::HudWindow* window = row.Stays || row.Tip ? nullptr : hud.Windows.Find(row.Name);
    if (window && window->IsOpen()) names.push_back(row.Name);
  }
  return names;
}

// Stricter than IsOpen: a window counts only once it has been drawn with some width. An unknown
// name gives false.
bool Shows(const hud::GameHud& hud, std::string_view name) {
  const hud::HudWindow* window = hud.Windows.Find(name);
  return window && window->IsOpen() && window->DrawnAt.width > 0;
}

// A key is for the field that he writes in, be it one that opens just now.
bool Types(Player& player) {
  return player.Hud().TypedField.width > 0 || player.Engine().Interface().HasKeyboard();
}

// What tells him of something is the first to go.
bool ReadsTip(const hud::GameHud& hud) {
  // Looks at just the Tip rows, which OpenWindows leaves out; an open one would take Escape
  // without changing that list.
  return std::ranges::any_of(hud::WindowRows(), [&hud](const hud::WindowRow& row) {
    const hud::HudWindow* window = row.Tip ? hud.Windows.Find(row.Name) : nullptr;
    return window && window->IsOpen();
  });
}

// What somebody says or asks may have come just before a key, and heard it.
std::function<bool()> HasBeenSpokenTo(Player& player) {
  // Has to be called when the key is pressed, as it stores that moment. For a key at 10 and a
  // check at 12, since is 2: a talk 1.5 seconds old came after the key and counts, one 3 seconds
  // old does not.
  return [&hud = player.Hud(), &see = player.Sees, pressed = player.Sees.Now()] {
    const double since = see.Now() - pressed;
    return hud.Questions.IsOpen() || see.Since<net::NpcSelectAnswered>() <= since ||
           see.Since<net::QuestTalk>() <= since;
  };
}

// Without a screen nothing is expected. The name is captured as a view, so callers must pass one
// that lasts, such as a row's name or a literal.
void SeeItOpen(Player& player, std::string_view name) {
  if (player.HasScreen())
    player.Sees.Expect(fmt::format("The window {} opens", name),
                       [&hud = player.Hud(), name] { return Shows(hud, name); });
}

bool OpenWindow(Player& player) {
  const auto rows = hud::WindowRows();
  const hud::WindowRow& row = *player.Any(rows);
  player.With = row.Name;
  // Rows with a MainKind of 0 are not opened this way. With is set before, so a refused deed has
  // named its window too.
  if (row.MainKind == 0 || !player.Hud().OpenWindowByName(row.Name)) return false;
  SeeItOpen(player, row.Name);
  return true;
}

// All that hangs below the burger button. What it leads to has the words of its row.
bool ChooseFromMenu(Player& player) {
  if (!player.Hud().Menu) return false;
  const hud::MenuEntry* entry = player.Any(player.Hud().Menu->Entries);
  if (!entry || !entry->IsShown() || entry->On == hud::MenuEntry::Place::Link) return false;
  player.With = entry->Label;
  if (!player.Hud().Menu->Press(entry->Label)) return false;
  // These are pressed like the others, but nothing is expected of them, since pressing alone may
  // not open them.
  constexpr std::string_view NeedOthers[] = {"Exchange", "Stall", "StallNet"};
  const auto rows = hud::WindowRows();
  const auto row = std::ranges::find(rows, entry->Key, &hud::WindowRow::TitleKey);
  // The end is tested before row is read. An empty key must not count, because it would match any
  // row whose title key is empty too.
  if (row == rows.end() || entry->Key.empty() ||
      std::ranges::find(NeedOthers, row->Name) != std::end(NeedOthers))
    return true;
  SeeItOpen(player, row->Name);
  return true;
}

// As the phone's back key does: what is in front goes, and nothing else.
bool GoBack(Player& player) {
  // What he has just touched may open who knows what, and answer only now.
  constexpr double Moment = 0.6;
  // True while a finger is busy or was so less than 0.6 seconds ago. Escape is pressed all the
  // same, but its effect cannot be foretold then.
  const bool touches = !player.HasFreeHands() || player.Sees.HandsWereIdle() < Moment;
  player.Press(engine::Key::Escape);
  hud::GameHud& hud = player.Hud();
  const bool chooses = hud.Options && hud.Options->OptionsKeyWait();
  if (!player.HasScreen() || touches || Types(player) || chooses || ReadsTip(hud)) return true;
  // Taken in the same call as the press, to be compared with what is open later. It tells the
  // state before the key only as long as Press leaves the key to be handled afterwards.
  const auto before = OpenWindows(hud);
  const bool unfolded = hud.Chat->Unfolded;
  player.Sees.Expect(fmt::format("Escape closes one of {} windows", before.size()),
                     [&hud, before, unfolded, spokenTo = HasBeenSpokenTo(player)] {
                       if (spokenTo()) return true;
                       const auto now = OpenWindows(hud);
                       // With no window open, Escape folds an unfolded chat, or else brings up the
                       // System window.
                       if (before.empty())
                         return unfolded ? !hud.Chat->Unfolded : Shows(hud, "System");
                       // Fewer windows, and none that was not there before. From Inventory and
                       // Skills, Skills alone passes, while System alone does not. More than one
                       // may go, as windows can close together.
                       return now.size() < before.size() &&
                              std::ranges::all_of(now, [&before](auto name) {
                                return std::ranges::find(before, name) != before.end();
                              });
                     });
  return true;
}

bool CloseByCross(Player& player) {
  const auto open = OpenWindows(player.Hud());
  const std::string_view* name = player.Any(open);
  // A question takes it for an answer, and what he is at with others may have more to ask.
  const hud::WindowRow* row = name ? hud::FindWindowRow(*name) : nullptr;
  // No finger is as quick as a window that is still opening.
  const auto isThere = [&player](const hud::HudWindow& window) {
    // Shown reaches 1 when the window has finished opening, and it is measured in real time, not
    // in the clock's other time.
    return window.Stands.Shown.At(player.Engine().Time().RealTime()) >= 1;
  };
  // The order matters: row is null when nothing is open, so it guards each use of name, and the
  // tap comes last so that no finger moves unless all the rest holds.
  if (!row || row->Asks || row->WithOthers || !player.HasScreen() || !player.HasFreeHands() ||
      !isThere(*player.Hud().Windows.Find(*name)) || !player.TapControl(*name, "close"))
    return false;
  player.With = *name;
  player.Sees.Expect(fmt::format("The cross closes {}", *name),
                     [&hud = player.Hud(), name = *name] { return !Shows(hud, name); });
  return true;
}

// Where somebody has a keyboard, and has left its keys as they were.
struct WindowKey {
  char Key;
  std::string_view Window;
};
// Holds only for the keys as they come; PressKey expects nothing when the bindings differ from the
// default ones.
constexpr WindowKey WindowKeys[] = {{'c', "Character"},  {'i', "Inventory"}, {'s', "Skills"},
                                    {'a', "Action"},     {'p', "Party"},     {'q', "Quest"},
                                    {'u', "Community"},  {'m', "WorldMap"},  {'h', "GameGuide"},
                                    {'o', "AutoPotion"}, {'y', "Alchemy"},   {'j', "Academy"}};

bool PressKey(Player& player) {
  // 36 keys, of which 12 stand in WindowKeys. The others are pressed as well, but without a
  // prediction.
  constexpr std::string_view Keys = "1234567890qwertyuiopasdfghjklzxcvbnm";
  const char key = *player.Any(Keys);
  player.With = std::string(1, key);
  player.Press(key);
  hud::GameHud& hud = player.Hud();
  const auto* opens = std::ranges::find(WindowKeys, key, &WindowKey::Key);
  const bool chooses = hud.Options && hud.Options->OptionsKeyWait();
  if (opens == std::end(WindowKeys) || chooses || !player.HasScreen() || Types(player) ||
      hud.KeysOff() || hud.Keys != hud::KeyBindings() || !hud.Windows.Find(opens->Window))
    return true;
  // One key both opens and closes, so the check waits for the opposite of this state. Being spoken
  // to settles it too, as the key may have gone there.
  const bool was = hud.Windows.Find(opens->Window)->IsOpen();
  player.Sees.Expect(fmt::format("The key {} {} {}", key, was ? "closes" : "opens", opens->Window),
                     [&hud, name = opens->Window, was, spokenTo = HasBeenSpokenTo(player)] {
                       return Shows(hud, name) != was || spokenTo();
                     });
  return true;
}

// To see the land alone. Nothing can be touched then, and either key brings all of it back.
bool HideScreen(Player& player) {
  // Eleven after F1, which is F12.
  constexpr int Key = engine::Key::F1 + 11;
  // What lies over it, such as the report of a night, has few controls.
  const auto isWithinReach = [&gui = player.Engine().Interface()] {
    constexpr std::size_t Others = 3;
    return gui.ControlPoints().size() > Others;
  };
  if (!player.HasScreen() || player.Hud().KeysOff() || Types(player) || !isWithinReach())
    return false;
  player.Press(Key);
  // Any of these may take the key that should bring the interface back, so the expectation is
  // called off when one turns up.
  const auto asks = [&hud = player.Hud()] {
    return hud.Questions.IsOpen() || hud.Windows.Asks() || hud.SceneShows;
  };
  // Drawn now, so that the check itself throws no dice.
  const int back = player.OneIn(2) ? Key : static_cast<int>(engine::Key::Escape);
  player.Sees.ExpectInTurn("The interface is hidden, and comes back",
                           {[&see = player.Sees, asks, back, isWithinReach, &hud = player.Hud()] {
                              if (asks() || hud.TypedField.width > 0) return Turn::Off;
                              // Waits for both the flag and the controls to go before pressing the
                              // key again; pressed too early, it could not show that anything was
                              // hidden.
                              if (!hud.UiHidden || isWithinReach()) return Turn::Waits;
                              engine::Random none(0);
                              Player(see.Client, none, see).Press(back);
                              return Turn::Comes;
                            },
                            [&hud = player.Hud(), isWithinReach] {
                              return !hud.UiHidden && isWithinReach() ? Turn::Comes : Turn::Waits;
                            }});
  return true;
}

// The small menu of the game itself, row by row.
struct SystemRow {
  // Control is the name to tap in the System window. Comes builds the check only when its row is
  // chosen, so LogsOut starts to listen for its ask just then.
  std::string_view Control;
  std::function<bool()> (*Comes)(Player& player);
};
// The mode is a template argument because Comes is a plain function pointer, which a lambda that
// captures the mode could not become.
template <net::LogoutMode Mode>
std::function<bool()> LogsOut(Player& player) {
  return player.Sees.Asked<net::Logout>([](const net::Logout& ask) { return ask.Mode == Mode; });
}
const SystemRow SystemRows[] = {
    {"options",
     [](Player& player) -> std::function<bool()> {
       return [&hud = player.Hud()] { return Shows(hud, "Options"); };
     }},
    {"keys",
     [](Player& player) -> std::function<bool()> {
       return [&hud = player.Hud()] {
         // Shares its window with "options", so the page tells the two apart. Shows comes first,
         // and Options is read only when that window is there.
         return Shows(hud, "Options") && hud.Options->Page == hud::OptionsWindow::Keys;
       };
     }},
    {"guide",
     [](Player& player) -> std::function<bool()> {
       return [&hud = player.Hud()] { return Shows(hud, "GameGuide"); };
     }},
    {"passcode",
     [](Player& player) -> std::function<bool()> {
       return [&flow = player.Get<login::PasscodeFlow>()] { return flow.Change.IsOpen(); };
     }},
    {"restart", LogsOut<net::LogoutMode::Restart>},
    {"exit", LogsOut<net::LogoutMode::Leave>},
};

bool UseSystemMenu(Player& player) {
  if (!player.HasScreen() || !player.HasFreeHands()) return false;
  // As with the map, opening the menu is a turn of its own, and a row is tapped in a later one.
  if (!Shows(player.Hud(), "System")) {
    player.Hud().OpenWindowByName("System");
    SeeItOpen(player, "System");
    return true;
  }
  const SystemRow& row = *player.Any(SystemRows);
  player.With = row.Control;
  const bool leaves = row.Control == "restart" || row.Control == "exit";
  // The two rows that end the session go ahead one time in four, and not while he is already
  // leaving. The other four rows ignore this.
  const bool stays = player.Get<features::Logout>().IsLeaving() || !player.OneIn(4);
  if ((leaves && stays) || !player.TapControl("System", row.Control)) return false;
  player.Sees.Expect(fmt::format("The system menu leads to {}", row.Control), row.Comes(player));
  return true;
}

constexpr Deed Rows[] = {{"open a window", 40, OpenWindow},
                         {"choose from the menu", 24, ChooseFromMenu},
                         {"back", 24, GoBack},
                         {"close by the cross", 30, CloseByCross},
                         {"key", 24, PressKey},
                         {"hide the interface", 4, HideScreen},
                         {"use the system menu", 16, UseSystemMenu}};

}  // namespace

// Rows has static storage, so the span stays valid after the call.
std::span<const Deed> WindowDeeds() {
  return Rows;
}

}  // namespace dice
