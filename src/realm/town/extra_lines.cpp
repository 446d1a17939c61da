/*
 * Adds lines of its own to the menus of townspeople and does what a picked line promises.
 * ExtraLines holds them by the kind of whoever says them, starting from Usual; orders add to them
 * or drop them again. What a character has had is kept with him as line numbers, and LeftFor
 * leaves these out of what his client is sent. Pick does the deed first and marks it afterwards,
 * so a gift that fails can be asked for again.
 */
#include <set>
#include <utility>

#include "gamedata/tables/skill_row.h"
#include "net/records/merchants.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "realm/world/movement.h"
#include "realm/world/talks.h"

// What people of the town offer beyond what the game knows.
namespace realm {
namespace {

class ExtraLines {
 public:
  explicit ExtraLines(Realm& realm) : realm_(realm), lines_(Usual()) {}

  void TellTo(Client& client) const {
    if (!realm_.Settings.HasGuard) return;
    for (const auto& [npc, lines] : lines_) client.Send(net::NpcLines{npc, LeftFor(client, lines)});
  }

  // They stand in the open menu at once.
  void Add(std::uint32_t npcRef, std::string label) {
    auto& lines = lines_[npcRef];
    // Counted before the new line is in, so numbers start after Coins: the first line of somebody
    // who had none gets 3, and after the usual two comes 5.
    lines.push_back(
        {static_cast<std::uint8_t>(Coins + 1 + lines.size()), 0xFFFFFFFF, std::move(label)});
    for (const Entity* player : realm_.Entities.Players()) {
      player->Player->Send(net::NpcLines{npcRef, LeftFor(*player->Player, lines)});
      player->Player->Send(net::NpcServicesChanged{});
    }
  }

  // As operators have them: everybody of the town offers the way to the square, and a blessing.
  void AddForEverybody() {
    for (const gamedata::ObjectRow& row : realm_.Tables.Items().All()) {
      if (row.TypeId1 != 1 || row.TypeId2 != 2 || row.TypeId3 != 2) continue;
      // Replaces whatever they offered before, the usual lines included. Neither of the two is
      // ever marked as taken, so everybody can be sent the same list.
      const Lines& lines = lines_[row.Id] = {{Away, 0xFF7EE0FF, "Teleport to Ostmere (custom)"},
                                             {Blessing, 0xFFFFD34A, "Free buff (custom)"}};
      realm_.Announce(net::NpcLines{row.Id, lines});
    }
  }

  void DropAll() {
    // The exchange puts the usual lines back before the loop walks the old ones. Whoever has no
    // usual lines is announced with an empty list, which clears his menu.
    for (const auto& [npc, lines] : std::exchange(lines_, Usual()))
      realm_.Announce(net::NpcLines{npc, lines_.contains(npc) ? lines_[npc] : Lines()});
  }

  void Pick(Client& client, const net::PickNpcLine& wish) {
    std::set<std::uint8_t>& taken = client.Character->Kept.Of<Gifts>().Taken;
    if (!realm_.Use<Talks>().PartnerOf(client, wish.NpcId) || taken.contains(wish.Line)) return;
    // Returns before anything is marked, so the way to the square stays open.
    if (wish.Line == Away) return realm_.Use<Movement>().Travel(client, realm_.Settings.Square);
    const auto* quick = realm_.Tables.Data().SkillByCodeName("SKILL_MALL_MOVE_SPEED_UP_100_01");
    if (wish.Line == Blessing && quick)
      realm_.Use<Buffs>().Begin(*client.Body, quick->Id, std::chrono::minutes(10));
    auto& possessions = realm_.Use<Possessions>();
    const auto* draught = realm_.Tables.Items().FindByCode("ITEM_ETC_HP_POTION_01");
    // Gold always goes through; draughts only count if all five found room. Any other line ends
    // here unmarked, the blessing too, which can therefore be had again.
    if (wish.Line == Coins)
      possessions.GiveGold(client, 1'000);
    else if (wish.Line != Draughts || !draught ||
             !possessions.Give(client, rules::NewItem(*draught, 0, 5)))
      return;
    taken.insert(wish.Line);
    TellTo(client);
  }

 private:
  using Lines = std::vector<net::CustomMenuEntry>;
  // Kept with a character, who gets each of them once.
  struct Gifts {
    std::set<std::uint8_t> Taken;
  };
  // Takes the lines by value: it strikes them from a copy, and the shared list stays whole for the
  // others.
  static Lines LeftFor(Client& client, Lines lines) {
    const auto& taken = client.Character->Kept.Of<Gifts>().Taken;
    std::erase_if(lines, [&taken](const auto& line) { return taken.contains(line.Line); });
    return lines;
  }
  std::map<std::uint32_t, Lines> Usual() const {
    const auto* weaver = realm_.Tables.Items().FindByCode("NPC_CH_POTION");
    if (!weaver) return {};
    return {{weaver->Id,
             {{Draughts, 0xFF7EE0FF, "Something for the road"},
              {Coins, 0xFFFFD34A, "A loan of 1,000 gold"}}}};
  }
  // These numbers travel to the client and come back in its pick. Those that Add gives out begin
  // after Coins.
  enum Line : std::uint8_t { Draughts = 1, Coins = 2, Away = 200, Blessing = 201 };
  // Has to stay above lines_: members are set up in this order, and Usual already reads the tables
  // through it.
  Realm& realm_;
  std::map<std::uint32_t, Lines> lines_;  // by who says them
};

}  // namespace

void AddExtraLines(Realm& realm) {
  auto& lines = realm.Use<ExtraLines>();
  realm.Keep(realm.Joined.Subscribe([&lines](Client& client) { lines.TellTo(client); }));
  realm.On<net::PickNpcLine>(
      [&lines](Client& client, const net::PickNpcLine& wish) { lines.Pick(client, wish); });
  // "!lines": everybody of the town offers what operators add.
  realm.OnOrder("lines", [&lines](Client&, const Order& order) {
    order.Text == "off" ? lines.DropAll() : lines.AddForEverybody();
  });
  // "!line Warm bread": whoever he faces offers that too.
  realm.OnOrder("line", [&lines, &realm](Client& client, const Order& order) {
    // Goes by kind, so all who share his RefId offer the line too. With nobody selected nothing
    // happens.
    if (const Entity* one = realm.Entities.Find(client.Selected))
      lines.Add(one->Shown.RefId, std::string(order.Text));
  });
}

}  // namespace realm
