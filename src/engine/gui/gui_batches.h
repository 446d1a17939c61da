#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/gui/gui_draw_list.h"

namespace engine {

// Brings the runs of a repaint together by sheet, so that sixty icons with a number each take two
// draws instead of a hundred and twenty. A run only moves past others that it doesn't touch: the
// picture stays the same.
class GuiBatches {
 public:
  struct Batch {
    const GuiDrawList::Run* Run = nullptr;  // names sheet and material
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
  };
  struct Placed {
    GuiBatches::Box Box;
    std::int32_t Next;  // in the same batch; -1: the last
    std::uint32_t Run;
  };
  struct Group {
    std::int32_t First, Last;  // of `placed_`
    std::uint32_t Run;         // one that names the sheet, if any does
  };
  static Box BoxOf(const GuiDrawList& list, const GuiDrawList::Run& run);
  // The group that the run may join; -1: none.
  std::int32_t GroupFor(const std::vector<GuiDrawList::Run>& runs, const GuiDrawList::Run& run,
                        const Box& box) const;

  std::vector<Placed> placed_;
  std::vector<Group> groups_;
  std::vector<Batch> batches_;
  std::vector<std::uint32_t> indices_;
};

}  // namespace engine
