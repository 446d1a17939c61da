#include "rules/academies.h"

#include <gmock/gmock.h>

#include "net/guard/guard_values.h"
#include "net/records/buffs.h"
#include "net/records/chat.h"
#include "net/records/invitations.h"
#include "realm/groups/academy_hall.h"
#include "realm/world/outfits.h"
#include "realm/world/stand_ins.h"
#include "table_for_two.h"

namespace realm {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre, testing::Contains;
using enum net::AcademyGrade;

// Mirelle is old enough to be a guardian, Aldis to be her pupil.
class AcademiesTest : public testing::Test, protected TableForTwo {
 protected:
  // The handlers hold this, so an Ears has to stay where it was built; a copy would leave them
  // writing into the old one.
  struct Ears {
    explicit Ears(Guest& guest) {
      net::GameSession& session = guest.Session;
      Heard.push_back(session.On<net::AcademyFailed>(
          [this](const auto& failed) { Refused.push_back(failed.Code); }));
      Heard.push_back(
          session.On<net::AcademyMessage>([this](const auto& told) { News.push_back(told.Key); }));
      Heard.push_back(session.On<net::AcademyMatchResult>([this](const auto& told) {
        // Results that leave him waiting are passed over, so Results holds one entry for each
        // request that came to an end.
        if (told.EndsWaiting) Results.push_back(told.Key);
      }));
      Heard.push_back(
          session.On<net::AcademyPageReceived>([this](const auto& page) { Page = page; }));
      Heard.push_back(
          session.On<net::AcademyJoinAsked>([this](const auto& request) { Asks = request; }));
      Heard.push_back(session.On<net::Invited>([this](const auto& asks) { Invited = asks; }));
      Heard.push_back(session.On<net::BuffBegan>(
          [this](const net::BuffBegan& buff) { Buffs.push_back(buff.SkillId); }));
      Heard.push_back(session.On<net::ChatLineReceived>(
          [this](const auto& line) { Said.push_back(line.Text); }));
    }
    std::vector<engine::Subscription> Heard;
    std::vector<std::uint16_t> Refused;
    std::vector<std::string> News, Results, Said;
    std::vector<std::uint32_t> Buffs;
    net::AcademyMatchBoard Page;
    net::AcademyJoinRequest Asks;
    net::Invited Invited{.AcademyName = {}};
  };

  // Pupil and Teacher listen already, as members are built before this body runs. The level is set
  // on the realm's side, and Tell brings it to the clients.
  AcademiesTest() {
    Aldis.One.State.Level = 12;
    Tell();
  }
  void Found() {
    // A failed ASSERT leaves only this helper; the test that called it goes on.
    ASSERT_EQ(Hall().Found(Mirelle.One, AcademyHall::Cost), 0);
    Answer();
  }
  PracticeCharacter& Come(const char* name, std::uint8_t level) {
    net::SpawnRecord shown = MadeUpPlayer(name);
    shown.Position = Aldis.One.State.Position;
    shown.Level = level;
    PracticeCharacter& one = World.Use<StandIns>().Come(shown);
    one.State.Level = level;
    return one;
  }
  AcademyHall& Hall() { return World.Use<AcademyHall>(); }
  static const net::AcademyInfo& Of(const Guest& who) {
    // Needs a client that has been told about academies at all, even if it is in none.
    return *who.Session.OwnCharacter().Academy;
  }
  static std::uint8_t GradeOf(const Guest& who) {
    const auto* self = rules::OwnPupilage(who.Session.OwnCharacter());
    // 99 is meant to equal no grade, so a comparison fails plainly when he is in no academy.
    return self ? self->Grade : std::uint8_t{99};
  }

  Ears Pupil{Aldis}, Teacher{Mirelle};
};

TEST_F(AcademiesTest, WhoHasGrownUpFoundsOneAndPaysForIt) {
  net::OwnCharacterState& own = Mirelle.One.State;
  // Tries both sides of each limit: level 59 fails and 60 doesn't, and one gold less than the cost
  // is too little.
  own.Level = 59;
  EXPECT_EQ(Hall().Found(Mirelle.One, AcademyHall::Cost), net::LevelNotForAcademy);
  own.Level = 60;
  const std::uint64_t before = std::exchange(own.Gold, AcademyHall::Cost - 1);
  EXPECT_EQ(Hall().Found(Mirelle.One, AcademyHall::Cost), net::TooLittleGoldForAcademy);
  own.Gold = before;
  // The second argument is the price the client has agreed to. If it differs from the real one
  // nothing is taken, even from a full purse.
  EXPECT_EQ(Hall().Found(Mirelle.One, 1), net::AcademyCostChanged) << "he has agreed to another";
  EXPECT_EQ(own.Gold, before);
  Found();
  EXPECT_EQ(own.Gold, before - AcademyHall::Cost);
  EXPECT_TRUE(rules::IsGuardian(Mirelle.Session.OwnCharacter()));
  EXPECT_EQ(Mirelle.One.Entry.AcademyRank, 1) << "the list of characters warns before it is ended";
  EXPECT_EQ(Hall().Found(Mirelle.One, AcademyHall::Cost), net::HasAnAcademy);
}

TEST_F(AcademiesTest, APupilIsInvitedTaughtAndLeaves) {
  Found();
  Send(Mirelle, net::InviteToAcademy{Aldis.One.State.UniqueId});
  EXPECT_EQ(Pupil.Invited.AcademyName, "Mirelle");
  Send(Aldis, net::AnswerAcademyInvitation{{false}});
  EXPECT_THAT(Teacher.Refused, ElementsAre(net::AcademyInvitationRefused));
  // His refusal has used up the invitation, so this yes changes nothing until she asks again.
  Send(Aldis, net::AnswerAcademyInvitation{{true}});
  EXPECT_FALSE(Of(Aldis).InAcademy) << "nobody has asked him any more";
  Send(Mirelle, net::InviteToAcademy{Aldis.One.State.UniqueId});
  Send(Aldis, net::AnswerAcademyInvitation{{true}});
  ASSERT_EQ(Of(Mirelle).Members.size(), 2u);
  EXPECT_EQ(GradeOf(Aldis), Student);

  // Only members hear each other.
  Send(Aldis, net::SendChat{net::ChatKind::Academy, "", "hello", {}});
  EXPECT_THAT(Teacher.Said, ElementsAre("hello"));
  Send(Aldis, net::SetAcademyNotice{"mine", "now"});
  EXPECT_THAT(Pupil.Refused, ElementsAre(net::NotForHisGrade));
  // Hangul takes several bytes a letter and has to arrive unchanged.
  Send(Mirelle, net::SetAcademyNotice{"공지", "토요일에 만나요"});
  EXPECT_EQ(Of(Aldis).NoticeText, "토요일에 만나요");
  Send(Mirelle, net::SetAcademyNotice{});
  EXPECT_EQ(Of(Aldis).NoticeTitle, "");

  // The blessing reaches both, once a day.
  EXPECT_TRUE(Of(Mirelle).MayPassBuff);
  EXPECT_FALSE(Of(Aldis).MayPassBuff);
  Send(Mirelle, net::PassAcademyBuff());
  EXPECT_THAT(Pupil.Buffs, Contains(AcademyHall::Blessing));
  EXPECT_FALSE(Of(Mirelle).MayPassBuff);
  Send(Mirelle, net::PassAcademyBuff());
  EXPECT_EQ(Teacher.Refused.back(), net::BuffIsPassed);
  // One second more than the interval, so the test doesn't hang on the exact moment.
  Pass(AcademyHall::BlessesEvery + 1s);
  EXPECT_TRUE(Of(Mirelle).MayPassBuff);

  // Neither way out is open to the guardian, not even expelling herself.
  Send(Mirelle, net::ExpelFromAcademy{"Mirelle"});
  Send(Mirelle, net::LeaveAcademy());
  EXPECT_TRUE(Of(Mirelle).InAcademy) << "she can only dissolve it";
  Send(Mirelle, net::ExpelFromAcademy{"Aldis"});
  EXPECT_FALSE(Of(Aldis).InAcademy);
  EXPECT_EQ(Pupil.News.back(), "TVM_ACADEMY_YOU_EXPELLED");
  Send(Aldis, net::SendChat{net::ChatKind::Academy, "", "anybody?", {}});
  // The one line is the "hello" from before; an expelled pupil isn't heard any more.
  EXPECT_EQ(Teacher.Said.size(), 1u);
}

TEST_F(AcademiesTest, WhoOutgrowsItWhileHisGuardianIsAwayHonoursHer) {
  Found();
  // Joins through the hall, without the invitation that the test above covers.
  ASSERT_EQ(Hall().Join(Mirelle.One, Aldis.One, Student), 0);
  World.EndGame(*Mirelle.One.Player);
  Pass(1s);
  // The guardian stands first in the list of members, the pupil last.
  EXPECT_FALSE(Of(Aldis).Members.front().Online);
  Aldis.One.State.Level = 40;
  // He grows from level 12 to 40 in one go, and the hall gets a second to notice it.
  Pass(1s);
  EXPECT_EQ(GradeOf(Aldis), Graduated);
  EXPECT_THAT(Pupil.News, Contains("TVM_ACADEMY_GRADUATED"));
  // She is out of the game, so the news has to be kept until she joins again.
  EXPECT_THAT(Teacher.News, testing::Not(Contains("TVM_ACADEMY_GRADUATED")));

  Mirelle.Join();
  Answer();
  EXPECT_THAT(Teacher.News, Contains("TVM_ACADEMY_GRADUATED"));
  // From 12 to 40 are 28 levels. The academy's honour counts each of them and the graduation, her
  // own points only the graduation.
  constexpr std::uint32_t Levels = 28;
  EXPECT_EQ(Of(Mirelle).Honour, Levels * rules::HonourOfLevel + rules::HonourOfGraduate);
  EXPECT_EQ(Of(Mirelle).Members.front().Points, rules::HonourOfGraduate);
  EXPECT_EQ(Of(Mirelle).Members.back().Grade, Graduated);

  // A graduate may make himself an assistant, but not a guardian.
  Send(Aldis, net::SetAcademyGrade{Assistant});
  EXPECT_EQ(GradeOf(Aldis), Assistant);
  Send(Aldis, net::SetAcademyGrade{Guardian});
  EXPECT_EQ(GradeOf(Aldis), Assistant);
  Send(Mirelle, net::DissolveAcademy());
  for (const Guest* one : {&Aldis, &Mirelle}) EXPECT_FALSE(Of(*one).InAcademy);
}

TEST_F(AcademiesTest, WhoAsksADissolvedOneReadsThatItIsGone) {
  Found();
  Send(Mirelle, net::RegisterAcademy{{.Title = "Come and learn"}});
  Send(Aldis, net::JoinAcademy{Hall().ListingOf(Mirelle.One)});
  // Both messages leave before the one Answer, so her yes arrives when the academy is already
  // gone. The pupil has to learn that, and neither side gets an error.
  Mirelle.Session.Send(net::DissolveAcademy());
  Mirelle.Session.Send(net::AnswerAcademyJoin{Teacher.Asks.RequestId, Teacher.Asks.SecondId, true});
  Answer();
  EXPECT_THAT(Pupil.News, ElementsAre("TVM_ACADEMY_DISSOLVED"));
  EXPECT_THAT(Pupil.Results, ElementsAre("")) << "he doesn't wait any more";
  EXPECT_TRUE(Pupil.Refused.empty() && Teacher.Refused.empty());
}

TEST_F(AcademiesTest, WhoFindsItOnTheBoardAsksAndIsIn) {
  Send(Mirelle, net::RegisterAcademy{{.Title = "Come and learn"}});
  EXPECT_THAT(Teacher.Refused, ElementsAre(net::HasNoAcademy));
  Found();
  Send(Mirelle, net::RegisterAcademy{{.Title = "Come and learn"}});
  // Asks for a page far behind the only listing and still has to receive that listing.
  Send(Aldis, net::AcademyPage{9});
  ASSERT_EQ(Pupil.Page.Listings.size(), 1u);
  EXPECT_FALSE(Pupil.Page.OwnListing);
  EXPECT_EQ(Pupil.Page.Listings[0].MaxLevel, 39);
  const std::uint32_t number = Pupil.Page.Listings[0].Number;

  Send(Aldis, net::JoinAcademy{number});
  EXPECT_EQ(Teacher.Asks.Name, "Aldis");
  // The first answer is of the wrong kind, the second has a wrong SecondId. Only the right kind
  // with both ids lets him in.
  Send(Mirelle, net::AnswerAcademyInvitation{{true}});
  Send(Mirelle, net::AnswerAcademyJoin{Teacher.Asks.RequestId, Teacher.Asks.SecondId + 1, true});
  EXPECT_FALSE(Of(Aldis).InAcademy) << "answers to something else";
  Send(Mirelle, net::AnswerAcademyJoin{Teacher.Asks.RequestId, Teacher.Asks.SecondId, false});
  Send(Aldis, net::JoinAcademy{number});
  // The first request was declined, this one runs out unanswered within 31 seconds, and each
  // leaves its own result.
  Pass(31s);
  EXPECT_THAT(Pupil.Results, ElementsAre(std::string(net::AcademyMatchResult::Declined),
                                         std::string(net::AcademyMatchResult::NoReply)));
  Send(Aldis, net::JoinAcademy{number});
  Send(Mirelle, net::AnswerAcademyJoin{Teacher.Asks.RequestId, Teacher.Asks.SecondId, true});
  EXPECT_EQ(GradeOf(Aldis), Student);
  EXPECT_EQ(Pupil.Results.back(), "");

  // The second assistant ends a listing for assistants.
  Send(Mirelle, net::ModifyAcademy{number, {net::AcademyTerms::Assistants, "Who helps me?"}});
  PracticeCharacter &first = Come("Isolde", 45), &second = Come("Edda", 50);
  // Isolde is too old for a student at 45, but not for an assistant.
  EXPECT_EQ(Hall().Join(Mirelle.One, first, Student), net::LevelNotForAcademy);
  EXPECT_EQ(Hall().Join(Mirelle.One, first, Assistant), 0);
  // The number is the same one as before: neither new terms nor a first assistant gives the
  // listing another.
  EXPECT_EQ(Hall().ListingOf(Mirelle.One), number);
  EXPECT_EQ(Hall().Join(Mirelle.One, second, Assistant), 0);
  EXPECT_EQ(Hall().ListingOf(Mirelle.One), 0u);

  // Whoever is deleted is in none any more; without a guardian there is none.
  Send(Mirelle, net::RegisterAcademy{{.Title = "Come and learn"}});
  World.Use<StandIns>().Go(first);
  Pass(1s);
  // Mirelle, Aldis and Edda remain of four.
  EXPECT_EQ(Of(Mirelle).Members.size(), 3u);
  // The listing was opened again above, so this shows that it goes together with the academy.
  Send(Mirelle, net::DissolveAcademy());
  Send(Aldis, net::AcademyPage{});
  EXPECT_TRUE(Pupil.Page.Listings.empty());
}

}  // namespace
}  // namespace realm
