#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/result.h"

// The events of the server's day.
namespace net {

struct AskSchedule : Empty {};
struct JoinEvent {
  std::int32_t Event = 0;
  void Fields(auto& f) { f("Event", Event); }
};
struct RemindEvent {
  std::int32_t Event = 0;
  void Fields(auto& f) { f("Event", Event); }
};

struct ScheduledEvent {
  std::int32_t Id = 0;
  std::string Name, Where;
  bool Running = false;
  std::uint32_t StartsIn = 0, Lasts = 0;  // seconds; of a running one how long it still does
  bool Weekly = false;
  std::uint8_t Weekday = 0, Hour = 0, Minute = 0, Second = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f("Name", Name);
    f("Where", Where);
    f("Running", Running);
    f("StartsIn", StartsIn);
    f("Lasts", Lasts);
    f("Weekly", Weekly);
    f("Weekday", Weekday);
    f("Hour", Hour);
    f("Minute", Minute);
    f("Second", Second);
  }
};

// How one takes part in an event.
struct EventDoor {
  static constexpr std::uint8_t ByButton = 1, AtSomebody = 2;
  std::int32_t Event = 0;
  std::uint8_t Kind = ByButton, Number = 0;
  std::uint32_t Npc = 0;
  void Fields(auto& f) {
    f("Event", Event);
    f("Kind", Kind);
    f("Number", Number);
    f("Npc", Npc);
  }
};

struct Schedule {
  std::uint32_t Now = 0;  // seconds since midnight
  std::vector<ScheduledEvent> Events;
  std::vector<EventDoor> Doors;
  void Fields(auto& f) {
    f("Now", Now);
    f("Events", Events);
    f.Constant(std::uint8_t{1});
    f("Doors", Doors);
  }
};

}  // namespace net
