#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/gui/gui_matrix.h"

namespace engine {

// What is left of the screen inside a clip scope: an upright box, and for turned scopes also lines
// of which one side counts.
struct GuiClip {
  float Left = 0, Top = 0, Right = 0, Bottom = 0;
  std::uint32_t FirstSide = 0, Sides = 0;
};

// The clips of one pass, by number; 0 is the whole screen.
class GuiClips {
 public:
  void Reset(Vec2 screen);
  // The part of clip `outer` that lies in the rectangle.
  std::uint32_t Cut(std::uint32_t outer, const GuiMatrix& matrix, const Rect& to);

  const GuiClip& operator[](std::uint32_t clip) const { return clips_[clip]; }
  // A point p is inside where side.x * p.x + side.y * p.y >= side.z.
  std::span<const Vec3> SidesOf(const GuiClip& clip) const {
    return {sides_.data() + clip.FirstSide, clip.Sides};
  }
  bool Holds(std::uint32_t clip, Vec2 point) const;

 private:
  std::vector<GuiClip> clips_;
  std::vector<Vec3> sides_;
};

}  // namespace engine
