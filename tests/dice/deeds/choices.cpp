/*
 * Tries the windows in which a player sets up his game: the pages of options, the keys for
 * actions, and the editor that arranges the screen. What takes several frames is handed to the
 * witness as turns, small functions that are called again and again and say whether they wait,
 * have come to their end, or are off. A turn outlives the deed that made it, so it holds on to the
 * witness and builds a Player for itself whenever it has to tap or press.
 */
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "hud/layout/default_places.h"
#include "hud/windows/options/options_window.h"

namespace dice {
namespace {

using Turn = Witness::Turn;

constexpr engine::Vec2 Screen{1280, 720};

// The rows of a page, without the tabs above them, what stands below, and the bar that scrolls
// them.
engine::Rect RowsOf(const hud::OptionsWindow& window) {
  // Shares of the drawn window, so they move and grow with it. With the window at y 100 and 500
  // high, the rows reach from 200 to 475.
  const engine::Rect at = window.DrawnAt;
  return {at.x, at.y + at.height * 0.2f, at.width * 0.96f, at.height * 0.55f};
}

// What the page has drawn itself: from its ground to the first button below it. How far it is
// scrolled is no matter.
std::vector<std::string> PictureOf(Client& client) {
  const hud::GameHud& hud = *client.Get<app::WorldHud>().Hud();
  const engine::Rect rows = RowsOf(*hud.Options);
  const std::string_view end = hud.Skin().Word("Default");
  std::vector<std::string> lines;
  for (const engine::GuiShown& one : client.Engine().Interface().RepaintAgain()) {
    const bool inside = rows.Contains(one.At.Center());
    // A ground drawn over the rows hides what came before it, so whatever has been gathered so far
    // is dropped.
    if (inside && one.What.find("bg_tile") != one.What.npos) lines.clear();
    if (one.What == end && hud.Options->DrawnAt.Contains(one.At.Center())) break;
    // What is as high as the whole area is no row and is left out. The line written here holds no
    // y, because scrolling changes that.
    if (inside && one.At.height < rows.height)
      lines.push_back(fmt::format("{} at {:.0f}, {:.0f}x{:.0f} {:08x}", one.What, one.At.x,
                                  one.At.width, one.At.height, one.Above));
  }
  return lines;
}

void TapRow(Player& player) {
  const engine::Rect rows = RowsOf(*player.Hud().Options);
  std::vector<engine::Vec2> points;
  for (const engine::Vec2 point : player.Engine().Interface().ControlPoints())
    if (rows.Contains({point.x, Screen.y - point.y})) points.push_back(point);
  if (const engine::Vec2* row = player.Any(points)) player.Tap(*row);
}

// He presses some rows. With "Apply" they are as he left them whenever he looks again; else they
// are as they were.
class SecondLook {
 public:
  SecondLook(Player& player, bool applies)
      : see_(player.Sees),
        window_(*player.Hud().Options),
        applies_(applies),
        dice_(player.Dice.Next()),
        next_(see_.Now() + Settles) {}

  Turn operator()() {
    if (see_.Now() < next_) return Turn::Waits;
    next_ = see_.Now() + Settles;
    Player player(see_.Client, dice_, see_);
    constexpr int Taps = 4, Applies = Taps, Closes = 5, Opens = 6, Looks = 7;
    const int step = step_++;
    // In every step but the opening one the window must still be open; if something else has
    // closed it, there is nothing left to compare.
    if (step != Opens && !window_.IsOpen()) return Turn::Off;
    if (step == (applies_ ? Closes : 0)) before_ = PictureOf(see_.Client);
    if (step < Taps) TapRow(player);
    // The list of a row lies over it until one of it is chosen.
    if (step == Applies && applies_ && !player.TapControl("Options", "apply")) return Turn::Off;
    if (step == Opens) window_.Open = true;
    if (step == Looks) Compare(PictureOf(see_.Client));
    // Closing in the middle is what makes the page be opened anew, and closing at the end leaves
    // the screen free for other deeds.
    if (step == Closes || step == Looks) window_.Close();
    return step == Looks ? Turn::Comes : Turn::Waits;
  }

 private:
  static constexpr double Settles = 0.5;  // seconds

  void Compare(const std::vector<std::string>& now) {
    // Both at their ends means that the pictures are equal. If just one has ended, the other has a
    // row more, and the missing side is reported as "nothing".
    const auto [was, is] = std::ranges::mismatch(before_, now);
    if (was == before_.end() && is == now.end()) return;
    see_.Fail(fmt::format("The options on page {} aren't as he has {} them: {}\nand now {}",
                          window_.Page, applies_ ? "applied" : "had",
                          was == before_.end() ? "nothing" : *was,
                          is == now.end() ? "nothing" : *is));
  }

  Witness& see_;
  hud::OptionsWindow& window_;
  const bool applies_;
  engine::Random dice_;
  double next_;
  int step_ = 0;
  std::vector<std::string> before_;
};

bool ChangeOptions(Player& player) {
  hud::GameHud& hud = player.Hud();
  if (!hud.Options || !player.HasScreen() || hud.Options->IsOpen()) return false;
  hud.CloseOpenWindows();
  if (hud.Windows.BlocksWorld()) return false;
  // The bound is exclusive, so the page of keys is not among these; BindKey goes there.
  hud.Options->Page = player.Dice.Integer(0, hud::OptionsWindow::Keys);
  hud.Options->Open = true;
  const bool applies = !player.OneIn(3);
  player.With = fmt::format("page {}{}", hud.Options->Page, applies ? "" : ", and forgets it");
  constexpr double Longest = 10;
  player.Sees.ExpectInTurn("He looks at his options again", {SecondLook(player, applies)}, Longest);
  return true;
}

// A key that nobody has yet, for one of the actions.
bool BindKey(Player& player) {
  hud::GameHud& hud = player.Hud();
  if (!hud.Options || !player.HasScreen()) return false;
  hud::OptionsWindow& window = *hud.Options;
  // The first call just turns to the page of keys. A later one finds it drawn and can tap a row.
  if (!window.IsOpen() || window.Page != hud::OptionsWindow::Keys) {
    window.Page = hud::OptionsWindow::Keys;
    window.Open = true;
    return true;
  }
  const int action = player.Dice.Integer(0, hud::KeyBindings::Actions);
  constexpr std::string_view Free = "dwxn";
  const int key = *player.Any(Free);
  const auto row = player.Engine().Interface().PointOn(
      hud, engine::GuiId("action", static_cast<std::uint64_t>(action)).In("Options"));
  if (!row) return false;
  player.Tap(*row);
  player.With = fmt::format("{} for {}", static_cast<char>(key), action);
  // Both waits count from the tap: the key is pressed after 0.3 seconds, and "apply" follows 0.6
  // seconds after the tap at the earliest.
  const auto later = [&see = player.Sees, until = player.Sees.Now() + 0.3](double more) {
    return see.Now() < until + more;
  };
  player.Sees.ExpectInTurn(
      fmt::format("The key {} is for action {}", static_cast<char>(key), action),
      {[&see = player.Sees, &window, later, key] {
         if (later(0)) return Turn::Waits;
         // Unless the window waits for a key, the press would not bind anything, so the chain ends
         // here.
         if (!window.OptionsKeyWait()) return Turn::Off;
         engine::Random none(0);
         Player(see.Client, none, see).Press(key);
         return Turn::Comes;
       },
       [&see = player.Sees, later] {
         engine::Random none(0);
         if (later(0.3)) return Turn::Waits;
         return Player(see.Client, none, see).TapControl("Options", "apply") ? Turn::Comes
                                                                             : Turn::Off;
       },
       [&hud, action, key] {
         return hud.Keys.KeyOf(action) == hud::KeyStroke{key} ? Turn::Comes : Turn::Waits;
       }});
  return true;
}

// Pushes its parts about, hides some, and gives others another size; nothing else hears a finger
// meanwhile.
bool ArrangeScreen(Player& player) {
  hud::HudLayoutEditor& editor = player.Hud().LayoutEditor;
  // Static, so that the turn below can use it without capturing it after this call has returned.
  static constexpr std::string_view Name = "layout editor";
  if (!editor.IsOpen()) return player.OneIn(3) && player.Hud().ToggleLayoutEditor();
  // Of the eight numbers 0 saves, 1 cancels, 2 to 5 press a control for some element, and 6 and 7
  // drag.
  const int deed = player.Dice.Integer(0, 8);
  if (deed < 2) {
    player.With = deed == 0 ? "save" : "cancel";
    return player.TapControl(Name, player.With);
  }
  if (deed < 6) {
    constexpr std::string_view Controls[] = {"shown",   "shown", "size",  "opacity",
                                             "default", "rows",  "square"};
    const hud::HudElement* element = player.Any(hud::HudElements());
    const std::string_view control = *player.Any(Controls);
    // "rows" and "square" are tapped without an element selected, the other controls with one.
    editor.Select(control == "rows" || control == "square" ? "" : element->Name);
    player.Sees.ExpectInTurn("", {[&see = player.Sees, control] {
                               engine::Random none(0);
                               Player(see.Client, none, see).TapControl(Name, control);
                               return Turn::Comes;
                             }});
    player.With = fmt::format("{} of {}", control, element->Name);
    return true;
  }
  const auto points = player.Engine().Interface().ControlPoints();
  // Two draws from the same points, which may give the same one twice; the drag then goes nowhere.
  const engine::Vec2 *from = player.Any(points), *to = player.Any(points);
  if (!from) return false;
  player.With = fmt::format("{:.0f},{:.0f} to {:.0f},{:.0f}", from->x, from->y, to->x, to->y);
  player.Drag(*from, *to);
  return true;
}

constexpr Deed Rows[] = {{"change options", 20, ChangeOptions},
                         {"bind a key", 8, BindKey},
                         {"arrange the screen", 40, ArrangeScreen}};

}  // namespace

std::span<const Deed> ChoiceDeeds() {
  return Rows;
}

}  // namespace dice
