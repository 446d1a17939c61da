/*
 * Carries events and repaints to the `OnGui` of the components. `Send` looks up in the records of
 * the last repaint who is meant, and `SendFrontToBack` starts there and goes on until someone uses
 * the event. Every call passes through `Call`, which puts a layout pass in front where one is
 * needed, and `Run`, which sets up the shared state in `in_` and catches exceptions. `Repaint`
 * collects new records in `Next` and swaps them with `Last` at the end, so events are judged by
 * what was last on the screen.
 */
#include "engine/gui/gui_calls.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/gui/gui.h"
#include "engine/gui/gui_keys.h"

namespace engine {
namespace {

struct RunningCall {
  Gui* Talks = nullptr;
  GuiInternals* In = nullptr;
};
RunningCall running;

// `Gui::Current` and `GuiKeys` mean this one for as long as it lives.
struct Running {
  // Keeps the call that was running before, so a nested one gives it back when it ends.
  Running(Gui& gui, GuiInternals& in) : Before(running) { running = {&gui, &in}; }
  ~Running() { running = Before; }
  RunningCall Before;
};

constexpr int RepaintsWithoutFocus = 2;  // after which a focused control counts as gone

}  // namespace

Gui* Gui::Current() {
  return running.Talks;
}

// Takes the focus when nobody has it or `PressedLast` is set; otherwise the present owner keeps
// it. Like its neighbours it needs a running `OnGui`, as `running.In` is null outside one.
void GuiKeys::Take(GuiId id) {
  GuiInternals& in = *running.In;
  if (in.Focus == 0 || in.PressedLast) in.TakeFocus(in.KeyOf(id));
}

// The focus is here only if both the component and the `Whole` match, so another `Whole` in the
// same component counts as elsewhere. Without any focus the answer is false.
bool GuiKeys::AreElsewhere() {
  const GuiInternals& in = *running.In;
  const bool here = in.FocusPart == in.Part->Component.Id() && in.FocusWhole == in.Whole;
  return in.Focus != 0 && !here;
}

double GuiKeys::Rest() {
  return running.In->KeyRest;
}

// Carries over what is known of each component, such as its depth and its use of the layout. The
// same index is tried first, which suffices while the list stays the same. When A, B, C becomes A,
// C, then C is found by the search, and B is dropped.
void GuiCalls::TakeParts(std::span<Component* const> components) {
  std::swap(in_.Parts, in_.OldParts);
  in_.Parts.clear();
  for (std::size_t i = 0; i < components.size(); ++i) {
    const std::uint64_t id = components[i]->Id();
    const auto isIt = [&](const GuiPart& part) { return part.Component.Id() == id; };
    if (i < in_.OldParts.size() && isIt(in_.OldParts[i])) {
      in_.Parts.push_back(in_.OldParts[i]);
      continue;
    }
    const auto known = std::ranges::find_if(in_.OldParts, isIt);
    if (known != in_.OldParts.end())
      in_.Parts.push_back(*known);
    else
      in_.Parts.push_back({.Component = components[i]});
  }
  SortParts();
}

// Lower depth comes first; at equal depth the later component does, since it is drawn later and
// lies on top. Depths 0, -1, 0 give the order 1, 2, 0.
void GuiCalls::SortParts() {
  in_.Order.resize(in_.Parts.size());
  for (std::uint32_t i = 0; i < in_.Order.size(); ++i) in_.Order[i] = i;
  std::ranges::sort(in_.Order, [&](std::uint32_t a, std::uint32_t b) {
    const auto depthA = in_.Parts[a].FrontDepth, depthB = in_.Parts[b].FrontDepth;
    return depthA != depthB ? depthA < depthB : a > b;
  });
}

GuiPart* GuiCalls::PartOf(std::uint64_t component) {
  for (GuiPart& part : in_.Parts)
    if (part.Component.Id() == component) return &part;
  return nullptr;
}

void GuiCalls::Send(const GuiEvent& event) {
  const auto keyOf = [](const GuiRecord* record) { return record ? record->Key : 0; };
  const auto partOf = [](const GuiRecord* record) { return record ? record->Part : 0; };
  const auto isIts = [&](const GuiFinger& finger) {
    return finger.Finger == event.Finger && finger.Button == event.Button;
  };
  switch (event.Kind) {
    case GuiEventKind::Press: {
      const GuiRecord* top = in_.Last.TopmostAt(event.Point);
      // A press whose release never came would otherwise leave a second entry for the same finger
      // and button.
      std::erase_if(in_.Fingers, isIts);
      in_.Fingers.push_back({.Finger = event.Finger,
                             .Button = event.Button,
                             .Part = partOf(top),
                             .Scroller = keyOf(in_.Last.TopmostAt(event.Point, true)),
                             .Since = in_.Now,
                             .PressedAt = event.Point,
                             .Point = event.Point});
      in_.Hearer = keyOf(top);
      in_.Pressed = top ? GuiInternals::KeyOf(top->Key, top->Part) : 0;
      in_.PressedLast = true;
      if (!in_.Hearer) in_.Focus = 0;  // a press beside everything puts the keyboard away
      return SendFrontToBack(event, partOf(top));
    }
    case GuiEventKind::Drag:
    case GuiEventKind::Release: {
      GuiFinger* finger = in_.FingerOf(event);
      if (!finger) return;  // the world had its press, or its control let it go with the focus
      finger->Point = event.Point;
      // The part that had the press hears this first, wherever the finger is now. The finger is
      // removed only after the calls, so the control still finds its holder during the release. It
      // is looked up anew for that, because the calls may have changed `Fingers`.
      SendFrontToBack(event, finger->Part);
      if (event.Kind == GuiEventKind::Release) std::erase_if(in_.Fingers, isIts);
      return;
    }
    case GuiEventKind::Move: {
      // Only a real change of place restarts the rest that `Hint` waits for.
      if (in_.Pointer != event.Point) in_.PointerRests = in_.Now;
      in_.Pointer = event.Point;
      const GuiRecord* top = in_.Last.TopmostAt(event.Point);
      in_.Hovered = keyOf(top);
      return SendFrontToBack(event, partOf(top));
    }
    case GuiEventKind::Wheel: {
      const GuiRecord* top = in_.Last.TopmostAt(event.Point, true);
      in_.Hearer = keyOf(top);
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
  // While a key is held the system sends it again and again.
  const auto key = static_cast<std::size_t>(event.Key);
  const bool down = event.Kind == GuiEventKind::KeyDown, repeated = down && in_.HeldKeys[key];
  if (event.Key != Key::None) in_.HeldKeys[key] = down;
  // The time between two fresh presses: keys going down at 10.0 and 10.4 give 0.4. Repeats leave
  // it alone.
  if (down && !repeated) in_.KeyRest = in_.Now - std::exchange(in_.KeyAt, in_.Now);
  // The focused component is asked first. It gets the event marked as used, so that its other
  // controls stay quiet, and the real one waits in `Offered`. If `KeyTaken` stays false, the key
  // goes to everyone from the front, this component included.
  if (GuiPart* part = in_.Focus ? PartOf(in_.FocusPart) : nullptr) {
    GuiEvent closed = event;
    closed.Kind = GuiEventKind::Used;
    in_.Offered = &event;
    in_.KeyTaken = false;
    Call(*part, closed);
    in_.Offered = nullptr;
    if (in_.KeyTaken) return;
  }
  // Nobody wants a deed done fifteen times a second. Numbers are typed without a field, too.
  if (repeated && event.Key != Key::Backspace) return;
  SendFrontToBack(event, 0);
}

void GuiCalls::SendFrontToBack(const GuiEvent& event, std::uint64_t firstPart) {
  // Set before any call, because the loop reads the kind from here even when the first part is
  // gone or disabled and `Run` has left it untouched.
  in_.Event = event;
  if (GuiPart* first = firstPart ? PartOf(firstPart) : nullptr) Call(*first, event);
  for (std::uint32_t i : in_.Order) {
    if (in_.Event.Kind == GuiEventKind::Used) return;
    if (GuiPart& part = in_.Parts[i]; part.Component.Id() != firstPart) Call(part, event);
  }
}

// With the layout in use, `OnGui` runs twice: the first pass lists the places it asks for, and the
// second reads the arranged ones in the same order.
void GuiCalls::Call(GuiPart& part, const GuiEvent& event) {
  if (part.UsesLayout && !part.LayoutOff) {
    GuiEvent layout = event;
    layout.Kind = GuiEventKind::Layout;
    in_.Layout.BeginListing();
    if (!Run(part, layout)) {
      // The failed pass left a layout event here; the components behind must be judged by the real
      // one.
      in_.Event = event;
      return;
    }
    in_.Layout.Arrange(in_.Texts);
    in_.Layout.BeginReading();
  } else {
    in_.Layout.BeginWithout();
  }
  Run(part, event);
}

// A component that is gone or disabled is no failure and answers true. An exception ends this
// component's call only, and the others still get theirs.
bool GuiCalls::Run(GuiPart& part, const GuiEvent& event) {
  Component* component = part.Component.Get();
  if (!component || !component->Enabled()) return true;
  in_.Event = event;
  // A fresh state for every call, so that nothing set by the component before, or left by an
  // exception, leaks into this one.
  in_.State = {};
  in_.Whole = {};
  in_.OpenScrolls.clear();
  in_.Part = &part;
  // During a repaint the clips of earlier components must stay, as a reset would hand their
  // numbers out again.
  if (!in_.Repainting) in_.Next.Clips.Reset(in_.Screen);
  ++in_.Passes;
  Gui gui(in_);
  // Outside the `try`, so `Gui::Current` still answers while `failed_` runs.
  const Running named(gui, in_);
  try {
    component->OnGui(gui);
    in_.Layout.End();
    return true;
  } catch (...) {
    if (failed_) failed_(*component);
    return false;
  }
}

void GuiCalls::Repaint() {
  in_.Repainting = true;
  in_.Next.Reset(in_.Screen);
  in_.Drawing.Reset(in_.Screen);
  in_.Sheet.BeginRepaint();
  ++in_.FocusUnseen;
  for (GuiPart& part : in_.Parts) RepaintPart(part);
  in_.Repainting = false;
  std::swap(in_.Last, in_.Next);
  // Things may have moved under a pointer that rests, so the hovered control is looked up again
  // without a move.
  const GuiRecord* top = in_.Last.TopmostAt(in_.Pointer);
  in_.Hovered = top ? top->Key : 0;
  if (in_.FocusUnseen > RepaintsWithoutFocus) in_.Focus = 0;
}

void GuiCalls::RepaintPart(GuiPart& part) {
  GuiEvent repaint;
  repaint.Point = in_.Pointer;
  // Marks to return to, should the part have to be drawn a second time.
  const auto drawn = in_.Drawing.Here();
  const auto recorded = in_.Next.Count();
  part.FrontDepth = std::numeric_limits<std::int32_t>::max();
  Call(part, repaint);
  // It has just begun to use the layout: what stands in no place yet is drawn again.
  if (in_.Layout.Missed() && !part.UsesLayout && !part.LayoutOff) {
    // Stays set for later calls, which then begin with a layout pass, so the double drawing
    // happens once.
    part.UsesLayout = true;
    in_.Drawing.BackTo(drawn);
    in_.Next.BackTo(recorded);
    Call(part, repaint);
  }
}

}  // namespace engine
