/*
 * Uses the screen as hands do, with little thought for what lies under them, and also plays the
 * power save mode. Pressing, dragging and holding take their points from the controls that the
 * interface reports, while TapAnywhere takes any point. GoToSleep, AnswerByNight and WakeUp hang
 * together by ViewState's PowerSaveOn: the first needs it off, the other two need it on.
 */
#include <algorithm>
#include <fmt/format.h>

#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "dice/deeds.h"
#include "engine/gui/gui_system.h"
#include "engine/input/keys.h"
#include "hud/panels/touch/touch_buttons.h"
#include "net/records/chat.h"
#include "world/entities/entity_lookups.h"
#include "world/terrain/view_state.h"

namespace dice {
namespace {

// Bounds the points drawn at random, so it must use the same measure as the taps and drags.
constexpr engine::Vec2 Screen{1280, 720};

// Any control that shows, grey or not: most of what a game has is a button somewhere.
bool PressAnything(Player& player) {
  const auto points = player.Engine().Interface().ControlPoints();
  const engine::Vec2* point = player.Any(points);
  if (!point) return false;
  player.With = fmt::format("at {:.0f},{:.0f}", point->x, point->y);
  player.Tap(*point);
  return true;
}

bool DragAnything(Player& player) {
  const auto points = player.Engine().Interface().ControlPoints();
  const engine::Vec2 *from = player.Any(points), *to = player.Any(points);
  // Both are drawn from the same list, so to is null only when from is. They may also be the same
  // point.
  if (!from) return false;
  // A single draw scales both sides, so the end lies on the screen's diagonal: 0.5 gives 640,360.
  const engine::Vec2 end = player.OneIn(5) ? Screen * player.Dice.Float() : *to;
  player.With = fmt::format("{:.0f},{:.0f} to {:.0f},{:.0f}", from->x, from->y, end.x, end.y);
  player.Drag(*from, end);
  return true;
}

// What it is for, and what else can be done with it.
bool HoldAnything(Player& player) {
  const auto points = player.Engine().Interface().ControlPoints();
  const engine::Vec2* point = player.Any(points);
  if (!point) return false;
  player.With = fmt::format("at {:.0f},{:.0f}", point->x, point->y);
  player.Hold(*point);
  return true;
}

bool TapAnywhere(Player& player) {
  const engine::Vec2 point{player.Dice.Float(0, Screen.x), player.Dice.Float(0, Screen.y)};
  player.With = fmt::format("at {:.0f},{:.0f}", point.x, point.y);
  player.Tap(point);
  return true;
}

bool TypeSomething(Player& player) {
  // With the empty text nothing is typed, and Return is pressed alone.
  constexpr std::string_view Texts[] = {"7", "999999", "0", "Aldis", "hello", "/sit", "-1", ""};
  const std::string_view* text = player.Any(Texts);
  player.With = *text;
  player.Type(*text);
  player.Press(engine::Key::Return);
  return true;
}

bool GoToSleep(Player& player) {
  if (player.Get<world::ViewState>().PowerSaveOn) return false;
  player.Hud().TouchButtons->EnterPowerSave();
  return true;
}

// Two who have whispered: what he has begun to write to one isn't for the other.
bool AnswerByNight(Player& player) {
  constexpr const char* Friends[] = {Player::CompanionsName, "Piers"};
  auto& screen = player.Get<automation::PowerSaveScreen>();
  if (!player.Get<world::ViewState>().PowerSaveOn || screen.FullBlack) return false;
  const auto& log = player.Get<automation::SleepJournal>().MessageLog.Entries;
  // Counts whispers that came in from this name; his own answers are marked Outgoing and don't
  // count.
  const auto wrote = [&log](std::string_view who) {
    return std::ranges::any_of(log, [who](const automation::SleepMessage& one) {
      return one.Channel == net::ChatKind::Whisper && !one.Outgoing && one.Name == who;
    });
  };
  // Until both have whispered, the call only brings that about: whoever isn't found is called up
  // first, then told to whisper. The answer is left to a later call.
  if (!std::ranges::all_of(Friends, wrote)) {
    if (!player.Hud().Chat) return false;
    for (const char* who : Friends) {
      if (!world::FindPlayerByName(player.Registry(), who))
        player.Say(fmt::format("!person {} 33 yes", who));
      player.Say(fmt::format("!as {} whisper {} Are you there?", who, player.Own().Name));
    }
    return true;
  }
  const std::string sender = *player.Any(Friends);
  player.With = sender;
  automation::ReplyBox& box = screen.Tabs.Reply();
  // Read before OpenReplyBox, which turns the box to the new sender.
  const bool begins = box.Target() != sender;
  screen.Tabs.SelectedTab = automation::SleepTabs::Messages;
  box.OpenReplyBox(sender);
  // The words stay unsent in the box, so that a later call for the other friend shows whether they
  // are kept apart.
  if (player.OneIn(2)) {  // he thinks of somebody else first
    player.Type("I wanted ");
    return true;
  }
  player.Type("good night");
  player.Press(engine::Key::Return);
  if (begins)
    player.Sees.ExpectAsk<net::SendChat>(
        "What he writes to " + sender + " by night is for nobody else, and whole",
        [sender](const net::SendChat& ask) {
          // The field hears him a moment after the tap.
          return ask.Receiver == sender && std::string_view("good night").ends_with(ask.Text);
        },
        Witness::Comes::Maybe);
  return true;
}

// Behind the dark screen there is little else to press.
bool WakeUp(Player& player) {
  if (!player.Get<world::ViewState>().PowerSaveOn) return false;
  // A level drag of 242 to the right, from the knob to the end of its way.
  constexpr engine::Vec2 Knob{523, 77}, End{765, 77};
  player.Drag(Knob, End);
  return true;
}

constexpr Deed Rows[] = {{"wake up", 24, WakeUp},
                         {"sleep", 3, GoToSleep},
                         {"answer by night", 60, AnswerByNight},
                         {"press", 60, PressAnything},
                         {"drag", 12, DragAnything},
                         {"hold", 12, HoldAnything},
                         {"tap", 8, TapAnywhere},
                         {"type", 6, TypeSomething}};

}  // namespace

std::span<const Deed> HandDeeds() {
  return Rows;
}

}  // namespace dice
