/*
 * Keeps one side's view of an exchange in step with the messages about it. An opening starts from
 * a clean state; offers, confirmations and approvals then take effect only while the exchange is
 * active, and its end wipes everything. The bag slots of the own offer stand both in OwnItemSlots
 * and in LaidOut, so the two have to change together.
 */
#include "net/records/exchange.h"

#include <utility>

#include "net/records/bag_rules.h"
#include "net/session/opcode_rows.h"

namespace net {
namespace {

// Told again, what runs out has less time left.
bool IsSame(InventoryItem one, InventoryItem other) {
  // Both items came by value, so wiping touches copies: two that differ only in 90 and 80
  // remaining seconds are the same.
  for (InventoryItem* item : {&one, &other}) {
    item->RemainingSeconds = 0;
    for (PetService& service : item->Services) service.Milliseconds = 0;
  }
  return one == other;
}

}  // namespace

void ApplyExchange(OwnCharacterState& own, const ExchangeOpened& opened) {
  if (!opened.Result.Done() || own.Exchange->Active) return;
  // This comes before the partner is noted, since it would wipe him too.
  EndExchange(own);
  own.Exchange->Active = true;
  own.Exchange->PartnerId = opened.PartnerId;
}

void ApplyExchange(OwnCharacterState& own, const PartnerOffer& offer) {
  ExchangeState& exchange = *own.Exchange;
  if (!exchange.Active) return;
  std::vector<InventoryItem> things;
  for (const PartnerOffer::Offered& offered : offer.Things) {
    // What is stored below thus has a Slot under 12, which TakenBack.set relies on when the next
    // offer comes.
    if (offered.Place >= ExchangePlaces) continue;
    things.push_back(offered.Thing);
    things.back().Slot = offered.Place;
  }
  // The old offer is compared before it is replaced. Marks are added and not cleared here, so a
  // thing that is put back later stays marked.
  for (const InventoryItem& before : exchange.PartnerItems) {
    const InventoryItem* now = ItemIn(things, before.Slot);
    if (!now || !IsSame(*now, before)) exchange.TakenBack.set(before.Slot);
  }
  // This adds up too: gold of 500, then 300, then 900 leaves it true.
  exchange.LessGold |= offer.Gold < exchange.PartnerGold;
  exchange.PartnerItems = std::move(things);
  exchange.PartnerGold = offer.Gold;
}

void ApplyExchange(OwnCharacterState& own, const OwnConfirmed&) {
  // Heard again, it is no answer to what he has said since.
  if (!own.Exchange->Active || std::exchange(own.Exchange->OwnConfirmed, true)) return;
  own.Exchange->LockedUntil = {};
}

void ApplyExchange(OwnCharacterState& own, const PartnerConfirmed&) {
  own.Exchange->PartnerConfirmed = own.Exchange->Active;
}

void ApplyExchange(OwnCharacterState& own, const OwnApproved&) {
  // Copying Active keeps an approval that arrives after the end from counting.
  own.Exchange->Approved = own.Exchange->Active;
  own.Exchange->Pending = false;
}

void ApplyExchange(OwnCharacterState& own, const ExchangeDone&) {
  EndExchange(own);
}

void ApplyExchange(OwnCharacterState& own, const ExchangeEnded&) {
  EndExchange(own);
}

void ApplyOwnOffer(OwnCharacterState& own, const ItemMoveRecord& moved) {
  ExchangeState& exchange = *own.Exchange;
  if (!exchange.Active) return;
  // The answer to an own change lifts the lock, but not while an approval is on its way.
  if (!exchange.Pending) exchange.LockedUntil = {};
  if (moved.Kind == MoveKind::ExchangeGold) {
    exchange.OwnGold = moved.Gold;
    return;
  }
  const bool in = moved.Kind == MoveKind::IntoExchange;
  // Laying bag slot 20 into place 3 has target 3; taking it out again has source 3.
  const std::uint8_t place = in ? moved.Target : moved.Source;
  if (place >= ExchangePlaces) return;
  std::uint8_t& slot = exchange.OwnItemSlots[place];
  // The old slot is released before the new one is held; the other way round, laying the same slot
  // again would lose its bit.
  own.LaidOut.reset(slot);
  slot = in ? moved.Source : std::uint8_t{0};
  if (in) own.LaidOut.set(slot);
}

void EndExchange(OwnCharacterState& own) {
  // The slots are released while the array still tells which they are.
  for (const std::uint8_t slot : own.Exchange->OwnItemSlots) own.LaidOut.reset(slot);
  *own.Exchange = {};
}

void AddExchangeRows(OpcodeTable& table) {
  table.Request<AskExchange>({0x7081, "AskExchange", InWorld});
  table.Event<ExchangeOpened>({0xB081, "ExchangeOpened", InWorld});
  table.Request<ConfirmExchange>({0x7082, "ConfirmExchange", InWorld});
  table.Event<OwnConfirmed>({0xB082, "OwnConfirmed", InWorld});
  table.Event<PartnerConfirmed>({0x3086, "PartnerConfirmed", InWorld});
  table.Request<ApproveExchange>({0x7083, "ApproveExchange", InWorld});
  table.Event<OwnApproved>({0xB083, "OwnApproved", InWorld});
  table.Event<ExchangeDone>({0x3087, "ExchangeDone", InWorld});
  table.Request<CancelExchange>({0x7084, "CancelExchange", InWorld});
  table.Event<ExchangeEnded>({0x4A80, "ExchangeEnded", InWorld});
  table.Event<ExchangeError>({0x4A81, "ExchangeError", InWorld});
  table.Event<PartnerOffer>({0x4A82, "PartnerOffer", InWorld});
}

}  // namespace net
