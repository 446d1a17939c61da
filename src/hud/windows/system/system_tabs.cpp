/*
 * Draws the tabs beside whichever main window is open and hands a press on one to OpenMenuEntry().
 * GetOpenWindowRect() gives both the kind of that window and its place; the kind decides which tab
 * is a mere sign. Without an open window, or with friends or guild, which have no tab, nothing is
 * drawn.
 */
#include <array>

#include "hud/game_hud.h"
#include "hud/kit/colors.h"
#include "hud/kit/picture_buttons.h"

namespace hud {

using engine::Rect;

// A column of pictures hangs outside the left edge of a main window and leads to the others.
void GameHud::DrawSystemTabs(engine::Gui& gui, const HudScreen& screen) {
  struct Tab {
    int Kind;
    std::string_view Window, Picture;
  };
  constexpr auto Tabs =
      std::to_array<Tab>({{1, "Mall", "interface/mainpopup/main_sysbutton_mall"},
                          {2, "Character", "interface/mainpopup/main_sysbutton_character"},
                          {3, "Inventory", "interface/mainpopup/main_sysbutton_inventory"},
                          {4, "Skills", "interface/mainpopup/main_sysbutton_skill"},
                          {5, "Action", "interface/mainpopup/main_sysbutton_action"},
                          {6, "Party", "interface/mainpopup/main_sysbutton_party"},
                          {7, "Quest", "interface/mainpopup/main_sysbutton_quest"},
                          {8, "Academy", "interface/mainpopup/main_sysbutton_apprenticeship"}});
  constexpr int Friends = 9, Guild = 10, LastStudentLevel = 39;
  constexpr float Step = 42, Side = 28, Left = -36;
  Rect window;
  const int open = GetOpenWindowRect(window);
  if (open == 0 || open == Friends || open == Guild || window.width <= 0) return;

  // The academy tab is the last of the table, so leaving it out only takes one off the count. The
  // shorter column has another ground and starts 24 lower.
  const bool academy = Windows.Find("Academy") && Level <= LastStudentLevel;
  const float start = academy ? 54 : 78;
  const auto names = gui.Names("side tabs");
  // The corner is in the units that hold before the scale; all that follows is in touch units,
  // counted from that corner.
  const auto corner = gui.Move({window.x, window.y});
  const auto units = gui.Scale(screen.TouchUnit());
  const auto ground = Skin().Picture(academy ? "interface/mainpopup/main_systab_8"
                                             : "interface/mainpopup/main_systab_02");
  if (ground) gui.Draw(ground, {-42, start - 23, 48, static_cast<float>(ground->Height())});

  const std::size_t count = academy ? Tabs.size() : Tabs.size() - 1;
  for (std::size_t i = 0; i < count; ++i) {
    const engine::GuiId id{"tab", i};
    const Rect picture{Left, start + Step * static_cast<float>(i), Side, Side};
    if (Tabs[i].Kind == open) {  // a sign, no button
      gui.Fill({picture.x, picture.y - 4, Side + 8, Side + 8}, ink::ChosenRow);
      gui.Fill({picture.x - 3, picture.y - 4, 3, Side + 8}, ink::Saffron);
      gui.Draw(Skin().Picture(Tabs[i].Picture), picture, {.Color = ink::Saffron});
      continue;
    }
    const auto possible = gui.Enabled(Windows.Find(Tabs[i].Window) != nullptr);
    // The area to hit is larger than the picture: 7 above and 7 below its 28 make 42, one whole
    // step, so neighbours meet without a gap or an overlap. It reaches from 64 left of the window
    // up to its edge.
    const bool pressed = gui.HitButton(id, {-64, picture.y - 7, 64, Step});
    gui.Draw(ButtonPicture(Skin(), Tabs[i].Picture, StateOf(gui, id)), picture);
    if (pressed) OpenMenuEntry(Tabs[i].Kind);
  }
}

}  // namespace hud
