/*
 * Gathers events as they arrive and shows them to the game as one steady state a frame. `Take`
 * sorts each event into the fingers and the `next` members, and `Report` adds what the interface
 * should hear of it. `BeginFrame` adds the script's due events, publishes the gathered state for
 * the getters and clears what belongs to a single frame, while held keys and buttons carry over.
 * `ShowTouches` has to run before `ShowMouse`, which reads the fresh touches.
 */
#include "engine/input/input.h"

#include <SDL.h>
#include <algorithm>
#include <utility>

#include "engine/input/text_input.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

using Kind = InputEventKind;

constexpr float PixelsPerAxisUnit = 20;
constexpr float WheelAxis = 0.1f;    // a notch
constexpr float InterfaceWheel = 3;  // a notch, positive towards the player

bool IsMoving(GuiEventKind kind) {
  return kind == GuiEventKind::Move || kind == GuiEventKind::Drag;
}

}  // namespace

Input::Input() = default;
Input::~Input() = default;

void Input::Take(const SDL_Event& event) {
  // `ReadSystemEvent` returns nothing for this event, so the unfinished text is kept here until
  // `TakeText` clears it.
  if (event.type == SDL_TEXTEDITING) composition_ = event.edit.text;
  if (const auto read = ReadSystemEvent(event, screen_)) Take(*read);
}

void Input::Take(const InputEvent& event) {
  switch (event.Kind) {
    case Kind::TouchDown:
    case Kind::TouchMove:
    case Kind::TouchUp:
    case Kind::TouchLost:
      return TakeTouch(event);
    case Kind::MouseMove:
    case Kind::MouseDown:
    case Kind::MouseUp:
    case Kind::Wheel:
      return TakeMouse(event);
    case Kind::KeyDown:
    case Kind::KeyUp:
      return TakeKey(event);
    case Kind::Text:
      return TakeText(event.Text);
    case Kind::FocusLost:
      return ReleaseAll();
  }
}

void Input::Report(GuiEvent event, Vec2 point) {
  // The interface counts y downwards: on a screen 720 high, 700 becomes 20. Callers turn the sign
  // of `Delta.y` for the same reason.
  event.Point = {point.x, screen_.y - point.y};
  // Read from the gathering state, so the modifiers are those of the event's own moment and not of
  // the last frame.
  event.Shift = nextKeys_.Held[Key::LeftShift] || nextKeys_.Held[Key::RightShift];
  event.Control = nextKeys_.Held[Key::LeftControl] || nextKeys_.Held[Key::RightControl];
  event.Alt = nextKeys_.Held[Key::LeftAlt] || nextKeys_.Held[Key::RightAlt];
  // A mouse moves hundreds of times a second; the interface needs the end of each stretch.
  if (!nextGuiEvents_.empty() && IsMoving(event.Kind)) {
    GuiEvent& last = nextGuiEvents_.back();
    // Movements add up: drags of 3 and 4 pixels become one of 7 at the newer point. Only the last
    // event is compared, so a press or release in between keeps its place in the order.
    if (last.Kind == event.Kind && last.Finger == event.Finger && last.Button == event.Button) {
      event.Delta += last.Delta;
      last = event;
      return;
    }
  }
  nextGuiEvents_.push_back(event);
}

Input::Finger* Input::LiveFinger(std::int64_t device) {
  // An ended finger stays listed until its end has been shown, and the system may reuse its device
  // number meanwhile; hence the check of `End`.
  const auto found = std::find_if(fingers_.begin(), fingers_.end(), [&](const Finger& finger) {
    return finger.Device == device && !finger.End;
  });
  return found == fingers_.end() ? nullptr : &*found;
}

int Input::FreeNumber() const {
  // The lowest number not in the list: with 1 and 3 taken it is 2. Ended fingers keep theirs until
  // `ShowTouches` removes them.
  int number = 1;
  while (std::any_of(fingers_.begin(), fingers_.end(),
                     [&](const Finger& finger) { return finger.Touch.Finger == number; }))
    ++number;
  return number;
}

void Input::TakeTouch(const InputEvent& event) {
  Finger* finger = LiveFinger(event.Device);
  if (event.Kind == Kind::TouchDown) {
    if (finger) EndFinger(*finger, TouchPhase::Cancelled);  // the system forgot to tell
    const int number = FreeNumber();
    // This may move the elements of `fingers_`, so `finger` must not be used afterwards.
    fingers_.push_back({{number, event.Point}, event.Device, event.Point});
    return Report({.Kind = GuiEventKind::Press, .Finger = number}, event.Point);
  }
  if (!finger) return;
  if (event.Kind == Kind::TouchLost) return EndFinger(*finger, TouchPhase::Cancelled);
  const Vec2 moved = event.Point - finger->Latest;
  // Stored before the end is handled, since `EndFinger` reports the release at `Latest`.
  finger->Latest = event.Point;
  if (event.Kind == Kind::TouchUp) return EndFinger(*finger, TouchPhase::Ended);
  Report({.Kind = GuiEventKind::Drag, .Delta = {moved.x, -moved.y}, .Finger = finger->Touch.Finger},
         event.Point);
}

void Input::EndFinger(Finger& finger, TouchPhase phase) {
  // Only a mark: `ShowTouches` shows this phase for one frame and drops the finger in the next.
  finger.End = phase;
  Report({.Kind = GuiEventKind::Release,
          .Finger = finger.Touch.Finger,
          .Cancelled = phase == TouchPhase::Cancelled},
         finger.Latest);
}

void Input::TakeMouse(const InputEvent& event) {
  Mouse& mouse = nextMouse_;
  if (event.Kind == Kind::Wheel) {
    // One notch away from the player adds 0.1 to `Wheel` and reports a `Delta.y` of -3. The
    // event's own point isn't used; the last one of the mouse is.
    const Vec2 notches = event.Delta.value_or(Vec2(0));
    mouse.Wheel += notches.y * WheelAxis;
    return Report(
        {.Kind = GuiEventKind::Wheel, .Delta = Vec2(notches.x, -notches.y) * InterfaceWheel},
        mouse.Point);
  }
  const Vec2 moved = event.Point - mouse.Point;
  mouse.Point = event.Point;
  if (event.Kind == Kind::MouseMove) {
    // The system's own count goes on where the pointer stops at an edge.
    mouse.Axes += event.Delta.value_or(moved) / PixelsPerAxisUnit;
    GuiEvent move{.Kind = GuiEventKind::Move, .Delta = {moved.x, -moved.y}};
    if (mouse.Held.any()) move.Kind = GuiEventKind::Drag;
    // With no button held this reports a single move as button 0; with left and right held, one
    // drag for each.
    for (std::size_t button = 0; button < mouse.Held.size(); ++button)
      if (mouse.Held[button] || (mouse.Held.none() && button == 0)) {
        move.Button = static_cast<int>(button);
        Report(move, mouse.Point);
      }
    return;
  }
  if (event.Code < 0 || event.Code >= static_cast<int>(mouse.Held.size())) return;
  const auto button = static_cast<std::size_t>(event.Code);
  const bool down = event.Kind == Kind::MouseDown;
  // Drops repeats, and also the system's late release of a button that `ReleaseAll` has already
  // let go.
  if (mouse.Held[button] == down) return;
  mouse.Held[button] = down;
  (down ? mouse.WentDown : mouse.WentUp)[button] = true;
  (down ? mouse.DownAt : mouse.UpAt)[button] = mouse.Point;
  Report({.Kind = down ? GuiEventKind::Press : GuiEventKind::Release, .Button = event.Code},
         mouse.Point);
}

void Input::TakeKey(const InputEvent& event) {
  if (!IsKey(event.Code)) return;
  const auto key = Index(event.Code);
  const bool down = event.Kind == Kind::KeyDown;
  if (!down && !nextKeys_.Held[key]) return;
  // A key that repeats while held sets `WentDown` only once, yet each repeat goes on to the text
  // input or the interface.
  if (nextKeys_.Held[key] != down) (down ? nextKeys_.WentDown : nextKeys_.WentUp)[key] = true;
  nextKeys_.Held[key] = down;
  // An open text input may keep the press to itself. The key's state is already set by then, and
  // its release is still reported.
  if (down && textInput_ && textInput_->TakeKey(event.Code)) return;
  Report({.Kind = down ? GuiEventKind::KeyDown : GuiEventKind::KeyUp, .Key = event.Code},
         nextMouse_.Point);
}

void Input::TakeText(const std::string& text) {
  composition_.clear();
  nextTyped_ += text;
  if (textInput_) return textInput_->TakeText(text);
  // `TakeLetter` moves `i` past the letter it reads, so the interface gets one event a letter, not
  // one a byte.
  for (std::size_t i = 0; i < text.size();) {
    const char32_t letter = TakeLetter(text, i);
    Report({.Kind = GuiEventKind::KeyDown, .Character = letter}, nextMouse_.Point);
  }
}

void Input::ReleaseAll() {
  for (Finger& finger : fingers_)
    if (!finger.End) EndFinger(finger, TouchPhase::Cancelled);
  for (std::size_t button = 0; button < nextMouse_.Held.size(); ++button) {
    if (!nextMouse_.Held[button]) continue;
    nextMouse_.Held[button] = false;
    nextMouse_.WentUp[button] = true;
    Report({.Kind = GuiEventKind::Release, .Button = static_cast<int>(button), .Cancelled = true},
           nextMouse_.Point);
  }
  // Going through `TakeKey` sets `WentUp` and reports each release. Codes rise, so letters go up
  // before Shift, Control and Alt, and their events still carry those modifiers.
  for (int key = 1; key < Key::Count; ++key)
    if (nextKeys_.Held[Index(key)]) TakeKey({.Kind = Kind::KeyUp, .Code = key});
  if (textInput_) textInput_->Lose();
}

void Input::BeginFrame(std::int64_t frame, double time) {
  // Taken before anything is published, so a scripted event shows in the very frame it is due.
  for (const InputEvent& event : script_.TakeDue(frame, time)) Take(event);
  ShowTouches();
  ShowMouse();
  keys_ = nextKeys_;
  nextKeys_.WentDown.reset();
  nextKeys_.WentUp.reset();
  typed_.swap(nextTyped_);
  nextTyped_.clear();
  guiEvents_.swap(nextGuiEvents_);
  nextGuiEvents_.clear();
}

void Input::ShowTouches() {
  // Removes fingers whose end was shown in the last frame. It has to come before the phases are
  // set below, or no end would ever be seen.
  std::erase_if(fingers_, [](const Finger& finger) {
    return finger.Touch.Phase == TouchPhase::Ended || finger.Touch.Phase == TouchPhase::Cancelled;
  });
  touches_.clear();
  for (Finger& finger : fingers_) {
    Touch& touch = finger.Touch;
    // A finger's first frame stays `Began` at the point of touching, even if it has moved or left
    // since. A tap within one frame thus reads `Began`, then `Ended`, then is gone.
    if (std::exchange(finger.Shown, true)) {
      touch.Movement = finger.Latest - touch.Point;
      touch.Point = finger.Latest;
      touch.Phase = finger.End                  ? *finger.End
                    : touch.Movement == Vec2(0) ? TouchPhase::Stationary
                                                : TouchPhase::Moved;
    }
    touches_.push_back(touch);
  }
}

void Input::ShowMouse() {
  // Copied before the resets: `Axes`, `Wheel` and the changes of buttons count for one frame,
  // while `Point` and `Held` live on.
  mouse_ = nextMouse_;
  nextMouse_.Axes = {0, 0};
  nextMouse_.Wheel = 0;
  nextMouse_.WentDown.reset();
  nextMouse_.WentUp.reset();

  const auto first = std::find_if(touches_.begin(), touches_.end(), [](const Touch& touch) {
    return touch.Phase != TouchPhase::Ended && touch.Phase != TouchPhase::Cancelled;
  });
  const bool acts = first != touches_.end();
  // If no finger acts any more, the one from the last frame is still listed with its end phase, so
  // `front` has something to return.
  if (acts || fingerActsAsMouse_) {
    const Touch& touch = acts ? *first : touches_.front();
    // Written to both states, so the pointer stays where the finger left it.
    mouse_.Point = nextMouse_.Point = touch.Point;
    mouse_.Axes = {0, 0};
  }
  if (acts) mouse_.Held[0] = true;
  // Press and release are set only where acting begins or ends. If the first finger leaves while a
  // second is down, the button stays held and the point jumps to the second.
  if (acts && !fingerActsAsMouse_) mouse_.WentDown[0] = true;
  if (!acts && fingerActsAsMouse_) mouse_.WentUp[0] = true;
  fingerActsAsMouse_ = acts;
}

}  // namespace engine
