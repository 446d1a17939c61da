#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/input/input_event.h"

namespace engine {

// When a scripted event happens: in a frame, or once the clock has reached a time.
struct ScriptMoment {
  static constexpr ScriptMoment Frame(std::int64_t number) { return {true, double(number)}; }
  static constexpr ScriptMoment Time(double seconds) { return {false, seconds}; }
  constexpr ScriptMoment After(double framesOrSeconds) const {
    return {ByFrame, At + framesOrSeconds};
  }
  bool ByFrame;
  double At;
};

// Things to happen, handed to `Input` like those of the system. Events of one moment keep the order
// in which they were added. Points are pixels from the lower left corner.
class InputScript {
 public:
  void Add(ScriptMoment when, InputEvent event);

  void Press(ScriptMoment when, int finger, Vec2 point);
  void Move(ScriptMoment when, int finger, Vec2 point);
  void Release(ScriptMoment when, int finger, Vec2 point);
  // Down at `from`, up at `to`, `length` frames or seconds later.
  void Drag(ScriptMoment when, int finger, Vec2 from, Vec2 to, double length);
  void Click(ScriptMoment when, Vec2 point, int button = 0);
  void Tap(ScriptMoment when, int key);
  void Type(ScriptMoment when, std::string_view text);

  bool Done() const { return waiting_.empty(); }
  void Clear() { waiting_.clear(); }
  // What is due by now, in order; it is taken out.
  std::vector<InputEvent> TakeDue(std::int64_t frame, double time);

 private:
  struct Entry {
    ScriptMoment When;
    InputEvent Event;
  };
  std::vector<Entry> waiting_;
};

}  // namespace engine
