/*
 * Makes the fight features and routes skills pressed in quick slots to Fights. QuickSlots and
 * ViewTurn must be in the table already, since Get throws otherwise.
 */
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/fights/action_watch.h"
#include "features/fights/fights.h"
#include "features/fights/ground_skills.h"
#include "features/fights/skill_notices.h"
#include "features/slots/quick_slots.h"
#include "features/targets/view_turn.h"

namespace features {

void AddFights(FeatureTable& table, const Basics& basics) {
  table.Make<ActionWatch>("action watch");
  auto& ground = table.Make<GroundSkills>("skills on the ground", basics, table.Get<QuickSlots>());
  auto& fights = table.Make<Fights>("fights", basics, ground);
  table.Make<SkillNotices>("notices of skills", basics, table.Get<ViewTurn>());
  // Capturing the reference works because the table keeps the feature on the heap, where it
  // doesn't move.
  table.Get<QuickSlots>().UseSkillFromSlot = [&fights](const gamedata::SkillRow& skill, int slot) {
    fights.UseSkillFromSlot(skill, slot);
  };
}

}  // namespace features
