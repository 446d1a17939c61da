#pragma once

#include <optional>
#include <vector>

#include "engine/core/callback.h"
#include "engine/input/input.h"
#include "world/entities/world_taps.h"
#include "world/player/joystick.h"

namespace engine {
class GuiSystem;
}

namespace world {

// Where the interface claims this layer and no other, the finger still turns the camera, but
// neither taps the world nor pulls the joystick.
inline constexpr int CameraOnlyClaim = 1;

// What the player wants in this frame.
struct PlayerWishes {
  engine::Vec2 Stick{0};  // across and ahead on the screen, at most 1 long
  engine::Vec2 Drag{0};   // of the camera, in heights of the screen
  float Zoom = 1;         // times the camera's distance
  std::vector<WorldTap> Taps;
  bool StickTapped = false;               // its knob
  bool MenuPressed = false;               // the right mouse button went down
  std::optional<engine::Vec2> MenuClick;  // and up again, on the world
  float Turn = 0;                         // by keys: 1 to the right
  bool Ahead = false;                     // by key
};

// Tells the fingers apart: one pulls the joystick, others turn and zoom the camera, a short touch
// taps the world, and what the interface has taken does nothing here. The mouse counts as fingers.
class PlayerControls {
 public:
  world::Joystick Joystick;
  bool LeftTurns = false;  // the left mouse button turns the camera too, as fingers do

  struct Pointer {
    int Finger;
    engine::Vec2 Point;
    std::optional<engine::Vec2> From = {};  // where it began, when it has moved on in this frame
    bool Began = false, Ended = false, Lost = false;
    bool Claimed = false;     // the interface lies there; told when it begins and ends
    bool CameraOnly = false;  // the right mouse button
    bool Barred = false;      // from the world: a window is open, so only the camera turns
    bool Mouse = false;
    engine::Ray Ray = {};  // into the world; told when it begins
  };
  PlayerWishes Read(const engine::Input& input, const engine::GuiSystem& interface,
                    engine::Vec2 screen, double now);
  // The fingers alone. Each that is down is told in every frame.
  PlayerWishes Follow(const std::vector<Pointer>& pointers, engine::Vec2 screen, double now);
  void LetGo();

 private:
  enum class Role { Interface, Undecided, Stick, Camera };
  struct Finger {
    Pointer Down;  // as it went down
    Role Does;
    engine::Vec2 Point;
    double Since;
    bool Moved = false;
  };
  void Begin(Pointer pointer, double now);
  void Move(Finger& finger, engine::Vec2 point, PlayerWishes& wishes, double now);
  void End(const Finger& finger, const Pointer& pointer, PlayerWishes& wishes, double now);
  void Pinch(PlayerWishes& wishes);

  std::vector<Finger> fingers_;
  std::optional<float> spread_;  // between two fingers, in the last frame
};

}  // namespace world
