/*
 * Takes a client with a blind screen through login, one fight and logout, against a server that is
 * started beforehand and names its port in the environment. Each step waits for the one before:
 * game data, the open world, a monster with a body, its death, the closed session.
 */
#include <cstdlib>
#include <gtest/gtest.h>

#include "app/world/world_entry.h"
#include "features/targets/targeting.h"
#include "gamedata/store/game_data_context.h"
#include "net/records/characters.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "world/entities/entity_manager.h"

namespace tests {
namespace {

TEST(ClientAbroad, LogsInFightsAndLogsOut) {
  const char* const port = std::getenv("TORNVALE_SERVER_PORT");
  // Has to end the test here, because atoi below must not be given a null pointer.
  ASSERT_TRUE(port) << "road.sh starts the server";
  AppTester app({"-nostartcheck", "-pk2dir", SampleGame().string()}, {}, engine::ScreenKind::Blind);
  app.Start();
  const auto& data = app.Get<gamedata::GameDataContext>();
  ASSERT_TRUE(app.Until([&] { return data.State() == gamedata::StoreState::Ready; }));
  ASSERT_TRUE(app.EnterWorld(static_cast<std::uint16_t>(std::atoi(port)), "anna", "Aldis"));
  ASSERT_TRUE(app.Until([&] { return app.Get<app::WorldEntry>().WorldOpen(); }));

  app.Session().Send(net::SendChat{net::ChatKind::All, "", "!monster 1933 40 0", {}});
  world::EntityManager& registry = *app.Get<app::SessionOwner>().Registry();
  // Looks the monster up afresh on each call, as its record may go at any time; null means there
  // is none with a body.
  const auto monster = [&] {
    return registry.Entities.First([](const world::EntityRecord& one) {
      return one.Kind() == net::EntityKind::Monster && one.Body;
    });
  };
  ASSERT_TRUE(app.Until([&] { return monster() != nullptr; }));
  registry.Taps.SelectEntity(monster()->UniqueId());
  app.Get<features::Targeting>().AttackTarget();
  // A monster that has vanished counts as beaten too, and null is tested before Dead is read.
  ASSERT_TRUE(app.Until([&] { return !monster() || monster()->Dead; }));

  app.Session().Send(net::Logout{});
  EXPECT_TRUE(app.Reach(net::SessionState::Closed));
}

}  // namespace
}  // namespace tests
