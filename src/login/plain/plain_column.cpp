/*
 * Lays out simple controls from top to bottom and passes them to the immediate-mode GUI. `Row`
 * hands out the next rectangle and moves the running height on, and the texts, buttons, fields and
 * choices take their places from it. The `At` variants draw in a rectangle the caller has already
 * reserved and leave the height alone. The order of calls is therefore the order on the screen.
 */
#include "login/plain/plain_column.h"

#include <algorithm>

#include "hud/kit/texts.h"

namespace login {

using engine::Color;
using engine::Rect;

// Adds 6 units of space after the row: from 0, a row of 60 puts the next one at 66. That space is
// part of `Height` after the last row too.
Rect PlainColumn::Row(float height) {
  const Rect row{0, y_, Width, height};
  y_ += height + 6;
  return row;
}

void PlainColumn::Words(std::string_view text, float size, Color color, bool title) {
  const engine::GuiStyle style =
      hud::StyleOf({.Size = size,
                    .Ink = color,
                    .At = title ? engine::Align::MiddleCenter : engine::Align::UpperLeft,
                    .Bold = title,
                    .Wrap = true});
  // Titles get a fixed 70 units and stand in the middle of them. Other texts are measured at the
  // column's width first, so a text that wraps takes as many lines as it needs and pushes the next
  // control down.
  const float high = title ? 70 : gui_.MeasureText(text, style, Width).y + 4;
  gui_.Text(Row(high), text, style);
}

void PlainColumn::Title(std::string_view text) {
  Words(text, 46, {0.95f, 0.8f, 0.4f, 1}, true);
}
void PlainColumn::Label(std::string_view text) {
  Words(text, 24, hud::ink::Linen);
}
void PlainColumn::SmallLabel(std::string_view text) {
  Words(text, 18, hud::ink::Second);
}
void PlainColumn::ErrorLabel(std::string_view text) {
  Words(text, 24, {1, 0.45f, 0.4f, 1});
}

bool PlainColumn::Button(engine::GuiId id, std::string_view text, float height, bool enabled) {
  return ButtonAt(id, Row(height), text, enabled);
}

bool PlainColumn::ButtonAt(engine::GuiId id, Rect at, std::string_view text, bool enabled) {
  // Held in a variable so that the setting lasts until the button below has been drawn.
  const auto set = gui_.Enabled(enabled);
  engine::GuiStyle style = gui_.Skin().Button;
  style.Text.Size = 26;
  return gui_.Button(id, at, text, &style);
}

bool PlainColumn::Field(engine::GuiId id, std::string& text, std::size_t greatestLength,
                        bool masked) {
  return FieldAt(id, Row(60), text, greatestLength, masked);
}

bool PlainColumn::FieldAt(engine::GuiId id, Rect at, std::string& text, std::size_t greatestLength,
                          bool masked) {
  // A copy of the skin's style: the larger letters apply to this field and leave the shared skin
  // as it is.
  engine::GuiStyle style = gui_.Skin().TextField;
  style.Text.Size = 26;
  return gui_.TextField(
      id, at, text,
      {.GreatestLength = greatestLength, .Mask = masked ? U'*' : U'\0', .Style = &style});
}

bool PlainColumn::Choice(engine::GuiId id, std::string_view text, bool on) {
  engine::GuiStyle style = gui_.Skin().Toggle;
  style.Text.Size = 24;
  return gui_.Toggle(id, Row(44), on, text, &style);
}

}  // namespace login
