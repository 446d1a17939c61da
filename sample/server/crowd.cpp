/*
 * Fills the town with a made-up crowd and keeps it moving. AddCrowd makes one Crowd and shares it
 * among the realm's handlers: a newcomer is sent everybody at once, and from then on Tick
 * announces the changes as they happen. Tick lets the walkers act when their time has come, and
 * every so often replaces the oldest of the crowd with a new one. Draws come from one seeded
 * generator, so an added or moved draw changes all that follow it.
 */
#include <algorithm>
#include <memory>
#include <random>

#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/movement.h"
#include "net/records/selection.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"

// Everybody else in the town: people, creatures, pets, things on the ground. They walk, run, turn
// and stop; from time to time one goes, another one comes, and somebody loses something.
namespace sample {
namespace {

using net::EntityKind;

struct Folk {
  EntityKind Kind;
  std::vector<std::uint32_t> RefIds;
  int Share;        // of the crowd
  float Walk, Run;  // 0: never moves
  std::vector<std::uint32_t> Worn = {};
};
// Caps, coats, trousers and boots by the first number of their set, and a weapon.
std::vector<std::uint32_t> Outfit(std::uint32_t set, std::uint32_t weapon) {
  // The offsets are those of six pieces in one set: 4254 gives 4254, 4326, 4362, 4398, 4434 and
  // 4470, then the weapon.
  return {set, set + 72, set + 108, set + 144, set + 180, set + 216, weapon};
}

// The shares add up to 16, so a monster is drawn 5 times in 16 and a character, over its six rows,
// 6 times. Somebody and lots_ keep pointers to these rows, so the list must stay as it is while a
// crowd lives.
const std::vector<Folk> AllFolk = {
    {EntityKind::Monster, {1933, 1934, 1935, 1936, 1937, 1947, 1954}, 5, 14, 42},
    {EntityKind::Character, {1907, 1909, 1912}, 1, 16, 50, Outfit(4254, 71)},
    {EntityKind::Character, {1908, 1910, 1919}, 1, 16, 50, Outfit(4506, 80)},
    {EntityKind::Character, {1911, 1914, 1916}, 1, 16, 50, Outfit(4758, 113)},
    {EntityKind::Character, {1920, 1923, 1927}, 1, 16, 50, Outfit(5010, 4110)},
    {EntityKind::Character, {1921, 1925, 1932}, 1, 16, 50, Outfit(5262, 4146)},
    {EntityKind::Character, {1922, 1926, 1930}, 1, 16, 50, Outfit(5514, 4182)},
    {EntityKind::Npc, {2000, 2001, 2003, 2004, 2006}, 1, 0, 0},
    {EntityKind::Pet, {2190, 3916, 6106, 7063, 10369, 2183}, 2, 16, 90},
    {EntityKind::Item, {61441, 61443, 61401, 71, 4254}, 2, 0, 0},
};

constexpr float Reach = 400;
constexpr std::chrono::seconds Stay{20};  // between two departures

// Of points into AllFolk. NextDeed starts at the clock's zero, so a walker acts at the first Tick
// that finds it.
struct Somebody {
  std::uint32_t UniqueId, RefId;
  const Folk* Of;
  Walker Body;
  std::uint16_t Angle = 0;
  bool Runs = false;
  Time NextDeed;
};

class Crowd {
 public:
  explicit Crowd(Realm& realm) : realm_(realm), random_(realm.Settings.Seed) {
    for (const Folk& folk : AllFolk) lots_.insert(lots_.end(), folk.Share, &folk);
    for (int i = 0; i < realm.Settings.Crowd; ++i) all_.push_back(Make(*Any(lots_)));
  }

  // Positions are worked out for this moment, so the newcomer sees walkers where they are now and
  // where they are going.
  void ShowTo(Client& client) {
    if (all_.empty()) return;
    auto now = std::chrono::steady_clock::now();
    net::EntitiesSpawned spawned;
    for (const auto& one : all_) spawned.Entities.push_back(SpawnOf(one, now));
    client.Send(spawned);
  }

  net::NpcSelectAnswered AnswerFor(std::uint32_t uniqueId) const {
    net::NpcSelectAnswered answer;
    answer.UniqueId = uniqueId;
    answer.Hp = answer.MaxHp = 500;
    const auto found = std::ranges::find(all_, uniqueId, &Somebody::UniqueId);
    // An id that is not in the crowd, such as a player's, is answered as a character.
    answer.Kind = found == all_.end() ? EntityKind::Character : found->Of->Kind;
    return answer;
  }

  void Say(const std::string& text) const {
    for (const auto& one : all_) {
      if (one.Of->Kind != EntityKind::Character) continue;
      net::ChatLineReceived line;
      line.SenderId = one.UniqueId;
      line.Text = text;
      realm_.Announce(line);
    }
  }

  // New ones join at the back and the front one leaves, so this is the monster that has been here
  // longest.
  std::uint32_t FirstMonster() const {  // 0: none
    const auto found = std::ranges::find(
        all_, EntityKind::Monster, [](const Somebody& somebody) { return somebody.Of->Kind; });
    return found == all_.end() ? 0 : found->UniqueId;
  }

  void Tick(Time now) {
    for (auto& one : all_)
      if (one.Of->Walk > 0 && now >= one.NextDeed) Act(one, now);
    // One goes and one comes, so the size never changes and an empty crowd stays empty. With 30 in
    // it, a full turnover takes 30 changes, at least 600 seconds.
    if (now < nextChange_ || all_.empty()) return;
    // Counted from now and not from the last due time, so a late Tick is not followed by a burst
    // of changes.
    nextChange_ = now + Stay;
    // Things are never taken away: clients let them go by themselves.
    if (all_.front().Of->Kind != EntityKind::Item)
      realm_.Announce(net::EntitiesDespawned{{all_.front().UniqueId}});
    // The front one's id is read for the message above, so it is erased only after that.
    all_.erase(all_.begin());
    all_.push_back(Make(*Any(lots_)));
    realm_.Announce(net::EntitiesSpawned{{SpawnOf(all_.back(), now)}});
  }

 private:
  // The library's distributions differ between systems.
  int Below(int count) { return static_cast<int>(random_() % static_cast<unsigned>(count)); }
  // The list must not be empty: Below would then divide by zero.
  template <class List>
  typename List::value_type Any(const List& list) {
    return list[static_cast<std::size_t>(Below(static_cast<int>(list.size())))];
  }

  // Below(800) - 400 gives whole steps from -400 to 399 on both axes around the square, and the
  // ground then settles the place.
  net::Place AnyPlace() {
    auto point = ToWorld(TownSquare);
    point.X += static_cast<float>(Below(2 * Reach) - Reach);
    point.Z += static_cast<float>(Below(2 * Reach) - Reach);
    return realm_.Ground.OnGround(ToPlace(point));
  }

  Somebody Make(const Folk& folk) {
    const auto angle = static_cast<std::uint16_t>(Below(0x10000));
    return {realm_.NewUniqueId(), Any(folk.RefIds), &folk, Walker(AnyPlace()), angle, false, {}};
  }

  // Gives one walker its next deed: a stop, or a new way at a walk or a run. The next follows
  // after 3 to just under 12 seconds, whether or not it has arrived by then.
  void Act(Somebody& one, Time now) {
    one.NextDeed = now + std::chrono::milliseconds(3'000 + Below(9'000));
    // The lot is drawn only for one that is under way; one that stands always sets off.
    if (one.Body.Walks(now) && Below(4) == 0) return Stop(one, now);
    const bool runs = Below(3) == 0;
    // The pace is announced only when it changes, and ahead of the move that uses it.
    if (runs != one.Runs) {
      one.Runs = runs;
      const auto motion = static_cast<std::uint8_t>(runs ? 3 : 2);
      realm_.Announce(
          net::EntityStateChanged{one.UniqueId, net::EntityStateChanged::Change::Motion, motion});
    }
    net::EntityMoved moved;
    moved.UniqueId = one.UniqueId;
    // Source is taken before WalkAlong gives the body a new way, and Destination after it, from
    // the goal the body then has.
    moved.Source = net::SourcePlace{one.Body.At(now)};
    one.Body.WalkAlong(realm_.Ground.WayTo(one.Body.At(now), AnyPlace()),
                       runs ? one.Of->Run : one.Of->Walk, now);
    moved.Destination = one.Body.Goal();
    realm_.Announce(moved);
  }

  void Stop(Somebody& one, Time now) {
    // The body stops first, so that the place announced is the one where it stays.
    one.Body.StopAt(one.Body.At(now));
    one.Angle = static_cast<std::uint16_t>(Below(0x10000));
    realm_.Announce(net::EntityStopped{{one.UniqueId, one.Body.At(now), one.Angle}});
  }

  // One in four is in none.
  static void JoinGuild(net::SpawnRecord& player) {
    static constexpr std::string_view Names[] = {"", "Night Watch", "Weavers", "Salt Road"};
    // The rest of the id serves both as guild number and as place in Names: id 6 gives 2,
    // "Weavers", with a union, and id 5 gives 1, "Night Watch", without one.
    player.GuildId = player.UniqueId % std::size(Names);
    player.GuildName = Names[player.GuildId];
    if (player.GuildId > 1) player.UnionName = "Loom";
  }

  static net::SpawnRecord SpawnOf(const Somebody& one, Time now) {
    net::SpawnRecord spawn;
    spawn.Kind = one.Of->Kind;
    spawn.RefId = one.RefId;
    spawn.UniqueId = one.UniqueId;
    spawn.Position = one.Body.At(now);
    spawn.Angle = one.Angle;
    // Set only on the way; one that stands has no destination.
    if (one.Body.Walks(now)) spawn.Destination = one.Body.Goal();
    spawn.Running = one.Runs;
    spawn.WalkSpeed = one.Of->Walk;
    spawn.RunSpeed = one.Of->Run;
    spawn.Hp = spawn.MaxHp = 500;
    spawn.SizeByte = 0x22;
    for (const std::uint32_t item : one.Of->Worn) spawn.WornItems.push_back({item, 0});
    if (spawn.Kind == EntityKind::Character) {
      spawn.Name = "Walker" + std::to_string(one.UniqueId);
      JoinGuild(spawn);
    }
    return spawn;
  }

  Realm& realm_;
  std::minstd_rand random_;
  std::vector<const Folk*> lots_;  // each as often as its share says
  std::vector<Somebody> all_;
  Time nextChange_ = std::chrono::steady_clock::now() + Stay;
};

}  // namespace

void AddCrowd(Realm& realm) {
  // The handlers hold copies of this pointer, so the crowd lives as long as they do. It refers to
  // the realm and must not be used after it.
  auto crowd = std::make_shared<Crowd>(realm);
  realm.Keep(realm.Entered.Subscribe([crowd](Client& newcomer) { crowd->ShowTo(newcomer); }));
  // "/talk Fine weather!": the people about say so.
  realm.OnOrder([crowd](Client&, std::string_view said) {
    // The space belongs to the order, so "/talk" alone is not taken. "/talk Hello" makes each
    // character say "Hello".
    constexpr std::string_view Order = "/talk ";
    if (!said.starts_with(Order)) return false;
    crowd->Say(std::string(said.substr(Order.size())));
    return true;
  });
  realm.On<net::SelectEntity>([crowd](Client& client, const net::SelectEntity& chosen) {
    // Kept on the client because AssistTarget, asked by another player, reads it.
    client.Selected = chosen.UniqueId;
    client.Send(crowd->AnswerFor(chosen.UniqueId));
  });
  realm.On<net::AssistTarget>([crowd, &realm](Client& client, const net::AssistTarget& asked) {
    const auto player = std::ranges::find_if(realm.Clients, [&](const Client& other) {
      // Body is tested first: UniqueId() reads through Character, which is null until one is
      // chosen.
      return other.Body && other.UniqueId() == asked.PlayerId;
    });
    // A player who is found but has selected nobody gives 0; the monster is only for an id that no
    // player in the world has.
    client.Send(net::AssistAnswered{player != realm.Clients.end() ? player->Selected
                                                                  : crowd->FirstMonster()});
  });
  realm.On<net::EndTalk>(
      [](Client& client, const net::EndTalk&) { client.Send(net::NpcTalkEnded{}); });
  realm.OnTick([crowd](Time now) { crowd->Tick(now); });
}

}  // namespace sample
