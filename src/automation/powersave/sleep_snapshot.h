#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace gamedata {
struct ReferenceData;
}
namespace world {
struct Surroundings;
}

namespace automation {

class AutoHuntEngine;
struct SavedWorldSpot;

enum class SleepActivity : std::uint8_t {
  MacroStopped,
  Hunting,
  WalkingToSpot,
  GoingToTown,
  InTownBuying,
  Returning,
  Dead,
};

// What the character is at while nobody looks, and where.
struct SleepSnapshot {
  SleepActivity Activity = SleepActivity::MacroStopped;
  bool MacroRunning = false, InTown = false, Dead = false;
  std::string AreaName;      // where he is to hunt; empty: nobody has named it
  float MapX = 0, MapY = 0;  // as the player reads them
  std::uint16_t Region = 0;
};
SleepActivity ActivityOf(const AutoHuntEngine& hunt, bool dead);
// While a place opens, it is still the one before.
void UpdateSleepSnapshot(SleepSnapshot& snapshot, const AutoHuntEngine& hunt,
                         const SavedWorldSpot& area, const gamedata::ReferenceData& data,
                         const world::Surroundings& around);

std::string_view TextKeyOf(SleepActivity activity);
engine::Color ColorOf(SleepActivity activity);

}  // namespace automation
