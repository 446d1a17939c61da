/*
 * Tests choosing a target by thumb, talking to an NPC, and the camera rising over a body that
 * hides the own character. Put places entities in the client's registry alone, so the server
 * doesn't know them and refuses an attack on them; the tests use those refusals as proof that a
 * request went out. Buttons are found through the interface and touched at their place on the
 * screen, so a button that isn't shown fails the tap.
 */
#include "features/targets/targeting.h"

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/graphics/camera.h"
#include "hud/game_hud.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "hud/windows/stall/stall_window.h"
#include "net/records/actions.h"
#include "net/records/selection.h"
#include "net/records/world.h"
#include "options/options_store.h"
#include "support/login_road.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

class TargetingTest : public LoginRoad {
 protected:
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  void TapButton(engine::GuiId button) {
    const auto point = app_->Engine().Interface().PointOn(Hud(), button.In("TouchButtons"));
    ASSERT_TRUE(point);
    TapAt(*point);
  }
  // In front of the own character, a little to the side.
  world::EntityRecord& Put(std::uint32_t id, net::EntityKind kind, std::uint32_t refId,
                           float aside) {
    const world::PlayerController& own = *app_->Get<app::WorldEntry>().Player();
    // With a yaw of 0 ahead is (0, 0, 1) and right is (1, 0, 0), so a negative aside puts the
    // entity to the left.
    const float yaw = glm::radians(own.Camera.Yaw);
    const engine::Vec3 ahead(std::sin(yaw), 0, std::cos(yaw)), right(ahead.z, 0, -ahead.x);
    net::SpawnRecord record;
    record.Kind = kind;
    record.RefId = refId;
    record.UniqueId = id;
    record.Hp = record.MaxHp = 500;
    record.Name = "Somebody";
    record.Position = net::PlaceF{app_->Session().OwnCharacter().Position};
    // The record is fetched right after this, so the world must be open enough for the entity to
    // be made at once and not queued.
    Registry().SpawnOrQueue(record);
    world::EntityRecord& made = *Registry().Entities.Find(id);
    // The spawn took the character's own place; this moves it 25 ahead and aside.
    made.Position = own.Position + ahead * 25.0f + right * aside;
    return made;
  }
  engine::Vec2 MiddleOf(const world::EntityRecord& entity) {
    // Half the plate's height above the feet, so that a tap there meets the body and not the
    // ground.
    return engine::Vec2(engine::MainCamera()->WorldToScreen(
        entity.Position + engine::Vec3(0, entity.PlateHeight / 2, 0)));
  }
};

TEST_F(TargetingTest, ThumbsChooseAndAttack) {
  crowd_ = 0;
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  std::vector<std::pair<int, int>> said;
  Hud().ShowGameMessage = [&](int category, int code) { said.emplace_back(category, code); };

  std::vector<net::RequestRefused> refused;
  const auto hears = app_->Session().On<net::RequestRefused>(
      [&](const net::RequestRefused& one) { refused.push_back(one); });

  TapButton("attack");
  // Nobody has been put there yet, so the button has no target and gives just this one message.
  EXPECT_EQ(said, (std::vector<std::pair<int, int>>{{4, 0x3011}})) << "nobody is near";
  said.clear();

  world::EntityRecord& ram = Put(900, net::EntityKind::Monster, 1933, 14);
  world::EntityRecord& friendly = Put(901, net::EntityKind::Character, 1907, -14);
  ASSERT_TRUE(app_->Until([&] { return ram.Body && friendly.Body; }));
  Frames(3);
  // Ram and character are equally far, about 28.7 each (25 ahead, 14 aside), so the choice of the
  // ram comes from its kind and not its distance.
  TapButton("switch target");
  EXPECT_EQ(Registry().Selected, 900u);
  SavePicture("targets-switched", app_->Engine().Screen().Read());
  app_->Engine().Screen().Resize(1600, 738);
  Frames(2);
  SavePicture("targets-switched-wide", app_->Engine().Screen().Read());
  // Back to the first size, since the stick is pressed at fixed coordinates further down.
  app_->Engine().Screen().Resize(1280, 720);
  Frames(2);

  // A farther one strikes us.
  Registry().Taps.SelectEntity(0);
  // 25 ahead and 60 aside make 65, more than twice as far as the ram, so the nearest one would be
  // the wrong answer below.
  Put(902, net::EntityKind::Monster, 1933, 60);
  net::ActionStarted bite;
  bite.SkillId = 2;
  bite.CasterId = 902;
  bite.CastId = 1;
  bite.TargetId = app_->Session().OwnCharacter().UniqueId;
  // Raised in the client's own session: the blow comes from 902 and its target is the own
  // character, which makes 902 the one to strike back at.
  app_->Session().Raise(bite);
  TapButton("attack");
  EXPECT_EQ(Registry().Selected, 902u);
  // Gone again, so that the later attack finds the ram. Its refusal is awaited and cleared, or it
  // would pass for the later one.
  Registry().DespawnEntity(902, false);
  ASSERT_TRUE(app_->Until([&] { return !refused.empty(); }));
  refused.clear();

  TapAt(MiddleOf(friendly));
  EXPECT_EQ(Registry().Selected, 901u);
  EXPECT_FALSE(Hud().IsWindowOpen("PlayerMenu"));
  // The friendly one is selected already, so this is the second tap, the one that may open the
  // menu. It does so once ActionShortcut is set.
  TapAt(MiddleOf(friendly));
  EXPECT_FALSE(Hud().IsWindowOpen("PlayerMenu")) << "the player has not asked for such menus";
  auto& store = app_->Get<options::OptionsStore>();
  options::GameOptions options = store.Current();
  options.ActionShortcut = true;
  store.SetCurrentOptions(options, false);
  TapAt(MiddleOf(friendly));
  EXPECT_TRUE(Hud().IsWindowOpen("PlayerMenu"));
  SavePicture("targets-player-menu", app_->Engine().Screen().Read());
  Hud().PlayerMenu->Open = false;
  Frames(30);

  // Both at once: the stick's thumb changes nothing for the other one.
  Script().Press(Now(), 1, {320, 150});
  Frames(1);
  const auto attack =
      app_->Engine().Interface().PointOn(Hud(), engine::GuiId("attack").In("TouchButtons"));
  ASSERT_TRUE(attack);
  // The first finger is still down here, and neither is lifted until the checks are done, so the
  // choice must come from the press itself.
  Script().Press(Now(), 2, *attack);
  Frames(1);
  EXPECT_EQ(Registry().Selected, 900u) << "as soon as the thumb is down";
  EXPECT_TRUE(app_->Until([&] { return !refused.empty(); }));
  EXPECT_EQ(refused.front().Code, 0x3020);
  Frames(3);
  SavePicture("targets-refused", app_->Engine().Screen().Read());
  // Both fingers go up before the stall opens, so that no touch is left over for the next part.
  Script().Release(Now(), 1, {320, 150});
  Script().Release(Now(), 2, *attack);
  Frames(2);

  // Whoever keeps a stall can't close its window, and may sleep beside it.
  Hud().Stall->Open = true;
  Frames(30);
  const auto shows = [this](engine::GuiId button) {
    // A button counts as shown when the interface finds a point on which it can be touched.
    return app_->Engine().Interface().PointOn(Hud(), button.In("TouchButtons")).has_value();
  };
  EXPECT_FALSE(shows("attack"));
  EXPECT_TRUE(shows("moon"));
}

TEST_F(TargetingTest, ATapOnAnNpcNearbyAsksForATalk) {
  crowd_ = 30;
  Begin();
  app_->Engine().Screen().Resize(320, 180);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  bool talked = false;
  const auto answered = app_->Session().On<net::NpcSelectAnswered>(
      [&](const net::NpcSelectAnswered& answer) { talked |= answer.Kind == net::EntityKind::Npc; });
  std::uint32_t npc = 0;
  ASSERT_TRUE(app_->Until([&] {
    npc = world::FirstUniqueIdOfKind(Registry(), net::EntityKind::Npc);
    return npc != 0;
  }));
  // Ten units beside the NPC, which is the nearness this test is about.
  app_->Get<app::WorldEntry>().Player()->TeleportTo(Registry().Entities.Find(npc)->Position +
                                                    engine::Vec3(10, 0, 0));
  Registry().Taps.NpcClicked(npc, {});
  EXPECT_TRUE(app_->Until([&] { return talked; }));
}

TEST_F(TargetingTest, TheCameraLooksOverWhoeverHidesTheOwnCharacter) {
  crowd_ = 0;
  Begin();
  app_->Engine().Screen().Resize(320, 180);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  const world::PlayerController& own = *app_->Get<app::WorldEntry>().Player();
  // Measured from the character's own height, so the ground he stands on doesn't matter.
  const auto high = [&] { return engine::MainCamera()->Owner().Position().y - own.Position.y; };
  Frames(60);
  const float usual = high();

  world::EntityRecord& foe = Put(900, net::EntityKind::Monster, 1947, 0);
  // Put has set it 25 ahead; this turns the way round and shortens it to 0.6, so it stands 15
  // behind him, on the camera's side.
  foe.Position = own.Position - (foe.Position - own.Position) * 0.6f;
  ASSERT_TRUE(app_->Until([&] { return foe.Body.get(); }));
  Frames(60);
  EXPECT_GT(high(), usual + 3);
  EXPECT_EQ(foe.Body->Alpha(), 1) << "no body fades but the own";
  Frames(60);
  // Taken after 120 frames in all, when the rise should be over; 30 frames later the height may
  // differ by no more than 0.5.
  const float above = high();
  Frames(30);
  EXPECT_NEAR(high(), above, 0.5f) << "it rests there";

  Registry().DespawnEntity(900, false);
  // The camera stays up for a while after the way is free. 30 frames on it is still high, and the
  // 200 after that bring it back to within 1 of the usual height.
  Frames(30);
  EXPECT_NEAR(high(), above, 0.5f) << "not with each step that somebody takes";
  Frames(200);
  EXPECT_NEAR(high(), usual, 1);
}

}  // namespace
}  // namespace tests
