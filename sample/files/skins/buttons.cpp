/*
 * Makes the list of button pictures, small signs, body figures and quick bars, each stored with
 * the path it is known by. ButtonSkins fills one list from start to end; the shared helpers and
 * the two functions for body and bars append to it, while the others return a single canvas.
 * Nothing is written to disk here.
 */
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// Names are joined to this directly, so the slash at its end is needed.
const std::string Folder = "interface/ifcommon/";

// The sign takes 0.56 of the size and sits in the middle: for 16 it is 8.96 wide and starts at
// 3.52. The disc stops 2.4 short of the edge, which leaves room for its rim.
Canvas DiscWithSign(double size, Colour dye, std::string_view sign, Colour ink = dye::Linen) {
  Canvas canvas(size, size);
  DrawDisc(canvas, {size / 2, size / 2}, size / 2 - 2.4, dye,
           {.Ragged = 0.9, .Rim = 1.3, .RimInk = dye::Rim, .Seed = 4, .Shadow = 0.4});
  const double wide = size * 0.56;
  DrawSign(canvas, sign, (size - wide) / 2, (size - wide) / 2, wide, ink);
  return canvas;
}

// For marks that stand without a disc; the sign fills the whole canvas.
Canvas Sign(double size, std::string_view sign, Colour ink) {
  Canvas canvas(size, size);
  DrawSign(canvas, sign, 0, 0, size, ink);
  return canvas;
}

// Name is both the end of the file name and the key by which AddBody picks a part. Shape is a path
// in the coordinates of the whole figure, and may hold two pieces, as for a pair of arms.
struct BodyPart {
  std::string_view Name, Shape;
};
// A figure of 48 by 72, in the parts that wear out by themselves.
constexpr BodyPart Body[] = {
    {"avatar01", "M24 3Q31 3 31 10.6Q30.6 18 24 18.4Q17.4 18 17 10.6Q17 3 24 3Z"},
    {"avatar04", "M18.4 20H29.6L31.4 38H16.6Z"},
    {"avatar03",
     "M17.4 20L15.6 27.6L9 26Q10 20.6 17.4 20ZM30.6 20L32.4 27.6L39 26Q38 20.6 30.6 20Z"},
    {"avatar02", "M8.8 27.4L14.8 28.8L13 41H8.4ZM39.2 27.4L33.2 28.8L35 41H39.6Z"},
    {"avatar05", "M16.4 39.4H31.6L31 58H25.4L24 46L22.6 58H17Z"},
    {"avatar06", "M17 59.4H22.8L22.6 67H14.4Q14 64 17 63ZM25.2 59.4H31V63Q34 64 33.6 67H25.4Z"},
    {"sword", "M5.4 24L7.4 28V43H3.4V28ZM1.4 44H9.4V46H1.4ZM4.2 46.6H6.6V52H4.2Z"},
    {"shield", "M41 30L47 32V42Q46 48 41 51Q38 49 36.6 46V32Z"}};

// Adds the whole figure once and then each part alone in two colours, 17 pictures for the 8 parts.
// A part alone keeps its place on the full 48 by 72 canvas, so it fits exactly over the whole
// figure.
void AddBody(Paintings& paintings) {
  const auto add = [&](const std::string& name, Colour ink, std::string_view only) {
    Canvas canvas(48, 72);
    for (const BodyPart& part : Body) {
      // An empty name means all parts.
      if (!only.empty() && part.Name != only) continue;
      const Outline shape(part.Shape);
      // The dark edge goes first, so the fill covers its inner half and 0.9 of it remains outside.
      canvas.Stroke(shape, Rgb(0x0B0806, 0.8), 1.8);
      canvas.Fill(shape, ink);
    }
    paintings.push_back({Folder + name, std::move(canvas)});
  };
  add("com_re_avatar", Fade(Rgb(0xA39272), 0.75), "");
  for (const BodyPart& part : Body) {
    const std::string name = "com_re_" + std::string(part.Name);
    add(name + "_y", dye::Saffron, part.Name);
    add(name + "_r", Rgb(0xE0674A), part.Name);
  }
}

// Grounds and fills are separate pictures. A fill of 70 by 4 is smaller than its ground of 76 by
// 6, which leaves 3 at each side and 1 above and below when it is centred.
void AddQuickBars(Paintings& paintings) {
  for (const bool two : {false, true}) {
    Canvas form(76, two ? 12 : 8);
    DrawBarGround(form, 0, 0, 76, 6, 1.5);
    if (two) DrawBarGround(form, 0, 6, 76, 6, 1.5);
    paintings.push_back({Folder + (two ? "quick_hpmp_form" : "quick_hp_form"), std::move(form)});
  }
  for (const bool mana : {false, true}) {
    Canvas fill(70, 4);
    DrawFill(fill, 0, 0, 70, 4, mana ? BarFill::Mana : BarFill::Health, 1);
    paintings.push_back({Folder + (mana ? "quick_mp" : "quick_hp"), std::move(fill)});
  }
}

}  // namespace

Paintings ButtonSkins() {
  Paintings paintings;
  AddButton(paintings, Folder + "com_button", 76, 24, dye::Walnut);
  // One more button for each named dye, with that name at the end of the path.
  for (const NamedDye& dye : Dyes)
    AddButton(paintings, Folder + "com_button_" + std::string(dye.Name), 76, 24, dye.Ink);
  AddButton(paintings, Folder + "com_mid_button", 55, 18, dye::Walnut);
  AddButton(paintings, Folder + "com_mid_button02", 55, 18, dye::Walnut);
  AddSignButton(paintings, Folder + "com_windowclose", "cross", 16);
  AddSignButton(paintings, Folder + "com_D_windowclose", "cross", 16);
  paintings.push_back({Folder + "com_plus_button", DiscWithSign(16, Rgb(0x241A13), "plus")});
  paintings.push_back({Folder + "com_pt_leader", Sign(12, "star", dye::Saffron)});
  paintings.push_back({Folder + "com_kindred_china", DiscWithSign(24, dye::Indigo, "flag")});
  paintings.push_back({Folder + "com_kindred_europe", DiscWithSign(24, dye::Plum, "crown")});
  paintings.push_back({Folder + "com_job_trader", DiscWithSign(16, dye::Moss, "saddle")});
  paintings.push_back({Folder + "com_job_thief", DiscWithSign(16, dye::Plum, "eye")});
  paintings.push_back({Folder + "com_job_hunter", DiscWithSign(16, dye::Indigo, "arrow")});
  // The place in this list gives the number in the file name, counted from 1: "moon" is
  // com_state_1 and "flag" com_state_7. A sign put in between would renumber those after it.
  constexpr std::string_view States[] = {"moon", "clock", "lock", "crossed",
                                         "talk", "mall",  "flag"};
  int state = 1;
  for (const std::string_view sign : States)
    paintings.push_back(
        {Folder + "com_state_" + std::to_string(state++), Sign(16, sign, dye::Rare)});
  // Ranks count from 1 but the array from 0, so rank 2 takes Fine. The loop below runs to 3 and
  // must match the length.
  constexpr Colour Ranks[] = {dye::Pale, dye::Fine, dye::Rare};
  for (int rank = 1; rank <= 3; ++rank)
    paintings.push_back(
        {Folder + "com_battlerank_" + std::to_string(rank), Sign(16, "crown", Ranks[rank - 1])});
  paintings.push_back({Folder + "gopro/auto_equip_guide_0", DiscWithSign(46, dye::Moss, "up")});
  paintings.push_back({Folder + "gopro/menu_guide_1", DiscWithSign(46, dye::Indigo, "book")});
  paintings.push_back(
      {Folder + "gopro/summer_event_calendar", DiscWithSign(46, dye::Ochre, "calendar")});
  AddBody(paintings);
  AddQuickBars(paintings);
  return paintings;
}

}  // namespace sample
