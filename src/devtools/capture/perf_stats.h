#pragma once

#include <cstdint>
#include <string>

#include "engine/core/component.h"

namespace devtools {

// Logs one line a second on how the frames do: their times, what they take from the heap, and what
// the graphics device is asked for. Lives on an object of its own.
class PerfStats : public engine::Component {
 public:
  static constexpr int FrameOrder = -1000;  // first in each frame: it measures whole ones

  static void Install(engine::Engine& engine);

  void OnEnabled() override;
  void OnFrame() override;

  // One frame and the heap's bytes that the last one took; the line once a second is over, else
  // empty.
  std::string CountFrame(double seconds, std::int64_t bytes);

 private:
  struct Window {
    double Seconds = 0, Worst = 0;
    int Frames = 0;
    std::int64_t Bytes = 0;
  };
  Window window_;
  std::int64_t lastBytes_ = 0;
};

}  // namespace devtools
