#pragma once

#include <cstdint>

namespace automation {

// Asks somebody who has been hunted for very long whether he is still there. Any touch says yes.
// Who says no or nothing has his hunt ended in the next town. Real seconds. Part of the `TownLoop`.
class PresenceCheck {
 public:
  static constexpr double AsksAfter = 10 * 3600, WaitsFor = 10 * 60;

  enum class Wish : std::uint8_t { None, Ask, Close };
  // Once a tick; `loops`: he hunts, and goes to town by himself.
  Wish Step(double now, double lastTouch, bool loops);
  void Refuse() { answer_ = Answer::No; }
  bool Asks() const { return asked_ >= 0; }
  double Until() const { return asked_ + WaitsFor; }
  bool IsOver() const { return answer_ != Answer::Yes; }  // the hunt ends in town

 private:
  enum class Answer : std::uint8_t { Yes, No, Silence };
  double since_ = -1, asked_ = -1;  // below 0: not now
  Answer answer_ = Answer::Yes;
};

}  // namespace automation
