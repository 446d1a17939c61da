#pragma once

#include <optional>

#include "engine/core/clock.h"
#include "engine/core/event.h"

namespace net {
class GameSession;
struct InventoryItem;
}  // namespace net

namespace features {

// The server's calendar, whatever the device takes for today: by it those things run out that are
// good for a time. Owned by the app; main thread only.
class ServerTime {
 public:
  void OnSession(net::GameSession& session);

  double Now() const;  // Unix seconds; the device's own while no server has said it
  double SecondsLeft(const net::InventoryItem& item) const;  // 0: it is over, or has never begun

 private:
  struct Told {
    double Then;
    engine::Stopwatch Since;
  };
  std::optional<Told> told_;
  engine::Subscription heard_;
};

}  // namespace features
