/*
 * Connects the union page of the guild window with the session, for inviting a guild, expelling
 * one and leaving, and words the question that an incoming union invitation raises. The
 * constructor hangs the callbacks on PlayerQuestions and on the page. Each request first needs the
 * right to Unite from OwnGuild; expulsion and leaving then wait for a yes before anything is sent.
 * OnSession must have set session_ by then, as the senders use it without a test.
 */
#include "features/guild/unions.h"

#include <algorithm>
#include <optional>

#include "features/guild/own_guild.h"
#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/hud_kit.h"
#include "net/records/guild_relations.h"
#include "net/session/game_session.h"

namespace features {

using rules::GuildDeed;

Unions::Unions(const Services& services) : services_(services) {
  services_.Questions.On(net::InvitationKind::Union,
                         [this](const net::Invited& asks) -> std::optional<PlayerQuestions::Words> {
                           const std::string guild = services_.People.GuildOf(asks.AskerId);
                           const GameMessages& messages = services_.Messages;
                           return PlayerQuestions::Words{
                               services_.People.ShownNameOf(asks.AskerId),
                               guild.empty()  // he has gone out of view
                                   ? messages.TextOf("TVM_UNION_QUESTION_UNSEEN")
                                   : messages.TextOf("TVM_UNION_QUESTION", {guild})};
                         });
  hud::UnionPage& page = services_.Guild.Window().United;
  page.Invite = [this] { Invite(); };
  page.Expel = [this](std::uint32_t guild) { AskExpulsion(guild); };
  page.Leave = [this] { AskLeave(); };
}

void Unions::Invite() {
  const std::uint32_t player = services_.People.PlayerIdForEntity(services_.People.Faced());
  // With nobody faced he reads that first, before his right to unite is looked at.
  if (player == 0) return services_.Guild.Refuse(net::NobodyForGuild);
  if (!services_.Guild.Allows(GuildDeed::Unite)) return;
  // The log tells of the invitation only when Send returns true.
  if (session_->Send(net::InviteToUnion{player}))
    services_.Messages.AddSystemLogLine(
        services_.Messages.TextOf("TVM_UNION_ASKED", {services_.People.ShownNameOf(player)}));
}

void Unions::AskExpulsion(std::uint32_t guild) {
  const auto& guilds = services_.Guild.CurrentGuild().UnionGuilds;
  const auto whom = std::ranges::find(guilds, guild, &net::UnionGuild::GuildId);
  // A guild that is no longer in the list ends this silently, as Allows with its refusal is not
  // reached.
  if (whom == guilds.end() || !services_.Guild.Allows(GuildDeed::Unite)) return;
  // The answer comes later, so the callback keeps the guild's id and not the iterator, which a
  // changed list could invalidate.
  services_.Kit.Questions.AskYesNoTimed(
      &services_.Guild, 0, services_.Messages.TextOf("TVM_UNION_EXPEL_QUESTION", {whom->Name}), {},
      [this, guild] { session_->Send(net::ExpelUnionGuild{guild}); });
}

void Unions::AskLeave() {
  if (!services_.Guild.Allows(GuildDeed::Unite)) return;
  services_.Kit.Questions.AskYesNoTimed(
      &services_.Guild, 0,
      services_.Messages.TextOf("TVM_UNION_LEAVE_QUESTION",
                                {services_.Guild.CurrentGuild().UnionName}),
      {}, [this] { session_->Send(net::LeaveUnion()); });
}

}  // namespace features
