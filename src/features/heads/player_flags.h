#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "world/player/surroundings.h"

namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace features {

// The countries of players, as a flag beside each name. The server is asked for whoever is in view
// or in the party, once for each of them, and only where it has flags. Owned by the app; main
// thread only.
class PlayerFlags {
 public:
  explicit PlayerFlags(const net::GuardValueTable& values) : values_(values) {}

  std::string_view Of(std::string_view name) const;  // in two letters; empty: none is known

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);

 private:
  void Forget();
  std::vector<std::string> Unasked() const;

  const net::GuardValueTable& values_;
  std::map<std::string, std::string, std::less<>> flags_;
  std::set<std::string> asked_;
  world::Surroundings around_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  double askedAt_ = 0;
};

}  // namespace features
