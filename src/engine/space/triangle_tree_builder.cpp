/*
 * Sorts triangles into the nested boxes that rays walk through. The constructor gives each
 * triangle with a surface a padded box, and Build cuts the list of these items in two again and
 * again, writing every node before its children. Part chooses a cut by cost; Halve steps in where
 * Part finds none or the tree is already deep. Leaves name their triangles by position in the item
 * list, so the constructor copies the triangles in exactly the order that the cuts have left.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

#include "engine/space/triangle_tree.h"

namespace engine {
namespace {

constexpr std::uint32_t Leaf = 4;  // triangles that aren't parted any more
constexpr int Bins = 16;
// Halving bounds the depth: even 2^32 triangles left at level 30 are down to 4 after 30 more
// halvings, so 60 levels stay below Deepest.
constexpr int HalveFrom = 30;  // levels; below them halves keep the tree from growing too deep

// Half the surface, which is enough for comparing costs. An empty box counts 0, whatever its
// corners hold.
float Surface(const Bounds& box) {
  const Vec3 size = box.Greatest - box.Least;
  return box.Empty() ? 0 : size.x * size.y + size.y * size.z + size.z * size.x;
}

}  // namespace

// Parts the triangles where the boxes of both sides are small and hold few of them.
struct TriangleTree::Builder {
  struct Item {
    Bounds Box;
    Vec3 Center;
    // Index into the constructor's unsorted list, which differs from the caller's number once a
    // triangle has been skipped.
    std::uint32_t Triangle;
  };

  void Build(std::uint32_t begin, std::uint32_t end, int depth) {
    Bounds box, centers;
    for (std::uint32_t i = begin; i < end; ++i) {
      box.Add(Items[i].Box);
      centers.Add(Items[i].Center);
    }
    // A number and not a reference, because the nested calls append to Nodes and may move them.
    const std::size_t number = Nodes.size();
    // Written as a leaf; Count and First change below if the range is cut.
    Nodes.push_back({box.Least, begin, box.Greatest, end - begin});
    if (end - begin <= Leaf) return;
    std::uint32_t middle = depth < HalveFrom ? Part(begin, end, centers) : begin;
    // An empty side would hand the whole range on to the next call. With 5 or more items Halve
    // leaves at least 2 on each side.
    if (middle == begin || middle == end) middle = Halve(begin, end, centers);
    Nodes[number].Count = 0;
    Build(begin, middle, depth + 1);
    // The first child lies right behind its parent, but where the second starts is known only when
    // all nodes under the first are written.
    Nodes[number].First = static_cast<std::uint32_t>(Nodes.size());
    Build(middle, end, depth + 1);
  }

  // Tries the 15 cuts between 16 bins on each axis. A side costs its surface times its triangles:
  // a unit cube with 3 of them costs 3 * 3 = 9. Reorders the items and returns where the second
  // side begins, or begin if no axis can be cut.
  std::uint32_t Part(std::uint32_t begin, std::uint32_t end, const Bounds& centers) {
    float best = std::numeric_limits<float>::max();
    int bestAxis = 0, bestBin = -1;
    for (int axis = 0; axis < 3; ++axis) {
      // With all centers at one value BinOf would divide by zero.
      if (!(centers.Greatest[axis] > centers.Least[axis])) continue;
      std::array<Bounds, Bins> boxes;
      std::array<std::uint32_t, Bins> counts{};
      for (std::uint32_t i = begin; i < end; ++i) {
        const int bin = BinOf(Items[i], centers, axis);
        boxes[bin].Add(Items[i].Box);
        ++counts[bin];
      }
      std::array<float, Bins> above{};  // the cost of all bins from here on
      Bounds box;
      std::uint32_t count = 0;
      for (int bin = Bins - 1; bin > 0; --bin) {
        box.Add(boxes[bin]);
        count += counts[bin];
        above[bin] = Surface(box) * static_cast<float>(count);
      }
      box = {};
      count = 0;
      for (int bin = 0; bin + 1 < Bins; ++bin) {
        box.Add(boxes[bin]);
        count += counts[bin];
        const float cost = Surface(box) * static_cast<float>(count) + above[bin + 1];
        if (cost >= best) continue;
        best = cost;
        bestAxis = axis;
        bestBin = bin;
      }
    }
    if (bestBin < 0) return begin;  // all in one place
    // The same BinOf as in the counting, so the sides are those whose cost was measured.
    const auto middle =
        std::partition(Items.begin() + begin, Items.begin() + end,
                       [&](const Item& item) { return BinOf(item, centers, bestAxis) <= bestBin; });
    return static_cast<std::uint32_t>(middle - Items.begin());
  }

  // With centers from 2 to 10, one at 5 gives 0.375 * 16 = bin 6. The greatest gives 16 and is
  // clamped to 15.
  static int BinOf(const Item& item, const Bounds& centers, int axis) {
    const float part =
        (item.Center[axis] - centers.Least[axis]) / (centers.Greatest[axis] - centers.Least[axis]);
    return std::clamp(static_cast<int>(part * Bins), 0, Bins - 1);
  }

  // Cuts by count along the widest axis, so that equal centers are parted too: 7 items become 3
  // and 4. Neither side is sorted in itself.
  std::uint32_t Halve(std::uint32_t begin, std::uint32_t end, const Bounds& centers) {
    const Vec3 size = centers.Greatest - centers.Least;
    const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
    const std::uint32_t middle = begin + (end - begin) / 2;
    std::nth_element(Items.begin() + begin, Items.begin() + middle, Items.begin() + end,
                     [&](const Item& a, const Item& b) { return a.Center[axis] < b.Center[axis]; });
    return middle;
  }

  std::vector<Item> Items;
  std::vector<Node> Nodes;
};

// One or two indices left over at the end are ignored. Without a usable triangle there are no
// nodes at all.
TriangleTree::TriangleTree(std::span<const Vec3> points, std::span<const std::uint32_t> indices) {
  Builder builder;
  std::vector<Triangle> unsorted;
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
    Vec3 corners[3];
    Bounds box;
    for (int corner = 0; corner < 3; ++corner) {
      const std::uint32_t index = indices[i + corner];
      if (index >= points.size()) throw std::invalid_argument("A triangle names no point");
      corners[corner] = points[index];
      box.Add(corners[corner]);
    }
    const Vec3 toSecond = corners[1] - corners[0], toThird = corners[2] - corners[0];
    const Vec3 normal = glm::cross(toSecond, toThird);
    // What has no surface can't be hit; broken points come in here too.
    if (!(glm::dot(normal, normal) > 0) || !std::isfinite(glm::dot(normal, normal))) continue;
    // A little air: a ray along the side of a box still counts as inside.
    const Vec3 air = box.Extent() * 1e-5f +
                     glm::max(glm::abs(box.Least), glm::abs(box.Greatest)) * 1e-6f + Vec3(1e-6f);
    box = {box.Least - air, box.Greatest + air};
    builder.Items.push_back({box, box.Center(), static_cast<std::uint32_t>(unsorted.size())});
    // The number counts skipped triangles as well, so a hit names the triangle in the caller's own
    // list.
    unsorted.push_back({corners[0], toSecond, toThird, static_cast<std::uint32_t>(i / 3)});
    box_.Add(box);
  }
  if (unsorted.empty()) return;
  builder.Build(0, static_cast<std::uint32_t>(unsorted.size()), 0);
  nodes_ = std::move(builder.Nodes);
  nodes_.shrink_to_fit();
  triangles_.reserve(unsorted.size());
  for (const Builder::Item& item : builder.Items) triangles_.push_back(unsorted[item.Triangle]);
}

}  // namespace engine
