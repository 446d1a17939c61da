/*
 * Drives the main menu with its button, the menu on a player, and the log and notice panels on a
 * simulated HUD screen. A test builds its panels as locals, hands them to slots of hud_ and draws
 * frames, so that the controls have places before On looks for them. Taps then go in at screen
 * points. What came of them is read from Done, which the callbacks fill, from open state such as
 * Open, Unfolded and DrawnAt, or from PointOn, which tells whether a control can be reached.
 */
#include <gmock/gmock.h>

#include "hud/layout/rects.h"
#include "hud/panels/menu/menu_buttons.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/menu/main_menu_window.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "hud/windows/storage/storage_window.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using testing::ElementsAre;

class MenusTest : public tests::HudScreen {
 protected:
  // Filled in the order of the calls, so ElementsAre shows both which action ran and that nothing
  // else did.
  std::vector<std::string> Done;
};

TEST_F(MenusTest, TheMenuOpensWhatIsThereAndClosesBesideIt) {
  MainMenuWindow menu(hud_);
  // The action keeps a mere view of the label. That works because the calls below pass string
  // literals, which outlive the menu.
  const auto entry = [this](std::string_view label, std::string_view icon) {
    return MenuEntry{.Label = label, .Key = "", .Icon = icon, .Action = [this, label] {
                       Done.emplace_back(label);
                     }};
  };
  menu.Entries = {entry("Guild", "interface/underbar/ub_new_icon_guild"),
                  entry("Quest", "interface/underbar/ub_new_icon_quest"),
                  entry("Item Chest", "interface/underbar/ub_new_icon_chest"),
                  entry("GM Tools", "interface/underbar/ub_new_icon_making")};
  // Entry 0 keeps its defaults, entry 1 is visible but disabled, entry 2 carries a badge and the
  // mark for news, and entry 3 is hidden.
  menu.Entries[1].Enabled = [] { return false; };
  menu.Entries[2].Badge = [] { return std::string("3"); };
  menu.Entries[2].IsNew = [] { return true; };
  menu.Entries[3].Shown = [] { return false; };
  // Looked up whenever the menu asks, so the place isn't fixed here, before the bar has been
  // drawn.
  menu.Anchor = [this] { return hud_.Layout.RectOf("burger"); };
  MenuButtons bar(hud_);
  bar.ToggleMenu = [&menu] { menu.Open = !menu.Open; };
  bar.HasNews = [&menu] { return menu.HasNews(); };
  hud_.Menu = menu;
  hud_.MenuButtons = bar;
  Frames(2);

  Tap(On("burger", "MenuButtons"));
  ASSERT_TRUE(menu.Open);
  Frames(2);
  Photograph("menu");
  EXPECT_TRUE(engine_.Interface().PointOn(hud_, GuiId("entry", 0).In("Menu")));
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("entry", 1).In("Menu")));
  EXPECT_FALSE(menu.Press("Quest")) << "it is grey";
  Tap({200, 300});
  EXPECT_FALSE(menu.Open);
  // Press works on a closed menu too. Done then holds "Guild" alone, which also proves that the
  // refused "Quest" ran nothing.
  EXPECT_TRUE(menu.Press("Guild"));
  EXPECT_THAT(Done, ElementsAre("Guild"));
}

TEST_F(MenusTest, APlayerIsAskedWhatSomebodyHasTakenOver) {
  PlayerMenuPanel menu(hud_);
  menu.Whisper = [this](std::uint32_t id) { Done.push_back("whisper " + std::to_string(id)); };
  hud_.PlayerMenu = menu;
  menu.Show(7, "Isolde", {1590, 730});  // at the edge: it stays on the screen
  Frames(3);
  Photograph("player-menu");
  // Whisper is the one callback that was set, so row 0 is the whisper and there is no row 1 to
  // point at.
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, GuiId("row", 1).In("PlayerMenu")));
  Tap(On({"row", 0}, "PlayerMenu"));
  EXPECT_THAT(Done, ElementsAre("whisper 7"));
  EXPECT_FALSE(menu.Open);
}

TEST_F(MenusTest, LinesOfTheSystemLogFadeAndComeBackWithATap) {
  // A fixed rate ties the fading to the number of frames: at 60, the 15 frames further down are a
  // quarter of a second.
  engine_.Time().SetCaptureRate(60);
  SystemLogPanel log(hud_);
  hud_.SystemLog = log;
  NoticesPanel notices(hud_);
  hud_.Notices = notices;
  for (int i = 0; i < 70; ++i) log.Add("Line " + std::to_string(i), SystemLogPanel::General);
  log.Add("You gained 1,460 experience.", SystemLogPanel::Gain);
  log.Add("You are frozen.", SystemLogPanel::State);
  notices.Add("[Notice] The server will restart in 10 minutes.", NoticesPanel::Notice);
  notices.Add("Special trader shops with Bargain goods has ended.", NoticesPanel::Warning);
  Frames(3);
  Photograph("messages");
  // 70 lines and two more make 72, of which the log keeps 60. The notices go to their own panel
  // and don't count.
  EXPECT_EQ(log.Lines().Count(), 60u);
  Tap(On("unfold", "SystemLog"));
  EXPECT_TRUE(log.Unfolded);
  Frames(2);
  Photograph("system-log");
  Tap(On("fold", "SystemLog"));
  EXPECT_FALSE(log.Unfolded);

  // Where a window lies over them, the newest one can still be read, and nothing once it is old.
  StorageWindow storage(hud_);
  hud_.Storage = storage;
  storage.Open = true;
  log.Add("The bag is full.", SystemLogPanel::Message);
  Frames(15);  // they fade below it first
  Photograph("message-in-front");
  EXPECT_GT(log.DrawnAt.width, 0);
  EXPECT_FALSE(storage.DrawnAt.Contains(log.DrawnAt.Center()));
  // The line's present place is now declared as taken, which forces it to move: it must still be
  // drawn, but elsewhere.
  const engine::Rect draughts = log.DrawnAt;
  log.KeptFree = [draughts] { return draughts; };
  Frames(2);
  EXPECT_GT(log.DrawnAt.width, 0);
  EXPECT_FALSE(Overlap(log.DrawnAt, draughts));
  Pass(10);
  // A width of 0 means that nothing was drawn.
  EXPECT_EQ(log.DrawnAt.width, 0);
}

}  // namespace
}  // namespace hud
