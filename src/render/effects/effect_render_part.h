#pragma once

#include <cstdint>
#include <string>

#include "engine/core/geometry.h"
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
  // Plates and strips that show their whole picture, in its colours and theirs, as nearly all do:
  // such pictures may lie on a sheet that many share.
  bool Plain = false;
};

// Where its picture lies on such a sheet.
struct EffectInk {
  bool Shared = false;  // else it has a material of its own
  bool OnlyAdds = false;
  engine::Rect Place{0, 0, 1, 1};
};

bool OnlyAdds(const EffectRenderPart& part);  // light to what is behind it
EffectRenderPart MakeEffectRenderPart(const gamedata::EffectElement& element, int index);

}  // namespace render
