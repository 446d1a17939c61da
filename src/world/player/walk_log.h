#pragma once

#include <cstdio>
#include <memory>

#include "engine/core/geometry.h"

namespace world {

class BodyModel;
struct ViewState;

// Tells developers how the own character walks: slow frames in the log, and, once it is on, four
// lines a second in "tornvale_walklog.txt" of the system's temporary folder. Part of the
// `PlayerController`.
class WalkLog {
 public:
  bool WalkLogOn = false;
  const ViewState* View = nullptr;  // while nobody looks, long frames are meant

  struct Moment {
    engine::Vec2 Game{0};  // in game coordinates
    float Height = 0, Speed = 0;
    bool Moves = false, Runs = false, HasOrder = false;
    const BodyModel* Body = nullptr;
    bool GroundLoads = false;
  };
  void Step(const Moment& moment, double now, float frameSeconds);

  struct Arrows {
    float Turn = 0;  // 1 to the right
    bool Ahead = false;
    bool operator==(const Arrows&) const = default;
  };
  // At each change of the keys, and while they are held.
  void TellArrows(const Arrows& held, float heading, engine::Vec3 at, double now);

 private:
  struct Close {
    void operator()(std::FILE* file) const { std::fclose(file); }
  };
  void Write(const Moment& moment, double now);

  std::unique_ptr<std::FILE, Close> file_;
  bool opened_ = false;
  double nextAt_ = 0, slowLogged_ = -1, nextArrows_ = 0;
  Arrows arrows_;
};

}  // namespace world
