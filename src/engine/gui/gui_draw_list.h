#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui_clips.h"

namespace engine {

class Material;

// One corner of a quad as the device gets it. Lengths are whole parts of a pixel, see
// `GuiDrawList::PartsOfPixel`.
struct GuiVertex {
  std::uint16_t x, y;
  float u, v;           // in the texture; of a box: pixels from its middle
  std::uint32_t color;  // red lowest
  std::uint16_t halfWidth, halfHeight, radius, line;  // of a box; 0: a picture
};

// A parallelogram with a picture or a rounded box in it, in screen pixels.
struct GuiQuad {
  Vec2 corner, across, down;
  Vec2 uv, uvAcross, uvDown;
  std::uint32_t colorAbove = 0, colorBelow = 0;
  Vec2 half{0};  // of a box
  float radius = 0, line = 0;
};

// What a repaint draws: quads in the order of drawing, in runs of one depth, sheet and material.
// Clipping happens here, so that it never breaks a run.
class GuiDrawList {
 public:
  struct Run {
    std::int32_t depth = 0;
    std::uint32_t first = 0, count = 0;  // quads
    Handle<Texture> texture;
    std::int32_t page = -1;           // of letters; with neither: boxes only
    Handle<const Material> material;  // none: the interface's own shader
  };

  void Reset(Vec2 screen);
  // What follows is drawn at this depth, from this texture or page of letters. Boxes go with any.
  void Use(std::int32_t depth, const Handle<Texture>& texture, const Material* material = nullptr);
  void UsePage(std::int32_t depth, std::int32_t page);
  void UseAny(std::int32_t depth);
  void Add(const GuiQuad& quad, const GuiClips& clips, std::uint32_t clip);
  // For upright pictures that are known to lie inside their clip.
  void AddInside(const Rect& at, const Rect& uv, std::uint32_t color) {
    GuiVertex* v = Grow();
    const auto left = Part(at.x), top = Part(at.y), right = Part(at.Right()),
               bottom = Part(at.Bottom());
    const float uvRight = uv.x + uv.width, uvTop = uv.y + uv.height;
    v[0] = {left, top, uv.x, uvTop, color, 0, 0, 0, 0};
    v[1] = {right, top, uvRight, uvTop, color, 0, 0, 0, 0};
    v[2] = {right, bottom, uvRight, uv.y, color, 0, 0, 0, 0};
    v[3] = {left, bottom, uv.x, uv.y, color, 0, 0, 0, 0};
  }

  // For a call that has to be made again.
  struct Mark {
    std::uint32_t quads;
    std::size_t runs;
    std::uint32_t lastCount;
  };
  Mark Here() const { return {quads_, runs_.size(), runs_.empty() ? 0 : runs_.back().count}; }
  void BackTo(const Mark& mark);

  // Farthest first. Ends the list.
  const std::vector<Run>& Sorted();
  const GuiVertex* Vertices() const { return vertices_.data(); }
  std::uint32_t Quads() const { return quads_; }
  float PartsOfPixel() const { return parts_; }

 private:
  std::uint16_t Part(float pixels) const {
    return static_cast<std::uint16_t>(pixels * parts_ + 0.5f);
  }
  GuiVertex* Grow() {
    if ((quads_ + 1) * 4 > vertices_.size()) vertices_.resize(vertices_.size() * 2 + 4096);
    ++runs_.back().count;
    return &vertices_[quads_++ * 4];
  }
  // The last run, when it may go on at this depth without a material.
  Run* Open(std::int32_t depth);
  void AddCut(const GuiQuad& quad, const GuiClips& clips, const GuiClip& clip);

  std::vector<GuiVertex> vertices_;  // only as far as `quads_` says
  std::uint32_t quads_ = 0;
  std::vector<Run> runs_;
  float parts_ = 16;
};

std::uint32_t PackColor(Color color);

}  // namespace engine
