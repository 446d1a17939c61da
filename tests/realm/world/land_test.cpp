/*
 * Checks how the sample land bounds walking, fighting and moving about. The first tests ask a Land
 * directly for ways and heights, with the scenario's Files deciding whether it has any land to
 * read. A whole Realm is then built on the same files, to count its monsters and to let rams
 * strike. The last test plays through a practice server, with chat orders that move the player.
 */
#include "realm/world/land.h"

#include <cmath>
#include <gtest/gtest.h>

#include "net/records/chat.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "realm/features.h"
#include "realm/fights/fights.h"
#include "realm/realm.h"
#include "realm/world/walker.h"
#include "sample/server/game_tables.h"
#include "sample/server/land_files.h"
#include "support/player.h"
#include "support/sample_game.h"

namespace realm {
namespace {

constexpr std::uint16_t Town = 0x61A8;

TEST(LandTest, WalksOverTheBridgeAndStopsAtWalls) {
  Scenario scenario;
  // No files are set yet, so nothing stands in the way; the same walk is asked for again below,
  // where it ends at a wall.
  Land flat(scenario);
  EXPECT_FALSE(flat.WayTo({Town, 560, 0, 960}, {Town, 560, 0, 1040}).empty());
  scenario.Files = [] { return sample::OpenLand(tests::SampleGame()); };
  Land land(scenario);
  auto bridge = land.WayTo({Town, 470, 30, 595}, {Town, 470, 0, 200});
  Walker walker({Town, 470, 30, 595});
  const Time start{};
  walker.WalkAlong(bridge, 50, start);
  // In 3.3 seconds at 50 a second he gets 165 far, from Z 595 to 430. There the bridge is at
  // height 26 and the ground below it at -5, as the last two checks show, so this tells whether he
  // walks on the bridge.
  EXPECT_NEAR(walker.At(start + std::chrono::milliseconds(3'300)).Y, 26, 0.5f);
  EXPECT_EQ(walker.Goal().Z, 200);

  const auto hall = land.WayTo({Town, 560, 0, 960}, {Town, 560, 0, 1040});
  EXPECT_LT(ToPlace(hall.back()).Z, 1030);
  EXPECT_NEAR(land.OnGround({Town, 470, 0, 430}).Y, -5, 0.5f);
  EXPECT_NEAR(land.OnGround({Town, 470, 0, 430}, 1'000).Y, 26, 0.5f) << "seen from above";
}

TEST(LandTest, RamsInTheFoldStayThere) {
  constexpr std::uint16_t Meadow = 0x60A8;
  Scenario scenario;
  scenario.Files = [] { return sample::OpenLand(tests::SampleGame()); };
  Land land(scenario);
  const net::Place inside{Meadow, 330, 26, 230}, outside{Meadow, 600, 26, 230};
  // The fence runs near X 430: a way from inside ends before 431, one from outside after 429,
  // though both goals lie well beyond it.
  EXPECT_LT(ToPlace(land.WayTo(inside, outside).back()).X, 431);
  EXPECT_GT(ToPlace(land.WayTo(outside, inside).back()).X, 429);

  Realm realm(scenario, sample::GameTables::Get(), {});
  AddFeatures(realm);
  int rams = 0;
  realm.Entities.Each([&](Entity& one) {
    const net::Place& at = one.Shown.Position;
    rams += one.Kind() == net::EntityKind::Monster && at.Region == Meadow &&
            std::abs(at.X - 330) < 100 && std::abs(at.Z - 230) < 100;
  });
  EXPECT_EQ(rams, scenario.Monsters);
}

TEST(LandTest, NobodyStrikesOverAFence) {
  constexpr std::uint16_t Meadow = 0x60A8;
  Scenario scenario;
  scenario.Files = [] { return sample::OpenLand(tests::SampleGame()); };
  scenario.Monsters = 0;
  Realm realm(scenario, sample::GameTables::Get(), {});
  AddFeatures(realm);
  const auto ramAt = [&](float x) -> Entity& {
    net::SpawnRecord ram;
    ram.Kind = net::EntityKind::Monster;
    ram.RefId = 1933;
    ram.Hp = ram.MaxHp = 1'000;
    ram.WalkSpeed = ram.RunSpeed = 40;
    ram.Position = realm.Ground.OnGround({Meadow, x, 26, 230});
    return realm.Entities.Add(ram);
  };
  // The stranger has 18 to the ram in the fold and 20 to the one beside him, so distance alone
  // would favour the one he must not hurt; the fence near 430 makes the difference.
  Entity &folded = ramAt(422), &stranger = ramAt(440), &beside = ramAt(460);
  const auto hurtBy = [&](Entity& one, Entity& target) {
    realm.Use<Fights>().Attack(one, target);
    for (int i = 0; i < 80; ++i) {
      realm.Clock.Skip(std::chrono::milliseconds(100));
      realm.Clock.Run();
    }
    return target.Hp() < target.MaxHp();
  };
  EXPECT_FALSE(hurtBy(stranger, folded));
  EXPECT_TRUE(hurtBy(stranger, beside));
}

TEST(LandTest, CarriesAPlayerOffWhenHeSaysSo) {
  sample::Scenario scenario = sample::Quiet();
  scenario.Land = tests::SampleGame().string();
  sample::PracticeServer server(scenario);
  sample::Player anna;
  std::vector<float> placed;
  anna.Hear<net::EntityPlaced>(
      [&](const net::EntityPlaced& at) { placed.push_back(at.Position.X); });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  anna.Session.ReleaseAgentHold();
  anna.Session.Send(net::SendChat{net::ChatKind::All, "", "!put 40 0", {}});
  ASSERT_TRUE(anna.Until([&] { return !placed.empty(); }));
  EXPECT_EQ(placed.front(), 1050);

  // Forgets the states of entering, so that the two waited for both come after this order.
  anna.States.clear();
  anna.Session.Send(net::SendChat{net::ChatKind::All, "", "/go 6140 960", {}});
  ASSERT_TRUE(anna.Until([&] { return anna.States.size() == 2; }));
  EXPECT_EQ(anna.States.back(), net::SessionState::InGame);
  EXPECT_EQ(anna.Session.OwnCharacter().Position.Region, 0x61A6);
}

}  // namespace
}  // namespace realm
