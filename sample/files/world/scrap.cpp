/*
 * Makes a ragged polygon: corners at even angles from a random start, each at its own random
 * distance, so that the edges don't cross.
 */
#include "sample/files/world/scrap.h"

#include <cmath>
#include <numbers>
#include <vector>

namespace sample {

Outline Scrap(Random& random, Point at, double radius, int corners, double flat) {
  constexpr double Turn = 2 * std::numbers::pi;
  std::vector<Point> points;
  const double turn = random.Between(0, Turn);
  for (int i = 0; i < corners; ++i) {
    // With a radius of 10 a corner lies 6.5 to 11.5 from the middle, before `flat` scales its
    // height.
    const double angle = turn + i * Turn / corners, far = radius * random.Between(0.65, 1.15);
    points.push_back({at.X + std::cos(angle) * far, at.Y + std::sin(angle) * far * flat});
  }
  return Outline::Polygon(points);
}

}  // namespace sample
