#include <optional>
#include <set>

#include "gamedata/tables/level_table.h"
#include "gamedata/tables/quest_walk_table.h"
#include "net/records/messages.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/groups/parties.h"
#include "realm/life/growth.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/world/movement.h"
#include "rules/parties.h"
#include "rules/ranks.h"
#include "rules/things.h"
#include "world/entities/monster_rarity.h"

// Monsters live in their fields, where the game's own tables say. They notice who comes near, chase
// him, give up and go home. Whoever kills one learns from it and may take what it drops; after a
// while another one grazes there.
namespace realm {
namespace {

constexpr std::chrono::seconds LiesDead{5}, StaysAway{25};
constexpr int Strays = 90;  // from its place
constexpr float Leash = 700;

// Where it belongs.
struct Home {
  const gamedata::ObjectRow* Row = nullptr;  // null: it lives in no field
  net::Place Place;
  bool ComesBack = true;
  std::uint8_t Rarity = 0;
};

// Somebody who has just come or risen, and has neither moved nor struck since.
class Arrived {
 public:
  bool Rests(const Entity& player, Time now) {
    constexpr std::chrono::seconds Longest{10};
    constexpr float Still = 1;
    const WorldPoint at = player.Walk.PointAt(now);
    if (!since_) {
      since_ = now;
      at_ = at;
    }
    acted_ |= Distance(at, at_) > Still || now - *since_ > Longest;
    return !acted_;
  }
  void Strikes() { acted_ = true; }

 private:
  std::optional<Time> since_;
  WorldPoint at_;
  bool acted_ = false;
};

class Monsters {
 public:
  explicit Monsters(Realm& realm) : realm_(realm) {
    Graze(realm.Settings.Monsters);
    realm.Keep(
        realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity* by) { Fall(*one, by); }));
    realm.Keep(realm.Use<Blows>().Struck.Subscribe([this](Entity* one, Entity* by) {
      if (by->Alive()) by->Kept.Of<Arrived>().Strikes();  // not by a blow that lands after his fall
      GrowAngry(*one, *by);
    }));
    realm.Clock.Every(std::chrono::milliseconds(500), [this] {
      LookForPlayers();
      CalmDown();
      return true;
    });
  }

  // So many in each field; one in ten is a champion or a giant.
  void Graze(int count) {
    const gamedata::QuestWalkTable& fields = *realm_.Tables.Data().QuestWalks;
    for (const auto& all : {fields.Areas(), fields.Folds()}) Graze(all, count);
  }
  void Graze(std::span<const gamedata::HuntingArea> areas, int count) {
    constexpr std::uint8_t Champion = 1, Giant = 4;
    const gamedata::ReferenceData& data = realm_.Tables.Data();
    for (const gamedata::HuntingArea& area : areas)
      if (const auto* row = data.ObjectByCodeName(area.Monster))
        for (int i = 1; i <= count; ++i) {
          const bool ranks = i % 10 == 0 && row->Class == 0;
          const std::uint8_t rarity = !ranks ? row->Class : ++ranked_ % 2 == 1 ? Champion : Giant;
          Come({row, AnyPlaceIn(area), true, rarity});
        }
  }

  // None: as its kind is.
  void Call(std::uint32_t refId, const net::Place& to, std::optional<std::uint8_t> rarity) {
    const auto* row = realm_.Tables.Data().ObjectById(refId);
    if (row && row->AsCreature())
      Come({row, realm_.Ground.OnGround(to), false, rarity.value_or(row->Class)});
  }

 private:
  net::Place Aside(const net::Place& from, float most) {
    const auto far = static_cast<int>(most);
    const auto aside = [&] { return static_cast<float>(realm_.Dice.Below(2 * far) - far); };
    const float east = aside();
    return realm::Aside(from, east, aside());
  }
  // One can walk there from the middle.
  net::Place AnyPlaceIn(const gamedata::HuntingArea& area) {
    constexpr float Units = 10;  // of the map
    const net::Place middle = area.Dungeon != 0
                                  ? net::Place{area.Dungeon, area.X, 0, area.Y}
                                  : realm_.Ground.OnGround(PlaceOnMap(area.X, area.Y));
    return ToPlace(realm_.Ground.WayTo(middle, Aside(middle, area.Radius * Units)).back());
  }

  void Come(const Home& home) {
    const gamedata::ObjectRow& row = *home.Row;
    net::SpawnRecord shown;
    shown.Kind = net::EntityKind::Monster;
    shown.RefId = row.Id;
    shown.Position = home.Place;
    shown.Angle = static_cast<std::uint16_t>(realm_.Dice.Below(0x10000));
    shown.WalkSpeed = static_cast<float>(row.WalkSpeed);
    shown.RunSpeed = static_cast<float>(row.RunSpeed);
    shown.Rarity = home.Rarity;
    shown.Hp = shown.MaxHp = static_cast<std::uint32_t>(
        row.AsCreature()->MaxHp * rules::RankOf(row, home.Rarity).Health / 100);
    Entity& one = realm_.Entities.Add(std::move(shown));
    one.Kept.Of<Home>() = home;
    Announce(one, net::UniqueMonsterNotice::News::Appeared, nullptr);
    Stray(one.Id());
  }

  // Everybody hears of the great ones.
  void Announce(const Entity& one, net::UniqueMonsterNotice::News news, const Entity* by) {
    if (!world::IsUniqueRarity(one.Shown.Rarity)) return;
    const bool known = by && by->Character;
    realm_.Announce(net::UniqueMonsterNotice{.Kind = news,
                                             .RefId = one.Shown.RefId,
                                             .Killer = known ? by->Own()->Name : std::string(),
                                             .Anyone = !known,
                                             .Text = {}});
  }

  void Stray(std::uint32_t id) {
    realm_.Clock.After(std::chrono::milliseconds(4'000 + realm_.Dice.Below(12'000)), [this, id] {
      Entity* one = realm_.Entities.Find(id);
      if (!one || !one->Alive()) return;
      if (!angry_.contains(id))
        realm_.Use<Movement>().WalkTo(*one, Aside(one->Kept.Of<Home>().Place, Strays),
                                      one->Shown.WalkSpeed);
      Stray(id);
    });
  }

  void LookForPlayers() {
    const Time now = realm_.Now();
    std::vector<std::pair<Entity*, Entity*>> noticed;
    for (Entity* player : realm_.Entities.Players()) {
      if (!player->Alive()) continue;
      const bool rests = player->Kept.Of<Arrived>().Rests(*player, now);
      const WorldPoint at = player->Walk.PointAt(now);
      for (const std::uint32_t id : player->Player->Sees) {
        Entity* one = realm_.Entities.Find(id);
        if (!one || one->Kind() != net::EntityKind::Monster || !one->Alive()) continue;
        const Home& home = one->Kept.Of<Home>();
        if (rests && home.ComesBack) continue;  // who calls one wants it to come
        const gamedata::ObjectRow* row = home.Row;
        if (row && Distance(one->Walk.PointAt(now), at) <= static_cast<float>(row->Range))
          noticed.emplace_back(one, player);
      }
    }
    for (const auto& [one, player] : noticed) GrowAngry(*one, *player);
  }

  // Whoever strolls about in the town is at home where somebody strikes him.
  Home& HomeOf(Entity& one) {
    Home& home = one.Kept.Of<Home>();
    if (!home.Row && one.Kind() == net::EntityKind::Monster && !one.Shown.HasOwner)
      home = {realm_.Tables.Data().ObjectById(one.Shown.RefId), one.Walk.At(realm_.Now()), false,
              one.Shown.Rarity};
    return home;
  }

  void GrowAngry(Entity& one, const Entity& at) {
    const gamedata::ObjectRow* row = HomeOf(one).Row;
    if (!row || !row->AsCreature()->MayAttack || !angry_.insert(one.Id()).second) return;
    // A rider is out of reach: his horse isn't.
    const Entity* ride = realm_.Entities.Find(at.Shown.RideId);
    realm_.Use<Fights>().Attack(one, ride ? *ride : at);
  }

  // Whom nobody fights any more, or who has gone too far, goes home and is whole again.
  void CalmDown() {
    std::erase_if(angry_, [this](std::uint32_t id) {
      Entity* one = realm_.Entities.Find(id);
      if (!one || !one->Alive()) return true;
      const net::Place& home = one->Kept.Of<Home>().Place;
      if (Fights::TargetOf(*one) != 0 && Distance(one->Walk.At(realm_.Now()), home) < Leash)
        return false;
      realm_.Use<Fights>().End(*one);
      realm_.Use<Movement>().WalkTo(*one, home, one->Shown.RunSpeed);
      realm_.Use<Health>().Heal(*one, one->MaxHp());
      return true;
    });
  }

  void Fall(Entity& one, Entity* by) {
    one.Kept.Of<Arrived>() = {};  // as he rises
    const Home home = HomeOf(one);
    if (!home.Row) return;
    Announce(one, net::UniqueMonsterNotice::News::Killed, by);
    if (by && by->Character) Reward(one, *home.Row, *by);
    realm_.Clock.After(LiesDead, [this, id = one.Id()] { realm_.Entities.Remove(id); });
    if (home.ComesBack) realm_.Clock.After(StaysAway, [this, home] { Come(home); });
  }

  void Reward(const Entity& dead, const gamedata::ObjectRow& row, Entity& by) {
    constexpr int Share = 15;  // so many of its own kind fill a level
    const gamedata::LevelTable& levels = *realm_.Tables.Data().Levels;
    const int percent = rules::RankOf(row, dead.Shown.Rarity).Reward;
    const auto experience =
        static_cast<std::int64_t>(levels.Experience(row.Level)) * percent / 100 / Share;
    const std::vector<Entity*> learners = realm_.Use<Parties>().LearnersOf(by, dead);
    const auto share = rules::ShareOfEach(experience, static_cast<int>(learners.size()));
    for (Entity* one : learners) realm_.Use<Growth>().Learn(*one, share, share / 4, dead.Id());
    auto& drops = realm_.Use<Drops>();
    const int gold = levels.DropGold(row.Level) * percent / 100;
    drops.LayGold(dead, static_cast<std::uint64_t>(gold + realm_.Dice.Below(gold + 1)), &by);
    constexpr std::string_view Finds[] = {"ITEM_ETC_HP_POTION_01", "ITEM_ETC_MP_POTION_01",
                                          "ITEM_ETC_HP_POTION_01", "ITEM_CH_RING_03_A"};
    if (!realm_.Dice.OneIn(3)) return;
    if (const auto* find = realm_.Tables.Items().FindByCode(realm_.Dice.Any(Finds)))
      drops.Lay(dead, rules::NewItem(*find, 0, 1), &by);
  }

  Realm& realm_;
  std::set<std::uint32_t> angry_;
  int ranked_ = 0;
};

}  // namespace

void AddMonsters(Realm& realm) {
  auto& monsters = realm.Use<Monsters>();
  // "!herds 10": so many more in each of their fields.
  realm.OnOrder("herds",
                [&](Client&, const Order& order) { monsters.Graze(order.Number<int>(0, 10)); });
  // "!monster 1933 40 0": one of them, so far to the east and north; "!monster 1933 40 0 giant" a
  // greater one.
  realm.OnOrder("monster", [&](Client& client, const Order& order) {
    std::optional<std::uint8_t> rarity;
    if (order.Words.size() > 3)
      for (const world::MonsterRarity& one : world::MonsterRarities)
        if (!rarity && one.Kind == order.Words[3]) rarity = one.Code;
    monsters.Call(order.Number(0),
                  Aside(client.Body->Walk.At(realm.Now()), order.Measure(1), order.Measure(2)),
                  rarity);
  });
}

}  // namespace realm
