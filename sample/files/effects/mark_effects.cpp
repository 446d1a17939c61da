/*
 * Paints a small picture for each mark and builds the effect that shows it, both from one table.
 * The two public functions walk that table separately and meet only in the name of the texture, so
 * pictures and effects have to be made from the same entry. A mark is either an outlined letter or
 * a sign on a ragged disc.
 */
#include "sample/files/effects/mark_effects.h"

#include <string_view>

#include "sample/files/effects/piece.h"
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"

namespace sample {
namespace {

// Edge of the square canvas; the places below are measured in it.
constexpr double Side = 64;

// Letters stand by themselves, signs on a scrap of paper.
struct Mark {
  // `Path` names the effect, `Picture` the texture.
  std::string_view Path, Picture;
  // One of the two is filled and the other empty. `PictureOf` asks for the letter first, so a sign
  // beside a letter would not be drawn.
  std::string_view Letter, Sign;
  Colour Dye;
  float Size;  // in the world
};
constexpr Mark Marks[] = {
    {"system/system_questmark_start", "quest_start", "!", "", dye::Saffron, 3.5f},
    {"system/system_questmark_start_r", "quest_again", "!", "", dye::Fine, 3.5f},
    {"system/system_questmark_going", "quest_going", "?", "", Rgb(0xC9C2B4), 3.5f},
    {"system/system_questmark_end", "quest_end", "?", "", dye::Saffron, 3.5f},
    {"system/system_questmonster_mark", "quest_monster", "", "quest", dye::Ochre, 2.5f},
    {"system/system_helpermark", "helper", "", "heal", dye::Moss, 5},
    {"system/system_capture_mark", "captured", "", "lock", dye::Violet, 5},
    {"map/guild/guild_war_mark", "guild_war", "", "flame", dye::Madder, 5.5f},
    {"system/freebattle_red_keep", "cape_red", "", "crossed", Rgb(0xB4352A), 5.5f},
    {"system/freebattle_gray_keep", "cape_gray", "", "crossed", Rgb(0x6E706C), 5.5f},
    {"system/freebattle_blue_keep", "cape_blue", "", "crossed", Rgb(0x3468A8), 5.5f},
    {"system/freebattle_white_keep", "cape_white", "", "crossed", Rgb(0xE9E2D0), 5.5f},
    {"system/freebattle_yellow_keep", "cape_yellow", "", "crossed", Rgb(0xD69A2C), 5.5f}};

Canvas PictureOf(const Mark& mark) {
  constexpr Point Middle{Side / 2, Side / 2};
  Canvas canvas(Side, Side, 1);
  if (!mark.Letter.empty()) {
    constexpr TextLook Letter{.Size = 66, .Bold = true};
    const double width = Canvas::TextWidth(mark.Letter, Letter);
    // Centres the letter by its measured width: one of 20 begins at (64 - 20) / 2 = 22.
    canvas.Moved((Side - width) / 2, 56, [&] {
      const Outline shape = Canvas::TextOutline(mark.Letter, Letter.Size, true);
      // From the widest to the narrowest: each layer covers the middle of the one before, which
      // leaves a dark edge, a light one and the dye inside. Another order would hide them.
      canvas.Stroke(shape, Rgb(0x140D09), 9);
      canvas.Stroke(shape, dye::Linen, 3.5);
      canvas.Fill(shape, mark.Dye);
    });
    return canvas;
  }
  // Decided by red alone: 0xE9 of 255 is about 0.91 and pale, 0xD6 is about 0.84 and isn't. Pale
  // discs get a brown rim and a dark sign so that both stand out.
  const bool pale = mark.Dye.R > 0.85;
  DrawDisc(canvas, Middle, 26, mark.Dye,
           {.Ragged = 2.4, .Rim = 3.4, .RimInk = pale ? Rgb(0x6E5A3A) : dye::Rim, .Seed = 7});
  // 36 wide from 32 - 18 = 14 to 50, so it sits in the middle of the disc.
  DrawSign(canvas, mark.Sign, Side / 2 - 18, Side / 2 - 18, 36,
           pale ? Rgb(0x2A1D14) : Rgb(0xFFF3D8));
  return canvas;
}

}  // namespace

Paintings MarkPictures() {
  Paintings all;
  // The name has to match the one given to `Piece` in `MarkEffects`, which puts "textures/" in
  // front by itself.
  for (const Mark& mark : Marks)
    all.push_back({"textures/mark_" + std::string(mark.Picture), PictureOf(mark)});
  return all;
}

std::vector<MarkEffect> MarkEffects() {
  std::vector<MarkEffect> all;
  // Single keys at 0 keep colour and size unchanged, and white leaves the picture its own colours.
  // Loop and root both take 40 ticks.
  for (const Mark& mark : Marks)
    all.push_back({std::string(mark.Path),
                   {.Elements = {Piece("mark_" + std::string(mark.Picture))
                                     .Covers()
                                     .Follows()
                                     .Endless(40)
                                     .Colors({{0, 0xFFFFFFFF}})
                                     .Sizes({{0, mark.Size}})},
                    .RootLife = 40}});
  return all;
}

}  // namespace sample
