#pragma once

#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

struct WindowLook {
  std::string_view Title;
  Dye Strip = Dye::Walnut;
  std::string_view Family = "interface/frame/mframe_wnd_";
  bool Cross = false;
};

constexpr float TitleHeight = 36;  // of the strip with its tear
constexpr float CrossRoom = 56;    // of the title, for the finger

// Shadow, frame, ground, title strip and close cross of a window, and keeps presses from what lies
// behind it. Answers whether the cross was pressed.
bool DrawWindow(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
                const WindowLook& look);

// The body of a window of that size, below its title: a row for a `TabRow`, the contents, and a row
// of buttons at the foot. What isn't wanted leaves its room to the contents.
struct WindowBody {
  engine::Rect Tabs, Contents, Footer;
};
struct BodyRows {
  bool Tabs = false, Footer = false;
};
WindowBody DivideWindow(engine::Vec2 size, const BodyRows& rows = {});

// Only the strip with title and cross, for what covers the whole screen.
bool DrawTitleStrip(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
                    const WindowLook& look);

// Below whatever lies on the picture behind it; `unit` as large as the window's own.
void DrawShadow(engine::Gui& gui, engine::Rect at, float unit = 1);

// The same ground without a strip, for cards and panels.
void DrawGround(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
                std::string_view family = "interface/frame/mframe_wnd_");

}  // namespace hud
