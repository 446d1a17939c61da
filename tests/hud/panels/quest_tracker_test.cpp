/*
 * Fills the tracker with twenty quests, taps them, and then checks that drawing them again costs
 * no memory. The HUD's panel passes its drawing on to the tracker, which reports the id of a
 * tapped quest.
 */
#include "hud/panels/quests/quest_tracker.h"

#include <fmt/format.h>

#include "engine/core/allocations.h"
#include "engine/text/text_engine.h"
#include "hud/panels/quests/tracked_quests.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

class QuestTrackerTest : public tests::HudScreen {
 protected:
  QuestTrackerTest() {
    hud_.QuestTracker->DrawQuests = [this](engine::Gui& gui, engine::Rect room) {
      return tracker_.Draw(gui, room);
    };
    tracker_.Tapped = [this](std::uint32_t quest) { tapped_ = quest; };
    std::vector<QuestLines> quests;
    for (std::uint32_t i = 1; i <= 20; ++i) {
      QuestLines& quest = quests.emplace_back();
      quest.Id = i;
      quest.Name = fmt::format("Something that somebody wants, number {}", i);
      quest.TurnIn = "Return to the one who has asked for it so kindly";
      quest.Goals = {{.Text = fmt::format("What is left of it {}", i), .Count = "3 / 12"}};
    }
    tracker_.Show(std::move(quests));
  }
  TrackedQuests tracker_{hud_.Skin()};
  std::uint32_t tapped_ = 0;
};

// A text that is laid out anew allocates.
TEST_F(QuestTrackerTest, TwentyQuestsAreLaidOutOnce) {
  Frames(3);
  Photograph("tracker");
  // Counted from 0, so this is the last of the twenty, with the id 20.
  Tap(On({"quest", 19}, "QuestTracker"));
  EXPECT_EQ(tapped_, 20u) << "the newest have the room";
  Tap(On("rest", "QuestTracker"));
  EXPECT_EQ(tapped_, 0u) << "the list of them";
  // A second GUI system is driven by hand, so that the rest of the engine's frame doesn't allocate
  // in between and spoil the count.
  engine::GuiSystem system(engine_.Texts());
  engine::Component* components[] = {&hud_};
  double now = 0;
  const auto passes = [&](int count) {
    for (int i = 0; i < count; ++i) {
      system.RunPass(components, {1600, 900}, now += 0.016);
      engine_.Texts().EndFrame();
    }
  };
  // The first passes may allocate while texts are laid out and buffers grow. After 40 of them five
  // more must add nothing, so a single text laid out anew would fail the test.
  passes(40);
  const auto before = engine::Allocations::SoFar().Count;
  passes(5);
  EXPECT_EQ(engine::Allocations::SoFar().Count, before);
}

}  // namespace
}  // namespace hud
