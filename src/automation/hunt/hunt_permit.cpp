#include "automation/hunt/hunt_permit.h"

#include <utility>

namespace automation {

// Rights come a moment after the world: at first nothing is said.
bool HuntPermit::Ask(bool on) {
  if (!app_.Self()) {
    wasAsked_ = ran_ = false;
    return false;
  }
  const AutoHuntBlock block = app_.CheckAutoHuntAllowed(kind_);
  const bool runs = on && block == AutoHuntBlock::None;
  const bool isNew = std::exchange(wasAsked_, true) && !wasOn_;
  if (on && !runs && (ran_ || isNew)) app_.ShowAutoHuntRefusal(kind_, block);
  wasOn_ = on;
  ran_ = runs;
  return runs;
}

}  // namespace automation
