#pragma once

#include <cstdint>

#include "devtools/staging/stage.h"
#include "engine/core/routine.h"

namespace devtools {

TakeBack StageLowBars(const Stage& stage);  // the own health and mana, with their alarms on
TakeBack StageBerserkGauge(const Stage& stage, std::uint8_t gauge);  // 5: full
TakeBack StageBerserk(const Stage& stage);
// He puts the suit of his job on, or off, which takes ten seconds; "cancel": called off meanwhile.
engine::Routine StageJobSuit(const Stage& stage, std::string choice);
void StageLevelUp(const Stage& stage);
void StageZoneBanner(const Stage& stage);

void AddOwnStateStaging(Stage& stage);

}  // namespace devtools
