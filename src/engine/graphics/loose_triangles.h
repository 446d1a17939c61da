#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/core/fresh_list.h"
#include "engine/core/geometry.h"
#include "engine/graphics/loose_shapes.h"
#include "engine/graphics/stream_buffer.h"

namespace engine {

class Mesh;

// The triangles of loose shapes, and of small meshes that are rewritten in each frame: brought into
// the order of drawing here, and drawn from one buffer. Keeps its memory between uses.
class LooseTriangles {
 public:
  LooseTriangles();
  ~LooseTriangles();
  LooseTriangles(const LooseTriangles&) = delete;
  LooseTriangles& operator=(const LooseTriangles&) = delete;

  // Unlit, unbent, and not worth a buffer of its own.
  static bool Takes(const Mesh& mesh);

  LooseShapes Shapes;

  void Clear();
  void AddPart(const LooseShapes::Part& part);
  // Its number, for `AddPart`.
  std::uint32_t AddCorners(const Mesh& mesh, const Mat4& place);
  void AddPart(std::uint32_t corners, const Mesh& mesh, int part);
  std::size_t Indices() const { return indices_.Size(); }

  void Fill();  // all of them, onto the device
  void Draw(std::size_t firstIndex, std::size_t count);

 private:
  FreshList<std::uint32_t> indices_;  // in the order of drawing
  StreamBuffer cornersBuffer_, indicesBuffer_;
  std::uint32_t vertexArray_ = 0, deviceNumber_ = 0;
};

}  // namespace engine
