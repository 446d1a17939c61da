/*
 * Checks that the server's words reach the player, and that a question with a countdown goes when
 * its time is up. Messages are noted as they are heard and settled in the frame hook, where a
 * growing count of lines in the system log is the proof.
 */
#include "net/records/messages.h"

#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "engine/gui/gui_system.h"
#include "engine/phone/phone_layer.h"
#include "features/messages/message_catalog.h"
#include "hud/game_hud.h"
#include "hud/panels/messages/system_log_panel.h"
#include "net/records/game_events.h"
#include "net/records/world.h"

namespace dice {
namespace {

// What the server refuses or tells in a code is said in words.
void TellsWhatIsRefused(Witness& see) {
  // Holds only the latest message: when several come between two frames, one new line answers for
  // them all.
  struct Told {
    std::uint64_t Lines = 0;
    std::string Awaited;
  };
  const auto told = std::make_shared<Told>();
  const auto await = [told](std::uint8_t category, std::uint16_t code) {
    const features::GameMessage* message = features::FindGameMessage(category, code);
    // A message that is known and has no key is meant to be silent. An unknown code is still
    // expected to give a line.
    if (!message || !message->Key.empty())
      told->Awaited = fmt::format("message {:04x} of {}", code, category);
  };
  see.Hears<net::CodedMessage>([await](const auto& one) { await(one.Category, one.Code); });
  see.Hears<net::RequestRefused>([await](const auto& one) { await(one.Category, one.Code); });
  see.Hears<net::SystemText>([told](const net::SystemText& text) { told->Awaited = text.Key; });
  see.Hears<net::NumberNotice>([told](const net::NumberNotice& text) { told->Awaited = text.Key; });
  see.EachFrame([&see, told] {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud || !hud->SystemLog) return;
    const std::uint64_t lines = hud->SystemLog->Lines().Added();
    // Taken out whether a line has come or not, so it is judged once. Without a log the hook has
    // returned before, and it goes on waiting.
    const std::string awaited = std::exchange(told->Awaited, {});
    if (std::exchange(told->Lines, lines) == lines && !awaited.empty())
      see.Fail(fmt::format("The server sends {}, and the player reads nothing", awaited));
  });
}

// A question that waits for so long is gone then.
void EndsQuestionsInTime(Witness& see) {
  struct Asked {
    std::string Text;
    double Left = 0, Until = 0;
  };
  see.EachFrame([&see, asked = Asked()]() mutable {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    // Forgets the question while it can't be judged; its deadline is then reckoned anew from the
    // seconds that are left.
    if (!hud || !hud->Questions.IsOpen() || see.Client.Engine().Interface().Alone ||
        see.Client.Engine().Phone().IsPaused() || !see.IsQuiet() || hud->SceneShows)
      return void(asked = {});
    const auto& shown = hud->Questions.Shown();
    constexpr double Late = 2;
    // Seen at 100 with 30 s left, it has to be gone by 132. In the next frame 29.9 isn't more than
    // 30, and the deadline stands.
    if (shown.Text != asked.Text || shown.SecondsLeft > asked.Left)
      asked = {shown.Text, shown.SecondsLeft, see.Now() + shown.SecondsLeft + Late};
    asked.Left = shown.SecondsLeft;  // the same one asked anew has more
    // A question with 0 seconds left has no countdown to overrun and isn't judged.
    if (asked.Left > 0 && see.Now() > asked.Until)
      see.Fail(fmt::format("A question should have gone: {}", asked.Text));
  });
}

constexpr Rule Rows[] = {TellsWhatIsRefused, EndsQuestionsInTime};

}  // namespace

std::span<const Rule> MessageRules() {
  return Rows;
}

}  // namespace dice
