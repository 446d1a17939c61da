/*
 * Taps and drags things in the inventory window and checks which callback hears of it. Each
 * callback writes a short line into Did, so one comparison shows both what happened and in which
 * order. Pull picks a thing up and holds it, and LetGo ends the drag, which leaves room to look at
 * the HUD or change it in between. The last test follows the window as trade opens and closes it.
 */
#include "hud/windows/inventory/inventory_window.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "hud/kit/bag_items.h"
#include "hud/windows/storage/storage_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using testing::ElementsAre;

class InventoryTest : public tests::HudScreen {
 protected:
  InventoryTest() {
    hud_.ItemLines = [](const net::InventoryItem&) {
      return std::vector<InfoLine>{{.Is = InfoLine::Kind::Name, .Text = "Lantern Sword"}};
    };
    // Built anew from the player's own things at each call, each with what its slot shows.
    window_.Items = [this] {
      std::vector<ItemGrid::Item> items;
      for (const net::InventoryItem& item : Own.Inventory)
        items.push_back({.Thing = item, .Shown = SlotItemOf(data_, item)});
      return items;
    };
    window_.TapItem = [this](const auto& item) { Did.push_back(fmt::format("tap {}", item.Slot)); };
    window_.WearItem = [this](const auto& item) {
      Did.push_back(fmt::format("wear {}", item.Slot));
    };
    window_.DropItem = [this](const auto& cargo, int slot) {
      Did.push_back(fmt::format("{} to {}", cargo.Slot, slot));
    };
    hud_.Drag.DroppedOutside = [this](const auto& cargo) {
      Did.push_back(fmt::format("{} out", cargo.Slot));
    };
    hud_.Inventory = window_;
    hud_.Inventory->Open = true;
    Frames(2);
  }
  engine::Vec2 Slot(int slot) {
    // The number of a slot is also the number of its control.
    return On({"slot", static_cast<std::uint64_t>(slot)}, "Inventory");
  }

  std::vector<std::string> Did;
  InventoryWindow window_{hud_};
};

TEST_F(InventoryTest, ThingsAreTappedAndCarriedToSlotsBodyAndGround) {
  Photograph("inventory");
  Tap(Slot(14));
  Pull(Slot(14), Slot(40));
  EXPECT_TRUE(hud_.Drag.Carried());
  Photograph("inventory-drag");
  LetGo(Slot(40));
  EXPECT_FALSE(hud_.Drag.Carried());

  const engine::Vec2 body = On("body", "Inventory"), ground{1500, 300};
  // The same thing is carried twice: let go on the body it is worn, beside the window it counts as
  // dropped outside.
  for (const engine::Vec2 to : {body, ground}) {
    Pull(Slot(17), to);
    LetGo(to);
  }
  // Beside the slots, but on the window: nothing.
  const engine::Vec2 title = Slot(13) + engine::Vec2(0, 62);
  // Adds no line to Did, neither a slot nor "out".
  Pull(Slot(17), title);
  LetGo(title);
  EXPECT_THAT(Did, ElementsAre("tap 14", "14 to 40", "wear 17", "17 out"));
}

TEST_F(InventoryTest, AThingThatIsLetGoAsTheWindowClosesStaysWhereItWas) {
  const engine::Vec2 ground{1500, 300};
  Pull(Slot(14), ground);
  // Closing takes the thing off the pointer. Otherwise letting go over the ground would throw it
  // away.
  window_.Close();
  LetGo(ground);
  EXPECT_FALSE(hud_.Drag.Carried());
  EXPECT_THAT(Did, ElementsAre());
}

TEST_F(InventoryTest, GoesWithTheTradeThatHasBroughtIt) {
  StorageWindow storage(hud_);
  hud_.Storage = storage;
  // Opens and closes the storage once, with the bag open or shut before, and tells whether the bag
  // is open afterwards.
  const auto staysAfterTrade = [&](bool wasOpen) {
    window_.Open = wasOpen;
    // The HUD has to see how the bag stands before the storage opens, or it couldn't tell who
    // opened it.
    Frames(2);
    storage.Open = true;
    Frames(2);
    EXPECT_TRUE(window_.Open);
    storage.Open = false;
    Frames(2);
    return window_.Open;
  };
  EXPECT_FALSE(staysAfterTrade(false));
  EXPECT_TRUE(staysAfterTrade(true)) << "the player had opened it";
}

}  // namespace
}  // namespace hud
