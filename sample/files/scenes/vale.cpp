/*
 * Paints one landscape at a chosen time of day and returns it as a canvas. The hour picks a row of
 * colours, which feeds the sky, the land, the water and the last touches. The picture is built
 * from back to front, so the order of calls decides what covers what. One function paints the land
 * twice: into a separate canvas for the reflection, and onto the picture itself.
 */
#include "sample/files/scenes/vale.h"

#include <algorithm>
#include <cmath>

#include "sample/files/scenes/scene.h"

namespace sample {
namespace {

// The y of the waterline; reflection, tint and glints are all measured from here down to
// SceneHeight.
constexpr double WaterTop = 474;

// The number of the hour is the index, so the rows must keep the order of the enum: Evening is 2
// and gets the third row, with Lamps at 0.7. The table is static, so the reference stays valid
// after the call. A new Hour needs a row of its own.
const Daylight& LightAt(Hour hour) {
  static const Daylight lights[] = {{.SkyTop = Rgb(0x6F9CC0),
                                     .SkyMiddle = Rgb(0xB9CBCB),
                                     .Horizon = Rgb(0xF8DCA8),
                                     .CloudLight = Rgb(0xFFF4E0),
                                     .CloudBelly = Rgb(0xC4B8BC),
                                     .Sun = Rgb(0xFFF0B8),
                                     .Glow = Rgb(0xFFD8A0),
                                     .SunAt = {1470, 262},
                                     .Haze = Rgb(0xE8D8BC),
                                     .Warm = Rgb(0xFFF2D4),
                                     .Cool = Rgb(0x7C8CA8),
                                     .Water = Rgb(0x4E8A8C),
                                     .Lamps = 0.15},
                                    {.SkyTop = Rgb(0x407ACC),
                                     .SkyMiddle = Rgb(0x86AEDC),
                                     .Horizon = Rgb(0xD8E2E2),
                                     .CloudLight = Rgb(0xFFFFFF),
                                     .CloudBelly = Rgb(0xA8B8CC),
                                     .Sun = Rgb(0xFFF8DC),
                                     .Glow = Rgb(0xE8F0F8),
                                     .SunAt = {1420, 196},
                                     .Haze = Rgb(0xC4D4DC),
                                     .Warm = Rgb(0xFFFFF4),
                                     .Cool = Rgb(0x8094B0),
                                     .Water = Rgb(0x3E8088),
                                     .Lamps = 0},
                                    {.SkyTop = Rgb(0x454264),
                                     .SkyMiddle = Rgb(0xA8747E),
                                     .Horizon = Rgb(0xFFC08A),
                                     .CloudLight = Rgb(0xE8A890),
                                     .CloudBelly = Rgb(0x8A6478),
                                     .Sun = Rgb(0xFFE2A0),
                                     .Glow = Rgb(0xFF9C6C),
                                     .SunAt = {1640, 212},
                                     .Haze = Rgb(0xE8A888),
                                     .Warm = Rgb(0xFFD9A8),
                                     .Cool = Rgb(0x6E5C74),
                                     .Water = Rgb(0x4A6C74),
                                     .Lamps = 0.7},
                                    {.SkyTop = Rgb(0x10182C),
                                     .SkyMiddle = Rgb(0x26365A),
                                     .Horizon = Rgb(0x58688C),
                                     .CloudLight = Rgb(0x5A6A90),
                                     .CloudBelly = Rgb(0x222E4C),
                                     .Sun = Rgb(0xE4ECF8),
                                     .Glow = Rgb(0x8AA4D8),
                                     .SunAt = {1500, 190},
                                     .Haze = Rgb(0x43547A),
                                     .Warm = Rgb(0x7C90BC),
                                     .Cool = Rgb(0x283450),
                                     .Water = Rgb(0x1C3450),
                                     .Lamps = 1}};
  return lights[static_cast<int>(hour)];
}

// Serves both the picture and its reflection, so whatever is added here shows in the water too.
void PaintLand(Scene& scene) {
  PaintBridge(scene);
  PaintMeadow(scene);
  PaintTown(scene);
  PaintBoats(scene);
}

// The land upside down, drawn apart row by row, under the colour of the water.
void PaintWater(Canvas& canvas, const Daylight& light) {
  const double depth = SceneHeight - WaterTop;
  // As large as the picture, so that a row has the same y in both when it is copied below.
  Canvas mirror(SceneWidth, SceneHeight, 1);
  mirror.Fill(Outline::Box(0, WaterTop, SceneWidth, depth),
              Paint(light.Horizon, light.SkyMiddle, WaterTop, WaterTop + depth * 0.7));
  mirror.Fill(Outline::Box(0, WaterTop, SceneWidth, depth),
              Paint(Fade(light.SkyTop, 0), Fade(light.SkyTop, 0.75), WaterTop + 60, SceneHeight));
  Scene below(mirror, light, true);
  PaintLand(below);
  for (double y = WaterTop; y < SceneHeight; ++y) {
    const double near = (y - WaterTop) / depth;
    // Sways each row sideways, by a factor that grows from 3 at the waterline to nearly 29 at the
    // bottom. The logarithm lets the noise change fast far away and slowly close by, as ripples do
    // in perspective. The 0.02 keeps it finite where near is 0: the noise is read at about 35
    // there and at about 90 at the bottom.
    const double shift = (Noise(14 * std::log(0.02 + near) + 90, 5) - 0.5) * (3 + 26 * near);
    canvas.Draw(mirror, {shift, y, SceneWidth, 1}, 0, y, SceneWidth, 1);
  }
  canvas.Fill(Outline::Box(0, WaterTop, SceneWidth, depth),
              Paint(Fade(light.Water, 0.25), Fade(light.Water, 0.62), WaterTop, SceneHeight));
  Random random(15);
  for (int i = 0; i < 260; ++i) {  // level glints
    // The power crowds the glints towards the waterline: a draw of 0.5 becomes about 0.33. The
    // same value keeps far glints short and thin and lets near ones grow.
    const double near = std::pow(random.Next(), 1.6);
    const double y = WaterTop + 4 + near * depth, long_ = 6 + 90 * near * random.Next();
    const double x = random.Next() * SceneWidth;
    const Colour ink = random.Chance(0.6) ? Fade(Mix(light.Horizon, Rgb(0xFFFFFF), 0.5), 0.42)
                                          : Fade(light.SkyTop, 0.3);
    canvas.Turned(random.Between(-3, 3), {x, y},
                  [&] { canvas.Fill(Outline::Oval(x, y, long_, 0.8 + 2.4 * near), ink); });
  }
}

// Warmth around the sun, dusk in the corners, and the fibres of the sheet itself.
void Finish(Canvas& canvas, const Daylight& light) {
  // Screen only lightens. The ovals shrink from 1020 by 660 to 34 by 22 and overlap, so the glow
  // is strongest in the middle, where all thirty add up.
  cairo_set_operator(canvas.Pen(), CAIRO_OPERATOR_SCREEN);
  for (int ring = 30; ring > 0; --ring)
    canvas.Fill(Outline::Oval(light.SunAt.X, light.SunAt.Y + 60, ring * 34, ring * 22),
                Fade(light.Glow, 0.008));
  // Dark ink laid on with screen would darken nothing, so the normal operator has to be back
  // before the dusk.
  cairo_set_operator(canvas.Pen(), CAIRO_OPERATOR_OVER);
  canvas.Fill(Outline::Box(0, SceneHeight - 240, SceneWidth, 240),
              Paint(Rgb(0x140E18, 0), Rgb(0x140E18, 0.42), SceneHeight - 240, SceneHeight));
  Random random(4);
  for (int i = 0; i < 5200; ++i) {
    const double x = random.Next() * SceneWidth, y = random.Next() * SceneHeight;
    const Point line[] = {{x, y}, {x + random.Between(8, 30), y + random.Between(-3, 3)}};
    canvas.Stroke(Outline::Polygon(line, false),
                  random.Chance(0.5) ? Rgb(0xFFF6E0, 0.05) : Rgb(0, 0.035),
                  random.Between(0.6, 1.6));
  }
}

}  // namespace

// The water covers the distant parts below the waterline, so it comes after them, and before the
// land, which has to lie over it. Finish comes last, so that its glow and fibres lie on
// everything.
Canvas PaintVale(Hour hour) {
  const Daylight& light = LightAt(hour);
  Canvas canvas(SceneWidth, SceneHeight, 1);
  Scene scene(canvas, light);
  PaintSky(scene);
  PaintPeaks(scene);
  PaintHills(scene);
  PaintWater(canvas, light);
  PaintLand(scene);
  Finish(canvas, light);
  return canvas;
}

}  // namespace sample
