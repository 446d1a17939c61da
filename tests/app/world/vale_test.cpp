/*
 * Walks a player through the land to see that its people and its gate are in place and that the
 * gate can be hit on the screen. Enter logs in and waits until the world is open and the start
 * screens are gone; both tests begin with it. One then takes pictures of five places, the other
 * casts points of the gate to the screen and asks what is picked there.
 */
#include <fmt/format.h>

#include "app/world/world_entry.h"
#include "engine/graphics/camera.h"
#include "net/records/chat.h"
#include "support/login_road.h"
#include "world/body/body_model.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

// The land and those who live there, as somebody finds them who walks about.
namespace tests {
namespace {

class ValeTest : public LoginRoad {
 protected:
  void Enter() {
    crowd_ = 6;
    Begin();
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
  void Say(const std::string& text) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", text, {}});
  }
  std::size_t Count(net::EntityKind kind) {
    std::size_t count = 0;
    Registry().Entities.Each([&](const world::EntityRecord& one) { count += one.Kind() == kind; });
    return count;
  }
};

TEST_F(ValeTest, PeopleAreWhereTheyBelong) {
  Enter();
  ASSERT_TRUE(app_->Until([&] { return Count(net::EntityKind::Npc) == 10; }));
  EXPECT_EQ(Count(net::EntityKind::Gate), 1u);
  const struct {
    const char* Name;
    float East, North, Yaw;
  } places[] = {{"market", -200, -40, 330},
                {"smith", 0, -30, 15},
                {"ferry", -180, -30, 180},
                {"stable", 140, -30, 0},
                {"stores", -340, -30, 0}};
  // !put counts from where he stands, so he is sent back by the same way after the picture: -200
  // and -40 to the market, then 200 and 40. Otherwise the next place would be measured from this
  // one.
  for (const auto& [name, east, north, yaw] : places) {
    Say(fmt::format("!put {} {}", east, north));
    Frames(30);
    Player().Camera.Yaw = yaw;
    Frames(40);
    SavePicture(std::string("vale-") + name, app_->Engine().Screen().Read());
    Say(fmt::format("!put {} {}", -east, -north));
    Frames(10);
  }
}

TEST_F(ValeTest, AGateIsHitWhereItIsSeen) {
  Enter();
  const world::EntityRecord* ferry = nullptr;
  // A gate is known before its model has a shape. The wait asks for both, as its height is read
  // from the shape below.
  ASSERT_TRUE(app_->Until([&] {
    ferry = Registry().Entities.First([](const world::EntityRecord& one) {
      return one.Kind() == net::EntityKind::Gate && one.Body && one.Body->Shape();
    });
    return ferry != nullptr;
  }));
  const float height = ferry->Body->Shape()->RestBounds().Greatest.y;
  const auto hit = [&](float above) {
    const engine::Vec3 point = ferry->Position + engine::Vec3(0, above, 0);
    return Registry().Taps.PickEntityAtScreenPoint(
        engine::Vec2(engine::MainCamera()->WorldToScreen(point)), false);
  };
  // With a height of 40, the point at 20 lies on the gate and must pick it, while the one at 55 is
  // 15 above its top and must not.
  EXPECT_TRUE(app_->Until([&] { return hit(height / 2) == ferry->UniqueId(); }));
  EXPECT_NE(hit(height + 15), ferry->UniqueId()) << "there is only sky";
}

}  // namespace
}  // namespace tests
