/*
 * Turns the loss of a session into a run of ReconnectJob, and the job's result into an error line
 * and a Finished event. The session's events set leaving_ and reach OnConnectionLost, which
 * decides whether a job starts; Tick then drives the job to its end. OnSession has to come first,
 * as it sets session_ and makes the subscriptions. Tick has to run without a job too, since a new
 * job starts at the time that the last Tick stored.
 */
#include "login/connection/reconnection.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "login/error_line.h"
#include "net/records/characters.h"
#include "net/records/stalls.h"
#include "net/session/game_session.h"

namespace login {

using engine::AppendLogLine;

Reconnection::Reconnection(Host host, ErrorLine& errors)
    : host_(std::move(host)), errors_(errors) {}

void Reconnection::OnSession(net::GameSession& session) {
  // The job holds a reference to the old session, so it goes before the pointer changes.
  job_.reset();
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::SessionLost>(
      [this](const net::SessionLost& lost) { OnConnectionLost(lost); }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { leaving_ = false; }));
  // A countdown whose result is not Done clears the mark, so a loss after it still leads to a
  // reconnect.
  heard_.push_back(session.On<net::LogoutCountdown>(
      [this](const net::LogoutCountdown& countdown) { leaving_ = countdown.Result.Done(); }));
  heard_.push_back(session.On<net::LogoutCancelled>([this](const auto&) { leaving_ = false; }));
  // Another login would end the stall that has just been left to itself.
  heard_.push_back(
      session.On<net::OfflineStallAnswer>([this](const net::OfflineStallAnswer& answer) {
        if (answer.Result != net::OfflineStallAnswer::Outcome::Started) return;
        leaving_ = true;
        host_.ForgetPassword();
      }));
  heard_.push_back(session.On<net::LogoutDone>([this](const auto&) { host_.ForgetPassword(); }));
}

void Reconnection::OnConnectionLost(const net::SessionLost& lost) {
  AppendLogLine(fmt::format("Connection lost in {}: {}", NameOf(lost.State), lost.Reason));
  if (leaving_) return host_.ForgetPassword();  // as if the server had let him go
  // A loss outside the world is not mended here, and a running job is not replaced by a second
  // one.
  if (!net::InWorld.Has(lost.State) || IsReconnecting()) return;
  const auto& last = session_->LoggedInAs();
  const std::string password = host_.Password();
  if (password.empty() || last.Character.empty() || host_.FilesBusy()) return;
  job_ = std::make_unique<ReconnectJob>(
      *session_, ReconnectJob::Host{host_.Connect, host_.FilesBusy, host_.PinAsked});
  const ReconnectJob::Login login{last.User, password, last.Character, last.ShardId};
  job_->Start(now_, login);
  errors_.ErrorText.clear();
  AppendLogLine(fmt::format("Reconnecting as {} / {}", login.User, login.Character));
}

void Reconnection::Tick(double now) {
  now_ = now;
  if (!job_) return;
  // The job's Tick may begin a try, so the count is taken before it: a change from 1 to 2 writes
  // "Reconnect try 2 of 10".
  const int tries = job_->Tries();
  job_->Tick(now);
  const std::string& error = job_->LastError();
  if (job_->Tries() != tries)
    AppendLogLine(fmt::format("Reconnect try {} of {}{}", job_->Tries(), ReconnectJob::MaxTries,
                              error.empty() ? "" : " (last: " + error + ")"));
  if (job_->IsActive()) return;

  const ReconnectResult result = job_->Result();
  // Read before the reset below, which ends the job and with it the text that error refers to.
  const bool succeeded = result == ReconnectResult::Succeeded, wasRefused = job_->WasRefused();
  AppendLogLine(fmt::format("Reconnect ended: {}{}", NameOf(result),
                            error.empty() || succeeded ? "" : " (" + error + ")"));
  job_.reset();
  switch (result) {
    case ReconnectResult::Succeeded:
      errors_.ErrorText.clear();
      break;
    case ReconnectResult::ImageCodeAsked:
    case ReconnectResult::GameFilesUpdating:
    case ReconnectResult::PinAsked:
    case ReconnectResult::StallStands:
      break;  // another screen takes over
    case ReconnectResult::LoginRefused:
    case ReconnectResult::LoginDenied:
      break;  // the line says why already
    default:
      ShowFailure(result == ReconnectResult::GaveUp && wasRefused);
  }
  // Raised after the reset, so a listener that asks IsReconnecting gets false.
  Finished.Raise(succeeded);
}

// A server that answers, but lets nobody in, has said why: somebody else may play with the account.
void Reconnection::ShowFailure(bool wasRefused) {
  // Taken before Show is called, so that the server's reason can stand in front of the general
  // line.
  const std::string why = wasRefused ? errors_.ErrorText : std::string();
  errors_.Show("TVM_NET_RECONNECT_FAILED");
  if (!why.empty()) errors_.ErrorText = why + " " + errors_.ErrorText;
}

// Finished is not raised for a cancelled run: the job is gone before the next Tick could see its
// result.
void Reconnection::Cancel() {
  if (!job_) return;
  job_->Cancel();
  Drop();
  host_.ForgetPassword();
  errors_.Show("TVM_NET_RECONNECT_FAILED");
}

void Reconnection::Drop() {
  if (!job_) return;
  job_->Cancel();
  job_.reset();
}

}  // namespace login
