#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "hud/kit/item_drag.h"
#include "hud/kit/item_slot.h"

namespace hud {

// One thing or deed that a quick slot can hold, with its name below.
struct GridEntry {
  std::uint8_t Kind = 0;
  std::uint32_t Id = 0;
  std::string Name;
  std::string Picture;  // of a deed: its path
  SlotItem Item;        // else the thing
  bool Enabled = true;
  bool Grey = false;                   // and can be tapped all the same
  bool Lit = false;                    // it is on now
  double WaitLeft = 0, WaitTotal = 0;  // seconds
};

// Entries beside and below each other; they scroll. Windows that show one own it.
class EntryGrid {
 public:
  static constexpr float Wide = 88, High = 84;

  // The one that was tapped, or -1. With `drag` they can be carried to a quick slot.
  int Draw(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
           std::span<const GridEntry> entries, ItemDragState* drag = nullptr);
  void ScrollToTop() { scrolled_ = {0, 0}; }
  void ScrollTo(int row) { scrolled_ = {0, High * static_cast<float>(row)}; }

 private:
  static void DrawEntry(engine::Gui& gui, const SkinPainter& skin, engine::Rect cell,
                        engine::Rect slot, const GridEntry& entry);

  engine::Vec2 scrolled_{0};
};

}  // namespace hud
