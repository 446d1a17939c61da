#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/core/shapes.h"

namespace engine {

// Triangles for the graphics device, in parts that take a material each. Front faces are clockwise.
// Owned by whoever made it, shared by handle. It can be rewritten at any time, several times a
// frame too: what was drawn before keeps its old shape. Main thread only.
class Mesh : public Mortal {
 public:
  using BoneNumbers = std::array<std::uint8_t, 4>;
  using Bytes4 = std::array<std::uint8_t, 4>;

  explicit Mesh(std::string name = {});
  ~Mesh();
  std::unique_ptr<Mesh> Copy() const;

  const std::string& Name() const { return name_; }
  // Will be rewritten about every frame.
  void SetOftenChanging(bool often) { oftenChanging_ = often; }
  bool OftenChanging() const { return oftenChanging_; }

  // Each carries as many as there are positions, or none.
  void SetPositions(std::span<const Vec3> positions);
  void SetNormals(std::span<const Vec3> normals);
  void SetUvs(std::span<const Vec2> uvs);
  void SetSecondUvs(std::span<const Vec2> uvs);
  void SetColors(std::span<const Color> colors);
  void SetColors(std::span<const Bytes4> colors);
  // Up to four bones for each vertex, as numbers into the matrices of its renderer.
  void SetSkin(std::span<const Vec4> weights, std::span<const BoneNumbers> bones);
  // Three indices a triangle. A mesh with one that points nowhere isn't drawn.
  void SetIndices(std::span<const std::uint32_t> indices, int part = 0);
  void SetPartCount(int count);
  // Nothing is left, but the memory for as much again.
  void Clear();
  void RecomputeNormals();

  const std::vector<Vec3>& Positions() const { return positions_; }
  const std::vector<Vec3>& Normals() const { return normals_; }
  const std::vector<Vec2>& Uvs() const { return uvs_; }
  const std::vector<Bytes4>& ByteColors() const { return byteColors_; }
  const std::vector<Vec4>& Weights() const { return weights_; }
  const std::vector<BoneNumbers>& Bones() const { return bones_; }
  int PartCount() const { return partCount_; }
  const std::vector<std::uint32_t>& Indices(int part = 0) const {
    return parts_[static_cast<std::size_t>(part)];
  }

  // Follow the positions until they are set by hand, and again after `RecomputeBounds`; so do the
  // spheres below.
  const Bounds& LocalBounds() const;
  void SetBounds(const Bounds& bounds);
  void RecomputeBounds() { boundsByHand_ = false, boundsStale_ = boneSpheresStale_ = true; }
  // Around the vertices that each bone moves: centre and radius, below 0 for none.
  const std::vector<Vec4>& BoneSpheres() const;

  // By the renderer: what the device needs is there and bound. False when there is nothing to draw.
  bool Prepare();
  void DrawPart(int part, int instances = 1) const;
  int PlaceInList() const { return static_cast<int>(place_); }  // small, no two alike at a time

  // One unit wide, standing upright, seen by who looks along +z.
  static Mesh& Square();
  static std::size_t LiveCount();

 private:
  void MakeOnDevice();
  void UploadVertices();
  void UploadIndices();

  std::string name_;
  std::vector<Vec3> positions_, normals_;
  std::vector<Vec2> uvs_, secondUvs_;
  std::vector<Color> colors_;
  std::vector<Bytes4> byteColors_;
  std::vector<Vec4> weights_;
  std::vector<BoneNumbers> bones_;
  std::vector<std::vector<std::uint32_t>> parts_;  // never fewer than were ever needed
  int partCount_ = 1;
  bool oftenChanging_ = false;
  bool verticesStale_ = true, indicesStale_ = true;
  mutable Bounds bounds_;
  mutable bool boundsStale_ = true;
  bool boundsByHand_ = false;
  mutable std::vector<Vec4> boneSpheres_;
  mutable bool boneSpheresStale_ = true;
  std::size_t place_;

  // On the device.
  std::uint32_t deviceNumber_ = 0;
  std::uint32_t vertexArray_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
  bool shortIndices_ = true;
  std::uint32_t greatestIndex_ = 0;
  std::vector<std::size_t> partStarts_;  // in bytes
  std::vector<std::size_t> layout_;      // where each kind of value begins, as last told
};

}  // namespace engine
