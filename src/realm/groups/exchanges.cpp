/*
 * Lets two players lay out things and gold and swap them. Ask goes through Invitations to Hear,
 * and Open enters both in sides_ under one exchange number. LayOut, TakeBack and OfferGold change
 * an offer by way of Change, which shows the partner the result; once both have confirmed and then
 * approved, HandOver moves everything or nothing and ends it. Leaving, dying or getting too far
 * apart leads to CallOff. Tell keeps a character's state in step with what he is sent, and the
 * later steps read that state. Made-up partners follow by LetFollow or by the partner order.
 */
#include "realm/groups/exchanges.h"

#include <utility>

#include "net/records/bag_rules.h"
#include "net/records/messages.h"
#include "net/records/world.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/moves.h"
#include "realm/world/stand_ins.h"
#include "rules/bag_moves.h"
#include "rules/laid_out.h"
#include "rules/things.h"

namespace realm {
namespace {

// What the operator of this realm allows, as far as it has one.
constexpr std::int32_t Pause = 5, MostGold = 100'000'000;
constexpr std::uint16_t TooFar = 0x1899;

struct LastExchangeAsked {
  std::optional<rules::ExchangeTime> At;
};

// Both sides of the line come to the same state by the same messages.
template <class Message>
void Tell(PracticeCharacter& one, const Message& message) {
  // Applied before it is sent, so code after a Tell sees the new state; Confirm and Approve
  // therefore look at the old one first.
  net::ApplyExchange(one.State, message);
  one.Send(message);
}

rules::ExchangeTime SinceStart(const Realm& realm) {
  return std::chrono::duration_cast<rules::ExchangeTime>(realm.Now().time_since_epoch());
}

void Refuse(const PracticeCharacter& one, std::uint16_t code) {
  one.Send(net::ItemMoved{{.Result = net::Result::Refused(code)}});
}

}  // namespace

Exchanges::Exchanges(Realm& realm) : realm_(realm) {
  constexpr std::chrono::milliseconds BetweenLooks{500};
  realm.Keep(realm.Left.Subscribe([this](Client& client) { CallOff(*client.Character); }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) { CallOff(one); }));
  realm.Keep(realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) {
    if (one->Character) CallOff(*one->Character);
  }));
  realm.Clock.Every(BetweenLooks, [this] {
    Watch();
    return true;
  });
}

PracticeCharacter* Exchanges::PartnerOf(const PracticeCharacter& one) const {
  const auto side = sides_.find(one.Number);
  return side == sides_.end() ? nullptr : realm_.Characters.Find(side->second.Partner);
}

bool Exchanges::AreNear(const PracticeCharacter& one, const PracticeCharacter& other,
                        float distance) const {
  const Time now = realm_.Now();
  return one.Body && other.Body &&
         Distance(one.Body->Walk.PointAt(now), other.Body->Walk.PointAt(now)) <= distance;
}

bool Exchanges::MayBegin(const PracticeCharacter& one) const {
  // One exchange at a time: an entry in sides_ rules out a second, whoever asks.
  return one.Body && one.Body->Alive() && !one.Body->KeepsStall() && !sides_.contains(one.Number);
}

void Exchanges::Ask(PracticeCharacter& asker, std::uint32_t uniqueId) {
  const Entity* body = realm_.Entities.Find(uniqueId);
  PracticeCharacter* asked = body ? body->Character : nullptr;
  if (!asked || asked == &asker || !AreNear(asker, *asked, Entities::SeenWithin))
    return asker.Send(net::ExchangeError{TooFar});
  if (!MayBegin(asker) || !MayBegin(*asked))
    return asker.Send(net::ExchangeError{rules::CannotLieThere});
  // Noted only for a question that passed the checks, so a refused one doesn't start the pause
  // that SecondsToWait measures.
  asker.Kept.Of<LastExchangeAsked>().At = SinceStart(realm_);
  realm_.Use<Invitations>().Ask(
      asker, *asked, {.Kind = net::InvitationKind::Exchange, .AcademyName = {}},
      [this](PracticeCharacter& one, PracticeCharacter& other, Invitations::Reply reply) {
        Hear(one, other, reply);
      },
      [this](const PracticeCharacter& one, const PracticeCharacter& other) {
        return !sides_.contains(one.Number) && !sides_.contains(other.Number);
      });
}

std::int32_t Exchanges::SecondsToWait(PracticeCharacter& asker) const {
  if (!realm_.Settings.HasGuard) return 0;
  // His second question may have come by a quicker way than the first.
  constexpr rules::ExchangeTime Hurry = std::chrono::seconds(1);
  constexpr std::uint32_t Somebody = 1;
  return rules::VerdictOnRequest({}, Somebody, 0, SinceStart(realm_),
                                 asker.Kept.Of<LastExchangeAsked>().At,
                                 rules::ExchangePause(Pause) - Hurry)
      .WaitSeconds;
}

void Exchanges::Hear(PracticeCharacter& asker, PracticeCharacter& asked, Invitations::Reply reply) {
  // Whoever exchanges things by now would take it for that.
  const auto refuse = [this](const PracticeCharacter& one, std::uint16_t code) {
    if (!sides_.contains(one.Number)) one.Send(net::ExchangeOpened{net::Result::Refused(code)});
  };
  if (reply == Invitations::Reply::No) return refuse(asker, rules::ExchangeRefused);
  const bool agreed = reply == Invitations::Reply::Yes;
  // Time has passed since Ask, so everything is looked at again, now with LostBeyond, the same
  // limit by which Watch calls off.
  if (agreed && MayBegin(asker) && MayBegin(asked) && AreNear(asker, asked, Entities::LostBeyond))
    return Open(asker, asked);
  refuse(asker, rules::ExchangeCalledOff);
  if (reply != Invitations::Reply::None) refuse(asked, rules::ExchangeCalledOff);
}

void Exchanges::Open(PracticeCharacter& one, PracticeCharacter& other) {
  // Both sides share the number and the next exchange gets another, so LetFollow can tell this one
  // from a later one between the same two.
  ++last_;
  sides_[one.Number] = {other.Number, last_};
  sides_[other.Number] = {one.Number, last_};
  Tell(one, net::ExchangeOpened{{}, other.State.UniqueId});
  Tell(other, net::ExchangeOpened{{}, one.State.UniqueId});
}

void Exchanges::Change(PracticeCharacter& one, const net::ItemMoveRecord& change) {
  Move(one, change);
  ShowOffer(one);
}

void Exchanges::ShowOffer(const PracticeCharacter& one) const {
  // The whole offer goes out after each change, not the difference. Places keep their numbers:
  // slots 0, 17, 0 send one thing at place 1.
  net::PartnerOffer offer{.Gold = one.State.Exchange->OwnGold, .Things = {}};
  const auto& slots = one.State.Exchange->OwnItemSlots;
  for (std::size_t place = 0; place < slots.size(); ++place)
    if (const net::InventoryItem* thing =
            slots[place] == 0 ? nullptr : net::ItemIn(one.State.Inventory, slots[place]))
      offer.Things.push_back({static_cast<std::uint8_t>(place), *thing});
  Tell(*PartnerOf(one), offer);
}

void Exchanges::LayOut(PracticeCharacter& one, std::uint8_t slot) {
  // FreePlace is used below without a check of its own, so it counts on the verdict to have
  // refused a full offer.
  const auto verdict = rules::VerdictOnPlacing(one.State, realm_.Tables, slot, {});
  if (!verdict.Allowed) return Refuse(one, verdict.MessageCode);
  Change(one, {.Kind = net::MoveKind::IntoExchange,
               .Source = slot,
               .Target = *rules::FreePlace(*one.State.Exchange)});
}

void Exchanges::TakeBack(PracticeCharacter& one, std::uint8_t place) {
  const net::ExchangeState& exchange = *one.State.Exchange;
  if (!rules::MayChangeOffer(exchange, {}) || place >= exchange.OwnItemSlots.size() ||
      exchange.OwnItemSlots[place] == 0)
    return Refuse(one, 0);
  Change(one, {.Kind = net::MoveKind::OutOfExchange, .Source = place});
}

void Exchanges::OfferGold(PracticeCharacter& one, std::uint64_t gold) {
  const auto most =
      rules::MostExchangeGold(realm_.Settings.HasGuard ? std::optional(MostGold) : std::nullopt);
  if (!rules::MayChangeOffer(*one.State.Exchange, {})) return Refuse(one, 0);
  // Two limits: the purse and the most that is allowed. The gold stays in the purse until Settle
  // takes it out.
  if (gold > one.State.Gold || gold > most) return Refuse(one, rules::NotEnoughGold);
  Change(one, {.Kind = net::MoveKind::ExchangeGold, .Gold = gold});
}

// Whoever hasn't heard the answer may say it again.
void Exchanges::Confirm(PracticeCharacter& one) {
  PracticeCharacter* partner = PartnerOf(one);
  if (!partner) return;
  // Read before Tell sets it. A repeated confirmation is answered again, but the partner is not
  // told twice.
  const bool before = one.State.Exchange->OwnConfirmed;
  Tell(one, net::OwnConfirmed{});
  if (before) return;
  Tell(*partner, net::PartnerConfirmed{});
  // A made-up partner confirms in turn, which comes back here for him; the look at before keeps
  // two of them from going round for ever.
  LetFollow(*partner, &Exchanges::Confirm);
}

void Exchanges::Approve(PracticeCharacter& one) {
  PracticeCharacter* partner = PartnerOf(one);
  const net::ExchangeState& exchange = *one.State.Exchange;
  if (!partner || !exchange.OwnConfirmed || !exchange.PartnerConfirmed) return;
  const bool before = exchange.Approved;
  Tell(one, net::OwnApproved{});
  if (before) return;
  // The second approval completes the exchange. A repeated one has returned above, so HandOver
  // runs once.
  if (partner->State.Exchange->Approved) return HandOver(one, *partner);
  LetFollow(*partner, &Exchanges::Approve);
}

void Exchanges::LetFollow(const PracticeCharacter& one,
                          void (Exchanges::*step)(PracticeCharacter&)) {
  constexpr std::chrono::seconds Moment{2};
  PracticeCharacter* follower = realm_.Characters.Find(one.Number);
  // Played characters decide for themselves; a made-up one follows only if Accepts is true, so one
  // who doesn't answer stays still.
  if (follower->Player || !follower->Kept.Of<Manner>().Accepts.value_or(false)) return;
  // Numbers are kept, not pointers, as much can happen in the two seconds: if exchange 7 was
  // called off and 8 opened, the step for 7 is dropped.
  realm_.Clock.After(Moment,
                     [this, number = one.Number, exchange = sides_[one.Number].Exchange, step] {
                       const auto side = sides_.find(number);
                       if (side != sides_.end() && side->second.Exchange == exchange)
                         (this->*step)(*realm_.Characters.Find(number));
                     });
}

// Takes copies, so that the parcel still holds the things after Settle has taken them out of the
// bag.
Exchanges::Parcel Exchanges::Pack(const PracticeCharacter& one) {
  Parcel parcel{.Things = {}, .Gold = one.State.Exchange->OwnGold};
  for (const std::uint8_t slot : one.State.Exchange->OwnItemSlots)
    if (slot != 0) parcel.Things.push_back(*net::ItemIn(one.State.Inventory, slot));
  return parcel;
}

void Exchanges::HandOver(PracticeCharacter& one, PracticeCharacter& other) {
  // Both are packed and both bags checked before either changes. If only one has room, nothing
  // moves: he gets PartnersBagFull, the other BagFull, and the exchange ends all the same.
  const Parcel his = Pack(one), hers = Pack(other);
  const auto hasRoom = [](const PracticeCharacter& who, const Parcel& gets) {
    return rules::HasRoomFor(who.State, gets.Things.size(), gets.Gold);
  };
  const bool mayOne = hasRoom(one, hers), mayOther = hasRoom(other, his);
  const bool may = mayOne && mayOther;
  if (may) {
    Settle(one, his, hers);
    Settle(other, hers, his);
  }
  const auto why = [may](bool hasRoom) {
    return may ? std::uint16_t{0} : hasRoom ? rules::PartnersBagFull : rules::BagFull;
  };
  End(one, why(mayOne), may);
  End(other, why(mayOther), may);
}

// What comes lies by itself: one sees what one has got. Told twice it is still true.
void Exchanges::Settle(PracticeCharacter& one, const Parcel& gives, Parcel gets) const {
  using enum net::MoveKind;
  // A named object, so it lives until Settle returns, by the early way out too; a temporary would
  // be gone before the first move.
  const Ledger::Entry entry(one, Ledger::Exchanged);
  Tell(one, net::ExchangeDone{});
  for (const net::InventoryItem& thing : gives.Things)
    Move(one,
         {.Kind = Gone, .Source = thing.Slot, .Count = std::max<std::uint16_t>(1, thing.Count)});
  for (net::InventoryItem& thing : gets.Things) {
    // The slot from the partner's bag means nothing here. A free one is sought for each thing
    // after the last was put in, so two don't get the same.
    thing.Slot = *net::FirstFreeSlot(one.State);
    Move(one, {.Kind = Gained, .Target = thing.Slot, .Item = thing});
  }
  if (gives.Gold == 0 && gets.Gold == 0) return;
  if (gets.Gold > 0) Move(one, {.Kind = Gained, .Target = net::PurseSlot, .Gold = gets.Gold});
  // The sum is sent, not the difference: with 1000 in the purse, 300 given and nothing got, the
  // client hears 700.
  one.State.Gold -= gives.Gold;
  one.Send(net::OwnValue{net::OwnValue::Which::Gold, static_cast<std::int64_t>(one.State.Gold)});
}

void Exchanges::End(PracticeCharacter& one, std::uint16_t code, bool success) {
  sides_.erase(one.Number);
  Tell(one, net::ExchangeEnded{code, success});
}

void Exchanges::CallOff(const PracticeCharacter& one) {
  // Found first, as End removes the entry that leads to him. Without one there is nothing to end,
  // so the events may call this for anybody.
  PracticeCharacter* partner = PartnerOf(one);
  if (!partner) return;
  End(*realm_.Characters.Find(one.Number), rules::ExchangeCalledOff);
  End(*partner, rules::ExchangeCalledOff);
}

void Exchanges::Watch() {
  // Gathered first, since CallOff erases from sides_, which must not happen while it is walked.
  // Both partners can be in the list; the second CallOff finds no entry and returns.
  std::vector<const PracticeCharacter*> lost;
  for (const auto& [number, side] : sides_) {
    const PracticeCharacter* one = realm_.Characters.Find(number);
    if (!AreNear(*one, *realm_.Characters.Find(side.Partner), Entities::LostBeyond))
      lost.push_back(one);
  }
  for (const PracticeCharacter* one : lost) CallOff(*one);
}

namespace {

// The one with whom the speaker exchanges, or who is to ask him: whom he faces, or the first one
// who was made up. Null: nobody, or somebody who is played.
PracticeCharacter* MadeUpPartner(Realm& realm, const Client& client) {
  PracticeCharacter* partner = realm.Use<Exchanges>().PartnerOf(*client.Character);
  const Entity* faced = realm.Entities.Find(client.Selected);
  // The one faced may be no character; then partner stays null and the first made-up one is taken.
  // A played one stays and gives null below.
  if (!partner && faced) partner = faced->Character;
  if (!partner)
    realm.Use<StandIns>().Each([&partner](PracticeCharacter& one) {
      if (!partner) partner = &one;
    });
  return partner && !partner->Player ? partner : nullptr;
}

void OfferThing(Realm& realm, PracticeCharacter& one, const Order& order) {
  const auto* row = realm.Tables.Items().Find(order.Number(1));
  if (!row || !row->AsItem()) return;
  // Word 0 is the deed, 1 the kind of thing, 2 the count and 3 the plus level. The count is kept
  // between 1 and a full stack: 25 of a thing with stacks of 10 become 10.
  const auto count =
      std::clamp<std::uint16_t>(order.Number<std::uint16_t>(2), 1,
                                static_cast<std::uint16_t>(std::max(1, row->AsItem()->MaxStack)));
  net::InventoryItem thing = rules::NewItem(*row, 0, count);
  thing.PlusLevel = order.Number<std::uint8_t>(3);
  const auto gained = rules::PlanGain(one.State, realm.Tables, thing);
  if (!gained) return;
  // Put into his bag without a message, as nobody plays him; LayOut then looks for it at the
  // planned slot.
  net::ApplyMove(one.State, *gained);
  realm.Use<Exchanges>().LayOut(one, gained->Target);
}

void Play(Realm& realm, const Client& client, const Order& order) {
  auto& exchanges = realm.Use<Exchanges>();
  PracticeCharacter* one = MadeUpPartner(realm, client);
  if (!one || order.Words.empty()) return;
  const std::string_view deed = order.Words[0];
  if (deed == "ask") exchanges.Ask(*one, client.UniqueId());
  if (deed == "offer") OfferThing(realm, *one, order);
  if (deed == "take") exchanges.TakeBack(*one, order.Number<std::uint8_t>(1));
  if (deed == "gold") {
    const auto gold = order.Number<std::uint64_t>(1);
    // He gets what he lacks, so the purse doesn't limit him: with 200, "gold 1500" makes it 1500;
    // with 5000 it stays. The other limit in OfferGold still holds.
    one->State.Gold = std::max(one->State.Gold, gold);
    exchanges.OfferGold(*one, gold);
  }
  if (deed == "confirm") exchanges.Confirm(*one);
  if (deed == "approve") exchanges.Approve(*one);
  if (deed == "cancel") exchanges.CallOff(*one);
}

}  // namespace

void AddExchanges(Realm& realm) {
  auto& exchanges = realm.Use<Exchanges>();
  realm.On<net::AskExchange>([&exchanges](Client& client, const net::AskExchange& wish) {
    if (const std::int32_t seconds = exchanges.SecondsToWait(*client.Character))
      return client.Send(net::SystemText{"TVM_EXCHANGE_WAIT", std::to_string(seconds)});
    exchanges.Ask(*client.Character, wish.UniqueId);
  });
  // The message is passed only for its type, from which Message is deduced. step is copied into
  // the handler, which outlives this call.
  const auto answer = [&]<class Message>(const Message&,
                                         void (Exchanges::*step)(PracticeCharacter&)) {
    realm.On<Message>([&exchanges, step](Client& client, const Message&) {
      (exchanges.*step)(*client.Character);
    });
  };
  answer(net::ConfirmExchange(), &Exchanges::Confirm);
  answer(net::ApproveExchange(), &Exchanges::Approve);
  realm.On<net::CancelExchange>([&exchanges](Client& client, const net::CancelExchange&) {
    exchanges.CallOff(*client.Character);
  });
  auto& moves = realm.Use<ItemMoves>();
  moves.On(net::MoveKind::IntoExchange, [&exchanges](Client& client, const net::ItemMove& wish) {
    exchanges.LayOut(*client.Character, wish.Source);
  });
  // Here Source is a place in the offer; for IntoExchange it is a slot of the bag.
  moves.On(net::MoveKind::OutOfExchange, [&exchanges](Client& client, const net::ItemMove& wish) {
    exchanges.TakeBack(*client.Character, wish.Source);
  });
  moves.On(net::MoveKind::ExchangeGold, [&exchanges](Client& client, const net::ItemMove& wish) {
    exchanges.OfferGold(*client.Character, wish.Gold);
  });
  realm.Keep(realm.Joined.Subscribe([&realm](Client& client) {
    realm.Grant(client, net::GuardFeature::ExchangePause, Pause);
    realm.Grant(client, net::GuardFeature::ExchangeGold, MostGold);
  }));
  // "!partner ask": somebody made up would like to exchange things with the speaker. Then he lays
  // out 25 of them by "!partner offer 61401 25", and "gold 1500", "take 0", "confirm", "approve"
  // and "cancel" are what a player could do.
  realm.OnOrder("partner",
                [&realm](Client& client, const Order& order) { Play(realm, client, order); });
}

}  // namespace realm
