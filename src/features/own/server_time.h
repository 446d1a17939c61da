#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/event.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
struct InventoryItem;
}  // namespace net

namespace features {

// The server's calendar, whatever the device takes for today: by it those things run out that are
// good for a time. Owned by the app; main thread only.
class ServerTime {
 public:
  explicit ServerTime(const engine::Clocks& time) : time_(time) {}

  void OnSession(net::GameSession& session);

  double Now() const;  // Unix seconds; the device's own while no server has said it
  double SecondsLeft(const net::InventoryItem& item) const;  // 0: it is over, or has never begun

 private:
  void Hear(std::int64_t then);

  struct Told {
    double Then;
    double When;
  };
  const engine::Clocks& time_;
  std::optional<Told> told_;
  engine::Subscription entered_, changed_;
};

}  // namespace features
