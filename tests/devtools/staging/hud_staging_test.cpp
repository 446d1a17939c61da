#include <gtest/gtest.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "devtools/dev_tools.h"
#include "devtools/staging/entity_staging.h"
#include "devtools/staging/frames_staging.h"
#include "devtools/staging/own_state_staging.h"
#include "devtools/viewer/view_header.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "hud/game_hud.h"
#include "hud/windows/system/system_menu_window.h"
#include "net/records/own_character.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "support/screen_test.h"
#include "world/entities/entity_manager.h"

namespace devtools {
namespace {

class HudStagingTest : public testing::Test {
 protected:
  void Start(std::vector<std::string> switches) {
    switches.insert(switches.end(), {"-world", "6418,1028", "-nostartcheck", "-pk2dir",
                                     tests::SampleGame().string()});
    app_ = std::make_unique<tests::AppTester>(std::move(switches), JoinDevTools,
                                              engine::ScreenKind::WhenRead);
    app_->Start([](engine::Engine& engine) { engine.Screen().Resize(640, 360); });
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldOwner>().Viewer() != nullptr; }));
  }
  std::unique_ptr<tests::AppTester> app_;
};

TEST_F(HudStagingTest, ShowsTheInterfaceWithoutAServer) {
  Start({"-fakehud", "-fakewindows", "System"});
  const hud::GameHud* hud = app_->Get<app::WorldHud>().Hud();
  ASSERT_TRUE(hud);
  EXPECT_TRUE(hud->OwnCharacter() && hud->OwnCharacter()->Level > 1);
  ASSERT_TRUE(app_->Until([&] { return hud->SystemMenu->DrawnAt.width > 0; }));
}

TEST_F(HudStagingTest, AMereViewOfTheWorldIsLeftAgain) {
  Start({});
  EXPECT_FALSE(app_->Get<app::WorldHud>().Hud());
  app_->Engine().StepFrame();
  const auto& header = *app_->App().Owner().Find<ViewHeader>();
  const auto point = app_->Engine().Interface().PointOn(header, "back");
  ASSERT_TRUE(point);
  app_->Engine().Inputs().Script().Click(engine::ScriptMoment::Frame(0), *point);
  EXPECT_TRUE(app_->Until([&] { return !app_->Get<app::WorldOwner>().Viewer(); }));
}

TEST_F(HudStagingTest, WhatIsStagedCanBeTakenBackAndStagedAgain) {
  Start({"-fakehud"});
  auto& stage = app_->Get<Stage>();
  const auto inView = [&] {
    int count = 0;
    stage.Entities().Entities.Each([&count](const auto&) { ++count; });
    return count;
  };
  const std::uint64_t experience = stage.Own().Exp;
  for (int time = 0; time < 2; ++time) {
    const TakeBack all = AllOf({StageMonsters(stage), StageWanderer(stage), StageBuffs(stage, 3),
                                StageExperience(stage, 50), StageBerserk(stage)});
    EXPECT_GT(inView(), 4);
    EXPECT_EQ(stage.Own().Buffs.size(), 3u);
    EXPECT_GT(stage.Own().Exp, experience);
    EXPECT_TRUE(stage.Hud().BerserkOn);
    all();
    all();
    EXPECT_EQ(inView(), 0);
    EXPECT_TRUE(stage.Own().Buffs.empty());
    EXPECT_EQ(stage.Own().Exp, experience);
    EXPECT_FALSE(stage.Hud().BerserkOn);
  }
}

}  // namespace
}  // namespace devtools
