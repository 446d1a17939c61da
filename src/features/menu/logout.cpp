/*
 * Carries a logout from the player's request to the server's answer. RequestLogout only sends; the
 * countdown begins, stops or ends when the session's events say so, and Tick tells the remaining
 * seconds. Setting out or loading another world asks the server to cancel, through TakeBack.
 * OnSession must come before a request can be sent.
 */
#include "features/menu/logout.h"

#include <string>
#include <utility>

#include "features/messages/game_messages.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

using net::LogoutMode;

namespace {

constexpr std::uint8_t Messages = 15;  // the category of refusals

}  // namespace

Logout::Logout(GameMessages& messages, Host host) : messages_(messages), host_(std::move(host)) {}

void Logout::OnSession(net::GameSession& session) {
  session_ = &session;
  leaving_ = false;
  heard_.clear();
  heard_.push_back(session.On<net::LogoutCountdown>([this](const net::LogoutCountdown& countdown) {
    if (countdown.Result.Done())
      Begin(countdown.Seconds);
    else
      messages_.ShowGameMessage(Messages, countdown.Result.Code);
  }));
  heard_.push_back(session.On<net::LogoutCancelled>([this](const net::LogoutCancelled& cancelled) {
    if (cancelled.Result.Done())
      StopLogoutCountdown();
    else
      messages_.ShowGameMessage(Messages, cancelled.Result.Code);
  }));
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& change) {
        // Outside the world no countdown can go on, so it is dropped without a message.
        if (!net::InWorld.Has(change.State)) leaving_ = false;
        // Whoever goes elsewhere stays in the game, whether or not the server thinks of that.
        if (change.State == net::SessionState::LoadingWorld) TakeBack();
      }));
  heard_.push_back(session.On<net::LogoutDone>([this](const net::LogoutDone& done) {
    leaving_ = false;
    if (done.Mode == LogoutMode::Leave) host_.Quit();
  }));
}

void Logout::OnRegistry(world::EntityManager& registry) {
  takesOver_ = registry.Taps.TakesOver.Subscribe([this] { TakeBack(); });
}

void Logout::TakeBack() {
  // The order matters: takenBack_ is set only while a countdown runs, so walking beforehand
  // doesn't use up its one cancel request. Begin allows it again.
  if (!leaving_ || std::exchange(takenBack_, true)) return;
  session_->Send(net::CancelLogout{});
}

void Logout::Begin(int seconds) {
  leaving_ = true;
  takenBack_ = false;
  left_ = seconds;
  nextAt_ = -1;
}

void Logout::StopLogoutCountdown() {
  // A cancellation without a countdown stays silent.
  if (!leaving_) return;
  leaving_ = false;
  messages_.Tell(messages_.TextOf("UIIT_MSG_LOGOUT_REMAIN_TIME_CANCLE"));
}

void Logout::Tick(double now) {
  if (!leaving_ || left_ <= 0 || (nextAt_ >= 0 && now < nextAt_)) return;
  messages_.Tell(messages_.TextOf("UIIT_MSG_LOGOUT_REMAIN_TIME", {std::to_string(left_--)}));
  // Counts from the planned second, not from now, so late ticks don't add up: first told at 10.0,
  // then at 11.3, the next is due at 12.0. At zero the telling ends, but leaving_ stays set until
  // the session reports an end.
  nextAt_ = (nextAt_ < 0 ? now : nextAt_) + 1;
}

bool Logout::IsAlone() const {
  return session_ && session_->IsAlone();
}

void Logout::RequestLogout(LogoutMode mode) {
  // The mode is ignored while leaving. Nothing changes here until the server answers.
  if (leaving_)
    session_->Send(net::CancelLogout{});
  else
    session_->Send(net::Logout{mode});
}

}  // namespace features
