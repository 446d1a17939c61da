#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/graphics/draw_groups.h"
#include "engine/gui/gui_draw_list.h"

namespace engine {

// Brings the runs of a repaint together, so that sixty icons with a number each take one draw
// instead of a hundred and twenty: a draw has one sheet of pictures and one page of letters. A run
// only moves past others that it doesn't touch: the picture stays the same.
class GuiBatches {
 public:
  struct Batch {
    // One that names the sheet and the material, and one that names the page; null: none does.
    const GuiDrawList::Run *Pictures = nullptr, *Letters = nullptr;
    std::uint32_t FirstIndex = 0, Indices = 0;
  };

  // Ends the list. Valid until the next call, or until the list is reset.
  std::span<const Batch> Arrange(GuiDrawList& list);
  const std::vector<std::uint32_t>& Indices() const { return indices_; }

 private:
  struct Box {
    std::uint16_t Left, Top, Right, Bottom;
    bool Touches(const Box& other) const {
      return Left < other.Right && other.Left < Right && Top < other.Bottom && other.Top < Bottom;
    }
    void Add(const Box& other) {
      *this = {std::min(Left, other.Left), std::min(Top, other.Top), std::max(Right, other.Right),
               std::max(Bottom, other.Bottom)};
    }
  };
  static bool Takes(const Batch& batch, const GuiDrawList::Run& run);
  static Box BoxOf(const GuiDrawList& list, const GuiDrawList::Run& run);

  DrawGroups<Box> groups_;
  std::vector<Batch> batches_;  // one for each group
  std::vector<std::uint32_t> indices_;
};

}  // namespace engine
