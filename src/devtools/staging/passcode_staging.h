#pragma once

#include <functional>
#include <optional>
#include <string>

namespace app {
class TornvaleApp;
}
namespace login {
class PasscodeFlow;
class PasscodeForm;
}  // namespace login
namespace net {
class GameSession;
class Packet;
struct EnterPin;
struct PasscodeReply;
}  // namespace net

namespace devtools {

// Plays the guard's questions about the PIN without a server, so that its windows can be looked at.
// Does nothing while a server is there. Owned by the app; main thread only.
class PasscodeStaging {
 public:
  static constexpr bool RunsInBackground = false;

  // `listShown`: the player sees the characters.
  PasscodeStaging(login::PasscodeFlow& flow, std::function<bool()> listShown);
  static void Join(app::TornvaleApp& app);

  void OnSession(net::GameSession& session) { session_ = &session; }
  void Tick(double now);

 private:
  void Begin(const std::string& pin);
  void Ask();
  void Answer(const net::Packet& request);
  void Reply(net::PasscodeReply reply);
  void Enter(const net::EnterPin& entered);
  void TypeInto(login::PasscodeForm& form, double now);

  login::PasscodeFlow& flow_;
  std::function<bool()> listShown_;
  net::GameSession* session_ = nullptr;

  std::string pin_;  // none yet when empty
  int triesLeft_ = 5;
  bool remembers_ = false;  // this device
  bool opensPad_ = false, opensChange_ = false;
  std::optional<double> listSince_, hudSince_, windowSince_;
  std::string typed_;   // "4711", or "current,new"
  bool holds_ = false;  // types, but sends nothing
};

}  // namespace devtools
