/*
 * Draws the full-screen waiting picture with its gauge, percentage and line of text. `Draw`
 * chooses the background when a showing begins and keeps it while the frames follow closely, then
 * lays gauge and text over it. Pictures come through `Find`, which prefers the game's own and
 * turns to the built-in art. The gauge has a drawn replacement if neither has its pictures.
 */
#include "hud/kit/status_box.h"

#include <algorithm>
#include <fmt/format.h>

#include "hud/kit/backdrop.h"
#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Rect;
using engine::Vec2;

constexpr std::int64_t SameShowing = 3;  // frames without it that don't end a showing
constexpr Vec2 Reference{1600, 1200};
// Both are measured on the `Reference` screen and pass through `On` before use.
constexpr Rect Form{241, 973, 1121, 44}, Fill{268, 985, 1064, 20};

// Width and height scale separately, so the gauge keeps its place in the background on a screen of
// another shape. On 800 by 600 everything is halved: `Form` begins at 120.5, 486.5.
Rect On(Vec2 screen, const Rect& reference) {
  const Vec2 scale = screen / Reference;
  return {reference.x * scale.x, reference.y * scale.y, reference.width * scale.x,
          reference.height * scale.y};
}

}  // namespace

engine::Handle<engine::Texture> StatusBox::Find(std::string_view path) {
  // Without the game's files the store answers with an empty picture of one pixel.
  const auto texture = skin_.Picture(path);
  if (texture && texture->Width() > 1) return texture;
  constexpr std::string_view Folder = "Install/";
  char name[64];
  // Only the file's name counts in the built-in folder: "interface/loading/gauge_loading" becomes
  // "Install/gauge_loading". Without a slash, `rfind` plus one wraps to 0 and the whole path is
  // taken.
  const std::string_view file = path.substr(path.rfind('/') + 1);
  std::size_t length = Folder.copy(name, Folder.size());
  length += file.copy(name + length, sizeof name - length);
  return art_.Find({name, length});
}

// `progress` must lie between 0 and 1, which `Draw` ensures by clamping. Beyond that the filling
// would leave its frame.
void StatusBox::DrawGauge(engine::Gui& gui, Vec2 screen, float progress, bool caption) {
  const Rect form = On(screen, Form), fill = On(screen, Fill);
  const auto gauge = Find("interface/loading/gauge_loading");
  const auto frame = Find("interface/loading/loading_form");
  if (frame)
    gui.Draw(frame, form);
  else
    gui.Box(form, {.Fill = ink::Window.WithAlpha(0.86f),
                   .Line = ink::Edge,
                   .LineWidth = 1,
                   .Radius = form.height / 5});
  const Rect filled{fill.x, fill.y, fill.width * progress, fill.height};
  if (gauge)
    gui.Draw(gauge, filled, {.Uv = {0, 0, progress, 1}});
  else
    gui.Fill(filled, ink::Saffron);

  // As large on every screen as its lesser side allows.
  const float unit = std::min(screen.x, screen.y) / 720;
  char percent[16];
  // The cast cuts off, so the small addition keeps a product such as 56.99999 from showing as 56%.
  const auto end =
      fmt::format_to_n(percent, sizeof percent, "{}%", static_cast<int>(progress * 100 + 0.001f));
  DrawText(gui, {form.x, form.Bottom() + 6 * unit, form.width, 28 * unit}, {percent, end.size},
           {.Size = 20 * unit,
            .At = engine::Align::MiddleCenter,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Outline});
  if (!caption) return;
  // There is no written replacement: without this picture the caption is left out.
  if (const auto words = Find("interface/loading/nowloading")) {
    const Vec2 size =
        Vec2(static_cast<float>(words->Width()), static_cast<float>(words->Height())) * unit * 0.8f;
    gui.Draw(words, {form.Center().x - size.x / 2, form.y - size.y - 8 * unit, size.x, size.y});
  }
}

void StatusBox::DrawPicture(engine::Gui& gui, Rect at, int hour, float shown) {
  if (shown <= 0 || !gui.Repainting()) return;
  const auto faint = gui.Opacity(shown);
  gui.Fill(at, ink::Sunk);
  const auto picture = Find(LoadingPictureOf(hour));
  DrawBackdrop(gui, picture ? picture : Find("interface/loading/loading_default"), at);
}

void StatusBox::Draw(engine::Gui& gui, std::int64_t frame, const Show& show) {
  // After frame 100, frame 103 keeps the picture and 104 chooses anew, so a change of hour doesn't
  // swap it midway. `background_` is a view kept between frames; the name it points to must last.
  if (frame - lastFrame_ > SameShowing || background_.empty())
    background_ = LoadingPictureOf(show.Hour);
  lastFrame_ = frame;
  const Vec2 screen = gui.ScreenSize();
  const Rect all{0, 0, screen.x, screen.y};
  // Comes before the test for repainting, because input has to be blocked in the other passes too.
  gui.Block(all);
  if (!gui.Repainting()) return;
  gui.Fill(all, ink::Sunk);
  engine::Handle<engine::Texture> picture;
  // The wanted picture comes first, then the one for the hour, then the default; each step runs
  // only if the last found nothing.
  if (!show.Picture.empty()) picture = Find(show.Picture);
  if (!picture) picture = Find(background_);
  if (!picture) picture = Find("interface/loading/loading_default");
  DrawBackdrop(gui, picture, all);
  if (show.Gauge) DrawGauge(gui, screen, std::clamp(show.Progress, 0.0f, 1.0f), show.Caption);

  const float unit = std::min(screen.x, screen.y) / 720;
  // With a caption the text stands higher, leaving room for the picture of words between it and
  // the gauge.
  const float top = On(screen, Form).y - (show.Caption ? 92 : 44) * unit;
  DrawText(gui, {24 * unit, top, screen.x - 48 * unit, 36 * unit}, show.Text,
           {.Size = 22 * unit,
            .Ink = TextColor.value_or(ink::Linen),
            .At = engine::Align::MiddleCenter,
            .Bold = true,
            .Effect = engine::GuiStyle::TextEffect::Outline});
}

}  // namespace hud
