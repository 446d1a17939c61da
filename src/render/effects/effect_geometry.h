#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/core/fresh_list.h"
#include "engine/core/geometry.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "gamedata/formats/mesh_file.h"
#include "render/effects/effect_mesh_builder.h"
#include "render/effects/effect_render_math.h"
#include "render/effects/effect_render_part.h"

namespace render {

using EffectMesh = gamedata::MeshFile;

// One piece, one strip, or plates that stay together, within the indices of their effect.
struct EffectDrawEntry {
  const EffectRenderPart* Part;
  int OrderNumber;
  std::uint32_t FirstIndex, IndexCount;
  bool DepthWrite;
};

// Makes triangles of the pieces of one effect, for one camera, in the effect's own order. Knows no
// scene. Keeps its memory from one picture to the next.
class EffectGeometry {
 public:
  struct View {
    EffectViewContext Camera;
    engine::Vec3 Origin{0};    // where the effect began, in the world
    float Scale = 1;           // of its unit of length
    engine::Mat4 ToObject{1};  // from the world to the object that shows it
    float GlowAlpha = 1;
    // Later elements over earlier ones and older pieces over younger ones; else the youngest last.
    bool ElementFirst = true;
  };
  void Begin(const View& view);
  // Plates, or copies of a mesh, or strips. `mesh` is missing where its file is: then nothing.
  void Add(const EffectRenderPart& part, std::span<const EffectParticle* const> pieces,
           const EffectMesh* mesh, const EffectInk& ink = {});
  void Sort();

  // Neighbours that share a material become one part of the mesh; with `gather`, all that share it
  // do, where the first one stands. Fills the materials, one a part.
  using MaterialOf = std::function<engine::Handle<engine::Material>(const EffectRenderPart&, bool)>;
  void WriteEffectMesh(engine::Mesh& mesh, const MaterialOf& materialOf, bool gather,
                       std::vector<engine::Handle<engine::Material>>& materials);

 private:
  Axes EffectBasis(const EffectRenderPart& part, const EffectParticle& piece) const;
  engine::Vec3 EffectInstancePosition(const EffectParticle& piece) const;
  void AddPlates(const EffectRenderPart& part, std::span<const EffectParticle* const> pieces);
  void AddMeshInstance(const EffectRenderPart& part, const EffectParticle& piece,
                       const EffectMesh& mesh);
  void AddLinkChains(const EffectRenderPart& part, std::span<const EffectParticle* const> pieces);
  void AddLinkStrip(const EffectRenderPart& part, int orderNumber);  // of `points_`
  void AddDrawEntry(const EffectRenderPart& part, int orderNumber, std::size_t firstIndex,
                    bool depthWrite);
  ColorBytes ColorOf(std::uint32_t color) const;
  engine::Vec2 OnSheet(engine::Vec2 uv) const;
  void AddCorner(engine::Vec3 inObject, engine::Vec2 uv, ColorBytes color);

  View view_;
  EffectInk ink_;                     // of the part that is added
  Axes turnToObject_{1}, facing_{1};  // of the world and of the camera
  engine::FreshList<engine::Vec3> corners_;
  engine::FreshList<engine::Vec2> uvs_;
  engine::FreshList<ColorBytes> colors_;
  engine::FreshList<std::uint32_t> indices_;
  engine::FreshList<EffectDrawEntry> entries_;
  std::vector<EffectLinkPoint> points_;
  EffectMeshBuilder strips_;
  std::vector<std::vector<std::uint32_t>> lists_;  // one a part of the mesh; never fewer
};

}  // namespace render
