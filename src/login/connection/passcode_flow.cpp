/*
 * Carries PIN traffic between the session's guard messages and the two forms. An ask opens Pad,
 * its OnSubmit sends the typed PIN, and the reply either lets a held join go on or shows why it
 * was refused. OnSession must have run before an ask can arrive, and Tick must run regularly,
 * since it ends the waits that get no reply.
 */
#include "login/connection/passcode_flow.h"

#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/log/hidden_texts.h"
#include "login/error_line.h"
#include "net/session/game_session.h"

namespace login {
namespace {

using enum net::SessionState;
using Mode = PasscodeForm::Mode;

// In other states an ask is logged and dropped, unless FakeFilter is set.
constexpr net::StateSet Asks{CharacterListAsked, CharacterSelection, JoiningGame};
constexpr std::uint8_t GuardType = 95;
constexpr double LongestWait = 15;

}  // namespace

PasscodeFlow::PasscodeFlow(const DeviceKey& device, ErrorLine& errors,
                           std::function<void()> giveUpLogin)
    : device_(device), errors_(errors), giveUpLogin_(std::move(giveUpLogin)) {
  Pad.OnSubmit = [this](const std::string& pin, bool remember) {
    // Hidden before it is sent, so that nothing logged on the way can show it.
    Hide(pin);
    if (Pad.Kind() == Mode::Create)
      SendFrom(Pad, net::CreatePin{{pin, remember}});
    else
      SendFrom(Pad, net::EnterPin{pin, remember});
  };
  Pad.OnCancel = [this] {
    Send(net::GiveUpPin{});
    if (!FakeFilter) giveUpLogin_();
  };
  Change.OnChange = [this](const std::string& current, const std::string& wanted, bool forget) {
    Hide(current);
    Hide(wanted);
    using Devices = net::ChangePin::Devices;
    const Devices devices = forget ? Devices::ForgetAll : Devices::Keep;
    // Both texts refer into the form's own fields, which a failed send empties, so neither may be
    // read after this.
    SendFrom(Change, net::ChangePin{current, wanted, devices});
    // A failed send has already ended the waiting through Show, so only a change that went out is
    // logged.
    if (Change.IsWaiting())
      session_->Log(
          fmt::format("Passcode change sent (forget devices {})", static_cast<int>(devices)));
  };
}

template <class Message>
bool PasscodeFlow::Send(const Message& message) {
  if (!FakeFilter) return session_ && session_->Send(message);
  FakeFilter(net::OpcodeTable::Game().Build(message));
  return true;
}

// A form whose request went nowhere is told at once.
template <class Message>
void PasscodeFlow::SendFrom(PasscodeForm& form, const Message& message) {
  if (Send(message)) return;
  // Show also ends the waiting that Submit began, so the player can type again.
  form.Show({.Result = net::PasscodeReply::Outcome::NoAnswer,
             .Message = "@TVM_PASSCODE_NO_ANSWER|No answer from the server. Try again."});
}

void PasscodeFlow::OnSession(net::GameSession& session) {
  session_ = &session;
  // heard_ holds the subscriptions of one session only, the latest.
  heard_.clear();
  heard_.push_back(session.On<net::PasscodeAsk>([this](const auto& ask) { OnPasscodeAsk(ask); }));
  heard_.push_back(session.On<net::PasscodeReply>([this](const net::PasscodeReply& reply) {
    session_->Log(fmt::format("Passcode result {} for op {}", static_cast<int>(reply.Result),
                              reply.Operation));
    if (reply.Operation == net::PasscodeReply::OfChange)
      OnPasscodeChangeReply(reply);
    else
      OnPasscodeReply(reply);
  }));
  heard_.push_back(session.On<net::GuardMessageUnknown>([this](const auto& unknown) {
    if (unknown.Type == GuardType)
      session_->Log("Passcode: an op this game does not know, ignored");
  }));
  heard_.push_back(
      session.On<net::SessionStateChanged>([this](const net::SessionStateChanged& change) {
        // What an earlier login left goes first. Then the key goes out, by which the guard may
        // know the device and not ask.
        if (change.State == CharacterListAsked) {
          Reset();
          session_->Send(net::DeviceToken{device_});
        }
        if (change.State == Closed) Reset();
      }));
}

void PasscodeFlow::Hide(const std::string& pin) {
  if (!hidden_.contains(pin)) hidden_[pin] = engine::HideText(pin);
}

void PasscodeFlow::Reset() {
  on_ = joinWaits_ = false;
  lastAsk_.reset();
  Pad.Close();
  Change.Close();
}

void PasscodeFlow::OnPasscodeAsk(const net::PasscodeAsk& ask) {
  const net::SessionState state = session_->State();
  if (!FakeFilter && !Asks.Has(state))
    return session_->Log(fmt::format("Passcode ask while {}: ignored", NameOf(state)));
  on_ = true;
  // Outlives the form, because OpenPasscodeChange takes its length and digit rules from here.
  lastAsk_ = ask;
  const bool creates = ask.Kind == net::PasscodeAsk::Wish::Create;
  Pad.Open(creates ? Mode::Create : Mode::Enter, PasscodeForm::Rules::Of(ask));
  session_->Log(fmt::format("Passcode asked ({})", creates ? "create" : "enter"));
  // A join under way is taken back to the character selection and noted in joinWaits_, from which
  // OnPasscodeReply resumes it. In the other states there is nothing to resume.
  if (state != JoiningGame) return;
  joinWaits_ = true;
  session_->SetState(CharacterSelection);
}

void PasscodeFlow::OnPasscodeReply(const net::PasscodeReply& reply) {
  on_ = true;  // a remembered device isn't asked
  Pad.Show(reply);
  if (!reply.Accepted()) {
    // Without tries left the login ends as well; the error below is still shown.
    if (reply.Result == net::PasscodeReply::Outcome::NoMoreTries) {
      Pad.Close();
      if (!FakeFilter) giveUpLogin_();
    }
    return session_->ShowError({reply.Message.empty() ? fmt::format("Passcode refused ({})",
                                                                    static_cast<int>(reply.Result))
                                                      : reply.Message,
                                {}});
  }
  errors_.ErrorText.clear();
  // The flag falls on the first accepted reply, so a second one can't join again. The state test
  // leaves a session alone that has moved on meanwhile.
  if (std::exchange(joinWaits_, false) && session_->State() == CharacterSelection)
    session_->SetState(JoiningGame);
}

void PasscodeFlow::OnPasscodeChangeReply(const net::PasscodeReply& reply) {
  if (Change.IsOpen())
    Change.Show(reply);
  else if (TellInGame && !reply.Message.empty())
    TellInGame(reply.Message);
}

void PasscodeFlow::OpenPasscodeChange() {
  constexpr PasscodeForm::Rules Unasked{};
  // Without an ask, as on a remembered device, the default rules hold: 4 to 12 digits.
  Change.Open(Mode::Change, lastAsk_ ? PasscodeForm::Rules::Of(*lastAsk_) : Unasked);
}

void PasscodeFlow::Tick(double now) {
  if (session_) session_->PlayerAsked = Pad.IsOpen();
  WaitForAnswer(Pad, padSince_, now);
  WaitForAnswer(Change, changeSince_, now);
}

void PasscodeFlow::WaitForAnswer(PasscodeForm& form, std::optional<double>& since, double now) {
  // Clearing the start time whenever nothing is pending gives each request its full wait: first
  // seen waiting at 100, it still waits at 114.9 and is given up at 115.
  if (!form.IsOpen() || !form.IsWaiting()) return since.reset();
  if (!since) since = now;
  if (now - *since < LongestWait) return;
  engine::AppendLogLine(fmt::format("Passcode{}: no answer from the filter in {} s",
                                    &form == &Change ? " change" : "", LongestWait));
  form.Show({.Result = net::PasscodeReply::Outcome::NoAnswer,
             .Operation = net::PasscodeReply::OfChange,
             .Message = "@TVM_PASSCODE_NO_ANSWER|No answer from the server. Try again."});
}

}  // namespace login
