#pragma once

#include <cstdint>

#include "engine/core/geometry.h"
#include "engine/gui/gui_id.h"
#include "engine/gui/gui_matrix.h"

namespace engine {

// What scopes of the interface change, and what every drawing and hit test goes by.
struct GuiState {
  GuiMatrix Matrix;
  engine::Color Color;
  std::int32_t Depth = 0;
  std::uint32_t Clip = 0;  // see `GuiClips`
  bool Enabled = true;
  GuiId Names;  // of the part whose controls come now
};

}  // namespace engine
