/*
 * Lays a fade over a white screen and measures how much light is left in the picture. The sum of
 * sampled pixels has to fall as the alpha rises.
 */
#include "hud/overlay/screen_fade.h"

#include "engine/gui/gui.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using ScreenFadeTest = tests::HudScreen;

// Gives the fade something bright to darken; 4000 is meant to cover more than the screen.
class Daylight final : public engine::Component {
 public:
  void OnGui(engine::Gui& gui) override { gui.Fill({0, 0, 4000, 4000}, {1, 1, 1, 1}); }
};

TEST_F(ScreenFadeTest, FadesToBlackInFrontOfEverything) {
  engine_.Objects().Create("daylight").Add<Daylight>();
  auto& fade = engine_.Objects().Create("fade").Add<ScreenFade>();
  // Adds up the three colours of a pixel at every tenth step both ways, which spares reading them
  // all.
  const auto light = [&](float alpha) {
    fade.Alpha = alpha;
    Frames(2);
    const engine::Picture picture = engine_.Screen().Read();
    int sum = 0;
    for (int x = 5; x < engine_.Screen().Width(); x += 10)
      for (int y = 5; y < engine_.Screen().Height(); y += 10) {
        const tests::Pixel pixel = tests::PixelAt(picture, x, y);
        sum += pixel[0] + pixel[1] + pixel[2];
      }
    return sum;
  };
  const int clear = light(0);
  EXPECT_GT(clear, 0);
  EXPECT_LT(light(0.5f), clear);
  // An alpha above 1 has to end in full black; a single sampled pixel with light in it would fail
  // this.
  EXPECT_EQ(light(1.5f), 0);
}

}  // namespace
}  // namespace hud
