#pragma once

#include <chrono>
#include <cstdint>
#include <ctime>
#include <functional>
#include <utility>

namespace engine {

// Measures code, where the clocks' one value a frame is too coarse. Any thread.
class Stopwatch {
 public:
  double Seconds() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start_).count();
  }

 private:
  std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};

// One value a frame for everything that tells time. Seconds. Owned by the `Engine`.
class Clocks {
 public:
  // Where time comes from.
  struct Source {
    std::function<double()> Seconds = [since = Stopwatch()] { return since.Seconds(); };
    std::function<std::chrono::system_clock::time_point()> Date = std::chrono::system_clock::now;
  };
  Clocks() : Clocks(Source()) {}
  explicit Clocks(Source source) : source_(std::move(source)) {}

  // A frame that took longer would let the game jump. What was too much passes before it.
  static constexpr double LongestFrame = 0.333;
  // Called in such a frame, so that whoever moves something lives through that time by
  // `PassGameTime`: a server doesn't wait for frames. None: it never passes.
  std::function<void()> CatchesUp;

  double Time() const { return game_; }  // scaled
  double FrameTime() const { return gameStep_; }
  double RealTime() const { return real_; }  // since the start, never capped
  double RealFrameTime() const { return realStep_; }
  std::int64_t Frame() const { return frame_; }  // drawn frames only
  // This very moment, by the clock that frames take theirs from: for what goes on between them.
  double Present() const { return source_.Seconds(); }
  std::chrono::steady_clock::time_point Moment() const;                          // the same
  std::chrono::system_clock::time_point Date() const { return source_.Date(); }  // the device's

  double Scale() const { return scale_; }
  void SetScale(double scale) { nextScale_ = scale; }  // from the next frame on
  // Each drawn frame lasts exactly 1/n game seconds times the scale, however long it takes; 0: off.
  int CaptureRate() const { return captureRate_; }
  void SetCaptureRate(int framesPerSecond) { captureRate_ = framesPerSecond; }

  // By the frame loop, with the real seconds since the start.
  void BeginFrame(double now);
  // In place of a frame, however long after the last one. The game's time passes afterwards, in
  // pieces of at most so many seconds: whoever moves something lives through each. False: it has.
  void BackgroundStep(double now);
  bool PassGameTime(double most);

 private:
  void TakeRealTime(double now);
  Source source_;
  double game_ = 0, gameStep_ = 0, real_ = 0, realStep_ = 0;
  double owed_ = 0;  // to the game, by background steps
  double scale_ = 1, nextScale_ = 1;
  std::int64_t frame_ = 0;
  int captureRate_ = 0;
};

// So many seconds by a clock that begins at 0.
std::chrono::steady_clock::time_point MomentAt(double seconds);

// 100 ns each, since the beginning of the year 1.
std::int64_t UtcTicks();
std::tm LocalTime(std::time_t at = std::time(nullptr));

}  // namespace engine
