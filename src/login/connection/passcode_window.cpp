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

constexpr Vec2 kSize{624, 366};
constexpr float kReference = 525, kLeft = 24, kLeftWidth = 316;
constexpr float kFieldTop = 104, kFieldHeight = 38, kFieldPitch = 46, kLabelWidth = 134;
constexpr Vec2 kKey{76, 54}, kPad{366, 54};
constexpr std::string_view kKeys = "123456789c0x";

struct Words {
  const char *Key, *English;
};
struct Texts {
  std::array<Words, 3> Labels;
  Words Hint, Submit, Check;
};
constexpr Words kPin{"TVM_PASSCODE_PIN", "PIN code"};
constexpr Words kConfirm{"TVM_PASSCODE_CONFIRM", "Confirm PIN code"};
constexpr Words kRemember{"TVM_PASSCODE_REMEMBER", "Don't ask again on this device."};

// By mode.
constexpr std::array<Texts, 3> kTexts{
    {{.Labels = {kPin},
      .Hint = {"TVM_PASSCODE_HINT", "Enter your PIN code to enter the game."},
      .Submit = {"TVM_PASSCODE_UNLOCK", "Unlock"},
      .Check = kRemember},
     {.Labels = {kPin, kConfirm},
      .Hint = {"TVM_PASSCODE_CREATE_HINT",
               "Create a PIN code to protect your account. It is asked at every login."},
      .Submit = {"TVM_PASSCODE_CREATE", "Create"},
      .Check = kRemember},
     {.Labels = {{{"TVM_PASSCODE_CURRENT", "Current PIN code"},
                  {"TVM_PASSCODE_NEW", "New PIN code"},
                  kConfirm}},
      .Hint = {"TVM_PASSCODE_CHANGE_OLD", "Enter your current PIN code to change it."},
      .Submit = {"TVM_PASSCODE_MODIFY", "Modify"},
      .Check = {"TVM_PASSCODE_FORGET", "Forget all remembered devices."}}}};
constexpr Words kNewHint{"TVM_PASSCODE_CHANGE_NEW", "Enter your new PIN code twice."};

const Texts& TextsOf(Mode mode) {
  return kTexts[static_cast<std::size_t>(mode)];
}

}  // namespace

void PasscodeWindow::Draw(engine::Gui& gui) {
  if (!form_.IsOpen()) return;
  const Vec2 screen = gui.ScreenSize();
  const Rect all{0, 0, screen.x, screen.y};
  gui.Block(all);
  gui.Fill(all, hud::ink::Sunk.WithAlpha(0.55f));
  const float unit =
      std::min(std::min(screen.x, screen.y) / kReference, screen.x * 0.96f / kSize.x);
  const auto moved = gui.Move((screen - kSize * unit) / 2.0f);
  const auto scaled = gui.Scale(unit);
  hud::DrawWindow(
      gui, skin_, "passcode", {0, 0, kSize.x, kSize.y},
      {.Title = skin_.TextOr("TVM_PASSCODE_TITLE", "Passcode"), .Strip = hud::Dye::Madder});
  DrawFields(gui);
  DrawPad(gui);
  DrawAnswer(gui);
  HearKeys(gui);
}

void PasscodeWindow::DrawFields(engine::Gui& gui) {
  const Texts& texts = TextsOf(form_.Kind());
  const auto text = [this](const Words& words) { return skin_.TextOr(words.Key, words.English); };
  const bool isNew = form_.Kind() == Mode::Change && form_.Active > 0;
  hud::DrawText(gui, {kLeft, 48, kLeftWidth, 48}, text(isNew ? kNewHint : texts.Hint),
                {.Size = hud::text_size::List, .Wrap = true});

  const std::vector<std::string>& fields = form_.Fields();
  Rect row{kLeft, kFieldTop, kLeftWidth, kFieldHeight};
  for (std::size_t i = 0; i < fields.size(); ++i, row.y += kFieldPitch) {
    const Rect field{row.x + kLabelWidth, row.y, row.width - kLabelWidth, row.height};
    if (gui.HitButton({"pin field", i}, row)) form_.Active = i;
    hud::DrawText(gui, {row.x, row.y, kLabelWidth - 6, row.height}, text(texts.Labels[i]),
                  {.Size = hud::text_size::Note, .Ink = hud::ink::Second});
    const bool active = form_.Active == i && !form_.IsWaiting();
    gui.Box(field, {.fill = hud::ink::Sunk,
                    .line = active ? hud::ink::Saffron : hud::ink::Edge,
                    .lineWidth = active ? 1.6f : 1,
                    .radius = 4});
    if (!gui.Repainting()) continue;
    const std::string stars(fields[i].size(), '*');
    // The end is what the player is typing.
    const auto clipped = gui.Clip(field.Grown(-6));
    const hud::TextLook look{.Size = hud::text_size::Heading, .Bold = true};
    const float width = gui.MeasureText(stars, StyleOf(look)).x;
    const float x = field.x + 12 - std::max(0.0f, width + 24 - field.width);
    hud::DrawText(gui, {x, field.y + 5, width + 4, field.height - 5}, stars, look);
  }
  const auto usable = gui.Enabled(!form_.IsWaiting());
  form_.Ticked = hud::DrawCheckBox(gui, "pin check", {kLeft, row.y - 2, kLeftWidth, 34},
                                   form_.Ticked, text(texts.Check), hud::text_size::Note);
}

void PasscodeWindow::DrawPad(engine::Gui& gui) {
  for (std::size_t i = 0; i < kKeys.size(); ++i) {
    const Vec2 place{static_cast<float>(i % 3), static_cast<float>(i / 3)};
    const Rect at{kPad.x + place.x * (kKey.x + 4), kPad.y + place.y * (kKey.y + 4), kKey.x, kKey.y};
    char picture[] = "interface/2secret/sec_num_0";
    picture[sizeof picture - 2] = kKeys[i];
    const char letter = kKeys[i];
    const std::string_view plain = letter == 'x' ? "<" : letter == 'c' ? "C" : kKeys.substr(i, 1);
    if (hud::DrawButton(gui, skin_, {"pin key", i}, at, skin_.Picture(picture) ? "" : plain,
                        {.Picture = picture, .TextSize = 24, .Enabled = !form_.IsWaiting()}))
      form_.Press(letter);
  }
}

void PasscodeWindow::DrawAnswer(engine::Gui& gui) {
  const float row = kSize.y - 64;
  if (gui.Repainting()) {
    const PasscodeForm::Line& message = form_.Message();
    const std::string text =
        form_.IsWaiting()
            ? std::string(skin_.TextOr("TVM_PASSCODE_CHECKING", "Checking..."))
            : engine::FillText(skin_.Data().LookUpError(message.Text), message.Values);
    hud::DrawText(gui, {kLeft, row, kLeftWidth, 46}, text,
                  {.Size = hud::text_size::Note,
                   .Ink = form_.IsWaiting() ? hud::ink::Second : hud::ink::Bad,
                   .Wrap = true});
  }
  const Texts& texts = TextsOf(form_.Kind());
  const float width = (3 * kKey.x + 8 - 12) / 2;
  if (hud::DrawButton(gui, skin_, "pin submit", {kPad.x, row, width, 44},
                      skin_.TextOr(texts.Submit.Key, texts.Submit.English),
                      {.Main = hud::Dye::Madder, .Enabled = !form_.IsWaiting()}))
    form_.Submit();
  if (hud::DrawButton(gui, skin_, "pin cancel", {kPad.x + width + 12, row, width, 44},
                      skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")))
    form_.Cancel();
}

void PasscodeWindow::HearKeys(engine::Gui& gui) {
  const engine::GuiEvent event = gui.Event();
  if (event.kind != engine::GuiEventKind::KeyDown) return;
  gui.Use();  // nothing behind the window hears the PIN
  if (event.character != 0) return form_.Type(event.character);
  if (event.key == Key::Backspace || event.key == Key::Delete) form_.Delete();
  if (event.key == Key::Tab) form_.NextField();
  if (event.key == Key::Return || event.key == Key::KeypadEnter) form_.Submit();
  if (event.key == Key::Escape) form_.Cancel();
}

}  // namespace login
