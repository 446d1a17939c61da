/*
 * Paints a sheet that shows windows, buttons, slots, frames and parts of the playing screen,
 * composed from the painted skins and icons. A desk holds the pictures by path and the canvas they
 * go on; its methods build larger controls from small pieces, and the functions after it lay these
 * out at fixed places. Later drawing covers earlier drawing, so the order of calls decides what
 * lies on top. The finished canvas is moved out at the end.
 */
#include "sample/files/assembled.h"

#include <map>

#include "sample/files/icons/icon_files.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

// Pictures are looked up with at(), so a misspelt or missing name throws std::out_of_range instead
// of leaving a gap in the sheet.
class Desk {
 public:
  Desk() : canvas_(1290, 600, 2) {
    // The paintings are moved into the map, and of two with the same path the first stays.
    for (const auto paint : {WindowSkins, ButtonSkins, FrameSkins, PlayerSkins, TargetSkins,
                             MinimapSkins, MenuSkins, NumberSkins, ItemIcons, DeedIcons})
      for (Painting& painting : paint())
        pictures_.emplace(std::move(painting.Path), std::move(painting.Picture));
    canvas_.Fill(Outline::Box(0, 0, canvas_.Width(), canvas_.Height()), Rgb(0x8FA06A));
  }

  // Callable on an expiring desk only, since it takes the canvas away and leaves nothing useful to
  // draw on.
  Canvas Take() && { return std::move(canvas_); }
  Canvas& Paper() { return canvas_; }

  void Put(const std::string& name, double x, double y, double width, double height) {
    canvas_.Draw(pictures_.at(name), x, y, width, height);
  }
  void Put(const std::string& name, double x, double y) {
    const Canvas& picture = pictures_.at(name);
    Put(name, x, y, picture.Width(), picture.Height());
  }
  // A piece of the sheet of frames.
  void PutFrame(const Canvas::Part& part, double x, double y) {
    canvas_.Draw(pictures_.at("interface/ifcommon/window_all"), part, x, y, part.Width,
                 part.Height);
  }

  // Puts four corners at their own size and stretches four edges between them; the middle is left
  // to the caller. The width of the upper left corner serves for both directions and all four
  // corners, so they must be square and alike. With corners of 16, a frame of 200 by 120 gets
  // edges 168 wide and sides 88 high. Anything smaller than two corners would make the edges
  // negative.
  void Frame(const std::string& prefix, double x, double y, double width, double height) {
    const Canvas& corner = pictures_.at(prefix + "left_up");
    const double c = corner.Width(), right = x + width - c, below = y + height - c;
    Put(prefix + "left_up", x, y);
    Put(prefix + "right_up", right, y);
    Put(prefix + "left_down", x, below);
    Put(prefix + "right_down", right, below);
    Put(prefix + "mid_up", x + c, y, width - 2 * c, c);
    Put(prefix + "mid_down", x + c, below, width - 2 * c, c);
    Put(prefix + "left_side", x, y + c, c, height - 2 * c);
    Put(prefix + "right_side", right, y + c, c, height - 2 * c);
  }

  void Window(double x, double y, double width, double height, const std::string& dye,
              std::string_view title) {
    // A soft shadow, 4 units lower than the window: three faint boxes, the largest first, overlap
    // and so grow darker towards the window.
    for (const double grow : {10.0, 6.0, 2.0})
      canvas_.Fill(
          Outline::Box(x - grow, y + 4 - grow, width + 2 * grow, height + 2 * grow, 6 + grow),
          Rgb(0, 0.14));
    Frame("interface/frame/mframe_wnd_", x, y, width, height);
    // Within the moved coordinates the tiles start at the window's inner corner, so the pattern
    // falls the same way wherever the window stands.
    canvas_.Moved(x + 3, y + 3, [&] {
      canvas_.Tile(pictures_.at("interface/ifcommon/bg_tile/com_bg_tile_b"),
                   Outline::Box(0, 0, width - 6, height - 6));
    });
    // Shades the background from clear at the top to darker at the bottom.
    canvas_.Fill(Outline::Box(x + 3, y + 3, width - 6, height - 6),
                 Paint(Rgb(0, 0), Rgb(0, 0.22), y, y + height));
    const std::string strip = "interface/frame/title_" + dye;
    constexpr double Round = 8, Inset = 0.8;
    const double left = x + Inset, wide = width - 2 * Inset;
    // The two boxes together leave out a small square at either upper corner, where the strip
    // would show behind the rounded corner pieces that follow.
    canvas_.Inside(Outline::Box(left + Round, y, wide - 2 * Round, 60)
                       .Add(Outline::Box(left, y + Round + Inset, wide, 60)),
                   [&] {
                     // The strip repeats every 256 units, and the clip cuts what sticks out on the
                     // right. A window 384 wide has 382.4 to cover, so pieces start at 0 and 256.
                     for (double at = 0; at < wide; at += 256) Put(strip, left + at, y + Inset);
                   });
    Put(strip + "_left_up", left, y + Inset);
    Put(strip + "_right_up", left + wide - Round, y + Inset);
    canvas_.Text(title, x + width / 2, y + 17,
                 {.Size = 20, .At = Align::Centre, .Bold = true, .Shadow = true});
    Put("interface/ifcommon/com_windowclose", x + width - 26, y + 10, 14, 14);
  }

  // Borders of 6 units keep their size.
  void Button(const std::string& look, double x, double y, double width, double height,
              std::string_view text) {
    const Canvas& picture = pictures_.at("interface/ifcommon/com_button" + look);
    constexpr double B = 6;
    const double fromX[] = {0, B, picture.Width() - B, picture.Width()};
    const double fromY[] = {0, B, picture.Height() - B, picture.Height()};
    // Cuts picture and target into three columns and three rows at matching places, so that just
    // the middle parts stretch. A button of 116 by 44 has its columns at 0, 6, 110 and 116 and its
    // rows at 0, 6, 38 and 44. Width and height must be above 12, or the middle vanishes.
    const double toX[] = {0, B, width - B, width}, toY[] = {0, B, height - B, height};
    for (int i = 0; i < 3; ++i)
      for (int j = 0; j < 3; ++j)
        canvas_.Draw(picture,
                     {fromX[i], fromY[j], fromX[i + 1] - fromX[i], fromY[j + 1] - fromY[j]},
                     x + toX[i], y + toY[j], toX[i + 1] - toX[i], toY[j + 1] - toY[j]);
    // The text is greyed by the ending of the look's name, so a new disabled look has to end in
    // "_disable" too.
    canvas_.Text(text, x + width / 2, y + height / 2 - 1,
                 {.Size = 16,
                  .Ink = look.ends_with("_disable") ? Rgb(0x999999) : Rgb(0xFEFBD8),
                  .At = Align::Centre,
                  .Bold = true,
                  .Shadow = true});
  }

  void Slot(double x, double y, const std::string& icon) {
    Put("interface/messagebox/msgbox_itemwindow", x, y, 44, 44);
    // The icon is centred: 3.3 on both sides and 37.4 between make the slot's 44. An empty name
    // leaves the slot bare.
    if (!icon.empty()) Put("icon/" + icon, x + 3.3, y + 3.3, 37.4, 37.4);
  }

 private:
  Canvas canvas_;
  std::map<std::string, Canvas> pictures_;
};

// The places are those of the sheet, not of the window, so moving the window means moving every
// number below with it.
void DrawPartyWindow(Desk& desk) {
  desk.Window(18, 14, 384, 318, "indigo", "Party");
  Canvas& paper = desk.Paper();
  const TextLook row{.Size = 17, .Ink = Rgb(0x9AFFD0), .Bold = true};
  paper.Text("Members", 80, 69,
             {.Size = 17, .Ink = dye::Saffron, .At = Align::Centre, .Bold = true});
  paper.Text("Matching", 210, 69, {.Size = 17, .Ink = dye::Pale, .At = Align::Centre});
  paper.Fill(Outline::Box(40, 85, 80, 2.4, 1.2), dye::Saffron);
  paper.Fill(Outline::Box(30, 88, 360, 1), dye::Line);
  paper.Text("Old Corwin", 44, 120, row);
  // The chosen row's ground goes down before its name. It spans 142 to 184, and the name is
  // written at its middle, 163.
  paper.Fill(Outline::Box(30, 142, 352, 42, 4), dye::ChosenRow);
  paper.Fill(Outline::Box(30, 142, 3, 42, 1.5), dye::Saffron);
  paper.Text("Tamsin", 44, 163, {.Size = 17, .Ink = dye::Saffron, .Bold = true});
  paper.Text("Isolde", 44, 207, row);
  desk.Button("_disable", 30, 282, 104, 38, "Expel");
  desk.Button("", 170, 282, 106, 38, "Leave");
  desk.Button("_indigo", 284, 282, 106, 38, "Invite");
}

void DrawPlayingScreen(Desk& desk) {
  // The plates cut from the sheet of frames come before the bars and gems that lie on them.
  desk.PutFrame({741, 0, 212, 70}, 430, 20);
  desk.Put("interface/playerminiinfo/pmi_hp", 509, 45, 100, 12);
  desk.Put("interface/playerminiinfo/pmi_mp", 509, 61, 70, 12);
  desk.Put("interface/playerminiinfo/pmi_select", 426, 17);
  desk.PutFrame({867, 71, 154, 40}, 430, 104);
  desk.Put("interface/playerminiinfo/pmi_pet_hp", 471, 127);
  desk.Put("interface/playerminiinfo/pmi_pet_hgp", 471, 133);
  desk.PutFrame({741, 374, 236, 78}, 660, 20);
  desk.Put("interface/targetwindow/tw_gem_strong1", 668, 25);
  desk.Put("interface/targetwindow/tw_hp", 674, 57, 120, 4);
  desk.PutFrame({741, 113, 236, 51}, 660, 110);
  desk.PutFrame({741, 453, 236, 36}, 660, 170);
  desk.Put("interface/minimap/mm_window", 920, 0);
  desk.Put("interface/minimap/mm_map_button", 1019, 47);
  desk.Put("interface/minimap/mm_zoomin", 1027, 136);
  desk.Put("interface/minimap/mm_zoomout", 1010, 152);
  desk.Put("interface/minimap/mm_sign_character", 978, 101);
  desk.Put("interface/underbar/ub_new_inventory", 1080, 10);
  desk.Put("interface/underbar/ub_new_skill", 1160, 10);
  double x = 450;
  // Digits are 36 wide but step by 33, standing at 450, 483, 516 and 549, so neighbours overlap by
  // 3. The shadow of a digit is drawn before the digit itself.
  for (const char digit : std::string_view("1284")) {
    for (const char* layer : {"_shadow", ""})
      desk.Put(std::string("interface/hitcount/hitcount_") + digit + layer, x, 200, 36, 60);
    x += 33;
  }
  for (const char* layer : {"_shadow", ""})
    desk.Put(std::string("interface/hitcount/critical") + layer, 470, 186);
}

}  // namespace

Canvas AssembledSheet() {
  Desk desk;
  DrawPartyWindow(desk);
  desk.Window(18, 370, 425, 200, "madder", "Inventory");
  const char* things[] = {
      "item/sword.ddj", "item/hp.ddj",   "item/shield_2.ddj", "item/chest_3.ddj",
      "item/gem.ddj",   "item/horn.ddj", "item/lantern.ddj",  ""};
  double x = 34;
  for (const std::string thing : things) {
    // Drops the ending, so "item/sword.ddj" becomes "item/sword", to which Slot adds "icon/". For
    // the empty name, find gives npos and substr returns an empty string, which makes the last
    // slot a bare one.
    desk.Slot(x, 420, thing.substr(0, thing.find('.')));
    x += 48;
  }
  desk.Button("_madder", 34, 510, 116, 44, "Yes");
  desk.Button("_madder_focus", 160, 510, 116, 44, "Yes");
  desk.Button("_press", 286, 510, 116, 44, "No");
  DrawPlayingScreen(desk);
  x = 460;
  // The windows start at 460, 728 and 996; the last ends at 1246, within the sheet's 1290.
  for (const char* dye : {"moss", "plum", "walnut"}) {
    desk.Window(x, 290, 250, 120, dye, "Smith Oswin");
    x += 268;
  }
  desk.Frame("interface/ifcommon/frame_tooltip_", 470, 440, 200, 120);
  desk.Frame("interface/ifcommon/com_blacksquare_", 690, 440, 200, 36);
  desk.Frame("interface/ifcommon/com_blacksquare_focus_", 690, 490, 200, 36);
  x = 910;
  for (const char* skill :
       {"slash_madder", "guard_indigo", "hawk_moss", "ice_cold", "millstone_ochre"}) {
    desk.Put(std::string("icon/skill/") + skill, x, 440, 56, 56);
    x += 62;
  }
  // The cast is needed because Take accepts an expiring desk only.
  return std::move(desk).Take();
}

}  // namespace sample
