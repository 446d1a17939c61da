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

// The player did something for the first time that the game has advice about.
struct EventGuide {
  static constexpr std::uint32_t First = 50'000;  // before those of the guides' table
  std::uint32_t Guide = 0;                        // by that table
  void Fields(auto& f) { f("Guide", Guide); }
};
// He is given it now, and never again.
struct GuideFired {
  std::uint32_t Number = 0;  // as the server counts them
  void Fields(auto& f) { f("Number", Number); }
};

// A game master has taken something from the player for a while.
struct Punished {
  enum class What : std::uint8_t { Chat, Trade };
  What Block = What::Chat;
  std::uint32_t Until = 0;  // from the lowest bit: year - 2000, month, day, hour, minute
  void Fields(auto& f) {
    f("Block", Block);
    f("Until", Until);
  }
  int Year() const { return 2000 + static_cast<int>(Until & 63); }
  int Month() const { return static_cast<int>(Until >> 6 & 15); }
  int Day() const { return static_cast<int>(Until >> 10 & 31); }
  int Hour() const { return static_cast<int>(Until >> 15 & 31); }
  int Minute() const { return static_cast<int>(Until >> 20 & 63); }
};

}  // namespace net
