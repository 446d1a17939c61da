/*
 * Takes a trip through selling, storing, mending and buying, each step made of visits to one
 * person after another. After SetOut, repeated calls of Go run the errand, judge how it ended and
 * begin the visit that NextVisit finds. Once there, the visit's deed sends one request at a time,
 * and the session's answers reach the errand through HearAnswer. served_ and shunned_ last for one
 * step, while lacks_ is kept from trip to trip.
 */
#include "automation/town/town_trip.h"

#include <algorithm>

#include "automation/hunt/hunt_settings.h"
#include "features/items/bag_transfers.h"
#include "features/npc/repairs.h"
#include "features/npc/shop.h"
#include "features/npc/storage.h"
#include "features/own/own_character.h"
#include "gamedata/tables/shop_table.h"
#include "net/records/bag_rules.h"
#include "net/records/merchants.h"
#include "net/session/game_session.h"
#include "rules/trade.h"

namespace automation {

using net::InventoryItem;
using net::TalkOption;
using Chore = Household::Chore;
using Deed = Errand::Deed;

namespace {

constexpr int MostFailures = 3, MostTimes = 3;
constexpr double TriesAgain = 5;  // seconds

}  // namespace

TownTrip::TownTrip(const TownServices& services)
    : services_(services),
      home_(services),
      errand_({services.Kit, services.Talk, services.Menu, services.Walker}) {}

void TownTrip::OnSession(net::GameSession& session) {
  // The old subscriptions go first, so that an answer isn't heard twice.
  heard_.clear();
  heard_.push_back(
      session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { Hear(moved); }));
  const auto answers = [this](const auto&) { errand_.HearAnswer(); };
  heard_.push_back(session.On<net::StoreRefused>(answers));
  heard_.push_back(session.On<net::RequestRefused>(answers));
  heard_.push_back(session.On<net::Repaired>(answers));
}

// What else comes or goes meanwhile is no answer.
void TownTrip::Hear(const net::ItemMoveRecord& moved) {
  using enum net::MoveKind;
  const bool bought = step_ == Step::Buy && moved.Kind == Buy;
  const bool left = (moved.Kind == Sell || moved.Kind == Deposit || moved.Kind == PetToBag) &&
                    moved.Source == asked_.Slot;
  // A move that failed counts whatever its kind. One that worked counts only as a purchase in the
  // Buy step, or if it took something from the slot last asked for.
  if (!moved.Result.Done() || bought || left) errand_.HearAnswer();
}

void TownTrip::OnWorld(const world::Surroundings& around) {
  home_.OnWorld(around);
  errand_.OnWorld(around);
}

void TownTrip::OnLeaveWorld() {
  home_.OnLeaveWorld();
  errand_.OnLeaveWorld();
}

void TownTrip::SetOut() {
  errand_.End();
  // Kept as it was at setting out: it later decides whether he may go on to another town for
  // something.
  needs_ = home_.FindNeeds();
  home_.Save();
  waitsUntil_ = 0;
  BeginStep(Step::Sell);
}

// Whoever bought from him in one step may be visited again in a later one to sell, so the lists of
// people start empty.
void TownTrip::BeginStep(Step step) {
  step_ = step;
  failures_ = 0;
  shunned_.clear();
  served_.clear();
}

TownTrip::State TownTrip::Go(double now) {
  now_ = now;
  const Errand::State came = errand_.Step(now);
  if (came == Errand::State::Runs) return State::Runs;
  if (!Judge(came)) return State::Failed;
  if (now < waitsUntil_) return State::Runs;
  auto visit = NextVisit();
  // Steps with nothing to do are passed in the same call: if only a mend is due, he goes from Sell
  // straight to Repair. Buy is the last step, so finding no visit there ends the trip.
  for (; !visit && step_ != Step::Buy; visit = NextVisit())
    BeginStep(static_cast<Step>(static_cast<int>(step_) + 1));
  if (!visit) {
    home_.Settle();
    return State::Done;
  }
  // Tries are counted anew for each visit.
  asked_ = {};
  errand_.Begin(std::move(*visit), now);
  return State::Runs;
}

bool TownTrip::Judge(Errand::State came) {
  using enum Errand::State;
  const Errand::Visit& visit = errand_.Last();
  if (came == Done) served_.insert(visit.Whom);
  if (came == NotOffered) lacks_.emplace(visit.Whom, visit.Option);
  if (came != NoWay && came != Silent && came != Refused) return true;
  why_ = came == NoWay ? "WALK_NO_WAY" : came == Silent ? "TOWN_SILENT" : "TOWN_REFUSED";
  shunned_.insert(visit.Whom);
  waitsUntil_ = now_ + TriesAgain;
  // The first two failures in a step let him go on after five seconds, the third ends the trip. A
  // visit that went well in between doesn't reset the count.
  return ++failures_ < MostFailures;
}

// ---- Whom he goes to

// `far`: it is what he came for, so that he goes to another town when nobody here does it.
std::uint32_t TownTrip::Whom(std::vector<std::uint32_t> TownPeople::*who, TalkOption option,
                             bool far) {
  for (const TownPeople* town : home_.Towns()) {
    std::uint32_t found = 0;
    for (const std::uint32_t one : town->*who) {
      // One who has served him in this step ends the search: his deed ran until nothing was left
      // to ask for, so another of his trade isn't needed.
      if (served_.contains(one)) return 0;
      if (lacks_.contains({one, option})) continue;
      if (!shunned_.contains(one)) return one;
      // Somebody who failed before is only a fallback, tried again when no one else in this town
      // is left.
      if (found == 0) found = one;
    }
    if (found != 0 || !far) return found;
  }
  return 0;
}

std::uint32_t TownTrip::NextSeller() {
  bool here = true;
  for (const TownPeople* town : home_.Towns()) {
    const auto& plan = home_.PlanPurchases(*town);
    for (const SupplyPurchase& purchase : plan)
      if (!served_.contains(purchase.Offer->Npc) &&
          !lacks_.contains({purchase.Offer->Npc, TalkOption::Shop}))
        return purchase.Offer->Npc;
    // In the first town the exchange yields true, so the other two conditions decide whether he
    // looks further; in the second it yields false and the loop ends. At most two towns are
    // planned for.
    if (!std::exchange(here, false) || !needs_.Supplies || !home_.AreSuppliesLow()) break;
  }
  return 0;
}

std::optional<Errand::Visit> TownTrip::NextVisit() {
  if (!services_.Own.OwnCharacter()) return std::nullopt;
  const auto shopIsOpen = [this] { return services_.Shop.IsOpen(); };
  Errand::Visit visit;
  switch (step_) {
    case Step::Sell:
      visit = {0, TalkOption::Shop, shopIsOpen, [this] { return Sell(); }};
      if (home_.FindToSell() || home_.FindToUnload(Chore::Sell))
        visit.Whom = Whom(&TownPeople::Merchants, visit.Option, needs_.Room);
      break;
    case Step::Store:
      visit = {0, TalkOption::Storage, [this] { return services_.Storage.IsOpen(); },
               [this] { return Store(); }};
      if (home_.FindToStore() || home_.FindToUnload(Chore::Store))
        visit.Whom = Whom(&TownPeople::Keepers, visit.Option, needs_.Room);
      break;
    case Step::Repair:
      visit = {0, TalkOption::CloseWithStore, {}, [this] { return Mend(); }};
      if (services_.Settings.Town().Repairs && home_.FindToMend())
        visit.Whom = Whom(&TownPeople::Smiths, visit.Option, needs_.Mending);
      break;
    case Step::Buy:
      visit = {NextSeller(), TalkOption::Shop, shopIsOpen, [this] { return Buy(); }};
      break;
  }
  // A Whom of 0 means that nobody is to be visited in this step.
  return visit.Whom != 0 ? std::optional(std::move(visit)) : std::nullopt;
}

// ---- What he does there, one thing after the other

bool TownTrip::MayAsk(Chore chore, const InventoryItem& item, std::uint64_t as) {
  // The value in As is one that success would change, such as the count, the durability or the
  // number already in the bag. If it differs, something has moved and the tries start again.
  const bool again = asked_.Item == item.RefId && asked_.Slot == item.Slot && asked_.As == as;
  asked_ = {item.RefId, item.Slot, as, again ? asked_.Times + 1 : 0};
  // The same request passes with Times at 0, 1 and 2. The fourth time it is 3, and the thing is
  // given up for this chore.
  if (asked_.Times < MostTimes) return true;
  home_.GiveUp(chore, item.RefId);
  return false;
}

bool TownTrip::Unload(Chore chore) {
  const auto carried = home_.FindToUnload(chore);
  if (!carried) return false;
  // Looks for the next thing after one was given up. This ends only because Household is expected
  // not to offer that one again; Sell, Store, Mend and Buy rely on the same.
  if (!MayAsk(chore, carried->Item, carried->Bag.Owner)) return Unload(chore);
  services_.Transfers.Carry(carried->Item, carried->Bag, {});
  return true;
}

Deed TownTrip::Sell() {
  const InventoryItem* item = home_.FindToSell();
  if (!item) return Unload(Chore::Sell) ? Deed::Asked : Deed::Done;
  if (!MayAsk(Chore::Sell, *item, item->Count)) return Sell();
  // A thing whose count is 0 is sold as one piece.
  services_.Shop.SellItem(*item, std::max<int>(1, item->Count));
  return Deed::Asked;
}

Deed TownTrip::Store() {
  const InventoryItem* item = home_.FindToStore();
  if (!item) return Unload(Chore::Store) ? Deed::Asked : Deed::Done;
  if (!MayAsk(Chore::Store, *item, item->Count)) return Store();
  services_.Storage.DepositToStorage(*item, home_.SlotInStorage(*item));
  return Deed::Asked;
}

Deed TownTrip::Mend() {
  const InventoryItem* item = home_.FindToMend();
  if (!item) return Deed::Done;
  if (!MayAsk(Chore::Mend, *item, item->Durability)) return Mend();
  services_.Mends.RequestRepair(*item);
  return Deed::Asked;
}

// At the price that he takes now, which may have changed since he set out.
Deed TownTrip::Buy() {
  const std::uint32_t npc = errand_.Last().Whom;
  for (const TownPeople* town : home_.Towns())
    for (const SupplyPurchase& purchase : home_.PlanPurchases(*town)) {
      const ShopOffer& offer = *purchase.Offer;
      const gamedata::ShopGood* good =
          offer.Npc == npc ? services_.Shop.FindGood(offer.Tab, offer.Slot) : nullptr;
      // The open shop must still have the planned item in that tab and slot; otherwise the
      // purchase is passed over.
      if (!good || good->RefId != offer.Item) continue;
      const std::int64_t price = rules::PriceOf(*good, services_.Shop.ShopTaxRate());
      // With 1000 gold to spare and a price of 300, a planned 5 become 3. A price of 0 must not be
      // divided by, so the planned count stands.
      const std::int64_t count = price > 0
                                     ? std::min<std::int64_t>(purchase.Count, home_.Spare() / price)
                                     : purchase.Count;
      if (count <= 0) continue;
      InventoryItem wish;
      wish.RefId = offer.Item;
      // When a purchase arrives this number grows, so buying the next stack of the same item isn't
      // taken for a repeated try.
      const int has = net::CountBagItems(*services_.Own.OwnCharacter(), offer.Item);
      if (!MayAsk(Chore::Buy, wish, static_cast<std::uint64_t>(has))) return Buy();
      services_.Shop.BuyFromShop(offer.Tab, offer.Slot, *good, price, count);
      return Deed::Asked;
    }
  return Deed::Done;
}

}  // namespace automation
