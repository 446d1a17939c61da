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

// Only the strip with title and cross, for what covers the whole screen.
bool DrawTitleStrip(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
                    const WindowLook& look);

// Below whatever lies on the picture behind it; `unit` as large as the window's own.
void DrawShadow(engine::Gui& gui, engine::Rect at, float unit = 1);

// The same ground without a strip, for cards and panels.
void DrawGround(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
                std::string_view family = "interface/frame/mframe_wnd_");

}  // namespace hud
