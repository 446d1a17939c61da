/*
 * Sends a logout, takes it back or leaves at once, depending on whether the session is in the
 * world and a countdown runs. The flag for the countdown follows the server's messages, not the
 * requests sent.
 */
#include "features/system/logout.h"

#include "net/session/game_session.h"

namespace features {

using net::LogoutMode;

void Logout::OnSession(net::GameSession& session) {
  session_ = &session;
  counting_ = false;
  heard_.clear();
  heard_.push_back(session.On<net::LogoutCountdown>(
      [this](const net::LogoutCountdown& countdown) { counting_ = countdown.Result.Done(); }));
  heard_.push_back(
      session.On<net::LogoutCancelled>([this](const net::LogoutCancelled&) { counting_ = false; }));
  heard_.push_back(session.On<net::SessionStateChanged>(
      [this](const net::SessionStateChanged&) { counting_ = false; }));
  heard_.push_back(session.On<net::LogoutDone>([this](const net::LogoutDone& done) {
    counting_ = false;
    if (done.Mode == LogoutMode::Leave) host_.Quit();
  }));
}

void Logout::RequestLogout(LogoutMode mode) {
  const bool online = session_ && session_->IsInWorld();
  // A request during the countdown cancels it, whatever its mode, so changing the mode takes two
  // requests.
  if (online && counting_)
    session_->Send(net::CancelLogout{});
  else if (online)
    session_->Send(net::Logout{mode});
  else if (mode == LogoutMode::Leave)
    host_.Quit();
  else
    host_.Leave();
}

}  // namespace features
