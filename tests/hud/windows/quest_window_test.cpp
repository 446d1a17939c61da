/*
 * Checks that a reward opened and closed before any frame was drawn doesn't come back when the
 * window opens after the quest is gone.
 */
#include "hud/windows/quest/quest_window.h"

#include "support/hud_screen.h"

namespace hud {
namespace {

class QuestWindowTest : public tests::HudScreen {};

TEST_F(QuestWindowTest, ARewardThatWasPaidUnseenIsntShownLater) {
  QuestWindow window(hud_);
  std::vector<QuestWindow::Quest> held(1);
  held[0].Id = 71;
  window.Quests = [&held] { return held; };
  hud_.Windows.Bind(window);
  window.OpenQuestReward(71, {});
  window.Close();  // before any frame was drawn
  held.clear();
  window.Open = true;
  Frames(3);
  EXPECT_TRUE(window.Open);
  // hud_ outlives this local window, so the binding has to go first.
  hud_.Windows.Unbind(window);
}

}  // namespace
}  // namespace hud
