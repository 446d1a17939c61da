#include "engine/input/input_script.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

using Kind = InputEvent::Kind;

// Real fingers never have these numbers.
std::int64_t DeviceOf(int finger) {
  return INT64_MIN + finger;
}

constexpr double kStep = 1.0 / 60;  // between the moves of a drag by time

}  // namespace

void InputScript::Add(ScriptMoment when, InputEvent event) {
  // Frames and times can't be compared: each kind keeps an order of its own.
  const auto later = std::find_if(waiting_.begin(), waiting_.end(), [&](const Entry& entry) {
    return entry.when.byFrame == when.byFrame && entry.when.at > when.at;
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
  const double step = when.byFrame ? 1 : kStep;
  for (double passed = step; passed < length; passed += step)
    Move(when.After(passed), finger, from + (to - from) * static_cast<float>(passed / length));
  Move(when.After(length), finger, to);
  Release(when.After(length), finger, to);
}

void InputScript::Click(ScriptMoment when, Vec2 point, int button) {
  Add(when, {.kind = Kind::MouseMove, .point = point});
  Add(when, {.kind = Kind::MouseDown, .point = point, .code = button});
  Add(when, {.kind = Kind::MouseUp, .point = point, .code = button});
}

void InputScript::Tap(ScriptMoment when, int key) {
  Add(when, {.kind = Kind::KeyDown, .code = key});
  Add(when, {.kind = Kind::KeyUp, .code = key});
}

void InputScript::Type(ScriptMoment when, std::string_view text) {
  Add(when, {.kind = Kind::Text, .text = std::string(text)});
}

std::vector<InputEvent> InputScript::TakeDue(std::int64_t frame, double time) {
  std::vector<InputEvent> due;
  std::erase_if(waiting_, [&](Entry& entry) {
    if (entry.when.at > (entry.when.byFrame ? static_cast<double>(frame) : time)) return false;
    due.push_back(std::move(entry.event));
    return true;
  });
  return due;
}

}  // namespace engine
