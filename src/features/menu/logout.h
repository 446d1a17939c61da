#pragma once

#include <functional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/characters.h"

namespace net {
class GameSession;
}
namespace world {
class EntityManager;
}

namespace features {

class GameMessages;

// The way out of the world: the seconds are counted down, and the player may think better of it.
// Owned by the app; main thread only.
class Logout {
 public:
  static constexpr bool RunsInBackground = true;

  struct Host {
    std::function<void()> Quit;  // the whole app
  };
  Logout(GameMessages& messages, Host host);

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);  // who walks on has thought better of it
  void Tick(double now);

  // While the seconds run, it takes the request back.
  void RequestLogout(net::LogoutMode mode);
  void StopLogoutCountdown();
  bool IsLeaving() const { return leaving_; }
  bool IsAlone() const;  // no server is there to log out from

 private:
  void Begin(int seconds);
  void TakeBack();

  GameMessages& messages_;
  Host host_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  engine::Subscription takesOver_;
  bool leaving_ = false;
  bool takenBack_ = false;  // asked once, however often he sets out
  int left_ = 0;            // seconds to tell
  double nextAt_ = -1;      // below 0: with the next tick
};

}  // namespace features
