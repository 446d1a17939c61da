/*
 * Checks the alerts that a player switches on in the game's own options, apart from those of the
 * hunt. Choose sets the switches and empties the log, an event is then caused by command, and
 * Times counts the log lines that it leaves. Choose therefore has to come before the event, or its
 * lines would be lost. In the pocket the phone's notices are counted instead.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "automation/powersave/power_save_screen.h"
#include "company_road.h"
#include "engine/log/app_log.h"
#include "engine/preferences/preferences.h"
#include "hud/windows/options/options_window.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"

// The game calls its player for what he has chosen in its options.
namespace tests {
namespace {

using options::OptionValues;

class GameAlertsRoad : public CompanyRoad {
 protected:
  void SetUp() override {
    CompanyRoad::SetUp();
    PlayInField();
    // Sounds become lines in the log, so Times can count the alarm like any message.
    app_->Get<render::SoundPlayer>().LogsSounds = true;
  }
  void Choose(std::initializer_list<bool OptionValues::*> wanted) {
    auto& store = app_->Get<options::OptionsStore>();
    options::GameOptions now = store.Current();
    // Goes through five switches by member pointer. Those named in wanted are turned on and the
    // others off, whatever they were before; all other options keep their values.
    for (bool OptionValues::*option :
         {&OptionValues::AlertUniqueInRange, &OptionValues::AlertUniqueSpawned,
          &OptionValues::AlertUnderAttack, &OptionValues::AlertUnderAttackJob,
          &OptionValues::KeepUniqueSelected})
      now.*option = std::ranges::find(wanted, option) != wanted.end();
    store.SetCurrentOptions(now, false);
    engine::ShownLog().LogLines.clear();
  }
  // Counts lines and not occurrences, so a text that stands twice in one line counts once.
  static int Times(std::string_view text) {
    return static_cast<int>(std::ranges::count_if(
        engine::ShownLog().LogLines,
        [text](const std::string& line) { return line.find(text) != std::string::npos; }));
  }
  const std::vector<engine::Notice>& Notices() {
    return app_->Engine().PhoneScript().Requests().Notices;
  }
};

TEST_F(GameAlertsRoad, TellsOfTheUniquesThatHeHasChosen) {
  Choose({&OptionValues::AlertUniqueSpawned});
  Hud().OpenWindowByName("Options");
  Hud().Options->Sample("game");
  PressControl(engine::GuiId("uniques").In("Options"));
  const auto known = Hud().Options->GamePage.Uniques();
  const auto queen =
      std::ranges::find(known, "The Striped Queen", &hud::GameSettingsPage::Unique::Name);
  ASSERT_NE(queen, known.end());
  EXPECT_FALSE(queen->Ticked);
  Photograph("select-uniques");
  hud::GameSettingsPage::Unique chosen = *queen;
  chosen.Ticked = true;
  Hud().Options->GamePage.SelectUnique(chosen);
  // The choice is stored under the character's name as the id of the monster, the same 1982 that
  // is placed below.
  EXPECT_EQ(app_->Engine().Stored().Text("tornvale.uniquealerts.Corvin"), "1982");
  Hud().Options->Close();

  Say("!monster 1954 900 0");
  Pass(1);
  // The switch for uniques is on, but this one was not ticked, so nothing may be said of it.
  EXPECT_EQ(Times("Game Settings: alert"), 0);
  Say("!monster 1982 900 0");
  Pass(1);
  EXPECT_EQ(Times("A unique monster has appeared: The Striped Queen"), 1);

  // Elsewhere his phone says it.
  const std::size_t before = Notices().size();
  // Placed just before the phone goes into the pocket, so that the alert falls into that time and
  // comes as a notice.
  Say("!monster 1982 -900 0");
  app_->Pocket(2);
  ASSERT_EQ(Notices().size(), before + 1);
  EXPECT_EQ(Notices().back().Body, "A unique monster has appeared: The Striped Queen");
}

TEST_F(GameAlertsRoad, TellsOfOneInViewOnceAndFacesIt) {
  Say("!monster 1982 80 0");
  Pass(1);
  // She already stands in view when the switches go on. That must give no alert, yet she has to be
  // selected, which shows that the two switches work apart from each other.
  Choose({&OptionValues::AlertUniqueInRange, &OptionValues::KeepUniqueSelected});
  Pass(2);
  EXPECT_EQ(Times("Game Settings: alert"), 0) << "he has seen it already";
  const world::EntityRecord* queen = Registry().Entities.First(
      [](const world::EntityRecord& one) { return one.Spawn.RefId == 1982; });
  ASSERT_TRUE(queen);
  EXPECT_EQ(Registry().Selected, queen->UniqueId());
  Say("!monster 1954 90 10");
  Pass(1);
  // This one comes into view with the switch already on, and so it is told, once.
  EXPECT_EQ(Times("A unique monster is near: The Sleepless Stone"), 1);
}

TEST_F(GameAlertsRoad, AnAttackIsOneAlertAlsoFromADarkScreen) {
  Say("!person Brand 3");
  Choose({&OptionValues::AlertUnderAttack});
  app_->Get<automation::PowerSaveScreen>().EnterPowerSave();
  Say("!as Brand fight Corvin");
  // Brand fights on all this time, and still there may be one message and one sound.
  Pass(9);
  EXPECT_EQ(Times("A player attacks you: Brand"), 1);
  EXPECT_EQ(Times("alarm_sound"), 1);
}

}  // namespace
}  // namespace tests
