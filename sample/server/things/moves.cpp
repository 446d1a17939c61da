/*
 * Carries out wishes to move, wear, take off or drop things, and to drop gold. An ItemMove message
 * goes through ItemMoves to the handler of its kind. The handler either refuses with a code and
 * leaves the character as he was, or has Do apply the move and tell the client. When what he wears
 * may have changed, ShowClothes follows. The bar of quick slots is simply stored as it was sent.
 */
#include "sample/server/things/moves.h"

#include <algorithm>
#include <cstdio>
#include <fmt/format.h>

#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/item_use.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"
#include "sample/server/things/drops.h"
#include "sample/server/things/possessions.h"

namespace sample {
namespace {

using net::ItemMove;
using net::ItemMoved;
using net::ItemMoveRecord;
using net::MoveKind;

void Refuse(Client& client, std::uint16_t code) {
  client.Send(ItemMoved{{.Result = net::Result::Refused(code)}});
}

void Do(Client& client, const std::vector<ItemMoveRecord>& moves) {
  // One wish can take several records. Each is applied before it is sent, so the client hears of
  // them in the order in which the server's state changed.
  for (const ItemMoveRecord& move : moves) {
    net::ApplyMove(client.Character->State, move);
    client.Send(ItemMoved{move});
  }
}

// The others see what is put on and taken off.
void ShowClothes(Realm& realm, Client& client) {
  // The list is built from the character's state, so this has to be called after Do. What is worn
  // comes first, then the avatar items.
  std::vector<net::WornItem> worn;
  for (const net::InventoryItem& item : client.Character->State.Inventory)
    if (item.Slot < net::FirstBagSlot) worn.push_back({item.RefId, item.PlusLevel});
  for (const net::InventoryItem& item : client.Character->State.AvatarItems)
    worn.push_back({item.RefId, item.PlusLevel});
  // Copies the list for the character's entry before the message takes it by move; the other way
  // round, the entry would be left empty.
  client.Character->Entry.Worn = worn;
  realm.Entities.Tell(*client.Body, net::EntityLook{{client.UniqueId(), 0, std::move(worn)}},
                      &client);
}

// Things of higher levels stay in the bag.
bool MayWear(const net::OwnCharacterState& own, const ItemMove& wish) {
  // Only a target among the worn slots is looked at. An empty source or an item without a row
  // passes here and is left to the plan; an item of level 20 is refused to a character of level
  // 15.
  const net::InventoryItem* item =
      wish.Target < net::FirstBagSlot ? net::ItemIn(own.Inventory, wish.Source) : nullptr;
  return !item || !RowOf(*item) || RowOf(*item)->Level <= own.Level;
}

std::uint16_t WhyNot(const net::OwnCharacterState& own) {
  // The plan gives no reason when it fails, so one is derived: with a slot still free, lack of
  // room can't be it.
  return net::FirstFreeSlot(own) ? CannotLieThere : BagFull;
}

}  // namespace

void AddItemMoves(Realm& realm) {
  auto& moves = realm.Use<ItemMoves>();
  realm.On<ItemMove>([&moves](Client& client, const ItemMove& wish) {
    // When nobody has taken on a kind of move, the client gets no answer and the kind is printed.
    if (!moves.Give(wish.Kind, client, wish))
      fmt::print(stderr, "Nobody answers moves of kind {}\n", static_cast<int>(wish.Kind));
  });

  moves.On(MoveKind::Inside, [&realm](Client& client, const ItemMove& wish) {
    const net::OwnCharacterState& own = client.Character->State;
    if (!MayWear(own, wish)) return Refuse(client, CannotLieThere);
    const auto planned =
        net::PlanMoves(own, GameTables::Get(), wish.Source, wish.Target, wish.Count);
    if (planned.empty()) return Refuse(client, WhyNot(own));
    Do(client, planned);
    // One end of the move among the worn slots is enough to change his looks; moves inside the bag
    // concern nobody else.
    if (std::min(wish.Source, wish.Target) < net::FirstBagSlot) ShowClothes(realm, client);
  });
  for (const MoveKind kind : {MoveKind::AvatarOn, MoveKind::AvatarOff})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) {
      const net::OwnCharacterState& own = client.Character->State;
      const auto move = wish.Kind == MoveKind::AvatarOn
                            ? net::PlanCostumeOn(own, GameTables::Get(), wish.Source)
                            : net::PlanCostumeOff(own, wish.Source, wish.Target);
      if (!move) return Refuse(client, WhyNot(own));
      Do(client, {*move});
      ShowClothes(realm, client);
    });
  moves.On(MoveKind::Drop, [&realm](Client& client, const ItemMove& wish) {
    const net::InventoryItem* item = net::ItemIn(client.Character->State.Inventory, wish.Source);
    // Refuses an empty slot, anything worn, items without a row and those whose row has the lowest
    // bit of Allowed unset.
    if (!item || wish.Source < net::FirstBagSlot || !RowOf(*item) || !(RowOf(*item)->Allowed & 1))
      return Refuse(client, CannotBeDropped);
    // Lays the item down before Do, because the pointer leads into the inventory that Do changes.
    realm.Use<Drops>().Lay(*client.Body, *item);
    Do(client, {{.Kind = wish.Kind, .Source = wish.Source}});
  });
  moves.On(MoveKind::DropGold, [&realm](Client& client, const ItemMove& wish) {
    if (wish.Gold == 0 || wish.Gold > client.Character->State.Gold)
      return Refuse(client, NotEnoughGold);
    realm.Use<Drops>().LayGold(*client.Body, wish.Gold);
    Do(client, {{.Kind = wish.Kind, .Gold = wish.Gold}});
  });
  realm.On<net::SaveQuickSlots>([](Client& client, const net::SaveQuickSlots& bar) {
    client.Character->State.QuickSlots = bar.Slots;
  });
}

}  // namespace sample
