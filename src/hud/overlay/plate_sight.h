#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine/core/geometry.h"
#include "hud/overlay/heads_on_screen.h"

namespace hud {

// Names behind houses, walls and hills are faint, and so are those under the name of the land while
// that shows. Part of the `NamePlates`.
class PlateSight {
 public:
  // Once a repaint, before anybody is asked for. `eye`: the camera's place.
  void Begin(engine::Vec3 eye, double now);
  // Something that is read for a while stands there, in pixels. Told in each frame.
  void StandBehind(engine::Rect banner) { next_ = banner; }
  // What is left of somebody's plate, 0 to 1. It changes bit by bit.
  float ClearOf(const HeadsOnScreen::Head& head);

 private:
  struct Seen {
    bool Behind = false;
    float Clear = -1;  // below 0: not known yet
    double At = 0;
  };
  std::unordered_map<std::uint32_t, Seen> all_;
  engine::Vec3 eye_{0};
  engine::Rect banner_, next_;
  double now_ = 0;
  float step_ = 0;
};

}  // namespace hud
