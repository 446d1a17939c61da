/*
 * Stages parts of the game's screen and world in a client without a server, then checks that the
 * client treats them as real. Start brings the client as far as an open world; from there a test
 * takes the Stage, calls staging functions on it and steps frames through Until. Many staging
 * functions return a TakeBack, which undoes what they did when called. Messages sent through the
 * session are answered inside the program by a realm with its own record of the character, so
 * several tests check that both sides agree.
 */
#include "devtools/staging/hud_staging.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "devtools/dev_tools.h"
#include "devtools/staging/buff_staging.h"
#include "devtools/staging/entity_staging.h"
#include "devtools/staging/frames_staging.h"
#include "devtools/staging/growth_staging.h"
#include "devtools/staging/head_staging.h"
#include "devtools/staging/key_staging.h"
#include "devtools/staging/own_state_staging.h"
#include "devtools/staging/party_staging.h"
#include "devtools/staging/pet_staging.h"
#include "devtools/staging/quest_staging.h"
#include "devtools/staging/shop_staging.h"
#include "devtools/viewer/view_header.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "features/items/bag.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/overlay/overhead_chat_lines.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/inventory/inventory_window.h"
#include "hud/windows/system/system_menu_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/party.h"
#include "net/records/quest_talks.h"
#include "net/records/revival.h"
#include "realm/realm.h"
#include "rules/revival.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "support/screen_test.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

class HudStagingTest : public testing::Test {
 protected:
  // Returns only when the world is open, so the tests may fetch the player, the panels and the
  // viewer at once. It has to return void, because ASSERT_TRUE can stand only in a function that
  // returns nothing.
  void Start(std::vector<std::string> switches) {
    switches.insert(switches.end(), {"-nostartcheck", "-pk2dir", tests::SampleGame().string()});
    app_ = std::make_unique<tests::AppTester>(std::move(switches), JoinDevTools,
                                              engine::ScreenKind::WhenRead);
    app_->Start([](engine::Engine& engine) { engine.Screen().Resize(640, 360); });
    ASSERT_TRUE(app_->Until([&] { return app_->Get<app::WorldEntry>().WorldOpen(); }));
  }
  std::unique_ptr<tests::AppTester> app_;
};

// Each parameter is a switch and its value, so the one test runs twice: once in the open world and
// once in a dungeon.
class LonePlayTest : public HudStagingTest,
                     public testing::WithParamInterface<std::pair<const char*, const char*>> {};
INSTANTIATE_TEST_SUITE_P(TownAndBarrow, LonePlayTest,
                         testing::Values(std::pair("-world", "6418,1028"),
                                         std::pair("-dungeon", "32786,0,0,0")));

TEST_P(LonePlayTest, SomebodyPlaysWithoutAServer) {
  Start({GetParam().first, GetParam().second, "-fakeinv", "-fakewindows", "Inventory"});
  hud::GameHud& hud = *app_->Get<app::WorldHud>().Hud();
  // More than 20 things come from -fakeinv; without that switch he has only the 8 he wears, as the
  // dungeon test below checks.
  EXPECT_GT(hud.OwnCharacter()->Inventory.size(), 20u);
  ASSERT_TRUE(app_->Until([&] { return hud.Inventory->DrawnAt.width > 0; }));

  // He walks, and what he asks for is answered.
  for (int i = 0; i < 3; ++i) app_->Engine().StepFrame();  // until he has begun to live
  world::PlayerController& player = *app_->Get<app::WorldEntry>().Player();
  // A copy, not a reference, since the player's own Position changes as he walks.
  const engine::Vec3 from = player.Position;
  player.WalkToSpot(from + engine::Vec3(-30, 0, -30));
  ASSERT_TRUE(app_->Until([&] { return !player.IsWalking(); }));
  // The spot is about 42 away (the root of 30² + 30²), but more than 10 is enough here, so the
  // test does not depend on his reaching it exactly.
  EXPECT_GT(glm::distance(player.Position, from), 10);
  // This refers to the live list, so the lambda below sees the item arrive in slot 60 without
  // fetching the list again.
  const auto& things = hud.OwnCharacter()->Inventory;
  const auto bag = std::ranges::find(things, net::FirstBagSlot, &net::InventoryItem::Slot);
  ASSERT_NE(bag, things.end());
  // The item is handed over as a copy, because bag points into the very list that the move is to
  // change.
  app_->Get<features::Bag>().MoveInventoryItem(net::InventoryItem(*bag), 60, 0);
  EXPECT_TRUE(app_->Until([&] { return net::ItemIn(things, 60) != nullptr; }));

  // By the menu he goes back to the start screens.
  hud.SystemMenu->Restart();
  // The viewer goes first and the panels are checked after it: once he is out of the world, there
  // must be no GameHud left.
  EXPECT_TRUE(app_->Until([&] { return !app_->Get<app::WorldOwner>().Viewer(); }));
  EXPECT_FALSE(app_->Get<app::WorldHud>().Hud());
}

TEST_F(HudStagingTest, ADungeonIsEnteredToo) {
  Start({"-dungeon", "32786,0,0,0"});
  EXPECT_TRUE(app_->Get<app::WorldOwner>().Viewer()->World()->IsDungeon());
  EXPECT_EQ(app_->Get<app::WorldHud>().Hud()->OwnCharacter()->Inventory.size(), 8u)
      << "what he wears";
}

TEST_F(HudStagingTest, AFreeCameraLeavesThePanelsOut) {
  Start({"-world", "6418,1028", "-freecam"});
  EXPECT_TRUE(app_->Get<app::WorldHud>().Hud()->UiHidden);
  const auto& header = *app_->App().Owner().Find<ViewHeader>();
  std::optional<engine::Vec2> point;  // behind the loading screen at first
  // The lambda both looks for the button and keeps the point it found, so that point surely has a
  // value when the click below uses it.
  ASSERT_TRUE(app_->Until([&] {
    point = app_->Engine().Interface().PointOn(header, "back");
    return point.has_value();
  }));
  app_->Engine().Inputs().Script().Click(engine::ScriptMoment::Frame(0), *point);
  EXPECT_TRUE(app_->Until([&] { return !app_->Get<app::WorldOwner>().Viewer(); }));
}

TEST_F(HudStagingTest, KeysOfAScriptGoTheWayOfAPlayers) {
  // Of seven parts four are kept: nokey and f13 are no known keys, and x has no frame. The result
  // is in order of the first frame, not as written: Ctrl+A at 1, w from 2 to 4, F9 at 5 and 0x111
  // at 6. Hence keys[0] is Ctrl+A and keys[1].To is 4.
  const auto keys = ParseKeyScript("w@2-4; Ctrl+A@1;F9@5;nokey@1;f13@1;x;0x111@6");
  ASSERT_EQ(keys.size(), 4u);
  EXPECT_EQ(keys[0].Key, (hud::KeyStroke{'a', true}));
  EXPECT_EQ(keys[1].To, 4);
  // F9 is the eighth key after F1, so the codes of the function keys must follow one another.
  EXPECT_EQ(keys[2].Key.Code, engine::Key::F1 + 8);
  EXPECT_EQ(keys[3].Key.Code, engine::Key::Up);

  // The up key is held from frame 2 to 600, which leaves ample time to see him walking after the
  // window has opened.
  Start({"-world", "6418,1028", "-fakekeys", "i@1;up@2-600"});
  auto& stage = app_->Get<Stage>();
  EXPECT_TRUE(app_->Until([&] { return stage.Hud().IsWindowOpen("Inventory"); }));
  EXPECT_TRUE(app_->Until([&] { return stage.Player().IsWalking(); }));
}

TEST_F(HudStagingTest, AVisitByScriptEndsAtTheShopsQuestion) {
  Start({"-world", "6418,1028", "-fakespawn", "-timescale", "5", "-fakenpc", "1,0", "-fakebox",
         "keypad"});
  EXPECT_TRUE(app_->Until([&] { return app_->Get<Stage>().Hud().StoreBox->Open; }));
}

TEST_F(HudStagingTest, WhatIsStagedCanBeTakenBackAndStagedAgain) {
  Start({"-world", "6418,1028", "-fakewholechat"});
  auto& stage = app_->Get<Stage>();
  EXPECT_TRUE(app_->Until([&] { return stage.Hud().IsWindowOpen("ChatDrawers"); }));
  const auto& speech = *stage.Hud().Owner().Find<hud::OverheadChatLines>();
  // Reads the log anew at each call through a reference to its lines, so the same lambda can tell
  // that the line has come and, later, that it is gone.
  const auto saysFrozen = [&lines = stage.Hud().SystemLog->Lines()] {
    for (std::size_t i = 0; i < lines.Count(); ++i)
      if (lines.At(i).Text == "You are frozen.") return true;
    return false;
  };
  // Each offers no count here, so the entities are counted one by one through its callback.
  const auto inView = [&] {
    int count = 0;
    stage.Entities().Entities.Each([&count](const auto&) { ++count; });
    return count;
  };
  const std::uint64_t experience = stage.Own().Exp;
  // The second round shows that taking back leaves nothing behind that would keep the same things
  // from being staged again.
  for (int time = 0; time < 2; ++time) {
    // AllOf joins the eight take-backs into one call. Everything is staged before the first check,
    // so the scenes must also get on with each other.
    const TakeBack all = AllOf({StageMonsters(stage), StageWanderer(stage), StageBuffs(stage, 3),
                                StageExperience(stage, 50), StageBerserk(stage),
                                StageBuffTip(stage), StageSpeech(stage), StageSystemLog(stage)});
    EXPECT_TRUE(stage.Hud().Tooltip->Open);
    EXPECT_GT(speech.Shown(), 1u);
    EXPECT_TRUE(saysFrozen());
    EXPECT_GT(inView(), 4);
    EXPECT_EQ(stage.Own().Buffs.size(), 3u);
    EXPECT_GT(stage.Own().Exp, experience);
    EXPECT_TRUE(stage.Hud().BerserkOn);
    all();
    // Called a second time on purpose: taking back what is already gone must change nothing, as
    // the checks below would show.
    all();
    EXPECT_EQ(inView(), 0);
    EXPECT_TRUE(stage.Own().Buffs.empty());
    EXPECT_EQ(stage.Own().Exp, experience);
    EXPECT_FALSE(stage.Hud().BerserkOn);
    EXPECT_FALSE(stage.Hud().Tooltip->Open);
    EXPECT_EQ(speech.Shown(), 0u);
    EXPECT_FALSE(saysFrozen());
  }
}

TEST_F(HudStagingTest, ACapeAndAnOpponentsAreStaged) {
  Start({"-world", "6418,1028"});
  auto& stage = app_->Get<Stage>();
  // The wanderer has to be there before the capes are staged, for he is the one who can put on the
  // opponent's cape looked for at the end.
  StageWanderer(stage);
  // With so low a rate much game time passes in each frame, so the cape's countdown runs out after
  // few steps.
  app_->Engine().Time().SetCaptureRate(5);
  const auto seconds = [&] {
    return stage.Entities().Countdowns.SecondsLeft(stage.Own().UniqueId);
  };
  stage.Player().Start(StagePkCape(stage, "cancel", ""));
  // Checked without a step in between, so the routine must have set the countdown within Start
  // itself, before it first waits.
  EXPECT_GT(seconds(), 0);
  EXPECT_TRUE(app_->Until([&] { return seconds() == 0; }));
  EXPECT_EQ(stage.Own().CapeKind, 0);
  stage.Player().Start(StagePkCape(stage, "3", "9"));
  EXPECT_TRUE(app_->Until([&] { return stage.Own().CapeKind == 3; }));
  // First gives null when nobody fits, so this waits until somebody wears cape 1 and may also be
  // attacked. The cape alone would not do: the targeting rules must follow from it.
  EXPECT_TRUE(app_->Until([&] {
    return stage.Entities().Entities.First([&](const auto& one) {
      return one.Spawn.Cape == 1 && stage.Entities().Targets.IsOpenTo(one.UniqueId(), false);
    }) != nullptr;
  }));
}

// What is staged alone is no matter of the client's: whoever answers knows of it too.
TEST_F(HudStagingTest, WhoAnswersAlsoKnowsWhatIsStaged) {
  Start({"-world", "6418,1028"});
  Stage stage(app_->App());
  const net::OwnCharacterState& own = stage.Own();
  StageParty(stage, 3);
  // Three are staged and he himself is counted too, which makes four.
  ASSERT_EQ(own.Party->Members.size(), 4u);
  stage.Session().Send(net::LeaveParty{});
  // He leaves by an ordinary message. The party can end only if the answering side has the staged
  // party in its own records as well.
  EXPECT_TRUE(app_->Until([&] { return !own.Party->InParty; }));

  // Declared before the handler that refers to it, and so destroyed after it.
  bool rests = false;
  const auto heard = stage.Session().On<net::PremiumToggled>(
      [&](const net::PremiumToggled& told) { rests = told.State == 0; });
  const TakeBack premium = StagePremiumBuffs(stage, false);
  EXPECT_FALSE(own.Buffs.empty());
  stage.Session().Send(net::TogglePremium{3, 0});
  EXPECT_TRUE(app_->Until([&] { return rests; }));
  premium();
  EXPECT_TRUE(own.Buffs.empty());

  StageCapes(stage);
  EXPECT_EQ(own.CapeKind, 1);
  // Looks at the character as the answering realm holds him, not at the client's copy checked just
  // before; the two must name the same cape.
  stage.Ask(
      [](realm::Realm&, realm::Client& player) { EXPECT_EQ(player.Character->State.CapeKind, 1); });
}

TEST_F(HudStagingTest, WhatIsStagedHasItsConsequences) {
  Start({"-world", "6418,1028", "-fakeinv"});
  auto& stage = app_->Get<Stage>();
  const net::OwnCharacterState& own = stage.Own();

  const TakeBack quests = StageQuests(stage);
  ASSERT_EQ(own.Quests.size(), 3u);
  stage.Session().Send(net::GiveUpQuest{own.Quests.front().QuestId});
  EXPECT_TRUE(app_->Until([&] { return own.Quests.size() == 2; }));
  // One of the three quests has been given up by now, so taking back must cope with finding only
  // two.
  quests();
  EXPECT_TRUE(own.Quests.empty());

  // Gives the experience gained by one order. Exp is read straight after Order, which therefore
  // must not return before the gain has arrived.
  const auto learn = [&] {
    const std::uint64_t before = own.Exp;
    stage.Order("!exp 100");
    return own.Exp - before;
  };
  // A boost of 200 adds 200 percent: 100 + 100 * 200 / 100 = 300. The same call with a time of 0
  // ends the boost, and 100 counts as 100 again.
  StageExpBoost(stage, 200, 60);
  EXPECT_EQ(learn(), 300u);
  StageExpBoost(stage, 200, 0);
  EXPECT_EQ(learn(), 100u);

  const std::size_t things = own.Inventory.size();
  SellFirstThings(stage);
  EXPECT_LT(own.Inventory.size(), things);
  // Having fewer things is not enough: what was sold must lie among the things that can be bought
  // back.
  EXPECT_FALSE(net::FindItems(own, {net::BagKind::BuyBack})->empty());

  // He is staged as dead with the offer open. The answer has to name the same kind of offer,
  // ByScroll, and only the realm's reply brings him back to life.
  StageResurrection(stage, net::ResurrectionOffered::ByScroll);
  EXPECT_TRUE(rules::IsDead(own));
  stage.Session().Send(net::AnswerResurrection{net::ResurrectionOffered::ByScroll});
  EXPECT_TRUE(app_->Until([&] { return !rules::IsDead(own); }));

  // Gives a pointer that is null when no such entity is in view, so the one lambda serves for both
  // checks, there and gone.
  const auto soldier = [&] {
    return stage.Entities().Entities.First([](const auto& one) { return one.Spawn.RefId == 1937; });
  };
  const TakeBack servants = StageServants(stage);
  EXPECT_TRUE(soldier());
  servants();
  EXPECT_FALSE(soldier());
}

TEST_F(HudStagingTest, SomebodyPlaysOnInAnotherLanguage) {
  Start({"-world", "6418,1028", "-fakeinv"});
  auto& data = app_->Get<gamedata::GameDataContext>();
  const auto before = data.Snapshot();
  data.ChangeLanguage(gamedata::TextLanguage::Korean);
  // Both conditions are needed. Just after the change the reload may not have begun, so "not
  // reloading" alone could be true of the old data; a new snapshot shows that the change has come
  // through.
  ASSERT_TRUE(app_->Until([&] { return data.Snapshot() != before && !data.IsReloading(); }));
  Stage stage(app_->App());
  const net::OwnCharacterState& own = stage.Own();
  app_->Get<features::Bag>().MoveInventoryItem(
      net::InventoryItem(*net::ItemIn(own.Inventory, net::FirstBagSlot)), 60, 0);
  EXPECT_TRUE(app_->Until([&] { return net::ItemIn(own.Inventory, 60) != nullptr; }));
  ASSERT_TRUE(stage.Order("!go 6204 702"));
  // The region is asked for as well, because WorldOpen can still be true of the place he is about
  // to leave.
  EXPECT_TRUE(app_->Until(
      [&] { return app_->Get<app::WorldEntry>().WorldOpen() && own.Position.Region != 0x61A8; }));
}

}  // namespace
}  // namespace devtools
