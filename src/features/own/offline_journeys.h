#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "rules/journeys.h"
#include "world/player/surroundings.h"

namespace gamedata {
struct ObjectRow;
}
namespace net {
class GameSession;
struct UseItem;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

// Carries the own character away where no server does: home, and back to where he has been. Owned
// by the app; main thread only.
class OfflineJourneys {
 public:
  explicit OfflineJourneys(const rules::Tables& tables) : tables_(tables) {}

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void OnOtherCharacter();

  void SettleHere() { home_ = Here(); }
  void GoHome();
  // The client opens the new place as it does behind a server's gate.
  void Travel(const net::Place& to);

  // He begins to read a scroll that will carry him away; else why not, as the game messages of
  // things have it.
  std::uint16_t Read(const gamedata::ObjectRow& scroll, const net::UseItem& wish);

 private:
  std::optional<net::Place> Here() const;
  void Arrive(const gamedata::ObjectRow& scroll, const net::Place& to);

  const rules::Tables& tables_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
  std::optional<net::Place> home_;
  rules::Travels travels_;
  int reading_ = 0, last_ = 0;  // the number of the scroll that is read; 0: none
};

}  // namespace features
