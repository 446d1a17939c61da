#pragma once

#include <memory>

#include "engine/graphics/material.h"
#include "engine/graphics/texture.h"
#include "engine/gui/gui.h"

namespace hud {

// A black disc as wide as the picture, with a soft edge.
std::unique_ptr<engine::Texture> CircleMaskTexture(int size);
// The disc in the pictures of the game's round buttons, which leave room for a shadow beside it.
std::unique_ptr<engine::Texture> MakeRoundMask();

// Shows pictures through the alpha of a mask: round ones, unless another mask is named. Whoever
// draws owns one; main thread only.
class MaskedPicture {
 public:
  void Draw(engine::Gui& gui, const engine::Handle<engine::Texture>& picture, engine::Rect at,
            const engine::Handle<engine::Texture>& mask = {});

 private:
  std::unique_ptr<engine::Material> material_;
  std::unique_ptr<engine::Texture> disc_;
};

}  // namespace hud
