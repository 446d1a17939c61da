/*
 * Paints shapes, text, shadows and other canvases through Cairo onto one surface. The constructor
 * scales the pen once, so painting is in units; code that works in pixels must undo or apply that
 * scale itself. Shadows are drawn into an alpha mask, blurred there and then stained onto the
 * canvas. Methods that take a callback change the pen's state around it and put it back, so they
 * can be nested.
 */
#include "sample/files/paint/canvas.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <string>
#include <vector>

#include "sample/files/paint/lettering.h"

namespace sample {
namespace {

void SetPaint(cairo_t* pen, const Paint& paint) {
  // Equal ends mean one colour, as the one-colour constructor leaves both at 0. A gradient's
  // heights are in the pen's coordinates of this moment, so they move and turn with the shape.
  if (paint.From == paint.To) {
    cairo_set_source_rgba(pen, paint.Top.R, paint.Top.G, paint.Top.B, paint.Top.A);
    return;
  }
  cairo_pattern_t* pattern = cairo_pattern_create_linear(0, paint.From, 0, paint.To);
  const auto add = [&](double at, Colour c) {
    cairo_pattern_add_color_stop_rgba(pattern, at, c.R, c.G, c.B, c.A);
  };
  add(0, paint.Top);
  add(1, paint.Bottom);
  cairo_set_source(pen, pattern);
  cairo_pattern_destroy(pattern);
}

// Three passes of a running mean come close to a bell curve.
void Blur(std::uint8_t* pixels, int count, std::ptrdiff_t step, int lines, std::ptrdiff_t lineStep,
          int radius) {
  // A pass writes over its own input while values that leave the window are still needed, so it
  // reads from a copy.
  std::vector<std::uint8_t> line(count);
  for (int l = 0; l < lines; ++l) {
    std::uint8_t* const first = pixels + l * lineStep;
    for (int pass = 0; pass < 3; ++pass) {
      int sum = 0;
      for (int i = 0; i < count; ++i) line[i] = first[i * step];
      // Starts one pixel short, as the loop adds the pixel at `i + radius` before it writes. What
      // lies past the ends counts as clear while the divisor stays the same: in a line of 255 with
      // radius 2, the first pixel becomes 3 * 255 / 5 = 153.
      for (int i = 0; i < std::min(radius, count); ++i) sum += line[i];
      for (int i = 0; i < count; ++i) {
        if (i + radius < count) sum += line[i + radius];
        if (i - radius - 1 >= 0) sum -= line[i - radius - 1];
        first[i * step] = static_cast<std::uint8_t>(sum / (2 * radius + 1));
      }
    }
  }
}

// A pen on a sheet without edges: at the edges of others Cairo drops letters.
class LetterPen {
 public:
  LetterPen(double size, bool bold) {
    cairo_surface_t* const sheet = cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr);
    pen_ = cairo_create(sheet);
    cairo_surface_destroy(sheet);
    cairo_font_options_t* const options = cairo_font_options_create();
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_set_font_options(pen_, options);
    cairo_font_options_destroy(options);
    cairo_set_font_face(pen_, Lettering(bold));
    cairo_set_font_size(pen_, size);
    cairo_move_to(pen_, 0, 0);
  }
  LetterPen(const LetterPen&) = delete;
  LetterPen& operator=(const LetterPen&) = delete;
  ~LetterPen() { cairo_destroy(pen_); }
  cairo_t* Get() const { return pen_; }

 private:
  cairo_t* pen_;
};

}  // namespace

Canvas::Canvas(double width, double height, double scale)
    : width_(width), height_(height), scale_(scale) {
  surface_.reset(cairo_image_surface_create(CAIRO_FORMAT_ARGB32,
                                            static_cast<int>(std::lround(width * scale)),
                                            static_cast<int>(std::lround(height * scale))));
  pen_.reset(cairo_create(surface_.get()));
  // A pen made on a surface that failed carries the error too, so one check covers both.
  if (cairo_status(pen_.get()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error(cairo_status_to_string(cairo_status(pen_.get())));
  cairo_scale(pen_.get(), scale, scale);
}

void Canvas::Fill(const Outline& shape, const Paint& paint, bool evenOdd) {
  shape.PutOn(Pen());
  SetPaint(Pen(), paint);
  cairo_set_fill_rule(Pen(), evenOdd ? CAIRO_FILL_RULE_EVEN_ODD : CAIRO_FILL_RULE_WINDING);
  cairo_fill(Pen());
}

void Canvas::Stroke(const Outline& shape, const Paint& paint, double width) {
  shape.PutOn(Pen());
  SetPaint(Pen(), paint);
  cairo_set_line_width(Pen(), width);
  cairo_set_line_cap(Pen(), CAIRO_LINE_CAP_ROUND);
  cairo_set_line_join(Pen(), CAIRO_LINE_JOIN_ROUND);
  cairo_stroke(Pen());
}

void Canvas::Erase(const Outline& shape) {
  // Takes away what lies beneath by the alpha of the paint; its colour plays no part.
  cairo_set_operator(Pen(), CAIRO_OPERATOR_DEST_OUT);
  Fill(shape, Rgb(0));
  cairo_set_operator(Pen(), CAIRO_OPERATOR_OVER);
}

void Canvas::Shadow(const Outline& shape, Colour colour, double blur, Point offset) {
  const std::unique_ptr<cairo_surface_t, Free> mask(
      cairo_image_surface_create(CAIRO_FORMAT_A8, PixelWidth(), PixelHeight()));
  {
    const std::unique_ptr<cairo_t, Free> pen(cairo_create(mask.get()));
    cairo_matrix_t matrix;
    cairo_get_matrix(Pen(), &matrix);
    // The canvas pen's matrix puts the shadow where Fill would put the shape, also within Moved or
    // Turned. The offset comes after it and so is in units too.
    cairo_set_matrix(pen.get(), &matrix);
    cairo_translate(pen.get(), offset.X, offset.Y);
    shape.PutOn(pen.get());
    cairo_fill(pen.get());
  }
  BlurAndStain(mask.get(), colour, blur);
}

void Canvas::ShadowOf(const Canvas& picture, Colour colour, double blur, Point offset) {
  const std::unique_ptr<cairo_surface_t, Free> mask(
      cairo_image_surface_create(CAIRO_FORMAT_A8, PixelWidth(), PixelHeight()));
  {
    const std::unique_ptr<cairo_t, Free> pen(cairo_create(mask.get()));
    // This pen has no scale, so the offset turns into pixels here: 3 units at scale 2 are 6. The
    // mask keeps nothing but the picture's alpha.
    cairo_set_source_surface(pen.get(), picture.Surface(), offset.X * scale_, offset.Y * scale_);
    cairo_paint(pen.get());
  }
  BlurAndStain(mask.get(), colour, blur);
}

void Canvas::BlurAndStain(cairo_surface_t* mask, Colour colour, double blur) {
  cairo_surface_flush(mask);
  const int radius = static_cast<int>(std::lround(blur * scale_ * 0.47));
  if (radius > 0) {
    std::uint8_t* const pixels = cairo_image_surface_get_data(mask);
    const int row = cairo_image_surface_get_stride(mask);
    Blur(pixels, PixelWidth(), 1, PixelHeight(), row, radius);
    Blur(pixels, PixelHeight(), row, PixelWidth(), 1, radius);
  }
  cairo_surface_mark_dirty(mask);
  cairo_save(Pen());
  // Mask and canvas match pixel for pixel, so the scale must be off. A clip from Inside still
  // holds.
  cairo_identity_matrix(Pen());
  SetPaint(Pen(), colour);
  cairo_mask_surface(Pen(), mask, 0, 0);
  cairo_restore(Pen());
}

Outline Canvas::TextOutline(std::string_view text, double size, bool bold) {
  const LetterPen pen(size, bold);
  cairo_text_path(pen.Get(), std::string(text).c_str());
  return Outline(pen.Get());
}

double Canvas::TextWidth(std::string_view text, const TextLook& look) {
  const LetterPen pen(look.Size, look.Bold);
  cairo_text_extents_t extents;
  cairo_text_extents(pen.Get(), std::string(text).c_str(), &extents);
  return extents.x_advance;
}

void Canvas::Text(std::string_view text, double x, double y, const TextLook& look) {
  const double share = look.At == Align::Centre ? 0.5 : look.At == Align::Right ? 1 : 0;
  // Text 40 wide at x = 100 starts at 80 when centred and at 60 when set to the right.
  if (share > 0) x -= TextWidth(text, look) * share;
  const Outline letters = TextOutline(text, look.Size, look.Bold);
  const double base = y + look.Size * 0.355;
  if (look.Shadow) Moved(x + 0.7, base + 0.7, [&] { Fill(letters, Rgb(0, 0.8)); });
  Moved(x, base, [&] {
    // A stroke lies half on either side of the edge, so it is twice as wide as the rim. The fill
    // covers the inner half and must come after it.
    if (look.Outline > 0) Stroke(letters, Rgb(0, 0.85), look.Outline * 2);
    Fill(letters, look.Ink);
  });
}

void Canvas::Draw(const Canvas& picture, double x, double y, double width, double height,
                  double alpha) {
  Draw(picture, {0, 0, picture.Width(), picture.Height()}, x, y, width, height, alpha);
}

void Canvas::Draw(const Canvas& picture, const Part& part, double x, double y, double width,
                  double height, double alpha) {
  cairo_save(Pen());
  cairo_rectangle(Pen(), x, y, width, height);
  cairo_clip(Pen());
  cairo_translate(Pen(), x, y);
  // Read from the last step up: pixels of the picture become its units, the part's corner goes to
  // 0, and the part is stretched to the target. Its width and height must not be 0. With a part at
  // 10, 20 wide, drawn 40 wide at 100, unit 15 lands at 110.
  cairo_scale(Pen(), width / part.Width, height / part.Height);
  cairo_translate(Pen(), -part.X, -part.Y);
  cairo_scale(Pen(), 1 / picture.Scale(), 1 / picture.Scale());
  cairo_set_source_surface(Pen(), picture.Surface(), 0, 0);
  cairo_pattern_set_filter(cairo_get_source(Pen()), CAIRO_FILTER_GOOD);
  // Samples beyond the picture repeat its edge, so the border doesn't fade into clear.
  cairo_pattern_set_extend(cairo_get_source(Pen()), CAIRO_EXTEND_PAD);
  cairo_paint_with_alpha(Pen(), alpha);
  cairo_restore(Pen());
}

void Canvas::Tile(const Canvas& picture, const Outline& shape, double alpha) {
  Inside(shape, [&] {
    cairo_scale(Pen(), 1 / picture.Scale(), 1 / picture.Scale());
    cairo_set_source_surface(Pen(), picture.Surface(), 0, 0);
    cairo_pattern_set_extend(cairo_get_source(Pen()), CAIRO_EXTEND_REPEAT);
    cairo_paint_with_alpha(Pen(), alpha);
  });
}

void Canvas::Inside(const Outline& shape, const std::function<void()>& painting) {
  cairo_save(Pen());
  shape.PutOn(Pen());
  cairo_clip(Pen());
  painting();
  cairo_restore(Pen());
}

void Canvas::Moved(double x, double y, const std::function<void()>& painting) {
  cairo_save(Pen());
  cairo_translate(Pen(), x, y);
  painting();
  cairo_restore(Pen());
}

void Canvas::Turned(double degrees, Point about, const std::function<void()>& painting) {
  cairo_save(Pen());
  cairo_translate(Pen(), about.X, about.Y);
  cairo_rotate(Pen(), degrees * std::acos(-1) / 180);
  cairo_translate(Pen(), -about.X, -about.Y);
  painting();
  cairo_restore(Pen());
}

// Overlapping shapes don't show through one another: two solid ones painted singly at 0.5 would
// reach 0.75 where they cross, here it stays 0.5.
void Canvas::Sheer(double alpha, const std::function<void()>& painting) {
  cairo_push_group(Pen());
  painting();
  cairo_pop_group_to_source(Pen());
  cairo_paint_with_alpha(Pen(), alpha);
}

int Canvas::PixelWidth() const {
  return cairo_image_surface_get_width(Surface());
}
int Canvas::PixelHeight() const {
  return cairo_image_surface_get_height(Surface());
}

const std::uint8_t* Canvas::Pixels() const {
  cairo_surface_flush(Surface());
  return cairo_image_surface_get_data(Surface());
}

// After writing here, call cairo_surface_mark_dirty on the surface before Cairo paints again.
std::uint8_t* Canvas::Pixels() {
  cairo_surface_flush(Surface());
  return cairo_image_surface_get_data(Surface());
}

// Can be more than four times the pixel width, so step from row to row by this.
std::size_t Canvas::RowBytes() const {
  return cairo_image_surface_get_stride(Surface());
}

void Canvas::SavePng(const std::filesystem::path& file) const {
  if (cairo_surface_write_to_png(Surface(), file.c_str()) != CAIRO_STATUS_SUCCESS)
    throw std::runtime_error("Can't write " + file.string());
}

}  // namespace sample
