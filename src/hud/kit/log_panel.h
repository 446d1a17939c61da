#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

#include "engine/gui/gui.h"

namespace hud {

struct LogLine {
  int Kind = 0;  // 0 to 31
  std::string Text;
  engine::Color Ink;
  std::vector<engine::TextSpan> Spans;  // items and places to tap: those with a `link`
};

// A list of lines that grows at its end, such as a chat. Follows the end only while that is in
// view. Lines out of view cost nothing. Whoever shows it owns it; main thread only.
class LogPanel {
 public:
  explicit LogPanel(std::size_t most = 300) : most_(most) {}

  std::uint32_t Kinds = ~0u;  // shown ones, a bit for each
  float TextSize = 15;
  bool Outlined = false;  // where no ground lies behind it

  void Add(LogLine line);
  void Clear();
  void Remove(int kind);
  void RemoveLine(std::size_t index);
  void ScrollToEnd() { atEnd_ = true, unread_ = 0; }
  std::size_t Count() const { return lines_.size(); }
  std::uint64_t Added() const { return added_; }  // those that have gone count too
  const LogLine& At(std::size_t index) const { return lines_[index].Line; }
  int Unread() const { return unread_; }  // came while the end was out of view

  struct Tap {
    std::int64_t Link = 0;          // of the span under the finger
    const LogLine* Line = nullptr;  // none: nothing was tapped
  };
  Tap Draw(engine::Gui& gui, engine::GuiId id, engine::Rect at);

 private:
  struct Entry {
    LogLine Line;
    std::uint64_t Number = 0;
    float Height = 0;  // 0: not measured yet, about one line
  };
  bool Shows(const Entry& entry) const { return (Kinds >> (entry.Line.Kind & 31) & 1) != 0; }
  engine::GuiStyle Style(const LogLine& line) const;
  float HeightOf(const Entry& entry) const;
  void Measure(const engine::Gui& gui, Entry& entry, float width) const;
  float MeasureInView(const engine::Gui& gui, engine::Rect at);
  bool DrawJump(engine::Gui& gui, engine::Rect at) const;

  std::deque<Entry> lines_;
  std::size_t most_;
  std::uint64_t added_ = 0;
  engine::Vec2 scrolled_{0};
  float width_ = 0, factor_ = 0;
  int unread_ = 0;
  bool atEnd_ = true;
};

}  // namespace hud
