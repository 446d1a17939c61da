#include "engine/gui/gui_painter.h"

#include <algorithm>

namespace engine {
namespace {

// The screen rectangle of a local one, in a matrix that doesn't turn.
Rect Upright(const GuiMatrix& matrix, const Rect& at) {
  return {matrix.at.x + at.x * matrix.x.x, matrix.at.y + at.y * matrix.y.y, at.width * matrix.x.x,
          at.height * matrix.y.y};
}

// Edges between pixels need no softening.
bool IsWhole(const Rect& screen) {
  const auto whole = [](float value) {
    return value == static_cast<float>(static_cast<int>(value));
  };
  return whole(screen.x) && whole(screen.y) && whole(screen.width) && whole(screen.height);
}

Rect Fitted(const Rect& at, float aspect) {
  const float width = std::min(at.width, at.height * aspect), height = width / aspect;
  return {at.x + (at.width - width) / 2, at.y + (at.height - height) / 2, width, height};
}

// Neither repeated nor stretched beyond its edges.
bool IsPart(const Rect& uv) {
  constexpr float Nearly = 0.0001f;
  return std::min(uv.x, uv.Right()) >= -Nearly && std::max(uv.x, uv.Right()) <= 1 + Nearly &&
         std::min(uv.y, uv.Bottom()) >= -Nearly && std::max(uv.y, uv.Bottom()) <= 1 + Nearly;
}

Rect Within(const Rect& whole, const Rect& part) {
  return {whole.x + part.x * whole.width, whole.y + part.y * whole.height, part.width * whole.width,
          part.height * whole.height};
}

}  // namespace

bool GuiPainter::IsInside(const Rect& screen) const {
  const GuiClip& clip = in_.next.clips[in_.state.clip];
  return clip.sides == 0 && screen.x >= clip.left && screen.y >= clip.top &&
         screen.Right() <= clip.right && screen.Bottom() <= clip.bottom;
}

void GuiPainter::Picture(const Handle<Texture>& texture, Rect at, const PictureLook& look) {
  if (!texture && !look.material) return;
  const std::uint32_t color = PackColor(in_.state.color * look.color);
  if (color >> 24 == 0) return;
  if (look.keepAspect && texture)
    at = Fitted(at, std::fabs(look.uv.width * static_cast<float>(texture->Width()) /
                              (look.uv.height * static_cast<float>(texture->Height()))));
  const Rect* shared =
      texture && !look.material && IsPart(look.uv) ? in_.sheet.Find(texture) : nullptr;
  const Rect whole = shared ? *shared : Rect{0, 0, 1, 1};
  in_.Paint(shared ? in_.sheet.Sheet() : texture, look.material);
  if (look.border.Any() && texture)
    NineParts(*texture, whole, at, look, color);
  else
    Part(at, Within(whole, look.uv), color);
}

void GuiPainter::Part(const Rect& at, const Rect& uv, std::uint32_t color) {
  const GuiMatrix& m = in_.state.matrix;
  if (m.Upright() && in_.state.enabled) {
    const Rect screen = Upright(m, at);
    if (IsInside(screen)) return in_.drawing.AddInside(screen, uv, color);
  }
  in_.drawing.Add({.corner = m.Apply({at.x, at.y}),
                   .across = m.x * at.width,
                   .down = m.y * at.height,
                   .uv = {uv.x, uv.y + uv.height},
                   .uvAcross = {uv.width, 0},
                   .uvDown = {0, -uv.height},
                   .colorAbove = color,
                   .colorBelow = color,
                   .radius = in_.state.enabled ? 0.0f : GuiQuad::Grey},
                  in_.next.clips, in_.state.clip);
}

void GuiPainter::NineParts(const Texture& texture, const Rect& whole, const Rect& at,
                           const PictureLook& look, std::uint32_t color) {
  const Edges& b = look.border;
  const float width = static_cast<float>(texture.Width());
  const float height = static_cast<float>(texture.Height());
  // Borders that don't fit shrink together.
  const float scale = std::min({look.borderScale, at.width / std::max(b.left + b.right, 0.001f),
                                at.height / std::max(b.top + b.bottom, 0.001f)});
  const float x[] = {at.x, at.x + b.left * scale, at.Right() - b.right * scale, at.Right()};
  const float y[] = {at.y, at.y + b.top * scale, at.Bottom() - b.bottom * scale, at.Bottom()};
  const float u[] = {look.uv.x, look.uv.x + b.left / width, look.uv.Right() - b.right / width,
                     look.uv.Right()};
  const float v[] = {look.uv.Bottom(), look.uv.Bottom() - b.top / height,
                     look.uv.y + b.bottom / height, look.uv.y};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      if (part.width > 0 && part.height > 0)
        Part(part,
             Within(whole, {u[column], v[row + 1], u[column + 1] - u[column], v[row] - v[row + 1]}),
             color);
    }
}

void GuiPainter::Box(const Rect& at, const BoxLook& look) {
  const float line = std::min({look.lineWidth, at.width / 2, at.height / 2});
  const bool lined = line > 0 && look.line.a > 0;
  // The fill ends in the middle of the line, so that it doesn't shine through its soft edge.
  const float inset = lined && look.line.a >= 1 ? line / 2 : 0;
  RoundedBox(at.Grown(-inset), std::max(0.0f, look.radius - inset), 0, look.fill,
             look.gradient ? look.fillBelow : look.fill);
  if (lined) RoundedBox(at, look.radius, line, look.line, look.line);
}

void GuiPainter::RoundedBox(const Rect& at, float radius, float line, Color above, Color below) {
  const std::uint32_t colorAbove = PackColor(in_.state.color * above);
  const std::uint32_t colorBelow = above == below ? colorAbove : PackColor(in_.state.color * below);
  if ((colorAbove >> 24 == 0 && colorBelow >> 24 == 0) || at.width <= 0 || at.height <= 0) return;
  const GuiMatrix& m = in_.state.matrix;
  const bool upright = m.Upright();
  const Vec2 unit = upright ? Vec2(m.x.x, m.y.y) : Vec2(glm::length(m.x), glm::length(m.y));
  if (unit.x == 0 || unit.y == 0) return;
  in_.PaintBoxes();
  const float factor = std::min(unit.x, unit.y);
  // A box of no size at all would read as a picture.
  const Vec2 half = glm::max(Vec2(at.width, at.height) * unit * 0.5f, Vec2(0.0625f));
  GuiQuad quad{.uv = -half,
               .uvAcross = {2 * half.x, 0},
               .uvDown = {0, 2 * half.y},
               .colorAbove = colorAbove,
               .colorBelow = colorBelow,
               .half = half,
               .radius = std::min({radius * factor, half.x, half.y}),
               .line = line * factor};
  if (upright) {
    const Rect screen = Upright(m, at);
    if (IsWhole(screen) && IsInside(screen)) return in_.drawing.AddInside(screen, quad);
  }
  // Half a pixel more on each side holds the soft edge.
  const Vec2 soft = 0.5f / unit;
  quad.corner = m.Apply({at.x - soft.x, at.y - soft.y});
  quad.across = m.x * (at.width + 2 * soft.x);
  quad.down = m.y * (at.height + 2 * soft.y);
  quad.uv -= 0.5f;
  quad.uvAcross.x += 1;
  quad.uvDown.y += 1;
  in_.drawing.Add(quad, in_.next.clips, in_.state.clip);
}

void GuiPainter::Background(const Rect& at, const GuiStyle& style, const GuiStyle::Look& look) {
  if (look.background)
    Picture(look.background, at, {.border = style.border});
  else
    Box(at, {.fill = look.fill,
             .fillBelow = look.fillBelow,
             .gradient = look.gradient,
             .line = look.line,
             .lineWidth = style.lineWidth,
             .radius = style.radius});
}

void Gui::Draw(const Handle<Texture>& texture, Rect at, const PictureLook& look) {
  if (Repainting()) GuiPainter(in_).Picture(texture, at, look);
}

void Gui::Fill(Rect at, Color color) {
  Box(at, {.fill = color});
}

void Gui::Box(Rect at, const BoxLook& look) {
  if (Repainting()) GuiPainter(in_).Box(at, look);
}

void Gui::Line(Vec2 from, Vec2 to, float width, Color color) {
  if (!Repainting() || from == to) return;
  const float length = glm::length(to - from);
  const auto turned = Turn(glm::degrees(std::atan2(to.y - from.y, to.x - from.x)), from);
  Box({from.x, from.y - width / 2, length, width}, {.fill = color});
}

}  // namespace engine
