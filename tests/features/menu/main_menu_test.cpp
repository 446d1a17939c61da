/*
 * Checks which entries the main menu shows, the badges they carry and what pressing them does to
 * other windows. Records raised on the session reach PlayerNews, from which the menu takes its
 * badges and its news mark. Links take another way, from the HUD's hooks through GuardFeatures to
 * the scripted phone. Windows are found by name among those bound to the HUD, so the tests bind
 * empty ones where an entry needs a target.
 */
#include "features/menu/main_menu.h"

#include <array>

#include "engine/phone/scripted_phone.h"
#include "features/menu/guard_features.h"
#include "features/menu/player_news.h"
#include "hud/panels/menu/menu_buttons.h"
#include "hud/panels/menu/status_line.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/menu/main_menu_window.h"
#include "net/records/mall.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "support/hud_screen.h"

namespace features {
namespace {

// An empty window that stands in for a real one under the given name. The default name is the one
// the menu looks for before it reports news.
struct Feed final : hud::FramedWindow {
  explicit Feed(hud::HudKit& kit, std::string_view name = "ChangeLog") : FramedWindow(name, kit) {}
  void DrawBody(engine::Gui&, engine::Vec2) override {}
  void Sample(std::string_view) override {}
};

class MainMenuTest : public tests::HudScreen {
 protected:
  MainMenuTest() {
    news_.OnSession(session_);
    hud_.HasSideLink = [this](auto name) { return !guard_.GuardFeatureLink(name).empty(); };
    hud_.OpenSideLink = [this](auto name) { guard_.OpenSideLink(name); };
    // The link hooks are set before the menu meets the HUD and the first frames are drawn, so its
    // entries can already ask for them.
    menu_.OnHud(hud_);
    Frames(2);
  }
  const hud::MenuEntry& Entry(std::string_view label) { return *hud_.Menu->Find(label); }

  options::OptionsStore options_{engine_.Stored(), engine_.Pacing(), engine_.Phone()};
  GuardFeatures guard_{
      {.GameFolder = [] { return tests::SampleGame(); },
       .OpenLink = [this](const auto& link) { return engine_.Phone().OpenLink(link); },
       .LinkFailed = [](const auto&) {}}};
  PlayerNews news_{data_};
  net::GameSession session_;
  // Declared last, since it is handed the options, the guard features and the news, which must be
  // there before it and outlive it.
  MainMenu menu_{hud_, engine_, options_, guard_, news_};
};

TEST_F(MainMenuTest, TitlesAreHiddenWhereTheServerHasNone) {
  EXPECT_TRUE(Entry("Title Manager").Shown()) << "without a server";
  // With somebody to take requests the session counts as having a server, and the titles stay
  // hidden until that server sends a list, even an empty one.
  session_.CaptureRequests = [](const auto&) {};
  EXPECT_FALSE(Entry("Title Manager").Shown());
  session_.Raise(net::OwnedTitles{});
  EXPECT_TRUE(Entry("Title Manager").Shown());
}

TEST_F(MainMenuTest, WhatItOpensLiesOnNothingThatWasOpen) {
  Feed potions(hud_, "AutoPotion"), action(hud_, "Action"), pet(hud_, "Pet"),
      deal(hud_, "Exchange");
  const std::array all{&potions, &action, &pet, &deal};
  for (Feed* window : all) hud_.Windows.Bind(*window);
  // Action opens beside the pet window and leaves it open. Auto Potion then closes both, while the
  // exchange stays, because closing it would affect the other player.
  pet.Open = deal.Open = true;
  EXPECT_TRUE(hud_.Menu->Press("Action"));
  EXPECT_TRUE(action.Open && pet.Open) << "side by side";
  EXPECT_TRUE(hud_.Menu->Press("Auto Potion"));
  EXPECT_TRUE(potions.Open && !action.Open && !pet.Open);
  EXPECT_TRUE(deal.Open) << "somebody else is at it";
  // The windows are locals and must leave the HUD's list before they are destroyed.
  for (Feed* window : all) hud_.Windows.Unbind(*window);
}

TEST_F(MainMenuTest, SaysWhatWaitsBehindItsEntries) {
  EXPECT_FALSE(Entry("SP Daily Quests").Shown());
  EXPECT_EQ(Entry("Achievements").Badge(), "") << "none are known";
  net::SpDailyStatus daily;
  daily.State = net::SpDailyStatus::Step::Counting;
  daily.Gained = 14;
  daily.Cap = 60;
  session_.Raise(daily);
  net::ProgressList progress;
  progress.Achievements.resize(10);
  // Three of the ten are done, which gives the badge "3 / 10".
  for (int i : {0, 4, 9}) progress.Achievements[static_cast<std::size_t>(i)].Done = true;
  session_.Raise(progress);
  net::ItemChestAnswer chest;
  chest.Entries.resize(2);
  session_.Raise(chest);
  session_.Raise(net::MallBalances{1'250, 80, 12});
  EXPECT_FALSE(hud_.Menu->HasNews());
  session_.Raise(net::FeedSettings{net::FeedSettings::On, 1'000, 1'000, ""});
  session_.Raise(net::FeedEntries{{{1, 1'100}}});
  EXPECT_FALSE(hud_.Menu->HasNews()) << "nobody could read them";
  Feed feed(hud_);
  // The entries have already arrived; binding the window that can show them is enough to turn the
  // news mark on.
  hud_.Windows.Bind(feed);
  EXPECT_TRUE(hud_.Menu->HasNews());
  EXPECT_EQ(Entry("SP Daily Quests").Badge(), "14/60");
  EXPECT_EQ(Entry("Achievements").Badge(), "3 / 10");
  EXPECT_EQ(Entry("Item Chest").Badge(), "2");

  hud_.Menu->Open = true;
  Settle();
  Photograph("menu-main");
  const engine::Rect menu = hud_.Menu->DrawnAt;
  // The menu is laid out 420 units wide, so this is the size of one unit on the screen.
  const float unit = menu.width / 420;  // the second tab, right below the title
  // The drawn rectangle counts y downwards from the top, while taps count upwards from the bottom
  // of a screen 738 high. For a menu 840 wide at y 100 a unit is 2, so the tap lies 310 right of
  // its left edge, at 738 - 100 - 104 = 534.
  Tap({menu.x + 155 * unit, 738 - menu.y - 52 * unit});
  Settle();
  Photograph("menu-extras");
  EXPECT_EQ(hud_.Menu->Page, 1);
  hud_.Menu->Open = false;
  // The look is changed while the menu is closed, and the next opening shows the classic one.
  hud_.Menu->Classic = true;
  Frames(2);
  hud_.Menu->Open = true;
  Settle();
  Photograph("menu-classic");

  EXPECT_FALSE(Entry("Facebook").Shown());
  // The address comes from the sample game's folder, as this guard is never attached to a session,
  // and the scripted phone records what it was asked to open.
  EXPECT_TRUE(hud_.Menu->Press("Discord"));
  EXPECT_EQ(engine_.PhoneScript().Requests().LastLink, "https://tornvale.example/chat");
  hud_.Windows.Unbind(feed);
}

}  // namespace
}  // namespace features
