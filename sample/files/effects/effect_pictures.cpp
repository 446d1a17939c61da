#include "sample/files/effects/effect_pictures.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "sample/files/effects/mark_effects.h"
#include "sample/files/effects/state_effects.h"
#include "sample/files/paint/noise.h"

namespace sample {
namespace {

constexpr double Pi = std::numbers::pi;

double Bell(double x, double width) {
  return std::exp(-x * x / (width * width));
}
// Nothing may show at the rim, or the plate would be seen.
double Rimless(double r) {
  return SmoothStep(1, 0.8, r);
}

// White whose alpha is a function of the place, from -1 to 1 to the right and downwards.
template <class Light>
Canvas Lit(int width, int height, const Light& light) {
  Canvas canvas(width, height, 1);
  cairo_surface_flush(canvas.Surface());
  for (int y = 0; y < height; ++y) {
    std::uint8_t* const row = canvas.Pixels() + static_cast<std::size_t>(y) * canvas.RowBytes();
    for (int x = 0; x < width; ++x) {
      const double alpha =
          std::clamp(light((x + 0.5) / width * 2 - 1, (y + 0.5) / height * 2 - 1), 0.0, 1.0);
      std::fill_n(row + x * 4, 4, static_cast<std::uint8_t>(std::lround(alpha * 255)));
    }
  }
  cairo_surface_mark_dirty(canvas.Surface());
  return canvas;
}

double Glow(double x, double y) {
  const double r = std::hypot(x, y);
  return (0.75 * Bell(r, 0.4) + 0.35 * Bell(r, 0.16)) * Rimless(r);
}
// 1 well inside, 0 outside: where paper ends. `to` grows towards the edge at 1.
double Cut(double to, double blur = 0.05) {
  return SmoothStep(1, 1 - blur, to);
}
// Round outside, torn inside.
double Ring(double x, double y) {
  const double r = std::hypot(x, y), turn = std::atan2(y, x) / (2 * Pi) + 0.5;
  const double inner = 0.8 - 0.08 * RingNoise(turn * 34, 34, 9);
  return 0.85 * Cut(r / 0.88, 0.02) * SmoothStep(inner - 0.02, inner, r);
}
// Pointed at both ends and folded along its middle, so that one half is darker.
double Splinter(double x, double y) {
  return Cut(std::abs(x) / 0.3 + std::abs(y) / 0.94, 0.12) * (x < 0 ? 1 : 0.7);
}
double Spark(double x, double y) {
  return Splinter(x * 1.3, y * 1.4);
}
// Many splinters of unequal length around an empty middle.
double Rays(double x, double y) {
  constexpr int Count = 17;
  const double r = std::hypot(x, y), turn = (std::atan2(y, x) / (2 * Pi) + 0.5) * Count;
  const double beam = std::floor(turn), aside = std::abs(turn - beam - 0.5);
  const double reach = 0.45 + 0.5 * RingNoise(beam * 2 + 0.5, 2 * Count, 5);
  const double half = 0.34 * std::clamp((reach - r) / reach, 0.0, 1.0);
  return half <= 0 ? 0 : Cut(aside / half, 0.2) * SmoothStep(0.16, 0.2, r);
}
// A beam that stands on the ground and fades upwards.
double Beam(double x, double y) {
  const double up = (1 - y) / 2;
  const double side = 0.55 * Bell(x, 0.42) + 0.45 * Bell(x, 0.13);
  return side * SmoothStep(0, 0.08, up) * std::pow(1 - up, 1.3) * SmoothStep(1, 0.75, std::abs(x));
}
// Thick in front, thin behind.
double Streak(double x, double y) {
  const double along = (1 - y) / 2, half = 0.8 * std::min(along, (1 - along) * 5);
  return half <= 0 ? 0 : Cut(std::abs(x) / half, 0.25) * (x < 0 ? 1 : 0.75);
}
double Ribbon(double, double y) {
  return (0.35 * Bell(y, 0.45) + 0.75 * Bell(y, 0.12)) * SmoothStep(1, 0.75, std::abs(y));
}
// Pointed at both ends, with a vein.
double Leaf(double x, double y) {
  const double half = 0.5 * std::cos(y * Pi / 2.1);
  return SmoothStep(half, half - 0.1, std::abs(x)) * (std::abs(x) < 0.05 ? 0.6 : 1) * Rimless(y);
}
double Puff(double x, double y) {
  const double r = std::hypot(x, y);
  const double thick = Bell(r, 0.62) * (0.4 + 0.8 * Clouds(x * 3 + 7, y * 3 + 2)) * Rimless(r);
  return 0.6 * SmoothStep(0.3, 0.34, thick) + 0.35 * SmoothStep(0.48, 0.51, thick);
}

// What a blade leaves behind it, seen from above: it has come round from the right to the left.
double Sweep(double x, double y) {
  const double r = std::hypot(x, y), turn = std::atan2(x, -y) / Pi;  // 0: straight ahead
  const double gone = std::clamp(0.5 - turn / 1.3, 0.0, 1.0);
  // Thickest in its middle, torn on the inner side, and white at its edge.
  const double thick = 0.2 * std::pow(std::sin(gone * Pi), 0.8);
  const double torn = thick * (0.7 + 0.6 * Clouds(gone * 17, 3));
  if (thick < 0.004) return 0;
  const auto from = [r](double inner) { return SmoothStep(inner - 0.012, inner, r); };
  return Cut(r / 0.9, 0.015) * (0.5 * from(0.9 - torn) + 0.5 * from(0.9 - thick * 0.45));
}

// A weaver's sign: two rings, a woven star, and marks between them.
Canvas Seal() {
  constexpr double Side = 256, Middle = Side / 2;
  Canvas canvas(Side, Side, 1);
  const auto ring = [&](double radius, double width, double alpha) {
    cairo_new_path(canvas.Pen());
    cairo_arc(canvas.Pen(), Middle, Middle, radius, 0, 2 * Pi);
    cairo_set_source_rgba(canvas.Pen(), 1, 1, 1, alpha);
    cairo_set_line_width(canvas.Pen(), width);
    cairo_stroke(canvas.Pen());
  };
  const auto draw = [&](double thick, double alpha) {
    ring(112, 2.5 * thick, alpha);
    ring(88, 1.5 * thick, alpha);
    ring(42, 2 * thick, alpha);
    cairo_t* const pen = canvas.Pen();
    cairo_set_line_width(pen, 1.8 * thick);
    for (int star = 0; star < 3; ++star) {
      for (int corner = 0; corner <= 3; ++corner) {
        const double turn = 2 * Pi * (corner / 3.0 + star / 9.0) - Pi / 2;
        cairo_line_to(pen, Middle + 88 * std::cos(turn), Middle + 88 * std::sin(turn));
      }
      cairo_close_path(pen);
    }
    cairo_stroke(pen);
    for (int mark = 0; mark < 18; ++mark) {
      const double turn = 2 * Pi * mark / 18, across = mark % 3 == 0 ? 0.09 : 0.04;
      cairo_move_to(pen, Middle + 94 * std::cos(turn), Middle + 94 * std::sin(turn));
      cairo_line_to(pen, Middle + 100 * std::cos(turn + across),
                    Middle + 100 * std::sin(turn + across));
      cairo_line_to(pen, Middle + 106 * std::cos(turn), Middle + 106 * std::sin(turn));
      cairo_line_to(pen, Middle + 100 * std::cos(turn - across),
                    Middle + 100 * std::sin(turn - across));
      cairo_close_path(pen);
      cairo_fill(pen);
    }
  };
  for (const double thick : {7.0, 5.0, 3.0}) draw(thick, 0.08);  // its light
  draw(1, 0.95);
  return canvas;
}

// A blow, cut from paper: white, linen and orange, torn on its inner side.
Canvas Sickle() {
  constexpr double Side = 256, Middle = Side / 2, From = -0.78 * Pi, To = 0.18 * Pi;
  constexpr int Steps = 40;
  Canvas canvas(Side, Side, 1);
  const auto cut = [&](double radius, double thick, double torn, Colour ink) {
    std::vector<Point> points;
    const auto add = [&](double part, double from) {
      const double turn = From + (To - From) * part;
      points.push_back({Middle + std::cos(turn) * from, Middle + std::sin(turn) * from});
    };
    for (int i = 0; i <= Steps; ++i) add(double(i) / Steps, radius);
    for (int i = Steps - 1; i > 0; --i) {
      const double part = double(i) / Steps, wide = std::pow(std::sin(part * Pi), 0.8);
      add(part, radius - wide * (thick + torn * (i % 2 ? 1 : -1) * Clouds(part * 9, torn)));
    }
    canvas.Fill(Outline::Polygon(points), ink);
  };
  cut(124, 34, 7, Rgb(0xE8862A));
  cut(122, 26, 6, Rgb(0xF6D9A0));
  cut(121, 16, 4, Rgb(0xFFFDF4));
  return canvas;
}

// Behind a blade: bright at its edge, which runs along the top.
Canvas Trail() {
  constexpr double Side = 64;
  Canvas canvas(Side, Side, 1);
  canvas.Fill(Outline::Box(0, 0, Side, Side), Paint(Rgb(0xFFFFFF, 0.9), Rgb(0xFFFFFF, 0), 0, Side));
  return canvas;
}

}  // namespace

Paintings EffectPictures() {
  Paintings all;
  all.push_back({"textures/glow", Lit(64, 64, Glow)});
  all.push_back({"textures/ring", Lit(256, 256, Ring)});
  all.push_back({"textures/spark", Lit(64, 64, Spark)});
  all.push_back({"textures/splinter", Lit(32, 64, Splinter)});
  all.push_back({"textures/rays", Lit(256, 256, Rays)});
  all.push_back({"textures/beam", Lit(64, 128, Beam)});
  all.push_back({"textures/streak", Lit(32, 64, Streak)});
  all.push_back({"textures/ribbon", Lit(16, 64, Ribbon)});
  all.push_back({"textures/puff", Lit(128, 128, Puff)});
  all.push_back({"textures/leaf", Lit(32, 64, Leaf)});
  all.push_back({"textures/sweep", Lit(256, 256, Sweep)});
  all.push_back({"textures/sickle", Sickle()});
  all.push_back({"textures/seal", Seal()});
  all.push_back({"textures/trail", Trail()});
  for (Painting& mark : MarkPictures()) all.push_back(std::move(mark));
  for (Painting& sign : StatePictures()) all.push_back(std::move(sign));
  return all;
}

}  // namespace sample
