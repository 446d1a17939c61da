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
  const Display* display = Display::Current();
  if (!vertexArray_ || !display || display->DeviceNumber() != deviceNumber_) return;
  device.ForgetVertices(vertexArray_);
  gl.DeleteVertexArrays(1, &vertexArray_);
}

bool LooseTriangles::Takes(const Mesh& mesh) {
  const std::size_t corners = mesh.Positions().size();
  return mesh.OftenChanging() && mesh.Normals().empty() && mesh.Weights().empty() &&
         mesh.Uvs().size() == corners && mesh.ByteColors().size() == corners;
}

void LooseTriangles::Clear() {
  corners_.clear();
  indices_.clear();
}

std::uint32_t LooseTriangles::AddCorners(const Mesh& mesh, const Mat4& place) {
  const std::size_t first = corners_.size(), count = mesh.Positions().size();
  corners_.resize(first + count);
  Corner* to = &corners_[first];
  for (std::size_t i = 0; i < count; ++i, ++to) {
    to->Place = place * Vec4(mesh.Positions()[i], 1);
    to->Uv = mesh.Uvs()[i];
    to->Color = mesh.ByteColors()[i];
  }
  return static_cast<std::uint32_t>(first);
}

void LooseTriangles::AddPart(std::uint32_t corners, const Mesh& mesh, int part) {
  const std::size_t before = indices_.size();
  for (const std::uint32_t index : mesh.Indices(part)) {
    if (index >= mesh.Positions().size()) return indices_.resize(before);
    indices_.push_back(corners + index);
  }
}

void LooseTriangles::Fill() {
  if (indices_.empty()) return;
  const std::uint32_t now = Display::Current()->DeviceNumber();
  const bool isNew = deviceNumber_ != now;
  if (isNew) gl.GenVertexArrays(1, &vertexArray_);
  deviceNumber_ = now;
  device.BindVertices(vertexArray_);
  cornersBuffer_.Fill(corners_.data(), corners_.size() * sizeof(Corner));
  indicesBuffer_.Fill(indices_.data(), indices_.size() * sizeof indices_[0]);
  if (!isNew) return;
  const auto has = [](Attribute attribute, int numbers, GLenum type, std::size_t at) {
    const auto slot = static_cast<GLuint>(attribute);
    gl.EnableVertexAttribArray(slot);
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
  device.DrawIndexed(static_cast<int>(count), GL_UNSIGNED_INT, firstIndex * sizeof indices_[0]);
}

}  // namespace engine
