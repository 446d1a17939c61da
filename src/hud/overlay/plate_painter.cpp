/*
 * Paints plates in separate passes for signs, words and gauges, on sizes that Begin works out from
 * the screen's height. Begin must run before Fit or a pass, since it sets the unit, the font sizes
 * and the shared pictures. Fit measures with the same two styles that later write the words, so a
 * width it answers holds for the drawn text. The passes take their places from the plate and
 * multiply colours by how much of it is shown.
 */
#include "hud/overlay/plate_painter.h"

#include <algorithm>
#include <cmath>

#include "engine/gui/gui.h"
#include "hud/kit/colors.h"
#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Color;
using engine::Gui;
using engine::Rect;

namespace {

constexpr float Sign = 16;  // units; all signs beside a name

engine::GuiStyle Words(bool bold) {
  return StyleOf({.At = engine::Align::MiddleCenter,
                  .Bold = bold,
                  .Effect = engine::GuiStyle::TextEffect::Outline});
}

}  // namespace

PlatePainter::PlatePainter(const SkinPainter& skin)
    : skin_(skin), plain_(Words(false)), bold_(Words(true)) {}

void PlatePainter::Begin(const Gui& gui, float unit) {
  const float height = gui.ScreenSize().y;
  Unit = unit;
  // Whole pixels: a screen 1080 high gives 32.4, so 32 for a line, and 22.68, so 23 for the
  // letters.
  Line = std::round(0.03f * height);
  // One pixel for every 540 of height, so 2 at 1080, but at least 1, or the line would vanish on a
  // low screen.
  thin_ = std::max(1.0f, std::round(height / 540));
  plain_.Text.Size = bold_.Text.Size = std::round(0.021f * height);
  healthForm_ = skin_.Picture("interface/ifcommon/quick_hp_form");
  bothForm_ = skin_.Picture("interface/ifcommon/quick_hpmp_form");
  health_ = skin_.Picture("interface/ifcommon/quick_hp");
  mana_ = skin_.Picture("interface/ifcommon/quick_mp");
  partyMark_ = skin_.Picture("icon/item/etc/europe_partymob");
  beginnerMark_ = skin_.Picture("icon/etc/icon_rudiment");
}

// Changes the caller's text in place when it is wider than `most`. The cut text is measured again,
// because it may end up narrower than the limit. Empty text counts as 0 without being measured,
// and the passes take a width of 0 as nothing to draw.
float PlatePainter::Fit(const Gui& gui, std::string& text, bool bold, float most) const {
  const auto width = [&] {
    return text.empty() ? 0 : std::ceil(gui.MeasureText(text, StyleOf(bold)).x);
  };
  const float whole = width();
  if (whole <= most) return whole;
  text = std::string(gui.ShortenText(text, StyleOf(bold), most));
  return width();
}

void PlatePainter::DrawSigns(Gui& gui, const Plate& plate, float atRest) const {
  const Color seen{1, 1, 1, plate.Shown};
  const Rect& name = plate.Main.At;
  if (plate.OnBox) gui.Fill(name.Grown(Unit), {0, 0, 0, 0.25f * plate.Shown});
  if (plate.Underlined && name.width > 0) DrawUnderline(gui, plate);
  // Drawn before the check for a name, so the mark shows even over a plate without one.
  if (!plate.FortressMark.empty())
    gui.Draw(skin_.Picture(plate.FortressMark), plate.FortressMarkAt, {.Color = seen});
  if (name.width <= 0) return;

  const float size = std::round(Sign * Unit), gap = std::round(3 * Unit);
  const float top = ToPixel(name.Center().y - size / 2);
  // The left edge of what has been placed so far. Each sign moves it further left, so the order of
  // the calls is the order outward from the name: job, party, beginner, flag.
  float left = name.x;
  const auto before = [&](const Picture& picture, float width) {
    // A missing picture leaves `left` alone, so no hole stays between the others. With a unit of
    // 2, a sign is 32 wide and the gap 6, so the first one starts 38 pixels left of the name.
    if (!picture) return;
    left -= width + gap;
    gui.Draw(picture, {left, ToPixel(name.Center().y - size / 2), width, size}, {.Color = seen});
  };
  if (plate.Job != 0) {
    constexpr std::string_view Jobs[] = {"trader", "thief", "hunter"};
    // Jobs count from 1, as 0 means none: job 1 takes the first word.
    before(skin_.Picture("interface/ifcommon/com_job_", Jobs[plate.Job - 1]), size);
  }
  if (plate.PartyMark) before(partyMark_, size);
  if (plate.BeginnerMark) before(beginnerMark_, size);
  if (!plate.Flag.empty())
    if (const Picture flag = skin_.Picture("icon/flag/", plate.Flag)) {
      // Three quarters of a sign's height at three to two: 32 gives 24 by 36. Unlike the other
      // signs, the flag also fades with `atRest`.
      const float height = std::round(size * 0.75f), width = std::round(height * 1.5f);
      left -= width + gap;
      gui.Draw(flag, {left, ToPixel(name.Center().y - height / 2), width, height},
               {.Color = {1, 1, 1, plate.Shown * atRest}});
    }
  if (plate.State == 0) return;
  // The state stands on the right, behind the second text if there is one, else behind the name.
  const Rect& last = plate.Second.At.width > 0 ? plate.Second.At : name;
  gui.Draw(skin_.Picture("interface/ifcommon/com_state_", ShortText("{}", plate.State)),
           {last.Right() + gap, top, size, size}, {.Color = seen});
}

void PlatePainter::DrawGauges(Gui& gui, const Plate& plate) const {
  if (!plate.Gauges) return;
  const bool both = plate.Gauges->Mana.has_value();
  const Rect& frame = plate.GaugesAt;
  const Color seen{1, 1, 1, plate.Shown};
  // The pictures are two units wider than what shows of them, and that of one bar higher too.
  constexpr float Shown = GaugesWidth / 76;
  gui.Draw(both ? bothForm_ : healthForm_, frame,
           {.Uv = {0, both ? 0 : 0.25f, Shown, both ? 1 : 0.75f}, .Color = seen});
  const auto fill = [&](const Picture& picture, float top, float share) {
    // The share cuts both the width and the part of the picture taken, so a bar is cut off and not
    // squeezed: 0.5 draws the left half, 35 units wide.
    share = std::clamp(share, 0.0f, 1.0f);
    if (picture && share > 0)
      gui.Draw(picture, {frame.x + 2 * Unit, frame.y + top * Unit, 70 * share * Unit, 4 * Unit},
               {.Uv = {0, 0, share, 1}, .Color = seen});
  };
  // Bars are 4 units high: health covers 1 to 5, mana 7 to 11, which fits frames of 6 and 12.
  fill(health_, 1, plate.Gauges->Health);
  if (both) fill(mana_, 7, *plate.Gauges->Mana);
}

void PlatePainter::DrawUnderline(Gui& gui, const Plate& plate) const {
  const Rect& name = plate.Main.At;
  const Rect line{name.x, name.Bottom() - thin_, name.width, thin_};
  // The shadow lies one pixel down and to the right, and goes first so that the coloured line
  // covers it.
  gui.Fill({line.x + 1, line.y + 1, line.width, line.height}, {0, 0, 0, plate.Shown});
  gui.Fill(line, plate.Main.Ink.WithAlpha(plate.Shown));
}

void PlatePainter::Draw(Gui& gui, const Plate::Words& words, float shown, bool bold) {
  if (words.At.width <= 0) return;
  engine::GuiStyle& style = bold ? bold_ : plain_;
  // The two styles are shared by all words, so the ink has to be set anew before each text.
  style.Normal.Text = words.Ink.WithAlpha(shown);
  gui.Text(words.At, words.Text, style);
}

void PlatePainter::DrawWords(Gui& gui, const Plate& plate, float atRest) {
  Draw(gui, plate.Main, plate.Shown, plate.Bold);
  Draw(gui, plate.Second, plate.Shown, false);
  Draw(gui, plate.Below, plate.Shown * atRest, false);
  if (plate.Countdown > 0) DrawCountdown(gui, plate);
}

void PlatePainter::DrawCountdown(Gui& gui, const Plate& plate) {
  const Rect& at = plate.CountdownAt;
  gui.Box(at, {.Fill = ink::Sunk.WithAlpha(0.8f * plate.Shown),
               .Line = ink::Saffron.WithAlpha(plate.Shown),
               .LineWidth = 1.5f * Unit,
               .Radius = at.width / 2});
  Draw(gui, {ShortText("{}", plate.Countdown), at, ink::Linen}, plate.Shown, true);
}

}  // namespace hud
