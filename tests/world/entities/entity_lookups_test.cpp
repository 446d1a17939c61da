#include "world/entities/entity_lookups.h"

#include "entity_tester.h"
#include "net/records/own_character.h"

namespace world {
namespace {

using engine::Vec3;
using tests::Somebody;

using EntityLookupsTest = tests::EntityTester;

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
  EXPECT_EQ(GetEntityKind(registry_, 7), net::EntityKind::Structure);
  EXPECT_EQ(GetEntityKind(registry_, 9), net::EntityKind::Structure);
  EXPECT_EQ(RefObjIdOf(registry_, 2), 12u);
  EXPECT_EQ(RefObjIdOf(registry_, 9), 0u);
  EXPECT_EQ(FirstUniqueIdOfKind(registry_, net::EntityKind::Pet), 1u);
  RenamePet(registry_, 1, "Scout");
  EXPECT_EQ(FindEntityPositionByName(registry_, "Hopper"), Vec3(2, 0, 0));
  EXPECT_EQ(FindEntityIdsByName(registry_, "Hopper"), std::vector{102u});
  EXPECT_TRUE(FindEntityIdsByName(registry_, "").empty());
  EXPECT_EQ(FindEntityPositionByName(registry_, "hopper"), std::nullopt);
  EXPECT_EQ(FindEntityPositionByName(registry_, ""), std::nullopt);
}

TEST_F(EntityLookupsTest, TheOwnCharacterReadsAsAnEntity) {
  registry_.SetOwnUniqueId(7);
  registry_.Self.SelfPosition = [] { return Vec3(1, 2, 3); };
  net::OwnCharacterState own;
  own.Name = "Aldis";
  own.RefObjId = 1907;
  own.Hp = 40;
  const EntityRecord me = CreateOwnEntity(registry_, &own);
  EXPECT_EQ(me.Kind(), net::EntityKind::Character);
  EXPECT_EQ(me.UniqueId(), 7u);
  EXPECT_EQ(me.Spawn.Name, "Aldis");
  EXPECT_EQ(me.Spawn.RefId, 1907u);
  EXPECT_EQ(me.Hp, 40u);
  EXPECT_EQ(me.Position, Vec3(1, 2, 3));
  EXPECT_TRUE(CreateOwnEntity(registry_, nullptr).Spawn.Name.empty());
}

}  // namespace
}  // namespace world
