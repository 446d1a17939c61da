/*
 * Paints the gallery's sample pictures with cairo, so that it needs no image files. Each public
 * function gives Paint a size and a drawing function; Paint runs it on a fresh surface and
 * converts the pixels to plain RGBA with the top row first. Cut draws one folded paper shape from
 * two outlines, using Trace for the paths and SetColor for the colours. The sizes used here are
 * relied on by those who cut the pictures up: 64 pixels for each thing and 12 for each corner of
 * the frame.
 */
#include "pictures.h"

#include <cairo.h>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/geometry.h"

namespace gallery {
namespace {

using Points = std::vector<engine::Vec2>;

void SetColor(cairo_t* pen, std::uint32_t rgb, double alpha = 1) {
  const engine::Color color = engine::Color::Rgb(rgb);
  cairo_set_source_rgba(pen, color.r, color.g, color.b, alpha);
}

void Trace(cairo_t* pen, const Points& points) {
  cairo_new_path(pen);
  // On an empty path cairo treats the first line_to as a move_to, so the first point needs no case
  // of its own.
  for (const auto& point : points) cairo_line_to(pen, point.x, point.y);
  cairo_close_path(pen);
}

// Flat paper: a shadow, a pale rim, a light half and a dark one beyond the fold.
void Cut(cairo_t* pen, const Points& outline, const Points& dark, std::uint32_t light,
         std::uint32_t shade) {
  cairo_set_line_join(pen, CAIRO_LINE_JOIN_ROUND);
  // The shift holds for the shadow alone; without the restore the shape itself would move along
  // with it.
  cairo_save(pen);
  cairo_translate(pen, 0.7, 1.3);
  Trace(pen, outline);
  SetColor(pen, 0, 0.5);
  cairo_fill(pen);
  cairo_restore(pen);
  Trace(pen, outline);
  SetColor(pen, 0xF4E9CF);
  cairo_set_line_width(pen, 2.2);
  // The stroke lies half inside the outline and half outside. The path is kept for the fill below,
  // which covers the inner half and leaves a rim of 1.1 units.
  cairo_stroke_preserve(pen);
  SetColor(pen, light);
  cairo_fill(pen);
  // The dark part is painted over the light one, so its outline has to stay within the first for
  // the rim to remain whole.
  Trace(pen, dark);
  SetColor(pen, shade);
  cairo_fill(pen);
}

engine::Picture Paint(int width, int height, const std::function<void(cairo_t*)>& draw) {
  const std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), &cairo_surface_destroy);
  // Declared after the surface, so it is destroyed before it.
  const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> pen(cairo_create(surface.get()),
                                                               &cairo_destroy);
  draw(pen.get());
  // Cairo may hold drawing back, so it has to be flushed before the bytes are read directly.
  cairo_surface_flush(surface.get());
  engine::Picture picture{.width = width, .height = height, .Rows = engine::PictureRows::TopFirst};
  picture.Rgba.resize(static_cast<std::size_t>(width) * height * 4);
  const unsigned char* rows = cairo_image_surface_get_data(surface.get());
  // A row may take more bytes than width * 4, so rows are found by the stride.
  const int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      // ARGB32 is a 32-bit number in the machine's own byte order; on a little-endian machine its
      // bytes are blue, green, red, alpha, hence 2 - i below. The colours are already multiplied
      // by alpha, which the division undoes: 64 at alpha 128 becomes 127. Alpha 0 would divide by
      // zero and gives black instead.
      const unsigned char* from = rows + y * stride + x * 4;
      std::uint8_t* to = picture.At(x, y);
      const int alpha = from[3];
      for (int i = 0; i < 3; ++i)
        to[i] = static_cast<std::uint8_t>(alpha ? from[2 - i] * 255 / alpha : 0);
      to[3] = from[3];
    }
  return picture;
}

}  // namespace

engine::Picture PaintThings() {
  return Paint(64 * Things, 64, [](cairo_t* pen) {
    // Outlines are given on a square of 32 units, which this makes 64 pixels. The translations
    // below add up, each moving on by one thing.
    cairo_scale(pen, 2, 2);
    Cut(pen, {{16, 3}, {26, 12}, {16, 29}, {6, 12}}, {{16, 3}, {26, 12}, {16, 29}}, 0x8FD0C4,
        0x3C7190);
    cairo_translate(pen, 32, 0);
    Cut(pen, {{5, 6}, {16, 3}, {27, 6}, {25, 20}, {16, 29}, {7, 20}},
        {{16, 3}, {27, 6}, {25, 20}, {16, 29}}, 0x4F76A8, 0x2A4B70);
    cairo_translate(pen, 32, 0);
    Cut(pen, {{12, 3}, {20, 3}, {19, 12}, {27, 24}, {24, 29}, {8, 29}, {5, 24}, {13, 12}},
        {{16, 12}, {19, 12}, {27, 24}, {24, 29}, {16, 29}}, 0xD0523B, 0x86301F);
    cairo_translate(pen, 32, 0);
    Cut(pen,
        {{16, 3},
         {20, 12},
         {29, 13},
         {22, 19},
         {24, 28},
         {16, 23},
         {8, 28},
         {10, 19},
         {3, 13},
         {12, 12}},
        {{16, 3}, {20, 12}, {29, 13}, {22, 19}, {24, 28}, {16, 23}}, 0xF0B44A, 0xB97A28);
  });
}

engine::Picture PaintFrame() {
  return Paint(48, 48, [](cairo_t* pen) {
    SetColor(pen, 0x17110D);
    cairo_rectangle(pen, 1, 1, 46, 46);
    cairo_fill_preserve(pen);
    SetColor(pen, 0x7E6242);
    cairo_set_line_width(pen, 2);
    cairo_stroke(pen);
    // The corners start at 0 and at 48 - 12 = 36.
    for (const int x : {0, 36})
      for (const int y : {0, 36}) {
        SetColor(pen, 0xC9A15A);
        cairo_rectangle(pen, x, y, 12, 12);
        cairo_fill(pen);
        SetColor(pen, 0x2E2418);
        cairo_rectangle(pen, x + 3, y + 3, 6, 6);
        cairo_fill(pen);
      }
  });
}

engine::Picture PaintWeave() {
  return Paint(16, 16, [](cairo_t* pen) {
    SetColor(pen, 0x553E2D);
    // Fills the whole tile first, so that no pixel is left transparent.
    cairo_paint(pen);
    SetColor(pen, 0x7A634B);
    cairo_rectangle(pen, 0, 2, 8, 4);
    cairo_rectangle(pen, 10, 8, 4, 8);
    cairo_fill(pen);
  });
}

}  // namespace gallery
