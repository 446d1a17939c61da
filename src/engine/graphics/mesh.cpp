/*
 * Keeps the arrays of a mesh in main memory and sends them to the device only when it is about to
 * be drawn. Setters copy what they are given and mark it stale; `Prepare` makes the device objects
 * if need be, binds them, uploads what is stale and tells whether the indices stay within the
 * positions. Only after that can `DrawPart` draw. Bounds and bone spheres are just as lazy, worked
 * out at the first question after a change. One list of all meshes gives each its place, and the
 * destructor keeps it without gaps.
 */
#include "engine/graphics/mesh.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/program.h"

namespace engine {
namespace {

// Made within the constructor of the first mesh, so it is destroyed after static meshes such as
// the one in `Square`, whose destructor still needs it.
std::vector<Mesh*>& AllMeshes() {
  static std::vector<Mesh*> all;
  return all;
}

template <class T>
void Assign(std::vector<T>& to, std::span<const T> from) {
  to.assign(from.begin(), from.end());
}

}  // namespace

Mesh::Mesh(std::string name) : name_(std::move(name)), parts_(1), place_(AllMeshes().size()) {
  AllMeshes().push_back(this);
}

Mesh::~Mesh() {
  auto& all = AllMeshes();
  // The last mesh moves into the gap and learns its new place, so no search is needed. Of three
  // meshes, when the one at 0 goes, the one at 2 becomes 0. For the last mesh itself this changes
  // nothing.
  all[place_] = all.back();
  all[place_]->place_ = place_;
  all.pop_back();
  const Display* display = Display::Current();
  // The names mean something only on the device that made them; on another the same numbers could
  // belong to other meshes.
  if (!display || display->DeviceNumber() != deviceNumber_) return;
  device.ForgetVertices(vertexArray_);
  gl.DeleteVertexArrays(1, &vertexArray_);
  gl.DeleteBuffers(1, &vertexBuffer_);
  gl.DeleteBuffers(1, &indexBuffer_);
}

std::size_t Mesh::LiveCount() {
  return AllMeshes().size();
}

// Takes the values, but no device names. The stale flags of the copy begin as true, so it makes
// its own buffers at its first `Prepare`, and its own bone spheres when asked.
std::unique_ptr<Mesh> Mesh::Copy() const {
  auto copy = std::make_unique<Mesh>(name_);
  copy->positions_ = positions_;
  copy->normals_ = normals_;
  copy->uvs_ = uvs_;
  copy->secondUvs_ = secondUvs_;
  copy->colors_ = colors_;
  copy->byteColors_ = byteColors_;
  copy->weights_ = weights_;
  copy->bones_ = bones_;
  copy->parts_ = parts_;
  copy->partCount_ = partCount_;
  copy->oftenChanging_ = oftenChanging_;
  copy->bounds_ = bounds_;
  copy->boundsStale_ = boundsStale_;
  copy->boundsByHand_ = boundsByHand_;
  return copy;
}

void Mesh::SetPositions(std::span<const Vec3> positions) {
  Assign(positions_, positions);
  verticesStale_ = true;
  if (!boundsByHand_) boundsStale_ = boneSpheresStale_ = true;
}
void Mesh::SetNormals(std::span<const Vec3> normals) {
  Assign(normals_, normals);
  verticesStale_ = true;
}
void Mesh::SetUvs(std::span<const Vec2> uvs) {
  Assign(uvs_, uvs);
  verticesStale_ = true;
}
void Mesh::SetSecondUvs(std::span<const Vec2> uvs) {
  Assign(secondUvs_, uvs);
  verticesStale_ = true;
}
void Mesh::SetColors(std::span<const Color> colors) {
  Assign(colors_, colors);
  byteColors_.clear();
  verticesStale_ = true;
}
void Mesh::SetColors(std::span<const Bytes4> colors) {
  Assign(byteColors_, colors);
  // Only one form of colours may remain: `UploadVertices` takes `colors_` whenever it isn't empty,
  // so old ones would hide the new bytes.
  colors_.clear();
  verticesStale_ = true;
}
void Mesh::SetSkin(std::span<const Vec4> weights, std::span<const BoneNumbers> bones) {
  Assign(weights_, weights);
  Assign(bones_, bones);
  verticesStale_ = boneSpheresStale_ = true;
}

void Mesh::SetIndices(std::span<const std::uint32_t> indices, int part) {
  if (part >= partCount_) SetPartCount(part + 1);
  Assign(parts_[static_cast<std::size_t>(part)], indices);
  indicesStale_ = true;
}

void Mesh::SetPartCount(int count) {
  partCount_ = std::max(1, count);
  if (parts_.size() < static_cast<std::size_t>(partCount_))
    parts_.resize(static_cast<std::size_t>(partCount_));
  // Parts beyond the count are emptied rather than removed, so their memory serves again when the
  // count grows. They must be empty, since `RecomputeNormals` and `UploadIndices` go through the
  // whole of `parts_`.
  for (std::size_t i = static_cast<std::size_t>(partCount_); i < parts_.size(); ++i)
    parts_[i].clear();
  indicesStale_ = true;
}

void Mesh::Clear() {
  positions_.clear();
  normals_.clear();
  uvs_.clear();
  secondUvs_.clear();
  colors_.clear();
  byteColors_.clear();
  weights_.clear();
  bones_.clear();
  for (auto& part : parts_) part.clear();
  verticesStale_ = indicesStale_ = boneSpheresStale_ = true;
  if (!boundsByHand_) boundsStale_ = true;
}

// Adds up the normals of the triangles around each vertex, then makes the sums one unit long. The
// cross product is as long as twice the triangle's area, so large triangles count for more.
// Vertices in no triangle, or whose sum cancels out, keep zero.
void Mesh::RecomputeNormals() {
  normals_.assign(positions_.size(), Vec3(0));
  for (const auto& part : parts_) {
    for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
      const std::uint32_t a = part[i], b = part[i + 1], c = part[i + 2];
      if (std::max({a, b, c}) >= positions_.size()) continue;
      // Clockwise in a left-handed space: this cross product points to the front.
      const Vec3 normal = glm::cross(positions_[b] - positions_[a], positions_[c] - positions_[a]);
      normals_[a] += normal;
      normals_[b] += normal;
      normals_[c] += normal;
    }
  }
  for (Vec3& normal : normals_)
    if (const float length = glm::length(normal); length > 0) normal /= length;
  verticesStale_ = true;
}

const Bounds& Mesh::LocalBounds() const {
  if (boundsStale_) {
    bounds_ = {};
    for (const Vec3& position : positions_) bounds_.Add(position);
    boundsStale_ = false;
  }
  return bounds_;
}

void Mesh::SetBounds(const Bounds& bounds) {
  bounds_ = bounds;
  boundsByHand_ = true;
  boundsStale_ = false;
}

// Each sphere stands at the number of its bone: a skin that uses only bones 0 and 3 gives four,
// where 1 and 2 have radius -1. It comes from the box around the bone's vertices, with the length
// of the box's extent as radius.
const std::vector<Vec4>& Mesh::BoneSpheres() const {
  if (!std::exchange(boneSpheresStale_, false)) return boneSpheres_;
  std::vector<Bounds> boxes;
  for (std::size_t i = 0; i < std::min({positions_.size(), weights_.size(), bones_.size()}); ++i)
    for (int each = 0; each < 4; ++each) {
      // An unused slot still holds some bone number; counting it would widen that bone's box by a
      // vertex it doesn't move.
      if (weights_[i][each] <= 0) continue;
      const std::size_t bone = bones_[i][static_cast<std::size_t>(each)];
      if (boxes.size() <= bone) boxes.resize(bone + 1);
      boxes[bone].Add(positions_[i]);
    }
  boneSpheres_.clear();
  for (const Bounds& box : boxes)
    boneSpheres_.push_back(box.Empty() ? Vec4(0, 0, 0, -1)
                                       : Vec4(box.Center(), glm::length(box.Extent())));
  return boneSpheres_;
}

void Mesh::MakeOnDevice() {
  deviceNumber_ = Display::Current()->DeviceNumber();
  gl.GenVertexArrays(1, &vertexArray_);
  gl.GenBuffers(1, &vertexBuffer_);
  gl.GenBuffers(1, &indexBuffer_);
  // Nothing has been told to the new vertex array, so `UploadVertices` must describe every
  // attribute again.
  layout_.clear();
  verticesStale_ = indicesStale_ = true;
}

bool Mesh::Prepare() {
  if (positions_.empty()) return false;
  if (deviceNumber_ != Display::Current()->DeviceNumber()) MakeOnDevice();
  // Bound before the uploads: a vertex array records the attribute pointers and the index buffer
  // that are set while it is bound.
  device.BindVertices(vertexArray_);
  if (std::exchange(verticesStale_, false)) UploadVertices();
  if (std::exchange(indicesStale_, false)) UploadIndices();
  // Compared on each call, as positions can become fewer while the indices stay the same.
  return greatestIndex_ < positions_.size();
}

// Each kind of value lies in one piece, one after the other.
void Mesh::UploadVertices() {
  struct Stream {
    engine::Attribute Attribute;
    int Numbers;
    GLenum Type;
    bool Normalized;
    const void* Data;
    std::size_t Size;  // 0 unless there are as many as positions
  };
  const auto stream = [&](Attribute attribute, int numbers, GLenum type, const auto& values,
                          bool normalized = false) {
    // A stream of another length counts as absent; read for all vertices, a shorter one would end
    // too early.
    const bool fits = values.size() == positions_.size();
    return Stream{attribute,  numbers,       type,
                  normalized, values.data(), fits ? values.size() * sizeof values[0] : 0};
  };
  const Stream streams[] = {
      stream(Attribute::Position, 3, GL_FLOAT, positions_),
      stream(Attribute::Uv, 2, GL_FLOAT, uvs_),
      colors_.empty() ? stream(Attribute::Color, 4, GL_UNSIGNED_BYTE, byteColors_, true)
                      : stream(Attribute::Color, 4, GL_FLOAT, colors_),
      stream(Attribute::Normal, 3, GL_FLOAT, normals_),
      stream(Attribute::Weights, 4, GL_FLOAT, weights_),
      stream(Attribute::Bones, 4, GL_UNSIGNED_BYTE, bones_),
      stream(Attribute::Uv2, 2, GL_FLOAT, secondUvs_),
  };
  std::size_t total = 0;
  for (const Stream& each : streams) total += each.Size;
  gl.BindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
  // New storage each time, even at the same size: draws already given to the device keep the old
  // values.
  gl.BufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(total), nullptr,
                oftenChanging_ ? GL_STREAM_DRAW : GL_STATIC_DRAW);
  const bool known = !layout_.empty();
  layout_.resize(2 * std::size(streams));
  std::size_t at = 0;
  for (std::size_t i = 0; i < std::size(streams); ++i) {
    const Stream& each = streams[i];
    if (each.Size > 0)
      gl.BufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(at),
                       static_cast<GLsizeiptr>(each.Size), each.Data);
    // One is added so that 0 can mean absent, though positions begin at byte 0. For the four
    // corners of `Square` positions take 48 bytes, uvs 32 and normals 48: the places are 1, 49, 0
    // for the colours and 81 for the normals. The type is compared too, since colours can change
    // between floats and bytes at the same place.
    const std::size_t place = each.Size > 0 ? at + 1 : 0;
    const std::size_t kind = each.Type;
    if (!known || layout_[2 * i] != place || layout_[2 * i + 1] != kind) {
      const auto slot = static_cast<GLuint>(each.Attribute);
      if (each.Size > 0) {
        gl.EnableVertexAttribArray(slot);
        gl.VertexAttribPointer(slot, each.Numbers, each.Type, each.Normalized, 0,
                               reinterpret_cast<const void*>(at));
      } else {
        gl.DisableVertexAttribArray(slot);
      }
      layout_[2 * i] = place;
      layout_[2 * i + 1] = kind;
    }
    at += each.Size;
  }
}

void Mesh::UploadIndices() {
  static std::vector<std::uint16_t> shorter;
  greatestIndex_ = 0;
  for (const auto& part : parts_)
    for (const std::uint32_t index : part) greatestIndex_ = std::max(greatestIndex_, index);
  // Two bytes reach up to 65535; a single index of 65536 makes all parts take four.
  shortIndices_ = greatestIndex_ <= 0xFFFF;
  const std::size_t width = shortIndices_ ? 2 : 4;
  std::size_t total = 0;
  partStarts_.resize(static_cast<std::size_t>(partCount_));
  for (std::size_t part = 0; part < partStarts_.size(); ++part) {
    // Parts lie one after the other: with six and three short indices they begin at bytes 0 and
    // 12, of 18.
    partStarts_[part] = total;
    total += parts_[part].size() * width;
  }
  gl.BindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
  gl.BufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(total), nullptr,
                oftenChanging_ ? GL_STREAM_DRAW : GL_STATIC_DRAW);
  for (std::size_t part = 0; part < partStarts_.size(); ++part) {
    const auto& indices = parts_[part];
    if (indices.empty()) continue;
    if (shortIndices_) shorter.assign(indices.begin(), indices.end());
    gl.BufferSubData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLintptr>(partStarts_[part]),
                     static_cast<GLsizeiptr>(indices.size() * width),
                     shortIndices_ ? static_cast<const void*>(shorter.data()) : indices.data());
  }
}

void Mesh::DrawPart(int part, int instances) const {
  const auto index = static_cast<std::size_t>(part);
  if (part >= partCount_ || parts_[index].empty()) return;
  device.DrawIndexed(static_cast<int>(parts_[index].size()),
                     shortIndices_ ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, partStarts_[index],
                     instances);
}

Mesh& Mesh::Square() {
  static const auto square = [] {
    auto mesh = std::make_unique<Mesh>("Square");
    const Vec3 corners[] = {{-0.5f, -0.5f, 0}, {0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}};
    const Vec3 normals[] = {{0, 0, -1}, {0, 0, -1}, {0, 0, -1}, {0, 0, -1}};
    const Vec2 uvs[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
    const std::uint32_t indices[] = {0, 2, 1, 2, 3, 1};
    mesh->SetPositions(corners);
    mesh->SetNormals(normals);
    mesh->SetUvs(uvs);
    mesh->SetIndices(indices);
    return mesh;
  }();
  return *square;
}

}  // namespace engine
