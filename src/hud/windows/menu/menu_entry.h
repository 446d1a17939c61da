#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace hud {

// One thing that a menu leads to. Whoever makes what it opens fills the rest; its words are
// literals.
struct MenuEntry {
  enum class Place : std::uint8_t { Main, Extra, Link };

  std::string_view Label, Key;  // English, and the game's own text
  std::string_view Icon;        // a picture without ".ddj"
  Place On = Place::Main;
  std::function<void()> Action;
  std::function<bool()> Exists;          // what it leads to; empty: always
  std::function<bool()> Shown, Enabled;  // empty: always
  std::function<bool()> IsNew;
  std::function<std::string()> Badge;
  bool Highlighted = false;
  bool OfServer = false;  // the operator switches it on and off: it stands in his own menu too

  // What leads nowhere doesn't show.
  bool IsShown() const { return Action && (!Exists || Exists()) && (!Shown || Shown()); }
  bool IsOn() const { return IsShown() && (!Enabled || Enabled()); }  // else it is grey
};

}  // namespace hud
