#include "engine/gui/gui_internals.h"

#include <algorithm>

namespace engine {

GuiFinger* GuiInternals::FingerOf(const GuiEvent& of) {
  for (GuiFinger& finger : fingers)
    if (finger.finger == of.finger && finger.button == of.button) return &finger;
  return nullptr;
}

const GuiFinger* GuiInternals::HolderOf(std::uint64_t key) const {
  for (const GuiFinger& finger : fingers)
    if (finger.owner == key) return &finger;
  return nullptr;
}

GuiEvent* GuiInternals::WaitingMove(const GuiEvent& later) {
  const auto moves = [](GuiEventKind kind) {
    return kind == GuiEventKind::Move || kind == GuiEventKind::Drag;
  };
  if (!moves(later.kind)) return nullptr;
  for (auto earlier = waiting.rbegin(); earlier != waiting.rend() && moves(earlier->kind);
       ++earlier)
    if (earlier->kind == later.kind && earlier->finger == later.finger &&
        earlier->button == later.button)
      return &*earlier;
  return nullptr;
}

void GuiInternals::TakeFocus(std::uint64_t key) {
  if (focus == key) return;
  focus = key;
  focusPart = part->component.Id();
  focusUnseen = 0;
  editor = {};
  editorFresh = true;
}

void GuiInternals::Record(const Rect& at, std::uint64_t key, GuiRecord::Kind kind, int claimLayer) {
  const GuiMatrix& m = state.matrix;
  part->frontDepth = std::min(part->frontDepth, state.depth);
  next.Add({.place = {m.x * at.width, m.y * at.height, m.Apply({at.x, at.y})},
            .key = key,
            .part = part->component.Id(),
            .clip = state.clip,
            .depth = state.depth,
            .kind = kind,
            .claimLayer = static_cast<std::uint8_t>(claimLayer)});
}

bool GuiInternals::Hears(std::uint64_t key, const Rect& at, GuiRecord::Kind kind) {
  switch (event.kind) {
    case GuiEventKind::Repaint:
      if (key == focus) focusUnseen = 0;
      if (state.enabled)
        Record(at, key, kind);
      else
        Record(at, 0, GuiRecord::Kind::Closed);
      return false;
    case GuiEventKind::Press: {
      if (hearer != key || !state.enabled || !Holds(at)) return false;
      GuiFinger* finger = FingerOf(event);
      if (finger) finger->owner = key;
      return finger != nullptr;
    }
    case GuiEventKind::Drag:
    case GuiEventKind::Release: {
      const GuiFinger* finger = FingerOf(event);
      return finger && finger->owner == key && state.enabled;
    }
    case GuiEventKind::Wheel:
      return hearer == key && kind != GuiRecord::Kind::Tap && state.enabled && Holds(at);
    default:
      return false;
  }
}

bool GuiInternals::Holds(const Rect& at) const {
  return at.Contains(state.matrix.Undo(event.point)) && next.clips.Holds(state.clip, event.point);
}

void GuiInternals::Paint(const Handle<Texture>& texture, const Material* material) {
  part->frontDepth = std::min(part->frontDepth, state.depth);
  drawing.Use(state.depth, texture, material);
}

void GuiInternals::PaintLetters(std::int32_t page) {
  part->frontDepth = std::min(part->frontDepth, state.depth);
  drawing.UsePage(state.depth, page);
}

void GuiInternals::PaintBoxes() {
  part->frontDepth = std::min(part->frontDepth, state.depth);
  drawing.UseAny(state.depth);
}

}  // namespace engine
