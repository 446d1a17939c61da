#pragma once

#include <array>
#include <memory>

#include "engine/graphics/material.h"
#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/hud_fade.h"

namespace engine {
class Camera;
}
namespace world {
struct ViewState;
}

namespace hud {

// What light does to the whole picture, under everything else of the HUD: the flash of lightning,
// and the rings that the sun leaves in the lens. Part of the `GameHud`.
class HudWorldOverlay {
 public:
  explicit HudWorldOverlay(const SkinPainter& skin) : skin_(skin) {}

  // At a repaint. `flares`: the player wants them.
  void Draw(engine::Gui& gui, const world::ViewState& view, bool flares);

 private:
  struct Glass {  // what one picture is drawn with
    float Blending;
    std::unique_ptr<engine::Material> Paper = nullptr;
  };
  const engine::Material* PaperOf(Glass& glass);
  bool IsSunFree(const engine::Camera& camera, engine::Vec2 point, double now);
  void DrawFlare(engine::Gui& gui, engine::Vec2 sun, float shown);

  const SkinPainter& skin_;
  std::array<Glass, 2> glasses_{{{1}, {10}}};  // adds light; lies over the picture
  HudFade shown_;
  double askedAt_ = -1;
  bool free_ = false;
};

}  // namespace hud
