#pragma once

#include <functional>
#include <optional>

#include "devtools/staging/moment.h"
#include "devtools/staging/stage.h"
#include "engine/preferences/trial.h"
#include "options/game_options.h"
#include "realm/desk/dice.h"

namespace devtools {

// Stands around a smoke check, a tour or a film. Nothing of it outlasts it: all scenes end, and
// clock, dice, window size, hooks, options and the own character are as before. No preference
// reaches the disk meanwhile, so that a client who is killed leaves nothing either. Where a server
// is, no request gets there.
class StagedRun {
 public:
  enum class Where { Alone, AlsoOnline };
  // Throws where a server is that there may not be.
  explicit StagedRun(Stage& stage, Where where = Where::Alone);
  StagedRun(const StagedRun&) = delete;
  ~StagedRun();

  bool GoesOn() const;  // false: the world has ended, or a server has come

 private:
  Stage& stage_;
  const bool online_;
  const std::function<void(const net::Packet&)> captured_;
  const std::function<void(const net::Packet&, bool)> logged_;
  const options::GameOptions options_;
  const double scale_;
  const int captureRate_, width_, height_;
  std::optional<realm::Dice> dice_;
  std::optional<Moment> before_;  // none: no character was there
  const engine::PreferencesTrial stored_;
};

// A run that a launch asks for: it begins so many seconds after everybody stands there, guarded,
// and ends with the world. Nothing where a server is.
void AddRun(Stage& stage, std::string_view name, double seconds,
            std::function<engine::Routine(const Words&)> run);

}  // namespace devtools
