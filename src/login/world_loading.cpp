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
  // How much stands can't be told: the gauge comes ever nearer to the next of these marks.
  constexpr double Entered = 0.6, Built = 0.9;
  const auto near = [](double share, double waited) { return share * (1 - std::exp(-waited)); };
  if (state != InGame && now >= HoldUntil)
    return static_cast<float>(near(Entered, std::max(0.0, now - LoadingScreenStart) / 0.3));
  const double built = BuildsSince < 0 ? 0 : near(Built - Entered, now - BuildsSince);
  const double left = now < HoldUntil ? std::min((HoldUntil - now) / HoldTime, 1.0) : 1;
  return static_cast<float>(1 - (1 - Entered - built) * left);
}

}  // namespace login
