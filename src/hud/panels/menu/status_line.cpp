/*
 * Lays out a single line of readings from left to right and draws it in the lower left of the
 * screen, only in a repaint. The width is known only after the last reading, so each pass takes
 * its size, place and ground from the width of the pass before. Row carries the running position;
 * all within it is in units, while room, unit and the answered rectangle are in pixels.
 */
#include "hud/panels/menu/status_line.h"

#include <algorithm>
#include <cmath>

#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/layout/default_places.h"
#include "hud/panels/menu/signal_icon.h"

namespace hud {
namespace {

using engine::Rect;

constexpr float Height = 30, Edge = 10, Gap = 9, LetterSize = 17;
constexpr float LowBattery = 0.2f;
constexpr engine::Color Good = engine::Color::Rgb(0x59D959), Low = engine::Color::Rgb(0xF24033);

// Parts beside each other, from the left.
struct Row {
  engine::Gui& Gui;
  float x = Edge;

  void Text(std::string_view text, engine::Color ink) {
    const TextLook look{.Size = LetterSize, .Ink = ink};
    const float width = Gui.MeasureText(text, StyleOf(look)).x + 1;
    DrawText(Gui, {x, 0, width, Height}, text, look);
    x += width + Gap;
  }
  void Separator() {
    Gui.Fill({x, 8, 1, Height - 16}, ink::Edge);
    x += 1 + Gap;
  }
  // The filling is at most 20.4 units wide, so a level of 0.5 fills 10.2. Exactly 0.2 already
  // counts as low. The caller keeps the level between 0 and 1.
  void Battery(float level) {
    const Rect body{x, (Height - 14) / 2, 26, 14};
    Gui.Box(body, {.Line = ink::Linen, .LineWidth = 1.4f, .Radius = 2});
    Gui.Fill({body.Right(), body.y + 4, 2, 6}, ink::Linen);
    Gui.Fill({body.x + 2.8f, body.y + 2.8f, (body.width - 5.6f) * level, body.height - 5.6f},
             level > LowBattery ? Good : Low);
    x += body.width + 5;
    Text(ShortText("{}%", static_cast<int>(std::lround(level * 100))),
         level > LowBattery ? ink::Linen : Low);
  }
  void Signal(const engine::Handle<engine::Texture>& sign) {
    Gui.Draw(sign, {x, (Height - 16) / 2, 20, 16});
    x += 20 + Gap;
  }
};

}  // namespace

Rect StatusLine::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  if (!gui.Repainting()) return {};
  // Below the joystick, and never under the chat.
  const float room = ChatLeftEdge(screen) - screen.Safe.x - Gap * screen.TouchUnit();
  // Letters are a little wider or narrower in another size: it grows only where there is room to
  // spare, else the line would tremble between two sizes.
  constexpr float Spare = 1.1f;
  // Pixels per unit at which the last width just fills the room. The floor of 1 avoids dividing by
  // zero in the first pass.
  const float widest = room / std::max(width_, 1.0f);
  const float fitting = std::min(screen.TouchUnit(), widest);
  // It shrinks at once but grows only with a tenth to spare. With 450 pixels of room, a width of
  // 310 gives 1.45; back at 300 the limit is 1.5, but 1.45 * 1.1 is more, so the size stays.
  if (unit_ > fitting || unit_ * Spare < widest) unit_ = fitting;
  const float unit = unit_;
  const float middle = screen.Safe.x + screen.RefHeight() * 0.25f;
  const float top = screen.Safe.Bottom() - screen.RefHeight() * 0.0688f;
  // The upper bound is never less than the lower, as clamp demands, even when the line is wider
  // than its room.
  const float left = std::clamp(middle - width_ * unit / 2, screen.Safe.x,
                                std::max(screen.Safe.x, screen.Safe.x + room - width_ * unit));
  const Rect at{left, top, width_ * unit, Height * unit};
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(unit);
  gui.Box({0, 0, width_, Height}, {.Fill = ink::Sunk.WithAlpha(0.62f), .Radius = 4});
  Row row{gui};
  const int minute = Minute();
  row.Text(ShortText("{:02}:{:02}", minute / 60, minute % 60), ink::Linen);
  if (HasBattery()) {
    const float level = Battery();
    row.Battery(level < 0 ? 1 : std::min(level, 1.0f));
  }
  if (HasNetwork()) {
    // Made when first needed, and again once the texture is no longer valid.
    if (!signal_ || !signal_->StillValid()) signal_ = SignalIconTexture();
    row.Signal(signal_.get());
  }
  if (ShowsFrames()) {
    row.Separator();
    const int frames = FrameRate();
    const ShortText rate = frames > 0 ? ShortText("{} FPS", frames) : ShortText("-- FPS");
    const ShortText ping = kit_.PingMs >= 0 ? ShortText("{} ms", kit_.PingMs) : ShortText("-- ms");
    row.Text(rate, Good);
    row.Text(ping, Good);
  }
  if (const std::int64_t points = SkillPoints(); points >= 0) {
    row.Separator();
    row.Text(ShortText("SP {}", points), ink::Saffron);
  }
  // Known once everything is laid out: the next pass has the right ground.
  width_ = row.x - Gap + Edge;
  return at;
}

}  // namespace hud
