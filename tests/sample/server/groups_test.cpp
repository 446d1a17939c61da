/*
 * Plays parties between three connected players on one practice server and compares what each of
 * them hears. Handlers in Mate turn incoming records into counters and lists, while the state of
 * the party itself is read from the session's own character. A test sends a request, waits through
 * All until the expected state has come, and only then sends what depends on it. Chat lines such
 * as !later, !monster and !strike set the scene on the server, so nobody has to wait for real time
 * or real fights.
 */
#include <gmock/gmock.h>
#include <optional>

#include "net/records/chat.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/invitations.h"
#include "net/records/item_moves.h"
#include "net/records/item_use.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "support/player.h"

namespace sample {
namespace {

using net::ChatKind;
using testing::ElementsAre;

// Somebody who has company, and says yes or no to whoever asks him, or nothing.
struct Mate : Player {
  Mate() {
    // The answer leaves from inside the handler, so a question is settled as soon as this session
    // is pumped. A yes carries code 0 and a no carries Refused. With Accepts empty nothing is
    // sent, and the question stays open while it is still counted.
    Hear<net::Invited>([this](const net::Invited& invited) {
      ++Asked;
      if (Accepts)
        Session.Send(net::AnswerInvitation{
            *Accepts, *Accepts ? std::uint16_t{0} : net::AnswerInvitation::Refused});
      AskedBy = invited.AskerId;
    });
    Hear<net::InvitationVoid>([this](const auto&) { ++Voided; });
    // Three kinds of record feed one list of codes in the order they come, so a test can check the
    // outcome of a request without caring which record brought it.
    Hear<net::PartyRequestAnswer>(
        [this](const auto& answer) { Answers.push_back(answer.Result.Code); });
    Hear<net::PartyInviteFailed>([this](const auto& why) { Answers.push_back(why.Code); });
    Hear<net::RequestRefused>([this](const auto& why) { Answers.push_back(why.Code); });
    Hear<net::PartyNotice>([this](const auto& notice) { Told.push_back(notice.Key); });
    // A later monster overwrites an earlier one. Whoever waits for a new one must set Monster to 0
    // first, or the old id ends the wait at once.
    Hear<net::EntitiesSpawned>([this](const net::EntitiesSpawned& come) {
      for (const auto& one : come.Entities)
        if (one.Kind == net::EntityKind::Monster) Monster = one.UniqueId;
    });
    Hear<net::ExpChanged>([this](const auto& change) { Learnt += change.Experience; });
  }
  const net::OwnCharacterState& Own() const { return Session.OwnCharacter(); }
  const net::PartyInfo& Party() const { return *Own().Party; }
  // Looks the other up by name, because his UniqueId changes when he enters again. It gives null
  // if he isn't in this player's party. The pointer leads into the list that the session keeps, so
  // look him up anew after each wait instead of holding on to it.
  const net::PartyMember* See(const Mate& other) const {
    for (const net::PartyMember& one : Party().Members)
      if (one.Name == other.Own().Name) return &one;
    return nullptr;
  }
  // The kind counts only when a party is founded. Inside one the question goes out as a plain
  // invitation, and a kind passed here has no effect.
  void Ask(const Mate& other, std::uint8_t kind = net::SharesExperience) {
    Party().InParty ? Session.Send(net::InviteToParty{other.Own().UniqueId})
                    : Session.Send(net::FormParty{other.Own().UniqueId, kind});
  }
  bool HeardLast(std::string_view key) const { return !Told.empty() && Told.back() == key; }

  // Has three states: true accepts, false refuses, and empty leaves the question unanswered.
  std::optional<bool> Accepts = true;
  int Asked = 0, Voided = 0;
  std::uint32_t AskedBy = 0;
  std::vector<std::uint16_t> Answers;
  std::vector<std::string> Told;
  // A running sum over all changes, which a test sets back to 0 before the fight it wants to
  // measure.
  std::int64_t Learnt = 0;
  std::uint32_t Monster = 0;  // that has come last
};

class PartyTest : public testing::Test {
 protected:
  // EXPECT stands here because GoogleTest's ASSERT macros can't be used in a constructor.
  PartyTest() {
    EXPECT_TRUE(Ben.Enter(Server, "ben", "Corvin"));
    EXPECT_TRUE(Anna.Enter(Server, "anna", "Aldis"));
    EXPECT_TRUE(Cleo.Enter(Server, "cleo", "Tamsin"));
  }
  // Anna does the waiting, and the two others are pumped each time her condition is looked at.
  // Without that their handlers would not run: Ben would never answer an invitation, and his view
  // of the party would stay old.
  bool All(const std::function<bool()>& come) {
    return Anna.Until([&] {
      Ben.Session.Pump();
      Cleo.Session.Pump();
      return come();
    });
  }
  bool Together() {
    return All([&] { return Anna.Party().InParty && Ben.Party().InParty; });
  }

  // Declared before the players, so it is built first and outlives their sessions at the end.
  PracticeServer Server{Quiet()};
  Mate Anna, Ben, Cleo;
};

TEST_F(PartyTest, IsJoinedHeardAndPassedOnUntilItParts) {
  std::vector<std::string> heard;
  Ben.Hear<net::ChatLineReceived>([&](const auto& line) { heard.push_back(line.Text); });
  Ben.Accepts = false;
  Anna.Ask(Ben);
  // Ben's handler reads Accepts when the question arrives, so the refusal must be in before the
  // value changes. Otherwise he might accept the first question.
  ASSERT_TRUE(All([&] { return Anna.Answers.size() == 1; }));
  Ben.Accepts = true;
  Anna.Ask(Ben);
  ASSERT_TRUE(Together());
  ASSERT_TRUE(All([&] { return Anna.Answers.size() == 2; })) << "it comes behind the party";
  EXPECT_EQ(Ben.AskedBy, Anna.Own().UniqueId);
  EXPECT_THAT(Anna.Answers, ElementsAre(net::AnswerInvitation::Refused, 0));
  Anna.Session.Send(net::SendChat{ChatKind::Party, "", "to the bridge", {}});
  Anna.Session.Send(net::SendChat{ChatKind::Guild, "", "news", {}});
  ASSERT_TRUE(All([&] { return heard.size() == 2; }));
  EXPECT_THAT(heard, ElementsAre("to the bridge", "news"));

  // Only the leader of this one may ask others and send them away.
  Ben.Ask(Cleo);
  // Members are sent away by their MemberId, not by the UniqueId that invitations use.
  Ben.Session.Send(net::ExpelFromParty{Ben.See(Anna)->MemberId});
  ASSERT_TRUE(All([&] { return Ben.Answers.size() == 2; }));
  EXPECT_THAT(Ben.Answers, ElementsAre(net::MayNotInvite, net::NotTheLeader));
  Anna.Ask(Cleo);
  ASSERT_TRUE(All([&] { return Ben.Party().Members.size() == 3 && Cleo.Party().InParty; }));
  // Two members remain when the leader goes, so the party lives on and Ben takes the lead.
  Anna.Session.Send(net::LeaveParty{});
  ASSERT_TRUE(All([&] { return !Anna.Party().InParty && Cleo.HeardLast("TVM_PARTY_LEADS"); }));
  EXPECT_EQ(Cleo.Party().LeaderId, Ben.See(Ben)->MemberId) << "who has been there longer";
  // Anna has no party now, so this asks Cleo to found one with her, which fails because Cleo is
  // still in Ben's.
  Anna.Ask(Cleo);
  ASSERT_TRUE(All([&] { return Anna.Answers.back() == net::InAnotherParty; }));
  Ben.Session.Send(net::ExpelFromParty{Ben.See(Cleo)->MemberId});
  EXPECT_TRUE(All([&] { return !Ben.Party().InParty && !Cleo.Party().InParty; }))
      << "nobody is a party alone";
  EXPECT_EQ(Cleo.Told.back(), "TVM_PARTY_YOU_EXPELLED");
}

TEST_F(PartyTest, AQuestionEndsWithTimeWithANewerOneAndWithWhoeverAsked) {
  // Ben stays silent from here on, so each question has to end by something other than his answer.
  Ben.Accepts.reset();
  Anna.Ask(Ben);
  ASSERT_TRUE(All([&] { return Ben.Asked == 1; }));
  Cleo.Ask(Ben);
  ASSERT_TRUE(All([&] { return Anna.Answers.size() == 1; })) << "a newer one makes it void";
  // Behind a gate he is still asked.
  const auto travels = [this] {
    // Ben is in the game already, so his last state alone would end the wait before he has left.
    // The list of states must also have grown.
    const std::size_t states = Ben.States.size();
    Ben.Say("!go 6420 1030");
    return All([&] {
      return Ben.States.size() > states && Ben.States.back() == net::SessionState::InGame;
    });
  };
  ASSERT_TRUE(travels());
  // This covers both the gate and the replaced question: Ben gets no InvitationVoid when Cleo's
  // question takes the place of Anna's.
  EXPECT_EQ(Ben.Voided, 0);
  // Moves the server's time past the limit for an answer. Cleo is told NoAnswer, and Ben hears
  // that the question is void.
  Anna.Say("!later 31");
  ASSERT_TRUE(All([&] { return Cleo.Answers.size() == 1 && Ben.Voided == 1; }));
  EXPECT_EQ(Cleo.Answers.back(), net::AnswerInvitation::NoAnswer);
  Ben.Session.Send(net::AnswerInvitation{true, 0});  // too late
  ASSERT_TRUE(travels()) << "else it might come after the next question";
  Cleo.Ask(Ben);  // he may still be on the way there
  // Counts Anna's question, Cleo's first and this one. The late yes must not have been taken as an
  // answer to it, so Ben is still without a party.
  ASSERT_TRUE(All([&] { return Ben.Asked == 3; }));
  EXPECT_FALSE(Ben.Party().InParty);
  // The asker's line ends while her question is open, which raises Ben's count of void questions
  // from 1 to 2.
  Cleo.Session.Close();
  EXPECT_TRUE(All([&] { return Ben.Voided == 2; }));
}

TEST_F(PartyTest, WhoseLineIsLostFindsHisPartyAgainForAMinute) {
  Anna.Ask(Ben);
  ASSERT_TRUE(Together());
  // Both numbers are copied, since the member's record changes while he is away. On his return the
  // MemberId is the same, but the UniqueId is new.
  const std::uint32_t before = Anna.See(Ben)->UniqueId, number = Anna.See(Ben)->MemberId;
  // A member whose line is lost stays in the list with region 0. The null check comes first,
  // because he may not be listed at all.
  const auto lost = [&] { return Anna.See(Ben) && Anna.See(Ben)->Position.Region == 0; };
  Ben.Session.Close();
  ASSERT_TRUE(All(lost));
  ASSERT_TRUE(Ben.Enter(Server, "ben", "Corvin"));
  ASSERT_TRUE(All([&] { return Ben.Party().InParty && !lost(); }));
  EXPECT_EQ(Anna.See(Ben)->MemberId, number);
  EXPECT_NE(Anna.See(Ben)->UniqueId, before);
  EXPECT_EQ(Ben.Party().OwnMemberId, number);
  Ben.Session.Close();
  ASSERT_TRUE(All(lost));
  // One second more than the minute he has. Ben then drops out, and Anna alone is no party, so
  // hers ends too.
  Anna.Say("!later 61");
  EXPECT_TRUE(All([&] { return !Anna.Party().InParty; }));
}

TEST_F(PartyTest, EachSeesHowTheOthersAreAndLearnsWithThem) {
  Anna.Ask(Ben);
  ASSERT_TRUE(Together());
  Anna.Say("!hurt 1500");
  ASSERT_TRUE(All([&] { return Ben.See(Anna)->Hp < 10; }));
  Anna.Say("!put 500 0");
  ASSERT_TRUE(All([&] { return Ben.See(Anna)->Position.X != Ben.See(Ben)->Position.X; }));
  // Takes back the step before, so that Anna is near Ben again for the fights.
  Anna.Say("!put -500 0");
  // He alone strikes; both learn, and more than half of it each.
  const auto fell = [&] {
    // The handlers add up and overwrite, so old values would end the waits below at once. Ben
    // selects the monster before !strike, and the result only says that Ben has learnt: Anna's
    // share must be waited for separately.
    Ben.Learnt = Anna.Learnt = 0;
    Ben.Monster = 0;
    Ben.Say("!monster 1933 20 0");
    if (!All([&] { return Ben.Monster != 0; })) return false;
    Ben.Session.Send(net::SelectEntity{Ben.Monster});
    Ben.Say("!strike 99999");
    return All([&] { return Ben.Learnt > 0; });
  };
  ASSERT_TRUE(fell());
  ASSERT_TRUE(All([&] { return Anna.Learnt > 0; }));
  EXPECT_EQ(Anna.Learnt, Ben.Learnt);
  const std::int64_t shared = Ben.Learnt;
  Anna.Say("!die");
  ASSERT_TRUE(All([&] { return Ben.See(Anna)->Dead; }));
  ASSERT_TRUE(fell());
  EXPECT_EQ(Anna.Learnt, 0) << "who has fallen learns nothing";
  // Together the two get 6/5 of what one alone gets, split in halves. If Ben alone learns 100,
  // then 100 * 6 / 5 is 120, and each of the two would have learnt 60.
  EXPECT_EQ(shared, Ben.Learnt * 6 / 5 / 2);
}

// What lies there is the other one's, but where all share their finds.
TEST_F(PartyTest, SharedFindsArePickedUpByEitherAndReadByBoth) {
  std::uint32_t thing = 0;
  std::vector<std::uint16_t> refused;
  std::vector<std::uint32_t> read;
  Anna.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& come) {
    for (const auto& one : come.Entities)
      if (one.Kind == net::EntityKind::Item) thing = one.UniqueId;
  });
  Anna.Hear<net::ItemMoved>([&](const net::ItemMoved& moved) {
    // Only failures are kept, so the pick-up that succeeds in the second round leaves this list at
    // one entry.
    if (!moved.Result.Done()) refused.push_back(moved.Result.Code);
  });
  Ben.Hear<net::PartyItemRecord>([&](const auto& found) { read.push_back(found.RefId); });
  constexpr std::uint32_t Draught = 61401;
  for (const std::uint8_t kind : {std::uint8_t{0}, net::SharesItems}) {
    Anna.Ask(Ben, kind);
    ASSERT_TRUE(Together());
    // The item of the first round would otherwise satisfy the wait below.
    thing = 0;
    // Ben is selected before the drop, so that the owned item becomes his and not Anna's.
    Anna.Session.Send(net::SelectEntity{Ben.Own().UniqueId});
    Anna.Say("!drop 61401 owned");
    ASSERT_TRUE(All([&] { return thing != 0; }));
    Anna.Session.Send(net::PickUp{thing});
    if (kind == 0) {
      ASSERT_TRUE(All([&] { return refused.size() == 1; }));
      EXPECT_TRUE(read.empty());
      // The party has to end before the next round, because Ask passes a kind only when it founds
      // a new one.
      Anna.Session.Send(net::LeaveParty{});
      ASSERT_TRUE(All([&] { return !Ben.Party().InParty && !Anna.Party().InParty; }));
    } else {
      // Anna picks the thing up, yet it is Ben who gets the record of it, with the item's RefId.
      EXPECT_TRUE(All([&] { return read == std::vector{Draught}; }));
    }
  }
}

}  // namespace
}  // namespace sample
