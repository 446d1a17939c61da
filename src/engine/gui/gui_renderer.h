#pragma once

#include <cstdint>

#include "engine/graphics/program.h"
#include "engine/graphics/stream_buffer.h"
#include "engine/gui/gui_draw_list.h"

namespace engine {

class TextEngine;

// Draws a repaint's list on the bound target, one call for each run. One shader does letters,
// pictures and rounded boxes, so that they share runs.
class GuiRenderer {
 public:
  GuiRenderer();
  ~GuiRenderer();

  void Draw(GuiDrawList& list, TextEngine& texts, Vec2 screen);

 private:
  void Prepare(const GuiDrawList& list);

  Program program_;
  StreamBuffer vertices_, indices_;
  std::uint32_t vertexArray_ = 0;
  std::uint32_t indexedQuads_ = 0;
  std::int32_t screenAt_ = -1, partsAt_ = -1;
};

}  // namespace engine
