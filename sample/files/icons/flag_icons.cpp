/*
 * Paints small country flags from the text table below. DataRows cuts the table into cells, and
 * FlagIcons lays down the stripes, then a sign if the row has one, then shade and edge. The first
 * cell becomes the file name.
 */
#include <string>

#include "engine/platform/texts.h"
#include "sample/files/data_rows.h"
#include "sample/files/icons/icon.h"
#include "sample/files/icons/icon_files.h"

namespace sample {
namespace {

// Country, "h" for level stripes or "v" for upright ones, their colours, then a sign or "disc" in
// the middle with its colour.
constexpr std::string_view Flags = R"(
at | h | C8102E FFFFFF C8102E
be | v | 1A1A1A FAE042 ED2939
bg | h | FFFFFF 00966E D62612
br | h | 009B3A | disc | FEDF00
cn | h | DE2910 | star | FFDE00
de | h | 1A1A1A DD0000 FFCE00
eg | h | CE1126 FFFFFF 1A1A1A | disc | C09300
es | h | AA151B F1BF00 F1BF00 AA151B
fr | v | 002395 FFFFFF ED2939
gb | h | 012169 | crossed | FFFFFF
gr | h | 0D5EAF FFFFFF 0D5EAF FFFFFF 0D5EAF
hu | h | CD2A3E FFFFFF 436F4D
id | h | CE1126 FFFFFF
it | v | 009246 FFFFFF CE2B37
jp | h | FFFFFF | disc | BC002D
kr | h | FFFFFF | disc | CD2E3A
ma | h | C1272D | star | 006233
nl | h | AE1C28 FFFFFF 21468B
pl | h | FFFFFF DC143C
ro | v | 002B7F FCD116 CE1126
ru | h | FFFFFF 0039A6 D52B1E
sa | h | 006C35 | check | FFFFFF
th | h | A51931 F4F5F8 2D2A4A 2D2A4A F4F5F8 A51931
tr | h | E30A17 | moon | FFFFFF
ua | h | 0057B7 FFD700
us | h | B22234 FFFFFF B22234 FFFFFF B22234 | star | 3C3B6E
vn | h | DA251D | star | FFFF00
)";

// Reads the digits as one number in base 16, so "FFDE00" is 0xFFDE00. Text that doesn't start as a
// hexadecimal number makes std::stoul throw.
Colour Ink(std::string_view hex) {
  return Rgb(std::stoul(std::string(hex), nullptr, 16));
}

}  // namespace

Paintings FlagIcons() {
  constexpr double Width = 24, Height = 16;
  Paintings paintings;
  for (const DataRow& row : DataRows(Flags)) {
    Canvas flag(Width, Height);
    const Outline cloth = Outline::Box(0.5, 0.5, Width - 1, Height - 1, 1.6);
    flag.Inside(cloth, [&] {
      const auto stripes = engine::Split(row[2], ' ');
      // Stripes are equally wide, so a wider one is written as the same colour twice: `es` has
      // four shares of 4 pixels, and its middle colour takes 8 of the 16.
      const double share = 1.0 / static_cast<double>(stripes.size());
      for (std::size_t i = 0; i < stripes.size(); ++i) {
        const double from = static_cast<double>(i) * share;
        // The extra 0.2 reaches under the next stripe, which is painted over it, so that no seam
        // shows between them. What sticks out at the end is cut off by the cloth.
        flag.Fill(row[1] == "h" ? Outline::Box(0, from * Height, Width, share * Height + 0.2)
                                : Outline::Box(from * Width, 0, share * Width + 0.2, Height),
                  Ink(stripes[i]));
      }
      // A row with a sign has five cells, one without has three. Other signs than the disc are
      // placed by their corner, hence half of 10.8 is taken from the middle.
      if (row.size() > 4 && row[3] == "disc")
        flag.Fill(Outline::Disc(Width / 2, Height / 2, 4.2), Ink(row[4]));
      else if (row.size() > 4)
        DrawSign(flag, row[3], Width / 2 - 5.4, Height / 2 - 5.4, 10.8, Ink(row[4]));
      // Comes after stripes and sign so that it darkens both in the lower half.
      flag.Fill(Outline::Box(0, Height / 2, Width, Height / 2), Rgb(0, 0.08));
    });
    // Drawn outside the clip, which would cut off the outer part of the line.
    flag.Stroke(cloth, Rgb(0x0B0806, 0.7), 0.8);
    paintings.push_back({"icon/flag/" + std::string(row[0]), std::move(flag)});
  }
  return paintings;
}

}  // namespace sample
