#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "hud/kit/list_cells.h"

namespace hud {

struct ListColumn {
  std::string Label;
  float Share = 1;  // of the width, against the other columns
  engine::Align At = engine::Align::MiddleLeft;
  // Whether one row comes before another. With it a tap on the label sorts the list.
  std::function<bool(int, int)> Before;
};

// Rows of cells that scroll, sort and can be chosen. Only rows in view are formatted, each once for
// a state of the data. With a `Tile` it is a grid: a picture over its words. Windows that show one
// own it; main thread only.
class ListView {
 public:
  static constexpr float RowHeight = 48, HeaderHeight = 34;

  std::vector<ListColumn> Columns;
  std::function<void(int row, ListRow& made)> Fill;  // `made` comes empty
  std::string Empty;                                 // said in place of no rows
  bool Waiting = false;                              // for the rows: shows "…"
  engine::Vec2 Tile{0};

  int Selected = -1;  // a row of the data, whatever the order on the screen
  int SortedBy = -1;  // column
  bool Descending = false;

  enum class Act : std::uint8_t {
    None,
    Chosen,   // `Selected` is another one now
    Details,  // the chosen one was tapped once more
    Folded,   // a branch of the tree wants to open or close
    Cell,     // pressed, ticked or typed into
  };
  struct Event {
    Act Did = Act::None;
    int Row = -1, Column = -1;
    const ListCell* Cell = nullptr;  // as the player has left it; until the next call
    explicit operator bool() const { return Did != Act::None; }
  };
  // `count` rows in the state `revision` of the data; another number has them formatted anew.
  Event Draw(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at,
             int count, std::uint64_t revision);
  void ScrollToTop() { scrolled_ = {0, 0}; }
  void ScrollTo(int place) { scrolled_ = {0, RowHeight * static_cast<float>(place)}; }
  void SortBy(int column);  // a second time turns the order round

 private:
  struct Shown {
    int Row = -1;
    ListRow Made;
  };
  void Sort(int count, std::uint64_t revision);
  void DrawHeader(engine::Gui& gui, engine::Rect at);
  ListRow& Format(int place, int row);
  Event DrawRow(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, int row, ListRow& made);
  void DrawTile(engine::Gui& gui, const SkinPainter& skin, engine::Rect at, const ListRow& made,
                bool chosen) const;
  Event Tapped(int row, const ListRow& made);

  engine::Vec2 scrolled_{0};
  std::vector<Shown> shown_;  // what was in view lately, by its place modulo the size
  std::vector<int> order_;    // empty: as the data
  std::uint64_t revision_ = 0, sortedRevision_ = 0;
  int count_ = 0;
  bool sorted_ = false;
};

}  // namespace hud
