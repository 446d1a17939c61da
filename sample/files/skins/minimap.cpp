/*
 * Makes the pictures of the minimap: its window, a round mask, the buttons and the signs for what
 * is on the map. Signs are built from a few shared outlines and colours, so that the shape and the
 * ink together tell one kind from another. MinimapSkins collects everything into one list under a
 * common folder.
 */
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// Ends in a slash, as names are joined to it directly.
const std::string Folder = "interface/minimap/";
// Named because they are used more than once or belong together: Party and Student each colour a
// dot and an arrow, which have to match.
constexpr Colour Foe = Rgb(0xFF7A5C), Party = Rgb(0x9AFFD0), Npc = Rgb(0xF0D9A4),
                 Student = Rgb(0x64C7FF);

// Two hollow rims share one middle, the thin one drawn over the wide one, and leave the inside
// open from about y 58 to 161. The sheets start at y -4 and run to x 146, so their top and right
// edges fall outside the canvas and only the torn left and bottom edges show.
Canvas Window() {
  Canvas canvas(140, 184);
  const Point middle{66.5, 109.5};
  DrawDisc(canvas, middle, 51.4, dye::Ink,
           {.Ragged = 1.7, .Rim = 4.2, .RimInk = dye::Ground, .Seed = 3, .Hollow = true});
  DrawDisc(canvas, middle, 51.2, dye::Ink,
           {.Ragged = 1.5, .Rim = 1.9, .RimInk = dye::Rim, .Seed = 3, .Hollow = true});
  DrawSheet(canvas, 6, -4, 140, 52, dye::Ground, {.Torn = "bl", .Ragged = 3, .Seed = 8});
  DrawSheet(canvas, 6, -4, 140, 30, dye::Indigo, {.Torn = "bl", .Ragged = 2.4, .Seed = 5});
  return canvas;
}

// White out to the edges of the square, with only the corners left transparent.
Canvas Mask() {
  Canvas canvas(128, 128, 1);
  canvas.Fill(Outline::Disc(64, 64, 64), Rgb(0xFFFFFF));
  return canvas;
}

void AddRoundButton(Paintings& paintings, std::string_view name, std::string_view sign,
                    double size) {
  // The endings of the paths with their rim colours. The sign itself changes only for "_press".
  constexpr std::pair<std::string_view, Colour> Looks[] = {
      {"", dye::Rim}, {"_focus", Rgb(0xFFFFFF)}, {"_press", dye::Saffron}};
  for (const auto& [ending, rim] : Looks) {
    Canvas canvas(size, size);
    DrawDisc(canvas, {size / 2, size / 2}, size / 2 - 2.2, Rgb(0x241A13),
             {.Ragged = 0.7, .Rim = 1.2, .RimInk = rim, .Seed = 7, .Shadow = 0.4});
    // For a size of 24 the sign is 12 wide and starts at 6.
    const double wide = size * 0.5;
    DrawSign(canvas, sign, (size - wide) / 2, (size - wide) / 2, wide,
             ending == "_press" ? dye::Saffron : Rgb(0xFFF3D8));
    paintings.push_back({Folder + std::string(name) + std::string(ending), std::move(canvas)});
  }
}

// Map signs are shown pixel for pixel.
Canvas MapSign(const Outline& shape, Colour ink, double size = 16) {
  // The shape must be drawn for the given size, as it is not scaled. The dark edge adds 1.1 on
  // each side beneath the ink, so a 16 by 16 sign needs about that much margin.
  Canvas canvas(size, size, 1);
  canvas.Stroke(shape, Rgb(0x140D09), 2.2);
  canvas.Fill(shape, ink);
  return canvas;
}

}  // namespace

Paintings MinimapSkins() {
  const Outline circle = Outline::Disc(8, 8, 2.6), diamond("M8 3.9L12.1 8L8 12.1L3.9 8Z");
  const Outline star("M8 1L9.9 5.6L14.8 6L11 9.2L12.2 14L8 11.4L3.8 14L5 9.2L1.2 6L6.1 5.6Z");
  const Outline you("M8 1.5L12.2 14.4L8 11.6L3.8 14.4Z");
  // The only outline here drawn for a canvas of 32, so MapSign has to be given that size with it.
  const Outline pointer("M16 4L25 26L16 21L7 26Z");
  Paintings paintings;
  paintings.push_back({Folder + "mm_window", Window()});
  paintings.push_back({Folder + "mm_alpha", Mask()});
  AddRoundButton(paintings, "mm_map_button", "map", 24);
  AddRoundButton(paintings, "mm_zoomin", "plus", 20);
  AddRoundButton(paintings, "mm_zoomout", "minus", 20);
  {
    // The braces end the life of this canvas right after it has been moved from, so it cannot be
    // used again by mistake.
    Canvas floor(32, 32);
    DrawDisc(floor, {16, 16}, 12.6, Rgb(0x241A13), {.Ragged = 1, .Rim = 1.6, .Seed = 2});
    paintings.push_back({Folder + "mm_dungeonfloor", std::move(floor)});
  }
  paintings.push_back({Folder + "mm_sign_character", MapSign(you, Rgb(0xFFF8E4))});
  paintings.push_back({Folder + "mm_sign_otherplayer", MapSign(circle, Rgb(0xFFFFFF))});
  paintings.push_back({Folder + "mm_sign_party", MapSign(circle, Party)});
  paintings.push_back({Folder + "mm_sign_apprenticeship", MapSign(circle, Student)});
  // Monsters and uniques share the ink, and only the dot or the star tells them apart.
  paintings.push_back({Folder + "mm_sign_monster", MapSign(circle, Foe)});
  paintings.push_back({Folder + "mm_sign_unique", MapSign(star, Foe)});
  paintings.push_back({Folder + "mm_sign_npc", MapSign(diamond, Npc)});
  paintings.push_back({Folder + "mm_sign_animal", MapSign(circle, Rgb(0xC2F573))});
  paintings.push_back({Folder + "mm_sign_questnpc", MapSign(diamond, dye::Saffron)});
  paintings.push_back({Folder + "mm_sign_questarrow", MapSign(pointer, dye::Saffron, 32)});
  paintings.push_back({Folder + "mm_sign_partyarrow", MapSign(pointer, Party, 32)});
  paintings.push_back({Folder + "mm_sign_apprenticeshiparrow", MapSign(pointer, Student, 32)});
  return paintings;
}

}  // namespace sample
