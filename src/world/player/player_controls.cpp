#include "world/player/player_controls.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/gui/gui_system.h"

namespace world {

using engine::Vec2;

namespace {

constexpr float TapReach = 12;  // pixels
constexpr double LongestTap = 0.4;
constexpr int LeftButton = -1, RightButton = -2;

}  // namespace

PlayerWishes PlayerControls::Read(const engine::Input& input, const engine::GuiSystem& interface,
                                  Vec2 screen, double now) {
  std::vector<Pointer> pointers;
  for (const engine::Touch& touch : input.Touches()) {
    using enum engine::TouchPhase;
    const bool began = touch.phase == Began;
    pointers.push_back({.Finger = touch.finger,
                        .Point = touch.point,
                        .Began = began,
                        .Ended = touch.phase == Ended,
                        .Lost = touch.phase == Cancelled,
                        .Claimed = began && interface.IsClaimed(touch.point)});
  }
  const engine::Mouse& mouse = input.Pointer();
  if (pointers.empty())
    for (const auto& [button, number] : {std::pair(0u, LeftButton), {1u, RightButton}}) {
      const bool began = mouse.wentDown[button];
      if (!began && !mouse.held[button] && !mouse.wentUp[button]) continue;
      pointers.push_back({.Finger = number,
                          .Point = mouse.point,
                          .Began = began,
                          .Ended = mouse.wentUp[button],
                          .Claimed = began && interface.IsClaimed(mouse.point),
                          .CameraOnly = number == RightButton});
    }
  PlayerWishes wishes = Follow(pointers, screen, now);
  if (mouse.wheel != 0 && !interface.IsClaimed(mouse.point)) wishes.Zoom *= 1 - 1.5f * mouse.wheel;
  if (!interface.HasKeyboard()) {
    using engine::Key;
    wishes.Turn =
        static_cast<float>(input.IsHeld(Key::Right)) - static_cast<float>(input.IsHeld(Key::Left));
    wishes.Ahead = input.IsHeld(Key::Up);
  }
  return wishes;
}

PlayerWishes PlayerControls::Follow(const std::vector<Pointer>& pointers, Vec2 screen, double now) {
  Joystick.SetScreen(screen);
  PlayerWishes wishes;
  // A finger that is told no more has been lost with the window's focus.
  std::erase_if(fingers_, [&](const Finger& finger) {
    const bool gone =
        std::ranges::find(pointers, finger.Number, &Pointer::Finger) == pointers.end();
    if (gone && finger.Does == Role::Stick) Joystick.Release();
    return gone;
  });
  for (const Pointer& pointer : pointers) {
    if (pointer.Began) Begin(pointer, now);
    const auto finger = std::ranges::find(fingers_, pointer.Finger, &Finger::Number);
    if (finger == fingers_.end()) continue;
    Move(*finger, pointer.Point, wishes);
    if (!pointer.Ended && !pointer.Lost) continue;
    const bool onWorld = finger->Does == Role::Undecided || finger->Does == Role::Camera;
    if (pointer.Ended && onWorld && !finger->Moved && !finger->CameraOnly &&
        now - finger->Since <= LongestTap)
      wishes.Tap = finger->Start;
    if (finger->Does == Role::Stick) Joystick.Release();
    fingers_.erase(finger);
  }
  Pinch(wishes);
  wishes.Drag /= screen.y;
  wishes.Stick = Joystick.Vector();
  return wishes;
}

void PlayerControls::Begin(const Pointer& pointer, double now) {
  std::erase_if(fingers_, [&](const Finger& old) { return old.Number == pointer.Finger; });
  Role role = Role::Camera;
  const bool stickFree =
      !pointer.CameraOnly && std::ranges::none_of(fingers_, [](const Finger& other) {
        return other.Does == Role::Stick || other.Does == Role::Undecided;
      });
  if (pointer.Claimed) {
    role = Role::Interface;
  } else if (stickFree && Joystick.Holds(pointer.Point)) {
    role = Role::Stick;
    Joystick.Press();
  } else if (stickFree && Joystick.MayFloat(pointer.Point)) {
    role = Role::Undecided;
  }
  fingers_.push_back({pointer.Finger, role, pointer.Point, pointer.Point, now, pointer.CameraOnly});
}

void PlayerControls::Move(Finger& finger, Vec2 point, PlayerWishes& wishes) {
  const Vec2 before = std::exchange(finger.Point, point);
  if (glm::distance(point, finger.Start) > TapReach) finger.Moved = true;
  if (finger.Does == Role::Undecided && finger.Moved) {
    finger.Does = Role::Stick;
    Joystick.Press(finger.Start);
  }
  if (finger.Does == Role::Stick) Joystick.Pull(point);
  if (finger.Does == Role::Camera && finger.Moved) wishes.Drag += point - before;
}

void PlayerControls::Pinch(PlayerWishes& wishes) {
  std::vector<Vec2> points;
  for (const Finger& finger : fingers_)
    if (finger.Does == Role::Camera) points.push_back(finger.Point);
  if (points.size() < 2) return spread_.reset();
  const float spread = std::max(glm::distance(points[0], points[1]), 1.0f);
  if (spread_) wishes.Zoom = *spread_ / spread;
  spread_ = spread;
  wishes.Drag = {0, 0};
  for (Finger& finger : fingers_)  // none of them taps any more
    if (finger.Does == Role::Camera) finger.Moved = true;
}

void PlayerControls::LetGo() {
  fingers_.clear();
  spread_.reset();
  Joystick.Release();
}

}  // namespace world
