/*
 * Fills the practice realm with guilds of made-up people around the own character. The scenes for
 * a war and a union both begin with StageGuild, then add other guilds through BringPeople and let
 * their masters act through the realm's own services. Changes to the realm run as jobs given to
 * stage.Ask, while AddGuildStaging opens the windows that show the result. The take-backs go the
 * same way round: his own guild ends first, then the others are sent away.
 */
#include "devtools/staging/guild_staging.h"

#include <span>
#include <utility>

#include "features/guild/guild_desk.h"
#include "hud/game_hud.h"
#include "hud/windows/guild/guild_window.h"
#include "realm/groups/guild_hall.h"
#include "realm/groups/guild_wars.h"
#include "realm/groups/unions.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/guild_relations.h"

namespace devtools {
namespace {

// His own guild and the one it fights. EndOfLarks knows by the first name whether his guild came
// from here.
constexpr const char *Larks = "Larks", *Ravens = "Ravens";
constexpr std::uint64_t Stake = 50'000;
constexpr std::uint32_t Hours = 3;

// One made-up person. The nickname comes last and has a default, so that a row may leave it out.
struct Mate {
  const char* Name;
  std::uint8_t Level;
  net::GuildPost Post;
  std::uint32_t Points;
  float East;  // of him; 0: not in the game now
  const char* Nickname = "";
};
// In his guild Isolde and Edda stand beside him, and the five with 0 are members who aren't in the
// game. The master has to be the first of the foes, because StageGuildWar takes Foes[0] for him.
constexpr Mate Mates[] = {{"Isolde", 38, net::GuildPost::Deputy, 340, 30, "the Swift"},
                          {"Edda", 21, net::GuildPost::None, 10, -30},
                          {"Bartholomewfield", 33, net::GuildPost::Commander, 85, 0},
                          {"Brunhilda", 35, net::GuildPost::Smith, 120, 0, "Wool-hand"},
                          {"Osric", 36, net::GuildPost::None, 0, 0},
                          {"Leofric", 30, net::GuildPost::None, 45, 0},
                          {"Wulfstan", 34, net::GuildPost::None, 5, 0, "the Late"}},
               Foes[] = {{"Morwena", 41, net::GuildPost::Master, 900, 45},
                         {"Rolf", 36, net::GuildPost::None, 20, -45}};
// Of guilds that stand with his.
constexpr std::pair<const char*, Mate> Allies[] = {
    {"Hedgerows", {"Osgood", 42, net::GuildPost::Master, 700, 60}},
    {"Lanterns", {"Godiva", 39, net::GuildPost::Master, 400, -60}}};

// The guild as one member carries it in his state: its name and a single entry, his own. Level,
// points and notice are not set here; StageGuild writes them to the realm's record.
net::GuildInfo Belonging(const char* name, net::GuildPost post, std::uint32_t points,
                         const char* nickname = "") {
  net::GuildInfo guild;
  guild.InGuild = true;
  guild.Name = name;
  net::GuildMember& self = guild.Members.emplace_back();
  self.Authority = post;
  self.Points = points;
  self.Nickname = nickname;
  return guild;
}

// They stand around him, as far as they are in the game.
void BringPeople(realm::Realm& realm, const realm::Client& player, const char* guild,
                 std::span<const Mate> mates) {
  for (const Mate& mate : mates) {
    // Whoever is there by that name already is left as he is, so that nobody comes twice.
    if (realm.Characters.Find(mate.Name)) continue;
    net::SpawnRecord shown = realm::MadeUpPlayer(mate.Name);
    shown.Level = mate.Level;
    // Counted from where he is at this moment of the realm's clock. East sets them apart, the
    // other offset is 40 for everybody, and the result is put on the ground.
    shown.Position =
        realm.Ground.OnGround(realm::Aside(player.Body->Walk.At(realm.Now()), mate.East, 40));
    realm::PracticeCharacter& one = realm.Use<realm::StandIns>().Come(shown);
    // Those who aren't in the game still have to come first, since the guild needs their
    // character. Then their body leaves the world and the character stays a member.
    if (mate.East == 0) realm.Entities.Remove(one.Body->Id());
    *one.State.Guild = Belonging(guild, mate.Post, mate.Points, mate.Nickname);
    // Enlist gets nothing but the character, so his guild must be in his state before this.
    realm.Use<realm::GuildHall>().Enlist(one);
  }
}

void SendAway(realm::Realm& realm, const char* guild, std::span<const Mate> mates) {
  auto& people = realm.Use<realm::StandIns>();
  for (const Mate& mate : mates)
    if (realm::PracticeCharacter* one = people.Find(mate.Name)) people.Go(*one);
  // Looked up after its people have gone: a guild that is no longer there by then needs no ending.
  if (const realm::Guild* left = realm.Guilds.Find(guild)) realm.Use<realm::GuildHall>().End(*left);
}

TakeBack EndOfLarks(const Stage& stage) {
  return [&stage] {
    stage.Ask([](realm::Realm& realm, realm::Client& player) {
      const realm::Guild* own = realm.Guilds.Of(*player.Character);
      // Only a guild called Larks is taken from him. If he had another one, StageGuild changed
      // nothing about it, and he keeps it.
      if (own && own->Info.Name == Larks) realm.Use<realm::GuildHall>().Strike(*player.Character);
      SendAway(realm, Larks, Mates);
    });
  };
}

}  // namespace

TakeBack StageGuild(const Stage& stage) {
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    // Without a body there is no place to stand around. A guild of his own, or Larks from an
    // earlier scene, is left alone as well.
    if (!player.Body || realm.Guilds.Of(*player.Character) || realm.Guilds.Find(Larks)) return;
    // The guild's record must exist before people are enlisted in it, he himself first and the
    // others after him.
    net::GuildInfo& guild = realm.Guilds.Add(Larks).Info;
    guild.Level = 3;
    guild.Points = 41'250;
    guild.NoticeTitle = "Fortress war on Saturday";
    guild.NoticeText = "We meet at the ford at eight.";
    auto& hall = realm.Use<realm::GuildHall>();
    constexpr std::uint32_t OwnPoints = 1'200;
    *player.Character->State.Guild = Belonging(Larks, net::GuildPost::Master, OwnPoints);
    hall.Enlist(*player.Character);
    BringPeople(realm, player, Larks, Mates);
  });
  stage.Order("!guild points 5000");
  return EndOfLarks(stage);
}

TakeBack StageGuildWar(const Stage& stage, std::string_view deed) {
  const TakeBack guild = StageGuild(stage);
  stage.Ask([deed](realm::Realm& realm, realm::Client& player) {
    BringPeople(realm, player, Ravens, Foes);
    realm::PracticeCharacter* master = realm.Characters.Find(Foes[0].Name);
    const realm::Guild* own = realm.Guilds.Of(*player.Character);
    // For "request" it is enough that the others stand there: he declares the war himself, in the
    // window that the scene opens.
    if (!master || !own || deed == "request") return;
    // Both sides need the stake before a war can be declared. Who has less than 50,000 is given
    // 50,000 on top, who has enough gets nothing.
    for (realm::PracticeCharacter* one : {master, player.Character})
      if (one->State.Gold < Stake) realm::Possessions::GiveGold(*one, Stake);
    auto& wars = realm.Use<realm::GuildWars>();
    const net::WarTerms terms = rules::TermsOf(Hours, Stake);
    // Here her side declares, and the question stays open for him to answer.
    if (deed == "ask") return void(wars.Declare(*master, {terms, own->Info.Name}));
    // Otherwise he declares, and her master agrees at once in his stead. With "gold" she then
    // gives up, which needs the war to be on already.
    wars.Declare(*player.Character, {terms, Ravens});
    realm.Use<realm::Invitations>().Answer(*master, net::InvitationKind::War, true);
    if (deed == "gold") wars.GiveUp(*master, own->Info.GuildId);
  });
  return [&stage, guild] {
    guild();  // first: else it would win the war
    stage.Ask([](realm::Realm& realm, realm::Client&) { SendAway(realm, Ravens, Foes); });
  };
}

TakeBack StageUnion(const Stage& stage) {
  const TakeBack guild = StageGuild(stage);
  stage.Ask([](realm::Realm& realm, realm::Client& player) {
    // An ally's guild has one person, its master, so a span of length 1 stands for its people.
    for (const auto& [name, mate] : Allies) {
      BringPeople(realm, player, name, {&mate, 1});
      realm::PracticeCharacter* master = realm.Characters.Find(mate.Name);
      // Invite returns 0 when it went through. Otherwise there is no invitation that the master
      // could accept.
      if (master && realm.Use<realm::Unions>().Invite(*player.Character, master) == 0)
        realm.Use<realm::Invitations>().Answer(*master, net::InvitationKind::Union, true);
    }
  });
  return [&stage, guild] {
    guild();
    stage.Ask([](realm::Realm& realm, realm::Client&) {
      for (const auto& [name, mate] : Allies) SendAway(realm, name, {&mate, 1});
    });
  };
}

void AddGuildStaging(Stage& stage) {
  // "window" shows it, "union" those that stand with it, "donate" also asks how many points;
  // "invite": somebody asks him into hers; "create": he is asked how his shall be called.
  stage.Scene("-fakeguild", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    const std::string how = words.Value();
    // The question for a name is the whole scene; the empty TakeBack says that nothing is to be
    // undone.
    if (how == "create") return stage.Get<features::GuildDesk>().AskGuildName(), TakeBack();
    if (how == "invite") {
      // Isolde is also among the Mates and her guild has the same name, so EndOfLarks clears up
      // here too, whether he has joined her or not.
      stage.Order("!person Isolde 33");
      stage.Order("!as Isolde guild found Larks");
      stage.Order("!as Isolde guild invite " + stage.Own().Name);
      return EndOfLarks(stage);
    }
    // Words other than "union", and no word at all, give the plain guild. The window is opened
    // after it, and Donate after the window.
    TakeBack guild = how == "union" ? StageUnion(stage) : StageGuild(stage);
    if (how == "union") stage.Hud().OpenWindowByName("Guild relations");
    if (how == "window" || how == "donate") stage.Hud().OpenWindowByName("Guild");
    if (how == "donate") stage.Hud().Guild->Donate();
    return guild;
  });
  // "ask": its master asks him for a war; "request": he is about to ask her; "war": they are at
  // war; "gold": she has given it up, and what was staked waits at the scribe's.
  stage.Scene("-fakeguildwar", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    const std::string deed = words.Value();
    TakeBack war = StageGuildWar(stage, deed);
    if (deed == "war" || deed == "request") stage.Hud().OpenWindowByName("Guild war");
    // Fills the declaration with the same hours and stake that StageGuildWar uses.
    if (deed == "request") stage.Hud().Guild->Wars.Declare({Ravens, Hours, Stake});
    return war;
  });
  stage.Scene("-fakeguildlevel", app::SwitchMoment::SpawnsPlaced, [&stage] {
    TakeBack guild = StageGuild(stage);
    stage.Hud().OpenWindowByName("GuildLevelUp");
    return guild;
  });
}

}  // namespace devtools
