/*
 * Answers what height feet find at a spot and how far a straight walk gets, over terrain and
 * object cells together. The height queries share VisitCells, which passes on the cells that cover
 * a spot. Trace moves in strides and carries the height it has reached along, so that walls, steps
 * and blocked ground are judged from there and not from the start.
 */
#include "world/terrain/footing.h"

#include <algorithm>
#include <cmath>

#include "world/terrain/wall_height.h"

namespace world {
namespace {

using engine::Vec2;
using engine::Vec3;

constexpr float Stride = 2;  // between two looks at the ground
constexpr float Gap = 0.1f;  // left before an obstacle

}  // namespace

template <class Visit>
void Footing::VisitCells(float x, float z, Visit visit) const {
  const Vec2 at(x, z);
  if (const auto* bucket = Objects.At(at))
    for (const auto& cell : bucket->Cells)
      if (cell.Covers(at)) visit(cell, cell.HeightAt(at));
}

std::optional<Footing::Surface> Footing::SurfaceAt(float x, float reference, float z) const {
  std::optional<Surface> best;
  const auto offer = [&](float height, const WalkingCells::Cell* cell) {
    const float highest = reference + StepHeight;
    // With reference 10 the limit is 18: of 5, 17 and 30 the 17 wins, and of 30 and 40 the 30. The
    // order of offers matters only for equal heights, where the first stays, so terrain goes
    // before a cell.
    const bool better =
        !best || (height <= highest ? best->Height > highest || height > best->Height
                                    : height < best->Height);
    if (better) best = {height, cell};
  };
  if (const float terrain = Terrain.HeightAt(x, z); !std::isnan(terrain)) offer(terrain, nullptr);
  VisitCells(x, z, [&](const auto& cell, float height) { offer(height, &cell); });
  return best;
}

std::optional<float> Footing::CellHeightAt(Vec3 point) const {
  std::optional<float> nearest;
  VisitCells(point.x, point.z, [&](const auto&, float height) {
    const float away = std::abs(height - point.y);
    if (away <= StepHeight && (!nearest || away < std::abs(*nearest - point.y))) nearest = height;
  });
  return nearest;
}

std::optional<float> Footing::HighestCellAt(float x, float z) const {
  std::optional<float> highest;
  VisitCells(x, z, [&](const auto&, float height) {
    if (!highest || height > *highest) highest = height;
  });
  return highest;
}

std::optional<float> Footing::HeightBelow(Vec3 point, float distance) const {
  std::optional<float> first;
  const auto offer = [&](float height) {
    if (height <= point.y && height >= point.y - distance && (!first || height > *first))
      first = height;
  };
  // Where there is no terrain the height is NaN, which fails the comparisons and so is never
  // taken.
  offer(Terrain.HeightAt(point.x, point.z));
  VisitCells(point.x, point.z, [&](const auto&, float height) { offer(height); });
  return first;
}

WalkTrace Footing::Trace(Vec3 from, Vec3 to) const {
  const Vec2 start(from.x, from.z), way = Vec2(to.x, to.z) - start;
  const float length = glm::length(way);
  // Written as a negation so that a NaN length ends here too.
  if (!(length > 0)) return {from, WalkTrace::Stop::None};
  const Vec2 direction = way / length;

  float height = from.y;
  const auto here = SurfaceAt(from.x, from.y, from.z);
  // A surface more than a step above the start is not climbed; the walk then begins at the given
  // height.
  if (here && here->Height <= from.y + StepHeight) height = here->Height;
  // Whoever starts on blocked terrain may walk off it. The flag falls at the first stride that
  // ends on open terrain and isn't set again.
  bool leavesBlocked = here && !here->Cell && Terrain.BlockedAt(from.x, from.z);

  const auto stopAt = [&](float far, WalkTrace::Stop by) {
    // Stays a little before the obstacle, but never behind the start.
    const Vec2 end = start + direction * std::max(far - Gap, 0.0f);
    const auto surface = SurfaceAt(end.x, height, end.y);
    return WalkTrace{{end.x, surface ? surface->Height : height, end.y}, by};
  };
  // What keeps one from standing there, coming from the present height.
  const auto obstacle = [&](Vec2 at, const std::optional<Surface>& surface) {
    if (!surface) return WalkTrace::Stop::Terrain;
    if (surface->Height > height + StepHeight)
      return surface->Cell ? WalkTrace::Stop::Object : WalkTrace::Stop::Terrain;
    // Blocked terrain counts only when the feet would be on it, so an object's surface above it
    // can be walked.
    if (!surface->Cell && !leavesBlocked && Terrain.BlockedAt(at.x, at.y))
      return WalkTrace::Stop::Terrain;
    return WalkTrace::Stop::None;
  };

  float done = 0;
  while (done < length) {
    const float next = std::min(done + Stride, length);
    // The last stride ends at the goal itself, free of rounding from the sum.
    const Vec2 at = start + direction * done,
               then = next < length ? start + direction * next : Vec2(to.x, to.z);
    const auto wall = Objects.FirstWall(at, then, [&](const WalkingCells::Wall& one) {
      return StopsAt(one, height) && !(Passes && Passes(one.Object)) &&
             !one.Encloses(start);  // one gets out
    });
    const auto surface = SurfaceAt(then.x, height, then.y);
    const WalkTrace::Stop stop = obstacle(then, surface);
    // The wall's place is a fraction of the stride: 0.5 between 4 and 6 means 5, and the walk ends
    // at 4.9. It goes before a ground obstacle in the same stride.
    if (wall) return stopAt(done + *wall * (next - done), WalkTrace::Stop::Object);
    if (stop != WalkTrace::Stop::None) {
      // The border lies somewhere within this stride.
      float free = done, blocked = next;
      // Six halvings narrow a stride of 2 to about 0.03. The lower bound begins where the walk
      // already stood and moves only to points where one can stand.
      for (int halving = 0; halving < 6; ++halving) {
        const float middle = (free + blocked) / 2;
        const Vec2 point = start + direction * middle;
        const bool stands =
            obstacle(point, SurfaceAt(point.x, height, point.y)) == WalkTrace::Stop::None;
        (stands ? free : blocked) = middle;
      }
      return stopAt(free, stop);
    }
    // There is a surface here, because obstacle reports a stop when there is none.
    height = surface->Height;
    if (leavesBlocked && !surface->Cell) leavesBlocked = Terrain.BlockedAt(then.x, then.y);
    done = next;
  }
  return {{to.x, height, to.z}, WalkTrace::Stop::None};
}

}  // namespace world
