#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/handle.h"
#include "hud/keys/key_bindings.h"
#include "hud/kit/info_lines.h"

namespace engine {
class Texture;
}
namespace gamedata {
struct SkillRow;
}
namespace net {
struct InventoryItem;
struct OwnCharacterState;
struct PetRecord;
}  // namespace net

namespace hud {

struct QuickSlotEntry;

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

  engine::Callback<void()> MenuAction{*this,
                                      "MenuAction"};  // the way out of the world: log out, or back
  // Whether the server has titles to manage; unfilled: yes.
  engine::Callback<bool()> TitleManagerShown{*this, "TitleManagerShown"};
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
  engine::Callback<std::vector<InfoLine>(const gamedata::SkillRow&)> SkillTipOf{*this,
                                                                                "SkillTipOf"};
  // Of a thing that can't be worn, or has worn out.
  engine::Callback<int(const QuickSlotEntry&)> QuickSlotMarkOf{*this, "QuickSlotMarkOf"};

  // 0 enemy players, else monsters; 1 monsters; 2 enemy players.
  engine::Callback<void(int mode)> SetTargetMode{*this, "SetTargetMode"};
  engine::Callback<int()> TargetModeNow{*this, "TargetModeNow"};

  engine::Callback<void()> UseBerserk{*this, "UseBerserk"};

  // How long berserk lasts at the own level; negative: unknown.
  engine::Callback<int()> BerserkFilterSeconds{*this, "BerserkFilterSeconds"};

  // Who serves the own character: the guild's soldier (0: none) and its health, of 1; a pet or the
  // ride by its id.
  engine::Callback<std::uint32_t()> OwnSoldier{*this, "OwnSoldier"};
  engine::Callback<engine::Handle<engine::Texture>()> SoldierIcon{*this, "SoldierIcon"};
  engine::Callback<float()> SoldierHealth{*this, "SoldierHealth"};
  engine::Callback<const net::PetRecord*(std::uint32_t uniqueId)> PetInfoFor{*this, "PetInfoFor"};
};

}  // namespace hud
