/*
 * Checks how a character gains masteries, skills and stat points, how it gives a skill back, and
 * when the server refuses. Learner keeps the latest answer of each sort in a field, and a test
 * sends one request and waits until that field changes. A recent fight blocks learning, so the
 * tests that fight move the server's time on before they spend points. The last test takes a new
 * character from its creation to level 10 and then uses up its stat points.
 */
#include "net/records/growth.h"

#include <gtest/gtest.h>

#include "gamedata/tables/skill_row.h"
#include "net/guard/skill_pause.h"
#include "net/records/actions.h"
#include "net/records/characters.h"
#include "net/records/entities.h"
#include "net/records/selection.h"
#include "net/records/withdrawal.h"
#include "net/records/world.h"
#include "support/player.h"

namespace sample {
namespace {

struct Learner : Player {
  // Zero means that nothing has been heard yet. The fields are overwritten and never cleared here,
  // so a test that waits for a second monster must set Monster back to 0 itself.
  std::uint32_t Monster = 0, Learned = 0;
  int Pause = 0, Level = 0, Offers = 0;
  // Optional, so that a refusal can be told from no answer at all.
  std::optional<net::SkillWithdrawn> Back;

  Learner() {
    Hear<net::EntitiesSpawned>([this](const net::EntitiesSpawned& spawned) {
      for (const auto& one : spawned.Entities)
        if (one.Kind == net::EntityKind::Monster) Monster = one.UniqueId;
    });
    Hear<net::SkillLearned>([this](const auto& learned) { Learned = learned.Skill; });
    Hear<net::MasteryRaised>([this](const auto& raised) { Level = raised.Level; });
    Hear<net::SkillUpPaused>([this](const auto& paused) { Pause = paused.Seconds; });
    Hear<net::SkillWithdrawn>([this](const auto& back) { Back = back; });
    Hear<net::WithdrawalOffered>([this](const auto&) { ++Offers; });
  }
};

TEST(GrowthTest, NobodyLearnsRightAfterAFight) {
  PracticeServer server(Quiet());
  Learner ben;
  ASSERT_TRUE(ben.Enter(server, "ben", "Corvin"));
  ben.Say("!monster 1933 20 0");
  ASSERT_TRUE(ben.Until([&] { return ben.Monster != 0; }));
  bool landed = false;
  // Waits for a status of this very monster, so that the fight has really begun before the mastery
  // is asked for.
  ben.Hear<net::EntityStatus>(
      [&](const net::EntityStatus& status) { landed |= status.UniqueId == ben.Monster; });
  ben.Session.Send(net::Attack{ben.Monster});
  ASSERT_TRUE(ben.Until([&] { return landed; }));
  ben.Session.Send(net::RaiseMastery{258});
  ASSERT_TRUE(ben.Until([&] { return ben.Pause > 0; }));
  // The pause must come in place of the raise, not along with it.
  EXPECT_EQ(ben.Level, 0);
  ben.Session.Send(net::CancelAction{});
  ben.Say("!strike 5000");
  ben.Session.Send(net::SelectEntity{ben.Monster});
  ben.Say("!strike 5000");
  // Lets the pause after the fight run out on the server without real waiting. The same request
  // that was refused above then succeeds.
  ben.Say("!later 6");
  ben.Session.Send(net::RaiseMastery{258});
  EXPECT_TRUE(ben.Until([&] { return ben.Level > 0; }));
}

TEST(GrowthTest, AnNpcTakesSkillsBackForWool) {
  Scenario scenario = Quiet();
  scenario.People = true;
  PracticeServer server(scenario);
  Learner anna;
  std::uint32_t scribe = 0;
  // Set before Enter, because the people nearby may be announced while the character is still
  // coming into the world.
  anna.Hear<net::EntitiesSpawned>([&](const net::EntitiesSpawned& spawned) {
    for (const auto& one : spawned.Entities)
      if (one.RefId == 2006) scribe = one.UniqueId;
  });
  ASSERT_TRUE(anna.Enter(server, "anna", "Aldis"));
  ASSERT_TRUE(anna.Until([&] { return scribe != 0; }));
  constexpr std::uint32_t Crescent = 79, Wool = 61501;
  const std::uint32_t before = anna.Session.OwnCharacter().SkillPoints;
  anna.Say("!give 61501 3");
  // Sent before the scribe has been spoken to. Holding the wool is not enough: the withdrawal must
  // have been offered first.
  anna.Session.Send(net::WithdrawSkill{Wool, Crescent, 1});
  ASSERT_TRUE(anna.Until([&] { return anna.Back.has_value(); }));
  EXPECT_FALSE(anna.Back->Result.Done()) << "nobody has offered it";
  // The refusal would otherwise still be there and end the next wait before the second answer.
  anna.Back.reset();
  anna.Session.Send(net::SelectEntity{scribe});
  anna.Session.Send(net::ChooseTalkOption{scribe, net::TalkOption::SkillWithdrawal});
  ASSERT_TRUE(anna.Until([&] { return anna.Offers == 1; }));
  anna.Session.Send(net::WithdrawSkill{Wool, Crescent, 1});
  ASSERT_TRUE(anna.Until([&] { return anna.Back.has_value(); }));
  EXPECT_EQ(anna.Back->Level, 1);
  // Going from skill 79 back to level 1 undoes two steps, 78 and 79. The prices of both must come
  // back on top of the points she had before.
  const gamedata::ReferenceData& data = GameTables::Get().Data();
  EXPECT_EQ(anna.Session.OwnCharacter().SkillPoints,
            before + static_cast<std::uint32_t>(data.SkillById(78)->SkillPoints +
                                                data.SkillById(79)->SkillPoints));
}

// From nothing to level 10, with all that the points allow.
TEST(GrowthTest, ANewCharacterGrowsByHisFights) {
  PracticeServer server(Quiet());
  Learner dora;
  // Goes through the login step by step instead of calling Enter, because the character has yet to
  // be made at the selection.
  dora.Session.ConnectGateway("127.0.0.1", server.Port());
  ASSERT_TRUE(dora.Reach(net::SessionState::ReadyToLogin));
  dora.Session.Login("dora", "dora", 64);
  ASSERT_TRUE(dora.Reach(net::SessionState::CharacterSelection));
  bool made = false;
  // Other answers, such as the list of characters, come through the same record and must not count
  // as the creation.
  dora.Hear<net::CharacterAnswer>([&](const net::CharacterAnswer& answer) {
    made |= answer.Action == net::CharacterAction::Create && answer.Result.Done();
  });
  net::CharacterOp op{net::CharacterAction::Create};
  op.Name = "Wenna";
  op.ModelId = 1920;
  op.Scale = 0x22;
  op.Weapon = 3632;
  dora.Session.Send(op);
  ASSERT_TRUE(dora.Until([&] { return made; }));
  dora.Session.JoinGame("Wenna");
  ASSERT_TRUE(dora.Reach(net::SessionState::InGame));
  // A reference to the session's live state, so the loops below see each change without asking
  // again.
  const net::OwnCharacterState& own = dora.Session.OwnCharacter();
  ASSERT_EQ(own.Level, 1);
  while (own.Level < 10) {
    dora.Monster = 0;
    dora.Say("!monster 1982 20 0");
    ASSERT_TRUE(dora.Until([&] { return dora.Monster != 0; }));
    // Exp may be lower after a new level, so the level is weighed in with a million each. Level 1
    // with 90 gives 1,000,090 and level 2 with 5 gives 2,000,005, which still counts as progress.
    const std::uint64_t before = own.Exp + own.Level * 1'000'000u;
    dora.Session.Send(net::SelectEntity{dora.Monster});
    dora.Say("!strike 999999");
    ASSERT_TRUE(dora.Until([&] { return own.Exp + own.Level * 1'000'000u > before; }));
  }
  const std::uint32_t earned = own.SkillPoints;
  EXPECT_GT(earned, 50u) << "his fights have taught him";
  dora.Say("!exp 0 5000");
  // What the last fight has taught may be told only now.
  ASSERT_TRUE(dora.Until([&] { return own.SkillPoints >= earned + 50; }));
  // The last fight would still hold back learning, as it does in the first test.
  dora.Say("!later 6");
  for (int level = 1; level <= 8; ++level) {
    dora.Session.Send(net::RaiseMastery{257});
    ASSERT_TRUE(dora.Until([&] { return dora.Level == level; }));
  }
  // Taken one by one in rising order, each confirmed before the next is asked for.
  for (const std::uint32_t skill : {77u, 78u, 79u, 90u}) {
    dora.Session.Send(net::LearnSkill{skill});
    ASSERT_TRUE(dora.Until([&] { return dora.Learned == skill; }));
  }
  while (own.StatPoints > 0) {
    // Copied, since own changes while the answer is awaited. If a point were not taken, the wait
    // would fail the test instead of letting the loop send requests forever.
    const int points = own.StatPoints;
    dora.Session.Send(net::RaiseStat{net::RaisedStat::Strength});
    ASSERT_TRUE(dora.Until([&] { return own.StatPoints < points; }));
  }
}

}  // namespace
}  // namespace sample
