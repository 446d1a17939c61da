#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <utility>
#include <vector>

#include "automation/town/belongings.h"
#include "automation/town/town_people.h"
#include "automation/town/town_services.h"
#include "net/records/bags.h"
#include "world/player/surroundings.h"

namespace automation {

// What the own character has too much of and what he lacks, and who can do something about it. Part
// of the `TownTrip`.
class Household {
 public:
  explicit Household(const TownServices& services) : services_(services) {}

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }
  void Forget();  // another hunt begins

  // As far as a trip can change it.
  struct Needs {
    bool Room = false, Supplies = false, Mending = false;
    bool Any() const { return Room || Supplies || Mending; }
  };
  Needs FindNeeds();
  // After a trip: what is still low has to wait, however often it is looked at.
  void Settle();
  std::vector<const TownPeople*> Towns();  // the nearest first

  // Gold that stays in the purse from now on.
  void Save();

  // The next thing; null: no more.
  const net::InventoryItem* FindToSell() const;
  const net::InventoryItem* FindToStore() const;
  const net::InventoryItem* FindToMend() const;
  // What a pet carries that goes the same way, once he has taken it over; none: or there is no
  // room.
  struct Carried {
    net::BagId Bag;
    net::InventoryItem Item;
  };
  int SlotInStorage(const net::InventoryItem& item) const;  // -1: it is full
  // Points to the offers of the town that was asked for last.
  const std::vector<SupplyPurchase>& PlanPurchases(const TownPeople& town, std::int64_t earns = 0);
  bool AreSuppliesLow() const;
  std::int64_t Spare() const;  // gold that may be spent

  enum class Chore : std::uint8_t { Sell, Store, Mend, Buy };
  std::optional<Carried> FindToUnload(Chore chore) const;
  // Nobody takes or gives such a thing: it isn't tried again for a while.
  void GiveUp(Chore chore, std::uint32_t item);
  bool GaveUp(Chore chore, std::uint32_t item) const;

 private:
  const net::OwnCharacterState* Own() const;
  Belongings Mine(const net::OwnCharacterState& own) const;
  bool HasPlaceInStorage(const net::InventoryItem& item) const;  // as far as anybody knows
  void ReadTowns();
  void RememberSupplies(const net::OwnCharacterState& own);
  bool IsLow(Supply kind) const;
  int Missing(Supply kind) const;  // of what he wishes to have
  int CanLeave() const;            // slots of the bag that a trip would free
  std::int64_t CanEarn() const;    // by what a trip would sell
  // 0: it can't be, or needn't. `earns`: comes into his purse before.
  std::int64_t CostToMend(const net::InventoryItem& item, std::int64_t earns = 0) const;
  int TaxOf(std::uint32_t npc) const;

  TownServices services_;
  world::Surroundings around_;
  std::uint32_t generation_ = 0;
  std::vector<TownPeople> towns_;
  std::vector<ShopOffer> offers_;
  std::vector<SupplyPurchase> plan_;
  std::array<std::uint32_t, Supplies> held_{};  // what he last had of each kind
  std::int64_t reserve_ = 0;
  Needs tried_;  // in vain, by the last trip
  double restsUntil_ = 0;
  std::map<std::pair<Chore, std::uint32_t>, double> gaveUp_;  // until when
};

}  // namespace automation
