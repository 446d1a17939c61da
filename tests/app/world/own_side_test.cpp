/*
 * Checks what the registry answers about friend and foe, fortress sides, pets and mounts as
 * messages come in. Enter brings Aldis into the world and writes guild 7, its war with guild 8 and
 * team 255 straight into the own record. Hear raises a message in the session on the spot, so the
 * answers are read on the next line without a wait. Later steps build on what earlier ones have
 * left, so their order matters.
 */
#include "features/targets/own_side.h"

#include <gmock/gmock.h>

#include "app/world/world_entry.h"
#include "net/records/entities.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/pets.h"
#include "net/records/world.h"
#include "net/session/own_changed.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

using world::FortressRelation;

class OwnSideTest : public LoginRoad {
 protected:
  void Enter() {
    Begin({"-plainlogin"});
    app_->Engine().Screen().Resize(160, 90);
    ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), "anna", "Aldis"));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    *Own().Guild = {.InGuild = true, .GuildId = 7, .WarOpponents = {{8, "Ravens"}}};
    Own().Team = 255;
  }
  net::OwnCharacterState& Own() { return app_->Session().ChangeOwn({}); }
  world::EntityManager& Registry() { return *app_->Get<app::SessionOwner>().Registry(); }
  const world::SideQuestions& Side() { return Registry().Side; }
  // The message doesn't pass through the practice server, which therefore needn't know of the
  // wars, pets and mounts that the tests tell of.
  template <class Message>
  void Hear(Message message) {
    app_->Session().Raise(message);
  }
};

TEST_F(OwnSideTest, KnowsFriendsAndFoesAsTheServerHasTold) {
  Enter();
  net::SpawnRecord raven;
  // Guild 8 is the war opponent that Enter has written down. The record is in no registry, so the
  // guild alone makes it an enemy.
  raven.GuildId = 8;
  EXPECT_TRUE(Registry().Targets.IsEnemy(raven));
  // The list of opponents stays as it is; the flag alone must keep it from being used. The party
  // below is tried in the same way.
  Own().Guild->InGuild = false;
  EXPECT_FALSE(Registry().Targets.IsEnemy(raven)) << "what is left of a guild counts for nothing";
  Own().Guild->InGuild = true;
  *Own().Party = {.InParty = true, .Members = {{.Name = "Corvin"}, {.Name = "Aldis"}}};
  EXPECT_TRUE(Registry().IsInParty("Corvin"));
  Own().Party->InParty = false;
  EXPECT_FALSE(Registry().IsInParty("Corvin"));

  // Each pair is a guild and its mark, and a mark of 0 is as good as none.
  Hear(net::GuildMarks{{{8, 1}, {9, 0}}});
  EXPECT_TRUE(Side().GuildMarked(8));
  EXPECT_FALSE(Side().GuildMarked(9));
  Hear(net::ServerInfo{.Flags = 4});
  EXPECT_TRUE(Side().ArenaRunning());

  net::FortressWar peace;
  peace.Holders = {{.FortressId = 1, .Guild = "Ravens", .GuildId = 8, .Master = "Morwen"}};
  Hear(peace);
  // No war has begun, so the guild that holds a fortress is seen as its holder and not yet as
  // friend or foe.
  EXPECT_EQ(Side().FortressRelationOf(8), FortressRelation::Holder);
  EXPECT_TRUE(Side().GuildPostShown("Morwen"));
  // Each entry is a guild, its side and its uniform. The own guild 7 is on side 0 with 9, which
  // makes 9 an ally and 8 on side 1 an enemy, though it was the holder before. Guild 10 isn't
  // listed and has no relation at all.
  Hear(net::FortressSides{{{7, 0, 1}, {8, 1, 2}, {9, 0, 1}}});
  Hear(net::FortressWar{.Kind = net::FortressWar::News::Begun});
  EXPECT_EQ(Side().FortressRelationOf(8), FortressRelation::Enemy);
  EXPECT_EQ(Side().FortressRelationOf(9), FortressRelation::Ally);
  EXPECT_EQ(Side().FortressRelationOf(10), std::nullopt);
  EXPECT_TRUE(Side().OwnFortressSide().TakesPart);
  EXPECT_EQ(Side().FortressUniformOf(8), 2);
  Hear(net::FortressWar{.Kind = net::FortressWar::News::Ended});
  EXPECT_EQ(Side().FortressUniformOf(8), std::nullopt);

  net::PetSummoned pet;
  pet.UniqueId = 500;
  pet.Hp = pet.MaxHp = 40;
  Hear(pet);
  Hear(net::PetHp{500, 0, 10, 40});
  // 10 of 40 is 0.25, which a float holds exactly, so it can be compared for equality. At 0 of 40
  // there is no share at all rather than one of 0.
  EXPECT_EQ(Side().OwnCosHp(500), 0.25f);
  Hear(net::PetHp{500, 0, 0, 40});
  EXPECT_EQ(Side().OwnCosHp(500), std::nullopt) << "it is dead";
  Hear(net::PetGone{500});
  EXPECT_FALSE(Side().OwnCosKnown(500));
}

TEST_F(OwnSideTest, WhomTheTablesDoNotKnowNobodyFaces) {
  Enter();
  net::SpawnRecord known, strange;
  known.Kind = strange.Kind = net::EntityKind::Monster;
  // Both are where the own character is, so distance can't be the reason if one of them is
  // missing.
  known.Position = strange.Position = Own().Position;
  known.RefId = 1933;
  known.UniqueId = 900;
  strange.RefId = 999'999;
  strange.UniqueId = 901;
  // The unknown one comes first in the list, so passing over it must not cost the known one behind
  // it.
  Hear(net::EntitiesSpawned{{strange, known}});
  EXPECT_TRUE(Registry().Entities.Find(900));
  EXPECT_FALSE(Registry().Entities.Find(901));
}

TEST_F(OwnSideTest, WhoRidesAsksForHisMountAndWhoIsRootedStays) {
  Enter();
  std::vector<std::uint16_t> asked;
  world::PlayerController& own = *app_->Get<app::WorldEntry>().Player();
  // The function holds asked by reference, so it has to be taken out again before asked is gone,
  // as is done further down.
  app_->Session().CaptureRequests = [&](const net::Packet& packet) {
    asked.push_back(packet.Opcode());
  };
  // Makes one request to walk and one to stop. The list is cleared before and returned as a copy,
  // so each call gives the opcodes of its own two requests, in the order in which they were made.
  const auto walk = [&] {
    asked.clear();
    own.Server.Requests.WalkTo(own.Position);
    own.Server.Requests.Stop({});
    return asked;
  };
  EXPECT_THAT(walk(), testing::ElementsAre(0x7021, 0x7023));
  // From now on the same two calls must go out with the mount's opcodes. 600 is the mount, and its
  // vanishing below ends the ride without another RideChanged.
  Hear(net::RideChanged{Own().UniqueId, true, 600});
  EXPECT_THAT(walk(), testing::ElementsAre(0x8101, 0x8102));
  Hear(net::EntitiesDespawned{{600}});
  EXPECT_THAT(walk(), testing::ElementsAre(0x7021, 0x7023)) << "it is gone";
  app_->Session().CaptureRequests = nullptr;

  EXPECT_FALSE(own.Rooted());
  Registry().States.PutStates(Own().UniqueId, {0x80, {1}});
  EXPECT_TRUE(own.Rooted());
  // The goal is 100 units away, so if he isn't walking after two frames it is for being rooted and
  // not for having arrived.
  own.WalkToSpot(own.Position + engine::Vec3(100, 0, 0));
  Frames(2);
  EXPECT_FALSE(own.IsWalking());
}

}  // namespace
}  // namespace tests
