/*
 * Lays blocks of text and pictures out below each other and draws them in a scrolled area. Showing
 * new blocks only marks the layout as stale; the next draw measures them for its width and keeps
 * the places until the width or the scale changes. Places and blocks share their indices, so both
 * must change together.
 */
#include "hud/kit/page_view.h"

#include <algorithm>

#include "hud/kit/texts.h"

namespace hud {
namespace {

using engine::Color;
using engine::Rect;
using Kind = PageBlock::Kind;

constexpr float BarRoom = 14, Indent = 20, Between = 10;

// Measuring, link taps and drawing all use this style; if they differed, the lines would wrap
// elsewhere than measured.
engine::GuiStyle LookOf(const PageBlock& block) {
  const bool heading = block.Is == Kind::Heading;
  return StyleOf({.Size = heading ? text_size::Title : text_size::List,
                  .Ink = heading                   ? ink::Rare
                         : block.Is == Kind::Quote ? ink::Second
                                                   : ink::Linen,
                  .At = engine::Align::UpperLeft,
                  .Bold = heading,
                  .Wrap = true});
}

float IndentOf(const PageBlock& block) {
  return block.Is == Kind::Item || block.Is == Kind::Quote ? Indent : 0;
}

}  // namespace

std::vector<PageBlock> NoticeBlocks(const std::string& title, const std::string& text) {
  std::vector<PageBlock> blocks;
  if (!title.empty())
    blocks.push_back({.Text = title,
                      .Spans = {{.End = static_cast<std::uint32_t>(title.size()),
                                 .Color = ink::Saffron,
                                 .OwnColor = true,
                                 .Bold = true}}});
  // An empty part adds no block, so two empty strings give an empty page.
  if (!text.empty()) blocks.push_back({.Text = text});
  return blocks;
}

void PageView::Show(std::vector<PageBlock> blocks) {
  blocks_ = std::move(blocks);
  scrolled_ = {0, 0};
  // No longer the width of the last layout, so the next draw measures again; until then `places_`
  // still belongs to the old blocks.
  width_ = 0;
}

void PageView::Place(const engine::Gui& gui, float width) {
  if (width == width_ && gui.Matrix().Factor() == factor_) return;
  width_ = width;
  factor_ = gui.Matrix().Factor();
  places_.clear();
  float top = 0;
  for (const PageBlock& block : blocks_) {
    Rect place{IndentOf(block), top, width - IndentOf(block), 0};
    // A heading after a paragraph gets 10 + 10 units above it, one at the top of the page none.
    if (block.Is == Kind::Heading && top > 0) place.y += Between;
    if (block.Is == Kind::Picture) {
      // Shrinks but never enlarges: a picture 800 wide gets 0.5 on a page of 400. The `max` avoids
      // a division by zero.
      const float scale = std::min(1.0f, place.width / std::max(block.Size.x, 1.0f));
      place.width = block.Size.x * scale;
      place.height = block.Size.y * scale;
    } else {
      place.height = gui.MeasureText(block.Text, LookOf(block), place.width, block.Spans).y;
    }
    places_.push_back(place);
    top = place.Bottom() + (block.Is == Kind::Item ? Between / 2 : Between);
  }
  height_ = top;
}

std::int64_t PageView::Draw(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, Rect at) {
  const auto names = gui.Names(id);
  // The layout must come first, as the scroll area needs its height. The width leaves room for the
  // scroll bar.
  Place(gui, at.width - BarRoom);
  std::int64_t tapped = 0;
  const auto inside = gui.Scroll("page", at, scrolled_, {at.width, height_});
  for (std::size_t i = 0; i < blocks_.size(); ++i) {
    const PageBlock& block = blocks_[i];
    const Rect& place = places_[i];
    // Places count from the top of the page: scrolled by 300 in a view 200 high, only blocks that
    // touch 300 to 500 are handled.
    if (place.Bottom() < scrolled_.y || place.y > scrolled_.y + at.height) continue;
    if (block.Is == Kind::Picture) {
      // Pictures have no links, so other events have nothing to do here, while text goes on to the
      // test for taps.
      if (!gui.Repainting()) continue;
      const auto picture = block.Art ? block.Art : skin.Picture(block.Text);
      if (picture)
        gui.Draw(picture, place, {.KeepAspect = true});
      else
        gui.Box(place, {.Fill = Color::Rgb(0x241D17), .Radius = 4});
      continue;
    }
    if (block.Is == Kind::Item)
      gui.Box({place.x - 13, place.y + text_size::List * 0.45f, 5, 5},
              {.Fill = ink::Saffron, .Radius = 2.5f});
    if (block.Is == Kind::Quote) gui.Fill({place.x - 12, place.y, 2, place.height}, ink::Edge);
    const engine::GuiStyle style = LookOf(block);
    if (std::ranges::any_of(block.Spans, [](const auto& span) { return span.Link != 0; }))
      if (const std::int64_t link =
              gui.TappedLink({"block", i}, place, block.Text, style, block.Spans))
        tapped = link;
    gui.Text(place, block.Text, style, block.Spans);
  }
  return tapped;
}

}  // namespace hud
