#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/core/geometry.h"
#include "hud/kit/colors.h"

namespace hud {

// Where a window stands when it opens, and how large it is; in window units.
enum class WindowPlace : std::uint8_t {
  Own,     // it places itself
  Left,    // the main windows, right of the side tabs
  Right,   // beside the bag, which opens with it
  Middle,  // lists
  Wide,    // lists with a preview
  Small,
  Box,
  Full,
};
engine::Vec2 SizeOf(WindowPlace place);

// How a window stands among the others.
enum class WindowOrder : std::uint8_t {
  Pressed,  // in front once it is pressed
  Behind,   // below all that is pressed
  Front,    // above everything
};

// One name of the registry. The table names every window that the game has; one that nobody has
// made can't be opened.
struct WindowRow {
  std::string_view Name;
  WindowPlace Place = WindowPlace::Own;
  Dye Strip = Dye::Walnut;
  std::string_view TitleKey, TitleOr;  // a game text, and the words without it
  int MainKind = 0;                    // 2 to 10: one of the main windows, by its number
  int ClosesFirst =
      0;  // Escape begins with 1, equal ones together; 0: the one in front, after them
  WindowOrder Order = WindowOrder::Pressed;
  int Depth = 0;             // of the interface: lower is in front, whatever was pressed
  bool LeavesWorld = false;  // while it is open, taps beside it still reach the world
  bool Stays = false;        // part of the screen: nothing fades for it, and Escape leaves it
  bool Asks = false;         // waits for an answer: a hidden interface comes back for it
  bool Tip = false;          // goes with what it tells of: so that must not fade below it
  bool HoldsThings = false;  // things of the bag lie in it, and mustn't be moved meanwhile
  bool WithOthers = false;   // another player is at it too: no question of a third one closes it
  bool Counted = true;       // false: a box or tip of which nobody asks whether it is open
};

// In the order in which they are drawn while none has been pressed.
std::span<const WindowRow> WindowRows();
constexpr bool OpensBag(const WindowRow& row) {  // it takes items from there
  return row.Place == WindowPlace::Right && row.Counted;
}
const WindowRow* FindWindowRow(std::string_view name);  // in any case
// Of one of the main windows, or of the mall, which counts as the first. Empty: no such number.
std::string_view WindowOfKind(int mainKind);

}  // namespace hud
