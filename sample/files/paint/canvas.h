#pragma once

#include <cairo.h>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string_view>

#include "sample/files/paint/colour.h"
#include "sample/files/paint/outline.h"

namespace sample {

// One colour, or two that run into one another from `From` down to `To`.
struct Paint {
  Paint(Colour colour) : Top(colour), Bottom(colour) {}
  Paint(Colour top, Colour bottom, double from, double to)
      : Top(top), Bottom(bottom), From(from), To(to) {}
  Colour Top, Bottom;
  double From = 0, To = 0;
};

enum class Align : std::uint8_t { Left, Centre, Right };

struct TextLook {
  double Size = 15;
  Colour Ink = dye::Linen;
  Align At = Align::Left;
  bool Bold = false;
  bool Shadow = false;
  double Outline = 0;  // width of a dark rim
};

// A picture being painted, in units of the interface. Clear at first. One thread at a time.
class Canvas {
 public:
  // `scale` is the number of pixels to a unit.
  Canvas(double width, double height, double scale = 2);

  double Width() const { return width_; }
  double Height() const { return height_; }
  double Scale() const { return scale_; }

  void Fill(const Outline& shape, const Paint& paint, bool evenOdd = false);
  void Stroke(const Outline& shape, const Paint& paint, double width);  // round ends and corners
  void Erase(const Outline& shape);
  void Shadow(const Outline& shape, Colour colour, double blur, Point offset = {});
  void ShadowOf(const Canvas& picture, Colour colour, double blur, Point offset = {});  // same size
  // The middle of the small letters stands at `y`.
  void Text(std::string_view text, double x, double y, const TextLook& look);
  static double TextWidth(std::string_view text, const TextLook& look);
  static Outline TextOutline(std::string_view text, double size, bool bold);  // from 0, 0

  void Draw(const Canvas& picture, double x, double y, double width, double height,
            double alpha = 1);
  // A part of the picture, in its own units.
  struct Part {
    double X, Y, Width, Height;
  };
  void Draw(const Canvas& picture, const Part& part, double x, double y, double width,
            double height, double alpha = 1);
  // The picture again and again, from 0, 0 on.
  void Tile(const Canvas& picture, const Outline& shape, double alpha = 1);

  // What `painting` draws, with changed coordinates or inside a shape only.
  void Inside(const Outline& shape, const std::function<void()>& painting);
  void Moved(double x, double y, const std::function<void()>& painting);
  void Turned(double degrees, Point about, const std::function<void()>& painting);
  // All of it at once, as one see-through sheet.
  void Sheer(double alpha, const std::function<void()>& painting);

  // For what no operation above says.
  cairo_t* Pen() const { return pen_.get(); }
  cairo_surface_t* Surface() const { return surface_.get(); }

  int PixelWidth() const;
  int PixelHeight() const;
  // Rows of blue, green, red, alpha; the colours are multiplied by alpha.
  const std::uint8_t* Pixels() const;
  std::uint8_t* Pixels();
  std::size_t RowBytes() const;
  void SavePng(const std::filesystem::path& file) const;

 private:
  struct Free {
    void operator()(cairo_t* pen) const { cairo_destroy(pen); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
  };
  void BlurAndStain(cairo_surface_t* mask, Colour colour, double blur);

  double width_, height_, scale_;
  std::unique_ptr<cairo_surface_t, Free> surface_;
  std::unique_ptr<cairo_t, Free> pen_;
};

}  // namespace sample
