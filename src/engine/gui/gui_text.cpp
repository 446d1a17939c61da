#include <algorithm>

#include "engine/gui/gui_painter.h"
#include "engine/text/text_engine.h"

namespace engine {
namespace {

constexpr Color kOutline{0, 0, 0, 0.85f};
constexpr Vec2 kAround[] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};

float RoomFor(const Rect& at, const GuiStyle& style, float factor) {
  return std::max(1.0f, (at.width - style.padding.left - style.padding.right) * factor);
}

}  // namespace

TextStyle GuiPainter::InPixels(const TextStyle& style) const {
  TextStyle set = style;
  if (!set.font) {
    const bool drawnBold = set.bold && in_.skin.boldFont;
    set.font = drawnBold ? in_.skin.boldFont : in_.skin.font;
    set.bold = set.bold && !drawnBold;
  }
  const GuiMatrix& m = in_.state.matrix;
  if (m.x != Vec2(1, 0) || m.y != Vec2(0, 1)) set.sizeFactor *= m.Factor();
  return set;
}

GuiPainter::SetText GuiPainter::Set(const Rect& at, std::string_view text, const GuiStyle& style,
                                    std::span<const TextSpan> spans) const {
  const GuiMatrix& m = in_.state.matrix;
  const float factor = m.Factor();
  const TextLayout& layout =
      in_.texts.Layout(text, InPixels(style.text), RoomFor(at, style, factor), spans);
  const Rect inner = style.padding.Inside(at);
  if (m.Upright()) {
    const Vec2 corner = m.Apply({inner.x, inner.y});
    const Rect screen{corner.x, corner.y, inner.width * m.x.x, inner.height * m.y.y};
    return {&layout, {.at = layout.Corner(screen, style.text.align)}, true};
  }
  if (factor == 0) return {&layout, {{0, 0}, {0, 0}, m.at}, false};
  const Vec2 corner =
      layout.Corner({0, 0, inner.width * factor, inner.height * factor}, style.text.align);
  const GuiMatrix place{m.x / factor, m.y / factor, m.Apply({inner.x, inner.y})};
  return {&layout, place * GuiMatrix{.at = corner}, false};
}

void GuiPainter::Text(const Rect& at, std::string_view text, const GuiStyle& style, Color color,
                      std::span<const TextSpan> spans) {
  if (text.empty()) return;
  const std::uint32_t clip = in_.state.clip;
  if (style.text.clip) in_.state.clip = in_.next.clips.Cut(clip, in_.state.matrix, at);
  const SetText set = Set(at, text, style, spans);
  color = in_.state.color * color;
  if (style.effect == GuiStyle::TextEffect::Outline) {
    for (const Vec2& shift : kAround)
      Letters(set, shift, kOutline.WithAlpha(kOutline.a * color.a), {}, true);
  } else if (style.effect == GuiStyle::TextEffect::Shadow) {
    const float unit = std::max(1.0f, std::round(in_.state.matrix.Factor()));
    Letters(set, {unit, unit}, kOutline.WithAlpha(kOutline.a * color.a), {}, true);
  }
  Letters(set, {0, 0}, color, spans, false);
  in_.state.clip = clip;
}

void GuiPainter::Letters(const SetText& text, Vec2 shift, Color color,
                         std::span<const TextSpan> spans, bool plain) {
  const std::uint32_t own = PackColor(color);
  const GuiMatrix& m = text.place;
  const Vec2 corner = m.at + shift;
  // Letters may hang over their text's box a little.
  const float hang = text.layout->lines.empty() ? 0 : text.layout->lines[0].height / 2;
  const bool inside =
      text.sharp &&
      IsInside(Rect{corner.x, corner.y, text.layout->size.x, text.layout->size.y}.Grown(hang));
  const std::vector<TextLayout::Glyph>& letters = text.layout->glyphs;
  const auto colorOf = [&](const TextLayout::Glyph& letter) {
    if (plain) return own;
    if (letter.colored) return PackColor({1, 1, 1, color.a});
    if (letter.span < 0 || static_cast<std::size_t>(letter.span) >= spans.size()) return own;
    const TextSpan& span = spans[static_cast<std::size_t>(letter.span)];
    return span.ownColor ? PackColor(in_.state.color * span.color) : own;
  };
  for (std::size_t begin = 0, end; begin < letters.size(); begin = end) {
    // As many as share a page and a colour.
    const TextLayout::Glyph& first = letters[begin];
    const std::uint32_t packed = colorOf(first);
    for (end = begin + 1; end < letters.size(); ++end)
      if (letters[end].page != first.page ||
          (!plain && (letters[end].span != first.span || letters[end].colored != first.colored)))
        break;
    in_.PaintLetters(first.page);
    const std::span same(letters.data() + begin, end - begin);
    if (inside) {
      in_.drawing.AddInside(same, corner, packed);
      continue;
    }
    for (const TextLayout::Glyph& letter : same)
      in_.drawing.Add({.corner = m.Apply({letter.at.x, letter.at.y}) + shift,
                       .across = m.x * letter.at.width,
                       .down = m.y * letter.at.height,
                       .uv = {letter.uv.x, letter.uv.Bottom()},
                       .uvAcross = {letter.uv.width, 0},
                       .uvDown = {0, -letter.uv.height},
                       .colorAbove = packed,
                       .colorBelow = packed},
                      in_.next.clips, in_.state.clip);
  }
}

void Gui::Text(Rect at, std::string_view text, const GuiStyle& style,
               std::span<const TextSpan> spans) {
  if (!Repainting()) return;
  const GuiStyle::Look& look =
      !in_.state.enabled && style.disabled ? *style.disabled : style.normal;
  GuiPainter(in_).Text(at, text, style, look.text, spans);
}

Vec2 Gui::MeasureText(std::string_view text, const GuiStyle& style, float maxWidth) const {
  const float factor = in_.state.matrix.Factor();
  if (factor == 0) return {0, 0};
  return in_.texts.Measure(text, GuiPainter(in_).InPixels(style.text), maxWidth * factor) / factor;
}

std::string_view Gui::ShortenText(std::string_view text, const GuiStyle& style, float width) const {
  return in_.texts.Shorten(text, GuiPainter(in_).InPixels(style.text),
                           width * in_.state.matrix.Factor());
}

std::int64_t Gui::TappedLink(GuiId id, Rect at, std::string_view text, const GuiStyle& style,
                             std::span<const TextSpan> spans) {
  const std::uint64_t key = in_.KeyOf(id);
  if (!in_.Hears(key, at, GuiRecord::Kind::Tap)) return 0;
  const GuiEvent event = in_.event;
  Use();
  if (event.kind != GuiEventKind::Release || event.cancelled) return 0;
  const GuiPainter::SetText set = GuiPainter(in_).Set(at, text, style, spans);
  const std::int64_t link = set.layout->LinkAt(set.Inside(event.point), spans);
  // The finger must have gone down on the same one.
  const GuiFinger* finger = in_.FingerOf(event);
  return finger && set.layout->LinkAt(set.Inside(finger->pressedAt), spans) == link ? link : 0;
}

}  // namespace engine
