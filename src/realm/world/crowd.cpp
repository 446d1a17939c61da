/*
 * Fills the surroundings with made-up people, pets and lost things, and keeps them moving. `Come`
 * draws a kind by lot, builds its record, adds it to the world and starts its timers. From then on
 * `Act` plans its own next call, as `Strike` does during a brawl, while `Replace` exchanges one
 * stroller for a new one in the same haunt. The list of strollers holds ids, which are looked up
 * again at each step, since an entity may have gone in between. The timers hold the `Crowd`
 * itself, so it must outlive them.
 */
#include <algorithm>
#include <fmt/format.h>
#include <limits>

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/records/actions.h"
#include "net/records/chat.h"
#include "net/records/entities.h"
#include "realm/fights/fights.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/things/ledger.h"
#include "realm/world/movement.h"
#include "realm/world/outfits.h"
#include "rules/tables.h"

// Everybody who strolls about in the town: people, pets, things that somebody has lost.
// They walk, run, turn and stop; from time to time one goes and another one comes.
namespace realm {
namespace {

using net::EntityKind;

// A kind of stroller, from which `Come` draws one of the ids at random. A `Skill` of 0 keeps it
// out of brawls and enchantments.
struct Folk {
  EntityKind Kind;
  std::vector<std::uint32_t> RefIds;
  int Share;        // of the crowd
  float Walk, Run;  // 0: never moves
  std::vector<std::uint32_t> Worn = {};
  std::uint32_t Skill = 0;  // of a brawl
};

// The shares add up to 10: six for people, two for pets and two for things, so about six in ten
// who come are people. `lots_` points into this list, which therefore must not change.
const std::vector<Folk> AllFolk = {
    {EntityKind::Character, {1907, 1909, 1912}, 1, 16, 50, Outfit(4254, 71), 77},
    {EntityKind::Character, {1908, 1910, 1919}, 1, 16, 50, Outfit(4506, 80), 77},
    {EntityKind::Character, {1911, 1914, 1916}, 1, 16, 50, Outfit(4758, 113), 100},
    {EntityKind::Character, {1920, 1923, 1927}, 1, 16, 50, Outfit(5010, 4110), 104},
    {EntityKind::Character, {1921, 1925, 1932}, 1, 16, 50, Outfit(5262, 4146), 150},
    {EntityKind::Character, {1922, 1926, 1930}, 1, 16, 50, Outfit(5514, 4182), 110},
    {EntityKind::Pet, {2190, 3916, 6106, 7063, 10369, 2183}, 2, 16, 90},
    {EntityKind::Item, {61441, 61443, 61401, 71, 4254}, 2, 0, 0},
};

constexpr int Reach = 400;
// The one at the front goes and the new one joins at the back, so with 30 strollers nobody stays
// longer than 30 * 20 s, ten minutes.
constexpr std::chrono::seconds Stay{20};  // between two departures

class Crowd {
 public:
  explicit Crowd(Realm& realm) : realm_(realm) {
    // The lots must be filled before the first `Come` draws from them.
    for (const Folk& folk : AllFolk) lots_.insert(lots_.end(), folk.Share, &folk);
    for (int i = 0; i < realm.Settings.Crowd; ++i) Come(AllOver);
    for (int i = 0; i < realm.Settings.Outside; ++i) Come(BeforeTheGate);
    // An empty crowd gets no timer, as `front()` needs somebody there. Later the list can't run
    // empty, because `Replace` adds one for each it takes out.
    if (!all_.empty())
      realm.Clock.Every(Stay, [this] {
        Replace(all_.front().Id);
        return true;
      });
  }

  // Each person says the line for himself, so a player who sees five of them gets it five times.
  // Pets and things keep silent.
  void Say(std::string_view text) const {
    for (const Stroller& each : all_) {
      const Entity* one = realm_.Entities.Find(each.Id);
      if (!one || one->Kind() != EntityKind::Character) continue;
      net::ChatLineReceived line;
      line.SenderId = each.Id;
      line.Text = text;
      realm_.Entities.Tell(*one, line);
    }
  }

  // Each of the people strikes whoever stands next to him, again and again, and nobody is hurt.
  // Once more, and there is peace.
  void Brawl(bool ends) {
    // With "off" a brawl can only end; any other text turns it on or off. Once it is off, each
    // pending `Strike` returns without planning another.
    if (ends && !brawls_) return;
    brawls_ = !brawls_;
    for (const Stroller& each : all_) Strike(each.Id, each.Skill);
  }

  void Enchant(const Order& order) {
    constexpr std::chrono::hours Long{1};
    for (const Stroller& each : all_)
      if (Entity* one = realm_.Entities.Find(each.Id); one && each.Skill != 0)
        for (std::size_t i = 0; const std::uint32_t skill = order.Number(i); ++i)
          realm_.Use<Buffs>().Begin(*one, skill, Long, one);
  }

 private:
  enum Haunt : std::uint8_t { AllOver, BeforeTheGate };
  // The haunt is remembered so that whoever replaces this one comes to the same part of the world.
  struct Stroller {
    std::uint32_t Id;
    Crowd::Haunt Haunt;
    std::uint32_t Skill;  // 0: nothing that fights
  };

  // Most keep to the quay, where one arrives. Those before the gate are at one's back there.
  net::Place AnyPlace(Haunt haunt) {
    constexpr int Long = 380, Wide = 50, Beside = 36, Far = 300, Near = 60;
    if (haunt == BeforeTheGate) {
      // From 60 to 360 east of the arrival point, and up to 150 to the north or south.
      const auto east = static_cast<float>(Near + realm_.Dice.Below(Far));
      const auto north = static_cast<float>(realm_.Dice.Below(Far) - Far / 2);
      return realm_.Ground.OnGround(Aside(realm_.Settings.Arrival, east, north));
    }
    // Two in three land here: up to 380 west of the arrival point, from 36 south to about 14 north
    // of it.
    if (!realm_.Dice.OneIn(3)) {
      const auto west = static_cast<float>(realm_.Dice.Below(Long));
      const auto north = static_cast<float>(realm_.Dice.Below(Wide) - Beside);
      return realm_.Ground.OnGround(Aside(realm_.Settings.Arrival, -west, north));
    }
    // The rest spread over a square field, up to `Reach` from its middle along either axis.
    const auto aside = [this] { return static_cast<float>(realm_.Dice.Below(2 * Reach) - Reach); };
    const float east = aside();
    return realm_.Ground.OnGround(Aside(realm_.Settings.Square, east, aside()));
  }

  // Another one comes. Nothing if he has gone already.
  void Replace(std::uint32_t id) {
    // Two timers can name the same thing, the regular departure and its own `LiesFor`; the later
    // one finds nothing and adds nobody.
    const auto found = std::ranges::find(all_, id, &Stroller::Id);
    if (found == all_.end()) return;
    // Copied now, because erasing makes `found` invalid.
    const Haunt haunt = found->Haunt;
    all_.erase(found);
    realm_.Use<Drops>().Dissolve(id);
    realm_.Entities.Remove(id);
    Come(haunt);
  }

  void Come(Haunt haunt) {
    const Folk& folk = *realm_.Dice.Any(lots_);
    net::SpawnRecord shown;
    shown.Kind = folk.Kind;
    shown.RefId = realm_.Dice.Any(folk.RefIds);
    // The id is drawn here and not left to `Entities::Add`, because the name and the guild below
    // are derived from it.
    shown.UniqueId = realm_.Entities.NewId();
    shown.Position = AnyPlace(haunt);
    shown.Angle = static_cast<std::uint16_t>(realm_.Dice.Below(0x10000));
    shown.WalkSpeed = folk.Walk;
    shown.RunSpeed = folk.Run;
    shown.Hp = shown.MaxHp = 500;
    shown.SizeByte = 0x22;
    for (const std::uint32_t item : folk.Worn) shown.WornItems.push_back({item, 0});
    if (shown.Kind == EntityKind::Character) {
      shown.Name = NameOf(shown.UniqueId);
      JoinGuild(shown);
    } else if (shown.Kind == EntityKind::Pet && IsNamed(shown.RefId)) {
      shown.Name = PetNameOf(shown.UniqueId);
    }
    Entity& one = realm_.Entities.Add(std::move(shown));
    // The record has been moved away by now, so the kind is asked of the entity.
    if (one.Kind() == EntityKind::Item) {
      realm_.Use<Ledger>().Appears(realm_.Use<Drops>().ThingIn(one), 0);
      realm_.Clock.After(Drops::LiesFor, [this, id = one.Id()] { Replace(id); });
    }
    all_.push_back({one.Id(), haunt, folk.Skill});
    // Things have a walking speed of 0 and never get an `Act`.
    if (folk.Walk > 0) Act(all_.back());
    // Whoever comes during a brawl joins it.
    if (brawls_) Strike(all_.back().Id, folk.Skill);
  }

  // Plans itself anew after each blow. The chain ends when he is gone, the brawl is over, he has
  // no skill or nobody else who fights is left.
  void Strike(std::uint32_t id, std::uint32_t skill) {
    Entity* one = realm_.Entities.Find(id);
    const Entity* other = one && brawls_ && skill != 0 ? NextTo(*one) : nullptr;
    if (!other) return;
    const Time now = realm_.Now();
    // He has to stand before he turns, and then faces the other one from where he stopped.
    if (one->Walk.Walks(now)) realm_.Use<Movement>().Stop(*one, one->Shown.Angle);
    one->SetAngle(AngleTo(one->Walk.PointAt(now), other->Walk.PointAt(now)));
    net::ActionStarted blow;
    blow.SkillId = skill;
    blow.CasterId = id;
    blow.CastId = realm_.Entities.NewId();
    blow.TargetId = other->Id();
    blow.HitsPerTarget = 1;
    // The damage is only shown: the blow is a message to those who see him, and no health is
    // changed.
    blow.Hits = {{.TargetId = other->Id(), .Damage = 17}};
    realm_.Entities.Tell(*one, blow);
    // A pause of 1.2 to 1.8 seconds, drawn each time, keeps the blows from falling in step.
    realm_.Clock.After(std::chrono::milliseconds(1'200 + realm_.Dice.Below(600)),
                       [this, id, skill] { Strike(id, skill); });
  }

  // Goes through the whole crowd, leaving out himself and those without a skill. At equal distance
  // the earlier in the list wins; null if there is nobody else.
  const Entity* NextTo(const Entity& one) const {
    const WorldPoint at = one.Walk.PointAt(realm_.Now());
    const Entity* next = nullptr;
    float nearest = std::numeric_limits<float>::max();
    for (const Stroller& each : all_) {
      const Entity* other = each.Skill != 0 ? realm_.Entities.Find(each.Id) : nullptr;
      if (!other || other == &one) continue;
      const float away = Distance(at, other->Walk.PointAt(realm_.Now()));
      if (away < nearest) nearest = away, next = other;
    }
    return next;
  }

  // Those who are about at once have names of their own.
  static std::string NameOf(std::uint32_t id) {
    constexpr std::string_view Begins[] = {"Al",  "Bri", "Cor", "Dar", "El",  "Fen", "Gar",
                                           "Hil", "Jor", "Kel", "Lin", "Mer", "Tam"};
    constexpr std::string_view Ends[] = {"dan", "mar", "win", "la",  "na", "bert",
                                         "ga",  "lo",  "ra",  "ven", "ka"};
    // 13 beginnings and 11 ends share no factor, so 143 ids in a row get different names. Id
    // 100000 leaves 4 and 10: "Elka"; 100001 leaves 5 and 0: "Fendan".
    return fmt::format("{}{}", Begins[id % std::size(Begins)], Ends[id % std::size(Ends)]);
  }
  // Nobody names a mount.
  bool IsNamed(std::uint32_t pet) const {
    constexpr int Fights = 3, Gathers = 4;
    const gamedata::ObjectRow* row = realm_.Tables.Data().ObjectById(pet);
    return row && (row->CosKind() == Fights || row->CosKind() == Gathers);
  }
  static std::string PetNameOf(std::uint32_t id) {
    constexpr std::string_view Names[] = {"Bramble", "Tuft", "Pepper", "Nettle", "Biscuit", "Moss",
                                          "Pebble",  "Fern", "Acorn",  "Rusty",  "Thistle"};
    return std::string(Names[id % std::size(Names)]);
  }
  // One in four is in none.
  void JoinGuild(net::SpawnRecord& player) {
    constexpr std::uint32_t Four = 4;
    // The remainder, 0 to 3, is itself the id of the guild looked up; if there is none, the record
    // stays as it is.
    if (const Guild* guild = realm_.Guilds.Find(player.UniqueId % Four)) guild->Show(player);
  }

  // Takes its next turn in 3 to 12 seconds. The stroller is copied into the timer, since places in
  // `all_` shift as others leave.
  void Act(const Stroller& stroller) {
    const std::uint32_t id = stroller.Id;
    Entity* one = realm_.Entities.Find(id);
    if (!one || !one->Alive()) return;
    // Planned before the checks below, so that one who is busy fighting strolls on afterwards.
    realm_.Clock.After(std::chrono::milliseconds(3'000 + realm_.Dice.Below(9'000)),
                       [this, stroller] { Act(stroller); });
    if (Fights::TargetOf(*one) != 0 || (brawls_ && stroller.Skill != 0)) return;  // he has no time
    auto& movement = realm_.Use<Movement>();
    // One who is walking stops one time in four, facing anywhere; otherwise he gets a new goal,
    // even in mid-walk.
    if (one->Walk.Walks(realm_.Now()) && realm_.Dice.OneIn(4))
      return movement.Stop(*one, static_cast<std::uint16_t>(realm_.Dice.Below(0x10000)));
    const bool runs = realm_.Dice.OneIn(3);
    movement.WalkTo(*one, AnyPlace(stroller.Haunt),
                    runs ? one->Shown.RunSpeed : one->Shown.WalkSpeed);
  }

  Realm& realm_;
  std::vector<const Folk*> lots_;  // each as often as its share says
  std::vector<Stroller> all_;      // who came first leaves first
  bool brawls_ = false;
};

}  // namespace

void AddCrowd(Realm& realm) {
  auto& crowd = realm.Use<Crowd>();
  // "!talk Fine weather!": the people about say so.
  realm.OnOrder("talk", [&crowd](Client&, const Order& order) { crowd.Say(order.Text); });
  realm.OnOrder("brawl",
                [&crowd](Client&, const Order& order) { crowd.Brawl(order.Text == "off"); });
  // "!enchant 134 140": they are under these skills.
  realm.OnOrder("enchant", [&crowd](Client&, const Order& order) { crowd.Enchant(order); });
}

}  // namespace realm
