/*
 * Checks that things, gold and silk neither appear nor vanish unaccounted for. Look sets what the
 * ledger wrote for everybody since the last time against what has changed in the other places that
 * hold something; the two have to cancel out. The counts are kept as the baseline for the next
 * call, so each judges only the time since the one before. On the way it gathers what each
 * character has lived through, which Lived hands out.
 */
#include "dice/audit.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <fmt/format.h>

#include "net/records/bag_rules.h"
#include "realm/groups/guild_wars.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/trade/market.h"
#include "realm/trade/silk.h"

namespace dice {
namespace {

using realm::Ledger;

void Add(Ledger::Change& to, const std::vector<net::InventoryItem>& items) {
  // An item with a count of 0 still is one thing; without the lower bound it would drop out of the
  // sums.
  for (const net::InventoryItem& item : items)
    to.Things[item.RefId] += std::max<int>(1, item.Count);
}

void Add(Ledger::Change& to, const Ledger::Change& other, int sign = 1) {
  to.Gold += sign * other.Gold;
  for (const auto& [what, count] : other.Things) to.Things[what] += sign * count;
}

}  // namespace

Ledger::Change Audit::Elsewhere() const {
  Change all;
  realm_.Characters.Each([&all](const realm::PracticeCharacter& one) {
    for (const auto& [id, bag] : one.State.Bags) {
      // The other bags stay out: the ledger tells of his own, which would count twice, and
      // OnShelves counts what he has sold.
      if (id.Kind != net::BagKind::Storage && id.Kind != net::BagKind::Pet) continue;
      Add(all, bag.Items);
      all.Gold += static_cast<std::int64_t>(bag.Gold);
    }
  });
  realm_.Guilds.Each([&all](const realm::Guild& guild) {
    Add(all, guild.Storage.Items);
    all.Gold += static_cast<std::int64_t>(guild.Storage.Gold + guild.WarGold);
  });
  all.Gold += static_cast<std::int64_t>(realm_.Use<realm::GuildWars>().Stakes());
  for (const auto& [number, pet] : realm_.Use<realm::Servants>().Resting()) Add(all, pet.BagItems);
  Add(all, realm_.Use<realm::Market>().Kept());
  const auto& drops = realm_.Use<realm::Drops>();
  realm_.Entities.Each([&](realm::Entity& one) {
    if (one.Kind() != net::EntityKind::Item) return;
    const net::InventoryItem item = drops.ThingIn(one);
    if (item.RefId == 0)
      all.Gold += one.Shown.Amount;
    else
      Add(all, {item});
  });
  return all;
}

Audit::Change Audit::OnShelves() const {
  Change all;
  realm_.Characters.Each([&all](const realm::PracticeCharacter& one) {
    if (const auto* sold = net::FindItems(one.State, {net::BagKind::BuyBack})) Add(all, *sold);
  });
  return all;
}

std::string Audit::Look() {
  // What is only moved is as much afterwards, whoever has it then.
  constexpr std::array Moved{Ledger::Found, Ledger::Stored, Ledger::Lost, Ledger::Exchanged};
  // Indexed by Ledger::Kind further down, so the order has to be that of the enumeration.
  constexpr std::array<std::string_view, Ledger::Kinds> Names{
      "= found",  "= given", "= bought", "= things had back", "= sold",
      "= stored", "= used",  "= lost",   "= exchanged",       "= otherwise"};
  auto& ledger = realm_.Use<Ledger>();
  Change sum, shelves;
  // Who they are, in one number; also those who came and went since.
  std::uint64_t people = realm_.Characters.LastNumber();
  realm_.Characters.Each([&](realm::PracticeCharacter& one) {
    // With LastNumber 5 and characters 3 and 5 this makes (5 * 31 + 3) * 31 + 5 = 4903, and once 3
    // has left, 5 * 31 + 5 = 160.
    people = people * 31 + one.Number;
    const Ledger::Pages pages = ledger.Close(one);
    for (const Ledger::Kind kind : Moved) Add(sum, pages.Changes[kind]);
    for (const Ledger::Kind kind : {Ledger::Sold, Ledger::Back}) Add(shelves, pages.Changes[kind]);
    auto& lived = lived_[one.State.Name];
    for (const auto& [who, times] : pages.Killed) lived["= killed"] += times;
    lived["= levels"] += pages.Levels;
    for (std::size_t kind = 0; kind < Names.size(); ++kind)
      for (const auto& [what, times] : pages.Changes[kind].Things)
        lived[std::string(Names[kind])] += std::abs(times);
  });
  // Somebody puts 100 gold into his storage: -100 in his pages, +100 between the two counts
  // elsewhere, together 0. What came to lie elsewhere without passing through anybody's pages is
  // booked as nobody's, so that is taken off.
  Add(sum, ledger.CloseNobodys(), -1);
  Change now = Elsewhere();
  Add(sum, now);
  Add(sum, before_, -1);
  before_ = std::move(now);
  Change onShelves = OnShelves();
  // Three sold are -3 in the pages and +3 on the shelves, together 0. If a merchant forgets one,
  // -1 remains, which is allowed; only more than 0 is told.
  Add(shelves, onShelves);
  Add(shelves, shelves_, -1);
  shelves_ = std::move(onShelves);
  const std::uint64_t silk = realm_.Use<realm::Silk>().Total(),
                      silkBefore = std::exchange(silk_, silk);
  // Whoever leaves for good takes along what he has.
  if (std::exchange(people_, people) != people) return {};
  std::string wrong;
  if (silk != silkBefore) wrong += fmt::format("{} silk in place of {}\n", silk, silkBefore);
  if (sum.Gold != 0) wrong += fmt::format("{:+} gold by nothing that makes any\n", sum.Gold);
  for (const auto& [what, count] : sum.Things)
    if (count != 0) wrong += fmt::format("{:+} of {} by nothing that makes any\n", count, what);
  // Merchants forget some of it, and never give back more than they were sold.
  for (const auto& [what, count] : shelves.Things)
    if (count > 0)
      wrong += fmt::format("{} of {} can be bought back once more than sold\n", count, what);
  return wrong;
}

}  // namespace dice
