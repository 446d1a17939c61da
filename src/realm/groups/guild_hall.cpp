/*
 * Runs the guilds of the realm, from founding and inviting to posts, points and disbanding. The
 * guild in `realm_.Guilds` is what counts; each character's state holds a small copy, which Fill
 * writes and from which Enlist puts the guilds together again at the start. A deed checks first
 * and returns a refusal code, or changes the guild, refills the copies, tells the members and
 * returns 0. ShowOver reads the copy, so Fill has to come before it.
 */
#include "realm/groups/guild_hall.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/platform/texts.h"
#include "net/records/outward_changes.h"
#include "net/records/world.h"
#include "realm/groups/group_requests.h"
#include "realm/things/possessions.h"
#include "rules/laid_out.h"

namespace realm {
namespace {

using net::GuildMember, net::GuildPost, rules::GuildDeed;

// When he may join one again.
struct LeftGuild {
  // Set by Leave alone: whoever is expelled, or loses his guild when it is disbanded, need not
  // wait.
  Time Until{};
};
// What he has to hear at his next login.
struct Missed {
  // TellOne adds to it while nobody plays him, and Come sends it all and empties it.
  std::vector<net::GuildResult> News;
};

// The lower the number, the higher the post; Strike relies on this order when it looks for a
// successor.
std::uint8_t PositionOf(GuildPost post) {
  constexpr std::uint8_t Master = 0, Officer = 5, Member = 10;
  return post == GuildPost::Master ? Master : post == GuildPost::None ? Member : Officer;
}

// Stops at the highest value instead of starting again from zero: 4294967290 and 10 give
// 4294967295, as only 5 more fit.
std::uint32_t Sum(std::uint32_t a, std::uint32_t b) {
  return a + std::min(b, std::numeric_limits<std::uint32_t>::max() - a);
}

// Master is left out, so GivePosts cannot hand it on; that goes through PassMaster.
bool IsPost(GuildPost post) {
  return post == GuildPost::None || post == GuildPost::Deputy || post == GuildPost::Commander ||
         post == GuildPost::Smith || post == GuildPost::Trainer;
}

// Without a word of the purse: the refusal has its own.
bool Pay(PracticeCharacter& one, std::uint64_t gold) {
  // Free gold is compared first, so a price above it never reaches TakeGold.
  return gold <= rules::FreeGold(one.State) && Possessions::TakeGold(one, gold);
}

}  // namespace

// The guilds are built from the characters' states before anything is subscribed, so Come finds
// them complete at the first login. The order of accounts and characters matters, as Enlist makes
// the first member of a new guild its master.
GuildHall::GuildHall(Realm& realm) : realm_(realm) {
  for (Account& account : realm.Accounts)
    for (PracticeCharacter& character : account.Characters) Enlist(character);
  realm.Keep(realm.Joined.Subscribe([this](Client& client) { Come(*client.Character); }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) { SetOnline(one, false); }));
  realm.Clock.Every(std::chrono::seconds(1), [this] {
    FollowLevels();
    return true;
  });
}

template <class Message>
void GuildHall::Tell(const Guild& guild, const Message& message, const PracticeCharacter* except) {
  // Built for the first member who can receive it and then used for the rest; if nobody plays, it
  // is not built at all.
  std::optional<net::Packet> packet;
  for (const GuildMember& member : guild.Info.Members) {
    const PracticeCharacter* one = member.Online ? realm_.Characters.Find(member.Number) : nullptr;
    if (!one || !one->Player || one == except) continue;
    if (!packet) packet = net::OpcodeTable::Game().Build(message);
    one->Player->SendPacket(*packet);
  }
}

void GuildHall::TellAll(const Guild& guild, const GuildMember& changed) {
  Tell(guild, net::GuildMemberChanged{Change::Whole, changed});
}

void GuildHall::TellHead(const Guild& guild) {
  // Each copy holds the guild's level and name too, so all members are refilled, even those who
  // are away.
  for (const GuildMember& member : guild.Info.Members)
    if (PracticeCharacter* one = realm_.Characters.Find(member.Number)) Fill(*one);
  Tell(guild, net::GuildReceived{guild.Info});
}

void GuildHall::TellNews(const Guild& guild, std::string_view key, std::string argument,
                         const PracticeCharacter* except) {
  Tell(guild, net::GuildResult{std::string(key), std::move(argument)}, except);
}

// Reaches the master even when nobody plays him, as TellOne then keeps the news for his login.
void GuildHall::TellMaster(const Guild& guild, std::string_view key, std::string argument) {
  const GuildMember* master = guild.Master();
  if (PracticeCharacter* one = master ? realm_.Characters.Find(master->Number) : nullptr)
    TellOne(*one, key, std::move(argument));
}

void GuildHall::TellOne(PracticeCharacter& one, std::string_view key, std::string argument) {
  net::GuildResult news{std::string(key), std::move(argument), net::GuildResult::InABox};
  if (one.Player)
    one.Send(news);
  else
    one.Kept.Of<Missed>().News.push_back(std::move(news));
}

// As much as others see of him, and as the rules ask for.
void GuildHall::Fill(PracticeCharacter& one) {
  net::GuildInfo& own = *one.State.Guild;
  // Emptied first, so whoever has no guild any more keeps nothing of the old one.
  own = {};
  Guild* guild = realm_.Guilds.Of(one);
  const GuildMember* self = guild ? guild->Find(one.Number) : nullptr;
  // 0 is no guild, 1 a member, 2 the master.
  one.Entry.GuildRank = !self ? 0 : self->Authority == GuildPost::Master ? 2 : 1;
  one.Entry.GuildName = guild ? guild->Info.Name : std::string();
  if (!self) return;
  const net::GuildInfo& all = guild->Info;
  own.InGuild = true;
  own.GuildId = all.GuildId;
  own.Name = all.Name;
  own.Level = all.Level;
  own.UnionName = all.UnionName;
  own.UnionGuilds = all.UnionGuilds;
  own.WarOpponents = all.WarOpponents;
  // Only his own entry, not the whole list: Enlist takes his nickname, points and post from it,
  // and ShowOver his post.
  own.Members = {*self};
}

void GuildHall::ShowOver(const PracticeCharacter& one) {
  if (!one.Body) return;
  const net::GuildInfo& own = *one.State.Guild;
  const auto post = own.InGuild ? own.Members.front().Authority : GuildPost::None;
  realm_.Entities.Tell(*one.Body,
                       net::GuildNameChanged{one.State.Name, own.Name, own.GuildId,
                                             static_cast<std::uint8_t>(post), own.UnionName});
}

void GuildHall::ShowNames(const Guild& guild) {
  for (const GuildMember& member : guild.Info.Members)
    if (const PracticeCharacter* one = realm_.Characters.Find(member.Number)) ShowOver(*one);
}

PracticeCharacter* GuildHall::MasterOf(const Guild& guild) {
  const GuildMember* master = guild.Master();
  return master && master->Online ? realm_.Characters.Find(master->Number) : nullptr;
}

// The guild's list grows here, so a reference to a member taken earlier may no longer hold; the
// one returned is good until the list changes again.
GuildMember& GuildHall::Add(Guild& guild, PracticeCharacter& one) {
  GuildMember& self = guild.Info.Members.emplace_back();
  self.Number = one.Number;
  self.Name = one.State.Name;
  self.Level = one.State.Level;
  self.RefId = one.State.RefObjId;
  self.Online = one.Player || one.Body;
  return self;
}

void GuildHall::Enlist(PracticeCharacter& one) {
  // A copy, since Fill overwrites the state further down while what it said is still needed after
  // that.
  const net::GuildInfo says = *one.State.Guild;
  // Whoever is in a guild already is not entered twice; his copy is only filled again and shown.
  if (says.InGuild && !realm_.Guilds.Of(one)) {
    Guild* guild = realm_.Guilds.Find(says.Name);
    if (!guild) guild = &realm_.Guilds.Add(says.Name);
    const bool isFirst = guild->Info.Members.empty();
    GuildMember& self = Add(*guild, one);
    if (!says.Members.empty()) {
      self.Nickname = says.Members.front().Nickname;
      self.Points = says.Members.front().Points;
      self.Authority = says.Members.front().Authority;
    }
    // A guild that is new here gets its first member as master, whatever post his state gave him,
    // so it does not begin without one.
    if (isFirst) self.Authority = GuildPost::Master;
    self.Position = PositionOf(self.Authority);
    // He is left out because he gets the whole guild below.
    Tell(*guild, net::GuildMemberChanged{Change::Whole, self}, &one);
  }
  Fill(one);
  if (!says.InGuild) return;
  one.Send(net::GuildReceived{realm_.Guilds.Of(one)->Info});
  ShowOver(one);
}

void GuildHall::Come(PracticeCharacter& one) {
  Fill(one);
  if (Guild* guild = realm_.Guilds.Of(one)) {
    SetOnline(one, true);
    one.Send(net::GuildReceived{guild->Info});
  }
  // The list is swapped for an empty one before sending, so each piece of news comes once.
  for (const net::GuildResult& news : std::exchange(one.Kept.Of<Missed>().News, {})) one.Send(news);
}

void GuildHall::SetOnline(PracticeCharacter& one, bool online) {
  Guild* guild = realm_.Guilds.Of(one);
  if (!guild) return;
  GuildMember& self = *guild->Find(one.Number);
  self.Online = online;
  Fill(one);
  // Whoever goes away gives the guild's storage free, or it would stay taken in his name; 0 means
  // nobody has it.
  if (!online && guild->StorageWith == one.Number) guild->StorageWith = 0;
  Tell(*guild, net::GuildMemberChanged{Change::Online, self}, &one);
}

// The guild's list has its own copies of level and name, which do not follow the character by
// themselves. Only members who are online are compared, and only a difference is written and told.
void GuildHall::FollowLevels() {
  realm_.Guilds.Each([this](Guild& guild) {
    for (GuildMember& member : guild.Info.Members) {
      PracticeCharacter* one = member.Online ? realm_.Characters.Find(member.Number) : nullptr;
      if (!one || (one->State.Level == member.Level && one->State.Name == member.Name)) continue;
      member.Level = one->State.Level;
      member.Name = one->State.Name;
      Fill(*one);
      TellAll(guild, member);
    }
  });
}

// Without a guild, `Of` and `Self` stay null, so a caller has to look at `Refusal` before he uses
// either.
GuildHall::Agent GuildHall::AgentFor(const PracticeCharacter& one, GuildDeed deed) {
  Agent agent;
  agent.Of = realm_.Guilds.Of(one);
  if (!agent.Of) return {.Refusal = net::HasNoGuild};
  agent.Self = agent.Of->Find(one.Number);
  if (!rules::MayInGuild(agent.Self->Authority, deed)) agent.Refusal = net::NotForHisPost;
  return agent;
}

// A null guild stands for one that is still to be founded, which cannot be full.
std::uint16_t GuildHall::WhyNoNewcomer(const Guild* guild, PracticeCharacter& guest) {
  if (realm_.Guilds.Of(guest)) return net::HasAGuild;
  if (realm_.Now() < guest.Kept.Of<LeftGuild>().Until) return net::HasLeftLately;
  const bool full =
      guild && guild->Info.Members.size() >= rules::MostGuildMembers(guild->Info.Level);
  return full ? net::GuildIsFull : 0;
}

// Payment comes after all other checks, so nobody pays for a guild that is then refused.
std::uint16_t GuildHall::Found(PracticeCharacter& founder, const std::string& name) {
  if (const std::uint16_t code = rules::WhyNoGuildName(realm_.Tables.Data(), name)) return code;
  if (const std::uint16_t code = WhyNoNewcomer(nullptr, founder)) {
    const Time until = founder.Kept.Of<LeftGuild>().Until;
    // The rest of the wait is rounded up: with 0.4 seconds left he reads 1, and never 0 while he
    // is still refused.
    if (code == net::HasLeftLately)
      founder.Send(net::GuildLeavePenalty{static_cast<std::uint32_t>(
          std::chrono::ceil<std::chrono::seconds>(until - realm_.Now()).count())});
    return code;
  }
  if (realm_.Guilds.Find(name)) return net::GuildNameTaken;
  if (!Pay(founder, rules::FoundingPrice)) return net::TooLittleGoldForGuild;
  Guild& guild = realm_.Guilds.Add(name);
  GuildMember& self = Add(guild, founder);
  self.Authority = GuildPost::Master;
  self.Position = PositionOf(GuildPost::Master);
  Fill(founder);
  TellHead(guild);
  ShowOver(founder);
  TellOne(founder, "UIIT_MSG_GUILD_CREATE_RESULT", name);
  return 0;
}

std::uint16_t GuildHall::Disband(PracticeCharacter& master) {
  const Agent agent = AgentFor(master, GuildDeed::Disband);
  if (agent.Refusal) return agent.Refusal;
  // One thing or one coin left in the storage is enough to refuse, as the storage goes with the
  // guild.
  if (!agent.Of->Storage.Items.empty() || agent.Of->Storage.Gold > 0) return net::GuildStorageFull;
  if (const std::uint16_t code = agent.Of->WhyNotAtPeace()) return code;
  End(*agent.Of);
  return 0;
}

void GuildHall::End(const Guild& guild) {
  // Raised while the guild still stands, so that whoever listens can look at it and its members.
  Ending.Raise(guild);
  // The members and the name are needed after the guild has been removed, hence the copy. Fill
  // must come after the removal too, as it empties a copy only when it finds no guild.
  const net::GuildInfo gone = guild.Info;
  realm_.Guilds.Remove(guild);
  for (const GuildMember& member : gone.Members) {
    PracticeCharacter* one = realm_.Characters.Find(member.Number);
    if (!one) continue;
    Fill(*one);
    one->Send(net::GuildReceived{});
    ShowOver(*one);
    TellOne(*one, "TVM_GUILD_DISBANDED", gone.Name);
  }
}

std::uint16_t GuildHall::LevelUp(PracticeCharacter& master) {
  const Agent agent = AgentFor(master, GuildDeed::LevelUp);
  if (agent.Refusal) return agent.Refusal;
  net::GuildInfo& guild = agent.Of->Info;
  if (guild.Level >= rules::HighestGuildLevel) return net::GuildAtHighestLevel;
  // The price is that of the level to be reached: a guild at 2 pays for 3. The points come from
  // the guild, the gold from the master's own purse.
  const rules::GuildLevelPrice price = rules::PriceOfGuildLevel(guild.Level + 1);
  // Compared before the gold is taken, so a guild with too few points costs the master nothing; it
  // also keeps the subtraction below from going under zero.
  if (guild.Points < price.Points) return net::TooFewGuildPoints;
  if (!Pay(master, price.Gold)) return net::TooLittleGoldForGuild;
  guild.Points -= price.Points;
  ++guild.Level;
  TellHead(*agent.Of);
  TellNews(*agent.Of, "TVM_GUILD_ROSE", std::to_string(guild.Level));
  return 0;
}

std::uint16_t GuildHall::Invite(PracticeCharacter& asker, const PracticeCharacter* asked) {
  if (!asked || asked == &asker) return net::NobodyForGuild;
  const Agent agent = AgentFor(asker, GuildDeed::Invite);
  if (agent.Refusal) return agent.Refusal;
  // Looked up again by number, because `asked` is const and the invitation needs a character that
  // it can change.
  PracticeCharacter& guest = *realm_.Characters.Find(asked->Number);
  if (const std::uint16_t code = WhyNoNewcomer(agent.Of, guest)) return code;
  // Two functions go along: the first handles the reply and calls Join only on a yes, the second
  // tells whether the question still makes sense. That one compares the guild's id instead of
  // keeping a pointer, as the guild may be gone by then.
  realm_.Use<Invitations>().Ask(
      asker, guest, {.Kind = net::InvitationKind::Guild, .AcademyName = {}},
      [this](PracticeCharacter& host, PracticeCharacter& one, Invitations::Reply reply) {
        HearGuildReply<net::InviteToGuild>(host, one, reply, [&] { return Join(host, one); });
      },
      [this, own = agent.Of->Info.GuildId](const auto& host, const auto& one) {
        const Guild* his = realm_.Guilds.Of(host);
        return his && his->Info.GuildId == own && !realm_.Guilds.Of(one);
      });
  return 0;
}

// Much may have changed since he was asked.
std::uint16_t GuildHall::Join(PracticeCharacter& host, PracticeCharacter& guest) {
  // The host is checked again as well: he may have lost his guild or his post, and the guild may
  // have filled up.
  const Agent agent = AgentFor(host, GuildDeed::Invite);
  if (agent.Refusal) return agent.Refusal;
  if (const std::uint16_t code = WhyNoNewcomer(agent.Of, guest)) return code;
  const GuildMember& self = Add(*agent.Of, guest);
  Fill(guest);
  Tell(*agent.Of, net::GuildMemberChanged{Change::Whole, self}, &guest);
  guest.Send(net::GuildReceived{agent.Of->Info});
  ShowOver(guest);
  TellNews(*agent.Of, "TVM_GUILD_JOINED", guest.State.Name);
  return 0;
}

void GuildHall::Remove(Guild& guild, PracticeCharacter& one, Change how) {
  // He is erased first, so Fill finds no guild and empties his copy, and the messages at the end
  // go only to those who stay. Pointers to his entry, or to those after it, are no longer good
  // once this has run.
  std::erase_if(guild.Info.Members,
                [&one](const GuildMember& member) { return member.Number == one.Number; });
  if (guild.StorageWith == one.Number) guild.StorageWith = 0;
  Fill(one);
  one.Send(net::GuildReceived{});
  ShowOver(one);
  Parted.Raise(guild, one);
  net::GuildMemberChanged change{.What = how, .Member = {}};
  // Only the number is filled in; it is enough to tell the others whose entry goes.
  change.Member.Number = one.Number;
  Tell(guild, change);
  TellNews(guild, how == Change::Expelled ? "TVM_GUILD_EXPELLED" : "TVM_GUILD_LEFT",
           one.State.Name);
}

// Takes a character out without asking for a post or setting a wait. Unlike Leave it takes a
// master too, and then the guild gets a new one if somebody is left.
void GuildHall::Strike(PracticeCharacter& one) {
  Guild* guild = realm_.Guilds.Of(one);
  if (!guild) return;
  // Has to be read before Remove, which erases his entry.
  const bool led = guild->Find(one.Number)->Authority == GuildPost::Master;
  Remove(*guild, one, Change::Left);
  if (!led || guild->Info.Members.empty()) return;
  // To whoever has the highest post, or came first.
  const auto next = std::ranges::min_element(
      guild->Info.Members, {}, [](const GuildMember& member) { return member.Position; });
  Appoint(*guild, *next, GuildPost::Master);
}

std::uint16_t GuildHall::Leave(PracticeCharacter& member) {
  Guild* guild = realm_.Guilds.Of(member);
  if (!guild) return net::HasNoGuild;
  // He has to pass the post on with PassMaster before he can go, or disband the guild.
  if (guild->Find(member.Number)->Authority == GuildPost::Master) return net::MasterStays;
  const std::string name = guild->Info.Name;
  Remove(*guild, member, Change::Left);
  member.Kept.Of<LeftGuild>().Until = realm_.Now() + WaitsAfterLeaving;
  TellOne(member, "TVM_GUILD_YOU_LEFT", name);
  member.Send(net::GuildLeavePenalty{static_cast<std::uint32_t>(
      std::chrono::duration_cast<std::chrono::seconds>(WaitsAfterLeaving).count())});
  return 0;
}

std::uint16_t GuildHall::Expel(PracticeCharacter& by, std::string_view member) {
  Guild* guild = realm_.Guilds.Of(by);
  if (!guild) return net::HasNoGuild;
  const GuildMember* whom = guild->Find(member);
  if (!whom) return net::NoSuchGuildMember;
  // The rule needs both entries, his who expels and his who is expelled, so AgentFor, which knows
  // only one, does not serve here.
  if (const std::uint16_t code = rules::WhyNotExpelled(*guild->Find(by.Number), *whom)) return code;
  // Fetched while `whom` still points to an entry, since Remove erases it.
  PracticeCharacter* one = realm_.Characters.Find(whom->Number);
  if (!one) return net::NoSuchGuildMember;
  const std::string name = guild->Info.Name;
  Remove(*guild, *one, Change::Expelled);
  TellOne(*one, "TVM_GUILD_YOU_EXPELLED", name);
  return 0;
}

std::uint16_t GuildHall::Nickname(PracticeCharacter& by, const net::GrantNickname& wish) {
  const Agent agent = AgentFor(by, GuildDeed::GiveNicknames);
  if (agent.Refusal) return agent.Refusal;
  if (const std::uint16_t code = rules::WhyNoNickname(realm_.Tables.Data(), wish.Nickname))
    return code;
  GuildMember* member = agent.Of->Find(wish.Member);
  if (!member) return net::NoSuchGuildMember;
  member->Nickname = wish.Nickname;
  TellAll(*agent.Of, *member);
  by.Send(net::NicknameGranted{member->Name, member->Nickname});
  PracticeCharacter* one = realm_.Characters.Find(member->Number);
  if (!one) return 0;
  // His own copy carries the nickname too; without this, his state would keep the old one and
  // Enlist would bring it back.
  Fill(*one);
  if (one->Body)
    realm_.Entities.Tell(
        *one->Body, net::EntityLabel{one->Body->Id(), member->Nickname, !member->Nickname.empty()});
  return 0;
}

std::uint16_t GuildHall::Donate(PracticeCharacter& member, std::uint32_t points) {
  Guild* guild = realm_.Guilds.Of(member);
  if (!guild) return net::HasNoGuild;
  std::uint32_t& balance = member.State.GuildPointBalance;
  // As more than the balance is refused, the subtraction cannot wrap around. From a balance of
  // 500, giving 200 leaves 300 and adds 200 both to his own points and to the guild's.
  if (points == 0 || points > balance) return net::TooFewGuildPoints;
  balance -= points;
  GuildMember& self = *guild->Find(member.Number);
  self.Points = Sum(self.Points, points);
  guild->Info.Points = Sum(guild->Info.Points, points);
  member.Send(net::OwnValue{net::OwnValue::Which::GuildPointBalance, balance});
  member.Send(net::GuildPointsDonated{points});
  TellHead(*guild);
  return 0;
}

std::uint16_t GuildHall::WriteNotice(PracticeCharacter& by, const net::SetGuildNotice& notice) {
  const Agent agent = AgentFor(by, GuildDeed::WriteNotice);
  if (agent.Refusal) return agent.Refusal;
  net::GuildInfo& guild = agent.Of->Info;
  // A title or text that is too long is cut to its limit, not refused.
  guild.NoticeTitle = engine::FirstLetters(notice.Title, rules::LongestNoticeTitle);
  guild.NoticeText = engine::FirstLetters(notice.Text, rules::LongestNotice);
  TellHead(*agent.Of);
  return 0;
}

void GuildHall::Appoint(Guild& guild, GuildMember& member, GuildPost post) {
  const auto give = [&](GuildMember& one, GuildPost what) {
    one.Authority = what;
    one.Position = PositionOf(what);
    if (PracticeCharacter* character = realm_.Characters.Find(one.Number)) {
      Fill(*character);
      ShowOver(*character);
    }
    TellAll(guild, one);
  };
  // Any post but None has one holder, so whoever had it falls back to None and is told of it
  // before the new one gets it. With Master this turns the former master into a plain member.
  if (post != GuildPost::None)
    for (GuildMember& other : guild.Info.Members)
      if (other.Authority == post && &other != &member) give(other, GuildPost::None);
  // Whoever has the post already is left as he is, and nobody is told.
  if (member.Authority != post) give(member, post);
}

std::uint16_t GuildHall::GivePosts(PracticeCharacter& by,
                                   const std::vector<net::GuildPosition>& posts) {
  const Agent agent = AgentFor(by, GuildDeed::GivePosts);
  if (agent.Refusal) return agent.Refusal;
  // All wishes are checked before the first is carried out, so a single bad one leaves every post
  // as it was.
  for (const net::GuildPosition& wish : posts) {
    const GuildMember* member = agent.Of->Find(wish.Member);
    if (!member) return net::NoSuchGuildMember;
    if (!IsPost(wish.Authority) || member->Authority == GuildPost::Master)
      return net::NotForHisPost;
  }
  // They are carried out in order, and the last one wins: if two are to be Deputy in the same
  // request, the second keeps it and the first ends with None.
  for (const net::GuildPosition& wish : posts)
    Appoint(*agent.Of, *agent.Of->Find(wish.Member), wish.Authority);
  return 0;
}

std::uint16_t GuildHall::PassMaster(PracticeCharacter& master, std::uint32_t member) {
  const Agent agent = AgentFor(master, GuildDeed::PassMaster);
  if (agent.Refusal) return agent.Refusal;
  GuildMember* next = agent.Of->Find(member);
  if (!next) return net::NoSuchGuildMember;
  if (next == agent.Self) return net::NotForHisPost;
  // Appoint also takes the post from the one who passes it on, so nothing more has to be done for
  // him here.
  Appoint(*agent.Of, *next, GuildPost::Master);
  TellNews(*agent.Of, "TVM_GUILD_MASTER", next->Name);
  return 0;
}

}  // namespace realm
