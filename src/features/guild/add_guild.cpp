/*
 * Puts the guild features together and ties an invite action to them. The guild itself comes
 * first, because the desk, unions and wars each hold a reference to it; wars comes last, because
 * it needs the desk as well. After that, one entry in the action command set leads to the same
 * invitation code that the guild window uses.
 */
#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/guild/guild_desk.h"
#include "features/guild/guild_wars.h"
#include "features/guild/own_guild.h"
#include "features/guild/unions.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/storage.h"
#include "features/own/server_time.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"

namespace features {

void AddGuild(FeatureTable& table, const Basics& basics) {
  constexpr std::uint32_t InviteToGuild = 1017;  // by the game's table of actions
  const auto& people = table.Get<PeopleInView>();
  auto& guild = table.Make<OwnGuild>("own guild",
                                     OwnGuild::Services{.Kit = basics.Kit,
                                                        .Messages = basics.Messages,
                                                        .People = people,
                                                        .Questions = table.Get<PlayerQuestions>()});
  auto& desk =
      table.Make<GuildDesk>("guild desk", GuildDesk::Services{.Kit = basics.Kit,
                                                              .Messages = basics.Messages,
                                                              .Guild = guild,
                                                              .Talk = table.Get<NpcTalk>(),
                                                              .Menu = table.Get<NpcMenu>(),
                                                              .Storage = table.Get<Storage>()});
  table.Make<Unions>("unions", Unions::Services{.Kit = basics.Kit,
                                                .Messages = basics.Messages,
                                                .People = people,
                                                .Questions = table.Get<PlayerQuestions>(),
                                                .Guild = guild});
  // The desk must be complete by now: the constructor of GuildWars adds a row to it and fills the
  // callbacks of the war page in the guild's window.
  table.Make<GuildWars>("guild wars", GuildWars::Services{.Kit = basics.Kit,
                                                          .Messages = basics.Messages,
                                                          .Questions = table.Get<PlayerQuestions>(),
                                                          .Guild = guild,
                                                          .Desk = desk,
                                                          .Talk = table.Get<NpcTalk>(),
                                                          .Time = table.Get<ServerTime>()});
  // People and guild are references to objects held by the table, so capturing them by reference
  // binds those objects and not this function's locals. The action stays usable after the function
  // has returned.
  table.Get<ActionCommandSet>().Take(
      InviteToGuild, {.Run = [&people, &guild] { guild.InviteToGuild(people.FacedPlayer()); },
                      .MayRun =
                          [&people, &guild] {
                            // This only tells whether the action is on offer. InviteToGuild tests
                            // the target and the post again and says why when it refuses.
                            return people.FacedPlayer() != 0 && guild.May(rules::GuildDeed::Invite);
                          }});
}

}  // namespace features
