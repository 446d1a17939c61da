#include "features/map/map_pings.h"

#include "features/messages/game_messages.h"
#include "hud/windows/map/world_map_window.h"
#include "net/guard/guard_values.h"
#include "realm/groups/parties.h"
#include "realm/world/stand_ins.h"
#include "support/hud_screen.h"
#include "support/lone_session.h"

namespace features {
namespace {

using MapPingsTest = tests::HudScreen;

TEST_F(MapPingsTest, ThePartySeesWhereThePlayerPoints) {
  net::GameSession session;
  net::GuardValueTable guard;
  GameMessages messages(data_, hud_);
  hud::WorldMapWindow map(hud_);
  hud_.WorldMap = map;
  MapPings pings(hud_, engine_.Time(), messages, guard);
  guard.OnSession(session);
  pings.OnSession(session);
  pings.OnHud(hud_);
  tests::LoneSession realm(session, Own);
  EXPECT_TRUE(map.MayPingGuild());
  EXPECT_FALSE(map.MayPingParty()) << "he has none";

  realm::Realm& world = realm.Realm.World;
  realm::PracticeCharacter& own = *realm.Realm.Player()->Character;
  net::SpawnRecord shown{.Position = Own.Position, .Name = "Isolde"};
  world.Use<realm::Parties>().Join(own, world.Use<realm::StandIns>().Come(shown), 0);
  realm.Answer();
  ASSERT_TRUE(map.MayPingParty());
  map.PingParty({6420, 1030});
  // The ping appears on the map only once the realm has had its turns to answer.
  for (int i = 0; i < 2; ++i) realm.Answer();
  ASSERT_EQ(map.Pings().size(), 1u);
  EXPECT_EQ(map.Pings()[0].At, engine::Vec2(6420, 1030));
  EXPECT_GT(map.PingWait(true), 0);
  EXPECT_EQ(map.PingWait(false), 0) << "each has its own pause";
  // Slightly over three seconds are enough for the party's pause to run out.
  Pass(3.1);
  EXPECT_EQ(map.PingWait(true), 0);
}

}  // namespace
}  // namespace features
