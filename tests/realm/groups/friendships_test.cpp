/*
 * Plays two guests through asking, answering, refusing and deleting friendships, and checks what
 * each client is told. Subscriptions on both sessions write into one Told per guest, so a test
 * sends a message through table_ and then looks at Told and at the friend list the session keeps.
 * A valid answer needs the ids of a question already heard, so the asking has to come first.
 */
#include "realm/groups/friendships.h"

#include <gmock/gmock.h>
#include <optional>

#include "net/records/own_character.h"
#include "table_for_two.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;
using Outcome = net::FriendRequestResult::Answer;

class FriendshipsTest : public testing::Test {
 protected:
  FriendshipsTest() {
    Hear(table_.Aldis);
    Hear(table_.Mirelle);
  }
  void Hear(Guest& who) {
    // Any guest who isn't Aldis writes into mirelle_, so this serves two guests and no third. The
    // handlers keep a reference to the member, which has to outlive the subscriptions it holds.
    Told& told = &who == &table_.Aldis ? aldis_ : mirelle_;
    told.Heard.clear();
    told.Heard.push_back(who.Session.On<net::FriendRequested>(
        [&told](const net::FriendRequested& asks) { told.Question = asks; }));
    told.Heard.push_back(who.Session.On<net::InvitationVoid>(
        [&told](const net::InvitationVoid&) { told.Question.reset(); }));
    told.Heard.push_back(who.Session.On<net::FriendRequestResult>(
        [&told](const auto& result) { told.Results.push_back(result.Result); }));
    told.Heard.push_back(who.Session.On<net::FriendFailed>(
        [&told](const auto& failed) { told.Refused.push_back(failed.Code); }));
  }
  // Name, and a "+" for whoever is here.
  static std::vector<std::string> FriendsOf(const Guest& who) {
    std::vector<std::string> names;
    for (const net::FriendEntry& one : who.Session.OwnCharacter().Friends->Friends)
      names.push_back(one.Name + (one.Online ? "+" : ""));
    return names;
  }
  // Reply reads the ids out of Mirelle's question, so it can't be built before the first Send has
  // brought that question to her.
  void Befriend() {
    table_.Send(table_.Aldis, net::AskFriend{"Mirelle"});
    table_.Send(table_.Mirelle, Reply(true));
  }
  // Speaks for Mirelle alone and echoes both ids. Question must be set, since the optional is
  // dereferenced here without a check.
  net::AnswerFriend Reply(bool accepts) const {
    return {mirelle_.Question->RequestId, mirelle_.Question->SecondId, accepts};
  }

  struct Told {
    std::optional<net::FriendRequested> Question;  // in a box
    std::vector<Outcome> Results;
    std::vector<std::uint16_t> Refused;
    std::vector<engine::Subscription> Heard;
  };
  // Comes before the Told members, so they and their subscriptions are destroyed while the
  // sessions still exist.
  TableForTwo table_;
  Told aldis_, mirelle_;
};

TEST_F(FriendshipsTest, TwoFindEachOtherOnAnotherDay) {
  Befriend();
  EXPECT_THAT(aldis_.Results, ElementsAre(Outcome::Accepted));
  EXPECT_THAT(FriendsOf(table_.Aldis), ElementsAre("Mirelle+"));
  EXPECT_THAT(FriendsOf(table_.Mirelle), ElementsAre("Aldis+"));
  for (Guest* one : {&table_.Aldis, &table_.Mirelle})
    table_.World.EndGame(*one->One.Player, one == &table_.Aldis);
  table_.Pass(24h);
  table_.Aldis.Join();
  table_.Answer();
  EXPECT_THAT(FriendsOf(table_.Aldis), ElementsAre("Mirelle"));
  // Meanwhile she has another name, and he learns it as she comes.
  table_.Mirelle.One.State.Name = table_.Mirelle.One.Entry.Name = "Rosalind";
  table_.Mirelle.Join();
  table_.Answer();
  EXPECT_THAT(FriendsOf(table_.Aldis), ElementsAre("Rosalind+"));
  EXPECT_THAT(FriendsOf(table_.Mirelle), ElementsAre("Aldis+"));
  // One side deletes, by number and not by name, and both lists lose the entry.
  table_.Send(table_.Mirelle, net::DeleteFriend{table_.Aldis.One.Number});
  EXPECT_THAT(FriendsOf(table_.Aldis), IsEmpty());
  EXPECT_THAT(FriendsOf(table_.Mirelle), IsEmpty());
}

TEST_F(FriendshipsTest, WhoeverIsDeletedLeavesTheLists) {
  Befriend();
  table_.World.EndGame(*table_.Mirelle.One.Player);
  table_.World.Characters.Remove(table_.Mirelle.One);
  table_.Pass(2s);
  EXPECT_THAT(FriendsOf(table_.Aldis), IsEmpty());
}

TEST_F(FriendshipsTest, OnlyTheAnswerToAQuestionCounts) {
  table_.Send(table_.Mirelle, net::AnswerFriend{table_.Aldis.One.Number, 1, true});
  for (const char* name : {"Aldis", "Nobody"}) table_.Send(table_.Aldis, net::AskFriend{name});
  EXPECT_THAT(aldis_.Refused, ElementsAre(net::NobodyToBefriend, net::NobodyToBefriend));
  for (int press = 0; press < 2; ++press) table_.Send(table_.Aldis, net::AskFriend{"Mirelle"});
  EXPECT_THAT(aldis_.Results, IsEmpty()) << "the first question stands";
  net::AnswerFriend another = Reply(true);
  // With one of the two ids off by one, the answer isn't taken, and the question stays open for
  // the real no that follows.
  ++another.SecondId;
  table_.Send(table_.Mirelle, another);
  EXPECT_THAT(FriendsOf(table_.Aldis), IsEmpty());
  table_.Send(table_.Mirelle, Reply(false));
  table_.Send(table_.Aldis, net::AskFriend{"Mirelle"});
  table_.Pass(31s);
  EXPECT_FALSE(mirelle_.Question) << "it has run out";
  EXPECT_THAT(aldis_.Results, ElementsAre(Outcome::Refused, Outcome::Cancelled));
  table_.Send(table_.Aldis, net::AskFriend{"Mirelle"});
  // Without this the last check would also pass if no question had come at all.
  ASSERT_TRUE(mirelle_.Question);
  table_.World.EndGame(*table_.Aldis.One.Player);
  table_.Answer();
  EXPECT_FALSE(mirelle_.Question) << "he has gone";
}

TEST_F(FriendshipsTest, NobodyHasMoreThanHisListHolds) {
  // Asked while her list has room, so the limit is met at the yes and not at the question.
  table_.Send(table_.Aldis, net::AskFriend{"Mirelle"});
  auto& friends = table_.Mirelle.One.State.Friends->Friends;
  while (friends.size() < net::FriendList::Most)
    friends.push_back({.Number = table_.Mirelle.One.Number});
  table_.Send(table_.Mirelle, Reply(true));
  EXPECT_EQ(friends.size(), net::FriendList::Most);
  EXPECT_THAT(aldis_.Refused, ElementsAre(net::TooManyFriends));
  EXPECT_THAT(FriendsOf(table_.Aldis), IsEmpty());
}

TEST_F(FriendshipsTest, WhoeverAskEachOtherAreFriends) {
  // Sent without table_.Send, so both questions are on their way before either is answered; each
  // then counts as the yes to the other.
  table_.Aldis.Session.Send(net::AskFriend{"Mirelle"});
  table_.Mirelle.Session.Send(net::AskFriend{"Aldis"});
  table_.Answer();
  EXPECT_FALSE(aldis_.Question || mirelle_.Question) << "nobody has a box left";
  EXPECT_THAT(aldis_.Results, ElementsAre(Outcome::Accepted));
  EXPECT_THAT(mirelle_.Results, ElementsAre(Outcome::Accepted));
  EXPECT_THAT(FriendsOf(table_.Aldis), ElementsAre("Mirelle+"));
  EXPECT_THAT(FriendsOf(table_.Mirelle), ElementsAre("Aldis+"));
  table_.Send(table_.Aldis, net::AskFriend{"Mirelle"});
  EXPECT_THAT(aldis_.Refused, ElementsAre(net::IsFriendAlready));
}

}  // namespace
}  // namespace realm
