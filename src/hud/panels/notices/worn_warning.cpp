/*
 * Shows a slot for each inventory item whose wear isn't Fine, in rows of four to the right of the
 * screen's top centre. It paints on repaints only and answers the area covered, in screen pixels.
 */
#include "hud/panels/notices/worn_warning.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/item_wear.h"
#include "hud/hud_kit.h"
#include "hud/kit/bag_items.h"
#include "hud/layout/rects.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Rect;

Rect WornWarning::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  // Between the target window, which is 236 wide, the menu's buttons and the quests below.
  constexpr float Left = 122, Top = 5, Side = 26, Step = 28;
  constexpr int Columns = 4;
  const gamedata::ReferenceData& data = skin_.Data().Data();
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own || !gui.Repainting()) return {};
  const PanelFrame panel{{screen.Safe.Center().x, screen.Safe.y}, screen.HudUnit()};
  const auto corner = gui.Move(panel.Corner);
  const auto units = gui.Scale(panel.Scale);
  Rect all;
  int place = 0;
  for (const net::InventoryItem& item : own->Inventory) {
    const auto wear = gamedata::WearOf(item.Slot, data.ObjectById(item.RefId), item.Durability);
    if (wear == gamedata::ItemWear::Fine) continue;
    // Filled from left to right, then downwards: place 5 is column 1 of row 1, at 150, 33.
    const Rect at{Left + Step * static_cast<float>(place % Columns),
                  Top + Step * static_cast<float>(place / Columns), Side, Side};
    // Counted after the skip above, so items in good order leave no gaps.
    ++place;
    SlotItem shown = SlotItemOf(skin_.Data(), item);
    // Changes the copy made for drawing, not the item. Whatever the degree of wear, all get the
    // same bad frame and broken look.
    shown.Plus = 0;
    shown.Frame = SlotFrame::Bad;
    shown.Broken = true;
    DrawSlot(gui, skin_, at, shown);
    all = all.width > 0 ? UnionRect(all, at) : at;
  }
  return MapPanelRect(panel, all);
}

}  // namespace hud
