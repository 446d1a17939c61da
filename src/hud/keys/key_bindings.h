#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "hud/kit/short_text.h"

namespace hud {

// A key with what is held beside it; `Code` as in input/keys.h, 0: none.
struct KeyStroke {
  int Code = 0;
  bool Control = false, Alt = false;
  friend bool operator==(const KeyStroke&, const KeyStroke&) = default;
};
ShortText NameOf(const KeyStroke& key);  // "Ctrl+F5"; empty for none

// What the keys of a keyboard do, by the numbers of the actions. Plain values.
class KeyBindings {
 public:
  static constexpr int kActions = 33;
  static std::string_view TextKeyOf(int action);  // of the text that names it
  static std::string_view WindowOf(int action);   // which it opens and closes; empty: none

  KeyBindings();  // the usual ones

  const KeyStroke& KeyOf(int action) const { return keys_[static_cast<std::size_t>(action)]; }
  // Whatever had that key before has none then.
  void Bind(int action, const KeyStroke& key);
  std::optional<int> ActionOf(const KeyStroke& key) const;

  std::string Text() const;  // as it is stored
  static KeyBindings FromText(
      std::string_view text);  // what is missing or wrong keeps its usual key
  friend bool operator==(const KeyBindings&, const KeyBindings&) = default;

 private:
  std::array<KeyStroke, kActions> keys_;
};

}  // namespace hud
