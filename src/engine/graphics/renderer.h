#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/shapes.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/renderer_values.h"

namespace engine {

class Renderer;

// Renderers that stand close together: their one box is tested first. Those with a box stand still.
// Owned by whoever made it; its renderers go on without a group when it ends.
class RendererGroup : public Mortal {
 public:
  RendererGroup();
  ~RendererGroup();
  Bounds Box;  // empty: they move as one body, and each is looked at
  // None of them is drawn, and they cost nothing.
  void SetHidden(bool hidden);
  bool Hidden() const { return hidden_; }

 private:
  friend class Renderer;
  friend class RenderWorld;
  const std::vector<Bounds>& Boxes();
  std::vector<RendererGroup*>& List() const;
  void Join();
  void Leave();

  std::vector<Renderer*> members_;
  std::vector<Bounds> boxes_;  // of all members, in a row; none since one came or went
  bool hidden_ = false;
  std::size_t place_ = 0;  // in the list of those that are hidden, or aren't
};

// Shows a mesh at the place of its object. One material for each part of the mesh; further ones
// draw the last part once more. Without a mesh it stands for loose shapes within `SetLocalBounds`.
class Renderer : public Component {
 public:
  enum class Kind : std::uint8_t { Plain, Skinned, Effect };

  Renderer() = default;
  explicit Renderer(Handle<Mesh> mesh, Handle<Material> material = nullptr);
  void CopyFields(const Renderer& from);

  Mesh* ShownMesh() const { return mesh_.Get(); }
  void SetMesh(Handle<Mesh> mesh) { mesh_ = std::move(mesh); }
  std::span<const Handle<Material>> Materials() const { return materials_; }
  void SetMaterial(Handle<Material> material, std::size_t part = 0);
  void SetMaterials(std::vector<Handle<Material>> materials) { materials_ = std::move(materials); }

  Kind DrawnAs = Kind::Plain;
  bool Hidden = false;  // posed, but not drawn
  // Not drawn for cameras farther away, and fading over the last tenth; 0: any distance.
  float Range = 0;
  // How much of it is gone, scattered as far things are; from 1 on it isn't drawn.
  float Dissolved = 0;
  // For this renderer only: materials stay shared.
  RendererValues Values;
  // How far each corner of the mesh has moved before bones bend it, as cloth does. Empty: it is
  // stiff. So equal garments share their mesh, and a draw.
  std::vector<Vec4> Ways;

  void SetGroup(RendererGroup* group);
  // A skinned mesh follows these, from its own space to that of the object.
  void SetBones(std::span<const Mat4> bones);
  const std::vector<Vec4>& BoneRows() const { return boneRows_; }  // three for each bone

  // Around what is drawn, in the world.
  Bounds WorldBounds() const;
  // The same for the skin of a body, in whatever pose: larger, but without a look at its bones.
  Bounds ReachInWorld() const;
  // Instead of the mesh's own box, in the space of the object; for skinned meshes until the next
  // `SetBones`.
  void SetLocalBounds(const Bounds& bounds) { bounds_ = bounds; }
  bool SeenLastFrame() const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class RendererGroup;
  friend class RenderWorld;
  std::vector<Renderer*>& List() const;

  Handle<Mesh> mesh_;
  std::vector<Handle<Material>> materials_;
  Handle<RendererGroup> group_;
  bool listed_ = false;
  std::size_t place_ = 0;  // in its list
  std::vector<Vec4> boneRows_;
  mutable Bounds bounds_;  // of the skin, or set by hand; empty: the mesh's
  mutable bool skinBoundsStale_ = false;
  std::int64_t seenInFrame_ = -1;
};

// Around everything that an object and those below it show; empty when that is nothing.
Bounds ShownBounds(const Object& object);

}  // namespace engine
