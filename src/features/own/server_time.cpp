/*
 * Keeps the server's clock running between the few times it is told. Hear notes the server's
 * second along with the local running time, and Now adds what has passed since. A new session
 * forgets the old server's time.
 */
#include "features/own/server_time.h"

#include <algorithm>
#include <chrono>

#include "engine/core/clock.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace features {

void ServerTime::OnSession(net::GameSession& session) {
  told_.reset();
  entered_ = session.On<net::OwnCharacterReceived>(
      [this](const net::OwnCharacterReceived& own) { Hear(own.ServerTime); });
  changed_ = session.On<net::OwnValue>([this](const net::OwnValue& told) {
    if (told.Kind == net::OwnValue::Which::ServerTime) Hear(told.Value);
  });
}

void ServerTime::Hear(std::int64_t then) {
  told_.reset();
  // Told 1000 at a running time of 20, Now gives 1030 at 50. A time of 0 counts as not told, and
  // Now goes back to the device's date.
  if (then != 0) told_ = Told{static_cast<double>(then), time_.Present()};
}

double ServerTime::Now() const {
  if (told_) return told_->Then + time_.Present() - told_->When;
  const auto since1970 = time_.Date().time_since_epoch();
  return std::chrono::duration<double>(since1970).count();
}

double ServerTime::SecondsLeft(const net::InventoryItem& item) const {
  // Held at 0 from below: an end at 1000 gives 0 when it is 1030, not -30.
  return item.RentKind == 0 ? 0 : std::max(0.0, static_cast<double>(item.EndTime) - Now());
}

}  // namespace features
