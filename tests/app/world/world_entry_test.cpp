#include "app/world_entry.h"

#include "app/world_menu.h"
#include "app/world_owner.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "login/world_loading.h"
#include "render/sound/sound_player.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

using enum net::SessionState;

class WorldEntryTest : public LoginRoad {
 protected:
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return Entry().WorldOpen(); })) << Loading().Failure;
  }
  app::WorldEntry& Entry() { return app_->Get<app::WorldEntry>(); }
  login::WorldLoading& Loading() { return app_->Get<login::WorldLoading>(); }
  world::PlayerController& Player() { return *Entry().Player(); }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  void Wait(double seconds) {
    const engine::Clocks& time = app_->Engine().Time();
    const double end = time.Time() + seconds;
    ASSERT_TRUE(app_->Until([&] { return time.Time() >= end; }));
  }
  void TapInMenu(engine::GuiId button) {
    const auto& menu = *app_->App().Owner().Find<app::WorldMenu>();
    const auto point = app_->Engine().Interface().PointOn(menu, button);
    ASSERT_TRUE(point);
    TapAt(*point);
  }
  bool Stands() {
    return app_->Until([&] { return !Player().IsWalking(); });
  }
};

TEST_F(WorldEntryTest, OpensWalksAndLeaves) {
  crowd_ = 14;
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  SavePicture("world-entered", app_->Engine().Screen().Read());

  app_->Get<render::SoundPlayer>().LogsSounds = true;
  net::SpawnRecord drop;
  drop.Kind = net::EntityKind::Item;
  drop.UniqueId = 5;
  drop.Position = net::Place{0x61A8, 820, 0, 680};
  Registry().SpawnOrQueue(drop);
  EXPECT_TRUE(std::ranges::any_of(engine::ShownLog().LogLines, [](const std::string& line) {
    return line.find("drop_item.wav") != line.npos;
  }));

  const engine::Vec3 start = Player().Position();
  TapAt({900, 330});
  EXPECT_TRUE(Player().IsWalking());
  Wait(0.4);
  SavePicture("world-walking", app_->Engine().Screen().Read());
  ASSERT_TRUE(Stands());
  EXPECT_GT(glm::distance(start, Player().Position()), 10);
  SavePicture("world-arrived", app_->Engine().Screen().Read());

  // One thumb on the stick, the other turns the view.
  const float yaw = Player().Camera.Yaw;
  Script().Press(Now(), 1, {320, 150});
  Script().Move(Now().After(1), 1, {320, 240});
  Script().Press(Now().After(2), 2, {900, 400});
  Script().Move(Now().After(3), 2, {1000, 400});
  Frames(6);
  EXPECT_TRUE(Player().IsWalking());
  EXPECT_NE(Player().Camera.Yaw, yaw);
  Wait(0.4);
  SavePicture("world-stick", app_->Engine().Screen().Read());
  Script().Release(Now(), 1, {320, 240});
  Script().Release(Now(), 2, {1000, 400});
  EXPECT_TRUE(Stands());  // on a slow machine, once late answers of the server are through

  TapInMenu("logout");
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  EXPECT_FALSE(Entry().Player());
  EXPECT_FALSE(app_->Get<app::WorldOwner>().Viewer());
  EXPECT_FALSE(Registry().World);
}

TEST_F(WorldEntryTest, AMereViewOfTheWorldIsLeftAgain) {
  Begin({"-world", "6418,1028"});
  const auto& worlds = app_->Get<app::WorldOwner>();
  ASSERT_TRUE(app_->Until([&] { return worlds.Viewer() != nullptr; }));
  Frames(3);
  SavePicture("world-view", app_->Engine().Screen().Read());
  TapInMenu("back");
  EXPECT_FALSE(worlds.Viewer());
}

TEST_F(WorldEntryTest, LeavesNothingBehindHoweverOftenItOpens) {
  Begin();
  app_->Engine().Screen().Resize(160, 90);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  std::size_t objects = 0;
  for (int entry = 0; entry < 4; ++entry) {
    if (entry % 2 == 0)
      Enter("anna", "Aldis");
    else
      Enter("cleo", "Tamsin");
    EXPECT_EQ(Registry().OwnUniqueId, app_->Session().OwnCharacter().UniqueId);
    Flow().Close();
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    Frames(2);
    const std::size_t left = app_->Engine().Objects().LiveObjects();
    if (entry > 1) EXPECT_EQ(left, objects);
    objects = left;
  }
}

}  // namespace
}  // namespace tests
