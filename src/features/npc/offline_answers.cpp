/*
 * Plays the part of the server towards the player's dealings with NPCs: requests sent through the
 * session are answered here by raising the messages that a server's reply would bring. Item moves
 * come in through the handlers set in the constructor, the other requests through those set in
 * OnSession. Deals are planned by the rules from the player's own character, then the result is
 * raised and the gold follows through Pay. Shops, taxes and gates depend on finding the NPC in the
 * surroundings, so OnWorld has to have supplied them, and OnSession has to come before any
 * request, as session_ is used without a test.
 */
#include "features/npc/offline_answers.h"

#include <algorithm>

#include "features/items/offline_answers.h"
#include "features/own/offline_journeys.h"
#include "features/targets/offline_answers.h"
#include "features/targets/own_side.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/shop_table.h"
#include "gamedata/tables/teleport_rows.h"
#include "net/records/fortress_desk.h"
#include "net/records/quest_talks.h"
#include "net/records/storages.h"
#include "net/records/trade_prices.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/passages.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "rules/trade_goods.h"
#include "world/entities/entity_manager.h"

namespace features {

using net::MoveKind;
using net::TalkOption;

NpcAnswers::NpcAnswers(const rules::Tables& tables, const OwnSide& side, OfflineJourneys& journeys,
                       ItemAnswers& things, TargetAnswers& targets)
    : tables_(tables), side_(side), journeys_(journeys) {
  // Trade tells these kinds apart again by the wish itself. The handlers capture this, so the
  // object has to live as long as somebody may call them.
  for (const MoveKind kind : {MoveKind::Buy, MoveKind::BuyWithTokens, MoveKind::Sell,
                              MoveKind::BuyIntoTransport, MoveKind::SellFromTransport})
    things.On(kind, [this](const net::ItemMove& wish) { Trade(wish); });
  // The number passed here is the kind of NPC, not its entity id, so the description needs no look
  // at the surroundings.
  targets.Describe = [this](std::uint32_t refId, net::NpcSelectAnswer& answer) {
    Describe(refId, answer);
  };
}

void NpcAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::ChooseTalkOption>([this](const net::ChooseTalkOption& choice) {
    // Goes out before the option is granted, so whoever opens a shop on that answer has already
    // been told what StillThere yields.
    TellSold();
    session_->Raise(net::TalkOptionAnswered{{}, choice.Option});
    // The option is granted even when the NPC can't be found; just the callback is left out then,
    // since it needs the number of the kind.
    if (const gamedata::ObjectRow* npc = RowOf(choice.NpcId)) Granted(choice.Option, npc->Id);
  });
  session.Answer<net::OpenStorage>(
      [this](const net::OpenStorage&) { OpenStore(net::BagKind::Storage); });
  session.Answer<net::OpenGuildStorage>(
      [this](const net::OpenGuildStorage&) { OpenStore(net::BagKind::GuildStorage); });
  // From here on five requests are accepted and nothing is raised for them, so no caller may wait
  // for a reply.
  session.Answer<net::CloseGuildStorage>([](const net::CloseGuildStorage&) {});
  session.Answer<net::AskTradePrices>([](const net::AskTradePrices&) {});
  session.Answer<net::PickNpcLine>([](const net::PickNpcLine&) {});
  session.Answer<net::ChooseAtFortress>([](const net::ChooseAtFortress&) {});
  session.Answer<net::OrderFromForge>([](const net::OrderFromForge&) {});
  AnswerTravellers();
  session.Answer<net::BuyBack>([this](const net::BuyBack& wish) {
    const auto bought =
        rules::PlanBuyBack(session_->OwnCharacter(), tables_, wish.Entry, TaxOf(wish.NpcId));
    // The plan was made before anything is raised. The item's message goes first, then the gold,
    // and TellSold last, because it reads the character anew.
    session_->Raise(bought.Message);
    Pay(bought.Gold);
    TellSold();
  });
  session.Answer<net::RepairItem>([this](const net::RepairItem& wish) {
    const auto repaired = rules::PlanRepair(session_->OwnCharacter(), tables_, wish.Slot);
    // A repair that costs nothing raises this message alone, because Pay stays silent at 0.
    session_->Raise(repaired.Message);
    Pay(repaired.Gold);
  });
  session.Answer<net::RepairAll>([this](const net::RepairAll&) {
    const auto repaired = rules::PlanRepairOfAll(session_->OwnCharacter(), tables_);
    session_->Raise(repaired.Message);
    Pay(repaired.Gold);
  });
}

// Goes from the entity's id to its kind and from there to the row. Each step may fail, so a caller
// has to expect null also when the entity is there but its kind has no row.
const gamedata::ObjectRow* NpcAnswers::RowOf(std::uint32_t npc) const {
  const world::EntityManager* registry = around_.Entities.Get();
  const world::EntityRecord* one = registry ? registry->Entities.Find(npc) : nullptr;
  return one ? tables_.Data().ObjectById(one->Spawn.RefId) : nullptr;
}

// The first list that isn't empty wins: the staged options, then those of a gate if the kind has
// passages, then those of an ordinary merchant. A gate with nothing staged thus answers with
// Destinations as its chosen option.
void NpcAnswers::Describe(std::uint32_t refId, net::NpcSelectAnswer& answer) const {
  answer.TalkOptions = Options;
  const gamedata::ObjectRow* row = tables_.Data().ObjectById(refId);
  if (answer.TalkOptions.empty() && !rules::PassagesOf(tables_, refId).empty())
    answer.TalkOptions = {TalkOption::Destinations, TalkOption::RevivalPoint};
  if (answer.TalkOptions.empty())
    answer.TalkOptions = {TalkOption::Quests, TalkOption::Shop, TalkOption::CloseWithStore,
                          TalkOption::Storage};
  // front() needs a list with something in it, which the two fallbacks above ensure.
  answer.Option = static_cast<std::uint8_t>(answer.TalkOptions.front());
  if (const auto* fortress = row ? rules::FortressOver(tables_, row->CodeName) : nullptr) {
    answer.FortressId = fortress->Id;
    answer.Tax = static_cast<std::int16_t>(fortress->Tax);
  }
  if (!SafeTrade) return;
  answer.SafeTrade = 1;
  answer.SafeTradeGoal = 8;
}

// Describe reports the fortress's plain rate, while this one also takes into account whether the
// player's side holds it. Without an NPC in view or a fortress over it the tax is 0.
int NpcAnswers::TaxOf(std::uint32_t npc) const {
  const gamedata::ObjectRow* row = RowOf(npc);
  const auto* fortress = row ? rules::FortressOver(tables_, row->CodeName) : nullptr;
  return fortress ? rules::TaxFor(fortress->Tax, side_.HoldsFortress(fortress->Id)) : 0;
}

// The message carries the new total and not the difference: with 1000 in the purse and -300 to
// pay, 700 is raised. The purse isn't tested here, so a plan has to refuse what can't be paid.
void NpcAnswers::Pay(std::int64_t gold) {
  if (gold == 0) return;
  const auto purse = static_cast<std::int64_t>(session_->OwnCharacter().Gold);
  session_->Raise(net::OwnValue{net::OwnValue::Which::Gold, purse + gold});
}

void NpcAnswers::TellSold() {
  session_->Raise(rules::StillThere(session_->OwnCharacter()));
}

void NpcAnswers::Trade(const net::ItemMove& wish) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // The refusal stands unless a plan replaces it, which covers an NPC out of view and a shop that
  // has no such good in that tab and slot.
  rules::Trade trade{{{.Result = net::Result::Refused(rules::ItemGone)}}};
  if (wish.Kind == MoveKind::Sell) {
    trade = rules::PlanSale(own, tables_, wish);
  } else if (wish.Kind == MoveKind::SellFromTransport) {
    constexpr int AsUsual = 100;
    trade = rules::PlanUnloading(own, tables_, wish, AsUsual);
  } else if (const gamedata::ObjectRow* npc = RowOf(wish.NpcId)) {
    if (const auto* good = tables_.Data().Shops->Find(npc->CodeName, wish.Tab, wish.ShopSlot))
      trade = (wish.Kind == MoveKind::BuyIntoTransport ? rules::PlanLoading : rules::PlanPurchase)(
          own, tables_, *good, wish, TaxOf(wish.NpcId));
  }
  // One deal may consist of several moves; all of them go out before the gold changes.
  for (const net::ItemMoveRecord& move : trade.Moves) session_->Raise(net::ItemMoved{move});
  Pay(trade.Gold);
  if (wish.Kind == MoveKind::Sell) TellSold();
}

void NpcAnswers::OpenStore(net::BagKind kind) {
  constexpr std::uint8_t Slots = 150;
  // The store is at least 150 slots large: a bag of size 0 is shown with 150, one of 180 keeps its
  // 180.
  const net::Bag& bag = session_->ChangeOwn({}).Bags[{kind}];
  const net::StoreContents contents{{}, bag.Gold, std::max(bag.Size, Slots), bag.Items};
  if (kind == net::BagKind::Storage)
    session_->Raise(net::StorageOpened{contents});
  else
    session_->Raise(net::GuildStorageOpened{contents});
}

// Relies on session_, so OnSession calls it after setting that.
void NpcAnswers::AnswerTravellers() {
  session_->Answer<net::Teleport>([this](const net::Teleport& wish) { Carry(wish); });
  session_->Answer<net::SetRevivalPoint>([this](const net::SetRevivalPoint&) {
    journeys_.SettleHere();
    session_->Raise(net::RevivalPointSet{});
  });
  session_->Answer<net::TeleportService>(
      [this](const net::TeleportService&) { journeys_.GoHome(); });
}

void NpcAnswers::Carry(const net::Teleport& wish) {
  const gamedata::ObjectRow* gate = RowOf(wish.NpcId);
  const auto passages = gate ? rules::PassagesOf(tables_, gate->Id) : std::vector<rules::Passage>();
  const auto passage = std::ranges::find_if(
      passages, [&](const rules::Passage& one) { return one.To->Id == wish.Destination; });
  // Starts as a refusal, so that a missing gate, an unknown destination or another way of
  // travelling all end in one. Just RefusalOf can turn it into 0, and it runs only with a passage
  // found; that is why passage may be dereferenced further down.
  std::uint16_t code = rules::ItemGone;
  const int tax = TaxOf(wish.NpcId);
  if (wish.Leads == net::Teleport::Way::ToPlace && passage != passages.end())
    code = rules::RefusalOf(session_->OwnCharacter(), *passage->Way, tax);
  if (code != 0) return session_->Raise(net::GateAnswered{wish.NpcId, 2, code});
  // The fare uses the same tax as the refusal test above, so what was found affordable is what is
  // taken.
  Pay(-rules::FareOf(*passage->Way, tax));
  // 1 grants and 2 refuses, the latter with its code. The answer precedes the journey, so the
  // gate's request is settled before the player is moved.
  session_->Raise(net::GateAnswered{wish.NpcId, 1, 0});
  journeys_.Travel(rules::ArrivalAt(*passage->To));
}

}  // namespace features
