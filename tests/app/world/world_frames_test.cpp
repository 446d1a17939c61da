/*
 * Checks what the HUD of an entered world shows and how often its pictures are drawn. State
 * reaches the client in three ways: records raised on the session, values set in the registry or
 * the HUD, and chat orders beginning with "!" that the test server carries out. The effects of
 * orders are awaited with Until, the others are read after a few frames, because the widgets
 * follow when frames run. Drawing is judged by pixels, by the WorldHidden flag and by counters,
 * and the last test feeds its own clock to the widgets instead of waiting.
 */
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "engine/graphics/texture.h"
#include "features/own/own_frame.h"
#include "hud/game_hud.h"
#include "hud/panels/minimap/minimap.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/panels/notices/worn_warning.h"
#include "hud/panels/player/player_frame.h"
#include "hud/panels/target/target_frame.h"
#include "hud/windows/map/world_map_window.h"
#include "login/world_loading.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_terrain.h"

namespace tests {
namespace {

class WorldFramesTest : public LoginRoad {
 protected:
  // Besides the open world it waits for the start screens to be gone, so that a test may use the
  // HUD as soon as this returns.
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }))
        << app_->Get<login::WorldLoading>().Failure;
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
};

TEST_F(WorldFramesTest, FramesShowWhoOneIsAndWhomOneFaces) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");

  const net::OwnCharacterState& own = app_->Session().OwnCharacter();
  net::EntityStatus hurt;
  // The status counts for the player's own frame only because it bears his id. It sets the current
  // health to 7, while the maximum still comes from the character's own state.
  hurt.UniqueId = own.UniqueId;
  hurt.Flags = 1;
  hurt.Hp = 7;
  app_->Session().Raise(hurt);
  Frames(2);
  EXPECT_EQ(Hud().Hp, 7);
  EXPECT_EQ(Hud().MaxHp, own.MaxHp);
  EXPECT_EQ(Hud().Name, "Aldis");

  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!monster 1933 0 60", {}});
  std::uint32_t monster = 0;
  ASSERT_TRUE(app_->Until([&] {
    // The server gives out the id, so the monster is found by its kind; 0 means that none has
    // appeared yet.
    Registry().Entities.Each([&monster](const world::EntityRecord& entity) {
      if (entity.Kind() == net::EntityKind::Monster) monster = entity.UniqueId();
    });
    return monster != 0;
  }));
  Registry().Selected = monster;
  Frames(3);
  EXPECT_EQ(Hud().TargetFrame->Target.UniqueId, monster);
  EXPECT_FALSE(Hud().TargetFrame->Target.Name.empty());
  EXPECT_GT(Hud().TargetFrame->DrawnAt.width, 0);
  SavePicture("world-frames", app_->Engine().Screen().Read());
  // Removed in the client's registry alone, without the server. The selection isn't cleared here;
  // the frame has to vanish by itself, which shows as a drawn width of 0.
  Registry().DespawnEntity(monster, true);
  Frames(2);
  EXPECT_EQ(Hud().TargetFrame->DrawnAt.width, 0);
}

TEST_F(WorldFramesTest, MapAndNoticesShowWhatTheServerTells) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  hud::Minimap& map = *Hud().Minimap;
  // The player's place in game coordinates, read once. Everything below is expected relative to
  // it, so he must not move during this test.
  const engine::Vec2 own = Hud().World().World->GameCoordinates(Hud().World().Player->Position);
  const auto say = [&](const char* order) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", order, {}});
  };
  // The orders count in tenths of a game coordinate: "!mate 300 400" puts her at 30, 40 from him,
  // "!ping 2500 0" at 250, 0 and "!quest 0 -500" at 0, -50.
  for (const char* order : {"!quest 0 -500", "!ping 2500 0", "!wear 6", "!letter", "!mate 300 400"})
    say(order);
  // The mate is ordered last, so once she is on the map the earlier orders are taken as answered
  // too.
  ASSERT_TRUE(app_->Until([&] { return !map.MinimapMates().empty(); }));
  EXPECT_NEAR(glm::distance(map.MinimapMates()[0].At, own + engine::Vec2(30, 40)), 0, 1);
  EXPECT_TRUE(map.IsPartyMember("Isolde"));
  std::vector<hud::MapMark> marks;
  Hud().WorldMap->Around(marks);
  const auto mate = std::ranges::find(marks, "Isolde", &hud::MapMark::Label);
  ASSERT_NE(mate, marks.end()) << "she is far out of view";
  EXPECT_NEAR(glm::distance(mate->At, own + engine::Vec2(30, 40)), 0, 1);
  EXPECT_TRUE(std::ranges::any_of(map.QuestSignPoints(), [&](const engine::Vec2& sign) {
    return glm::distance(sign, own - engine::Vec2(0, 50)) < 1;
  })) << "beside those of his quests";
  // Asserted rather than expected, because the next line reads the first element.
  ASSERT_EQ(map.MinimapPings().size(), 1);
  EXPECT_NEAR(glm::distance(map.MinimapPings()[0].At, own + engine::Vec2(250, 0)), 0, 1);

  hud::SideNotice& letters = Hud().SideNotices->LetterAlarm;
  EXPECT_EQ(letters.Count(), 1);
  letters.Tapped(0);
  EXPECT_EQ(letters.Count(), 0);
  Frames(2);
  EXPECT_GT(Hud().WornWarning->DrawnAt.width, 0);
  // The warning came with "!wear 6" and has to go with 7. The answer takes a while, so the width
  // is awaited.
  say("!wear 7");
  EXPECT_TRUE(app_->Until([&] { return Hud().WornWarning->DrawnAt.width == 0; }));
}

TEST_F(WorldFramesTest, BehindTheMapTheWorldIsNotDrawn) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  // Kept as a reference, so each later look sees the current value and not that of the start.
  const auto& view = app_->Get<world::ViewState>();
  Hud().OpenWindowByName("WorldMap");
  // The world may be left out only once the map really covers it; hidden one frame too early,
  // there would be a picture with neither.
  Frames(1);
  EXPECT_FALSE(view.WorldHidden) << "nothing covers it yet";
  Frames(2);
  EXPECT_TRUE(view.WorldHidden);
  const auto pixel = [&] { return PixelAt(app_->Engine().Screen().Read(), 640, 400); };
  const Pixel map = pixel();
  Script().Tap(Now(), engine::Key::Escape);
  // Goes frame by frame and stops at the very one that closes the map, at most five. That frame
  // was begun with the world hidden, so the pixel must still show the map; only the next one may
  // show the world.
  for (int frame = 0; frame < 5 && Hud().IsWindowOpen("WorldMap"); ++frame) Frames(1);
  EXPECT_EQ(pixel(), map) << "the world wasn't drawn in the frame that closed the map";
  Frames(1);
  EXPECT_FALSE(view.WorldHidden);
  EXPECT_NE(pixel(), map);

  Hud().OpenWindowByName("WorldMap");
  Frames(3);
  // Eleven keys on from F1, which is F12.
  constexpr int HideInterface = engine::Key::F1 + 11;
  Script().Tap(Now(), HideInterface);
  for (int frame = 0; frame < 5 && !Hud().UiHidden; ++frame) Frames(1);
  EXPECT_EQ(pixel(), map) << "nor in the one that hid the interface";
  Frames(1);
  EXPECT_NE(pixel(), map);
}

// A minute of sixty frames a second, of which nobody has to wait.
TEST_F(WorldFramesTest, PicturesAreDrawnNoOftenerThanTheyChange) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  // Frame is the number of frames in a second, so Minute is 3600 steps.
  constexpr int Frame = 60, Minute = 60 * Frame;

  hud::Minimap& map = *Hud().Minimap;
  // Begins ten seconds ahead of the real clock, so that the first Step lies well past those the
  // running client has made. That Step is taken before counting starts.
  double now = app_->Engine().Time().RealTime() + 10;
  map.Step(now, 0);
  int before = map.Compositions();
  for (int i = 1; i <= Minute; ++i) map.Step(now + static_cast<double>(i) / Frame, 0);
  // 30 pictures in 60 seconds is one every two seconds, although Step was called 3600 times.
  EXPECT_NEAR(map.Compositions() - before, 30, 1);

  auto& feature = app_->Get<features::OwnFrame>();
  // Asks for the portrait before each tick, as a visible frame would, and returns how many renders
  // that caused. The clock runs on from call to call.
  const auto look = [&](int frames) {
    before = feature.Face().Renders();
    for (int i = 0; i < frames; ++i) {
      Hud().PlayerFrame->PortraitTexture();
      feature.Tick(now += 1.0 / Frame);
    }
    return feature.Face().Renders() - before;
  };
  // One second to settle, not counted. Each later call covers ten new seconds or 600 ticks, in
  // which 100 to 150 renders mean 10 to 15 a second.
  look(Frame);
  EXPECT_LE(look(10 * Frame), 150);
  EXPECT_GE(look(10 * Frame), 100);
  before = feature.Face().Renders();
  Hud().UiHidden = true;
  // The counter is read again after this frame, so that a last render on the way to the hidden
  // interface isn't held against the ticks below, which nobody asks for a portrait.
  Frames(1);
  before = feature.Face().Renders();
  for (int i = 0; i < Frame; ++i) feature.Tick(now += 1.0 / Frame);
  EXPECT_EQ(feature.Face().Renders(), before) << "nobody sees it";
}

}  // namespace
}  // namespace tests
