/*
 * Plays the life of a guild through from founding to disbanding and checks what the members'
 * clients were told against what the hall and the world hold. Players come in through Enter and
 * act either with Send, as a client would, or through direct calls into Hall(). Refusals, news and
 * waits pile up in a Player as long as it lives, so later expectations have to count the earlier
 * entries too. After a direct call, Answer() has to run before a client's view is read.
 */
#include "rules/guilds.h"

#include <gmock/gmock.h>

#include "guild_people.h"
#include "net/records/characters.h"
#include "net/records/item_moves.h"
#include "net/records/own_groups.h"
#include "net/records/storages.h"
#include "realm/things/storages.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using net::GuildPost;
using testing::ElementsAre;

using GuildsTest = GuildPeople;

// One long story in which each part builds on the state left by the one before, so the steps can't
// change places.
TEST_F(GuildsTest, IsFoundedFilledGovernedAndEnded) {
  auto mirelle = Enter(0, "Mirelle"), corvin = Enter(1, "Corvin");
  const std::uint64_t before = mirelle->Who->State.Gold;
  // A name and the code it must be refused with. One letter is too short and nineteen are too
  // many, while the space at the end of the fourth spoils the name and not its length.
  constexpr struct {
    const char* Name;
    std::uint16_t Why;
  } Refused[] = {{"A", net::BadGuildNameLength},
                 {"Ravens of the Night", net::BadGuildNameLength},
                 {"Gamemasters", net::BadGuildName},
                 {"Raven ", net::BadGuildName},
                 {"weavers", net::GuildNameTaken}};
  for (const auto& [name, why] : Refused) EXPECT_EQ(Hall().Found(*mirelle->Who, name), why) << name;
  EXPECT_EQ(mirelle->Who->State.Gold, before) << "a refusal costs nothing";
  ASSERT_EQ(Hall().Found(*mirelle->Who, "Évenos"), 0) << "six letters, seven bytes";
  EXPECT_EQ(mirelle->Who->State.Gold, before - rules::FoundingPrice);
  EXPECT_EQ(Hall().Found(*corvin->Who, "Ravens"), net::HasAGuild);

  // Whoever leaves waits three days.
  Send(*corvin, net::LeaveGuild());
  // In seconds: 3 * 24 * 3'600 = 259'200, the same span as the 72h skipped below.
  EXPECT_THAT(corvin->Waits, ElementsAre(3 * 24 * 3'600));
  EXPECT_FALSE(corvin->Guild().InGuild);
  EXPECT_EQ(Seen(*corvin).GuildId, 0u);
  const net::InviteToGuild invites{corvin->Who->State.UniqueId};
  Send(*mirelle, invites);
  // The wait bars an invitation as well, and it is the inviter who reads why.
  EXPECT_THAT(mirelle->Refused, ElementsAre(net::HasLeftLately));
  World.Clock.Skip(72h);
  // Before, this call stopped at HasAGuild. Now neither the old guild nor the wait is in the way
  // and it gets as far as the price, which he can't pay. So he is still free to accept the
  // invitation.
  EXPECT_EQ(Hall().Found(*corvin->Who, "Ravens"), net::TooLittleGoldForGuild);
  Send(*mirelle, invites);
  Send(*corvin, net::AnswerGuildInvitation{{true}});
  EXPECT_EQ(corvin->Guild().Members.size(), 2u);
  EXPECT_EQ(mirelle->Guild().Members.size(), 2u);
  EXPECT_EQ(Seen(*corvin).GuildName, "Évenos");
  EXPECT_EQ(corvin->Who->Entry.GuildRank, 1) << "the list of characters keeps him";

  // Nicknames, posts and the passing on of the master's place go by this number, invitations by
  // the UniqueId.
  const std::uint32_t his = corvin->Who->Number;
  Send(*mirelle, net::GrantNickname{his, "the Swift"});
  EXPECT_EQ(Seen(*corvin).LabelText, "the Swift");
  Send(*mirelle, net::SetGuildNotice{"공지", "토요일에 만나요"});
  EXPECT_EQ(corvin->Guild().NoticeText, "토요일에 만나요");
  Send(*mirelle, net::SetGuildNotice{});
  EXPECT_EQ(corvin->Guild().NoticeTitle, "");
  // His whole balance is 600, so one point more is refused. The level costs more than that:
  // Mirelle's 400 make it 1'000, and the level-up uses them up, which leaves 0.
  Send(*corvin, net::DonateGuildPoints{600});
  EXPECT_EQ(corvin->Guild().Points, 600u);
  EXPECT_EQ(corvin->Session.OwnCharacter().GuildPointBalance, 0u);
  Send(*corvin, net::DonateGuildPoints{1});
  EXPECT_THAT(corvin->Refused, ElementsAre(net::TooFewGuildPoints));
  EXPECT_EQ(Hall().LevelUp(*mirelle->Who), net::TooFewGuildPoints);
  Send(*mirelle, net::DonateGuildPoints{400});
  EXPECT_EQ(Hall().LevelUp(*mirelle->Who), 0);
  Answer();
  EXPECT_EQ(corvin->Guild().Level, 2);
  EXPECT_EQ(corvin->Guild().Points, 0u);

  // The master's place is passed on: now the other one may not go.
  Send(*mirelle, net::LeaveGuild());
  Send(*mirelle, net::PassMaster{his});
  Send(*corvin, net::LeaveGuild());
  // The first entry is still the invitation from before the wait was over.
  EXPECT_THAT(mirelle->Refused, ElementsAre(net::HasLeftLately, net::MasterStays));
  EXPECT_EQ(corvin->Refused.back(), net::MasterStays);
  EXPECT_EQ(Seen(*corvin).GuildGrade, static_cast<int>(GuildPost::Master));
  EXPECT_EQ(Seen(*mirelle).GuildGrade, 0);
  Guild& guild = *World.Guilds.Of(*corvin->Who);
  // A single coin in the storage is enough to keep the guild from being disbanded. It is taken out
  // again so that the next try can succeed.
  guild.Storage.Gold = 1;
  EXPECT_EQ(Hall().Disband(*corvin->Who), net::GuildStorageFull);
  guild.Storage.Gold = 0;
  EXPECT_EQ(Hall().Disband(*corvin->Who), 0);
  Answer();
  EXPECT_FALSE(mirelle->Guild().InGuild || corvin->Guild().InGuild);
  EXPECT_EQ(mirelle->News.back(), "TVM_GUILD_DISBANDED");
}

// The yes comes when the guild that asked is already disbanded. She ends up in no guild, and both
// the one who asked and the one who answered read Over.
TEST_F(GuildsTest, NobodyJoinsAnotherGuildThanHeWasAskedInto) {
  auto aldis = Enter(0, "Aldis"), edda = Enter(0, "Mirelle");
  PracticeCharacter& master = *aldis->Who;
  master.State.Gold = 10 * rules::FoundingPrice;
  Send(*aldis, net::InviteToGuild{edda->Who->State.UniqueId});
  ASSERT_EQ(Hall().Disband(master), 0);
  World.Clock.Skip(72h);
  Send(*edda, net::AnswerGuildInvitation{{true}});
  EXPECT_FALSE(edda->Guild().InGuild);
  EXPECT_THAT(edda->Refused, ElementsAre(net::GroupAnswer::Over));
  EXPECT_THAT(aldis->Refused, ElementsAre(net::GroupAnswer::Over));
}

TEST_F(GuildsTest, EachPostMayDoItsOwn) {
  auto aldis = Enter(0, "Aldis"), corvin = Enter(1, "Corvin"), tamsin = Enter(2, "Tamsin");
  const auto post = [&](GuildPost what) {
    Send(*aldis, net::SetPositions{{{corvin->Who->Number, what}}});
  };
  Send(*corvin, net::ExpelFromGuild{"Tamsin"});
  EXPECT_THAT(corvin->Refused, ElementsAre(net::NotForHisPost));
  // She can expel neither the master nor herself: two names, two refusals.
  for (const char* name : {"Aldis", "Tamsin"}) Send(*tamsin, net::ExpelFromGuild{name});
  EXPECT_THAT(tamsin->Refused, ElementsAre(net::NeverExpelled, net::NeverExpelled));
  // At the same moment: what comes first counts, and the other one reads it.
  post(GuildPost::Commander);
  // A Commander is out of her reach. Once the post is taken from him again, the same request goes
  // through.
  Send(*tamsin, net::ExpelFromGuild{"Corvin"});
  EXPECT_EQ(tamsin->Refused.back(), net::NotForHisPost);
  post(GuildPost::None);
  Send(*tamsin, net::ExpelFromGuild{"Corvin"});
  // Comes after the expulsion and so finds no member with his number.
  post(GuildPost::Smith);
  EXPECT_THAT(aldis->Refused, ElementsAre(net::NoSuchGuildMember));
  EXPECT_EQ(aldis->Guild().Members.size(), 2u);
  EXPECT_EQ(corvin->News.back(), "TVM_GUILD_YOU_EXPELLED");
  // Being expelled brings no wait, unlike leaving of one's own accord.
  EXPECT_TRUE(corvin->Waits.empty());
  Send(*aldis, net::SetPositions{{{aldis->Who->Number, GuildPost::None}}});
  EXPECT_EQ(aldis->Refused.back(), net::NotForHisPost);
}

// Each Enter gives a new Player, so what is read after it belongs to that login alone.
TEST_F(GuildsTest, WhoeverIsAwayFindsItAtHisNextLogin) {
  auto aldis = Enter(0, "Aldis"), corvin = Enter(1, "Corvin");
  const std::uint32_t his = corvin->Who->Number;
  // Reads Corvin's entry in the list that Aldis's client holds. The hit is used as it is, so call
  // this only while Corvin is a member.
  const auto isHere = [&] {
    const auto& members = aldis->Guild().Members;
    return std::ranges::find(members, his, &net::GuildMember::Number)->Online;
  };
  EXPECT_TRUE(isHere());
  Leave(corvin);
  EXPECT_FALSE(isHere());
  Send(*aldis, net::SetPositions{{{his, GuildPost::Smith}}});
  corvin = Enter(1, "Corvin");
  EXPECT_TRUE(isHere());
  EXPECT_EQ(net::OwnMembership(corvin->Session.OwnCharacter())->Authority, GuildPost::Smith);
  Leave(corvin);
  Send(*aldis, net::ExpelFromGuild{"Corvin"});
  corvin = Enter(1, "Corvin");
  EXPECT_FALSE(corvin->Guild().InGuild);
  EXPECT_THAT(corvin->News, ElementsAre("TVM_GUILD_YOU_EXPELLED"));
}

// However a member lets go of the storage, the next one finds everything in it, once.
TEST_F(GuildsTest, TheStorageStaysWithTheGuild) {
  auto aldis = Enter(0, "Aldis"), corvin = Enter(1, "Corvin");
  auto& storages = World.Use<Storages>();
  Guild& guild = *World.Guilds.Of(*aldis->Who);
  // The gold in the guild storage as the player's own client shows it, 0 when it has no such bag.
  const auto stored = [](const Player& player) {
    const auto& bags = player.Session.OwnCharacter().Bags;
    const auto bag = bags.find({net::BagKind::GuildStorage});
    return bag == bags.end() ? 0 : bag->second.Gold;
  };
  // StorageWith is the number of whoever has the storage open and 0 while nobody has. A refusal
  // shows as a number that isn't the player's.
  const auto open = [&](Player& player) {
    storages.OpenGuild(*player.Who->Player);
    Answer();
    return guild.StorageWith == player.Who->Number;
  };
  const auto store = [&](Player& player, std::uint64_t gold) {
    Send(player, net::ItemMove{.Kind = net::MoveKind::GuildStoreGold, .Gold = gold});
  };
  const std::uint64_t all = corvin->Who->State.Gold + aldis->Who->State.Gold;
  // The starting sum leaves the storage out, which is right because it begins empty. Whatever goes
  // in must be missing from a purse.
  const auto sum = [&] {
    return corvin->Who->State.Gold + World.Characters.Find("Aldis")->State.Gold +
           guild.Storage.Gold;
  };
  ASSERT_TRUE(open(*corvin));
  EXPECT_FALSE(open(*aldis)) << "somebody has it";
  store(*corvin, 100);
  store(*aldis, 50);
  EXPECT_EQ(guild.Storage.Gold, 100u) << "only whoever has it open";
  // His line is lost.
  Leave(corvin);
  corvin = Enter(1, "Corvin");
  ASSERT_TRUE(open(*aldis));
  EXPECT_EQ(stored(*aldis), 100u);
  World.Leave(*aldis->Who->Player);  // carried off
  EXPECT_EQ(guild.StorageWith, 0u);
  ASSERT_TRUE(open(*corvin));
  store(*corvin, 10);
  // Expelled with the storage open, he loses hold of it at once, and the 5 sent next stay with
  // him. So 100 + 10 = 110 are in it.
  EXPECT_EQ(Hall().Expel(*aldis->Who, "Corvin"), 0);
  EXPECT_EQ(guild.StorageWith, 0u);
  store(*corvin, 5);
  EXPECT_EQ(guild.Storage.Gold, 110u) << "he is out of it";
  EXPECT_EQ(sum(), all);
}

}  // namespace
}  // namespace realm
