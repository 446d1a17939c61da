#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/text/text_style.h"

namespace engine {

// A part of a text with looks of its own, and perhaps something to tap. Offsets count bytes of the
// UTF-8 text.
struct TextSpan {
  std::uint32_t Begin = 0;
  std::uint32_t End = 0;
  engine::Color Color{1, 1, 1, 1};
  bool OwnColor = false;
  bool Bold = false;
  float SizeFactor = 1;
  std::int64_t Link = 0;  // whatever the caller wants to find again; 0: not tappable
};

// A text shaped and broken into lines, ready to be drawn at any place in any colour. Positions are
// pixels from the upper left corner of the text's own box, y down. The box is as wide as the widest
// line; the lines are aligned to each other in it. Letters lie on whole pixels: drawn at a whole
// place (`Corner`) without scaling they are sharp.
struct TextLayout {
  struct Glyph {
    Rect At;
    Rect Uv;                 // in the atlas page, from its lower left corner
    std::uint16_t Page = 0;  // atlas page, see `TextEngine::Page`
    std::int16_t Span = -1;  // the last span that covers it; -1: none
    bool Colored = false;    // an emoji: the picture brings its colours
  };
  struct Line {
    float Top = 0, Baseline = 0, height = 0, Left = 0, width = 0;
    std::uint32_t Begin = 0, End = 0;  // bytes of the text
  };
  Vec2 Size{0};
  std::vector<Glyph> Glyphs;
  std::vector<Line> Lines;

  // Where the box's upper left corner goes in a rectangle, on whole pixels.
  Vec2 Corner(Rect in, Align align) const;
  // Where the caret stands before the byte `offset`, and the nearest offset to a point. Both step
  // over whole letter clusters.
  Rect CaretAt(std::uint32_t offset) const;
  std::uint32_t OffsetAt(Vec2 point) const;
  // The rectangles that a range covers, one or more a line.
  std::vector<Rect> RangeRects(std::uint32_t begin, std::uint32_t end) const;
  // The link of the text under a point; 0: none.
  std::int64_t LinkAt(Vec2 point, std::span<const TextSpan> spans) const;

  struct Cluster {
    std::uint32_t Begin = 0, End = 0;
    float x = 0, width = 0;
    std::uint32_t Line = 0;
    bool RightToLeft = false;
  };
  std::vector<Cluster> Clusters;  // in the order of the text
};

}  // namespace engine
