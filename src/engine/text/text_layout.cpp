#include "engine/text/text_layout.h"

#include <algorithm>
#include <cmath>

namespace engine {

Vec2 TextLayout::Corner(Rect in, Align align) const {
  const int column = static_cast<int>(align) % 3, row = static_cast<int>(align) / 3;
  const auto place = [](float from, float room, int third) {
    return std::floor(from + room * static_cast<float>(third) / 2 + 0.01f);
  };
  return {place(in.x, in.width - size.x, column), place(in.y, in.height - size.y, row)};
}

Rect TextLayout::CaretAt(std::uint32_t offset) const {
  if (lines.empty()) return {};
  std::size_t line = lines.size() - 1;
  while (line > 0 && lines[line].begin > offset) --line;
  float x = lines[line].left;
  for (const Cluster& cluster : clusters) {
    if (cluster.line != line) continue;
    const bool before = offset < cluster.end;
    x = before == cluster.rightToLeft ? cluster.x + cluster.width : cluster.x;
    if (before) break;
  }
  return {std::round(x), lines[line].top, 1, lines[line].height};
}

std::uint32_t TextLayout::OffsetAt(Vec2 point) const {
  if (lines.empty()) return 0;
  std::size_t line = 0;
  while (line + 1 < lines.size() && point.y >= lines[line + 1].top) ++line;
  std::uint32_t nearest = lines[line].begin;
  float distance = std::numeric_limits<float>::max();
  const auto consider = [&](float x, std::uint32_t offset) {
    if (std::abs(point.x - x) >= distance) return;
    distance = std::abs(point.x - x);
    nearest = offset;
  };
  // The end of a wrapped line is the start of the next one, where the caret would jump to.
  const bool wrapped = line + 1 < lines.size() && lines[line + 1].begin == lines[line].end;
  for (const Cluster& cluster : clusters) {
    if (cluster.line != line) continue;
    const float left = cluster.x, right = cluster.x + cluster.width;
    consider(cluster.rightToLeft ? right : left, cluster.begin);
    if (!wrapped || cluster.end < lines[line].end)
      consider(cluster.rightToLeft ? left : right, cluster.end);
  }
  return nearest;
}

std::vector<Rect> TextLayout::RangeRects(std::uint32_t begin, std::uint32_t end) const {
  std::vector<Rect> rects;
  std::uint32_t lastLine = 0;
  for (const Cluster& cluster : clusters) {
    if (cluster.begin < begin || cluster.begin >= end) continue;
    const Line& line = lines[cluster.line];
    constexpr float kTouching = 0.01f;
    if (!rects.empty() && lastLine == cluster.line) {
      Rect& last = rects.back();
      const bool after = std::abs(last.Right() - cluster.x) < kTouching;
      const bool before = std::abs(last.x - cluster.x - cluster.width) < kTouching;
      if (after || before) {
        if (before) last.x = cluster.x;
        last.width += cluster.width;
        continue;
      }
    }
    rects.push_back({cluster.x, line.top, cluster.width, line.height});
    lastLine = cluster.line;
  }
  return rects;
}

std::int64_t TextLayout::LinkAt(Vec2 point, std::span<const TextSpan> spans) const {
  for (const Cluster& cluster : clusters) {
    const Line& line = lines[cluster.line];
    if (!Rect{cluster.x, line.top, cluster.width, line.height}.Contains(point)) continue;
    for (std::size_t i = spans.size(); i-- > 0;)
      if (spans[i].link != 0 && cluster.begin >= spans[i].begin && cluster.begin < spans[i].end)
        return spans[i].link;
  }
  return 0;
}

}  // namespace engine
