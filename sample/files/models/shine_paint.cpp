#include <cmath>
#include <numbers>

#include "sample/files/models/people_models.h"
#include "sample/files/paint/picture_file.h"

namespace sample {
namespace {

constexpr double Side = 128;

// What polished metal mirrors: sky above, a horizon, and the ground.
Canvas Mirror(Colour sky, Colour ground, double shine) {
  Canvas canvas(Side, Side, 1);
  canvas.Fill(Outline::Box(0, 0, Side, Side), Paint(Mix(sky, Rgb(0xFFFFFF), shine), sky, 0, 60));
  canvas.Fill(Outline::Box(0, 62, Side, 66), Paint(ground, Mix(ground, Rgb(0), 0.5), 62, Side));
  canvas.Fill(Outline::Oval(44, 34, 26, 14), Rgb(0xFFFFFF, 0.35 + shine * 0.5));
  return canvas;
}

// Runs over things that were made better, and is added to them: one narrow band, black elsewhere.
Canvas Glow() {
  Canvas canvas(Side, Side, 1);
  for (int y = 0; y < Side; ++y) {
    const double sheen = std::pow(0.5 - 0.5 * std::cos(y / Side * 2 * std::numbers::pi), 44);
    canvas.Fill(Outline::Box(0, y, Side, 1), Mix(Rgb(0), Rgb(0xA8844A), sheen));
  }
  return canvas;
}

}  // namespace

GameFiles ShinePaint() {
  const std::string folder = "prim/mtrl/etc/";
  const auto file = [&](const char* name, const Canvas& canvas) {
    return GameFile{folder + name + ".ddj", PictureFile(canvas), Place::Data};
  };
  GameFiles files;
  files.push_back(file("spheremap_gray", Mirror(Rgb(0x464C54), Rgb(0x1C1916), 0.1)));
  files.push_back(file("spheremap_highlight", Mirror(Rgb(0xE4DCC8), Rgb(0x6E5A40), 0.9)));
  files.push_back(file("option_glow", Glow()));
  return files;
}

}  // namespace sample
