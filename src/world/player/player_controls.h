#pragma once

#include <optional>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/input/input.h"
#include "world/player/joystick.h"

namespace engine {
class GuiSystem;
}

namespace world {

// What the player wants in this frame.
struct PlayerWishes {
  engine::Vec2 Stick{0};            // across and ahead on the screen, at most 1 long
  engine::Vec2 Drag{0};             // of the camera, in heights of the screen
  float Zoom = 1;                   // times the camera's distance
  std::optional<engine::Vec2> Tap;  // on the world, where the finger went down
  float Turn = 0;                   // by keys: 1 to the right
  bool Ahead = false;               // by key
};

// Tells the fingers apart: one pulls the joystick, others turn and zoom the camera, a short touch
// taps the world, and what the interface has taken does nothing here. The mouse counts as fingers.
class PlayerControls {
 public:
  world::Joystick Joystick;

  struct Pointer {
    int Finger;
    engine::Vec2 Point;
    bool Began = false, Ended = false, Lost = false;
    bool Claimed = false;     // by the interface, when it went down
    bool CameraOnly = false;  // the right mouse button
  };
  PlayerWishes Read(const engine::Input& input, const engine::GuiSystem& interface,
                    engine::Vec2 screen, double now);
  // The fingers alone. Each that is down is told in every frame.
  PlayerWishes Follow(const std::vector<Pointer>& pointers, engine::Vec2 screen, double now);
  void LetGo();

 private:
  enum class Role { Interface, Undecided, Stick, Camera };
  struct Finger {
    int Number;
    Role Does;
    engine::Vec2 Start, Point;
    double Since;
    bool CameraOnly, Moved = false;
  };
  void Begin(const Pointer& pointer, double now);
  void Move(Finger& finger, engine::Vec2 point, PlayerWishes& wishes);
  void Pinch(PlayerWishes& wishes);

  std::vector<Finger> fingers_;
  std::optional<float> spread_;  // between two fingers, in the last frame
};

}  // namespace world
