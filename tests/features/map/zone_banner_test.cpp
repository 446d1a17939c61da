#include "features/map/zone_banner.h"

#include "engine/log/log.h"
#include "support/hud_screen.h"

namespace features {
namespace {

using ZoneBannerTest = tests::HudScreen;

TEST_F(ZoneBannerTest, WhoeverGoesToAndFroOverABorderReadsEachNameOnce) {
  constexpr std::uint16_t Town = 25000, Sands = 24487;
  auto& banner = engine_.Objects().Create("Aldis").Add<ZoneBanner>(
      data_, ZoneBanner::Room{[] { return false; }, [](float screen) { return screen; }});
  int shown = 0;
  const auto heard =
      engine::ReceiveLog(engine::LogThread::Logging, [&shown](const engine::LogLine& line) {
        shown += line.Text.find("Zone banner") != std::string::npos;
      });
  const auto enter = [&](std::uint16_t region) {
    shown = 0;
    banner.EnterRegion(region);
    return shown;
  };
  EXPECT_EQ(enter(Town), 1);
  EXPECT_EQ(enter(Town), 0);
  EXPECT_EQ(enter(Sands), 1);
  EXPECT_EQ(enter(Town), 0);
  EXPECT_EQ(enter(Sands), 0);
  now_ += 600;
  Frames(1);
  EXPECT_EQ(enter(Town), 1) << "that was long ago";
}

}  // namespace
}  // namespace features
