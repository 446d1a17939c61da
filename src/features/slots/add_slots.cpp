/*
 * Puts the quick slots into the feature table and hands them references to what they work on. Bag,
 * ItemUse, SkillInfo and ActionCommandSet are fetched from the same table while the argument is
 * built, so before the QuickSlots object exists. It keeps the references, so what they name has to
 * outlive it.
 */
#include "engine/core/engine.h"
#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "features/skills/skill_info.h"
#include "features/slots/quick_slots.h"

namespace features {

void AddSlots(FeatureTable& table, const Basics& basics) {
  table.Make<QuickSlots>("quick slots",
                         QuickSlots::Services{.Kit = basics.Kit,
                                              .Data = basics.Data,
                                              .Own = basics.Own,
                                              .Things = table.Get<Bag>(),
                                              .Use = table.Get<ItemUse>(),
                                              .Skills = table.Get<SkillInfo>(),
                                              .Actions = table.Get<ActionCommandSet>(),
                                              .Time = basics.Engine.Time()});
}

}  // namespace features
