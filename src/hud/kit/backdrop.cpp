/*
 * Picks a loading picture by the hour and draws pictures so that they cover a rectangle.
 */
#include "hud/kit/backdrop.h"

#include <algorithm>

namespace hud {

std::string_view LoadingPictureOf(int hour) {
  if (hour < 5 || hour >= 21) return "interface/loading/loading_europe_2";
  if (hour < 10) return "interface/loading/loading_china_3";
  return hour < 16 ? "interface/loading/loading_europe_1" : "interface/loading/loading_default";
}

void DrawBackdrop(engine::Gui& gui, const engine::Handle<engine::Texture>& picture, engine::Rect at,
                  engine::Vec2 middle) {
  // The sizes are divisors below, so an empty rectangle ends here.
  if (!picture || !gui.Repainting() || at.width <= 0 || at.height <= 0) return;
  const engine::Vec2 size(static_cast<float>(picture->Width()),
                          static_cast<float>(picture->Height()));
  // The larger ratio covers both sides: a 100 by 100 picture in 200 by 100 gets scale 2 and shows
  // half its height.
  const float scale = std::max(at.width / size.x, at.height / size.y);
  const engine::Vec2 shown = engine::Vec2(at.width, at.height) / (size * scale);
  // Clamping keeps the cut inside the picture.
  const engine::Vec2 corner = glm::clamp(middle - shown / 2.0f, engine::Vec2(0), 1.0f - shown);
  gui.Draw(picture, at, {.Uv = {corner.x, 1 - corner.y - shown.y, shown.x, shown.y}});
}

}  // namespace hud
