#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/feature_table.h"
#include "features/players/party_kind.h"
#include "features/players/party_rows.h"
#include "features/players/player_menu.h"
#include "net/guard/guard_values.h"

namespace features {

namespace {

// By the game's table of actions.
enum Action : std::uint32_t { Trace = 1003, InviteToParty = 1007, InviteToGuild = 1017 };

}  // namespace

void AddPlayers(FeatureTable& table, const Basics& basics) {
  const auto& parties = table.Make<PartyKind>("kind of party", table.Get<net::GuardValueTable>());
  table.Make<PartyRows>("party rows", basics.Kit, basics.Own, basics.Messages);
  auto& players =
      table.Make<PlayerMenu>("player menu", PlayerMenu::Services{.Kit = basics.Kit,
                                                                 .Talks = table.Get<Chat>(),
                                                                 .Messages = basics.Messages,
                                                                 .Options = basics.Options,
                                                                 .Parties = parties});
  // What is asked of whoever he faces.
  const auto take = [&](Action action, void (PlayerMenu::*ask)(std::uint32_t)) {
    table.Get<ActionCommandSet>().Take(
        action, {.Run = [&players, ask] { (players.*ask)(players.FacedPlayer()); },
                 .MayRun = [&players] { return players.FacedPlayer() != 0; }});
  };
  take(Trace, &PlayerMenu::Trace);
  take(InviteToParty, &PlayerMenu::InviteToPartyById);
  take(InviteToGuild, &PlayerMenu::InviteToGuildById);
}

}  // namespace features
