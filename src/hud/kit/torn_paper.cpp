#include "hud/kit/torn_paper.h"

#include <array>
#include <cmath>

#include "hud/kit/colors.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr int Period = 256;
constexpr float Amplitude = 2.6f;

// 0 to 1, the same for the same number.
float Random(std::uint32_t number) {
  number = (number ^ 61) ^ (number >> 16);
  number *= 9;
  number = (number ^ (number >> 4)) * 0x27D4EB2D;
  return static_cast<float>((number ^ (number >> 15)) & 0xFFFF) / 65535.0f;
}

// Smooth, and back at its beginning after so many cells.
float Noise(float at, int cells) {
  const auto cell = static_cast<int>(at);
  const float part = at - static_cast<float>(cell), smooth = part * part * (3 - 2 * part);
  const auto number = [&](int i) { return static_cast<std::uint32_t>(i % cells + cells * 977); };
  return std::lerp(Random(number(cell)), Random(number(cell + 1)), smooth);
}

// How far the paper reaches at each unit along its edge: long waves, short ones, fibres.
const std::array<float, Period>& Edge() {
  static const std::array<float, Period> made = [] {
    std::array<float, Period> edge;
    for (int i = 0; i < Period; ++i) {
      const float t = static_cast<float>(i) / Period;
      edge[static_cast<std::size_t>(i)] =
          Amplitude * (1.7f * (Noise(9 * t, 9) - 0.5f) + 0.75f * (Noise(33 * t, 33) - 0.5f) +
                       0.34f * (Noise(123 * t, 123) - 0.5f));
    }
    return edge;
  }();
  return made;
}

}  // namespace

void DrawTornPaper(engine::Gui& gui, const SkinPainter& skin, Rect at, TornSide torn, float alpha) {
  if (!gui.Repainting() || at.width <= 0 || at.height <= 0) return;
  constexpr float Room = 4.5f;  // for the edge and its pale rim
  const bool level = torn == TornSide::Above || torn == TornSide::Below;
  constexpr float Short = 40;  // such rows stand below each other, and few scraps do
  const bool back = torn == TornSide::Below || torn == TornSide::Right;
  const float length = level ? at.width : at.height, depth = level ? at.height : at.width;
  const float step = length < Short ? 3 : 2;
  const auto& edge = Edge();
  const auto reach = [&](float along) {
    return Room + edge[static_cast<std::size_t>(along) % Period];
  };
  // Points and boxes by their way along the torn edge and inwards from it.
  const auto point = [&](float along, float inwards) {
    const float across = back ? depth - inwards : inwards;
    return level ? Vec2(at.x + along, at.y + across) : Vec2(at.x + across, at.y + along);
  };
  const engine::Color paper = ink::Window.WithAlpha(alpha);
  // Pieces meet on whole pixels; else their seams would show on the picture behind.
  const float unit = std::max(gui.Matrix().Factor(), 0.01f);
  const Rect inside = gui.ToScreen({point(0, 2 * Room).x, point(0, 2 * Room).y, 0, 0});
  const float seam = level ? inside.y : inside.x;
  const float deepest = 2 * Room + (back ? -1.0f : 1.0f) * (std::round(seam) - seam) / unit;
  const Vec2 a = point(0, deepest), b = point(length, depth);
  const Rect body{std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
  constexpr std::string_view Weave = "interface/ifcommon/bg_tile/com_bg_tile_b";
  if (skin.Picture(Weave)) {
    const auto faint = gui.Opacity(alpha);
    skin.DrawTiles(gui, Weave, body, {256, 256});
  } else {
    gui.Fill(body, paper);
  }
  const Rect corner = gui.ToScreen({at.x, at.y, 0, 0});
  const float start = level ? corner.x : corner.y;
  const float pixels = std::max(1.0f, std::round(step * unit));
  float next = (std::ceil(start + 0.01f) - start) / unit;
  for (float along = 0; along < length; along = next, next += pixels / unit) {
    const float end = std::min(next, length);
    const Vec2 from = point(along, reach(along)), to = point(end, deepest);
    gui.Fill({std::min(from.x, to.x), std::min(from.y, to.y), std::abs(to.x - from.x),
              std::abs(to.y - from.y)},
             paper);
  }
  const engine::Color fibre = engine::Color::Rgb(0xD9C8A4).WithAlpha(0.9f);
  for (float along = 0; along < length; along += step) {
    const float end = std::min(along + step, length);
    gui.Line(point(along, reach(along)), point(end, reach(end)), 1.3f, fibre);
  }
}

}  // namespace hud
