/*
 * Turns pictures, rounded boxes and lines into quads of the draw list, taking matrix, colour, clip
 * and enabled state from `in_.State`. `Picture` ends in `Part`, called once or up to nine times
 * for bordered pictures; `Box` ends in `RoundedBox`, for the fill and then the line. `Paint` or
 * `PaintBoxes` comes before the quads that depend on it. A rectangle that is upright and wholly
 * inside an unturned clip can take the short way through `AddInside`; the rest go through `Add`
 * with a corner, two edge vectors and the clip.
 */
#include "engine/gui/gui_painter.h"

#include <algorithm>

namespace engine {
namespace {

// The screen rectangle of a local one, in a matrix that doesn't turn.
Rect Upright(const GuiMatrix& matrix, const Rect& at) {
  return {matrix.At.x + at.x * matrix.x.x, matrix.At.y + at.y * matrix.y.y, at.width * matrix.x.x,
          at.height * matrix.y.y};
}

// Edges between pixels need no softening.
bool IsWhole(const Rect& screen) {
  const auto whole = [](float value) {
    return value == static_cast<float>(static_cast<int>(value));
  };
  return whole(screen.x) && whole(screen.y) && whole(screen.width) && whole(screen.height);
}

// The largest rectangle of this aspect inside `at`, centred. For 200 by 100 and aspect 1 the width
// is min(200, 100) = 100 and the height 100, so x moves by 50.
Rect Fitted(const Rect& at, float aspect) {
  const float width = std::min(at.width, at.height * aspect), height = width / aspect;
  return {at.x + (at.width - width) / 2, at.y + (at.height - height) / 2, width, height};
}

// Neither repeated nor stretched beyond its edges.
bool IsPart(const Rect& uv) {
  // Smallest and greatest are taken because a mirrored picture has a negative width or height; the
  // tolerance absorbs rounding.
  constexpr float Nearly = 0.0001f;
  return std::min(uv.x, uv.Right()) >= -Nearly && std::max(uv.x, uv.Right()) <= 1 + Nearly &&
         std::min(uv.y, uv.Bottom()) >= -Nearly && std::max(uv.y, uv.Bottom()) <= 1 + Nearly;
}

Rect Within(const Rect& whole, const Rect& part) {
  return {whole.x + part.x * whole.width, whole.y + part.y * whole.height, part.width * whole.width,
          part.height * whole.height};
}

}  // namespace

// A clip with `Sides` other than 0 answers false even if the rectangle may lie inside; the quad
// then goes through `Add`, which gets the clip. Touching an edge still counts as inside.
bool GuiPainter::IsInside(const Rect& screen) const {
  const GuiClip& clip = in_.Next.Clips[in_.State.Clip];
  return clip.Sides == 0 && screen.x >= clip.Left && screen.y >= clip.Top &&
         screen.Right() <= clip.Right && screen.Bottom() <= clip.Bottom;
}

void GuiPainter::Picture(const Handle<Texture>& texture, Rect at, const PictureLook& look) {
  if (!texture && !look.Material) return;
  const std::uint32_t color = PackColor(in_.State.Color * look.Color);
  // Alpha is the top byte of the packed colour, so this leaves out what has faded away entirely.
  if (color >> 24 == 0) return;
  if (look.KeepAspect && texture)
    at = Fitted(at, std::fabs(look.Uv.width * static_cast<float>(texture->Width()) /
                              (look.Uv.height * static_cast<float>(texture->Height()))));
  in_.Tell(texture ? std::string_view(texture->Name()) : std::string_view(), at, color, color);
  // A picture that repeats would show its neighbours on the sheet, and a material gets the
  // picture's own texture, so both stay off the sheet.
  const Rect* shared =
      texture && !look.Material && IsPart(look.Uv) ? in_.Sheet.Find(texture) : nullptr;
  const Rect whole = shared ? *shared : Rect{0, 0, 1, 1};
  in_.Paint(shared ? in_.Sheet.Sheet() : texture, look.Material);
  if (look.Border.Any() && texture)
    NineParts(*texture, whole, at, look, color);
  else
    Part(at, Within(whole, look.Uv), color);
}

void GuiPainter::Part(const Rect& at, const Rect& uv, std::uint32_t color) {
  const GuiMatrix& m = in_.State.Matrix;
  // The short way passes no `Radius`, and a disabled picture needs it to carry the grey mark.
  if (m.Upright() && in_.State.Enabled) {
    const Rect screen = Upright(m, at);
    if (IsInside(screen)) return in_.Drawing.AddInside(screen, uv, color);
  }
  // Screen y runs down but v runs up, so the upper left corner gets the greater v and `UvDown` is
  // negative.
  in_.Drawing.Add({.Corner = m.Apply({at.x, at.y}),
                   .Across = m.x * at.width,
                   .Down = m.y * at.height,
                   .Uv = {uv.x, uv.y + uv.height},
                   .UvAcross = {uv.width, 0},
                   .UvDown = {0, -uv.height},
                   .ColorAbove = color,
                   .ColorBelow = color,
                   .Radius = in_.State.Enabled ? 0.0f : GuiQuad::Grey},
                  in_.Next.Clips, in_.State.Clip);
}

void GuiPainter::NineParts(const Texture& texture, const Rect& whole, const Rect& at,
                           const PictureLook& look, std::uint32_t color) {
  const Edges& b = look.Border;
  const float width = static_cast<float>(texture.Width());
  const float height = static_cast<float>(texture.Height());
  // Borders that don't fit shrink together.
  const float scale = std::min({look.BorderScale, at.width / std::max(b.Left + b.Right, 0.001f),
                                at.height / std::max(b.Top + b.Bottom, 0.001f)});
  // Four lines each way bound the nine parts. At `BorderScale` 1, borders of 20 and 20 on a width
  // of 20 get the scale 20 / 40 = 0.5 and take 10 each, leaving no middle. The 0.001 above keeps
  // absent borders from dividing by zero.
  const float x[] = {at.x, at.x + b.Left * scale, at.Right() - b.Right * scale, at.Right()};
  const float y[] = {at.y, at.y + b.Top * scale, at.Bottom() - b.Bottom * scale, at.Bottom()};
  // Borders are divided by the texture's size without `scale`: a shrunken border still shows all
  // of its pixels.
  const float u[] = {look.Uv.x, look.Uv.x + b.Left / width, look.Uv.Right() - b.Right / width,
                     look.Uv.Right()};
  // From the top of the picture down, hence from the greater v to the smaller, to match the rows
  // of `y`.
  const float v[] = {look.Uv.Bottom(), look.Uv.Bottom() - b.Top / height,
                     look.Uv.y + b.Bottom / height, look.Uv.y};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
      // Absent borders and a middle that was squeezed out give empty parts.
      if (part.width > 0 && part.height > 0)
        Part(part,
             Within(whole, {u[column], v[row + 1], u[column + 1] - u[column], v[row] - v[row + 1]}),
             color);
    }
}

void GuiPainter::Box(const Rect& at, const BoxLook& look) {
  // A line wider than half the shorter side would meet itself, so it stops there and fills the
  // box.
  const float line = std::min({look.LineWidth, at.width / 2, at.height / 2});
  const bool lined = line > 0 && look.Line.a > 0;
  // The fill ends in the middle of the line, so that it doesn't shine through its soft edge.
  const float inset = lined && look.Line.a >= 1 ? line / 2 : 0;
  // The fill comes first and the line lies over it. The radius shrinks with the inset to keep both
  // curves concentric: an opaque line of 4 on radius 10 gives a fill inset by 2 with radius 8.
  RoundedBox(at.Grown(-inset), std::max(0.0f, look.Radius - inset), 0, look.Fill,
             look.Gradient ? look.FillBelow : look.Fill);
  if (lined) RoundedBox(at, look.Radius, line, look.Line, look.Line);
}

void GuiPainter::RoundedBox(const Rect& at, float radius, float line, Color above, Color below) {
  const std::uint32_t colorAbove = PackColor(in_.State.Color * above);
  const std::uint32_t colorBelow = above == below ? colorAbove : PackColor(in_.State.Color * below);
  if ((colorAbove >> 24 == 0 && colorBelow >> 24 == 0) || at.width <= 0 || at.height <= 0) return;
  in_.Tell({}, at, colorAbove, colorBelow);
  const GuiMatrix& m = in_.State.Matrix;
  const bool upright = m.Upright();
  // Pixels per unit along each axis; a turned matrix needs the lengths of its axes.
  const Vec2 unit = upright ? Vec2(m.x.x, m.y.y) : Vec2(glm::length(m.x), glm::length(m.y));
  // A flattened axis shows nothing, and `0.5f / unit` below would divide by zero.
  if (unit.x == 0 || unit.y == 0) return;
  in_.PaintBoxes();
  const float factor = std::min(unit.x, unit.y);
  // A box of no size at all would read as a picture.
  const Vec2 half = glm::max(Vec2(at.width, at.height) * unit * 0.5f, Vec2(0.0625f));
  // `Uv` holds no texture place here but the way from the box's middle in pixels, from -half to
  // half, which the shader measures against `Half`, `Radius` and `Line`.
  GuiQuad quad{.Uv = -half,
               .UvAcross = {2 * half.x, 0},
               .UvDown = {0, 2 * half.y},
               .ColorAbove = colorAbove,
               .ColorBelow = colorBelow,
               .Half = half,
               .Radius = std::min({radius * factor, half.x, half.y}),
               .Line = line * factor};
  if (upright) {
    const Rect screen = Upright(m, at);
    if (IsWhole(screen) && IsInside(screen)) return in_.Drawing.AddInside(screen, quad);
  }
  // Half a pixel more on each side holds the soft edge.
  const Vec2 soft = 0.5f / unit;
  quad.Corner = m.Apply({at.x - soft.x, at.y - soft.y});
  quad.Across = m.x * (at.width + 2 * soft.x);
  quad.Down = m.y * (at.height + 2 * soft.y);
  quad.Uv -= 0.5f;
  quad.UvAcross.x += 1;
  quad.UvDown.y += 1;
  in_.Drawing.Add(quad, in_.Next.Clips, in_.State.Clip);
}

void GuiPainter::Background(const Rect& at, const GuiStyle& style, const GuiStyle::Look& look) {
  if (look.Background)
    Picture(look.Background, at, {.Border = style.Border});
  else
    Box(at, {.Fill = look.Fill,
             .FillBelow = look.FillBelow,
             .Gradient = look.Gradient,
             .Line = look.Line,
             .LineWidth = style.LineWidth,
             .Radius = style.Radius});
}

void Gui::Draw(const Handle<Texture>& texture, Rect at, const PictureLook& look) {
  if (Repainting()) GuiPainter(in_).Picture(texture, at, look);
}

void Gui::Fill(Rect at, Color color) {
  Box(at, {.Fill = color});
}

void Gui::Box(Rect at, const BoxLook& look) {
  if (Repainting()) GuiPainter(in_).Box(at, look);
}

void Gui::Line(Vec2 from, Vec2 to, float width, Color color) {
  if (!Repainting() || from == to) return;
  const float length = glm::length(to - from);
  const Vec2 along = (to - from) / length;
  const GuiMatrix before = in_.State.Matrix;
  // Puts the x axis along the line and the origin at `from`, so that a plain box centred on y = 0
  // becomes the line at any angle. The matrix is shared state and has to be put back afterwards.
  in_.State.Matrix = before * GuiMatrix{along, {-along.y, along.x}, from};
  Box({0, -width / 2, length, width}, {.Fill = color});
  in_.State.Matrix = before;
}

}  // namespace engine
