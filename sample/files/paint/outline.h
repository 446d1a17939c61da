#pragma once

#include <cairo.h>
#include <span>
#include <string_view>
#include <vector>

namespace sample {

struct Point {
  double X = 0, Y = 0;
};

// A shape without a canvas: made once, filled, stroked or clipped to as often as wanted.
class Outline {
 public:
  Outline() = default;
  // The commands of SVG paths that icons need: M L H V Q C Z, absolute.
  explicit Outline(std::string_view path);
  // What stands on a pen: the shape of letters, for one.
  explicit Outline(cairo_t* pen);

  static Outline Box(double x, double y, double width, double height, double radius = 0);
  static Outline Disc(double x, double y, double radius);
  static Outline Oval(double x, double y, double radiusX, double radiusY);
  // Clockwise from `from` to `to`, in radians; 0 is to the right.
  static Outline Arc(double x, double y, double radius, double from, double to);
  static Outline Polygon(std::span<const Point> points, bool closed = true);

  Outline Moved(double x, double y) const;
  Outline& Add(const Outline& other);
  void PutOn(cairo_t* pen) const;

 private:
  struct Step {
    enum Kind { Move, Line, Curve, Turn, Close } What = Move;
    double At[6] = {};
  };
  std::vector<Step> steps_;
};

}  // namespace sample
