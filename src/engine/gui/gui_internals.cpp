/*
 * Decides which control an event belongs to and passes drawing on to the draw list. A repaint
 * records the place of each control that asks Hears; a press or wheel is then matched against
 * Hearer, and a press makes the control the owner of its finger. Drags and releases follow that
 * owner. Record and the Paint methods also keep the front depth of the running part, so Part must
 * be set before they are called.
 */
#include "engine/gui/gui_internals.h"

#include <algorithm>

namespace engine {

GuiFinger* GuiInternals::FingerOf(const GuiEvent& of) {
  for (GuiFinger& finger : Fingers)
    if (finger.Finger == of.Finger && finger.Button == of.Button) return &finger;
  return nullptr;
}

// Keys made by KeyOf are never 0, so they cannot match a finger without an owner.
const GuiFinger* GuiInternals::HolderOf(std::uint64_t key) const {
  for (const GuiFinger& finger : Fingers)
    if (finger.Owner == key) return &finger;
  return nullptr;
}

GuiEvent* GuiInternals::WaitingMove(const GuiEvent& later) {
  const auto moves = [](GuiEventKind kind) {
    return kind == GuiEventKind::Move || kind == GuiEventKind::Drag;
  };
  if (!moves(later.Kind)) return nullptr;
  // Looks back from the newest event and stops at the first that is no move or drag, so nothing is
  // merged across a press or a key. Moves of other fingers in between do no harm. The result
  // points into Waiting and holds until that changes.
  for (auto earlier = Waiting.rbegin(); earlier != Waiting.rend() && moves(earlier->Kind);
       ++earlier)
    if (earlier->Kind == later.Kind && earlier->Finger == later.Finger &&
        earlier->Button == later.Button)
      return &*earlier;
  return nullptr;
}

void GuiInternals::TakeFocus(std::uint64_t key) {
  // Taking the focus again must not reset the editor in the middle of typing.
  if (Focus == key) return;
  Focus = key;
  FocusPart = Part->Component.Id();
  FocusWhole = Whole;
  FocusUnseen = 0;
  Editor = {};
  EditorFresh = true;
}

void GuiInternals::Record(const Rect& at, std::uint64_t key, GuiRecordKind kind, int claimLayer) {
  const GuiMatrix& m = State.Matrix;
  // A smaller depth is nearer to the front.
  Part->FrontDepth = std::min(Part->FrontDepth, State.Depth);
  Next.Add({.Place = {m.x * at.width, m.y * at.height, m.Apply({at.x, at.y})},
            .Key = key,
            .Part = Part->Component.Id(),
            .Clip = State.Clip,
            .Depth = State.Depth,
            .Kind = kind,
            .ClaimLayer = static_cast<std::uint8_t>(claimLayer)});
}

// Called by a control in every kind of event, with the same key each time.
bool GuiInternals::Hears(std::uint64_t key, const Rect& at, GuiRecordKind kind) {
  switch (Event.Kind) {
    case GuiEventKind::Repaint:
      if (key == Focus) FocusUnseen = 0;
      if (State.Enabled)
        Record(at, key, kind);
      else
        Record(at, 0, GuiRecordKind::Closed);
      return false;
    case GuiEventKind::Press: {
      if (Hearer != key || !State.Enabled || !Holds(at)) return false;
      GuiFinger* finger = FingerOf(Event);
      // From here on the drags and the release of this finger go to the control.
      if (finger) finger->Owner = key;
      return finger != nullptr;
    }
    case GuiEventKind::Drag:
    case GuiEventKind::Release: {
      const GuiFinger* finger = FingerOf(Event);
      // The point is not tested, so a drag goes on when the finger leaves the control.
      return finger && finger->Owner == key && State.Enabled;
    }
    case GuiEventKind::Wheel:
      return Hearer == key && kind != GuiRecordKind::Tap && State.Enabled && Holds(at);
    default:
      return false;
  }
}

bool GuiInternals::Holds(const Rect& at) const {
  // The rectangle is in the control's own coordinates, so the point is taken back through the
  // matrix; the clip takes it as it came.
  return at.Contains(State.Matrix.Undo(Event.Point)) && Next.Clips.Holds(State.Clip, Event.Point);
}

void GuiInternals::Paint(const Handle<Texture>& texture, const Material* material) {
  Part->FrontDepth = std::min(Part->FrontDepth, State.Depth);
  Drawing.Use(State.Depth, texture, material);
}

void GuiInternals::PaintLetters(std::int32_t page) {
  Part->FrontDepth = std::min(Part->FrontDepth, State.Depth);
  Drawing.UsePage(State.Depth, page);
}

void GuiInternals::PaintBoxes() {
  Part->FrontDepth = std::min(Part->FrontDepth, State.Depth);
  Drawing.UseAny(State.Depth);
}

}  // namespace engine
