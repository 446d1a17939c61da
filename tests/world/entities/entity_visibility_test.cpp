/*
 * Checks who is left out of the picture: by the limit on players, by kind of pet, by hiding
 * himself, and by the switches for others, allies and enemies. Each test spawns a small crowd
 * around the own character Isolde, id 1, changes options_ or sight_ and compares the ids that
 * Hidden returns.
 */
#include "world/entities/entity_visibility.h"

#include <gmock/gmock.h>

#include "entity_tester.h"
#include "net/records/party.h"
#include "options/game_options.h"

namespace world {
namespace {

using net::EntityKind;
using net::SpawnRecord;
using testing::ElementsAre;

class EntityVisibilityTest : public tests::EntityTester {
 protected:
  static constexpr std::uint32_t Own = 1;
  EntityVisibilityTest() {
    PlayAs(Own);
    ownState_.Name = "Isolde";
    *ownState_.Party = {.InParty = true, .Members = {{.Name = "Corwin"}}};
    // The reference id itself serves as the kind, so the second argument of Pet is the kind that
    // the options see.
    sight_.CosKindOf = [](std::uint32_t refId) { return static_cast<int>(refId); };
  }
  SpawnRecord& Player(std::uint32_t id, const char* name, float distance, std::uint32_t ride = 0) {
    SpawnRecord player = tests::Somebody(id, EntityKind::Character);
    player.Name = name;
    player.RideId = ride;
    player.Position = tests::At(distance, 0);
    return Spawn(player).Spawn;
  }
  SpawnRecord& Pet(std::uint32_t id, std::uint32_t kind, const char* owner = "") {
    SpawnRecord pet = tests::Somebody(id, EntityKind::Pet);
    pet.RefId = kind;
    pet.OwnerName = owner;
    return Spawn(pet).Spawn;
  }
  // The snapshot has to be taken anew before asking, as options and entities change between calls.
  // ElementsAre compares the order too, so expected ids stand in the order in which Each visits
  // them.
  std::vector<std::uint32_t> Hidden() {
    sight_.SnapshotEntities();
    std::vector<std::uint32_t> ids;
    registry_.Entities.Each([&](const EntityRecord& entity) {
      if (sight_.IsEntityHidden(entity.Spawn)) ids.push_back(entity.UniqueId());
    });
    return ids;
  }
  options::GameOptions options_;
  // The spelled-out return type hands over options_ itself and not a copy, so later changes show.
  EntityVisibility sight_{registry_, [this]() -> const options::GameOptions& { return options_; }};
};

TEST_F(EntityVisibilityTest, OnlyTheNearestPlayersAreDrawnAndWhatTheyRide) {
  Player(10, "Corwin", 900);
  Player(11, "Far", 500, 21);
  Player(12, "Near", 50, 22);
  Player(13, "Farther", 600);
  Player(14, "Chosen", 700);
  Pet(21, 1);
  Pet(22, 1);
  registry_.Selected = 14;
  EXPECT_THAT(Hidden(), ElementsAre());
  options_.MaxPlayers = 1;
  // Corwin of the party and the selected 14 stay without using up the limit; the single place goes
  // to 12 at distance 50. With 11 goes its ride 21, while 22 stays under 12.
  EXPECT_THAT(Hidden(), ElementsAre(11, 13, 21));
}

TEST_F(EntityVisibilityTest, PetsAreHiddenByKindButNeverOwnOrRiddenOnes) {
  Player(10, "Tamsin", 5, 23);
  Pet(20, 2);
  Pet(21, 3);
  Pet(22, 2, "Isolde");
  Pet(23, 2);
  Pet(24, 4);
  options_.HideTradePets = true;
  // Of the pets of kind 2, 22 belongs to Isolde and 23 is ridden by 10, so only 20 goes.
  EXPECT_THAT(Hidden(), ElementsAre(20));
  options_.HidePickPets = true;
  EXPECT_THAT(Hidden(), ElementsAre(20, 24));
}

TEST_F(EntityVisibilityTest, WhoHidesHimselfIsGoneWithoutAnyOptionAndNoLongerChosen) {
  Player(10, "Tamsin", 5, 20).ShowLevel = 6;
  Pet(20, 1);
  registry_.Selected = 10;
  EXPECT_THAT(Hidden(), ElementsAre(10, 20));
  // Hidden itself has dropped the selection; no frame was played.
  EXPECT_EQ(registry_.Selected, 0u);
}

TEST_F(EntityVisibilityTest, WithoutOthersThePartyAndItsRidesStay) {
  Player(10, "Corwin", 5, 20);
  Player(11, "Tamsin", 5, 21);
  Pet(20, 1);
  Pet(21, 1);
  Pet(22, 3, "Isolde");
  Spawn(tests::Somebody(30));
  Spawn(tests::Somebody(31, EntityKind::Npc));
  sight_.HideOthers = true;
  // Monsters count as others, too, but the Npc 31 stays.
  EXPECT_THAT(Hidden(), ElementsAre(11, 21, 30));
}

TEST_F(EntityVisibilityTest, PlayersOfOneSideAreHiddenWithTheirPets) {
  sight_.IsEnemy = [](const SpawnRecord& player) { return player.Name == "Foe"; };
  Player(10, "Tamsin", 5);
  Player(11, "Foe", 5);
  Pet(20, 1).OwnerId = 10;
  Pet(21, 1).OwnerId = 11;
  Pet(22, 3, "Isolde").OwnerId = Own;
  Spawn(tests::Somebody(30));
  sight_.HideAllies = true;
  // Pets follow their owner's side by OwnerId. The own pet 22 and the monster 30 belong to neither
  // group.
  EXPECT_THAT(Hidden(), ElementsAre(10, 20));
  sight_.HideEnemies = true;
  EXPECT_THAT(Hidden(), ElementsAre(10, 11, 20, 21));
  sight_.HideAllies = false;
  EXPECT_THAT(Hidden(), ElementsAre(11, 21));
}

}  // namespace
}  // namespace world
