/*
 * Starts the app in a sample world with a staged inventory, runs the item check over it and
 * expects no line of its report to tell of a wrong or failed request.
 */
#include "devtools/smoke/item_check.h"

#include <gmock/gmock.h>

#include "app/world/world_hud.h"
#include "devtools/dev_tools.h"
#include "support/app_tester.h"
#include "support/sample_game.h"

namespace devtools {
namespace {

// What a player's taps ask for, byte by byte.
TEST(ItemCheckTest, ServersAreAskedInTheirOwnBytes) {
  tests::AppTester app(
      {"-world", "6418,1028", "-fakeinv", "-nostartcheck", "-pk2dir", tests::SampleGame().string()},
      JoinDevTools, engine::ScreenKind::WhenRead);
  app.Start();
  ASSERT_TRUE(app.Until([&] { return app.Get<app::WorldHud>().Hud() != nullptr; }));
  const ItemCheckReport report = CheckItems(app.Get<Stage>());
  EXPECT_TRUE(report.IsSound()) << report.Summary();
  for (const std::string& line : report.Lines)
    EXPECT_THAT(line, testing::Not(testing::AnyOf(testing::StartsWith("WRONG"),
                                                  testing::StartsWith("ERROR"))));
  // These floors keep the test from passing when the check found next to nothing to use or move.
  EXPECT_GT(report.UsesRight, 10);
  EXPECT_GT(report.MovesRight, 50);
}

}  // namespace
}  // namespace devtools
