/*
 * Makes the features around quests and enters them in the feature table, each with the services it
 * works with. Most of these come from basics, while NpcMenu, NpcTalk and the effect store are
 * fetched from the table, so AddQuests relies on them being available there. The order of the
 * calls matters where one feature is handed to another.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/quests/event_guides.h"
#include "features/quests/new_quests.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_scenes.h"
#include "features/quests/quest_talks.h"
#include "features/quests/schedules.h"
#include "features/quests/tips.h"
#include "render/effects/effect_store.h"

namespace features {

void AddQuests(FeatureTable& table, const Basics& basics) {
  // Held as a reference, because the talks about quests and the quest book must work with the same
  // menu.
  auto& menu = table.Get<NpcMenu>();
  table.Make<QuestTalks>("talks about quests", basics.Data, basics.Own, table.Get<NpcTalk>(), menu);
  // Made before NewQuests, which takes this very book; moved below it, there would be nothing to
  // pass.
  auto& book =
      table.Make<QuestBook>("quests", QuestBook::Services{.Kit = basics.Kit,
                                                          .Data = basics.Data,
                                                          .Own = basics.Own,
                                                          .Messages = basics.Messages,
                                                          .Menu = menu,
                                                          .Stored = basics.Engine.Stored()});
  table.Make<NewQuests>("new quests", basics.Kit, basics.Data, basics.Own, basics.Messages, book);
  table.Make<Schedules>("schedules", basics.Kit, basics.Data, basics.Engine.Time());
  table.Make<EventGuides>("event guides", basics.Data, basics.Own, basics.Messages, basics.Kit,
                          table.Get<NpcTalk>());
  table.Make<QuestScenes>(
      "scenes", basics.Engine.Objects(),
      render::QuestSceneHost::Services{.Data = basics.Data,
                                       .Models = basics.Models,
                                       .Effects = table.Get<render::EffectStore>(),
                                       .Sounds = basics.Sounds});
  table.Make<Tips>("tips", basics.Data, basics.Options, basics.Own, basics.Messages,
                   basics.Engine.Dice());
}

}  // namespace features
