#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
}

namespace features {

// The countries of players, as a flag beside each name. The server is asked for whoever is in view
// or in the party. Owned by the app; main thread only.
class PlayerFlags {
 public:
  static constexpr bool RunsInBackground = false;

  std::string_view Of(std::string_view name) const;  // in two letters; empty: none is known

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);

 private:
  std::vector<std::string> Unknown() const;

  std::map<std::string, std::string, std::less<>> flags_;
  world::Surroundings around_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  double asked_ = 0;
};

}  // namespace features
