#include "net/records/guild.h"
#include "net/records/invitations.h"
#include "net/records/messages.h"
#include "net/records/outward_changes.h"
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

net::GuildInfo& GuildOf(const Client& client) {
  return *client.Character->State.Guild;
}

// Whoever sees him hears of it.
void Change(const Realm& realm, Client& client, const net::GuildInfo& guild) {
  GuildOf(client) = guild;
  client.Send(net::GuildReceived{guild});
  if (!client.Body) return;  // between two places
  realm.Entities.Tell(*client.Body,
                      net::GuildNameChanged{client.Character->State.Name, guild.Name});
}

}  // namespace

void AddGuilds(Realm& realm) {
  realm.Keep(realm.Joined.Subscribe([](Client& client) {
    if (GuildOf(client).InGuild) client.Send(net::GuildReceived{GuildOf(client)});
  }));
  realm.OnOrder("leave", [&realm](Client& client, const Order&) { Change(realm, client, {}); });
  realm.On<net::InviteToGuild>([&realm](Client& asker, const net::InviteToGuild& asks) {
    const Client* asked = realm.Entities.FindPlayer(asks.UniqueId);
    if (!asked || !GuildOf(asker).InGuild || GuildOf(*asked).InGuild) return Refuse(asker);
    const auto hear = [&realm](PracticeCharacter& host, PracticeCharacter& guest,
                               Invitations::Reply reply) {
      const bool agreed = reply == Invitations::Reply::Yes && host.State.Guild->InGuild;
      if (agreed && guest.Player) return Change(realm, *guest.Player, *host.State.Guild);
      if (host.Player) Refuse(*host.Player);
    };
    realm.Use<Invitations>().Ask(*asker.Character, *asked->Character,
                                 {.Kind = net::InvitationKind::Guild, .AcademyName = {}}, hear);
  });
}

}  // namespace realm
