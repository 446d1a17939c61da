/*
 * Tests how play goes on while the phone shows something else: the service, the steps in the
 * background, the small window, the battery question and the catching up. The fixture is both the
 * clock and the host, so its callbacks read and write plain fields that the tests set and check.
 * Wait moves the time, and whether it also draws frames decides if the play is ticked by the app
 * or has to step by itself. TakeLog empties the log it returns, so each check sees just the lines
 * since the last one.
 */
#include "app/background/background_play.h"

#include <gmock/gmock.h>

#include "engine/log/app_log.h"
#include "engine/phone/scripted_phone.h"
#include "engine/preferences/preferences.h"
#include "support/temporary_folder.h"

namespace app {
namespace {

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::Not;

// A phone whose time and frames the test makes.
class BackgroundPlayTest : public testing::Test {
 protected:
  BackgroundPlayTest() {
    // The log is shared by the whole program, so lines of an earlier test would spoil the exact
    // comparisons.
    engine::ShownLog().LogLines.clear();
    phone_.Answers.Identity.OnPhone = true;
    phone_.Answers.HasSmallWindow = true;
    phone_.Answers.ScreenSize = {2400, 1080};
  }

  BackgroundHost Host() {
    return {
        .State = [this] { return state_; },
        .Now = [this] { return now_; },
        .Frame = [this] { return frame_; },
        .Text = [](std::string_view key) { return std::string(key.substr(key.rfind('_') + 1)); },
        .Step =
            [this] {
              play_.Tick(now_);
              // Thrown after the tick, so a failing step has still done its work.
              if (stepFails_) throw std::runtime_error("a step");
            },
        .CatchUp = [this](bool frozen) { caughtUp_.push_back(frozen); },
        .Gather = [this](std::chrono::milliseconds time) { gathers_ = time; },
        .Pause =
            [this](bool paused) {
              pauses_.push_back(paused);
              // Answers a pause as the app would, by switching the background steps, so a pause
              // that the play asks for leads to steps.
              play_.Steps().SetBackgroundSteps(paused, play_.ServiceOn());
            },
        .StagePause =
            [this](double at, bool paused, auto tell) {
              // Nothing happens yet: the phone runs this when Wait brings it to that time. It
              // notes the pause itself and doesn't pass through Pause above.
              phone_.At(at, [=, this](auto&) {
                tell();
                pauses_.push_back(paused);
              });
            },
        .StopHunt = [this] { state_.Hunts = false; },
        .Ask =
            [this](const std::string& question, auto answered) {
              question_ = question;
              answered_ = answered;
              return true;
            }};
  }
  void Wait(double seconds, bool frames) {
    // Goes in steps of 0.05 s, about 20 to the second. Without frames only the phone moves on, so
    // whatever the play does then comes from its background steps.
    for (const double end = now_ + seconds; now_ < end; now_ += 0.05) {
      phone_.Step(now_);
      if (!frames) continue;
      ++frame_;
      play_.Tick(now_);
    }
  }
  std::vector<std::string> TakeLog() {
    auto& lines = engine::ShownLog().LogLines;
    // Copied before the clearing, which would empty the lines under the result.
    std::vector<std::string> taken(lines.begin(), lines.end());
    lines.clear();
    return taken;
  }

  tests::TemporaryFolder folder_;
  engine::ScriptedPhone phone_{
      {folder_.Path(), folder_ / "cache", folder_ / "app", folder_ / "temporary"}};
  engine::Preferences stored_{folder_ / "preferences"};
  PlayState state_{.InWorld = true, .BackgroundPlay = true, .Character = "Aldis"};
  double now_ = 1;
  std::int64_t frame_ = 0;
  bool stepFails_ = false;
  std::chrono::milliseconds gathers_{0};
  std::vector<bool> pauses_, caughtUp_;
  std::string question_;
  std::function<void(bool)> answered_;
  // Declared last because it uses the phone, the preferences and, through the host, the fields
  // above: they are built before it and destroyed after it.
  BackgroundPlay play_{phone_, stored_, Host()};
};

TEST_F(BackgroundPlayTest, StepsWhileThePhoneShowsSomethingElse) {
  Wait(1, true);
  EXPECT_THAT(TakeLog(), ElementsAre("Background service on: Aldis - ONLINE"));
  EXPECT_EQ(phone_.Requests().Service->Title, "Tornvale Mobile");
  EXPECT_EQ(phone_.Requests().NoticePermission, 1);

  play_.Steps().SetBackgroundSteps(true, true);
  Wait(10, false);
  // About 2 steps a second while the character is idle, so 20 in 10 s; the tolerance allows for
  // where the first one falls.
  EXPECT_NEAR(play_.Steps().StepCount(), 20, 1);
  EXPECT_EQ(gathers_.count(), 250);
  state_.OnTheWay = true;
  Wait(5, false);
  // On the way it is about 10 a second: 5 s add 50 to the 20. Hunting below adds 50 more and makes
  // 120.
  EXPECT_NEAR(play_.Steps().StepCount(), 70, 6);
  state_.OnTheWay = false;
  state_.Hunts = true;
  Wait(5, false);
  EXPECT_NEAR(play_.Steps().StepCount(), 120, 6);
  EXPECT_EQ(gathers_.count(), 50);
  EXPECT_EQ(phone_.Requests().Service->Text, "Aldis - MACRO");
  // The button reaches the host's StopHunt, which clears the flag checked next.
  phone_.PressServiceButton();
  EXPECT_FALSE(state_.Hunts);

  const int steps = play_.Steps().StepCount();
  // The play has to notice from the frame number alone that it is seen again, and set the
  // gathering time back to 0.
  Wait(1, true);  // frames are drawn again, though nobody said so
  EXPECT_EQ(gathers_.count(), 0);
  EXPECT_THAT(TakeLog(),
              ElementsAre("Background steps on (session)", "Macro stopped from the notification",
                          "Background steps off after " + std::to_string(steps) + " steps"));
  Wait(2, false);
  // Time without frames no longer brings steps, as the background steps were ended above.
  EXPECT_EQ(play_.Steps().StepCount(), steps);
}

TEST_F(BackgroundPlayTest, LogsEvery600StepsAndGoesOnAfterFailures) {
  Wait(1, true);
  state_.Hunts = stepFails_ = true;
  play_.Steps().SetBackgroundSteps(true, true);
  TakeLog();
  // Run by hand, so the clock stands still and both lines show the same seconds. Each step throws,
  // yet the count goes on to 1200.
  for (int i = 0; i < 1200; ++i) play_.Steps().RunBackgroundSteps();
  EXPECT_THAT(TakeLog(), ElementsAre("Background: 600 steps, 2 s", "Background: 1200 steps, 2 s"));
}

TEST_F(BackgroundPlayTest, RunsNoServiceThatNobodyWants) {
  state_.BackgroundPlay = false;
  Wait(1, true);
  EXPECT_FALSE(phone_.Requests().Service);
  EXPECT_EQ(phone_.Requests().NoticePermission, 0);
  EXPECT_EQ(question_, "");
  // A voice call alone is reason enough for the service, even with background play switched off,
  // but leaving the world ends it.
  state_.InVoiceCall = true;
  Wait(1, true);
  EXPECT_TRUE(phone_.Requests().Service);
  EXPECT_TRUE(phone_.Requests().VoiceCall);
  state_.InWorld = false;
  Wait(1, true);
  EXPECT_FALSE(phone_.Requests().Service);
  EXPECT_THAT(TakeLog(),
              ElementsAre("Background voice call on", "Background service on: Aldis - ONLINE",
                          "Background service off"));
}

TEST_F(BackgroundPlayTest, GoesOnWithoutAServiceOnADesktop) {
  phone_.Answers.Identity.OnPhone = false;
  Wait(1, true);
  // GoesOn and not ServiceOn is passed here: on a desktop the steps run though no service is ever
  // requested.
  play_.Steps().SetBackgroundSteps(true, play_.GoesOn());
  Wait(10, false);
  EXPECT_NEAR(play_.Steps().StepCount(), 20, 1);
  EXPECT_FALSE(phone_.Requests().Service);
}

TEST_F(BackgroundPlayTest, TriesAServiceThatCanNotStartMoreAndMoreRarely) {
  phone_.Answers.ServiceStarts = false;
  Wait(600, true);
  // Ten minutes of failing leave one line in the log, and permission for notices isn't asked for
  // while no service runs.
  EXPECT_THAT(TakeLog(), ElementsAre("Background service could not start"));
  EXPECT_EQ(phone_.Requests().NoticePermission, 0);
  phone_.Answers.ServiceStarts = true;
  // Though the attempts grow rarer, after ten minutes the next one must still come within 70 s.
  Wait(70, true);
  EXPECT_TRUE(play_.ServiceOn());
}

TEST_F(BackgroundPlayTest, PausesASmallWindowThatStallsAndComesBack) {
  state_.PictureInPicture = true;
  Wait(1, true);
  phone_.Answers.InSmallWindow = true;
  Wait(4, true);
  // A small window that goes on drawing is no reason to pause.
  EXPECT_TRUE(pauses_.empty());
  // Frames stop without a word from the phone; the play must find that out itself, pause once and
  // step in the background. When frames return, it takes the pause back.
  Wait(5, false);
  EXPECT_THAT(pauses_, ElementsAre(true));
  EXPECT_GT(play_.Steps().StepCount(), 1);
  Wait(4, true);
  EXPECT_THAT(pauses_, ElementsAre(true, false));
  phone_.Answers.InSmallWindow = false;
  Wait(2, true);
  EXPECT_THAT(
      TakeLog(),
      testing::AllOf(Contains("Picture in picture armed (2400x1080)"),
                     Contains("Picture in picture: the engine stopped drawing without a pause"),
                     Contains("Picture in picture: the small window closed").Times(1)));
}

TEST_F(BackgroundPlayTest, AsksOnceForTheBattery) {
  Wait(1, true);
  EXPECT_EQ(question_, "BATTERY");
  answered_(true);
  EXPECT_THAT(TakeLog(), Contains("Battery question answered: yes"));
  EXPECT_EQ(phone_.Requests().BatteryExemption, 1);
  question_.clear();
  // A second play with the same preferences stands for the next start of the app: the answer was
  // stored, so the question stays empty.
  BackgroundPlay next(phone_, stored_, Host());
  next.Tick(now_);
  EXPECT_EQ(question_, "");
}

TEST_F(BackgroundPlayTest, CanBeStaged) {
  // Text that can't be read must stage nothing, or more than one pair of pauses would be noted
  // below.
  play_.Steps().ReadFakeBackground("soon");
  play_.Steps().ReadFakeBackground("2,3");
  Wait(6, true);
  EXPECT_THAT(pauses_, ElementsAre(true, false));
  EXPECT_THAT(TakeLog(), testing::AllOf(Contains("FAKE background on"),
                                        Contains("FAKE background off after 0 steps")));
}

// Whatever has waited happened while nobody looked, also where the phone had frozen the app.
TEST_F(BackgroundPlayTest, CatchesUpBeforeTheNextFrame) {
  play_.Steps().CatchUp();
  EXPECT_TRUE(caughtUp_.empty()) << "nobody was away";
  play_.Steps().SetBackgroundSteps(true, true);
  play_.Steps().CatchUp();
  play_.Steps().SetBackgroundSteps(false, true);
  play_.Steps().SetBackgroundSteps(true, false);
  play_.Steps().CatchUp();
  // The flag tells whether the app was frozen: false for the first absence, when steps were
  // allowed to run, and true for the second, when they were not.
  EXPECT_THAT(caughtUp_, ElementsAre(false, true));
  ++frame_;  // drawn again without a word: its own steps have begun
  play_.Steps().CatchUp();
  // Still two: a new frame number means that the app is stepping by itself again, so there is
  // nothing left to catch up on.
  EXPECT_EQ(caughtUp_.size(), 2u);
}

}  // namespace
}  // namespace app
