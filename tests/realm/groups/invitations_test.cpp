/*
 * Checks the questions two players put to each other, for an exchange, a party or a place in a
 * listed party: when a box opens, when it closes and which codes both sides read. His and Hers
 * record what the clients of Aldis and Mirelle hear. Send lets the replies arrive before the next
 * line, while Session.Send leaves them until Answer(), so that two messages can cross. Pass moves
 * the time on, and a question that was left open by mistake would then show itself by running out.
 */
#include "realm/groups/invitations.h"

#include <gmock/gmock.h>

#include "net/records/messages.h"
#include "net/records/party_match.h"
#include "realm/groups/parties.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "rules/exchanges.h"
#include "table_for_two.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre, testing::IsEmpty;
using Kind = net::InvitationKind;

// What two who ask each other read, and which boxes they have open.
class InvitationsTest : public testing::Test, protected TableForTwo {
 protected:
  struct Ears {
    explicit Ears(Guest& guest) {
      // The first argument is there for its type alone. The subscription is kept in Heard so that
      // the handler stays in place as long as the Ears.
      const auto hear = [&]<class Message>(const Message&, auto act) {
        Heard.push_back(guest.Session.On<Message>(act));
      };
      // Code 0 is left out, so an empty Read means that nothing was refused or broken off. The
      // handlers below copy this lambda because it is gone when the constructor ends.
      const auto read = [this](std::uint16_t code) {
        if (code != 0) Read.push_back(code);
      };
      hear(net::Invited(), [this](const auto& asks) {
        Asked = asks.Kind;
        ++Times;
      });
      hear(net::PartyMatchJoinRequest(), [this](const auto& asks) {
        Asked = Kind::Match;
        Request = asks;
      });
      // The kind is compared so that the end of one question doesn't close the box of another.
      hear(net::InvitationVoid(), [this](const auto& over) {
        if (Asked == over.Kind) Asked = {};
      });
      hear(net::ExchangeOpened(), [read](const auto& told) { read(told.Result.Code); });
      hear(net::ExchangeEnded(), [read](const auto& told) { read(told.Code); });
      hear(net::PartyRequestAnswer(), [read](const auto& told) { read(told.Result.Code); });
      hear(net::PartyInviteFailed(), [read](const auto& told) { read(told.Code); });
      hear(net::MatchJoinAnswer(), [read](const auto& told) { read(told.Code); });
      hear(net::RequestRefused(), [read](const auto& told) { read(told.Code); });
      hear(net::SystemText(), [this](const auto& told) { Words.push_back(told.Key); });
    }
    std::vector<engine::Subscription> Heard;
    Kind Asked{};  // none: no box is open
    int Times = 0;
    net::PartyMatchJoinRequest Request;
    std::vector<std::uint16_t> Read;
    std::vector<std::string> Words;
  };
  PracticeCharacter& Come(const char* name) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    shown.Position = Aldis.One.State.Position;
    return World.Use<StandIns>().Come(shown);
  }
  net::FormParty Party(const Guest& with) {
    return {with.One.State.UniqueId, net::SharesExperience};
  }

  // The handlers point into these two, so they must stay where they were made. Both guests belong
  // to the base class, which is made before them and destroyed after them.
  Ears His{Aldis}, Hers{Mirelle};
};

TEST_F(InvitationsTest, WhatBeginsEndsAllQuestionsOfItsKind) {
  Send(Aldis, net::AskExchange{Mirelle.One.State.UniqueId});
  Send(Mirelle, net::AskExchange{Aldis.One.State.UniqueId});
  ASSERT_EQ(His.Asked, Kind::Exchange);
  // Each has a question open with the other. Her yes begins the exchange and must also close the
  // box with her own question on his side.
  Send(Mirelle, net::AnswerInvitation{true});
  EXPECT_EQ(His.Asked, Kind{}) << "he exchanges things with her already";
  // Longer than a question lasts: a forgotten one would run out now and leave a code.
  Pass(31s);
  EXPECT_TRUE(Aldis.Exchange().Active && Mirelle.Exchange().Active);
  EXPECT_THAT(His.Read, IsEmpty());
  EXPECT_THAT(Hers.Read, IsEmpty());
  Send(Aldis, net::CancelExchange());
  // Drops whatever the cancelled exchange left, so that the party half starts from empty lists.
  His.Read.clear();
  Hers.Read.clear();

  Send(Aldis, Party(Mirelle));
  Send(Mirelle, Party(Aldis));
  Send(Mirelle, net::AnswerInvitation{true});
  Pass(31s);
  EXPECT_EQ(His.Asked, Kind{});
  EXPECT_TRUE(Aldis.Session.OwnCharacter().Party->InParty);
  EXPECT_THAT(His.Read, IsEmpty());
  EXPECT_THAT(Hers.Read, IsEmpty());
}

TEST_F(InvitationsTest, WhoeverAsksTwiceHasAskedOnce) {
  for (int press = 0; press < 2; ++press) Send(Aldis, Party(Mirelle));
  EXPECT_EQ(Hers.Times, 1);
  EXPECT_THAT(His.Read, IsEmpty()) << "she still thinks about it";
  Send(Mirelle, net::AnswerInvitation{true});
  EXPECT_TRUE(Mirelle.Session.OwnCharacter().Party->InParty);
}

// A changed client would close her windows without end.
TEST_F(InvitationsTest, BetweenTwoQuestionsForAnExchangeThereIsAPause) {
  const net::AskExchange asks{Mirelle.One.State.UniqueId};
  // The first question reaches her and the four after it are held back. Once 5 s have passed, one
  // comes through again.
  for (int times = 0; times < 5; ++times) {
    Send(Aldis, asks);
    Send(Mirelle, net::AnswerInvitation{false});
  }
  EXPECT_EQ(Hers.Times, 1);
  EXPECT_THAT(His.Words, testing::Each("TVM_EXCHANGE_WAIT"));
  Pass(5s);
  Send(Aldis, asks);
  EXPECT_EQ(Hers.Times, 2);
}

TEST_F(InvitationsTest, NobodyIsTakenIntoAnotherPartyThanHeWasAskedInto) {
  auto& parties = World.Use<Parties>();
  PracticeCharacter &first = Come("Isolde"), &second = Come("Edda");
  // Makes a party of three, so that two are still together when Aldis goes.
  const auto form = [&] {
    parties.Join(Aldis.One, first, net::SharesExperience);
    parties.Join(Aldis.One, second, net::SharesExperience);
    Answer();
  };
  form();
  Send(Aldis, net::InviteToParty{Mirelle.One.State.UniqueId});
  // Both messages are on their way before any reply is fetched. When her yes is handled he has
  // left the party she was asked into, and it must not bring the two together in a new one.
  Aldis.Session.Send(net::LeaveParty());
  Mirelle.Session.Send(net::AnswerInvitation{true});  // before she hears of it
  Answer();
  EXPECT_EQ(Hers.Asked, Kind{});
  EXPECT_THAT(His.Read, ElementsAre(net::AnswerInvitation::Over));
  EXPECT_THAT(Hers.Read, ElementsAre(net::AnswerInvitation::Over));
  EXPECT_FALSE(parties.Of(Aldis.One) || parties.Of(Mirelle.One));

  parties.Leave(first);
  Answer();
  form();
  Send(Aldis, net::RegisterMatch{{.PartyKind = net::SharesExperience, .Title = "By the river"}});
  Send(Mirelle, net::AskMatchPage{});
  Send(Mirelle, net::JoinMatch{1});
  ASSERT_EQ(His.Asked, Kind::Match);
  His.Read.clear();
  Hers.Read.clear();
  // The same with a listing: his yes follows his own leaving, which has already ended listing 1.
  Aldis.Session.Send(net::LeaveParty());
  Aldis.Session.Send(net::AnswerMatchJoin{His.Request.RequestId, 1, true});
  Answer();
  EXPECT_EQ(His.Asked, Kind{});
  EXPECT_THAT(His.Read, ElementsAre(net::ListingEnded));
  EXPECT_THAT(Hers.Read, ElementsAre(net::ListingEnded));
  EXPECT_FALSE(parties.Of(Aldis.One) || parties.Of(Mirelle.One));
}

}  // namespace
}  // namespace realm
