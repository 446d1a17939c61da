#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/shapes.h"
#include "engine/graphics/draw_groups.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/loose_triangles.h"
#include "engine/graphics/shaders/common.h"
#include "engine/graphics/stream_buffer.h"
#include "engine/graphics/stream_texture.h"

namespace engine {

class Material;
class Mesh;
class RendererValues;
enum class Fading : std::uint8_t;

// One place where a mesh is drawn, with what all its parts share. Refers to what its owner keeps
// until the list is drawn.
struct PlacedMesh {
  engine::Mesh* Mesh = nullptr;
  const LooseShapes::Shape* Shape = nullptr;  // in place of a mesh
  std::span<const Mat4> Places;               // more than one: instanced
  std::span<const Vec4> BoneRows;             // none: not skinned
  std::span<const Vec4> Ways;                 // of its corners; none: it is stiff
  const RendererValues* Values = nullptr;     // none: the material's own
  Vec4 Lights{0};                             // numbers into the block of the scene
  const Bounds* Box = nullptr;                // around it, in the world
  float Depth = 0;                            // from the camera's plane on
};

// What one camera draws: gathered, sorted, written into one buffer of the device, and drawn with as
// few changes of program, material and mesh as the order allows. Keeps its memory between uses.
class DrawList {
 public:
  void Clear();
  std::uint32_t Place(const PlacedMesh& placed);  // its number, for `Add`
  void Add(std::uint32_t placed, const Material& material, int part);
  void Submit(const SceneBlock& scene);
  LooseShapes& Shapes() { return loose_.Shapes; }

  std::size_t Size() const { return items_.size(); }

 private:
  struct Item {
    std::uint64_t Key;
    const engine::Material* Material;
    std::uint32_t Placed;
    std::uint16_t Part;
    Fading Faded;
    bool Loose;  // goes with the loose triangles
  };
  struct Order {
    std::uint64_t Key;
    std::uint32_t Item;
  };
  struct Batch {
    const DrawList::Item* Item;
    std::uint32_t Instances;
    std::uint32_t InstancesAt, BonesAt;       // in bytes
    std::size_t FirstIndex = 0, Indices = 0;  // of the loose triangles
  };
  // Vectors on their way to the device; keeps its memory.
  class Stream {
   public:
    void Clear() { used_ = 0; }
    Vec4* Reserve(std::size_t vectors);
    std::uint32_t AlignedEnd();  // in bytes: where a block may begin
    void Fill(StreamBuffer& buffer) const { buffer.Fill(data_.data(), used_ * sizeof(Vec4)); }
    void Fill(StreamTexture& texture) { texture.Fill(data_, used_); }
    std::size_t Used() const { return used_; }

   private:
    std::vector<Vec4> data_;
    std::size_t used_ = 0;
  };

  // Where something transparent shows, from -1 to 1 across the picture.
  struct Cover {
    Vec2 Least, Greatest;
    bool OnlyAdds;  // in any order among its like
    bool Touches(const Cover& other) const;
    void Add(const Cover& other);
  };

  void Sort(const Mat4& toClip);
  void GatherTransparent(const Mat4& toClip);
  Cover CoverOf(const Item& item, const Mat4& toClip) const;
  bool ShareDraw(const Item& a, const Item& b) const;
  void BuildBatches();
  void AddLoose(const Item& item);
  void Start(const Item& item);
  void WriteInstance(const PlacedMesh& placed, const Mat4& place);
  void DrawBatches();

  static constexpr std::uint32_t NotLoose = ~0u;
  std::vector<PlacedMesh> placed_;
  std::vector<std::uint32_t> looseAt_;  // where the corners of each lie, once one of its parts came
  std::vector<Item> items_;
  std::vector<Order> order_, sorted_;
  DrawGroups<Cover> groups_;
  std::vector<Batch> batches_;
  Stream instances_, bones_, ways_;
  LooseTriangles loose_;
  StreamBuffer sceneBuffer_{GL_UNIFORM_BUFFER};
  StreamBuffer instancesBuffer_{GL_UNIFORM_BUFFER}, bonesBuffer_{GL_UNIFORM_BUFFER};
  StreamTexture waysTexture_;
};

}  // namespace engine
