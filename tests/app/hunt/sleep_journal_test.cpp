#include "automation/powersave/sleep_journal.h"

#include <gmock/gmock.h>
#include <numeric>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "hud/windows/chat/chat_window.h"
#include "power_save_road.h"
#include "realm/realm.h"
#include "realm/things/ledger.h"
#include "support/player.h"

// What a night has brought, as he reads it in the morning.
namespace tests {
namespace {

using automation::SleepEventKind;
using testing::Contains;
using testing::HasSubstr;
using Tabs = automation::SleepTabs;

class NightRoad : public PowerSaveRoad {
 protected:
  automation::SleepJournal& Journal() { return app_->Get<automation::SleepJournal>(); }
  std::vector<std::string> Events() {
    std::vector<std::string> texts;
    for (const auto& event : Journal().EventLog.Entries) texts.push_back(Journal().TextOf(event));
    return texts;
  }
  int Told(std::string_view text) {
    const auto events = Events();
    return static_cast<int>(std::ranges::count(events, text));
  }
  realm::Client& Known() { return *server_->Realm().FindPlayer(Own().Name); }
  realm::Ledger::Pages CloseBooks() { return server_->Realm().Use<realm::Ledger>().Close(Known()); }
  void Rest(double seconds) {
    const double until = app_->Engine().Time().RealTime() + seconds;
    Soon([&] { return app_->Engine().Time().RealTime() >= until; }, seconds + 1);
  }
};

int Sum(const std::map<std::uint32_t, int>& counts) {
  return std::accumulate(counts.begin(), counts.end(), 0,
                         [](int sum, const auto& one) { return sum + one.second; });
}

TEST_F(NightRoad, ANightAgreesWithTheLedgerOfTheRealm) {
  PlayInField();
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Rest(5);
  CloseBooks();
  const std::uint64_t purse = Own().Gold;
  Dark().EnterPowerSave();
  const automation::WakeCounters before = automation::WakeCounters::Capture(Journal());
  Rest(120);
  app_->Pocket(120);
  Rest(60);
  Say("!die");
  ASSERT_TRUE(Soon([&] { return Told("Died in South Meadow") == 1; }));
  ASSERT_TRUE(Soon([&] { return Player() && !Player()->Dead; }));
  Hunt().StopAutoHunt();
  Rest(10);  // blows that are on their way arrive
  const realm::Ledger::Pages books = CloseBooks();
  Slide(1);
  ASSERT_FALSE(Dark().IsAsleep());
  const automation::WakeCounters night = automation::WakeCounters::Capture(Journal()).Since(before);
  const auto& found = books.Changes[realm::Ledger::Found];
  EXPECT_GT(night.Kills, 10);
  EXPECT_EQ(night.Kills, Sum(books.Killed)) << Journal().HuntStats.Kills;
  EXPECT_EQ(night.ItemsPicked, Sum(found.Things));
  EXPECT_EQ(night.GoldGained, static_cast<std::int64_t>(Own().Gold - purse));
  EXPECT_EQ(night.Deaths, 1);
  ASSERT_EQ(books.Levels, 0);
  const auto level = app_->Get<gamedata::GameDataContext>().Data().Levels->Experience(Own().Level);
  EXPECT_NEAR(night.ExpGained,
              100.0 * static_cast<double>(books.Experience) / static_cast<double>(level), 0.001);
  EXPECT_THAT(app_->Log(), Contains(HasSubstr("Power save wake summary: ")));
  Frames(3);
  ShowOnEveryScreen("power-save-summary");
}

TEST_F(NightRoad, AWhisperIsAnsweredInTheDark) {
  PlayInField();
  sample::Player wren;
  std::vector<std::string> heard;
  wren.Hear<net::ChatLineReceived>([&](const net::ChatLineReceived& line) {
    if (line.Kind == net::ChatKind::Whisper) heard.push_back(line.Text);
  });
  ASSERT_TRUE(wren.Enter(*server_, "ben", "Corvin"));
  const auto whisper = [&](const std::string& text) {
    wren.Session.Send(net::SendChat{net::ChatKind::Whisper, Own().Name, text, {}});
    wren.Session.Pump();
  };
  const auto pass = [&](const std::function<bool()>& come) {
    return Soon(
        [&] {
          wren.Session.Pump();
          return come();
        },
        30);
  };
  auto& messages = Journal().MessageLog;
  const int shakes = app_->Engine().PhoneScript().Requests().Vibrations;
  whisper("lit");
  ASSERT_TRUE(pass([&] { return Hud().Chat->Shows("lit"); }));
  EXPECT_EQ(messages.Entries.Count(), 0u) << "he reads it in the chat";
  Dark().EnterPowerSave();
  whisper("one");
  whisper("two");
  ASSERT_TRUE(pass([&] { return messages.UnreadCount == 2; }));
  EXPECT_EQ(app_->Engine().PhoneScript().Requests().Vibrations, shakes + 1) << "no storm of them";
  app_->Engine().PhoneScript().Pause(true);
  whisper("three");
  for (int step = 0; step < 50 && messages.UnreadCount < 3; ++step) {
    app_->Engine().StepPaused();
    app_->Pass(0.1);
  }
  EXPECT_EQ(messages.UnreadCount, 3) << "also while the phone is locked";
  app_->Engine().PhoneScript().Pause(false);
  EXPECT_EQ(Told("Private message from Corvin"), 4);

  TapAt(At(0.38f, 0.22f));
  Frames(2);
  EXPECT_EQ(Dark().Tabs.SelectedTab, Tabs::Messages);
  EXPECT_EQ(messages.UnreadCount, 0) << "he sees them";
  TapAt(At(0.3f, 0.28f));
  auto& reply = Dark().Tabs.Reply();
  ASSERT_EQ(reply.Target(), "Corvin");
  EXPECT_EQ(Rate(), 30);
  Type("good night");
  ShowOnEveryScreen("power-save-reply");
  Press(engine::Key::Return);
  ASSERT_TRUE(pass([&] { return heard == std::vector<std::string>{"good night"}; }));
  ASSERT_TRUE(pass([&] { return messages.Entries[0].Outgoing; }));
  EXPECT_EQ(reply.Draft(), "");

  // Nobody hears it, and it stays.
  wren.Session.Close();
  ASSERT_TRUE(pass([&] { return !server_->Realm().FindPlayer("Corvin"); }));
  Type("still there?");
  Press(engine::Key::Return);
  Rest(2);
  EXPECT_EQ(reply.Draft(), "still there?");
  EXPECT_TRUE(reply.IsOpen());
  Press(engine::Key::Escape);
  EXPECT_FALSE(reply.IsOpen());
  Rest(2);
  EXPECT_EQ(Rate(), 10);
}

TEST_F(NightRoad, WhatBefallsHimStandsInItOnce) {
  PlayInField();
  Rest(6);
  Dark().EnterPowerSave();
  Say("!person Isolde 33");
  Say("!as Isolde party " + Own().Name);
  Say("!person Ravenna 40");
  ASSERT_TRUE(Soon([&] { return server_->Realm().Characters.Find("Ravenna") != nullptr; }));
  Say("!as Isolde die");
  Rest(3);
  EXPECT_EQ(Told("Party invite from Isolde"), 1);
  Say("!give 61401 30000");
  ASSERT_TRUE(Soon([&] { return Journal().FreeBagSlots == 0; }));
  Rest(2);
  EXPECT_EQ(Told("Bag is full"), 1);
  Say("!go 6400 960");
  ASSERT_TRUE(Soon([&] { return Journal().LastSnapshot.InTown; }));
  Rest(2);
  EXPECT_THAT(Events(), Contains(HasSubstr("Back in town: ")));
  Say("!go 6421 840");
  ASSERT_TRUE(Soon([&] { return Told("Left town") == 1; }));

  server_.reset();
  ASSERT_TRUE(Soon([&] { return Told("Connection lost") == 1; }));
  Rest(20);
  StartServer();
  ASSERT_TRUE(Soon([&] { return Journal().EventLog.Entries[0].Seconds.has_value(); }));
  EXPECT_GT(*Journal().EventLog.Entries[0].Seconds, 15);
  EXPECT_EQ(Told("Went to sleep"), 1) << "the same one goes on";
  EXPECT_EQ(Told("Connection lost"), 1);
}

TEST_F(NightRoad, AnotherCharacterBeginsAnew) {
  PlayInField();
  Dark().EnterPowerSave();
  Say("!give 61401 1");
  ASSERT_TRUE(Soon([&] { return Journal().HuntStats.ItemsPicked == 1; }));
  app_->App().Features.OnOtherCharacter();
  EXPECT_EQ(Journal().EventLog.Entries.Count(), 0u);
  EXPECT_EQ(Journal().HuntStats.ItemsPicked, 0);
}

}  // namespace
}  // namespace tests
