/*
 * Checks the dark screen that covers the game while the hunt goes on beneath it: how it is
 * entered, what may wake it, and that touches and keys don't reach the game under it. The tests
 * turn it on by the moon or directly, let things happen to the character, and read both its state
 * and the pixels of the picture. A whole slide of the knob ends it by hand, and a connection lost
 * for good ends it by itself. The last test stands apart and checks the small shift of the picture
 * as plain arithmetic.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <set>

#include "automation/powersave/sleep_painter.h"
#include "engine/core/allocations.h"
#include "engine/input/keys.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/inventory/inventory_window.h"
#include "login/connection/reconnection.h"
#include "net/records/bag_rules.h"
#include "options/options_store.h"
#include "power_save_road.h"
#include "support/player.h"
#include "world/terrain/view_state.h"

// The phone lies beside the bed, and the hunt goes on behind a clock.
namespace tests {
namespace {

using testing::Contains;
using testing::HasSubstr;

TEST_F(PowerSaveRoad, ATapOnTheMoonDarkensAndAWholeSlideBringsAllBack) {
  PlayInField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  ASSERT_TRUE(Kills());
  // Kept from before the darkness, since waking has to restore these very values and not some
  // default.
  const int rate = Rate(), sync = app_->Engine().Pacing().SyncCount();
  Hud().OpenWindowByName("Inventory");
  Hud().Chat->SetInput("half a li");
  TapMoon();
  ASSERT_TRUE(Dark().IsAsleep());
  Frames(1);
  ExpectDark();
  EXPECT_EQ(Rate(), 10);
  EXPECT_TRUE(Kills(2));
  // The key and the tap are given while it is dark. That the hunt runs on is seen at once, that no
  // system window opened only after waking.
  Press(engine::Key::Escape);
  TapAt(At(0.3f, 0.6f));
  EXPECT_TRUE(Hunt().IsHunting());
  ShowOnEveryScreen("power-save");
  // The same spot turns the fully black picture on and, touched again, off.
  TapAt(At(0.9175f, 0.055f));
  ShowOnEveryScreen("power-save-black");
  TapAt(At(0.9175f, 0.055f));
  Dark().Classic = true;
  Frames(2);
  SavePicture("power-save-classic", app_->Engine().Screen().Read());
  Dark().Classic = false;

  // Not far enough to wake. The rate goes up to 60 while the knob runs back and is 10 again once
  // all is still.
  Slide(0.7f);
  EXPECT_TRUE(Dark().IsAsleep());
  EXPECT_EQ(Rate(), 60) << "it springs back";
  Settle();
  EXPECT_EQ(Rate(), 10);
  Slide(1);
  EXPECT_FALSE(Dark().IsAsleep());
  EXPECT_EQ(Rate(), rate);
  EXPECT_EQ(app_->Engine().Pacing().SyncCount(), sync);
  EXPECT_TRUE(Hud().Inventory->Open);
  EXPECT_EQ(Hud().Chat->Input(), "half a li");
  EXPECT_FALSE(Hud().IsWindowOpen("System")) << "the key was for nothing beneath";
  EXPECT_TRUE(Hunt().IsHunting());
  Frames(3);
  SavePicture("power-save-woken", app_->Engine().Screen().Read());
}

TEST_F(PowerSaveRoad, WithoutPremiumItStaysLitAndSaysWhy) {
  PlayInField();
  Say("!right 0 0");
  Settle();
  TapMoon();
  EXPECT_FALSE(Dark().IsAsleep());
  EXPECT_THAT(Told(), HasSubstr("Sleep mode is for Premium players."));
}

TEST_F(PowerSaveRoad, AQuestionHearsFirstAndAlone) {
  PlayInField();
  // He is set walking first, because entering the darkness has to stop him: nobody could see where
  // he goes.
  Player()->WalkByDirection({1, 0, 0});
  Dark().EnterPowerSave();
  EXPECT_FALSE(Player()->WalksAhead()) << "all night long";
  std::string question = "Are you still there?\nThe hunt ends otherwise.";
  int answers = 0;
  Dark().MessageText = [&] { return std::string_view(question); };
  // The text is asked for anew through the other callback, so emptying it here takes the question
  // away. The knob, which does nothing while the question stands, then works again.
  Dark().MessageButtonPressed = [&] {
    ++answers;
    question.clear();
  };
  Frames(2);
  SavePicture("power-save-question", app_->Engine().Screen().Read());
  Slide(1);
  EXPECT_TRUE(Dark().IsAsleep());
  TapAt(At(0.5f, 0.54f));
  EXPECT_EQ(answers, 1);
  Frames(2);
  Slide(1);
  EXPECT_FALSE(Dark().IsAsleep());
  Dark().Warning = "Sleep mode in 12 s\nNo touch for 5 minute(s) while the macro runs.";
  Frames(2);
  ShowOnEveryScreen("power-save-warning");
}

TEST_F(PowerSaveRoad, GatesAndDeathStayDarkAndALostServerWakes) {
  PlayInField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Dark().EnterPowerSave();
  Frames(2);
  // Waits like Soon but checks in each step that it is still dark, so a short waking in between is
  // noticed too.
  const auto always = [&](const std::function<bool()>& come) {
    return Soon([&] {
      EXPECT_TRUE(Dark().IsAsleep());
      return come();
    });
  };
  Say("!go 6400 960");
  EXPECT_TRUE(always([&] { return IsAt({6400, 960}, 10); }));
  ExpectDark();
  Say("!die");
  // There may be no player for a while between two places, so that is tested before he is asked
  // whether he is dead.
  EXPECT_TRUE(always([&] { return Player() && Player()->Dead; }));
  Frames(2);
  ExpectDark();
  SavePicture("power-save-dead", app_->Engine().Screen().Read());
  EXPECT_TRUE(always([&] { return Player() && !Player()->Dead; }));

  const auto& reconnection = app_->Get<login::Reconnection>();
  server_.reset();
  EXPECT_TRUE(always([&] { return reconnection.IsReconnecting(); }));
  Frames(3);
  ExpectDark();
  SavePicture("power-save-lost", app_->Engine().Screen().Read());
  // The limit is long because the client first has to give up its attempts to reconnect, and only
  // then does the screen wake.
  EXPECT_TRUE(Soon([&] { return !Dark().IsAsleep(); }, 3600));
  EXPECT_FALSE(reconnection.IsReconnecting());
  EXPECT_FALSE(Errors().empty()) << "he reads why";
}

TEST_F(PowerSaveRoad, SomebodyElseWithHisAccountWakesItAndItSaysSo) {
  PlayInField();
  Dark().EnterPowerSave();
  Frames(2);
  // His line is cut before the other one enters with the account, so the client's attempt to come
  // back finds it in use.
  server_->Realm().FindPlayer(Own().Name)->Cut();
  sample::Player other;
  ASSERT_TRUE(other.Enter(*server_, "anna", "Mirelle"));
  EXPECT_TRUE(Soon(
      [&] {
        // The other session has to be driven by hand, as the client's frames do nothing for it.
        other.Session.Pump();
        return !Dark().IsAsleep();
      },
      3600));
  EXPECT_THAT(Errors(), testing::StartsWith("This user is already connected. Could not reconnect"));
  Frames(3);
  ShowOnEveryScreen("power-save-taken");
}

// Whatever befalls him, nothing but the dark picture shows, and it says what he is at.
TEST_F(PowerSaveRoad, ALongNightStaysDarkAndTheHuntGoesOn) {
  using enum automation::SleepActivity;
  PlayInField();
  const auto& journal = app_->Get<automation::SleepJournal>();
  Say("!people");
  auto& settings = app_->Get<automation::HuntSettings>();
  automation::TownLoopSettings town = settings.Town();
  town.On = true;
  town.Sells = 1 << 6;  // weapons
  settings.Adopt(town);
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Dark().EnterPowerSave();
  // Gathers what he was at in each step of the waits, so a short activity counts even when the
  // test was waiting for something else.
  std::set<automation::SleepActivity> seen;
  double looked = 0;
  const auto until = [&](const std::function<bool()>& come) {
    return Soon(
        [&] {
          EXPECT_TRUE(Dark().IsAsleep());
          seen.insert(journal.LastSnapshot.Activity);
          // The picture is drawn and read at most once in 20 seconds of the engine's clock, while
          // the state is checked in each step.
          if (const double now = app_->Engine().Time().RealTime(); now > looked + 20) {
            looked = now;
            Frames(1);
            ExpectDark();
          }
          return come();
        },
        1200);
  };
  const auto kills = [&](int more) {
    return
        [&, wanted = journal.HuntStats.Kills + more] { return journal.HuntStats.Kills >= wanted; };
  };
  EXPECT_TRUE(until(kills(5)));
  // Leaves one slot free: with 10 free slots the order is given 9 times. The hunt's own loot then
  // has to fill the last one and send him to town.
  for (int i = net::CountFreeBagSlots(Own()); i > 1; --i) Say("!give 3632");
  EXPECT_TRUE(until([&] { return seen.contains(InTownBuying); }));
  EXPECT_TRUE(until(kills(3)));
  Say("!die");
  EXPECT_TRUE(until([&] { return seen.contains(Dead); }));
  EXPECT_TRUE(until(kills(3)));
  app_->Pocket(300);
  EXPECT_TRUE(until(kills(3)));
  server_.reset();
  const double gone = app_->Engine().Time().RealTime();
  // The server stays away for a full minute, and the darkness must hold for as long.
  EXPECT_TRUE(until([&] { return app_->Engine().Time().RealTime() > gone + 60; }));
  EXPECT_TRUE(journal.Outages.IsDown());
  StartServer();
  EXPECT_TRUE(until([&] { return !journal.Outages.IsDown(); }));
  EXPECT_TRUE(until(kills(3)));
  EXPECT_THAT(seen, testing::IsSupersetOf({Hunting, GoingToTown, InTownBuying, Returning, Dead}));
  EXPECT_FALSE(seen.contains(MacroStopped));
  Slide(1);
  EXPECT_FALSE(Dark().IsAsleep());
  EXPECT_TRUE(Hunt().IsHunting());
}

TEST_F(PowerSaveRoad, AnIdleDarkFrameTakesNothingFromTheHeap) {
  // Set before he enters, so that the crowd is there when the world opens.
  crowd_ = 300;
  Play();
  Settle();
  Dark().EnterPowerSave();
  // The messages are added before anything is measured, so what they take from the heap isn't
  // counted.
  for (int i = 0; i < 1'000; ++i)
    app_->Get<automation::SleepJournal>().AddSleepMessage(net::ChatKind::Party, "Isolde",
                                                          "Where are you all now?");
  using Tabs = automation::SleepTabs;
  for (std::uint8_t tab = 0; tab < Tabs::Tabs; ++tab) {
    Dark().Tabs.SelectedTab = Tabs::Tab{tab};
    std::vector<std::int64_t> taken;
    for (int i = 0; i < 41; ++i) {
      // Time moves on outside the measurement, so only the frame itself lies between the two
      // counts.
      app_->Pass(0.1);
      const auto before = engine::Allocations::SoFar().Count;
      app_->Engine().StepFrame();
      taken.push_back(engine::Allocations::SoFar().Count - before);
    }
    std::ranges::sort(taken);
    // The others have a new second, a look around, or somebody who comes or goes.
    EXPECT_EQ(taken[taken.size() / 3], 0) << +tab;
  }
}

TEST(BurnInShiftTest, VisitsEveryPlaceAndNeverStays) {
  std::set<std::pair<float, float>> places;
  // Each minute is compared with the next, so the last step, from 24 to 25, is checked as well.
  // The set keeps no duplicates: 25 entries mean that no place came twice.
  for (int minute = 0; minute < 25; ++minute) {
    const engine::Vec2 at = automation::BurnInShift(minute, 1080);
    EXPECT_NE(at, automation::BurnInShift(minute + 1, 1080));
    EXPECT_LE(std::max(std::abs(at.x), std::abs(at.y)), 12);
    places.emplace(at.x, at.y);
  }
  EXPECT_EQ(places.size(), 25u);
}

}  // namespace
}  // namespace tests
