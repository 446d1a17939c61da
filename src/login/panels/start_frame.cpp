#include "login/panels/start_frame.h"

#include <algorithm>

#include "hud/kit/texts.h"

namespace login {

using engine::Rect;
using engine::Vec2;

StartArea StartArea::Of(Vec2 screen, Rect safe) {
  constexpr float Reference = 720;
  const float unit = std::max(std::min(screen.x, screen.y) / Reference, 0.01f);
  if (safe.width <= 0 || safe.height <= 0) safe = {0, 0, screen.x, screen.y};
  return {
      screen / unit, {safe.x / unit, safe.y / unit, safe.width / unit, safe.height / unit}, unit};
}

void DrawBars(engine::Gui& gui, const hud::SkinPainter& skin, const StartArea& area,
              std::string_view title) {
  constexpr float PictureWidth = 1560;
  const float shown = std::min(1.0f, area.Size.x / PictureWidth);
  const float top = area.Safe.y, below = area.Safe.Bottom() - BarHeight;
  const engine::PictureLook part{.Uv = {0, 0, shown, 1}};
  const Rect upper{0, top, area.Size.x, BarHeight}, lower{0, below, area.Size.x, BarHeight};
  gui.Fill({0, 0, area.Size.x, top}, hud::ink::Window);
  gui.Fill({0, area.Safe.Bottom(), area.Size.x, area.Size.y - area.Safe.Bottom()},
           hud::ink::Window);
  if (!skin.Draw(gui, "interface/outer/redbar_up", upper, part))
    gui.Fill({0, top, area.Size.x, 46}, hud::ink::Window);
  if (!skin.Draw(gui, "interface/outer/redbar_down", lower, part))
    gui.Fill({0, below + 16, area.Size.x, 50}, hud::ink::Window);
  constexpr Vec2 TitleSize{360, 40};
  DrawPictureOfWords(gui, skin, title,
                     {area.Safe.Center().x - TitleSize.x / 2, top + 1, TitleSize.x, TitleSize.y},
                     22);
}

void DrawPictureOfWords(engine::Gui& gui, const hud::SkinPainter& skin, std::string_view path,
                        Rect at, float textSize) {
  const std::string_view words = skin.TextOr(path, "");
  if (words.empty())
    skin.Draw(gui, path, at);
  else
    hud::DrawText(gui, at, words,
                  {.Size = textSize, .At = engine::Align::MiddleCenter, .Bold = true});
}

void DrawMessageLine(engine::Gui& gui, const StartArea& area, std::string_view text, bool isError) {
  if (text.empty() || !gui.Repainting()) return;
  const hud::TextLook look{.Size = 19,
                           .Ink = isError ? hud::ink::Bad : hud::ink::Linen,
                           .At = engine::Align::MiddleCenter,
                           .Wrap = true};
  const float most = area.Safe.width - 48;
  const Vec2 size = gui.MeasureText(text, hud::StyleOf(look), most - 36);
  const Vec2 band{std::min(most, size.x + 36), size.y + 16};
  const Rect at{area.Safe.Center().x - band.x / 2, area.Safe.Bottom() - BarHeight - 10 - band.y,
                band.x, band.y};
  gui.Box(at, {.Fill = hud::ink::Window.WithAlpha(0.92f),
               .Line = isError ? hud::ink::Bad.WithAlpha(0.6f) : hud::ink::Edge,
               .LineWidth = 1,
               .Radius = 6});
  hud::DrawText(gui, at.Grown(-4), text, look);
}

}  // namespace login
