/*
 * Checks four times a second whether the phone's service should run, keeps its notice in line with
 * the character and the hunt, and picks the timer that stands in for frames. The state comes from
 * the host, and the voice call is added to it here. Whether the service is on decides on a phone
 * if the steps may run, so it is settled first in each check. What the player was asked about
 * notices and the battery is kept in the preferences.
 */
#include "app/background/background_play.h"

#include <algorithm>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/preferences/preferences.h"

namespace app {

namespace {

constexpr double CheckSeconds = 0.25;
constexpr double FirstPause = 1, LongestPause = 60;  // seconds between tries to start the service
constexpr const char* NoticeAsked = "tornvale_bg_notify_asked";
constexpr const char* BatteryAsked = "tornvale_bg_battery_asked";

}  // namespace

// The parts are given host_, because the parameter has been moved from by then. host_ must
// therefore stay declared before steps_ and window_.
BackgroundPlay::BackgroundPlay(engine::PhoneLayer& phone, engine::Preferences& stored,
                               BackgroundHost host)
    : phone_(phone),
      stored_(stored),
      host_(std::move(host)),
      steps_(phone, host_),
      window_(phone, host_, steps_),
      button_(phone.ServiceButton.Subscribe([this] { StopMacroFromNotification(); })) {}

void BackgroundPlay::Tick(double now) {
  // Stands before the check of the time, so that the window hears of each tick without steps and
  // not of four a second.
  if (!steps_.Running()) window_.FrameDrawn();
  if (now < nextCheck_) return;
  nextCheck_ = now + CheckSeconds;
  PlayState state = host_.State();
  state.InVoiceCall |= IsTalking && IsTalking();
  SetBackgroundService(now, state);
  window_.UpdatePictureInPicture(state, now);
  using enum BackgroundSteps::Timer;
  // The watchdog is for a small window that shows while no steps are wanted. Steps need both
  // GoesOn() and Wanted(); otherwise the timer is cleared.
  if (window_.PipShown() && !steps_.Wanted())
    steps_.SetTimer(Watchdog, [this] { window_.PipWatchdogStep(serviceOn_); });
  else
    steps_.SetTimer(GoesOn() && steps_.Wanted() ? Steps : None);
}

std::string BackgroundPlay::NotificationText(const PlayState& state) const {
  const std::string text =
      host_.Text(state.Hunts ? "UIIT_STT_TORNVALE_BG_MACRO" : "UIIT_STT_TORNVALE_BG_ONLINE");
  return state.Character.empty() ? text : state.Character + " - " + text;
}

void BackgroundPlay::SetBackgroundService(double now, const PlayState& state) {
  if (std::exchange(voiceInBackground_, state.InVoiceCall) != state.InVoiceCall) {
    phone_.SetVoiceCall(state.InVoiceCall);
    engine::AppendLogLine(std::string("Background voice call ") +
                          (state.InVoiceCall ? "on" : "off"));
  }
  // A voice call is enough to want the service, even with the option for background play off.
  const bool wanted =
      phone_.Identity().OnPhone && state.InWorld && (state.BackgroundPlay || state.InVoiceCall);
  if (!wanted) {
    // Forgets the earlier failures, so that the next time the service is wanted it is tried at
    // once.
    startPause_ = nextStart_ = 0;
    if (std::exchange(serviceOn_, false)) {
      phone_.StopService();
      engine::AppendLogLine("Background service off");
    }
  } else if (!serviceOn_) {
    if (now >= nextStart_) StartService(now, state);
  } else if (state.Character != serviceName_ || state.Hunts != serviceMacro_) {
    phone_.UpdateService(NoticeFor(state));
    serviceName_ = state.Character;
    serviceMacro_ = state.Hunts;
  }
  if (state.BackgroundPlay) AskBatteryOptimisation();
}

engine::ServiceNotice BackgroundPlay::NoticeFor(const PlayState& state) const {
  return {.Title = "Tornvale Mobile",
          .Text = NotificationText(state),
          .Button = host_.Text("UIIT_STT_TORNVALE_BG_STOP_MACRO"),
          .Channel = host_.Text("UIIT_STT_TORNVALE_BG_CHANNEL"),
          .Hunting = state.Hunts};
}

void BackgroundPlay::StartService(double now, const PlayState& state) {
  serviceOn_ = phone_.StartService(NoticeFor(state));
  serviceName_ = state.Character;
  serviceMacro_ = state.Hunts;
  if (!serviceOn_) {
    if (startPause_ == 0) engine::AppendLogLine("Background service could not start");
    // The pauses double up to the limit: 1, 2, 4, 8, 16, 32 and then 60 seconds, as 64 is too
    // long. A startPause_ of 0 marks the first failure, the only one that is logged.
    startPause_ = startPause_ == 0 ? FirstPause : std::min(2 * startPause_, LongestPause);
    nextStart_ = now + startPause_;
    return;
  }
  startPause_ = 0;
  engine::AppendLogLine("Background service on: " + NotificationText(state));
  // The app may have been left before the service was on; the steps wanted since then begin here.
  if (steps_.Wanted()) steps_.SetBackgroundSteps(true, true);
  if (stored_.Number(NoticeAsked) != 0) return;
  phone_.AskNoticePermission();
  // Stored whatever the player answers, so the permission is asked for once.
  stored_.SetNumber(NoticeAsked, 1);
  stored_.Save();
}

void BackgroundPlay::StopMacroFromNotification() {
  if (!host_.State().Hunts) return;
  host_.StopHunt();
  engine::AppendLogLine("Macro stopped from the notification");
}

void BackgroundPlay::AskBatteryOptimisation() {
  if (!host_.Ask || batteryAsked_ || !phone_.Identity().OnPhone ||
      stored_.Number(BatteryAsked) == 1 || phone_.IsBatteryExempt())
    return;
  // Stays false while the question can't be shown, and the next check tries again. Once it is
  // shown, this object doesn't ask again, but just an answer is stored: without one the question
  // returns after a new start.
  batteryAsked_ = host_.Ask(host_.Text("UIIT_STT_TORNVALE_BG_BATTERY"), [this](bool yes) {
    engine::AppendLogLine(std::string("Battery question answered: ") + (yes ? "yes" : "no"));
    stored_.SetNumber(BatteryAsked, 1);
    stored_.Save();
    if (yes) phone_.AskBatteryExemption();
  });
}

void BackgroundPlay::StopBackgroundWork() {
  steps_.SetTimer(BackgroundSteps::Timer::None);
  if (std::exchange(serviceOn_, false)) phone_.StopService();
}

}  // namespace app
