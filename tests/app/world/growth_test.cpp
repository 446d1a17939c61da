/*
 * Plays the skill windows of the running client and reads the outcome from the own character's
 * skill list. EnterWith starts the client and brings Aldis into the world, and LevelOf turns the
 * list into a level that a test can wait for. The first test raises a skill in the practice window
 * and takes levels back in the removal window; the second opens a tip and a practice window under
 * another language and keeps the pictures.
 */
#include <gtest/gtest.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "features/growth/practice.h"
#include "features/growth/skill_withdrawal.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/windows/growth/skill_withdrawal_window.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "support/world_road.h"

namespace tests {
namespace {

class GrowthRoad : public WorldRoad {
 protected:
  void EnterWith(std::vector<std::string> switches) {
    switches.push_back("-plainlogin");
    Begin(switches);
    Enter("anna", "Aldis", login::StartScreen::Plain);
  }
  // The list holds ids of skill rows, and a row carries its group and its level, so the id changes
  // with the level while the group stays. Ids without a row are passed over; 0 means that no skill
  // of the group is known.
  int LevelOf(std::uint32_t group) {
    for (const std::uint32_t id : app_->Session().OwnCharacter().Skills)
      if (const auto* row = app_->Get<gamedata::GameDataContext>().Data().SkillById(id);
          row && row->Group == group)
        return row->Level;
    return 0;
  }
};

TEST_F(GrowthRoad, ASkillIsPractisedAndTakenBack) {
  EnterWith({});
  constexpr std::uint32_t Crescent = 21;
  const gamedata::ReferenceData& data = app_->Get<gamedata::GameDataContext>().Data();
  Hud().Skills->Open = true;
  app_->Get<features::Practice>().ShowNextSkillLevelInPractice(*data.SkillById(79));
  Settle();
  ShowOnEveryScreen("practice");
  PressControl(engine::GuiId("up").In("Practice"));
  ASSERT_TRUE(app_->Until([&] { return LevelOf(Crescent) == 4; }));
  app_->Get<features::Practice>().ShowMasteryInPractice(273);
  Settle();
  ShowOnEveryScreen("practice-mastery");
  Hud().Windows.CloseWindow("Practice");

  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!give 61606 2", {}});
  app_->Get<features::SkillWithdrawal>().SetWithdrawalPotion(
      *data.ObjectById(61606), features::SkillWithdrawal::Type::Potion);
  Frames(20);
  ASSERT_FALSE(Hud().Skills->WithdrawalLine().empty());
  Hud().Skills->WithdrawSkill(*data.SkillById(80));
  Frames(20);
  PressControl(engine::GuiId("less").In(engine::GuiId("level").In("Removal")));
  Settle();
  ShowOnEveryScreen("removal");
  PressControl(engine::GuiId("withdraw").In("Removal"));
  // From the 4 reached above to 2: two levels go, and two of object 61606 were ordered.
  EXPECT_TRUE(app_->Until([&] { return LevelOf(Crescent) == 2; }));
  Hud().Windows.CloseWindow("Skills");
  Frames(4);
  // Only the skills window was closed; the removal window has to follow it within these four
  // frames.
  EXPECT_FALSE(Hud().Removal->Open);
}

TEST_F(GrowthRoad, TipsSayAllInALongLanguage) {
  EnterWith({"-lang", "15"});
  const gamedata::ReferenceData& data = app_->Get<gamedata::GameDataContext>().Data();
  Hud().Skills->ShowTipOf(*data.SkillById(95));
  app_->Get<features::Practice>().ShowNextSkillLevelInPractice(*data.SkillById(130));
  Settle();
  ShowOnEveryScreen("skill-tip-german");
}

}  // namespace
}  // namespace tests
