#include "sample/files/effects/effect_pictures.h"

#include <array>
namespace sample {
namespace {

constexpr double Side = 64;

// White that fades from the middle to the rim; `hollow` leaves a ring.
Canvas Glow(double hollow) {
  Canvas canvas(Side, Side, 1);
  const std::unique_ptr<cairo_pattern_t, decltype(&cairo_pattern_destroy)> light(
      cairo_pattern_create_radial(Side / 2, Side / 2, 0, Side / 2, Side / 2, Side / 2 - 1),
      cairo_pattern_destroy);
  const auto stop = [&](double place, double alpha) {
    cairo_pattern_add_color_stop_rgba(light.get(), place, 1, 1, 1, alpha);
  };
  if (hollow > 0) stop(hollow - 0.25, 0);
  stop(hollow, 1);
  stop((1 + hollow) / 2, 0.25);
  stop(1, 0);
  cairo_set_source(canvas.Pen(), light.get());
  cairo_paint(canvas.Pen());
  return canvas;
}

Canvas Spark() {
  Canvas canvas(Side, Side, 1);
  const double middle = Side / 2, thin = 2.5;
  for (const double turn : {0.0, 90.0})
    canvas.Turned(turn, {middle, middle}, [&] {
      const std::array<Point, 4> beam{
          {{1, middle}, {middle, middle - thin}, {Side - 1, middle}, {middle, middle + thin}}};
      canvas.Fill(Outline::Polygon(beam), Rgb(0xFFFFFF));
    });
  canvas.Draw(Glow(0), Side / 4, Side / 4, Side / 2, Side / 2);
  return canvas;
}

// Behind a blade: bright at its edge, which runs along the top.
Canvas Trail() {
  Canvas canvas(Side, Side, 1);
  canvas.Fill(Outline::Box(0, 0, Side, Side), Paint(Rgb(0xFFFFFF, 0.9), Rgb(0xFFFFFF, 0), 0, Side));
  return canvas;
}

}  // namespace

Paintings EffectPictures() {
  Paintings all;
  all.push_back({"textures/glow", Glow(0)});
  all.push_back({"textures/ring", Glow(0.7)});
  all.push_back({"textures/spark", Spark()});
  all.push_back({"textures/trail", Trail()});
  return all;
}

}  // namespace sample
