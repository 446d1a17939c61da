#include "net/session/own_belongings.h"

#include <algorithm>
#include <fmt/format.h>

#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/exchange.h"
#include "net/records/growth.h"
#include "net/records/item_use.h"
#include "net/records/merchants.h"
#include "net/records/pets.h"
#include "net/records/storages.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace net {

namespace {

// For all who listen it begins like any other; who counts its time hears of the rest as well.
void AddOwnTimedBuff(GameSession& session, const TimedOwnBuff& buff) {
  const std::uint32_t own = session.OwnCharacter().UniqueId;
  if (own == 0) return;
  BuffBegan begun;
  begun.TargetId = begun.CasterId = own;
  begun.SkillId = buff.SkillId;
  begun.Token = buff.Token;
  begun.Flag = 1;
  session.Raise(begun);
}

template <class... Messages>
void HearExchange(GameSession& session, std::vector<engine::Subscription>& heard) {
  (heard.push_back(session.On<Messages>([&session](const Messages& message) {
    ApplyExchange(session.ChangeOwn({OwnPart::Bag}), message);
  })),
   ...);
}

}  // namespace

OwnBelongings::OwnBelongings(GameSession& session) {
  using enum OwnPart;
  heard_.push_back(session.On<ItemMoved>([&session](const ItemMoved& moved) {
    ApplyMove(session.ChangeOwn({Bag, Storage, PetBags}), moved);
  }));
  HearExchange<ExchangeOpened, PartnerOffer, OwnConfirmed, PartnerConfirmed, OwnApproved,
               ExchangeDone, ExchangeEnded>(session, heard_);
  heard_.push_back(session.On<ItemUsed>([&session](const ItemUsed& used) {
    if (used.Result.Done()) SetCount(session.ChangeOwn({Bag}), used.Slot, used.CountLeft);
  }));
  heard_.push_back(session.On<ItemChanged>([&session](const ItemChanged& changed) {
    if (InventoryItem* item = ItemIn(session.ChangeOwn({Bag}).Inventory, changed.Slot))
      *item = changed;
  }));
  heard_.push_back(session.On<Repaired>(
      [&session](const Repaired& repaired) { ApplyRepaired(session.ChangeOwn({Bag}), repaired); }));
  heard_.push_back(session.On<SoldThings>([&session](const SoldThings& sold) {
    session.ChangeOwn({Storage}).Bags[{BagKind::BuyBack}].Items = ItemsOf(sold);
  }));
  heard_.push_back(session.On<BoughtBack>([&session](const BoughtBack& bought) {
    ApplyBoughtBack(session.ChangeOwn({Bag, Storage}), bought);
  }));
  const auto keepStore = [&session](BagKind kind, const StoreContents& store) {
    if (store.Result.Done())
      session.ChangeOwn({Storage}).Bags[{kind}] = {store.Items, store.Size, store.Gold};
  };
  heard_.push_back(session.On<StorageOpened>(
      [keepStore](const StorageOpened& store) { keepStore(BagKind::Storage, store); }));
  heard_.push_back(session.On<GuildStorageOpened>(
      [keepStore](const GuildStorageOpened& store) { keepStore(BagKind::GuildStorage, store); }));
  heard_.push_back(session.On<PetSummoned>([&session](const PetSummoned& pet) {
    if (pet.HasInventory)
      session.ChangeOwn({PetBags}).Bags[{BagKind::Pet, pet.UniqueId}] = {pet.BagItems, pet.BagSize,
                                                                         0};
  }));
  heard_.push_back(session.On<PetUpdated>([&session](const PetUpdated& pet) {
    if (pet.Kind == PetUpdated::Change::Bag)
      session.ChangeOwn({PetBags}).Bags[{BagKind::Pet, pet.PetId}] = {pet.BagItems, pet.BagSize, 0};
  }));
  heard_.push_back(session.On<PetGone>([&session](const PetGone& pet) {
    session.ChangeOwn({PetBags}).Bags.erase({BagKind::Pet, pet.PetId});
  }));
  // Those who come along to another place are told anew there.
  heard_.push_back(session.On<PlaceChanged>([&session](const PlaceChanged&) {
    EndExchange(session.ChangeOwn({Bag}));
    std::erase_if(session.ChangeOwn({PetBags}).Bags,
                  [](const auto& bag) { return bag.first.Kind == BagKind::Pet; });
  }));
  heard_.push_back(session.On<ExpChanged>([&session](const ExpChanged& change) {
    OwnCharacterState& own = session.ChangeOwn({});
    const std::uint8_t before = own.Level;
    if (session.Tables) ApplyExperience(own, change, *session.Tables);
    if (own.Level != before) session.ChangeOwn({Level});
  }));
  heard_.push_back(session.On<BuffBegan>([&session](const BuffBegan& buff) {
    OwnCharacterState& own = session.ChangeOwn({});
    if (buff.TargetId != own.UniqueId || buff.Token == 0) return;
    std::erase_if(own.Buffs, [&](const OwnBuff& running) { return running.Token == buff.Token; });
    own.Buffs.push_back({buff.SkillId, buff.Token, 0, buff.Flag});
  }));
  heard_.push_back(session.On<TimedOwnBuff>(
      [&session](const TimedOwnBuff& buff) { AddOwnTimedBuff(session, buff); }));
  heard_.push_back(session.On<BuffEnded>([&session](const BuffEnded& ended) {
    std::erase_if(session.ChangeOwn({}).Buffs, [&](const OwnBuff& running) {
      return std::ranges::find(ended.Tokens, running.Token) != ended.Tokens.end();
    });
  }));
  heard_.push_back(session.On<PremiumState>([&session](const PremiumState& ticket) {
    session.Log(fmt::format("item buff 0x3206 type {} sub 1 item {} period {} s, day {}+{} s{}",
                            ticket.Category, ticket.RefId, ticket.SecondsLeft, ticket.DailySeconds,
                            ticket.ExtraSeconds, ticket.Paused ? ", paused" : ""));
  }));
  heard_.push_back(session.On<EntityStateChanged>([&session](const EntityStateChanged& change) {
    OwnCharacterState& own = session.ChangeOwn({});
    if (change.UniqueId == own.UniqueId && change.Kind == EntityStateChanged::Change::Life)
      own.LifeState = change.Value;
  }));
  heard_.push_back(session.On<EntityStatus>([&session](const EntityStatus& status) {
    OwnCharacterState& own = session.ChangeOwn({});
    if (status.UniqueId != own.UniqueId) return;
    if (status.HasHp()) own.Hp = status.Hp;
    if (status.HasMp()) own.Mp = status.Mp;
  }));
}

}  // namespace net
