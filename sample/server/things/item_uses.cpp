#include "sample/server/things/item_uses.h"

#include "gamedata/tables/reuse_rule.h"
#include "net/records/bag_rules.h"
#include "sample/server/features.h"
#include "sample/server/life/health.h"
#include "sample/server/realm.h"
#include "sample/server/things/possessions.h"

namespace sample {
namespace {

using ReadyAt = std::map<std::uint32_t, Time>;  // by kind of item

// Red draughts heal, blue ones bring mana back, green ones do both.
constexpr int Draught = 1, Red = 1, Blue = 2, Green = 3;

}  // namespace

void ItemUses::Use(Client& client, const net::UseItem& wish) {
  net::OwnCharacterState& own = client.Character->State;
  const net::InventoryItem* item = net::ItemIn(own.Inventory, wish.Slot);
  const gamedata::ObjectRow* row = item ? RowOf(*item) : nullptr;
  if (!row || wish.Slot < net::FirstBagSlot || row->TypeWord() != wish.TypeWord)
    return client.Send(net::ItemUsed{net::Result::Refused(ItemGone)});
  const gamedata::ReuseRule rule = gamedata::ReuseRuleOf(*row);
  Time& ready = client.Character->Kept.Of<ReadyAt>()[rule.Group];
  if (rule.Delay.count() > 0 && realm_.Now() < ready)
    return client.Send(net::ItemUsed{net::Result::Refused(NotReadyYet)});
  ready = realm_.Now() + rule.Delay;
  const auto left = static_cast<std::uint16_t>(item->Count - 1);
  net::SetCount(own, wish.Slot, left);
  client.Send(net::ItemUsed{{}, wish.Slot, left});
  Give({row->TypeId3, row->TypeId4}, client, UsedItem{*row, wish});
}

void AddItemUses(Realm& realm) {
  auto& uses = realm.Use<ItemUses>();
  realm.On<net::UseItem>(
      [&uses](Client& client, const net::UseItem& wish) { uses.Use(client, wish); });
  for (const int colour : {Red, Blue, Green})
    uses.On({Draught, colour}, [&realm, colour](Client& client, const UsedItem& used) {
      const std::uint32_t strength = used.Row.AsItem()->ScrollValue;
      realm.Use<Health>().Heal(*client.Body, colour == Blue ? 0 : strength,
                               colour == Red ? 0 : strength);
    });
}

}  // namespace sample
