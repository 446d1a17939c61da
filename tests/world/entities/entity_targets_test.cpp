/*
 * Checks which entity the target button picks next and whom the own character may attack. The
 * fixture plays as id 1 with one party member and hands the registry callbacks, so a test steers
 * through mode_ and reads refusals from refused_. Each press in Round selects what it picked, and
 * the next pick goes on from that selection.
 */
#include "world/entities/entity_targets.h"

#include <gtest/gtest.h>

#include "entity_tester.h"
#include "net/records/party.h"

namespace world {
namespace {

using net::EntityKind;
using net::SpawnRecord;
using tests::Somebody;

class EntityTargetsTest : public tests::EntityTester {
 protected:
  EntityTargetsTest() {
    PlayAs(1);
    registry_.Targets.Mode = [this] { return mode_; };
    *ownState_.Party = {.InParty = true, .Members = {{.Name = "Friend"}}};
    registry_.Targets.AttackRefused = [this](std::uint16_t code) { refused_ = code; };
  }
  // Everybody added wears cape 2; the tests vary the own cape against it.
  EntityRecord& Add(std::uint32_t id, float away, EntityKind kind = EntityKind::Monster,
                    const char* name = "") {
    SpawnRecord record = Somebody(id, kind);
    record.Position = tests::At(away, 0);
    record.Name = name;
    record.Cape = 2;
    return Spawn(record);
  }
  std::vector<std::uint32_t> Round(int presses) {
    std::vector<std::uint32_t> chosen;
    for (int i = 0; i < presses; ++i) {
      chosen.push_back(registry_.Targets.PickTargetInRange(400));
      registry_.Taps.SelectEntity(chosen.back());
    }
    return chosen;
  }

  TargetMode mode_ = TargetMode::Auto;
  int refused_ = 0;
};

TEST_F(EntityTargetsTest, TheButtonWalksFromNearToFarAndAround) {
  Add(10, 400);
  // Just out of reach: 400 still counts, 400.1 doesn't.
  Add(11, 400.1f);
  Add(13, 50);
  Add(12, 50);
  Add(14, 10).Dead = true;
  EntityRecord& attacker = Add(15, 5);
  attacker.ActsOn = 1;
  EntityRecord& hurt = Add(16, 6);
  hurt.ActsOn = 1;
  // With about 70 percent left, 16 keeps its place by distance, behind 15. Twice this Hp would
  // overflow 32 bits.
  hurt.Hp = 3'000'000'000;
  hurt.MaxHp = 4'294'967'295;
  Add(17, 7).ActsOn = 99;
  // Those who don't act on id 1 come first; 12 precedes 13 at the same distance by its lower id,
  // though it was added later. Then come the attackers 15 and 16, and the round starts over.
  EXPECT_EQ(Round(7), (std::vector<std::uint32_t>{17, 12, 13, 10, 15, 16, 17}));
  // About 47 percent: now 16 goes before the nearer 15.
  hurt.Hp = 2'000'000'000;
  registry_.Taps.SelectEntity(10);
  EXPECT_EQ(Round(2), (std::vector<std::uint32_t>{16, 15}));
  mode_ = TargetMode::Players;
  EXPECT_EQ(Round(1), std::vector{0u});
}

TEST_F(EntityTargetsTest, EnemyPlayersGoBeforeMonstersAndFriendsNever) {
  own_.Spawn.Cape = 1;
  Add(10, 5);
  Add(20, 300, EntityKind::Character, "Enemy");
  Add(21, 3, EntityKind::Character, "Friend");
  Add(22, 3, EntityKind::Character, "Fellow").Spawn.GuildName = own_.Spawn.GuildName = "Weavers";
  // The only enemy player is picked again rather than the much nearer monster 10.
  EXPECT_EQ(Round(2), (std::vector<std::uint32_t>{20, 20}));
  mode_ = TargetMode::Monsters;
  EXPECT_EQ(Round(1), std::vector{10u});
  SpawnRecord& soldier = Add(11, 3).Spawn;  // looks like any monster
  soldier.HasOwner = true;
  soldier.OwnerName = "Friend";
  EXPECT_EQ(Round(2), (std::vector{10u, 10u}));
  EXPECT_FALSE(registry_.Targets.IsOpenTo(11, true));

  EXPECT_TRUE(registry_.Targets.MayAttack(20, false));
  EXPECT_FALSE(registry_.Targets.MayAttack(21, true));
  own_.Spawn.Cape = 0;
  own_.Spawn.Level = 19;
  EXPECT_TRUE(registry_.Targets.MayAttack(10, false)) << "monsters are for everybody";
  EXPECT_FALSE(registry_.Targets.MayAttack(20, false));
  // Still 0: 20 was refused with false, which keeps quiet, and refusing the friend reports no code
  // even with true.
  EXPECT_EQ(refused_, 0);
  EXPECT_FALSE(registry_.Targets.MayAttack(20, true));
  EXPECT_EQ(refused_, 12310);
  own_.Spawn.Level = 20;
  EXPECT_TRUE(registry_.Targets.MayAttack(20, true));

  // Pets are nobody's enemies; a cart stands for whoever leads it.
  registry_.Side.IsCart = [](std::uint32_t) { return true; };
  Add(30, 5, EntityKind::Pet).Spawn.OwnerId = 20;
  Add(31, 5, EntityKind::Pet).Spawn.OwnerId = 21;
  EXPECT_TRUE(registry_.Targets.IsOpenTo(30, true));
  EXPECT_FALSE(registry_.Targets.IsOpenTo(31, true)) << "a friend's";
  registry_.Side.IsCart = [](std::uint32_t) { return false; };
  EXPECT_FALSE(registry_.Targets.IsOpenTo(30, true));
}

}  // namespace
}  // namespace world
