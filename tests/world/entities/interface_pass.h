/*
 * Runs a caller's drawing function through a single interface pass. A local component forwards
 * OnGui to it; RunPass must come before Render, and component, text engine and system live only
 * until the call returns.
 */
#pragma once

#include <functional>
#include <utility>

#include "engine/core/component.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"

namespace tests {

// Draws over what the screen shows, once.
inline void DrawInterface(engine::Vec2 screen, std::function<void(engine::Gui&)> draw) {
  struct Part : engine::Component {
    explicit Part(std::function<void(engine::Gui&)> how) : Draw(std::move(how)) {}
    void OnGui(engine::Gui& gui) override { Draw(gui); }
    std::function<void(engine::Gui&)> Draw;
  } part(std::move(draw));
  engine::TextEngine texts;
  engine::GuiSystem system(texts);
  engine::Component* const parts[] = {&part};
  system.RunPass(parts, screen, 0);
  system.Render();
}

}  // namespace tests
