/*
 * Keeps the list of unions and copies what it says into the guilds. Client messages and the
 * "union" deed both end in Invite, Leave or Expel, which first ask the guild hall whether this
 * character may act for his guild. Leave and Expel change the list at once through Remove; Invite
 * changes it only when the answer comes back, through Join. After each change Follow compares
 * every guild with the list and writes name and members into its Info. At the start it goes the
 * other way: the list is built from the union names found in the guilds.
 */
#include "realm/groups/unions.h"

#include <algorithm>

#include "net/records/guild_relations.h"
#include "net/records/own_groups.h"
#include "realm/groups/group_requests.h"
#include "realm/groups/guild_hall.h"
#include "realm/realm.h"
#include "rules/guild_relations.h"

namespace realm {

using rules::GuildDeed;

namespace {

// A guild without a master gets an empty master name. Follow compares these records with the
// stored ones, so a new level, head count or master counts as a change.
net::UnionGuild Describe(const Guild& guild) {
  const net::GuildMember* master = guild.Master();
  return {.GuildId = guild.Info.GuildId,
          .Name = guild.Info.Name,
          .Level = guild.Info.Level,
          .Members = static_cast<std::uint8_t>(guild.Info.Members.size()),
          .Master = master ? master->Name : std::string()};
}

}  // namespace

Unions::Unions(Realm& realm) : realm_(realm), hall_(realm.Use<GuildHall>()) {
  // Those of the vale know by name which one they are in.
  realm.Guilds.Each([this](const Guild& guild) {
    if (guild.Info.UnionName.empty()) return;
    // Guilds with the same union name land in one union: of three that carry "Larks", the first
    // creates it and the other two are added.
    const auto known = std::ranges::find(all_, guild.Info.UnionName, &Union::Name);
    Union& his = known == all_.end() ? all_.emplace_back(Union{guild.Info.UnionName, {}}) : *known;
    his.Guilds.push_back(guild.Info.GuildId);
  });
  // Follow and TellNews dereference whatever Find gives for each number in a union, so a guild
  // that ends must be taken out here. It must still be found while this runs, since the news goes
  // to it too.
  realm.Keep(hall_.Ending.Subscribe([this](const Guild& guild) {
    if (Of(guild)) Remove(guild, "TVM_UNION_LEFT");
  }));
  // Levels, members and masters change without a call to this class; looking again each second
  // brings such changes to the other guilds of the union.
  realm.Clock.Every(std::chrono::seconds(1), [this] {
    Follow();
    return true;
  });
  Follow();
}

// The pointer leads into a std::list, so it stays valid while other unions are added or removed,
// and its address can stand for the union.
Unions::Union* Unions::Of(const Guild& guild) {
  const auto found = std::ranges::find_if(all_, [&guild](const Union& one) {
    return std::ranges::count(one.Guilds, guild.Info.GuildId) > 0;
  });
  return found == all_.end() ? nullptr : &*found;
}

bool Unions::AreTogether(const Guild& one, const Guild& other) {
  const Union* his = Of(one);
  // Without the first test two guilds with no union would count as together, since null equals
  // null.
  return his && his == Of(other);
}

void Unions::Follow() {
  realm_.Guilds.Each([this](Guild& guild) {
    const Union* his = Of(guild);
    std::vector<net::UnionGuild> guilds;
    if (his)
      for (const std::uint32_t number : his->Guilds)
        guilds.push_back(Describe(*realm_.Guilds.Find(number)));
    const std::string name = his ? his->Name : std::string();
    const bool renamed = name != guild.Info.UnionName;
    // This leaves only the lambda, so the next guild still gets its turn. Guilds where nothing is
    // new cause no message.
    if (!renamed && guilds == guild.Info.UnionGuilds) return;
    guild.Info.UnionName = name;
    guild.Info.UnionGuilds = std::move(guilds);
    hall_.TellHead(guild);
    // A new level in the union changes only the head; joining or leaving one also changes the
    // name, as from "" to "Larks".
    if (renamed) hall_.ShowNames(guild);
  });
}

// Only guilds listed at this moment hear it, so a call before or after a change of the list
// decides who is told.
void Unions::TellNews(const Union& all, std::string_view key, const std::string& argument) {
  for (const std::uint32_t number : all.Guilds)
    hall_.TellNews(*realm_.Guilds.Find(number), key, argument);
}

// Runs before the question is asked, as the condition handed to the invitation, and again in Join.
// A missing guild is caught by the first test, because the later ones dereference it.
std::uint16_t Unions::WhyNot(const Guild& own, const Guild* other, const PracticeCharacter& asked) {
  const net::GuildMember* master = other ? other->Master() : nullptr;
  if (!master || master->Number != asked.Number || other == &own) return net::NoMasterOfAnother;
  if (Of(*other)) return net::GuildHasUnion;
  const Union* united = Of(own);
  if (united && united->Guilds.size() >= rules::MostUnionGuilds) return net::UnionIsFull;
  // An inviter without a union is checked as a list of one, his own guild.
  const std::vector<std::uint32_t> alone{own.Info.GuildId};
  for (const std::uint32_t number : united ? united->Guilds : alone)
    if (std::ranges::count(other->Info.WarOpponents, number, &net::GuildWar::GuildId) > 0)
      return net::NoUnionWithEnemies;
  return 0;
}

// Here 0 means that the question has been put; the union itself changes only in Join.
std::uint16_t Unions::Invite(PracticeCharacter& master, const PracticeCharacter* asked) {
  if (!asked || asked == &master) return net::NobodyForGuild;
  const auto agent = hall_.AgentFor(master, GuildDeed::Unite);
  if (agent.Refusal) return agent.Refusal;
  const Guild* other = realm_.Guilds.Of(*asked);
  if (const std::uint16_t code = WhyNot(*agent.Of, other, *asked)) return code;
  // The reply comes later, so the lambdas hold guild numbers and look them up anew instead of
  // keeping pointers.
  realm_.Use<Invitations>().Ask(
      master, *realm_.Characters.Find(asked->Number),
      {.Kind = net::InvitationKind::Union, .AcademyName = {}},
      [this, own = agent.Of->Info.GuildId, theirs = other->Info.GuildId](
          PracticeCharacter& host, PracticeCharacter& guest, Invitations::Reply reply) {
        const Guild *one = realm_.Guilds.Find(own), *other = realm_.Guilds.Find(theirs);
        // Of two crossing invitations the first reply makes the union; the second ends here
        // silently instead of being refused with GuildHasUnion.
        if (one && other && AreTogether(*one, *other)) return;  // they have asked each other
        HearGuildReply<net::InviteToUnion>(host, guest, reply,
                                           [&] { return Join(host, own, guest, theirs); });
      },
      [this, own = agent.Of->Info.GuildId, theirs = other->Info.GuildId](const auto& host,
                                                                         const auto& guest) {
        const Guild *his = realm_.Guilds.Of(host), *hers = realm_.Guilds.Of(guest);
        return his && hers && his->Info.GuildId == own && hers->Info.GuildId == theirs &&
               WhyNot(*his, hers, guest) == 0;
      });
  return 0;
}

// Either may lead another guild by now, or none.
std::uint16_t Unions::Join(const PracticeCharacter& host, std::uint32_t own,
                           const PracticeCharacter& guest, std::uint32_t other) {
  const auto agent = hall_.AgentFor(host, GuildDeed::Unite);
  if (agent.Refusal) return agent.Refusal;
  const Guild* theirs = realm_.Guilds.Find(other);
  if (agent.Of->Info.GuildId != own) return net::NoMasterOfAnother;
  if (const std::uint16_t code = WhyNot(*agent.Of, theirs, guest)) return code;
  Union* united = Of(*agent.Of);
  // The founder stands first: guild 7 inviting guild 9 gives {7}, then {7, 9}.
  if (!united) united = &all_.emplace_back(Union{agent.Of->Info.Name, {own}});
  united->Guilds.push_back(other);
  Follow();
  TellNews(*united, "TVM_UNION_JOINED", theirs->Info.Name);
  return 0;
}

// The guild must be in a union, as the result of Of is dereferenced unchecked. News goes out
// before the erase so that the leaving guild hears it too.
void Unions::Remove(const Guild& guild, std::string_view news) {
  Union& his = *Of(guild);
  TellNews(his, news, guild.Info.Name);
  std::erase(his.Guilds, guild.Info.GuildId);
  // When 9 leaves {7, 9}, both hear of it, then 7 alone hears that the union is over. The
  // reference is dead once the union is removed, so nothing below may use it.
  if (his.Guilds.size() < 2) {
    TellNews(his, "TVM_UNION_OVER", his.Name);
    all_.remove_if([&his](const Union& one) { return &one == &his; });
  }
  Follow();
}

std::uint16_t Unions::Leave(PracticeCharacter& master) {
  const auto agent = hall_.AgentFor(master, GuildDeed::Unite);
  if (agent.Refusal) return agent.Refusal;
  if (!Of(*agent.Of)) return net::HasNoUnion;
  Remove(*agent.Of, "TVM_UNION_LEFT");
  return 0;
}

std::uint16_t Unions::Expel(PracticeCharacter& master, std::uint32_t guild) {
  const auto agent = hall_.AgentFor(master, GuildDeed::Unite);
  if (agent.Refusal) return agent.Refusal;
  const Guild* whom = realm_.Guilds.Find(guild);
  // One answer covers an unknown guild, an own guild without a union and a guild that stands in
  // another one.
  if (!whom || !AreTogether(*agent.Of, *whom)) return net::HasNoUnion;
  if (whom == agent.Of || !rules::LeadsUnion(agent.Of->Info)) return net::NotLeadingUnion;
  Remove(*whom, "TVM_UNION_EXPELLED");
  return 0;
}

void AddUnions(Realm& realm) {
  auto& unions = realm.Use<Unions>();
  AnswerOrRefuse<net::InviteToUnion, net::GuildFailed>(
      realm, [&realm, &unions](Client& client, const net::InviteToUnion& wish) {
        const Entity* asked = realm.Entities.Find(wish.UniqueId);
        return unions.Invite(*client.Character, asked ? asked->Character : nullptr);
      });
  AnswerOrRefuse<net::LeaveUnion, net::GuildFailed>(
      realm, [&unions](Client& client, const auto&) { return unions.Leave(*client.Character); });
  AnswerOrRefuse<net::ExpelUnionGuild, net::GuildFailed>(
      realm, [&unions](Client& client, const net::ExpelUnionGuild& wish) {
        return unions.Expel(*client.Character, wish.GuildId);
      });
  // "!as Isolde union invite Corvin", "union expel Larks", "union leave".
  realm.OnDeed("union", [&realm, &unions](Entity& one, const Order& order) {
    if (order.Words.empty()) return;
    const std::string rest = BehindFirstWord(order);
    // Find may give null for an unknown name, which Invite refuses. The codes are dropped here, so
    // a refused deed gets no answer from this code.
    if (order.Words[0] == "invite")
      unions.Invite(*one.Character, realm.Characters.Find(rest));
    else if (order.Words[0] == "leave")
      unions.Leave(*one.Character);
    else if (const Guild* guild = realm.Guilds.Find(rest))
      unions.Expel(*one.Character, guild->Info.GuildId);
  });
}

}  // namespace realm
