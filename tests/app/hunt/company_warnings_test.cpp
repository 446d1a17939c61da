/*
 * Brings about each of six events and checks how the hunter is warned of it with the game in
 * front, on the dark power save screen and in the pocket. Want gives all six the same deed: 0 does
 * nothing, 1 writes a message and sounds an alarm unless he is in the pocket, 2 adds a notice and
 * a vibration of the phone, and 3 also stops the hunt. Befall causes an event, the subscription
 * made in SetUp counts its warnings in told_, and Undo clears it away before the next. Want has to
 * come before the events, since it also empties the counts.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/company/hunt_alerts.h"
#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "company_road.h"
#include "engine/log/app_log.h"
#include "net/records/bag_rules.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "render/sound/sound_player.h"

// He is warned wherever he is, once of each thing, and only of what he wants to know.
namespace tests {
namespace {

using testing::HasSubstr;
using Kind = automation::HuntAlerts::Kind;

enum Place { Front, Dark, Pocket };

class WarningsRoad : public CompanyRoad {
 protected:
  void SetUp() override {
    CompanyRoad::SetUp();
    PlayInField();
    // Makes each sound leave a line in the log, which is where Alarms looks for them.
    app_->Get<render::SoundPlayer>().LogsSounds = true;
    Say("!person Brand 3");
    heard_ = app_->Get<automation::HuntAlerts>().Warned.Subscribe(
        [this](const automation::HuntWarning& warning) { ++told_[warning.What]; });
  }
  // As if nothing had been before.
  void Want(int deed) {
    // Switching everything off for a moment makes the alerts start afresh with the new deed. The
    // counts are cleared after the second pause, so a warning given while they come on again is
    // not taken for one of the test's own.
    SetExtras([](auto& extras) { extras.Alerts.On = false; });
    Pass(0.6);
    SetExtras([deed](auto& extras) {
      extras.Alerts = {.On = true, .Actions = std::vector<int>(6, deed)};
    });
    Pass(0.6);
    told_.clear();
    Journal().LastWarning.reset();
  }
  const engine::PhoneRequests& Phone() { return app_->Engine().PhoneScript().Requests(); }
  automation::PowerSaveScreen& Screen() { return app_->Get<automation::PowerSaveScreen>(); }
  automation::SleepJournal& Journal() { return app_->Get<automation::SleepJournal>(); }

  void Befall(Kind kind) {
    switch (kind) {
      case Kind::Unique:
        return Say("!monster 1982 900 0");
      case Kind::GameMaster:
        return Say("!person [GM]Orla 90");
      case Kind::Attack:
        return Say("!as Brand fight Corvin");
      case Kind::Whisper:
        return Say("!as Brand whisper Corvin Hello there");
      case Kind::FullBag:
        // The free slots are counted once, before the first sword is asked for. With 12 free, 12
        // swords are given, whatever has already arrived in the bag meanwhile.
        for (int i = net::CountFreeBagSlots(Own()); i > 0; --i) Say("!give 3632");
        return;
      case Kind::LowHealth:
        // Takes 95 of 100 parts of his full health: with 200 at most and all of it left, he loses
        // 190 and keeps 10.
        return Say(fmt::format("!hurt {}", Own().MaxHp * 95 / 100));
    }
  }
  void Undo(Kind kind) {
    if (kind == Kind::GameMaster) Say("!as [GM]Orla vanish");
    if (kind == Kind::Attack) {  // or he would fight on
      Say("!as Brand vanish");
      // A new Brand has to stand there, because the whisper that follows the attack in the table
      // comes from him too.
      Say("!person Brand 3");
    }
    // All swords go in one command. Those in slots 15 and 17, for instance, give "!sell 15 17".
    // Slots before the bag's first are passed over, so what he wears is not sold.
    std::string swords = "!sell";
    for (const net::InventoryItem& item : Own().Inventory)
      if (item.Slot >= net::FirstBagSlot && item.RefId == 3632)
        swords += fmt::format(" {}", item.Slot);
    if (kind == Kind::FullBag) Say(swords);
    Say("!rise");
  }
  static int Alarms() {
    return static_cast<int>(std::ranges::count_if(
        engine::ShownLog().LogLines,
        [](const std::string& line) { return line.find("alarm_sound") != std::string::npos; }));
  }
  // All of the journal but what he has found, the newest first.
  std::vector<std::string> Night() {
    std::vector<std::string> texts;
    // What he picks up depends on how the hunt happens to go, so it would upset the exact count of
    // lines.
    for (const automation::SleepEvent& event : Journal().EventLog.Entries)
      if (event.Kind != automation::SleepEventKind::Pick) texts.push_back(Journal().TextOf(event));
    return texts;
  }

  std::map<Kind, int> told_;

 private:
  // Declared after told_ and so destroyed before it, as its callback writes to that map.
  engine::Subscription heard_;
};

TEST_F(WarningsRoad, EachDoesWhatItShallWhereverHeIs) {
  const struct {
    Kind What;
    const char *Text, *Night;  // null: in the same words
  } news[] = {
      {Kind::Unique, "A unique monster has appeared: The Striped Queen", "The Striped Queen"},
      {Kind::GameMaster, "A game master is near: [GM]Orla", "GM [GM]Orla is near"},
      {Kind::Attack, "Brand attacks you", nullptr},
      {Kind::Whisper, "Brand whispers to you", "Private message from Brand"},
      {Kind::FullBag, "Your bag is full", "Bag is full"},
      {Kind::LowHealth, "Your HP is low", nullptr},
  };
  const std::pair<Place, int> rounds[] = {{Front, 1}, {Dark, 0}, {Dark, 2}, {Pocket, 3}};
  for (const auto& [place, deed] : rounds) {
    Want(deed);
    for (const auto& [kind, text, night] : news) {
      SCOPED_TRACE(fmt::format("{} {} {}", static_cast<int>(place), deed, text));
      // Deed 3 stops the hunt at every event, so it has to be started again for the next one.
      if (!Hunt().IsHunting()) ASSERT_TRUE(Hunt().StartAutoHunt());
      if (place == Dark) Screen().EnterPowerSave();
      // The phone's requests pile up over the whole test, so only the growth since this point
      // counts.
      const int vibrations = Phone().Vibrations;
      const std::size_t notices = Phone().Notices.size();
      Journal().EventLog.Clear();
      engine::ShownLog().LogLines.clear();
      Befall(kind);
      if (place == Pocket)
        app_->Pocket(kind == Kind::Attack ? 5 : 2);
      else if (deed > 0)
        EXPECT_TRUE(Soon([&] { return told_[kind] > 0; }, 10));
      // Leaves time for a second warning, which the exact counts below would then catch.
      Pass(1);

      // The right side is 0 or 1, so this asks for exactly one warning or none at all.
      EXPECT_EQ(told_[kind], deed > 0);
      if (deed > 0) EXPECT_THAT(Told(), HasSubstr(text));
      EXPECT_EQ(Alarms(), deed > 0 && place != Pocket);
      // An ASSERT, because the checks below read the last notice and need one to be there.
      ASSERT_EQ(Phone().Notices.size() - notices, deed > 1);
      if (deed > 1) {
        EXPECT_EQ(Phone().Vibrations - vibrations, 1);
        EXPECT_THAT(Phone().Notices.back().Body, HasSubstr(text));
      }
      EXPECT_EQ(Hunt().IsHunting(), deed < 3);
      std::vector<std::string> told;
      if (deed == 3) told.push_back(fmt::format("[Macro Bot] Hunt stopped: {}", text));
      // Four events have words of their own for the night and stand in the journal even at deed 0.
      // The other two are written there only for deeds 1 and 2. At deed 3 a whisper therefore
      // leaves two lines, its own and that of the stopped hunt, while an attack leaves just the
      // latter.
      if (night || (deed > 0 && deed < 3)) told.emplace_back(night ? night : text);
      const std::vector<std::string> lines = Night();
      EXPECT_EQ(lines.size(), told.size()) << testing::PrintToString(lines);
      for (const std::string& line : told) EXPECT_THAT(lines, testing::Contains(HasSubstr(line)));
      EXPECT_EQ(Journal().JustWarned(), deed > 0);
      if (place == Dark) Screen().LeavePowerSave();
      Undo(kind);
    }
  }
}

TEST_F(WarningsRoad, AStormIsOneWarning) {
  Want(1);
  realm::Client* player = server_->Realm().FindPlayer("Corvin");
  for (int i = 0; i < 8; ++i) {
    Say("!as Brand whisper Corvin Hello there");
    // His health swings about the limit: even rounds bring it down to 15 of 100 parts, odd ones
    // give 10 back. With 200 at most, it goes to 30, up to 50 and down to 30 again. These four
    // drops may warn him only once.
    if (i % 2 == 0)
      Say(fmt::format("!hurt {}", Own().Hp - Own().MaxHp * 15 / 100));
    else
      server_->Realm().Use<realm::Health>().Heal(*player->Body, Own().MaxHp / 10, 0);
    Pass(3);
  }
  EXPECT_EQ(told_[Kind::Whisper], 1);
  EXPECT_EQ(told_[Kind::LowHealth], 1);

  // He has a look around, goes away, and comes again; a gate changes nothing.
  Befall(Kind::FullBag);
  Say("!person Orla 90");
  Say("!as Orla master");
  // In each round Orla goes out of his sight and returns, and he is moved as well, all with the
  // bag still full. Neither may count as something new.
  for (int i = 0; i < 2; ++i) {
    Pass(10);
    Say("!as Orla travel 6600 1052");
    Pass(10);
    Say("!go 6421 840");
    Say("!as Orla travel 6421 841");
  }
  EXPECT_EQ(told_[Kind::GameMaster], 1);
  EXPECT_EQ(told_[Kind::FullBag], 1);
}

TEST_F(WarningsRoad, WhatStillHoldsIsToldOnceThePauseIsOver) {
  Want(3);
  ASSERT_TRUE(Hunt().StartAutoHunt());
  // Without potions he can't drink himself back up, so his health stays low until "!rise".
  Set([](auto& settings) { settings.Potion.On = false; });
  Befall(Kind::LowHealth);
  ASSERT_TRUE(Soon([&] { return !Hunt().IsHunting(); }, 5));
  Say("!rise");
  Pass(2);
  ASSERT_TRUE(Hunt().StartAutoHunt());
  Befall(Kind::LowHealth);
  // The second fall comes soon after the first, within the pause between two warnings of a kind.
  // It must not be lost: his health is still low when the pause ends, and the wait of 35 has to
  // outlast that.
  EXPECT_TRUE(Soon([&] { return !Hunt().IsHunting(); }, 35));
  EXPECT_EQ(told_[Kind::LowHealth], 2);
}

}  // namespace
}  // namespace tests
