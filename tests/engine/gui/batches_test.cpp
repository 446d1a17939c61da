/*
 * Checks how GuiBatches orders a draw list and what it joins into one draw. Letters fills list_,
 * Arrange turns it into batches and an index list, and the tests compare those. A rectangle takes
 * four corners, so a batch starting at corner 8 starts with the third rectangle.
 */
#include <gtest/gtest.h>

#include "engine/graphics/material.h"
#include "engine/gui/gui_batches.h"

namespace engine {
namespace {

class BatchesTest : public testing::Test {
 protected:
  void SetUp() override { list_.Reset({1000, 1000}); }
  void Letters(float x, float y, int page = 0, int depth = 0) {
    list_.UsePage(depth, page);
    list_.AddInside({x, y, 10, 10}, Rect{0, 0, 1, 1}, 0xFFFFFFFF);
  }
  std::vector<std::uint32_t> FirstCorners() {
    std::vector<std::uint32_t> corners;
    for (const auto& batch : batches_.Arrange(list_))
      corners.push_back(batches_.Indices()[batch.FirstIndex]);
    return corners;
  }
  GuiDrawList list_;
  GuiBatches batches_;
};

TEST_F(BatchesTest, BringSheetsTogetherThatDoNotOverlap) {
  for (int i = 0; i < 60; ++i) {
    const float x = static_cast<float>(i % 10) * 20, y = static_cast<float>(i / 10) * 20;
    Letters(x, y, 1);
    // Overlaps its partner on page 1 but ends before the next pair, 20 further on.
    Letters(x + 2, y + 2, 2);
  }
  const auto batches = batches_.Arrange(list_);
  ASSERT_EQ(batches.size(), 2);
  EXPECT_EQ(batches[0].Letters->Page, 1);
  EXPECT_EQ(batches[1].Letters->Page, 2);
  EXPECT_EQ(batches_.Indices().size(), 120 * 6);
}

TEST_F(BatchesTest, KeepWhatLiesOverEachOtherInOrder) {
  Letters(0, 0, 1);
  Letters(5, 0, 2);
  Letters(9, 0, 1);
  // The third overlaps the second, so it cannot move ahead to join the first.
  EXPECT_EQ(FirstCorners(), (std::vector<std::uint32_t>{0, 4, 8}));
}

TEST_F(BatchesTest, PicturesOfOneMaterialAreOneDrawAndAnothersAreNot) {
  const auto glass = Material::Make("Tornvale/Flare"), mirror = Material::Make("Tornvale/Flare");
  for (const Material* material : {glass.get(), glass.get(), mirror.get(), glass.get()}) {
    list_.Use(0, {}, material);
    list_.AddInside({0, 0, 10, 10}, Rect{0, 0, 1, 1}, 0xFFFFFFFF);
  }
  // The four lie on one spot, so the last glass cannot move past the mirror.
  EXPECT_EQ(FirstCorners(), (std::vector<std::uint32_t>{0, 8, 12}));
}

TEST_F(BatchesTest, LowerDepthsComeLast) {
  Letters(0, 0, 1, -3);
  Letters(0, 0, 2, 7);
  Letters(0, 0, 3, 0);
  // Depth 7 starts at corner 4, depth 0 at 8 and depth -3 at 0.
  EXPECT_EQ(FirstCorners(), (std::vector<std::uint32_t>{4, 8, 0}));
}

}  // namespace
}  // namespace engine
