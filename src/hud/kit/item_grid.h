#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/info_lines.h"
#include "hud/kit/item_drag.h"
#include "hud/kit/item_slot.h"
#include "net/records/bags.h"

namespace hud {

class HudKit;

// The things of a bag in their slots, page by page: to tap, to hold, to carry to and fro. Windows
// that show a bag own one. It keeps what it shows, so whoever answers a touch may change the bag.
class ItemGrid {
 public:
  struct Item {
    net::InventoryItem Thing;
    SlotItem Shown;
    std::uint32_t ReuseGroup = 0;  // what waits together after a use; 0: nothing
    std::string Below;             // its price
  };
  struct Shape {
    int Columns = 6, Rows = 5;
    int First = 0;  // the bag's own number of the first slot
    // From slot to slot, and how large each is. Slots of a bag touch; prices need room below.
    engine::Vec2 Pitch{SlotSide};
    float Side = SlotSide;
    bool Fixed = false;  // nothing is carried away from here
    int PageSize() const { return Columns * Rows; }
  };
  ItemGrid(HudKit& kit, net::BagId bag, const Shape& shape) : kit_(kit), bag_(bag), shape_(shape) {}

  // Another bag of the same shape.
  void ChangeBag(net::BagId bag) { bag_ = bag; }

  int Page = 0;  // from 0
  int Lit = -1;  // the slot whose price stands out

  // `end`: the number after the bag's last slot. Those beyond are drawn shut.
  void Show(std::vector<Item> items, int end);
  const Item* Find(int slot) const;         // null: nothing lies there
  void ShowSlot(int slot);                  // turns to its page
  void AskFor(int slot) { asked_ = slot; }  // the next repaint answers as if it had been held

  // What a finger did in this pass. A tap or a question is about something; a drop may be on an
  // empty slot.
  struct Touch {
    enum class Act : std::uint8_t { None, Tap, Ask, Drop } Did = Act::None;
    int Slot = -1;
    const net::InventoryItem* Thing = nullptr;    // that lies there
    const ItemDragState::Cargo* Cargo = nullptr;  // of a drop, until the pass ends
    engine::Rect At;                              // of the slot, for a tip
  };
  Touch Draw(engine::Gui& gui, engine::Vec2 corner);
  // One alone, wherever the window wants it.
  Touch DrawSlot(engine::Gui& gui, int slot, engine::Rect at);
  // The page turner; pages also turn while something is carried over its arrows.
  void DrawPages(engine::Gui& gui, engine::Rect at, int atLeast = 1);
  // What a tip says of a thing here; else it is what one says anywhere.
  engine::Callback<std::vector<InfoLine>(const Item&)> Lines;

 private:
  engine::Rect CellOf(int place, engine::Vec2 corner) const;
  Touch Hear(engine::Gui& gui, int slot, engine::Rect at, const Item* item);
  void Paint(engine::Gui& gui, int slot, engine::Rect at, const Item* item) const;

  HudKit& kit_;
  net::BagId bag_;
  Shape shape_;
  std::vector<Item> items_;
  int end_ = 0;
  int asked_ = -1;
};

}  // namespace hud
