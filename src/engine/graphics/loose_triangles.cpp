/*
 * Gathers loose shapes and small changing meshes into one buffer of corners and one of indices,
 * all drawn through a single vertex array. For each picture the order is `Clear`, then corners and
 * parts, then `Fill`, then `Draw` for ranges of indices. Corners lie in `Shapes` as they were
 * written, while the indices are copied here part by part, so the drawing order is free.
 * `Indices()` just before a part is added is that part's `firstIndex`.
 */
#include "engine/graphics/loose_triangles.h"

#include <algorithm>
#include <cstddef>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/program.h"

namespace engine {

LooseTriangles::LooseTriangles()
    : cornersBuffer_(GL_ARRAY_BUFFER), indicesBuffer_(GL_ELEMENT_ARRAY_BUFFER) {}

LooseTriangles::~LooseTriangles() {
  // The number means something only on the device that made it; on a later one it could belong to
  // another vertex array.
  const Display* display = Display::Current();
  if (!vertexArray_ || !display || display->DeviceNumber() != deviceNumber_) return;
  device.ForgetVertices(vertexArray_);
  gl.DeleteVertexArrays(1, &vertexArray_);
}

// The counts must match exactly, because `AddCorners` reads a uv and a color for each position
// without checking.
bool LooseTriangles::Takes(const Mesh& mesh) {
  const std::size_t corners = mesh.Positions().size();
  return mesh.OftenChanging() && mesh.Normals().empty() && mesh.Weights().empty() &&
         mesh.Uvs().size() == corners && mesh.ByteColors().size() == corners;
}

void LooseTriangles::Clear() {
  Shapes.Clear();
  indices_.Clear();
}

void LooseTriangles::AddPart(const LooseShapes::Part& part) {
  // These indices already count from the first corner in `Shapes`, so they need no shift.
  std::ranges::copy(Shapes.IndicesOf(part), indices_.Grow(part.Count));
}

std::uint32_t LooseTriangles::AddCorners(const Mesh& mesh, const Mat4& place) {
  const std::uint32_t first = Shapes.Corners();
  const std::size_t count = mesh.Positions().size();
  LooseShapes::Corner* to = Shapes.AddCorners(count);
  for (std::size_t i = 0; i < count; ++i, ++to) {
    // Placed in the world here, so meshes with different matrices can share one buffer.
    to->Place = place * Vec4(mesh.Positions()[i], 1);
    to->Uv = mesh.Uvs()[i];
    to->Color = mesh.ByteColors()[i];
  }
  return first;
}

void LooseTriangles::AddPart(std::uint32_t corners, const Mesh& mesh, int part) {
  const std::vector<std::uint32_t>& from = mesh.Indices(part);
  std::uint32_t* to = indices_.Grow(from.size());
  std::uint32_t greatest = 0;
  for (const std::uint32_t index : from) {
    // Mesh indices count from the mesh's own first corner: with `corners` at 100, index 2 becomes
    // 102.
    greatest = std::max(greatest, index);
    *to++ = corners + index;
  }
  // One index beyond the mesh drops the whole part, since it would reach corners of something
  // else: with 4 corners, an index of 4 is enough.
  if (greatest >= mesh.Positions().size()) indices_.ShrinkTo(indices_.Size() - from.size());
}

void LooseTriangles::Fill() {
  if (indices_.Size() == 0) return;
  const std::uint32_t now = Display::Current()->DeviceNumber();
  const bool isNew = deviceNumber_ != now;
  if (isNew) gl.GenVertexArrays(1, &vertexArray_);
  deviceNumber_ = now;
  // Bound before the buffers are filled, because the binding of the index buffer is part of the
  // vertex array.
  device.BindVertices(vertexArray_);
  const auto corners = Shapes.AllCorners();
  cornersBuffer_.Fill(corners.data(), corners.size_bytes());
  indicesBuffer_.Fill(indices_.All().data(), indices_.All().size_bytes());
  if (!isNew) return;
  using Corner = LooseShapes::Corner;
  const auto has = [](Attribute attribute, int numbers, GLenum type, std::size_t at) {
    const auto slot = static_cast<GLuint>(attribute);
    gl.EnableVertexAttribArray(slot);
    // Bytes are normalized, so a color of 255 reaches the shader as 1.0.
    gl.VertexAttribPointer(slot, numbers, type, type == GL_UNSIGNED_BYTE, sizeof(Corner),
                           reinterpret_cast<const void*>(at));
  };
  has(Attribute::Position, 3, GL_FLOAT, offsetof(Corner, Place));
  has(Attribute::Uv, 2, GL_FLOAT, offsetof(Corner, Uv));
  has(Attribute::Color, 4, GL_UNSIGNED_BYTE, offsetof(Corner, Color));
}

void LooseTriangles::Draw(std::size_t firstIndex, std::size_t count) {
  if (count == 0) return;
  device.BindVertices(vertexArray_);
  // The device wants an offset in bytes: index 6 starts at byte 24.
  device.DrawIndexed(static_cast<int>(count), GL_UNSIGNED_INT, firstIndex * sizeof(std::uint32_t));
}

}  // namespace engine
