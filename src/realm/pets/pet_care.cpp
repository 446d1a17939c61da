/*
 * Keeps lent pets' time and fighters' hunger, and carries out the item uses that call, heal, feed
 * or prolong pets. Once a second PassTime goes through each player's inventory and then his pets.
 * An item use has two halves: Before returns 0 or the code of a refusal, and On does the work,
 * relying on what Before has found. The time left is kept in the scroll, hunger and health in the
 * servant's record, and changes to the record are written back to the scroll.
 */
#include <algorithm>

#include "net/records/bag_rules.h"
#include "realm/life/health.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/item_uses.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"

// What becomes of pets as time goes by: they get hungry, and some are lent for a while. And what
// their master does for them with things of his bag.
namespace realm {
namespace {

using net::InventoryItem;
using rules::PetAid;
using rules::PetKind;

// Holds no state of its own beside the realm: everything it changes lies in the inventory or in
// the servants. Its constructor starts the clock and the subscriptions, which refer to this
// object, so it has to live as long as they do.
class PetCare {
 public:
  explicit PetCare(Realm& realm) : realm_(realm) {
    realm.Clock.Every(std::chrono::seconds(1), [this] {
      for (const Entity* player : realm_.Entities.Players()) PassTime(*player->Player);
      return true;
    });
    // Brings the remaining time up to date when a client is described. Whether the time has just
    // begun doesn't matter here, as no ItemChanged is sent.
    realm.Keep(realm.Describing.Subscribe([this](Client& client) {
      for (InventoryItem& item : client.Character->State.Inventory) CountDown(item);
    }));
    realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) {
      Client* master = nullptr;
      // Anybody may have died. For one who is no servant this is null; otherwise it fills in the
      // master as well.
      Servant* servant = realm_.Use<Servants>().ServantOf(*one, master);
      if (!servant) return;
      realm_.Use<Servants>().TellHealth(*master, *servant);
      Servants::TellScroll(*master, *servant);
    }));
  }

  // Collects the records of the pets that are out and lets the rules decide. The slot must hold a
  // scroll and the row must call somebody, for both are dereferenced.
  std::uint16_t RefusalOfCall(Client& client, const UsedItem& used) {
    const rules::Tables& tables = realm_.Tables;
    std::vector<net::PetRecord> out;
    for (const Servant& servant : Servants::Of(client)) out.push_back(servant.Pet);
    const InventoryItem* scroll = net::ItemIn(client.Character->State.Inventory, used.Wish.Slot);
    return rules::RefusalOfCall(*scroll, *rules::WhomItCalls(used.Row, tables), out, tables,
                                realm_.Date());
  }

  // The pet must be there, which the check in Before has made certain. The record is changed
  // first, then the body is brought in line with it, and at last the client and the scroll hear of
  // it.
  void Help(Client& client, const UsedItem& used) {
    auto& servants = realm_.Use<Servants>();
    Servant& servant = *Servants::Find(client, used.Wish.TargetId);
    // Hunger is brought up to this moment first, so that the aid is added to what is really left.
    servants.Settle(servant);
    rules::Help(servant.Pet, used.Row);
    servants.Feed(servant, servant.Pet.Hunger);
    if (Entity* body = servants.BodyOf(servant)) {
      auto& health = realm_.Use<Health>();
      // A dead body is raised before it gets its health, so that the record's value is the one
      // that stands in the end.
      if (!body->Alive()) health.Raise(*body);
      body->SetHp(servant.Pet.Hp);
      health.Tell(*body);
    }
    servants.TellHealth(client, servant);
    Servants::TellScroll(client, servant);
  }

  // Of the pet that is meant, else of one that has gone home already; null: of none.
  InventoryItem* WhatGetsTime(Client& client, std::uint32_t pet) {
    if (const Servant* servant = Servants::Find(client, pet))
      return Servants::ScrollOf(*client.Character, *servant);
    auto& items = client.Character->State.Inventory;
    // An EndTime of 0 means that the time hasn't begun, so such a scroll doesn't count as run out.
    const auto over = std::ranges::find_if(items, [this](const InventoryItem& item) {
      return item.Class == net::ItemClass::Pet && item.EndTime != 0 &&
             item.EndTime <= realm_.Date();
    });
    return over == items.end() ? nullptr : &*over;
  }

  void Prolong(Client& client, InventoryItem& scroll, std::int64_t seconds) {
    // Time that still runs is added to; time that is over starts again from now. At date 1'000,
    // 300 more seconds turn an end of 1'600 into 1'900, and an end of 400 into 1'300.
    scroll.EndTime = std::max(scroll.EndTime, realm_.Date()) + seconds;
    CountDown(scroll);
    client.Send(net::ItemChanged{scroll});
  }
  void EndIn(Client& client, InventoryItem& scroll, std::int64_t seconds) {
    // With the old end gone, Prolong counts from now, so exactly `seconds` are left, even if there
    // were more before.
    scroll.EndTime = 0;
    Prolong(client, scroll, seconds);
  }

 private:
  // True: its time has begun just now.
  bool CountDown(InventoryItem& item) const {
    // Pets with RentKind 0 aren't lent and have no time to lose.
    if (item.Class != net::ItemClass::Pet || item.RentKind == 0) return false;
    const bool begins = item.EndTime == 0;
    // The first count fixes the end. From then on EndTime decides, and RemainingSeconds is only
    // derived from it.
    if (begins) item.EndTime = realm_.Date() + item.RemainingSeconds;
    // The difference is cut off at 0 while it is still signed; as an unsigned number a time long
    // over would look enormous.
    item.RemainingSeconds =
        static_cast<std::uint32_t>(std::max<std::int64_t>(0, item.EndTime - realm_.Date()));
    // 4'000'000 seconds make 4'000'000'000 milliseconds, just under the 4'294'967'295 that 32 bits
    // hold. A longer lease shows as about 46 days until less than that is left.
    constexpr std::uint32_t Most = 4'000'000;  // in milliseconds it has to fit in there
    constexpr std::uint8_t Bag = 5, OfPet = 1;
    item.Services = {{Bag, OfPet, std::min(item.RemainingSeconds, Most) * 1'000}};
    return begins;
  }

  void PassTime(Client& client) {
    // Pets to be sent home are noted first and put away after the loop, so that nothing PutAway
    // does to the scrolls disturbs it.
    std::vector<std::uint32_t> over;
    for (InventoryItem& item : client.Character->State.Inventory) {
      // The client gets the item in the second its time begins, not in every second after.
      if (CountDown(item)) client.Send(net::ItemChanged{item});
      if (rules::IsOut(item) && item.RentKind != 0 && item.RemainingSeconds == 0)
        over.push_back(item.LinkedPetId);
    }
    for (const std::uint32_t pet : over) {
      realm_.Use<Servants>().PutAway(client, pet);
      client.Send(net::PetSummonMessage{rules::PetWentHome});
    }
    for (Servant& servant : Servants::Of(client)) GetHungry(client, servant);
  }

  // He is told now and then; what it loses in between he counts by himself.
  void GetHungry(Client& client, Servant& servant) {
    if (servant.Kind != PetKind::Fighter) return;
    constexpr int Step = 100;
    realm_.Use<Servants>().Settle(servant);
    // Told once 100 or more are lost: after 3'000 was told, 2'901 stays quiet and 2'900 is sent.
    if (servant.ToldHunger - servant.Pet.Hunger >= Step)
      realm_.Use<Servants>().TellHealth(client, servant);
    const bool hungry = servant.Pet.Hunger < rules::HungryBelow;
    // The exchange stands first so that Warned is always brought up to date. The warning thus
    // comes once when hunger falls below the mark, and again only if the pet was fed above it in
    // between.
    if (std::exchange(servant.Warned, hungry) || !hungry) return;
    net::PetUpdated told;
    told.PetId = servant.Id();
    told.Kind = net::PetUpdated::Change::Warning;
    told.Warning = 1;
    client.Send(told);
  }

  Realm& realm_;
};

// The first one of that kind that is out; null: none.
Servant* FirstOf(Client& client, PetKind kind) {
  auto& all = Servants::Of(client);
  const auto found = std::ranges::find(all, kind, &Servant::Kind);
  return found == all.end() ? nullptr : &*found;
}

}  // namespace

void AddPetCare(Realm& realm) {
  auto& care = realm.Use<PetCare>();
  auto& uses = realm.Use<ItemUses>();
  uses.Before(ItemUses::CallsPet, [&care](Client& client, const UsedItem& used) {
    return care.RefusalOfCall(client, used);
  });
  uses.On(ItemUses::CallsPet, [&realm](Client& client, const UsedItem& used) {
    const gamedata::ObjectRow* whom = rules::WhomItCalls(used.Row, realm.Tables);
    InventoryItem* scroll = net::ItemIn(client.Character->State.Inventory, used.Wish.Slot);
    // Hired ones have no scroll to keep them, so Call gets null for them.
    const bool hired = rules::IsHired(rules::PetKindOf(*whom));
    realm.Use<Servants>().Call(client, *whom, hired ? nullptr : scroll);
  });

  constexpr int Draughts = 1, OfTheMall = 13;
  // The three kinds share their handlers; the item's row tells which aid it gives.
  for (const int kind : {4, 5, 9}) {
    uses.Before({Draughts, kind}, [&realm](Client& client, const UsedItem& used) {
      Servant* servant = Servants::Find(client, used.Wish.TargetId);
      // Settled before the question, for a pet that was full when last reckoned may need food by
      // now.
      if (servant) realm.Use<Servants>().Settle(*servant);
      const bool helps =
          servant && rules::Helps(rules::PetAidOf(used.Row), servant->Pet, realm.Tables);
      return helps ? std::uint16_t{0} : rules::NoPetNeedsIt;
    });
    uses.On({Draughts, kind},
            [&care](Client& client, const UsedItem& used) { care.Help(client, used); });
  }
  constexpr std::pair<int, int> Leash{OfTheMall, 8};
  uses.Before(Leash, [&care](Client& client, const UsedItem& used) {
    const InventoryItem* scroll = care.WhatGetsTime(client, used.Wish.TargetId);
    // Only a lent pet can be given time. A scroll that isn't lent is refused with the same code as
    // none at all.
    return scroll && scroll->RentKind != 0 ? std::uint16_t{0} : rules::NoPetNeedsIt;
  });
  uses.On(Leash, [&care](Client& client, const UsedItem& used) {
    // The same search as in Before, run again, so it must still find a scroll.
    care.Prolong(client, *care.WhatGetsTime(client, used.Wish.TargetId),
                 used.Row.AsItem()->Duration);
  });

  // "!hunger 3010": the pet that fights is that full; "!lease 60": so many seconds are left for the
  // one that gathers.
  realm.OnOrder("hunger", [&realm](Client& client, const Order& order) {
    Servant* servant = FirstOf(client, PetKind::Fighter);
    if (!servant) return;
    realm.Use<Servants>().Feed(*servant,
                               std::min(order.Number<std::uint16_t>(0), rules::FullHunger));
    realm.Use<Servants>().TellHealth(client, *servant);
  });
  realm.OnOrder("lease", [&care](Client& client, const Order& order) {
    const Servant* servant = FirstOf(client, PetKind::Gatherer);
    InventoryItem* scroll = servant ? Servants::ScrollOf(*client.Character, *servant) : nullptr;
    if (scroll && scroll->RentKind != 0) care.EndIn(client, *scroll, order.Number(0));
  });
  // "!pack 3632": its bag is full of such things.
  realm.OnOrder("pack", [&realm](Client& client, const Order& order) {
    const Servant* servant = FirstOf(client, PetKind::Gatherer);
    const auto* row = realm.Tables.Items().Find(order.Number(0));
    if (!servant || !row || !row->AsItem()) return;
    // At least one, even where the row gives a MaxStack of 0.
    const net::InventoryItem stack =
        rules::NewItem(*row, 0, static_cast<std::uint16_t>(std::max(1, row->AsItem()->MaxStack)));
    // Load says no once a stack finds no room, and that ends the loop. Each stack loaded is
    // entered in the ledger, since it came from nowhere.
    while (realm.Use<Servants>().Load(client, *servant, stack))
      realm.Use<Ledger>().Appears(stack, 0);
  });
}

}  // namespace realm
