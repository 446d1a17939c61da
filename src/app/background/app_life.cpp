/*
 * Carries the game through being left for another app, coming back and ending. away_ holds the
 * time of leaving and also marks that the app is away, so the same message twice changes nothing.
 * On leaving, the preferences are saved before the background steps are asked for; on coming back,
 * the waiting packets are handled before the listeners of Paused hear of it.
 */
#include "app/background/app_life.h"

#include <fmt/format.h>

#include "app/background/background_play.h"
#include "app/session/session_owner.h"
#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/preferences/preferences.h"
#include "engine/sound/sound.h"
#include "net/session/game_session.h"

namespace app {

// A voice call may begin or end there: of the game nothing is heard.
void AppLife::Tick() {
  if (away_) sounds_.SetPaused(true, background_.InVoiceCall());
}

void AppLife::AppPaused(bool paused) {
  if (paused == away_.has_value()) return;
  sounds_.SetPaused(paused, background_.InVoiceCall());
  const net::GameSession& session = session_.Session();
  if (paused) {
    TouchesLost.Raise();
    away_ = time_.Present();
    stored_.Save();
    engine::AppendLogLine(fmt::format(
        "App in the background ({}): the connection keeps itself alive", NameOf(session.State())));
    // If the game can't go on unseen yet, this just marks the steps as wanted, and StartService
    // begins them once the service runs.
    background_.Steps().SetBackgroundSteps(true, background_.GoesOn());
  } else {
    const double seconds = time_.Present() - *away_;
    away_.reset();
    engine::AppendLogLine(fmt::format("App back after {} s ({}, {} packets waiting)",
                                      engine::FormatNumber(seconds, "0"), NameOf(session.State()),
                                      session.PendingPackets()));
    // Must come before the steps are switched off below: CatchUp returns at once when they are no
    // longer wanted.
    background_.Steps().CatchUp();
  }
  Paused.Raise(paused);
  if (!paused) background_.Steps().SetBackgroundSteps(false, background_.GoesOn());
}

void AppLife::AppFocusChanged(bool focused) {
  if (!focused) TouchesLost.Raise();
}

void AppLife::AppQuitting() {
  // First the steps end, then the session closes, so that no step meets a closed session.
  background_.StopBackgroundWork();
  session_.Session().Close();
}

}  // namespace app
