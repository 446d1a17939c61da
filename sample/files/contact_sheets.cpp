/*
 * Paints each family of pictures, lays it out in rows on one sheet and saves that as a PNG named
 * after the family. WriteContactSheets drives this and LayOut does the placing; the two assembled
 * sheets come ready made and skip LayOut.
 */
#include "sample/files/contact_sheets.h"

#include <algorithm>

#include "engine/platform/files.h"
#include "sample/files/assembled.h"
#include "sample/files/effects/effect_pictures.h"
#include "sample/files/icons/icon_files.h"
#include "sample/files/scenes/vale.h"
#include "sample/files/skins/skins.h"
#include "sample/files/world/ground_pictures.h"

namespace sample {
namespace {

constexpr double Width = 1600, Margin = 8;
constexpr Colour Table = Rgb(0x5E7A48);

// Rows of pictures, pixel for pixel; wide ones are shrunk to the sheet.
Canvas LayOut(const Paintings& paintings) {
  struct Spot {
    double X, Y, Width, Height;
  };
  // Places are worked out first and drawn afterwards, since the height of the sheet is known only
  // once the last row is filled.
  std::vector<Spot> spots;
  double x = Margin, y = Margin, row = 0;
  for (const Painting& painting : paintings) {
    // The margins leave 1600 - 2 * 8 = 1584: a picture 3168 wide is halved, and one of 100 keeps
    // its size, as min rules out enlarging.
    const double shrink = std::min(1.0, (Width - 2 * Margin) / painting.Picture.PixelWidth());
    const double width = painting.Picture.PixelWidth() * shrink;
    const double height = painting.Picture.PixelHeight() * shrink;
    if (x + width > Width - Margin) {
      x = Margin;
      y += row + Margin;
      row = 0;
    }
    spots.push_back({x, y, width, height});
    x += width + Margin;
    row = std::max(row, height);
  }
  Canvas sheet(Width, y + row + Margin, 1);
  sheet.Fill(Outline::Box(0, 0, Width, sheet.Height()), Table);
  for (std::size_t i = 0; i < spots.size(); ++i)
    sheet.Draw(paintings[i].Picture, spots[i].X, spots[i].Y, spots[i].Width, spots[i].Height);
  return sheet;
}

}  // namespace

void WriteContactSheets(const std::filesystem::path& folder) {
  // Functions and not pictures, so that a family is painted only when its turn comes and is let go
  // once its sheet is saved.
  constexpr std::pair<std::string_view, Paintings (*)()> Families[] = {
      {"windows", WindowSkins},   {"buttons", ButtonSkins},     {"frames", FrameSkins},
      {"player", PlayerSkins},    {"target", TargetSkins},      {"minimap", MinimapSkins},
      {"menu", MenuSkins},        {"numbers", NumberSkins},     {"start", StartSkins},
      {"marks", GroundMarks},     {"loading", LoadingPictures}, {"items", ItemIcons},
      {"deeds", DeedIcons},       {"flags", FlagIcons},         {"ground", GroundPictures},
      {"effects", EffectPictures}};
  engine::MakeFolders(folder);
  for (const auto& [name, paint] : Families)
    LayOut(paint()).SavePng(folder / (std::string(name) + ".png"));
  AssembledSheet().SavePng(folder / "assembled.png");
  AssembledLogin().SavePng(folder / "assembled_login.png");
}

}  // namespace sample
