/*
 * Makes test meshes in code. Ball, Ground and Tube hand Sheet a function from the unit square to
 * space, and Sheet lays the grid, texture coordinates and triangles; Box builds its six sides
 * itself. Such a function must run x and y so that the clockwise side faces outwards.
 */
#include "solids.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace tests {

using engine::Mesh;
using engine::Vec2;
using engine::Vec3;
using engine::Vec4;

namespace {

// A sheet of `across` by `up` squares whose points `at` places; seen from where they run clockwise.
template <class At>
std::unique_ptr<Mesh> Sheet(int across, int up, float uvTimes, const At& at) {
  std::vector<Vec3> positions;
  std::vector<Vec2> uvs;
  std::vector<std::uint32_t> indices;
  for (int y = 0; y <= up; ++y)
    for (int x = 0; x <= across; ++x) {
      const Vec2 part(static_cast<float>(x) / static_cast<float>(across),
                      static_cast<float>(y) / static_cast<float>(up));
      positions.push_back(at(part));
      uvs.push_back(part * uvTimes);
      // The last column and row start no square. On round shapes the last column lies on the first
      // but has its own texture coordinate, 1 instead of 0.
      if (x == across || y == up) continue;
      const auto corner = static_cast<std::uint32_t>(y * (across + 1) + x);
      const auto above = corner + static_cast<std::uint32_t>(across) + 1;
      for (std::uint32_t index : {corner, above, corner + 1, above, above + 1, corner + 1})
        indices.push_back(index);
    }
  auto mesh = std::make_unique<Mesh>();
  mesh->SetPositions(positions);
  mesh->SetUvs(uvs);
  mesh->SetIndices(indices);
  mesh->RecomputeNormals();
  return mesh;
}

constexpr float Turn = 2 * std::numbers::pi_v<float>;

}  // namespace

std::unique_ptr<Mesh> Box(Vec3 size) {
  std::vector<Vec3> positions;
  std::vector<Vec2> uvs;
  std::vector<std::uint32_t> indices;
  for (int axis = 0; axis < 3; ++axis)
    for (float side : {-1.0f, 1.0f}) {
      Vec3 out(0), right(0), up(0);
      out[axis] = side;
      // On the sides facing up and down z serves as up, since y would run along out and make the
      // cross product zero.
      up[axis == 1 ? 2 : 1] = 1;
      right = glm::cross(out, up);  // to the right of who looks at this side
      const auto first = static_cast<std::uint32_t>(positions.size());
      for (int corner = 0; corner < 4; ++corner) {
        const Vec2 uv(corner & 1, corner >> 1);
        positions.push_back((out + right * (uv.x * 2 - 1) + up * (uv.y * 2 - 1)) * size * 0.5f);
        uvs.push_back(uv);
      }
      for (std::uint32_t index : {0, 2, 1, 2, 3, 1}) indices.push_back(first + index);
    }
  auto mesh = std::make_unique<Mesh>();
  mesh->SetPositions(positions);
  mesh->SetUvs(uvs);
  mesh->SetIndices(indices);
  mesh->RecomputeNormals();
  return mesh;
}

std::unique_ptr<Mesh> Ball(float radius, int rings) {
  auto ball = Sheet(rings * 2, rings, 1, [&](Vec2 part) {
    const float round = part.x * Turn, up = (part.y - 0.5f) * Turn / 2;
    return Vec3(std::cos(round) * std::cos(up), std::sin(up), std::sin(round) * std::cos(up)) *
           radius;
  });
  // Around the origin a normal is the position divided by the radius, which gives the doubled
  // corners at the seam matching normals.
  std::vector<Vec3> normals = ball->Positions();
  for (Vec3& normal : normals) normal /= radius;
  ball->SetNormals(normals);
  return ball;
}

std::unique_ptr<Mesh> Ground(float size, int cells, float uvTimes) {
  return Sheet(cells, cells, uvTimes,
               [&](Vec2 part) { return Vec3(part.x - 0.5f, 0, part.y - 0.5f) * size; });
}

std::unique_ptr<Mesh> Tube(float radius, float height, int bones) {
  auto tube = Sheet(12, bones * 4, 1, [&](Vec2 part) {
    const float round = part.x * Turn;
    // Pulls the last row in to the axis and so closes the top. With 8 bones there are 32 rows and
    // the one before ends at 0.969; with 9 bones two rows would be pulled in.
    const float narrow = part.y > 0.97f ? 0.0f : 1.0f;
    return Vec3(std::cos(round) * radius * narrow, part.y * height,
                std::sin(round) * radius * narrow);
  });
  std::vector<Vec4> weights;
  std::vector<Mesh::BoneNumbers> numbers;
  for (const Vec3& position : tube->Positions()) {
    // A bone has full weight at the middle of its section, and corners between two middles share.
    // With 8 bones and height 14, a corner at 7 gives 3.5: half bone 3, half bone 4. The clamp
    // leaves both ends to one bone.
    const float at = std::clamp(position.y / height * static_cast<float>(bones) - 0.5f, 0.0f,
                                static_cast<float>(bones - 1));
    const auto bone = static_cast<std::uint8_t>(at);
    const auto next = static_cast<std::uint8_t>(std::min(bone + 1, bones - 1));
    const float part = at - static_cast<float>(bone);
    weights.push_back({1 - part, part, 0, 0});
    numbers.push_back({bone, next, 0, 0});
  }
  tube->SetSkin(weights, numbers);
  return tube;
}

}  // namespace tests
