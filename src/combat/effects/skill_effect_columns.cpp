#include "combat/effects/skill_effect_columns.h"

namespace combat {

std::span<const SkillEffectColumn<SkillEffectSetRow>> SkillEffectColumns::OfSets() {
  using Row = SkillEffectSetRow;
  static constexpr SkillEffectColumn<Row> All[] = {
      {"Set", &Row::Set},
      {"Event", &Row::Event},
      {"Phase", &Row::Phase},
      {"Attach", &Row::Attach},
      {"Bone", &Row::Bone},
      {"X", &Row::X},
      {"Y", &Row::Y},
      {"Z", &Row::Z},
      {"Damage", &Row::Damage},
      {"SubKey", &Row::SubKey},
      {"Control", &Row::Control},
      {"Kind", &Row::Kind},
      {"Effect", &Row::Effect},
      {"Impact", &Row::Impact},
      {"FadeMs", &Row::FadeMs},
      {"FadeMs2", &Row::FadeMs2},
      {"EndMode", &Row::EndMode},
      {"DelayMs", &Row::DelayMs},
      {"TiltMin", &Row::TiltMin},
      {"TiltMax", &Row::TiltMax},
      {"Arc", &Row::Arc},
      {"SpeedMin", &Row::SpeedMin},
      {"SpeedMax", &Row::SpeedMax},
      {"Turn", &Row::Turn},
      {"Travel", &Row::Travel},
      {"Spacing", &Row::Spacing},
      {"NoFollow", &Row::NoFollow},
      {"Motion", &Row::Motion},
      {"Scale", &Row::Scale},
      {"Light", &Row::Light},
      {"StartSound", &Row::StartSound},
      {"ArrivalSound", &Row::ArrivalSound},
      {"End", &Row::End},
      {"Follow", &Row::Follow},
  };
  return All;
}

}  // namespace combat
