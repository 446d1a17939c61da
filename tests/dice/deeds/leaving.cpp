/*
 * Asks to leave and takes it back, or changes the PIN, and states beforehand what the client must
 * then send. ThinkBetterOfLeaving works in two turns, as the request has to run before it can be
 * called off. ChangePin fills the form field by field and submits it in a single call.
 */
#include "automation/hunt/auto_hunt.h"
#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "features/menu/logout.h"
#include "login/connection/passcode_flow.h"
#include "net/guard/guard_messages.h"
#include "net/records/characters.h"
#include "world/player/player_controller.h"

namespace dice {
namespace {

using Turn = Witness::Turn;

// He asks to leave, and while the seconds run he presses again, or simply walks on.
bool ThinkBetterOfLeaving(Player& player) {
  // A logout that already runs would blur whose request is being called off, so there must be
  // none.
  auto& logout = player.Get<features::Logout>();
  if (!player.HasScreen() || logout.IsLeaving()) return false;
  const bool fights = player.Get<automation::AutoHunt>().Engine().IsHunting() ||
                      player.Hud().World().Player->IsWalking();
  // What he types goes to a field, be it one that opens just now.
  const auto types = [&engine = player.Engine()] { return engine.Interface().HasKeyboard(); };
  // Walking is chosen only where the key can reach the character: with a field open it would be
  // typed, and somebody who hunts or walks already would not be starting to walk. In all other
  // cases he presses again.
  const bool walks =
      player.OneIn(2) && player.MayWalk() && !fights && !types() && player.HasFreeHands();
  player.With = walks ? "and walks on" : "and presses again";
  logout.RequestLogout(player.OneIn(2) ? net::LogoutMode::Restart : net::LogoutMode::Leave);
  const auto stays = player.Sees.Asked<net::CancelLogout>([](const auto&) { return true; });
  // It has to come true before the seconds are over: whoever is gone keeps nobody to his promise.
  player.Sees.ExpectInTurn(
      "He thinks better of leaving, and stays",
      {[&logout, &engine = player.Engine(), walks] {
         if (!logout.IsLeaving()) return Turn::Waits;
         if (!walks) {
           logout.RequestLogout(net::LogoutMode::Restart);
           return Turn::Comes;
         }
         const auto now = engine::ScriptMoment::Time(engine.Time().Time());
         engine::InputScript& script = engine.Inputs().Script();
         script.Add(now, {.Kind = engine::InputEventKind::KeyDown, .Code = engine::Key::Up});
         script.Add(now.After(0.6),
                    {.Kind = engine::InputEventKind::KeyUp, .Code = engine::Key::Up});
         return Turn::Comes;
       },
       [&logout, &see = player.Sees, stays, walks, types] {
         if (stays() && !logout.IsLeaving()) return Turn::Comes;
         engine::Random none(0);
         const bool may = Player(see.Client, none, see).MayWalk() && !types();
         return walks && !may ? Turn::Off : Turn::Waits;
       }});
  return true;
}

// He knows which one he has, or doesn't.
bool ChangePin(Player& player) {
  auto& flow = player.Get<login::PasscodeFlow>();
  if (!flow.IsOn()) return false;
  flow.OpenPasscodeChange();
  const std::size_t has = player.OneIn(2) ? 1 : 0;
  // Current, new and new again, in the order of the fields. With has at 1 he types Pins[1],
  // Pins[0], Pins[0].
  for (const std::string_view pin : {Pins[has], Pins[1 - has], Pins[1 - has]}) {
    for (const char key : pin) flow.Change.Press(key);
    flow.Change.NextField();
  }
  flow.Change.Ticked = player.OneIn(3);
  using Devices = net::ChangePin::Devices;
  const Devices devices = flow.Change.Ticked ? Devices::ForgetAll : Devices::Keep;
  // Stated before Submit, so that the message can't go out unseen. It is about what is sent, not
  // whether the PIN was the right one.
  player.Sees.ExpectAsk<net::ChangePin>(
      "He changes his PIN as he has typed it", [has, devices](const net::ChangePin& ask) {
        return ask.Current == Pins[has] && ask.New == Pins[1 - has] && ask.Remembered == devices;
      });
  flow.Change.Submit();
  return true;
}

constexpr Deed Rows[] = {{"think better of leaving", 20, ThinkBetterOfLeaving},
                         {"change the PIN", 8, ChangePin}};

}  // namespace

std::span<const Deed> LeaveDeeds() {
  return Rows;
}

}  // namespace dice
