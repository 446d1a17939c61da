/*
 * Sends characters through a gate and back out to the login, and checks what stays with them and
 * what is dropped. The gate is a chat order to the server, after which the helper waits until the
 * player stands at the new place. Being there doesn't mean that the loading screen is gone, so
 * tests that press keys first wait for the screen None. The later tests cover a logout under way,
 * three promises repeated in several places, and a place that fails to open.
 */
#include <algorithm>
#include <fmt/format.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "engine/graphics/display.h"
#include "engine/input/keys.h"
#include "features/items/item_use.h"
#include "features/menu/logout.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/game_textures.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/ask/battery_ask_box.h"
#include "hud/windows/chat/chat_window.h"
#include "hud/windows/map/world_map_window.h"
#include "login/world_loading.h"
#include "net/guard/map_pings.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "support/login_road.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"
#include "world/player/player_controller.h"

namespace tests {
namespace {

// What a player has begun when he walks through a gate.
class GateTest : public LoginRoad {
 protected:
  static constexpr std::uint32_t Skill = 77;

  // An ASSERT in a helper ends just the helper. The test goes on after a failed entry, and its
  // later checks may fail as a result.
  void Enter(const std::string& user, const std::string& character) {
    ASSERT_TRUE(app_->EnterWorld(server_->Port(), user, character));
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  }
  void GoThroughGate() {
    const engine::Vec2 there(6400, 960);
    app_->Session().Send(
        net::SendChat{net::ChatKind::All, "", fmt::format("/go {} {}", there.x, there.y), {}});
    ASSERT_TRUE(app_->Until([&] {
      // Viewer and player are fetched on each pass and checked for null, as either may be missing
      // on the way.
      const render::WorldViewer* view = app_->Get<app::WorldOwner>().Viewer();
      const world::PlayerController* player = app_->Get<app::WorldEntry>().Player();
      return view && player &&
             glm::distance(view->World()->GameCoordinates(player->Position), there) < 1;
    }));
    Frames(3);
  }
  hud::GameHud& Hud() { return *app_->Get<app::WorldHud>().Hud(); }
};

TEST_F(GateTest, WhatWasBegunGoesOnBehindItAndNoOtherCharacterFindsIt) {
  Begin({"-plainlogin"});
  app_->Engine().Screen().Resize(320, 180);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  app_->Engine().PhoneScript().Answers.Identity.OnPhone = true;
  Enter("anna", "Aldis");
  Frames(3);
  ASSERT_TRUE(app_->Until([&] { return Hud().BatteryAsk->Open; }));
  // Counts the answers to both questions of this test. Just the first may be answered, so it must
  // end at 1.
  int answers = 0;
  Hud().Questions.AskYesNo("Shall it be?", "", [&answers] { ++answers; });
  Hud().Chat->SetInput("Wait for me at the");
  Hud().Quick->SetPage(2);
  Hud().Quick->StartSkillWait(Skill, 600);
  Hud().SystemLog->Add("A pair of boots", hud::SystemLogPanel::Gain);
  Hud().SystemLog->Page = 1;
  // Taken as a lower bound, because the way through the gate may add lines of its own.
  const std::size_t lines = Hud().SystemLog->Lines().Count();
  Frames(3);

  GoThroughGate();
  EXPECT_EQ(Hud().Chat->Input(), "Wait for me at the");
  EXPECT_EQ(Hud().Quick->Page(), 2);
  EXPECT_GT(Hud().Quick->WaitOfSkill(Skill).Left, 0);
  // Less than 600 shows that the wait ran on instead of starting afresh; more than 0 shows that it
  // wasn't dropped.
  EXPECT_LT(Hud().Quick->WaitOfSkill(Skill).Left, 600);
  EXPECT_EQ(Hud().SystemLog->Page, 1);
  EXPECT_GE(Hud().SystemLog->Lines().Count(), lines);
  ASSERT_TRUE(Hud().Questions.BoxShown());
  EXPECT_EQ(Hud().Questions.BoxText(), "Shall it be?");
  // Pressed while the loading screen is still up. The key must not reach the question, which is
  // answered further down once the screen is gone.
  Press(engine::Key::Return);
  EXPECT_EQ(answers, 0) << "the way there still covers the question";
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  Press(engine::Key::Escape);  // he puts his line aside for it
  Press(engine::Key::Return);
  EXPECT_EQ(answers, 1);
  ASSERT_TRUE(Hud().BatteryAsk->Open);
  Hud().Chat->Close();  // it lies over the answers
  Frames(3);
  const auto yes = app_->Engine().Interface().PointOn(Hud(), engine::GuiId("yes").In("BatteryAsk"));
  ASSERT_TRUE(yes);
  TapAt(*yes);
  EXPECT_EQ(app_->Engine().Stored().Number("tornvale_bg_battery_asked"), 1);
  EXPECT_EQ(app_->Engine().PhoneScript().Requests().BatteryExemption, 1);

  // Leaves something behind for the next character to stumble over: an open question, a ping and
  // hidden allies, besides the page, the skill wait and the log line from before.
  Hud().Questions.AskYesNo("And this?", "", [&answers] { ++answers; });
  // Ten minutes in milliseconds, so the ping can't have run out by itself before it is looked for
  // again.
  app_->Session().Raise(net::PartyPinged{{.Sender = "Corvin", .Milliseconds = 600'000}});
  EXPECT_EQ(Hud().WorldMap->Pings().size(), 1u);
  world::EntityManager& registry = *app_->Get<app::SessionOwner>().Registry();
  Hud().PcKey({hud::KeyAction::HideAllies});
  Flow().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  Enter("cleo", "Tamsin");
  Frames(3);
  EXPECT_FALSE(Hud().Questions.BoxShown());
  EXPECT_FALSE(Hud().BatteryAsk->Open);
  EXPECT_EQ(Hud().Chat->Input(), "");
  EXPECT_EQ(Hud().Quick->Page(), 0);
  EXPECT_EQ(Hud().Quick->WaitOfSkill(Skill).Left, 0);
  EXPECT_EQ(Hud().SystemLog->Page, 0);
  EXPECT_TRUE(Hud().WorldMap->Pings().empty());
  EXPECT_FALSE(registry.FindService<world::EntityVisibility>()->HideAllies);
  const hud::LogPanel& log = Hud().SystemLog->Lines();
  // The new character may have lines of his own, so the log needn't be empty; just the old line
  // must be gone.
  for (std::size_t i = 0; i < log.Count(); ++i) EXPECT_NE(log.At(i).Text, "A pair of boots");
  // The second question went away without its answer being called.
  EXPECT_EQ(answers, 1);
}

TEST_F(GateTest, WhoeverGoesElsewhereStaysInTheGame) {
  sample::Scenario scenario;
  scenario.LogoutSeconds = 5;
  Begin({"-plainlogin"}, SampleGame().string(), scenario);
  app_->Engine().Screen().Resize(160, 90);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  Enter("anna", "Aldis");
  Flow().Password = "anna";
  // Logout is a feature of the app and is used on both sides of the gate through this one
  // reference.
  auto& logout = app_->Get<features::Logout>();
  logout.RequestLogout(net::LogoutMode::Restart);
  ASSERT_TRUE(app_->Until([&] { return logout.IsLeaving(); }));
  GoThroughGate();
  EXPECT_FALSE(logout.IsLeaving());
  const hud::LogPanel& log = Hud().SystemLog->Lines();
  bool told = false;
  // The whole log is searched, since other lines may have followed the message.
  for (std::size_t i = 0; i < log.Count(); ++i)
    told |= log.At(i).Text.find("Logout cancelled") != std::string::npos;
  EXPECT_TRUE(told);
  // Three seconds more than the countdown of five. If it still ran on the server, he would be out
  // of the world by then.
  const double later = app_->Engine().Time().RealTime() + 8;
  ASSERT_TRUE(app_->Until([&] { return app_->Engine().Time().RealTime() > later; }));
  EXPECT_TRUE(app_->Session().IsInWorld());
}

// As with a window, where pictures are decoded and land is read beside the frames.
TEST_F(GateTest, TheWayToAnotherPlaceEndsWhileEverythingIsReadAside) {
  Begin();
  app_->Engine().Screen().Resize(160, 90);
  app_->Get<gamedata::GameDataContext>().Textures().DecodeAside(true);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  Enter("anna", "Aldis");
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  // Counts the log lines that tell of the login scene. The count is taken once he is in the world,
  // so those from the login itself are in it already, and three ways through the gate must add
  // none.
  const auto stages = [this] {
    return std::ranges::count_if(app_->Log(), [](const std::string& line) {
      return line.find("Login scene:") != line.npos;
    });
  };
  const auto before = stages();
  for (int way = 0; way < 3; ++way) {
    GoThroughGate();
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  }
  EXPECT_EQ(stages(), before) << "nobody would see it";
}

// Three things that a player relies on, wherever he is.
class PromisesTest : public GateTest {
 protected:
  void Say(const std::string& text) {
    app_->Session().Send(net::SendChat{net::ChatKind::All, "", text, {}});
  }
  // Waits until the newest line holds the text. Older lines don't count, so a test can shut out an
  // earlier message by adding a line after it.
  bool Logged(std::string_view text) {
    return app_->Until([&] {
      const hud::LogPanel& log = Hud().SystemLog->Lines();
      return log.Count() > 0 && log.At(log.Count() - 1).Text.find(text) != std::string::npos;
    });
  }

  void ExpectWhatHasNoUseToStay() {
    // A stone for alchemy, a hammer.
    for (const std::uint32_t kind : {61463, 61603}) {
      // Gives the count of the first matching item in the bag, or 0 if there is none. The bag is
      // read at each call, so it can be used to wait for a gift.
      const auto count = [&] {
        const auto& bag = Hud().OwnCharacter()->Inventory;
        const auto found = std::ranges::find(bag, kind, &net::InventoryItem::RefId);
        return found == bag.end() ? 0 : static_cast<int>(found->Count);
      };
      // May be above 0, since the same character comes here again behind the gate with what he was
      // given before.
      const int before = count();
      Say(fmt::format("!give {} 1", kind));
      ASSERT_TRUE(app_->Until([&] { return count() > 0; }));
      // An empty line covers a refusal left from the item before, so that Logged has to wait for a
      // new one.
      Hud().SystemLog->Add("", hud::SystemLogPanel::Gain);
      const auto& bag = Hud().OwnCharacter()->Inventory;
      app_->Get<features::ItemUse>().UseItem(
          *std::ranges::find(bag, kind, &net::InventoryItem::RefId));
      EXPECT_TRUE(Logged("not possible")) << kind;
      // Nothing may be used up: with 0 before, at least the gift must be left; with 2 before, at
      // least 2.
      EXPECT_GE(count(), std::max(before, 1)) << kind;
    }
  }
  // Hides the HUD with F12, which lies eleven keys past F1, and checks that a window key does
  // nothing then. A question must bring the HUD back by itself, or the player couldn't see what
  // Return answers.
  void ExpectWhatIsHiddenToBeDeaf() {
    Press(engine::Key::F1 + 11);
    ASSERT_TRUE(Hud().UiHidden);
    Press('i');
    EXPECT_FALSE(Hud().IsWindowOpen("Inventory"));
    bool answered = false;
    Hud().Questions.AskYesNo("Is anybody there?", "", [&] { answered = true; });
    Frames(2);
    EXPECT_FALSE(Hud().UiHidden);
    Press(engine::Key::Return);
    EXPECT_TRUE(answered);
  }
  void ExpectWalkersToStay() {
    const auto& logout = app_->Get<features::Logout>();
    app_->Get<features::Logout>().RequestLogout(net::LogoutMode::Restart);
    ASSERT_TRUE(app_->Until([&] { return logout.IsLeaving(); }));
    // Down and up are scripted apart, so that the key is held for three frames as by somebody
    // walking.
    Script().Add(Now(), {.Kind = engine::InputEventKind::KeyDown, .Code = engine::Key::Up});
    Frames(3);
    Script().Add(Now(), {.Kind = engine::InputEventKind::KeyUp, .Code = engine::Key::Up});
    EXPECT_TRUE(app_->Until([&] { return !logout.IsLeaving(); }));
    // Leaving would also be over once the logout had gone through; still being in the world rules
    // that out.
    EXPECT_TRUE(app_->Session().IsInWorld());
  }
  // Checks the three promises in one place. It waits for the loading screen to go, because keys
  // don't reach the HUD behind it. The name of the place is added to each failure, as the same
  // checks run three times.
  void ExpectAll(const char* where) {
    SCOPED_TRACE(where);
    ASSERT_TRUE(ReachScreen(login::StartScreen::None));
    ExpectWhatHasNoUseToStay();
    ExpectWhatIsHiddenToBeDeaf();
    ExpectWalkersToStay();
  }
};

TEST_F(PromisesTest, HoldBehindAGateAndForTheNextCharacter) {
  sample::Scenario scenario;
  // Long enough that a walker calls the logout off well before it runs out.
  scenario.LogoutSeconds = 60;
  Begin({"-plainlogin"}, SampleGame().string(), scenario);
  app_->Engine().Screen().Resize(320, 180);
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  Enter("anna", "Aldis");
  ExpectAll("at first");
  GoThroughGate();
  ExpectAll("behind a gate");
  Flow().Close();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Plain));
  Enter("cleo", "Tamsin");
  ExpectAll("as somebody else");
}

TEST_F(GateTest, APlaceThatCannotBeOpenedSaysSoAndLeadsBack) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  // Logs in by hand instead of through Enter, passing the list of characters to which the failure
  // has to lead back.
  LogIn("anna", "anna");
  ASSERT_TRUE(ReachCharacters(2));
  Choose(0);
  Tap("start");
  ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  ASSERT_TRUE(ReachScreen(login::StartScreen::None));
  app_->Session().Send(net::SendChat{net::ChatKind::All, "", "!go 33000 0 0 0", {}});
  const auto& loading = app_->Get<login::WorldLoading>();
  // The failure is reported as a text, which is empty until the place has failed to open.
  ASSERT_TRUE(app_->Until([&] { return !loading.Failure.empty(); }));
  Frames(30);
  SavePicture("gate-nowhere", app_->Engine().Screen().Read());
  // The way out must work from the failed loading screen and show both characters again.
  Tap("characters");
  EXPECT_TRUE(ReachCharacters(2));
}

}  // namespace
}  // namespace tests
