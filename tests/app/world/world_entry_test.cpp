/*
 * Takes a whole client through entering the game world, playing in it and leaving it, against a
 * test server. The fixture enters with EnterWorld and waits until WorldEntry reports the world
 * open; the tests then send scripted fingers and keys, let frames or engine time pass, and read
 * the player, the entity registry and the HUD. Begin comes first and a start screen must be
 * reached before a character enters. The player exists only while a world is open, so its helper
 * may be used only between entering and leaving.
 */
#include "app/world/world_entry.h"

#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/graphics/texture.h"
#include "engine/log/app_log.h"
#include "engine/sound/sound.h"
#include "hud/game_hud.h"
#include "login/world_loading.h"
#include "net/records/chat.h"
#include "render/sound/sound_player.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

using enum net::SessionState;

class WorldEntryTest : public LoginRoad {
 protected:
  // A failed ASSERT ends only this helper, not the test that called it. The loading failure is
  // streamed so that a world that stays closed tells its reason.
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return Entry().WorldOpen(); })) << Loading().Failure;
  }
  app::WorldEntry& Entry() { return app_->Get<app::WorldEntry>(); }
  login::WorldLoading& Loading() { return app_->Get<login::WorldLoading>(); }
  world::PlayerController& Player() { return *Entry().Player(); }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  // The end is fixed on the engine's own clock before the waiting starts: Wait(0.4) at time 12
  // comes back once Time() has reached 12.4.
  void Wait(double seconds) {
    const engine::Clocks& time = app_->Engine().Time();
    const double end = time.Time() + seconds;
    ASSERT_TRUE(app_->Until([&] { return time.Time() >= end; }));
  }
  // Asks the interface where the button lies instead of keeping coordinates, so a changed layout
  // doesn't break the tap. Without a point the helper ends before anything is tapped.
  void TapInSystemMenu(engine::GuiId button) {
    const hud::GameHud& hud = *app_->Get<app::WorldHud>().Hud();
    const auto point = app_->Engine().Interface().PointOn(hud, button.In("System"));
    ASSERT_TRUE(point);
    TapAt(*point);
  }
  // Returns false if he still walks when Until gives up, so callers assert on the result.
  bool Stands() {
    return app_->Until([&] { return !Player().IsWalking(); });
  }
};

TEST_F(WorldEntryTest, OpensWalksAndLeaves) {
  Begin();  // with nobody about who strolls under the finger
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  SavePicture("world-entered", app_->Engine().Screen().Read());

  // Has to be on before the item appears, because the sound is found by its line in the log.
  app_->Get<render::SoundPlayer>().LogsSounds = true;
  net::SpawnRecord drop;
  drop.Kind = net::EntityKind::Item;
  drop.UniqueId = 5;
  drop.Position = net::Place{0x61A8, 820, 0, 680};
  // The record goes straight into the registry, without the server, so it is the client's handling
  // of a dropped item that is tested.
  Registry().SpawnOrQueue(drop);
  EXPECT_TRUE(std::ranges::any_of(engine::ShownLog().LogLines, [](const std::string& line) {
    return line.find("drop_item.wav") != line.npos;
  }));

  const engine::Vec3 start = Player().Position;
  TapAt({400, 300});
  EXPECT_TRUE(Player().IsWalking());
  EXPECT_TRUE(Registry().Taps.GroundMark);
  Wait(0.4);
  SavePicture("world-walking", app_->Engine().Screen().Read());
  ASSERT_TRUE(Stands());
  EXPECT_GT(glm::distance(start, Player().Position), 10);
  // The ground mark is looked for one frame after he has come to a stand, so that the registry has
  // had a turn to take it away.
  Frames(1);
  EXPECT_FALSE(Registry().Taps.GroundMark);
  SavePicture("world-arrived", app_->Engine().Screen().Read());

  // One thumb on the stick, the other turns the view.
  const float yaw = Player().Camera.Yaw;
  // After(1) to After(3) keep the four events in order. Finger 1 is dragged from y 150 to 240 and
  // stays down, then finger 2 goes from x 900 to 1000; six frames let both take effect together.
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
  Frames(2);
  EXPECT_FALSE(Player().IsWalking());
  // Taken right after the fingers are lifted and compared a second later: a late answer from the
  // server must neither pull him elsewhere nor set him walking again.
  const engine::Vec3 rests = Player().Position;
  Wait(1);  // the server has answered all that the stick asked
  EXPECT_FALSE(Player().IsWalking());
  EXPECT_EQ(Player().Position, rests);

  // One thumb on a window's cross, the other turns the view.
  hud::GameHud& hud = *app_->Get<app::WorldHud>().Hud();
  hud.OpenWindowByName("Inventory");
  Wait(0.3);
  const auto cross =
      app_->Engine().Interface().PointOn(hud, engine::GuiId("close").In("Inventory"));
  ASSERT_TRUE(cross);
  const float before = Player().Camera.Yaw;
  // Finger 1 goes down on the cross and stays there while finger 2 drags. The window has to stay
  // open until finger 1 is lifted, and the view has to turn meanwhile.
  Script().Press(Now(), 1, *cross);
  Script().Press(Now().After(1), 2, {1000, 400});
  Script().Move(Now().After(2), 2, {1100, 400});
  Frames(5);
  EXPECT_NE(Player().Camera.Yaw, before);
  EXPECT_TRUE(hud.IsWindowOpen("Inventory"));
  Script().Release(Now(), 1, *cross);
  Script().Release(Now().After(1), 2, {1100, 400});
  Frames(4);
  EXPECT_FALSE(hud.IsWindowOpen("Inventory"));
  EXPECT_EQ(Player().Position, rests);

  // The inventory is closed by now, so Escape brings up the System window. A tap beside its
  // buttons must not reach the ground and send him walking.
  Press(engine::Key::Escape);
  const engine::Vec3 stood = Player().Position;
  TapAt({900, 330});
  EXPECT_EQ(Player().Position, stood) << "a window is open";
  SavePicture("world-system-menu", app_->Engine().Screen().Read());
  TapInSystemMenu("restart");
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  // The registry itself outlives the world and can still be asked; what has to be gone is the
  // player, the viewer and the registry's link to the world.
  EXPECT_FALSE(Entry().Player());
  EXPECT_FALSE(app_->Get<app::WorldOwner>().Viewer());
  EXPECT_FALSE(Registry().World);
}

TEST_F(WorldEntryTest, SitsAndRisesAsTheServerSays) {
  Begin();
  app_->Engine().Screen().Resize(320, 180);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  Player().ToggleSit();
  // Both changes of posture are awaited instead of read at once, since they take effect only when
  // the server has answered.
  ASSERT_TRUE(app_->Until([&] { return Player().Posture.Sits(); }));
  Wait(1);
  TapAt({230, 60});  // only raises him
  EXPECT_FALSE(Player().IsWalking());
  ASSERT_TRUE(app_->Until([&] { return !Player().Posture.Sits(); }));
}

TEST_F(WorldEntryTest, WithoutABodyThePlayerIsToldAndLedBackToHisCharacters) {
  // Enter can't be used here, as it asserts that the world opens. The steps are taken singly, up
  // to the point where loading fails for want of the model.
  Begin({"-walkmodel", "99999"});
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  LogIn("anna", "anna");
  ASSERT_TRUE(app_->Reach(CharacterSelection));
  app_->Session().JoinGame("Aldis");
  ASSERT_TRUE(app_->Until([&] { return !Loading().Failure.empty(); }));
  Frames(3);
  SavePicture("world-failed", app_->Engine().Screen().Read());
  EXPECT_FALSE(app_->Get<app::WorldHud>().Hud());
  // The one tap has to do two things: bring the session back to character selection and clear the
  // failure text.
  Tap("characters");
  EXPECT_TRUE(app_->Until([&] { return app_->Session().State() == CharacterSelection; }));
  EXPECT_TRUE(Loading().Failure.empty());
}

// From one place to another, with one character and with another, nothing stays behind.
TEST_F(WorldEntryTest, LeavesNothingBehindHoweverOftenItOpens) {
  Begin({"-plainlogin"});  // the start screens have a world of their own
  app_->Engine().Screen().Resize(160, 90);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  // Counts of what is still alive after a round has been closed, taken once per round.
  struct Left {
    std::size_t Objects, Textures, Meshes, Materials, Sounds;
  };
  std::vector<Left> left;
  for (int entry = 0; entry < 12; ++entry) {
    if (entry % 2 == 0)
      Enter("anna", "Aldis");
    else
      Enter("cleo", "Tamsin");
    EXPECT_EQ(Registry().OwnUniqueId, app_->Session().OwnCharacter().UniqueId);
    // But windows stand where the player has dragged them.
    engine::Vec2& moved =
        app_->Get<app::WorldHud>().Hud()->Windows.Find("Inventory")->Stands.MovedBy;
    // The offset carries over from round to round, whichever character enters: round 0 finds 0 and
    // leaves 10, round 3 finds 30. The reference points into the HUD, so it is used before the
    // world is closed.
    EXPECT_EQ(moved, engine::Vec2(10 * entry, 0));
    moved.x += 10;
    const engine::Vec2 there(6300 + 10 * entry, 960);
    app_->Session().Send(
        net::SendChat{net::ChatKind::All, "", fmt::format("/go {} {}", there.x, there.y), {}});
    // Viewer and player are tested anew on each try, since either may be missing while one place
    // is exchanged for the other.
    ASSERT_TRUE(app_->Until([&] {
      const render::WorldViewer* view = app_->Get<app::WorldOwner>().Viewer();
      return view && Entry().Player() &&
             glm::distance(view->World()->GameCoordinates(Player().Position), there) < 1;
    })) << Loading().Failure;
    EXPECT_TRUE(Registry().World);
    Player().WalkToSpot(Player().Position + engine::Vec3(20, 0, 0));
    ASSERT_TRUE(Stands());
    Flow().Close();
    ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
    Frames(3);
    left.push_back({app_->Engine().Objects().LiveObjects(), engine::Texture::LiveCount(),
                    engine::Mesh::LiveCount(), engine::Material::LiveCount(),
                    engine::SoundSource::LiveCount()});
  }
  // Models and pictures that are kept for all worlds may come into view as late as in the seventh
  // round, and more may sound together than ever before; what leaks grows with each round.
  const Left &early = left[7], &last = left[11];
  // Four rounds lie between the two samples, so a leak of one texture a round adds 4 and exceeds
  // these 3. Both indices are odd, so both samples follow a round with the same character. Objects
  // get no such allowance and must match exactly.
  constexpr std::size_t late = 3;
  EXPECT_EQ(last.Objects, early.Objects);
  EXPECT_LE(last.Sounds, early.Sounds + late);
  EXPECT_LE(last.Textures, early.Textures + late);
  EXPECT_LE(last.Meshes, early.Meshes + late);
  EXPECT_LE(last.Materials, early.Materials + late);
}

}  // namespace
}  // namespace tests
