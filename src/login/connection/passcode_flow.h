#pragma once

#include <array>
#include <cstddef>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "login/connection/passcode_form.h"
#include "net/guard/guard_messages.h"
#include "net/session/session_state.h"

namespace net {
class GameSession;
class Packet;
}  // namespace net

namespace login {

class ErrorLine;

// Answers the guard when it wants the account's PIN: opens the form, sends what the player typed,
// and lets a character that waits for it go on into the world. Owned by the app; main thread only.
class PasscodeFlow {
 public:
  static constexpr bool RunsInBackground = true;

  using DeviceKey = std::array<std::byte, 16>;
  // `giveUpLogin`: back to the login form.
  PasscodeFlow(const DeviceKey& device, ErrorLine& errors, std::function<void()> giveUpLogin);

  PasscodeForm Pad;     // of the login
  PasscodeForm Change;  // of the game's menu
  // A change was answered after its window had closed.
  std::function<void(const std::string&)> TellInGame;
  // Hears the requests in place of the server.
  std::function<void(const net::Packet&)> FakeFilter;

  void OnSession(net::GameSession& session);
  void Tick(double now);

  bool IsOn() const { return on_ || FakeFilter; }  // the server has PINs
  bool IsAsked() const { return Pad.IsOpen(); }
  void OpenPasscodeChange();

 private:
  void Reset();
  void OnPasscodeAsk(const net::PasscodeAsk& ask);
  void OnPasscodeReply(const net::PasscodeReply& reply);
  void OnPasscodeChangeReply(const net::PasscodeReply& reply);
  template <class Message>
  bool Send(const Message& message);
  template <class Message>
  void SendFrom(PasscodeForm& form, const Message& message);
  void WaitForAnswer(PasscodeForm& form, std::optional<double>& since, double now);

  void Hide(const std::string& pin);  // from reports, for the rest of the run

  DeviceKey device_;
  ErrorLine& errors_;
  std::function<void()> giveUpLogin_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  std::map<std::string, engine::Subscription> hidden_;  // each PIN once, however often it is typed

  bool on_ = false;
  bool joinWaits_ = false;  // for the PIN
  std::optional<net::PasscodeAsk> lastAsk_;
  std::optional<double> padSince_, changeSince_;  // unanswered
};

}  // namespace login
