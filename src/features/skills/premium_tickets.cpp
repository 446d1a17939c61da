/*
 * Keeps one ticket per category from what the session reports, and hands the list to the buff tip
 * box. Messages set an end in real time; Tick drains today's allowance and drops the tickets that
 * have run out. OnSession must come before the box can toggle a ticket, since the request goes
 * through that session.
 */
#include "features/skills/premium_tickets.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {

PremiumTickets::PremiumTickets(hud::HudKit& kit, const engine::Clocks& time)
    : kit_(kit), time_(time), box_(kit) {
  box_.Tickets = [this] { return tickets_; };
  box_.TogglePremiumBuff = [this](const hud::PremiumTicket& ticket) {
    // Sends the wanted state, the reverse of the present one: 0 for a ticket that works, 1 for one
    // that rests. Works stays as it is here until the server reports the change.
    session_->Send(
        net::TogglePremium{ticket.Category, static_cast<std::uint8_t>(ticket.Works ? 0 : 1)});
  };
}

void PremiumTickets::OnHud(hud::GameHud& hud) {
  hud.BuffTip = box_;
}

// A RefId of 0 or an unchanged one keeps what is known; a different one resets the other fields,
// so the caller must set Until afterwards. The reference points into tickets_ and holds only until
// that vector changes.
hud::PremiumTicket& PremiumTickets::OfCategory(std::uint8_t category, std::uint32_t refId) {
  const auto known = std::ranges::find(tickets_, category, &hud::PremiumTicket::Category);
  hud::PremiumTicket& ticket = known != tickets_.end() ? *known : tickets_.emplace_back();
  ticket.Category = category;
  if (refId == 0 || refId == ticket.RefId) return ticket;
  ticket = {.Category = category, .RefId = refId};
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  const gamedata::ObjectRow* row = data.Data().ObjectById(refId);
  if (row) ticket.Name = data.LookUpTextOr(row->NameKey, row->CodeName);
  return ticket;
}

void PremiumTickets::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  tickets_.clear();
  heard_.push_back(session.On<net::PremiumBegan>([this](const net::PremiumBegan& begun) {
    OfCategory(begun.Category, begun.RefId).Until = time_.RealTime() + begun.SecondsLeft;
  }));
  heard_.push_back(session.On<net::PremiumState>([this](const net::PremiumState& state) {
    hud::PremiumTicket& ticket = OfCategory(state.Category, state.RefId);
    ticket.Until = time_.RealTime() + state.SecondsLeft;
    ticket.TodayLeft = state.DailySeconds + state.ExtraSeconds;
    ticket.Works = !state.Paused;
  }));
  heard_.push_back(session.On<net::PremiumToggled>([this](const net::PremiumToggled& toggled) {
    for (hud::PremiumTicket& ticket : tickets_)
      if (ticket.Category == toggled.Category) ticket.Works = toggled.State != 0;
  }));
  heard_.push_back(
      session.On<net::EntityStateChanged>([this, &session](const net::EntityStateChanged& change) {
        if (change.Kind == net::EntityStateChanged::Change::Battle &&
            change.UniqueId == session.OwnCharacter().UniqueId)
          fights_ = change.Value == 1;
      }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { tickets_.clear(); }));
}

void PremiumTickets::Tick(double now) {
  const double passed = now - now_;
  now_ = now;
  // Until is a fixed moment, while TodayLeft shrinks only in battle: 10 becomes 9.5 after half a
  // second of fighting, and never falls below 0.
  for (hud::PremiumTicket& ticket : tickets_)
    if (fights_ && ticket.Works && ticket.TodayLeft > 0)
      ticket.TodayLeft = std::max(0.0, ticket.TodayLeft - passed);
  std::erase_if(tickets_, [now](const hud::PremiumTicket& ticket) { return ticket.Until <= now; });
}

}  // namespace features
