#include "hud/kit/torn_paper.h"

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/graphics/picture.h"
#include "hud/kit/colors.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr int Period = 256;
constexpr float Amplitude = 2.6f, Room = 4.5f;  // that the edge has on both sides of its middle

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

// How far the paper reaches at this way along its edge: long waves, short ones, fibres.
float EdgeAt(float along) {
  const float t = along / Period;
  return Amplitude * (1.7f * (Noise(9 * t, 9) - 0.5f) + 0.75f * (Noise(33 * t, 33) - 0.5f) +
                      0.34f * (Noise(123 * t, 123) - 0.5f));
}

std::unique_ptr<engine::Texture> MakeTornEdge() {
  constexpr int Sharp = static_cast<int>(SkinPainter::PixelsPerUnit);
  constexpr float Fibre = 0.65f;  // half as wide as the pale rim
  const engine::Color paper = ink::Window, fibre = engine::Color::Rgb(0xD9C8A4);
  engine::Picture edge{.width = Period * Sharp, .height = static_cast<int>(2 * Room * Sharp)};
  edge.Rgba.resize(static_cast<std::size_t>(edge.width) * static_cast<std::size_t>(edge.height) *
                   4);
  const auto covers = [](float units) { return std::clamp(units * Sharp + 0.5f, 0.0f, 1.0f); };
  for (int x = 0; x < edge.width; ++x) {
    const float reach = Room + EdgeAt((static_cast<float>(x) + 0.5f) / Sharp);
    for (int y = 0; y < edge.height; ++y) {
      const float inwards = (static_cast<float>(y) + 0.5f) / Sharp - reach;
      const float rim = inwards < 0 ? 1 : covers(Fibre - inwards);
      const float alpha = covers(inwards + Fibre);
      const auto byte = [](float value) { return static_cast<std::uint8_t>(value * 255 + 0.5f); };
      std::uint8_t* pixel = edge.At(x, y);
      pixel[0] = byte(std::lerp(paper.r, fibre.r, rim));
      pixel[1] = byte(std::lerp(paper.g, fibre.g, rim));
      pixel[2] = byte(std::lerp(paper.b, fibre.b, rim));
      pixel[3] = byte(alpha);
    }
  }
  return engine::Texture::FromPicture(edge, {.Name = "torn edge"});
}

// Torn above, and one for all paper.
engine::Handle<engine::Texture> TornEdge() {
  static std::unique_ptr<engine::Texture> made;
  if (!made || !made->StillValid()) made = MakeTornEdge();
  return made.get();
}

}  // namespace

void DrawTornPaper(engine::Gui& gui, const SkinPainter& skin, Rect at, TornSide torn, float alpha) {
  if (!gui.Repainting() || at.width <= 0 || at.height <= 0) return;
  const bool level = torn == TornSide::Above || torn == TornSide::Below;
  const bool back = torn == TornSide::Below || torn == TornSide::Right;
  // Pieces meet on whole pixels; else their seams would show on the picture behind.
  const float unit = std::max(gui.Matrix().Factor(), 0.01f);
  const float side = level ? (back ? at.Bottom() : at.y) : (back ? at.Right() : at.x);
  const float inner = side + (back ? -2 : 2) * Room;
  const Rect inside = gui.ToScreen({inner, inner, 0, 0});
  const float seam = level ? inside.y : inside.x;
  const float deep = 2 * Room + (back ? -1.0f : 1.0f) * (std::round(seam) - seam) / unit;

  const auto faint = gui.Opacity(alpha);
  const Rect body = level ? Rect{at.x, at.y + (back ? 0 : deep), at.width, at.height - deep}
                          : Rect{at.x + (back ? 0 : deep), at.y, at.width - deep, at.height};
  constexpr std::string_view Weave = "interface/ifcommon/bg_tile/com_bg_tile_b";
  if (skin.Picture(Weave))
    skin.DrawTiles(gui, Weave, body, {256, 256});
  else
    gui.Fill(body, ink::Window);

  // The other sides turn the picture about the corner where their edge begins.
  const float turn = level ? (back ? 180.0f : 0.0f) : back ? 90.0f : 270.0f;
  const Vec2 corner{back ? at.Right() : at.x,
                    torn == TornSide::Above || torn == TornSide::Right ? at.y : at.Bottom()};
  const auto turned = gui.Turn(turn, corner);
  const float length = level ? at.width : at.height;
  for (float along = 0; along < length; along += Period) {
    const float wide = std::min<float>(Period, length - along);
    gui.Draw(TornEdge(), {corner.x + along, corner.y, wide, deep},
             {.Uv = {0, 0, wide / Period, 1}});
  }
}

}  // namespace hud
