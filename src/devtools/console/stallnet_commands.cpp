/*
 * Works the window of the stall network by console command. Press handles the window itself,
 * meaning filters, pages and rows, and leaves the chosen offer and the buying question to Trade.
 * Both return a text that starts with "ok" or "fail". The handler uses this prefix: for verbs that
 * ask the server, an "ok" is held back until the network is idle and may still turn into a
 * refusal.
 */
#include "devtools/console/stallnet_commands.h"

#include <fmt/format.h>
#include <memory>
#include <string>

#include "devtools/console/dev_console.h"
#include "devtools/staging/stage.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/trade/stall_network.h"
#include "hud/game_hud.h"

namespace devtools {
namespace {

constexpr const char* NoRow = "fail: no row chosen";

class StallNetCommands {
 public:
  explicit StallNetCommands(const Stage& stage) : stage_(stage) {}

  // Must be checked before Window(), which follows the pointer as it is; the handler does so ahead
  // of each verb.
  bool HasWindow() const { return static_cast<bool>(stage_.Hud().StallNet); }
  hud::StallNetworkWindow& Window() const { return *stage_.Hud().StallNet; }
  features::StallNetwork& Network() const { return stage_.Get<features::StallNetwork>(); }

  std::string Press(const std::string& verb, const DevCommandLine& command) const {
    hud::StallNetworkWindow& window = Window();
    // Read for any verb, though only some use it. It is -1 if the word is missing or no number,
    // and the window's methods then have to refuse it.
    const int number = NumberOf(command);
    if (verb == "open") {
      if (!window.Open) window.OpenStallNetwork();
      return window.Open ? "ok open" : "fail: refused (not in town)";
    }
    if (verb == "close") {
      window.Close();
      return "ok closed";
    }
    if (verb == "search") {
      if (!window.Open) return "fail: the window is closed";
      window.PressSearch();
      const std::string& asked = Network().LastRequest();
      // The press itself returns nothing, so the last request is consulted: this prefix means that
      // a search went out, and any other text is given as the reason for the failure.
      return (asked.starts_with("0x7461") ? "ok " : "fail: ") + asked;
    }
    if (verb == "class") return window.ChooseClass(number) ? "ok" : "fail: class index";
    if (verb == "type") return window.ChooseType(number) ? "ok" : "fail: type index";
    if (verb == "degree") return window.ChooseDegree(number) ? "ok" : "fail: degree index";
    // Pages and rows are counted from 1 here but from 0 in the window: "page 3" becomes TurnTo(2)
    // and "select 1" becomes SelectRow(0). Class, type and degree are passed on unchanged.
    if (verb == "page")
      return window.TurnTo(number - 1)
                 ? fmt::format("ok page {} of {}", number, window.Results.Pages())
                 : "fail: page n";
    if (verb == "select") return window.SelectRow(number - 1) ? "ok" : "fail: row";
    if (verb == "sort")
      return window.SortBy(engine::ToLower(command.Arg(1).value_or("")))
                 ? "ok"
                 : "fail: number|level|name|quantity|price";
    return Trade(verb);
  }

 private:
  static int NumberOf(const DevCommandLine& command) {
    const auto word = command.Arg(1);
    return word ? engine::ParseInteger<int>(*word).value_or(-1) : -1;
  }

  // What is done with the chosen offer, and with the question about it.
  std::string Trade(const std::string& verb) const {
    const hud::ShownOffer* chosen = Window().Chosen();
    if (verb == "whisper") {
      if (!chosen) return NoRow;
      // Copied first, since the chosen offer belongs to the window and the reply needs the name
      // after the window has acted.
      const std::string seller = chosen->Offer.SellerName;
      Window().Whisper(seller);
      return "ok whisper to " + seller;
    }
    if (verb == "buy") {
      if (!chosen) return NoRow;
      const std::string asked = Window().Buy(hud::ShownOffer(*chosen));
      return (asked.starts_with("confirm") ? "ok " : "fail: ") + asked;
    }
    // Confirming fails if there is no question to answer, whereas cancelling is "ok" either way.
    if (verb == "confirm") return Network().AnswerBuy(true) ? "ok" : "fail: no confirm box";
    if (verb != "cancel") return "fail: unknown '" + verb + "'";
    Network().AnswerBuy(false);
    return "ok";
  }

  const Stage& stage_;
};

}  // namespace

// Whatever asks the server is answered once that has done so.
void AddStallNetCommands(DevConsole& console, const Stage& stage) {
  console.Add("stallnet", [&console, &stage,
                           commands = StallNetCommands(stage)](const DevCommandLine& command) {
    constexpr double LongestWait = 20;
    if (!commands.HasWindow()) return console.ReplyDevCommand(command, "fail: no window");
    const std::string verb = engine::ToLower(command.Arg(0).value_or("show"));
    if (verb == "show") {
      console.LogDevCommandLines(commands.Window().StateLines());
      return console.ReplyDevCommand(command, "ok");
    }
    const std::string reply = commands.Press(verb, command);
    const bool asks = verb == "open" || verb == "search" || verb == "confirm";
    if (!asks || !reply.starts_with("ok")) return console.ReplyDevCommand(command, reply);
    // Runs later, so it holds copies. It serves for the idle network and for the end of the wait
    // alike: a refusal replaces the reply, otherwise the reply of the press stands.
    const auto tell = [commands, reply] {
      const std::string& refused = commands.Network().LastRefusal();
      return refused.empty() ? reply : "fail: " + refused;
    };
    stage.App().Start(console.ReplyDevCommandWhen(
        command, LongestWait, [commands] { return commands.Network().IsIdle(); }, tell, tell));
  });
}

}  // namespace devtools
