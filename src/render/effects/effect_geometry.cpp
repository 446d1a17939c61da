#include "render/effects/effect_geometry.h"

#include <algorithm>
#include <cmath>

namespace render {

using engine::Vec2;
using engine::Vec3;
using engine::Vec4;
using gamedata::EffectView;

void EffectGeometry::Begin(const View& view) {
  view_ = view;
  turnToObject_ = Axes(view.ToObject);
  facing_ = turnToObject_ * Axes(view.Camera.Right, view.Camera.Up, view.Camera.Forward);
  corners_.clear();
  uvs_.clear();
  colors_.clear();
  indices_.clear();
  entries_.clear();
}

void EffectGeometry::Add(const EffectRenderPart& part,
                         std::span<const EffectParticle* const> pieces, const EffectMesh* mesh) {
  if (part.Linked) {
    AddLinkChains(part, pieces);
  } else if (part.Mesh.empty()) {
    AddPlates(part, pieces);
  } else if (mesh) {
    for (const EffectParticle* piece : pieces) AddMeshInstance(part, *piece, *mesh);
  }
}

Vec3 EffectGeometry::EffectInstancePosition(const EffectParticle& piece) const {
  return view_.Origin + piece.Position * view_.Scale;
}

Axes EffectGeometry::EffectBasis(const EffectRenderPart& part, const EffectParticle& piece) const {
  const EffectViewContext& camera = view_.Camera;
  switch (part.ViewMode) {
    case EffectView::WorldAxes:
      return Axes(1);
    case EffectView::OwnAxes:
      return piece.Orientation;
    case EffectView::AlongMotion: {
      const float length = glm::length(piece.Motion);
      const Vec3 up = length > 1e-6f ? piece.Motion / length : Vec3(0);
      const Vec3 across(-up.z, 0, up.x);
      const float side = glm::length(across);
      if (side <= 1e-6f) return {camera.Right, Vec3(0, 1, 0), camera.Forward};
      const Vec3 forward = across / side;
      return {glm::cross(up, forward), up, forward};
    }
    case EffectView::Camera:
      break;
  }
  return {camera.Right, camera.Up, camera.Forward};
}

void EffectGeometry::AddCorner(Vec3 inObject, Vec2 uv, ColorBytes color) {
  corners_.push_back(inObject);
  uvs_.push_back(uv);
  colors_.push_back(color);
}

// Most pieces are plates, so all of them are written in one go.
void EffectGeometry::AddPlates(const EffectRenderPart& part,
                               std::span<const EffectParticle* const> pieces) {
  const auto grow = [](auto& list, std::size_t by) {
    list.resize(list.size() + by);
    return list.data() + list.size() - by;
  };
  auto corner = static_cast<std::uint32_t>(corners_.size());
  auto index = static_cast<std::uint32_t>(indices_.size());
  Vec3* places = grow(corners_, 4 * pieces.size());
  Vec2* uvs = grow(uvs_, 4 * pieces.size());
  ColorBytes* colors = grow(colors_, 4 * pieces.size());
  std::uint32_t* indices = grow(indices_, 6 * pieces.size());
  const float half = view_.Scale * 0.5f;
  // The youngest first, as they are drawn: then `Sort` has nothing to do.
  for (std::size_t i = pieces.size(); i-- > 0;) {
    const EffectParticle& piece = *pieces[i];
    const Vec3 center = view_.ToObject * Vec4(EffectInstancePosition(piece), 1);
    const Axes basis =
        part.ViewMode == EffectView::Camera ? facing_ : turnToObject_ * EffectBasis(part, piece);
    const Vec3 x = basis * piece.Rotation[0] * (piece.Size.x * half);
    const Vec3 y = basis * piece.Rotation[1] * (piece.Size.y * half);
    for (const Vec3& place : {center - x + y, center + x + y, center + x - y, center - x - y})
      *places++ = place;
    const Vec2 from = piece.UvOffset, to = from + piece.UvScale;
    for (const Vec2 uv : {from, Vec2(to.x, from.y), to, Vec2(from.x, to.y)})
      *uvs++ = {uv.x, 1 - uv.y};
    colors = std::fill_n(colors, 4, SwapColourOrder(piece.Color, view_.GlowAlpha));
    for (const std::uint32_t next : {0, 1, 2, 0, 2, 3}) *indices++ = corner + next;
    entries_.push_back({&part, piece.Order, index, 6, false});
    corner += 4;
    index += 6;
  }
}

void EffectGeometry::AddMeshInstance(const EffectRenderPart& part, const EffectParticle& piece,
                                     const EffectMesh& mesh) {
  const Vec3 base = view_.ToObject * Vec4(EffectInstancePosition(piece), 1);
  const Axes turn = turnToObject_ * EffectBasis(part, piece) * piece.Rotation * view_.Scale;
  const ColorBytes color = SwapColourOrder(piece.Color, view_.GlowAlpha);
  const std::size_t first = indices_.size();
  const auto corner = static_cast<std::uint32_t>(corners_.size());
  for (std::size_t i = 0; i < mesh.Positions.size(); ++i) {
    const Vec2 uv = mesh.Uvs[i] * piece.UvScale + piece.UvOffset;
    AddCorner(base + turn * (mesh.Positions[i] * piece.Size), {uv.x, 1 - uv.y}, color);
  }
  for (const std::uint16_t index : mesh.Indices) indices_.push_back(corner + index);
  AddDrawEntry(part, piece.Order, first, !piece.NoDepthWrite);
}

void EffectGeometry::AddLinkChains(const EffectRenderPart& part,
                                   std::span<const EffectParticle* const> pieces) {
  for (const EffectParticle* head : pieces) {
    if (head->Previous && head->Previous->Alive) continue;
    points_.clear();
    for (const EffectParticle* piece = head; piece && piece->Alive; piece = piece->Next)
      points_.push_back({piece->Position, piece->Color, piece->Size.x, piece->Orientation[1]});
    AddLinkStrip(part, head->Order);
  }
}

void EffectGeometry::AddLinkStrip(const EffectRenderPart& part, int orderNumber) {
  const auto strip = strips_.Build(part.LinkKind, points_, view_.Camera);
  if (strip.size() < 3) return;
  for (const StripVertex& corner : strip)
    if (!std::isfinite(corner.Place.x + corner.Place.y + corner.Place.z)) return;
  const std::size_t first = indices_.size();
  EffectMeshBuilder::AppendStripIndices(static_cast<std::uint32_t>(corners_.size()), strip.size(),
                                        indices_);
  for (const StripVertex& corner : strip)
    AddCorner(view_.ToObject * Vec4(view_.Origin + corner.Place * view_.Scale, 1),
              {corner.Uv.x, 1 - corner.Uv.y}, SwapColourOrder(corner.Color, view_.GlowAlpha));
  AddDrawEntry(part, orderNumber, first, false);
}

void EffectGeometry::AddDrawEntry(const EffectRenderPart& part, int orderNumber,
                                  std::size_t firstIndex, bool depthWrite) {
  if (indices_.size() == firstIndex) return;
  entries_.push_back({&part, orderNumber, static_cast<std::uint32_t>(firstIndex),
                      static_cast<std::uint32_t>(indices_.size() - firstIndex), depthWrite});
}

void EffectGeometry::Sort(bool elementFirst) {
  const auto before = [&](const EffectDrawEntry& a, const EffectDrawEntry& b) {
    if (!elementFirst) return a.OrderNumber < b.OrderNumber;
    if (a.Part->OrderKey != b.Part->OrderKey) return a.Part->OrderKey < b.Part->OrderKey;
    return a.OrderNumber > b.OrderNumber;
  };
  if (!std::ranges::is_sorted(entries_, before)) std::ranges::sort(entries_, before);
}

void EffectGeometry::WriteEffectMesh(engine::Mesh& mesh, const MaterialOf& materialOf, bool gather,
                                     std::vector<engine::Handle<engine::Material>>& materials) {
  materials.clear();
  const EffectDrawEntry* last = nullptr;
  std::size_t at = 0;              // the list of the last one
  std::uint32_t from = 0, to = 0;  // indices that follow each other go there together
  const auto take = [&] {
    if (from < to)
      lists_[at].insert(lists_[at].end(), indices_.begin() + from, indices_.begin() + to);
    from = to;
  };
  for (const EffectDrawEntry& entry : entries_) {
    if (!last || entry.Part != last->Part || entry.DepthWrite != last->DepthWrite) {
      const auto material = materialOf(*entry.Part, entry.DepthWrite);
      if (materials.empty() || material != materials[at]) {
        take();
        const auto same = gather ? std::ranges::find(materials, material) : materials.end();
        at = static_cast<std::size_t>(same - materials.begin());
        if (same == materials.end()) {
          materials.push_back(material);
          if (lists_.size() < materials.size()) lists_.emplace_back();
          lists_[at].clear();
        }
      }
    }
    last = &entry;
    if (entry.FirstIndex != to) {
      take();
      from = entry.FirstIndex;
    }
    to = entry.FirstIndex + entry.IndexCount;
  }
  take();
  mesh.Clear();
  mesh.SetPositions(corners_);
  mesh.SetUvs(uvs_);
  mesh.SetColors(std::span<const ColorBytes>(colors_));
  mesh.SetPartCount(std::max(static_cast<int>(materials.size()), 1));
  for (std::size_t i = 0; i < materials.size(); ++i)
    mesh.SetIndices(lists_[i], static_cast<int>(i));
}

}  // namespace render
