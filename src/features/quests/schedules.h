/*
 * Joins the schedule window to the session: the window's wishes go out as messages, and the
 * schedule that comes back fills the list it shows.
 */
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/schedules/schedules_window.h"

namespace engine {
class Clocks;
}
namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
struct Schedule;
}  // namespace net

namespace features {

// The events of the server's day, in their window. Owned by the app; main thread only.
class Schedules {
 public:
  Schedules(hud::HudKit& kit, const gamedata::GameDataContext& data, const engine::Clocks& time);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void Tick(double now);
  void OnOtherCharacter() { events_.clear(); }

 private:
  void Hear(const net::Schedule& schedule);
  // Defined in the source file, so it can be used only there, where each Wish is known.
  template <class Wish>
  void AskScheduleQuestion(std::string_view key, std::int32_t event);

  hud::HudKit& kit_;
  const gamedata::GameDataContext& data_;
  const engine::Clocks& time_;
  hud::SchedulesWindow window_;
  // Null until OnSession; the window's requests use it unchecked.
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
  std::vector<hud::SchedulesWindow::Event> events_;
  // Time of the last request, on the clock of the events' At.
  double asked_ = 0;
};

}  // namespace features
