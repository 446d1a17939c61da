/*
 * Paints a small white picture pixel by pixel, with the shape in its alpha alone, and makes a
 * texture of it.
 */
#include "hud/panels/menu/signal_icon.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/picture.h"

namespace hud {

std::unique_ptr<engine::Texture> SignalIconTexture() {
  constexpr int Size = 64;
  constexpr float MiddleX = 32, DotAbove = 8;  // the dot, from the lower edge
  constexpr float Dot = 5, Stroke = 3.5f, Soft = 1.2f;
  constexpr float Slope = 1.0296f;  // the arcs' half opening
  constexpr float Arcs[] = {17, 31, 45};
  // Softens an edge over 1.2 pixels: 0.6 outside gives 0, on the edge a half, 0.6 inside 1.
  const auto cover = [](float inside) { return std::clamp(inside / Soft + 0.5f, 0.0f, 1.0f); };

  engine::Picture sign{.width = Size, .height = Size};
  sign.Rgba.assign(static_cast<std::size_t>(Size) * Size * 4, 255);
  for (int y = 0; y < Size; ++y)
    for (int x = 0; x < Size; ++x) {
      const float right = static_cast<float>(x) + 0.5f - MiddleX;
      const float up = static_cast<float>(Size - y) - 0.5f - DotAbove;
      const float away = std::hypot(right, up);
      float alpha = cover(Dot - away);
      // Keeps the arcs to a wedge above the dot; testing up first also avoids a division by zero.
      // Stroke is half a band's width, so the arc at 17 reaches from 13.5 to 20.5.
      if (up > 0 && std::abs(right) / up < Slope)
        for (const float arc : Arcs) alpha = std::max(alpha, cover(Stroke - std::abs(away - arc)));
      sign.At(x, y)[3] = static_cast<std::uint8_t>(std::lround(255 * alpha));
    }
  return engine::Texture::FromPicture(sign, {.Name = "signal"});
}

}  // namespace hud
