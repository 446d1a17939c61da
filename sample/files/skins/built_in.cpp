/*
 * Draws the stick, the round buttons and the mouse pointers, and writes them as PNG files into one
 * folder together with the signs and the loading pictures. The drawing functions each return a
 * finished canvas and know nothing of files. One lambda in WriteBuiltInPictures turns a name into
 * a path, makes the folder and saves.
 */
#include "sample/files/skins/built_in.h"

#include "engine/platform/files.h"
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"
#include "sample/files/scenes/vale.h"
#include "sample/files/skins/parts.h"

namespace sample {
namespace {

// The ground of the stick, and what the thumb moves on it.
Canvas StickGround() {
  Canvas canvas(200, 200);
  DrawDisc(canvas, {100, 100}, 92, dye::Ground,
           {.Ragged = 2, .Rim = 2, .RimInk = Rgb(0xF4E9CF, 0.65), .Seed = 8, .Opacity = 0.34});
  // The sign is placed once at the top, centred at 91 + 18 / 2 = 100, and the turns about the
  // middle carry it to the other three sides.
  for (int side = 0; side < 4; ++side)
    canvas.Turned(90 * side, {100, 100},
                  [&] { DrawSign(canvas, "up1", 91, 14, 18, Rgb(0xFFF3D8, 0.6)); });
  return canvas;
}

// An empty sign leaves the knob plain.
Canvas StickKnob(std::string_view sign) {
  Canvas canvas(84, 84);
  DrawDisc(canvas, {42, 42}, 37, Rgb(0x5A4230), {.Ragged = 1.6, .Rim = 2.4, .Seed = 8});
  if (!sign.empty()) DrawSign(canvas, sign, 22, 22, 40);
  return canvas;
}

// The ground of round buttons on the HUD.
Canvas TouchGround(bool on) {
  Canvas canvas(64, 64);
  DrawDisc(canvas, {32, 32}, 29, Rgb(0x1B140F),
           {.Ragged = 1.2,
            .Rim = on ? 2.6 : 1.6,
            .RimInk = on ? dye::Saffron : Rgb(0xEADBB8),
            .Seed = 5,
            .Opacity = 0.72});
  return canvas;
}

Canvas AttackButton() {
  Canvas canvas(174, 174);
  DrawDisc(canvas, {87, 87}, 83, dye::Madder,
           {.Ragged = 2.6, .Rim = 5, .RimInk = dye::Linen, .Seed = 13});
  canvas.Sheer(0.9, [&] { DrawThing(canvas, "sword", 37, 37, 100); });
  return canvas;
}

// The point of the arrow is at 0, 0, so moving the pen to a place puts the point there. The
// outline is built once, on the first call.
const Outline& Arrow() {
  static const Outline arrow("M0 0L0 24L6 18.4L10 27.4L14.4 25.4L10.4 16.8L18.4 16.4Z");
  return arrow;
}

// Id becomes the file name and Tip is measured in the 34 by 34 picture. With an empty Sign there
// is no disc, and Dye is not used.
struct Cursor {
  int Id;
  Point Tip;  // where it points
  std::string_view Sign;
  Colour Dye;
};
constexpr Cursor Cursors[] = {
    {149, {2, 1}, "", dye::Walnut},      {150, {11, 10}, "fist", dye::Madder},
    {152, {2, 26}, "talk", dye::Indigo}, {161, {0, 0}, "repair", dye::Walnut},
    {166, {0, 0}, "coins", dye::Moss},   {174, {3, 22}, "hand", dye::Ochre},
    {175, {2, 1}, "dash", dye::Walnut}};

// An arrow with a small disc; where the point lies low, the disc alone with a tail to it.
Canvas Pointer(const Cursor& cursor) {
  Canvas canvas(34, 34, 1);
  const bool low = cursor.Tip.Y > 14;
  if (low) {
    // The two inner corners lie within the disc drawn later at 18, 13 with radius 10.5, so only
    // the part towards the tip stays visible.
    const Point tail[] = {cursor.Tip, {10, 11}, {17, 20}};
    canvas.Stroke(Outline::Polygon(tail), Rgb(0x140D09), 2.4);
    canvas.Fill(Outline::Polygon(tail), Rgb(0xFFF8E4));
  } else {
    // A tip further in leaves less room. For the tip at 11, 10 the full arrow would reach down to
    // 11 + 27.4 = 38.4, beyond the 34 of the canvas; at 0.72 it ends near 30.7.
    const double size = cursor.Tip.X > 6 ? 0.72 : 1;
    canvas.Moved(cursor.Tip.X + 1, cursor.Tip.Y + 1, [&] {
      cairo_scale(canvas.Pen(), size, size);
      canvas.Stroke(Arrow(), Rgb(0x140D09), 3);
      canvas.Fill(Arrow(), Rgb(0xFFF8E4));
    });
  }
  if (cursor.Sign.empty()) return canvas;
  const Point middle = low ? Point{18, 13} : Point{24, 24};
  const double radius = low ? 10.5 : 7.6;
  DrawDisc(canvas, middle, radius, cursor.Dye,
           {.Ragged = 0.6, .Rim = 1.4, .RimInk = dye::Rim, .Seed = 4, .Shadow = 0});
  // A square of 1.4 radii just fits the disc, as its corners lie 0.99 radii from the middle.
  DrawSign(canvas, cursor.Sign, middle.X - radius * 0.7, middle.Y - radius * 0.7, radius * 1.4);
  return canvas;
}

}  // namespace

// Names come without an ending, and ".png" is added to the whole path. Loading pictures keep only
// the last part of their own path, so two that end alike would overwrite each other.
void WriteBuiltInPictures(const std::filesystem::path& folder) {
  const auto save = [&](const std::filesystem::path& name, const Canvas& picture) {
    const std::filesystem::path path = folder / name;
    engine::MakeFolders(path.parent_path());
    picture.SavePng(path.string() + ".png");
  };
  for (const std::string_view sign : SignNames()) {
    Canvas picture(64, 64);
    DrawSign(picture, sign, 0, 0, 64);
    save(std::filesystem::path("Hud") / sign, picture);
  }
  save("Hud/joystick_base", StickGround());
  save("Hud/joystick_knob", StickKnob(""));
  save("Hud/joystick_wolf", StickKnob("paw"));
  save("Hud/touch", TouchGround(false));
  save("Hud/touch_on", TouchGround(true));
  save("Hud/attack", AttackButton());
  for (const Cursor& cursor : Cursors)
    save("Cursors/" + std::to_string(cursor.Id), Pointer(cursor));
  for (const Painting& painting : LoadingPictures())
    save(std::filesystem::path("Install") / std::filesystem::path(painting.Path).filename(),
         painting.Picture);
}

}  // namespace sample
