#pragma once

#include <cstdint>
#include <optional>

#include "app/background/background_host.h"
#include "engine/log/few_failures.h"

namespace engine {
class PhoneLayer;
}

namespace app {

// Runs the game by the phone's timer while no frames are drawn. Part of `BackgroundPlay`.
class BackgroundSteps {
 public:
  BackgroundSteps(engine::PhoneLayer& phone, const BackgroundHost& host)
      : phone_(phone), host_(host) {}

  // Begins with the service, should that start later.
  void SetBackgroundSteps(bool on, bool serviceOn);
  void RunBackgroundSteps();
  void CatchUp();  // when the app returns, before the next frame
  bool Wanted() const { return wanted_; }
  bool Running() const { return busy_; }  // a step, now
  int StepCount() const { return count_; }

  // Which function the one timer of the phone calls; the same choice again changes nothing.
  enum class Timer : std::uint8_t { None, Steps, Watchdog };
  void SetTimer(Timer timer, std::function<void()> watchdog = {});

  // Staged from the launch, "start,duration" in seconds: the phone pauses the app for so long.
  void ReadFakeBackground(std::string_view value);

 private:
  int Gap() const;  // milliseconds

  engine::PhoneLayer& phone_;
  const BackgroundHost& host_;
  bool wanted_ = false, busy_ = false, counts_ = false;
  int count_ = 0, countLogged_ = 0;
  engine::FewFailures failures_;
  std::int64_t startFrame_ = 0;
  Timer timer_ = Timer::None;
  int gap_ = 0;
};

// "start,duration" as the moments of start and end.
struct StagedTime {
  double From, To;
};
std::optional<StagedTime> ReadStagedTime(std::string_view value);

}  // namespace app
