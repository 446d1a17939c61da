#pragma once

#include <cstdint>

namespace sample {

struct Colour {
  double R = 0, G = 0, B = 0, A = 1;
};

constexpr Colour Rgb(std::uint32_t hex, double alpha = 1) {
  return {(hex >> 16 & 255) / 255.0, (hex >> 8 & 255) / 255.0, (hex & 255) / 255.0, alpha};
}
// `share` of the second in the first; the alpha of the first.
constexpr Colour Mix(Colour a, Colour b, double share) {
  return {a.R + (b.R - a.R) * share, a.G + (b.G - a.G) * share, a.B + (b.B - a.B) * share, a.A};
}
constexpr Colour Fade(Colour colour, double alpha) {
  return {colour.R, colour.G, colour.B, alpha};
}

// The dyes of the house, named once for all pictures.
namespace dye {
inline constexpr Colour Ink = Rgb(0x0B0806), Ground = Rgb(0x17110D), ChosenRow = Rgb(0x3A2B1E),
                        Line = Rgb(0x3F3123), Edge = Rgb(0x6E5A3A);
inline constexpr Colour Linen = Rgb(0xF4E9CF), Pale = Rgb(0xCDBE9F), Light = Rgb(0xFFE6BE),
                        Rim = Rgb(0xF0E2C0);
inline constexpr Colour Saffron = Rgb(0xF2B950), Madder = Rgb(0x86301F), Indigo = Rgb(0x2A4B70),
                        Moss = Rgb(0x405429), Plum = Rgb(0x5A374A), Walnut = Rgb(0x553E2D);
inline constexpr Colour Ochre = Rgb(0x7A5A1E), Cold = Rgb(0x3C7190), Violet = Rgb(0x6A4C8A);
inline constexpr Colour Good = Rgb(0x9BD46F), Bad = Rgb(0xFF8A76), Fine = Rgb(0x9ED0FF),
                        Rare = Rgb(0xFFD27F);
}  // namespace dye

}  // namespace sample
