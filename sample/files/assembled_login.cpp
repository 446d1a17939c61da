/*
 * Paints the login screen: an evening landscape, bars and a logo over it, then the login window
 * with its texts and buttons. Small helpers turn the window's own coordinates into those of the
 * screen, so its content is laid out in the window's units and follows when the window moves or is
 * resized.
 */
#include <map>

#include "sample/files/assembled.h"
#include "sample/files/icons/icon.h"
#include "sample/files/scenes/vale.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {

Canvas AssembledLogin() {
  // Unit carries measures for a height of 720 over to this canvas, so 66 becomes about 67.8.
  // Window scales the login window and what's in it: 288 by 172 becomes 590.4 by 352.6.
  constexpr double Width = 1600, Height = 740, Unit = Height / 720, Window = 2.05;
  std::map<std::string, Canvas> pictures;
  // The key is what follows the last slash, so the names must differ even between folders, or the
  // later picture is dropped.
  for (Painting& painting : StartSkins())
    pictures.emplace(painting.Path.substr(painting.Path.rfind('/') + 1),
                     std::move(painting.Picture));
  Canvas screen(Width, Height, 1);
  screen.Draw(PaintVale(Hour::Evening), 0, 0, Width, Height);
  const auto put = [&](const std::string& name, double x, double y, double width, double height) {
    screen.Draw(pictures.at(name), x, y, width, height);
  };
  put("redbar_up", 0, 0, Width, 66 * Unit);
  put("redbar_down", 0, Height - 66 * Unit, Width, 66 * Unit);
  put("text-connect", Width / 2 - 180 * Unit, 2, 360 * Unit, 40 * Unit);
  put("logo_1792x600", Width / 2 - 444, -20, 888, 297);
  const double left = Width / 2 - 144 * Window, top = 226;
  // The window's middle, x = 144, lands on 504.8 + 295.2 = 800, half the screen's width.
  const auto inWindow = [&](double x, double y) {
    return Point{left + x * Window, top + y * Window};
  };
  put("login_window", left, top, 288 * Window, 172 * Window);
  // Place and size are in window units, and bold text also gets a shadow.
  const auto write = [&](const char* text, double x, double y, double size, Colour ink,
                         Align align = Align::Left, bool bold = false) {
    const Point at = inWindow(x, y);
    screen.Text(text, at.X, at.Y,
                {.Size = size * Window, .Ink = ink, .At = align, .Bold = bold, .Shadow = bold});
  };
  write("Welcome to the vale", 144, 8.6, 10.4, dye::Linen, Align::Centre, true);
  write("ID", 36, 42, 10.6, dye::Pale);
  write("PW", 36, 70, 10.6, dye::Pale);
  write("Server", 36, 98, 10.6, dye::Pale);
  write("maren.vale", 110, 42, 11, dye::Linen);
  write("Harrow Ford", 110, 98, 11, dye::Linen);
  // The text sits at the button's middle, raised by 0.8: "Connect", at 104, 116 and 148 by 26, is
  // centred on 178, 128.2. The picture goes first, or it would cover the text.
  const auto button = [&](const char* name, const char* text, double x, double y, double width,
                          double height) {
    const Point at = inWindow(x, y);
    put(name, at.X, at.Y, width * Window, height * Window);
    write(text, x + width / 2, y + height / 2 - 0.8, 11.4, Rgb(0xFEFBD8), Align::Centre, true);
  };
  button("list_button", "List", 203, 86, 48, 24);
  button("button_europe", "Exit", 36, 116, 62, 26);
  button("button", "Connect", 104, 116, 148, 26);
  write("Connected to the server. You may login now.", 144, 156, 9.6, dye::Good, Align::Centre);
  return screen;
}

}  // namespace sample
