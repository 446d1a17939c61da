/*
 * Paints the health bar, level gems, rank signs and job discs of the target window. TargetSkins
 * pairs file names with signs and colours and leaves the drawing to one small helper per kind, so
 * a new rank or job is one more line there and a new gem one more row in the table.
 */
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

const std::string Folder = "interface/targetwindow/";

constexpr NamedDye Gems[] = {{"weak2", Rgb(0x87D2FF)},   {"weak1", Rgb(0xA5E0CE)},
                             {"normal", Rgb(0xFFFFFF)},  {"strong1", Rgb(0xFFB387)},
                             {"strong2", Rgb(0xFF8787)}, {"player", Rgb(0xF2B950)},
                             {"animal", Rgb(0xC2F573)}};

Canvas Gem(Colour ink) {
  Canvas canvas(20, 20, 3);
  const Outline gem("M10 1.4L17 10L10 18.6L3 10Z");
  // The dark line goes first: half of its 2.6 lies inside the gem, where the fill covers it, and
  // 1.3 stays outside as a border. The shade on the right half and the bright line at the upper
  // left make it look cut.
  canvas.Stroke(gem, Rgb(0x140D09), 2.6);
  canvas.Fill(gem, ink);
  canvas.Fill(Outline("M10 1.4L17 10L10 18.6Z"), Rgb(0, 0.22));
  canvas.Stroke(Outline("M10 1.8L3.4 10"), Rgb(0xFFF8E4, 0.8), 0.9);
  return canvas;
}

Canvas Sign(std::string_view sign, Colour ink) {
  Canvas canvas(16, 16);
  // The sign fills the square but for 0.6 on each side.
  DrawSign(canvas, sign, 0.6, 0.6, 14.8, ink);
  return canvas;
}

Canvas Job(std::string_view sign, Colour dye) {
  Canvas canvas(16, 16);
  DrawDisc(canvas, {8, 8}, 6.4, dye,
           {.Ragged = 0.5, .Rim = 0.9, .RimInk = dye::Rim, .Seed = 3, .Shadow = 0.3});
  // Centred on the disc: 3.4 + 9.2 + 3.4 = 16.
  DrawSign(canvas, sign, 3.4, 3.4, 9.2);
  return canvas;
}

}  // namespace

Paintings TargetSkins() {
  Paintings paintings;
  {
    Canvas fill(208, 4);
    DrawFill(fill, 0, 0, 208, 4, BarFill::Health, 1.2);
    paintings.push_back({Folder + "tw_hp", std::move(fill)});
  }
  // The name of the row ends the path, as in "tw_gem_weak2", so renaming a row renames its file.
  for (const NamedDye& gem : Gems)
    paintings.push_back({Folder + "tw_gem_" + std::string(gem.Name), Gem(gem.Ink)});
  paintings.push_back({Folder + "tw_icon_normal", Sign("paw", dye::Pale)});
  paintings.push_back({Folder + "tw_icon_champion", Sign("crossed", dye::Fine)});
  paintings.push_back({Folder + "tw_icon_giant", Sign("fist", dye::Rare)});
  paintings.push_back({Folder + "tw_icon_elite", Sign("guard", dye::Rare)});
  paintings.push_back({Folder + "tw_icon_strong", Sign("star", dye::Rare)});
  paintings.push_back({Folder + "tw_icon_unique", Sign("crown", Rgb(0xFF7A5C))});
  paintings.push_back({Folder + "tw_job_merchant", Job("saddle", dye::Moss)});
  paintings.push_back({Folder + "tw_job_thief", Job("eye", dye::Plum)});
  paintings.push_back({Folder + "tw_job_hunter", Job("arrow", dye::Indigo)});
  return paintings;
}

}  // namespace sample
