/*
 * Makes the pictures of the lower bar, the menu and its side tabs, and the pet window, and returns
 * them as one list of paths and canvases. Two tables pair the names used in paths with the signs
 * to draw, and MenuSkins walks through them; the remaining pictures are added one by one. A new
 * menu icon or side tab therefore needs only a new row.
 */
#include "sample/files/icons/icon.h"
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// Name ends the path of the picture and so must be unique, while Sign only chooses the drawing and
// may repeat, as "mall" does for mall and stall.
struct Entry {
  std::string_view Name, Sign;
  Colour Dye;
};
// The order of the rows changes only the order of the resulting list, since paths come from the
// names.
constexpr Entry Entries[] = {{"mall", "mall", dye::Moss},
                             {"ptm", "party", dye::Indigo},
                             {"guild", "flag", dye::Indigo},
                             {"apprenticeship", "school", dye::Indigo},
                             {"apprenticeship_m", "guard", dye::Indigo},
                             {"commu", "talk", dye::Indigo},
                             {"action", "act", dye::Walnut},
                             {"quest", "quest", dye::Ochre},
                             {"alchemy", "flask", dye::Plum},
                             {"collection", "book", dye::Madder},
                             {"stall", "mall", dye::Moss},
                             {"stallnet", "net", dye::Moss},
                             {"recovery", "heal", dye::Moss},
                             {"system", "gear", dye::Walnut},
                             {"chest", "chest", dye::Madder},
                             {"title_manager", "crown", dye::Plum},
                             {"achievements", "star", dye::Plum},
                             {"ranking", "podium", dye::Plum},
                             {"unique_history", "skull", dye::Plum},
                             {"schedules", "calendar", dye::Ochre},
                             {"making", "repair", dye::Walnut},
                             {"points", "coins", dye::Ochre},
                             {"custom_title", "crown", dye::Madder},
                             {"battle_zone", "crossed", dye::Madder},
                             {"jackpot", "horseshoe", dye::Ochre},
                             {"settings", "gear", dye::Indigo},
                             {"website", "globe", dye::Indigo},
                             {"facebook", "letter_f", dye::Indigo},
                             {"discord", "talk", dye::Violet},
                             {"whatsapp", "phone", dye::Moss}};

// First the name in the path, then the sign; they differ for some, such as "skill" with "book".
constexpr std::pair<std::string_view, std::string_view> SideTabs[] = {
    {"mall", "mall"},  {"character", "person"}, {"inventory", "bag"}, {"skill", "book"},
    {"action", "act"}, {"party", "party"},      {"quest", "quest"},   {"apprenticeship", "school"}};

// A round control of the playing screen, see-through until it is pressed.
void AddTouchButton(Paintings& paintings, std::string_view path, std::string_view sign,
                    double size) {
  // Makes three pictures that differ in colour and rim only. Plain and "_focus" are alike but for
  // the rim, at 0.75 and at full strength; "_press" alone gets the wider saffron rim and a saffron
  // sign.
  for (const std::string_view ending : {"", "_focus", "_press"}) {
    const bool lit = ending == "_press";
    Canvas canvas(size, size);
    DrawDisc(canvas, {size / 2, size / 2}, size / 2 - 4, Rgb(0x1B140F),
             {.Ragged = 1.2,
              .Rim = lit ? 2.4 : 1.5,
              .RimInk = lit ? dye::Saffron : Fade(Rgb(0xEADBB8), ending.empty() ? 0.75 : 1),
              .Seed = static_cast<int>(sign.size()),
              .Opacity = 0.72});
    // Half the size, centred: a button of 68 has a sign of 34 that starts at 17.
    const double wide = size * 0.5, edge = (size - wide) / 2;
    DrawSign(canvas, sign, edge, edge, wide, lit ? dye::Saffron : Rgb(0xFFF3D8));
    paintings.push_back({std::string(path) + std::string(ending), std::move(canvas)});
  }
}

// The column of tabs beside a window, shown pixel for pixel.
Canvas TabColumn(int tabs) {
  // Each tab takes 42, with 18 more for the ends, so 8 tabs give 354 and 7 give 312.
  const double height = tabs * 42 + 18;
  Canvas canvas(48, height, 1);
  // The sheet runs from 7 to 51 on a canvas 48 wide, so its right edge is cut off and only the
  // torn left one shows.
  DrawSheet(canvas, 7, 3, 44, height - 8, dye::Ground,
            {.Torn = "l", .Ragged = 3, .Seed = 41, .Shadow = 0.5});
  return canvas;
}

// The wider slot closes a row and the one of 32 goes in its middle, as their paths say; only the
// wider one has round corners.
Canvas PetSlot(double width) {
  Canvas canvas(width, 36);
  // The box is 6 wider than the canvas, so its right corners fall outside and that side stays
  // straight. With 36 and a radius of 5, the curve would begin at 37.
  canvas.Fill(Outline::Box(0, 0, width + 6, 36, width > 32 ? 5 : 0), dye::Ground);
  canvas.Fill(Outline::Box(0, 35, width, 1), Rgb(0x6E5A3A, 0.7));
  canvas.Fill(Outline::Box(width - 0.8, 5, 0.8, 26), Rgb(0x3F3123));
  return canvas;
}

// The light line lies on the second row, so the topmost row keeps the colour of the fill.
Canvas ExperienceBar() {
  Canvas canvas(256, 16, 1);
  canvas.Fill(Outline::Box(0, 0, 256, 16), FillPaint(BarFill::Experience, 0, 10));
  canvas.Fill(Outline::Box(0, 1, 256, 1), Rgb(0xFFF4DC, 0.30));
  return canvas;
}

}  // namespace

// The touch buttons come first, three pictures each, then the experience bar, the icons, the tab
// columns with their signs, and the pet slots. The paths are the only link to whoever uses the
// pictures, so they must stay as they are.
Paintings MenuSkins() {
  Paintings paintings;
  const std::string bar = "interface/underbar/", popup = "interface/mainpopup/";
  AddTouchButton(paintings, bar + "ub_new_inventory", "bag", 68);
  AddTouchButton(paintings, bar + "ub_new_skill", "book", 68);
  AddTouchButton(paintings, bar + "ub_new_menu", "menu", 50);
  paintings.push_back({bar + "ub_new_exp_bar", ExperienceBar()});
  for (const Entry& entry : Entries) {
    Canvas icon(48, 48);
    DrawDeed(icon, 0, 0, 48, entry.Dye, entry.Sign);
    // The name is a string_view, which has to become a string before it can be joined to the path.
    paintings.push_back({bar + "ub_new_icon_" + std::string(entry.Name), std::move(icon)});
  }
  // The digits in these two paths do not both give the number of tabs: "_8" has eight, as many as
  // SideTabs has rows, but "_02" has seven.
  paintings.push_back({popup + "main_systab_8", TabColumn(8)});
  paintings.push_back({popup + "main_systab_02", TabColumn(7)});
  for (const auto& [name, sign] : SideTabs)
    AddSignButton(paintings, popup + "main_sysbutton_" + std::string(name), sign, 28, 0.86);
  paintings.push_back({"interface/animal/am_ctrl_window_end", PetSlot(36)});
  paintings.push_back({"interface/animal/am_ctrl_window_middle", PetSlot(32)});
  return paintings;
}

}  // namespace sample
