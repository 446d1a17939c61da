/*
 * Lays out, measures and draws text under the current matrix, and finds tapped links in it.
 * Layouts are made in real pixels at the scaled size, so letters are set for the size they appear
 * in instead of being stretched. `Set` yields a layout with the matrix that places it. Drawing and
 * hit tests both go through it, which keeps a tap on the letters that are seen. `Letters` then
 * turns the layout into quads, run by run.
 */
#include <algorithm>

#include "engine/gui/gui_painter.h"
#include "engine/text/text_engine.h"

namespace engine {
namespace {

constexpr Color Shadow{0, 0, 0, 0.85f};

// The width for the lines, in pixels: 100 wide with 12 of padding at each side and a factor of 2
// gives 152. At least 1, also where the padding eats up the whole width.
float RoomFor(const Rect& at, const GuiStyle& style, float factor) {
  return std::max(1.0f, (at.width - style.Padding.Left - style.Padding.Right) * factor);
}

}  // namespace

TextStyle GuiPainter::InPixels(const TextStyle& style) const {
  TextStyle set = style;
  if (!set.Font) {
    // With a real bold font in the skin, `Bold` is switched off again, so that letters aren't
    // thickened a second time. Without one the regular font keeps the flag. A style with a font of
    // its own is left as it is.
    const bool drawnBold = set.Bold && in_.Skin.BoldFont;
    set.Font = drawnBold ? in_.Skin.BoldFont : in_.Skin.Font;
    set.Bold = set.Bold && !drawnBold;
  }
  const GuiMatrix& m = in_.State.Matrix;
  if (m.x != Vec2(1, 0) || m.y != Vec2(0, 1)) set.SizeFactor *= m.Factor();
  return set;
}

// `at` is in the units of the current matrix, the layout in pixels. The result only points to the
// layout, which belongs to `Texts`.
GuiPainter::SetText GuiPainter::Set(const Rect& at, std::string_view text, const GuiStyle& style,
                                    std::span<const TextSpan> spans, bool rims) const {
  const GuiMatrix& m = in_.State.Matrix;
  const float factor = m.Factor(), room = RoomFor(at, style, factor);
  const TextLayout& layout = rims ? in_.Texts.LayoutRims(text, InPixels(style.Text), room, spans)
                                  : in_.Texts.Layout(text, InPixels(style.Text), room, spans);
  const Rect inner = style.Padding.Inside(at);
  if (m.Upright()) {
    const Vec2 corner = m.Apply({inner.x, inner.y});
    // An upright text needs no more than a position, as the scale is already in the layout. Its
    // box is worked out on the screen, and alignment happens there.
    const Rect screen{corner.x, corner.y, inner.width * m.x.x, inner.height * m.y.y};
    return {&layout, {.At = layout.Corner(screen, style.Text.Align)}, true};
  }
  // Nothing can be divided by a factor of 0; axes of zero length let the text shrink to a point.
  if (factor == 0) return {&layout, {{0, 0}, {0, 0}, m.At}, false};
  const Vec2 corner =
      layout.Corner({0, 0, inner.width * factor, inner.height * factor}, style.Text.Align);
  // The scale has to come out of the axes because the layout contains it. At a factor of 2, a box
  // of 50 by 10 is aligned as 100 by 20 pixels, and the halved axes only turn it.
  const GuiMatrix place{m.x / factor, m.y / factor, m.Apply({inner.x, inner.y})};
  return {&layout, place * GuiMatrix{.At = corner}, false};
}

void GuiPainter::Text(const Rect& at, std::string_view text, const GuiStyle& style, Color color,
                      std::span<const TextSpan> spans) {
  if (text.empty()) return;
  const std::uint32_t clip = in_.State.Clip;
  // The clip is cut only for styles that ask for it; the old one is put back at the end, so later
  // controls aren't cut by this box.
  if (style.Text.Clip) in_.State.Clip = in_.Next.Clips.Cut(clip, in_.State.Matrix, at);
  const SetText set = Set(at, text, style, spans);
  color = in_.State.Color * color;
  in_.Tell(text, at, PackColor(color), PackColor(color));
  if (style.Effect == GuiStyle::TextEffect::Outline) {
    // Faint letters would drown in a rim as dark as that of full ones.
    const Color rim{0, 0, 0, color.a * color.a};
    // The rim has its own layout and goes first, so the letters lie on top. With an alpha of 0.5
    // the rim has 0.25, with 1 it stays full.
    Letters(Set(at, text, style, spans, true), {0, 0}, rim, {}, true);
  } else if (style.Effect == GuiStyle::TextEffect::Shadow) {
    // A whole number of pixels, at least one: a factor of 1.4 shifts by 1, a factor of 1.6 by 2.
    const float unit = std::max(1.0f, std::round(in_.State.Matrix.Factor()));
    Letters(set, {unit, unit}, Shadow.WithAlpha(Shadow.a * color.a), {}, true);
  }
  Letters(set, {0, 0}, color, spans, false);
  in_.State.Clip = clip;
}

// `plain` paints everything in the one colour, whatever spans or coloured letters say; shadows and
// rims need that.
void GuiPainter::Letters(const SetText& text, Vec2 shift, Color color,
                         std::span<const TextSpan> spans, bool plain) {
  const std::uint32_t own = PackColor(color);
  const GuiMatrix& m = text.Place;
  const Vec2 corner = m.At + shift;
  // Letters may hang over their text's box a little.
  const float hang = text.Layout->Lines.empty() ? 0 : text.Layout->Lines[0].height / 2;
  // Where the text with its overhang lies wholly inside, the letters can skip the clipping of each
  // quad. Turned text always takes the longer way.
  const bool inside =
      text.Sharp &&
      IsInside(Rect{corner.x, corner.y, text.Layout->Size.x, text.Layout->Size.y}.Grown(hang));
  const std::vector<TextLayout::Glyph>& letters = text.Layout->Glyphs;
  const auto colorOf = [&](const TextLayout::Glyph& letter) {
    if (plain) return own;
    // Letters with colours of their own are multiplied by white and take only the transparency.
    if (letter.Colored) return PackColor({1, 1, 1, color.a});
    if (letter.Span < 0 || static_cast<std::size_t>(letter.Span) >= spans.size()) return own;
    const TextSpan& span = spans[static_cast<std::size_t>(letter.Span)];
    return span.OwnColor ? PackColor(in_.State.Color * span.Color) : own;
  };
  // `end` is always at least one past `begin`, so the loop moves on. Pages 0, 0, 1 give a run of
  // two and a run of one; in plain text only the page ends a run.
  for (std::size_t begin = 0, end; begin < letters.size(); begin = end) {
    // As many as share a page and a colour.
    const TextLayout::Glyph& first = letters[begin];
    const std::uint32_t packed = colorOf(first);
    for (end = begin + 1; end < letters.size(); ++end)
      if (letters[end].Page != first.Page ||
          (!plain && (letters[end].Span != first.Span || letters[end].Colored != first.Colored)))
        break;
    in_.PaintLetters(first.Page);
    const std::span same(letters.data() + begin, end - begin);
    if (inside) {
      in_.Drawing.AddInside(same, corner, packed);
      continue;
    }
    // The picture's v runs against the quad's downward axis, so the corner starts at the bottom of
    // the letter's rectangle and `UvDown` is negative.
    for (const TextLayout::Glyph& letter : same)
      in_.Drawing.Add({.Corner = m.Apply({letter.At.x, letter.At.y}) + shift,
                       .Across = m.x * letter.At.width,
                       .Down = m.y * letter.At.height,
                       .Uv = {letter.Uv.x, letter.Uv.Bottom()},
                       .UvAcross = {letter.Uv.width, 0},
                       .UvDown = {0, -letter.Uv.height},
                       .ColorAbove = packed,
                       .ColorBelow = packed,
                       .Line = GuiQuad::Letter},
                      in_.Next.Clips, in_.State.Clip);
  }
}

void Gui::Text(Rect at, std::string_view text, const GuiStyle& style,
               std::span<const TextSpan> spans) {
  if (!Repainting()) return;
  const GuiStyle::Look& look =
      !in_.State.Enabled && style.Disabled ? *style.Disabled : style.Normal;
  GuiPainter(in_).Text(at, text, style, look.Text, spans);
}

Vec2 Gui::MeasureText(std::string_view text, const GuiStyle& style, float maxWidth,
                      std::span<const TextSpan> spans) const {
  // Measured in pixels, then taken back to the caller's units: at a factor of 2, a `maxWidth` of
  // 100 is laid out in 200, and a result of 180 is returned as 90. Padding is not part of it.
  const float factor = in_.State.Matrix.Factor();
  if (factor == 0) return {0, 0};
  const TextStyle pixels = GuiPainter(in_).InPixels(style.Text);
  return in_.Texts.Layout(text, pixels, maxWidth * factor, spans).Size / factor;
}

// Whoever gives a text the room that he has measured for it gives a little less, by rounding.
std::string_view Gui::ShortenText(std::string_view text, const GuiStyle& style, float width) const {
  constexpr float Rounding = 0.01f;  // pixels
  return in_.Texts.Shorten(text, GuiPainter(in_).InPixels(style.Text),
                           width * in_.State.Matrix.Factor() + Rounding);
}

std::int64_t Gui::TappedLink(GuiId id, Rect at, std::string_view text, const GuiStyle& style,
                             std::span<const TextSpan> spans) {
  const std::uint64_t key = in_.KeyOf(id);
  if (!in_.Hears(key, at, GuiRecordKind::Tap)) return 0;
  // Copied first, as the kind and the point are still needed after `Use()`.
  const GuiEvent event = in_.Event;
  Use();
  if (event.Kind != GuiEventKind::Release || event.Cancelled) return 0;
  // Must get the same rectangle, style and spans as the drawing, or links are found beside their
  // letters.
  const GuiPainter::SetText set = GuiPainter(in_).Set(at, text, style, spans);
  const std::int64_t link = set.Layout->LinkAt(set.Inside(event.Point), spans);
  // The finger must have gone down on the same one.
  const GuiFinger* finger = in_.FingerOf(event);
  // Pressing on link 7 and letting go on link 9 gives 0, as does a finger that isn't known.
  return finger && set.Layout->LinkAt(set.Inside(finger->PressedAt), spans) == link ? link : 0;
}

}  // namespace engine
