#pragma once

#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/colors.h"

namespace gamedata {
class GameDataContext;
}

namespace hud {

// Draws the pictures of the game's interface, in the current matrix. A missing picture draws
// nothing; what the kit can't do without has a plain look as well. Two pixels of these pictures
// make one unit. Whoever draws owns one, or shares it; main thread only.
class SkinPainter {
 public:
  static constexpr float PixelsPerUnit = 2;

  explicit SkinPainter(gamedata::GameDataContext& data) : data_(data) {}

  // `name` is a path without its ".ddj", `ending` what follows it: "_press". None when missing.
  engine::Handle<engine::Texture> Picture(std::string_view name,
                                          std::string_view ending = {}) const;
  // False when it is missing.
  bool Draw(engine::Gui& gui, std::string_view name, engine::Rect at,
            const engine::PictureLook& look = {}) const;
  // The left part of it, as gauges fill.
  void DrawTextureFill(engine::Gui& gui, std::string_view name, engine::Rect at, float share) const;
  // The border pieces of a family, "interface/frame/mframe_wnd_"; false when they are missing.
  bool DrawFrame(engine::Gui& gui, std::string_view family, engine::Rect at) const;
  // Repeated from the upper left corner, `size` units large; less than a whole one is cut off.
  void DrawTiles(engine::Gui& gui, std::string_view name, engine::Rect at, engine::Vec2 size) const;
  // The torn strip along the top of a window, 33 units high and 11 of tear.
  void DrawStrip(engine::Gui& gui, Dye dye, engine::Rect window) const;

  // The texts of the game by their keys.
  std::string_view Text(std::string_view key) const;
  std::string_view TextOr(std::string_view key, std::string_view otherwise) const;
  // The client's own words on its windows: "Drop gold" has the key "TVM_W_DROP_GOLD".
  std::string_view Word(std::string_view english) const;

  gamedata::GameDataContext& Data() const { return data_; }

 private:
  gamedata::GameDataContext& data_;
};

std::string_view NameOf(Dye dye);
// `SkinPainter::Word`, for those who write lines and draw nothing.
std::string_view WordOf(const gamedata::GameDataContext& data, std::string_view english);

}  // namespace hud
