#include "engine/gui/gui_calls.h"

#include <algorithm>
#include <limits>

#include "engine/gui/gui.h"

namespace engine {
namespace {

Gui* running = nullptr;

// `Gui::Current` names this one for as long as it lives.
struct Running {
  explicit Running(Gui& gui) : before(running) { running = &gui; }
  ~Running() { running = before; }
  Gui* before;
};

constexpr int kRepaintsWithoutFocus = 2;  // after which a focused control counts as gone

}  // namespace

Gui* Gui::Current() {
  return running;
}

void GuiCalls::TakeParts(std::span<Component* const> components) {
  std::swap(in_.parts, in_.oldParts);
  in_.parts.clear();
  for (std::size_t i = 0; i < components.size(); ++i) {
    const std::uint64_t id = components[i]->Id();
    const auto isIt = [&](const GuiPart& part) { return part.component.Id() == id; };
    if (i < in_.oldParts.size() && isIt(in_.oldParts[i])) {
      in_.parts.push_back(in_.oldParts[i]);
      continue;
    }
    const auto known = std::ranges::find_if(in_.oldParts, isIt);
    if (known != in_.oldParts.end())
      in_.parts.push_back(*known);
    else
      in_.parts.push_back({.component = components[i]});
  }
  SortParts();
}

void GuiCalls::SortParts() {
  in_.order.resize(in_.parts.size());
  for (std::uint32_t i = 0; i < in_.order.size(); ++i) in_.order[i] = i;
  std::ranges::sort(in_.order, [&](std::uint32_t a, std::uint32_t b) {
    const auto depthA = in_.parts[a].frontDepth, depthB = in_.parts[b].frontDepth;
    return depthA != depthB ? depthA < depthB : a > b;
  });
}

GuiPart* GuiCalls::PartOf(std::uint64_t component) {
  for (GuiPart& part : in_.parts)
    if (part.component.Id() == component) return &part;
  return nullptr;
}

void GuiCalls::Send(const GuiEvent& event) {
  const auto keyOf = [](const GuiRecord* record) { return record ? record->key : 0; };
  const auto partOf = [](const GuiRecord* record) { return record ? record->part : 0; };
  const auto isIts = [&](const GuiFinger& finger) {
    return finger.finger == event.finger && finger.button == event.button;
  };
  switch (event.kind) {
    case GuiEventKind::Press: {
      const GuiRecord* top = in_.last.TopmostAt(event.point);
      std::erase_if(in_.fingers, isIts);
      in_.fingers.push_back({.finger = event.finger,
                             .button = event.button,
                             .part = partOf(top),
                             .scroller = keyOf(in_.last.TopmostAt(event.point, true)),
                             .since = in_.now,
                             .pressedAt = event.point,
                             .point = event.point});
      in_.hearer = keyOf(top);
      if (!in_.hearer) in_.focus = 0;  // a press beside everything puts the keyboard away
      return SendFrontToBack(event, partOf(top));
    }
    case GuiEventKind::Drag:
    case GuiEventKind::Release: {
      GuiFinger* finger = in_.FingerOf(event);
      if (!finger) return;  // the world had its press, or its control let it go with the focus
      finger->point = event.point;
      SendFrontToBack(event, finger->part);
      if (event.kind == GuiEventKind::Release) std::erase_if(in_.fingers, isIts);
      return;
    }
    case GuiEventKind::Move: {
      if (in_.pointer != event.point) in_.pointerRests = in_.now;
      in_.pointer = event.point;
      const GuiRecord* top = in_.last.TopmostAt(event.point);
      in_.hovered = keyOf(top);
      return SendFrontToBack(event, partOf(top));
    }
    case GuiEventKind::Wheel: {
      const GuiRecord* top = in_.last.TopmostAt(event.point, true);
      in_.hearer = keyOf(top);
      return SendFrontToBack(event, partOf(top));
    }
    case GuiEventKind::KeyDown:
    case GuiEventKind::KeyUp:
      return SendKey(event);
    default:
      return;
  }
}

void GuiCalls::SendKey(const GuiEvent& event) {
  if (GuiPart* part = in_.focus ? PartOf(in_.focusPart) : nullptr) {
    GuiEvent closed = event;
    closed.kind = GuiEventKind::Used;
    in_.offered = &event;
    in_.keyTaken = false;
    Call(*part, closed);
    in_.offered = nullptr;
    if (in_.keyTaken) return;
  }
  SendFrontToBack(event, 0);
}

void GuiCalls::SendFrontToBack(const GuiEvent& event, std::uint64_t firstPart) {
  in_.event = event;
  if (GuiPart* first = firstPart ? PartOf(firstPart) : nullptr) Call(*first, event);
  for (std::uint32_t i : in_.order) {
    if (in_.event.kind == GuiEventKind::Used) return;
    if (GuiPart& part = in_.parts[i]; part.component.Id() != firstPart) Call(part, event);
  }
}

void GuiCalls::Call(GuiPart& part, const GuiEvent& event) {
  if (part.usesLayout && !part.layoutOff) {
    GuiEvent layout = event;
    layout.kind = GuiEventKind::Layout;
    in_.layout.BeginListing();
    if (!Run(part, layout)) {
      in_.event = event;
      return;
    }
    in_.layout.Arrange(in_.texts);
    in_.layout.BeginReading();
  } else {
    in_.layout.BeginWithout();
  }
  Run(part, event);
}

bool GuiCalls::Run(GuiPart& part, const GuiEvent& event) {
  Component* component = part.component.Get();
  if (!component || !component->Enabled()) return true;
  in_.event = event;
  in_.state = {};
  in_.openScrolls.clear();
  in_.part = &part;
  if (!in_.repainting) in_.next.clips.Reset(in_.screen);
  ++in_.passes;
  Gui gui(in_);
  const Running named(gui);
  try {
    component->OnGui(gui);
    in_.layout.End();
    return true;
  } catch (...) {
    if (failed_) failed_(*component);
    return false;
  }
}

void GuiCalls::Repaint() {
  in_.repainting = true;
  in_.next.Reset(in_.screen);
  in_.drawing.Reset(in_.screen);
  in_.sheet.BeginRepaint();
  ++in_.focusUnseen;
  for (GuiPart& part : in_.parts) RepaintPart(part);
  in_.repainting = false;
  std::swap(in_.last, in_.next);
  const GuiRecord* top = in_.last.TopmostAt(in_.pointer);
  in_.hovered = top ? top->key : 0;
  if (in_.focusUnseen > kRepaintsWithoutFocus) in_.focus = 0;
}

void GuiCalls::RepaintPart(GuiPart& part) {
  GuiEvent repaint;
  repaint.point = in_.pointer;
  const auto drawn = in_.drawing.Here();
  const auto recorded = in_.next.Count();
  part.frontDepth = std::numeric_limits<std::int32_t>::max();
  Call(part, repaint);
  // It has just begun to use the layout: what stands in no place yet is drawn again.
  if (in_.layout.Missed() && !part.usesLayout && !part.layoutOff) {
    part.usesLayout = true;
    in_.drawing.BackTo(drawn);
    in_.next.BackTo(recorded);
    Call(part, repaint);
  }
}

}  // namespace engine
