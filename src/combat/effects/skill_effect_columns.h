#pragma once

#include <span>
#include <string_view>
#include <variant>

#include "combat/effects/skill_effect_rows.h"

namespace combat {

template <class Row>
struct SkillEffectColumn {
  std::string_view Name;  // as the section's first line has it
  std::variant<std::string_view Row::*, std::int32_t Row::*, float Row::*> To;
};

// The only place that knows the names of the columns.
struct SkillEffectColumns {
  static std::span<const SkillEffectColumn<SkillEffectSetRow>> OfSets();
};

}  // namespace combat
