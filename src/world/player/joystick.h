#pragma once

#include <optional>

#include "engine/core/geometry.h"
#include "engine/graphics/texture.h"

namespace engine {
class Gui;
}

namespace world {

// The stick on the screen that one thumb pulls. Points are pixels from the lower left corner; all
// sizes follow the screen's height.
class Joystick {
 public:
  std::optional<engine::Rect> Placed;  // where the player has put it; pixels from the upper left
  float Shown = 1;                     // 0: hidden, as under a window, and for no finger
  bool Floats = true;                  // comes to the thumb
  struct Pictures {
    engine::Handle<engine::Texture> Base, Knob;
  } Pictures;  // without them it is drawn from discs

  void SetScreen(engine::Vec2 pixels) { screen_ = pixels; }
  bool Holds(engine::Vec2 point) const;     // on the stick where it rests
  bool MayFloat(engine::Vec2 point) const;  // a thumb that pulls here brings it along

  void Press(engine::Vec2 point, double now, bool floats = false);
  void Pull(engine::Vec2 point);
  bool Release(double now);  // whether that was a tap on the knob
  void Release();
  bool Held() const { return held_; }
  engine::Vec2 Vector() const { return vector_; }  // at most 1 long; none near its middle

  void Draw(engine::Gui& gui) const;

 private:
  engine::Rect Place() const;
  float Scale() const;  // of the player's making
  engine::Vec2 Center() const;

  engine::Vec2 screen_{1280, 720};
  std::optional<engine::Vec2> origin_;
  engine::Vec2 vector_{0}, knob_{0};
  engine::Vec2 pressedAt_{0};
  double pressed_ = 0;
  bool held_ = false, mayTap_ = false;
};

}  // namespace world
