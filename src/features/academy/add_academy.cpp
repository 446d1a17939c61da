/*
 * Builds the three academy features and hands each the services it works with, some from `basics`
 * and the rest looked up in the feature table.
 */
#include "features/academy/academy_desk.h"
#include "features/academy/academy_matching.h"
#include "features/academy/own_academy.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/guild/guild_desk.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "net/guard/guard_values.h"

namespace features {

// What is fetched with `Get` has to be in the table by now: people, questions, chat, guard values,
// the guild desk and the NPC's talk and menu.
void AddAcademy(FeatureTable& table, const Basics& basics) {
  // Made first and kept by reference, because the board below shows its refusals through this
  // object.
  auto& academy = table.Make<OwnAcademy>(
      "own academy", OwnAcademy::Services{.Kit = basics.Kit,
                                          .Messages = basics.Messages,
                                          .People = table.Get<PeopleInView>(),
                                          .Questions = table.Get<PlayerQuestions>()});
  table.Make<AcademyMatching>("academy matching",
                              AcademyMatching::Services{.Kit = basics.Kit,
                                                        .Messages = basics.Messages,
                                                        .Talks = table.Get<Chat>(),
                                                        .Academy = academy,
                                                        .Questions = table.Get<PlayerQuestions>()});
  // Its constructor already registers the rows with the scribe, so nothing else has to be
  // connected here for them.
  table.Make<AcademyDesk>("academy desk",
                          AcademyDesk::Services{.Kit = basics.Kit,
                                                .Messages = basics.Messages,
                                                .Guard = table.Get<net::GuardValueTable>(),
                                                .Scribe = table.Get<GuildDesk>(),
                                                .Talk = table.Get<NpcTalk>(),
                                                .Menu = table.Get<NpcMenu>()});
}

}  // namespace features
