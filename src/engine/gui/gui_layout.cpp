/*
 * Works out automatic layout in two passes over the same calls. While listing, Open, Take and
 * TakeText append nodes to a flat list, each group followed by its contents, and return empty
 * places. Arrange then gathers the needed sizes from the back and shares out the room from the
 * front. While reading, the same calls step through the list and return the finished places, and a
 * different sequence of kinds ends in an exception. The order is BeginListing, the calls, Arrange,
 * BeginReading, the calls again, End.
 */
#include "engine/gui/gui_layout.h"

#include <algorithm>
#include <stdexcept>

#include "engine/text/text_engine.h"

namespace engine {
namespace {

[[noreturn]] void Mismatch() {
  throw std::logic_error("The controls differ between layout and event");
}

}  // namespace

void GuiLayout::BeginListing() {
  nodes_.clear();
  texts_.clear();
  mode_ = Mode::List;
  open_ = -1;
  mismatch_ = missed_ = false;
}

// The nodes stay, as they hold the places that are now read.
void GuiLayout::BeginReading() {
  mode_ = Mode::Read;
  open_ = -1;
  next_ = 0;
  mismatch_ = missed_ = false;
}

void GuiLayout::BeginWithout() {
  // Open never sets an open group in this mode, so Close has nothing to do.
  nodes_.clear();
  mode_ = Mode::Without;
  open_ = -1;
  mismatch_ = missed_ = false;
}

void GuiLayout::End() {
  // Places left over mean that fewer controls came than were listed.
  if (mode_ == Mode::Read && (mismatch_ || next_ != static_cast<std::int32_t>(nodes_.size())))
    Mismatch();
}

// Whether the node takes a share of the room left along this axis. A fixed size rules it out; a
// row or column does so when something inside it does, which Gather must have counted before.
bool GuiLayout::IsFlexible(const Node& node, int axis) {
  if (node.Wanted[axis] > 0) return false;
  switch (node.Kind) {
    case Kind::Item:
    case Kind::Scroll:
    case Kind::FlexibleGap:
      return true;
    case Kind::Row:
    case Kind::Column:
      return node.Flexible[axis] > 0;
    default:
      return false;
  }
}

GuiLayout::Node& GuiLayout::List(Kind kind, Vec2 size) {
  const auto index = static_cast<std::int32_t>(nodes_.size());
  // The reference that is returned holds only until the next node is listed, since the list may
  // move.
  Node& node = nodes_.emplace_back(Node{.Kind = kind, .Wanted = size, .Parent = open_});
  node.End = index + 1;
  if (open_ >= 0) {
    Node& parent = nodes_[open_];
    if (parent.LastChild >= 0)
      nodes_[parent.LastChild].NextSibling = index;
    else
      parent.FirstChild = index;
    parent.LastChild = index;
  }
  return node;
}

const GuiLayout::Node& GuiLayout::Read(Kind kind) {
  // Only the kind is compared. A size that differs from the listed one is ignored, and the place
  // worked out before counts.
  if (mismatch_ || next_ >= static_cast<std::int32_t>(nodes_.size()) || nodes_[next_].Kind != kind)
    Mismatch();
  return nodes_[next_++];
}

Rect GuiLayout::Open(Kind kind, Vec2 size, const Rect& area) {
  switch (mode_) {
    case Mode::Without:
      missed_ = true;
      return {};
    case Mode::List: {
      Node& node = List(kind, size);
      if (kind == Kind::Area) {
        // An area brings its own place, from which Share works out what is inside.
        node.Wanted = node.Size = {area.width, area.height};
        node.Start = {area.x, area.y};
      }
      open_ = static_cast<std::int32_t>(nodes_.size()) - 1;
      return {};
    }
    case Mode::Read:
      break;
  }
  const Node& node = Read(kind);
  open_ = next_ - 1;
  return PlaceOf(node);
}

void GuiLayout::Close() {
  if (open_ < 0) return;
  Node& node = nodes_[open_];
  if (mode_ == Mode::List)
    node.End = static_cast<std::int32_t>(nodes_.size());
  else if (next_ != node.End)
    mismatch_ = true;
  open_ = node.Parent;
}

Rect GuiLayout::Take(Kind kind, Vec2 size) {
  if (mode_ == Mode::Read) return PlaceOf(Read(kind));
  if (mode_ == Mode::Without) {
    missed_ = true;
    return {};
  }
  // A gap counts only along its group: in a row it keeps its width and loses its height.
  if (kind == Kind::Gap && open_ >= 0) size[1 - MainAxis(nodes_[open_])] = 0;
  List(kind, size);
  return {};
}

Rect GuiLayout::TakeText(std::string_view text, const GuiStyle& style, Vec2 size, float factor) {
  if (mode_ != Mode::List) return Take(Kind::Text, size);
  Node& node = List(Kind::Text, size);
  node.Margin = style.Margin;
  node.Text = style.Text;
  // The text is measured in pixels, and Gather divides the result by the factor again.
  node.Text.SizeFactor *= factor;
  node.Factor = factor;
  node.PaddingAcross = style.Padding.Left + style.Padding.Right;
  node.PaddingDown = style.Padding.Top + style.Padding.Bottom;
  // The text is copied, because it is measured only in Arrange. An offset stays right when the
  // string grows and moves.
  node.TextBegin = static_cast<std::uint32_t>(texts_.size());
  node.TextLength = static_cast<std::uint32_t>(text.size());
  texts_ += text;
  return {};
}

Vec2 GuiLayout::ContentsOfOpen() const {
  return mode_ == Mode::Read && open_ >= 0 ? nodes_[open_].Contents : Vec2(0);
}

void GuiLayout::Arrange(TextEngine& texts) {
  // Widths have to be finished first, since the height of a text that wraps depends on its width.
  // Sums are added to the nodes and not cleared, so this runs once per listing.
  for (int axis = 0; axis < 2; ++axis) {
    Gather(axis, texts);
    Share(axis);
  }
}

// What is inside a group stands behind it in the list: from the back, every group comes after all
// that counts for its size.
void GuiLayout::Gather(int axis, TextEngine& texts) {
  for (std::size_t i = nodes_.size(); i-- > 0;) {
    Node& node = nodes_[i];
    if (node.Kind == Kind::Text && node.Wanted[axis] == 0) {
      const std::string_view text(texts_.data() + node.TextBegin, node.TextLength);
      // At least 1, because 0 is what the first axis passes and a narrow group could even leave
      // less. A text 120 wide with padding 20 and factor 2 is measured at 200 pixels; a height of
      // 60 pixels then counts as 30, plus padding.
      const float width = axis == 0 ? 0 : std::max(1.0f, node.Size.x - node.PaddingAcross);
      const Vec2 size = texts.Measure(text, node.Text, width * node.Factor) / node.Factor;
      node.Least[axis] = size[axis] + (axis == 0 ? node.PaddingAcross : node.PaddingDown);
    } else {
      // A scroll view is as large as it is told, whatever lies in it.
      const bool open = node.Wanted[axis] == 0 && IsGroup(node.Kind) && node.Kind != Kind::Scroll;
      node.Least[axis] = open ? node.Contents[axis] : node.Wanted[axis];
    }
    if (node.Parent < 0) continue;
    Node& parent = nodes_[node.Parent];
    // Least leaves the margin out, so it is added for the parent here. Along the main axis
    // children add up; across it the largest counts.
    const float size = node.Least[axis] + Margin(node, axis);
    if (axis == MainAxis(parent))
      parent.Contents[axis] += size;
    else
      parent.Contents[axis] = std::max(parent.Contents[axis], size);
    parent.Flexible[axis] += IsFlexible(node, axis);
  }
}

void GuiLayout::Share(int axis) {
  // Groups stand before their contents, so the size of a group is settled before it is shared out.
  for (Node& group : nodes_) {
    if (!IsGroup(group.Kind)) continue;
    float start = group.Start[axis], size = group.Size[axis];
    if (group.Kind == Kind::Scroll) {
      // What scrolls has coordinates of its own, starting at 0. Its width leaves room for the bar
      // (300 becomes 292), and its height is all that the contents need, so nothing is left to
      // share downwards.
      start = 0;
      size = axis == 0 ? size - BarWidth : group.Contents.y;
    }
    const bool along = axis == MainAxis(group);
    const float left = std::max(0.0f, size - group.Contents[axis]);
    // A row of 300 whose contents need 180 gives two flexible children 60 more each. If the
    // contents need more than there is, the share is 0 and the children run past the end.
    const float share = along && group.Flexible[axis] ? left / group.Flexible[axis] : 0;
    for (std::int32_t i = group.FirstChild; i >= 0; i = nodes_[i].NextSibling) {
      Node& child = nodes_[i];
      const float before = axis == 0 ? child.Margin.Left : child.Margin.Top;
      child.Start[axis] = start + before;
      if (along) {
        child.Size[axis] = child.Least[axis] + (IsFlexible(child, axis) ? share : 0);
        start += child.Size[axis] + Margin(child, axis);
      } else {
        // Across the group a child without a fixed size fills it, less its margins.
        child.Size[axis] = child.Wanted[axis] > 0 ? child.Wanted[axis] : size - Margin(child, axis);
      }
    }
  }
}

}  // namespace engine
