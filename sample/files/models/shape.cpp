/*
 * Gathers textured triangles into groups by material and cloth, and turns each group into an
 * indexed mesh. `Tube`, `Box`, `Quad` and `Sheet` all end in `Triangle`, which drops triangles
 * without area, sets their winding and asks the current binding for bone shares. Binding and drape
 * touch only what is added after them, while `Move` and `Stiffen` change what is there already.
 * `Meshes` leaves the shape as it was: it merges equal corners, rounds bone weights to bytes and
 * lays the threads of cloth.
 */
#include "sample/files/models/shape.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <numbers>
#include <numeric>
#include <set>
#include <tuple>

namespace sample {
namespace {

constexpr float Turn = 2 * std::numbers::pi_v<float>;

Vec3 Direction(Vec3 way, Vec3 otherwise) {
  const float length = glm::length(way);
  return length > 1e-5f ? way / length : otherwise;
}

// Next to nothing for what shines, see `Patch`; the client knows both kinds by that.
Vec3 NormalOf(const Patch& patch, Vec3 normal) {
  if (patch.Shines) return Vec3(0);
  return patch.LitByNight ? Vec3(0, -0.0005f, 0) : Direction(normal, {0, 1, 0});
}

}  // namespace

// A set never moves its strings as it grows, so views handed out earlier stay good. The lock is
// there because all callers share the one set.
std::string_view BoneName(std::string_view name) {
  static std::mutex mutex;
  static std::set<std::string, std::less<>> names;
  const std::lock_guard lock(mutex);
  const auto found = names.find(name);
  return found != names.end() ? *found : *names.emplace(name).first;
}

void Shape::Triangle(const Patch& patch, const std::array<Vec3, 3>& corners,
                     const std::array<Vec2, 3>& uvs, const std::array<Vec3, 3>& normals) {
  const Vec3 face = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
  // Pointed tubes rely on this: a ring of no width gives one triangle without area for each side.
  if (glm::length(face) < 1e-6f) return;
  // A mesh stores one wind, so cloth under another wind gets a group of its own. A group keeps the
  // drape it was opened with.
  auto group = std::ranges::find_if(groups_, [&](const Group& one) {
    return one.Material == patch.Material && one.Cloth.has_value() == drape_.has_value() &&
           (!drape_ || one.Cloth->Wind == drape_->Wind);
  });
  if (group == groups_.end()) group = groups_.insert(group, Group{patch.Material, drape_, {}});
  // Clockwise, seen from where the normals point.
  const bool turned = glm::dot(face, normals[0] + normals[1] + normals[2]) < 0;
  for (const std::size_t i : {0, turned ? 2 : 1, turned ? 1 : 2})
    group->Corners.push_back({corners[i], NormalOf(patch, normals[i]), patch.At(uvs[i]),
                              binding_ ? binding_(corners[i]) : Shares()});
}

void Shape::FlatTriangle(const Patch& patch, const std::array<Vec3, 3>& corners,
                         const std::array<Vec2, 3>& uvs, Vec3 outwards) {
  Vec3 normal = glm::cross(corners[1] - corners[0], corners[2] - corners[0]);
  // `outwards` only picks the side; the normal itself comes from the corners, so a rough direction
  // will do.
  if (glm::dot(normal, outwards) < 0) normal = -normal;
  normal = Direction(normal, outwards);
  Triangle(patch, corners, uvs, {normal, normal, normal});
}

void Shape::Quad(const Patch& patch, const std::array<Vec3, 4>& corners, Vec3 outwards) {
  const std::array<Vec2, 4> uvs = {Vec2(0, 1), Vec2(1, 1), Vec2(1, 0), Vec2(0, 0)};
  FlatTriangle(patch, {corners[0], corners[1], corners[2]}, {uvs[0], uvs[1], uvs[2]}, outwards);
  FlatTriangle(patch, {corners[0], corners[2], corners[3]}, {uvs[0], uvs[2], uvs[3]}, outwards);
}

// Needs at least two rings, and one entry in `look.V` for each of them unless it is empty.
void Shape::Tube(const Patch& patch, const std::vector<Ring>& rings, const TubeLook& look) {
  struct Round {
    std::vector<Vec3> Places, Normals;
    float V;
  };
  std::vector<Round> rounds;
  std::vector<float> lengths = {0};
  for (std::size_t i = 1; i < rings.size(); ++i)
    lengths.push_back(lengths.back() + glm::distance(rings[i].Middle, rings[i - 1].Middle));
  const std::size_t last = rings.size() - 1;
  for (std::size_t i = 0; i <= last; ++i) {
    const Ring& ring = rings[i];
    const Vec3 before = rings[i == 0 ? 0 : i - 1].Middle,
               after = rings[std::min(i + 1, last)].Middle;
    const Vec3 along = Direction(after - before, {0, 1, 0});
    Vec3 right = glm::cross(along, look.Front);
    if (glm::length(right) < 0.05f) right = glm::cross(along, Vec3(0, 1, 0.2f));
    right = glm::normalize(right);
    const Vec3 front = glm::normalize(glm::cross(right, along));
    Round round{{}, {}, look.V.empty() ? lengths[i] / std::max(lengths.back(), 1e-4f) : look.V[i]};
    // One corner more than there are sides: the first and the last share a place, but u is 0 at
    // one and `Times` at the other, so the picture doesn't run backwards over the last side.
    for (int side = 0; side <= look.Sides; ++side) {
      // With 4 sides and a twist of 0.5 the corners lie at 45, 135, 225 and 315 degrees, so flat
      // sides face front and right.
      const float turn =
          (static_cast<float>(side) + look.Twist) / static_cast<float>(look.Sides) * Turn;
      const Vec3 out = right * (std::cos(turn) * ring.Side) + front * (std::sin(turn) * ring.Front);
      round.Places.push_back(ring.Middle + out);
      // A ring of no width has no outward direction; its normals point along the tube instead,
      // backwards at the first ring and onwards at later ones.
      round.Normals.push_back(Direction(out, i == 0 ? -along : along));
    }
    rounds.push_back(std::move(round));
  }
  const auto sides = static_cast<std::size_t>(look.Sides);
  for (std::size_t i = 0; i < last; ++i)
    for (std::size_t side = 0; side < sides; ++side) {
      const Round &low = rounds[i], &high = rounds[i + 1];
      const float from = static_cast<float>(side) / static_cast<float>(sides) * look.Times;
      const float to = static_cast<float>(side + 1) / static_cast<float>(sides) * look.Times;
      const Vec3 &a = low.Places[side], &b = low.Places[side + 1], &c = high.Places[side + 1],
                 &d = high.Places[side];
      const Vec3 &na = low.Normals[side], &nb = low.Normals[side + 1], &nc = high.Normals[side + 1],
                 &nd = high.Normals[side];
      Triangle(patch, {a, c, d}, {Vec2(from, low.V), Vec2(to, high.V), Vec2(from, high.V)},
               {na, nc, nd});
      Triangle(patch, {a, b, c}, {Vec2(from, low.V), Vec2(to, low.V), Vec2(to, high.V)},
               {na, nb, nc});
    }
  // Only the last end gets a lid; `Capped` does nothing for the first.
  if (!look.Capped) return;
  const Vec3 outwards = Direction(rings[last].Middle - rings[last - 1].Middle, {0, 1, 0});
  for (std::size_t side = 0; side < sides; ++side)
    FlatTriangle(patch,
                 {rings[last].Middle, rounds[last].Places[side], rounds[last].Places[side + 1]},
                 {Vec2(0.5f, 1), Vec2(0, 1), Vec2(1, 1)}, outwards);
}

// `least` has to be below `greatest` on each axis, or faces land on the side opposite to their
// normals.
void Shape::Box(const Patch& patch, Vec3 least, Vec3 greatest) {
  const Vec3 middle = (least + greatest) * 0.5f, half = (greatest - least) * 0.5f;
  for (int axis = 0; axis < 3; ++axis)
    for (const float side : {-1.0f, 1.0f}) {
      Vec3 out(0), up(0);
      out[axis] = side;
      up[axis == 1 ? 2 : 1] = 1;
      const Vec3 right = glm::cross(out, up);
      const auto corner = [&](float x, float y) {
        return middle + (out + right * x + up * y) * half;
      };
      Quad(patch, {corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)}, out);
    }
}

void Shape::Sheet(const Patch& patch, int columns, int rows,
                  const std::function<Vec3(float, float)>& place) {
  const auto uv = [&](int column, int row) {
    return Vec2(static_cast<float>(column) / static_cast<float>(columns),
                static_cast<float>(row) / static_cast<float>(rows));
  };
  const auto normal = [&](Vec2 at) {
    constexpr float Near = 0.02f;
    // `place` is asked for u from -0.02 to 1.02, so a sheet that closes on itself gets equal
    // normals on both edges of its seam. v stays within 0 and 1, with a shorter step at the ends.
    const Vec3 right = place(at.x + Near, at.y) - place(at.x - Near, at.y);
    const Vec3 down =
        place(at.x, std::min(at.y + Near, 1.0f)) - place(at.x, std::max(at.y - Near, 0.0f));
    return glm::normalize(glm::cross(right, down));
  };
  const auto add = [&](const std::array<Vec2, 3>& at) {
    Triangle(patch, {place(at[0].x, at[0].y), place(at[1].x, at[1].y), place(at[2].x, at[2].y)}, at,
             {normal(at[0]), normal(at[1]), normal(at[2])});
  };
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column) {
      const Vec2 a = uv(column, row), b = uv(column + 1, row), c = uv(column + 1, row + 1),
                 d = uv(column, row + 1);
      add({a, b, c});
      add({a, c, d});
    }
}

void Shape::BindTo(std::string_view bone) {
  binding_ = [bone = BoneName(bone)](Vec3) { return Shares{Share{bone, 1}}; };
}

void Shape::Stiffen() {
  // Groups stay apart, so a material with both cloth and stiff parts still gives two meshes.
  // Binding and drape remain set for what comes next.
  for (Group& group : groups_) {
    group.Cloth.reset();
    for (Corner& corner : group.Corners) corner.Bones = {};
  }
}

void Shape::Move(Vec3 by, float degrees, float times) {
  const engine::Quat turn = glm::angleAxis(glm::radians(degrees), Vec3(0, 1, 0));
  for (Group& group : groups_)
    for (Corner& corner : group.Corners) {
      // Turned and scaled about the origin, then shifted: at 90 degrees and times 2, (0, 0, 1)
      // lands on (2, 0, 0) plus `by`. Bone shares stay as chosen at the old place.
      corner.Place = turn * corner.Place * times + by;
      corner.Normal = turn * corner.Normal;
    }
}

int Shape::Triangles() const {
  std::size_t corners = 0;
  for (const Group& group : groups_) corners += group.Corners.size();
  return static_cast<int>(corners / 3);
}

std::vector<gamedata::MeshFile> Shape::Meshes() const {
  std::vector<gamedata::MeshFile> meshes;
  for (const Group& group : groups_) meshes.push_back(Mesh(name_, group));
  return meshes;
}

gamedata::MeshFile Shape::Mesh(const std::string& name, const Group& group) {
  gamedata::MeshFile mesh{.Name = name, .Material = group.Material};
  using Key = std::tuple<float, float, float, float, float, float, float, float, Shares>;
  // Indices have 16 bits, so a group can hold at most 65536 different corners.
  std::map<Key, std::uint16_t> known;  // equal corners are stored once
  for (const Corner& corner : group.Corners) {
    const Vec3 &p = corner.Place, &n = corner.Normal;
    const auto [found, isNew] =
        known.try_emplace(Key(p.x, p.y, p.z, n.x, n.y, n.z, corner.Uv.x, corner.Uv.y, corner.Bones),
                          static_cast<std::uint16_t>(mesh.Positions.size()));
    mesh.Indices.push_back(found->second);
    if (!isNew) continue;
    mesh.Positions.push_back(p);
    mesh.Normals.push_back(n);
    mesh.Uvs.push_back(corner.Uv);
    if (corner.Bones[0].Bone.empty()) continue;
    mesh.Flags |= gamedata::MeshFile::HasSkin;
    float sum = 0;
    for (const Share& share : corner.Bones) sum += share.Weight;
    gamedata::MeshFile::Skin skin{};
    int left = 255;
    // From the last share to the first, so that the largest takes what is left and the bytes sum
    // to 255: weights of 3 and 1 give 64 to the second and 191 to the first.
    for (std::size_t i = corner.Bones.size(); i-- > 0;) {
      const Share& share = corner.Bones[i];
      if (share.Bone.empty()) continue;
      auto number = std::ranges::find(mesh.Bones, share.Bone);
      // Numbers count within this mesh, in the order in which bones turn up, and have to fit a
      // byte.
      if (number == mesh.Bones.end()) number = mesh.Bones.emplace(number, share.Bone);
      const int part = i == 0 ? left : static_cast<int>(std::lround(share.Weight / sum * 255));
      skin[i] = {static_cast<std::uint8_t>(number - mesh.Bones.begin()),
                 static_cast<std::uint8_t>(part)};
      left -= part;
    }
    mesh.Skins.push_back(skin);
  }
  if (group.Cloth) Weave(mesh, *group.Cloth);
  return mesh;
}

// Threads run down and across, as those of the picture do, and between corners that lie upon each
// other, such as a seam has them. They are pulled tight from above.
void Shape::Weave(gamedata::MeshFile& mesh, const Drape& drape) {
  mesh.Flags |= gamedata::MeshFile::HasCloth;
  gamedata::MeshFile::Cloth& cloth = mesh.ClothPart;
  for (const Vec3& place : mesh.Positions) {
    // Asked at the place the corner has after any `Move`, not where it was added.
    const bool held = drape.Held(place);
    cloth.Corners.push_back({held ? 0.0f : 1.0f, held});
  }
  std::set<std::pair<std::uint32_t, std::uint32_t>> threads;
  for (std::size_t i = 0; i < mesh.Indices.size(); i += 3)
    for (std::size_t side = 0; side < 3; ++side) {
      const auto ends =
          std::minmax<std::uint32_t>(mesh.Indices[i + side], mesh.Indices[i + (side + 1) % 3]);
      // A side along a row or a column changes only u or v. In a sheet of 4 by 2 pieces over a
      // whole picture, (0.25, 0) passes and the diagonal (0.25, 0.5) is left out.
      const Vec2 way = mesh.Uvs[ends.first] - mesh.Uvs[ends.second];
      if (std::min(std::abs(way.x), std::abs(way.y)) < 1e-4f) threads.insert(ends);
    }
  const auto count = static_cast<std::uint32_t>(mesh.Positions.size());
  // `Mesh` keeps corners at one place apart if their uvs or normals differ; a thread of next to no
  // length ties them, or the seam could open. Each pair is compared, so time grows with the square
  // of the corners.
  for (std::uint32_t a = 0; a < count; ++a)
    for (std::uint32_t b = a + 1; b < count; ++b)
      if (glm::distance(mesh.Positions[a], mesh.Positions[b]) < 1e-3f) threads.insert({a, b});
  for (const auto& [a, b] : threads)
    cloth.Edges.push_back({a, b, glm::distance(mesh.Positions[a], mesh.Positions[b])});
  // Highest first, by the sum of both ends. Stable, so edges of equal height keep the order of the
  // set.
  std::ranges::stable_sort(cloth.Edges, std::greater(), [&](const auto& edge) {
    return mesh.Positions[edge.A].y + mesh.Positions[edge.B].y;
  });
  cloth.EdgeOrder.resize(cloth.Edges.size());
  // The edges are sorted already, so they are simply taken as 0, 1, 2 and on.
  std::iota(cloth.EdgeOrder.begin(), cloth.EdgeOrder.end(), 0u);
  cloth.C = 0.84f;
  cloth.G = drape.Heavy;
  cloth.Kw = drape.Light;
  cloth.N = drape.Gusts;
  cloth.WindMode = drape.Wind != Vec3(0);
  cloth.Wind = drape.Wind;
}

}  // namespace sample
