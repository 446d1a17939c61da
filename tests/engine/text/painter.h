/*
 * Paints text layouts into a picture in memory, without a graphics device. Painter starts from a
 * filled background; Draw copies each glyph's texels from its letter sheet through TexelAt, tints
 * them and hands them to Blend, which also serves Fill. Later calls lie over earlier ones, so the
 * order of calls decides what is on top.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <string>

#include "engine/graphics/device_picture.h"
#include "engine/graphics/picture.h"
#include "engine/text/text_engine.h"

namespace engine {

// Of a sheet of letters, as red, green, blue and alpha.
inline std::array<std::uint8_t, 4> TexelAt(const DevicePicture& sheet, int x, int fromTop) {
  const auto* bytes = reinterpret_cast<const std::uint8_t*>(sheet.Levels[0].data());
  // Sheets keep their bottom row first, so the row is turned over: with a height of 4, fromTop 0
  // reads row 3.
  const auto place = static_cast<std::size_t>((sheet.height - 1 - fromTop) * sheet.width + x);
  if (sheet.Pixels == DevicePicture::Kind::White) return {255, 255, 255, bytes[place]};
  return {bytes[place * 4], bytes[place * 4 + 1], bytes[place * 4 + 2], bytes[place * 4 + 3]};
}

// Draws layouts into a picture, as the interface does on the screen.
class Painter {
 public:
  Painter(TextEngine& texts, int width, int height, Color background) : texts_(texts) {
    picture_.width = width;
    picture_.height = height;
    picture_.Rows = PictureRows::TopFirst;
    picture_.Rgba.resize(static_cast<std::size_t>(width) * height * 4);
    Fill({0, 0, static_cast<float>(width), static_cast<float>(height)}, background);
  }

  // Edges are cut to whole pixels and the right and lower ones are left out: x from 2.7 to 5.2
  // fills 2, 3 and 4.
  void Fill(Rect at, Color color) {
    for (int y = static_cast<int>(at.y); y < static_cast<int>(at.Bottom()); ++y)
      for (int x = static_cast<int>(at.x); x < static_cast<int>(at.Right()); ++x)
        Blend(x, y, color);
  }

  void Draw(const TextLayout& layout, Vec2 corner, Color color,
            std::span<const TextSpan> spans = {}) {
    for (const TextLayout::Glyph& glyph : layout.Glyphs) {
      const DevicePicture& page = texts_.PagePicture(glyph.Page);
      const int fromX = static_cast<int>(std::lround(glyph.Uv.x * page.width));
      // Uv runs upwards, so its Bottom() is the glyph's upper edge: 0.75 on a page 100 high is row
      // 25 from the top.
      const int fromY = static_cast<int>(std::lround((1 - glyph.Uv.Bottom()) * page.height));
      Color own = color;
      if (!spans.empty() && glyph.Span >= 0 && spans[glyph.Span].OwnColor)
        own = spans[glyph.Span].Color;
      // Coloured glyphs such as emoji keep the sheet's colours and take only the alpha of the
      // call, even within a span that has its own colour.
      if (glyph.Colored) own = {1, 1, 1, color.a};
      for (int y = 0; y < static_cast<int>(glyph.At.height); ++y)
        for (int x = 0; x < static_cast<int>(glyph.At.width); ++x) {
          const auto from = TexelAt(page, fromX + x, fromY + y);
          const Color texel{from[0] / 255.0f, from[1] / 255.0f, from[2] / 255.0f, from[3] / 255.0f};
          Blend(static_cast<int>(corner.x + glyph.At.x) + x,
                static_cast<int>(corner.y + glyph.At.y) + y, own * texel);
        }
    }
  }

  const Picture& Result() const { return picture_; }

 private:
  void Blend(int x, int y, Color color) {
    if (x < 0 || y < 0 || x >= picture_.width || y >= picture_.height) return;
    std::uint8_t* to = picture_.At(x, y);
    const float parts[3] = {color.r, color.g, color.b};
    // Adding 0.5 rounds to the nearest value: 200 towards 0 at alpha 0.25 gives 150.5, stored as
    // 150.
    for (int i = 0; i < 3; ++i)
      to[i] = static_cast<std::uint8_t>(to[i] + (parts[i] * 255 - to[i]) * color.a + 0.5f);
    to[3] = 255;
  }

  TextEngine& texts_;
  Picture picture_;
};

}  // namespace engine
