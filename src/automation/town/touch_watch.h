#pragma once

#include <cstdint>

namespace engine {
class Input;
}

namespace automation {

// When the player has last touched something: the screen, a button of the mouse or a key. A mouse
// that only moves is no touch. Looked at once a frame; times are real ones.
class TouchWatch {
 public:
  void Look(const engine::Input& input, std::int64_t frame, double now);
  // What he touches instead isn't the game.
  void Rest() { down_ = letGo_ = false; }
  void Touch(double now) { last_ = now; }  // something that he has touched there
  bool IsDown() const { return down_; }    // a finger is on it
  bool LetGo() const { return letGo_; }  // it was, at the last look: what it has pressed has acted
  double Last() const { return last_; }

 private:
  std::int64_t frame_ = -1;
  bool down_ = false, letGo_ = false;
  double last_ = 0;
};

}  // namespace automation
