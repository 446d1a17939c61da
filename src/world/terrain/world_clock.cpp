#include "world/terrain/world_clock.h"

#include <cmath>

#include "net/records/world.h"
#include "net/session/game_session.h"
#include "world/terrain/world_settings.h"

namespace world {

void WorldClock::OnSession(net::GameSession& session) {
  clock_ = session.On<net::ServerClock>([this](const net::ServerClock& clock) {
    minutes_ = clock.Hour * 60.0 + clock.Minute;
    since_ = -1;
  });
}

void WorldClock::Tick(double now) {
  constexpr double SecondsPerMinute = 10, MinutesPerDay = 1440;  // a day lasts four hours
  if (!minutes_ || settings_.TimeFixedLocally) return;
  if (since_ < 0) since_ = now;
  const double minutes = *minutes_ + (now - since_) / SecondsPerMinute;
  settings_.TimeOfDay = static_cast<float>(std::fmod(minutes / MinutesPerDay, 1));
}

}  // namespace world
