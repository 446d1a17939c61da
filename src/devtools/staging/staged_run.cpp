/*
 * Wraps a staged run so that what it changes is put back afterwards. A StagedRun records hooks,
 * options, clock, dice, window size and, in the world, the own character when it is built, and
 * restores them when it is destroyed. AddRun registers a switch whose routine waits, holds such a
 * guard and starts the run on the player.
 */
#include "devtools/staging/staged_run.h"

#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/log/log.h"
#include "options/options_store.h"
#include "realm/realm.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

// Called from the first member initializer, so it throws before anything is recorded or replaced.
// The destructor does not run for an object that was never finished, and there is nothing for it
// to undo.
Stage& Checked(Stage& stage, bool alone) {
  if (alone && stage.Session().IsOnline()) throw std::runtime_error("only without a server");
  return stage;
}

engine::Routine Guard(Stage& stage, double seconds,
                      const std::function<engine::Routine(const Words&)> run, const Words words) {
  co_await engine::Seconds(seconds);
  // Checked after the wait, as the world may have ended or a server come meanwhile. This also
  // keeps the guard below from throwing.
  if (!stage.InWorld() || stage.Session().IsOnline()) co_return;
  const StagedRun guard(stage);
  const engine::RoutineHandle running = stage.Player().Start(run(words));
  // The guard lives in this routine's frame, so waiting for the run to end is what delays the
  // restoring until then.
  co_await engine::Until([&running] { return !running; });
}

}  // namespace

void AddRun(Stage& stage, std::string_view name, double seconds,
            std::function<engine::Routine(const Words&)> run) {
  stage.App().Switches.Add(
      {.Name = name,
       .Takes = app::SwitchRow::Kind::Either,
       .At = app::SwitchMoment::SpawnsPlaced,
       .Act = [&stage, name, seconds, run = std::move(run)](const std::string&) {
         stage.App().Start(Guard(stage, seconds, run, stage.Launched().For(name)));
       }});
}

StagedRun::StagedRun(Stage& stage, Where where)
    : stage_(Checked(stage, where == Where::Alone)),
      online_(stage.Session().IsOnline()),
      captured_(stage.Session().CaptureRequests),
      logged_(stage.Session().PacketLogHook),
      options_(stage.Get<options::OptionsStore>().Current()),
      scale_(stage.App().OwnEngine().Time().Scale()),
      captureRate_(stage.App().OwnEngine().Time().CaptureRate()),
      width_(stage.App().OwnEngine().Screen().Width()),
      height_(stage.App().OwnEngine().Screen().Height()),
      stored_(stage.App().OwnEngine().Stored()) {
  if (stage_.InWorld()) before_.emplace(stage_);
  stage_.Ask([this](realm::Realm& realm, realm::Client&) { dice_ = realm.Dice; });
  if (!online_) return;
  // A hook that is already set stays; otherwise an empty one takes the requests.
  if (!captured_) stage_.Session().CaptureRequests = [](const net::Packet&) {};
  stage_.ActsOnline = true;
}

StagedRun::~StagedRun() {
  // Scenes are taken back before the character is restored, so that what they undo cannot
  // overwrite the restored state. Both steps go through Guarded, since an exception leaving a
  // destructor would end the program.
  engine::Guarded([this] { stage_.Back(); });
  if (before_ && stage_.InWorld() && GoesOn())
    engine::Guarded([this] {
      const Moment now(stage_);
      before_->Return(stage_, now, now);
    });
  if (dice_) stage_.Ask([this](realm::Realm& realm, realm::Client&) { realm.Dice = *dice_; });
  stage_.ActsOnline = false;
  stage_.Session().CaptureRequests = captured_;
  stage_.Session().PacketLogHook = logged_;
  // stored_ is a member and is destroyed only after this body, so it is still held while the
  // options are set back.
  stage_.Get<options::OptionsStore>().SetCurrentOptions(options_, false);
  engine::Clocks& time = stage_.App().OwnEngine().Time();
  time.SetScale(scale_);
  time.SetCaptureRate(captureRate_);
  engine::Display& screen = stage_.App().OwnEngine().Screen();
  if (screen.Width() != width_ || screen.Height() != height_) screen.Resize(width_, height_);
}

// A run begun alone goes on while the session is alone, one begun online while it is not: with
// online_ false, IsAlone() must be true.
bool StagedRun::GoesOn() const {
  const net::GameSession& session = stage_.Session();
  return session.State() == net::SessionState::InGame && session.IsAlone() != online_;
}

}  // namespace devtools
