/*
 * Lets things happen to the own character by orders that the practice server reads from the chat,
 * and checks how the interface shows them, from experience and buffs to speech over heads. Begin
 * has to run before Enter, which goes through the login screen and returns once no start screen is
 * left. An order's effect comes over the network, so it is awaited with Until before more is
 * checked; a message that a test raises in the session itself has worked by the next line.
 */
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "combat/actions/action_playback.h"
#include "hud/game_hud.h"
#include "hud/overlay/overhead_chat_lines.h"
#include "hud/panels/buffs/buffs_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/chat.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"

namespace tests {
namespace {

// What befalls the own character, as the practice server tells it on order.
class OwnEventsTest : public LoginRoad {
 protected:
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
  net::OwnCharacterState& Own() { return app_->Session().OwnCharacter(); }
  void Say(const std::string& order) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", order, {}});
  }
  // A line counts if it is equal as a whole, wherever it stands in the log, so an older line with
  // the same words would satisfy it too.
  bool HasLine(std::string_view text) {
    const hud::LogPanel& log = Hud().SystemLog->Lines();
    for (std::size_t i = 0; i < log.Count(); ++i)
      if (log.At(i).Text == text) return true;
    return false;
  }
};

TEST_F(OwnEventsTest, ExperienceMovesTheBarAndRaisesTheLevel) {
  // Somebody has to be near, since the first entity in the registry is taken for the slain one
  // further down.
  crowd_ = 2;
  Begin();
  Enter("anna", "Aldis");
  Frames(2);
  const double before = Hud().ExpPercent;
  // The first number is experience and the second skill experience. The log writes thousands with
  // a comma, so 5000 is sought as 5,000.
  Say("/exp 5000 12");
  ASSERT_TRUE(app_->Until([&] { return Hud().ExpPercent > before; }));
  EXPECT_TRUE(HasLine("You gained 5,000 experience."));
  EXPECT_TRUE(HasLine("Gained 12 skill experience."));
  const int level = Own().Level;
  // Enough for one level and not for two, as the wait is for exactly one more. The health is
  // awaited on its own and must end at the highest value.
  Say("/exp 1300000");
  ASSERT_TRUE(app_->Until([&] { return Hud().Level == level + 1; }));
  ASSERT_TRUE(app_->Until([&] { return Hud().Hp == Own().MaxHp; }));
  Frames(3);
  ShowOnEveryScreen("events-level");
  // What a kill has brought shows over the slain.
  auto& registry = *app_->Get<app::SessionOwner>().Registry();
  const world::EntityRecord* slain = nullptr;
  ASSERT_TRUE(app_->Until([&] {
    slain = registry.Entities.First([](const auto&) { return true; });
    return slain != nullptr;
  }));
  // Raised in the session without asking the server, so the numbers can be read straight away.
  // SourceId ties the gain to the entity over which they are shown.
  net::ExpChanged gain;
  gain.SourceId = slain->UniqueId();
  gain.Experience = 1'200;
  gain.SkillExperience = 300;
  app_->Session().Raise(gain);
  std::vector<std::string> words;
  // Numbers over others may be up at the same time, so those of the slain are picked out. Their
  // order is compared too: experience comes before skill experience.
  for (const auto& text : registry.FindService<combat::ActionPlayback>()->Show.Numbers.All())
    if (text.UniqueId == gain.SourceId) words.push_back(text.Words);
  EXPECT_EQ(words, (std::vector<std::string>{"+1,200 EXP", "+300 Skill EXP"}));
  Say("/exp -900000");
  ASSERT_TRUE(app_->Until([&] { return HasLine("You lost 900,000 experience."); }));
}

TEST_F(OwnEventsTest, TheServersAnswersAreTimed) {
  Begin();
  Enter("anna", "Aldis");
  // Below zero nothing has been timed yet, so even a ping of 0 counts as an answer.
  EXPECT_TRUE(app_->Until([&] { return Hud().PingMs >= 0; }));
}

TEST_F(OwnEventsTest, AFullGaugeBringsBerserk) {
  Begin();
  Enter("anna", "Aldis");
  Say("/gauge 5");
  ASSERT_TRUE(app_->Until([&] { return Own().BerserkGauge == 5; }));
  EXPECT_FALSE(Hud().BerserkOn);
  // The full gauge alone doesn't start it, as the check before shows. It has to be asked for, and
  // the gauge must be spent by the time it is on.
  Hud().UseBerserk();
  EXPECT_TRUE(app_->Until([&] { return Hud().BerserkOn; }));
  EXPECT_EQ(Own().BerserkGauge, 0);
}

TEST_F(OwnEventsTest, BuffsSayWhatTheyAreAndCanBeEnded) {
  Begin();
  Enter("anna", "Aldis");
  constexpr std::uint32_t Skill = 134;
  // Looks at the foremost icon alone. Skill 130 is given before 134 and must not take a place, or
  // 134 wouldn't be in front. EndedAt is below 0 as long as the buff runs, so an icon that is
  // still listed after its end doesn't count.
  const auto shows = [&] {
    const auto& icons = Hud().Buffs->Buffs;
    return !icons.empty() && icons.front().SkillId == Skill && icons.front().EndedAt < 0;
  };
  Say("/buff 130 90");  // which only changes how he looks
  Say("/buff 134 90");
  ASSERT_TRUE(app_->Until(shows));
  Frames(3);
  const auto icon = app_->Engine().Interface().PointOn(Hud(), engine::GuiId("buff", 0).In("Buffs"));
  ASSERT_TRUE(icon);
  TapAt(*icon);
  ASSERT_TRUE(Hud().Tooltip->IsOpen());
  ASSERT_EQ(Hud().Tooltip->Buttons().size(), 1);
  ShowOnEveryScreen("events-buff");
  Hud().Tooltip->Buttons()[0].Act();
  EXPECT_TRUE(app_->Until([&] { return !shows(); }));
}

TEST_F(OwnEventsTest, WhatIsSaidShowsOverHeads) {
  crowd_ = 30;
  Begin();
  Enter("anna", "Aldis");
  const auto& lines = *Hud().Owner().Find<hud::OverheadChatLines>();
  Hud().Chat->Unfolded = true;
  // The unfolded chat counts as the top window, so this must fold it and do no more, above all not
  // bring up the System window.
  Hud().CloseTopWindow();
  EXPECT_FALSE(Hud().Chat->Unfolded);
  EXPECT_FALSE(Hud().Windows.IsWindowOpen("System"));
  Say("Good evening, everybody!");
  ASSERT_TRUE(app_->Until([&] { return lines.Shown() == 1; }));
  Say("/talk Fair at the bridge tonight! Bring wool, and something to sit on.");
  // One speaker has one line over his head in the check before; here more than two must be up at
  // once, for which the crowd of thirty is needed.
  ASSERT_TRUE(app_->Until([&] { return lines.Shown() > 2; }));
  Frames(3);
  ShowOnEveryScreen("events-speech");
}

}  // namespace
}  // namespace tests
