#include "automation/town/household.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "features/items/weapon_sets.h"
#include "features/own/own_character.h"
#include "features/targets/own_side.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/region_rows.h"
#include "net/records/bag_rules.h"
#include "rules/laid_out.h"
#include "rules/skill_use.h"
#include "rules/tables.h"
#include "rules/trade.h"
#include "rules/trade_goods.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace automation {

using gamedata::ObjectRow;
using net::InventoryItem;

namespace {

constexpr int FewDraughts = 10, FewArrows = 50, NearlyBroken = 3;
constexpr int LeastSlots = 3, LeastSupplies = 20;     // for which a trip is worth the way
constexpr double GivesUpFor = 3600, RestsFor = 1800;  // seconds

int FewOf(Supply kind) {
  return kind == Supply::Ammunition ? FewArrows : FewDraughts;
}

}  // namespace

const net::OwnCharacterState* Household::Own() const {
  return services_.Own.OwnCharacter();
}

Belongings Household::Mine(const net::OwnCharacterState& own) const {
  return Belongings({own, services_.Tables, services_.Settings.Town(), services_.Settings.Macro(),
                     services_.Sets.Sets()});
}

void Household::Forget() {
  held_ = {};
  gaveUp_.clear();
  reserve_ = 0;
  restsUntil_ = 0;
}

void Household::GiveUp(Chore chore, std::uint32_t item) {
  gaveUp_[{chore, item}] = services_.Engine.Time().RealTime() + GivesUpFor;
}

bool Household::GaveUp(Chore chore, std::uint32_t item) const {
  const auto found = gaveUp_.find({chore, item});
  return found != gaveUp_.end() && services_.Engine.Time().RealTime() < found->second;
}

// ---- Towns

void Household::ReadTowns() {
  if (generation_ == services_.Data.Generation() && !towns_.empty()) return;
  generation_ = services_.Data.Generation();
  towns_ = ListTownPeople(services_.Data.Data());
}

std::vector<const TownPeople*> Household::Towns() {
  ReadTowns();
  std::vector<const TownPeople*> towns;
  for (const TownPeople& people : towns_) towns.push_back(&people);
  if (!around_.World || !around_.Player) return towns;
  const engine::Vec2 here = around_.World->GameCoordinates(around_.Player->Position);
  std::ranges::sort(
      towns, {}, [here](const TownPeople* people) { return glm::distance(people->Town.At, here); });
  return towns;
}

int Household::TaxOf(std::uint32_t npc) const {
  const ObjectRow* row = services_.Tables.Data().ObjectById(npc);
  const auto* fortress = row ? rules::FortressOver(services_.Tables, row->CodeName) : nullptr;
  return fortress ? rules::TaxFor(fortress->Tax, services_.Side.HoldsFortress(fortress->Id)) : 0;
}

// ---- Needs

void Household::RememberSupplies(const net::OwnCharacterState& own) {
  std::array<int, Supplies> most{};
  for (const InventoryItem& item : own.Inventory) {
    const ObjectRow* row = services_.Data.Data().ObjectById(item.RefId);
    if (item.Slot < net::FirstBagSlot || !row) continue;
    for (std::size_t kind = 1; kind < Supplies; ++kind)
      if (IsOf(static_cast<Supply>(kind), *row) && item.Count > most[kind]) {
        most[kind] = item.Count;
        held_[kind] = item.RefId;
      }
  }
}

bool Household::IsLow(Supply kind) const {
  const auto& wishes = services_.Settings.Town().Buys;
  if (kind == Supply::Ammunition &&
      !rules::Shoots(rules::WornWeaponKind(*Own(), services_.Data.Data())))
    return false;
  return std::ranges::any_of(wishes, [&](const TownLoopSettings::Purchase& wish) {
    // Who wants only a few doesn't go for the next one already.
    const int few = std::min(FewOf(kind), (wish.Count + 1) / 2);
    return wish.Kind == static_cast<int>(kind) &&
           CountOf(*Own(), services_.Data.Data(), kind) < few;
  });
}

int Household::Missing(Supply kind) const {
  int wished = 0;
  for (const TownLoopSettings::Purchase& wish : services_.Settings.Town().Buys)
    if (wish.Kind == static_cast<int>(kind)) wished += wish.Count;
  return std::max(1, wished - CountOf(*Own(), services_.Data.Data(), kind));
}

bool Household::AreSuppliesLow() const {
  return IsLow(Supply::Health) || IsLow(Supply::Mana) || IsLow(Supply::Ammunition);
}

int Household::CanLeave() const {
  const net::OwnCharacterState& own = *Own();
  const Belongings mine = Mine(own);
  const auto* stored = net::FindItems(own, {net::BagKind::Storage});
  const net::SlotRange slots = net::SlotsOf(own, {net::BagKind::Storage});
  // Nobody knows how full it is before he has been there.
  int room = stored && slots.End > 0 ? slots.End - static_cast<int>(stored->size()) : own.BagSize;
  int count = 0;
  for (const InventoryItem& item : own.Inventory) {
    if (mine.MayBeSold(item) && !GaveUp(Chore::Sell, item.RefId))
      ++count;
    else if (room > 0 && mine.MayBeStored(item) && !GaveUp(Chore::Store, item.RefId)) {
      ++count;
      --room;
    }
  }
  return count;
}

std::int64_t Household::CanEarn() const {
  const Belongings mine = Mine(*Own());
  std::int64_t gold = 0;
  for (const InventoryItem& item : Own()->Inventory)
    if (mine.MayBeSold(item) && !GaveUp(Chore::Sell, item.RefId))
      gold += rules::SellPriceOf(*services_.Data.Data().ObjectById(item.RefId)) *
              std::max<int>(1, item.Count);
  return gold;
}

Household::Needs Household::FindNeeds() {
  const net::OwnCharacterState* own = Own();
  if (!own || !around_.World) return {};
  const TownLoopSettings& town = services_.Settings.Town();
  RememberSupplies(*own);
  Needs needs;
  const int free = net::CountFreeBagSlots(*own);
  needs.Room = town.WhenFull && free <= town.FreeSlots && CanLeave() >= std::max(LeastSlots, free);
  // What he has found pays for what he needs: so an empty purse doesn't keep him in the field.
  const auto canMend = [&](std::int64_t earns) {
    return town.Repairs && std::ranges::any_of(own->Inventory, [&](const InventoryItem& item) {
             return item.Durability < NearlyBroken && CostToMend(item, earns) > 0;
           });
  };
  constexpr std::int64_t Fortune = 1'000'000'000'000;
  const bool worn = canMend(Fortune), low = town.WhenPotionsAreLow && AreSuppliesLow();
  const std::int64_t earns = worn || low ? CanEarn() : 0;
  needs.Mending = worn && canMend(earns);
  if (low)
    for (const TownPeople* people : Towns()) {
      std::array<int, Supplies> bought{};
      for (const SupplyPurchase& purchase : PlanPurchases(*people, earns))
        bought[static_cast<std::size_t>(purchase.Kind)] += purchase.Count;
      for (const Supply kind : {Supply::Health, Supply::Mana, Supply::Ammunition})
        needs.Supplies |= IsLow(kind) && bought[static_cast<std::size_t>(kind)] >=
                                             std::min(LeastSupplies, Missing(kind));
    }
  if (services_.Engine.Time().RealTime() < restsUntil_) {
    needs.Room &= !tried_.Room;
    needs.Supplies &= !tried_.Supplies;
    needs.Mending &= !tried_.Mending;
  }
  return needs;
}

void Household::Settle() {
  reserve_ = 0;
  restsUntil_ = 0;
  tried_ = FindNeeds();
  restsUntil_ = services_.Engine.Time().RealTime() + RestsFor;
}

// ---- Chores

void Household::Save() {
  constexpr std::uint64_t Part = 10;
  reserve_ = Own() ? static_cast<std::int64_t>(Own()->Gold / Part) : 0;
}

std::int64_t Household::Spare() const {
  return std::max<std::int64_t>(0, static_cast<std::int64_t>(rules::FreeGold(*Own())) - reserve_);
}

const InventoryItem* Household::FindToSell() const {
  const Belongings mine = Mine(*Own());
  for (const InventoryItem& item : Own()->Inventory)
    if (mine.MayBeSold(item) && !GaveUp(Chore::Sell, item.RefId)) return &item;
  return nullptr;
}

std::optional<Household::Carried> Household::FindToUnload(Chore chore) const {
  if (!net::FirstFreeSlot(*Own())) return std::nullopt;
  const Belongings mine = Mine(*Own());
  for (const auto& [id, bag] : Own()->Bags) {
    if (id.Kind != net::BagKind::Pet) continue;
    for (const InventoryItem& item : bag.Items) {
      const ObjectRow* row = services_.Data.Data().ObjectById(item.RefId);
      const bool goes = chore == Chore::Sell ? mine.IsForSale(item) : mine.IsForStorage(item);
      const bool fits = chore == Chore::Sell || HasPlaceInStorage(item);
      if (row && goes && fits && !rules::IsTradeGood(*row) && !GaveUp(chore, item.RefId))
        return Carried{id, item};
    }
  }
  return std::nullopt;
}

int Household::SlotInStorage(const InventoryItem& item) const {
  const net::OwnCharacterState& own = *Own();
  const net::BagId storage{net::BagKind::Storage};
  const auto* stored = net::FindItems(own, storage);
  const ObjectRow* row = services_.Data.Data().ObjectById(item.RefId);
  if (!stored || !row || !row->AsItem()) return -1;
  for (const InventoryItem& other : *stored)
    if (net::Joins(item, other) && other.Count + item.Count <= row->AsItem()->MaxStack)
      return other.Slot;
  const net::SlotRange slots = net::SlotsOf(own, storage);
  for (int slot = slots.First; slot < slots.End; ++slot)
    if (!net::ItemIn(*stored, slot)) return slot;
  return -1;
}

bool Household::HasPlaceInStorage(const InventoryItem& item) const {
  const bool known = net::FindItems(*Own(), {net::BagKind::Storage}) != nullptr;
  return !known || SlotInStorage(item) >= 0;
}

const InventoryItem* Household::FindToStore() const {
  const Belongings mine = Mine(*Own());
  for (const InventoryItem& item : Own()->Inventory)
    if (mine.MayBeStored(item) && !GaveUp(Chore::Store, item.RefId) && HasPlaceInStorage(item))
      return &item;
  return nullptr;
}

// For his weapon he gives his last coin.
std::int64_t Household::CostToMend(const InventoryItem& item, std::int64_t earns) const {
  const ObjectRow* row = services_.Data.Data().ObjectById(item.RefId);
  if (!row || item.Slot >= net::FirstBagSlot || GaveUp(Chore::Mend, item.RefId)) return 0;
  const std::int64_t cost = rules::RepairCost(*row, item);
  const auto gold = static_cast<std::int64_t>(rules::FreeGold(*Own()));
  return cost <= (item.Slot == net::WeaponSlot ? gold : Spare()) + earns ? cost : 0;
}

const InventoryItem* Household::FindToMend() const {
  const InventoryItem* found = nullptr;
  for (const InventoryItem& item : Own()->Inventory)
    if (CostToMend(item) > 0 && (!found || item.Slot == net::WeaponSlot)) found = &item;
  return found;
}

const std::vector<SupplyPurchase>& Household::PlanPurchases(const TownPeople& town,
                                                            std::int64_t earns) {
  offers_ = town.Offers;
  std::erase_if(offers_, [this](const ShopOffer& offer) { return GaveUp(Chore::Buy, offer.Item); });
  for (ShopOffer& offer : offers_) offer.Price = rules::WithTax(offer.Price, TaxOf(offer.Npc));
  plan_ = ShoppingTrip{.Own = *Own(),
                       .Data = services_.Data.Data(),
                       .Wishes = services_.Settings.Town().Buys,
                       .Offers = offers_,
                       .Gold = Spare() + earns,
                       .Held = held_}
              .Plan();
  return plan_;
}

}  // namespace automation
