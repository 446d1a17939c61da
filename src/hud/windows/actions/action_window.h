#pragma once

#include <string>
#include <vector>

#include "hud/kit/entry_grid.h"
#include "hud/registry/framed_window.h"

namespace hud {

// What a character does besides fighting. A tap does it; a drag takes it to a quick slot.
class ActionWindow final : public FramedWindow {
 public:
  ActionWindow(const SkinPainter& skin, ItemDragState& drag)
      : FramedWindow("Action", skin), drag_(drag) {}

  engine::Callback<std::vector<std::uint32_t>()> Actions;  // by their numbers, in order
  engine::Callback<void(std::uint32_t action)> Run;
  engine::Callback<bool(std::uint32_t action)> Enabled, IsOn;
  engine::Callback<std::string(std::uint32_t action)> Label;
  engine::Callback<engine::Handle<engine::Texture>(std::uint32_t action)> Icon;

  void OnOpened() override;
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  ItemDragState& drag_;
  EntryGrid grid_;
  std::vector<GridEntry> entries_;
};

}  // namespace hud
