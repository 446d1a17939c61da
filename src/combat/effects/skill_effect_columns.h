#pragma once

#include <span>
#include <string_view>
#include <variant>

#include "combat/effects/skill_effect_rows.h"

namespace combat {

template <class Row>
struct SkillEffectColumn {
  std::string_view Name;  // as the section's first line has it
  std::variant<std::string_view Row::*, std::int32_t Row::*, float Row::*, EffectPhase Row::*,
               EffectPlace Row::*, EffectSubKeys Row::*, MotionChoice Row::*, std::uint32_t Row::*>
      To;
};

// The only place that knows the names of the columns, and the words in them.
struct SkillEffectColumns {
  static std::span<const SkillEffectColumn<SkillEffectSetRow>> OfSets();
  static std::span<const SkillEffectColumn<SkillMotionRow>> OfMotions();
  static std::span<const SkillEffectColumn<SkillLookRow>> OfLooks();
  static std::span<const SkillEffectColumn<HitLightSpec>> OfLights();

  static EffectPhase PhaseOf(std::string_view word);
  static EffectPlace PlaceOf(std::string_view word);
  static EffectSubKeys SubKeysOf(std::string_view words);
};

}  // namespace combat
