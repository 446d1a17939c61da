/*
 * Writes words into a pipe that a whole client reads and checks what it answers and what changes
 * in the game. Run writes one line, the log subscription sorts what the client logs into answers
 * and reports, and Answer ties the two together. Order goes another way, as chat to the practice
 * server, which brings in monsters, people and refusals; it returns nothing, so the tests wait
 * until an effect shows. Within a test the words build on each other, so their order matters.
 */
#include <fcntl.h>
#include <functional>
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <unistd.h>

#include "app/world/world_entry.h"
#include "devtools/console/dev_console.h"
#include "devtools/dev_tools.h"
#include "devtools/staging/stage.h"
#include "engine/core/object.h"
#include "engine/log/log.h"
#include "features/players/player_stall.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/chat.h"
#include "net/records/own_character.h"
#include "support/app_tester.h"
#include "support/player.h"
#include "support/sample_game.h"
#include "support/temporary_folder.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

using testing::ContainsRegex;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::StartsWith;

// A whole client in the world of the practice server, led by words through a pipe.
class ConsoleWordsTest : public testing::Test {
 protected:
  explicit ConsoleWordsTest(const sample::Scenario& scenario = sample::Quiet())
      : server_(scenario) {}
  // The pipe must exist before the client starts. Opening it for writing without blocking fails
  // until someone reads it, so the loop repeats until the client has it open. Game data has to be
  // ready before the world is entered, and the tests send their words only once it is open.
  void SetUp() override {
    ASSERT_EQ(mkfifo(pipe_.c_str(), 0600), 0);
    app_.Start();
    ASSERT_TRUE(
        app_.Until([&] { return (writer_ = open(pipe_.c_str(), O_WRONLY | O_NONBLOCK)) >= 0; }));
    const auto& data = app_.Get<gamedata::GameDataContext>();
    ASSERT_TRUE(app_.Until([&] { return data.State() == gamedata::StoreState::Ready; }));
    ASSERT_TRUE(app_.EnterWorld(server_.Port(), user_, character_));
    ASSERT_TRUE(app_.Until([&] { return app_.Get<app::WorldEntry>().WorldOpen(); }));
  }
  void TearDown() override { close(writer_); }
  void Run(std::string text) const {
    text += '\n';
    EXPECT_EQ(write(writer_, text.data(), text.size()), static_cast<ssize_t>(text.size()));
  }
  // Clears the old answers, sends the text and waits for one. The log repeats the text, then " ->
  // ", and both are cut off: "wait 0.1 -> ok" loses 8 + 4 characters and leaves "ok". No earlier
  // word may still be waiting, for its answer would be taken for this one.
  std::string Answer(const std::string& text) {
    answers_.clear();
    Run(text);
    EXPECT_TRUE(app_.Until([&] { return !answers_.empty(); })) << text;
    EXPECT_EQ(answers_.size(), 1u);
    return answers_.empty() ? "" : answers_.back().substr(text.size() + 4);
  }
  void Order(const char* order) {
    app_.Session().Send(net::SendChat{net::ChatKind::All, "", order, {}});
  }

  // A derived fixture can change these in its constructor, since SetUp logs in with them only
  // afterwards.
  const char *user_ = "anna", *character_ = "Aldis";
  const tests::TemporaryFolder folder_;
  const std::string pipe_ = (folder_ / "words").string();
  int writer_ = -1;
  sample::PracticeServer server_;
  // The switches hold the path of the pipe, so folder_ and pipe_ must be declared above.
  tests::AppTester app_{
      {"-nostartcheck", "-devcmd", pipe_, "-pk2dir", tests::SampleGame().string()},
      JoinDevTools,
      engine::ScreenKind::WhenRead};
  std::vector<std::string> answers_, lines_;
  // Declared last so that it is destroyed first: its handler writes to the two lists above.
  engine::Subscription hears_ =
      engine::ReceiveLog(engine::LogThread::Logging, [this](const engine::LogLine& line) {
        // Both prefixes fit a report, so the longer one is tried first. A reply also needs the
        // arrow; other DEVCMD lines are left out.
        constexpr std::string_view Report = "DEVCMD   ", Reply = "DEVCMD ";
        if (const auto at = line.Text.find(Report); at != line.Text.npos)
          lines_.push_back(line.Text.substr(at + Report.size()));
        else if (const auto reply = line.Text.find(Reply);
                 reply != line.Text.npos && line.Text.find(" -> ") != line.Text.npos)
          answers_.push_back(line.Text.substr(reply + Reply.size()));
      });
};

TEST_F(ConsoleWordsTest, AServerHearsOfOrdersButNotOfScenes) {
  int sent = 0;
  app_.Session().PacketLogHook = [&sent](const net::Packet&, bool out) { sent += out; };
  const DevCommandLine scene = *ParseDevCommandLine("-fakeguildwar war");
  // Called directly and not through the pipe, so the answer is there on return and the packets are
  // counted before the test steps the app again.
  app_.Get<DevConsole>().RunDevCommand(scene);
  EXPECT_EQ(*scene.Answered, "fail: only without a server");
  EXPECT_EQ(sent, 0);
  EXPECT_EQ(Answer("back"), "fail: no such scene is on");
  EXPECT_EQ(Answer("wait 0.1"), "ok");
  EXPECT_EQ(Answer("!person Isolde 33"), "ok said");
  const auto& there = app_.Get<Stage>().Entities().Entities;
  EXPECT_TRUE(app_.Until([&] {
    return there.First([](const auto& one) { return one.Spawn.Name == "Isolde"; }) != nullptr;
  }));
}

TEST_F(ConsoleWordsTest, FindsAndFightsWhoIsNamed) {
  EXPECT_EQ(Answer("attack"), "fail: no target");
  EXPECT_EQ(Answer("select nearest npc"), "fail: nothing like nearest npc");
  Order("!monster 44074 40 0");  // one who lives through it on a slow machine too
  const auto& entities = app_.Get<Stage>().Entities().Entities;
  ASSERT_TRUE(app_.Until([&] { return entities.size() == 1; }));
  const std::uint32_t id =
      entities.First([](const world::EntityRecord&) { return true; })->UniqueId();
  const std::string ram = "Monster " + std::to_string(id) + " MOB_";
  // One monster, four ways to name it: as the nearest with a word, by its id, by the number it was
  // ordered with and by a word alone. The extra space before 44074 does no harm.
  for (const std::string& name :
       {std::string("nearest tree"), std::to_string(id), std::string(" 44074"), std::string("ram")})
    EXPECT_THAT(Answer("select " + name), StartsWith("ok selected " + ram)) << name;
  EXPECT_THAT(Answer("state"), HasSubstr(" | target " + std::to_string(id) + " Monster MOB_"));
  Order("!next Attack refuse 12305");
  EXPECT_THAT(Answer("attack"), StartsWith("fail: no fight with " + ram));
  EXPECT_THAT(Answer("attack ram"), StartsWith("ok attacking " + ram));
  EXPECT_THAT(Answer("attack"), StartsWith("ok attacking " + ram)) << "he fights already";
  // The fight is on when this refusal comes. The answer must be about the new request, not the old
  // fight, so it fails here although the word before it said ok.
  Order("!next Attack refuse 12305");
  EXPECT_THAT(Answer("attack"), StartsWith("fail: no fight with " + ram));
  Order("!die");
  ASSERT_TRUE(app_.Until([&] { return app_.Get<Stage>().Player().Dead; }));
  EXPECT_THAT(Answer("state"), HasSubstr(" dead True walking False"));
}

TEST_F(ConsoleWordsTest, KeepsAndVisitsStalls) {
  const net::StallInfo& stall = app_.Get<features::PlayerStall>().GetStallState();
  struct Step {
    const char *Said, *Answered;
    // Waits for nothing unless a step says otherwise. A step whose effect takes time needs a
    // condition, or the next word would meet the old state.
    std::function<bool()> Then = [] { return true; };
  };
  const auto play = [this](std::initializer_list<Step> steps) {
    for (const Step& step : steps) {
      EXPECT_EQ(Answer(std::string("stall ") + step.Said), step.Answered) << step.Said;
      ASSERT_TRUE(app_.Until(step.Then)) << step.Said;
    }
  };
  const char *noGoods = "fail: slot 0..9 with goods",
             *notModified = "fail: own stall not being modified";
  // The first words find no stall and no box, and are told what is lacking. Opening only asks for
  // a name; goods can be added once the name is given. Slots go from 0 to 9, so 10 and -1 are
  // refused like an empty slot.
  play({{"dance", "fail: unknown 'dance'"},
        {"toggle", "fail: no own stall"},
        {"say Hello", "fail: no stall or no text"},
        {"close", "fail: no stall"},
        {"cancel", "fail: no box"},
        {"confirm", "fail: no box or empty text"},
        {"name Fine things", "fail: no box"},
        {"add #13 180", notModified},
        {"buy 0", "fail: not a visit to an open stall"},
        {"visit Isolde", "fail: no player with a stall by that name or uid"},
        {"open", "ok name box: \"Aldis's stall\" [Name of your stall]"},
        {"name", "fail: empty"},
        {"name Fine things", "ok", [&] { return !stall.Greeting.empty(); }},
        {"open", "ok already open"},
        {"add #5 180", "fail: no such bag item (#slot, code or name)"},
        {"add #13 0", "fail: price"},
        {"add #13 180 5", "ok Small Red Draught x5 for 180", [&] { return stall.Find(0); }},
        {"price 10 200", noGoods},
        {"price 0 much", "fail: price"},
        {"price 0 200", "ok slot 0 200", [&] { return stall.Find(0)->Price == 200; }},
        {"remove -1", noGoods}});

  // What the box asks about something else isn't answered in passing.
  hud::StoreAmountBox& box = *app_.Get<Stage>().Hud().StoreBox;
  int thrownAway = 0;
  // The box is in use for the wool. Adding goods must give up and leave that question alone, so
  // its callback hasn't run; Close then frees the box for the steps below.
  box.AskCount({.Name = "Wool"}, 5, [&](std::int64_t) { ++thrownAway; });
  play({{"add #13 180", "fail: the price box did not open (stall full?)"}});
  EXPECT_EQ(thrownAway, 0);
  box.Close();

  // The greeting and the opening for trade both wait for a confirm. Once the stall is operating
  // its goods are locked, which is why remove is refused now.
  play({{"greet Good day", "ok [Good day]"},
        {"confirm", "ok confirmed", [&] { return stall.Greeting == "Good day"; }},
        {"toggle", "ok (the answer sets Operating)"},
        {"confirm", "ok confirmed", [&] { return stall.Operating; }},
        {"remove 0", notModified},
        {"say Hello", "ok"}});
  lines_.clear();
  play({{"show", "ok"}});
  EXPECT_THAT(lines_,
              ElementsAre("stall: own, Operating, title [Fine things], greeting [Good day], "
                          "visitors 0",
                          "slot 0: Small Red Draught x5 200 gold (bag 13)"));
  play({{"close", "ok", [&] { return !stall.Open; }}});

  for (const char* order : {"!person Isolde 33 yes", "!as Isolde stall Bread",
                            "!as Isolde offer 61401 20 180", "!as Isolde trade"})
    Order(order);
  // Read before the purchase: 20 pieces at 180 each cost 3,600.
  const std::uint64_t gold = app_.Session().OwnCharacter().Gold;
  // Isolde and her stall may take a while to arrive, so the visit is asked for again until it is
  // sent.
  ASSERT_TRUE(
      app_.Until([&] { return Answer("stall visit isolde").starts_with("ok 0x70B3 to "); }));
  ASSERT_TRUE(app_.Until([&] { return stall.Open && stall.Find(0); }));
  play({{"buy 1", noGoods}});
  // Nobody sells within a moment of opening; what was asked before may be answered meanwhile.
  EXPECT_TRUE(app_.Until([&] {
    if (stall.Find(0)) EXPECT_THAT(Answer("stall buy 0"), testing::AnyOf("ok", noGoods));
    return app_.Session().OwnCharacter().Gold == gold - 3'600;
  }));
}

TEST_F(ConsoleWordsTest, TellsOfThingsAndUsesThem) {
  EXPECT_THAT(Answer("inv"), MatchesRegex("ok [0-9]+ items, [0-9]+ free of [0-9]+, gold [0-9]+"));
  EXPECT_THAT(lines_, testing::Contains(MatchesRegex("slot 6 worn: [0-9]+ ITEM_.* \".+\" x1.*")));
  lines_.clear();
  EXPECT_THAT(Answer("skills"), MatchesRegex("ok [0-9]+ skills"));
  EXPECT_THAT(lines_.front(), "base attack 2 SKILL_CH_SWORD_BASE_01");

  EXPECT_EQ(Answer("skillbar 51 77"), "fail: skillbar <slot 0..50> <skill>");
  EXPECT_EQ(Answer("skillbar 5 no such"), "fail: no learned skill no such");
  EXPECT_EQ(Answer("skillbar 50 SKILL_CH_SWORD_BASE_01"), "ok slot 50 = 2 SKILL_CH_SWORD_BASE_01");
  EXPECT_EQ(Answer("skillbar 1 2"),
            "fail: slot 1 did not take it (that row takes other kinds, see the log)");

  EXPECT_EQ(Answer("useitem 200"), "fail: no item 200");
  EXPECT_EQ(Answer("camera dist"), "fail: camera yaw|dist|pitch <number>");
  const net::OwnCharacterState& own = app_.Session().OwnCharacter();
  const auto left = [&own] {
    const auto draughts = std::ranges::find(own.Inventory, 61401u, &net::InventoryItem::RefId);
    return draughts == own.Inventory.end() ? 0 : draughts->Count;
  };
  const int before = left();
  // Both wait, the thing until the server has answered, whatever else is gained meanwhile.
  Order("!next UseItem late 1500");
  // Run instead of Answer, which would wait for the draught before the camera could be asked. The
  // server holds back its reply to the draught, so the camera's answer comes first though it was
  // asked second. The gold gained in between must not pass for the use of the draught.
  answers_.clear();
  Run("useitem small red draught");
  Order("!gold 5");
  Run("camera distance 30");
  ASSERT_TRUE(app_.Until([&] { return answers_.size() == 2; }));
  EXPECT_THAT(answers_, ElementsAre(MatchesRegex("camera distance 30 -> ok yaw .* dist 30.0"),
                                    HasSubstr("-> ok used \"Small Red Draught\" slot ")));
  EXPECT_THAT(answers_.back(),
              testing::EndsWith("now x" + std::to_string(before - 1) + " Small Red Draught"));
  EXPECT_EQ(left(), before - 1);
}

class QuestWordsTest : public ConsoleWordsTest {
 protected:
  QuestWordsTest() : ConsoleWordsTest(Peopled()) {
    user_ = "ben";
    character_ = "Corvin";
  }
  // Static, because it makes the argument for the base's constructor, when the object has no base
  // yet.
  static sample::Scenario Peopled() {
    sample::Scenario scenario = sample::Quiet();
    scenario.Crowd = 1;
    scenario.People = true;
    scenario.Land = tests::SampleGame().string();
    return scenario;
  }
};

TEST_F(QuestWordsTest, WorksAQuestFromItsOfferToItsReward) {
  EXPECT_EQ(Answer("quest"), "ok 0 quests | completed 0");
  EXPECT_EQ(Answer("quest sing"), "fail: quest list|state|accept|turnin|reward|walk|box|auto|stop");
  EXPECT_EQ(Answer("quest accept 53"), "fail: no NPC window (talk first)");
  EXPECT_EQ(Answer("quest reward"), "fail: no reward window");
  EXPECT_EQ(Answer("quest walk 53"), "fail: not held: 53");
  // The closing "chain" is taken off and not looked for, so the answer names only "no such".
  EXPECT_EQ(Answer("quest auto no such chain"), "fail: no quest no such");
  EXPECT_EQ(Answer("quest stop"), "ok nothing ran");

  ASSERT_TRUE(app_.Until([&] { return app_.Get<Stage>().Entities().Entities.size() > 5; }));
  EXPECT_EQ(Answer("talk crag ram"), "fail: no NPC crag ram");
  EXPECT_THAT(Answer("talk smith"), StartsWith("ok Npc "));
  EXPECT_THAT(Answer("npcmenu Talk"), HasSubstr("A Coat in Time [SN_QNO_CH_SMITH_1]"));
  EXPECT_THAT(Answer("quest accept 53"),
              StartsWith("fail: no line for Accept QNO_CA_POTION_1 in window: 1. "));
  // The first accept picks the quest's line and only leads to a next page, with no quest held; the
  // second presses that page's first line and takes the quest.
  EXPECT_THAT(Answer("quest accept coat in"),
              MatchesRegex("ok pressed [0-9], now window: 1. .*, 0 quests held"));
  EXPECT_EQ(Answer("quest accept"), "ok pressed 1, now no window, 1 quests held");
  lines_.clear();
  EXPECT_EQ(Answer("quest state 061"),
            "ok quest 61 QNO_CH_SMITH_1 \"A Coat in Time\" state 1 0/1 |   goal 1 open [0/1] Fetch "
            "NPC_CH_WAREHOUSE_M Bring the key to Storekeeper Edda");
  EXPECT_EQ(lines_.size(), 2u);
  EXPECT_EQ(Answer("quest walk 61"), "ok walking: talk to Storekeeper Edda at X:6405 Y:1020");
  EXPECT_EQ(Answer("quest box 61"), "ok the confirm box is open");
  app_.Get<Stage>().Hud().Questions.CloseAll();
  EXPECT_EQ(Answer("quest auto coat in chain"),
            "ok auto quest 61 QNO_CH_SMITH_1 ToGoal to Storekeeper Edda, next quests too");
  EXPECT_THAT(Answer("state"),
              ContainsRegex("quest walk 0, auto quest [A-Za-z]+ quest 61 A Coat in Time npc "));
  EXPECT_EQ(Answer("quest stop"), "ok stopped");
  // Quest 68 is held but has no data to walk by, so walk fails and box opens nothing. It is taken
  // away again because the counts below expect quest 61 alone.
  Order("!task 68");
  ASSERT_TRUE(app_.Until([&] { return app_.Get<Stage>().Own().Quests.size() == 2; }));
  EXPECT_EQ(Answer("quest walk 68"), "fail: no data");
  EXPECT_EQ(Answer("quest box 68"), "ok no box (see the notice)");
  Order("!task 68 off");
  ASSERT_TRUE(app_.Until([&] { return app_.Get<Stage>().Own().Quests.size() == 1; }));

  Answer("talk storekeeper");
  Answer("npcmenu Talk");
  // The same word also works through the talk of a quest already held: the count stays 1, and the
  // goal goes from 0/1 to 1/1.
  Answer("quest accept 61");
  EXPECT_EQ(Answer("quest accept"), "ok pressed 1, now no window, 1 quests held");
  EXPECT_THAT(Answer("quest state 61"), HasSubstr(" state 8 1/1 COMPLETE npcs 2000 | "));
  Answer("talk smith");
  Answer("npcmenu Talk");
  // Turning in opens the reward window, but the quest is still held. This reward needs a pick
  // first; choosing thing 0 lets the same word take it, and only then does the count fall to 0.
  EXPECT_THAT(Answer("quest turnin"),
              MatchesRegex("ok pressed 1, now no window, reward window open, 1 quests held"));
  EXPECT_EQ(Answer("npcmenu"), "fail: no NPC window (the reward window is open: quest reward)");
  EXPECT_EQ(Answer("quest reward"), "ok the window waits for a pick, 1 quests held");
  Answer("open Quest.ChooseThing(0)");
  EXPECT_EQ(Answer("quest reward"), "ok taken, 0 quests held");
  EXPECT_EQ(Answer("quest state 61"), "fail: not held: 61 (completed)");
  EXPECT_EQ(Answer("quest list"), "ok 0 quests | completed 1: 61");
}

}  // namespace
}  // namespace devtools
