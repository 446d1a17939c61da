/*
 * Paints window borders, title strips, fields, plates and the paper ground. WindowSkins lists the
 * pictures under full paths, as they go to several folders. Borders are first drawn as one small
 * square box and then cut by AddFrameFamily into eight pieces; title strips are drawn whole and
 * their rounded corners copied out of them.
 */
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// The frame is drawn three corners wide, so AddFrameFamily cuts 72 into pieces of 24. The radius
// of 6 has to fit into such a piece, or the straight pieces would carry a part of the curve. The
// same holds for Field, with pieces of 8, and Tooltip, with pieces of 12.
constexpr double Corner = 24;  // of a window frame
// The picture is 11 higher than the sheet, which leaves room below for its torn edge.
constexpr double StripHeight = 33, StripPicture = 44, StripWidth = 256;

// Dark paper with a rounded outline and one fine line inside it.
Canvas WindowFrame() {
  constexpr double Side = 3 * Corner;
  Canvas canvas(Side, Side);
  canvas.Fill(Outline::Box(0, 0, Side, Side, 6), dye::Ground);
  DrawRim(canvas, 1.4, 1.4, Side - 2.8, Side - 2.8, 4.8, Rgb(0x7E6242, 0.55), 0.8);
  DrawRim(canvas, 0, 0, Side, Side, 6, Rgb(0x080504), 1.2);
  return canvas;
}

Canvas Field(const Paint& rim) {
  constexpr double Side = 24;
  Canvas canvas(Side, Side);
  canvas.Fill(Outline::Box(0, 0, Side, Side, 4), Rgb(0x0C0907));
  DrawRim(canvas, 0, 0, Side, Side, 4, rim, 1);
  return canvas;
}

Canvas Tooltip() {
  constexpr double Side = 36;
  Canvas canvas(Side, Side);
  canvas.Fill(Outline::Box(0, 0, Side, Side, 6), Rgb(0x150F0B));
  DrawRim(canvas, 0, 0, Side, Side, 6, Rgb(0xC9A15A), 1.4);
  return canvas;
}

void AddStrips(Paintings& paintings) {
  int seed = 3;
  for (const NamedDye& dye : Dyes) {
    const std::string path = "interface/frame/title_" + std::string(dye.Name);
    Canvas strip(StripWidth, StripPicture);
    DrawSheet(strip, 0, 0, StripWidth, StripHeight, dye.Ink,
              {.Torn = "b", .Ragged = 3.4, .Seed = seed++, .Endless = true});
    // The upper corners, cut round: they replace the strip's own where a window begins and ends.
    constexpr double Round = 8;
    const Outline whole = Outline::Box(0, 0, 2 * Round, 2 * Round, 5.2);
    for (const bool left : {true, false}) {
      Canvas corner(Round, Round);
      // Shows one upper quarter of a rounded box of 16 by 16. The left corner needs no shift; the
      // right one moves 8 to the left, so its visible part is the strip from 248 to 256.
      corner.Moved(left ? 0 : -Round, 0, [&] {
        corner.Inside(whole, [&] {
          corner.Draw(strip, {left ? 0 : StripWidth - 2 * Round, 0, 2 * Round, 2 * Round}, 0, 0,
                      2 * Round, 2 * Round);
        });
      });
      paintings.push_back({path + (left ? "_left_up" : "_right_up"), std::move(corner)});
    }
    // Moved away last, because both corners are copied from the strip.
    paintings.push_back({path, std::move(strip)});
  }
}

// A sunk plate with a thing or a text on it.
Canvas Plate(double width, double height) {
  Canvas canvas(width, height);
  canvas.Fill(Outline::Box(0, 0, width, height, 4), Paint(Rgb(0x070504), Rgb(0x120D0A), 0, height));
  DrawRim(canvas, 0, 0, width, height, 4, Rgb(0x4A3928), 0.8);
  return canvas;
}

Canvas NamePlate(double width, double height) {
  Canvas canvas(width, height);
  // The sheet keeps clear of the picture's edge, 6 at the sides, 3 above and 5 below, for its torn
  // edges and shadow: a plate of 212 by 26 holds a sheet of 200 by 18.
  DrawSheet(canvas, 6, 3, width - 12, height - 8, dye::Walnut,
            {.Torn = "blr", .Ragged = 2.4, .Seed = 12, .Shadow = 0.5});
  return canvas;
}

Canvas Ground() {
  constexpr double Side = 256;
  Canvas canvas(Side, Side, 1);
  canvas.Tile(GroundPaper(), Outline::Box(0, 0, Side, Side));
  return canvas;
}

}  // namespace

Paintings WindowSkins() {
  Paintings paintings;
  AddFrameFamily(paintings, "interface/frame/mframe_wnd_", WindowFrame());
  AddFrameFamily(paintings, "interface/messagebox/msgbox2_window_", WindowFrame());
  AddFrameFamily(paintings, "interface/ifcommon/com_blacksquare_", Field(Rgb(0x5A4630)));
  AddFrameFamily(paintings, "interface/ifcommon/com_blacksquare_focus_", Field(dye::Saffron));
  AddFrameFamily(paintings, "interface/ifcommon/frame_tooltip_", Tooltip());
  AddStrips(paintings);
  paintings.push_back({"interface/ifcommon/bg_tile/com_bg_tile_b", Ground()});
  paintings.push_back({"interface/messagebox/msgbox_itemwindow", Plate(44, 44)});
  paintings.push_back({"interface/messagebox/msgbox_blackbox_04", Plate(124, 24)});
  paintings.push_back({"interface/messagebox/msgbox_skillname", NamePlate(212, 26)});
  {  // behind the name over the own head
    Canvas deco(128, 24);
    DrawSheet(deco, 6, 3, 116, 18, dye::Ground,
              {.Torn = "lr", .Ragged = 2.4, .Seed = 9, .Shadow = 0.4, .Opacity = 0.72});
    paintings.push_back({"interface/game/area_deco", std::move(deco)});
  }
  return paintings;
}

}  // namespace sample
