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
struct OwnCharacterState;
struct PetRecord;
}  // namespace net

namespace hud {

struct QuickSlotEntry;

// What the panels themselves ask and tell; each window has callbacks of its own. The features fill
// them whenever a HUD is made, and the start check names those that nobody filled.
struct HudCallbacks {
  engine::Callback<const net::OwnCharacterState*()> OwnCharacter;  // null: nobody yet

  engine::Callback<void(std::string_view event)> PlaySound;
  engine::Callback<bool()> KeysOff;                // the player wants no shortcut keys
  engine::Callback<bool()> LensFlare;              // he wants the sun's rings in the picture
  engine::Callback<void(const KeyAction&)> PcKey;  // those that the HUD can't do itself

  engine::Callback<void()> MenuAction;  // the way out of the world: log out, or back
  // Whether the server has titles to manage; unfilled: yes.
  engine::Callback<bool()> TitleManagerShown;
  // Pages of the server's operator: "Website", "Discord".
  engine::Callback<bool(std::string_view name)> HasSideLink;
  engine::Callback<void(std::string_view name)> OpenSideLink;

  // Lines for the player: 0 ordinary, 1 gains, 3 bad states, 4 party, 5 requests and results, 6
  // tips.
  engine::Callback<void(std::string_view text, int kind)> AddSystemLogLine;
  // One of the game's own, by its category and code.
  engine::Callback<void(int category, int code)> ShowGameMessage;

  // Quick slots; the kinds of entries are the servers', 0 empties a slot.
  engine::Callback<void(int slot)> SlotPressed;
  engine::Callback<void(int slot, std::uint8_t kind, std::uint32_t id)> SetSlot;
  engine::Callback<bool(int slot, std::uint8_t kind, std::uint32_t id)> SlotFits;
  engine::Callback<std::vector<InfoLine>(const gamedata::SkillRow&)> SkillTipOf;
  // Of a thing that can't be worn, or has worn out.
  engine::Callback<int(const QuickSlotEntry&)> QuickSlotMarkOf;

  // 0 enemy players, else monsters; 1 monsters; 2 enemy players.
  engine::Callback<void(int mode)> SetTargetMode;
  engine::Callback<int()> TargetModeNow;

  engine::Callback<void()> UseBerserk;

  // How long berserk lasts at the own level; negative: unknown.
  engine::Callback<int()> BerserkFilterSeconds;

  // Who serves the own character: the guild's soldier (0: none) and its health, of 1; a pet or the
  // ride by its id.
  engine::Callback<std::uint32_t()> OwnSoldier;
  engine::Callback<engine::Handle<engine::Texture>()> SoldierIcon;
  engine::Callback<float()> SoldierHealth;
  engine::Callback<const net::PetRecord*(std::uint32_t uniqueId)> PetInfoFor;
};

}  // namespace hud
