/*
 * Lets the player choose one of six cape colours and then wear it or take the cape off. Two
 * numbers carry the state: worn_ is what he has on, chosen_ is what he looks at. Select sets both
 * from outside, while a touched tile in DrawColors moves only chosen_. The button passes chosen_
 * to Choose and leaves worn_ alone, so a new colour counts as worn only when Select is called with
 * it. The reason against a change is kept from AskRows, but the seconds left are asked at every
 * drawing.
 */
#include "hud/windows/free_pvp/free_pvp_window.h"

#include <cmath>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Color;
using engine::Gui;
using engine::Rect;

namespace {

struct CapeColor {
  std::string_view Word;
  Color Cloth;
};
// The place in this table is the cape's number, as Select takes it and Choose gives it: 0 is no
// cape, 1 red, 5 yellow. Reordering the rows would change what the numbers mean.
constexpr CapeColor Colors[] = {
    {"No cape", Color::Rgb(0x3F3123)}, {"Red", Color::Rgb(0xC8402F)},
    {"Gray", Color::Rgb(0x8D8D8D)},    {"Blue", Color::Rgb(0x3F74C9)},
    {"White", Color::Rgb(0xEDE7D8)},   {"Yellow", Color::Rgb(0xE3B52F)}};
constexpr int Count = static_cast<int>(std::size(Colors));

// A cloth that hangs from a bar, with a notch at its lower end.
void DrawPennon(Gui& gui, Rect at, Color cloth) {
  constexpr int Strips = 12;
  const float wide = at.width / Strips, notch = at.height * 0.25f;
  for (int i = 0; i < Strips; ++i) {
    // Distance of the strip's centre from the middle, near 0 inside and near 1 at the edges. At a
    // height of 84 the notch is 21: strip 0 has 0.917 and hangs 82.25 long, strip 5 has 0.083 and
    // ends at 64.75.
    const float fromMiddle = std::abs((static_cast<float>(i) + 0.5f) / Strips * 2 - 1);
    const float shade = i % 4 < 2 ? 1.0f : 0.88f;  // folds
    gui.Fill(
        {at.x + static_cast<float>(i) * wide, at.y, wide, at.height - notch * (1 - fromMiddle)},
        {cloth.r * shade, cloth.g * shade, cloth.b * shade, 1});
  }
  // The bar comes last, as it covers the top 2 units of the cloth.
  gui.Fill({at.x - 4, at.y - 3, at.width + 8, 5}, ink::Edge);
}

}  // namespace

void FreePvpWindow::Select(std::uint8_t cape) {
  // A number beyond the table counts as no cape, so that Colors[chosen_] stays within bounds. A
  // choice not yet confirmed is dropped as well.
  worn_ = chosen_ = cape < Count ? cape : 0;
  Changed();
}

void FreePvpWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.Add("Chosen", chosen_);
}

void FreePvpWindow::Sample(std::string_view) {
  chosen_ = 1;
  Open = true;
}

void FreePvpWindow::DrawBody(Gui& gui, engine::Vec2 size) {
  constexpr float SeenWidth = 122, NoteHeight = 36, Gap = 8, ButtonHeight = 40;
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const Rect& all = body.Contents;
  const float high = all.height - NoteHeight - Gap;
  DrawSeen(gui, {all.x, all.y, SeenWidth, high});
  DrawColors(gui, {all.x + SeenWidth + Gap, all.y, all.width - SeenWidth - Gap, high});

  // Asked once per drawing, so that note and button agree. A running change goes before a refusal,
  // and the hint shows only when there is neither.
  const int seconds = SecondsLeft();
  const Rect note{all.x, all.y + high + Gap / 2, all.width, NoteHeight};
  const TextLook look{.Size = text_size::Note,
                      .Ink = seconds > 0 ? ink::Saffron : ink::Hint,
                      .At = Align::MiddleCenter,
                      .Wrap = true};
  if (seconds > 0)
    DrawText(gui, note, ShortText("{}: {}", skin_.Word("Changing"), seconds), look);
  else if (!whyNot_.empty())
    DrawText(gui, note, whyNot_, look);
  else
    DrawText(gui, note, skin_.TextOr("TVM_CAPE_HINT", ""), look);

  const bool may = seconds == 0 && whyNot_.empty() && chosen_ != worn_;
  const std::string_view word = skin_.Word(chosen_ == 0 ? "Take off" : "Wear");
  if (DrawButton(gui, skin_, "wear",
                 {body.Footer.x, body.Footer.y, body.Footer.width, ButtonHeight}, word,
                 {.Main = Dye::Madder, .Enabled = may}))
    Choose(static_cast<std::uint8_t>(chosen_));
}

void FreePvpWindow::DrawSeen(Gui& gui, Rect at) const {
  constexpr float Wide = 52, High = 84, Line = 24;
  gui.Box(at, {.Fill = ink::Sunk, .Radius = 4});
  if (chosen_ != 0)
    DrawPennon(gui, {at.x + (at.width - Wide) / 2, at.y + 20, Wide, High}, Colors[chosen_].Cloth);
  DrawText(gui, {at.x + 6, at.y + at.height - Line - 10, at.width - 12, Line}, kit_.HudValues::Name,
           {.Ink = chosen_ != 0 ? ink::Bad : ink::Linen,
            .At = Align::MiddleCenter,
            .Bold = true,
            .LeastSize = text_size::Count});
}

void FreePvpWindow::DrawColors(Gui& gui, Rect at) {
  constexpr int Columns = 2, Rows = Count / Columns;
  constexpr float Gap = 8, Swatch = 20;
  // Three rows have two gaps between them. Rows is a whole division, so the count of colours must
  // stay a multiple of Columns: a seventh would still give 3 rows, and its tile would lie below
  // the area.
  const float wide = (at.width - Gap) / Columns, high = (at.height - (Rows - 1) * Gap) / Rows;
  for (int i = 0; i < Count; ++i) {
    const Rect tile{at.x + static_cast<float>(i % Columns) * (wide + Gap),
                    at.y + static_cast<float>(i / Columns) * (high + Gap), wide, high};
    const bool chosen = i == chosen_;
    gui.Box(tile, {.Fill = chosen ? ink::ChosenRow : ink::Sunk,
                   .Line = chosen ? ink::Saffron : ink::Line,
                   .LineWidth = 1,
                   .Radius = 4});
    gui.Box({tile.x + 7, tile.y + (high - Swatch) / 2, Swatch, Swatch},
            {.Fill = Colors[i].Cloth, .Line = ink::Edge, .LineWidth = 1, .Radius = Swatch / 2});
    const float left = 7 + Swatch + 5;
    DrawText(gui, {tile.x + left, tile.y, wide - left - 4, high}, skin_.Word(Colors[i].Word),
             {.Size = text_size::Note,
              .Ink = i == worn_ ? ink::Saffron : ink::Linen,
              .LeastSize = text_size::Count});
    // The tile is already drawn, so its frame follows at the next drawing. The button in DrawBody
    // comes later and uses the new choice at once.
    if (gui.HitButton({"cape", static_cast<std::uint64_t>(i)}, tile)) chosen_ = i;
  }
}

}  // namespace hud
