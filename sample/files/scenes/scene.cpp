/*
 * Turns places into picture points by dividing by their distance, and papers into colours by
 * mixing sun, shade and haze; Cut brings both together to paint one flat polygon.
 */
#include "sample/files/scenes/scene.h"

#include <cmath>
#include <vector>

namespace sample {
namespace {

constexpr Point Vanishing{1010, 468};
constexpr double Focus = 900, EyeHeight = 7.5, Clearness = 190;

Colour Multiply(Colour a, Colour b) {
  return {a.R * b.R, a.G * b.G, a.B * b.B, a.A};
}

}  // namespace

Point Scene::At(Spot spot) const {
  // Z must not be 0. Water at z = 90 lands at 468 + 900 * 7.5 / 90 = 543.
  return {Vanishing.X + Focus * spot.X / spot.Z,
          Vanishing.Y + Focus * (EyeHeight - up_ * spot.Y) / spot.Z};
}

double Scene::Size(double z) const {
  return Focus / z;
}

Colour Scene::Lit(Colour paper, double sun, double z) const {
  const Colour near = Mix(Multiply(paper, light_.Cool), Multiply(paper, light_.Warm), sun);
  // At z = 190 the haze makes up 1 - 1/e, about 63 percent.
  return Mix(near, light_.Haze, 1 - std::exp(-z / Clearness));
}

void Scene::Cut(std::initializer_list<Spot> corners, Colour paper, double sun, double rim) {
  std::vector<Point> points;
  double z = 0;
  for (const Spot& corner : corners) {
    points.push_back(At(corner));
    // The mean depth sets one haze for the whole piece.
    z += corner.Z / static_cast<double>(corners.size());
  }
  const Outline shape = Outline::Polygon(points);
  if (rim > 0) {
    const double thick = rim * Size(z);
    canvas_.Moved(0, -thick * 0.7,
                  [&] { canvas_.Stroke(shape, Lit(Rgb(0xFFF4DC), sun, z), thick); });
  }
  // A hair wider than it is, so that neighbours leave no gap.
  canvas_.Stroke(shape, Lit(paper, sun, z), 0.7);
  canvas_.Fill(shape, Lit(paper, sun, z));
}

}  // namespace sample
