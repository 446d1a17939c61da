#include "net/records/guild.h"
#include "net/records/invitations.h"
#include "net/records/messages.h"
#include "net/records/outward_changes.h"
#include "net/records/party.h"
#include "realm/groups/invitations.h"
#include "realm/realm.h"

// Players may be asked into a guild, though no list of its members is kept.
namespace realm {
namespace {

constexpr std::uint8_t Category = 16;
constexpr std::uint16_t InviteOpcode = 0x8805, InvitationRefused = 1;

void Refuse(Client& asker) {
  asker.Send(net::RequestRefused{InviteOpcode, Category, InvitationRefused});
}

net::GuildInfo& GuildOf(Client& client) {
  return *client.Character->State.Guild;
}

// Whoever sees him hears of it.
void Change(const Realm& realm, Client& client, const net::GuildInfo& guild) {
  GuildOf(client) = guild;
  client.Send(net::GuildReceived{guild});
  realm.Entities.Tell(*client.Body,
                      net::GuildNameChanged{client.Character->State.Name, guild.Name});
}

}  // namespace

void AddGuilds(Realm& realm) {
  using enum net::InvitationKind;
  realm.Keep(realm.Joined.Subscribe([](Client& client) {
    if (GuildOf(client).InGuild) client.Send(net::GuildReceived{GuildOf(client)});
  }));
  realm.OnOrder("leave", [&realm](Client& client, const Order&) { Change(realm, client, {}); });
  auto& invitations = realm.Use<Invitations>();
  realm.On<net::InviteToGuild>([&](Client& asker, const net::InviteToGuild& asks) {
    Client* asked = realm.Entities.FindPlayer(asks.UniqueId);
    if (!asked || !GuildOf(asker).InGuild || GuildOf(*asked).InGuild) return Refuse(asker);
    invitations.Ask(*asked, {.Kind = Guild, .AskerId = asker.UniqueId(), .AcademyName = {}});
  });
  realm.On<net::AnswerGuildInvitation>(
      [&invitations](Client& asked, const net::AnswerGuildInvitation& answer) {
        invitations.Hear(asked, Guild, {.Accepts = answer.Accepts});
      });
  invitations.On(Guild,
                 [&realm](Client& asker, Client& asked, const net::AnswerInvitation& answer) {
                   if (!answer.Accepts || !GuildOf(asker).InGuild) return Refuse(asker);
                   Change(realm, asked, GuildOf(asker));
                 });
}

}  // namespace realm
