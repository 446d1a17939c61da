#include "features/players/exchange_requests.h"

#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "hud/game_hud.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/exchange.h"
#include "net/session/game_session.h"

namespace features {

void ExchangeRequests::OnSession(net::GameSession& session) {
  session_ = &session;
  // Whoever waits for that is told at once.
  opened_ = session.On<net::ExchangeOpened>([this](const net::ExchangeOpened& opened) {
    constexpr std::uint8_t Refusals = 1;  // the category of their texts
    if (opened.Result.Done())
      session_->Send(net::CancelExchange{});
    else
      messages_.ShowGameMessage(Refusals, opened.Result.Code);
  });
}

void ExchangeRequests::OnHud(hud::GameHud& hud) {
  hud.PlayerMenu->AskExchange = [this](std::uint32_t id) { AskExchange(id); };
}

void ExchangeRequests::AskExchange(std::uint32_t id) {
  if (session_->Send(net::AskExchange{id}))
    messages_.AddSystemLogLine(messages_.TextOf("UIIT_MSG_DEAL_ASKING", {people_.ShownNameOf(id)}),
                               hud::SystemLogPanel::Restriction);
}

}  // namespace features
