/*
 * Turns a `TextLook` into the engine's style and draws labels with it. `DrawText` shrinks a line
 * down to its least size, shortens what still doesn't fit, and mirrors wrapped paragraphs in
 * scripts read from the right. `DrawPair` builds on it for a label with a value. Measuring and
 * drawing both go through `StyleOf`, so their widths agree.
 */
#include "hud/kit/texts.h"

#include <algorithm>

namespace hud {

namespace {

// Whether its first letter belongs to a script that is read from right to left.
bool ReadsFromRight(std::string_view text) {
  // Works on UTF-8 bytes and looks one ahead, so the last byte isn't tested by itself.
  for (std::size_t i = 0; i + 1 < text.size(); ++i) {
    const auto letter = static_cast<unsigned char>(text[i]);
    const auto next = static_cast<unsigned char>(text[i + 1]);
    if ((letter | 0x20) >= 'a' && (letter | 0x20) <= 'z') return false;
    // Skips digits, signs and other bytes that decide nothing: in "12 שלום" the first byte that
    // counts is 0xD7.
    if (letter < 0xC3) continue;
    // Lead bytes 0xD6 to 0xDF cover Hebrew and Arabic; 0xE0 with a next byte below 0xA4 covers the
    // blocks up to U+08FF.
    return (letter >= 0xD6 && letter <= 0xDF) || (letter == 0xE0 && next < 0xA4);
  }
  return false;
}

engine::Align Mirrored(engine::Align at) {
  switch (at) {
    case engine::Align::UpperLeft:
      return engine::Align::UpperRight;
    case engine::Align::MiddleLeft:
      return engine::Align::MiddleRight;
    case engine::Align::LowerLeft:
      return engine::Align::LowerRight;
    // Centred and right-hand text stays where it is.
    default:
      return at;
  }
}

}  // namespace

engine::GuiStyle StyleOf(const TextLook& look) {
  engine::GuiStyle style;
  style.Text = {.Size = look.Size, .Bold = look.Bold, .Wrap = look.Wrap, .Align = look.At};
  style.Effect = look.Effect;
  style.Normal.Text = look.Ink;
  return style;
}

void DrawText(engine::Gui& gui, engine::Rect at, std::string_view text, const TextLook& look,
              std::span<const engine::TextSpan> spans) {
  if (!gui.Repainting() || text.empty()) return;
  engine::GuiStyle style = StyleOf(look);
  bool fits = false;
  if (look.LeastSize > 0 && look.LeastSize < look.Size) {
    const float width = gui.MeasureText(text, style).x;
    fits = width <= at.width;
    if (!fits) {
      // Size 20 with a width of 250 in 200 units becomes 15.68, a little under the exact share.
      style.Text.Size = std::max(look.LeastSize, look.Size * at.width / width * 0.98f);
      // Letters are whole pixels high: they may not have shrunk as far as that.
      while (style.Text.Size > look.LeastSize && gui.MeasureText(text, style).x > at.width)
        style.Text.Size = std::max(look.LeastSize, style.Text.Size - 0.5f);
    }
  }
  // Paragraphs are ragged where their lines end.
  if (look.Wrap && ReadsFromRight(text)) style.Text.Align = Mirrored(look.At);
  // `spans` apply to wrapped text only. After shrinking `fits` is still false, so `ShortenText`
  // gets the line in case even the least size is too wide.
  if (look.Wrap)
    gui.Text(at, text, style, spans);
  else
    gui.Text(at, fits ? text : gui.ShortenText(text, style, at.width), style);
}

void DrawPair(engine::Gui& gui, engine::Rect at, std::string_view label, std::string_view value,
              engine::Color ink) {
  constexpr float Gap = 6;
  const TextLook number{
      .Size = text_size::Note, .Ink = ink, .At = engine::Align::MiddleRight, .Bold = true};
  DrawText(gui, at, value, number);
  // The value is placed first and the label gets the rest: beside a value 50 wide in a row of 200
  // it has 144.
  at.width -= gui.MeasureText(value, StyleOf(number)).x + Gap;
  DrawText(gui, at, label, {.Size = text_size::Note, .Ink = ink::Second});
}

}  // namespace hud
