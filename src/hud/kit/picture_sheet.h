#pragma once

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// One picture with many pieces. They are named in pixels from the upper left corner, of the size
// that the sheet was first drawn in: the real one may be finer.
struct PictureSheet {
  std::string_view Picture;
  engine::Vec2 Size{1};

  engine::Rect PartOf(engine::Rect piece) const {
    return {piece.x / Size.x, 1 - piece.Bottom() / Size.y, piece.width / Size.x,
            piece.height / Size.y};
  }
  void Draw(engine::Gui& gui, const SkinPainter& skin, engine::Rect piece, engine::Rect at) const {
    skin.Draw(gui, Picture, at, {.Uv = PartOf(piece)});
  }
};

// The frames of the HUD.
inline constexpr PictureSheet FrameSheet{"interface/ifcommon/window_all", {1024, 512}};

}  // namespace hud
