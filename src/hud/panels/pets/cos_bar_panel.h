#pragma once

#include <span>

#include "hud/panels/hud_panel.h"
#include "hud/panels/pets/pet_entry.h"

namespace hud {

// All who serve the own character, beside each other: pets, what it rides, and its soldier. One of
// them is the current one; its commands lie below, unless they are folded away.
class CosBarPanel final : public HudPanel {
 public:
  explicit CosBarPanel(HudKit& kit) : HudPanel("CosBar", kit) {}

  engine::Callback<std::span<const PetEntryView>()> Entries{*this, "Entries"};
  engine::Callback<std::uint32_t()> Current{*this, "Current"};
  engine::Callback<void(std::uint32_t id)> Choose{*this, "Choose"};
  engine::Callback<void(std::uint32_t id, PetCommand)> Command{*this, "Command"};
  engine::Callback<void(bool shown)> Folded{*this, "Folded"};  // to be kept

  bool CommandsShown = true;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void Members(MemberTable& table) override;

 private:
  void Fold();
  void DrawHandle(engine::Gui& gui, engine::Rect at);
};

}  // namespace hud
