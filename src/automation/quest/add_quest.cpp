/*
 * Builds the two features for quests and enters them in the feature table. What they need is
 * fetched from the table first, so the walker, the hunt, the quest book, the talks and the menu
 * must have been made before this is called. The desk is made last, because it holds a reference
 * to the run.
 */
#include "automation/quest/add_quest.h"

#include "automation/hunt/auto_hunt.h"
#include "automation/quest/auto_quest.h"
#include "automation/quest/quest_desk.h"
#include "automation/walk/map_walker.h"
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/quests/quest_book.h"
#include "features/quests/quest_talks.h"

namespace automation {

void AddQuest(features::FeatureTable& table, const features::Basics& basics) {
  // These three are fetched once and handed to both features, so the run and the desk act on the
  // same walker, hunt and book.
  auto& walker = table.Get<MapWalker>();
  auto& hunt = table.Get<AutoHunt>();
  auto& book = table.Get<features::QuestBook>();
  // The reference that `Make` returns is the one the desk gets below, which fixes the order of the
  // two.
  auto& run = table.Make<AutoQuest>(
      "auto quest",
      AutoQuest::Services{.Visits = {.Errand = {.Kit = basics.Kit,
                                                .Talk = table.Get<features::NpcTalk>(),
                                                .Menu = table.Get<features::NpcMenu>(),
                                                .Walker = walker},
                                     .Data = basics.Data,
                                     .Own = basics.Own,
                                     .Pages = table.Get<features::QuestTalks>()},
                          .Tables = basics.Tables,
                          .Messages = basics.Messages,
                          .Book = book,
                          .Hunt = hunt});
  // Beside what the run gets, the desk takes the stored data of the engine.
  table.Make<QuestDesk>("quest desk", QuestDesk::Services{.Run = run,
                                                          .Hunt = hunt,
                                                          .Walker = walker,
                                                          .Kit = basics.Kit,
                                                          .Data = basics.Data,
                                                          .Own = basics.Own,
                                                          .Messages = basics.Messages,
                                                          .Book = book,
                                                          .Stored = basics.Engine.Stored()});
}

}  // namespace automation
