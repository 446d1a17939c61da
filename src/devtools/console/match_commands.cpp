#include "devtools/console/match_commands.h"

#include <memory>

#include "devtools/console/dev_console.h"
#include "devtools/staging/stage.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/windows/party_match/party_match_window.h"

namespace devtools {

// Each is answered once the board, or whoever was asked, has done so; an answer to somebody who
// asks waits for him. So two scripts can find each other.
void AddMatchCommands(DevConsole& console, const Stage& stage) {
  console.Add("match", [&console, &stage](const DevCommandLine& command) {
    constexpr double LongestWait = 60;
    const auto& window = stage.Hud().PartyMatch;
    if (!window) return console.ReplyDevCommand(command, "fail: no window");
    const std::string verb = engine::ToLower(command.Arg(0).value_or("show"));
    const bool answers = verb == "accept" || verb == "refuse";
    const auto reply = std::make_shared<std::string>(verb == "show" ? "ok" : "");
    const auto press = [&window, command, verb, reply] {
      if (!reply->starts_with("ok"))
        *reply = window->PartyMatchCommand(verb, std::span(command.Args).subspan(1));
      return reply->starts_with("ok");
    };
    if (!answers) press();
    const auto tell = [&console, &window, reply] {
      console.LogDevCommandLines(window->StateLines());
      return *reply;
    };
    stage.App().Start(console.ReplyDevCommandWhen(
        command, LongestWait,
        [&window, answers, press] {
          return answers ? press() : !window->Shown().Waiting && !window->Waits();
        },
        tell, tell));
  });
}

}  // namespace devtools
