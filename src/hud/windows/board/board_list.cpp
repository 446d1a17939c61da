/*
 * Shows one page of listings and keeps the choice tied to a listing's number instead of its row.
 * New contents replace the page as a whole, raise the revision handed to the list and look the
 * chosen number up again; drawing turns touched rows back into numbers.
 */
#include "hud/windows/board/board_list.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/text_format.h"
#include "hud/kit/page_turner.h"

namespace hud {

BoardList::BoardList(const SkinPainter& skin) : skin_(skin) {
  // Rows are read from the page last shown, through `this`, so the object has to stay where it is.
  list_.Fill = [this](int row, ListRow& made) {
    made = contents_.Rows[static_cast<std::size_t>(row)].Shown;
  };
}

void BoardList::SetColumns(std::initializer_list<Heading> headings) {
  list_.Columns.clear();
  for (const Heading& one : headings)
    list_.Columns.push_back({.Label = std::string(skin_.Word(one.Word)),
                             .Share = one.Share,
                             .At = one.At,
                             .Before = {}});
}

void BoardList::Show(Contents contents) {
  // Compared before the move below; the same page sent again keeps its scroll position.
  if (contents.Page != contents_.Page) list_.ScrollToTop();
  contents_ = std::move(contents);
  list_.Waiting = contents_.Waiting && contents_.Rows.empty();
  ++revision_;
  Choose(chosen_);
}

void BoardList::Choose(std::uint32_t number) {
  const auto& rows = contents_.Rows;
  const auto found = std::ranges::find(rows, number, &Row::Number);
  // If 7 moves from row 2 to row 0, row 0 is selected; if it is gone, 0 and -1 stand for none.
  chosen_ = found == rows.end() ? 0 : number;
  list_.Selected = found == rows.end() ? -1 : static_cast<int>(found - rows.begin());
}

std::uint32_t BoardList::NumberAt(int row) const {
  return row < 0 || row >= std::ssize(contents_.Rows)
             ? 0
             : contents_.Rows[static_cast<std::size_t>(row)].Number;
}

std::uint32_t BoardList::Draw(engine::Gui& gui, engine::Rect at) {
  const auto touched =
      list_.Draw(gui, skin_, "listings", at, static_cast<int>(contents_.Rows.size()), revision_);
  if (touched.Did == ListView::Act::Chosen) chosen_ = NumberAt(touched.Row);
  return touched.Did == ListView::Act::Details ? NumberAt(touched.Row) : 0;
}

std::optional<int> BoardList::DrawPages(engine::Gui& gui, engine::Rect at) const {
  // Counted from 0 here but from 1 in the turner: turning to 3 answers 2.
  int page = contents_.Page + 1;
  return DrawPageTurner(gui, "pages", at, page, contents_.Pages) ? std::optional(page - 1)
                                                                 : std::nullopt;
}

void DrawBoardWait(engine::Gui& gui, const SkinPainter& skin, engine::Rect at,
                   const BoardWait& wait) {
  if (!gui.Repainting()) return;
  // Rounded up, so 0.2 s left still reads 1.
  const auto left = static_cast<int>(std::ceil(std::max(0.0, wait.Left)));
  DrawBar(gui, at, BarKind::Work,
          wait.Lasts > 0 ? static_cast<float>(std::clamp(wait.Left / wait.Lasts, 0.0, 1.0)) : 0,
          engine::FillText(skin.TextOr("TVM_BOARD_ASKING", "Asking %s: %d s"),
                           {wait.Leader, std::to_string(left)}),
          15);
}

}  // namespace hud
