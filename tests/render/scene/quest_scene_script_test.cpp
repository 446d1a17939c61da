/*
 * Plays short scene scripts by advancing their clock by hand and looks at the state after each
 * step. Begin parses the text and hooks up a host that notes what it is asked and refuses the Play
 * verb, a text lookup, and a log. Advance takes seconds while the scripts count in milliseconds,
 * and it runs commands until each block has to wait.
 */
#include "render/scene/quest_scene_script.h"

#include <gmock/gmock.h>

namespace render {
namespace {

using testing::ElementsAre;

class QuestSceneScriptTest : public testing::Test {
 protected:
  void Begin(std::string_view text) {
    script_ = std::make_unique<QuestSceneScript>(ParseQuestScript(text).Commands, 7);
    script_->FindText = [](std::string_view key) { return "text of " + std::string(key); };
    script_->Host = [this](const SceneCommand& command) {
      asked_.push_back(command.Text);
      // Refusing Play is what makes such a command turn up in NotPlayed; the other commands handed
      // to the host count as done.
      return command.What != SceneCommand::Verb::Play;
    };
    script_->Log = [this](const std::string& line) { logged_.push_back(line); };
  }
  std::unique_ptr<QuestSceneScript> script_;
  std::vector<std::string> asked_, logged_;
};

TEST_F(QuestSceneScriptTest, BlocksRunBesideEachOtherAndEachWaitsForItself) {
  Begin(R"(also second   // they share the clock
bars 100 1000
wait 500
mode 3
at 2000
distance 45
end
label second
wait 1000
hide 1
wait 500
hide 0)");
  // Advancing by nothing still runs each block up to its first wait, so the bars have begun to
  // move before any time passes.
  script_->Advance(0);
  EXPECT_TRUE(script_->Running());
  script_->Advance(0.5);
  // Half a second ends the first block's wait of 500, and bars that take 1000 to reach 100 stand
  // at 50.
  EXPECT_EQ(script_->Mode(), 3);
  EXPECT_FLOAT_EQ(script_->BarHeight(), 50);
  script_->Advance(0.5);
  EXPECT_TRUE(script_->HidesBody());
  // A frame that comes late skips nothing.
  script_->Advance(1);
  // This step goes from 1 s to 2 s. It passes the end of the second block's wait at 1.5 s and
  // reaches the first block's mark at 2000, so both hide 0 and distance 45 must have run.
  EXPECT_FALSE(script_->HidesBody());
  EXPECT_TRUE(script_->Ended());
  EXPECT_TRUE(script_->AsksForDistance());
  EXPECT_FLOAT_EQ(script_->Distance(), 45);
}

TEST_F(QuestSceneScriptTest, TheCameraFliesTheShortWayAndIsGivenBack) {
  constexpr float Degree = 3.14159265f / 180;
  Begin(R"(camera 25000 100 0 0 0 350 0 200
move 1000 300 0 0 0 10 0 100
shake 60 5
wait 1000
free
wait 1)");
  script_->Advance(0);
  EXPECT_EQ(script_->Camera().Region, 25'000);
  script_->Advance(0.5);
  EXPECT_FLOAT_EQ(script_->Camera().Place.x, 200);
  // From 350 to 10 degrees the short way is 20, so halfway is 350 + 10 = 360. A plain mean would
  // give 180, the opposite direction.
  EXPECT_NEAR(script_->Camera().Angles.y, 360 * Degree, 1e-3f) << "through north, not round";
  EXPECT_EQ(script_->Shift(), engine::Vec2(0)) << "it shakes no more";
  script_->Advance(0.5);
  // At 1 s the script still has its last wait before it, but free has already given the camera
  // back.
  EXPECT_FALSE(script_->ControlsCamera());
}

TEST_F(QuestSceneScriptTest, PicturesFadeAndWordsStandWhereTheyBelong) {
  Begin(R"(picture p r -100 20 80 40 400 Interface\Loading\X.ddj
caption c c -200 700 400 40 4 F2B950 SN_WORDS
wait 1000
nopicture p 400
nocaption c
wait 1000)");
  script_->Advance(0.2);
  ASSERT_EQ(script_->Pictures().size(), 1u);
  // Backslashes become slashes and capitals small letters.
  EXPECT_EQ(script_->Pictures()[0].Path, "interface/loading/x.ddj");
  EXPECT_NEAR(script_->Pictures()[0].Alpha.Now, 127.5, 0.1);
  // An r counts x from the right edge: 1366 - 100 = 1266. The c of the caption below counts from
  // the middle: 1024 / 2 - 200 = 312.
  EXPECT_EQ(script_->Pictures()[0].On(1'366), engine::Rect(1'266, 20, 80, 40));
  ASSERT_EQ(script_->Captions().size(), 1u);
  EXPECT_EQ(script_->Captions()[0].Text, "text of SN_WORDS");
  EXPECT_EQ(script_->Captions()[0].On(1'024).x, 312);
  EXPECT_EQ(script_->Captions()[0].Color, 0xF2B950u);
  // Now it is 1.2 s. The caption went at once at 1 s, while the picture needs 400 ms to fade and
  // is gone by 1.5 s.
  script_->Advance(1);
  EXPECT_TRUE(script_->Captions().empty());
  EXPECT_EQ(script_->Pictures().size(), 1u) << "it still fades";
  script_->Advance(0.3);
  EXPECT_TRUE(script_->Pictures().empty());
}

TEST_F(QuestSceneScriptTest, WhatCannotBePlayedIsKeptOnceAndStopsNothing) {
  Begin(R"(actor a MOB_X 0 1 2 3 4
play a 2
dance a
camera 1 2
bars nan 100
bars 1e30 100
also nowhere
play a 2
sound bell.wav
hide 1
wait 1)");
  script_->Advance(0);
  EXPECT_TRUE(script_->HidesBody());
  EXPECT_THAT(asked_,
              ElementsAre("actor a MOB_X 0 1 2 3 4", "play a 2", "play a 2", "sound bell.wav"));
  // The refused play comes twice but is listed once. The unknown verb and the lines with missing
  // or unusable numbers are listed too, though the host was never asked about them.
  EXPECT_THAT(script_->NotPlayed(), ElementsAre("play a 2", "dance a", "camera 1 2", "bars nan 100",
                                                "bars 1e30 100", "also nowhere"));
}

TEST_F(QuestSceneScriptTest, AScriptThatTurnsInCirclesEnds) {
  // The block starts itself again without ever waiting, so a single Advance could go on for ever.
  // It must be cut off, with one line in the log.
  Begin("label a\nalso a");
  script_->Advance(0.1);
  EXPECT_TRUE(script_->Ended());
  EXPECT_EQ(logged_.size(), 1u);
}

TEST_F(QuestSceneScriptTest, TheLengthIsSaidOrNot) {
  EXPECT_EQ(ParseQuestScript("length 20\nwait 1").Seconds, 20u);
  EXPECT_EQ(ParseQuestScript("wait 1\n").Seconds, 0u);
  // The length is unsigned, so a negative one cannot be kept and counts as none, which is 0.
  EXPECT_EQ(ParseQuestScript("length -4").Seconds, 0u);
}

}  // namespace
}  // namespace render
