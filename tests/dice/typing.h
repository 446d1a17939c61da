#pragma once

#include <string_view>

#include "dice/player.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"

namespace dice {

// As a keyboard does: each key with its letter, and then Return, so many seconds later.
inline void TypeLine(Player& player, std::string_view text, double later) {
  player.Sees.MoveHand();
  engine::InputScript& script = player.Engine().Inputs().Script();
  auto moment = engine::ScriptMoment::Time(player.Engine().Time().Time()).After(later);
  for (const char letter : text) {
    script.Tap(moment, letter);
    script.Type(moment, std::string_view(&letter, 1));
    moment = moment.After(0.1);
  }
  script.Tap(moment, engine::Key::Return);
}

}  // namespace dice
