#pragma once

namespace engine {

// A rate as the display has it: 60000 / 1001 is 59.94 a second.
struct RefreshRate {
  int Numerator = 60;
  int Denominator = 1;
  double PerSecond() const { return static_cast<double>(Numerator) / Denominator; }
};

// How often frames come. Both choices may change between any two frames. Owned by the `Engine`;
// main thread only.
class FramePacing {
 public:
  static constexpr int PlatformDecides = -1;

  int SyncCount() const { return syncCount_; }
  void SetSyncCount(int count) { syncCount_ = count; }  // every n-th refresh; 0: off
  int TargetRate() const { return targetRate_; }
  void SetTargetRate(int framesPerSecond) { targetRate_ = framesPerSecond; }  // while that is off

  RefreshRate Refresh() const { return refresh_; }
  int HighestRate() const { return highestRate_; }  // of all modes of the display
  void SetDisplay(RefreshRate refresh, int highestRate) {
    refresh_ = refresh;
    highestRate_ = highestRate;
  }

  // After a frame: the seconds to sleep before the next one. `now` counts from any moment; the
  // display waits by itself when it `syncs`.
  double Pause(double now, bool syncs);

 private:
  int syncCount_ = 0;
  int targetRate_ = PlatformDecides;
  RefreshRate refresh_;
  int highestRate_ = 60;
  double next_ = 0;
};

}  // namespace engine
