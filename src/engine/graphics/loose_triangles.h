#pragma once

#include <array>
#include <cstdint>

#include "engine/core/fresh_list.h"
#include "engine/core/geometry.h"
#include "engine/graphics/stream_buffer.h"

namespace engine {

class Mesh;

// Triangles of many small meshes, such as effects, which are rewritten in each frame: put into the
// world here, and drawn from one buffer. Keeps its memory between uses.
class LooseTriangles {
 public:
  LooseTriangles();
  ~LooseTriangles();
  LooseTriangles(const LooseTriangles&) = delete;
  LooseTriangles& operator=(const LooseTriangles&) = delete;

  // Unlit, unbent, and not worth a buffer of its own.
  static bool Takes(const Mesh& mesh);

  void Clear();
  // Its number, for `AddPart`.
  std::uint32_t AddCorners(const Mesh& mesh, const Mat4& place);
  void AddPart(std::uint32_t corners, const Mesh& mesh, int part);
  std::size_t Indices() const { return indices_.Size(); }

  void Fill();  // all of them, onto the device
  void Draw(std::size_t firstIndex, std::size_t count);

 private:
  struct Corner {
    Vec3 Place;
    Vec2 Uv;
    std::array<std::uint8_t, 4> Color;
  };
  FreshList<Corner> corners_;
  FreshList<std::uint32_t> indices_;
  StreamBuffer cornersBuffer_, indicesBuffer_;
  std::uint32_t vertexArray_ = 0, deviceNumber_ = 0;
};

}  // namespace engine
