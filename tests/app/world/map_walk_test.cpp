/*
 * Sends the own character across the land and checks that he arrives, pays, stops or goes on. Play
 * comes first, as it starts the server and enters the world. SendTo then orders a walk, waits
 * until the way is found and leaves it to the walker's callback to set arrived_. Passes lets time
 * run with the app put away until a condition holds, while the tests that count jumps drive the
 * frames themselves.
 */
#include <algorithm>
#include <fmt/format.h>

#include "app/world/world_owner.h"
#include "automation/walk/map_walker.h"
#include "engine/log/log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/map/world_map_window.h"
#include "hud/windows/npc/npc_window.h"
#include "net/records/characters.h"
#include "net/records/merchants.h"
#include "support/world_road.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace tests {
namespace {

using engine::Vec2;

// Somebody is sent across the land, and the phone is put away: the server's time passes as fast as
// the own one.
class MapWalkTest : public WorldRoad {
 protected:
  // Both are in the coordinates that Place returns, so distances to them can be taken directly.
  static constexpr Vec2 Quay{6410, 1019}, Sands{6204, 702};

  void Play(sample::Scenario scenario = {}) {
    crowd_ = 1;  // and those who always stand there: the ferrymen
    Begin({"-plainlogin"}, SampleGame().string(), std::move(scenario));
    app_->Engine().Screen().Resize(160, 90);
    auto& phone = app_->Engine().PhoneScript().Answers;
    phone.Identity.OnPhone = phone.ServiceStarts = phone.BatteryExempt = true;
    Enter("anna", "Aldis", login::StartScreen::Plain);
    Flow().Password = "anna";  // as typed: with it a lost line comes back
    Settle();
  }
  automation::MapWalker& Walker() { return app_->Get<automation::MapWalker>(); }
  world::PlayerController& Player() { return *app_->Get<app::WorldEntry>().Player(); }
  // The player's position is in engine units, which the viewer's world turns into those of the
  // map. It needs an entered world, as neither the player nor the viewer is checked for null.
  Vec2 Place() {
    return app_->Get<app::WorldOwner>().Viewer()->World()->GameCoordinates(Player().Position);
  }
  // Asks before each second passes and once more after the last, so a condition that already holds
  // costs no time, and the default allows 300 seconds with 301 questions.
  bool Passes(const std::function<bool()>& come, int longest = 300) {
    for (int second = 0; second < longest; ++second) {
      if (come()) return true;
      app_->Pocket(1);
    }
    return come();
  }
  void SendTo(Vec2 point) {
    // Cleared before the order, since the flag may still be set from an earlier walk and would
    // pass for an arrival of this one.
    arrived_ = false;
    ASSERT_TRUE(
        Walker().WalkTo({.To = point, .Label = {}, .Arrived = [this] { arrived_ = true; }}));
    ASSERT_TRUE(app_->Until([&] { return !Walker().Seeks(); }));
    ASSERT_TRUE(Walker().IsWalking());
  }
  bool arrived_ = false;
};

// The own character is put to where the server has him.
struct Jumps {
  int Count = 0;
  // Declared after Count, so the subscription is destroyed before the number it adds to. The
  // listener holds this, so a Jumps has to stay where it was made.
  engine::Subscription Heard =
      engine::ReceiveLog(engine::LogThread::Logging, [this](const engine::LogLine& line) {
        // Adds 0 or 1 for each line. The wording in the log is all that tells of a jump: were it
        // changed there, Count would stay 0 and the tests would pass without having looked.
        Count += line.Text.find("Snap to") != std::string::npos;
      });
};

TEST_F(MapWalkTest, PaysWhatItHasNamedAndLandsBeyondTheSea) {
  Play();
  const std::uint64_t gold = Own().Gold;
  SendTo(Sands);
  EXPECT_EQ(Walker().LegCount(), 3u);
  const std::int64_t fare = Walker().FareLeft();
  EXPECT_GT(fare, 500) << "the town takes its taxes";
  // One less than the fare is the largest sum that isn't enough, so the new search must give one
  // leg on foot instead of three. The gold is put back before the walk that is really made.
  Own().Gold = static_cast<std::uint64_t>(fare - 1);
  SendTo(Sands);
  EXPECT_EQ(Walker().LegCount(), 1u) << "too poor for the ferry";
  Own().Gold = gold;
  SendTo(Sands);
  // The first request for the crossing gets no answer, so he arrives by asking again, and the gold
  // at the end shows that the fare was taken once.
  Say("!next Teleport never");
  ASSERT_TRUE(Passes([&] { return arrived_; })) << "it asks once more";
  EXPECT_LT(glm::distance(Place(), Sands), 2);
  EXPECT_EQ(Own().Gold, gold - static_cast<std::uint64_t>(fare));
  EXPECT_FALSE(Hud().Npc->Open);
}

TEST_F(MapWalkTest, TheMapLeadsBesideWhoeverStandsThere) {
  Play();
  const auto& people = app_->Get<gamedata::GameDataContext>().Data().QuestWalks->Npcs();
  const auto somebody = std::ranges::find(people, "NPC_CH_POTION", &gamedata::NpcPlace::Npc);
  ASSERT_NE(somebody, people.end());
  const engine::Vec3 at =
      automation::WalkPoint::Of({somebody->Region, somebody->X, 0, somebody->Z}).At;
  // The height is left out, and ten engine units make one on the map: an x of 64100 becomes 6410.
  const Vec2 point = Vec2(at.x, at.z) / 10.0f;
  Hud().WorldMap->WalkTo(point, "A friend");
  EXPECT_EQ(Walker().TargetName(), "A friend");
  ASSERT_TRUE(Passes([&] { return !Walker().IsWalking(); }));
  // Somebody stands on the target itself, so the walk has to end between 2 and 6 away from it,
  // where a walk to free ground must come nearer than 2.
  EXPECT_GT(glm::distance(Place(), point), 2);
  EXPECT_LT(glm::distance(Place(), point), 6);

  constexpr std::uint32_t BarrowDoor = 2094, Nobody = 1933;
  // Refused at once and without a search, so the wait below belongs to the second order alone.
  EXPECT_FALSE(Walker().MapWalkToNpc(Nobody, {}));
  ASSERT_TRUE(Walker().MapWalkToNpc(BarrowDoor, {}));
  ASSERT_TRUE(app_->Until([&] { return !Walker().Seeks(); }));
  EXPECT_EQ(Walker().TargetName(), "Door of the Old Barrow");
  EXPECT_TRUE(Walker().IsWalking());
}

TEST_F(MapWalkTest, ATapOnWhoeverTalksOrSellsEndsIt) {
  Play();
  Say("!person Isolde 33 yes");
  Say("!as Isolde stall Wool");
  const auto sells = [](const world::EntityRecord& one) { return !one.Spawn.StallTitle.empty(); };
  const auto talks = [](const world::EntityRecord& one) {
    return one.Kind() == net::EntityKind::Npc;
  };
  ASSERT_TRUE(app_->Until([&] { return Registry().Entities.First(sells) != nullptr; }));
  // Both are looked up before the first walk, and the pointers are used after the app has run on,
  // so the two must stay in the registry for the whole loop.
  for (const auto* one : {Registry().Entities.First(sells), Registry().Entities.First(talks)}) {
    ASSERT_NE(one, nullptr);
    SendTo(Sands);
    Registry().Taps.TapEntity(one->UniqueId(), {});
    // No frame passes after the tap, so the walk must have ended by the time TapEntity returns.
    EXPECT_FALSE(Walker().IsWalking()) << one->CodeName;
  }
}

// The ground behind each is nearer than any on his own side on which ways lead.
TEST_F(MapWalkTest, GetsAwayFromAWallThatHeStandsAt) {
  Play();
  for (const Vec2 wall : {Vec2(6430.51f, 1017.71f), Vec2(6436.32f, 1025.96f)}) {
    Say(fmt::format("!go {} {}", wall.x, wall.y));
    ASSERT_TRUE(Passes([&] { return glm::distance(Place(), wall) < 0.1f; })) << Place().x;
    SendTo({6437, 1019});
    // The goal is about 6.6 away from the first spot and 7.0 from the second, so half a minute is
    // enough even with a way round the wall.
    EXPECT_TRUE(Passes([&] { return arrived_; }, 30)) << Place().x << ", " << Place().y;
  }
}

TEST_F(MapWalkTest, WhoIsRefusedByTheFerrymanGoesOnFoot) {
  Play();
  const std::uint64_t gold = Own().Gold;
  SendTo(Sands);
  Say("!next Teleport refuse 6151");
  // One leg is a way on foot alone, as for the one too poor for the ferry. He must then get more
  // than 20 away from where that way was planned, which shows that he really walks it.
  ASSERT_TRUE(Passes([&] { return Walker().LegCount() == 1; }));
  const Vec2 pier = Place();
  ASSERT_TRUE(Passes([&] { return glm::distance(Place(), pier) > 20; }));
  EXPECT_TRUE(Walker().IsWalking());
  EXPECT_EQ(Own().Gold, gold);
  EXPECT_FALSE(Hud().Npc->Open);
}

// Between the payment and the arrival.
TEST_F(MapWalkTest, GoesOnOnceALostLineIsBack) {
  sample::Scenario cuts;
  // The message is built empty for the sake of its opcode, so the cut follows the opcode table and
  // not a number written here.
  cuts.Cut = {net::OpcodeTable::Game().Build(net::GateAnswered{}).Opcode()};
  Play(std::move(cuts));
  const std::uint64_t gold = Own().Gold;
  SendTo(Sands);
  const std::int64_t fare = Walker().FareLeft();
  ASSERT_TRUE(Passes([&] { return arrived_; }));
  EXPECT_LT(glm::distance(Place(), Sands), 2);
  // The fare is gone once, though the line was lost on the way and the walk was taken up again.
  EXPECT_EQ(Own().Gold, gold - static_cast<std::uint64_t>(fare));
}

TEST_F(MapWalkTest, DeathAndLogoutEndTheWalkAndNothingThatHoldsHimUp) {
  sample::Scenario quick;
  quick.LogoutSeconds = 0;
  Play(std::move(quick));
  SendTo({6392, 1060});  // a lane between the houses
  Hud().Inventory->Open = true;
  Hud().UiHidden = true;
  Say("!state freeze 10");
  app_->Pocket(5);
  // An open window, a hidden interface and a state that holds him fast must all leave the walk
  // standing, even if he gets nowhere meanwhile.
  EXPECT_TRUE(Walker().IsWalking());
  // The order takes an offset from the present place in engine units, hence the factor of ten:
  // from (6413, 1027) the house is (10, 10) away, which gives "!put 100 100".
  const Vec2 house(6423, 1037), aside = (house - Place()) * 10.0f;
  Say(fmt::format("!put {:.0f} {:.0f}", aside.x, aside.y));
  ASSERT_TRUE(app_->Until([&] { return glm::distance(Place(), house) < 3; }));
  auto& data = app_->Get<gamedata::GameDataContext>();
  data.ReloadAfterPatch(data.Language());
  // Read after the reload has been ordered, so the wait relies on the new tables coming in later,
  // while the app runs. The walk has to be finished with them.
  const std::uint32_t generation = data.Generation();
  ASSERT_TRUE(app_->Until([&] { return data.Generation() != generation; }));
  ASSERT_TRUE(Passes([&] { return arrived_; }));

  SendTo(Quay);
  Say("!die");
  EXPECT_TRUE(app_->Until([&] { return !Walker().IsWalking(); }));
  Say("!rise");
  ASSERT_TRUE(app_->Until([&] { return !Player().Dead; }));
  SendTo(Quay);
  app_->Session().Send(net::Logout{net::LogoutMode::Restart});
  EXPECT_TRUE(app_->Until([&] { return !Walker().IsWalking(); }));
  // SendTo has cleared the flag for this last walk, so it was the logout that ended it and not an
  // arrival.
  EXPECT_FALSE(arrived_);
}

// The server's body doesn't wait for frames. Whoever thinks better of it on the way would find
// himself where that has got to.
TEST_F(MapWalkTest, OneFrameASecondIsEnoughToKeepUpWithTheServer) {
  Play();
  Jumps jumps;
  // Ten steps of 0.1 go by before each frame, which makes one frame a second. It stops early once
  // he has arrived.
  const auto pass = [this](int frames) {
    for (int frame = 0; frame < frames && !arrived_; ++frame) {
      for (int part = 0; part < 10; ++part) app_->Pass(0.1);
      app_->Frame();
    }
  };
  // The first two goals get seven seconds each before the next order comes, mostly while he is
  // still on his way. Quay is the last and has 37 seconds in all, with the 30 below.
  for (const Vec2 goal : {Vec2(6392, 1060), Vec2(6437, 1019), Quay}) {
    SendTo(goal);
    pass(7);
  }
  pass(30);
  EXPECT_TRUE(arrived_) << Place().x << ", " << Place().y;
  EXPECT_EQ(jumps.Count, 0);
}

TEST_F(MapWalkTest, AServerThatHearsSeldomIsntLedIntoWalls) {
  Play();
  Jumps jumps;
  SendTo({6392, 1060});
  // Leaves an empty function in the app and keeps the real one, which the loop calls on every
  // twentieth step of 0.1, so once in two seconds. The 1200 steps allow two minutes for the way.
  const auto answers = std::exchange(app_->Answers, [] {});
  for (int frame = 0; frame < 1200 && !arrived_; ++frame) {
    app_->Pass(0.1);
    app_->Frame();
    if (frame % 20 == 0) answers();
  }
  // Put back before the checks, so that whatever runs after the loop is answered as usual.
  app_->Answers = answers;
  EXPECT_TRUE(arrived_) << Place().x << ", " << Place().y;
  EXPECT_EQ(jumps.Count, 0);
}

TEST_F(MapWalkTest, AnotherCharacterStaysWhereHeIs) {
  Play();
  SendTo(Sands);
  Flow().Close();
  Enter("cleo", "Tamsin", login::StartScreen::Plain);
  // Taken after the second character has entered. The walk to Sands was ordered for the first, so
  // three seconds later this one must be within 1 of here, and must still take orders of his own.
  const Vec2 here = Place();
  app_->Pocket(3);
  EXPECT_FALSE(Walker().IsWalking());
  EXPECT_TRUE(Hud().WorldMap->RouteList().empty());
  EXPECT_LT(glm::distance(Place(), here), 1);
  SendTo(Quay);
  EXPECT_TRUE(Passes([&] { return arrived_; }));
}

}  // namespace
}  // namespace tests
