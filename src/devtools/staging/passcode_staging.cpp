/*
 * Plays the server's part in the passcode windows while there is no connection. Begin sets a
 * filter that hands the requests of the flow to Answer, and the replies go into the session as if
 * they had come in. Tick drives the rest by time: it asks for the passcode once the list of
 * characters shows, opens the change window, and types into whichever form is open. Without the
 * filter Tick does nothing, and a session that is no longer disconnected removes it.
 */
#include "devtools/staging/passcode_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "app/tornvale_app.h"
#include "engine/core/object.h"
#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "login/connection/passcode_flow.h"
#include "login/start_screens.h"
#include "net/guard/guard_messages.h"
#include "net/records/field_reader.h"
#include "net/session/game_session.h"

namespace devtools {
namespace {

using app::SwitchRow;
using Outcome = net::PasscodeReply::Outcome;

// Measured on the clock that Tick is given.
constexpr double ListPause = 2, HudPause = 3, TypePause = 2;

void Log(const std::string& text) {
  engine::AppendLogLine("PASSCODE fake: " + text);
}

}  // namespace

PasscodeStaging::PasscodeStaging(login::PasscodeFlow& flow, std::function<bool()> listShown)
    : flow_(flow), listShown_(std::move(listShown)) {}

void PasscodeStaging::Join(app::TornvaleApp& app) {
  auto& staging = app.Features.Make<PasscodeStaging>(
      "passcode staging", app.Features.Get<login::PasscodeFlow>(), [&app] {
        // Sought at each call, not kept, since the screens may not be there at that moment.
        const auto* screens = app.Owner().Find<login::StartScreens>();
        return screens && screens->Shown() == login::StartScreen::Characters;
      });
  app.Switches.Add({.Name = "-fakepasscode",
                    .Takes = SwitchRow::Kind::Either,
                    .Act = [&](auto& pin) { staging.Begin(pin); }});
  app.Switches.AddFlag("-fakepasscodeopen", staging.opensPad_);
  app.Switches.AddFlag("-fakepasscoderemember", staging.remembers_);
  app.Switches.AddFlag("-fakepasscodehold", staging.holds_);
  app.Switches.AddText("-fakepasscodetype", staging.typed_);
  app.Switches.Add({.Name = "-fakepasscodechange",
                    .Takes = SwitchRow::Kind::Flag,
                    .At = app::SwitchMoment::HudBuilt,
                    .Act = [&](auto&) { staging.opensChange_ = true; }});
}

// An empty pin is allowed: Ask then has one created instead of entered.
void PasscodeStaging::Begin(const std::string& pin) {
  pin_ = pin;
  flow_.FakeFilter = [this](const net::Packet& request) { Answer(request); };
}

void PasscodeStaging::Tick(double now) {
  if (!flow_.FakeFilter || !session_) return;
  if (session_->State() != net::SessionState::Disconnected) {
    flow_.FakeFilter = nullptr;  // the true one answers
    return;
  }
  // Remembers only the first time the list was shown: seen at 10, the question comes with the
  // first tick from 12 on. Clearing opensPad_ keeps it to one.
  if (opensPad_ && listShown_() && !listSince_) listSince_ = now;
  if (opensPad_ && listSince_ && now - *listSince_ >= ListPause) {
    opensPad_ = false;
    Ask();
  }
  if (opensChange_ && !hudSince_) hudSince_ = now;
  if (opensChange_ && now - *hudSince_ >= HudPause) {
    opensChange_ = false;
    flow_.OpenPasscodeChange();
    Log("Change PIN opened");
  }
  // The pause before typing runs per window, so the time is forgotten as soon as neither is open.
  if (flow_.Pad.IsOpen())
    TypeInto(flow_.Pad, now);
  else if (flow_.Change.IsOpen())
    TypeInto(flow_.Change, now);
  else
    windowSince_.reset();
}

void PasscodeStaging::TypeInto(login::PasscodeForm& form, double now) {
  // exchange returns the old value, which is empty only on the first tick of a window, and
  // value_or keeps the start on later ones. The box is thus set once, and a player can still
  // change it.
  if (!std::exchange(windowSince_, windowSince_.value_or(now))) form.Ticked = remembers_;
  if (typed_.empty() || now - *windowSince_ < TypePause) return;
  // Emptied at once so that it is typed a single time. The local copy must live through the loop,
  // because the parts are views into it.
  const std::string typed = std::exchange(typed_, "");
  // "1234,5678" presses 1234, goes to the next field, presses 5678 and goes on once more.
  for (const std::string_view part : engine::Split(typed, ',')) {
    for (const char letter : part) form.Press(letter);
    form.NextField();
  }
  if (!holds_) form.Submit();
}

void PasscodeStaging::Ask() {
  if (remembers_) return Log("this device is remembered, no window");
  using Wish = net::PasscodeAsk::Wish;
  const net::PasscodeAsk ask{.Kind = pin_.empty() ? Wish::Create : Wish::Enter,
                             .Tries = static_cast<std::uint8_t>(triesLeft_)};
  Log(fmt::format("asked {} ({}..{}, numbers, tries {})", pin_.empty() ? "create" : "enter",
                  ask.Shortest, ask.Longest, triesLeft_));
  session_->InjectIncomingPacket(net::OpcodeTable::Game().Build(ask));
}

void PasscodeStaging::Answer(const net::Packet& request) {
  const auto& table = net::OpcodeTable::Game();
  const auto* row = table.FindRequest(net::ServerKind::Agent, request);
  const auto body = row->BodyOf(request);
  // Rows are told apart by their address in the table, so both sides must come from the same
  // table.
  if (row == &table.RowOf<net::EnterPin>()) {
    Enter(net::ReadRecord<net::EnterPin>(body));
  } else if (row == &table.RowOf<net::CreatePin>()) {
    const auto created = net::ReadRecord<net::CreatePin>(body);
    // Kept so that a later EnterPin or ChangePin is compared with the new one.
    pin_ = created.Pin;
    remembers_ = created.Remember;
    Reply({.Operation = 6});
  } else if (row == &table.RowOf<net::ChangePin>()) {
    const auto change = net::ReadRecord<net::ChangePin>(body);
    // The pin changes only if the current one was right; a wrong one here doesn't use up a try.
    const bool right = change.Current == pin_;
    if (right) pin_ = change.New;
    Reply({.Result = right ? Outcome::Accepted : Outcome::Wrong,
           .Operation = net::PasscodeReply::OfChange,
           .Message = right ? "" : "Wrong PIN code."});
  } else {
    Log("window cancelled (online: back to the login screen)");
  }
}

void PasscodeStaging::Enter(const net::EnterPin& entered) {
  if (entered.Pin == pin_) {
    // Set before Reply, whose log line reads it.
    remembers_ = entered.Remember;
    return Reply({.Operation = 3});
  }
  // Lowered before the result is chosen: from 3 it goes to 2 and the answer is Wrong, from 1 to 0
  // and it is NoMoreTries. It doesn't fall below 0.
  triesLeft_ = std::max(0, triesLeft_ - 1);
  Reply({.Result = triesLeft_ > 0 ? Outcome::Wrong : Outcome::NoMoreTries,
         .Operation = 3,
         .Message = fmt::format("Wrong PIN code. Tries left: {}", triesLeft_)});
}

void PasscodeStaging::Reply(net::PasscodeReply reply) {
  Log(fmt::format("op {} -> result {} ({}){}", reply.Operation, static_cast<int>(reply.Result),
                  reply.Message, reply.Accepted() && remembers_ ? ", device remembered" : ""));
  session_->InjectIncomingPacket(net::OpcodeTable::Game().Build(reply));
}

}  // namespace devtools
