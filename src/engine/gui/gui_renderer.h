#pragma once

#include <cstdint>

#include "engine/graphics/program.h"
#include "engine/graphics/stream_buffer.h"
#include "engine/gui/gui_batches.h"

namespace engine {

class TextEngine;

// Draws a repaint's list on the bound target, one call for each batch. One shader does letters,
// pictures and rounded boxes, so that they share batches.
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
  GuiBatches batches_;
  std::int32_t screenAt_ = -1, partsAt_ = -1;
};

}  // namespace engine
