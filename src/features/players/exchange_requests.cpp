/*
 * Asks other players for an exchange and words the question when one of them asks. The constructor
 * registers that wording, OnSession shows the codes of exchanges that failed, and both ways in
 * from the HUD end in AskExchangeRequest. That one goes by the time of the last Tick and by when
 * the last request was sent, and leaves it to the rules whether another may go out.
 */
#include "features/players/exchange_requests.h"

#include "features/items/item_use.h"
#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/guard/guard_values.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "rules/revival.h"
#include "rules/things.h"

namespace features {
namespace {

constexpr std::uint8_t Things = 1;  // the category of their messages

}  // namespace

ExchangeRequests::ExchangeRequests(const Services& services) : services_(services) {
  // The handler keeps this, so the object has to stay in place for as long as Questions may call
  // it.
  services_.Questions.On(net::InvitationKind::Exchange,
                         [this](const net::Invited& asks) -> std::optional<PlayerQuestions::Words> {
                           // Read at each request, so a change of the option counts from the next
                           // one on.
                           if (!services_.Options.Current().ExchangeRequests) return std::nullopt;
                           return PlayerQuestions::Words{
                               services_.People.ShownNameOf(asks.AskerId),
                               services_.Messages.TextOf("TVM_EXCHANGE_QUESTION")};
                         });
}

void ExchangeRequests::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::ExchangeOpened>([this](const net::ExchangeOpened& opened) {
    if (!opened.Result.Done()) services_.Messages.ShowGameMessage(Things, opened.Result.Code);
  }));
  heard_.push_back(session.On<net::ExchangeError>([this](const net::ExchangeError& error) {
    services_.Messages.ShowGameMessage(Things, error.Code);
  }));
}

void ExchangeRequests::OnHud(hud::GameHud& hud) {
  hud.PlayerMenu->AskExchange = [this](std::uint32_t id) { AskExchangeRequest(id); };
  hud.ExchangeRequest = [this] { AskExchangeRequest(services_.People.FacedPlayer()); };
}

void ExchangeRequests::Tick(double now) {
  now_ = std::chrono::duration_cast<rules::ExchangeTime>(std::chrono::duration<double>(now));
}

void ExchangeRequests::AskExchangeRequest(std::uint32_t id) {
  constexpr int Requests = hud::SystemLogPanel::Restriction;
  GameMessages& messages = services_.Messages;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // Checked before the target, so a dead or busy player hears of that first, whoever he faces.
  if (rules::IsDead(own) || services_.Use.Busy())
    return messages.ShowGameMessage(Things, rules::CannotLieThere);
  const std::uint32_t player = services_.People.PlayerIdForEntity(id);
  if (player == 0) return messages.Tell(messages.TextOf("TVM_EXCHANGE_NOBODY"));
  const auto verdict = rules::VerdictOnRequest(
      *own.Exchange, player, own.UniqueId, now_, askedAt_,
      rules::ExchangePause(services_.Guard.GuardValueOf(net::GuardFeature::ExchangePause)));
  // A wait is told with its seconds; a refusal without a wait ends silently below.
  if (verdict.WaitSeconds > 0)
    return messages.AddSystemLogLine(
        messages.TextOf("TVM_EXCHANGE_WAIT", {std::to_string(verdict.WaitSeconds)}), Requests);
  if (!verdict.Allowed || !session_->Send(net::AskExchange{player})) return;
  // Noted after the sending has worked, so a request that didn't go out starts no new pause.
  askedAt_ = now_;
  messages.AddSystemLogLine(
      messages.TextOf("UIIT_MSG_DEAL_ASKING", {services_.People.ShownNameOf(player)}), Requests);
}

}  // namespace features
