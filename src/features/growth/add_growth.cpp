/*
 * Builds the features of growth and ties them together by reference. The order of the calls
 * follows from that: the character sheet supplies the skills window, practice needs that window
 * and the pause, and the withdrawal needs the window and practice. Services from other areas are
 * taken from the table, not made here.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/growth/character_sheet.h"
#include "features/growth/exp_boost.h"
#include "features/growth/practice.h"
#include "features/growth/skill_pause.h"
#include "features/growth/skill_withdrawal.h"
#include "features/items/item_use.h"
#include "features/npc/npc_menu.h"
#include "features/skills/skill_info.h"
#include "features/slots/quick_slots.h"
#include "net/guard/guard_values.h"

namespace features {

void AddGrowth(FeatureTable& table, const Basics& basics) {
  table.Make<ExpBoost>("boost of learning", basics.Engine.Time());
  auto& info = table.Get<SkillInfo>();
  // This window is a part of the character sheet, so the sheet has to outlive both practice and
  // the withdrawal, which hang their callbacks on it.
  hud::SkillsWindow& skills =
      table.Make<CharacterSheet>("character sheet", basics.Kit, basics.Own, info).Skills();
  const auto& pause = table.Make<SkillPause>("pause of learning", basics.Engine.Time(),
                                             table.Get<net::GuardValueTable>(), basics.Messages);
  auto& practice = table.Make<Practice>(
      "practice", basics, Practice::Services{.Info = info, .Skills = skills, .Pause = pause});
  table.Make<SkillWithdrawal>("withdrawal", basics,
                              SkillWithdrawal::Services{.Skills = skills,
                                                        .Use = table.Get<ItemUse>(),
                                                        .Menu = table.Get<NpcMenu>(),
                                                        .Learning = practice,
                                                        .Slots = table.Get<QuickSlots>()});
}

}  // namespace features
