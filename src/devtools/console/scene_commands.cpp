/*
 * Registers the commands that start and end scenes, give orders and pause a script, and gives the
 * stage a way to run console lines itself. The handlers and the RunLine hook refer to the console,
 * and the handlers to the stage as well, so both must outlive them. A scene reports trouble by
 * throwing std::runtime_error, which becomes a "fail:" reply.
 */
#include "devtools/console/scene_commands.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <stdexcept>

#include "devtools/console/dev_console.h"
#include "devtools/console/line_runner.h"
#include "devtools/staging/stage.h"
#include "engine/platform/numbers.h"
#include "net/records/chat.h"

namespace devtools {
namespace {

// Takes the command by value: the routine goes on after the handler has returned, when a reference
// to it might no longer be valid.
engine::Routine Wait(DevConsole& console, DevCommandLine command, double seconds) {
  co_await engine::Seconds(seconds);
  console.ReplyDevCommand(command, "ok");
}

// At a server it is said, as a player would.
std::string Obey(const Stage& stage, const std::string& order) {
  // "ok said" only means that the text was sent. Offline, the stage itself tells whether it knows
  // the order.
  if (stage.Session().IsOnline()) {
    stage.Session().Send(net::SendChat{.Text = order});
    return "ok said";
  }
  return stage.Order(order) ? "ok" : "fail: no such order";
}

}  // namespace

void AddSceneCommands(DevConsole& console, Stage& stage) {
  console.Add(std::string(DevConsole::Scene), [&](const DevCommandLine& command) {
    try {
      stage.Say(SplitDevCommandWords(command.Text));
      console.ReplyDevCommand(command, "ok");
    } catch (const std::runtime_error& error) {  // no fault of the client's
      console.ReplyDevCommand(command, std::string("fail: ") + error.what());
    }
  });
  console.Add("back", [&](const DevCommandLine& command) {
    // Without a name an empty string is passed on. The answer lists the scenes that ended.
    const auto ended = stage.Back(command.Arg(0).value_or(""));
    console.ReplyDevCommand(command, ended.empty()
                                         ? "fail: no such scene is on"
                                         : fmt::format("ok back {}", fmt::join(ended, ",")));
  });
  console.Add(std::string(DevConsole::Order), [&](const DevCommandLine& command) {
    console.ReplyDevCommand(command, Obey(stage, command.Text));
  });
  console.Add(
      "wait",
      [&](const DevCommandLine& command) {
        const auto seconds = engine::ParseNumber(command.Rest(0));
        if (!seconds) throw std::runtime_error("wait how many seconds?");
        stage.App().Start(Wait(console, command, *seconds));
      },
      true);
  // Turns a failed line into an exception, so that whoever runs it from the stage can't miss it.
  // Only the first failure is passed on.
  stage.RunLine = [&console](const std::string& line) {
    LineRunner runner(console);
    runner.Add(line);
    runner.Step();
    if (const auto failures = runner.Failures(); !failures.empty())
      throw std::runtime_error(failures.front());
  };
}

}  // namespace devtools
