#pragma once

#include <cstdint>
#include <vector>

#include "net/records/fields.h"

// What the game masters hold for all players.
namespace net {

// The event that changes the weather of the whole world.
inline constexpr std::uint32_t SeasonEvent = 1;

struct EventPhase {
  enum class Step : std::uint8_t { End, Start };
  std::uint32_t Event = 0;
  Step Phase = Step::End;
  void Fields(auto& f) {
    f("Event", Event);
    f("Phase", Phase);
  }
};

struct EventsRunning {
  std::vector<std::uint32_t> Events;
  void Fields(auto& f) { f("Events", Events); }
};

}  // namespace net
