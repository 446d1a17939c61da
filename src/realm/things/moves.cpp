/*
 * Carries out what a client asks to have moved between worn places, bag, pet, storages and the
 * ground. AddItemMoves registers an answer for each kind with ItemMoves, and the one handler for
 * ItemMove passes a wish on by its kind. The answers share Do, which plans by the rules, applies
 * the records one by one and tells the client. Storage kinds need the keeper or the guild's loan
 * around it; clothes and thrown things have a second step, taken only when Do returns true.
 */
#include "realm/things/moves.h"

#include <algorithm>
#include <cstdio>
#include <fmt/format.h>

#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/item_use.h"
#include "net/records/world.h"
#include "realm/realm.h"
#include "realm/things/drops.h"
#include "realm/things/ledger.h"
#include "realm/things/storages.h"
#include "realm/town/counter.h"
#include "rules/things.h"
#include "rules/trade.h"
#include "rules/worn_sets.h"

namespace realm {
namespace {

using net::ItemMove;
using net::MoveKind;

// False: it is refused.
bool Do(const Realm& realm, Client& client, const ItemMove& wish) {
  net::OwnCharacterState& own = client.Character->State;
  // Taken before the moves, since the sets broken or made whole can only be found by comparing
  // before with after.
  const auto sets = rules::WholeSets(own, realm.Tables.Data());
  const auto moves = rules::PlanAnswer(own, realm.Tables, wish);
  const bool thrownAway = wish.Kind == MoveKind::Drop || wish.Kind == MoveKind::DropGold;
  // Has to stand before the moves, because the books count what changes while it lives.
  const Ledger::Entry entry(client, thrownAway ? Ledger::Lost : Ledger::Stored);
  for (const net::ItemMoveRecord& move : moves) Move(*client.Character, move);
  for (const auto& set : rules::SetChanges(sets, rules::WholeSets(own, realm.Tables.Data())))
    client.Send(set);
  // The first record speaks for the whole answer, so a plan must hold at least one; a refusal is a
  // record as well and has been sent by now.
  return moves.front().Result.Done();
}

}  // namespace

void TellClothes(Realm& realm, Client& client) {
  ShowClothes(*client.Character);
  net::EntityLook look{{client.UniqueId(), 0, client.Body->AsSeen(realm.Now()).WornItems}};
  realm.Entities.Tell(*client.Body, look, &client);
  client.Send(StatsOf(*client.Character, realm.Tables));
}

void Move(PracticeCharacter& one, const net::ItemMoveRecord& move) {
  net::ApplyMove(one.State, move);
  one.Send(net::ItemMoved{move});
}

void AddItemMoves(Realm& realm) {
  auto& moves = realm.Use<ItemMoves>();
  realm.On<ItemMove>([&realm, &moves](Client& client, const ItemMove& wish) {
    if (!moves.Give(wish.Kind, client, wish))
      realm.Settings.Log(
          fmt::format("Nobody answers moves of kind {}", static_cast<int>(wish.Kind)));
  });

  for (const MoveKind kind : {MoveKind::Inside, MoveKind::AvatarOn, MoveKind::AvatarOff})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) {
      // Putting on and taking off both count: one end of the move is then a worn place, and the
      // lower of the two slots shows it. From bag to bag nobody sees a difference.
      const bool clothes =
          wish.Kind != MoveKind::Inside || std::min(wish.Source, wish.Target) < net::FirstBagSlot;
      if (Do(realm, client, wish) && clothes) TellClothes(realm, client);
    });
  for (const MoveKind kind : {MoveKind::Drop, MoveKind::DropFromPet})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) {
      const net::InventoryItem* item = rules::ThingToDrop(client.Character->State, wish);
      // Copied before Do, because the pointer leads into a bag that the move is about to change.
      const net::InventoryItem dropped = item ? *item : net::InventoryItem();
      if (Do(realm, client, wish)) realm.Use<Drops>().ThrowAway(*client.Body, dropped);
    });
  moves.On(MoveKind::DropGold, [&realm](Client& client, const ItemMove& wish) {
    if (Do(realm, client, wish)) realm.Use<Drops>().ThrowGoldAway(*client.Body, wish.Gold);
  });
  for (const MoveKind kind : {MoveKind::InPetBag, MoveKind::PetToBag, MoveKind::BagToPet})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) { Do(realm, client, wish); });
  // Only before its keeper, however long he has known what lies there.
  for (const MoveKind kind : {MoveKind::InStorage, MoveKind::Deposit, MoveKind::Withdraw,
                              MoveKind::TakeGold, MoveKind::StoreGold})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) {
      // Asked again at each move, not only when the storage opens, so walking away from the keeper
      // ends it.
      if (IsServed(realm, client, net::TalkOption::Storage)) return void(Do(realm, client, wish));
      client.Send(net::ItemMoved{{.Result = net::Result::Refused(rules::NotHere)}});
    });
  for (const MoveKind kind :
       {MoveKind::InGuildStorage, MoveKind::GuildDeposit, MoveKind::GuildWithdraw,
        MoveKind::GuildTakeGold, MoveKind::GuildStoreGold})
    moves.On(kind, [&realm](Client& client, const ItemMove& wish) {
      // The guild's storage is among his bags only inside this call, so planning and applying both
      // have to happen in there.
      realm.Use<Storages>().WithGuilds(client, [&] { Do(realm, client, wish); });
    });
  // Do sends only what changes in the sets, so whoever joins needs those that are whole already.
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    for (const auto& set : rules::WholeSets(client.Character->State, realm.Tables.Data()))
      client.Send(set);
  }));
  realm.On<net::SaveQuickSlots>([](Client& client, const net::SaveQuickSlots& bar) {
    client.Character->State.QuickSlots = bar.Slots;
  });
}

}  // namespace realm
