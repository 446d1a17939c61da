#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/callback.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

// What the panels themselves ask and tell; each window has callbacks of its own. The features fill
// them whenever a HUD is made, and the start check names those that nobody filled.
struct HudCallbacks {
  engine::Callback<const net::OwnCharacterState*()> OwnCharacter;  // null: nobody yet

  engine::Callback<void(std::string_view event)> PlaySound;
  engine::Callback<bool()> KeysOff;          // the player wants no shortcut keys
  engine::Callback<bool()> LensFlare;        // he wants the sun's rings in the picture
  engine::Callback<void(int action)> PcKey;  // of those that open no window

  engine::Callback<void()> MenuAction;  // the menu's way out: log out, or back
};

}  // namespace hud
