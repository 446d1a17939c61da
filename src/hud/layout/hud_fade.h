#pragma once

#include <algorithm>

namespace hud {

// A value on its way: at `From` until `Start`, at `To` after `Length` seconds. Copied freely.
struct HudFade {
  float From = 0, To = 0;
  double Start = 0, Length = 0;

  float At(double now) const {
    if (Length <= 0) return To;
    const double done = std::clamp((now - Start) / Length, 0.0, 1.0);
    return From + (To - From) * static_cast<float>(done);
  }
  // From where it is now; nothing changes when it is on its way there already.
  void Turn(float to, double now, double length) {
    if (to != To) *this = {At(now), to, now, length};
  }
};

constexpr HudFade SteadyHudFade(float value) {
  return {.From = value, .To = value};
}
constexpr HudFade MakeHudFade(float from, float to, double start, double length) {
  return {from, to, start, length};
}

}  // namespace hud
