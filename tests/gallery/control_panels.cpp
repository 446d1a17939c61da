/*
 * Draws four of the gallery's panels and answers their input in the same calls. Each method gets a
 * rectangle, frames it with Panel and works in the inner rectangle that Panel gives back. Controls
 * hand back a new value or report a press, which goes into Pressed for the tests. What must last
 * from one pass to the next, such as the order and places of the windows, the chosen row and the
 * scroll position, is kept in the Gallery.
 */
#include <algorithm>

#include "gallery.h"

namespace gallery {

using engine::Align;
using engine::Color;
using engine::Gui;
using engine::GuiStyle;
using engine::Rect;
using engine::Vec2;

// Placed by automatic layout.
void Gallery::Controls(Gui& gui, Rect at) {
  const Rect inner = Panel(gui, at, "Controls");
  const engine::GuiSkin& skin = gui.Skin();
  // Starts from a copy of the skin's label, so the size and alignment set here don't reach other
  // users of the skin.
  const auto label = [&](const char* text) {
    GuiStyle style = skin.Label;
    style.Text.Size = 15;
    style.Text.Align = Align::MiddleLeft;
    gui.Text(gui.ReserveText(text, style, 84, 30), text, style);
  };
  const auto area = gui.Area(inner);
  {
    // A row lasts until the brace that closes its block, so the object needs a name; a nameless
    // one would be gone before the first control.
    const auto row = gui.Row();
    const Rect buy = gui.Reserve(0, 34);
    if (gui.Button("buy", buy, "Buy")) Press("buy");
    gui.Hint(buy, "Takes what lies in the basket, for the price below it");
    gui.Gap(6);
    GuiStyle madder = skin.Button;
    madder.Normal.Fill = Color::Rgb(0x92402F);
    madder.Normal.FillBelow = Color::Rgb(0x7E2D1D);
    madder.Normal.Line = Color::Rgb(0xB4604C);
    // Normal has to be complete before it is copied. Hover and Pressed then differ from it in
    // their upper fill alone and keep its lower fill and line.
    madder.Hover = madder.Pressed = madder.Normal;
    madder.Hover->Fill = Color::Rgb(0xA5543F);
    madder.Pressed->Fill = Color::Rgb(0x6A2518);
    if (gui.Button("leave", gui.Reserve(0, 34), "Leave", &madder)) Press("leave");
    gui.Gap(6);
    // Holds to the end of the block, so a control added after it would be disabled too. A "grey"
    // in Pressed would show that a disabled button had been heard.
    const auto deaf = gui.Enabled(false);
    if (gui.Button("grey", gui.Reserve(0, 34), "Expel")) Press("grey");
  }
  gui.Gap(7);
  {
    const auto row = gui.Row();
    // The toggles and the slider give back the value to keep; without the assignment a change
    // would be lost on the next pass.
    Warn = gui.Toggle("warn", gui.Reserve(170, 30), Warn, "Warn at low HP");
    Music = gui.Toggle("music", gui.Reserve(0, 30), Music, "Music");
  }
  gui.Gap(7);
  {
    const auto row = gui.Row();
    label("Sound");
    Volume = gui.Slider("volume", gui.Reserve(0, 30), Volume, 0, 100);
    GuiStyle number = skin.Label;
    number.Text.Align = Align::MiddleRight;
    number.Text.Bold = true;
    // Adding a half before the cut rounds to the nearest: 64.6 shows as 65, 64.4 as 64. This is
    // right because the slider's range has no negative values.
    gui.Text(gui.Reserve(36, 30), std::to_string(static_cast<int>(Volume + 0.5f)), number);
  }
  gui.Gap(7);
  {
    const auto row = gui.Row();
    label("Name");
    gui.TextField("name", gui.Reserve(0, 32), Name, {.GreatestLength = 16});
  }
  gui.Gap(7);
  {
    const auto row = gui.Row();
    label("Password");
    gui.TextField("password", gui.Reserve(0, 32), Password, {.Mask = U'•'});
  }
  gui.Gap(7);
  gui.TextField("letter", gui.Reserve(0, 0), Letter, {.Lines = true, .Placeholder = "A letter"});
}

// One component, two windows: a press brings a window to the front and is kept from the other.
void Gallery::Windows(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Two windows of one component");
  // Panel's inner rectangle is 10 inside the frame, so growing it by 8 lets shadows reach up to 2
  // from the edge but not over it.
  const auto cut = gui.Clip(panel.Grown(8));
  for (std::size_t i = 0; i < windows_.size(); ++i) OneWindow(gui, panel, i, i == frontWindow_);
}

void Gallery::OneWindow(Gui& gui, Rect panel, std::size_t index, bool front) {
  Window& window = windows_[index];
  // The lower depth lies in front, so the windows can be called in a fixed order whichever is on
  // top.
  const auto depth = gui.Depth(front ? -1 : 0);
  // The part of the panel left free for moving, 0.4 of its width and 0.3 of its height. A panel
  // 200 wide gives a window of 120, which at Place.x 0.4 starts at 80 and ends at the edge, 200.
  // The clamp below must use the same two numbers.
  const Vec2 room = Vec2(panel.width, panel.height) * Vec2(0.4f, 0.3f);
  const Rect at{panel.x + window.Place.x * panel.width, panel.y + window.Place.y * panel.height,
                panel.width - room.x, panel.height - room.y};
  const Rect strip{at.x, at.y, at.width, 28};
  // Three faint boxes over each other make a soft shadow: close to the window they add up to about
  // 0.41 of black, at the outer rim there is 0.16. The radius grows with the box, so the corners
  // stay parallel.
  for (const float grown : {8.0f, 5.0f, 2.0f})
    gui.Box(Rect{at.x, at.y + 3, at.width, at.height}.Grown(grown),
            {.Fill = {0, 0, 0, 0.16f}, .Radius = 6 + grown});
  gui.Box(
      at,
      {.Fill = Color::Rgb(0x1D1610), .Line = Color::Rgb(0x7E6242), .LineWidth = 1, .Radius = 6});
  gui.Box(strip.Grown(-1), {.Fill = window.Dye, .Radius = 5});
  GuiStyle title = gui.Skin().Button;
  title.Normal.Text = Color::Rgb(0xF4E9CF);
  gui.Text(strip, window.Title, title);

  gui.Block(at);
  // The press isn't used up here, so the strip and the button below can still answer it.
  if (gui.Hears({"window", index}, at) && gui.Event().Kind == engine::GuiEventKind::Press)
    frontWindow_ = index;
  if (gui.Hears({"strip", index}, strip)) {
    frontWindow_ = index;
    if (gui.Event().Kind == engine::GuiEventKind::Drag) {
      // Delta is divided by the scale of the interface and then by the panel's size, as Place is a
      // share of the panel: 30 pixels at a factor of 1.5 are 20 units, or 0.05 of a panel 400
      // wide. As a share, the place survives a change of the screen's size.
      const Vec2 moved = gui.Event().Delta / gui.Matrix().Factor();
      window.Place = glm::clamp(window.Place + moved / Vec2(panel.width, panel.height), Vec2(0),
                                Vec2(0.4f, 0.3f));
    }
    gui.Use();
  }
  const Rect button{at.x + 12, at.Bottom() - 44, at.width - 24, 32};
  const std::string text = "Tapped " + std::to_string(window.Taps);
  // The index in the id keeps the buttons of the two windows apart, and the id stays the same
  // while the text counts up.
  if (gui.Button({"window button", index}, button, text)) {
    ++window.Taps;
    frontWindow_ = index;
    Press(window.Title);
  }
}

void Gallery::Turned(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Turned, scaled, and still pressed");
  const Vec2 middle = panel.Center();
  // Turning and scaling share the middle of the panel, around which the board is laid out, so it
  // stays centred.
  const auto turned = gui.Turn(-14, middle);
  // The smaller ratio wins: a panel of 390 by 300 gives 1.5 and 2, so the board is drawn 1.5 times
  // as large.
  const auto scaled = gui.Scale(std::min(panel.width / 260, panel.height / 150), middle);
  const Rect board{middle.x - 105, middle.y - 52, 210, 104};
  gui.Box(board, {.Fill = Color::Rgb(0x5A374A),
                  .FillBelow = Color::Rgb(0x3A2230),
                  .Gradient = true,
                  .Line = Color::Rgb(0xD9C8A4),
                  .LineWidth = 1.5f,
                  .Radius = 10});
  GuiStyle text = gui.Skin().Label;
  text.Text.Align = Align::MiddleCenter;
  gui.Text({board.x, board.y + 6, board.width, 34}, "Taps: " + std::to_string(Taps), text);
  const char* names[] = {"One", "Two", "Three"};
  for (int i = 0; i < 3; ++i) {
    // The buttons start at 8, 74 and 140 and are 62 wide, which leaves 4 between them and 8 at
    // both ends of the 210.
    const Rect button{board.x + 8 + 66 * static_cast<float>(i), board.y + 50, 62, 40};
    GuiStyle style = gui.Skin().Button;
    style.Padding = {2, 2, 2, 2};
    if (gui.Button({"turned", static_cast<std::uint64_t>(i)}, button, names[i], &style)) {
      ++Taps;
      Press(names[i]);
    }
  }
}

void Gallery::List(Gui& gui, Rect at) {
  const Rect panel = Panel(gui, at, "Scrolled and clipped");
  constexpr float Row = 34;
  constexpr int Rows = 30;
  // The content is 34 * 30 = 1020 high. While view lives, places count from the corner of the
  // content, which is why the rows below start at 0 and not at the panel.
  const auto view = gui.Scroll("list", panel, listPosition_, {panel.width - 10, Row * Rows});
  const char* names[] = {"Old Corwin", "Tamsin", "Isolde", "Harrow Ford", "Meadow", "Brede"};
  GuiStyle text = gui.Skin().Label;
  text.Text = {.Size = 15, .Align = Align::MiddleLeft};
  GuiStyle number = text;
  number.Text.Align = Align::MiddleRight;
  for (int i = 0; i < Rows; ++i) {
    const Rect row{0, Row * static_cast<float>(i), panel.width - 12, Row};
    if (gui.HitButton({"row", static_cast<std::uint64_t>(i)}, row)) {
      chosenRow_ = i;
      Press("row " + std::to_string(i));
    }
    const bool chosen = i == chosenRow_;
    if (chosen) {
      gui.Fill(row, Color::Rgb(0x3A2B1E));
      gui.Fill({row.x, row.y, 3, row.height}, gui.Skin().Accent);
    }
    gui.Fill({row.x, row.Bottom() - 1, row.width, 1}, Color::Rgb(0x33271C));
    text.Normal.Text = number.Normal.Text = chosen ? gui.Skin().Accent : Color::Rgb(0xF4E9CF);
    // Name and number share one rectangle, one aligned left and the other right. The six names
    // repeat: row 7 shows Tamsin and 27.
    gui.Text({row.x + 12, row.y, row.width - 24, Row}, names[i % 6], text);
    gui.Text({row.x + 12, row.y, row.width - 24, Row}, std::to_string(20 + i), number);
  }
}

}  // namespace gallery
