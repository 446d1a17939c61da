/*
 * Keeps the list of events that the schedule window shows and passes its wishes to the server. The
 * window asks for the list, the answer arrives in Hear, which rebuilds events_ and tells the
 * window. Tick asks again once a known time has passed. Joining and reminding go through a
 * yes-or-no question first. Requests use session_, so OnSession must have run before the window is
 * used.
 */
#include "features/quests/schedules.h"

#include <algorithm>
#include <limits>

#include "engine/core/clock.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/kit/skin_painter.h"
#include "net/guard/schedule_messages.h"
#include "net/session/game_session.h"

namespace features {

Schedules::Schedules(hud::HudKit& kit, const gamedata::GameDataContext& data,
                     const engine::Clocks& time)
    : kit_(kit), data_(data), time_(time), window_(kit) {
  window_.Events = [this] { return events_; };
  window_.RequestScheduleList = [this] {
    // Noted with every request, whoever makes it, so that Tick's pause counts from the latest one.
    asked_ = time_.RealTime();
    session_->Send(net::AskSchedule{});
  };
  window_.Join = [this](std::int32_t event) {
    AskScheduleQuestion<net::JoinEvent>("TVM_EVENT_JOIN_ASK", event);
  };
  window_.Remind = [this](std::int32_t event) {
    AskScheduleQuestion<net::RemindEvent>("TVM_EVENT_REMIND_ASK", event);
  };
}

void Schedules::OnHud(hud::GameHud& hud) {
  hud.Schedules = window_;
}

void Schedules::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_ = session.On<net::Schedule>([this](const net::Schedule& schedule) { Hear(schedule); });
}

// What begins or ends meanwhile only the server knows.
void Schedules::Tick(double now) {
  constexpr double Pause = 10;
  // With a request at 100 and an event due at 105, the next request goes out at 110. It is
  // repeated every 10 seconds while the list still holds a time gone by.
  if (!window_.Open || now - asked_ < Pause) return;
  if (std::ranges::any_of(events_,
                          [now](const auto& event) { return event.At > 0 && event.At < now; }))
    window_.RequestScheduleList();
}

void Schedules::Hear(const net::Schedule& schedule) {
  events_.clear();
  for (const net::ScheduledEvent& event : schedule.Events) {
    // For a running event the time left is until its end, for others until its start. At a clock
    // of 500, StartsIn 90 gives At 590; 0 left gives At 0, which Tick passes over.
    const std::uint32_t left = event.Running ? event.Lasts : event.StartsIn;
    events_.push_back(
        {.Id = event.Id,
         .Name = std::string(hud::WordOf(data_, event.Name)),
         .Where = std::string(hud::WordOf(data_, event.Where)),
         .Running = event.Running,
         .At = left > 0 ? time_.RealTime() + left : 0,
         .Takes = std::ranges::any_of(schedule.Doors, [&event](const net::EventDoor& door) {
           return door.Event == event.Id && door.Kind == net::EventDoor::ByButton;
         })});
  }
  // Running events get the lowest key and come first; the rest follow by At, those with 0 ahead.
  // Equal keys keep the server's order.
  std::ranges::stable_sort(events_, {}, [](const auto& event) {
    return event.Running ? std::numeric_limits<double>::lowest() : event.At;
  });
  window_.Changed();
}

template <class Wish>
void Schedules::AskScheduleQuestion(std::string_view key, std::int32_t event) {
  // The list may have been rebuilt since the window showed it; an event that is gone raises no
  // question.
  const auto found = std::ranges::find(events_, event, &hud::SchedulesWindow::Event::Id);
  if (found == events_.end()) return;
  // The id is captured, not the iterator, because Hear may replace events_ before the player
  // answers.
  kit_.Questions.AskYesNo(std::string(data_.LookUpText(key)), found->Name,
                          [this, event] { session_->Send(Wish{event}); });
}

}  // namespace features
