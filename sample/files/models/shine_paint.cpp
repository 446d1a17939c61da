#include "sample/files/models/people_models.h"
#include "sample/files/paint/noise.h"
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

// Runs over things that were made better: bright strips on black, since it is added to them.
Canvas Glow() {
  Canvas canvas(Side, Side, 1);
  canvas.Fill(Outline::Box(0, 0, Side, Side), Rgb(0x1A1408));
  Random random(11);
  for (int i = 0; i < 26; ++i) {
    const double y = random.Between(0, Side), thick = random.Between(1, 5);
    const Point line[] = {{-4, y}, {Side + 4, y + random.Between(-14, 14)}};
    for (const double copy : {-Side, 0.0, Side})
      canvas.Stroke(Outline::Polygon(line, false).Moved(0, copy), Rgb(0xF2B950, 0.5), thick);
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
  files.push_back(file("spheremap_gray", Mirror(Rgb(0xB8BCC0), Rgb(0x5C5650), 0.3)));
  files.push_back(file("spheremap_highlight", Mirror(Rgb(0xE4DCC8), Rgb(0x6E5A40), 0.9)));
  files.push_back(file("option_glow", Glow()));
  return files;
}

}  // namespace sample
