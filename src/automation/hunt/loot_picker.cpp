/*
 * Fetches things from the ground one at a time: a call of Step either watches the thing already
 * asked for or chooses the nearest one with an open way and asks the app to pick it up. When he
 * gets no nearer for a while, the thing goes into a list that later choices pass over. One that
 * has vanished simply makes room for the next in the same call.
 */
#include "automation/hunt/loot_picker.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>
#include <utility>

namespace automation {

namespace {

constexpr float Nearer = 0.5f, Arm = 0.9f;  // m
constexpr std::ptrdiff_t Traced = 8;        // whether the way there is open costs time
constexpr double GetsOn = 5, LeftFor = 60;  // seconds
constexpr double ForGood = std::numeric_limits<double>::infinity();

}  // namespace

void LootPicker::Forget() {
  wanted_ = 0;
  left_.clear();
}

// An entry stays after its time is over, as long as the thing lies there, so that a second failure
// finds the first. Left at 100, a thing may be tried again from 160; failing then, it is left for
// good.
void LootPicker::LeaveThere(std::uint32_t id, double now) {
  // What has gone needn't be remembered.
  std::erase_if(left_, [this](const Left& one) { return !app_.IsThere(one.Id); });
  const auto known = std::ranges::find(left_, id, &Left::Id);
  if (known != left_.end())
    known->Until = ForGood;
  else
    left_.push_back({id, now + LeftFor});
}

bool LootPicker::Step(const HuntSelf& self, bool any, const std::vector<std::uint32_t>& kinds,
                      float reach, double now) {
  if (wanted_ != 0) {
    if (app_.IsThere(wanted_)) {
      const float away = glm::distance(at_, self.Place.At);
      const bool begins = std::exchange(brokenOff_, false);
      if (begins) app_.PickUp(wanted_);
      // Small steps add up, as `nearest_` stays until half a metre is gained: from 6 m, 5.6 m
      // changes nothing, but 5.4 m starts the five seconds anew.
      if (begins || away < nearest_ - Nearer) {  // he may walk slowly
        since_ = now;
        nearest_ = away;
      }
      if (now - since_ < GetsOn) return true;
      LeaveThere(wanted_, now);
    }
    wanted_ = 0;
  }
  any = any && !app_.PetPicks();
  if (!any && kinds.empty()) return false;
  things_.clear();
  app_.ListThings(things_, reach);
  std::erase_if(things_, [&](const HuntThing& one) {
    const auto left = std::ranges::find(left_, one.Id, &Left::Id);
    // He may have some already, and room beside them.
    const bool needed = std::ranges::find(kinds, one.Kind) != kinds.end();
    const bool liked = any && one.Liked && (!self.BagFull || one.Gold);
    return !(needed || liked) || (left != left_.end() && now < left->Until);
  });
  const auto away = [&self](const HuntThing& one) { return glm::distance(one.At, self.Place.At); };
  const auto traced =
      things_.begin() + std::min(Traced, static_cast<std::ptrdiff_t>(things_.size()));
  std::ranges::partial_sort(things_, traced, {}, away);
  // What has fallen behind a wall waits until he comes by on the other side.
  const auto nearest = std::find_if(things_.begin(), traced, [&](const HuntThing& one) {
    // The way is checked only up to an arm's length before the thing: at 9 m, nine tenths of it.
    // Closer than `Arm` the share is 0, which also keeps the division from a distance of 0.
    const float rest = 1 - Arm / std::max(away(one), Arm);
    return app_.IsWayOpen(self.Place.At + (one.At - self.Place.At) * rest);
  });
  if (nearest == traced) return false;
  wanted_ = nearest->Id;
  at_ = nearest->At;
  nearest_ = away(*nearest);
  brokenOff_ = false;
  since_ = now;
  app_.PickUp(wanted_);
  return true;
}

}  // namespace automation
