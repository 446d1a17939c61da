/*
 * Asks the registry who is in view, by id, name, kind and position, and what stands in the way of
 * a tap on the ground. The first fixture works without models; the second supplies one because a
 * tap depends on a visible body. The own character is looked up as a figure and must stay out of
 * the entity list.
 */
#include "world/entities/entity_lookups.h"

#include "game_tester.h"
#include "net/records/guild.h"
#include "sample/files/models/model_files.h"

namespace world {
namespace {

using engine::Vec3;
using tests::Somebody;

using EntityLookupsTest = tests::EntityTester;

class GroundBelowTest : public tests::GameTester {
 protected:
  GroundBelowTest() {
    sample::Shape box("box");
    box.Box({"wood"}, {-1, 0, -1}, {1, 9, 1});
    ReadGame({}, sample::ModelFiles("mob/china/mangnyang", {}, {box}));
    registry_.World = &ground_;
  }
  tests::MadeGround ground_;
};

TEST_F(EntityLookupsTest, KnowWhoIsInView) {
  registry_.SetOwnUniqueId(7);
  for (const std::uint32_t id : {1, 2}) {
    net::SpawnRecord pet = Somebody(id, net::EntityKind::Pet);
    pet.Name = "Hopper";
    pet.RefId = 10 + id;
    pet.Position = tests::At(static_cast<float>(id), 0);
    pet.Buffs = {{.SkillId = 100 + id}};
    registry_.SpawnOrQueue(pet);
  }
  EXPECT_EQ(GetEntityKind(registry_, 1), net::EntityKind::Pet);
  // Structure is also the answer for an id that is not among the entities, be it the player's own
  // or an unknown one.
  EXPECT_EQ(GetEntityKind(registry_, 7), net::EntityKind::Structure);
  EXPECT_EQ(GetEntityKind(registry_, 9), net::EntityKind::Structure);
  EXPECT_EQ(RefObjIdOf(registry_, 2), 12u);
  EXPECT_EQ(RefObjIdOf(registry_, 9), 0u);
  EXPECT_EQ(FirstUniqueIdOfKind(registry_, net::EntityKind::Pet), 1u);
  RenamePet(registry_, 1, "Scout");
  EXPECT_EQ(FindEntityPositionByName(registry_, "Hopper"), Vec3(2, 0, 0));
  // 102 is the skill of the buff on pet 2, not its unique id. Pet 1 has just been renamed, so its
  // 101 is missing.
  EXPECT_EQ(FindEntityIdsByName(registry_, "Hopper"), std::vector{102u});
  EXPECT_TRUE(FindEntityIdsByName(registry_, "").empty());
  // Upper and lower case count in a name.
  EXPECT_EQ(FindEntityPositionByName(registry_, "hopper"), std::nullopt);
  EXPECT_EQ(FindEntityPositionByName(registry_, ""), std::nullopt);
}

TEST_F(GroundBelowTest, IsFreeWhereNobodyCanBeTapped) {
  net::SpawnRecord spawn = Somebody(1, net::EntityKind::Monster);
  spawn.RefId = 1933;
  registry_.SetOwnUniqueId(7);
  registry_.SpawnOrQueue(spawn);
  EntityRecord& ram = *registry_.Entities.Find(1);
  // Asks at the monster's own position; 0 means that the ground there is free.
  const auto blocks = [&] { return FindEntityNearPoint(registry_, ram.Position) != 0; };
  // A quick disk may have brought his body already.
  if (!ram.Body) EXPECT_FALSE(blocks()) << "nobody sees him yet";
  ASSERT_TRUE(AllHaveBodies());
  EXPECT_TRUE(blocks());
  // Each obstacle is undone before the next is tried, so every refusal has a single cause.
  registry_.IsEntityHidden = [](const net::SpawnRecord&) { return true; };
  EXPECT_FALSE(blocks());
  registry_.IsEntityHidden = {};
  // 7 is the own id set above.
  ram.Spawn.OwnerId = 7;
  EXPECT_FALSE(blocks()) << "his servant";
  ram.Spawn.OwnerId = 0;
  ram.Die();
  EXPECT_FALSE(blocks());
  EXPECT_FALSE(registry_.CanBeTapped(ram));
  ram.Spawn.Kind = net::EntityKind::Character;
  EXPECT_FALSE(registry_.CanBeTapped(ram)) << "he is chosen in the party's rows";
}

TEST_F(EntityLookupsTest, TheOwnCharacterIsAFigureButNoEntity) {
  ownState_.Name = "Aldis";
  ownState_.Hp = 40;
  *ownState_.Guild = {.InGuild = true, .GuildId = 3, .Name = "Weavers"};
  PlayAs(7);
  // The step copies name, guild and health from the state into the figure.
  Play(0.1);
  const Figure* me = registry_.FigureOf(7);
  // The registry hands out the fixture's own figure itself, not a copy.
  ASSERT_EQ(me, &own_);
  EXPECT_EQ(me->Spawn.Name, "Aldis");
  EXPECT_EQ(me->Spawn.GuildName, "Weavers");
  EXPECT_EQ(me->Hp, 40u);
  EXPECT_EQ(Find(7), nullptr);
  registry_.Clear();
  EXPECT_EQ(registry_.FigureOf(7), nullptr);
}

}  // namespace
}  // namespace world
