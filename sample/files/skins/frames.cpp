/*
 * Draws the window frames of the player, the pet, the stats and the selected creature, and lays
 * them all on one sheet of 1024 by 512. Each frame is painted on a canvas of its own, in its own
 * coordinates, and only the table in FrameSkins knows where it goes.
 */
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// The head of the target frames.
constexpr Colour Shaded = Rgb(0x33281F);

// Pictures of living things are drawn first and show through the hole.
void CutHole(Canvas& canvas, Point middle, double radius, double rim, int seed) {
  // The erasing comes first, since the hollow disc adds only a rim and would leave the paper
  // showing inside it.
  canvas.Erase(Outline::Disc(middle.X, middle.Y, radius));
  DrawDisc(canvas, middle, radius, dye::Ink,
           {.Ragged = 1.4, .Rim = rim, .RimInk = dye::Rim, .Seed = seed, .Hollow = true});
}

// The hole reaches from x 14.5 to 63.5 and cuts into both sheets, so it has to come after them.
// The bars start at 78, clear of it.
Canvas PlayerFrame() {
  Canvas canvas(212, 70);
  DrawSheet(canvas, 40, 2, 166, 64, dye::Ground, {.Torn = "r", .Ragged = 3.4, .Seed = 2});
  DrawSheet(canvas, 40, 2, 166, 19, dye::Madder, {.Torn = "br", .Ragged = 2.4, .Seed = 4});
  DrawBarGround(canvas, 78, 24.4, 126, 13.2, 2.5);
  DrawBarGround(canvas, 78, 40.4, 126, 13.2, 2.5);
  DrawBarGround(canvas, 78, 56.4, 126, 10, 2.5);
  CutHole(canvas, {39, 31}, 24.5, 3.2, 9);
  return canvas;
}

// As in PlayerFrame, the hole is cut last, because the sheet starts at 20, in the middle of it.
Canvas PetFrame() {
  Canvas canvas(154, 40);
  DrawSheet(canvas, 20, 1, 136, 35, dye::Ground, {.Torn = "b", .Ragged = 2.4, .Seed = 5});
  DrawBarGround(canvas, 40.4, 22.8, 113, 6, 2);
  DrawBarGround(canvas, 40.4, 29.4, 113, 4.8, 2);
  CutHole(canvas, {20, 20}, 16, 2.2, 6);
  return canvas;
}

Canvas StatsPanel() {
  constexpr double Width = 135, Height = 189;
  Canvas canvas(Width, Height);
  canvas.Tile(GroundPaper(), Outline::Box(1, 1, Width - 2, Height - 2, 5), 0.9);
  DrawRim(canvas, 0, 0, Width, Height, 5, Rgb(0x080504), 1.2);
  DrawRim(canvas, 1.3, 1.3, Width - 2.6, Height - 2.6, 4, Rgb(0x7E6242, 0.6), 0.8);
  // Eight thin rules, 20 apart, from y 24 to y 164.
  for (int row = 0; row < 8; ++row)
    canvas.Fill(Outline::Box(8, 24 + 20 * row, Width - 16, 0.8), Rgb(0x33271C));
  return canvas;
}

// The window of a selected creature: a shaded head, and below it room for its bar and rank. The
// narrow ones are stretched again when they are shown.
Canvas TargetFrame(double height, bool bar, double width = 236) {
  // All is laid out for this width and then squeezed sideways only: at 196 the factor is about
  // 0.83, while heights stay as given.
  constexpr double Full = 236;
  Canvas canvas(width, height);
  cairo_scale(canvas.Pen(), width / Full, 1);
  DrawSheet(canvas, 6, 2, Full - 12, height - 5, dye::Ground,
            {.Torn = "lr", .Ragged = 3, .Seed = 6});
  // Frames of 35 and 36 are too low for a separate head.
  if (height > 40)
    DrawSheet(canvas, 6, 2, Full - 12, 28, Shaded, {.Torn = "blr", .Ragged = 2.6, .Seed = 7});
  // The bar ends at y 42.4, so it needs one of the taller frames.
  if (bar) DrawBarGround(canvas, 12.6, 35.6, 210.8, 6.8, 2.5);
  return canvas;
}

// X and Y are the upper left corner on the sheet.
struct Spot {
  double X, Y;
  Canvas Picture;
};

}  // namespace

Paintings FrameSkins() {
  // The places must not overlap, and some leave little room: the frame at 374 is 78 high and ends
  // at 452, just above the one at 453.
  const Spot spots[] = {{741, 0, PlayerFrame()},
                        {867, 71, PetFrame()},
                        {401, 154, StatsPanel()},
                        {741, 113, TargetFrame(51, false)},
                        {741, 321, TargetFrame(51, true)},
                        {741, 374, TargetFrame(78, true)},
                        {741, 453, TargetFrame(36, false)},
                        {504, 367, TargetFrame(35, false)},
                        {543, 0, TargetFrame(51, true, 196)},
                        {543, 210, TargetFrame(58, true, 196)}};
  Canvas sheet(1024, 512);
  for (const Spot& spot : spots)
    sheet.Draw(spot.Picture, spot.X, spot.Y, spot.Picture.Width(), spot.Picture.Height());
  Paintings paintings;
  paintings.push_back({"interface/ifcommon/window_all", std::move(sheet)});
  return paintings;
}

}  // namespace sample
