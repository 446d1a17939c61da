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

void GuiLayout::BeginReading() {
  mode_ = Mode::Read;
  open_ = -1;
  next_ = 0;
  mismatch_ = missed_ = false;
}

void GuiLayout::BeginWithout() {
  nodes_.clear();
  mode_ = Mode::Without;
  open_ = -1;
  mismatch_ = missed_ = false;
}

void GuiLayout::End() {
  if (mode_ == Mode::Read && (mismatch_ || next_ != static_cast<std::int32_t>(nodes_.size())))
    Mismatch();
}

bool GuiLayout::IsFlexible(const Node& node, int axis) {
  if (node.wanted[axis] > 0) return false;
  switch (node.kind) {
    case Kind::Item:
    case Kind::Scroll:
    case Kind::FlexibleGap:
      return true;
    case Kind::Row:
    case Kind::Column:
      return node.flexible[axis] > 0;
    default:
      return false;
  }
}

GuiLayout::Node& GuiLayout::List(Kind kind, Vec2 size) {
  const auto index = static_cast<std::int32_t>(nodes_.size());
  Node& node = nodes_.emplace_back(Node{.kind = kind, .wanted = size, .parent = open_});
  node.end = index + 1;
  if (open_ >= 0) {
    Node& parent = nodes_[open_];
    if (parent.lastChild >= 0)
      nodes_[parent.lastChild].nextSibling = index;
    else
      parent.firstChild = index;
    parent.lastChild = index;
  }
  return node;
}

const GuiLayout::Node& GuiLayout::Read(Kind kind) {
  if (mismatch_ || next_ >= static_cast<std::int32_t>(nodes_.size()) || nodes_[next_].kind != kind)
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
        node.wanted = node.size = {area.width, area.height};
        node.start = {area.x, area.y};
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
    node.end = static_cast<std::int32_t>(nodes_.size());
  else if (next_ != node.end)
    mismatch_ = true;
  open_ = node.parent;
}

Rect GuiLayout::Take(Kind kind, Vec2 size) {
  if (mode_ == Mode::Read) return PlaceOf(Read(kind));
  if (mode_ == Mode::Without) {
    missed_ = true;
    return {};
  }
  if (kind == Kind::Gap && open_ >= 0) size[1 - MainAxis(nodes_[open_])] = 0;
  List(kind, size);
  return {};
}

Rect GuiLayout::TakeText(std::string_view text, const GuiStyle& style, Vec2 size, float factor) {
  if (mode_ != Mode::List) return Take(Kind::Text, size);
  Node& node = List(Kind::Text, size);
  node.margin = style.margin;
  node.text = style.text;
  node.text.sizeFactor *= factor;
  node.factor = factor;
  node.paddingAcross = style.padding.left + style.padding.right;
  node.paddingDown = style.padding.top + style.padding.bottom;
  node.textBegin = static_cast<std::uint32_t>(texts_.size());
  node.textLength = static_cast<std::uint32_t>(text.size());
  texts_ += text;
  return {};
}

Vec2 GuiLayout::ContentsOfOpen() const {
  return mode_ == Mode::Read && open_ >= 0 ? nodes_[open_].contents : Vec2(0);
}

void GuiLayout::Arrange(TextEngine& texts) {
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
    if (node.kind == Kind::Text && node.wanted[axis] == 0) {
      const std::string_view text(texts_.data() + node.textBegin, node.textLength);
      const float width = axis == 0 ? 0 : std::max(1.0f, node.size.x - node.paddingAcross);
      const Vec2 size = texts.Measure(text, node.text, width * node.factor) / node.factor;
      node.least[axis] = size[axis] + (axis == 0 ? node.paddingAcross : node.paddingDown);
    } else {
      // A scroll view is as large as it is told, whatever lies in it.
      const bool open = node.wanted[axis] == 0 && IsGroup(node.kind) && node.kind != Kind::Scroll;
      node.least[axis] = open ? node.contents[axis] : node.wanted[axis];
    }
    if (node.parent < 0) continue;
    Node& parent = nodes_[node.parent];
    const float size = node.least[axis] + Margin(node, axis);
    if (axis == MainAxis(parent))
      parent.contents[axis] += size;
    else
      parent.contents[axis] = std::max(parent.contents[axis], size);
    parent.flexible[axis] += IsFlexible(node, axis);
  }
}

void GuiLayout::Share(int axis) {
  for (Node& group : nodes_) {
    if (!IsGroup(group.kind)) continue;
    float start = group.start[axis], size = group.size[axis];
    if (group.kind == Kind::Scroll) {
      start = 0;
      size = axis == 0 ? size - kBarWidth : group.contents.y;
    }
    const bool along = axis == MainAxis(group);
    const float left = std::max(0.0f, size - group.contents[axis]);
    const float share = along && group.flexible[axis] ? left / group.flexible[axis] : 0;
    for (std::int32_t i = group.firstChild; i >= 0; i = nodes_[i].nextSibling) {
      Node& child = nodes_[i];
      const float before = axis == 0 ? child.margin.left : child.margin.top;
      child.start[axis] = start + before;
      if (along) {
        child.size[axis] = child.least[axis] + (IsFlexible(child, axis) ? share : 0);
        start += child.size[axis] + Margin(child, axis);
      } else {
        child.size[axis] = child.wanted[axis] > 0 ? child.wanted[axis] : size - Margin(child, axis);
      }
    }
  }
}

}  // namespace engine
