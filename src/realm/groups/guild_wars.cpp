/*
 * Leads a war between two guilds from the asking to the paying out. Declare puts the question to
 * the other master through Invitations, Hear looks at everything again once there is a reply, and
 * Begin takes both stakes and sets the clock. Every war goes out through End, whether its time is
 * up, a master gives up or a guild is lost, and its gold then lies in WarGold until FetchGold
 * brings it to a purse. Between these steps guilds are remembered by number and looked up anew,
 * since they may have changed or gone meanwhile.
 */
#include "realm/groups/guild_wars.h"

#include <algorithm>
#include <utility>

#include "realm/fights/fights.h"
#include "realm/groups/group_requests.h"
#include "realm/groups/guild_hall.h"
#include "realm/groups/unions.h"
#include "realm/pets/pet_deeds.h"
#include "realm/pets/servants.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "realm/things/possessions.h"
#include "rules/guild_relations.h"
#include "rules/laid_out.h"

namespace realm {

using rules::GuildDeed;

GuildWars::GuildWars(Realm& realm) : realm_(realm), hall_(realm.Use<GuildHall>()) {
  realm.Keep(hall_.Ending.Subscribe([this](const Guild& guild) { LoseAll(guild); }));
  // When this is raised, the guild must still be on the roll and the one who left it among the
  // characters, for both are looked up by number.
  realm.Keep(hall_.Parted.Subscribe([this](const Guild& guild, const PracticeCharacter& one) {
    // Read before LoseAll, which empties the list of opponents. Who has left needs a Calm of his
    // own, because End goes only through those who are still members.
    const bool fought = !guild.Info.WarOpponents.empty();
    if (guild.Info.Members.empty()) {
      LoseAll(guild);
      FetchGold(*realm_.Characters.Find(one.Number), *realm_.Guilds.Find(guild.Info.GuildId));
    }
    if (!fought) return;
    Calm(one);
    for (const net::GuildWar& foe : guild.Info.WarOpponents) Calm(*realm_.Guilds.Find(foe.GuildId));
  }));
}

// Nobody is left in it who could fight, or fetch anything.
void GuildWars::LoseAll(const Guild& guild) {
  const std::uint32_t gone = guild.Info.GuildId;
  for (auto next = wars_.begin(); next != wars_.end();) {
    // The step is taken before End erases this war; iterators to the other wars stay valid in a
    // map.
    const auto war = next++;
    if (std::ranges::count(war->second.Guilds, gone) > 0) End(war, gone);
  }
}

std::uint64_t GuildWars::Stakes() const {
  std::uint64_t all = 0;
  // Both sides have paid, so a war with a stake of 5000 counts 10000.
  for (const auto& [number, war] : wars_) all += war.Stake * war.Guilds.size();
  return all;
}

// As `own` reads it. Its master may have changed since he was asked, and so may all the rest.
std::uint16_t GuildWars::WhyNoWar(const Side& own, const Side& other) {
  // The refusals are worded for `own`: its own war or unfetched gold comes back as it is, that of
  // the other guild as OtherGuildNotFree.
  const auto agent = hall_.AgentFor(own.Master, GuildDeed::WageWar);
  if (agent.Refusal) return agent.Refusal;
  const Guild* theirs = realm_.Guilds.Find(other.Guild);
  // He may speak for another guild by now, so its number is compared with the one he spoke for at
  // first.
  if (!theirs || agent.Of->Info.GuildId != own.Guild || theirs == agent.Of) return net::NoSuchGuild;
  if (const std::uint16_t code = agent.Of->WhyNotAtPeace()) return code;
  if (realm_.Use<Unions>().AreTogether(*agent.Of, *theirs)) return net::NoWarInUnion;
  if (theirs->WhyNotAtPeace()) return net::OtherGuildNotFree;
  // It must be the very master who was asked, and here; a successor has not been asked anything.
  return hall_.MasterOf(*theirs) == &other.Master ? std::uint16_t{0} : net::GuildMasterAway;
}

std::uint16_t GuildWars::Declare(PracticeCharacter& master, const net::DeclareWar& wish) {
  const auto agent = hall_.AgentFor(master, GuildDeed::WageWar);
  if (agent.Refusal) return agent.Refusal;
  const Guild* theirs = realm_.Guilds.Find(wish.Guild);
  if (!theirs || theirs == agent.Of) return net::NoSuchGuild;
  if (!rules::AreWarTerms(wish)) return net::BadWarTerms;
  PracticeCharacter* leader = hall_.MasterOf(*theirs);
  if (!leader) return net::GuildMasterAway;
  const std::uint32_t own = agent.Of->Info.GuildId, other = theirs->Info.GuildId;
  if (const std::uint16_t code = WhyNoWar({master, own}, {*leader, other})) return code;
  // The gold is only looked at, not set aside, and the other master's purse not even that. Hear
  // therefore counts both again before anything is taken.
  if (wish.Stake > rules::FreeGold(master.State)) return net::TooLittleGoldForGuild;
  // Else his yes to these terms could meet others, which have come in their place just then.
  if (realm_.Use<Invitations>().IsAsked(*leader, net::InvitationKind::War))
    return net::MasterIsAsked;
  const net::WarTerms& terms = wish;
  // Numbers and terms are captured by value, as they must outlast this call. The second function
  // is asked again and again while the question is open, and the question is over as soon as the
  // asker's side has a reason against the war.
  realm_.Use<Invitations>().Expect(
      master, *leader, net::InvitationKind::War,
      [this, own, other, terms](PracticeCharacter& asker, PracticeCharacter& asked,
                                Invitations::Reply reply) {
        Hear({asker, own}, {asked, other}, terms, reply);
      },
      [this, own, other](PracticeCharacter& asker, PracticeCharacter& asked) {
        return WhyNoWar({asker, own}, {asked, other}) == 0;
      });
  leader->Send(net::WarDeclared{terms, own, agent.Of->Info.Name});
  return 0;
}

void GuildWars::Hear(const Side& asker, const Side& asked, const net::WarTerms& terms,
                     Invitations::Reply reply) {
  // Declare has returned 0 by now, so refusals go out as messages of their own. A no or silence
  // concerns the asker alone; Yes and Over go on to the checks below, which may have something to
  // tell both.
  if (reply == Invitations::Reply::No || reply == Invitations::Reply::None)
    return TellGuildRefusal<net::DeclareWar>(
        asker.Master, reply == Invitations::Reply::No ? net::WarRefused : net::WarUnanswered);
  const bool pays = terms.Stake <= rules::FreeGold(asker.Master.State),
             otherPays = terms.Stake <= rules::FreeGold(asked.Master.State);
  // Reasons from WhyNoWar go before gold. With a stake of 5000, 8000 free at the asker and 3000 at
  // the asked, `his` is OtherMasterCannotPay and `hers` TooLittleGoldForGuild. If both are short,
  // each hears of his own purse.
  const auto whyNot = [&](const Side& own, const Side& other, bool ownPays) {
    const std::uint16_t code = WhyNoWar(own, other);
    if (code != 0 || (pays && otherPays)) return code;
    return std::uint16_t{ownPays ? net::OtherMasterCannotPay : net::TooLittleGoldForGuild};
  };
  const std::uint16_t his = whyNot(asker, asked, pays), hers = whyNot(asked, asker, otherPays);
  if (reply == Invitations::Reply::Yes && his == 0 && hers == 0) return Begin(asker, asked, terms);
  if (his != 0) TellGuildRefusal<net::DeclareWar>(asker.Master, his);
  if (hers != 0) TellGuildRefusal<net::DeclareWar>(asked.Master, hers);
}

// Nothing is asked here any more: Hear must have found both guilds free and both masters able to
// pay.
void GuildWars::Begin(const Side& one, const Side& other, const net::WarTerms& terms) {
  const std::chrono::hours lasts(terms.Hours);
  // A war of 3 hours ends 10800 seconds after Date. This value goes into the guilds' records; the
  // end itself comes from the clock below.
  const auto ends = static_cast<std::uint32_t>(
      realm_.Date() + std::chrono::duration_cast<std::chrono::seconds>(lasts).count());
  const int number = ++last_;
  wars_[number] = {{one.Guild, other.Guild}, terms.Stake};
  // Each turn serves one guild, with the other as its foe. A master's own open question is called
  // off without a reply to Hear; left alone, it would stop standing through this very war and
  // bring both masters a refusal.
  for (const auto& [own, against] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    // Both may have asked each other.
    realm_.Use<Invitations>().CallOff(own->Master, net::InvitationKind::War);
    if (terms.Stake > 0) {
      const Ledger::Entry entry(own->Master, Ledger::Stored);
      Possessions::TakeGold(own->Master, terms.Stake);
    }
    const std::string& foe = realm_.Guilds.Find(against->Guild)->Info.Name;
    Guild& guild = *realm_.Guilds.Find(own->Guild);
    guild.Info.WarOpponents.push_back({against->Guild, foe, ends});
    hall_.TellHead(guild);
    hall_.TellNews(guild, "TVM_WAR_BEGUN", foe);
  }
  // The number is kept and not the iterator, because the war may have been given up before its
  // time. No later war gets the same number, so then nothing is found and nothing ends twice.
  realm_.Clock.After(lasts, [this, number] {
    if (const auto war = wars_.find(number); war != wars_.end()) End(war);
  });
}

void GuildWars::End(Wars::iterator war, std::uint32_t loser) {
  // Copied, since the erase destroys the entry while its guilds and stake are still needed. Both
  // guilds must be on the roll until this is through.
  const War over = war->second;
  wars_.erase(war);
  for (const std::uint32_t own : over.Guilds) {
    const std::uint32_t other = own == over.Guilds[0] ? over.Guilds[1] : over.Guilds[0];
    Guild& guild = *realm_.Guilds.Find(own);
    std::erase_if(guild.Info.WarOpponents,
                  [other](const net::GuildWar& foe) { return foe.GuildId == other; });
    const std::string& foe = realm_.Guilds.Find(other)->Info.Name;
    // The shares always add up to both stakes. With 5000 each, a war that runs out gives 5000 to
    // either guild; one that is given up gives 10000 to the winner and 0 to the loser.
    const std::uint64_t gold = loser == 0 ? over.Stake : own == loser ? 0 : 2 * over.Stake;
    guild.WarGold += gold;
    hall_.TellHead(guild);
    hall_.TellNews(guild,
                   loser == 0     ? "TVM_WAR_OVER"
                   : own == loser ? "TVM_WAR_GIVEN_UP"
                                  : "TVM_WAR_WON",
                   foe);
    if (gold > 0) hall_.TellMaster(guild, "TVM_WAR_GOLD_WAITS", foe);
  }
  // This waits until both guilds have lost each other as opponents, so that nobody is judged while
  // half of the war is still written down.
  for (const std::uint32_t guild : over.Guilds) Calm(*realm_.Guilds.Find(guild));
}

void GuildWars::Calm(const Guild& guild) {
  for (const net::GuildMember& member : guild.Info.Members)
    if (const PracticeCharacter* one = realm_.Characters.Find(member.Number)) Calm(*one);
}

void GuildWars::Calm(const PracticeCharacter& one) {
  if (!one.Body) return;
  auto& fights = realm_.Use<Fights>();
  // A fight is over only if its target is found and may not be struck any more; who has no target
  // is left as he is.
  const auto isOver = [&](Entity& fighter) {
    const Entity* foe = realm_.Entities.Find(Fights::TargetOf(fighter));
    return foe && !fights.MayStrike(fighter, *foe, false);
  };
  if (isOver(*one.Body)) fights.End(*one.Body);
  if (!one.Player) return;
  // A servant isn't just stopped but sent back to following, and one without a body is passed
  // over.
  for (Servant& servant : Servants::Of(*one.Player))
    if (Entity* body = realm_.Use<Servants>().BodyOf(servant); body && isOver(*body))
      realm_.Use<PetDeeds>().Follow(servant);
}

std::uint16_t GuildWars::GiveUp(PracticeCharacter& master, std::uint32_t opponent) {
  const auto agent = hall_.AgentFor(master, GuildDeed::WageWar);
  if (agent.Refusal) return agent.Refusal;
  const std::uint32_t own = agent.Of->Info.GuildId;
  const auto war = std::ranges::find_if(wars_, [&](const auto& one) {
    const auto& guilds = one.second.Guilds;
    // Without the first test a guild that names itself would match both counts and give up
    // whatever war it has.
    return own != opponent && std::ranges::count(guilds, own) > 0 &&
           std::ranges::count(guilds, opponent) > 0;
  });
  if (war == wars_.end()) return net::NotAtWar;
  // Who gives up is the loser, so the opponent gets both stakes.
  End(war, own);
  return 0;
}

std::uint16_t GuildWars::TellGold(const PracticeCharacter& master) {
  const auto agent = hall_.AgentFor(master, GuildDeed::WageWar);
  if (agent.Refusal) return agent.Refusal;
  if (agent.Of->WarGold == 0) return net::NoWarGold;
  master.Send(net::WarCompensationTold{static_cast<std::uint32_t>(agent.Of->WarGold)});
  return 0;
}

std::uint16_t GuildWars::TakeGold(PracticeCharacter& master) {
  const auto agent = hall_.AgentFor(master, GuildDeed::WageWar);
  if (agent.Refusal) return agent.Refusal;
  if (!FetchGold(master, *agent.Of)) return net::NoWarGold;
  hall_.TellNews(*agent.Of, "TVM_WAR_GOLD_FETCHED", master.State.Name);
  return 0;
}

bool GuildWars::FetchGold(PracticeCharacter& who, Guild& guild) {
  // Set to 0 before it is paid out, so the same gold can't be fetched twice. It also lifts
  // WarGoldWaits, and the guild may go to war again.
  const std::uint64_t gold = std::exchange(guild.WarGold, 0);
  if (gold == 0) return false;
  const Ledger::Entry entry(who, Ledger::Stored);
  Possessions::GiveGold(who, gold);
  return true;
}

namespace {

// "!as Isolde guildwar declare 3 5000 Larks": for three hours and so much gold; "guildwar end"
// gives up, "guildwar gold" fetches what is hers.
void Obey(Realm& realm, PracticeCharacter& one, const Order& order) {
  auto& wars = realm.Use<GuildWars>();
  const Guild* own = realm.Guilds.Of(one);
  if (!own || order.Words.empty()) return;
  if (order.Words[0] == "declare" && order.Words.size() > 3) {
    // The words point into Text, so the name runs from the fourth word to the end and keeps its
    // spaces: "declare 3 5000 Salt Road" means Salt Road.
    const auto name = order.Text.substr(order.Words[3].data() - order.Text.data());
    wars.Declare(
        one, {rules::TermsOf(order.Number(1), order.Number<std::uint64_t>(2)), std::string(name)});
  } else if (order.Words[0] == "end" && !own->Info.WarOpponents.empty()) {
    // WhyNoWar turns away a guild that has an opponent already, so the first one is the war that
    // is meant.
    wars.GiveUp(one, own->Info.WarOpponents.front().GuildId);
  } else if (order.Words[0] == "gold") {
    wars.TakeGold(one);
  }
}

}  // namespace

void AddGuildWars(Realm& realm) {
  auto& wars = realm.Use<GuildWars>();
  AnswerOrRefuse<net::DeclareWar, net::GuildFailed>(
      realm, [&wars](Client& client, const net::DeclareWar& wish) {
        return wars.Declare(*client.Character, wish);
      });
  realm.On<net::AnswerWar>([&realm](Client& client, const net::AnswerWar& answer) {
    realm.Use<Invitations>().Answer(*client.Character, net::InvitationKind::War, answer.Accepts);
  });
  AnswerOrRefuse<net::GuildService, net::GuildFailed>(
      realm, [&wars](Client& client, const net::GuildService& wish) {
        // Giving up is the only service answered here, and it needs no scribe; any other is
        // refused.
        return wish.Service == net::GuildService::What::GiveUpWar
                   ? wars.GiveUp(*client.Character, wish.Number)
                   : std::uint16_t{net::NobodyForGuild};
      });
  AnswerOrRefuse<net::WarCompensation, net::GuildFailed>(
      realm, [&realm, &wars](Client& client, const net::WarCompensation& wish) {
        // The gold lies at the scribe's, so even asking how much it is needs him; Take decides
        // between telling and fetching.
        if (!IsAtScribe(realm, client, wish.NpcId)) return std::uint16_t{net::NobodyForGuild};
        return wish.Take ? wars.TakeGold(*client.Character) : wars.TellGold(*client.Character);
      });
  realm.OnDeed("guildwar",
               [&realm](Entity& one, const Order& order) { Obey(realm, *one.Character, order); });
}

}  // namespace realm
