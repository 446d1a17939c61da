#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/geometry.h"

namespace automation {

class AutoHuntEngine;

enum class SleepActivity : std::uint8_t {
  MacroStopped,
  Hunting,
  WalkingToSpot,
  GoingToTown,
  InTownBuying,
  Returning,
  Dead,
};

// What the character is at while nobody looks.
struct SleepSnapshot {
  SleepActivity Activity = SleepActivity::MacroStopped;
};
SleepSnapshot BuildSleepSnapshot(const AutoHuntEngine& hunt, bool dead);

std::string_view TextKeyOf(SleepActivity activity);
engine::Color ColorOf(SleepActivity activity);

}  // namespace automation
