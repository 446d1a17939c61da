/*
 * Turns one thumb's pull into a vector of length at most 1, and tells a short tap on the knob from
 * a pull. Press fixes the middle and the start, Pull measures from them, and Release ends it and
 * answers whether it was a tap. Sizes are shares of the screen's height, so SetScreen has to come
 * before a press. Finger points count up from the bottom, rectangles and drawing count down from
 * the top, and y is flipped wherever the two meet.
 */
#include "world/player/joystick.h"

#include <glm/geometric.hpp>

#include "engine/gui/gui.h"

namespace world {

using engine::Color;
using engine::Rect;
using engine::Vec2;

namespace {

// Parts of the screen's height.
constexpr Vec2 Rest{0.25f, 0.20679012f};
constexpr float BaseRadius = 166.4f / 810, Travel = 0.125f, KnobRadius = 0.051f;
constexpr float TapReach = 0.043209877f;
// Of its width and height.
constexpr Vec2 FloatingZone{0.45f, 0.75f};
constexpr float DeadZone = 0.2f;
constexpr float RestingAlpha = 0.4f;
constexpr float KnobShare = 0.84740746f;  // the knob stays inside the base
constexpr float KnobReach = 1.3f;         // of its radius, for a thumb
constexpr double LongestTap = 0.5;
// What their pictures leave free around the disc.
constexpr float BaseMargin = 100 / 92.0f, KnobMargin = 42 / 37.0f;

Rect Around(Vec2 center, float radius) {
  return {center.x - radius, center.y - radius, 2 * radius, 2 * radius};
}

void Disc(engine::Gui& gui, Vec2 center, float radius, Color fill, Color line) {
  gui.Box(Around(center, radius),
          {.Fill = fill, .Line = line, .LineWidth = radius * 0.06f, .Radius = radius});
}

}  // namespace

Rect Joystick::Place() const {
  if (Placed) return *Placed;
  return Around({Rest.x * screen_.y, screen_.y * (1 - Rest.y)}, BaseRadius * screen_.y);
}

// 1 at the default size; a Placed rectangle twice as wide doubles the travel and the knob alike.
float Joystick::Scale() const {
  return Place().width / (2 * BaseRadius * screen_.y);
}

Vec2 Joystick::Center() const {
  if (origin_) return *origin_;
  const Vec2 middle = Place().Center();
  return {middle.x, screen_.y - middle.y};
}

bool Joystick::Holds(Vec2 point) const {
  if (Shown <= 0) return false;
  const Rect place = Place();
  return glm::distance({point.x, screen_.y - point.y}, place.Center()) <= place.width / 2;
}

bool Joystick::MayFloat(Vec2 point) const {
  return Shown > 0 && Floats && point.x < FloatingZone.x * screen_.x &&
         point.y < FloatingZone.y * screen_.y;
}

void Joystick::Press(Vec2 point, double now, bool floats) {
  origin_.reset();
  if (floats) origin_ = point;
  held_ = true;
  vector_ = knob_ = {0, 0};
  pressedAt_ = point;
  pressed_ = now;
  // Measured once origin_ is settled, because Center depends on it. A floating stick comes up
  // under the thumb, so its press never counts as a tap.
  mayTap_ =
      !floats && glm::distance(point, Center()) <= KnobReach * KnobRadius * screen_.y * Scale();
}

void Joystick::Pull(Vec2 point) {
  if (glm::distance(point, pressedAt_) > TapReach * screen_.y) mayTap_ = false;
  knob_ = (point - Center()) / (Travel * screen_.y * Scale());
  const float length = glm::length(knob_);
  if (length > 1) knob_ /= length;
  // At a height of 720 and scale 1 the full travel is 90 pixels: 45 give 0.5, while 15 give 0.17,
  // which moves the knob but leaves the vector at zero.
  vector_ = length > DeadZone ? knob_ : Vec2(0);
}

bool Joystick::Release(double now) {
  // Has to be worked out before Release() clears the flags.
  const bool taps = held_ && mayTap_ && now - pressed_ < LongestTap;
  Release();
  return taps;
}

void Joystick::Release() {
  held_ = mayTap_ = false;
  origin_.reset();
  vector_ = knob_ = {0, 0};
}

void Joystick::Draw(engine::Gui& gui) const {
  if (Shown <= 0) return;
  const float unit = screen_.y * Scale();
  const auto faint = gui.Opacity(Shown * (held_ ? 1 : RestingAlpha));
  const Vec2 center{Center().x, screen_.y - Center().y};
  if (Pictures.Base)
    gui.Draw(Pictures.Base, Around(center, Travel * unit * BaseMargin));
  else
    Disc(gui, center, Travel * unit, {0.05f, 0.06f, 0.1f, 0.45f}, {1, 0.93f, 0.78f, 0.55f});
  const Vec2 knob = center + Vec2(knob_.x, -knob_.y) * (Travel * unit * KnobShare);
  if (Pictures.Knob)
    gui.Draw(Pictures.Knob, Around(knob, KnobRadius * unit * KnobMargin));
  else
    Disc(gui, knob, KnobRadius * unit, {0.93f, 0.86f, 0.7f, 0.85f}, {0.25f, 0.18f, 0.1f, 0.8f});
}

}  // namespace world
