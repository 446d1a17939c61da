/*
 * Draws the open form over the whole screen and passes clicks and keys back to it in the same
 * pass. A fixed layout of 624 by 366 units is scaled and centred, then fields, pad, answer row and
 * keyboard take their turn. The window keeps no state: texts, active field and waiting live in the
 * form, and any of the steps may change them for the ones after it.
 */
#include "login/connection/passcode_window.h"

#include <algorithm>
#include <array>

#include "engine/input/keys.h"
#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace login {
namespace {

using engine::Key;
using engine::Rect;
using engine::Vec2;
using Mode = PasscodeForm::Mode;

constexpr Vec2 Size{624, 366};
constexpr float Reference = 525, Left = 24, LeftWidth = 316;
// Three fields reach down to 104 + 3 * 46 = 242, and the check box below them ends at 274, clear
// of the answer row at 302.
constexpr float FieldTop = 104, FieldHeight = 38, FieldPitch = 46, LabelWidth = 134;
constexpr Vec2 Key{76, 54}, Pad{366, 54};
// In reading order, three to a row. Each character goes to Press as it is and also ends the name
// of the key's picture.
constexpr std::string_view Keys = "123456789c0x";

struct Words {
  const char *Key, *English;
};
// A mode with fewer fields leaves the other Labels null. DrawFields reads one label for each field
// of the form, so the two must agree by mode.
struct Texts {
  std::array<Words, 3> Labels;
  Words Hint, Submit, Check;
};
constexpr Words Pin{"TVM_PASSCODE_PIN", "PIN code"};
constexpr Words Confirm{"TVM_PASSCODE_CONFIRM", "Confirm PIN code"};
constexpr Words Remember{"TVM_PASSCODE_REMEMBER", "Don't ask again on this device."};

// By mode.
constexpr std::array<Texts, 3> TextsByMode{
    {{.Labels = {Pin},
      .Hint = {"TVM_PASSCODE_HINT", "Enter your PIN code to enter the game."},
      .Submit = {"TVM_PASSCODE_UNLOCK", "Unlock"},
      .Check = Remember},
     {.Labels = {Pin, Confirm},
      .Hint = {"TVM_PASSCODE_CREATE_HINT",
               "Create a PIN code to protect your account. It is asked at every login."},
      .Submit = {"TVM_PASSCODE_CREATE", "Create"},
      .Check = Remember},
     {.Labels = {{{"TVM_PASSCODE_CURRENT", "Current PIN code"},
                  {"TVM_PASSCODE_NEW", "New PIN code"},
                  Confirm}},
      .Hint = {"TVM_PASSCODE_CHANGE_OLD", "Enter your current PIN code to change it."},
      .Submit = {"TVM_PASSCODE_MODIFY", "Modify"},
      .Check = {"TVM_PASSCODE_FORGET", "Forget all remembered devices."}}}};
constexpr Words NewHint{"TVM_PASSCODE_CHANGE_NEW", "Enter your new PIN code twice."};

// The table must keep the order of Mode, whose value is the index.
const Texts& TextsOf(Mode mode) {
  return TextsByMode[static_cast<std::size_t>(mode)];
}

}  // namespace

void PasscodeWindow::Draw(engine::Gui& gui) {
  if (!form_.IsOpen()) return;
  const Vec2 screen = gui.ScreenSize();
  const Rect all{0, 0, screen.x, screen.y};
  gui.Block(all);
  gui.Fill(all, hud::ink::Sunk.WithAlpha(0.55f));
  // The shorter side sets the scale unless the window would pass 96% of the width. At 1920x1080
  // that is 1080 / 525 = 2.06, about 1284 pixels wide; at 600x1000 the width limit wins with 0.92,
  // so 576 pixels.
  const float unit = std::min(std::min(screen.x, screen.y) / Reference, screen.x * 0.96f / Size.x);
  const auto moved = gui.Move((screen - Size * unit) / 2.0f);
  const auto scaled = gui.Scale(unit);
  hud::DrawWindow(
      gui, skin_, "passcode", {0, 0, Size.x, Size.y},
      {.Title = skin_.TextOr("TVM_PASSCODE_TITLE", "Passcode"), .Strip = hud::Dye::Madder});
  DrawFields(gui);
  DrawPad(gui);
  DrawAnswer(gui);
  HearKeys(gui);
}

void PasscodeWindow::DrawFields(engine::Gui& gui) {
  const Texts& texts = TextsOf(form_.Kind());
  const auto text = [this](const Words& words) { return skin_.TextOr(words.Key, words.English); };
  // Once the player leaves the first field of a change, the hint speaks of the new PIN.
  const bool isNew = form_.Kind() == Mode::Change && form_.Active > 0;
  hud::DrawText(gui, {Left, 48, LeftWidth, 48}, text(isNew ? NewHint : texts.Hint),
                {.Size = hud::text_size::List, .Wrap = true});

  const std::vector<std::string>& fields = form_.Fields();
  Rect row{Left, FieldTop, LeftWidth, FieldHeight};
  for (std::size_t i = 0; i < fields.size(); ++i, row.y += FieldPitch) {
    const Rect field{row.x + LabelWidth, row.y, row.width - LabelWidth, row.height};
    // The whole row can be clicked, label included.
    if (gui.HitButton({"pin field", i}, row)) form_.Active = i;
    hud::DrawText(gui, {row.x, row.y, LabelWidth - 6, row.height}, text(texts.Labels[i]),
                  {.Size = hud::text_size::Note, .Ink = hud::ink::Second});
    // No field is marked while waiting, as the form takes no typing then.
    const bool active = form_.Active == i && !form_.IsWaiting();
    gui.Box(field, {.Fill = hud::ink::Sunk,
                    .Line = active ? hud::ink::Saffron : hud::ink::Edge,
                    .LineWidth = active ? 1.6f : 1,
                    .Radius = 4});
    // Clicks must be heard in every pass, but the text is needed only when painting.
    if (!gui.Repainting()) continue;
    // Type lets only ASCII in, so bytes and characters are the same number.
    const std::string stars(fields[i].size(), '*');
    // The end is what the player is typing.
    const auto clipped = gui.Clip(field.Grown(-6));
    const hud::TextLook look{.Size = hud::text_size::Heading, .Bold = true};
    const float width = gui.MeasureText(stars, StyleOf(look)).x;
    // The box is 316 - 134 = 182 wide. Stars 150 wide start 12 in from the left; at 170 they shift
    // left by 170 + 24 - 182 = 12, which keeps a margin of 12 on the right while the start is cut
    // off.
    const float x = field.x + 12 - std::max(0.0f, width + 24 - field.width);
    hud::DrawText(gui, {x, field.y + 5, width + 4, field.height - 5}, stars, look);
  }
  const auto usable = gui.Enabled(!form_.IsWaiting());
  // After the loop row.y lies below the last field, so the box moves with the mode: 148 with one
  // field, 240 with three.
  form_.Ticked = hud::DrawCheckBox(gui, "pin check", {Left, row.y - 2, LeftWidth, 34}, form_.Ticked,
                                   text(texts.Check), hud::text_size::Note);
}

void PasscodeWindow::DrawPad(engine::Gui& gui) {
  for (std::size_t i = 0; i < Keys.size(); ++i) {
    // The "0" has index 10, so column 1 and row 3, which puts it at 366 + 80 = 446 and 54 + 3 * 58
    // = 228.
    const Vec2 place{static_cast<float>(i % 3), static_cast<float>(i / 3)};
    const Rect at{Pad.x + place.x * (Key.x + 4), Pad.y + place.y * (Key.y + 4), Key.x, Key.y};
    char picture[] = "interface/2secret/sec_num_0";
    // sizeof counts the closing zero, so minus 2 is the last visible character: "c" gives
    // sec_num_c.
    picture[sizeof picture - 2] = Keys[i];
    const char letter = Keys[i];
    const std::string_view plain = letter == 'x' ? "<" : letter == 'c' ? "C" : Keys.substr(i, 1);
    // Without a picture in the skin the key shows plain text instead.
    if (hud::DrawButton(gui, skin_, {"pin key", i}, at, skin_.Picture(picture) ? "" : plain,
                        {.Picture = picture, .TextSize = 24, .Enabled = !form_.IsWaiting()}))
      form_.Press(letter);
  }
}

void PasscodeWindow::DrawAnswer(engine::Gui& gui) {
  const float row = Size.y - 64;
  if (gui.Repainting()) {
    const PasscodeForm::Line& message = form_.Message();
    // While waiting, this hides the form's message. Otherwise the text is looked up first and
    // filled second, so the values land in the translated wording.
    const std::string text =
        form_.IsWaiting()
            ? std::string(skin_.TextOr("TVM_PASSCODE_CHECKING", "Checking..."))
            : engine::FillText(skin_.Data().LookUpError(message.Text), message.Values);
    hud::DrawText(gui, {Left, row, LeftWidth, 46}, text,
                  {.Size = hud::text_size::Note,
                   .Ink = form_.IsWaiting() ? hud::ink::Second : hud::ink::Bad,
                   .Wrap = true});
  }
  const Texts& texts = TextsOf(form_.Kind());
  // Two buttons of (228 + 8 - 12) / 2 = 112 with 12 between them make 236, as wide as three keys
  // with their gaps.
  const float width = (3 * Key.x + 8 - 12) / 2;
  if (hud::DrawButton(gui, skin_, "pin submit", {Pad.x, row, width, 44},
                      skin_.TextOr(texts.Submit.Key, texts.Submit.English),
                      {.Main = hud::Dye::Madder, .Enabled = !form_.IsWaiting()}))
    form_.Submit();
  // Stays usable while waiting, so the player can leave without an answer.
  if (hud::DrawButton(gui, skin_, "pin cancel", {Pad.x + width + 12, row, width, 44},
                      skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")))
    form_.Cancel();
}

void PasscodeWindow::HearKeys(engine::Gui& gui) {
  // A copy, so the tests below don't depend on what Use does to the event.
  const engine::GuiEvent event = gui.Event();
  if (event.Kind != engine::GuiEventKind::KeyDown) return;
  gui.Use();  // nothing behind the window hears the PIN
  if (event.Character != 0) return form_.Type(event.Character);
  // Before "::" only types and namespaces are looked up, so this is engine::Key and not the key
  // size above.
  if (event.Key == Key::Backspace || event.Key == Key::Delete) form_.Delete();
  if (event.Key == Key::Tab) form_.NextField();
  if (event.Key == Key::Return || event.Key == Key::KeypadEnter) form_.Submit();
  if (event.Key == Key::Escape) form_.Cancel();
}

}  // namespace login
