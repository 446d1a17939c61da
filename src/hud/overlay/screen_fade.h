#pragma once

#include "engine/core/component.h"

namespace hud {

// Darkens the whole screen, in front of everything, while something changes behind it. Fingers and
// keys go through it.
class ScreenFade final : public engine::Component {
 public:
  float Alpha = 0;  // 1: black

  void OnGui(engine::Gui& gui) override;
};

}  // namespace hud
