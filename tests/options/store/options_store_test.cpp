/*
 * Loads, changes and saves the game options as one text in the preferences, lays launch options
 * over them and paces the frames by them. Restart rereads the preferences from their file and
 * builds a new store, so a test sees just what was really saved. Tests write a text with Store
 * first, call Restart, then LoadOptions, and check the values together with the log lines that
 * explain them.
 */
#include "options/options_store.h"

#include <gmock/gmock.h>

#include "engine/core/frame_pacing.h"
#include "engine/log/app_log.h"
#include "engine/phone/scripted_phone.h"
#include "engine/preferences/preferences.h"
#include "support/temporary_folder.h"

namespace options {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

class OptionsStoreTest : public testing::Test {
 protected:
  // The log is shared by the whole process, so lines of earlier tests have to go first.
  OptionsStoreTest() { engine::ShownLog().LogLines.clear(); }
  // As the next start of the app.
  OptionsStore& Restart() {
    stored_ = std::make_unique<engine::Preferences>(folder_ / "preferences");
    store_ = std::make_unique<OptionsStore>(*stored_, pacing_, phone_);
    return *store_;
  }
  // Writes through to the file, so it belongs before Restart, which reads that file again.
  void Store(const std::string& text) {
    stored_->SetText("tornvale_options", text);
    stored_->Save();
  }
  static const auto& Log() { return engine::ShownLog().LogLines; }

  tests::TemporaryFolder folder_;
  engine::ScriptedPhone phone_{
      {folder_.Path(), folder_ / "cache", folder_ / "app", folder_ / "temporary"}};
  engine::FramePacing pacing_;
  std::unique_ptr<engine::Preferences> stored_ =
      std::make_unique<engine::Preferences>(folder_ / "preferences");
  std::unique_ptr<OptionsStore> store_;
};

TEST_F(OptionsStoreTest, KeepsWhatWasSavedByteForByte) {
  GameOptions options = Restart().LoadOptions();
  EXPECT_EQ(options.GraphicsLevel, 0);
  EXPECT_THAT(Log(), Contains(HasSubstr("options fresh: bgm 30 fx 50")));
  options.Bgm = 71;
  options.MuteEffects = true;
  options.DynamicResolution = true;
  store_->SetCurrentOptions(options, true);
  const std::string text = stored_->Text("tornvale_options");
  EXPECT_EQ(Restart().LoadOptions().DescribeFields(), options.DescribeFields());
  // Saving freshly loaded options unchanged has to give the same text again, else each start would
  // rewrite the record.
  store_->SaveOptions();
  EXPECT_EQ(stored_->Text("tornvale_options"), text);
  EXPECT_THAT(Log(), Contains(HasSubstr("options loaded: bgm 71 fx 50 off")));
}

TEST_F(OptionsStoreTest, MovesRecordsFromBeforeTheGraphicsLevelsOnce) {
  // A record without a graphics level is taken as custom, with dynamic resolution off. Once saved
  // again it has a level, so the player's later choice of dynamic resolution outlives the restart.
  Store(R"({"Bgm":10})");
  GameOptions options = Restart().LoadOptions();
  EXPECT_EQ(options.GraphicsLevel, CustomGraphicsLevel);
  EXPECT_FALSE(options.DynamicResolution);
  options.DynamicResolution = true;
  store_->SetCurrentOptions(options, true);
  EXPECT_TRUE(Restart().LoadOptions().DynamicResolution);
}

TEST_F(OptionsStoreTest, KeepsATextThatItCanNotRead) {
  // The first text is cut off, the second is valid JSON but no record. Both lead to fresh options
  // with bgm 30, and saving puts the old text under a key of its own instead of losing it.
  for (const std::string broken : {"{\"Bgm\":", "7"}) {
    Store(broken);
    EXPECT_EQ(Restart().LoadOptions().Bgm, 30);
    EXPECT_THAT(Log().back(), HasSubstr("options fresh: "));
    store_->SaveOptions();
    EXPECT_EQ(stored_->Text("tornvale_options_unreadable"), broken);
  }
}

TEST_F(OptionsStoreTest, BringsAnOldPhoneToTheDefaultsOfPhones) {
  // Has to be set before the load, which is when the stored values are fitted to a phone.
  phone_.Answers.Identity.OnPhone = true;
  Store(R"({"RenderScaleIndex":1,"RenderPercent":80,"FpsLimit":0,"GraphicsLevel":5})");
  GameOptions options = Restart().LoadOptions();
  EXPECT_EQ(options.EffectiveRenderPercent(), 65);
  EXPECT_EQ(options.FpsLimit, 60);
  EXPECT_THAT(Log(), Contains("options: FPS Limit Max -> 60 (a phone draws at most 60)"));
  EXPECT_THAT(Log(), Contains("options: Render Scale 80 % -> 65 % (the phone's default)"));
  // The move to 65 % happens once: 80 % chosen again afterwards is the player's own wish and
  // survives the next start.
  options.RenderScaleIndex = 1;
  options.RenderPercent = 80;
  store_->SetCurrentOptions(options, true);
  EXPECT_EQ(Restart().LoadOptions().EffectiveRenderPercent(), 80);
}

TEST_F(OptionsStoreTest, TakesSingleOptionsFromTheLaunch) {
  // Each case gives a launch text, a log line it must cause and a condition on the loaded options.
  // Pairs are split at semicolons, and a bad pair doesn't stop the next one: after Bgm=loud,
  // Effects=9 still counts. Names must match in case while TRUE need not, spaces are trimmed, and
  // 250 is cut to 100. A Video list of two numbers is too short and gives way to the preset.
  const struct {
    const char* Given;
    const char* Logged;
    std::function<bool(const GameOptions&)> Holds;
  } cases[] = {
      {"Bgm=70;MuteBgm=TRUE;Foo=1;Video=0,0", "-setoption: no Foo=1",
       [](auto& o) { return o.Bgm == 70 && o.MuteBgm && o.Video == PresetRows(1); }},
      {" Bgm = 250 ", "-setoption Bgm = 250", [](auto& o) { return o.Bgm == 100; }},
      {"bgm=1", "-setoption: no bgm=1", [](auto& o) { return o.Bgm == 30; }},
      {"Bgm=loud;Effects=9", "-setoption Bgm=loud: \"loud\" is no whole number",
       [](auto& o) { return o.Bgm == 30 && o.Effects == 9; }},
      {"MuteBgm=yes;=3;Bgm", "-setoption MuteBgm = yes", [](auto& o) { return !o.MuteBgm; }},
  };
  for (const auto& each : cases) {
    // LoadOptions is what applies this text, so it has to be set between Restart and the load.
    Restart().SetOptions = each.Given;
    EXPECT_TRUE(each.Holds(store_->LoadOptions())) << each.Given;
    EXPECT_THAT(Log(), Contains(each.Logged));
  }
  GameOptions options;
  // The override turns the effect off while the player's option still reads as on.
  options.BloomOverride = false;
  EXPECT_TRUE(options.BloomOption());
  EXPECT_FALSE(options.BloomEnabled());
}

TEST_F(OptionsStoreTest, WhatALaunchSetsIsStoredOnlyOnceThePlayerChangesIt) {
  GameOptions options = Restart().LoadOptions();
  options.Bgm = 40;
  options.Effects = 41;
  store_->SetCurrentOptions(options, true);
  // Stored are 40 and 41, and the launch lays 3 and 4 over them. The player then changes Effects
  // to 5, which is stored. Bgm still has its launch value 3, so the 40 in the record stays.
  Restart().SetOptions = "Bgm=3;Effects=4";
  options = store_->LoadOptions();
  options.Effects = 5;
  options.Brightness = 3;
  store_->SetCurrentOptions(options, true);
  EXPECT_EQ(store_->Current().Bgm, 3) << "for this run";
  options = Restart().LoadOptions();
  EXPECT_EQ(options.Bgm, 40);
  EXPECT_EQ(options.Effects, 5);
  EXPECT_EQ(options.Brightness, 3);
}

TEST_F(OptionsStoreTest, PacesByTheLimitAndByTheDisplay) {
  // Gives the number of refreshes waited for per frame and the target rate. One of the two does
  // the pacing: with a count of 0 the rate counts, and with a rate of -1 the display does.
  const auto pace = [&](int limit, engine::RefreshRate refresh) {
    pacing_.SetDisplay(refresh, 120);
    GameOptions options;
    options.FpsLimit = limit;
    Restart().SetCurrentOptions(options, false);
    store_->ApplyFrameRate();
    return std::pair(pacing_.SyncCount(), pacing_.TargetRate());
  };
  // No limit waits for each refresh, also at 59.94 Hz. A limit of 30 fits twice into 60 Hz, so two
  // refreshes are waited for. 90 is no multiple of 60, so the wait is off and the rate is 60. A
  // limit above the display's rate comes down to one refresh.
  EXPECT_EQ(pace(0, {60000, 1001}), std::pair(1, -1));
  EXPECT_EQ(pace(30, {60, 1}), std::pair(2, -1));
  EXPECT_EQ(pace(60, {90, 1}), std::pair(0, 60));
  EXPECT_EQ(pace(120, {60, 1}), std::pair(1, -1));
  // Rates that no display is believed to have, here 300 and 20, count as 60, while 144 is taken as
  // told.
  for (const auto& [rate, expected] :
       {std::pair(300, 60), std::pair(20, 60), std::pair(144, 144)}) {
    pacing_.SetDisplay({rate, 1}, rate);
    EXPECT_EQ(store_->CurrentRefreshRate(), expected);
  }

  // A display that doesn't wait: a thousand frames a second.
  pace(0, {60, 1});
  // Four seconds in steps of 1 ms, though waiting at 60 Hz should allow about 60 frames in each.
  // The store notices, stops relying on the wait and limits by rate.
  for (double now = 1; now < 5; now += 0.001) store_->CheckFramePacing(now);
  EXPECT_THAT(Log().back(), HasSubstr("Frame pacing: vsync 1 at 60 Hz, 1000 fps, the wait does not "
                                      "hold: frame rate 60"));
  EXPECT_EQ(pacing_.SyncCount(), 0);
}

}  // namespace
}  // namespace options
