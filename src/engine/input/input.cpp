#include "engine/input/input.h"

#include <SDL.h>
#include <algorithm>
#include <utility>

#include "engine/input/text_input.h"
#include "engine/platform/texts.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

constexpr float kPixelsPerAxisUnit = 20;
constexpr float kWheelAxis = 0.1f;    // a notch
constexpr float kInterfaceWheel = 3;  // a notch, positive towards the player

bool IsMoving(GuiEventKind kind) {
  return kind == GuiEventKind::Move || kind == GuiEventKind::Drag;
}

}  // namespace

Input::Input() = default;
Input::~Input() = default;

void Input::Take(const SDL_Event& event) {
  if (event.type == SDL_TEXTEDITING) composition_ = event.edit.text;
  if (const auto read = ReadSystemEvent(event, screen_)) Take(*read);
}

void Input::Take(const InputEvent& event) {
  switch (event.kind) {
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
      return TakeText(event.text);
    case Kind::FocusLost:
      return ReleaseAll();
  }
}

void Input::Report(GuiEvent event, Vec2 point) {
  event.point = {point.x, screen_.y - point.y};
  event.shift = nextKeys_.held[Key::LeftShift] || nextKeys_.held[Key::RightShift];
  event.control = nextKeys_.held[Key::LeftControl] || nextKeys_.held[Key::RightControl];
  event.alt = nextKeys_.held[Key::LeftAlt] || nextKeys_.held[Key::RightAlt];
  // A mouse moves hundreds of times a second; the interface needs the end of each stretch.
  if (!nextGuiEvents_.empty() && IsMoving(event.kind)) {
    GuiEvent& last = nextGuiEvents_.back();
    if (last.kind == event.kind && last.finger == event.finger && last.button == event.button) {
      event.delta += last.delta;
      last = event;
      return;
    }
  }
  nextGuiEvents_.push_back(event);
}

Input::Finger* Input::LiveFinger(std::int64_t device) {
  const auto found = std::find_if(fingers_.begin(), fingers_.end(), [&](const Finger& finger) {
    return finger.device == device && !finger.end;
  });
  return found == fingers_.end() ? nullptr : &*found;
}

int Input::FreeNumber() const {
  int number = 1;
  while (std::any_of(fingers_.begin(), fingers_.end(),
                     [&](const Finger& finger) { return finger.touch.finger == number; }))
    ++number;
  return number;
}

void Input::TakeTouch(const InputEvent& event) {
  Finger* finger = LiveFinger(event.device);
  if (event.kind == Kind::TouchDown) {
    if (finger) EndFinger(*finger, TouchPhase::Cancelled);  // the system forgot to tell
    const int number = FreeNumber();
    fingers_.push_back({{number, event.point}, event.device, event.point});
    return Report({.kind = GuiEventKind::Press, .finger = number}, event.point);
  }
  if (!finger) return;
  if (event.kind == Kind::TouchLost) return EndFinger(*finger, TouchPhase::Cancelled);
  const Vec2 moved = event.point - finger->latest;
  finger->latest = event.point;
  if (event.kind == Kind::TouchUp) return EndFinger(*finger, TouchPhase::Ended);
  Report({.kind = GuiEventKind::Drag, .delta = {moved.x, -moved.y}, .finger = finger->touch.finger},
         event.point);
}

void Input::EndFinger(Finger& finger, TouchPhase phase) {
  finger.end = phase;
  Report({.kind = GuiEventKind::Release,
          .finger = finger.touch.finger,
          .cancelled = phase == TouchPhase::Cancelled},
         finger.latest);
}

void Input::TakeMouse(const InputEvent& event) {
  Mouse& mouse = nextMouse_;
  if (event.kind == Kind::Wheel) {
    const Vec2 notches = event.delta.value_or(Vec2(0));
    mouse.wheel += notches.y * kWheelAxis;
    return Report(
        {.kind = GuiEventKind::Wheel, .delta = Vec2(notches.x, -notches.y) * kInterfaceWheel},
        mouse.point);
  }
  const Vec2 moved = event.point - mouse.point;
  mouse.point = event.point;
  if (event.kind == Kind::MouseMove) {
    // The system's own count goes on where the pointer stops at an edge.
    mouse.axes += event.delta.value_or(moved) / kPixelsPerAxisUnit;
    GuiEvent move{.kind = GuiEventKind::Move, .delta = {moved.x, -moved.y}};
    if (mouse.held.any()) move.kind = GuiEventKind::Drag;
    for (std::size_t button = 0; button < mouse.held.size(); ++button)
      if (mouse.held[button] || (mouse.held.none() && button == 0)) {
        move.button = static_cast<int>(button);
        Report(move, mouse.point);
      }
    return;
  }
  if (event.code < 0 || event.code >= static_cast<int>(mouse.held.size())) return;
  const auto button = static_cast<std::size_t>(event.code);
  const bool down = event.kind == Kind::MouseDown;
  if (mouse.held[button] == down) return;
  mouse.held[button] = down;
  (down ? mouse.wentDown : mouse.wentUp)[button] = true;
  Report({.kind = down ? GuiEventKind::Press : GuiEventKind::Release, .button = event.code},
         mouse.point);
}

void Input::TakeKey(const InputEvent& event) {
  if (!IsKey(event.code)) return;
  const auto key = Index(event.code);
  const bool down = event.kind == Kind::KeyDown;
  if (!down && !nextKeys_.held[key]) return;
  if (nextKeys_.held[key] != down) (down ? nextKeys_.wentDown : nextKeys_.wentUp)[key] = true;
  nextKeys_.held[key] = down;
  if (down && textInput_ && textInput_->TakeKey(event.code)) return;
  Report({.kind = down ? GuiEventKind::KeyDown : GuiEventKind::KeyUp, .key = event.code},
         nextMouse_.point);
}

void Input::TakeText(const std::string& text) {
  composition_.clear();
  nextTyped_ += text;
  if (textInput_) return textInput_->TakeText(text);
  for (std::size_t i = 0; i < text.size();) {
    const char32_t letter = TakeLetter(text, i);
    Report({.kind = GuiEventKind::KeyDown, .character = letter}, nextMouse_.point);
  }
}

void Input::ReleaseAll() {
  for (Finger& finger : fingers_)
    if (!finger.end) EndFinger(finger, TouchPhase::Cancelled);
  for (std::size_t button = 0; button < nextMouse_.held.size(); ++button) {
    if (!nextMouse_.held[button]) continue;
    nextMouse_.held[button] = false;
    nextMouse_.wentUp[button] = true;
    Report({.kind = GuiEventKind::Release, .button = static_cast<int>(button), .cancelled = true},
           nextMouse_.point);
  }
  for (int key = 1; key < Key::Count; ++key)
    if (nextKeys_.held[Index(key)]) TakeKey({.kind = Kind::KeyUp, .code = key});
  if (textInput_) textInput_->Lose();
}

void Input::BeginFrame(std::int64_t frame, double time) {
  for (const InputEvent& event : script_.TakeDue(frame, time)) Take(event);
  ShowTouches();
  ShowMouse();
  keys_ = nextKeys_;
  nextKeys_.wentDown.reset();
  nextKeys_.wentUp.reset();
  typed_.swap(nextTyped_);
  nextTyped_.clear();
  guiEvents_.swap(nextGuiEvents_);
  nextGuiEvents_.clear();
}

void Input::ShowTouches() {
  std::erase_if(fingers_, [](const Finger& finger) {
    return finger.touch.phase == TouchPhase::Ended || finger.touch.phase == TouchPhase::Cancelled;
  });
  touches_.clear();
  for (Finger& finger : fingers_) {
    Touch& touch = finger.touch;
    if (std::exchange(finger.shown, true)) {
      touch.movement = finger.latest - touch.point;
      touch.point = finger.latest;
      touch.phase = finger.end                  ? *finger.end
                    : touch.movement == Vec2(0) ? TouchPhase::Stationary
                                                : TouchPhase::Moved;
    }
    touches_.push_back(touch);
  }
}

void Input::ShowMouse() {
  mouse_ = nextMouse_;
  nextMouse_.axes = {0, 0};
  nextMouse_.wheel = 0;
  nextMouse_.wentDown.reset();
  nextMouse_.wentUp.reset();

  const auto first = std::find_if(touches_.begin(), touches_.end(), [](const Touch& touch) {
    return touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
  });
  const bool acts = first != touches_.end();
  if (acts || fingerActsAsMouse_) {
    const Touch& touch = acts ? *first : touches_.front();
    mouse_.point = nextMouse_.point = touch.point;
    mouse_.axes = {0, 0};
  }
  if (acts) mouse_.held[0] = true;
  if (acts && !fingerActsAsMouse_) mouse_.wentDown[0] = true;
  if (!acts && fingerActsAsMouse_) mouse_.wentUp[0] = true;
  fingerActsAsMouse_ = acts;
}

}  // namespace engine
