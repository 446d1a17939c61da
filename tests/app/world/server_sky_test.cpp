/*
 * Enters a world where rain is falling and the season event is running, and checks which weather
 * wins, what a change of place keeps, and the phase of the moon. The scenario sends sky and event
 * on entry; afterwards the test switches the event itself through the WorldOwner and reads the
 * weather from there.
 */
#include "app/world/world_entry.h"
#include "app/world/world_owner.h"
#include "login/world_loading.h"
#include "net/records/chat.h"
#include "net/records/game_events.h"
#include "net/records/world.h"
#include "net/session/opcode_table.h"
#include "render/sound/music_player.h"
#include "support/login_road.h"
#include "world/terrain/view_state.h"

namespace tests {
namespace {

class ServerSkyTest : public LoginRoad {};

TEST_F(ServerSkyTest, SnowsDuringTheSeasonEventAndTurnsTheMoonByDays) {
  const net::OpcodeTable& game = net::OpcodeTable::Game();
  sample::Scenario scenario;
  scenario.OnEntry = {
      game.Build(net::SkyChanged{render::WeatherEffects::Rain, 50}),
      game.Build(net::EventPhase{net::SeasonEvent, net::EventPhase::Step::Start}),
  };
  Begin({}, SampleGame(), scenario);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));

  auto& worlds = app_->Get<app::WorldOwner>();
  constexpr float Event = 0.4f;  // the event's snow is thinner than the rain
  ASSERT_TRUE(app_->Until([&] { return worlds.Weather() && worlds.Weather()->Amount() >= Event; }));
  Frames(10);
  // After ten more frames the amount still stands at 0.4, so it has settled there and was not just
  // passing on its way up.
  EXPECT_FLOAT_EQ(worlds.Weather()->Amount(), Event);
  worlds.SetServerEvent(false);
  // The snow stops at 0.4, so more than 0.5 shows that the rain has taken over.
  EXPECT_TRUE(app_->Until([&] { return worlds.Weather()->Amount() > 0.5f; }));

  // In the next place as much snow lies, and the music goes on.
  worlds.SetServerEvent(true);
  constexpr float Thin = 0.05f;
  ASSERT_TRUE(app_->Until([&] { return worlds.Weather()->Now().Lies > Thin; }));
  auto& music = app_->Get<render::MusicPlayer>();
  const std::string track = music.Name();
  const auto here = worlds.Viewer();
  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!go 6437 1019", {}});
  bool sameTrack = true;
  ASSERT_TRUE(app_->Until([&] {
    // Compared in every round of the wait, so a track that changes and comes back is noticed too.
    sameTrack &= music.Name() == track;
    return worlds.Viewer() && worlds.Viewer() != here && worlds.Weather();
  }));
  EXPECT_GT(worlds.Weather()->Now().Lies, Thin / 2) << "some may melt on the way";
  EXPECT_TRUE(sameTrack);

  // Whole days since the start of the server's clock, eight phases to a round: a time of 864,000
  // seconds is day 10, and 10 % 8 gives phase 2.
  const std::uint32_t day = app_->Session().OwnCharacter().ServerTime / 86'400;
  EXPECT_EQ(app_->Get<world::ViewState>().MoonPhase, static_cast<int>(day % 8));
}

}  // namespace
}  // namespace tests
