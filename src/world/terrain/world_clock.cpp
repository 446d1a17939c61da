/*
 * Runs the time of day on from the last hour and minute that the server sent. The first Tick after
 * such a message becomes its starting point, since the handler isn't told the time.
 */
#include "world/terrain/world_clock.h"

#include <cmath>

#include "net/records/world.h"
#include "net/session/game_session.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_settings.h"

namespace world {

void WorldClock::OnSession(net::GameSession& session) {
  clock_ = session.On<net::ServerClock>([this](const net::ServerClock& clock) {
    minutes_ = clock.Hour * 60.0 + clock.Minute;
    since_ = -1;
  });
  character_ = session.On<net::OwnCharacterReceived>([this](const net::OwnCharacterReceived& own) {
    constexpr std::uint32_t SecondsPerDay = 86'400;
    day_ = own.ServerTime / SecondsPerDay;
  });
}

void WorldClock::Tick(double now) {
  constexpr double SecondsPerMinute = 10, MinutesPerDay = 1440;  // a day lasts four hours
  if (!minutes_ || settings_.TimeFixedLocally) return;
  if (since_ < 0) since_ = now;
  // 1430 minutes and 300 seconds later make 1460 / 1440: the new day is 0.014 old, and the moon is
  // one day on.
  const double days = (*minutes_ + (now - since_) / SecondsPerMinute) / MinutesPerDay;
  settings_.TimeOfDay = static_cast<float>(std::fmod(days, 1));
  view_.MoonPhase = static_cast<int>((day_ + static_cast<std::uint32_t>(days)) % ViewState::Phases);
}

}  // namespace world
