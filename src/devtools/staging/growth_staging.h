#pragma once

#include <cstdint>

#include "devtools/staging/stage.h"

namespace devtools {

// As if the server had said so.
TakeBack StageDeath(const Stage& stage);
// What the next level brings: of a skill ("first": its first), or of a "mastery".
TakeBack StagePractice(const Stage& stage, const std::string& what);
// Skills are taken back; "box": that of a mastery.
TakeBack StageWithdrawal(const Stage& stage, const std::string& what);
TakeBack StageResurrection(const Stage& stage, std::uint8_t kind);
// The bar of a scroll that nobody reads.
TakeBack StageCast(const Stage& stage);
// He learns faster for so long; 0 seconds: no more.
TakeBack StageExpBoost(const Stage& stage, std::int32_t percent, std::int32_t seconds);

void AddGrowthStaging(Stage& stage);

}  // namespace devtools
