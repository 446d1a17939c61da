/*
 * Exercises the registry of entities: queueing, order, walking the list, expiry, states, death,
 * movement and selection. Spawn and despawn calls change the registry, Play advances its clock,
 * and the tests then read the records or the order in which they are visited. Much of the
 * behaviour depends on time, so several tests look once before a limit and once after it. Spawns
 * need a world; without one they wait in a queue.
 */
#include "world/entities/entity_manager.h"

#include <map>

#include "entity_tester.h"

namespace world {
namespace {

using engine::Vec3;
using tests::Somebody;

class EntityManagerTest : public tests::EntityTester {
 protected:
  // The order of the walk is what several tests rely on, so it is read through the same Each that
  // services use.
  std::vector<std::uint32_t> Order() {
    std::vector<std::uint32_t> ids;
    registry_.Entities.Each([&](EntityRecord& one) { ids.push_back(one.UniqueId()); });
    return ids;
  }
};

using Ids = std::vector<std::uint32_t>;

TEST_F(EntityManagerTest, WhoComesBeforeTheWorldWaitsForIt) {
  registry_.World = nullptr;
  registry_.SetOwnUniqueId(3);
  for (std::uint32_t id = 1; id <= 6; ++id) registry_.SpawnOrQueue(Somebody(id));
  registry_.DespawnEntity(4, true);
  registry_.SpawnOrQueue(Somebody(1));  // anew: to the end
  Play(0.1);
  EXPECT_TRUE(registry_.Entities.empty());
  registry_.World = &ground_;
  Play(0.1);
  // 3 is the player's own id and 4 left while waiting, so neither appears. 1 lost its first place
  // when it came again.
  EXPECT_EQ(Order(), Ids({2, 5, 6, 1}));
}

TEST_F(EntityManagerTest, ALiveIdThatComesAgainIsAnotherOneAtTheEnd) {
  Spawn(Somebody(1)).Hp = 5;
  Spawn(Somebody(2));
  // Health is back to 0 because the second arrival gets a fresh record instead of updating the old
  // one.
  EXPECT_EQ(Spawn(Somebody(1)).Hp, 0u);
  EXPECT_EQ(Order(), Ids({2, 1}));
  net::SpawnRecord below = Somebody(9);
  below.Position.Region = 0x8012;  // a dungeon, while the world is none
  registry_.SpawnOrQueue(below);
  EXPECT_EQ(Find(9), nullptr);
}

TEST_F(EntityManagerTest, WorkThatMayWaitReachesTheFarAndTheUnseenInTurns) {
  using Sight = EntityList::Sight;
  for (std::uint32_t id = 1; id <= 9; ++id) Spawn(Somebody(id));
  std::map<std::uint32_t, int> visits, placings;
  for (int frame = 0; frame < 8; ++frame) {
    // Sight has to be judged anew before the two walks, since both decide by it whom to visit.
    registry_.Entities.Look([](const EntityRecord& one) {
      return one.UniqueId() == 2 ? Sight::Near : one.UniqueId() == 3 ? Sight::Far : Sight::None;
    });
    registry_.Entities.EachInTurn([&](const EntityRecord& one) { ++visits[one.UniqueId()]; });
    registry_.Entities.EachSeenOrInTurn(
        [&](const EntityRecord& one) { ++placings[one.UniqueId()]; });
  }
  for (std::uint32_t id = 1; id <= 9; ++id) {
    // Over eight frames the near one is visited each time, the far one every second frame and an
    // unseen one once.
    EXPECT_EQ(visits[id], id == 2 ? 8 : id == 3 ? 4 : 1) << id;
    // Here near and far count alike as seen, so both get all eight.
    EXPECT_EQ(placings[id], id == 2 || id == 3 ? 8 : 1) << id;
  }
}

// Removes others and fails while the registry walks.
struct Troublemaker : EntityService {
  explicit Troublemaker(EntityManager& of) : Registry(of) {}
  EntityManager& Registry;
  Ids Visited, Forgotten;
  void Step(double, float) override {
    Registry.Entities.Each([&](EntityRecord& one) {
      Visited.push_back(one.UniqueId());
      if (one.UniqueId() != 1) return;
      // Removes the very record being visited as well as the next one, so the walk has to cope
      // with both.
      Registry.DespawnEntity(1, false);
      Registry.DespawnEntity(2, false);
      Registry.SpawnOrQueue(Somebody(4));
      throw std::runtime_error("one of them fails");
    });
  }
  void Forget(std::uint32_t uniqueId) override { Forgotten.push_back(uniqueId); }
};

TEST_F(EntityManagerTest, OneThatFailsOrGoesMeanwhileStopsNoOther) {
  auto& service = registry_.AddService<Troublemaker>(registry_);
  for (const std::uint32_t id : {1, 2, 3}) Spawn(Somebody(id));
  Play(0.1);
  // 2 was gone before its turn, 4 came too late for this walk, and the exception from 1 did not
  // keep 3 from its visit. A second step would have added 3 and 4, so this was a single one.
  EXPECT_EQ(service.Visited, Ids({1, 3}));
  EXPECT_EQ(service.Forgotten, Ids({1, 2}));
  EXPECT_EQ(Order(), Ids({3, 4}));
}

TEST_F(EntityManagerTest, ThingsOnTheGroundGoByThemselvesInTheEnd) {
  registry_.Expiry.Add(Spawn(Somebody(1, net::EntityKind::Item)).UniqueId(), 60'000, 0);
  Spawn(Somebody(2, net::EntityKind::Item));  // without a time of its own
  Play(74);
  // The item with a time is still there after 74 seconds and has gone by 76.5. The one without
  // stays.
  EXPECT_NE(Find(1), nullptr);
  Play(2.5);
  EXPECT_EQ(Order(), Ids({2}));
}

TEST_F(EntityManagerTest, KnowsHowStrongAStateIs) {
  Spawn(Somebody(1));
  net::EntityStateRecord state;
  state.UniqueId = 1;
  state.Flags = 4;
  state.StateBits = 0x800112;
  // Levels belong to the set bits from the lowest up: 0x2 gets 1, 0x10 gets 5 and 0x100 gets 7.
  // Nothing is left for 0x800000, which reads as 0.
  state.Levels = {1, 5, 7};  // one is missing
  registry_.States.ApplyEntityState(state);
  const auto level = [&](std::uint32_t bit) {
    return registry_.States.GetEntityStateLevel(1, bit);
  };
  EXPECT_EQ(level(0x2), 1);
  EXPECT_EQ(level(0x10), 5);
  EXPECT_EQ(level(0x100), 7);
  EXPECT_EQ(level(0x800000), 0);
  EXPECT_EQ(level(0x4), 0);
  EXPECT_EQ(level(0x12), 0);  // not one bit
  EXPECT_EQ(registry_.States.GetEntityStateLevel(2, 0x2), 0);
}

TEST_F(EntityManagerTest, FakedStatesShowOnTheSelectedOneAndOnOneself) {
  Ids changed;
  const auto hears =
      registry_.States.Changed.Subscribe([&](std::uint32_t id, std::uint32_t, std::uint32_t now) {
        if (now == 0x12) changed.push_back(id);
      });
  settings_.AutoTarget = true;
  // The text is read as hexadecimal: 0x12 sets the bits 0x2 and 0x10.
  settings_.FakeStatus = "12";
  registry_.SetOwnUniqueId(9);
  Play(0.1);
  Spawn(Somebody(1));
  Play(0.2);
  // 1 is here because AutoTarget has selected it, and 9 because it is the player. Each changes
  // once, not in every step.
  EXPECT_EQ(changed, Ids({1, 9}));
  EXPECT_EQ(registry_.States.GetEntityStateLevel(1, 0x10), 3);
}

TEST_F(EntityManagerTest, SkillObjectsAreNoEntitiesButHaveAnOwner) {
  net::SpawnRecord trap = Somebody(5, net::EntityKind::SkillObject);
  trap.CasterId = 1;
  registry_.SpawnOrQueue(trap);
  EXPECT_EQ(Find(5), nullptr);
  // Such objects are kept in a list of their own that remembers the caster. Despawning and Clear
  // have to reach that list too.
  EXPECT_EQ(registry_.Skills.OwnerOf(5), 1u);
  trap.UniqueId = 6;
  registry_.SpawnOrQueue(trap);
  registry_.DespawnEntity(5, true);
  EXPECT_EQ(registry_.Skills.OwnerOf(5), 0u);
  EXPECT_EQ(registry_.Skills.Count(), 1u);
  registry_.Clear();
  EXPECT_EQ(registry_.Skills.Count(), 0u);
}

TEST_F(EntityManagerTest, WhoDiesStopsAndStaysWhereItFell) {
  net::SpawnRecord walker = Somebody(1);
  walker.Destination = net::Place{0, 100, 0, 0};
  EntityRecord& one = Spawn(walker);
  EXPECT_TRUE(one.Walking());
  // The value 2 of a Life change means death. Position is still 0 a second later, although the
  // walk to 100 had begun.
  registry_.States.Apply(net::EntityStateChanged{1, net::EntityStateChanged::Change::Life, 2});
  Play(1);
  EXPECT_TRUE(one.Dead);
  EXPECT_EQ(one.Position, Vec3(0));
}

// The server tells a death before the blow is seen that brings it.
TEST_F(EntityManagerTest, WhoIsStruckFallsWithTheBlowButNotMuchLater) {
  std::uint32_t struck = 0;
  // Reads struck by reference, so the test starts and ends a coming blow by setting that variable.
  registry_.States.BlowIsComing = [&](std::uint32_t id) { return id == struck; };
  EntityRecord& one = Spawn(Somebody(1));
  EntityRecord& own = PlayAs(7);
  const auto tell = [&](std::uint32_t id, std::uint32_t hp) {
    net::EntityStateRecord state;
    state.UniqueId = id;
    state.Flags = 1;
    state.Hp = hp;
    registry_.States.ApplyEntityState(state);
  };
  one.Act({.Seconds = 1});
  Play(2);
  tell(1, 0);
  // The action of one second ended a second ago and no blow is announced, so death applies at
  // once.
  EXPECT_TRUE(one.Dead) << "long after its last action, nothing holds it";
  tell(7, 50);
  struck = 7;
  tell(7, 0);
  Play(1);
  // With a blow on its way the death is held back, and the shown health stays at 50.
  EXPECT_FALSE(own.Dead);
  EXPECT_EQ(own.ShownHp, 50u) << "the blow leads it down";
  Play(2.5);
  // The blow is still announced after 3.5 seconds, yet the death goes through: waiting has a
  // limit, so a blow that never lands can't keep anyone alive.
  EXPECT_TRUE(own.Dead);
  tell(7, 10);
  EXPECT_FALSE(own.Dead) << "he was raised";
  tell(7, 0);
  // Once no blow is expected any more, the pending death takes effect in the next step rather than
  // at the limit.
  struck = 0;
  Play(0.1);
  EXPECT_TRUE(own.Dead);
}

TEST_F(EntityManagerTest, SlidesActsAndFallsInItsPlaceWithOrWithoutABody) {
  EntityRecord& one = Spawn(Somebody(1));
  int arrived = 0;
  one.SlideTo({50, 0, 0}, 0.5, [&] { ++arrived; });
  Play(0.2);
  // The slide is even: 50 units in 0.5 seconds make 20 after 0.2.
  EXPECT_NEAR(one.Position.x, 20, 0.01);
  Play(0.5);
  EXPECT_EQ(one.Position, Vec3(50, 0, 0));
  // Play ran past the end of the slide, yet the callback came just once.
  EXPECT_EQ(arrived, 1);
  one.Track([] { return std::optional(Vec3(50, 0, -9)); });
  one.FallFor(1);
  EXPECT_TRUE(one.Posture.Locked());
  Play(1.1);
  EXPECT_FALSE(one.Posture.Locked());
  // An action that doesn't hold leaves the posture unlocked, unlike the fall above.
  one.Act({.Seconds = 1, .Holds = false});
  EXPECT_TRUE(one.Posture.Acts());
  EXPECT_FALSE(one.Posture.Locked()) << "one may walk away from a fight";
}

TEST_F(EntityManagerTest, SelectsTheFirstMonsterWhenAsked) {
  settings_.AutoTarget = true;
  Spawn(Somebody(1, net::EntityKind::Npc));
  Spawn(Somebody(2));
  Spawn(Somebody(3));
  Play(0.1);
  EXPECT_EQ(registry_.Selected, 2u);
  registry_.DespawnEntity(2, true);
  // The selection is dropped together with the entity, so no id of a departed one remains. The
  // next monster is chosen in a later step.
  EXPECT_EQ(registry_.Selected, 0u);
  Play(0.1);
  EXPECT_EQ(registry_.Selected, 3u);
}

}  // namespace
}  // namespace world
