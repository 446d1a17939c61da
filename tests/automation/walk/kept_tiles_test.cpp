#include "automation/walk/kept_tiles.h"

#include <gtest/gtest.h>

#include "automation/walk/walk_mesh.h"
#include "support/temporary_folder.h"
#include "vale.h"

namespace automation {
namespace {

using engine::Vec2;

class KeptTilesTest : public testing::Test {
 protected:
  // Out of the town and around its wall, as after a start of the app; below 0: there is no way.
  float WayLength(const std::string& version = "1.0") {
    WalkMesh mesh(tests::ValeFiles(), -1, {folder_.Path(), version});
    mesh.BeginSearch();
    const auto from = mesh.GroundNear(Vec2(6332, 1063) * 10.0f, {});
    const auto way =
        mesh.Find(from, mesh.GroundNear(Vec2(6332, 1082) * 10.0f, from), [] { return true; });
    return way ? way->Length : -1;
  }
  template <class Change>
  void ChangeAll(const Change& change) {
    for (const engine::Path& file : engine::ListFiles(folder_.Path())) {
      engine::Bytes bytes = engine::ReadFile(file);
      change(bytes);
      engine::WriteFile(file, bytes);
    }
  }
  tests::TemporaryFolder folder_;
};

TEST_F(KeptTilesTest, LeadAsBeforeAfterAStart) {
  const float made = WayLength();
  ASSERT_GT(made, 0);
  EXPECT_EQ(WayLength(), made);

  // What nobody would make there: so it has been read.
  ChangeAll([](engine::Bytes& bytes) {
    bytes.resize(sizeof(engine::Sha256Digest));
    std::ranges::copy(engine::Sha256({}), std::back_inserter(bytes));
  });
  EXPECT_LT(WayLength(), 0);
  EXPECT_EQ(WayLength("1.1"), made) << "another version makes its own";
}

TEST_F(KeptTilesTest, AreMadeAnewWhereTheyAreDamaged) {
  const float made = WayLength();
  ChangeAll([](engine::Bytes& bytes) { bytes[bytes.size() / 2] ^= std::byte{1}; });
  EXPECT_EQ(WayLength(), made);
  ChangeAll([](engine::Bytes& bytes) { bytes.resize(bytes.size() / 2); });
  EXPECT_EQ(WayLength(), made);
}

}  // namespace
}  // namespace automation
