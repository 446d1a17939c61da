/*
 * Checks the developer console from a line of text to the answer in the log. A line is parsed into
 * a verb and arguments, the console runs the handler added for the verb, and its answer is logged
 * with an arrow, where the fixture collects it. Later tests put state commands and a command
 * source on the same console, and the last one runs a command in a whole app that joins a practice
 * server.
 */
#include "devtools/console/dev_console.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sys/stat.h>

#include "app/world/world_entry.h"
#include "devtools/console/command_source.h"
#include "devtools/console/state_commands.h"
#include "devtools/dev_tools.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/log.h"
#include "gamedata/store/game_data_context.h"
#include "login/connection/passcode_flow.h"
#include "sample/server/practice_server.h"
#include "support/app_tester.h"
#include "support/sample_game.h"
#include "support/temporary_folder.h"

namespace devtools {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The verb is lowered while arguments keep their case, quotes hold words together, and a quote
// left open runs to the end of the line. A byte order mark is dropped, and remarks and blank lines
// yield no command.
TEST(DevCommandLine, IsReadFromText) {
  const struct {
    const char* Text;
    std::vector<std::string> Words;  // the verb first
  } cases[] = {
      {"  Talk  \"Old Smith\" 3 ", {"talk", "Old Smith", "3"}},
      {"\xEF\xBB\xBFstate", {"state"}},
      {"say \"\" \"open end", {"say", "", "open end"}},
      {"# state", {}},
      {"  // state", {}},
      {" \t ", {}},
  };
  for (const auto& each : cases) {
    const auto command = ParseDevCommandLine(each.Text);
    std::vector<std::string> words;
    if (command) {
      words = command->Args;
      words.insert(words.begin(), command->Verb);
    }
    EXPECT_EQ(words, each.Words) << each.Text;
  }
  const auto command = *ParseDevCommandLine("gm /make a 5");
  // Rest counts from the arguments, not the verb: they are /make, a and 5, so index 1 gives "a 5".
  EXPECT_EQ(command.Rest(1), "a 5");
  EXPECT_EQ(command.Rest(3), "");
  EXPECT_FALSE(command.Arg(3));
}

TEST(DevCommandLine, ReadsValues) {
  EXPECT_EQ(ParseDevBool(" Yes "), true);
  EXPECT_EQ(ParseDevBool("OFF"), false);
  EXPECT_EQ(ParseDevBool("y"), std::nullopt);
  using Words = std::vector<std::string>;
  for (const Words& point : {Words{"100,200"}, Words{"100,", "200"}, Words{"100", "200"}})
    EXPECT_EQ(ParseDevPoint(point, 0), engine::Vec2(100, 200)) << point[0];
  for (const Words& broken : {Words{"100"}, Words{"a,b"}, Words{"100,"}, Words{}})
    EXPECT_EQ(ParseDevPoint(broken, 0), std::nullopt);
  EXPECT_EQ(SplitDevKeyValue(" Range = 3 "), std::pair(std::string("range"), std::string("3")));
  EXPECT_FALSE(SplitDevKeyValue("=3"));
  EXPECT_FALSE(SplitDevKeyValue("range"));
  const Words items{"Buy", "Buy more"};
  // An item is picked by its text in any case, by a part of it, or by a number counted from 1.
  // "buy" gives 0 although "Buy more" holds it too, and "2" gives 1; 0 and 3 fall outside the two
  // items.
  for (const auto& [text, index] : {std::pair("buy", 0), std::pair("more", 1), std::pair("2", 1),
                                    std::pair("3", -1), std::pair("0", -1), std::pair("", -1)})
    EXPECT_EQ(PickDevIndex(items, text), index) << text;
}

class DevConsoleTest : public testing::Test {
 protected:
  void Run(const char* text) { console_.RunDevCommand(*ParseDevCommandLine(text)); }
  std::vector<std::string> TakeReplies() { return std::exchange(replies_, {}); }

  bool inWorld_ = false;
  DevConsole console_{[this] { return inWorld_; }};
  std::vector<std::string> replies_;
  // Declared after replies_, so it is destroyed before the list that its callback fills.
  engine::Subscription hears_ =
      engine::ReceiveLog(engine::LogThread::Logging, [this](const engine::LogLine& line) {
        // Only lines with an arrow are replies; the 7 is the length of "DEVCMD " with its space.
        if (line.Text.find(" -> ") != std::string::npos)
          replies_.push_back(line.Text.substr(line.Text.find("DEVCMD ") + 7));
      });
};

TEST_F(DevConsoleTest, AnswersEachCommandOnce) {
  // Only the first of the two replies may come out, with its line break turned into a bar.
  console_.Add("twice", [this](const DevCommandLine& command) {
    console_.ReplyDevCommand(command, "ok a\r\nb");
    console_.ReplyDevCommand(command, "ok again");
  });
  console_.Add("broken", [](const DevCommandLine&) { throw std::runtime_error("no such thing"); });
  Run("HELP");
  Run("twice");
  Run("what");
  inWorld_ = true;
  Run("twice");
  Run("what");
  Run("broken");
  // A reply repeats the command as typed, HELP and not help. Outside the world an unknown verb
  // gets the same refusal as a known one, and an exception from a handler becomes a fail with its
  // text.
  EXPECT_THAT(TakeReplies(), ElementsAre("HELP -> ok 15 lines", "twice -> fail: not in the world",
                                         "what -> fail: not in the world", "twice -> ok a | b",
                                         "what -> fail: unknown command what (help lists them)",
                                         "broken -> fail: no such thing"));
}

TEST_F(DevConsoleTest, TellsTheStateAndClosesWindows) {
  StateCommands state(console_);
  // Camera is added before Client but told after it, so the reply has an order of its own. A line
  // that returns nullopt is left out.
  state.AddLine(StateCommands::Line::Camera, [] { return "camera"; });
  state.AddLine(StateCommands::Line::Macro, [] { return std::nullopt; });
  state.AddLine(StateCommands::Line::Client, [] { return "client"; });
  std::string closed;
  for (const char* name : {"worldmap", "skills"})
    state.AddWindow(
        name, [&, name] { return closed.find(name) == closed.npos; },
        [&, name] { closed += name; });
  EXPECT_THROW(state.AddWindow("wardrobe", {}, {}), std::invalid_argument);
  Run("state");
  inWorld_ = true;
  Run("state");
  Run("close");
  Run("close");
  EXPECT_THAT(TakeReplies(),
              ElementsAre("state -> ok client", "state -> ok client | camera",
                          "close -> ok closed skills,worldmap", "close -> ok closed nothing"));
}

TEST_F(DevConsoleTest, RunsAFileInOrderAndAPipeAtOnce) {
  engine::Engine engine({.Screen = engine::ScreenKind::None});
  struct Host : engine::Component {};
  auto& host = engine.Objects().Create("host").Add<Host>();
  const tests::TemporaryFolder folder;
  inWorld_ = true;
  bool arrived = false;
  console_.Add("walk", [&](const DevCommandLine& command) {
    host.Start(console_.ReplyDevCommandWhen(
        command, 1000, [&] { return arrived; }, [] { return "ok there"; },
        [] { return "fail: lost"; }));
  });
  const auto run = [&](const std::string& path) {
    arrived = false;
    CommandSource source(console_);
    source.Path = path;
    // The source must open the pipe before the writer does: opening a FIFO for writing blocks
    // until it has a reader, so the test would hang on the next line.
    source.Tick(0);
    std::ofstream writer(path);
    const auto write = [&](std::string_view text) {
      writer << text << std::flush;
      source.Tick(0);
    };
    write("help\nwalk\n\nhe");
    write("lp");
    source.Tick(1);  // the last line needs no line break
    auto before = TakeReplies();
    arrived = true;
    for (int i = 0; i < 3; ++i) engine.StepFrame();
    source.Tick(1);
    // Marks the arrival among the replies. From a pipe the second help is answered before it,
    // while a file holds that line back until walk has answered.
    before.push_back("there");
    std::ranges::move(TakeReplies(), std::back_inserter(before));
    return before;
  };
  const std::string pipe = (folder / "pipe").string(), file = (folder / "file").string();
  ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
  std::ofstream(file).flush();
  const char *const help = "help -> ok 15 lines", *const walk = "walk -> ok there";
  EXPECT_THAT(run(pipe), ElementsAre(help, help, "there", walk));
  EXPECT_THAT(run(file), ElementsAre(help, "there", walk, help));
}

TEST(DevConsole, OpensTheChangeOfThePinInTheWorld) {
  sample::Scenario scenario;
  // Port 0 lets the system choose a free port, which server.Port() then tells.
  scenario.Port = 0;
  scenario.Crowd = 0;
  const sample::PracticeServer server(scenario);
  tests::AppTester app({"-nostartcheck", "-pk2dir", tests::SampleGame().string()}, JoinDevTools,
                       engine::ScreenKind::WhenRead);
  app.Start();
  const auto change = [&] {
    app.Get<DevConsole>().RunDevCommand(*ParseDevCommandLine("changepin"));
  };
  const auto& form = app.Get<login::PasscodeFlow>().Change;
  change();
  EXPECT_FALSE(form.IsOpen());
  const auto& data = app.Get<gamedata::GameDataContext>();
  ASSERT_TRUE(app.Until([&] { return data.State() == gamedata::StoreState::Ready; }));
  ASSERT_TRUE(app.EnterWorld(server.Port(), "anna", "Aldis"));
  ASSERT_TRUE(app.Until([&] { return app.Get<app::WorldEntry>().WorldOpen(); }));
  change();
  EXPECT_TRUE(form.IsOpen());
}

}  // namespace
}  // namespace devtools
