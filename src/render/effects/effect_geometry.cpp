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
  corners_.Clear();
  uvs_.Clear();
  colors_.Clear();
  indices_.Clear();
  entries_.Clear();
}

void EffectGeometry::Add(const EffectRenderPart& part,
                         std::span<const EffectParticle* const> pieces, const EffectMesh* mesh,
                         const EffectInk& ink) {
  ink_ = ink;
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

ColorBytes EffectGeometry::ColorOf(std::uint32_t color) const {
  ColorBytes bytes = SwapColourOrder(color, view_.GlowAlpha);
  if (!ink_.Shared) return bytes;
  const unsigned cover = bytes[3];
  for (int i = 0; i < 3; ++i)
    bytes[static_cast<std::size_t>(i)] =
        static_cast<std::uint8_t>((bytes[static_cast<std::size_t>(i)] * cover + 127) / 255);
  if (ink_.OnlyAdds) bytes[3] = 0;
  return bytes;
}

Vec2 EffectGeometry::OnSheet(Vec2 uv) const {
  return Vec2(ink_.Place.x, ink_.Place.y) + uv * Vec2(ink_.Place.width, ink_.Place.height);
}

void EffectGeometry::AddCorner(Vec3 inObject, Vec2 uv, ColorBytes color) {
  corners_.Add(inObject);
  uvs_.Add(OnSheet(uv));
  colors_.Add(color);
}

// Most pieces are plates, so all of them are written in one go.
void EffectGeometry::AddPlates(const EffectRenderPart& part,
                               std::span<const EffectParticle* const> pieces) {
  auto corner = static_cast<std::uint32_t>(corners_.Size());
  auto index = static_cast<std::uint32_t>(indices_.Size());
  Vec3* places = corners_.Grow(4 * pieces.size());
  Vec2* uvs = uvs_.Grow(4 * pieces.size());
  ColorBytes* colors = colors_.Grow(4 * pieces.size());
  std::uint32_t* indices = indices_.Grow(6 * pieces.size());
  if (view_.ElementFirst && !pieces.empty())
    entries_.Add(
        {&part, pieces.back()->Order, index, static_cast<std::uint32_t>(6 * pieces.size()), false});
  constexpr std::size_t Ahead = 4;
  const float half = view_.Scale * 0.5f;
  // The youngest first, as they are drawn: then `Sort` has nothing to do.
  for (std::size_t i = pieces.size(); i-- > 0;) {
    const EffectParticle& piece = *pieces[i];
    if (i >= Ahead) pieces[i - Ahead]->Fetch();
    const Vec3 center = view_.ToObject * Vec4(EffectInstancePosition(piece), 1);
    const Axes basis =
        part.ViewMode == EffectView::Camera ? facing_ : turnToObject_ * EffectBasis(part, piece);
    const Vec2 turn = piece.ShapeTurn;
    const Vec3 x = (basis[0] * turn.x + basis[1] * turn.y) * (piece.Size.x * half);
    const Vec3 y = (basis[1] * turn.x - basis[0] * turn.y) * (piece.Size.y * half);
    const Vec3 rising = x + y, falling = x - y;
    places[0] = center - falling;
    places[1] = center + rising;
    places[2] = center + falling;
    places[3] = center - rising;
    places += 4;
    const Vec2 upper(piece.UvOffset.x, 1 - piece.UvOffset.y);
    const Vec2 from = OnSheet(upper), to = OnSheet(upper + Vec2(piece.UvScale.x, -piece.UvScale.y));
    uvs[0] = from;
    uvs[1] = {to.x, from.y};
    uvs[2] = to;
    uvs[3] = {from.x, to.y};
    uvs += 4;
    colors = std::fill_n(colors, 4, ColorOf(piece.Color));
    for (const std::uint32_t next : {0, 1, 2, 0, 2, 3}) *indices++ = corner + next;
    if (!view_.ElementFirst) entries_.Add({&part, piece.Order, index, 6, false});
    corner += 4;
    index += 6;
  }
}

void EffectGeometry::AddMeshInstance(const EffectRenderPart& part, const EffectParticle& piece,
                                     const EffectMesh& mesh) {
  const Vec3 base = view_.ToObject * Vec4(EffectInstancePosition(piece), 1);
  const Vec2 shape = piece.ShapeTurn;
  const Axes turn = turnToObject_ * EffectBasis(part, piece) *
                    Axes(shape.x, shape.y, 0, -shape.y, shape.x, 0, 0, 0, 1) * view_.Scale;
  const ColorBytes color = ColorOf(piece.Color);
  const std::size_t first = indices_.Size();
  const auto corner = static_cast<std::uint32_t>(corners_.Size());
  for (std::size_t i = 0; i < mesh.Positions.size(); ++i) {
    const Vec2 uv = mesh.Uvs[i] * piece.UvScale + piece.UvOffset;
    AddCorner(base + turn * (mesh.Positions[i] * piece.Size), {uv.x, 1 - uv.y}, color);
  }
  for (const std::uint16_t index : mesh.Indices) indices_.Add(corner + index);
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
  const std::size_t first = indices_.Size();
  EffectMeshBuilder::AppendStripIndices(static_cast<std::uint32_t>(corners_.Size()), strip.size(),
                                        indices_);
  for (const StripVertex& corner : strip)
    AddCorner(view_.ToObject * Vec4(view_.Origin + corner.Place * view_.Scale, 1),
              {corner.Uv.x, 1 - corner.Uv.y}, ColorOf(corner.Color));
  AddDrawEntry(part, orderNumber, first, false);
}

void EffectGeometry::AddDrawEntry(const EffectRenderPart& part, int orderNumber,
                                  std::size_t firstIndex, bool depthWrite) {
  if (indices_.Size() == firstIndex) return;
  entries_.Add({&part, orderNumber, static_cast<std::uint32_t>(firstIndex),
                static_cast<std::uint32_t>(indices_.Size() - firstIndex), depthWrite});
}

void EffectGeometry::Sort() {
  const auto before = [&](const EffectDrawEntry& a, const EffectDrawEntry& b) {
    if (!view_.ElementFirst) return a.OrderNumber < b.OrderNumber;
    if (a.Part->OrderKey != b.Part->OrderKey) return a.Part->OrderKey < b.Part->OrderKey;
    return a.OrderNumber > b.OrderNumber;
  };
  const auto entries = entries_.All();
  if (!std::ranges::is_sorted(entries, before)) std::ranges::sort(entries, before);
}

void EffectGeometry::WriteEffectMesh(engine::Mesh& mesh, const MaterialOf& materialOf, bool gather,
                                     std::vector<engine::Handle<engine::Material>>& materials) {
  materials.clear();
  const EffectDrawEntry* last = nullptr;
  std::size_t at = 0;              // the list of the last one
  std::uint32_t from = 0, to = 0;  // indices that follow each other go there together
  const std::uint32_t* const all = indices_.All().data();
  const auto take = [&] {
    if (from < to) lists_[at].insert(lists_[at].end(), all + from, all + to);
    from = to;
  };
  for (const EffectDrawEntry& entry : entries_.All()) {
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
  mesh.SetPositions(corners_.All());
  mesh.SetUvs(uvs_.All());
  mesh.SetColors(std::span<const ColorBytes>(colors_.All()));
  mesh.SetPartCount(std::max(static_cast<int>(materials.size()), 1));
  for (std::size_t i = 0; i < materials.size(); ++i)
    mesh.SetIndices(lists_[i], static_cast<int>(i));
}

}  // namespace render
