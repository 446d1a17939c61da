/*
 * Builds three boats for the scene out of flat paper cuts. The corners are written once in a
 * boat's own units, and PaintBoat scales, mirrors and places them around the given spot; the boats
 * are added in falling Z.
 */
#include <vector>

#include "sample/files/scenes/scene.h"

namespace sample {
namespace {

constexpr Colour Hull = Rgb(0x6E4630), Mast = Rgb(0x4A3020);

void PaintBoat(Scene& scene, Spot at, Colour sail, double size, bool rightwards) {
  // The sign of way mirrors the boat, while heights use size and stay upright. The corner at -3.4
  // of the second boat lands at 2.2 + 3.4 * 0.9 = 5.26, to the right of its middle.
  const double way = rightwards ? size : -size, z = at.Z;
  const auto spot = [&](double x, double y) { return Spot{at.X + x * way, y * size, z}; };
  const auto cut = [&](std::initializer_list<Spot> corners, Colour paper, double sun,
                       double rim = 0) { scene.Cut(corners, paper, sun, rim); };
  cut({spot(-3.4, 1.5), spot(3.6, 1.9), spot(2.4, 0), spot(-2.4, 0)}, Hull, 0.35, 0.06);
  cut({spot(-3.2, 1.1), spot(3.2, 1.3), spot(3.45, 1.62), spot(-3.34, 1.34)}, Rgb(0xC8A67C), 0.7);
  cut({spot(-0.1, 1.2), spot(0.1, 1.2), spot(0.08, 10.4), spot(-0.08, 10.4)}, Mast, 0.4);
  cut({spot(0.12, 9.8), spot(0.2, 2.8), spot(3.3, 2.5), spot(2.1, 6.6)}, sail, 0.85, 0.06);
  cut({spot(-0.12, 9.8), spot(-0.16, 2.9), spot(-1.3, 2.9), spot(-0.9, 9.4)}, sail, 0.25, 0.05);
  // One pale band, as the weavers mark their cloth.
  cut({spot(0.16, 5.3), spot(0.18, 4.5), spot(2.78, 4.5), spot(2.52, 5.3)}, Rgb(0xF4E9CF), 0.8);
  cut({spot(0, 10.4), spot(0, 11.1), spot(-1.5, 10.7)}, Rgb(0xB5482F), 0.7);
}

}  // namespace

void PaintBoats(Scene& scene) {
  PaintBoat(scene, {-3, 0, 92}, Rgb(0xF4E9CF), 0.9, true);
  PaintBoat(scene, {2.2, 0, 66}, Rgb(0xB5482F), 0.9, false);
  PaintBoat(scene, {12.6, 0, 30}, Rgb(0xE7A93A), 1, true);
}

}  // namespace sample
