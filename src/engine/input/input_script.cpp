/*
 * Holds events for later and hands over those whose frame or time has come. Gestures such as a
 * drag or a click are broken down at once into single events, which `Add` sorts into the waiting
 * list; `TakeDue` then moves them out in that order.
 */
#include "engine/input/input_script.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

using Kind = InputEventKind;

// Real fingers never have these numbers.
std::int64_t DeviceOf(int finger) {
  return INT64_MIN + finger;
}

constexpr double Step = 1.0 / 60;  // between the moves of a drag by time

}  // namespace

void InputScript::Add(ScriptMoment when, InputEvent event) {
  // Frames and times can't be compared: each kind keeps an order of its own.
  const auto later = std::find_if(waiting_.begin(), waiting_.end(), [&](const Entry& entry) {
    // Strictly later, so an event goes behind those of the same moment and a tap's press stays
    // ahead of its release.
    return entry.When.ByFrame == when.ByFrame && entry.When.At > when.At;
  });
  waiting_.insert(later, {when, std::move(event)});
}

void InputScript::Press(ScriptMoment when, int finger, Vec2 point) {
  Add(when, {Kind::TouchDown, DeviceOf(finger), point});
}

void InputScript::Move(ScriptMoment when, int finger, Vec2 point) {
  Add(when, {Kind::TouchMove, DeviceOf(finger), point});
}

void InputScript::Release(ScriptMoment when, int finger, Vec2 point) {
  Add(when, {Kind::TouchUp, DeviceOf(finger), point});
}

void InputScript::Drag(ScriptMoment when, int finger, Vec2 from, Vec2 to, double length) {
  Press(when, finger, from);
  // By frames, a drag from x 0 to 30 with length 3 presses at 0, moves to 10 and 20 in the next
  // two frames, then reaches 30 and lifts in the third. A length of 0 skips the loop.
  const double step = when.ByFrame ? 1 : Step;
  for (double passed = step; passed < length; passed += step)
    Move(when.After(passed), finger, from + (to - from) * static_cast<float>(passed / length));
  Move(when.After(length), finger, to);
  Release(when.After(length), finger, to);
}

void InputScript::Click(ScriptMoment when, Vec2 point, int button) {
  Add(when, {.Kind = Kind::MouseMove, .Point = point});
  Add(when, {.Kind = Kind::MouseDown, .Point = point, .Code = button});
  Add(when, {.Kind = Kind::MouseUp, .Point = point, .Code = button});
}

void InputScript::Tap(ScriptMoment when, int key) {
  Add(when, {.Kind = Kind::KeyDown, .Code = key});
  Add(when, {.Kind = Kind::KeyUp, .Code = key});
}

void InputScript::Type(ScriptMoment when, std::string_view text) {
  Add(when, {.Kind = Kind::Text, .Text = std::string(text)});
}

std::vector<InputEvent> InputScript::TakeDue(std::int64_t frame, double time) {
  std::vector<InputEvent> due;
  std::erase_if(waiting_, [&](Entry& entry) {
    // Anything overdue counts too, so a frame that comes late takes all that was passed over.
    if (entry.When.At > (entry.When.ByFrame ? static_cast<double>(frame) : time)) return false;
    due.push_back(std::move(entry.Event));
    return true;
  });
  return due;
}

}  // namespace engine
