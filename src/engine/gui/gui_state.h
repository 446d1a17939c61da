#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "engine/gui/gui_id.h"
#include "engine/gui/gui_matrix.h"

namespace engine {

// What scopes of the interface change, and what every drawing and hit test goes by.
struct GuiState {
  GuiMatrix matrix;
  Color color;
  std::int32_t depth = 0;
  std::uint32_t clip = 0;  // see `GuiClips`
  bool enabled = true;
  GuiId names;  // of the part whose controls come now
};

}  // namespace engine
