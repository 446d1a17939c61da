#pragma once

#include <array>
#include <vector>

#include "hud/kit/entry_grid.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/framed_window.h"

namespace hud {

// Chooses what a quick slot holds, for those who would rather tap than drag.
class QuickSlotPicker final : public FramedWindow {
 public:
  enum class Tab : std::uint8_t { Actions, Skills, Items };

  explicit QuickSlotPicker(HudKit& kit) : FramedWindow("Picker", kit) {}

  engine::Callback<std::vector<GridEntry>(Tab)> Entries{*this, "Entries"};  //
  engine::Callback<bool(int slot, std::uint8_t kind, std::uint32_t id)> Fits{*this, "Fits"};
  engine::Callback<void(int slot, std::uint8_t kind, std::uint32_t id)> Pick{*this, "Pick"};

  void ShowFor(int slot);  // opens at the first tab that has something for it
  int Slot() const { return slot_; }

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  bool Fill(int tab);  // false: nothing in it fits
  void Choose(std::uint8_t kind, std::uint32_t id);

  TabRow tabs_;
  EntryGrid grid_;
  std::vector<GridEntry> entries_;
  int slot_ = -1, filled_ = -1;
};

}  // namespace hud
