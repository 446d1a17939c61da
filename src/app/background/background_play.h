#pragma once

#include <functional>
#include <string>

#include "app/background/background_host.h"
#include "app/background/background_steps.h"
#include "app/background/small_window.h"
#include "engine/core/event.h"
#include "engine/phone/phone_layer.h"

namespace engine {
class Preferences;
}  // namespace engine

namespace app {

// Keeps the game going while it is not on the screen: a service of the phone with its notice, steps
// in place of frames, and the small window. Owned by the app; main thread only.
class BackgroundPlay {
 public:
  static constexpr bool RunsInBackground = true;

  BackgroundPlay(engine::PhoneLayer& phone, engine::Preferences& stored, BackgroundHost host);

  BackgroundSteps& Steps() { return steps_; }
  SmallWindow& Window() { return window_; }
  bool ServiceOn() const { return serviceOn_; }
  // Unseen too: a phone lets only its services go on, a desktop everybody.
  bool GoesOn() const { return serviceOn_ || !phone_.Identity().OnPhone; }
  bool InVoiceCall() const { return voiceInBackground_; }
  std::function<bool()> IsTalking;  // by whoever carries voices; none: nobody does

  void Tick(double now);
  void StopBackgroundWork();  // twice is harmless
  void StopMacroFromNotification();

 private:
  void SetBackgroundService(double now, const PlayState& state);
  void StartService(double now, const PlayState& state);
  void AskBatteryOptimisation();
  std::string NotificationText(const PlayState& state) const;
  engine::ServiceNotice NoticeFor(const PlayState& state) const;

  engine::PhoneLayer& phone_;
  engine::Preferences& stored_;
  BackgroundHost host_;
  BackgroundSteps steps_;
  SmallWindow window_;

  bool serviceOn_ = false;
  std::string serviceName_;  // as the notice shows them
  bool serviceMacro_ = false;
  bool voiceInBackground_ = false;
  bool batteryAsked_ = false;
  double nextCheck_ = 0;
  double nextStart_ = 0, startPause_ = 0;  // of a service that can't start
  engine::Subscription button_;
};

}  // namespace app
