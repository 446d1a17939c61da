/*
 * Plays each staged scene in a running client and checks that taking it back leaves everything as
 * it was. Kept writes the character, options, entities, open windows and stored preferences as a
 * list of parts; a test takes it before and after, and Changed names what differs. The big test
 * runs the scenes one by one, all together, in another place and across a return to the start
 * screens. The others follow single scenes, some of them typed as console lines through Answer.
 */
#include <ctime>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>
#include <iostream>
#include <map>

#include "app/world/world_owner.h"
#include "devtools/console/dev_console.h"
#include "devtools/dev_tools.h"
#include "devtools/staging/stage.h"
#include "engine/core/clock.h"
#include "engine/graphics/display.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/registry/window_rows.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/guild/guild_window.h"
#include "hud/windows/system/system_menu_window.h"
#include "net/records/academy.h"
#include "net/records/bag_rules.h"
#include "net/records/exchange.h"
#include "net/records/field_printer.h"
#include "net/records/guild.h"
#include "net/records/party.h"
#include "options/options_store.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "world/entities/entity_manager.h"
#include "world/viewer/viewer_requests.h"

namespace devtools {
namespace {

// Its clock is the test's own, and nothing is drawn.
class ScenesTest : public testing::Test {
 protected:
  // Whatever the client does by itself on entering must be over before a test first calls Kept, or
  // it would look like something a scene left behind. Hence the mark is stored and twenty more
  // frames are run.
  void SetUp() override {
    app_.Answers = [] {};
    app_.Start([](engine::Engine& engine) { engine.Screen().Resize(1280, 720); });
    ASSERT_TRUE(app_.Until([&] { return stage().InWorld(); }));
    // What the client does once for each character is done.
    app_.Engine().Stored().SetNumber("tornvale.dashslot.Aldis", 1);
    Frames(20);
  }
  Stage& stage() { return app_.Get<Stage>(); }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) app_.Frame();
  }
  // The line must be one that can be parsed, since the result is used unchecked. An empty string
  // means that no answer was there when RunDevCommand returned.
  std::string Answer(const std::string& line) {
    const DevCommandLine command = *ParseDevCommandLine(line);
    app_.Get<DevConsole>().RunDevCommand(command);
    return command.Answered->value_or("");
  }

  // All that a scene has to leave as it was.
  std::vector<std::string> Kept() {
    Stage& stage = this->stage();
    stage.Ask([](auto&, auto&) {});  // all has been told
    // The copy is blanked where values change without any scene: the time, where he stands and
    // which way he looks. The real record stays untouched.
    net::OwnCharacterState own = stage.Own();
    own.ServerTime = 0;
    own.Position = {};
    own.Angle = 0;
    for (net::QuestMapMark& mark : own.QuestMarks) mark.EntityId = 0;  // who stands there is new
    std::string kept = fmt::format(
        "{}\nparty {} guild {} academy {} exchange {} max {} {}\n{}\nselected {}\n",
        net::DescribeRecord<net::OwnCharacterData>(own), own.Party->InParty, own.Guild->InGuild,
        own.Academy->InAcademy, own.Exchange->Active, own.MaxHp, own.MaxMp,
        app_.Get<options::OptionsStore>().Current().DescribeOptions(), stage.Entities().Selected);
    stage.Entities().Entities.Each([&](const world::EntityRecord& one) {
      kept += fmt::format("{} {} {}\n", net::NameOf(one.Kind()), one.UniqueId(), one.Spawn.Name);
    });
    // Only open windows are written, so one that a scene forgot to close shows up as an extra
    // part.
    for (const hud::WindowRow& row : hud::WindowRows())
      if (stage.Hud().Windows.IsWindowOpen(row.Name)) kept += fmt::format("{} open\n", row.Name);
    if (stage.Hud().Questions.IsOpen()) kept += "a question\n";
    return PartsOf(kept + Stored());
  }
  // Both are saved before the file is read, so that it shows the present values and not those of
  // an earlier save.
  std::string Stored() {
    app_.Get<options::OptionsStore>().SaveOptions();
    app_.Engine().Stored().Save();
    return engine::ReadTextFile(app_.Engine().Phone().Folders().Persistent / "preferences");
  }
  // Splits at line ends and then at commas, so "a,b" and "c" on two lines give a, b and c. Thus a
  // difference is reported as single fields, not as one long line.
  static std::vector<std::string> PartsOf(std::string_view text) {
    std::vector<std::string> parts;
    for (const std::string_view line : engine::Split(text, '\n'))
      for (const std::string_view part : engine::Split(line, ',')) parts.emplace_back(part);
    return parts;
  }
  // Some things are told a little later.
  std::vector<std::string> Settled(const std::vector<std::string>& before) {
    // Stops as soon as the state is the old one again, and gives up after 40 frames. The state
    // returned then still differs, and Changed can say where.
    for (int i = 0; i < 40 && Kept() != before; ++i) Frames(1);
    return Kept();
  }
  // "Hp 200 is now Hp 12": empty when all is as it was.
  static std::string Changed(const std::vector<std::string>& before,
                             const std::vector<std::string>& now) {
    // Compares how often a part occurs, not just whether it does: if there were two equal parts
    // and one is gone, it is reported. Should only the order differ, both lists are empty, but "
    // is now " remains and the check still fails.
    const auto without = [](const std::vector<std::string>& all,
                            const std::vector<std::string>& those) {
      std::vector<std::string> rest;
      for (const std::string& line : all)
        if (std::ranges::count(all, line) != std::ranges::count(those, line)) rest.push_back(line);
      return fmt::format("{}", fmt::join(rest, ","));
    };
    return before == now ? ""
                         : fmt::format("{} is now {}", without(before, now), without(now, before));
  }
  // Gives the scene's name and, if Values has one for it, its value as a second word; the other
  // scenes are said without any.
  std::vector<std::string> LineOf(std::string_view scene) const {
    std::vector<std::string> line{std::string(scene)};
    if (const auto value = Values.find(scene); value != Values.end())
      line.emplace_back(value->second);
    return line;
  }

  // Where a scene does nothing without one, or does most with this one.
  const std::map<std::string_view, const char*> Values{{"-fakewindows", "Skills,Chat"},
                                                       {"-fakekeys", "i@0;w@0-60"},
                                                       {"-fakeguildwar", "war"},
                                                       {"-fakeparty", "many"},
                                                       {"-fakematch", "request"},
                                                       {"-fakesetweapon", "2:71"},
                                                       {"-fakesetshield", "1:257"},
                                                       {"-fakeset", "2"},
                                                       {"-fakeslots", "2,79"},
                                                       {"-fakeweather", "2,40"},
                                                       {"-fakespirit", "24409+3@600"},
                                                       {"-fakepremiumbuffs", "box,paused"},
                                                       {"-fakeacademy", "join"},
                                                       {"-hudstyle", "grid,square,fixed"},
                                                       {"-hudselect", "minimap"},
                                                       {"-fakenpcoptions", "1,3,F"},
                                                       {"-fakenpc", "1,0"},
                                                       {"-fakestall", "own"},
                                                       {"-faketarget", "monster"},
                                                       {"-fakemain", "3"},
                                                       {"-fakeefp", "system/levelup.efp"},
                                                       {"-fakebagpages", "3,4"}};
  tests::AppTester app_{
      {"-world", "6418,1028", "-nostartcheck", "-pk2dir", tests::SampleGame().string()},
      JoinDevTools,
      engine::ScreenKind::WhenRead};
};

TEST_F(ScenesTest, EachLeavesAllAsItWas) {
  // An exception is noted as a failure but doesn't end the test, so one faulty scene can't hide
  // the result of those after it.
  const auto say = [&](std::string_view scene) {
    try {
      stage().Say(LineOf(scene));
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
  };
  // Says every scene without taking any back, so they lie on top of one another, and gives them
  // fifty frames to run.
  const auto sayAll = [&] {
    for (const std::string_view scene : stage().Scenes()) say(scene);
    Frames(50);
  };
  auto before = Kept();
  for (const std::string_view scene : stage().Scenes()) {
    SCOPED_TRACE(scene);
    say(scene);
    Frames(1);
    stage().Back();
    const auto after = Settled(before);
    EXPECT_EQ(Changed(before, after), "");
    // The next scene is measured against what this one left, so a leftover is reported once, under
    // the scene that caused it.
    before = after;
  }
  sayAll();
  stage().Back();
  EXPECT_EQ(Changed(before, Settled(before)), "") << "all together";

  // Somewhere else.
  const std::uint16_t region = stage().Own().Position.Region;
  ASSERT_TRUE(stage().Order("!go 6204 702"));
  ASSERT_TRUE(
      app_.Until([&] { return stage().InWorld() && stage().Own().Position.Region != region; }));
  Frames(20);
  // A new list is needed here: other entities are in view in this place, so the one from the start
  // would not match.
  const auto there = Kept();
  sayAll();
  stage().Back();
  EXPECT_EQ(Changed(there, Settled(there)), "") << "after a change of place";

  // "Back" in the middle ends them, too.
  const std::string stored = Stored();
  sayAll();
  stage().Hud().SystemMenu->Restart();
  // The old world must be gone before another is asked for; otherwise InWorld below could still be
  // true of the old one.
  ASSERT_TRUE(app_.Until([&] { return !app_.Get<app::WorldOwner>().Viewer(); }));
  app_.Get<world::ViewerRequests>().AskForWorld("6418,1028");
  ASSERT_TRUE(app_.Until([&] { return stage().InWorld(); }));
  Frames(20);
  EXPECT_EQ(Changed(PartsOf(stored), PartsOf(Stored())), "") << "after Back";
  EXPECT_FALSE(stage().Own().Guild->InGuild);
  std::cout << fmt::format("{} scenes, {:.1f} s of processor time with the client's start\n",
                           stage().Scenes().size(),
                           static_cast<double>(std::clock()) / CLOCKS_PER_SEC);
}

TEST_F(ScenesTest, AStablekeeperIsOfferedTheHorse) {
  stage().Say({"-fakecossell", "2184"});
  EXPECT_TRUE(app_.Until([&] { return stage().Hud().StoreBox->IsOpen(); }));
}

TEST_F(ScenesTest, TheThingOfATipChangesWhileOneReads) {
  constexpr int Slot = net::FirstBagSlot;
  stage().Say({"-fakeinv"});
  stage().Say({"-faketip", std::to_string(Slot)});
  ASSERT_TRUE(net::ItemIn(stage().Own().Inventory, Slot));
  // A copy, to be held against the item as it is later; the lambda looks the item up afresh at
  // each step.
  const net::InventoryItem before = *net::ItemIn(stage().Own().Inventory, Slot);
  EXPECT_TRUE(app_.Until([&] {
    const net::InventoryItem& now = *net::ItemIn(stage().Own().Inventory, Slot);
    // Either the plus level or the count may be what grows. The sum covers both, and it must be
    // exactly one higher.
    return now.PlusLevel + now.Count == before.PlusLevel + before.Count + 1;
  }));
}

TEST_F(ScenesTest, AWarIsTypedAndTakenBack) {
  const auto before = Kept();
  EXPECT_EQ(Answer("-fakeguildwar war"), "ok");
  EXPECT_TRUE(stage().Own().Guild->InGuild);
  EXPECT_TRUE(stage().Hud().IsWindowOpen("Guild"));
  // What comes later stands on it, and is there again.
  EXPECT_EQ(Answer("-fakeguild window"), "ok");
  // The war lies beneath the guild scene said after it. Only the war is ended, so he must still be
  // in a guild, by the later scene.
  EXPECT_EQ(Answer("back -fakeguildwar"), "ok back -fakeguildwar");
  EXPECT_TRUE(stage().Own().Guild->InGuild);
  // Without a name, back ends whatever is still staged and lists it. The war is no longer named,
  // which shows that it was gone already.
  EXPECT_EQ(Answer("back"), "ok back -fakeguild");
  // Compared without Settled: nothing may be left even directly after the answer.
  EXPECT_EQ(Changed(before, Kept()), "");

  EXPECT_EQ(Answer("-fakeguild union"), "ok");
  EXPECT_EQ(stage().Own().Guild->UnionGuilds.size(), 3u);
  EXPECT_EQ(Answer("open Guild war"), "ok");
  EXPECT_EQ(stage().Hud().Guild->Page, hud::GuildWindow::War);
  EXPECT_EQ(Answer("open Guild wars"), "fail: Guild has no page wars");
  // Opening a window is no scene, so only -fakeguild is named; yet the window must be shut as
  // well, since Kept lists open ones.
  EXPECT_EQ(Answer("back"), "ok back -fakeguild");
  EXPECT_EQ(Changed(before, Kept()), "");

  // The first sign decides the way: "!" gives an order and "-" a scene, and each has its own words
  // for a name it doesn't know. A switch such as -packetlog is not among the scenes and is
  // refused.
  EXPECT_EQ(Answer("!war"), "ok");
  EXPECT_EQ(Answer("!war off"), "ok");
  EXPECT_EQ(Answer("!nosuchorder"), "fail: no such order");
  EXPECT_EQ(Answer("-packetlog"), "fail: no scene -packetlog");
}

}  // namespace
}  // namespace devtools
