#include <gmock/gmock.h>

#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "support/player.h"

namespace sample {
namespace {

using net::ChatKind;
using testing::ElementsAre;

TEST(GroupsTest, APartyIsJoinedHeardAndLeft) {
  PracticeServer server(Quiet());
  Player anna, ben;
  std::vector<std::string> heard;
  ben.Hear<net::ChatLineReceived>([&](const auto& line) { heard.push_back(line.Text); });
  std::vector<std::uint16_t> answers;
  anna.Hear<net::PartyRequestAnswer>(
      [&](const auto& answer) { answers.push_back(answer.Result.Code); });
  int said = 0;
  anna.Hear<net::ChatSent>([&](const auto&) { ++said; });
  bool accepts = false;
  ben.Hear<net::Invited>([&](const net::Invited& invited) {
    EXPECT_EQ(invited.AskerId, anna.Session.OwnCharacter().UniqueId);
    ben.Session.Send(net::AnswerInvitation{
        accepts, accepts ? std::uint16_t{0} : net::AnswerInvitation::Refused});
  });
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  const auto& party = *ben.Session.OwnCharacter().Party;
  const auto both = [&](const std::function<bool()>& come) {
    return anna.Until([&] {
      ben.Session.Pump();
      return come();
    });
  };

  for (const bool agrees : {false, true}) {
    accepts = agrees;
    anna.Session.Send(net::FormParty{ben.Session.OwnCharacter().UniqueId, 1});
    ASSERT_TRUE(both([&] { return answers.size() == (agrees ? 2u : 1u); }));
  }
  EXPECT_THAT(answers, ElementsAre(net::AnswerInvitation::Refused, 0));
  ASSERT_TRUE(both([&] { return party.InParty; }));
  EXPECT_EQ(party.Members.size(), 2u);

  anna.Session.Send(net::SendChat{ChatKind::Party, "", "to the bridge", {}});
  anna.Session.Send(net::SendChat{ChatKind::Guild, "", "news", {}});
  ASSERT_TRUE(both([&] { return heard.size() == 2; }));
  EXPECT_THAT(heard, ElementsAre("to the bridge", "news"));

  anna.Session.Send(net::LeaveParty{});
  EXPECT_TRUE(both([&] { return !party.InParty; })) << "nobody is a party alone";
}

TEST(GroupsTest, AQuestionThatNobodyAnswersEnds) {
  PracticeServer server(Quiet());
  Player anna, ben, cleo;
  int asked = 0;
  ben.Hear<net::Invited>([&](const auto&) { ++asked; });
  std::vector<std::uint16_t> failed;
  for (Player* asker : {&anna, &cleo})
    asker->Hear<net::PartyInviteFailed>([&](const auto& why) { failed.push_back(why.Code); });
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(cleo.Enter(server, "cleo", "Tamsin"));
  const auto all = [&](const std::function<bool()>& come) {
    return anna.Until([&] {
      ben.Session.Pump();
      cleo.Session.Pump();
      return come();
    });
  };
  const net::FormParty question{ben.Session.OwnCharacter().UniqueId, 1};
  anna.Session.Send(question);
  ASSERT_TRUE(all([&] { return asked == 1; }));
  cleo.Session.Send(question);
  ASSERT_TRUE(all([&] { return failed.size() == 1; })) << "a newer one makes it void";
  anna.Say("!later 31");
  ASSERT_TRUE(all([&] { return failed.size() == 2; }));
  EXPECT_EQ(failed.back(), net::AnswerInvitation::NoAnswer);
}

}  // namespace
}  // namespace sample
