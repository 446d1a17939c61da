/*
 * Finds the place of a finished layout in a rectangle and translates between byte offsets, points
 * and rectangles for carets, selections and links. It only reads: lines are found by their top or
 * first byte, then clusters are walked in the order of the text, which is not the order from left
 * to right where directions mix.
 */
#include "engine/text/text_layout.h"

#include <algorithm>
#include <cmath>

namespace engine {

Vec2 TextLayout::Corner(Rect in, Align align) const {
  const int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
  // Gives none, half or all of the room for 0, 1 and 2. The small addition keeps a place like
  // 9.999 from falling to 9.
  const auto place = [](float from, float room, int third) {
    return std::floor(from + room * static_cast<float>(third) / 2 + 0.01f);
  };
  return {place(in.x, in.width - Size.x, column), place(in.y, in.height - Size.y, row)};
}

Rect TextLayout::CaretAt(std::uint32_t offset) const {
  if (Lines.empty()) return {};
  std::size_t line = Lines.size() - 1;
  while (line > 0 && Lines[line].Begin > offset) --line;
  float x = Lines[line].Left;
  for (const Cluster& cluster : Clusters) {
    if (cluster.Line != line) continue;
    const bool before = offset < cluster.End;
    // Before a cluster means its left edge, or its right one in right to left text; after it, the
    // other way round. An offset inside a cluster counts as before it.
    x = before == cluster.RightToLeft ? cluster.x + cluster.width : cluster.x;
    if (before) break;
  }
  return {std::round(x), Lines[line].Top, 1, Lines[line].height};
}

std::uint32_t TextLayout::OffsetAt(Vec2 point) const {
  if (Lines.empty()) return 0;
  std::size_t line = 0;
  while (line + 1 < Lines.size() && point.y >= Lines[line + 1].Top) ++line;
  std::uint32_t nearest = Lines[line].Begin;
  float distance = std::numeric_limits<float>::max();
  const auto consider = [&](float x, std::uint32_t offset) {
    if (std::abs(point.x - x) >= distance) return;
    distance = std::abs(point.x - x);
    nearest = offset;
  };
  // The end of a wrapped line is the start of the next one, where the caret would jump to.
  const bool wrapped = line + 1 < Lines.size() && Lines[line + 1].Begin == Lines[line].End;
  for (const Cluster& cluster : Clusters) {
    if (cluster.Line != line) continue;
    const float left = cluster.x, right = cluster.x + cluster.width;
    consider(cluster.RightToLeft ? right : left, cluster.Begin);
    if (!wrapped || cluster.End < Lines[line].End)
      consider(cluster.RightToLeft ? left : right, cluster.End);
  }
  return nearest;
}

std::vector<Rect> TextLayout::RangeRects(std::uint32_t begin, std::uint32_t end) const {
  std::vector<Rect> rects;
  std::uint32_t lastLine = 0;
  for (const Cluster& cluster : Clusters) {
    if (cluster.Begin < begin || cluster.Begin >= end) continue;
    const Line& line = Lines[cluster.Line];
    constexpr float Touching = 0.01f;
    if (!rects.empty() && lastLine == cluster.Line) {
      Rect& last = rects.back();
      // The next cluster of the text joins on the right in left to right text and on the left
      // otherwise; where it touches neither side, a new rectangle starts.
      const bool after = std::abs(last.Right() - cluster.x) < Touching;
      const bool before = std::abs(last.x - cluster.x - cluster.width) < Touching;
      if (after || before) {
        if (before) last.x = cluster.x;
        last.width += cluster.width;
        continue;
      }
    }
    rects.push_back({cluster.x, line.Top, cluster.width, line.height});
    lastLine = cluster.Line;
  }
  return rects;
}

std::int64_t TextLayout::LinkAt(Vec2 point, std::span<const TextSpan> spans) const {
  for (const Cluster& cluster : Clusters) {
    const Line& line = Lines[cluster.Line];
    if (!Rect{cluster.x, line.Top, cluster.width, line.height}.Contains(point)) continue;
    // Later spans win over earlier ones, but one without a link leaves the link below it within
    // reach. `spans` must be those the text was laid out with.
    for (std::size_t i = spans.size(); i-- > 0;)
      if (spans[i].Link != 0 && cluster.Begin >= spans[i].Begin && cluster.Begin < spans[i].End)
        return spans[i].Link;
  }
  return 0;
}

}  // namespace engine
