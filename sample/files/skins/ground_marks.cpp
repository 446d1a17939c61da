#include <cmath>

#include "sample/files/paint/noise.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

constexpr double Side = 128;

// Lies on the ground under whom somebody chose.
Canvas Ring(Colour ink) {
  Canvas canvas(Side, Side, 1);
  const Point middle{Side / 2, Side / 2};
  // Dark around it, so that it stands out from grass as from sand.
  canvas.Stroke(Outline::Disc(middle.X, middle.Y, 52), Rgb(0x140E0A, 0.45), 8);
  canvas.Stroke(Outline::Disc(middle.X, middle.Y, 52), ink, 4.2);
  canvas.Stroke(Outline::Disc(middle.X, middle.Y, 54.6), Rgb(0xFFF3D6), 1.3);
  for (int corner = 0; corner < 4; ++corner)
    canvas.Turned(90.0 * corner + 45, middle, [&] {
      const Outline diamond("M64 2L71 15L64 24L57 15Z");
      canvas.Stroke(diamond, Rgb(0x140E0A, 0.45), 4.4);
      canvas.Stroke(diamond, Rgb(0xFFF3D6), 2);
      canvas.Fill(diamond, ink);
    });
  return canvas;
}

// Of a left boot, its toes above. The daylight darkens it a good deal.
Canvas Footprint(Colour ink) {
  Canvas canvas(64, 64, 1);
  const Outline sole("M36 5Q47 6 47 18Q46 30 41 38Q33 41 25 38Q20 26 23 14Q27 5 36 5Z"),
      heel("M26 44Q33 47 40 44Q43 58 33 60Q23 58 26 44Z");
  for (const Outline* part : {&sole, &heel}) {
    canvas.Stroke(*part, Fade(ink, 0.12), 7);
    canvas.Fill(*part, Fade(ink, 0.32));
    canvas.Stroke(*part, Fade(ink, 0.22), 2);
  }
  return canvas;
}

// Soft from the middle outwards: light when `ink` is light, shadow when it is dark.
Canvas SoftDisc(Colour ink, double hard) {
  Canvas canvas(Side, Side, 1);
  for (int ring = 48; ring > 0; --ring) {
    const double share = ring / 48.0;
    canvas.Fill(Outline::Disc(Side / 2, Side / 2, 60 * std::pow(share, hard)), Fade(ink, 0.045));
  }
  return canvas;
}

Canvas LensRing(Colour ink) {
  Canvas canvas(Side, Side, 1);
  canvas.Fill(Outline::Disc(64, 64, 56), Fade(ink, 0.10));
  canvas.Stroke(Outline::Disc(64, 64, 54), Fade(ink, 0.35), 3);
  return canvas;
}

}  // namespace

Paintings GroundMarks() {
  Paintings paintings;
  const auto add = [&](std::string path, Canvas picture) {
    paintings.push_back({std::move(path), std::move(picture)});
  };
  add("effect/select_01", Ring(Rgb(0xF4E9CF)));
  add("effect/select_02", Ring(Rgb(0xF2B950)));
  add("effect/select_03", Ring(Rgb(0x6C93E8)));
  add("effect/select_04", Ring(Rgb(0xC2452E)));
  add("effect/footstep_sand", Footprint(Rgb(0xD8B070)));
  add("effect/footstep_snow", Footprint(Rgb(0xA8C8FF)));
  add("sun/lens3", SoftDisc(Rgb(0xFFE6B0), 1.4));
  add("sun/lens4", LensRing(Rgb(0xFFD28C)));
  add("sun/lens6", LensRing(Rgb(0x9CC4E0)));
  add("sun/lens7", SoftDisc(Rgb(0xF0B070), 0.6));
  add("sun/lens8", LensRing(Rgb(0xB4D8A0)));
  add("skybox/shadowsphere", SoftDisc(Rgb(0x000000), 0.8));
  return paintings;
}

}  // namespace sample
