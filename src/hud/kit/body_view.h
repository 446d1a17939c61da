#pragma once

#include "engine/gui/gui.h"

namespace hud {

// The picture of a character in a window: a drag sideways turns the body, a double tap turns it
// back. What is dropped on it falls on the control "body".
class BodyView {
 public:
  void Draw(engine::Gui& gui, engine::Rect at, const engine::Handle<engine::Texture>& picture,
            float& yaw);

 private:
  double tappedAt_ = -1;
  float moved_ = 0;  // since the press, in units
};

}  // namespace hud
