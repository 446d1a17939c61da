#pragma once

#include <cstdint>
#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// Nine free points, and the plan that spends them: "int", a ratio such as "3:10", all else for
// strength.
TakeBack StageStatPlan(const Stage& stage, std::string_view plan);
// The next steps of his masteries and their first skills, with points for some of them.
TakeBack StageFakeSkillUpPlan(const Stage& stage);
// What a long hunt has brought, at so much experience a kill.
TakeBack StageHuntFigures(const Stage& stage, std::int64_t experience);

void AddPlanStaging(Stage& stage);

}  // namespace devtools
