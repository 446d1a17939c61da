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
// Of its width and height.
constexpr Vec2 FloatingZone{0.45f, 0.75f};
constexpr float DeadZone = 0.2f;
constexpr float RestingAlpha = 0.4f;

void Disc(engine::Gui& gui, Vec2 center, float radius, Color fill, Color line) {
  gui.Box({center.x - radius, center.y - radius, 2 * radius, 2 * radius},
          {.fill = fill, .line = line, .lineWidth = radius * 0.06f, .radius = radius});
}

}  // namespace

Vec2 Joystick::Center() const {
  return origin_.value_or(Rest * screen_.y);
}

bool Joystick::Holds(Vec2 point) const {
  return glm::distance(point, Rest * screen_.y) <= BaseRadius * screen_.y;
}

bool Joystick::MayFloat(Vec2 point) const {
  return point.x < FloatingZone.x * screen_.x && point.y < FloatingZone.y * screen_.y;
}

void Joystick::Press(std::optional<Vec2> floatingAt) {
  origin_ = floatingAt;
  held_ = true;
  vector_ = knob_ = {0, 0};
}

void Joystick::Pull(Vec2 point) {
  knob_ = (point - Center()) / (Travel * screen_.y);
  const float length = glm::length(knob_);
  if (length > 1) knob_ /= length;
  vector_ = length > DeadZone ? knob_ : Vec2(0);
}

void Joystick::Release() {
  held_ = false;
  origin_.reset();
  vector_ = knob_ = {0, 0};
}

void Joystick::Draw(engine::Gui& gui) const {
  const float height = screen_.y;
  const auto faint = gui.Opacity(held_ ? 1 : RestingAlpha);
  const Vec2 center{Center().x, height - Center().y};
  Disc(gui, center, Travel * height, {0.05f, 0.06f, 0.1f, 0.45f}, {1, 0.93f, 0.78f, 0.55f});
  const Vec2 knob = center + Vec2(knob_.x, -knob_.y) * (Travel * height * 0.84740746f);
  Disc(gui, knob, KnobRadius * height, {0.93f, 0.86f, 0.7f, 0.85f}, {0.25f, 0.18f, 0.1f, 0.8f});
}

}  // namespace world
