/*
 * Turns a frame's touches, or the mouse buttons when there are none, into wishes for walking,
 * camera and taps. Read asks the interface what it claims, hands the pointers to Follow, then adds
 * the wheel, Alt and the keys. Follow keeps a finger in fingers_ from press to end, with a role
 * that Begin picks; Move and End act by that role, and Pinch runs once the frame's fingers have
 * moved. Joystick is pressed when a finger takes the Stick role and released when that finger
 * ends.
 */
#include "world/player/player_controls.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/graphics/camera.h"
#include "engine/gui/gui_system.h"
#include "engine/input/held_keys.h"

namespace world {

using engine::Vec2;

namespace {

constexpr float TapReach = 12, MenuReach = 5;  // pixels
constexpr double LongestTap = 0.4;             // beyond, it is a long one
constexpr int LeftButton = -1, RightButton = -2;

// Of the camera's distance, however many notches a frame has.
float ZoomBy(float wheel) {
  constexpr float ByOneNotch = 0.85f, Notches = 10;
  // Notches multiply: a wheel of 0.1 gives 0.85, and 0.2 gives 0.7225, the same as two frames of
  // 0.1.
  return std::pow(ByOneNotch, Notches * wheel);
}

}  // namespace

PlayerWishes PlayerControls::Read(const engine::Input& input, const engine::GuiSystem& interface,
                                  Vec2 screen, double now) {
  const engine::Camera* camera = engine::MainCamera();
  constexpr std::uint32_t CameraOnly = 1u << CameraOnlyClaim;
  const auto claimed = [&](Vec2 point) {
    return interface.IsClaimed(point, engine::GuiSystem::AllLayers & ~CameraOnly);
  };
  std::vector<Pointer> pointers;
  const auto add = [&](Pointer pointer) {
    if (pointer.Began || pointer.Ended) pointer.Claimed = claimed(pointer.Point);
    if (pointer.Began && interface.IsClaimed(pointer.Point, CameraOnly)) pointer.Barred = true;
    if (pointer.Began && camera) pointer.Ray = camera->ScreenToRay(pointer.Point);
    pointers.push_back(pointer);
  };
  for (const engine::Touch& touch : input.Touches()) {
    using enum engine::TouchPhase;
    add({.Finger = touch.Finger,
         .Point = touch.Point,
         .Began = touch.Phase == Began,
         .Ended = touch.Phase == Ended,
         .Lost = touch.Phase == Cancelled});
  }
  // A click shorter than a frame comes as one pointer with Began and Ended both set; From keeps
  // the place of the press, since Point is already that of the release.
  const engine::Mouse& mouse = input.Pointer();
  if (pointers.empty())
    for (const auto& [button, number] : {std::pair(0u, LeftButton), {1u, RightButton}})
      if (mouse.WentDown[button] || mouse.Held[button] || mouse.WentUp[button])
        add({.Finger = number,
             .Point = mouse.WentUp[button] ? mouse.UpAt[button] : mouse.Point,
             .From = mouse.WentDown[button] ? std::optional(mouse.DownAt[button]) : std::nullopt,
             .Began = mouse.WentDown[button],
             .Ended = mouse.WentUp[button],
             .CameraOnly = number == RightButton,
             .Mouse = true});
  PlayerWishes wishes = Follow(pointers, screen, now);
  if (mouse.Wheel != 0 && !claimed(mouse.Point)) wishes.Zoom *= ZoomBy(mouse.Wheel);
  using engine::Key;
  for (WorldTap& tap : wishes.Taps) tap.Force = engine::HoldsAlt(input);
  const bool deaf = interface.HasKeyboard() || interface.Alone;
  const auto holds = [&](int key) { return !deaf && input.IsHeld(key); };
  wishes.Turn = static_cast<float>(holds(Key::Right)) - static_cast<float>(holds(Key::Left));
  wishes.Ahead = holds(Key::Up);
  return wishes;
}

PlayerWishes PlayerControls::Follow(const std::vector<Pointer>& pointers, Vec2 screen, double now) {
  Joystick.SetScreen(screen);
  PlayerWishes wishes;
  // A finger that is told no more has been lost with the window's focus.
  std::erase_if(fingers_, [&](const Finger& finger) {
    const bool gone =
        std::ranges::find(pointers, finger.Down.Finger, &Pointer::Finger) == pointers.end();
    if (gone && finger.Does == Role::Stick) Joystick.Release();
    return gone;
  });
  for (const Pointer& pointer : pointers) {
    if (pointer.Began) {
      Begin(pointer, now);
      wishes.MenuPressed |= pointer.CameraOnly;
    }
    const auto finger = std::ranges::find(fingers_, pointer.Finger,
                                          [](const Finger& known) { return known.Down.Finger; });
    // After LetGo a finger still on the screen is unknown here and does nothing until it is
    // pressed anew.
    if (finger == fingers_.end()) continue;
    Move(*finger, pointer.Point, wishes, now);
    if (!pointer.Ended && !pointer.Lost) continue;
    End(*finger, pointer, wishes, now);
    fingers_.erase(finger);
  }
  Pinch(wishes);
  // Pixels to heights: 108 on a screen 1080 high become 0.1.
  wishes.Drag /= screen.y;
  wishes.Stick = Joystick.Vector();
  return wishes;
}

void PlayerControls::Begin(Pointer pointer, double now) {
  // Only this copy goes back to the press; Follow then moves the finger to the true Point, and the
  // way between counts as motion.
  if (pointer.From) pointer.Point = *pointer.From;
  std::erase_if(fingers_, [&](const Finger& old) { return old.Down.Finger == pointer.Finger; });
  Role role = Role::Camera;
  // An undecided finger may yet become the stick, so it keeps others off as well; two would pull
  // one Joystick.
  const bool stickFree = !pointer.CameraOnly && !pointer.Barred &&
                         std::ranges::none_of(fingers_, [](const Finger& other) {
                           return other.Does == Role::Stick || other.Does == Role::Undecided;
                         });
  if (pointer.Claimed) {
    role = Role::Interface;
  } else if (stickFree && Joystick.Holds(pointer.Point)) {
    role = Role::Stick;
    Joystick.Press(pointer.Point, now);
  } else if (stickFree && !pointer.Mouse && Joystick.MayFloat(pointer.Point)) {
    // Becomes the stick once it has moved beyond TapReach; until then it can still tap the world.
    role = Role::Undecided;
  }
  fingers_.push_back({pointer, role, pointer.Point, now});
}

void PlayerControls::Move(Finger& finger, Vec2 point, PlayerWishes& wishes, double now) {
  const Vec2 before = std::exchange(finger.Point, point);
  // Measured from the press and not taken back: a finger that wanders 13 pixels off and returns
  // doesn't tap.
  if (glm::distance(point, finger.Down.Point) > TapReach) finger.Moved = true;
  if (finger.Does == Role::Undecided && finger.Moved) {
    finger.Does = Role::Stick;
    // Pressed where the finger went down, so the Pull below already has the whole way from there.
    Joystick.Press(finger.Down.Point, now, true);
  }
  if (finger.Does == Role::Stick) Joystick.Pull(point);
  const bool turns = !finger.Down.Mouse || finger.Down.CameraOnly || LeftTurns;
  // Going from 5 pixels off to 13 in one frame adds 8; the first 5 came before Moved and are not
  // made up.
  if (finger.Does == Role::Camera && finger.Moved && turns) wishes.Drag += point - before;
}

void PlayerControls::End(const Finger& finger, const Pointer& pointer, PlayerWishes& wishes,
                         double now) {
  if (finger.Does == Role::Stick) wishes.StickTapped |= Joystick.Release(now);
  if (finger.Does == Role::Stick || finger.Does == Role::Interface) return;
  if (!pointer.Ended || pointer.Claimed || finger.Moved || finger.Down.Barred) return;
  // The tap takes the place and ray of the press, not of the release; held for 0.5 s it is a long
  // one. The right button makes no tap, and its click needs a release within 5 pixels, closer than
  // TapReach.
  if (!finger.Down.CameraOnly)
    wishes.Taps.push_back({.Point = finger.Down.Point,
                           .Ray = finger.Down.Ray,
                           .Long = now - finger.Since > LongestTap,
                           .ByFinger = !finger.Down.Mouse});
  else if (glm::distance(pointer.Point, finger.Down.Point) <= MenuReach)
    wishes.MenuClick = pointer.Point;
}

// Two buttons of a mouse are no two fingers.
void PlayerControls::Pinch(PlayerWishes& wishes) {
  const auto pinches = [](const Finger& finger) {
    return finger.Does == Role::Camera && !finger.Down.Mouse;
  };
  std::vector<Vec2> points;
  for (const Finger& finger : fingers_)
    if (pinches(finger)) points.push_back(finger.Point);
  // Forgotten, so the next pinch starts from its own spread and doesn't jump.
  if (points.size() < 2) return spread_.reset();
  // At least 1, as it is divided by. From 200 to 250 pixels the zoom is 0.8, so the camera comes
  // nearer.
  const float spread = std::max(glm::distance(points[0], points[1]), 1.0f);
  if (spread_) wishes.Zoom = *spread_ / spread;
  spread_ = spread;
  wishes.Drag = {0, 0};
  for (Finger& finger : fingers_)  // none of them taps any more
    if (pinches(finger)) finger.Moved = true;
}

void PlayerControls::LetGo() {
  fingers_.clear();
  spread_.reset();
  Joystick.Release();
}

}  // namespace world
