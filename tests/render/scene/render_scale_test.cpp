/*
 * Draws a white square in the world and a panel of the interface over it, then reads pixels to see
 * what scale and brightness change. Only the world may get softer or darker; the panel has to stay
 * sharp and white. The remaining tests work on numbers alone: reading a percentage from text, and
 * lowering and raising the resolution according to how long frames take.
 */
#include "render/scene/render_scale.h"

#include <cmath>
#include <gtest/gtest.h>

#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/graphics/renderer.h"
#include "engine/gui/gui.h"
#include "render/scene/adaptive_resolution.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"

namespace render {
namespace {

using engine::Vec3;

// A square in the world, and one of the interface above it.
class RenderScaleTest : public testing::Test {
 protected:
  struct Panel : engine::Component {
    // Row 8 and the pixel (10, 8), which the tests read for the interface, lie on this panel.
    void OnGui(engine::Gui& gui) override { gui.Fill({5, 3, 21, 10}, {1, 1, 1, 1}); }
  };
  RenderScaleTest() {
    paper_->Set("_Color", engine::Color{1, 1, 1, 1});
    engine::Object& square = engine_.Objects().Create("Square");
    square.SetPosition({0.1f, 0, 5});
    square.SetLocalScale(Vec3(3));
    square.Add<engine::Renderer>(engine::Mesh::Square(), *paper_);
    engine_.Objects().Create("Panel").Add<Panel>();
  }
  // Scale and brightness must be set before the frame is drawn, and the picture is read after it;
  // picture_ keeps the last result for the checks.
  void Look(float scale, int brightness = RenderScale::UsualBrightness) {
    RenderScale::ApplyRenderScale(camera_, scale, brightness);
    engine_.StepFrame();
    picture_ = engine_.Screen().Read();
  }
  // Square and background are pure white and black, so a grey strictly between them can only come
  // from blending at an edge.
  int SoftPixels(int row) const {
    int count = 0;
    for (int x = 0; x < picture_.width; ++x) {
      const int grey = tests::PixelAt(picture_, x, row)[0];
      count += grey > 0 && grey < 255;
    }
    return count;
  }

  // The folder stands before the engine, which takes a path in it; it is therefore made first and
  // removed last.
  tests::TemporaryFolder folder_;
  engine::Engine engine_{{.width = 64,
                          .height = 64,
                          .Screen = engine::ScreenKind::WhenRead,
                          .Folder = folder_ / "user"}};
  engine::Camera& camera_ = *engine::MainCamera();
  std::unique_ptr<engine::Material> paper_ = engine::Material::Make("Unlit/Texture");
  engine::Picture picture_;
};

TEST_F(RenderScaleTest, TheWorldGetsSofterAndNothingElse) {
  // A scale just below 1 must look as sharp as full size.
  Look(0.999f);
  const Vec3 point = camera_.WorldToScreen({1, 1, 5});
  EXPECT_EQ(SoftPixels(32), 0);
  Look(0.5f);
  EXPECT_GT(SoftPixels(32), 0);
  EXPECT_EQ(SoftPixels(8), 0) << "the interface";
  // Points are still given in pixels of the window, not of the smaller picture the world is drawn
  // into.
  EXPECT_EQ(camera_.WorldToScreen({1, 1, 5}), point);

  // After the window changes, the world must fill the new size: the middle is still white, and a
  // pixel near the right edge is background.
  engine_.Screen().Resize(100, 50);
  Look(0.5f);
  EXPECT_EQ(picture_.width, 100);
  EXPECT_EQ(tests::PixelAt(picture_, 50, 25), (tests::Pixel{255, 255, 255, 255}));
  EXPECT_EQ(tests::PixelAt(picture_, 95, 25), (tests::Pixel{0, 0, 0, 255}));
  Look(1);
  EXPECT_EQ(SoftPixels(25), 0);
}

TEST_F(RenderScaleTest, TheWorldHasFiveLevelsOfBrightness) {
  paper_->Set("_Color", engine::Color{0.5f, 0.5f, 0.5f, 1});
  // Each row is level, multiplier and exponent; -1 and 7 are held to the nearest levels, 0 and 4.
  // Level 1 turns grey 0.5 into 255 * 0.85 * 0.5^1.1, about 101.
  const float levels[][3] = {{-1, 0.7f, 1.2f}, {0, 0.7f, 1.2f}, {1, 0.85f, 1.1f}, {2, 1, 1},
                             {3, 1.15f, 0.9f}, {4, 1.3f, 0.8f}, {7, 1.3f, 0.8f}};
  for (const auto& [level, multiplier, exponent] : levels) {
    Look(1, static_cast<int>(level));
    EXPECT_NEAR(tests::PixelAt(picture_, 32, 32)[0], 255 * multiplier * std::pow(0.5f, exponent), 2)
        << level;
    EXPECT_EQ(tests::PixelAt(picture_, 10, 8)[0], 255) << "the interface";
  }
}

TEST(RenderPercentTest, CountsFromTenToAHundred) {
  // Zero means that the text gives no usable percentage, be it no number or one outside 10 to 100.
  const std::pair<const char*, int> texts[] = {{"", 0},    {"half", 0},  {"9", 0},
                                               {"10", 10}, {"100", 100}, {"101", 0}};
  for (const auto& [text, percent] : texts)
    EXPECT_EQ(RenderScale::ParseRenderPercent(text), percent) << text;
}

TEST(AdaptiveResolutionTest, GoesDownByStepsWhileFramesComeLateAndBack) {
  AdaptiveResolution resolution;
  int percent = 0;
  const auto play = [&](double seconds, double frame) {
    for (double passed = 0; passed < seconds; passed += frame)
      percent = resolution.PercentFor(85, frame, 1.0 / 60);
  };
  // Frames last 1/30 s where 1/60 s is wanted. Half a second of that changes nothing, after 1.1 s
  // the first step of 5 is made, and a minute leads to 50 and no lower.
  play(0.5, 1.0 / 30);
  EXPECT_EQ(percent, 85);
  play(0.6, 1.0 / 30);
  EXPECT_EQ(percent, 80);
  play(60, 1.0 / 30);
  EXPECT_EQ(percent, 50);
  play(3, 1.0 / 60);
  // One single frame of 600 s: such a gap must count neither as lateness nor as calm time that
  // earns a step up.
  play(600, 600);
  EXPECT_EQ(percent, 50) << "the player was away";
  // The climb ends at 85, the percentage passed in, and not at 100.
  play(120, 1.0 / 60);
  EXPECT_EQ(percent, 85);
}

TEST(AdaptiveResolutionTest, ComesBackSoonFromOneSlowSpell) {
  // The slow spell begins at four different moments, a second apart, so the result may not hang on
  // where a spell falls in the calm time. Twelve seconds bring 100 down to 50, and 45 s bring it
  // back.
  for (const double calm : {60.5, 61.5, 62.5, 63.5}) {
    AdaptiveResolution resolution;
    int percent = 0;
    const auto play = [&](double seconds, double frame) {
      for (double passed = 0; passed < seconds; passed += frame)
        percent = resolution.PercentFor(100, frame, 1.0 / 60);
    };
    play(calm, 1.0 / 60);
    play(12, 1.0 / 30);
    EXPECT_EQ(percent, 50);
    play(45, 1.0 / 60);
    EXPECT_EQ(percent, 100) << "late after " << calm << " s";
  }
}

}  // namespace
}  // namespace render
