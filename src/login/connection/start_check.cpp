/*
 * Runs the version check before the login form and afterwards keeps a gateway connection ready
 * behind the form. Tick leads from Begin through Waiting and Checking to Done, and several of
 * these steps can fall into one call. Waiting gives the lists and region pings a chance to settle,
 * Checking connects and judges the outcome, and Done watches for a closed gateway or a newly
 * chosen region. The decisions are kept apart from the state, in StartCheckDecision and
 * GatewayReconnectDue, which work on the values they are given.
 */
#include "login/connection/start_check.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <string_view>
#include <utility>

#include "engine/log/app_log.h"
#include "login/connection/gateway_regions.h"
#include "login/error_line.h"
#include "login/server_address.h"

namespace login {
namespace {

using enum net::SessionState;

// The states with no connection under way. WatchStartGateway is narrower and counts Closed alone.
constexpr net::StateSet Idle{Disconnected, Closed};
constexpr int MostTries = 3;
constexpr double TimeOut = 20, LongestWait = 7, RegionWait = 4;
constexpr double ClosedBeforeRetry = 10, BetweenRetries = 30;

// Tools that need no login.
constexpr std::array<std::string_view, 15> OffSwitches{
    "-world",       "-dungeon",    "-model",     "-browse",      "-efpview",
    "-efpbatch",    "-origbatch",  "-noui",      "-charselect",  "-logintour",
    "-loginstatus", "-skillsweep", "-knocktest", "-fakeloading", "-fakestartload"};

void Log(const std::string& text) {
  engine::AppendLogLine("start check: " + text);
}

}  // namespace

// lastRetry_ starts a full interval before zero, so the first reconnect need not wait 30 seconds
// for a retry that never was.
StartCheck::StartCheck(Host host, GatewayRegions& regions, const ServerAddress& server,
                       ErrorLine& errors)
    : host_(std::move(host)),
      regions_(regions),
      server_(server),
      errors_(errors),
      lastRetry_(-BetweenRetries) {}

// The first match wins, so the order is part of the rule: -startcheck beats every other switch.
// The names in OffSwitches come before the prefix test, or -fakeloading would give Staged instead
// of Off.
StartCheck::Choice StartCheck::StartCheckMode(std::span<const std::string> arguments) {
  const auto given = [&](std::string_view name) {
    return std::ranges::find(arguments, name) != arguments.end();
  };
  if (given("-startcheck")) return {};
  if (given("-nostartcheck")) return {Mode::Off, "-nostartcheck"};
  for (const std::string_view name : OffSwitches)
    if (given(name)) return {Mode::Off, std::string(name)};
  for (const std::string& argument : arguments)
    if (argument.starts_with("-fake")) return {Mode::Staged, argument};
  return {};
}

void StartCheck::BeginStartCheck(const Choice& choice) {
  if (choice.Kind == Mode::Off) {
    // With wanted_ off, Done means rest: Tick doesn't watch the gateway and RestartStartCheck does
    // nothing.
    wanted_ = false;
    stage_ = Stage::Done;
    return Log("off (" + choice.Reason + "): the version check waits for the login press");
  }
  staged_ = choice.Kind == Mode::Staged;
  if (staged_)
    Log("offline (" + choice.Reason + "): no gateway before the form" +
        (FakeVersionCheck ? ", -fakepatch here" : ""));
}

// There is no time at hand here, so the stage goes back to Begin and the next Tick sets since_ as
// it enters Waiting.
void StartCheck::RestartStartCheck() {
  if (!wanted_) return;
  stage_ = Stage::Begin;
  tries_ = 0;
}

bool StartCheck::IsChecking() const {
  return (stage_ == Stage::Waiting || stage_ == Stage::Checking) && !host_.FilesBusy();
}

void StartCheck::Enter(Stage stage, double now) {
  stage_ = stage;
  since_ = now;
}

void StartCheck::Tick(double now) {
  if (!host_.Ready()) return;
  // Whoever was faster than the check needs none.
  if (stage_ < Stage::Checking && !Idle.Has(host_.State())) Enter(Stage::Done, now);
  if (stage_ == Stage::Begin) Enter(Stage::Waiting, now);
  if (stage_ == Stage::Waiting && MayBegin(now)) {
    Enter(Stage::Checking, now);
    StartVersionCheck();
  }
  if (stage_ == Stage::Checking) return StepStartCheck(now);
  if (stage_ == Stage::Done && wanted_) WatchStartGateway(now);
}

// Staged runs begin at once. Others need the lists and then settled regions or 4 seconds: lists
// read after 1 second with regions still open mean a start at 4. After 7 seconds it begins in any
// case.
bool StartCheck::MayBegin(double now) const {
  const double waited = now - since_;
  return staged_ || waited >= LongestWait ||
         (host_.ListsRead() && (regions_.IsSettled() || waited >= RegionWait));
}

// A fake check takes the place of the real one. A staged run without it starts nothing, and
// StepStartCheck lets it end after FakeWait.
void StartCheck::StartVersionCheck() {
  if (FakeVersionCheck) return FakeVersionCheck();
  if (staged_) return;
  Log(fmt::format("the version check before the login form (gateway {}:{}, version {})",
                  server_.ServerHost, server_.ServerPort, host_.Version()));
  ++tries_;
  Connect();
}

void StartCheck::Connect() {
  // Any connection made here answers the wish for the chosen region's gateway; left set, the flag
  // would make WatchStartGateway connect again on each Tick.
  regions_.RegionGatewayWanted = false;
  host_.Connect();
}

// Busy comes first, so nothing ends or retries during an update. An idle session with an error
// shown has its answer; one that fell silent is tried again. The first connection counts as try 1,
// so two retries follow before the end at 3.
StartCheck::Decision StartCheck::StartCheckDecision(const Question& now) {
  if (now.Busy) return Decision::Wait;
  if (now.Staged) return now.Elapsed >= now.FakeWait ? Decision::End : Decision::Wait;
  if (now.ShardListIn || (now.Idle && now.ErrorShown)) return Decision::End;
  if (now.Idle) return now.Tries >= MostTries ? Decision::End : Decision::Retry;
  return now.Elapsed >= TimeOut ? Decision::End : Decision::Wait;
}

void StartCheck::StepStartCheck(double now) {
  const net::SessionState state = host_.State();
  // Moving the start along means that the 20 seconds count from the end of the update.
  if (host_.FilesBusy()) since_ = now;  // an update takes its time
  const Decision decision = StartCheckDecision({.Busy = host_.FilesBusy(),
                                                .Staged = staged_ || FakeVersionCheck,
                                                .ShardListIn = state == ReadyToLogin,
                                                .Idle = Idle.Has(state),
                                                .ErrorShown = !errors_.ErrorText.empty(),
                                                .Tries = tries_,
                                                .Elapsed = now - since_,
                                                .FakeWait = FakeWait});
  if (decision == Decision::Retry) {
    // Each try gets its own 20 seconds.
    since_ = now;
    ++tries_;
    Connect();
  }
  if (decision != Decision::End) return;
  // Success, failure and time-out all end here: the form comes in any case, and the error line
  // tells the difference.
  Enter(Stage::Done, now);
  Log(fmt::format("done ({}{}{}), the login form comes", NameOf(state),
                  errors_.ErrorText.empty() ? "" : ": ", errors_.ErrorText));
}

bool StartCheck::GatewayReconnectDue(const Watch& now) {
  return now.FormReady && !now.LoginRuns && !now.UpdateCalledOff &&
         now.ClosedFor >= ClosedBeforeRetry && now.SinceRetry >= BetweenRetries;
}

void StartCheck::WatchStartGateway(double now) {
  const bool formReady = host_.FormShown() && !host_.FilesBusy();
  // -1 stands for not closed and stays below the 10 seconds that a retry asks for. Any other state
  // resets it, so the time counts from the latest closing.
  if (host_.State() != Closed)
    closedSince_ = -1;
  else if (closedSince_ < 0)
    closedSince_ = now;
  // A chosen region waits for the form but for none of the delays below, and leaves lastRetry_ as
  // it was.
  if (regions_.RegionGatewayWanted && formReady) {
    Log(fmt::format("the chosen region's gateway ({}:{})", server_.ServerHost, server_.ServerPort));
    return Connect();
  }
  if (!GatewayReconnectDue({.FormReady = formReady,
                            .LoginRuns = host_.LoginRuns(),
                            .ClosedFor = closedSince_ < 0 ? -1 : now - closedSince_,
                            .SinceRetry = now - lastRetry_,
                            .UpdateCalledOff = host_.UpdateCalledOff()}))
    return;
  Log("the gateway closed while the form stood ready (" + errors_.ErrorText +
      "): connecting again");
  // Set before connecting, so that a gateway which closes again at once is tried every 30 seconds
  // at most.
  lastRetry_ = now;
  // Cleared after the log line above has used it.
  errors_.ErrorText.clear();
  Connect();
}

}  // namespace login
