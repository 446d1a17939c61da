/*
 * Draws the name as cut paper torn in two along a slanting line. WriteName sets letters and sun in
 * units of a letter 100 high; DrawLogo lays one noisy line across them, clips the word to the part
 * below it and then to the part above, and puts both on the canvas slightly apart, each with its
 * shadow.
 */
#include "sample/files/scenes/logo.h"

#include <vector>

#include "sample/files/paint/noise.h"

namespace sample {
namespace {

constexpr double Gap = 15, SunWidth = 104, LetterHeight = 100;

struct Letter {
  char Name;
  double Width, Closer;  // to the next one
  std::string_view Shape;
};
constexpr Letter Letters[] = {
    {'T', 76, 0, "M0 0H76V20H48V100H28V20H0Z"},
    {'R', 78, 0, "M0 0H52L76 22V42L60 56L78 100H56L41 62H20V100H0ZM20 18V45H46L56 37V27L47 18Z"},
    {'N', 82, 0, "M0 0H20L62 62V0H82V100H62L20 38V100H0Z"},
    {'V', 84, 9, "M0 0H22L42 68L62 0H84L52 100H32Z"},
    {'A', 84, 9, "M32 0H52L84 100H62L56 80H28L22 100H0ZM34 62H50L42 34Z"},
    {'L', 62, 0, "M0 0H20V80H62V100H0Z"},
    {'E', 62, 0, "M0 0H60V20H20V40H52V59H20V80H62V100H0Z"}};

struct Word {
  Outline Shapes, Sun;
  double Width = 0;
};

// x is the left edge of the next letter. T moves it by 76 + 15 = 91, V by 84 + 15 - 9 = 90, and
// the whole name comes to 731, or 716 without the last gap.
Word WriteName() {
  Word word;
  double x = 0;
  for (const char name : std::string_view("TORNVALE")) {
    if (name == 'O') {
      word.Shapes.Add(Outline::Disc(x + 52, 50, 52)).Add(Outline::Disc(x + 52, 50, 36));
      word.Sun = Outline::Disc(x + 52, 50, 25);
      x += SunWidth + Gap - 3;
      continue;
    }
    for (const Letter& letter : Letters)
      if (letter.Name == name) {
        word.Shapes.Add(Outline(letter.Shape).Moved(x, 0));
        x += letter.Width + Gap - letter.Closer;
      }
  }
  word.Width = x - Gap;
  return word;
}

}  // namespace

void DrawLogo(Canvas& canvas, Point middle, double height) {
  const Word word = WriteName();
  constexpr double Around = 40;
  std::vector<Point> tear;
  // Before the noise is added, Y goes from 66 at the left end to 36 at the right, so the tear
  // climbs across the word.
  for (double x = -Around; x <= word.Width + Around; x += 3)
    tear.push_back(
        {x, 66 - 30 * (x + Around) / (word.Width + 2 * Around) + TornEdge(x * 0.95, 3, 8.5)});
  const auto half = [&](bool upper) {
    std::vector<Point> shape = tear;
    for (Point& point : shape) point.Y += upper ? 0 : 2.4;
    const double end = upper ? -Around : LetterHeight + Around;
    shape.push_back({word.Width + Around, end});
    shape.push_back({-Around, end});
    return Outline::Polygon(shape);
  };
  const double scale = height / LetterHeight;
  // The lower half goes first, so that the upper one and its shadow lie over it.
  for (const bool upper : {false, true}) {
    Canvas sheet(canvas.Width(), canvas.Height(), canvas.Scale());
    cairo_t* const pen = sheet.Pen();
    // Shifted before scaling, so the offsets are in canvas units: at a height of 200 the upper
    // half goes 4.4 left and 2 up, the lower 4.4 right and 11 down.
    cairo_translate(pen, middle.X - word.Width / 2 * scale + (upper ? -0.022 : 0.022) * height,
                    middle.Y - height / 2 + (upper ? -0.01 : 0.055) * height);
    cairo_scale(pen, scale, scale);
    sheet.Inside(half(upper), [&] {
      sheet.Fill(word.Shapes,
                 upper ? Paint(Rgb(0xFFF9E8), Rgb(0xF0E0BC), 0, LetterHeight)
                       : Paint(Rgb(0xD9C295), Rgb(0xF3E4C0), 0, LetterHeight),
                 true);
      sheet.Fill(word.Sun, upper ? Rgb(0xF7BE58) : Rgb(0xDE9A34));
    });
    // The pale fibre along the tear, only where there is paper.
    cairo_set_operator(pen, CAIRO_OPERATOR_ATOP);
    sheet.Moved(0, upper ? -0.6 : 2.6, [&] {
      sheet.Stroke(Outline::Polygon(tear, false), upper ? Rgb(0xFFFFFF) : Rgb(0xB49866),
                   upper ? 3.4 : 2.2);
    });
    canvas.ShadowOf(sheet, Rgb(0x140C08, 0.6), height * 0.10, {0, height * 0.035});
    canvas.Draw(sheet, 0, 0, canvas.Width(), canvas.Height());
  }
}

}  // namespace sample
