/*
 * Shows many rows as a table or as tiles, and has a row formatted when its place comes into view.
 * Draw does it all in one pass: the header, which may change the sorting, then the sort, the store
 * of formatted rows, the scrolling and the places in view. The order_ list leads from a place to a
 * row number, while Selected and the events speak of row numbers. Formatted rows are kept in
 * shown_ until the revision or count changes, so changed data needs a new revision to be seen.
 */
#include "hud/kit/list_view.h"

#include <algorithm>
#include <numeric>

#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Color;
using engine::Rect;
using engine::Vec2;

constexpr float Padding = 12, Gap = 8, BarRoom = 10, Indent = 18;

void DrawChosen(engine::Gui& gui, Rect at) {
  gui.Fill(at, ink::ChosenRow);
  gui.Fill({at.x, at.y, 3, at.height}, ink::Saffron);
}

}  // namespace

void ListView::SortBy(int column) {
  // Worked out while SortedBy still names the old column: a first press sorts upwards, a second on
  // the same column downwards, a third upwards again.
  Descending = SortedBy == column && !Descending;
  SortedBy = column;
  sorted_ = false;
}

void ListView::Sort(int count, std::uint64_t revision) {
  // Here count_ is still that of the pass before, because Draw renews it after this call. The
  // other way round, a new count alone would go unnoticed.
  if (sorted_ && sortedRevision_ == revision && count_ == count) return;
  sorted_ = true;
  sortedRevision_ = revision;
  // An empty order_ means that rows stand in their own order, which is also how it ends for a
  // column without Before.
  order_.clear();
  if (SortedBy < 0 || SortedBy >= static_cast<int>(Columns.size())) return;
  const auto& before = Columns[static_cast<std::size_t>(SortedBy)].Before;
  if (!before) return;
  order_.resize(static_cast<std::size_t>(count));
  std::iota(order_.begin(), order_.end(), 0);
  // For descending, the arguments are swapped instead of the result being reversed, so equal rows
  // keep their own order both ways.
  std::ranges::stable_sort(order_,
                           [&](int a, int b) { return Descending ? before(b, a) : before(a, b); });
}

void ListView::DrawHeader(engine::Gui& gui, Rect at) {
  float all = 0;
  for (const ListColumn& column : Columns) all += column.Share;
  // Leaves out the scroll bar's room, which Draw has already taken off the rows, so that labels
  // stand above their cells. A list 434 wide has 400 for its columns; shares of 1 and 3 get 100
  // and 300.
  const float room = at.width - 2 * Padding - BarRoom;
  float left = at.x + Padding;
  for (std::size_t i = 0; i < Columns.size(); ++i) {
    const ListColumn& column = Columns[i];
    const float width = room * column.Share / all;
    const Rect place{left, at.y, width - Gap, at.height};
    left += width;
    // Heard in each pass, and before Draw calls Sort, so the new order already holds for the rows
    // of this pass.
    if (column.Before && gui.HitButton({"sort", i}, place)) SortBy(static_cast<int>(i));
    if (!gui.Repainting()) continue;
    const bool sorts = SortedBy == static_cast<int>(i);
    const TextLook look{
        .Size = text_size::Note, .Ink = sorts ? ink::Saffron : ink::Second, .At = column.At};
    const float mark = sorts ? 14.0f : 0.0f;
    DrawText(gui, {place.x, place.y, place.width - mark, place.height}, column.Label, look);
    if (!sorts) continue;
    const float wide = std::min(gui.MeasureText(column.Label, StyleOf(look)).x, place.width - mark);
    // Where the words end, for the arrow to follow them. In the middle of 86 units, words 40 wide
    // end at (86 + 40) / 2 = 63.
    const float end = column.At == engine::Align::MiddleRight    ? place.width - mark
                      : column.At == engine::Align::MiddleCenter ? (place.width - mark + wide) / 2
                                                                 : wide;
    DrawText(gui, {place.x + end + 3, place.y, mark, place.height}, Descending ? "▼" : "▲",
             {.Size = text_size::Count * 0.8f, .Ink = ink::Saffron});
  }
  gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, Color::Rgb(0x33271C));
}

ListRow& ListView::Format(int place, int row) {
  // The store is used in a ring: with 10 entries, place 13 takes over the one of place 3. Draw
  // makes it large enough that places in view never share an entry.
  Shown& shown = shown_[static_cast<std::size_t>(place) % shown_.size()];
  // After a new sort another row stands at this place, so it is made again without clearing the
  // store. What was ticked or typed in a cell lasts only until its entry is made anew.
  if (shown.Row == row) return shown.Made;
  shown.Row = row;
  ListRow& made = shown.Made;
  made.Cells.clear();
  made.Grey = false;
  made.Depth = 0;
  made.Branch = ListRow::Node::Leaf;
  if (Fill) Fill(row, made);
  // DrawRow reads a cell for each column, so missing ones are added empty. Extra ones stay, as
  // tiles may use them without columns.
  made.Cells.resize(std::max(Columns.size(), made.Cells.size()));
  return made;
}

ListView::Event ListView::Tapped(int row, const ListRow& made) {
  // A branch is only reported: neither its folding nor Selected changes here. A leaf is chosen by
  // the first tap and asks for its details with the next.
  if (made.Branch != ListRow::Node::Leaf) return {Act::Folded, row};
  if (Selected == row) return {Act::Details, row};
  Selected = row;
  return {Act::Chosen, row};
}

// The first cell's text is the path of the picture and the second cell gives the words below it;
// further cells aren't shown.
void ListView::DrawTile(engine::Gui& gui, const SkinPainter& skin, Rect at, const ListRow& made,
                        bool chosen) const {
  constexpr float Words = 20;
  const Rect card = at.Grown(-3);
  gui.Box(card, {.Fill = chosen ? ink::ChosenRow : Color::Rgb(0x0E0A07),
                 .Line = chosen ? ink::Saffron : Color::Rgb(0x3A2C20),
                 .LineWidth = chosen ? 1.6f : 1,
                 .Radius = 4});
  if (made.Cells.empty()) return;
  const Rect picture = Rect{card.x, card.y, card.width, card.height - Words}.Grown(-5);
  skin.Draw(gui, made.Cells[0].Text, picture,
            {.Color = {1, 1, 1, made.Grey ? 0.35f : 1}, .KeepAspect = true});
  if (made.Cells.size() > 1)
    DrawText(gui, {card.x + 3, card.Bottom() - Words - 2, card.width - 6, Words},
             made.Cells[1].Text,
             {.Size = text_size::Count,
              .Ink = made.Grey ? ink::Disabled : made.Cells[1].Ink,
              .At = engine::Align::MiddleCenter});
}

ListView::Event ListView::DrawRow(engine::Gui& gui, const SkinPainter& skin, Rect at, int row,
                                  ListRow& made) {
  const engine::GuiId id{"row", static_cast<std::uint64_t>(row)};
  const bool chosen = Selected == row;
  Event event;
  // Before its cells, whose controls lie above it.
  if (gui.HitButton(id, at)) event = Tapped(row, made);
  // Tiles end here, so controls in their cells are neither drawn nor heard.
  if (Tile.x > 0) {
    if (gui.Repainting()) DrawTile(gui, skin, at, made, chosen);
    return event;
  }
  if (gui.Repainting()) {
    if (chosen)
      DrawChosen(gui, at);
    else if (gui.IsHovered(id))
      gui.Fill(at, ink::ChosenRow.WithAlpha(0.45f));
    gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, Color::Rgb(0x33271C));
  }
  float all = 0;
  for (const ListColumn& column : Columns) all += column.Share;
  // Puts the cells' ids under the row's own, or the same column would have one id in all rows.
  const auto names = gui.Names(id);
  float left = at.x + Padding;
  for (std::size_t i = 0; i < Columns.size(); ++i) {
    const float width = (at.width - 2 * Padding) * Columns[i].Share / all;
    Rect place{left, at.y, width - Gap, at.height - 1};
    left += width;
    // A branch at depth 0 has its mark at 0 and its words at 18. At depth 1 the mark is at 18 and
    // the words at 36, the same as for a leaf there. A leaf at depth 0 isn't indented.
    if (i == 0 && (made.Depth > 0 || made.Branch != ListRow::Node::Leaf)) {
      const float indent = Indent * static_cast<float>(made.Depth + 1);
      if (made.Branch != ListRow::Node::Leaf)
        DrawText(gui, {place.x + indent - Indent, place.y, Indent, place.height},
                 made.Branch == ListRow::Node::Folded ? "▶" : "▼",
                 {.Size = text_size::Count * 0.8f, .Ink = ink::Second});
      place.x += indent;
      place.width -= indent;
    }
    ListCell& cell = made.Cells[i];
    // The first text of the chosen row is drawn here for its colour, which also wins over grey.
    if (chosen && i == 0 && cell.Is == ListCell::Kind::Text) {
      DrawText(gui, place, cell.Text, {.Ink = ink::Saffron, .At = Columns[i].At, .Bold = true});
      continue;
    }
    // A cell's event replaces that of the row. It points into shown_, so it is good only until the
    // entry is made anew or the store grows.
    if (DrawCell(gui, skin, {"cell", i}, place, cell, Columns[i].At, made.Grey))
      event = {Act::Cell, row, static_cast<int>(i), &cell};
  }
  return event;
}

ListView::Event ListView::Draw(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at,
                               int count, std::uint64_t revision) {
  const auto names = gui.Names(id);
  const bool hasHeader = Tile.x <= 0 && std::ranges::any_of(Columns, [](const ListColumn& column) {
                           return !column.Label.empty();
                         });
  if (hasHeader) {
    DrawHeader(gui, {at.x, at.y, at.width, HeaderHeight});
    at = {at.x, at.y + HeaderHeight, at.width, at.height - HeaderHeight};
  }
  Sort(count, revision);
  const Vec2 cell = Tile.x > 0 ? Tile : Vec2(at.width - BarRoom, RowHeight);
  // A plain list comes out at 1, as its cell is as wide as the room. Tiles of 100 in a width of
  // 330 give 3 across, and 10 of them then need (10 + 2) / 3 = 4 lines.
  const int across = std::max(1, static_cast<int>((at.width - BarRoom) / cell.x));
  const int lines = (count + across - 1) / across;
  const auto inView = static_cast<std::size_t>((static_cast<int>(at.height / cell.y) + 2) * across);
  if (revision != revision_ || count != count_ || shown_.size() < inView) {
    shown_.resize(std::max(shown_.size(), inView));
    // No row has number -1, so each entry is filled again when its place is next drawn.
    for (Shown& place : shown_) place.Row = -1;
    revision_ = revision;
    count_ = count;
  }
  if (count == 0 || Waiting) {
    DrawText(gui, at, Waiting ? "…" : std::string_view(Empty),
             {.Size = Waiting ? text_size::Heading : text_size::List,
              .Ink = ink::Hint,
              .At = engine::Align::MiddleCenter});
    return {};
  }
  const float height = cell.y * static_cast<float>(lines);
  const auto inside = gui.Scroll("rows", at, scrolled_, {at.width, height});
  // Scrolling above the top gives a negative offset, which must not lead to a place before 0.
  const int first = std::max(0, static_cast<int>(scrolled_.y / cell.y)) * across;
  const int last =
      std::min(count, (static_cast<int>((scrolled_.y + at.height) / cell.y) + 1) * across);
  Event event;
  for (int i = first; i < last; ++i) {
    const int row = order_.empty() ? i : order_[static_cast<std::size_t>(i)];
    // Counted from the top left of the scrolled content, not of the list.
    const Rect place{cell.x * static_cast<float>(i % across),
                     cell.y * static_cast<float>(i / across), cell.x, cell.y};
    if (const Event happened = DrawRow(gui, skin, place, row, Format(i, row))) event = happened;
  }
  return event;
}

}  // namespace hud
