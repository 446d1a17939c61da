/*
 * Turns rows of text into pictures and paints them on a Canvas. The texts are parsed once into
 * maps from name to rows, AllThings() and AllSigns(), which live as long as the program. The
 * public calls differ only in the map, look, ink and dye they hand to the free Draw(), which finds
 * the drawing, lets an Artist carry out its rows in order on a separate sheet, and lays that sheet
 * on the caller's canvas. An unknown drawing, colour or shape ends in std::invalid_argument.
 */
#include "sample/files/icons/icon.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/platform/texts.h"
#include "sample/files/data_rows.h"

namespace sample {
namespace {

// Units along a side of each drawing. The default dark path in Cut() spells out the same 32, so
// the two must change together.
constexpr double Grid = 32;

using Drawing = std::vector<DataRow>;
using Drawings = std::map<std::string_view, Drawing>;

// Splits the text at its "= name" rows. The keys are views, not copies, so the text must outlive
// the map. The first row has to be a name, since until then there is no drawing to add a shape to.
Drawings ReadDrawings(std::string_view text) {
  Drawings drawings;
  Drawing* now = nullptr;
  for (DataRow& row : DataRows(text)) {
    // The name is what follows the two characters "= ", so "= sword" gives "sword". A name met
    // twice does not start afresh: operator[] finds the first entry and later rows are added to
    // it.
    if (row.front().starts_with("= "))
      now = &drawings[row.front().substr(2)];
    else
      now->push_back(std::move(row));
  }
  return drawings;
}

// Parsed on the first call, then shared. The views that ThingNames() gives out come from this
// map's keys.
const Drawings& AllThings() {
  static const Drawings all = ReadDrawings(Things);
  return all;
}
const Drawings& AllSigns() {
  static const Drawings all = [] {
    Drawings signs = ReadDrawings(Signs);
    // merge() moves over only names that are not there yet, so where both texts have a name, the
    // drawing from Signs wins and the one from SkillSigns is dropped with the temporary map.
    signs.merge(ReadDrawings(SkillSigns));
    return signs;
  }();
  return all;
}

struct NamedColour {
  std::string_view Name;
  // Indexed by the number of a ThingLook, so the order here has to match that enum.
  std::uint32_t Looks[3];  // plain, good, best
};
// The colour names that rows may use besides "none", "sign" and "#" values. For example "gold" is
// 0xF0B44A when Plain and 0xC2502F when Good, while "plum" and "stone" stay the same in all three
// looks. The entries for dye, dyeD, hide and hideD count only when no dye is given, as Ink()
// answers for them earlier otherwise.
constexpr NamedColour Papers[] = {
    {"linen", {0xF4E9CF, 0xDCE9EE, 0xFFE9B4}},    {"steel", {0xC9D2D2, 0xB4C6DA, 0xF0D9A0}},
    {"steelD", {0x8A979B, 0x6C86A2, 0xBC8C48}},   {"wood", {0x9A6841, 0x7C4C3A, 0x6E4656}},
    {"woodD", {0x6B4229, 0x523026, 0x482C3A}},    {"gold", {0xF0B44A, 0xC2502F, 0x8FD6C8}},
    {"goldD", {0xB97A28, 0x8A3220, 0x4A9C92}},    {"madder", {0xC2502F, 0x4F7DA8, 0x92607A}},
    {"madderD", {0x8A3220, 0x2F5379, 0x633E54}},  {"indigo", {0x4F7DA8, 0x8AA24E, 0xC2502F}},
    {"indigoD", {0x2F5379, 0x5C7233, 0x8A3220}},  {"moss", {0x8AA24E, 0xE0A646, 0x4F7DA8}},
    {"mossD", {0x5C7233, 0xA8701E, 0x2F5379}},    {"plum", {0x92607A, 0x92607A, 0x92607A}},
    {"plumD", {0x633E54, 0x633E54, 0x633E54}},    {"leather", {0xA56E45, 0x86603F, 0x7A4B4E}},
    {"leatherD", {0x704528, 0x573B24, 0x512E33}}, {"cloth", {0xDCCDAA, 0xB8CBD2, 0xE8C886}},
    {"clothD", {0xAE9C78, 0x8CA2AC, 0xB89250}},   {"teal", {0x8FD6C8, 0xE88A6A, 0xD8B4E8}},
    {"dye", {0xC2502F, 0x4F7DA8, 0x92607A}},      {"dyeD", {0x8A3220, 0x2F5379, 0x633E54}},
    {"hide", {0xA56E45, 0x86603F, 0x7A4B4E}},     {"hideD", {0x704528, 0x573B24, 0x512E33}},
    {"tealD", {0x4A9C92, 0xB04E34, 0x9268B0}},    {"stone", {0xA9A093, 0xA9A093, 0xA9A093}},
    {"stoneD", {0x777067, 0x777067, 0x777067}},
};

// Carries out the rows of one drawing on one canvas. It keeps a turn open between rows, so rows
// must come in their written order and each drawing gets an Artist of its own.
class Artist {
 public:
  Artist(Canvas& canvas, ThingLook look, Colour sign, const std::optional<Colour>& dye)
      : canvas_(canvas), look_(look), sign_(sign), dye_(dye) {}

  void Draw(const Drawing& drawing) {
    for (const DataRow& row : drawing) Draw(row);
  }

 private:
  // None erases.
  std::optional<Colour> Ink(std::string_view name) const {
    if (name == "none") return std::nullopt;
    if (name == "sign") return sign_;
    // A given dye replaces the table for these four names, whatever the look. Both shades come
    // from the one colour, mixed with a pale tone here and with a near-black one below, so light
    // and dark parts still differ.
    if (dye_ && (name == "dye" || name == "hide")) return Mix(*dye_, Rgb(0xFFF0D2), 0.14);
    if (dye_ && (name == "dyeD" || name == "hideD")) return Mix(*dye_, Rgb(0x16100C), 0.32);
    // Six digits are a plain colour, eight carry the alpha in the last two. "#08050380" is longer
    // than 7 characters, so it splits into 0x080503 and 0x80, which is 128 / 255 or about 0.5.
    // Such colours ignore look and dye.
    if (name.starts_with('#')) {
      const std::uint32_t hex = std::stoul(std::string(name.substr(1)), nullptr, 16);
      return name.size() > 7 ? Rgb(hex >> 8, (hex & 255) / 255.0) : Rgb(hex);
    }
    const auto paper = std::ranges::find(Papers, name, &NamedColour::Name);
    if (paper == std::end(Papers)) throw std::invalid_argument("No colour " + std::string(name));
    return Rgb(paper->Looks[static_cast<int>(look_)]);
  }

  // Paints with the ink, or erases when there is none. DEST_OUT takes away what is already there
  // in proportion to the alpha of the source, so the black passed to paint never shows as a
  // colour.
  void With(std::optional<Colour> ink, auto paint) {
    if (!ink) cairo_set_operator(canvas_.Pen(), CAIRO_OPERATOR_DEST_OUT);
    paint(ink.value_or(Rgb(0)));
    // The operator stays set on the pen, so without this the rows after an erasing one would erase
    // too.
    cairo_set_operator(canvas_.Pen(), CAIRO_OPERATOR_OVER);
  }

  // Paints a paper shape from back to front: shadow, rim, light colour, dark part. Both colours
  // are dereferenced without a test, so a cut may not use "none"; only its dark colour may be left
  // empty.
  void Cut(const DataRow& row) {
    const Outline shape(row[3]);
    // A sixth field of whatever text makes it flat; the word itself is not read.
    const bool flat = row.size() > 5;
    if (!flat) {
      // Shadow and rim are the whole shape, shifted down right and up left. The fill at the true
      // place then covers all but their edges, so it has to come after them.
      canvas_.Moved(0.7, 1.3, [&] { canvas_.Fill(shape, Rgb(0x080503, 0.55)); });
      canvas_.Moved(-0.35, -0.45, [&] { canvas_.Stroke(shape, Rgb(0xFFF8E2, 0.85), 1.1); });
    }
    canvas_.Fill(shape, *Ink(row[1]));
    if (row[2].empty()) return;
    // The clip to the shape lets the dark path be a rough block that runs past the edge. Without
    // such a path the half below the diagonal, from top right to bottom left, is darkened.
    canvas_.Inside(shape, [&] {
      canvas_.Fill(Outline(row.size() > 4 && !row[4].empty() ? row[4] : "M32 0V32H0Z"),
                   *Ink(row[2]));
    });
  }

  void Draw(const DataRow& row) {
    // Reads a field as a number, or gives the fallback when the row is too short. A field that is
    // there but does not begin with a number makes std::stod throw.
    const auto number = [&](std::size_t i, double missing = 0) {
      return i < row.size() ? std::stod(std::string(row[i])) : missing;
    };
    const std::string_view what = row[0];
    cairo_t* const pen = canvas_.Pen();
    if (what == "cut") {
      Cut(row);
    } else if (what == "fill") {
      With(Ink(row[1]), [&](Colour ink) { canvas_.Fill(Outline(row[2]), ink); });
    } else if (what == "line") {
      With(Ink(row[1]), [&](Colour ink) { canvas_.Stroke(Outline(row[3]), ink, number(2)); });
    } else if (what == "disc") {
      const Outline disc = Outline::Disc(number(2), number(3), number(4));
      With(Ink(row[1]), [&](Colour ink) { canvas_.Fill(disc, ink); });
    } else if (what == "ring") {
      // The angles are in radians, unlike those of "turn". Without them the ring is closed, from 0
      // to 6.2832, about two pi.
      const Outline arc =
          Outline::Arc(number(3), number(4), number(5), number(6, 0), number(7, 6.2832));
      With(Ink(row[1]), [&](Colour ink) { canvas_.Stroke(arc, ink, number(2)); });
    } else if (what == "turn") {
      // Undoes the turn before, so turns do not add up: 37.3 followed by 52.7 gives 52.7, not 90.
      if (turned_) cairo_restore(pen);
      // A shift alone counts as a turn as well. A bare "turn | 0" only restores, and leaves
      // nothing saved.
      turned_ = row.size() > 2 || number(1) != 0;
      if (!turned_) return;
      cairo_save(pen);
      // Rotates about the middle of the grid, (16, 16). The last translate acts on points first,
      // so the shift runs along the turned axes: with "turn | 37.3 | -4.5 | 1.3" the middle lands
      // near (11.6, 14.3), not at (11.5, 17.3).
      cairo_translate(pen, Grid / 2, Grid / 2);
      cairo_rotate(pen, number(1) * std::acos(-1) / 180);
      cairo_translate(pen, number(2) - Grid / 2, number(3) - Grid / 2);
    } else if (what == "inside") {
      // Shares cairo's one stack of saved states with "turn". A turn begun after this must end
      // before "outside", or the restores would undo the wrong state.
      cairo_save(pen);
      Outline(row[1]).PutOn(pen);
      // Narrows the clip already in force and clears the path, so the next shape starts with an
      // empty one.
      cairo_clip(pen);
    } else if (what == "outside") {
      cairo_restore(pen);
    } else {
      throw std::invalid_argument("No such shape: " + std::string(what));
    }
  }

  Canvas& canvas_;
  ThingLook look_;
  Colour sign_;
  std::optional<Colour> dye_;  // of clothes; none: as the look has it
  // True while a cairo_save made by "turn" still waits for its restore.
  bool turned_ = false;
};

// Scales the sheet to the pixels it will cover: size 64 on a canvas of scale 2 gives 64 * 2 / 32 =
// 4. Size 16 at scale 1 would give 0.5 and is raised to 1, so small drawings are painted in full
// and shrunk afterwards.
void Draw(Canvas& canvas, const Drawings& drawings, std::string_view name, double x, double y,
          double size, ThingLook look, Colour sign, const std::optional<Colour>& dye = {}) {
  const auto found = drawings.find(name);
  if (found == drawings.end()) throw std::invalid_argument("No drawing of " + std::string(name));
  // On a sheet of its own, so that what it erases is only its own.
  Canvas sheet(Grid, Grid, std::max(size * canvas.Scale() / Grid, 1.0));
  // The shapes get the ink from Fade(), while the alpha of sign goes with the whole sheet below,
  // so that it is applied to the finished picture and not shape by shape.
  Artist(sheet, look, Fade(sign, 1), dye).Draw(found->second);
  canvas.Draw(sheet, x, y, size, size, sign.A);
}

// Sorted by name, as the map is. The views point into the drawing texts, so they stay valid after
// the vector is gone.
std::vector<std::string_view> Names(const Drawings& drawings) {
  std::vector<std::string_view> names;
  for (const auto& [name, drawing] : drawings) names.push_back(name);
  return names;
}

}  // namespace

void DrawThing(Canvas& canvas, std::string_view name, double x, double y, double size,
               ThingLook look) {
  // Linen is the ink for a row that asks for "sign". Its alpha also becomes that of the whole
  // thing.
  Draw(canvas, AllThings(), name, x, y, size, look, dye::Linen);
}

// Always at the origin of the canvas. The dye reaches only dye, dyeD, hide and hideD; trimmings
// such as linen or gold keep their Plain colours.
void DrawClothes(Canvas& canvas, std::string_view name, double size, Colour dye) {
  Draw(canvas, AllThings(), name, 0, 0, size, ThingLook::Plain, dye::Linen, dye);
}

// Looks only among the signs. A name may therefore stand for one drawing here and another in
// DrawThing(), as "dagger" does.
void DrawSign(Canvas& canvas, std::string_view name, double x, double y, double size, Colour ink) {
  Draw(canvas, AllSigns(), name, x, y, size, ThingLook::Plain, ink);
}

std::vector<std::string_view> ThingNames() {
  return Names(AllThings());
}
std::vector<std::string_view> SignNames() {
  return Names(AllSigns());
}

}  // namespace sample
