#pragma once

#include <string_view>

#include "sample/files/paint/canvas.h"

namespace sample {

// How a sheet of dyed paper is cut: torn on the sides named by "t", "r", "b", "l", straight on the
// others.
struct Sheet {
  std::string_view Torn = "b";
  double Ragged = 3.4;
  int Seed = 1;
  double Stretch = 1;  // below 1: longer waves
  double Shadow = 0.75;
  double Lift = 0.10;  // light at the top
  double Opacity = 1;  // of the dye; the torn rim stays
  bool LitTop = true;
  bool Endless = false;  // goes on beyond both sides, and closes after 256 units
};
void DrawSheet(Canvas& canvas, double x, double y, double width, double height, Colour dye,
               const Sheet& sheet = {});

// The round cousin of the sheet.
struct RaggedDisc {
  double Ragged = 1.8;
  double Rim = 2;
  Colour RimInk = Rgb(0xEADBB8);
  int Seed = 1;
  double Shadow = 0.6;
  double Opacity = 1;
  bool Hollow = false;  // the rim alone
};
void DrawDisc(Canvas& canvas, Point middle, double radius, Colour dye, const RaggedDisc& disc = {});

// The ground of windows: dark paper with nearly level fibres, 256 pixels that tile. Any thread.
const Canvas& GroundPaper();

}  // namespace sample
