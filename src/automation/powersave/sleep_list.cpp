/*
 * Draws a scrolling log of timed lines and reports which entry was tapped. Only a repaint takes
 * over the log's new state, through `Follow`, and formats lines; passes in between work with what
 * the last picture showed, kept in `known_` and `shown_`. A tap is then translated from the entry
 * in the picture to the entry in the present log.
 */
#include "automation/powersave/sleep_list.h"

#include <algorithm>
#include <cmath>

#include "automation/powersave/sleep_numbers.h"
#include "hud/kit/short_text.h"

namespace automation {

using engine::Align;
using engine::Rect;

// Whoever reads farther down, or has a finger on a line, finds it where it was.
void SleepList::Follow(const State& log, float row, bool held) {
  // The upper 32 bits tell one log from another, and a different one starts at the top. In the
  // same log the view moves along with its lines: if the topmost was entry 4 and is now 7, it
  // scrolls 3 rows further.
  const bool other = log.Revision >> 32 != known_.Revision >> 32;
  if (other)
    scrolled_ = {0, 0};
  else if (log.Added != known_.Added && (held || scrolled_.y > 0))
    scrolled_.y += (static_cast<float>(log.Top) - static_cast<float>(top_)) * row;
  // Lines are kept by their index, which can mean another entry after a change.
  if (log.Revision != known_.Revision) shown_.clear();
  known_ = log;
}

const SleepList::Shown* SleepList::Format(std::size_t entry, const Words* words) {
  // The pointer leads into `shown_`, so use it before the next call, which may add to that list.
  const auto known = std::ranges::find(shown_, entry, &Shown::Entry);
  if (known != shown_.end()) return &*known;
  if (!words) return nullptr;
  const auto [time, line] = (*words)(entry);
  return &shown_.emplace_back(Shown{entry, std::string(std::string_view(TimeOfDay(time))), line});
}

std::optional<std::size_t> SleepList::DrawLines(const SleepPainter& paint, const Place& place,
                                                const State& log, const Words& words) {
  constexpr float TimeWidth = 0.052f;
  engine::Gui& gui = paint.Gui;
  Rect at = paint.ScreenRect(night::Left, place.Top, night::Width, place.Bottom - place.Top);
  const float row = night::LineHeight * paint.Size().y;
  // Rounded down to whole rows: with rows of 30 a height of 100 becomes 90.
  at.height = std::floor(at.height / row) * row;
  if (gui.Repainting()) {
    Follow(log, row, held_);
    if (std::exchange(language_, place.Language) != place.Language) shown_.clear();
  }
  // Between two pictures a finger means what the last one has shown.
  if (log.Revision >> 32 != known_.Revision >> 32) return std::nullopt;
  // On a repaint `since` is 0. In between, with 3 lines added since the picture, its entry 2 is
  // entry 5 of the log.
  const std::size_t count = known_.Count, since = log.Added - known_.Added;
  bool held = gui.HoldOf("lines").Pressed;
  std::optional<std::size_t> tapped;
  std::size_t first = 0, last = 0;
  {
    const auto inside =
        gui.Scroll("lines", at, scrolled_, {at.width, row * static_cast<float>(count)});
    // The maximum keeps a negative scroll from being cast to an unsigned number. With rows of 30,
    // a height of 90 and a scroll of 45, entries 1 to 4 are drawn, the cut ones included.
    first = static_cast<std::size_t>(std::max(0.0f, scrolled_.y / row));
    last = std::min(count, static_cast<std::size_t>((scrolled_.y + at.height) / row) + 1);
    if (gui.Repainting())
      std::erase_if(shown_,
                    [&](const Shown& one) { return one.Entry < first || one.Entry >= last; });
    for (std::size_t entry = first; entry < last; ++entry) {
      const Rect line{0, static_cast<float>(entry) * row, at.width, row};
      const Shown* shown = Format(entry, gui.Repainting() ? &words : nullptr);
      if (!shown) continue;
      // By its number since the beginning, so that a finger stays on what it has pressed.
      const engine::GuiId id{"line", known_.Added - entry};
      // A line that the log has dropped since the picture can't be tapped any more.
      if (shown->Line.Opens && gui.HitButton(id, line) && entry + since < log.Count)
        tapped = entry + since;
      held |= gui.HoldOf(id).Pressed;
      const float left = TimeWidth * paint.Size().x;
      paint.Text({line.x, line.y, left, line.height}, shown->Time, 0.021f,
                 {night::Dim, false, Align::MiddleLeft});
      paint.Text({line.x + left, line.y, line.width - left, line.height}, shown->Line.Text, 0.022f,
                 {shown->Line.Ink, shown->Line.Bold, Align::MiddleLeft});
    }
  }
  if (gui.Repainting()) {
    top_ = first;
    // Used by `Follow` at the next repaint, so that a pressed line stays under the finger even at
    // the top of the list.
    held_ = held;
    const bool rolls = std::exchange(before_, scrolled_) != scrolled_;
    moves_ = held || rolls;
    if (first > 0)
      paint.Text(
          {at.x, at.Bottom() - 0.03f * paint.Size().y, at.width - row / 2, 0.03f * paint.Size().y},
          hud::ShortText("{} / {}", first + 1, count), 0.018f,
          {night::Dim, false, Align::MiddleRight});
  }
  return tapped;
}

}  // namespace automation
