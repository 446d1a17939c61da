/*
 * Carries out the use of a thing from the bag. Use plans the answer, turns down what can't be
 * done, starts the wait until the next use, sets the new count and hands the thing to whoever
 * answers for its kind. If it has a casting time, that last step waits until the client reports
 * the end, and EndCast does it. Casts and waits are kept with the character. AddItemUses adds the
 * answers for draughts and fireworks.
 */
#include "realm/things/item_uses.h"

#include <algorithm>
#include <cstdio>
#include <fmt/format.h>
#include <utility>

#include "gamedata/tables/reuse_rule.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/item_casts.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"
#include "rules/journeys.h"
#include "rules/laid_out.h"
#include "rules/pets.h"

namespace realm {
namespace {

using ReadyAt = std::map<std::uint32_t, Time>;  // by kind of item

// Red draughts heal, blue ones bring mana back, green ones do both.
constexpr int Draught = 1, Red = 1, Blue = 2, Green = 3;
constexpr int Event = 9, Firework = 9;

// The skill of a thing takes a while; the one who casts it says when it is done.
struct Cast {
  std::uint32_t Item = 0;  // its kind; 0: none
  net::UseItem Wish;
  Time Until{};
};

}  // namespace

ItemUses::ItemUses(Realm& realm) : realm_(realm) {
  realm.On<net::ItemCastDone>(
      [this](Client& client, const net::ItemCastDone&) { EndCast(client); });
}

void ItemUses::BreakOff(const Entity& one) const {
  using Change = net::EntityStateChanged::Change;
  // The exchange clears the cast and tells whether there was one, so a second call sends nothing.
  if (one.Player && std::exchange(one.Player->Character->Kept.Of<Cast>().Item, 0) != 0)
    one.Player->Send(net::EntityStateChanged{one.Id(), Change::ItemCast, 0});
}

void ItemUses::EndCast(Client& client) {
  constexpr std::chrono::milliseconds Early{500};  // his clock runs a little ahead
  // This must be a copy, as BreakOff clears the kept cast on the next line. The cast is over
  // whatever follows: a report that comes too early ends it, but no item is taken.
  const Cast cast = client.Character->Kept.Of<Cast>();
  BreakOff(*client.Body);
  const auto& bag = client.Character->State.Inventory;
  // Looks for the kind and not for the slot of the wish, as the stack may have been moved during
  // the cast. Stacks that are laid out are passed over.
  const auto item = std::ranges::find_if(bag, [&](const net::InventoryItem& one) {
    return one.RefId == cast.Item && !rules::IsLaidOut(client.Character->State, one.Slot);
  });
  // With Until at 13.0 seconds, a report counts from 12.5 on.
  if (cast.Item == 0 || item == bag.end() || realm_.Now() + Early < cast.Until) return;
  // The row is fetched before Take, since `item` points into the bag that Take changes.
  const gamedata::ObjectRow& row = *realm_.RowOf(*item);
  realm_.Use<Possessions>().Take(client, item->Slot, 1);
  Give({row.TypeId3, row.TypeId4}, client, UsedItem{row, cast.Wish});
}

bool ItemUses::IsReady(Client& client, const gamedata::ObjectRow& row) const {
  const gamedata::ReuseRule rule = gamedata::ReuseRuleOf(row);
  // For a group not used before, the map makes an entry with the default time, which has passed
  // already.
  return rule.Delay.count() == 0 ||
         realm_.Now() >= client.Character->Kept.Of<ReadyAt>()[rule.Group];
}

void ItemUses::Use(Client& client, const net::UseItem& wish) {
  net::OwnCharacterState& own = client.Character->State;
  const net::ItemUsed used = rules::PlanAnswer(own, realm_.Tables, wish);
  if (!used.Result.Done()) return client.Send(used);
  // PlanAnswer has accepted the slot, so the item is taken to be there.
  const gamedata::ObjectRow* row = realm_.RowOf(*net::ItemIn(own.Inventory, wish.Slot));
  const std::pair<int, int> kind =
      rules::CallsPet(*row) ? CallsPet : std::pair<int, int>(row->TypeId3, row->TypeId4);
  if (!Knows(kind))  // it would be gone for nothing
    return client.Send(net::ItemUsed{net::Result::Refused(NotReadyYet)});
  const gamedata::ReuseRule rule = gamedata::ReuseRuleOf(*row);
  // Checks run before the wait starts and the count is set, so a refusal costs neither.
  if (const auto check = checks_.find(kind); check != checks_.end())
    if (const std::uint16_t code = check->second(client, {*row, wish}))
      return client.Send(net::ItemUsed{net::Result::Refused(code)});
  if (!IsReady(client, *row)) return client.Send(net::ItemUsed{net::Result::Refused(NotReadyYet)});
  // The wait belongs to the group: with a delay of 2 seconds, a use at 20 holds back every kind of
  // that group until 22. It is set only after IsReady, so a refused try doesn't prolong it.
  client.Character->Kept.Of<ReadyAt>()[rule.Group] = realm_.Now() + rule.Delay;
  {
    // The block ends the entry before the answer runs, so that what the answer gives or takes
    // isn't booked as used.
    const Ledger::Entry entry(client, Ledger::Used);
    net::SetCount(own, wish.Slot, used.CountLeft);
  }
  client.Send(used);
  const auto casting = rules::CastingTime(*row, realm_.Tables.Data());
  if (casting.count() > 0) {
    // The wish is copied, because the message is gone when EndCast needs it.
    client.Character->Kept.Of<Cast>() = {row->Id, wish, realm_.Now() + casting};
    return;
  }
  if (!Give(kind, client, UsedItem{*row, wish}) && !rules::IsFirework(*row))
    realm_.Settings.Log(fmt::format("Nobody answers the use of {}", row->CodeName));
}

void AddItemUses(Realm& realm) {
  auto& uses = realm.Use<ItemUses>();
  realm.On<net::UseItem>(
      [&uses](Client& client, const net::UseItem& wish) { uses.Use(client, wish); });
  for (const int colour : {Red, Blue, Green})
    uses.On({Draught, colour}, [&realm](Client& client, const UsedItem& used) {
      const rules::Draught draught = rules::DraughtOf(used.Row);
      realm.Use<Health>().Heal(*client.Body, draught.Health, draught.Mana);
    });
  uses.On({Event, Firework}, [&realm](Client& client, const UsedItem& used) {
    realm.Entities.Tell(*client.Body, net::ItemLook{client.UniqueId(), used.Row.Id});
  });
}

}  // namespace realm
