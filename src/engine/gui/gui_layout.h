#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/gui/gui_style.h"

namespace engine {

class TextEngine;

// Automatic layout of one call. The layout event lists what wants a place; `Arrange` works the
// places out; the event that follows reads them back in the same order. Asking for something else
// throws.
class GuiLayout {
 public:
  enum class Kind : std::uint8_t { Area, Row, Column, Scroll, Item, Text, Gap, FlexibleGap };
  static constexpr float BarWidth = 8;  // kept free beside what scrolls

  void BeginListing();
  void Arrange(TextEngine& texts);
  void BeginReading();
  // Neither listing nor reading: every place is empty, and `Missed` tells that one was wanted.
  void BeginWithout();
  // After the call; throws when places are left over.
  void End();

  bool Missed() const { return missed_; }
  bool Empty() const { return nodes_.empty(); }

  // Sizes of 0 are worked out.
  Rect Open(Kind kind, Vec2 size, const Rect& area = {});
  void Close();
  Rect Take(Kind kind, Vec2 size);
  // `factor`: how many pixels a unit measures.
  Rect TakeText(std::string_view text, const GuiStyle& style, Vec2 size, float factor);
  Vec2 ContentsOfOpen() const;  // of the scroll view opened last, while reading

 private:
  enum class Mode : std::uint8_t { Without, List, Read };
  struct Node {
    GuiLayout::Kind Kind;
    Vec2 Wanted{0};    // 0: open
    Vec2 Contents{0};  // what is inside a group needs
    Vec2 Least{0};
    Vec2 Start{0}, Size{0};
    Edges Margin;
    std::int32_t Parent = -1, FirstChild = -1, LastChild = -1, NextSibling = -1;
    std::int32_t End = 0;    // first node behind all that is inside
    glm::ivec2 Flexible{0};  // children that take a share of what is left
    // A text that wraps, measured again once its width is known.
    std::uint32_t TextBegin = 0, TextLength = 0;
    TextStyle Text;
    float Factor = 1, PaddingAcross = 0, PaddingDown = 0;
  };
  static bool IsGroup(Kind kind) { return kind <= Kind::Scroll; }
  static int MainAxis(const Node& group) { return group.Kind == Kind::Row ? 0 : 1; }
  static float Margin(const Node& node, int axis) {
    return axis == 0 ? node.Margin.Left + node.Margin.Right : node.Margin.Top + node.Margin.Bottom;
  }
  static bool IsFlexible(const Node& node, int axis);
  Node& List(Kind kind, Vec2 size);
  const Node& Read(Kind kind);
  void Gather(int axis, TextEngine& texts);
  void Share(int axis);
  static Rect PlaceOf(const Node& node) {
    return {node.Start.x, node.Start.y, node.Size.x, node.Size.y};
  }

  std::vector<Node> nodes_;
  std::string texts_;
  Mode mode_ = Mode::Without;
  std::int32_t open_ = -1;
  std::int32_t next_ = 0;
  bool missed_ = false;
  bool mismatch_ = false;
};

}  // namespace engine
