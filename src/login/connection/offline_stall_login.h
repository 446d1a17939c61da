#pragma once

#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "hud/kit/message_box.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace login {

class LoginFlow;
struct LoginSettings;

// Whoever logs in while one of his characters keeps a stall without him is asked whether it may
// close. If so, he is logged in again as soon as the server has let go of it. Owned by the app;
// main thread only.
class OfflineStallLogin {
 public:
  static constexpr bool RunsInBackground = true;

  OfflineStallLogin(const gamedata::GameDataContext& data, LoginFlow& flow, LoginSettings& shown)
      : data_(data), flow_(flow), shown_(shown) {}

  void OnSession(net::GameSession& session);
  void Tick(double now);

  hud::GameMessageBox& Question() { return question_; }

 private:
  void OnOfflineStallAtLogin();
  void OnOfflineStallLoginChoice(bool disconnect);
  void WaitOfflineStallLogin(double seconds);
  void Rest();

  const gamedata::GameDataContext& data_;
  LoginFlow& flow_;
  LoginSettings& shown_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::GameMessageBox question_;
  double now_ = 0;
  std::optional<double> loginAt_;  // he is logged in again then
};

}  // namespace login
