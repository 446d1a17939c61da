#pragma once

#include <cstdint>
#include <string_view>

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

// Whoever restocks in town for the hunt. The engine brings him there and back.
class TownTrips {
 public:
  virtual ~TownTrips() = default;

  virtual bool MayGo() const = 0;  // he wants trips, and has the right
  virtual bool IsWorthIt() = 0;    // something is low, and a trip can change it
  virtual void SetOut() = 0;

  // Once he is there. `Waits`: for the player, who has taken over. `Away`: he isn't there any more.
  enum class State : std::uint8_t { Runs, Waits, Away, Done, Failed };
  virtual State Step() = 0;
  virtual void End() = 0;  // whatever has begun there
  struct Reason {
    std::string_view Key, Value;  // as `AutoHuntCallbacks::Say` takes them
  };
  virtual Reason WhyFailed() const = 0;
  virtual std::string_view StateText() const = 0;

  // ---- On the way back
  virtual bool ReadsBack(const HuntPlace& field) = 0;  // a scroll, or is about to
  // Where to go first on the way to his field.
  virtual HuntPlace NextPlace(const HuntPlace& here, const HuntPlace& field) = 0;
};

}  // namespace automation
