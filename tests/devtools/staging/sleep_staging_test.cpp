/*
 * Runs the sample game with the switch that stages a sleeping character, and checks what the power
 * save screen and the sleep journal then hold. Each test calls Start first, which builds the app
 * in `app_`; the other helpers reach into that app. One test fills the tabs, one takes pictures in
 * many languages when an environment variable asks for them, and one goes through the words that
 * can follow the switch.
 */
#include "devtools/staging/sleep_staging.h"

#include <cstdlib>
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "devtools/dev_tools.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "gamedata/store/game_data_context.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "support/screen_test.h"

namespace devtools {
namespace {

using testing::Contains;
using testing::HasSubstr;
using Tabs = automation::SleepTabs;

class SleepStagingTest : public testing::Test {
 protected:
  void Start(std::vector<std::string> how) {
    // `-fakesleep` stands last, so that a bare word from a test, such as "reply", comes straight
    // after it.
    how.insert(how.begin(), {"-world", "6418,1028", "-nostartcheck", "-pk2dir",
                             tests::SampleGame().string(), "-fakesleep"});
    // Calling Start again is allowed: emplace destroys the app before it builds the next one, so
    // nothing carries over.
    app_.emplace(how, JoinDevTools, engine::ScreenKind::WhenRead);
    app_->Answers = [] {};
    app_->Start();
    app_->Engine().Screen().Resize(1280, 720);
    ASSERT_TRUE(Logs("FAKESLEEP start"));
  }
  // The log is matched anew at each check, so a line that comes some frames later still counts.
  bool Logs(const std::string& text) {
    return app_->Until([&] { return testing::Matches(Contains(HasSubstr(text)))(app_->Log()); });
  }
  void Photograph(const std::string& name) {
    // Frames go by first, so that a tab or size set just before is drawn when the screen is read.
    for (int i = 0; i < 3; ++i) app_->Frame();
    tests::SavePicture("night-" + name, app_->Engine().Screen().Read());
  }
  automation::PowerSaveScreen& Dark() { return app_->Get<automation::PowerSaveScreen>(); }
  automation::SleepJournal& Journal() { return app_->Get<automation::SleepJournal>(); }

  std::optional<tests::AppTester> app_;
};

TEST_F(SleepStagingTest, FillsEveryTabWithoutAServer) {
  Start({"-fakesleeptab", "1"});
  EXPECT_THAT(app_->Log(), Contains(HasSubstr("FAKESLEEP start (plain): asleep")));
  EXPECT_THAT(app_->Log(), Contains(HasSubstr("filled: 7 messages, 3 sales, 2 uniques")));
  EXPECT_EQ(Dark().Tabs.SelectedTab, Tabs::Messages);
  constexpr const char* Names[] = {"status", "messages", "sales", "events"};
  // Names follows the order of the enum: the switch's 1 selects Messages, and Names[1] is
  // "messages".
  for (std::uint8_t tab = 0; tab < Tabs::Tabs; ++tab) {
    Dark().Tabs.SelectedTab = Tabs::Tab{tab};
    Photograph(Names[tab]);
  }
  EXPECT_EQ(Journal().Status.Threats.size(), 2u) << "also after the next look";
}

// For whoever asks for pictures: full, in each language and on other devices.
TEST_F(SleepStagingTest, ShowsAllOfItInEachLanguage) {
  // Asked before Start, so a skipped run builds no app.
  if (!std::getenv("TORNVALE_PICTURES")) GTEST_SKIP() << "nobody asks for pictures";
  Start({"-fakeparty", "many"});
  for (int i = 0; i < 40; ++i)
    Journal().AddSleepMessage(net::ChatKind::Whisper, "Longestofnames",
                              "One who has much to say says it at length, and hopes that whoever "
                              "sleeps reads all of it in the morning, down to the last word.");
  constexpr std::pair<int, int> Screens[] = {{2340, 1080}, {1280, 720}, {1024, 768}};
  auto& data = app_->Get<gamedata::GameDataContext>();
  using enum gamedata::TextLanguage;
  for (const gamedata::TextLanguage language : {Korean, Chinese, Japanese, English, Vietnamese,
                                                Thai, Russian, Turkish, Spanish, Arabic, German}) {
    data.ChangeLanguage(language);
    // Both must hold, or else a picture could be taken in the middle of the reload.
    ASSERT_TRUE(app_->Until([&] { return data.Language() == language && !data.IsReloading(); }));
    for (const auto& [width, height] : Screens) {
      app_->Engine().Screen().Resize(width, height);
      for (const Tabs::Tab tab : {Tabs::Status, Tabs::Messages, Tabs::Events}) {
        Dark().Tabs.SelectedTab = tab;
        // Eleven languages, three screens and three tabs make 99 pictures; the width alone tells
        // the screens apart, so no two may share one.
        Photograph(fmt::format("{}-{}-{}", static_cast<int>(language), width, +tab));
      }
    }
  }
}

TEST_F(SleepStagingTest, HasAWordForEachOfItsMoments) {
  Start({"reply"});
  EXPECT_EQ(Dark().Tabs.Reply().Target(), "Old Corwin");
  Start({"oled"});
  EXPECT_TRUE(Dark().FullBlack);
  Photograph("black");
  Start({"refuse"});
  EXPECT_FALSE(Dark().IsAsleep());
  EXPECT_EQ(Journal().MessageLog.Entries.Count(), 0u);
  Start({"wake"});
  ASSERT_TRUE(Logs("wake summary: 137 kills, exp +12.47 %, gold 345600, items 49, deaths 1"));
  EXPECT_FALSE(Dark().IsAsleep());
  Photograph("summary");
}

}  // namespace
}  // namespace devtools
