#include "login/world_loading.h"

#include <algorithm>
#include <cmath>

namespace login {

using enum net::SessionState;

bool WorldLoading::IsWorldLoading(net::SessionState state, bool dataReady, double now) const {
  if (state == JoiningGame || state == LoadingWorld) return true;
  if (state != InGame) return false;
  return WorldReady ? now < HoldUntil : dataReady;
}

float WorldLoading::Progress(net::SessionState state, double now) const {
  constexpr double Entered = 0.6;  // the rest fills up once the world is open
  if (now < HoldUntil) {
    const double left = std::clamp((HoldUntil - now) / HoldTime, 0.0, 1.0);
    return static_cast<float>(Entered + (1 - Entered) * (1 - left));
  }
  if (state == InGame) return Entered;
  const double waited = std::max(0.0, now - LoadingScreenStart);
  return static_cast<float>(Entered * (1 - std::exp(-waited / 0.3)));
}

}  // namespace login
