#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "hud/keys/key_bindings.h"
#include "hud/kit/info_lines.h"

namespace net {
struct InventoryItem;
struct OwnCharacterState;
}  // namespace net

namespace hud {

// What the panels themselves ask and tell; each window has callbacks of its own. The features fill
// them once, and the start check names those that nobody filled.
struct HudCallbacks : engine::CallbackOwner {
  engine::Callback<const net::OwnCharacterState*()> OwnCharacter{
      *this, "OwnCharacter"};  // null: nobody yet

  engine::Callback<void(std::string_view event)> PlaySound{*this, "PlaySound"};
  engine::Callback<bool()> KeysOff{*this, "KeysOff"};  // the player wants no shortcut keys
  engine::Callback<bool()> LensFlare{*this,
                                     "LensFlare"};  // he wants the sun's rings in the picture
  engine::Callback<void(const KeyAction&)> PcKey{*this,
                                                 "PcKey"};  // those that the HUD can't do itself

  // Pages of the server's operator: "Website", "Discord".
  engine::Callback<bool(std::string_view name)> HasSideLink{*this, "HasSideLink"};
  engine::Callback<void(std::string_view name)> OpenSideLink{*this, "OpenSideLink"};

  // Lines for the player: 0 ordinary, 1 gains, 3 bad states, 4 party, 5 requests and results, 6
  // tips.
  engine::Callback<void(std::string_view text, int kind)> AddSystemLogLine{*this,
                                                                           "AddSystemLogLine"};
  // Large, across the screen for some seconds, as operators' announcements are.
  engine::Callback<void(std::string_view text)> AddNotice{*this, "AddNotice"};
  // One of the game's own, by its category and code.
  engine::Callback<void(int category, int code)> ShowGameMessage{*this, "ShowGameMessage"};

  // What a tip says of a thing, in whatever bag it lies.
  engine::Callback<std::vector<InfoLine>(const net::InventoryItem&)> ItemLines{*this, "ItemLines"};

  // Quick slots; the kinds of entries are the servers', 0 empties a slot.
  engine::Callback<void(int slot)> SlotPressed{*this, "SlotPressed"};
  engine::Callback<void(int slot, std::uint8_t kind, std::uint32_t id)> SetSlot{*this, "SetSlot"};
  engine::Callback<bool(int slot, std::uint8_t kind, std::uint32_t id)> SlotFits{*this, "SlotFits"};

  // 0 enemy players, else monsters; 1 monsters; 2 enemy players.
  engine::Callback<void(int mode)> SetTargetMode{*this, "SetTargetMode"};
  engine::Callback<int()> TargetModeNow{*this, "TargetModeNow"};

  engine::Callback<void()> UseBerserk{*this, "UseBerserk"};
  engine::Callback<void()> ExchangeRequest{*this, "ExchangeRequest"};  // to whoever is faced
};

}  // namespace hud
