#pragma once

#include <cstdint>
#include <initializer_list>

#include "sample/files/paint/canvas.h"
#include "sample/files/paint/noise.h"

namespace sample {

// What a time of day does to the vale.
struct Daylight {
  Colour SkyTop, SkyMiddle, Horizon;
  Colour CloudLight, CloudBelly;
  Colour Sun;   // or the moon
  Colour Glow;  // of the air around it
  Point SunAt;
  Colour Haze;        // far things fade into it
  Colour Warm, Cool;  // laid over what faces the sun, and over what does not
  Colour Water;
  double Lamps = 0;  // 0 dark windows, 1 every second one lit
};

constexpr double SceneWidth = 1920, SceneHeight = 960;

// A place in the vale: x to the right of the river's middle, y above the water, z away from us.
struct Spot {
  double X, Y, Z;
};

// The eye of the picture: turns places into points and papers into their colours.
class Scene {
 public:
  // `mirrored`: as the water shows it.
  Scene(Canvas& canvas, const Daylight& light, bool mirrored = false)
      : canvas_(canvas), light_(light), up_(mirrored ? -1 : 1) {}

  Canvas& Paper() { return canvas_; }
  const Daylight& Light() const { return light_; }

  Point At(Spot spot) const;
  double Size(double z) const;  // pixels to a unit there
  // `sun`: 0 in the shade, 1 in full light.
  Colour Lit(Colour paper, double sun, double z) const;

  // A flat scrap, with the pale edge of cut paper above it.
  void Cut(std::initializer_list<Spot> corners, Colour paper, double sun, double rim = 0);

 private:
  Canvas& canvas_;
  const Daylight& light_;
  double up_;
};

// From back to front.
void PaintSky(Scene& scene);
void PaintPeaks(Scene& scene);
void PaintHills(Scene& scene);
void PaintBridge(Scene& scene);
void PaintTown(Scene& scene);    // on the left bank, with its quay
void PaintMeadow(Scene& scene);  // the right bank, with its trees
void PaintBoats(Scene& scene);
void PaintFir(Scene& scene, Spot foot, double height, int seed);
void PaintTree(Scene& scene, Spot foot, double height, Colour leaves, int seed);

}  // namespace sample
