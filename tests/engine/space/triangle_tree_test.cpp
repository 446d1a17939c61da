/*
 * Checks the triangle tree against slow but plain answers and on awkward input. Soup gathers loose
 * triangles and builds a tree of them; the tests then send rays or place spheres and compare the
 * results with a search through one-triangle trees or with figures worked out by hand. The random
 * cases use a fixed seed, so a failure repeats.
 */
#include "engine/space/triangle_tree.h"

#include <glm/gtc/matrix_transform.hpp>
#include <gmock/gmock.h>
#include <random>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

struct Soup {
  std::vector<Vec3> Points;
  std::vector<std::uint32_t> Indices;

  // Corners are not shared, so triangle n owns the points and indices 3n to 3n + 2, and its number
  // is the order of the Add calls.
  void Add(Vec3 a, Vec3 b, Vec3 c) {
    for (const Vec3 point : {a, b, c}) {
      Indices.push_back(static_cast<std::uint32_t>(Points.size()));
      Points.push_back(point);
    }
  }
  TriangleTree Tree() const { return {Points, Indices}; }
};

Vec3 Somewhere(std::mt19937& random, float size) {
  std::uniform_real_distribution<float> spread(-size, size);
  return {spread(random), spread(random), spread(random)};
}

TEST(TriangleTree, FindsWhatLookingAtEachTriangleFinds) {
  std::mt19937 random(3);
  Soup soup;
  std::vector<TriangleTree> single;
  for (int i = 0; i < 500; ++i) {
    const Vec3 at = Somewhere(random, 100);
    soup.Add(at, at + Somewhere(random, 15), at + Somewhere(random, 15));
    Soup alone;
    alone.Add(soup.Points[i * 3], soup.Points[i * 3 + 1], soup.Points[i * 3 + 2]);
    single.push_back(alone.Tree());
  }
  const TriangleTree tree = soup.Tree();
  int found = 0;
  for (int i = 0; i < 300; ++i) {
    const Vec3 from = Somewhere(random, 150);
    const Ray ray{from, glm::normalize(Somewhere(random, 50) - from)};
    std::optional<TriangleTree::Hit> nearest;
    std::size_t count = 0;
    for (std::uint32_t k = 0; k < single.size(); ++k) {
      const auto hit = single[k].Nearest(ray, 200);
      count += hit.has_value();
      // Strictly nearer, so of equal distances the lowest number stays. The hit comes from a tree
      // of one triangle, so its number is replaced by k before the answers are compared.
      if (hit && (!nearest || hit->Distance < nearest->Distance)) {
        nearest = hit;
        nearest->Triangle = k;
      }
    }
    const auto hit = tree.Nearest(ray, 200);
    ASSERT_EQ(hit.has_value(), nearest.has_value());
    if (hit) {
      EXPECT_EQ(hit->Triangle, nearest->Triangle);
      EXPECT_EQ(hit->Distance, nearest->Distance);
      EXPECT_LT(glm::dot(hit->Normal, ray.Direction), 0);
      ++found;
    }
    EXPECT_THAT(tree.All(ray, 200), SizeIs(count));
  }
  EXPECT_GT(found, 100);
}

TEST(TriangleTree, HasNoGapsBetweenTriangles) {
  Soup ground;
  for (int x = 0; x < 20; ++x)
    for (int z = 0; z < 20; ++z) {
      const auto at = [](int i, int k) { return Vec3(i * 3.3f, std::sin(i * 1.7f + k), k * 3.3f); };
      ground.Add(at(x, z), at(x, z + 1), at(x + 1, z + 1));
      ground.Add(at(x, z), at(x + 1, z + 1), at(x + 1, z));
    }
  const TriangleTree tree = ground.Tree();
  // Each ray falls on a grid corner when z is even and halfway along an edge when it is odd, where
  // rounding could let it slip through. Heights lie between -1 and 1, so a reach of 100 from 50 is
  // enough.
  for (int x = 0; x <= 20; ++x)
    for (int z = 0; z <= 40; ++z)
      EXPECT_TRUE(tree.Nearest({{x * 3.3f, 50, z * 1.65f}, {0, -1, 0}}, 100)) << x << " " << z;
  EXPECT_FALSE(tree.Nearest({{30, 50, 30}, {0, -1, 0}}, 40)) << "too short";
  EXPECT_FALSE(tree.Nearest({{30, 50, 30}, {0, 1, 0}}, 100)) << "behind";
}

TEST(TriangleTree, StandsOddTriangles) {
  Soup soup;
  for (int i = 0; i < 1000; ++i) soup.Add({0, 0, 0}, {0, 0, 1}, {1, 0, 0});  // all in one place
  for (int i = 0; i < 40; ++i) {
    const float size = std::pow(4.0f, static_cast<float>(i % 10));  // each far larger than the last
    soup.Add({size, 1, 0}, {size, 1, size}, {size * 2, 1, 0});
  }
  soup.Add({0, 0, 0}, {0, 0, 0}, {1, 0, 0});
  soup.Add({0, NAN, 0}, {0, 0, 1}, {1, 0, 0});
  const TriangleTree tree = soup.Tree();
  // 1000 + 40 count; the triangle with two equal corners and the one with NAN are left out.
  EXPECT_EQ(tree.Triangles(), 1040u);
  // The larger triangles begin at x = 1, so this ray meets only the 1000 equal ones.
  EXPECT_THAT(tree.All({{0.2f, 5, 0.2f}, {0, -1, 0}}, 10), SizeIs(1)) << "one place is hit once";

  EXPECT_FALSE(Soup().Tree().Nearest({{0, 1, 0}, {0, -1, 0}}, 10));
  EXPECT_FALSE(Soup().Tree().Touches({0, 0, 0}, 10, Mat4(1)));
  soup.Indices.back() = 100000;
  EXPECT_THROW(soup.Tree(), std::invalid_argument);
}

TEST(TriangleTree, TouchesSpheresWhereItStands) {
  Soup soup;
  soup.Add({0, 0, 0}, {0, 0, 10}, {10, 0, 0});
  const TriangleTree tree = soup.Tree();
  // Scaled first, then moved: x from 0 to 10 becomes 100 to 120, while y and z stay.
  const Mat4 place = glm::scale(glm::translate(Mat4(1), {100, 0, 0}), {2, 1, 1});
  EXPECT_TRUE(tree.Touches({118, 0, 0}, 0.5f, place));
  EXPECT_TRUE(tree.Touches({105, 3, 3}, 3.01f, place));
  EXPECT_FALSE(tree.Touches({105, 3, 3}, 2.99f, place));
  // Within the bounding box of the placed triangle, but about 7.6 from its long side.
  EXPECT_FALSE(tree.Touches({119, 0, 9}, 3, place));
}

}  // namespace
}  // namespace engine
