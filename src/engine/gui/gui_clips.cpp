/*
 * Keeps the clips of a pass as numbered entries, each an upright box in screen pixels plus a
 * stretch of `sides_` for turned edges. `Cut` derives a new entry from an outer one and leaves
 * that unchanged, and `Holds` tests a point against both kinds of limit. `Reset` must come first,
 * since it makes the entry 0 that others are cut from.
 */
#include "engine/gui/gui_clips.h"

#include <algorithm>
#include <cmath>

namespace engine {

void GuiClips::Reset(Vec2 screen) {
  clips_.clear();
  sides_.clear();
  clips_.push_back({0, 0, screen.x, screen.y});
}

std::uint32_t GuiClips::Cut(std::uint32_t outer, const GuiMatrix& matrix, const Rect& to) {
  const Vec2 corners[] = {matrix.Apply({to.x, to.y}), matrix.Apply({to.Right(), to.y}),
                          matrix.Apply({to.Right(), to.Bottom()}),
                          matrix.Apply({to.x, to.Bottom()})};
  GuiClip clip = clips_[outer];
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [top, bottom] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  // Whole pixels, so that the soft edges of what fills the rectangle stay.
  clip.Left = std::max(clip.Left, std::floor(left));
  clip.Top = std::max(clip.Top, std::floor(top));
  // Never less than Left: cutting 150 to 180 out of 0 to 100 gives 150 to 150, an empty box that
  // holds no point.
  clip.Right = std::max(clip.Left, std::min(clip.Right, std::ceil(right)));
  clip.Bottom = std::max(clip.Top, std::min(clip.Bottom, std::ceil(bottom)));
  if (!matrix.Upright()) {
    const auto first = static_cast<std::uint32_t>(sides_.size());
    // A clip's sides must lie together, so the outer ones are copied in front of the new four. An
    // upright cut adds none and goes on sharing the outer's.
    for (std::uint32_t i = 0; i < clip.Sides; ++i) sides_.push_back(sides_[clip.FirstSide + i]);
    const bool mirrored = matrix.x.x * matrix.y.y - matrix.x.y * matrix.y.x < 0;
    for (int i = 0; i < 4; ++i) {
      const Vec2 from = corners[i], along = corners[(i + 1) % 4] - from;
      // With y down the corners run clockwise and the inside is to the right of each edge;
      // mirroring turns that round. An edge from (10, 0) along (20, 20) gives inward (-20, 20) and
      // the limit -200; the point (10, 5) reaches -100 and is inside.
      const Vec2 inward = mirrored ? Vec2(along.y, -along.x) : Vec2(-along.y, along.x);
      sides_.push_back({inward.x, inward.y, inward.x * from.x + inward.y * from.y});
    }
    clip.FirstSide = first;
    clip.Sides += 4;
  }
  clips_.push_back(clip);
  return static_cast<std::uint32_t>(clips_.size() - 1);
}

// Right and Bottom are outside, so of two boxes that meet at an edge just one holds a point on it.
bool GuiClips::Holds(std::uint32_t clip, Vec2 point) const {
  const GuiClip& box = clips_[clip];
  if (!(point.x >= box.Left && point.x < box.Right && point.y >= box.Top && point.y < box.Bottom))
    return false;
  return std::ranges::all_of(SidesOf(box), [&](const Vec3& side) {
    return side.x * point.x + side.y * point.y >= side.z;
  });
}

}  // namespace engine
