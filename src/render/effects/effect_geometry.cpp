/*
 * Turns the live pieces of effects into corners and indices in a shared LooseShapes, and into the
 * parts that draw them. Begin sets the view and the target, Add writes one render part at a time
 * as plates, mesh copies or linked strips, and End sorts and closes the shape. Every stretch of
 * indices gets an entry saying where it lies and how it is ordered, so sorting moves entries and
 * leaves the written geometry in place. The box grows along the way and goes to the shape at the
 * end.
 */
#include "render/effects/effect_geometry.h"

#include <algorithm>
#include <cmath>

namespace render {

using engine::Vec2;
using engine::Vec3;
using engine::Vec4;
using gamedata::EffectView;

void EffectGeometry::Begin(const View& view, engine::LooseShapes& shapes) {
  view_ = view;
  facing_ = Axes(view.Camera.Right, view.Camera.Up, view.Camera.Forward);
  // Just the address is kept, so the shapes must outlive the calls up to End.
  shapes_ = &shapes;
  box_ = {};
  entries_.Clear();
}

void EffectGeometry::Add(const EffectRenderPart& part,
                         std::span<const EffectParticle* const> pieces, const EffectMesh* mesh,
                         const EffectInk& ink) {
  ink_ = ink;
  // Links win over a mesh. A part that names a mesh but is given none draws nothing.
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
      // Level and at right angles to the motion. It vanishes when the piece stands still or moves
      // straight up or down; then the piece stands upright and takes its other axes from the
      // camera.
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
  return ink_.Color(SwapColourOrder(color, view_.GlowAlpha));
}

engine::LooseShapes::Corner EffectGeometry::CornerAt(Vec3 place, Vec2 uv, ColorBytes color) {
  box_.Add(place);
  return {place, ink_.At(uv), color};
}

// Most pieces are plates, so all of them are written in one go.
void EffectGeometry::AddPlates(const EffectRenderPart& part,
                               std::span<const EffectParticle* const> pieces) {
  if (pieces.empty()) return;
  // Both are read before the room is added, so they point at the first new corner and index. Each
  // plate moves them on by 4 and 6: from zero, the second plate has the indices 4 5 6 4 6 7.
  std::uint32_t corner = shapes_->Corners(), index = shapes_->Indices();
  engine::LooseShapes::Corner* corners = shapes_->AddCorners(4 * pieces.size());
  std::uint32_t* indices = shapes_->AddIndices(6 * pieces.size());
  // With ElementFirst the part stays together, and one entry does for all its plates. Otherwise
  // each plate gets its own below, so that pieces of other parts can be sorted in between.
  if (view_.ElementFirst)
    entries_.Add(
        {&part, pieces.back()->Order, index, static_cast<std::uint32_t>(6 * pieces.size()), false});
  constexpr std::size_t Ahead = 4;
  const float half = view_.Scale * 0.5f;
  engine::Bounds centers;
  float farthest = 0;  // that a corner can lie from its centre
  // The youngest first, as they are drawn: then `Sort` has nothing to do.
  for (std::size_t i = pieces.size(); i-- > 0;) {
    const EffectParticle& piece = *pieces[i];
    // The loop runs downwards, so this piece comes up four rounds later. The test keeps the
    // unsigned index from wrapping below zero.
    if (i >= Ahead) pieces[i - Ahead]->Fetch();
    const Vec3 center = EffectInstancePosition(piece);
    // The camera's axes are the same for every piece, so they are taken from Begin instead of
    // being worked out each time.
    const Axes basis = part.ViewMode == EffectView::Camera ? facing_ : EffectBasis(part, piece);
    const Vec2 turn = piece.ShapeTurn, size = Vec2(piece.Size) * half;
    // ShapeTurn holds the cosine and sine of a turn within the plate: (1, 0) leaves it as it is,
    // (0, 1) turns it by a quarter. Size is the full width, hence the half.
    const Vec3 x = (basis[0] * turn.x + basis[1] * turn.y) * size.x;
    const Vec3 y = (basis[1] * turn.x - basis[0] * turn.y) * size.y;
    const Vec3 rising = x + y, falling = x - y;
    centers.Add(center);
    // The two halves added up reach at least as far as a corner does, whatever the turn. So the
    // box needs just the centres, widened once after the loop, and may be larger than the plates.
    farthest = std::max(farthest, std::abs(size.x) + std::abs(size.y));
    // The picture's v runs the other way. An offset of (0.25, 0) with a scale of (0.25, 0.5) spans
    // from (0.25, 1) to (0.5, 0.5), before the ink places it.
    const Vec2 upper(piece.UvOffset.x, 1 - piece.UvOffset.y);
    const Vec2 from = ink_.At(upper), to = ink_.At(upper + Vec2(piece.UvScale.x, -piece.UvScale.y));
    const ColorBytes color = ColorOf(piece.Color);
    // Upper left, upper right, lower right, lower left, as seen along the basis; the triangles
    // share the diagonal from the first to the third.
    corners[0] = {center - falling, from, color};
    corners[1] = {center + rising, {to.x, from.y}, color};
    corners[2] = {center + falling, to, color};
    corners[3] = {center - rising, {from.x, to.y}, color};
    corners += 4;
    for (const std::uint32_t next : {0, 1, 2, 0, 2, 3}) *indices++ = corner + next;
    if (!view_.ElementFirst) entries_.Add({&part, piece.Order, index, 6, false});
    corner += 4;
    index += 6;
  }
  box_.Add(engine::Bounds{centers.Least - farthest, centers.Greatest + farthest});
}

void EffectGeometry::AddMeshInstance(const EffectRenderPart& part, const EffectParticle& piece,
                                     const EffectMesh& mesh) {
  const Vec3 base = EffectInstancePosition(piece);
  const Vec2 shape = piece.ShapeTurn;
  // Read from the right: the view's scale, the turn within the shape, then the basis. The piece's
  // own size is applied to each position before that, so it stretches along the mesh's axes.
  const Axes turn = EffectBasis(part, piece) *
                    Axes(shape.x, shape.y, 0, -shape.y, shape.x, 0, 0, 0, 1) * view_.Scale;
  const ColorBytes color = ColorOf(piece.Color);
  const std::uint32_t first = shapes_->Indices(), corner = shapes_->Corners();
  engine::LooseShapes::Corner* corners = shapes_->AddCorners(mesh.Positions.size());
  for (std::size_t i = 0; i < mesh.Positions.size(); ++i) {
    const Vec2 uv = mesh.Uvs[i] * piece.UvScale + piece.UvOffset;
    *corners++ = CornerAt(base + turn * (mesh.Positions[i] * piece.Size), {uv.x, 1 - uv.y}, color);
  }
  std::uint32_t* indices = shapes_->AddIndices(mesh.Indices.size());
  for (const std::uint16_t index : mesh.Indices) *indices++ = corner + index;
  // Plates and strips don't write depth; a mesh does unless its piece forbids it.
  AddDrawEntry(part, piece.Order, first, !piece.NoDepthWrite);
}

void EffectGeometry::AddLinkChains(const EffectRenderPart& part,
                                   std::span<const EffectParticle* const> pieces) {
  for (const EffectParticle* head : pieces) {
    // A strip starts at a piece with no living one before it. If B dies in A-B-C-D, A starts one
    // strip and C another that takes in D.
    if (head->Previous && head->Previous->Alive) continue;
    points_.clear();
    for (const EffectParticle* piece = head; piece && piece->Alive; piece = piece->Next)
      points_.push_back({piece->Position, piece->Color, piece->Size.x, piece->Orientation[1]});
    AddLinkStrip(part, head->Order);
  }
}

void EffectGeometry::AddLinkStrip(const EffectRenderPart& part, int orderNumber) {
  const auto strip = strips_.Build(part.LinkKind, points_, view_.Camera);
  // Fewer than three corners make no triangle, and the subtraction below would wrap for fewer than
  // two.
  if (strip.size() < 3) return;
  // One sum tests all three coordinates, as a single infinite or undefined one spoils it. This has
  // to come before anything is written, or half a strip would stay in the shapes.
  for (const StripVertex& corner : strip)
    if (!std::isfinite(corner.Place.x + corner.Place.y + corner.Place.z)) return;
  const std::uint32_t first = shapes_->Indices();
  // The indices are written ahead of the corners, while Corners() still gives the number the
  // strip's first corner will get. Five corners make three triangles, nine indices.
  EffectMeshBuilder::WriteStripIndices(shapes_->Corners(), strip.size(),
                                       shapes_->AddIndices(3 * (strip.size() - 2)));
  engine::LooseShapes::Corner* corners = shapes_->AddCorners(strip.size());
  for (const StripVertex& corner : strip)
    *corners++ = CornerAt(view_.Origin + corner.Place * view_.Scale, {corner.Uv.x, 1 - corner.Uv.y},
                          ColorOf(corner.Color));
  AddDrawEntry(part, orderNumber, first, false);
}

void EffectGeometry::AddDrawEntry(const EffectRenderPart& part, int orderNumber,
                                  std::uint32_t firstIndex, bool depthWrite) {
  // Counts whatever was added since firstIndex, so it must be called after the indices are
  // written. An empty mesh leaves no entry.
  const std::uint32_t count = shapes_->Indices() - firstIndex;
  if (count > 0) entries_.Add({&part, orderNumber, firstIndex, count, depthWrite});
}

void EffectGeometry::Sort() {
  const auto before = [&](const EffectDrawEntry& a, const EffectDrawEntry& b) {
    // The number runs upwards here but downwards within a part when ElementFirst is set.
    if (!view_.ElementFirst) return a.OrderNumber < b.OrderNumber;
    if (a.Part->OrderKey != b.Part->OrderKey) return a.Part->OrderKey < b.Part->OrderKey;
    return a.OrderNumber > b.OrderNumber;
  };
  const auto entries = entries_.All();
  // Entries often arrive in order already, and checking that is cheaper than sorting. The sort
  // doesn't keep equal entries in their order.
  if (!std::ranges::is_sorted(entries, before)) std::ranges::sort(entries, before);
}

void EffectGeometry::End(const MaterialOf& materialOf, bool gather) {
  Sort();
  parts_.clear();
  const EffectDrawEntry* last = nullptr;
  for (const EffectDrawEntry& entry : entries_.All()) {
    // The material is asked for again when the part or its depth writing changes, not for each
    // entry.
    const bool same = last && entry.Part == last->Part && entry.DepthWrite == last->DepthWrite;
    auto material = same ? parts_.back().Material : materialOf(*entry.Part, entry.DepthWrite);
    last = &entry;
    // Same material and adjoining indices: 0 to 5 and 6 to 11 become one part of 12, while an
    // entry starting at 18 opens a new one.
    if (!parts_.empty() && parts_.back().Material == material &&
        parts_.back().FirstIndex + parts_.back().Count == entry.FirstIndex)
      parts_.back().Count += entry.IndexCount;
    else
      parts_.push_back({std::move(material), entry.FirstIndex, entry.IndexCount});
  }
  for (std::size_t i = 0; i < parts_.size(); ++i) {
    if (parts_[i].Count == 0) continue;
    shapes_->AddPart(parts_[i]);
    // Gathering puts later parts of the same material right behind the first, so A B A is drawn as
    // A A B and the sorted order gives way. A count of 0 marks those already handed over.
    for (std::size_t other = i + 1; gather && other < parts_.size(); ++other) {
      if (parts_[other].Count == 0 || parts_[other].Material != parts_[i].Material) continue;
      shapes_->AddPart(parts_[other]);
      parts_[other].Count = 0;
    }
  }
  shapes_->EndShape(box_);
}

}  // namespace render
