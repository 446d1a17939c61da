/*
 * Lets a number be entered by drawn keys or a keyboard, within limits the caller sets. TypedNumber
 * does the arithmetic and keeps the value from passing its limit; NumberKeypad only turns presses
 * into calls on it. The number belongs to the caller and is changed in place while Draw runs. Draw
 * reports the confirmation but doesn't act on it.
 */
#include "hud/windows/amount/number_keypad.h"

#include <algorithm>
#include <array>

#include "engine/input/keys.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

namespace {

// Four keys a row and four rows make up NumberKeypad::Size: 4 × 84 + 3 × 8 = 360 and 4 × 48 + 3 ×
// 6 = 210.
constexpr float KeyWidth = 84, KeyHeight = 48, GapX = 8, GapY = 6;
constexpr std::int64_t Few = 9;
constexpr double RepeatAfter = 0.4, RepeatEvery = 0.06;  // seconds

// The keys 0 to 9 stand for their own digit, so the others must have numbers above 9; Press types
// whatever it doesn't know as a digit.
enum Key : int { Erase = 11, Max = 12, Less = 13, More = 14, Ok = 15, DoubleZero = 10 };
struct KeyPlace {
  int Is;
  const char* Text;
};
// Row by row; the last of each row stands in the column beside the digits.
constexpr std::array<KeyPlace, 16> Keys{{{1, "1"},
                                         {2, "2"},
                                         {3, "3"},
                                         {Max, "Max"},
                                         {4, "4"},
                                         {5, "5"},
                                         {6, "6"},
                                         {Less, "−"},
                                         {7, "7"},
                                         {8, "8"},
                                         {9, "9"},
                                         {More, "+"},
                                         {DoubleZero, "00"},
                                         {0, "0"},
                                         {Erase, "⌫"},
                                         {Ok, "OK"}}};

}  // namespace

// Least isn't enforced here, since on the way to 15 one has to pass 1; IsAllowed checks it before
// OK.
void TypedNumber::Type(int digit) {
  if (std::exchange(Fresh, false)) Value = 0;
  // Compared before multiplying, so the product can't overflow. With Limit 250, 24 and 9 give 249,
  // as 24 isn't above (250 - 9) / 10 = 24; 25 and 1 give the limit, as 25 is above 24.
  Value = digit > Limit || Value > (Limit - digit) / 10 ? Limit : Value * 10 + digit;
}

void TypedNumber::Erase() {
  // An offered number goes as a whole, a typed one loses its last digit: 125 becomes 12.
  Value = std::exchange(Fresh, false) ? 0 : Value / 10;
}

void TypedNumber::Add(std::int64_t steps) {
  Set(Value + steps);
}

void TypedNumber::Set(std::int64_t value) {
  // The inner min and max keep the lower bound from passing the upper one, which std::clamp
  // requires. Least 1 with Limit 0 gives the range 0 to 0, and IsAllowed then refuses the 0.
  Value = std::clamp(value, std::min(Least, Limit), std::max<std::int64_t>(Limit, 0));
  // After "Max", "−" or "+" the next digit starts a new number instead of being appended.
  Fresh = true;
}

void NumberKeypad::Press(TypedNumber& number, int key) const {
  switch (key) {
    case DoubleZero:
      // Two single zeros, each held to the limit: with Limit 300, 5 becomes 50 and then 300.
      number.Type(0);
      return number.Type(0);
    case Erase:
      return number.Erase();
    case Max:
      return number.Set(number.Limit);
    case Less:
      return number.Add(-1);
    case More:
      return number.Add(1);
    default:
      return number.Type(key);
  }
}

// True only for Return or Enter. Keys it understands are used up, while others are left for
// whoever listens next.
bool NumberKeypad::HearKeys(engine::Gui& gui, TypedNumber& number) const {
  const engine::GuiEvent event = gui.Event();
  if (event.Kind != engine::GuiEventKind::KeyDown) return false;
  if (event.Character >= U'0' && event.Character <= U'9') {
    number.Type(static_cast<int>(event.Character - U'0'));
  } else if (event.Character != 0) {
    return false;
  } else if (event.Key == engine::Key::Backspace) {
    number.Erase();
  } else if (event.Key == engine::Key::Return || event.Key == engine::Key::KeypadEnter) {
    gui.Use();
    return true;
  } else {
    return false;
  }
  gui.Use();
  return false;
}

// Of a few things one says how many by "−" and "+", which stand in one row with "OK".
bool NumberKeypad::Draw(engine::Gui& gui, engine::Vec2 corner, TypedNumber& number,
                        bool mayConfirm) {
  mayConfirm = mayConfirm && number.IsAllowed();
  // HearKeys comes first in the condition, so digits are heard even while OK isn't allowed.
  bool confirmed = HearKeys(gui, number) && mayConfirm;
  const bool few = number.Limit <= Few;
  if (few)
    DrawText(gui, {corner.x + KeyWidth, corner.y, KeyWidth + GapX, KeyHeight},
             ShortText("{}", number.Value),
             {.Size = text_size::Heading, .At = engine::Align::MiddleCenter, .Bold = true});
  for (std::size_t i = 0; i < Keys.size(); ++i) {
    const KeyPlace& key = Keys[i];
    if (few && key.Is != Less && key.Is != More && key.Is != Ok) continue;
    // In the short form "−" takes place 0, "+" place 2 and OK place 3; place 1 is left for the
    // number. In the full form the place is the index: 7 lies in column 3 of row 1, at x = 276, y
    // = 54.
    const std::size_t place = !few ? i : key.Is == Less ? 0 : key.Is == More ? 2 : 3;
    const Rect at{corner.x + static_cast<float>(place % 4) * (KeyWidth + GapX),
                  corner.y + static_cast<float>(place / 4) * (KeyHeight + GapY), KeyWidth,
                  KeyHeight};
    const engine::GuiId id{"key", static_cast<std::uint64_t>(key.Is)};
    ButtonLook look{.TextSize = 20, .Enabled = key.Is != Ok || mayConfirm};
    if (key.Is == Ok) look.Main = Dye::Madder;
    const std::string_view text = key.Is == Max  ? skin_.Word("Max")
                                  : key.Is == Ok ? skin_.TextOr("UIIT_CTL_OK", "OK")
                                                 : std::string_view(key.Text);
    if (DrawButton(gui, skin_, id, at, text, look)) {
      if (key.Is == Ok)
        confirmed = true;
      else
        Press(number, key.Is);
    }
    if (key.Is != Less && key.Is != More) continue;
    // Held, it goes on by itself, and its release adds nothing.
    const engine::Gui::Hold hold = gui.HoldOf(id);
    // Steps are made only while repainting, so other events in between don't add to them.
    if (!gui.Repainting() || !hold.Pressed || hold.Since < RepeatAfter) continue;
    // At most one step in 0.06 seconds, however often it is painted.
    if (gui.RealTime() - steppedAt_ < RepeatEvery) continue;
    steppedAt_ = gui.RealTime();
    // After three seconds it goes on in tens; Add still stops at the limits.
    const std::int64_t step = hold.Since > 3 ? 10 : 1;
    number.Add(key.Is == Less ? -step : step);
  }
  return confirmed;
}

}  // namespace hud
