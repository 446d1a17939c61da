/*
 * Paints a slot in layers from back to front: box, icon, marks of its state, frame, and the
 * numbers on top. Nothing is kept between calls; all that shows comes from the SlotItem.
 */
#include "hud/kit/item_slot.h"

#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Color;
using engine::Rect;

namespace {

constexpr float IconShare = 0.85f;

// Numbers of a slot need no memory of their own.
void DrawNumber(engine::Gui& gui, Rect at, std::string_view pattern, int number, Color color,
                engine::Align align) {
  char text[16];
  // The size returned is that of the whole text, even where it was cut at 16 letters, so it is
  // capped before it serves as a length.
  const auto end = fmt::format_to_n(text, sizeof text, fmt::runtime(pattern), number);
  DrawText(gui, at, {text, std::min(end.size, sizeof text)},
           {.Size = text_size::Count,
            .Ink = color,
            .At = align,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Outline});
}

void DrawSlotFrame(engine::Gui& gui, Rect at, SlotFrame frame) {
  if (frame == SlotFrame::Plain) return;
  const Color color = frame == SlotFrame::Fine   ? ink::Fine
                      : frame == SlotFrame::Rare ? ink::Rare
                      : frame == SlotFrame::Bad  ? ink::Bad
                                                 : ink::Saffron;
  gui.Box(at, {.Line = color, .LineWidth = 1.6f, .Radius = 4});
  // A cut corner tells a rare one from a fine one without its colour.
  if (frame != SlotFrame::Rare) return;
  constexpr float Corner = 9;
  // The clip keeps the turned fill within 9 units of the corner. Clip and turn last until the
  // function returns, so whatever is drawn after them is cut and turned as well.
  const auto inside = gui.Clip({at.Right() - Corner, at.y, Corner, Corner});
  const auto turned = gui.Turn(45, {at.Right(), at.y});
  gui.Fill({at.Right() - Corner, at.y - Corner * 0.7f, 2 * Corner, Corner * 1.4f}, color);
}

}  // namespace

void DrawSlot(engine::Gui& gui, const SkinPainter& skin, Rect at, const SlotItem& item) {
  if (!gui.Repainting()) return;
  // Where the skin has no picture to draw, a plain box stands in for it.
  if (!skin.Draw(gui, "interface/messagebox/msgbox_itemwindow", at))
    gui.Box(at, {.Fill = Color::Rgb(0x080605),
                 .FillBelow = Color::Rgb(0x140F0B),
                 .Gradient = true,
                 .Line = Color::Rgb(0x4A3928),
                 .LineWidth = 1,
                 .Radius = 4});
  // Number 0 leaves out icon, crack and shade. Frame and numbers don't look at it, but a default
  // SlotItem has none of them.
  if (item.RefId != 0) {
    // Takes 7.5 percent of the width off each side: 3.3 units of 44, which leaves an icon of 37.4.
    const Rect icon = at.Grown(-at.width * (1 - IconShare) / 2);
    gui.Draw(skin.Data().Textures().ItemIcon(item.RefId), icon,
             {.Color = {1, 1, 1, item.Held ? 0.35f : 1}});
    if (item.Broken) skin.Draw(gui, "icon/icon_item_broken", icon);
    // The shade hangs from the top and shortens as the wait runs out: at 0.5 it covers 21 of 44
    // units.
    if (item.Waiting > 0)
      gui.Fill({at.x + 1, at.y + 1, at.width - 2, (at.height - 2) * item.Waiting},
               ink::Sunk.WithAlpha(0.72f));
  }
  DrawSlotFrame(gui, at, item.Frame);
  const Rect numbers = {at.x + 3, at.y + 1, at.width - 6, at.height - 2};
  if (item.Plus > 0)
    DrawNumber(gui, numbers, "+{}", item.Plus, ink::Rare, engine::Align::UpperLeft);
  if (item.Count > 1)
    DrawNumber(gui, numbers, "{}", item.Count, ink::Linen, engine::Align::LowerRight);
}

void DrawShutSlot(engine::Gui& gui, Rect at) {
  gui.Box(
      at,
      {.Fill = Color::Rgb(0x1D1611), .Line = Color::Rgb(0x2A2018), .LineWidth = 1, .Radius = 4});
}

}  // namespace hud
