/*
 * Runs the stalls that players open, from the sign over the keeper to the sale. One map holds the
 * stalls by their keeper's number, another leads from each visitor to the keeper he visits; a
 * visit exists only while its stall does, and much of the code looks up the stall and its keeper
 * without a check because of that. Goods stay in the keeper's bag until sold, and a stall slot
 * only names their bag place, count and price. A purchase goes from Buy through Sell, which makes
 * the checks, to HandOver, which moves things and money. Changes are told to the keeper and his
 * visitors by Tell.
 */
#include "realm/groups/stalls.h"

#include <algorithm>
#include <limits>
#include <set>
#include <utility>

#include "engine/platform/texts.h"
#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/outward_changes.h"
#include "net/records/world.h"
#include "realm/fights/fights.h"
#include "realm/groups/exchanges.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/moves.h"
#include "realm/trade/silk.h"
#include "realm/trade/stall_network.h"
#include "realm/world/movement.h"
#include "rules/bag_moves.h"
#include "rules/capes.h"
#include "rules/laid_out.h"
#include "rules/market.h"
#include "rules/stalls.h"
#include "rules/things.h"

namespace realm {
namespace {

// The gap keeps a visitor at the edge from dropping in and out: at 300 he may stay, but could not
// enter.
constexpr float EntersWithin = 240, LeavesBeyond = 400;
constexpr std::size_t MostVisitors = 100;
// Nothing can be bought for this long after trade opens, so that visitors can see what now lies
// there.
constexpr std::chrono::seconds ToLook{2};

// The looks that the next stall of somebody gets, and which ones he has been told that he has.
struct StallLooks {
  // By the item's id, 0 for the plain sign. The next Open takes it and sets it back to 0.
  std::uint32_t Next = 0;
  std::set<std::uint32_t> Told;
};

// Works for answers that can be made empty and have a Result; only the one who asked hears it.
template <class Answer>
void Refuse(const PracticeCharacter& one, std::uint16_t code) {
  Answer answer;
  answer.Result = net::Result::Refused(code);
  one.Send(answer);
}

bool IsBlank(const std::string& text) {
  return engine::Trim(text).empty();
}

}  // namespace

Stalls::Stalls(Realm& realm) : realm_(realm) {
  constexpr std::chrono::milliseconds BetweenLooks{500};
  // Whoever goes leaves the stall he visits. His own closes here only if his body still has its
  // player; otherwise it stands until he is away without a body.
  realm.Keep(realm.Left.Subscribe([this](Client& client) {
    Leave(*client.Character);
    if (client.Body->Player) Close(*client.Character);
  }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) {
    Leave(one);
    if (!one.Body) Close(one);
  }));
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) {
    // Others than characters die too, and have no stalls.
    if (!one->Character) return;
    Leave(*one->Character);
    Close(*one->Character);
  }));
  realm.Clock.Every(BetweenLooks, [this] {
    Watch();
    return true;
  });
}

// Whoever is in visits_ at this moment hears it, so callers choose their listeners by when they
// change that map: Enter tells before it adds the visitor, Leave after it has taken him out.
template <class Message>
void Stalls::Tell(const PracticeCharacter& keeper, const Message& message,
                  const PracticeCharacter* except) const {
  if (&keeper != except) keeper.Send(message);
  for (const auto& [visitor, owner] : visits_) {
    const PracticeCharacter* one =
        owner == keeper.Number ? realm_.Characters.Find(visitor) : nullptr;
    if (one && one != except) one->Send(message);
  }
}

// Null without a stall. The pointer is good until the stall closes.
const net::StallInfo* Stalls::Of(const PracticeCharacter& keeper) const {
  const auto found = stalls_.find(keeper.Number);
  return found == stalls_.end() ? nullptr : &found->second.Shown;
}

// False if either has no body, which makes Watch send such a visitor out. Only the visitor has to
// be alive.
bool Stalls::IsBeside(const PracticeCharacter& one, const PracticeCharacter& keeper,
                      float distance) const {
  const Time now = realm_.Now();
  return one.Body && keeper.Body && one.Body->Alive() &&
         Distance(one.Body->Walk.PointAt(now), keeper.Body->Walk.PointAt(now)) <= distance;
}

// Refusing a keeper who has a stall already also keeps Open from writing over it.
bool Stalls::MayOpen(const PracticeCharacter& one) const {
  return one.Body && one.Body->Alive() && !Of(one) && one.Body->Shown.RideId == 0 &&
         Fights::TargetOf(*one.Body) == 0 && !realm_.Use<Exchanges>().PartnerOf(one);
}

void Stalls::ShowSign(const PracticeCharacter& keeper, const std::string& title,
                      std::uint32_t decoration) const {
  if (!keeper.Body) return;
  // Kept on the body as well as told, since a new title later takes the decoration from here.
  keeper.Body->Shown.StallTitle = title;
  keeper.Body->Shown.StallDecoration = decoration;
  realm_.Entities.Tell(*keeper.Body, net::StallSign{keeper.Body->Id(), title, decoration});
}

void Stalls::Open(PracticeCharacter& keeper, const std::string& title) {
  const std::uint32_t look = std::exchange(keeper.Kept.Of<StallLooks>().Next, 0);
  if (rules::WearsJobSuit(keeper.State))
    return Refuse<net::StallOpened>(keeper, rules::StallInJobSuit);
  if (!MayOpen(keeper) || IsBlank(title))
    return Refuse<net::StallOpened>(keeper, rules::StallNotNow);
  // Nobody visits and keeps a stall at once: a new keeper leaves the stall he is in, and Enter
  // refuses keepers.
  Leave(keeper);
  auto& movement = realm_.Use<Movement>();
  movement.Rise(*keeper.Body);
  net::StallInfo& stall = stalls_[keeper.Number].Shown;
  stall.Open = stall.Own = true;
  stall.OwnerId = keeper.State.UniqueId;
  stall.Title = title;
  keeper.Send(net::StallOpened{});
  ShowSign(keeper, title, look);
  // His client may have walked on meanwhile: it knows now that he stays, and where.
  movement.Stop(*keeper.Body, keeper.Body->Angle());
}

// Does nothing without a stall, so the events can call it freely. The visits go only after Tell,
// which finds its listeners through them, and Closed is raised last, when no trace of the stall is
// left.
void Stalls::Close(PracticeCharacter& keeper) {
  const auto stall = stalls_.extract(keeper.Number);
  if (stall.empty()) return;
  Tell(keeper, net::StallClosed{});
  std::erase_if(visits_, [&](const auto& visit) { return visit.second == keeper.Number; });
  net::HoldGoods(keeper.State, {});
  ShowSign(keeper, "", 0);
  Closed.Raise(keeper);
}

// Of the goods as they are now: time passes for some.
void Stalls::ShowGoods(PracticeCharacter& keeper, Stall& stall, net::StallChange what) const {
  net::HoldGoods(keeper.State, stall.Shown);
  for (net::StallSlot& slot : stall.Shown.Slots) {
    // Each slot must name a bag place that holds something, as there is no check here. The count
    // is the one laid out, not the whole stack: 25 out of 40 are shown as 25.
    slot.Item = *net::ItemIn(keeper.State.Inventory, slot.BagSlot);
    slot.Item.Count = slot.Count;
  }
  Tell(keeper,
       net::StallUpdated{.Result = {}, .What = what, .Slots = stall.Shown.Slots, .Text = {}});
}

std::uint16_t Stalls::PutIn(PracticeCharacter& keeper, Stall& stall, const net::UpdateStall& wish) {
  auto& slots = stall.Shown.Slots;
  const auto there = std::ranges::find(slots, wish.Slot, &net::StallSlot::Index);
  const bool isNew = wish.What == net::StallChange::Added;
  // Added needs a free place, and a change needs one that is taken; a mismatch either way is
  // refused, as is a place beyond the last.
  if (wish.Slot >= net::StallPlaces || isNew != (there == slots.end())) return rules::StallNotNow;
  // A change keeps the bag place of the goods, whatever the wish says: only count and price can be
  // altered.
  const std::uint8_t from = isNew ? wish.BagSlot : there->BagSlot;
  // This check has to refuse an empty bag place, because the item is read right after it.
  if (isNew && rules::RefusalOfGoods(keeper.State, realm_.Tables, from) != 0)
    return rules::StallNotNow;
  const net::InventoryItem& item = *net::ItemIn(keeper.State.Inventory, from);
  if (rules::MarketGroupOf(realm_.RowOf(item), realm_.Tables) == 0) return rules::StallListsNoSuch;
  // A thing with count 0 is still one thing: 1 can be laid out, 2 cannot.
  const int has = std::max<int>(1, item.Count);
  if (wish.Count == 0 || wish.Count > has) return rules::StallNotNow;
  if (!rules::MayCost(wish.Price, wish.Count)) return rules::StallTooDear;
  net::StallSlot& slot = isNew ? slots.emplace_back() : *there;
  slot.Index = wish.Slot;
  slot.BagSlot = from;
  slot.Count = wish.Count;
  slot.Price = wish.Price;
  // Goods cost either gold or silk, so a gold price drops the silk price; AskSilk does the
  // reverse.
  slot.MallPrice = 0;
  // Every new or changed offer gets a new serial, which tells it from what lay in the same place
  // before.
  stall.Serials[wish.Slot] = ++lastSerial_;
  return 0;
}

std::uint16_t Stalls::Change(PracticeCharacter& keeper, Stall& stall,
                             const net::UpdateStall& wish) {
  using enum net::StallChange;
  const bool isText = wish.What == Title || wish.What == Greeting;
  // While the stall trades, the goods stay as the visitors see them; only the texts may change, or
  // the trade be stopped.
  if (wish.What != Operating && !isText && stall.Shown.Operating) return rules::StallNotNow;
  switch (wish.What) {
    case Goods:
    case Added:
      if (const std::uint16_t code = PutIn(keeper, stall, wish)) return code;
      break;
    case Removed:
      if (std::erase_if(stall.Shown.Slots,
                        [&](const auto& slot) { return slot.Index == wish.Slot; }) == 0)
        return rules::StallNotNow;
      break;
    case Operating:
      // The wait starts only when trade goes from off to on. Opened at second 10, it sells from
      // second 12; asking for it again at 11 changes nothing.
      if (wish.Operating && !std::exchange(stall.Shown.Operating, true))
        stall.TradesFrom = realm_.Now() + ToLook;
      stall.Shown.Operating = wish.Operating;
      // Asks the network only if the stall trades and wants it. If the network refuses, the stall
      // trades without it, and the message says so.
      stall.Shown.InNetwork =
          wish.Operating && wish.Network == 1 && realm_.Use<StallNetwork>().Register(keeper);
      Tell(keeper,
           net::StallUpdated{.Result = {},
                             .Slots = {},
                             .Operating = wish.Operating,
                             .Network = stall.Shown.InNetwork ? std::uint16_t{1} : std::uint16_t{0},
                             .Text = {}});
      return 0;
    case Title:
      if (IsBlank(wish.Text)) return rules::StallNotNow;
      stall.Shown.Title = wish.Text;
      // The decoration is passed on as it is, or a new title would lose it.
      ShowSign(keeper, wish.Text, keeper.Body->Shown.StallDecoration);
      break;
    case Greeting:
      stall.Shown.Greeting = wish.Text;
  }
  // A text goes out alone; a change of goods sends the whole list, read afresh from the bag.
  if (isText)
    Tell(keeper,
         net::StallUpdated{.Result = {}, .What = wish.What, .Slots = {}, .Text = wish.Text});
  else
    ShowGoods(keeper, stall, wish.What);
  return 0;
}

void Stalls::Update(PracticeCharacter& keeper, const net::UpdateStall& wish) {
  const auto stall = stalls_.find(keeper.Number);
  const std::uint16_t code =
      stall == stalls_.end() ? rules::StallIsClosed : Change(keeper, stall->second, wish);
  // Only a refusal is answered here: on success Change has already told the keeper along with his
  // visitors.
  if (code != 0) Refuse<net::StallUpdated>(keeper, code);
}

// The id is that of the keeper's body, while the stalls are kept by character number, so the way
// leads through the entity.
void Stalls::Enter(PracticeCharacter& visitor, std::uint32_t ownerId) {
  const Entity* body = realm_.Entities.Find(ownerId);
  PracticeCharacter* keeper = body ? body->Character : nullptr;
  const auto stall = keeper ? stalls_.find(keeper->Number) : stalls_.end();
  if (stall == stalls_.end()) return Refuse<net::StallEntered>(visitor, rules::StallIsClosed);
  if (Of(visitor) || realm_.Use<Exchanges>().PartnerOf(visitor) ||
      stall->second.Shown.Visitors.size() >= MostVisitors)
    return Refuse<net::StallEntered>(visitor, rules::StallNotNow);
  if (!IsBeside(visitor, *keeper, EntersWithin))
    return Refuse<net::StallEntered>(visitor, rules::StallTooFar);
  // Only after all checks, so that a refused visitor stays in the stall where he is.
  Leave(visitor);
  const net::StallVisitor news{net::StallVisitor::Change::Entered, visitor.State.UniqueId};
  Tell(*keeper, news);
  // Comes before the answer, so the visitor finds himself in the list that he gets.
  net::ApplyStall(stall->second.Shown, news);
  visits_[visitor.Number] = keeper->Number;
  visitor.Send(net::StallEntered{{}, stall->second.Shown});
}

void Stalls::Leave(PracticeCharacter& visitor) {
  // Taken out first, so the news of his leaving goes to those who remain and not to him.
  const auto visit = visits_.extract(visitor.Number);
  if (visit.empty()) return;
  visitor.Send(net::StallLeft{});
  const net::StallVisitor news{net::StallVisitor::Change::Left, visitor.State.UniqueId};
  net::ApplyStall(stalls_.at(visit.mapped()).Shown, news);
  Tell(*realm_.Characters.Find(visit.mapped()), news);
}

void Stalls::Buy(PracticeCharacter& buyer, std::uint8_t slot) {
  // Taken ahead of every check, so it belongs to this request even if that is refused.
  const auto promised = realm_.Use<Silk>().TakePromise(buyer);
  const auto visit = visits_.find(buyer.Number);
  if (visit == visits_.end()) return Refuse<net::StallBought>(buyer, rules::StallRests);
  PracticeCharacter& keeper = *realm_.Characters.Find(visit->second);
  const Stall& stall = stalls_.at(visit->second);
  std::uint16_t why = rules::RefusalOfPurchase(buyer.State, realm_.Tables, stall.Shown, slot);
  // The request names the place alone, not what the buyer saw there.
  if (why == rules::May && realm_.Now() < stall.TradesFrom) why = rules::JustChanged;
  if (why == rules::May) why = Sell(keeper, buyer, slot, promised);
  if (why != rules::May) return Refuse<net::StallBought>(buyer, why);
  buyer.Send(net::StallBought{{}, slot});
}

// Checks the purchase itself, while the visit and the wait after opening are checked by Buy alone.
// Everything that can refuse stands before the slot is erased; after that the sale goes through.
std::uint16_t Stalls::Sell(PracticeCharacter& keeper, PracticeCharacter& buyer, std::uint8_t slot,
                           const std::optional<net::BuyWithCurrency>& promised) {
  Stall& stall = stalls_.at(keeper.Number);
  auto& silk = realm_.Use<Silk>();
  if (const auto why = rules::RefusalOfPurchase(buyer.State, realm_.Tables, stall.Shown, slot);
      why != rules::May)
    return why;
  // A copy, since the slot is erased before the goods are handed over.
  const net::StallSlot goods = *stall.Shown.Find(slot);
  constexpr std::uint64_t FullPurse = std::numeric_limits<std::int64_t>::max();
  // The purse must fit a signed 64-bit number. Subtracting avoids an overflow in the sum: with
  // room for 100 more, a total of 150 is refused.
  if (rules::TotalOf(goods) > FullPurse - keeper.State.Gold) return rules::StallRests;
  const net::PriceQuote quote = QuoteOf({keeper.State.UniqueId, slot});
  // A promise made for another seller or place counts as none.
  const bool isFor =
      promised && promised->SellerId == keeper.State.UniqueId && promised->Slot == slot;
  // Gold goods need no promise: 0 equals 0. Silk goods need one with the present total and tag:
  // promised at tag 7 and priced anew at tag 8, they are refused, even at the same price.
  if ((isFor ? promised->Price : 0) !=
      (quote.Amount == 0 ? 0 : net::PriceAndTag(quote.Amount, quote.Tag)))
    return rules::JustChanged;
  if (!silk.MayPay(buyer, keeper, quote.Amount)) return rules::TooLittleSilk;
  // The slot goes before the goods do, because ShowGoods reads the bag place of every slot that is
  // left, and a sold one may be empty.
  std::erase_if(stall.Shown.Slots, [slot](const auto& one) { return one.Index == slot; });
  stall.Serials[slot] = 0;
  ShowGoods(keeper, stall, net::StallChange::Removed);
  HandOver(keeper, buyer, goods);
  return 0;
}

// Walks through all stalls, as they are kept by number and not by this id. Null if there is none.
const Stalls::Stall* Stalls::Find(std::uint32_t keeperId) const {
  for (const auto& [number, stall] : stalls_)
    if (stall.Shown.OwnerId == keeperId) return &stall;
  return nullptr;
}

// The function must not open or close stalls, nor add or remove slots, while this loop runs over
// them.
void Stalls::EachInNetwork(const Goods& what) const {
  for (const auto& [number, stall] : stalls_)
    if (stall.Shown.Operating && stall.Shown.InNetwork)
      for (const net::StallSlot& slot : stall.Shown.Slots)
        what(*realm_.Characters.Find(number), slot, stall.Serials[slot.Index]);
}

// 0 unless the stall trades and something lies there, so goods that are no longer for sale do not
// match an older serial.
std::uint64_t Stalls::SerialOf(std::uint32_t keeperId, std::uint8_t slot) const {
  const Stall* stall = Find(keeperId);
  const bool sells = stall && stall->Shown.Operating && stall->Shown.Find(slot);
  return sells ? stall->Serials[slot] : 0;
}

net::PriceQuote Stalls::QuoteOf(const net::PricedThing& thing) const {
  net::PriceQuote quote{.Thing = thing};
  const Stall* stall = Find(thing.SellerId);
  const net::StallSlot* slot = stall ? stall->Shown.Find(thing.Slot) : nullptr;
  if (!slot || slot->MallPrice == 0) return quote;
  // For the whole lot: 25 things at 30 silk each make 750. The amount stays 0 for gold goods and
  // for empty places.
  quote.Amount = slot->MallPrice * slot->Count;
  // The tag is the lower half of the serial, so it changes whenever the goods are priced anew.
  quote.Tag = static_cast<std::uint32_t>(stall->Serials[thing.Slot]);
  return quote;
}

// Prices goods that already lie in the stall, and only while it does not trade. The count stays as
// it was laid out.
void Stalls::AskSilk(PracticeCharacter& keeper, std::uint8_t slot, std::uint32_t price) {
  const auto stall = stalls_.find(keeper.Number);
  if (stall == stalls_.end()) return Refuse<net::StallUpdated>(keeper, rules::StallIsClosed);
  auto& slots = stall->second.Shown.Slots;
  const auto goods = std::ranges::find(slots, slot, &net::StallSlot::Index);
  if (stall->second.Shown.Operating || goods == slots.end())
    return Refuse<net::StallUpdated>(keeper, rules::StallNotNow);
  if (!rules::MayCostSilk(price, goods->Count))
    return Refuse<net::StallUpdated>(keeper, rules::StallTooDear);
  goods->MallPrice = price;
  goods->Price = 0;
  // A new serial makes promises for the earlier price fail in Sell.
  stall->second.Serials[slot] = ++lastSerial_;
  ShowGoods(keeper, stall->second, net::StallChange::Goods);
}

// Relies on the checks in Sell: the buyer can pay and has room, and the keeper's purse can take
// the gold. Nothing is refused here any more.
void Stalls::HandOver(PracticeCharacter& keeper, PracticeCharacter& buyer,
                      const net::StallSlot& goods) {
  const std::uint64_t gold = rules::TotalOf(goods);
  const std::uint32_t silk = goods.MallPrice * goods.Count;
  // Both entries live until the end of the method and so span all the moves below.
  const Ledger::Entry sold(keeper, Ledger::Exchanged), bought(buyer, Ledger::Exchanged);
  // Copied before the keeper's part is taken away, and cut down to the count sold: the buyer gets
  // 25, though the stack held 40.
  net::InventoryItem item = *net::ItemIn(keeper.State.Inventory, goods.BagSlot);
  item.Count = goods.Count;
  Move(keeper,
       {.Kind = net::MoveKind::Gone, .Source = goods.BagSlot, .Count = goods.Count, .Item = {}});
  Move(buyer, *rules::PlanGain(buyer.State, realm_.Tables, item));
  // Only one of the two sums is above 0, because setting either price clears the other.
  if (silk > 0) {
    realm_.Use<Silk>().Pay(buyer, keeper, silk);
  } else {
    Move(keeper,
         {.Kind = net::MoveKind::Gained, .Target = net::PurseSlot, .Gold = gold, .Item = {}});
    buyer.State.Gold -= gold;
    buyer.Send(
        net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(buyer.State.Gold)});
  }
  Ledger::Sells(keeper, silk > 0 ? 0 : gold);
  keeper.Send(net::StallSaleMade{buyer.State.Name, item.RefId, goods.Count, gold, silk});
}

bool Stalls::Say(const PracticeCharacter& speaker, const net::ChatLineReceived& line) const {
  const auto visit = visits_.find(speaker.Number);
  // A visitor speaks where he visits, anybody else in his own stall. False means that he is in
  // neither and nobody has heard it.
  const std::uint32_t owner = visit == visits_.end() ? speaker.Number : visit->second;
  if (!stalls_.contains(owner)) return false;
  Tell(*realm_.Characters.Find(owner), line, &speaker);
  return true;
}

void Stalls::ChooseLooks(PracticeCharacter& keeper, const net::UseStallAvatar& wish) const {
  const auto* row = realm_.Tables.Items().Find(wish.RefId);
  // The item must have a stall look, and he must carry one of its kind. If not, an earlier choice
  // stays; the answer says 1 for yes and 2 for no.
  const bool may =
      row && row->AsItem() && row->AsItem()->StallLook != 0 &&
      std::ranges::count(keeper.State.Inventory, wish.RefId, &net::InventoryItem::RefId) > 0;
  if (may) keeper.Kept.Of<StallLooks>().Next = wish.RefId;
  keeper.Send(
      net::StallAvatarUsed{static_cast<std::uint8_t>(may ? 1 : 2), wish.ItemId, wish.RefId});
}

// Once of each kind; a kind stands for all of them.
void Stalls::TellLooks(PracticeCharacter& one) const {
  for (const net::InventoryItem& item : one.State.Inventory) {
    const auto* row = realm_.RowOf(item);
    // The insertion comes last in the condition, so only things with a stall look are noted, and
    // it succeeds just once for each kind.
    if (row && row->AsItem() && row->AsItem()->StallLook != 0 &&
        one.Kept.Of<StallLooks>().Told.insert(item.RefId).second)
      one.Send(net::HeldStallAvatars{item.RefId, item.RefId});
  }
}

void Stalls::Watch() {
  // Gathered first, because Leave takes entries out of the map that the loop runs over.
  std::vector<PracticeCharacter*> gone;
  for (const auto& [visitor, owner] : visits_) {
    PracticeCharacter* one = realm_.Characters.Find(visitor);
    if (!IsBeside(*one, *realm_.Characters.Find(owner), LeavesBeyond)) gone.push_back(one);
  }
  for (PracticeCharacter* one : gone) Leave(*one);
  for (const Entity* player : realm_.Entities.Players()) TellLooks(*player->Character);
}

namespace {

// So many of a thing that somebody made up gets for it, at this price.
void Offer(Realm& realm, PracticeCharacter& keeper, const Order& order) {
  auto& stalls = realm.Use<Stalls>();
  const net::StallInfo* stall = stalls.Of(keeper);
  const auto* row = realm.Tables.Items().Find(order.Number(0));
  if (!stall || !row || !row->AsItem()) return;
  // The upper bound is at least 1, as clamp needs it no lower than the lower one: asking for 0
  // gives 1, and 50 of a thing that stacks to 20 gives 20.
  const auto count =
      std::clamp<std::uint16_t>(order.Number<std::uint16_t>(1), 1,
                                static_cast<std::uint16_t>(std::max(1, row->AsItem()->MaxStack)));
  net::InventoryItem thing = rules::NewItem(*row, 0, count);
  thing.PlusLevel = order.Number<std::uint8_t>(3);
  const auto slot = net::FirstFreeSlot(keeper.State);
  const int place = rules::FreeStallPlace(*stall);
  // Both places are found before the thing is made, so that nothing lands in the bag that could
  // not be laid out.
  if (!slot || place < 0) return;
  thing.Slot = *slot;
  Move(keeper, {.Kind = net::MoveKind::Gained, .Target = *slot, .Item = thing});
  const bool trades = stall->Operating;
  // Noted now, because stopping the trade takes the stall out of the network.
  const std::uint16_t network = stall->InNetwork ? 1 : 0;
  // Goods can't be added during trade, so it stops and starts again around the change; the
  // visitors get their time to look anew.
  if (trades) stalls.Update(keeper, {.Operating = false, .Text = {}});
  stalls.Update(keeper, {.What = net::StallChange::Added,
                         .Slot = static_cast<std::uint8_t>(place),
                         .BagSlot = *slot,
                         .Count = count,
                         .Price = order.Number<std::uint64_t>(2, 1),
                         .Text = {}});
  if (trades) stalls.Update(keeper, {.Operating = true, .Network = network, .Text = {}});
}

// "!stall Fresh bread" opens one, "!stall" closes it; "!offer 61401 25 180" lays out 25 new things
// at that price each, and "!trade" opens it for trade, or no more; "!trade network" enters
// it there. "!as Isolde visit Aldis" takes
// her into his, where "!as Isolde buy 0" gets what lies there. "!as Isolde says Fine bread!" is
// heard in the stall where she is.
void AddStallOrders(Realm& realm) {
  auto& stalls = realm.Use<Stalls>();
  const auto deed = [&](const char* name,
                        std::function<void(PracticeCharacter&, const Order&)> act) {
    // The handler owns its action, as it outlives this function. Entities without a character are
    // passed over.
    realm.OnDeed(name, [act = std::move(act)](Entity& one, const Order& order) {
      if (one.Character) act(*one.Character, order);
    });
  };
  deed("stall", [&stalls](PracticeCharacter& one, const Order& order) {
    if (IsBlank(std::string(order.Text))) return stalls.Close(one);
    stalls.Open(one, std::string(order.Text));
  });
  deed("offer", [&realm](PracticeCharacter& one, const Order& order) { Offer(realm, one, order); });
  deed("trade", [&stalls](PracticeCharacter& one, const Order& order) {
    const net::StallInfo* stall = stalls.Of(one);
    const std::uint16_t network = order.Text == "network" ? 1 : 0;
    if (stall) stalls.Update(one, {.Operating = !stall->Operating, .Network = network, .Text = {}});
  });
  deed("visit", [&](PracticeCharacter& one, const Order& order) {
    const PracticeCharacter* keeper = realm.Characters.Find(order.Text);
    // Enter wants the id of the keeper's body, not his name or number.
    if (keeper) stalls.Enter(one, keeper->State.UniqueId);
  });
  deed("buy", [&stalls](PracticeCharacter& one, const Order& order) {
    stalls.Buy(one, order.Number<std::uint8_t>(0));
  });
  deed("says", [&stalls](PracticeCharacter& one, const Order& order) {
    net::ChatLineReceived line;
    line.Kind = net::ChatKind::Stall;
    line.Sender = one.State.Name;
    line.Text = order.Text;
    // Outside any stall the line is dropped.
    static_cast<void>(stalls.Say(one, line));
  });
}

}  // namespace

void AddStalls(Realm& realm) {
  auto& stalls = realm.Use<Stalls>();
  realm.On<net::OpenStall>([&stalls](Client& client, const net::OpenStall& wish) {
    stalls.Open(*client.Character, wish.Title);
  });
  realm.On<net::CloseStall>(
      [&stalls](Client& client, const net::CloseStall&) { stalls.Close(*client.Character); });
  realm.On<net::UpdateStall>([&stalls](Client& client, const net::UpdateStall& wish) {
    stalls.Update(*client.Character, wish);
  });
  realm.On<net::RequestEnterStall>([&stalls](Client& client, const net::RequestEnterStall& wish) {
    stalls.Enter(*client.Character, wish.OwnerId);
  });
  realm.On<net::LeaveStall>(
      [&stalls](Client& client, const net::LeaveStall&) { stalls.Leave(*client.Character); });
  realm.On<net::BuyFromStall>([&stalls](Client& client, const net::BuyFromStall& wish) {
    stalls.Buy(*client.Character, wish.Slot);
  });
  realm.On<net::UseStallAvatar>([&stalls](Client& client, const net::UseStallAvatar& wish) {
    stalls.ChooseLooks(*client.Character, wish);
  });
  // A client that joins knows of no looks yet, so Watch tells him all of them again. A look
  // already chosen stays.
  realm.Keep(realm.Joined.Subscribe(
      [](Client& client) { client.Character->Kept.Of<StallLooks>().Told.clear(); }));
  AddStallOrders(realm);
}

}  // namespace realm
