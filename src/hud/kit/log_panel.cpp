/*
 * Keeps a bounded list of text lines and draws those in view, staying at the end until the player
 * scrolls away. Heights are measured lazily: an entry carries 0 until it comes into view and
 * counts as about one line until then. Draw measures first, since the scroll range and the place
 * of the lines hang on these heights, then scrolls, draws and looks for tapped links. Whether the
 * end is in view is read back from the scroll position there, and Add uses that to count unread
 * lines and to hold the reader's place.
 */
#include "hud/kit/log_panel.h"

#include <algorithm>
#include <limits>

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Rect;

constexpr float BarRoom = 12, Between = 2, LineHeight = 1.2f;
constexpr float JumpWidth = 72, JumpHeight = 30;

}  // namespace

void LogPanel::Add(LogLine line) {
  lines_.push_back({std::move(line), added_++});
  if (!atEnd_ && Shows(lines_.back())) ++unread_;
  // Add brings one line at a time, so taking one from the front is enough to keep the limit.
  if (lines_.size() <= most_) return;
  // What the player is reading stays where it is.
  if (!atEnd_ && Shows(lines_.front()))
    scrolled_.y = std::max(0.0f, scrolled_.y - HeightOf(lines_.front()));
  lines_.pop_front();
}

// The running number goes on, so a later line never gets the number of one that has gone.
void LogPanel::Clear() {
  lines_.clear();
  ScrollToEnd();
}

void LogPanel::Remove(int kind) {
  std::erase_if(lines_, [kind](const Entry& entry) { return entry.Line.Kind == kind; });
  ScrollToEnd();
}

// `index` must be below Count(); the scroll position is left as it is.
void LogPanel::RemoveLine(std::size_t index) {
  lines_.erase(lines_.begin() + static_cast<std::ptrdiff_t>(index));
}

engine::GuiStyle LogPanel::Style(const LogLine& line) const {
  return StyleOf({.Size = TextSize,
                  .Ink = line.Ink,
                  .At = engine::Align::UpperLeft,
                  .Wrap = true,
                  .Effect = Outlined ? engine::GuiStyle::TextEffect::Outline
                                     : engine::GuiStyle::TextEffect::None});
}

float LogPanel::HeightOf(const Entry& entry) const {
  // With a TextSize of 15 an unmeasured line counts as 15 * 1.2 + 2 = 20 units.
  return entry.Height > 0 ? entry.Height : TextSize * LineHeight + Between;
}

void LogPanel::Measure(const engine::Gui& gui, Entry& entry, float width) const {
  if (entry.Height <= 0)
    entry.Height =
        gui.MeasureText(entry.Line.Text, Style(entry.Line), width, entry.Line.Spans).y + Between;
}

// Heights are known of what is in view only; what turns out higher above it moves the rest down.
// Answers the height of everything.
float LogPanel::MeasureInView(const engine::Gui& gui, Rect at) {
  const float width = at.width - BarRoom;
  // Another width wraps the text differently, so all heights are forgotten, and likewise when the
  // scale of the gui changes.
  if (width != width_ || gui.Matrix().Factor() != factor_) {
    width_ = width;
    factor_ = gui.Matrix().Factor();
    for (Entry& entry : lines_) entry.Height = 0;
  }
  if (atEnd_) {
    float filled = 0;
    // From the last line upwards until the view is full; hidden kinds take no room.
    for (auto entry = lines_.rbegin(); entry != lines_.rend() && filled < at.height; ++entry)
      if (Shows(*entry)) Measure(gui, *entry, width), filled += entry->Height;
  }
  float top = 0;
  for (Entry& entry : lines_) {
    if (!Shows(entry)) continue;
    const float guessed = HeightOf(entry);
    const bool inView = top + guessed > scrolled_.y && top < scrolled_.y + at.height;
    if (!atEnd_ && inView) {
      Measure(gui, entry, width);
      // A line guessed at 20 that turns out 56 high pushes the text below it down by 36, so the
      // scroll position follows by as much and the reader sees no jump.
      if (top < scrolled_.y) scrolled_.y += entry.Height - guessed;
    }
    top += HeightOf(entry);
  }
  return top;
}

bool LogPanel::DrawJump(engine::Gui& gui, Rect at) const {
  const Rect place{at.Center().x - JumpWidth / 2, at.Bottom() - JumpHeight - 4, JumpWidth,
                   JumpHeight};
  const bool tapped = gui.HitButton("to the end", place.Grown(8));
  gui.Box(place, {.Fill = ink::Window.WithAlpha(0.94f),
                  .Line = ink::Saffron,
                  .LineWidth = 1.2f,
                  .Radius = JumpHeight / 2});
  DrawText(gui, place, ShortText("▼ {}", unread_),
           {.Size = text_size::Note,
            .Ink = ink::Saffron,
            .At = engine::Align::MiddleCenter,
            .Bold = true});
  return tapped;
}

LogPanel::Tap LogPanel::Draw(engine::Gui& gui, engine::GuiId id, Rect at) {
  const auto names = gui.Names(id);
  const float all = MeasureInView(gui, at);
  const float end = std::max(0.0f, all - at.height);
  // Larger than any height, so it means the end however much was added. The loop below skips what
  // ends above this position and so counts on Scroll to bring it back into range.
  if (atEnd_) scrolled_.y = std::numeric_limits<float>::max();
  Tap tap;
  {
    // Few lines stand at the bottom, where the next one comes.
    const Rect place{at.x, at.y + std::max(0.0f, at.height - all), at.width,
                     std::min(at.height, all)};
    const auto inside = gui.Scroll("lines", place, scrolled_, {place.width, all});
    // One unit of slack for rounding: with 500 units of lines in a view of 200 the end is 300, and
    // 299 still counts as there.
    atEnd_ = scrolled_.y >= end - 1;
    if (atEnd_) unread_ = 0;
    float top = 0;
    for (Entry& entry : lines_) {
      if (!Shows(entry)) continue;
      const float height = HeightOf(entry);
      const Rect line{0, top, width_, height};
      top += height;
      if (line.Bottom() <= scrolled_.y) continue;
      if (line.y >= scrolled_.y + at.height) break;
      const engine::GuiStyle style = Style(entry.Line);
      if (std::ranges::any_of(entry.Line.Spans, [](const auto& span) { return span.Link != 0; })) {
        // Keyed by the running number and not by the index, which shifts when the front line goes.
        const std::int64_t link =
            gui.TappedLink({"line", entry.Number}, line, entry.Line.Text, style, entry.Line.Spans);
        // Points into `lines_`: good until that line is dropped from the front or lines are
        // removed.
        if (link != 0) tap = {link, &entry.Line};
      }
      gui.Text(line, entry.Line.Text, style, entry.Line.Spans);
    }
  }
  if (unread_ > 0 && DrawJump(gui, at)) ScrollToEnd();
  return tap;
}

}  // namespace hud
