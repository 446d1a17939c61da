#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/list_view.h"

namespace hud {

// The listings of a board where groups look for people, a page at a time. One is chosen by its
// number: it stays so wherever it moves, and isn't any more once it has gone. Windows of boards own
// one.
class BoardList {
 public:
  struct Row {
    std::uint32_t Number = 0;
    ListRow Shown;
  };
  struct Contents {
    std::vector<Row> Rows;
    int Page = 0, Pages = 1;  // from 0
    bool Waiting = false;
  };
  explicit BoardList(const SkinPainter& skin);

  struct Heading {
    std::string_view Word;
    float Share = 1;
    engine::Align At = engine::Align::MiddleLeft;
  };
  void SetColumns(std::initializer_list<Heading> headings);
  std::string& Empty() { return list_.Empty; }
  void Show(Contents contents);

  std::uint32_t Chosen() const { return chosen_; }  // 0: none
  void Choose(std::uint32_t number);                // that is on this page
  std::uint32_t NumberAt(int row) const;            // 0: no such row

  // Answers a listing that was tapped once more; 0: none.
  std::uint32_t Draw(engine::Gui& gui, engine::Rect at);
  std::optional<int> DrawPages(engine::Gui& gui, engine::Rect at) const;  // the one he turns to

 private:
  const SkinPainter& skin_;
  ListView list_;
  Contents contents_;
  std::uint32_t chosen_ = 0;
  std::uint64_t revision_ = 0;
};

// Whoever was asked there hasn't answered yet.
struct BoardWait {
  std::string Leader;
  double Lasts = 0, Left = 0;  // seconds
};
void DrawBoardWait(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
                   const BoardWait& wait);

}  // namespace hud
