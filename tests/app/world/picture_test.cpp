#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/graphics/display.h"
#include "hud/game_hud.h"
#include "login/world_loading.h"
#include "net/records/chat.h"
#include "support/login_road.h"
#include "world/body/body_model.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

// What a player sees of the world, whatever befalls the device that draws it.
namespace tests {
namespace {

class PictureTest : public LoginRoad {
 protected:
  void Enter(std::vector<std::string> switches) {
    Begin(std::move(switches));
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    ASSERT_TRUE(app_->Until([&] { return !app_->Get<login::WorldLoading>().Builds; }));
    Frames(30);
  }
  engine::Picture Look() { return app_->Engine().Screen().Read(); }
  // Pixels whose red differs by more than that.
  static int CountOthers(const engine::Picture& one, const engine::Picture& other, int unlike) {
    int count = 0;
    for (std::size_t i = 0; i < one.Rgba.size(); i += 4)
      count += std::abs(one.Rgba[i] - other.Rgba[i]) > unlike;
    return count;
  }
};

TEST_F(PictureTest, ComesBackWithTheGraphicsDevice) {
  Enter({"-renderscale", "50", "-time", "0.9"});  // at night lamps shine on the ground
  const engine::Picture before = Look();
  app_->Engine().Screen().RestoreDevice();
  Frames(1);
  const engine::Picture after = Look();
  SavePicture("device-before", before);
  SavePicture("device-after", after);
  const int pixels = before.width * before.height;
  EXPECT_LT(CountOthers(before, after, 40), pixels / 50) << "more than what moves all the time";
}

TEST_F(PictureTest, IsCompleteInTheFirstFrameAfterATurn) {
  Enter({});
  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!lineup", {}});
  const world::EntityManager& registry = *app_->Get<app::SessionOwner>().Registry();
  ASSERT_TRUE(app_->Until([&] {
    return registry.Entities.size() > 20 &&
           !registry.Entities.First(
               [](const world::EntityRecord& one) { return !one.Body || one.Body->Alpha() < 1; });
  })) << "not everybody has come into view";
  world::PlayerController& player = *app_->Get<app::WorldEntry>().Player();
  app_->Get<app::WorldHud>().Hud()->UiHidden = true;
  player.Camera.Yaw = player.Facing.Degrees;
  player.Camera.Pitch = 35;
  player.Camera.Distance = 120;
  Frames(60);
  player.Camera.Yaw += 180;
  Frames(10);
  app_->LongestFrame = 0;  // time stands still
  Frames(2);
  player.Camera.Yaw -= 180;
  Frames(1);
  const engine::Picture first = Look();
  Frames(1);
  const engine::Picture second = Look();
  SavePicture("turn-first", first);
  SavePicture("turn-second", second);
  // Whoever is small in the picture may be posed a part of a pixel on, which is a few pixels; a
  // missing shadow or an old pose are hundreds.
  EXPECT_LT(CountOthers(first, second, 3), 50);
}

}  // namespace
}  // namespace tests
