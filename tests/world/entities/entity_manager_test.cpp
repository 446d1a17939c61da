#include "world/entities/entity_manager.h"

#include "entity_tester.h"

namespace world {
namespace {

using engine::Vec3;
using tests::Somebody;

class EntityManagerTest : public tests::EntityTester {
 protected:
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
  EXPECT_EQ(Order(), Ids({2, 5, 6, 1}));
}

TEST_F(EntityManagerTest, ALiveIdThatComesAgainIsAnotherOneAtTheEnd) {
  Spawn(Somebody(1)).Hp = 5;
  Spawn(Somebody(2));
  EXPECT_EQ(Spawn(Somebody(1)).Hp, 0u);
  EXPECT_EQ(Order(), Ids({2, 1}));
  net::SpawnRecord below = Somebody(9);
  below.Position.Region = 0x8012;  // a dungeon, while the world is none
  registry_.SpawnOrQueue(below);
  EXPECT_EQ(Find(9), nullptr);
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
  EXPECT_EQ(service.Visited, Ids({1, 3}));
  EXPECT_EQ(service.Forgotten, Ids({1, 2}));
  EXPECT_EQ(Order(), Ids({3, 4}));
}

TEST_F(EntityManagerTest, ThingsOnTheGroundGoByThemselvesInTheEnd) {
  registry_.Expiry.Add(Spawn(Somebody(1, net::EntityKind::Item)).UniqueId(), 60'000, 0);
  Spawn(Somebody(2, net::EntityKind::Item));  // without a time of its own
  Play(74);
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
  struct Watcher : EntityService {
    Ids Changed;
    void StatesChanged(std::uint32_t uniqueId, std::uint32_t, std::uint32_t now) override {
      if (now == 0x12) Changed.push_back(uniqueId);
    }
  };
  auto& watcher = registry_.AddService<Watcher>();
  std::uint32_t own = 0;
  registry_.Orders.OwnStatusChanged = [&](std::uint32_t, std::uint32_t now) { own = now; };
  settings_.AutoTarget = true;
  settings_.FakeStatus = "12";
  registry_.SetOwnUniqueId(9);
  Play(0.1);
  Spawn(Somebody(1));
  Play(0.2);
  EXPECT_EQ(watcher.Changed, Ids({1, 9}));
  EXPECT_EQ(own, 0x12u);
  EXPECT_EQ(registry_.States.GetEntityStateLevel(1, 0x10), 3);
}

TEST_F(EntityManagerTest, SkillObjectsAreNoEntitiesButHaveAnOwner) {
  net::SpawnRecord trap = Somebody(5, net::EntityKind::SkillObject);
  trap.CasterId = 1;
  registry_.SpawnOrQueue(trap);
  EXPECT_EQ(Find(5), nullptr);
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
  registry_.States.Apply(net::EntityStateChanged{1, net::EntityStateChanged::Change::Life, 2});
  Play(1);
  EXPECT_TRUE(one.Dead);
  EXPECT_EQ(one.Position, Vec3(0));
}

TEST_F(EntityManagerTest, SelectsTheFirstMonsterWhenAsked) {
  settings_.AutoTarget = true;
  Spawn(Somebody(1, net::EntityKind::Npc));
  Spawn(Somebody(2));
  Spawn(Somebody(3));
  Play(0.1);
  EXPECT_EQ(registry_.Selected, 2u);
  registry_.DespawnEntity(2, true);
  EXPECT_EQ(registry_.Selected, 0u);
  Play(0.1);
  EXPECT_EQ(registry_.Selected, 3u);
}

}  // namespace
}  // namespace world
