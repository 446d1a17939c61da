/*
 * Keeps questions in a queue and shows the front one as a box that covers the rest of the window.
 * A draw first runs the countdowns, then drops input that comes too early, then computes one
 * layout that the words, fields, choices and answers share. The rows and buttons report a pressed
 * index, and the question leaves the queue before its callbacks run. Keys are heard last, when the
 * controls have had the event. Whatever reads the shown question needs a queue that isn't empty.
 */
#include "hud/kit/message_box.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <utility>

#include "engine/gui/gui_keys.h"
#include "engine/input/keys.h"
#include "engine/input/text_input.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::GuiKeys;
using engine::Rect;
using engine::Vec2;

namespace {

constexpr Vec2 Size{400, 210}, Button{128, 40};
constexpr float Gap = 20, Footer = 56, Margin = 24, TextTop = 48;
constexpr float UsualRow = 48, LeastRow = 36, Line = 40, Lines = 108, Icon = 64;

// Names are typed on phones that add spaces of their own.
void KeepNameOnly(std::string& text) {
  // Bytes from 0x80 up stay, so letters in UTF-8 aren't torn apart. The cast matters because
  // `isalnum` must not get a negative value. "Ann 1-b" becomes "Ann1b".
  std::erase_if(text, [](char letter) {
    const auto code = static_cast<unsigned char>(letter);
    return code < 0x80 && letter != '_' && !std::isalnum(code);
  });
}

}  // namespace

// Places the parts from the top down: title, text, fields, choices, answers. It is computed anew
// in each draw that gets that far, so it follows changes of the area and the question.
struct GameMessageBox::Layout {
  Rect Box, Text, Note;
  float Fields, Choices, Buttons;  // their tops
  float Row;                       // how high a choice is: many lie closer together

  Layout(const Question& shown, Rect area) {
    const bool more = !shown.Fields.empty() || !shown.Choices.empty();
    float fields = 0;
    for (const Field& field : shown.Fields) fields += (field.Lines ? Lines : Line) + 8;
    // Without a text, fields or choices move up into its room; with one they leave it 52 units,
    // and a text alone gets 96.
    const float text = shown.Text.empty() && more ? 0 : more ? 52 : 96;
    const bool answers = !shown.Answers.empty();
    const auto choices = static_cast<float>(shown.Choices.size());
    const float room = area.height - TextTop - text - fields - Footer - 8;
    // Rows share the room that is left: in an area 480 high with a text and no fields, 316 remain,
    // so 8 choices get 39.5 each. Ten would get 31.6 and are held at 36, which may make the box
    // higher than the area. The `max` avoids a division by zero.
    Row = std::clamp(room / std::max(choices, 1.0f), LeastRow, UsualRow);
    const float rows = choices * Row;
    const float high = std::max(
        Size.y, TextTop + text + fields + rows + (answers ? Footer + 4 : 16) + (more ? 4 : 0));
    // Centred, but a box higher than the area starts at its top and runs out below, so the title
    // stays visible.
    Box = {area.Center().x - Size.x / 2, std::max(area.y, area.Center().y - high / 2), Size.x,
           high};
    const float left = shown.Icon.empty() ? Margin : Margin + Icon + 12;
    // With a note and no rows the text is 58 high and ends where the note begins: 48 + 58 = 106.
    Text = {Box.x + left, Box.y + TextTop, Box.width - left - Margin,
            shown.Note.empty() || more ? std::max(text, 1.0f) : 58};
    // The plate ends 72 below the top of the box, so the text moves to 76; it ends at 120, just
    // above the price at 124.
    if (!shown.Plate.empty()) Text = {Box.x + Margin, Box.y + 76, Box.width - 2 * Margin, 44};
    Note = {Box.x + Margin, Box.y + 106, Box.width - 2 * Margin, 42};
    Fields = Box.y + TextTop + text;
    Choices = Fields + fields;
    Buttons = Box.Bottom() - Footer;
  }
};

// An index without an answer only removes the question. `Filled` hears of the main answer alone,
// as -1, after that answer's `Act`.
void GameMessageBox::Give(std::size_t answer) {
  // The next question shows before the answer acts, which may ask another one.
  const Question question = std::move(questions_.front());
  questions_.pop_front();
  if (answer < question.Answers.size() && question.Answers[answer].Act)
    question.Answers[answer].Act();
  if (answer == 0 && question.Filled) question.Filled(question, -1);
}

// The question is moved out first, so `Filled` may ask, close or clear others without destroying
// the one it reads.
void GameMessageBox::GiveChoice(int choice) {
  const Question question = std::move(questions_.front());
  questions_.pop_front();
  if (question.Filled) question.Filled(question, choice);
}

void GameMessageBox::Close() {
  if (!IsOpen()) return;
  // A form's only button is no way out of it.
  const std::size_t answers = Shown().Answers.size();
  // A form with fewer than two answers goes without any callback. Without answers and without
  // `Filled`, `answers - 1` wraps to the greatest index, which `Give` takes as no answer.
  if (Shown().Filled && answers < 2)
    questions_.pop_front();
  else
    Give(answers - 1);
}

void GameMessageBox::Confirm() {
  // The order matters: `MayConfirm` reads the front of the queue, which must not be empty.
  if (IsOpen() && MayConfirm()) Give(0);
}

void GameMessageBox::CloseBoxByKey(const void* key) {
  // Removes waiting questions too and runs no callbacks. A null key matches those that were asked
  // without one.
  std::erase_if(questions_, [key](const Question& question) { return question.Key == key; });
}

bool GameMessageBox::IsAsked(const void* key) const {
  return std::ranges::find(questions_, key, &Question::Key) != questions_.end();
}

void GameMessageBox::SetSecondsLeft(const void* key, double seconds) {
  // Applies to each question with this key. A value of 0 or less ends the countdown but leaves the
  // question open.
  for (Question& question : questions_)
    if (question.Key == key) question.SecondsLeft = seconds;
}

bool GameMessageBox::MayConfirm() const {
  // Spaces alone count as empty. A question without fields passes, one without answers can't be
  // confirmed.
  return !Shown().Answers.empty() && std::ranges::none_of(Shown().Fields, [](const Field& field) {
    return !field.MayBeEmpty && field.Text.find_first_not_of(' ') == std::string::npos;
  });
}

// Those that wait behind another one too.
void GameMessageBox::CountDown(double now) {
  // A negative `countedAt_` means that no step came before, so the first one takes nothing off.
  const double passed = countedAt_ < 0 ? 0 : now - countedAt_;
  countedAt_ = now;
  std::erase_if(questions_, [passed](Question& question) {
    // Tested before the subtraction, since 0 means that the question stays. One with 0.02 seconds
    // left goes when 0.03 have passed, and none of its callbacks run.
    if (question.SecondsLeft <= 0) return false;
    question.SecondsLeft -= passed;
    return question.SecondsLeft <= 0;
  });
}

void GameMessageBox::DrawWords(engine::Gui& gui, const SkinPainter& skin,
                               const Layout& layout) const {
  const Question& shown = Shown();
  const Rect& at = layout.Box;
  const std::string_view title =
      shown.Title.empty() ? skin.TextOr("UIIT_STT_CONFIRM_BOX", "Confirm") : shown.Title;
  // If the skin can't draw the picture, the box is made of the kit instead.
  const bool pictured = !shown.Picture.empty() && skin.Draw(gui, shown.Picture, at);
  if (pictured)
    DrawText(gui, {at.x + 12, at.y + 1, at.width - 24, 32}, title,
             {.Size = text_size::Title,
              .At = engine::Align::MiddleCenter,
              .Bold = true,
              .Effect = engine::GuiStyle::TextEffect::Shadow});
  else
    DrawWindow(
        gui, skin, "box", at,
        {.Title = title, .Strip = shown.Strip, .Family = "interface/messagebox/msgbox2_window_"});
  if (shown.SecondsLeft > 0) {
    char left[24];
    // Rounded up, so 65.2 seconds show as "1:06" and "0:00" never appears while the question is
    // open.
    const int seconds = static_cast<int>(std::ceil(shown.SecondsLeft));
    // `format_to_n` writes no terminating zero, so the text is passed on with its length.
    const auto end = fmt::format_to_n(left, sizeof left, "{}:{:02}", seconds / 60, seconds % 60);
    DrawText(gui, {at.Right() - 76, at.y + 1, 60, 32}, {left, end.size},
             {.Size = text_size::Note,
              .Ink = ink::Saffron,
              .At = engine::Align::MiddleRight,
              .Bold = true,
              .Effect = engine::GuiStyle::TextEffect::Shadow});
  }
  if (!shown.Icon.empty())
    skin.Draw(gui, shown.Icon, {at.x + Margin, layout.Text.Center().y - Icon / 2, Icon, Icon},
              {.KeepAspect = true});
  DrawText(gui, layout.Text, shown.Text,
           {.Size = text_size::List,
            .At = engine::Align::MiddleCenter,
            .Bold = !shown.Note.empty(),
            .Wrap = true});
  DrawText(gui, layout.Note, shown.Note,
           {.Size = text_size::Note,
            .Ink = ink::Second,
            .At = engine::Align::UpperCenter,
            .Wrap = true});
  DrawPrice(gui, skin, at);
}

void GameMessageBox::DrawPrice(engine::Gui& gui, const SkinPainter& skin, Rect box) const {
  if (!Shown().Plate.empty()) {
    const Rect plate{box.x + 94, box.y + 46, 212, 26};
    skin.Draw(gui, "interface/messagebox/msgbox_skillname", plate);
    DrawText(gui, plate, Shown().Plate,
             {.At = engine::Align::MiddleCenter, .Bold = true, .LeastSize = text_size::Count});
  }
  // A price of 0 is still shown; only negative values hide it.
  if (Shown().Gold < 0) return;
  const Rect price{box.x + 149, box.y + 124, 124, 24};
  skin.Draw(gui, "interface/messagebox/msgbox_blackbox_04", price);
  DrawText(gui, {price.x + 9, price.y, price.width - 18, price.height}, GroupedNumber(Shown().Gold),
           {.Size = text_size::Note, .At = engine::Align::MiddleRight, .Bold = true});
  DrawText(gui, {price.Right() + 6, price.y, box.Right() - price.Right() - 12, price.height},
           skin.TextOr("UIIT_STT_GOLD", "Gold"), {.Size = text_size::Note, .Ink = ink::Second});
}

void GameMessageBox::DrawFields(engine::Gui& gui, const SkinPainter& skin, const Layout& layout) {
  std::vector<Field>& fields = questions_.front().Fields;
  // Whoever has a keyboard before him types at once; that of a phone would cover the question.
  if (!engine::TextInput::HasScreenKeyboard() && !fields.empty()) {
    bool typing = false;
    // Focus in any of the fields counts, or the first would take it back from the others at each
    // draw.
    for (std::size_t i = 0; i < fields.size(); ++i) typing |= gui.HasFocus({"text", i});
    if (!typing) gui.SetFocus({"text", 0});
  }
  float top = layout.Fields;
  for (std::size_t i = 0; i < fields.size(); ++i) {
    Field& field = fields[i];
    const Rect at{layout.Box.x + Margin, top, layout.Box.width - 2 * Margin,
                  field.Lines ? Lines : Line};
    const FieldOptions options{.GreatestLength = field.GreatestLength, .Lines = field.Lines};
    // Cleaned right after the change, before the answers check the fields or `Filled` gets them.
    if (DrawTextField(gui, skin, {"text", i}, at, field.Text, options) && field.NameOnly)
      KeepNameOnly(field.Text);
    top += at.height + 8;
  }
}

int GameMessageBox::DrawChoices(engine::Gui& gui, const SkinPainter& skin, const Layout& layout) {
  Question& shown = questions_.front();
  int pressed = -1;
  float top = layout.Choices;
  // The loop goes on after a press, so the remaining rows are still drawn.
  for (std::size_t i = 0; i < shown.Choices.size(); ++i, top += layout.Row) {
    Choice& choice = shown.Choices[i];
    const Rect at{layout.Box.x + Margin, top + 3, layout.Box.width - 2 * Margin, layout.Row - 6};
    // A tick only changes its row and reports no press; the ticks reach `Filled` with the main
    // answer.
    if (shown.Ticks) {
      const auto enabled = gui.Enabled(choice.Enabled);
      choice.Ticked = DrawCheckBox(gui, {"choice", i}, at, choice.Ticked, choice.Text);
    } else if (DrawButton(gui, skin, {"choice", i}, at, choice.Text, {.Enabled = choice.Enabled})) {
      pressed = static_cast<int>(i);
    }
  }
  return pressed;
}

int GameMessageBox::DrawAnswers(engine::Gui& gui, const SkinPainter& skin,
                                const Layout& layout) const {
  const Question& shown = Shown();
  const auto count = static_cast<float>(shown.Answers.size());
  // Centres the whole row: two buttons take 2 * 128 + 20 = 276, so the first starts 138 left of
  // the middle.
  float x = layout.Box.Center().x - (count * Button.x + (count - 1) * Gap) / 2;
  int pressed = -1;
  for (std::size_t i = 0; i < shown.Answers.size(); ++i, x += Button.x + Gap) {
    // The main button is held back by the same test as the Return key.
    ButtonLook look{.Picture = shown.Button, .Enabled = i != 0 || MayConfirm()};
    // The main answer stands out only beside others. It takes the dye of the strip, or Madder
    // where the strip has the usual Walnut.
    if (i == 0 && count > 1) look.Main = shown.Strip == Dye::Walnut ? Dye::Madder : shown.Strip;
    if (look.Main) look.Picture = {};
    if (DrawButton(gui, skin, {"answer", i}, {x, layout.Buttons, Button.x, Button.y},
                   shown.Answers[i].Text, look))
      pressed = static_cast<int>(i);
  }
  return pressed;
}

// The time starts with the first repaint at the front of the queue, so waiting behind another
// question doesn't use it up.
bool GameMessageBox::IsDeaf(engine::Gui& gui) {
  Question& shown = questions_.front();
  if (!shown.Unexpected) return false;
  if (shown.HearsFrom >= 0) return gui.RealTime() < shown.HearsFrom;
  if (gui.Repainting()) shown.HearsFrom = gui.RealTime() + GuiKeys::Moment;
  return true;
}

void GameMessageBox::Draw(engine::Gui& gui, const SkinPainter& skin, Rect area, float keyboard) {
  // Before the test below, because the countdown may remove the last question.
  if (gui.Repainting()) CountDown(gui.RealTime());
  if (!IsOpen()) {
    // Otherwise the next question would lose the time during which none was open.
    countedAt_ = -1;
    return;
  }
  // Repaints go on, so the box is visible while it is deaf. Other events end here, and key presses
  // are used up so that nothing below hears them.
  if (IsDeaf(gui) && !gui.Repainting()) {
    if (gui.Event().Kind == engine::GuiEventKind::KeyDown) gui.Use();
    return;
  }
  if (!Shown().Unexpected && Shown().Fields.empty()) GuiKeys::Take({"answer", 0});
  gui.Block(area);
  gui.Fill(area, ink::Sunk.WithAlpha(0.6f));
  Rect free = area;
  // Pixels become window units: 300 at a factor of 2 take 150 off. Only the room for the box
  // shrinks; the whole area stays blocked and dimmed.
  if (keyboard > 0) free.height -= keyboard / std::max(gui.Matrix().Factor(), 0.01f);
  const Layout layout(Shown(), free);
  DrawWords(gui, skin, layout);
  DrawFields(gui, skin, layout);
  // Must return at once: the question is gone, the layout belongs to it, and the queue may be
  // empty, which `HearKeys` couldn't bear.
  if (const int choice = DrawChoices(gui, skin, layout); choice >= 0) return GiveChoice(choice);
  if (const int answer = DrawAnswers(gui, skin, layout); answer >= 0)
    return Give(static_cast<std::size_t>(answer));
  HearKeys(gui);
}

void GameMessageBox::HearKeys(engine::Gui& gui) {
  const engine::GuiEvent& event = gui.Event();
  if (event.Kind != engine::GuiEventKind::KeyDown) return;
  const int key = event.Key;
  gui.Use();  // no key reaches what the box covers
  // The end of a line that he has written is no answer.
  if (GuiKeys::AreElsewhere() || (Shown().Unexpected && GuiKeys::Rest() < GuiKeys::Moment)) return;
  // Both keys keep the rules of the buttons: Escape doesn't press a form's only button, and Return
  // does nothing while a required field is empty.
  if (key == engine::Key::Escape)
    Close();
  else if (key == engine::Key::Return || key == engine::Key::KeypadEnter)
    Confirm();
}

}  // namespace hud
