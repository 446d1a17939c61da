#pragma once

#include <vector>

#include "hud/kit/entry_grid.h"
#include "hud/registry/framed_window.h"

namespace hud {

// What a character does besides fighting. A tap does it; a drag takes it to a quick slot.
class ActionWindow final : public FramedWindow {
 public:
  explicit ActionWindow(HudKit& kit) : FramedWindow("Action", kit) {}

  engine::Callback<std::vector<GridEntry>()> Entries{*this, "Entries"};
  engine::Callback<void(std::uint32_t action)> Run{*this, "Run"};

 protected:
  void AskRows() override { entries_ = Entries(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  EntryGrid grid_;
  std::vector<GridEntry> entries_;
};

}  // namespace hud
