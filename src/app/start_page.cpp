/*
 * Draws the page with the session's state, the data status, the last error and the scrolling log,
 * anew on each GUI pass and only while no world view is showing.
 */
#include "app/start_page.h"

#include <algorithm>

#include "app/session_owner.h"
#include "engine/gui/gui.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "login/error_line.h"
#include "net/session/game_session.h"
#include "world/viewer/viewer_requests.h"

namespace app {

using engine::Color;
using engine::Rect;

void StartPage::OnGui(engine::Gui& gui) {
  if (viewer_.Showing) return;
  constexpr float Reference = 720, Margin = 40, LineHeight = 24;
  const engine::Vec2 screen = gui.ScreenSize();
  // The shorter side always counts 720 units, so the layout fits portrait and landscape. At
  // 1920x1080 the unit is 1.5 and size becomes 1280x720.
  const float unit = std::min(screen.x, screen.y) / Reference;
  const auto scaled = gui.Scale(unit);
  const engine::Vec2 size = screen / unit;
  gui.Box({0, 0, size.x, size.y},
          {.fill = Color::Rgb(0x241A13), .fillBelow = Color::Rgb(0x0E0A08), .gradient = true});

  engine::GuiStyle text = gui.Skin().label;
  // Changes the shared style on each call, so size and colour stay as the last call left them; the
  // log sets both again.
  const auto line = [&](float y, float height, Color color, std::string_view words) {
    text.text.size = height;
    text.normal.text = color;
    gui.Text({Margin, y, size.x - 2 * Margin, height * 1.4f}, words, text);
  };
  line(Margin, 46, Color::Rgb(0xF2CC66), "Tornvale");
  line(Margin + 64, 24, Color::Rgb(0xEDE1C6),
       std::string(NameOf(session_.Session().State())) + "   " + data_.Status());
  line(Margin + 98, 24, Color::Rgb(0xFF7A66), errors_.ErrorText);

  // At 1280x720 this is 1200 wide and 490 high from y 190, ending at 680 with the margin below it.
  const Rect window{Margin, Margin + 150, size.x - 2 * Margin, size.y - 2 * Margin - 150};
  engine::AppLog& log = engine::ShownLog();
  const auto lines = static_cast<float>(log.LogLines.size());
  const auto scroll = gui.Scroll("log", window, log.LogScroll, {window.width, lines * LineHeight});
  text.text.size = 17;
  text.normal.text = Color::Rgb(0xB8A98C);
  // Rows are placed from the top of the scrolled content, not of the screen.
  for (std::size_t i = 0; i < log.LogLines.size(); ++i)
    gui.Text({0, static_cast<float>(i) * LineHeight, window.width, LineHeight}, log.LogLines[i],
             text);
}

}  // namespace app
