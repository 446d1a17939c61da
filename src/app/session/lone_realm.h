#pragma once

#include <functional>
#include <memory>

#include "realm/scenario.h"

namespace engine {
class Clocks;
}
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct OwnCharacterState;
}  // namespace net
namespace realm {
class Client;
class Realm;
}  // namespace realm

namespace app {

// Answers where no server does: a realm beside the client, made anew for each entry from the data
// that are loaded then, which goes by the game's clock. It ends with the line that a login cuts.
// Owned by the app; main thread only.
class LoneRealm {
 public:
  static constexpr bool RunsInBackground = true;
  LoneRealm(const engine::Clocks& time, const gamedata::GameDataContext& data);
  ~LoneRealm();

  // What is fixed for play without a server. It may change at any time.
  realm::Scenario Settings;

  // This character begins where his state says.
  void Enter(net::GameSession& session, net::OwnCharacterState own);
  void Tick();  // before the session reads

  // For developers who stage something. Null: nobody plays there.
  realm::Realm* Realm() const;
  realm::Client* Player() const;
  // The own character becomes another one, and is told whole. Nothing when nobody plays there.
  void Change(const std::function<void(net::OwnCharacterState&)>& how);

 private:
  struct Place;
  std::unique_ptr<Place> place_;
};

}  // namespace app
