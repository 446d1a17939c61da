#include "automation/hunt/way_to_town.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace automation {

namespace {

constexpr double LongestFight = 20, ReadsWithin = 40, BreaksOff = 2, Between = 5;  // seconds
constexpr int MostScrolls = 3, MostWalks = 3;
constexpr float Middle = 40;  // m

}  // namespace

void WayToTown::Begin(double now) {
  scrolls_ = walks_ = 0;
  reads_ = jumped_ = false;
  fightsUntil_ = now + LongestFight;
  read_ = walked_ = now - ReadsWithin;
}

// Monsters graze within its reach, too: who comes on foot goes on to its middle.
bool WayToTown::IsInTown(const HuntSelf& self) const {
  const auto town = app_.NearestTown();
  return town && DistanceBetween(self.Place, *town) <= (jumped_ ? TownReaches : Middle);
}

bool WayToTown::IsCalm(const HuntSelf& self) {
  constexpr float Notices = 30;  // m
  near_.clear();
  app_.ListMonsters(near_);
  return std::ranges::none_of(near_, [&self](const HuntMonster& one) {
    return glm::distance(one.At, self.Place.At) < Notices;
  });
}

WayToTown::State WayToTown::Step(const HuntSelf& self, bool struck, double now) {
  if (IsInTown(self)) return State::Arrived;
  if (self.Reads && now - read_ < ReadsWithin) return State::Goes;
  if (struck && now < fightsUntil_) return State::Fights;
  const auto town = app_.NearestTown();
  const bool near = town && DistanceBetween(self.Place, *town) <= TownReaches;
  if (!near && now - read_ < BreaksOff)
    return State::Goes;  // the bar shows once the server has agreed
  if (!near && scrolls_ < MostScrolls && app_.HasReturnScroll() && IsCalm(self)) return Read(now);
  return town ? Walk(*town, now) : State::Fails;
}

// Among monsters he walks on until he is alone, and then stands still for it.
WayToTown::State WayToTown::Read(double now) {
  if (app_.IsLed()) {
    app_.StopWalking();
    --walks_;
    walked_ = now - Between;
    return State::Goes;
  }
  ++scrolls_;
  reads_ = app_.ReadReturnScroll();
  if (!reads_) return State::Goes;
  read_ = now;
  fightsUntil_ = now + LongestFight;  // whoever broke it off is fought first
  return State::Goes;
}

WayToTown::State WayToTown::Walk(const HuntPlace& town, double now) {
  if (app_.IsLed() || now - walked_ < Between) return State::Goes;
  if (walks_ == MostWalks) return State::Fails;
  ++walks_;
  reads_ = jumped_ = false;
  walked_ = now;
  app_.LeadTo(town, 0);
  return State::Goes;
}

}  // namespace automation
