/*
 * Draws windows from the back to the front: shadow, frame, tiled ground, then the title strip with
 * its cross. DrawWindow puts the parts together, and cards or whole screens call the ones they
 * need. DivideWindow draws nothing; it only shares out the room below the title.
 */
#include "hud/kit/window_frame.h"

#include "hud/kit/texts.h"

namespace hud {

using engine::Color;
using engine::Rect;

void DrawShadow(engine::Gui& gui, Rect at, float unit) {
  // Many thin ones: steps would show on a bright sky.
  constexpr int Steps = 7;
  constexpr float Reach = 10, Alpha = 0.06f;
  for (int i = 0; i < Steps; ++i) {
    // The rings grow from about 1.4 to 10 units. All seven overlap next to the window, where they
    // darken by about 35 percent, and one is left at the rim.
    const float grown = Reach * static_cast<float>(i + 1) / Steps * unit;
    gui.Box(Rect{at.x, at.y + 4 * unit, at.width, at.height}.Grown(grown),
            {.Fill = {0, 0, 0, Alpha}, .Radius = 6 * unit + grown});
  }
}

void DrawGround(engine::Gui& gui, const SkinPainter& skin, Rect at, std::string_view family) {
  constexpr float Inside = 3;
  DrawShadow(gui, at);
  const Rect inner = at.Grown(-Inside);
  // Without its frame picture the ground is one plain box, and tiles and gradient are left out.
  if (!skin.DrawFrame(gui, family, at)) {
    gui.Box(at, {.Fill = Color::Rgb(0x070504).WithAlpha(0.94f),
                 .Line = Color::Rgb(0x2A2016),
                 .LineWidth = 1,
                 .Radius = 6});
    return;
  }
  skin.DrawTiles(gui, "interface/ifcommon/bg_tile/com_bg_tile_b", inner, {256, 256});
  gui.Box(inner, {.Fill = {0, 0, 0, 0}, .FillBelow = {0, 0, 0, 0.22f}, .Gradient = true});
}

bool DrawTitleStrip(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at,
                    const WindowLook& look) {
  skin.DrawStrip(gui, look.Strip, at);
  // The title gives up the cross's room on both sides, not just the right, and so stays in the
  // middle.
  const float side = look.Cross ? CrossRoom : 12;
  DrawText(gui, {at.x + side, at.y + 1, at.width - 2 * side, 32}, look.Title,
           {.Size = text_size::Title,
            .At = engine::Align::MiddleCenter,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Shadow});
  if (!look.Cross) return false;
  // The finger's field is 56 by 48, far more than the cross of 14 by 14 drawn in it.
  const bool closed = gui.HitButton(id, {at.Right() - CrossRoom, at.y, CrossRoom, 48});
  const std::string_view state = gui.HoldOf(id).Pressed ? "_press"
                                 : gui.IsHovered(id)    ? "_focus"
                                                        : "";
  gui.Draw(skin.Picture("interface/ifcommon/com_windowclose", state),
           {at.Right() - 26, at.y + 10, 14, 14});
  return closed;
}

bool DrawWindow(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at,
                const WindowLook& look) {
  gui.Block(at);
  DrawGround(gui, skin, at, look.Family);
  return DrawTitleStrip(gui, skin, id, at, look);
}

// Measured from the window's own corner. A size of 372 by 250 with both rows gives tabs from 40 to
// 80, contents from 88 to 194 and the footer from 194 to 250; without them the contents reach from
// 40 to 238.
WindowBody DivideWindow(engine::Vec2 size, const BodyRows& rows) {
  constexpr float Margin = 12, Top = 40, Tabs = 40, Below = 8, Footer = 56;
  const float wide = size.x - 2 * Margin;
  WindowBody body;
  float top = Top;
  if (rows.Tabs) {
    body.Tabs = {Margin, top, wide, Tabs};
    top += Tabs + Below;
  }
  const float end = size.y - (rows.Footer ? Footer : Margin);
  if (rows.Footer) body.Footer = {Margin, end, wide, Footer};
  body.Contents = {Margin, top, wide, end - top};
  return body;
}

}  // namespace hud
