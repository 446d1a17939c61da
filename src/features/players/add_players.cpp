#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/players/party_kind.h"
#include "features/players/player_menu.h"
#include "features/subjects.h"
#include "net/guard/guard_values.h"

namespace features {

namespace {

constexpr std::uint32_t InviteToParty = 1007;  // by the game's table of actions

}  // namespace

void AddPlayers(FeatureTable& table, const Basics& basics) {
  const auto& parties = table.Make<PartyKind>("kind of party", table.Get<net::GuardValueTable>());
  auto& players =
      table.Make<PlayerMenu>("player menu", PlayerMenu::Services{.Kit = basics.Kit,
                                                                 .Talks = table.Get<Chat>(),
                                                                 .Messages = basics.Messages,
                                                                 .Options = basics.Options,
                                                                 .Parties = parties});
  table.Get<ActionCommandSet>().Take(
      InviteToParty, {.Run = [&players] { players.InviteSelected(); },
                      .MayRun = [&players] { return players.MayInviteSelected(); }});
}

}  // namespace features
