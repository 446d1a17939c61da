#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui_clips.h"
#include "engine/text/text_layout.h"

namespace engine {

class Material;

// One corner of a quad as the device gets it. Lengths are whole parts of a pixel, see
// `GuiDrawList::PartsOfPixel`.
struct GuiVertex {
  std::uint32_t Place;  // 16 bits each: x, then y
  float u, v;           // in the texture; of a box: pixels from its middle
  std::uint32_t Color;  // red lowest
  std::uint64_t Box;    // 16 bits each: half width, half height, radius, line; no size: a picture
};

// A parallelogram with a picture or a rounded box in it, in screen pixels.
struct GuiQuad {
  static constexpr float Grey = 1;    // as the radius of a picture: without its colours
  static constexpr float Letter = 1;  // as its line: from the page of letters

  Vec2 Corner, Across, Down;
  Vec2 Uv, UvAcross, UvDown;
  std::uint32_t ColorAbove = 0, ColorBelow = 0;
  Vec2 Half{0};  // of a box
  float Radius = 0, Line = 0;
};

// What a repaint draws: quads in the order of drawing, in runs of one depth, sheet and material.
// Clipping happens here, so that it never breaks a run.
class GuiDrawList {
 public:
  struct Run {
    std::int32_t Depth = 0;
    std::uint32_t First = 0, Count = 0;  // quads
    Handle<engine::Texture> Texture;
    std::int32_t Page = -1;                   // of letters; with neither: boxes only
    Handle<const engine::Material> Material;  // none: the interface's own shader
  };

  void Reset(Vec2 screen);
  // What follows is drawn at this depth, from this texture or page of letters. Boxes go with any.
  void Use(std::int32_t depth, const Handle<Texture>& texture, const Material* material = nullptr);
  void UsePage(std::int32_t depth, std::int32_t page);
  void UseAny(std::int32_t depth);
  void Add(const GuiQuad& quad, const GuiClips& clips, std::uint32_t clip);
  // For upright pictures that are known to lie inside their clip.
  void AddInside(const Rect& at, const Rect& uv, std::uint32_t color) {
    Write(Grow(1), at, {uv.x, uv.y + uv.height}, {uv.x + uv.width, uv.y}, color, color, 0);
  }
  // The same for a box, of which only the looks count.
  void AddInside(const Rect& at, const GuiQuad& box) {
    Write(Grow(1), at, -box.Half, box.Half, box.ColorAbove, box.ColorBelow, BoxOf(box));
  }
  // The same for letters of one page.
  void AddInside(std::span<const TextLayout::Glyph> letters, Vec2 corner, std::uint32_t color) {
    GuiVertex* v = Grow(static_cast<std::uint32_t>(letters.size()));
    const std::uint64_t box = BoxOf({.Line = GuiQuad::Letter});
    for (const TextLayout::Glyph& letter : letters) {
      const Rect& uv = letter.Uv;
      Write(v, {corner.x + letter.At.x, corner.y + letter.At.y, letter.At.width, letter.At.height},
            {uv.x, uv.y + uv.height}, {uv.x + uv.width, uv.y}, color, color, box);
      v += 4;
    }
  }

  // For a call that has to be made again.
  struct Mark {
    std::uint32_t Quads;
    std::size_t Runs;
    std::uint32_t LastCount;
  };
  Mark Here() const { return {quads_, runs_.size(), runs_.empty() ? 0 : runs_.back().Count}; }
  void BackTo(const Mark& mark);

  // Farthest first, without pictures that have gone since. Ends the list.
  const std::vector<Run>& Sorted();
  const GuiVertex* Vertices() const { return vertices_.data(); }
  std::uint32_t Quads() const { return quads_; }
  float PartsOfPixel() const { return parts_; }

 private:
  std::uint32_t Part(float pixels) const {
    return static_cast<std::uint32_t>(static_cast<std::int32_t>(pixels * parts_ + 0.5f));
  }
  std::uint32_t Place(Vec2 point) const { return Part(point.x) | Part(point.y) << 16; }
  std::uint64_t BoxOf(const GuiQuad& quad) const {
    return Place(quad.Half) | std::uint64_t{Place({quad.Radius, quad.Line})} << 32;
  }
  void Write(GuiVertex* v, const Rect& at, Vec2 uv, Vec2 uvEnd, std::uint32_t above,
             std::uint32_t below, std::uint64_t box) const {
    const std::uint32_t left = Part(at.x), top = Part(at.y) << 16;
    const std::uint32_t right = Part(at.x + at.width), bottom = Part(at.y + at.height) << 16;
    v[0] = {left | top, uv.x, uv.y, above, box};
    v[1] = {right | top, uvEnd.x, uv.y, above, box};
    v[2] = {right | bottom, uvEnd.x, uvEnd.y, below, box};
    v[3] = {left | bottom, uv.x, uvEnd.y, below, box};
  }
  GuiVertex* Grow(std::uint32_t count) {
    if ((quads_ + count) * 4 > vertices_.size())
      vertices_.resize(vertices_.size() * 2 + count * 4 + 4096);
    GuiVertex* first = &vertices_[quads_ * 4];
    quads_ += count;
    runs_.back().Count += count;
    return first;
  }
  // The last run, when it may go on at this depth without a material.
  Run* Open(std::int32_t depth);
  void AddCut(const GuiQuad& quad, const GuiClips& clips, const GuiClip& clip);

  std::vector<GuiVertex> vertices_;  // only as far as `quads_` says
  std::uint32_t quads_ = 0;
  std::vector<Run> runs_;
  float parts_ = 16;
};

// Red lowest.
inline std::uint32_t PackColor(const Color& color) {
  const auto byte = [](float value) {
    const float scaled = std::min(std::max(value, 0.0f), 1.0f) * 255.0f + 0.5f;
    return static_cast<std::uint32_t>(static_cast<std::int32_t>(scaled));
  };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

}  // namespace engine
