#include "realm/groups/party_board.h"

#include <gmock/gmock.h>

#include "net/records/field_printer.h"
#include "net/records/party_match.h"
#include "realm/groups/parties.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "table_for_two.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;

class PartyBoardTest : public testing::Test, protected TableForTwo {
 protected:
  struct Ears {
    explicit Ears(Guest& guest) {
      net::GameSession& session = guest.Session;
      // Own is the number of the guest's present listing and 0 for none. A refusal sets it to 0
      // too.
      Heard.push_back(session.On<net::MatchRegistered>([this](const auto& told) {
        told.Result.Done() ? Own = told.Number : Own = 0;
        if (!told.Result.Done()) Refused.push_back(told.Result.Code);
      }));
      // The number is compared because a member also hears of the end of a listing that somebody
      // else had.
      Heard.push_back(session.On<net::MatchDeleted>([this](const auto& told) {
        if (told.Number == Own) Own = 0;
        Gone.push_back(told.Number);
      }));
      Heard.push_back(
          session.On<net::MatchPageReceived>([this](const auto& page) { Page = page; }));
      Heard.push_back(session.On<net::MatchJoinAnswer>(
          [this](const auto& answer) { Answers.push_back(answer.Code); }));
      Heard.push_back(
          session.On<net::PartyMatchJoinRequest>([this](const auto& request) { Asks = request; }));
      // Puts the default request back, whose RequestId of 0 means that no question is open.
      Heard.push_back(session.On<net::InvitationVoid>([this](const auto& question) {
        if (question.Kind == net::InvitationKind::Match) Asks = {};
      }));
    }
    std::vector<engine::Subscription> Heard;
    std::uint32_t Own = 0;
    std::vector<std::uint32_t> Gone;
    std::vector<std::uint16_t> Refused, Answers;
    net::MatchPageReceived Page;
    net::PartyMatchJoinRequest Asks;
  };

  PracticeCharacter& Come(const char* name, std::optional<bool> accepts) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    shown.Position = Aldis.One.State.Position;
    PracticeCharacter& one = World.Use<StandIns>().Come(shown);
    one.Kept.Of<Manner>().Accepts = accepts;
    return one;
  }
  void Say(net::AnswerMatchJoin answer) { Send(Aldis, answer); }

  net::RegisterMatch Terms{{.PartyKind = net::SharesExperience, .Title = "강가에서 사냥"}};
  Ears Leader{Aldis}, Seeker{Mirelle};
};

TEST_F(PartyBoardTest, WhoLooksForCompanyAsksAndIsIn) {
  Send(Aldis, Terms);
  Send(Mirelle, net::AskMatchPage{});
  ASSERT_EQ(Seeker.Page.Listings.size(), 1u);
  // Points into Seeker.Page, which the next page replaces. The request below therefore keeps its
  // own copy of the number.
  const net::PartyMatchEntry& listing = Seeker.Page.Listings[0];
  EXPECT_EQ(listing.Title, "강가에서 사냥");
  EXPECT_EQ(listing.LeaderName, "Aldis");
  EXPECT_EQ(listing.Members, 1);
  EXPECT_EQ(listing.MaxMembers, 8);
  const net::JoinMatch asks{listing.Number};

  Send(Mirelle, asks);
  EXPECT_EQ(Leader.Asks.Name, "Mirelle");
  EXPECT_EQ(Leader.Asks.Level, Mirelle.One.State.Level);
  Say({Leader.Asks.RequestId, asks.Number, false});
  Send(Mirelle, asks);
  // Longer than a question lasts. The first request was refused, and this second one runs out,
  // which she reads as 2.
  Pass(31s);
  EXPECT_EQ(Leader.Asks.RequestId, 0u) << "its time is over on both sides";
  EXPECT_THAT(Seeker.Answers, ElementsAre(net::AnswerInvitation::Refused, 2));

  Send(Mirelle, asks);
  // The number before the present one belongs to an earlier question. Such an answer must change
  // nothing, or a late click would decide about a request the leader hasn't looked at.
  Say({Leader.Asks.RequestId - 1, asks.Number, false});
  EXPECT_EQ(Seeker.Answers.size(), 2u) << "an answer to an older question";
  Say({Leader.Asks.RequestId, asks.Number, true});
  EXPECT_EQ(Seeker.Answers.back(), net::MatchJoinAnswer::Joined);
  EXPECT_EQ(Mirelle.Session.OwnCharacter().Party->Members.size(), 2u);
  Send(Mirelle, net::AskMatchPage{7});
  EXPECT_EQ(Seeker.Page.Page, 0) << "the last one that there is";
  EXPECT_EQ(Seeker.Page.Listings[0].Members, 2);
}

TEST_F(PartyBoardTest, AListingBelongsToWhoeverLeadsItsParty) {
  Send(Aldis, Terms);
  const std::uint32_t first = Leader.Own;
  World.Use<Parties>().Join(Aldis.One, Mirelle.One, net::SharesExperience);
  // A third member keeps the party together when Aldis leaves. Once Isolde goes as well, one alone
  // is left and the party ends.
  PracticeCharacter& third = Come("Isolde", true);
  World.Use<Parties>().Join(Aldis.One, third, 0);
  Send(Mirelle, Terms);
  EXPECT_THAT(Seeker.Refused, ElementsAre(net::NotTheLeader));
  Send(Aldis, net::LeaveParty());
  // His listing ends when he goes. Mirelle hears that the old number is gone and gets a listing of
  // her own.
  EXPECT_EQ(Leader.Own, 0u);
  EXPECT_THAT(Seeker.Gone, ElementsAre(first));
  ASSERT_NE(Seeker.Own, 0u) << "she leads it now";
  Send(Aldis, net::DeleteMatch{Seeker.Own});
  EXPECT_NE(World.Use<PartyBoard>().Of(Mirelle.One), nullptr) << "another one's";
  World.Use<StandIns>().Go(third);
  Answer();
  EXPECT_EQ(Seeker.Own, 0u) << "the party has parted";

  // Whoever joins another party doesn't look for company any more, and who leaves the game neither.
  Send(Mirelle, Terms);
  // She joins the party of Aldis, where she isn't the leader, so the listing she had alone must
  // end.
  World.Use<Parties>().Join(Aldis.One, Mirelle.One, 0);
  Answer();
  EXPECT_EQ(Seeker.Own, 0u);
  Send(Mirelle, net::LeaveParty());
  PracticeCharacter& guest = Come("Edda", true);
  World.Use<PartyBoard>().Register(guest, Terms);
  EXPECT_EQ(World.Use<PartyBoard>().Page(0).Listings.size(), 1u);
  World.Use<StandIns>().Go(guest);
  EXPECT_TRUE(World.Use<PartyBoard>().Page(0).Listings.empty());
}

TEST_F(PartyBoardTest, AMateIsWhereTheOthersWereToldLast) {
  auto& parties = World.Use<Parties>();
  parties.Join(Aldis.One, Mirelle.One, 0);
  // The second round changes the guild's name along with the place, the third the place alone.
  // After each of them Aldis's client must hold the same as the party itself.
  for (const char* guild : {"", "Weavers", "Weavers"}) {  // whose name comes with all of her
    Walker& walk = Mirelle.One.Body->Walk;
    walk.StopAt(Aside(walk.At(World.Now()), 2, 0));
    Mirelle.One.State.Guild->Name = guild;
    Pass(2s);
    // Describes the last member, who is Mirelle since she joined last. Compared as text, a failure
    // shows the fields of both sides.
    const auto mates = [](const net::PartyInfo& party) {
      return net::DescribeRecord(party.Members.back());
    };
    EXPECT_EQ(mates(*Aldis.Session.OwnCharacter().Party), mates(*parties.Of(Aldis.One)));
  }
}

TEST_F(PartyBoardTest, WhyNobodyIsAsked) {
  auto& board = World.Use<PartyBoard>();
  PracticeCharacter &silent = Come("Edda", {}), &other = Come("Piers", true);
  other.State.Level = 3;
  // Puts up the silent one's listing with these terms, lets Mirelle ask and returns the last code
  // she has read, 0 for none. Old answers aren't dropped here, so they have to be cleared before a
  // join that should bring none.
  const auto join = [&](net::MatchTerms terms) {
    terms.Title = "x";
    board.Register(silent, terms);
    Send(Mirelle, net::JoinMatch{board.Of(silent)->Number});
    return Seeker.Answers.empty() ? 0 : Seeker.Answers.back();
  };
  // With this job she may list a robbery but not a trade. Mirelle's doesn't suit the robbery, so
  // she is turned away at once.
  silent.State.JobKind = 2;
  EXPECT_EQ(join({.Purpose = net::MatchPurpose::Robbery}), net::JobNotWanted);
  EXPECT_EQ(join({.MinLevel = 200}), net::LevelNotWanted);
  // From 9 up to 8 no level fits.
  EXPECT_EQ(board.Register(silent, {.MinLevel = 9, .MaxLevel = 8, .Title = "x"}), net::BadListing);
  EXPECT_EQ(board.Register(silent, {.Purpose = net::MatchPurpose::Trade, .Title = "x"}),
            net::JobNotWanted);
  Seeker.Answers.clear();
  EXPECT_EQ(join({}), 0) << "she thinks about it";
  // Somebody else asks for the same listing while Mirelle's question is open. She must still get
  // her own answer, and get it once.
  board.AskToJoin(other, board.Of(silent)->Number);
  Pass(31s);
  EXPECT_THAT(Seeker.Answers, ElementsAre(net::MatchJoinAnswer::NoAnswer))
      << "nobody else has taken her place";
  // A number that no listing has is answered like one that is over.
  Send(Mirelle, net::JoinMatch{12'345});
  EXPECT_EQ(Seeker.Answers.back(), net::ListingEnded);
}

}  // namespace
}  // namespace realm
