/*
 * Paints the windows, buttons, gauges, titles and logos of the login and character screens.
 * StartSkins collects them in one list: AddWindows builds cards from a size, a dye and a set of
 * sunk fields, AddButtons relies on the shared button makers, and AddSmallThings draws the rest
 * piece by piece. Layout is in units, and the scale of a canvas turns them into pixels, so a card
 * can be made finer without moving its fields.
 */
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"
#include "sample/files/scenes/logo.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// A string built at start-up, so StartSkins must not be called while globals of other sources are
// still being set up.
const std::string Folder = "interface/outer/";
constexpr double Fine = 3;  // pixels to a unit: these windows are shown twice as large as others

// In units of the card, from its upper left corner. A field of 148 by 22 covers 296 by 44 pixels
// at scale 2, and 444 by 66 at scale 3.
struct Sunk {
  double X, Y, Width, Height;
};

// An ink card with a dyed strip along its top, and fields sunk into it.
Canvas Card(double width, double height, Colour dye, double strip, std::span<const Sunk> fields,
            double scale = Fine) {
  Canvas canvas(width, height, scale);
  const Outline card = Outline::Box(0, 0, width, height, 5);
  canvas.Fill(card, Fade(dye::Ground, 0.94));
  canvas.Tile(GroundPaper(), card, 0.5);
  DrawRim(canvas, 0.9, 0.9, width - 1.8, height - 1.8, 4.2, Rgb(0x7E6242, 0.6), 0.6);
  DrawRim(canvas, 0, 0, width, height, 5, Rgb(0x080504), 0.9);
  // A strip of 0 means none. The strip comes after the rims and covers part of them; the clip
  // starts 0.5 inside the card, which keeps the outer part of the dark line visible and the
  // corners round. The sheet is 4 wider on either side, so its ends fall outside the clip.
  if (strip > 0)
    canvas.Inside(Outline::Box(0.5, 0.5, width - 1, height, 4.6), [&] {
      DrawSheet(canvas, -4, 0, width + 8, strip, dye, {.Torn = "b", .Ragged = 2.4, .Seed = 5});
    });
  // Fields come last, so that neither paper nor strip covers them. The list is read during the
  // call and not kept, so the caller's arrays may be local.
  for (const Sunk& field : fields) {
    canvas.Fill(Outline::Box(field.X, field.Y, field.Width, field.Height, 2.6),
                Paint(Rgb(0x070504), Rgb(0x120D0A), field.Y, field.Y + field.Height));
    DrawRim(canvas, field.X, field.Y, field.Width, field.Height, 2.6, Rgb(0x5A4630), 0.6);
  }
  return canvas;
}

void AddWindows(Paintings& paintings) {
  // Shared by `login_window` and `login_window_europe`, which have the same size in units: a
  // change here moves the fields of both.
  const Sunk login[] = {{104, 31, 148, 22}, {104, 59, 148, 22}, {104, 87, 94, 22}};
  const Sunk wide[] = {{88, 28.4, 149, 20}, {88, 56.4, 208, 20}, {88, 84.4, 149, 20}};
  const Sunk code[] = {{30, 77, 206, 70}, {253, 84, 109, 23}};
  const Sunk servers[] = {{10, 30, 264, 190}};
  const Sunk creation[] = {{86, 38, 150, 24}};
  const auto add = [&](std::string_view name, Canvas picture) {
    paintings.push_back({Folder + std::string(name), std::move(picture)});
  };
  add("login_window", Card(288, 172, dye::Madder, 17, login));
  add("login_window_europe", Card(288, 172, dye::Indigo, 17, login, 2));
  add("login_window_2016_id", Card(312, 184, dye::Madder, 17, wide, 2));
  add("imagecode_window", Card(400, 180, dye::Walnut, 34, code, 1.5));
  {  // the sign of a kind of server, whose name is a text, in a row of the login window
    Canvas kind(144, 20);
    DrawSign(kind, "flag", 5, 3, 14, dye::Saffron);
    add("login_window_eu_located_eu", std::move(kind));
  }
  add("server_window", Card(296, 264, dye::Indigo, 20, servers, 2));
  add("server_global_window", Card(296, 264, dye::Indigo, 20, servers, 2));
  add("info_europe", Card(358, 440, dye::Madder, 43, {}, 1.5));
  add("customize_window", Card(264, 372, dye::Madder, 24, creation, 2));
  add("explain-window", Card(264, 128, dye::Walnut, 0, {}, 2));
  add("rotate_window", Card(184, 48, dye::Walnut, 0, {}, 2));
  add("delete_time_window", Card(320, 120, dye::Walnut, 24, {}, 1.5));
  add("warning_delete", Card(400, 210, dye::Madder, 33, {}, 1.5));
  add("warning_create", Card(400, 210, dye::Madder, 33, {}, 1.5));
}

// The six calls of AddButton give four pictures each and the eight of AddSignButton three, as
// these have no "_disable": 48 in all.
void AddButtons(Paintings& paintings) {
  AddButton(paintings, Folder + "button", 150, 30, dye::Madder);
  AddButton(paintings, Folder + "button_europe", 150, 30, dye::Walnut);
  AddButton(paintings, Folder + "list_button", 48, 24, dye::Walnut);
  AddButton(paintings, Folder + "warning_button", 128, 40, dye::Walnut);
  AddButton(paintings, Folder + "overlap", 96, 24, dye::Walnut);
  AddButton(paintings, Folder + "china", 96, 24, dye::Madder);
  AddSignButton(paintings, Folder + "server_up", "up1", 20);
  AddSignButton(paintings, Folder + "server_down", "down", 20);
  AddSignButton(paintings, Folder + "arrow_left", "left", 20);
  AddSignButton(paintings, Folder + "arrow_right", "right", 20);
  AddSignButton(paintings, Folder + "rotate_left", "left", 36);
  AddSignButton(paintings, Folder + "rotate_right", "right", 36);
  AddSignButton(paintings, Folder + "zoomin", "plus", 36);
  AddSignButton(paintings, Folder + "zoomout", "minus", 36);
}

// On and off differ in colours and in the thickness of the rim. The figure stays in the same
// place, (64 - 24) / 2 = 20 from the left and (32 - 24) / 2 = 4 from the top, so it does not jump
// when one picture replaces the other.
Canvas Choice(std::string_view figure, bool on) {
  Canvas canvas(64, 32, 2.5);
  canvas.Fill(Outline::Box(0, 0, 64, 32, 4), on ? dye::ChosenRow : Rgb(0x0E0A07));
  DrawRim(canvas, 0, 0, 64, 32, 4, on ? dye::Saffron : Rgb(0x4A3928), on ? 1.2 : 0.8);
  DrawSign(canvas, figure, 20, 4, 24, on ? dye::Saffron : dye::Pale);
  return canvas;
}

// The dark sheets above and below every start screen, as wide as the widest phone.
Canvas Bar(bool upper) {
  constexpr double Width = 1560, Height = 66;
  Canvas canvas(Width, Height, 1.5);
  // The sheet is pushed past the picture on three sides, so that just its torn edge shows. The
  // upper one runs from -14 to 46 and is torn below; the lower one runs from 16 to 76, beyond the
  // height of 66, and is torn above. Different seeds keep the two edges from looking alike.
  DrawSheet(canvas, -10, upper ? -14 : 16, Width + 20, 60, dye::Ground,
            {.Torn = upper ? "b" : "t",
             .Ragged = 6,
             .Seed = upper ? 3 : 7,
             .Stretch = 0.6,
             .Lift = 0.04,
             .LitTop = false});
  return canvas;
}

Canvas Title(std::string_view text) {
  Canvas canvas(360, 40);
  canvas.Text(text, 180, 20, {.Size = 22, .At = Align::Centre, .Bold = true});
  return canvas;
}

Canvas Gauge(BarFill fill) {
  Canvas canvas(280, 18);
  DrawFill(canvas, 0, 0, 280, 18, fill, 3.5);
  return canvas;
}

void AddSmallThings(Paintings& paintings) {
  const auto add = [&](std::string_view name, Canvas picture) {
    paintings.push_back({Folder + std::string(name), std::move(picture)});
  };
  add("hp", Gauge(BarFill::Health));
  add("mp", Gauge(BarFill::Mana));
  add("delete_time_gauge", Gauge(BarFill::Work));
  {
    // Larger than the 280 by 18 of Gauge by 2 on each side. The rim takes 1.2 of that and leaves a
    // gap of 0.8 round the fill, so the two sizes must change together.
    Canvas form(284, 22);
    DrawRim(form, 0, 0, 284, 22, 5, dye::Edge, 1.2);
    add("delete_time_gauge_up", std::move(form));
  }
  {
    Canvas row(264, 30, Fine);
    row.Fill(Outline::Box(0, 0, 264, 30, 3), dye::ChosenRow);
    // The radius is half the width, which makes the ends of the stripe fully round.
    row.Fill(Outline::Box(0, 0, 2.4, 30, 1.2), dye::Saffron);
    add("server_select", std::move(row));
  }
  {
    Canvas thumb(8, 40);
    thumb.Fill(Outline::Box(1, 0, 6, 40, 3), Rgb(0x8A7048));
    add("server_mov", std::move(thumb));
  }
  {
    Canvas level(22, 22, Fine);
    DrawDisc(level, {11, 11}, 8.4, dye::Madder, {.Ragged = 0.7, .Rim = 1.2, .Seed = 3});
    DrawSign(level, "up", 5, 5, 12);
    add("server_max_level", std::move(level));
  }
  {
    Canvas thumb(20, 20, Fine);
    DrawDisc(thumb, {10, 10}, 7, Rgb(0x5A4230), {.Ragged = 0.6, .Rim = 1.5, .Seed = 3});
    add("slider", std::move(thumb));
  }
  {
    Canvas emblem(64, 64);
    DrawDeed(emblem, 0, 0, 64, dye::Indigo, "flag");
    add("race_ch", std::move(emblem));
  }
  add("man_on", Choice("person", true));
  add("man_off", Choice("person", false));
  add("woman_on", Choice("person", true));
  add("woman_off", Choice("person", false));
}

}  // namespace

Paintings StartSkins() {
  Paintings paintings;
  AddWindows(paintings);
  AddButtons(paintings);
  AddSmallThings(paintings);
  paintings.push_back({Folder + "redbar_up", Bar(true)});
  paintings.push_back({Folder + "redbar_down", Bar(false)});
  {  // darkens the land behind the creation of a character, most where its windows stand
    // Steps is a double on purpose of the division below: with whole numbers i / Steps would be 0
    // throughout and all the layers equally wide.
    constexpr double Width = 390, Height = 180, Steps = 26;
    Canvas dusk(Width, Height, 1);
    dusk.Fill(Outline::Box(0, 0, Width, Height), Rgb(0x17110D, 0.12));
    for (int i = 0; i < Steps; ++i) {
      // The layers narrow from 140.4 to 5.4 and pile up at both sides. The outermost edge gets all
      // 26 of them and ends near 0.6 dark, while the middle, from 140.4 to 249.6, keeps the 0.12
      // of the first fill.
      const double wide = Width * 0.36 * (1 - i / Steps);
      dusk.Fill(Outline::Box(0, 0, wide, Height), Rgb(0x17110D, 0.03));
      dusk.Fill(Outline::Box(Width - wide, 0, wide, Height), Rgb(0x17110D, 0.03));
    }
    paintings.push_back({Folder + "back_image", std::move(dusk)});
  }
  paintings.push_back({Folder + "text-connect", Title("Log in")});
  paintings.push_back({Folder + "text-characterselect", Title("Choose your character")});
  paintings.push_back({Folder + "text-custom", Title("Create a character")});
  paintings.push_back({Folder + "text-region", Title("Homeland")});
  for (const auto& [name, width, height] :
       {std::tuple{"logo", 672, 225}, std::tuple{"logo_1792x600", 1344, 450}}) {
    Canvas picture(width, height, 1);
    // The size of the logo follows the width, about 84.7 for 672 and twice that for 1344, so both
    // pictures show the same design. Dividing by 2.0 keeps the half in 112.5.
    DrawLogo(picture, {width / 2.0, height / 2.0}, width * 0.126);
    paintings.push_back({Folder + name, std::move(picture)});
  }
  return paintings;
}

}  // namespace sample
