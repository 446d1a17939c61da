#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/core/random.h"
#include "sample/server/practice_world.h"

namespace dice {

// The server of a run, and the time of everybody in it: one thread, and no clock but this one.
class World {
 public:
  World(std::uint32_t seed, const std::filesystem::path& game);

  const std::filesystem::path Game;  // the files that everybody plays with
  double Seconds() const { return seconds_; }
  std::chrono::system_clock::time_point Date() const;
  void Pass(double seconds);  // what is due happens, and what has been asked is answered
  void At(double later, std::function<void()> deed);  // so many seconds
  // For so long some answers are late, come twice or never, or are refusals.
  void SpoilAnswers(double seconds) { spoiltUntil_ = seconds_ + seconds; }
  // A line that only its client has given up; the server still waits for a while.
  void Leave(std::shared_ptr<net::Line> line);

  sample::PracticeWorld& Server() { return *server_; }

 private:
  void JoinMishaps();

  double seconds_ = 0, spoiltUntil_ = 0;
  engine::Random dice_;
  std::multimap<double, std::function<void()>> due_;
  std::unique_ptr<sample::PracticeWorld> server_;
};

}  // namespace dice
