#pragma once

#include <cstdint>

#include "devtools/staging/stage.h"

namespace devtools {

TakeBack StageLowBars(const Stage& stage);  // the own health and mana, with their alarms on
TakeBack StageBerserkGauge(const Stage& stage, std::uint8_t gauge);  // 5: full
TakeBack StageBerserk(const Stage& stage);
void StageLevelUp(const Stage& stage);
void StageZoneBanner(const Stage& stage);

void AddOwnStateStaging(Stage& stage);

}  // namespace devtools
