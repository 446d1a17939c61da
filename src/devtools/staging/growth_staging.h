#pragma once

#include <cstdint>

#include "devtools/staging/stage.h"

namespace devtools {

// As if the server had said so.
TakeBack StageDeath(const Stage& stage);
void StageResurrection(const Stage& stage, std::uint8_t kind);
// The bar of a scroll that nobody reads.
TakeBack StageCast(const Stage& stage);
// He learns faster for so long; 0 seconds: no more.
void StageExpBoost(const Stage& stage, std::int32_t percent, std::int32_t seconds);

void AddGrowthStaging(Stage& stage);

}  // namespace devtools
