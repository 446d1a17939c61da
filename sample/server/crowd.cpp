#include <algorithm>
#include <memory>
#include <random>

#include "net/records/entities.h"
#include "net/records/movement.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Creatures that walk about the town. From time to time one goes and another one comes.
namespace sample {
namespace {

constexpr std::uint32_t Kinds[] = {1933, 1947, 1954};
constexpr float WalkSpeed = 16, RunSpeed = 50, Reach = 400;
constexpr std::chrono::seconds Stay{20};  // between two departures

struct Creature {
  std::uint32_t UniqueId, RefId;
  Walker Body;
  Time NextWalk;
};

class Crowd {
 public:
  explicit Crowd(Realm& realm) : realm_(realm), random_(realm.Settings.Seed) {
    for (int i = 0; i < realm.Settings.Crowd; ++i) creatures_.push_back(Make());
  }

  void ShowTo(Client& client) {
    if (creatures_.empty()) return;
    auto now = std::chrono::steady_clock::now();
    net::EntitiesSpawned all;
    for (const auto& creature : creatures_) all.Entities.push_back(SpawnOf(creature, now));
    client.Send(all);
  }

  void Tick(Time now) {
    for (auto& creature : creatures_)
      if (now >= creature.NextWalk) Walk(creature, now);
    if (now < nextChange_ || creatures_.empty()) return;
    nextChange_ = now + Stay;
    realm_.Announce(net::EntitiesDespawned{{creatures_.front().UniqueId}});
    creatures_.erase(creatures_.begin());
    creatures_.push_back(Make());
    realm_.Announce(net::EntitiesSpawned{{SpawnOf(creatures_.back(), now)}});
  }

 private:
  // The library's distributions differ between systems.
  int Below(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }

  net::Place AnyPlace() {
    auto point = ToWorld(TownSquare);
    point.X += static_cast<float>(Below(2 * Reach) - Reach);
    point.Z += static_cast<float>(Below(2 * Reach) - Reach);
    return ToPlace(point);
  }

  Creature Make() {
    return {realm_.NewUniqueId(), Kinds[Below(std::size(Kinds))], Walker(AnyPlace()), {}};
  }

  void Walk(Creature& creature, Time now) {
    net::EntityMoved moved;
    moved.UniqueId = creature.UniqueId;
    moved.Source = net::SourcePlace{creature.Body.At(now)};
    moved.Destination = AnyPlace();
    creature.Body.WalkTo(*moved.Destination, WalkSpeed, now);
    creature.NextWalk = now + std::chrono::milliseconds(3'000 + Below(9'000));
    realm_.Announce(moved);
  }

  static net::SpawnRecord SpawnOf(const Creature& creature, Time now) {
    net::SpawnRecord spawn;
    spawn.Kind = net::EntityKind::Monster;
    spawn.RefId = creature.RefId;
    spawn.UniqueId = creature.UniqueId;
    spawn.Position = creature.Body.At(now);
    if (creature.Body.Walks(now)) spawn.Destination = creature.Body.Goal();
    spawn.WalkSpeed = WalkSpeed;
    spawn.RunSpeed = RunSpeed;
    spawn.Hp = spawn.MaxHp = 500;
    return spawn;
  }

  Realm& realm_;
  std::minstd_rand random_;
  std::vector<Creature> creatures_;
  Time nextChange_ = std::chrono::steady_clock::now() + Stay;
};

}  // namespace

void AddCrowd(Realm& realm) {
  auto crowd = std::make_shared<Crowd>(realm);
  realm.Keep(realm.Entered.Subscribe([crowd](Client& newcomer) { crowd->ShowTo(newcomer); }));
  realm.OnTick([crowd](Time now) { crowd->Tick(now); });
}

}  // namespace sample
