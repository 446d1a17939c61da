/*
 * Drives wars between two guilds from the declaration to the paying out, and checks along the way
 * that no gold is made or lost. Declarations and answers go through the clients' sessions, while
 * the hall, fights, parties and unions are often called directly on the realm; then an Answer is
 * needed before a client's record can be compared. The constructor stores the total in All, and
 * Sum has to give the same after gold has moved between purses, running wars and guilds.
 */
#include "realm/groups/guild_wars.h"

#include <gmock/gmock.h>

#include "guild_people.h"
#include "net/records/exchange.h"
#include "net/records/guild_relations.h"
#include "net/records/own_groups.h"
#include "realm/fights/blows.h"
#include "realm/fights/fights.h"
#include "realm/groups/parties.h"
#include "realm/groups/unions.h"
#include "rules/guild_relations.h"

namespace realm {
namespace {

using namespace std::chrono_literals;

// The Weavers of Aldis, with Tamsin and Corvin, and the Larks of Mirelle.
class GuildWarsTest : public GuildPeople {
 protected:
  static constexpr std::uint64_t Stake = 50'000;

  // The total is taken after the founding, so whatever that cost Mirelle isn't missed later. Found
  // is called on the realm itself, hence the Answer before her news is cleared.
  GuildWarsTest() {
    EXPECT_EQ(Hall().Found(*Mirelle->Who, "Larks"), 0);
    Answer();
    Mirelle->News.clear();
    All = Sum();
  }
  void Declare(std::uint64_t stake = Stake, std::uint32_t hours = 3) {
    // TermsOf takes the hours first and the stake second, the other way round from Declare. By
    // default it is 50,000 for 3 hours.
    Send(*Aldis, net::DeclareWar{rules::TermsOf(hours, stake), "Larks"});
  }
  void Fight() {
    Declare();
    Send(*Mirelle, net::AnswerWar{{true}});
    ASSERT_EQ(Aldis->Guild().WarOpponents.size(), 1u);
  }
  // Names the other guild by the id in the player's own record, so there must be a war in it:
  // front() of an empty list is undefined.
  void GiveUp(Player& player) {
    Send(player, net::GuildService{.Number = player.Guild().WarOpponents.front().GuildId});
  }
  // Whatever there is: in purses, with the wars that go on, and at the scribe's.
  std::uint64_t Sum() {
    // When a war begins, 50,000 leave each purse and the stakes grow by 100,000; when it ends they
    // move to WarGold, and from there to a purse. The sum stays the same throughout. Characters
    // are looked up by name, so it also works for players who have left.
    std::uint64_t all = World.Use<GuildWars>().Stakes();
    for (const char* name : {"Aldis", "Mirelle", "Corvin", "Tamsin"})
      all += World.Characters.Find(name)->State.Gold;
    World.Guilds.Each([&all](const Guild& guild) { all += guild.WarGold; });
    return all;
  }
  std::uint64_t WarGold(const char* guild) { return World.Guilds.Find(guild)->WarGold; }
  // One direction only: whether the first may strike the second. The reverse can differ, as with
  // Corvin and Mirelle below.
  bool AreFoes(const Player& one, const Player& other) {
    return World.Use<Fights>().MayStrike(*one.Who->Body, *other.Who->Body, false);
  }

  std::unique_ptr<Player> Aldis = Enter(0, "Aldis"), Mirelle = Enter(0, "Mirelle"),
                          Corvin = Enter(1, "Corvin"), Tamsin = Enter(2, "Tamsin");
  std::uint64_t All = 0;
};

TEST_F(GuildWarsTest, NothingIsPaidForAWarThatDoesNotBegin) {
  const auto answer = [this](bool accepts) { Send(*Mirelle, net::AnswerWar{{accepts}}); };
  struct Case {
    const char* What;
    std::function<void()> Do;
    // The 0 belongs to SheReads alone and means that she reads nothing; HeReads is given in each
    // case.
    std::uint16_t HeReads, SheReads = 0;
  };
  const Case cases[] = {
      {"she says no", [&] { Declare(), answer(false); }, net::WarRefused},
      {"she lets it run out", [&] { Declare(), World.Clock.Skip(31s), Answer(); },
       net::WarUnanswered},
      {"she loses her line",
       [&] {
         Declare();
         Leave(Mirelle);
         Mirelle = Enter(0, "Mirelle");
       },
       net::WarUnanswered},
      {"she isn't there",
       [&] {
         Leave(Mirelle);
         Declare();
         Mirelle = Enter(0, "Mirelle");
       },
       net::GuildMasterAway},
      {"nobody is called so",
       [&] {
         Send(*Aldis, net::DeclareWar{rules::TermsOf(1, 0), "Owls"});
       },
       net::NoSuchGuild},
      {"he has less", [&] { Declare(Aldis->Who->State.Gold + 1); }, net::TooLittleGoldForGuild},
      {"he offers it in an exchange",
       [&] {
         // All his gold is on offer, so nothing is free for the stake although State.Gold is
         // unchanged. The offer is taken back by hand for the next cases.
         std::uint64_t& offered = Aldis->Who->State.Exchange->OwnGold;
         offered = Aldis->Who->State.Gold;
         Declare();
         offered = 0;
       },
       net::TooLittleGoldForGuild},
      {"she does the same after the question",
       [&] {
         Declare();
         // He can pay when he asks, but she no longer can when she answers, so her purse has to be
         // looked at then. Each reads a reason of their own.
         std::uint64_t& offered = Mirelle->Who->State.Exchange->OwnGold;
         offered = Mirelle->Who->State.Gold;
         answer(true);
         offered = 0;
       },
       net::OtherMasterCannotPay, net::TooLittleGoldForGuild},
      {"he isn't the master any more",
       [&] {
         Declare();
         Send(*Aldis, net::PassMaster{Tamsin->Who->Number});
         answer(true);
         // Aldis must lead again, or the cases after this would fail for his post and not for
         // their terms.
         Send(*Tamsin, net::PassMaster{Aldis->Who->Number});
       },
       net::NotForHisPost, net::GuildMasterAway},
      {"no hour", [&] { Declare(Stake, 0); }, net::BadWarTerms},
      {"a day and an hour", [&] { Declare(Stake, 25); }, net::BadWarTerms},
      {"more than can be told", [&] { Declare(rules::HighestStake + 1); }, net::BadWarTerms},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.What);
    Aldis->Refused.clear();
    Mirelle->Refused.clear();
    const std::uint64_t his = Aldis->Who->State.Gold, hers = Mirelle->Who->State.Gold;
    one.Do();
    EXPECT_THAT(Aldis->Refused, testing::ElementsAre(one.HeReads));
    if (one.SheReads == 0)
      EXPECT_TRUE(Mirelle->Refused.empty());
    else
      EXPECT_THAT(Mirelle->Refused, testing::ElementsAre(one.SheReads));
    EXPECT_EQ(Aldis->Who->State.Gold, his);
    EXPECT_EQ(Mirelle->Who->State.Gold, hers);
    EXPECT_TRUE(Aldis->Guild().WarOpponents.empty());
    EXPECT_EQ(Sum(), All);
  }
}

TEST_F(GuildWarsTest, MakesFoesOfTwoGuildsAlone) {
  EXPECT_FALSE(AreFoes(*Tamsin, *Mirelle));
  Fight();
  EXPECT_TRUE(AreFoes(*Tamsin, *Mirelle) && AreFoes(*Mirelle, *Aldis));
  EXPECT_FALSE(AreFoes(*Tamsin, *Aldis));
  EXPECT_FALSE(AreFoes(*Corvin, *Mirelle)) << "he is too young to fight";
  EXPECT_TRUE(AreFoes(*Mirelle, *Corvin));
  EXPECT_TRUE(net::IsAtWarWith(Tamsin->Session.OwnCharacter(), Mirelle->Guild().GuildId));
  auto& parties = World.Use<Parties>();
  ASSERT_EQ(parties.Join(*Tamsin->Who, *Mirelle->Who, 0), 0);
  EXPECT_FALSE(AreFoes(*Tamsin, *Mirelle));
  parties.Leave(*Mirelle->Who);
  EXPECT_TRUE(AreFoes(*Tamsin, *Mirelle));

  // Whoever comes or goes in the middle of it.
  auto& fights = World.Use<Fights>();
  fights.Attack(*Tamsin->Who->Body, *Mirelle->Who->Body);
  fights.Attack(*Mirelle->Who->Body, *Tamsin->Who->Body);
  Send(*Tamsin, net::LeaveGuild());
  // The fights begun above have to stop with her leaving, on both sides; adding the targets lets
  // one check cover the two.
  EXPECT_EQ(Fights::TargetOf(*Tamsin->Who->Body) + Fights::TargetOf(*Mirelle->Who->Body), 0u);
  EXPECT_FALSE(AreFoes(*Tamsin, *Mirelle) || AreFoes(*Mirelle, *Tamsin));
  ASSERT_EQ(Hall().Expel(*Aldis->Who, "Corvin"), 0);
  EXPECT_FALSE(AreFoes(*Mirelle, *Corvin));
  ASSERT_EQ(Hall().Join(*Aldis->Who, *Corvin->Who), 0);
  Answer();
  EXPECT_TRUE(AreFoes(*Mirelle, *Corvin));
  EXPECT_EQ(Corvin->Guild().WarOpponents.size(), 1u);
  // With the next login it is the same.
  Leave(Corvin);
  Corvin = Enter(1, "Corvin");
  EXPECT_EQ(Corvin->Guild().WarOpponents.size(), 1u);

  EXPECT_EQ(Hall().Disband(*Mirelle->Who), net::GuildIsAtWar);
  // While Aldis's guild is in a union, that is the reason given; once it has left, the war shows
  // as the reason.
  EXPECT_EQ(World.Use<Unions>().Invite(*Mirelle->Who, Aldis->Who), net::GuildHasUnion);
  Send(*Aldis, net::LeaveUnion());
  EXPECT_EQ(World.Use<Unions>().Invite(*Mirelle->Who, Aldis->Who), net::NoUnionWithEnemies);
}

// A yes may be on its way while other terms come.
TEST_F(GuildWarsTest, BeginsOnTheTermsThatWereRead) {
  std::size_t closed = 0;
  const auto ears = Aldis->Session.On<net::InvitationVoid>([&closed](const auto&) { ++closed; });
  Declare(1'000);
  Declare(Stake);
  EXPECT_THAT(Aldis->Refused, testing::ElementsAre(net::MasterIsAsked));
  // Her own terms of 50,000 for one hour cross his 1,000. Her yes is to what she read, so 1,000 is
  // taken.
  Send(*Mirelle, net::DeclareWar{rules::TermsOf(1, Stake), "Weavers"});
  const std::uint64_t before = Mirelle->Who->State.Gold;
  Send(*Mirelle, net::AnswerWar{{true}});
  EXPECT_EQ(Mirelle->Who->State.Gold, before - 1'000);
  EXPECT_EQ(closed, 1u) << "her own question is settled by that";
  // Past the time for an answer, so a question left open would now bring one more refusal.
  World.Clock.Skip(31s);
  Answer();
  EXPECT_EQ(Aldis->Refused.size(), 1u);
  EXPECT_TRUE(Mirelle->Refused.empty());
}

TEST_F(GuildWarsTest, WhoeverGivesUpFirstLosesTheStakes) {
  auto& wars = World.Use<GuildWars>();
  Fight();
  EXPECT_EQ(Sum(), All);
  EXPECT_EQ(Aldis->Session.OwnCharacter().Gold, Aldis->Who->State.Gold);
  World.Use<Fights>().Attack(*Tamsin->Who->Body, *Mirelle->Who->Body);
  World.Use<Blows>().Struck.Raise(Mirelle->Who->Body, Tamsin->Who->Body);
  // Both at once.
  Mirelle->Session.Send(net::GuildService{.Number = Aldis->Guild().GuildId});
  // Her message is already waiting when this Send steps the realm, so which is handled first is
  // left open and read from WarGold below.
  GiveUp(*Aldis);
  const bool sheLost = WarGold("Larks") == 0;
  Player &winner = sheLost ? *Aldis : *Mirelle, &loser = sheLost ? *Mirelle : *Aldis;
  EXPECT_THAT(winner.Refused, testing::ElementsAre(net::NotAtWar));
  EXPECT_TRUE(loser.Refused.empty());
  EXPECT_EQ(WarGold("Larks") + WarGold("Weavers"), 2 * Stake);
  EXPECT_EQ(Sum(), All);
  EXPECT_TRUE(Aldis->Guild().WarOpponents.empty() && Tamsin->Guild().WarOpponents.empty());
  EXPECT_FALSE(AreFoes(*Tamsin, *Mirelle)) << "nobody remembers the blows of a war";
  EXPECT_EQ(Fights::TargetOf(*Tamsin->Who->Body), 0u);

  // It belongs to the guild, whoever leads it then, and is given once.
  EXPECT_EQ(Hall().Disband(*winner.Who), net::WarGoldWaits);
  Declare();
  // The same rule seen from two sides: if Aldis won, his own guild's gold is in the way, otherwise
  // that of the guild he declares on.
  EXPECT_EQ(Aldis->Refused.back(), sheLost ? net::WarGoldWaits : net::OtherGuildNotFree);
  EXPECT_EQ(wars.TakeGold(*loser.Who), net::NoWarGold);
  const std::uint64_t before = winner.Who->State.Gold;
  EXPECT_EQ(wars.TakeGold(*winner.Who), 0);
  EXPECT_EQ(wars.TakeGold(*winner.Who), net::NoWarGold);
  Answer();
  EXPECT_EQ(winner.Session.OwnCharacter().Gold, before + 2 * Stake);
  EXPECT_EQ(Sum(), All);
}

TEST_F(GuildWarsTest, EndsWithItsHoursAlsoForThoseWhoAreAway) {
  Fight();
  Leave(Aldis);
  Leave(Mirelle);
  World.Clock.Skip(3h);
  Answer();
  EXPECT_TRUE(Tamsin->Guild().WarOpponents.empty());
  EXPECT_EQ(Sum(), All);
  Mirelle = Enter(0, "Mirelle");
  EXPECT_TRUE(Mirelle->Guild().WarOpponents.empty());
  EXPECT_THAT(Mirelle->News, testing::Contains("TVM_WAR_GOLD_WAITS"));
  Aldis = Enter(0, "Aldis");
  Send(*Aldis, net::PassMaster{Tamsin->Who->Number});
  EXPECT_EQ(World.Use<GuildWars>().TakeGold(*Aldis->Who), net::NotForHisPost);
  for (const Player* master : {Tamsin.get(), Mirelle.get()}) {
    const std::uint64_t before = master->Who->State.Gold;
    EXPECT_EQ(World.Use<GuildWars>().TakeGold(*master->Who), 0);
    // Nobody gave up, so each guild gets back its own 50,000, not the 100,000 of a victory.
    EXPECT_EQ(master->Who->State.Gold, before + Stake);
  }
  EXPECT_EQ(Sum(), All);
  EXPECT_EQ(Hall().Disband(*Mirelle->Who), 0);
}

TEST_F(GuildWarsTest, AnEmptyGuildHasGivenUp) {
  Fight();
  // By herself she would have to stay.
  Hall().Strike(*Mirelle->Who);
  Answer();
  EXPECT_TRUE(Aldis->Guild().WarOpponents.empty());
  // An emptied guild counts as the loser: both stakes, 2 times 50,000, go to the guild that is
  // left.
  EXPECT_EQ(WarGold("Weavers"), 2 * Stake);
  // What still waits for them is the last one's.
  Send(*Tamsin, net::LeaveGuild());
  Send(*Corvin, net::LeaveGuild());
  const std::uint64_t before = Aldis->Who->State.Gold;
  Hall().Strike(*Aldis->Who);
  Answer();
  EXPECT_EQ(Aldis->Session.OwnCharacter().Gold, before + 2 * Stake);
  EXPECT_EQ(Sum(), All);
}

TEST_F(GuildWarsTest, LastsAsLongForClientsWhenTimeIsLetPass) {
  Fight();
  const auto left = [this] {
    // Both values come from the client's own record, so this is the time left as a client sees it:
    // 3 hours are 10,800 seconds, and after 2 hours let pass 3,600 remain.
    return Aldis->Guild().WarOpponents.at(0).Ends - Aldis->Session.OwnCharacter().ServerTime;
  };
  EXPECT_EQ(left(), 3 * 3'600);
  World.LetPass(2h);
  Answer();
  EXPECT_EQ(left(), 3'600);
  // With the next login it is the same.
  Leave(Aldis);
  Aldis = Enter(0, "Aldis");
  EXPECT_EQ(left(), 3'600);
}

}  // namespace
}  // namespace realm
