#include "engine/gui/gui_draw_list.h"

#include <algorithm>
#include <array>

#include "engine/graphics/material.h"

namespace engine {
namespace {

// A corner while a quad is being cut: its place, and where it lies between the quad's own corners.
struct CutCorner {
  Vec2 at;
  Vec2 share;
};

// A quad has 4 corners, and each side it is cut by adds at most one.
using CutShape = std::array<CutCorner, 32>;

std::size_t CutBySide(CutShape& shape, std::size_t count, const Vec3& side) {
  CutShape kept;
  std::size_t keptCount = 0;
  const auto height = [&](const CutCorner& c) {
    return side.x * c.at.x + side.y * c.at.y - side.z;
  };
  for (std::size_t i = 0; i < count && keptCount + 2 <= kept.size(); ++i) {
    const CutCorner &from = shape[i], &to = shape[(i + 1) % count];
    const float fromHeight = height(from), toHeight = height(to);
    if (fromHeight >= 0) kept[keptCount++] = from;
    if ((fromHeight >= 0) != (toHeight >= 0)) {
      const float way = fromHeight / (fromHeight - toHeight);
      kept[keptCount++] = {from.at + (to.at - from.at) * way,
                           from.share + (to.share - from.share) * way};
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
    mixed |= static_cast<std::uint32_t>(a + (b - a) * way + 0.5f) << shift;
  }
  return mixed;
}

}  // namespace

void GuiDrawList::Reset(Vec2 screen) {
  quads_ = 0;
  runs_.clear();
  parts_ = 16;
  while (std::max(screen.x, screen.y) * parts_ > 65535) parts_ /= 2;
}

GuiDrawList::Run* GuiDrawList::Open(std::int32_t depth) {
  if (runs_.empty()) return nullptr;
  Run& last = runs_.back();
  return last.depth == depth && last.material.Id() == 0 ? &last : nullptr;
}

void GuiDrawList::Use(std::int32_t depth, const Handle<Texture>& texture,
                      const Material* material) {
  if (Run* run = material ? nullptr : Open(depth)) {
    if (run->page < 0 && run->texture.Id() == 0) run->texture = texture;
    if (run->page < 0 && run->texture == texture) return;
  }
  runs_.push_back({.depth = depth, .first = quads_, .texture = texture, .material = material});
}

void GuiDrawList::UsePage(std::int32_t depth, std::int32_t page) {
  if (Run* run = Open(depth); run && run->texture.Id() == 0) {
    if (run->page < 0) run->page = page;
    if (run->page == page) return;
  }
  runs_.push_back({.depth = depth, .first = quads_, .page = page});
}

void GuiDrawList::UseAny(std::int32_t depth) {
  if (!Open(depth)) runs_.push_back({.depth = depth, .first = quads_});
}

void GuiDrawList::Add(const GuiQuad& quad, const GuiClips& clips, std::uint32_t clipNumber) {
  const GuiClip& clip = clips[clipNumber];
  const Vec2 corners[] = {quad.corner, quad.corner + quad.across,
                          quad.corner + quad.across + quad.down, quad.corner + quad.down};
  bool inside = clip.sides == 0;
  for (const Vec2& corner : corners)
    inside = inside && corner.x >= clip.left && corner.x <= clip.right && corner.y >= clip.top &&
             corner.y <= clip.bottom;
  if (!inside) return AddCut(quad, clips, clip);

  const std::uint64_t box = BoxOf(quad);
  const Vec2 uvs[] = {quad.uv, quad.uv + quad.uvAcross, quad.uv + quad.uvAcross + quad.uvDown,
                      quad.uv + quad.uvDown};
  GuiVertex* v = Grow(1);
  for (int i = 0; i < 4; ++i)
    v[i] = {Place(corners[i]), uvs[i].x, uvs[i].y, i < 2 ? quad.colorAbove : quad.colorBelow, box};
}

void GuiDrawList::AddCut(const GuiQuad& quad, const GuiClips& clips, const GuiClip& clip) {
  CutShape shape;
  shape[0] = {quad.corner, {0, 0}};
  shape[1] = {quad.corner + quad.across, {1, 0}};
  shape[2] = {quad.corner + quad.across + quad.down, {1, 1}};
  shape[3] = {quad.corner + quad.down, {0, 1}};
  std::size_t count = 4;
  const Vec3 edges[] = {
      {1, 0, clip.left}, {-1, 0, -clip.right}, {0, 1, clip.top}, {0, -1, -clip.bottom}};
  for (const Vec3& side : edges)
    if (count) count = CutBySide(shape, count, side);
  for (const Vec3& side : clips.SidesOf(clip))
    if (count) count = CutBySide(shape, count, side);
  if (count < 3) return;

  const std::uint64_t box = BoxOf(quad);
  const auto vertexOf = [&](const CutCorner& corner) -> GuiVertex {
    const Vec2 uv = quad.uv + quad.uvAcross * corner.share.x + quad.uvDown * corner.share.y;
    return {Place(glm::max(corner.at, Vec2(0))), uv.x, uv.y,
            MixColors(quad.colorAbove, quad.colorBelow, corner.share.y), box};
  };
  // Fanned out into quads; the last one may fold into a triangle.
  for (std::size_t i = 1; i + 1 < count; i += 2) {
    GuiVertex* v = Grow(1);
    v[0] = vertexOf(shape[0]);
    v[1] = vertexOf(shape[i]);
    v[2] = vertexOf(shape[i + 1]);
    v[3] = vertexOf(shape[std::min(i + 2, count - 1)]);
  }
}

void GuiDrawList::BackTo(const Mark& mark) {
  quads_ = mark.quads;
  runs_.resize(mark.runs);
  if (!runs_.empty()) runs_.back().count = mark.lastCount;
}

const std::vector<GuiDrawList::Run>& GuiDrawList::Sorted() {
  std::erase_if(runs_, [](const Run& run) { return run.count == 0; });
  std::ranges::sort(runs_, [](const Run& a, const Run& b) {
    return a.depth != b.depth ? a.depth > b.depth : a.first < b.first;
  });
  return runs_;
}

}  // namespace engine
