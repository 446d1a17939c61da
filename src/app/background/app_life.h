#pragma once

#include <optional>

#include "engine/core/clock.h"
#include "engine/core/event.h"

namespace engine {
class Preferences;
}

namespace app {

class BackgroundPlay;
class SessionOwner;

// What happens when the player leaves the game for another app, comes back, or ends it. The session
// stays open meanwhile. Owned by the app; main thread only.
class AppLife {
 public:
  AppLife(engine::Preferences& stored, SessionOwner& session, BackgroundPlay& background)
      : stored_(stored), session_(session), background_(background) {}

  void AppPaused(bool paused);
  void AppFocusChanged(bool focused);
  void AppQuitting();  // twice is harmless

  engine::Event<bool> Paused;   // the voice call, for one, keeps the microphone closed
  engine::Event<> TouchesLost;  // whatever a finger was holding is let go

 private:
  engine::Preferences& stored_;
  SessionOwner& session_;
  BackgroundPlay& background_;
  std::optional<engine::Stopwatch> away_;  // the clocks rest meanwhile
};

}  // namespace app
