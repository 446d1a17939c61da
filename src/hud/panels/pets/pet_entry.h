#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// What those who serve the own character can be told, from any part of the interface.
enum class PetCommand : std::uint8_t {
  Page,  // opens and closes its window
  Mount,
  GetOff,
  SendAway,
  SetFree,  // a hired one, for good
  Follow,
  Attack,
  Aggressive,  // it strikes those who strike its master,
  Defensive,   // or doesn't
};

struct PetButton {
  PetCommand Does = PetCommand::Page;
  engine::Handle<engine::Texture> Icon;
  bool Enabled = true;
};

// One of them, as bar, frame and window show it.
struct PetEntryView {
  std::uint32_t Id = 0;
  engine::Handle<engine::Texture> Icon;
  std::string_view Name;
  int Level = 0;                // 0: it has none
  float Health = 1;             // of 1
  std::optional<float> Hunger;  // the same: how full it is; none: it is never hungry
  std::array<PetButton, 6> Commands;
  std::size_t CommandCount = 0;
  std::span<const PetButton> Buttons() const { return {Commands.data(), CommandCount}; }
};

// Icon, health and hunger below each other, in frame units.
constexpr float PetEntryHeight(bool hasSecondBar) {
  return hasSecondBar ? 59 : 53;
}
void DrawPetEntry(engine::Gui& gui, const SkinPainter& skin, engine::Vec2 at,
                  const PetEntryView& entry, bool current);
// A rounded gauge with a pale line around it.
void DrawHudBar(engine::Gui& gui, engine::Rect at, float share, engine::Color fill);

// Its buttons beside each other; answers the one that was pressed.
constexpr float PetCommandHeight = 36;
float PetCommandWidth(std::size_t buttons);
std::optional<PetCommand> DrawPetCommandBar(engine::Gui& gui, const SkinPainter& skin,
                                            engine::Vec2 at, std::span<const PetButton> buttons);

}  // namespace hud
