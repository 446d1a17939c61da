#pragma once

#include <optional>

#include "engine/core/event.h"

namespace engine {
class Clocks;
class Preferences;
class Sound;
}  // namespace engine

namespace app {

class BackgroundPlay;
class SessionOwner;

// What happens when the player leaves the game for another app, comes back, or ends it. The session
// stays open meanwhile. Owned by the app; main thread only.
class AppLife {
 public:
  AppLife(const engine::Clocks& time, engine::Preferences& stored, engine::Sound& sounds,
          SessionOwner& session, BackgroundPlay& background)
      : time_(time), stored_(stored), sounds_(sounds), session_(session), background_(background) {}

  static constexpr bool RunsInBackground = true;
  void Tick();
  void AppPaused(bool paused);
  void AppFocusChanged(bool focused);
  void AppQuitting();  // twice is harmless

  engine::Event<bool> Paused;   // the voice call, for one, keeps the microphone closed
  engine::Event<> TouchesLost;  // whatever a finger was holding is let go

 private:
  const engine::Clocks& time_;
  engine::Preferences& stored_;
  engine::Sound& sounds_;
  SessionOwner& session_;
  BackgroundPlay& background_;
  std::optional<double> away_;  // since when
};

}  // namespace app
