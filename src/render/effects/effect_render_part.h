#pragma once

#include <cstdint>
#include <string>

#include "gamedata/formats/effect_file.h"

namespace render {

// How the pieces of one element are drawn: its render states where they make sense, else those of
// an added, two-sided plate in the colour of its picture and its own.
struct EffectRenderPart {
  std::string Texture, Mesh;  // the second for mesh elements only
  gamedata::EffectRenderStates States;
  gamedata::EffectView ViewMode = gamedata::EffectView::Camera;
  bool Linked = false;
  gamedata::EffectShape LinkKind = gamedata::EffectShape::Nothing;
  int OrderKey = 0;  // place in the file
  std::int32_t Value = 0;
  bool Negative = false;  // the effect itself emits it
};

EffectRenderPart MakeEffectRenderPart(const gamedata::EffectElement& element, int index);

}  // namespace render
