/*
 * Logs a character in again without the player, trying repeatedly with growing pauses. Start
 * stores the login, and Tick leads through waiting, connecting, logging in and joining. Session
 * events only leave notes; Judge weighs them with the session's state, and its verdict leads to
 * Next, to another try through FailTry or to the end through Finish. Finish drops the password, so
 * a later Start needs a whole login again.
 */
#include "login/connection/reconnect_job.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <utility>

#include "net/records/characters.h"
#include "net/records/login.h"
#include "net/session/game_session.h"

namespace login {
namespace {

using enum net::SessionState;
using Kind = ReconnectJob::Verdict::Kind;

// The limit counts for each step by itself, so one try can last about 3 * 40 = 120 before it is
// given up.
constexpr double FirstPause = 1, StepTimeOut = 40;
// Another try can't mend these; wrong passwords would even lock the account.
constexpr int WrongName = 1, Blocked = 2;

}  // namespace

std::string_view NameOf(ReconnectStep step) {
  // Indexed by the enum's value without a check, so a new step needs its name at the same place.
  static constexpr std::array<std::string_view, 7> names{
      "Idle", "Waiting", "Connecting", "LoggingIn", "Joining", "Succeeded", "Failed"};
  return names[static_cast<std::size_t>(step)];
}

std::string_view NameOf(ReconnectResult result) {
  static constexpr std::array<std::string_view, 11> names{
      "None",        "Succeeded",      "GaveUp",      "LoginRefused",
      "LoginDenied", "ImageCodeAsked", "NoCharacter", "GameFilesUpdating",
      "Cancelled",   "PinAsked",       "StallStands"};
  return names[static_cast<std::size_t>(result)];
}

int ReconnectJob::RetryDelay(int tries) {
  static constexpr std::array<int, 8> pauses{1, 2, 3, 5, 8, 13, 20, 30};
  // Tick counts a try before it can fail, so the first failure waits 2, the second 3, and the
  // seventh and later ones 30.
  return pauses[static_cast<std::size_t>(std::clamp(tries, 0, 7))];
}

ReconnectJob::ReconnectJob(net::GameSession& session, Host host)
    : session_(session), host_(std::move(host)) {
  // The handlers only take notes; the step changes in Tick and not in the middle of a session's
  // event.
  heard_.push_back(session.On<net::SessionError>(
      [this](const net::SessionError& error) { sessionError_ = error.Text; }));
  heard_.push_back(session.On<net::LoginAnswer>([this](const net::LoginAnswer& answer) {
    // Judge takes any code but 0 for a refusal, so an accepted login must leave 0.
    loginCode_ = answer.Result == 1 ? 0 : answer.Code;
  }));
  heard_.push_back(session.On<net::OfflineStallAtLogin>(
      [this](const net::OfflineStallAtLogin&) { stallStands_ = true; }));
  heard_.push_back(session.On<net::CharacterAnswer>([this](const net::CharacterAnswer& answer) {
    // Answers to other actions must not touch the flag, which speaks of the list only.
    if (answer.Action == net::CharacterAction::List)
      hasCharacter_ = std::ranges::any_of(answer.Characters, [this](const auto& character) {
        return character.Name == login_.Character;
      });
  }));
}

bool ReconnectJob::IsActive() const {
  return step_ != ReconnectStep::Idle && step_ != ReconnectStep::Succeeded &&
         step_ != ReconnectStep::Failed;
}

void ReconnectJob::Enter(ReconnectStep step, double now) {
  step_ = step;
  stepStartedAt_ = now;
}

void ReconnectJob::Start(double now, Login login) {
  // Trying again can't complete a login that lacks a part, so this ends before anything connects.
  if (login.User.empty() || login.Password.empty() || login.Character.empty())
    return Finish(ReconnectResult::Cancelled, "nothing to log in with");
  login_ = std::move(login);
  result_ = ReconnectResult::None;
  lastError_.clear();
  Enter(ReconnectStep::Waiting, now);
  nextTryAt_ = now + FirstPause;
}

ReconnectJob::Verdict ReconnectJob::Judge(ReconnectStep step, const View& view) {
  const bool late = view.Waited > StepTimeOut;
  // The reason stays empty here, by which Tick knows a step that ran out of time and names it.
  const Verdict waits{.Then = late ? Kind::Fail : Kind::Wait};
  switch (step) {
    case ReconnectStep::Connecting:
      if (view.State == ReadyToLogin) return {Kind::Next};
      // Only Closed is a failure; a session still Disconnected has until the time limit.
      if (view.State == Closed) return {Kind::Fail, {}, "no connection"};
      return waits;
    case ReconnectStep::LoggingIn:
      if (view.State == ImageCodeAsked)
        return {Kind::Finish, ReconnectResult::ImageCodeAsked,
                "the server asks for the image code"};
      // Comes before the login code, so a standing stall ends the job even if a code was noted
      // too.
      if (view.StallStands)
        return {Kind::Finish, ReconnectResult::StallStands, "the character keeps a stall"};
      // The session is at ReadyToLogin before the answer as well, so only a code tells a refusal
      // from waiting.
      if (view.State == ReadyToLogin && view.LoginCode != 0) {
        // The empty reason lets Tick put in the session's own error text.
        if (view.LoginCode == WrongName || view.LoginCode == net::LoginAnswer::WrongPassword)
          return {Kind::Finish, ReconnectResult::LoginRefused, {}, true};
        if (view.LoginCode == Blocked)
          return {Kind::Finish, ReconnectResult::LoginDenied, {}, true};
        return {Kind::Fail, {}, "login refused"};
      }
      if (view.State == CharacterSelection) {
        // The list must have been noted before the session reaches this state; otherwise the job
        // ends with NoCharacter.
        if (view.HasCharacter) return {Kind::Next};
        return {Kind::Finish, ReconnectResult::NoCharacter, "no character", true};
      }
      if (view.State == Closed) return {Kind::Fail, {}, "the connection closed while logging in"};
      return waits;
    case ReconnectStep::Joining:
      if (view.State == InGame) return {Kind::Finish, ReconnectResult::Succeeded};
      // Must come before the next test: PasscodeFlow puts a joining session back to
      // CharacterSelection when the PIN is asked, which would pass for a refused join.
      if (view.PinAsked)
        return {Kind::Finish, ReconnectResult::PinAsked, "the server asks for the PIN"};
      if (view.State == CharacterSelection) return {Kind::Fail, {}, "the join was refused"};
      if (view.State == Closed) return {Kind::Fail, {}, "the connection closed while joining"};
      return waits;
    default:
      return {};
  }
}

void ReconnectJob::Tick(double now) {
  if (!IsActive()) return;
  // Tested in every active step, so an update also ends a job that is only pausing between tries.
  if (host_.Blocked && host_.Blocked())
    return Finish(ReconnectResult::GameFilesUpdating, "the game files are being updated");
  if (step_ == ReconnectStep::Waiting) {
    if (now < nextTryAt_) return;
    ++tries_;
    // Notes of the last try would be judged as this one's, so they go before Connect, which may
    // already cause new ones.
    sessionError_.clear();
    loginCode_ = 0;
    hasCharacter_ = stallStands_ = false;
    Enter(ReconnectStep::Connecting, now);
    return host_.Connect();
  }

  const Verdict verdict = Judge(step_, {.State = session_.State(),
                                        .LoginCode = loginCode_,
                                        .HasCharacter = hasCharacter_,
                                        .PinAsked = host_.PinAsked && host_.PinAsked(),
                                        .StallStands = stallStands_,
                                        .Waited = now - stepStartedAt_});
  if (verdict.Then == Kind::Wait) return;
  if (verdict.Then == Kind::Next) return Next(now);
  std::string reason(verdict.Reason);
  if (verdict.Then == Kind::Fail) {
    // A timeout is named by its step. Otherwise the session's error text wins over Judge's short
    // reason, which gets the code added if there is one.
    if (reason.empty())
      reason = fmt::format("no answer in {}", NameOf(step_));
    else if (!sessionError_.empty())
      reason = sessionError_;
    else if (loginCode_ != 0)
      reason += fmt::format(" (code {})", loginCode_);
    return FailTry(std::move(reason), now);
  }
  if (reason.empty()) reason = sessionError_;
  if (verdict.Result == ReconnectResult::NoCharacter) reason += " " + login_.Character;
  // Not set for an image code, a PIN or a stall, where the session stays open as it is.
  if (verdict.Closes) session_.Close();
  Finish(verdict.Result, verdict.Result == ReconnectResult::Succeeded ? "" : std::move(reason));
}

void ReconnectJob::Next(double now) {
  // Judge says Next in two steps only, so the other branch is a login whose character was found.
  if (step_ == ReconnectStep::Connecting) {
    Enter(ReconnectStep::LoggingIn, now);
    session_.Login(login_.User, login_.Password, login_.ShardId);
  } else {
    Enter(ReconnectStep::Joining, now);
    session_.JoinGame(login_.Character);
  }
}

void ReconnectJob::FailTry(std::string reason, double now) {
  // Closed before the pause, so the next try doesn't start on top of this connection.
  if (session_.State() != Disconnected && session_.State() != Closed) session_.Close();
  if (tries_ >= MaxTries) return Finish(ReconnectResult::GaveUp, std::move(reason));
  lastError_ = std::move(reason);
  Enter(ReconnectStep::Waiting, now);
  nextTryAt_ = now + RetryDelay(tries_);
}

void ReconnectJob::Finish(ReconnectResult result, std::string reason) {
  result_ = result;
  // An empty reason, as on success, leaves the text of the last failed try in place.
  if (!reason.empty()) lastError_ = std::move(reason);
  login_.Password.clear();
  step_ = result == ReconnectResult::Succeeded ? ReconnectStep::Succeeded : ReconnectStep::Failed;
}

void ReconnectJob::Cancel() {
  if (!IsActive()) return;
  // While waiting, this job has no connection of its own: none was made yet, or FailTry has closed
  // it.
  if (step_ != ReconnectStep::Waiting) session_.Close();
  Finish(ReconnectResult::Cancelled, "cancelled");
}

}  // namespace login
