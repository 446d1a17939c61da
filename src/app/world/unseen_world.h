#pragma once

#include "world/player/surroundings.h"

namespace engine {
class Clocks;
}
namespace app {

// Lets the world go on where no frame is drawn, or one came late: what moves in it, in the order of
// a frame. What shows has its part in frames alone. Owned by the app; main thread only.
class UnseenWorld {
 public:
  explicit UnseenWorld(engine::Clocks& time);
  ~UnseenWorld();

  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { around_ = {}; }

  // The time since the last step, once what has come meanwhile is known.
  void Step();

 private:
  void PassTime();
  void Move(float seconds);

  engine::Clocks& time_;
  world::Surroundings around_;
};

}  // namespace app
