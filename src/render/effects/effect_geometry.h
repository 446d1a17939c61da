#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/core/fresh_list.h"
#include "engine/core/geometry.h"
#include "engine/graphics/loose_shapes.h"
#include "engine/graphics/material.h"
#include "gamedata/formats/mesh_file.h"
#include "render/effects/effect_mesh_builder.h"
#include "render/effects/effect_render_math.h"
#include "render/effects/effect_render_part.h"

namespace render {

using EffectMesh = gamedata::MeshFile;

// One piece, one strip, or plates that stay together, among the indices of all shapes.
struct EffectDrawEntry {
  const EffectRenderPart* Part;
  int OrderNumber;
  std::uint32_t FirstIndex, IndexCount;
  bool DepthWrite;
};

// Makes triangles of the pieces of one effect, for one camera, in the effect's own order: each is
// written once, where the device reads it. Knows no scene.
class EffectGeometry {
 public:
  struct View {
    EffectViewContext Camera;
    engine::Vec3 Origin{0};  // where the effect began, in the world
    float Scale = 1;         // of its unit of length
    float GlowAlpha = 1;
    // Later elements over earlier ones and older pieces over younger ones; else the youngest last.
    bool ElementFirst = true;
  };
  void Begin(const View& view, engine::LooseShapes& shapes);
  // Plates, or copies of a mesh, or strips. `mesh` is missing where its file is: then nothing.
  void Add(const EffectRenderPart& part, std::span<const EffectParticle* const> pieces,
           const EffectMesh* mesh, const EffectInk& ink = {});
  // Neighbours that share a material become one part of the shape; with `gather`, all that share it
  // are drawn where the first one stands.
  using MaterialOf = std::function<engine::Handle<engine::Material>(const EffectRenderPart&, bool)>;
  void End(const MaterialOf& materialOf, bool gather);

 private:
  void Sort();
  Axes EffectBasis(const EffectRenderPart& part, const EffectParticle& piece) const;
  engine::Vec3 EffectInstancePosition(const EffectParticle& piece) const;
  void AddPlates(const EffectRenderPart& part, std::span<const EffectParticle* const> pieces);
  void AddMeshInstance(const EffectRenderPart& part, const EffectParticle& piece,
                       const EffectMesh& mesh);
  void AddLinkChains(const EffectRenderPart& part, std::span<const EffectParticle* const> pieces);
  void AddLinkStrip(const EffectRenderPart& part, int orderNumber);  // of `points_`
  void AddDrawEntry(const EffectRenderPart& part, int orderNumber, std::uint32_t firstIndex,
                    bool depthWrite);
  ColorBytes ColorOf(std::uint32_t color) const;
  // Of a shape that isn't made of plates.
  engine::LooseShapes::Corner CornerAt(engine::Vec3 place, engine::Vec2 uv, ColorBytes color);

  View view_;
  EffectInk ink_;   // of the part that is added
  Axes facing_{1};  // of the camera
  engine::LooseShapes* shapes_ = nullptr;
  engine::Bounds box_;
  engine::FreshList<EffectDrawEntry> entries_;
  std::vector<EffectLinkPoint> points_;
  EffectMeshBuilder strips_;
  std::vector<engine::LooseShapes::Part> parts_;
};

}  // namespace render
