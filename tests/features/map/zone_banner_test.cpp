/*
 * Checks when the zone banner names a region: on the first visit, not on quick returns, and again
 * after a long time. A name that was due while the banner was covered does not count as read.
 */
#include "features/map/zone_banner.h"

#include <algorithm>

#include "engine/gui/gui_system.h"
#include "support/hud_screen.h"

namespace features {
namespace {

using ZoneBannerTest = tests::HudScreen;

TEST_F(ZoneBannerTest, WhoeverGoesToAndFroOverABorderReadsEachNameOnce) {
  constexpr std::uint16_t Town = 25000, Sands = 24487;
  bool covered = false;
  auto& banner = engine_.Objects().Create("Aldis").Add<ZoneBanner>(
      data_, ZoneBanner::Room{[&covered] { return covered; }, [](float screen) { return screen; }});
  // Which of the two names shows, after a while in that region.
  const auto enter = [&](std::uint16_t region) {
    banner.EnterRegion(region);
    Pass(1);
    const auto shown = engine_.Interface().RepaintAgain();
    for (const std::uint16_t one : {Town, Sands})
      if (std::ranges::count(shown, banner.RegionName(one), &engine::GuiShown::What) > 0)
        return one;
    // Zero means that neither name was drawn.
    return std::uint16_t{0};
  };
  EXPECT_EQ(enter(Town), Town);
  EXPECT_EQ(enter(Sands), Sands);
  EXPECT_EQ(enter(Town), 0);
  EXPECT_EQ(enter(Sands), 0);
  now_ += 600;
  Frames(2);
  covered = true;
  EXPECT_EQ(enter(Town), 0);
  covered = false;
  EXPECT_EQ(enter(Town), Town) << "that was long ago, and nobody could see it";
  now_ += 600;
  Frames(2);
  covered = true;
  // Sands is entered unseen and left again, so back in Town neither its missed name nor Town's is
  // shown.
  enter(Sands);
  covered = false;
  EXPECT_EQ(enter(Town), 0) << "he is there no more";
}

}  // namespace
}  // namespace features
