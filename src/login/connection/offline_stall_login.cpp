/*
 * Handles a login that meets the player's own offline stall. The server's message raises a
 * question, and confirming it asks the server to end the stall and starts a countdown. Tick shows
 * the seconds left and then repeats the login with the password still held by the login flow. Word
 * from the server that the stall has ended can shorten the wait, and leaving the ReadyToLogin
 * state calls everything off.
 */
#include "login/connection/offline_stall_login.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/log/app_log.h"
#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "net/records/login.h"
#include "net/session/game_session.h"

namespace login {
namespace {

constexpr double UntilLogin = 5, OnceItHasEnded = 2;  // seconds

}  // namespace

void OfflineStallLogin::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::OfflineStallAtLogin>([this](const net::OfflineStallAtLogin& stall) {
        // Any other kind needs no answer from the player, so the question goes and the login
        // follows soon.
        if (stall.Kind == net::OfflineStallAtLogin::Message::Stands) return OnOfflineStallAtLogin();
        question_.CloseAll();
        WaitOfflineStallLogin(OnceItHasEnded);
      }));
  // Logged in, or without a line: whatever stood there is about something else.
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& changed) {
        if (changed.State == net::SessionState::ReadyToLogin) return;
        question_.CloseAll();
        Rest();
      }));
}

void OfflineStallLogin::OnOfflineStallAtLogin() {
  const auto text = [this](std::string_view key, std::string_view otherwise) {
    return std::string(data_.LookUpTextOr(key, otherwise));
  };
  // A new question ends an older countdown, which would otherwise log in before the player has
  // answered.
  Rest();
  question_.CloseAll();
  question_.Ask({.Title = text("UIIT_STT_STALL", "Stall"),
                 .Text = text("TVM_STALL_OFF_LOGIN_ASK", ""),
                 .Answers = {{text("UIIT_CTL_CONFIRM", "Confirm"),
                              [this] { OnOfflineStallLoginChoice(true); }},
                             {text("UIO_COMMON_CTL_CANCEL", "Cancel"),
                              [this] { OnOfflineStallLoginChoice(false); }}},
                 .Unexpected = true});
}

void OfflineStallLogin::OnOfflineStallLoginChoice(bool disconnect) {
  engine::LogGame(std::string("STALL offline login: ") +
                  (disconnect ? "disconnect (0x123A)" : "cancel"));
  // The wait starts only if the message went out. Cancel starts none, so no login follows.
  if (disconnect && session_->Send(net::EndOfflineStall{})) WaitOfflineStallLogin(UntilLogin);
}

void OfflineStallLogin::WaitOfflineStallLogin(double seconds) {
  // The earlier time wins. Confirmed at 100, the login is due at 105; an end reported at 101
  // brings it to 103, but one at 104 leaves it at 105.
  loginAt_ = std::min(loginAt_.value_or(now_ + seconds), now_ + seconds);
}

void OfflineStallLogin::Rest() {
  // The status text is cleared only when a countdown was running, since otherwise it may belong to
  // someone else.
  if (!loginAt_) return;
  loginAt_.reset();
  shown_.LoginStatusText.clear();
}

void OfflineStallLogin::Tick(double now) {
  now_ = now;
  if (!loginAt_) return;
  if (now < *loginAt_) {
    // Rounded up, so 4.2 seconds show as 5 and the text never says 0.
    const auto left = static_cast<int>(std::ceil(*loginAt_ - now));
    shown_.LoginStatusText =
        engine::FillText(data_.LookUpText("TVM_STALL_OFF_LOGIN_WAIT"), {std::to_string(left)});
    return;
  }
  // The countdown ends before the login is sent, so it sends one login and not another on every
  // tick. Without a password nothing is sent.
  Rest();
  if (!flow_.Password.empty()) flow_.SendLogin();
}

}  // namespace login
