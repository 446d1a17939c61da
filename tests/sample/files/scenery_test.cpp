/*
 * Builds the models of the scenery table and checks that they stay within a number of triangles
 * that depends on their path, and that exactly the listed large ones count as walls for the
 * camera.
 */
#include "sample/files/world/scenery.h"

#include <algorithm>
#include <gtest/gtest.h>

#include "world/terrain/world_object.h"

namespace sample {
namespace {

TEST(Scenery, SpendsFewTriangles) {
  for (const SceneryRow& row : Scenery()) {
    const int triangles = row.Make("model").Look.Triangles();
    const int most = row.Path.starts_with("nature/")      ? 60
                     : row.Path.starts_with("town/house") ? 300
                                                          : 500;
    EXPECT_LE(triangles, most) << row.Path;
    // The smallest closed body, a tetrahedron, has four triangles.
    EXPECT_GT(triangles, 3) << row.Path;
  }
}

// Whatever else stands about makes way for the camera.
TEST(Scenery, OnlyWhatIsAsLargeAsAHouseStopsTheCamera) {
  constexpr std::string_view Walls[] = {
      "town/house_1", "town/house_2",   "town/house_3",      "town/house_4",     "town/house_5",
      "town/house_6", "town/house_7",   "town/hall",         "town/tower",       "town/bridge",
      "town/wall",    "town/gate",      "town/quay",         "land/cliff",       "barrow/entrance",
      "barrow/tomb",  "barrow/passage", "barrow/great_hall", "barrow/deep_hall", "barrow/stairs"};
  for (const SceneryRow& row : Scenery()) {
    if (row.Thin || row.Path.starts_with("nature/")) continue;
    engine::Bounds box;
    for (const auto& mesh : row.Make("model").Look.Meshes())
      for (const Vec3 point : mesh.Positions) box.Add(point);
    // This works both ways: a listed model that is too small fails, and so does an unlisted one
    // that is large enough. A new building of that size therefore has to be added to Walls, with
    // its whole path.
    EXPECT_EQ(world::WorldObject::IsWall(box),
              std::ranges::find(Walls, row.Path) != std::end(Walls))
        << row.Path;
  }
}

}  // namespace
}  // namespace sample
