/*
 * Ties what clients send about their guilds, and what is typed as an order, to the deeds of the
 * GuildHall. The code that a deed returns goes to AnswerOrRefuse, with GuildFailed as the message
 * for a refusal. Founding, disbanding and levelling up are done only at the scribe's, while an
 * order needs no scribe at all. Whether somebody may do a thing in his guild is left to the hall.
 */
#include "net/records/world.h"
#include "realm/groups/group_requests.h"
#include "realm/groups/guild_hall.h"

// What players ask of their guilds, in the hall and at the scribe's.
namespace realm {
namespace {

template <class Wish, class Deed>
void Answer(Realm& realm, Deed deed) {
  AnswerOrRefuse<Wish, net::GuildFailed>(realm, std::move(deed));
}

// "!guild found Larks", "!as Isolde guild invite Corvin": whoever is named by an order needs no
// gold for it.
void Obey(Realm& realm, Entity& one, const Order& order) {
  if (order.Words.empty()) return;
  auto& hall = realm.Use<GuildHall>();
  PracticeCharacter& who = *one.Character;
  const std::string_view what = order.Words[0];
  const std::string rest = BehindFirstWord(order);
  // Null if nobody is found by that name, as when the rest names a new guild. Invite takes the
  // null as it is, but PassMaster needs a number and is only tried with somebody found. Expel gets
  // the bare name, so it doesn't depend on this search.
  const PracticeCharacter* other = realm.Characters.Find(rest);
  if (what == "found") {
    // Added before Found is called, and only for one without a Player; a player founds with the
    // gold he has.
    if (!one.Player) who.State.Gold += rules::FoundingPrice;
    hall.Found(who, rest);
  } else if (what == "invite") {
    hall.Invite(who, other);
  } else if (what == "expel") {
    hall.Expel(who, rest);
  } else if (what == "leave") {
    hall.Leave(who);
  } else if (what == "disband") {
    hall.Disband(who);
  } else if (what == "master" && other) {
    hall.PassMaster(who, other->Number);
  } else if (what == "points") {
    // The balance is set and not raised: "guild points 500" makes it 500, whatever it was. The
    // message then shows the new value to its owner.
    who.State.GuildPointBalance = order.Number(1);
    who.Send(net::OwnValue{net::OwnValue::Which::GuildPointBalance, order.Number(1)});
  }
}

}  // namespace

void AddGuilds(Realm& realm) {
  auto& hall = realm.Use<GuildHall>();
  Answer<net::CreateGuild>(realm, [&](Client& client, const auto& wish) {
    return IsAtScribe(realm, client, wish.NpcId) ? hall.Found(*client.Character, wish.Name)
                                                 : std::uint16_t{net::NobodyForGuild};
  });
  // The first argument is there only for its type, which names the wish; the second is the deed
  // that answers it.
  const auto desk = [&]<class Wish>(Wish, std::uint16_t (GuildHall::*deed)(PracticeCharacter&)) {
    // The handler outlives this call, so `deed` must be captured by value.
    Answer<Wish>(realm, [&realm, &hall, deed](Client& client, const Wish& wish) {
      // Only leaving works away from the scribe, and only if the wish names no NPC; with a number
      // in it he must be at hand as for the others.
      const bool anywhere = std::is_same_v<Wish, net::LeaveGuild> && wish.NpcId == 0;
      return anywhere || IsAtScribe(realm, client, wish.NpcId) ? (hall.*deed)(*client.Character)
                                                               : std::uint16_t{net::NobodyForGuild};
    });
  };
  desk(net::DisbandGuild(), &GuildHall::Disband);
  desk(net::LeaveGuild(), &GuildHall::Leave);
  desk(net::LevelUpGuild(), &GuildHall::LevelUp);
  Answer<net::InviteToGuild>(realm, [&](Client& client, const net::InviteToGuild& asks) {
    return hall.Invite(*client.Character, realm.Use<Invitations>().Whom(asks.UniqueId));
  });
  Answer<net::ExpelFromGuild>(realm, [&hall](Client& client, const auto& wish) {
    return hall.Expel(*client.Character, wish.Name);
  });
  Answer<net::GrantNickname>(realm, [&hall](Client& client, const auto& wish) {
    return hall.Nickname(*client.Character, wish);
  });
  Answer<net::DonateGuildPoints>(realm, [&hall](Client& client, const auto& wish) {
    return hall.Donate(*client.Character, wish.Amount);
  });
  Answer<net::SetGuildNotice>(realm, [&hall](Client& client, const auto& wish) {
    return hall.WriteNotice(*client.Character, wish);
  });
  Answer<net::SetPositions>(realm, [&hall](Client& client, const auto& wish) {
    return hall.GivePosts(*client.Character, wish.Positions);
  });
  Answer<net::PassMaster>(realm, [&hall](Client& client, const auto& wish) {
    return hall.PassMaster(*client.Character, wish.Member);
  });
  realm.OnDeed("guild", [&realm](Entity& one, const Order& order) { Obey(realm, one, order); });
  // "!leave": it is out of its guild at once, and may join another one.
  realm.OnOrder("leave", [&hall](Client& client, const Order&) { hall.Strike(*client.Character); });
}

}  // namespace realm
