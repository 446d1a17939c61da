#pragma once

#include <cstdint>
#include <string_view>

#include "app/background/background_host.h"
#include "app/background/background_steps.h"

namespace engine {
class PhoneLayer;
}

namespace app {

// The game in the small window that a phone keeps over other apps. Part of `BackgroundPlay`.
class SmallWindow {
 public:
  SmallWindow(engine::PhoneLayer& phone, const BackgroundHost& host, BackgroundSteps& steps)
      : phone_(phone), host_(host), steps_(steps) {}

  void UpdatePictureInPicture(const PlayState& state, double now);
  // Phones sometimes stop drawing there without a word: then the app is paused from here.
  void PipWatchdogStep(bool serviceOn);
  void FrameDrawn();  // ends such a pause
  bool PipShown() const { return shown_; }

  void ReadFakePip(std::string_view value);  // "start,duration", from the launch

 private:
  engine::PhoneLayer& phone_;
  const BackgroundHost& host_;
  BackgroundSteps& steps_;
  bool armed_ = false, shown_ = false, pausedHere_ = false;
  int ticks_ = 0;
  std::int64_t lastFrame_ = 0;
  double fakeFrom_ = -1, fakeTo_ = -1;
};

}  // namespace app
