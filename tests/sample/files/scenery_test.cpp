#include "sample/files/world/scenery.h"

#include <gtest/gtest.h>

namespace sample {
namespace {

TEST(Scenery, SpendsFewTriangles) {
  for (const SceneryRow& row : Scenery()) {
    const int triangles = row.Make("model").Look.Triangles();
    const int most = row.Path.starts_with("nature/")      ? 60
                     : row.Path.starts_with("town/house") ? 300
                                                          : 500;
    EXPECT_LE(triangles, most) << row.Path;
    EXPECT_GT(triangles, 3) << row.Path;
  }
}

}  // namespace
}  // namespace sample
