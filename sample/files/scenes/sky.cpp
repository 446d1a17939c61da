/*
 * Paints the backdrop, first the sky with sun and clouds, then the mountains, all laid out in
 * picture points instead of through Scene::At. Edges come from noise with fixed seeds, and pale
 * paper edges come from painting a shifted copy underneath. What is painted later covers what came
 * before, so the order of calls and of the two tables decides what lies in front.
 */
#include <cmath>
#include <vector>

#include "sample/files/scenes/scene.h"

namespace sample {
namespace {

constexpr double HorizonLine = 470;

// The discs shrink from a radius of 560 to 53. All forty overlap in the middle and only one
// reaches the rim, which makes the glow fade outwards.
void PaintSun(Scene& scene) {
  Canvas& paper = scene.Paper();
  const Daylight& light = scene.Light();
  // Softly, in many thin discs; the sun itself is cut sharp, with a thin ring around it.
  for (int ring = 40; ring > 0; --ring)
    paper.Fill(Outline::Disc(light.SunAt.X, light.SunAt.Y, 40 + ring * 13.0),
               Fade(light.Glow, 0.02));
  const Outline ring = Outline::Disc(light.SunAt.X, light.SunAt.Y, 72);
  paper.Stroke(ring, Fade(Mix(light.Sun, Rgb(0xFFFFFF), 0.25), 0.85), 7);
  paper.Fill(Outline::Disc(light.SunAt.X, light.SunAt.Y, 50), Mix(light.Sun, Rgb(0xFFFFFF), 0.45));
}

// A long strip torn along both edges, its upper one white.
void PaintCloud(Scene& scene, double x, double y, double length, double height, int seed) {
  Canvas& paper = scene.Paper();
  const Daylight& light = scene.Light();
  // Runs along the upper edge from left to right and back along the lower one. `lift` raises the
  // whole strip and `grow` fattens it on both sides; the seeds stay the same, so repeated calls
  // give matching tears.
  const auto strip = [&](double lift, double grow) {
    std::vector<Point> points;
    // 0 at the tips and 1 in the middle, with blunt ends. 3.14159 is just below pi, so the sine
    // stays positive at t = 1; a negative one would make pow return NaN.
    const auto belly = [&](double t) { return std::pow(std::sin(3.14159 * t), 0.55); };
    const auto tear = [&](double t, int row) {
      return TornEdge(t * length, seed * 3 + row, std::min(belly(t), 0.5) * 9, 1.3);
    };
    for (double t = 0; t <= 1; t += 0.004) {
      const double wave = Clouds(t * 6 + seed * 3.7, seed, 3);
      // Sharpens the heaps: a wave of 0.5 gives 0.69, one of 1 gives 2.1.
      const double heap = std::pow(wave, 1.6) * 2.1;
      points.push_back(
          {x + t * length, y - height * belly(t) * (0.1 + heap) + tear(t, 1) - lift - grow});
    }
    for (double t = 1; t >= 0; t -= 0.004) {
      const double wave = Clouds(t * 9 + seed * 9.1, seed + 40, 3);
      points.push_back(
          {x + t * length, y + height * belly(t) * 0.5 * wave + tear(t, 2) - lift + grow});
    }
    return Outline::Polygon(points);
  };
  paper.Fill(strip(3.4, 0.6), Fade(Mix(light.CloudLight, Rgb(0xFFFFFF), 0.4), 0.9));
  paper.Fill(strip(0, 0), Paint(Fade(light.CloudLight, 0.92), Fade(light.CloudBelly, 0.92),
                                y - height, y + height * 0.35));
  // A belly-coloured copy moved right and down shades the cloud but leaves its upper left side
  // light.
  paper.Inside(strip(0, 0), [&] {
    paper.Moved(height * 0.5, height * 0.34,
                [&] { paper.Fill(strip(0, 0), Fade(light.CloudBelly, 0.55)); });
  });
}

// One mountain: two faces of folded paper, the fold running down from the peak.
void PaintPeak(Scene& scene, Point peak, double width, double height, double away, int seed) {
  Canvas& paper = scene.Paper();
  const Daylight& light = scene.Light();
  const Colour rock = Rgb(0xA08C8C);
  // Serves only the haze: `away` of 1 means z = 180 and 61 percent haze, 0.6 means z = 120 and 47
  // percent.
  const double z = 30 + 150 * away;
  const auto slope = [&](double side, int row) {
    std::vector<Point> points;
    // The margin above 1 lets the last step, t = 1, happen despite rounding.
    for (double t = 0; t <= 1.001; t += 0.05) {
      // The sine holds the teeth to nothing at both ends, so both slopes start exactly at the
      // peak.
      const double tooth = (Noise(t * 9, seed + row) - 0.5) * width * 0.10 * std::sin(3.14159 * t);
      points.push_back(
          {peak.X + side * width * 0.5 * t + tooth, peak.Y + height * std::pow(t, 0.86)});
    }
    return points;
  };
  const bool sunRight = light.SunAt.X > peak.X;
  const std::vector<Point> left = slope(-1, 0), right = slope(1, 17);
  std::vector<Point> fold;
  for (double t = 0; t <= 1.001; t += 0.1)
    fold.push_back({peak.X + (Noise(t * 5, seed + 31) - 0.5) * width * 0.3 * t + width * 0.08 * t,
                    peak.Y + height * t});
  // Goes down the outer edge and back up the fold. Both faces use the same fold, so they meet
  // without a gap.
  const auto face = [&](const std::vector<Point>& edge, double sun) {
    std::vector<Point> points = edge;
    points.insert(points.end(), fold.rbegin(), fold.rend());
    const Colour lit = scene.Lit(rock, sun, z);
    const Outline shape = Outline::Polygon(points);
    paper.Moved(0, -2.4,
                [&] { paper.Fill(shape, scene.Lit(Rgb(0xFFF0DC), 0.5 + sun * 0.5, z * 1.1)); });
    paper.Fill(shape, Paint(lit, Mix(lit, light.Haze, 0.7), peak.Y, peak.Y + height));
  };
  face(left, sunRight ? 0 : 1);
  face(right, sunRight ? 1 : 0);
}

}  // namespace

void PaintSky(Scene& scene) {
  Canvas& paper = scene.Paper();
  const Daylight& light = scene.Light();
  // The boxes overlap from 270 to 280 and share SkyMiddle at 270, so no seam shows.
  paper.Fill(Outline::Box(0, 0, SceneWidth, 280), Paint(light.SkyTop, light.SkyMiddle, 0, 270));
  paper.Fill(Outline::Box(0, 270, SceneWidth, 300),
             Paint(light.SkyMiddle, light.Horizon, 270, 480));
  PaintSun(scene);
  struct Strip {
    double X, Y, Length, Height;
  };
  constexpr Strip Strips[] = {{-160, 92, 900, 60}, {620, 60, 760, 44},   {1240, 120, 820, 66},
                              {360, 214, 620, 40}, {1080, 262, 420, 26}, {1480, 330, 560, 34},
                              {820, 352, 480, 22}, {1180, 392, 360, 16}};
  int seed = 3;
  for (const Strip& strip : Strips)
    PaintCloud(scene, strip.X, strip.Y, strip.Length, strip.Height, seed++);
}

void PaintPeaks(Scene& scene) {
  struct Peak {
    double X, Y, Width, Away;
  };
  constexpr Peak Peaks[] = {{560, 250, 760, 1.0},   {1260, 330, 620, 1.0}, {880, 300, 560, 0.9},
                            {1640, 300, 860, 0.85}, {180, 150, 900, 0.7},  {1080, 372, 420, 0.8},
                            {1900, 322, 700, 0.6}};
  int seed = 11;
  // The height is chosen so that each foot lands at 482, 12 below the horizon: a peak at 250 gets
  // 232.
  for (const Peak& peak : Peaks)
    PaintPeak(scene, {peak.X, peak.Y}, peak.Width, HorizonLine + 12 - peak.Y, peak.Away, seed += 5);
}

}  // namespace sample
