/*
 * Draws the rows of a form and changes the caller's values as the player works their controls. A
 * drop-down takes several calls: HearList copies the words into open_ when its field is hit,
 * DrawOpen paints them and notes the picked row, and the next HearList with the same id writes
 * that choice to the caller's value and closes the list. A row therefore has to be called again
 * for a pick to count. The whole form shares one open list and one repeat counter.
 */
#include "hud/kit/form.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/choice_row.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {
namespace {

using engine::Align;
using engine::Color;
using engine::Rect;
using engine::Vec2;

constexpr float Padding = 10, ControlHeight = 36;
constexpr double RepeatAfter = 0.4, RepeatEvery = 0.07;  // seconds
constexpr int FastAfter = 15;                            // repeats, from then on in tens
constexpr Color GroundAbove = Color::Rgb(0x070504), GroundBelow = Color::Rgb(0x120D0A);

Rect Centred(Rect at, float height) {
  return {at.x, at.Center().y - height / 2, at.width, height};
}

// One line; where that doesn't fit two smaller ones.
void DrawLabel(engine::Gui& gui, Rect at, std::string_view label) {
  if (!gui.Repainting() || label.empty()) return;
  TextLook look;
  if (gui.MeasureText(label, StyleOf(look)).x > at.width)
    look = {.Size = text_size::Note, .Wrap = true};
  // If even the wrapped lines are too high, it goes back to a single line that may shrink down to
  // text_size::Count.
  if (look.Wrap && gui.MeasureText(label, StyleOf(look), at.width).y > at.height)
    look = {.LeastSize = text_size::Count};
  DrawText(gui, at, label, look);
}

}  // namespace

// A row 500 wide with the usual LabelShare has its control from 210 on, 280 wide, and leaves 194
// for the label. Without a label the control gets all but the padding. The lowest unit of the
// height belongs to the rule.
Rect Form::Begin(engine::Gui& gui, Rect at, std::string_view label) const {
  gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, Color::Rgb(0x33271C));
  const float left = label.empty() ? Padding : at.width * LabelShare;
  DrawLabel(gui, {at.x + Padding, at.y, left - Padding - 6, at.height - 1}, label);
  return {at.x + left, at.y, at.width - left - Padding, at.height - 1};
}

// Lays itself out without Begin: the box stands at the right edge and the label gets all the rest,
// whatever LabelShare says.
bool Form::Check(engine::Gui& gui, engine::GuiId id, Rect at, std::string_view label, bool& on) {
  constexpr float Side = 25;
  const bool changed = gui.HitButton(id, at);
  if (changed) on = !on;
  // A change is answered before anything is painted; a repaint answers false.
  if (!gui.Repainting()) return changed;
  gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, Color::Rgb(0x33271C));
  const Rect box = Centred({at.Right() - Padding - Side, at.y, Side, at.height - 1}, Side);
  DrawTickBox(gui, box, on, gui.IsHovered(id));
  DrawLabel(gui, {at.x + Padding, at.y, at.width - 2 * Padding - Side - 6, at.height - 1}, label);
  return false;
}

bool Form::Radio(engine::Gui& gui, engine::GuiId id, Rect at, std::string_view label,
                 std::span<const std::string_view> choices, int& chosen) {
  return DrawChoice(gui, id, Begin(gui, at, label), choices, chosen);
}

bool Form::Slider(engine::Gui& gui, engine::GuiId id, Rect at, std::string_view label, int& value,
                  const Range& range, std::string_view shown) {
  constexpr float Knob = 24;
  const float room = shown.empty() ? 44.0f : 76.0f;
  const Rect control = Begin(gui, at, label);
  const Rect track{control.x, control.y, control.width - room, control.height};
  // The knob's centre stays half a knob away from both ends: a track of 224 leaves it a way of
  // 200. The lower bound keeps a narrow track from dividing by zero or less.
  const float way = std::max(1.0f, track.width - Knob);
  // At least 1, as Least and Greatest may be equal and this is a divisor below.
  const auto steps = static_cast<float>(std::max(1, range.Greatest - range.Least));
  const int before = value;
  // A wheel event is neither used nor turned into a value, even over the track.
  if (gui.Hears(id, track) && gui.Event().Kind != engine::GuiEventKind::Wheel) {
    if (!gui.Event().Cancelled) {
      // Half a knob is taken off so that the knob's centre comes under the finger; beyond the ends
      // the share stays at 0 or 1.
      const float share = std::clamp((gui.Pointer().x - track.x - Knob / 2) / way, 0.0f, 1.0f);
      const int step = std::max(1, range.Step);
      const auto wanted = static_cast<int>(std::lround(share * steps / static_cast<float>(step)));
      // From 0 to 100 in steps of 10, a share of 0.47 gives 4.7, so 5 steps and 50. From 0 to 25
      // the far end rounds up to 30, which is cut to 25.
      value = std::min(range.Least + wanted * step, range.Greatest);
    }
    gui.Use();
  }
  if (!gui.Repainting()) return value != before;
  // Clamped for the drawing alone: a value outside the range puts the knob at an end but is itself
  // left as it is.
  const float share = std::clamp(static_cast<float>(value - range.Least) / steps, 0.0f, 1.0f);
  const Vec2 knob{track.x + Knob / 2 + share * way, track.Center().y};
  const Rect ground{track.x, knob.y - 3, track.width, 6};
  gui.Box(ground, {.Fill = GroundAbove, .Line = Color::Rgb(0x3A2C20), .LineWidth = 1, .Radius = 3});
  gui.Box({ground.x, ground.y, knob.x - ground.x, ground.height},
          {.Fill = ink::Saffron, .Radius = 3});
  const bool held = gui.HoldOf(id).Pressed;
  gui.Box({knob.x - Knob / 2, knob.y - Knob / 2, Knob, Knob},
          {.Fill = Color::Rgb(held ? 0x8A6A50 : 0x7A5C45),
           .FillBelow = Color::Rgb(0x4A3526),
           .Gradient = true,
           .Line = held || gui.IsHovered(id) ? ink::Linen : Color::Rgb(0xCDBE9F),
           .LineWidth = 1.4f,
           .Radius = Knob / 2});
  const Rect number{track.Right() + 4, control.y, room - 4, control.height};
  const TextLook bold{.Size = shown.empty() ? text_size::List : text_size::Note,
                      .At = Align::MiddleRight,
                      .Bold = true};
  DrawText(gui, number, shown.empty() ? std::string_view(ShortText("{}", value)) : shown, bold);
  return false;
}

// One for a tap; while it is held more and more of them.
int Form::Step(engine::Gui& gui, engine::GuiId id, Rect at, bool up, bool possible) {
  const bool tapped = DrawButton(gui, skin_, id, Centred(at, ControlHeight), up ? "+" : "−",
                                 {.TextSize = text_size::Title, .Enabled = possible});
  const engine::Gui::Hold hold = gui.HoldOf(id);
  if (tapped) {
    // The release that ends a long hold also comes as a tap. What the hold has counted already
    // stands, so it adds nothing more.
    const bool repeated = repeats_ > 0;
    repeats_ = 0;
    return repeated ? 0 : 1;
  }
  // A new press starts from zero, even if the last hold ended outside the button and so without a
  // tap.
  if (hold.Pressed && hold.Since < RepeatAfter) repeats_ = 0;
  // Buttons that aren't held leave here without touching repeats_, which is why one counter does
  // for all steppers of the form.
  if (!gui.Repainting() || !possible || !hold.Pressed || hold.Since < RepeatAfter) return 0;
  // How many repeats should have come by now: 1 after 0.4 seconds, 3 after 0.55. Only those not
  // yet given are answered, so a slow frame makes up for what it missed.
  const int due = 1 + static_cast<int>((hold.Since - RepeatAfter) / RepeatEvery);
  const int steps = std::max(0, due - repeats_);
  repeats_ = due;
  // The 16th repeat is due after about 1.45 seconds; from then on each counts as ten.
  return due > FastAfter ? steps * 10 : steps;
}

bool Form::Stepper(engine::Gui& gui, engine::GuiId id, Rect at, std::string_view label, int& value,
                   const Range& range) {
  constexpr float Width = 44, Number = 72;
  const Rect control = Begin(gui, at, label);
  const Rect plus{control.Right() - Width, control.y, Width, control.height};
  // Both are placed from the right edge: in a control that ends at 490, "+" starts at 446, the
  // number at 374 and "−" at 330.
  const Rect minus{plus.x - Number - Width, control.y, Width, control.height};
  const auto names = gui.Names(id);
  const int before = value;
  value -= Step(gui, "less", minus, false, value > range.Least) * range.Step;
  value += Step(gui, "more", plus, true, value < range.Greatest) * range.Step;
  // Steps of ten may overshoot the range. A value that came in outside it is pulled in as well,
  // and that counts as a change.
  value = std::clamp(value, range.Least, range.Greatest);
  DrawText(gui, {minus.Right(), control.y, Number, control.height}, ShortText("{}", value),
           {.At = Align::MiddleCenter, .Bold = true});
  // Can be true on a repaint too, since that is when a held button counts.
  return value != before;
}

bool Form::TextLine(engine::Gui& gui, engine::GuiId id, Rect at, std::string_view label,
                    std::string& text, std::size_t greatestLength) {
  const Rect control = Begin(gui, at, label);
  return DrawTextField(gui, skin_, id, Centred(control, ControlHeight), text,
                       {.GreatestLength = greatestLength});
}

// Only the id and the scroll position are known here; HearList fills in words, choice and place
// when the row with this id is next called.
void Form::Unfold(engine::GuiId id, int first) {
  open_ = {.Id = id};
  open_.Scrolled.y = FormRowHeight * static_cast<float>(std::max(0, first));
}

// What can be chosen may change while the list is open: the words under the finger count.
bool Form::HearList(engine::Gui& gui, engine::GuiId id, Rect at, Rect field,
                    std::span<const std::string_view> choices, int& chosen) {
  bool changed = false;
  if (open_.Id == id) {
    // Taken anew at each repaint, so that the list follows a field that moves.
    if (gui.Repainting()) open_.Field = gui.ToScreen(field);
    // Empty after Unfold, which doesn't have the words.
    if (open_.Choices.empty()) {
      open_.Choices.assign(choices.begin(), choices.end());
      open_.Chosen = chosen;
    }
    if (open_.Picked >= 0) {
      const auto picked = static_cast<std::size_t>(open_.Picked);
      const std::string& words = open_.Choices[picked];
      // The same words at the same index win over a search, which would find the first of two
      // equal entries. If "C" was picked at 2 and the choices are now "B" and "C", the search
      // gives 1. If the words are gone, the choice stays and the list just closes.
      const bool stands = picked < choices.size() && choices[picked] == words;
      const auto found =
          stands ? choices.begin() + open_.Picked : std::ranges::find(choices, words);
      if (found != choices.end()) {
        const int wanted = static_cast<int>(found - choices.begin());
        changed = std::exchange(chosen, wanted) != wanted;
      }
      // Comes last, as `words` refers into the list that this empties.
      Close();
    }
  }
  if (gui.HitButton(id, at)) {
    open_ = {.Id = id, .Chosen = chosen, .Field = gui.ToScreen(field)};
    open_.Choices.assign(choices.begin(), choices.end());
    // Leaves one row above the chosen one in view: choice 5 starts the list at row 4, which is 192
    // down. For 0 or -1 it starts at the top.
    open_.Scrolled.y = FormRowHeight * static_cast<float>(std::max(0, chosen - 1));
  }
  return changed;
}

bool Form::DropDown(engine::Gui& gui, engine::GuiId id, Rect at, std::string_view label,
                    std::span<const std::string_view> choices, int& chosen) {
  const Rect control = Begin(gui, at, label);
  const Rect field = Centred(control, ControlHeight);
  const bool changed = HearList(gui, id, control, field, choices, chosen);
  if (!gui.Repainting()) return changed;
  const bool lit = open_.Id == id || gui.IsHovered(id);
  gui.Box(field, {.Fill = GroundAbove,
                  .FillBelow = GroundBelow,
                  .Gradient = true,
                  .Line = open_.Id == id ? ink::Saffron
                          : lit          ? ink::Linen
                                         : Color::Rgb(0x5A4630),
                  .LineWidth = 1.2f,
                  .Radius = 4});
  // With a choice outside the words the field stays blank.
  if (chosen >= 0 && chosen < static_cast<int>(choices.size()))
    DrawText(gui, {field.x + 10, field.y, field.width - 38, field.height},
             choices[static_cast<std::size_t>(chosen)], {.LeastSize = text_size::Note});
  DrawText(gui, {field.Right() - 28, field.y, 20, field.height}, "▼",
           {.Size = text_size::Count, .Ink = ink::Second, .At = Align::MiddleCenter});
  return changed;
}

void Form::DrawOpen(engine::Gui& gui) {
  // A picked row waits for its HearList; until then the list is neither shown nor open to another
  // pick.
  if (!IsOpen() || open_.Picked >= 0) return;
  // Half a row at the end tells that there are more.
  const float mostRows = open_.Choices.size() <= 7 ? 7 : 5.5f;
  // Read before the matrix is changed below. The list is laid out from the screen's corner in the
  // caller's scale: at a factor of 1.5 a field at 600 pixels lies at 400. The lower bound keeps
  // the divisions from zero.
  const float unit = std::max(gui.Matrix().Factor(), 0.01f);
  const Vec2 screen = gui.ScreenSize() / unit;
  const auto pixels = gui.Pixels();
  const auto units = gui.Scale(unit);
  const auto names = gui.Names("open list");

  const Rect field{open_.Field.x / unit, open_.Field.y / unit, open_.Field.width / unit,
                   open_.Field.height / unit};
  const float all = FormRowHeight * static_cast<float>(open_.Choices.size());
  const float below = screen.y - field.Bottom() - 8, above = field.y - 8;
  // Below is preferred as soon as three rows, or all of a shorter list, fit there. Ten rows with
  // 150 below and 400 above hang down and are 150 high; with only 100 below they stand above the
  // field, 264 high.
  const bool hangs = below >= std::min(all, FormRowHeight * 3) || below >= above;
  const float height = std::min({all, FormRowHeight * mostRows, hangs ? below : above});
  // As wide as its longest words need, whatever it hangs on.
  float wide = field.width;
  for (const std::string& words : open_.Choices)
    wide = std::max(wide, gui.MeasureText(words, StyleOf({})).x + 32);
  // Leaves 8 free on both sides, and so keeps the upper bound of the clamp below from falling
  // under its lower one.
  wide = std::min(wide, screen.x - 16);
  // What hangs on a slot at the right goes on to the left.
  const float left = field.Center().x > screen.x / 2 ? field.Right() - wide : field.x;
  const Rect list{std::clamp(left, 8.0f, screen.x - wide - 8),
                  hangs ? field.Bottom() + 2 : field.y - 2 - height, wide, height};

  // A press anywhere else only closes it.
  if (gui.Hears("outside", {0, 0, screen.x, screen.y})) {
    gui.Use();
    return Close();
  }
  gui.Block(list);
  DrawShadow(gui, list);
  gui.Box(list.Grown(1.4f),
          {.Fill = ink::Window, .Line = ink::Edge, .LineWidth = 1.4f, .Radius = 5});
  const auto inside = gui.Scroll("rows", list, open_.Scrolled, {list.width, all});
  for (std::size_t i = 0; i < open_.Choices.size(); ++i) {
    const Rect row{0, FormRowHeight * static_cast<float>(i), list.width, FormRowHeight};
    // Only noted, since the caller's value isn't at hand here.
    if (gui.HitButton({"row", i}, row)) open_.Picked = static_cast<int>(i);
    // The choice as it was when the list was opened.
    const bool isChosen = open_.Chosen == static_cast<int>(i);
    if (isChosen || gui.IsHovered({"row", i})) gui.Fill(row, ink::ChosenRow);
    if (isChosen) gui.Fill({row.x, row.y, 3, row.height}, ink::Saffron);
    DrawText(gui, {row.x + 12, row.y, row.width - 24, row.height}, open_.Choices[i],
             {.Ink = isChosen ? ink::Saffron : ink::Linen});
  }
}

}  // namespace hud
