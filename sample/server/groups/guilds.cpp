/*
 * Carries guild invitations through the realm's shared Invitations: one handler asks, another
 * passes the answer on, and the callback registered for Guild tells the asker about a refusal. An
 * acceptance changes nothing and sends the asker no message from here.
 */
#include "net/records/guild.h"
#include "net/records/invitations.h"
#include "net/records/messages.h"
#include "sample/server/features.h"
#include "sample/server/groups/invitations.h"
#include "sample/server/realm.h"

// Players may be asked into a guild, though no list of its members is kept.
namespace sample {
namespace {

constexpr std::uint8_t Category = 16;
constexpr std::uint16_t InviteOpcode = 0x8805, InvitationRefused = 1;

void Refuse(Client& asker) {
  asker.Send(net::RequestRefused{InviteOpcode, Category, InvitationRefused});
}

}  // namespace

void AddGuilds(Realm& realm) {
  using enum net::InvitationKind;
  auto& invitations = realm.Use<Invitations>();
  realm.On<net::InviteToGuild>([&](Client& asker, const net::InviteToGuild& asks) {
    Client* asked = realm.Entities.FindPlayer(asks.UniqueId);
    if (!asked || asked == &asker) return Refuse(asker);
    invitations.Ask(*asked, {.Kind = Guild, .AskerId = asker.UniqueId(), .AcademyName = {}});
  });
  realm.On<net::AnswerGuildInvitation>(
      [&invitations](Client& asked, const net::AnswerGuildInvitation& answer) {
        // Guild answers arrive in a message of their own, so the kind is given here and an open
        // party question stays untouched.
        invitations.Hear(asked, Guild, {.Accepts = answer.Accepts});
      });
  invitations.On(Guild, [](Client& asker, Client&, const net::AnswerInvitation& answer) {
    if (!answer.Accepts) Refuse(asker);
  });
}

}  // namespace sample
