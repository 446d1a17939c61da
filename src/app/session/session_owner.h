#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "net/session/session_state.h"

namespace engine {
class Engine;
}
namespace features {
class FeatureTable;
}
namespace net {
class GameSession;
}
namespace world {
class EntityManager;
}

namespace app {

// Makes the session that serves the run, joins the registry of entities and every feature to it,
// and follows its state. Owned by the `FeatureTable`.
class SessionOwner {
 public:
  static constexpr bool RunsInBackground = true;

  SessionOwner(engine::Engine& engine, features::FeatureTable& features);
  ~SessionOwner();

  // A later call closes the first session, whose listeners hear nothing more.
  void CreateGameSession();
  net::GameSession& Session() const { return *session_; }
  bool IsLive() const;                     // somebody plays
  world::EntityManager* Registry() const;  // none before the first session
  // Features forget the one before, should it be another one.
  void TellWhoPlays(std::string_view name);

  void Tick(double now);  // what has arrived becomes events
  void Check() const;     // the registry's part

 private:
  void OnSessionStateChanged(net::SessionState state);
  void MakeRegistry();  // unless it is there

  engine::Engine& engine_;
  features::FeatureTable& features_;
  std::unique_ptr<net::GameSession> session_;
  std::vector<engine::Subscription> subscriptions_;
  engine::Handle<world::EntityManager> registry_;
  std::string playing_;  // with his server; empty: nobody yet
};

}  // namespace app
