#include "hud/panels/menu/status_line.h"

#include <algorithm>
#include <cmath>

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/panels/menu/signal_icon.h"

namespace hud {
namespace {

using engine::Rect;

constexpr float kHeight = 30, kEdge = 10, kGap = 9, kText = 17;
constexpr float kLowBattery = 0.2f;
constexpr engine::Color kGood = engine::Color::Rgb(0x59D959), kLow = engine::Color::Rgb(0xF24033);

// Parts beside each other, from the left.
struct Row {
  engine::Gui& gui;
  float x = kEdge;

  void Text(std::string_view text, engine::Color ink) {
    const TextLook look{.Size = kText, .Ink = ink};
    const float width = gui.MeasureText(text, StyleOf(look)).x + 1;
    DrawText(gui, {x, 0, width, kHeight}, text, look);
    x += width + kGap;
  }
  void Separator() {
    gui.Fill({x, 8, 1, kHeight - 16}, ink::Edge);
    x += 1 + kGap;
  }
  void Battery(float level) {
    const Rect body{x, (kHeight - 14) / 2, 26, 14};
    gui.Box(body, {.line = ink::Linen, .lineWidth = 1.4f, .radius = 2});
    gui.Fill({body.Right(), body.y + 4, 2, 6}, ink::Linen);
    gui.Fill({body.x + 2.8f, body.y + 2.8f, (body.width - 5.6f) * level, body.height - 5.6f},
             level > kLowBattery ? kGood : kLow);
    x += body.width + 5;
    Text(ShortText("{}%", static_cast<int>(std::lround(level * 100))),
         level > kLowBattery ? ink::Linen : kLow);
  }
  void Signal(const engine::Handle<engine::Texture>& sign) {
    gui.Draw(sign, {x, (kHeight - 16) / 2, 20, 16});
    x += 20 + kGap;
  }
};

}  // namespace

void StatusLine::Members(MemberTable& table) {
  table.Add("Minute", Minute);
  table.Add("Battery", Battery);
}

Rect StatusLine::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  if (!gui.Repainting()) return {};
  const float unit = screen.TouchUnit();
  const float middle = screen.Safe.x + screen.RefHeight() * 0.25f;
  const float top = screen.Safe.Bottom() - screen.RefHeight() * 0.0688f;
  const Rect at{std::max(screen.Safe.x, middle - width_ * unit / 2), top, width_ * unit,
                kHeight * unit};
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(unit);
  gui.Box({0, 0, width_, kHeight}, {.fill = ink::Sunk.WithAlpha(0.62f), .radius = 4});
  Row row{gui};
  const int minute = Minute();
  row.Text(ShortText("{:02}:{:02}", minute / 60, minute % 60), ink::Linen);
  if (HasBattery()) {
    const float level = Battery();
    row.Battery(level < 0 ? 1 : std::min(level, 1.0f));
  }
  if (HasNetwork()) {
    if (!signal_ || !signal_->StillValid()) signal_ = SignalIconTexture();
    row.Signal(signal_.get());
  }
  if (ShowsFrames()) {
    row.Separator();
    const int frames = FrameRate();
    const ShortText rate = frames > 0 ? ShortText("{} FPS", frames) : ShortText("-- FPS");
    const ShortText ping =
        values_.PingMs >= 0 ? ShortText("{} ms", values_.PingMs) : ShortText("-- ms");
    row.Text(rate, kGood);
    row.Text(ping, kGood);
  }
  if (const std::int64_t points = SkillPoints(); points >= 0) {
    row.Separator();
    row.Text(ShortText("SP {}", points), ink::Saffron);
  }
  // Known once everything is laid out: the next pass has the right ground.
  width_ = row.x - kGap + kEdge;
  return at;
}

}  // namespace hud
