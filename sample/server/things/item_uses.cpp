/*
 * Answers a client who uses an item. ItemUses::Use plans the answer and goes through the reasons
 * to refuse; when none holds, it sets the waiting time, lowers the count, sends the answer and
 * passes the item to the handler of its kind. AddItemUses connects this to the client's message
 * and adds the handlers for draughts and fireworks.
 */
#include "sample/server/things/item_uses.h"

#include <cstdio>
#include <fmt/format.h>

#include "gamedata/tables/reuse_rule.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "rules/pets.h"
#include "sample/server/features.h"
#include "sample/server/life/health.h"
#include "sample/server/realm.h"
#include "sample/server/things/possessions.h"

namespace sample {
namespace {

using ReadyAt = std::map<std::uint32_t, Time>;  // by kind of item

// Red draughts heal, blue ones bring mana back, green ones do both.
constexpr int Draught = 1, Red = 1, Blue = 2, Green = 3;
constexpr int Event = 9, Firework = 9;

}  // namespace

void ItemUses::Use(Client& client, const net::UseItem& wish) {
  net::OwnCharacterState& own = client.Character->State;
  const net::ItemUsed used = rules::PlanAnswer(own, GameTables::Get(), wish);
  if (!used.Result.Done()) return client.Send(used);
  const gamedata::ObjectRow* row = RowOf(*net::ItemIn(own.Inventory, wish.Slot));
  // Whatever calls a pet shares one kind, regardless of its type ids; other items go by their
  // third and fourth.
  const std::pair<int, int> kind =
      rules::CallsPet(*row) ? CallsPet : std::pair<int, int>(row->TypeId3, row->TypeId4);
  if (!Knows(kind))  // it would be gone for nothing
    return client.Send(net::ItemUsed{net::Result::Refused(NotReadyYet)});
  const gamedata::ReuseRule rule = gamedata::ReuseRuleOf(*row);
  // Checks come before anything is changed, so a refusal costs neither the item nor a wait.
  if (const auto check = checks_.find(kind); check != checks_.end())
    if (const std::uint16_t code = check->second(client, {*row, wish}))
      return client.Send(net::ItemUsed{net::Result::Refused(code)});
  // A reference into what is kept for the character, by group: items of one group wait for each
  // other. With a delay of 10 seconds, another use 5 seconds later is refused.
  Time& ready = client.Character->Kept.Of<ReadyAt>()[rule.Group];
  if (rule.Delay.count() > 0 && realm_.Now() < ready)
    return client.Send(net::ItemUsed{net::Result::Refused(NotReadyYet)});
  ready = realm_.Now() + rule.Delay;
  // The item may be used up here, which is why the handler gets the row and the wish instead.
  net::SetCount(own, wish.Slot, used.CountLeft);
  client.Send(used);
  if (!Give(kind, client, UsedItem{*row, wish}) && !rules::IsFirework(*row))
    fmt::print(stderr, "Nobody answers the use of {}\n", row->CodeName);
}

void AddItemUses(Realm& realm) {
  auto& uses = realm.Use<ItemUses>();
  realm.On<net::UseItem>(
      [&uses](Client& client, const net::UseItem& wish) { uses.Use(client, wish); });
  // One handler does for the three colours, as DraughtOf takes health and mana from the item's
  // row.
  for (const int colour : {Red, Blue, Green})
    uses.On({Draught, colour}, [&realm](Client& client, const UsedItem& used) {
      const rules::Draught draught = rules::DraughtOf(used.Row);
      realm.Use<Health>().Heal(*client.Body, draught.Health, draught.Mana);
    });
  uses.On({Event, Firework}, [&realm](Client& client, const UsedItem& used) {
    realm.Entities.Tell(*client.Body, net::ItemLook{client.UniqueId(), used.Row.Id});
  });
}

}  // namespace sample
