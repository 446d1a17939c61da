/*
 * Sorts the walkable triangles and the walls of placed objects into square buckets seen from
 * above, so that a question about one spot looks at few of them. Add places an object's surfaces
 * and enters copies through VisitBuckets, Take merges another set, and Drop removes a group. At
 * and FirstWall read through Find, which remembers its last answer, so whatever changes the
 * buckets has to forget it first. Even const questions write that memory, so two threads can't ask
 * one set at once.
 */
#include "world/terrain/walking_cells.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

namespace world {
namespace {

using engine::Vec2;
using engine::Vec3;

constexpr float Steepest = 0.3f;  // of the normal's upward part
// Buckets that one surface may cover, which is four regions along each side, and that all may have
// together. Damaged files ask for all memory.
constexpr double MostOfOne = 128 * 128, MostOfAll = 1 << 21;

float Cross(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}

// Null unless at each corner as many walls end as others begin again.
std::shared_ptr<WalkingCells::Outline> OutlineOf(const gamedata::WalkingFile& file) {
  std::map<std::pair<float, float>, int> corners;
  for (const auto& wall : file.Walls)
    for (const Vec2 end : {wall.From, wall.To}) ++corners[{end.x, end.y}];
  const auto isClosed = [](const auto& corner) { return corner.second % 2 == 0; };
  if (!std::ranges::all_of(corners, isClosed)) return nullptr;
  return std::make_shared<WalkingCells::Outline>();
}

}  // namespace

// Even-odd rule: a line from the point towards greater x crosses the outline an odd number of
// times if it starts inside. Comparing both ends with > gives a corner to one side only and skips
// level walls, which would divide by zero.
bool WalkingCells::Wall::Encloses(Vec2 at) const {
  bool inside = false;
  for (std::size_t i = 0; Around && i < Around->size(); i += 2) {
    const Vec2 from = (*Around)[i], to = (*Around)[i + 1];
    if ((from.y > at.y) != (to.y > at.y) &&
        at.x < from.x + (to.x - from.x) * (at.y - from.y) / (to.y - from.y))
      inside = !inside;
  }
  return inside;
}

bool WalkingCells::Cell::Covers(Vec2 at) const {
  // The products are distance times edge length: along an edge of 10 the overlap is 0.001. Both
  // signs are tried because triangles come in either winding.
  constexpr float Seam = 0.01f;  // neighbours overlap by this, so that nobody falls between them
  const float ab = Cross(B - A, at - A), bc = Cross(C - B, at - B), ca = Cross(A - C, at - C);
  return (ab >= -Seam && bc >= -Seam && ca >= -Seam) || (ab <= Seam && bc <= Seam && ca <= Seam);
}

template <class Visit>
bool WalkingCells::VisitBuckets(Vec2 least, Vec2 greatest, Visit visit) {
  const Vec2 steps = (greatest - least) / BucketSize + 1.0f;
  const double covered = static_cast<double>(steps.x) * static_cast<double>(steps.y);
  // Negated so that NaN fails too. An extent of 90 by 30 counts as 2.5 * 1.5 = 3.75 buckets, an
  // estimate made before any is created.
  if (!(covered <= MostOfOne) || added_ + covered > MostOfAll) return false;
  added_ += covered;
  for (std::int32_t z = Step(least.y); z <= Step(greatest.y); ++z)
    for (std::int32_t x = Step(least.x); x <= Step(greatest.x); ++x) visit(buckets_[KeyOf(x, z)]);
  return true;
}

bool WalkingCells::Add(const gamedata::WalkingFile& file, const engine::Mat4& place,
                       std::uint32_t object, std::uint32_t group) {
  last_ = nullptr;
  lastKey_ = ~Key{0};
  bool whole = true;
  const auto placed = [&](Vec3 point) { return Vec3(place * engine::Vec4(point, 1)); };
  for (const auto& triangle : file.Triangles) {
    const Vec3 a = placed(triangle[0]), b = placed(triangle[1]), c = placed(triangle[2]);
    Vec3 normal = glm::cross(b - a, c - a);
    const float length = glm::length(normal);
    // Triangles without area have length 0 and drop out here; what stays has an upward part that
    // HeightAt can divide by.
    if (!(std::abs(normal.y) > Steepest * length)) continue;
    normal /= normal.y < 0 ? -length : length;
    const Cell cell{{a.x, a.z}, {b.x, b.z}, {c.x, c.z}, normal, a.y, object, group};
    whole &= VisitBuckets(glm::min(cell.A, glm::min(cell.B, cell.C)),
                          glm::max(cell.A, glm::max(cell.B, cell.C)),
                          [&](Bucket& bucket) { bucket.Cells.push_back(cell); });
  }
  const std::shared_ptr<Outline> outline = OutlineOf(file);
  for (const auto& wall : file.Walls) {
    // Low rides on one end and High on the other, which fits the whole wall only while `place`
    // keeps upright things upright.
    const Vec3 from = placed({wall.From.x, wall.Low, wall.From.y}),
               to = placed({wall.To.x, wall.High, wall.To.y});
    const Wall standing{{from.x, from.z}, {to.x, to.z}, from.y, to.y, object, group, outline};
    // Walls already in buckets share this outline, which is complete after the loop. A wall
    // refused below still belongs to it, or the ring would have a gap.
    if (outline) outline->insert(outline->end(), {standing.From, standing.To});
    whole &=
        VisitBuckets(glm::min(standing.From, standing.To), glm::max(standing.From, standing.To),
                     [&](Bucket& bucket) { bucket.Walls.push_back(standing); });
  }
  return whole;
}

void WalkingCells::Take(WalkingCells other) {
  last_ = nullptr;
  lastKey_ = ~Key{0};
  for (auto& [key, from] : other.buckets_) {
    Bucket& to = buckets_[key];
    to.Cells.insert(to.Cells.end(), from.Cells.begin(), from.Cells.end());
    to.Walls.insert(to.Walls.end(), from.Walls.begin(), from.Walls.end());
  }
}

void WalkingCells::Drop(std::uint32_t group) {
  // Erasing a bucket would leave this pointing at freed memory.
  last_ = nullptr;
  lastKey_ = ~Key{0};
  for (auto at = buckets_.begin(); at != buckets_.end();) {
    Bucket& bucket = at->second;
    std::erase_if(bucket.Cells, [&](const Cell& cell) { return cell.Group == group; });
    std::erase_if(bucket.Walls, [&](const Wall& wall) { return wall.Group == group; });
    at = bucket.Cells.empty() && bucket.Walls.empty() ? buckets_.erase(at) : std::next(at);
  }
}

const WalkingCells::Bucket* WalkingCells::At(Vec2 point) const {
  return buckets_.empty() ? nullptr : Find(KeyOf(Step(point.x), Step(point.y)));
}

const WalkingCells::Bucket* WalkingCells::Find(Key key) const {
  if (key == lastKey_) return last_;
  const auto found = buckets_.find(key);
  last_ = found == buckets_.end() ? nullptr : &found->second;
  lastKey_ = key;
  return last_;
}

// Solves from + share * way = wall.From + onWall * along. On the way from (0, 0) to (10, 0), a
// wall from (4, -5) to (4, 5) gives across 100, share 0.4 and onWall 0.5. Parallel ways, and a way
// of no length, meet nothing.
std::optional<float> WalkingCells::Meets(Vec2 from, Vec2 to, const Wall& wall) {
  const Vec2 way = to - from, along = wall.To - wall.From, between = wall.From - from;
  const float across = Cross(way, along);
  if (std::abs(across) < 1e-6f) return {};
  const float share = Cross(between, along) / across, onWall = Cross(between, way) / across;
  constexpr float End = 1 + 1e-5f;  // what is missed there by rounding would never be met
  if (share <= 0 || share > End || onWall < 0 || onWall > 1) return {};
  return share;
}

}  // namespace world
