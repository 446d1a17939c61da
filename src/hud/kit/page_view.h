#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

struct PageBlock {
  enum class Kind : std::uint8_t { Heading, Paragraph, Item, Quote, Picture };

  Kind Is = Kind::Paragraph;
  std::string Text;                     // a picture's path without ".ddj"
  std::vector<engine::TextSpan> Spans;  // bold words, and links to tap
  engine::Handle<engine::Texture> Art;  // a picture that is no file of the game
  engine::Vec2 Size{0};                 // of a picture, in units; it shrinks to the page's width
};

// What somebody has written for all others: both may be empty.
std::vector<PageBlock> NoticeBlocks(const std::string& title, const std::string& text);

// Headings, paragraphs, lists and pictures below each other, for news, guides and letters. Whoever
// shows it owns it; main thread only.
class PageView {
 public:
  void Show(std::vector<PageBlock> blocks);
  const std::vector<PageBlock>& Blocks() const { return blocks_; }

  // The link that was tapped; 0: none.
  std::int64_t Draw(engine::Gui& gui, const SkinPainter& skin, engine::GuiId id, engine::Rect at);

 private:
  void Place(const engine::Gui& gui, float width);

  std::vector<PageBlock> blocks_;
  std::vector<engine::Rect> places_;
  engine::Vec2 scrolled_{0};
  float width_ = 0, factor_ = 0, height_ = 0;
};

}  // namespace hud
