/*
 * Words the question that a guild invitation puts to the player, and sends out invitations of his
 * own.
 */
#include "features/players/guild_invitations.h"

#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "net/records/guild.h"
#include "net/session/game_session.h"

namespace features {

GuildInvitations::GuildInvitations(GameMessages& messages, const PeopleInView& people,
                                   PlayerQuestions& questions)
    : messages_(messages), people_(people) {
  questions.On(net::InvitationKind::Guild,
               [this](const net::Invited& asks) -> std::optional<PlayerQuestions::Words> {
                 // Looked up when the invitation comes, since the question needs the guild's name
                 // as well as the asker's.
                 const std::string guild = people_.GuildOf(asks.AskerId);
                 if (guild.empty()) return std::nullopt;  // he has gone out of view
                 return PlayerQuestions::Words{
                     people_.ShownNameOf(asks.AskerId),
                     messages_.TextOf("TVM_GUILD_JOIN_QUESTION", {guild})};
               });
}

void GuildInvitations::InviteToGuild(std::uint32_t id) {
  // Says something only when the sending fails; an invitation that went out gets no message here.
  if (!session_->Send(net::InviteToGuild{id})) messages_.Tell(messages_.ServerTextOf(NobodyThere));
}

}  // namespace features
