/*
 * Moves a knob along a track with the finger and returns true in the one call that handles its
 * release near the end. Every call hears input, but only a repaint lets the knob spring back and
 * paints it. `position_` and `grab_` carry the hold from one call to the next.
 */
#include "automation/powersave/wake_slider.h"

#include <algorithm>

#include "automation/powersave/sleep_painter.h"
#include "hud/kit/colors.h"
#include "hud/layout/rects.h"

namespace automation {

using engine::Color;
using engine::Rect;

bool WakeSlider::Draw(const SleepPainter& paint, std::string_view label, float seconds) {
  constexpr float Reach = 1.25f, WakesFrom = 0.85f, SpringsBack = 4;  // of its way, a second
  engine::Gui& gui = paint.Gui;
  const Rect track = paint.ScreenRect(0.3875f, 0.856f, 0.225f, 0.074f);
  const float size = 0.86f * track.height, inset = (track.height - size) / 2;
  // The knob's own width and the margin on both sides are no part of the way: a track of 300 by
  // 100 has a knob of 86, margins of 7 and a way of 200.
  const float travel = track.width - size - 2 * inset;
  const auto knob = [&] {
    return Rect{track.x + inset + travel * position_, track.y + inset, size, size};
  };
  bool wakes = false;
  if (gui.Hears("wake", hud::ScaleRectAboutCenter(knob(), Reach))) {
    using enum engine::GuiEventKind;
    const engine::GuiEvent& event = gui.Event();
    const float x = gui.Pointer().x;
    // Remembers where on the knob the finger lies, so the knob does not jump under it. The area
    // that hears is larger than the knob, and a press left of it would give a negative value,
    // which means "not held"; hence the clamp.
    if (event.Kind == Press) grab_ = std::clamp(x - knob().x, 0.0f, size);
    if (grab_ >= 0 && !event.Cancelled && (event.Kind == Drag || event.Kind == Release))
      position_ = std::clamp((x - grab_ - track.x - inset) / travel, 0.0f, 1.0f);
    if (grab_ >= 0 && event.Kind == Release) {
      grab_ = -1;
      // Let go at 0.85 it wakes, at 0.84 it does not.
      wakes = position_ >= WakesFrom;
    }
  }
  if (!gui.Repainting()) return wakes;
  // This runs only on a repaint, since `seconds` is the time of a whole frame and other events may
  // come in between. From 0.8 the way back takes 0.2 seconds.
  if (grab_ < 0) position_ = std::max(0.0f, position_ - SpringsBack * seconds);

  const bool plain = paint.Classic || paint.FullBlack;
  const float line = std::max(1.0f, 0.002f * paint.Size().y);
  if (plain)
    gui.Box(track, {.Fill = paint.Shade(night::Frame), .Radius = track.height / 2});
  else
    gui.Box(track, {.Fill = Color::Rgb(0x050403),
                    .Line = night::Bronze,
                    .LineWidth = line,
                    .Radius = track.height / 2});
  // The label begins to the right of where the knob rests, so it is not covered before the slide
  // begins.
  const float left = size + 2 * inset;
  paint.Text({track.x + left, track.y, track.width - left - inset * 3, track.height}, label, 0.03f,
             {.Color = plain ? night::Light : night::Dim, .Shrinks = 0.4f});
  if (plain)
    gui.Box(knob(), {.Fill = paint.Shade(night::Knob), .Radius = size / 2});
  else
    gui.Box(knob(), {.Fill = Color::Rgb(0x3A2E1E),
                     .FillBelow = Color::Rgb(0x1E1712),
                     .Gradient = true,
                     .Line = hud::ink::Edge,
                     .LineWidth = line,
                     .Radius = size / 2});
  paint.Text(knob(), ">", 0.03f, {plain ? night::Button : hud::ink::Saffron, true});
  return wakes;
}

}  // namespace automation
