/*
 * Paints the five costume places in a row, measured in HUD units from the upper left of the safe
 * area. It answers an empty rectangle when nothing is worn, when the pass isn't a repaint, or when
 * the buffs reach into the row.
 */
#include "hud/panels/notices/avatar_strip.h"

#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "hud/kit/bag_items.h"
#include "hud/layout/rects.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Rect;

Rect AvatarStrip::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  constexpr int Places = 5;
  constexpr float Left = 222, Top = 74, Side = 26, Step = 29;
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own || own->AvatarItems.empty() || !gui.Repainting()) return {};
  const PanelFrame panel{{screen.Safe.x, screen.Safe.y}, screen.HudUnit()};
  // Four steps of 29 and a last slot of 26 make 142 units. Mapped to the screen here, because
  // BuffsAt answers in screen pixels.
  const Rect all = MapPanelRect(panel, {Left, Top, Step * (Places - 1) + Side, Side});
  if (BuffsAt && Overlap(BuffsAt(), all)) return {};
  const auto corner = gui.Move(panel.Corner);
  const auto units = gui.Scale(panel.Scale);
  const BagView worn(&own->AvatarItems);
  for (int place = 0; place < Places; ++place) {
    const Rect at{Left + static_cast<float>(place) * Step, Top, Side, Side};
    const net::InventoryItem* item = worn.At(place);
    // Lasts for one turn of the loop, so an empty place doesn't dim the next one.
    const auto faint = gui.Opacity(item ? 1 : 0.4f);
    DrawSlot(gui, skin_, at, item ? SlotItemOf(skin_.Data(), *item) : SlotItem());
    if (!item)
      skin_.Draw(gui, "interface/ifcommon/com_re_avatar", CenteredRect(at, Side / 2, Side * 0.75f));
  }
  return all;
}

}  // namespace hud
