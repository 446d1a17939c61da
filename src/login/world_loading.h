#pragma once

#include <string>

#include "net/session/session_state.h"

namespace login {

// How far the way into the world has come, from the join to the first sight of it. Owned by the
// app; whoever opens the world sets the values. Real seconds.
struct WorldLoading {
  static constexpr double HoldTime = 0.4;  // so that the gauge can fill up

  bool WorldReady = false;
  double HoldUntil = -1;    // the world shows from here on
  bool Builds = false;      // what is near doesn't stand yet
  double BuildsSince = -1;  // below 0: it hasn't begun
  bool RebirthLoading = false;
  std::string Failure;  // the world can't be opened: the way ends at the loading screen

  double LoadingScreenStart = -1;  // below 0: it doesn't show

  bool IsWorldLoading(net::SessionState state, bool dataReady, double now) const;
  float Progress(net::SessionState state, double now) const;  // 0 to 1
};

}  // namespace login
