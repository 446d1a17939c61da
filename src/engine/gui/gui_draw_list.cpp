/*
 * Collects the quads of a repaint as vertices and groups them into runs that share depth, sheet
 * and material. Use, UsePage or UseAny picks or starts the last run, and Add then cuts a quad to
 * its clip and appends it there, so one of the three has to come before the first Add. Reset
 * begins a list and fixes the scale for its coordinates, BackTo returns to an earlier mark, and
 * Sorted finally drops what cannot be drawn and orders the rest.
 */
#include "engine/gui/gui_draw_list.h"

#include <algorithm>
#include <array>

#include "engine/graphics/material.h"

namespace engine {
namespace {

// A corner while a quad is being cut: its place, and where it lies between the quad's own corners.
struct CutCorner {
  Vec2 At;
  Vec2 Share;
};

// A quad has 4 corners, and each side it is cut by adds at most one.
using CutShape = std::array<CutCorner, 32>;

// Keeps what lies where side.x * x + side.y * y >= side.z, walking once round the outline; a
// corner exactly on the side stays. One turn can add two corners, itself and a crossing, so the
// loop goes on only while there is room for both.
std::size_t CutBySide(CutShape& shape, std::size_t count, const Vec3& side) {
  CutShape kept;
  std::size_t keptCount = 0;
  const auto height = [&](const CutCorner& c) {
    return side.x * c.At.x + side.y * c.At.y - side.z;
  };
  for (std::size_t i = 0; i < count && keptCount + 2 <= kept.size(); ++i) {
    const CutCorner &from = shape[i], &to = shape[(i + 1) % count];
    const float fromHeight = height(from), toHeight = height(to);
    if (fromHeight >= 0) kept[keptCount++] = from;
    if ((fromHeight >= 0) != (toHeight >= 0)) {
      // Just one of the two heights is negative here, so the divisor cannot be 0. From 6 inside to
      // 2 outside the crossing lies at 6 / (6 + 2) = 0.75 of the way. Share moves by the same
      // part, which keeps picture and colours in place.
      const float way = fromHeight / (fromHeight - toHeight);
      kept[keptCount++] = {from.At + (to.At - from.At) * way,
                           from.Share + (to.Share - from.Share) * way};
    }
  }
  shape = kept;
  return keptCount;
}

std::uint32_t MixColors(std::uint32_t above, std::uint32_t below, float way) {
  if (above == below) return above;
  std::uint32_t mixed = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const float a = static_cast<float>((above >> shift) & 0xFF);
    const float b = static_cast<float>((below >> shift) & 0xFF);
    // The way has to lie between 0 and 1, or a channel would spill into its neighbour. Adding 0.5
    // rounds: halfway from 0 to 255 gives 128.
    mixed |= static_cast<std::uint32_t>(a + (b - a) * way + 0.5f) << shift;
  }
  return mixed;
}

}  // namespace

void GuiDrawList::Reset(Vec2 screen) {
  quads_ = 0;
  runs_.clear();
  // Coordinates must fit into 16 bits. A side of 1920 pixels keeps 16 parts (30720); one of 5000
  // would need 80000 and goes down to 8 parts (40000).
  parts_ = 16;
  while (std::max(screen.x, screen.y) * parts_ > 65535) parts_ /= 2;
}

// Only the last run can go on, because quads are appended at the end and a run is one unbroken
// stretch of them. The pointer holds until the next run is added.
GuiDrawList::Run* GuiDrawList::Open(std::int32_t depth) {
  if (runs_.empty()) return nullptr;
  Run& last = runs_.back();
  return last.Depth == depth && last.Material.Id() == 0 ? &last : nullptr;
}

void GuiDrawList::Use(std::int32_t depth, const Handle<Texture>& texture,
                      const Material* material) {
  // A material always gets a run of its own. Without one, a run that has had only boxes so far
  // takes on the texture instead of ending.
  if (Run* run = material ? nullptr : Open(depth)) {
    if (run->Page < 0 && run->Texture.Id() == 0) run->Texture = texture;
    if (run->Page < 0 && run->Texture == texture) return;
  }
  runs_.push_back({.Depth = depth, .First = quads_, .Texture = texture, .Material = material});
}

void GuiDrawList::UsePage(std::int32_t depth, std::int32_t page) {
  // A run has a texture or a page, not both, so a textured one cannot go on here.
  if (Run* run = Open(depth); run && run->Texture.Id() == 0) {
    if (run->Page < 0) run->Page = page;
    if (run->Page == page) return;
  }
  runs_.push_back({.Depth = depth, .First = quads_, .Page = page});
}

void GuiDrawList::UseAny(std::int32_t depth) {
  if (!Open(depth)) runs_.push_back({.Depth = depth, .First = quads_});
}

void GuiDrawList::Add(const GuiQuad& quad, const GuiClips& clips, std::uint32_t clipNumber) {
  const GuiClip& clip = clips[clipNumber];
  const Vec2 corners[] = {quad.Corner, quad.Corner + quad.Across,
                          quad.Corner + quad.Across + quad.Down, quad.Corner + quad.Down};
  // A clip with further sides always takes the longer way through AddCut, even if its rectangle
  // holds the whole quad.
  bool inside = clip.Sides == 0;
  for (const Vec2& corner : corners)
    inside = inside && corner.x >= clip.Left && corner.x <= clip.Right && corner.y >= clip.Top &&
             corner.y <= clip.Bottom;
  if (!inside) return AddCut(quad, clips, clip);

  const std::uint64_t box = BoxOf(quad);
  const Vec2 uvs[] = {quad.Uv, quad.Uv + quad.UvAcross, quad.Uv + quad.UvAcross + quad.UvDown,
                      quad.Uv + quad.UvDown};
  GuiVertex* v = Grow(1);
  for (int i = 0; i < 4; ++i)
    v[i] = {Place(corners[i]), uvs[i].x, uvs[i].y, i < 2 ? quad.ColorAbove : quad.ColorBelow, box};
}

void GuiDrawList::AddCut(const GuiQuad& quad, const GuiClips& clips, const GuiClip& clip) {
  CutShape shape;
  shape[0] = {quad.Corner, {0, 0}};
  shape[1] = {quad.Corner + quad.Across, {1, 0}};
  shape[2] = {quad.Corner + quad.Across + quad.Down, {1, 1}};
  shape[3] = {quad.Corner + quad.Down, {0, 1}};
  std::size_t count = 4;
  // Each edge is written as a side for CutBySide. With Right at 100 a corner at x = 130 gets the
  // height -130 + 100 = -30 and is cut off.
  const Vec3 edges[] = {
      {1, 0, clip.Left}, {-1, 0, -clip.Right}, {0, 1, clip.Top}, {0, -1, -clip.Bottom}};
  for (const Vec3& side : edges)
    if (count) count = CutBySide(shape, count, side);
  for (const Vec3& side : clips.SidesOf(clip))
    if (count) count = CutBySide(shape, count, side);
  // Fewer than three corners enclose no area.
  if (count < 3) return;

  const std::uint64_t box = BoxOf(quad);
  const auto vertexOf = [&](const CutCorner& corner) -> GuiVertex {
    const Vec2 uv = quad.Uv + quad.UvAcross * corner.Share.x + quad.UvDown * corner.Share.y;
    // A coordinate below 0 would spoil the packed bits of its neighbour, so it is held at 0.
    return {Place(glm::max(corner.At, Vec2(0))), uv.x, uv.y,
            MixColors(quad.ColorAbove, quad.ColorBelow, corner.Share.y), box};
  };
  // Fanned out into quads; the last one may fold into a triangle.
  for (std::size_t i = 1; i + 1 < count; i += 2) {
    // Asked for anew each time, since Grow may move the vertices.
    GuiVertex* v = Grow(1);
    v[0] = vertexOf(shape[0]);
    v[1] = vertexOf(shape[i]);
    v[2] = vertexOf(shape[i + 1]);
    // Five corners give the quads 0 1 2 3 and 0 3 4 4, the second being a triangle.
    v[3] = vertexOf(shape[std::min(i + 2, count - 1)]);
  }
}

void GuiDrawList::BackTo(const Mark& mark) {
  // The vertices behind the mark stay and are overwritten by the next quads.
  quads_ = mark.Quads;
  runs_.resize(mark.Runs);
  // Of the runs that remain only the last can have grown since the mark, so one saved count is
  // enough.
  if (!runs_.empty()) runs_.back().Count = mark.LastCount;
}

const std::vector<GuiDrawList::Run>& GuiDrawList::Sorted() {
  // An id of 0 means that none was asked for, which is no reason to drop the run. The vertices of
  // dropped runs stay, so First remains right for the others.
  std::erase_if(runs_, [](const Run& run) {
    const bool gone = (run.Texture.Id() != 0 && !(run.Texture && run.Texture->StillValid())) ||
                      (run.Material.Id() != 0 && !run.Material);
    return run.Count == 0 || gone;
  });
  std::ranges::sort(runs_, [](const Run& a, const Run& b) {
    // Within a depth the order of drawing has to survive, and the sort alone does not keep it.
    // With empty runs gone, no two share the same First.
    return a.Depth != b.Depth ? a.Depth > b.Depth : a.First < b.First;
  });
  return runs_;
}

}  // namespace engine
