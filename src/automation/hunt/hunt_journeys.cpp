/*
 * Moves the hunter about outside the plain fight: along with a leader, back to his field, and to
 * town to restock or to end the hunt. The mode and a few flags carry the state from tick to tick:
 * LeaveForTown resets them, GoToTown walks, RunErrands takes over on arrival if restocks_ is set,
 * and GoBack returns him to the field. DefendsOnTheWay is shared by these walks, so that attackers
 * hold him up only for a limited time.
 */
#include <algorithm>
#include <utility>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/hunt/town_trips.h"

// How he goes along with somebody, gets back to his field, and to town when he can't hunt any more.
namespace automation {

namespace {

constexpr double EndsWithin = 5, LongestFight = 20, WalksBetween = 10, LedAgain = 5;  // seconds
constexpr double TriesAgain = 5 * 60, LooksForNeeds = 2;
constexpr int MostWays = 3, MostTrips = 3;
constexpr float Bearable = 0.5f;                                         // of his health
constexpr float IsThere = 5, GotOn = 20, NearBy = 30, StillThere = 200;  // m

}  // namespace

void AutoHuntEngine::Rise(const HuntSelf& self) {
  SetMode(Mode::Fight);
  const bool tooMany = death_.Rise(now_);
  arrived_ = false;
  if (tooMany) {
    LeaveForTown("HUNT_DEATHS");
    town_.HearRevival();  // a return point lies in town
  } else if (restocks_) {
    // He died on the way to restock, so the trip begins anew from where he rises.
    SetOutToRestock();
    town_.HearRevival();
  } else if (DistanceBetween(self.Place, ground_.Centre) > ground_.Range + NearBy) {
    SetMode(Mode::Travel);
  }
}

void AutoHuntEngine::LookAround(const HuntSelf& self) {
  if (mode_ != Mode::Fight || DistanceBetween(self.Place, ground_.Centre) <= ground_.Range + NearBy)
    return;
  // He goes back if the field was given to him, or if he is in town, which is no field; otherwise
  // the field moves to him.
  if (isOrdered_ || (lead_ && lead_->Centre) || app_.IsInTown()) return SetMode(Mode::Travel);
  ground_.Centre = self.Place;  // the player has brought him to another field
  hasArea_ = false;
}

// Whoever strikes him is fought for a while; then he walks on for a while.
bool AutoHuntEngine::DefendsOnTheWay(const HuntSelf& self) {
  // defends_ marks the start of a fight and times both spans: begun at 100 s, it may last until
  // 120, and the next may begin at 130.
  if (fight_.Target() == 0) {
    if (self.Busy || !IsStruck(self) || now_ - defends_ < LongestFight + WalksBetween) return false;
    ChooseTarget(self, true);
    if (fight_.Target() == 0) return false;
    defends_ = now_;
  }
  if (now_ - defends_ < LongestFight) {
    if (Fight(self)) return true;
    if (IsStruck(self)) ChooseTarget(self, true);
    return fight_.Target() != 0;
  }
  EndFight();
  return false;
}

// With somebody who goes on. He may end what he is nearly done with, but runs after nobody, and
// turns to whoever strikes him only when it gets dangerous: they come along.
void AutoHuntEngine::GoAlong(const HuntSelf& self) {
  if (!std::exchange(hurries_, true) && fight_.Target() != 0) {
    if (ownChoice_)
      defends_ = now_;
    else if (fight_.HitLately(now_) || IsStruck(self))
      defends_ = now_ - LongestFight + EndsWithin;
    else
      EndFight();
  }
  if (self.Reads) return;
  if (self.Rides) {
    if (fight_.Target() != 0) EndFight();
    isFree_ = true;
    return;
  }
  if (Despairs(self)) return;
  const bool struck = IsStruck(self);
  if (!struck && !self.Busy && KeepsUp(self)) return;
  const bool turns = fight_.Target() != 0 || self.Health < Bearable;
  if (turns && DefendsOnTheWay(self)) return;
  if (!struck && !self.Busy && Restocks()) return;
  isFree_ = !self.Busy;
}

void AutoHuntEngine::GoBack(const HuntSelf& self) {
  const float away = DistanceBetween(self.Place, ground_.Centre);
  // With a range of 30 m he has arrived 15 m from the centre; for small ranges 5 m is the least.
  if (away <= std::max(IsThere, ground_.Range / 2)) {
    app_.StopWalking();
    return SetMode(Mode::Fight);
  }
  const bool isLed = lead_ && lead_->Centre;
  // A scroll leads to where he has set out from, for this trip alone.
  const bool mayRead = restocked_ && DistanceBetween(left_, ground_.Centre) <= StillThere;
  if (DefendsOnTheWay(self) || self.Busy || self.Reads ||
      (mayRead && trips_ && trips_->ReadsBack(ground_.Centre)))
    return;
  if (isLed) {
    isFree_ = true;
    return;
  }
  const HuntPlace next = trips_ ? trips_->NextPlace(self.Place, ground_.Centre) : ground_.Centre;
  const bool turns = DistanceBetween(next, std::exchange(onTheWay_, next)) > 0;
  const float left = WayBetween(app_, self.Place, ground_.Centre);
  // A new stage, or more than 20 m gained on the way left at the last mark, counts as progress and
  // gives him all his tries again.
  if (turns || left < farthest_ - GotOn) {
    farthest_ = left;
    ways_ = 0;
  }
  if (!turns && (app_.IsLed() || now_ - led_ < LedAgain)) return;
  // Three leads without progress are given out; the fourth time he goes to town instead.
  if (ways_++ == MostWays) return LeaveForTown("TOWN_FAILED", "WALK_NO_WAY");
  led_ = now_;
  app_.LeadTo(next, 0);
}

// ---- Trips

bool AutoHuntEngine::Restocks() {
  // needsSeen_ limits the look at his needs to once in 2 s.
  if (!trips_ || !trips_->MayGo() || now_ - needsSeen_ < LooksForNeeds) return false;
  needsSeen_ = now_;
  if (!trips_->IsWorthIt()) return false;
  SetOutToRestock();
  return true;
}

void AutoHuntEngine::SetOutToRestock() {
  LeaveForTown({});
  // Must follow LeaveForTown, which clears the flag. The next call needs trips_ to be set.
  restocks_ = true;
  trips_->SetOut();
}

bool AutoHuntEngine::RunErrands() {
  using enum TownTrips::State;
  switch (trips_->Step()) {
    case Runs:
      return true;
    case Waits:
      return false;
    case Away:
      errands_ = false;
      town_.Begin(now_);
      return true;
    case Done: {
      // Asked before hadDraughts_ is cleared. If he is still dry or his weapon does not work, the
      // hunt ends rather than sending him back unfit.
      const bool stillDry = IsDry();
      restocks_ = hadDraughts_ = false;
      if (app_.WeaponWorks() && !stillDry) {
        SetMode(Mode::Travel);
        restocked_ = true;
        return true;
      }
      End("HUNT_SUPPLIES", {});
      return true;
    }
    case Failed:
      break;
  }
  const TownTrips::Reason why = trips_->WhyFailed();
  End(why.Key, why.Value);
  return true;
}

void AutoHuntEngine::LeaveForTown(std::string_view why, std::string_view value) {
  EndFight();
  SetMode(Mode::Town);
  why_ = why;
  whyValue_ = value;
  waitsUntil_ = 0;
  tries_ = 0;
  restocks_ = false;
  // GoBack compares this with the field's centre: if the field has since moved more than 200 m, he
  // does not read his way back.
  left_ = ground_.Centre;
  town_.Begin(now_);
}

void AutoHuntEngine::GoToTown(const HuntSelf& self) {
  if (now_ < waitsUntil_) {
    DefendsOnTheWay(self);
    return;
  }
  if (std::exchange(waitsUntil_, 0.0) != 0) town_.Begin(now_);
  using enum WayToTown::State;
  const WayToTown::State state = town_.Step(self, fight_.Target() != 0 || IsStruck(self), now_);
  if (state == Fights) {
    if (fight_.Target() == 0) ChooseTarget(self, true);
    Fight(self);
    return;
  }
  if (fight_.Target() != 0) EndFight();
  // The first two failures each bring a pause of five minutes, in which he still defends himself;
  // the third ends the hunt. Only the first is told to the player.
  if (state == Fails && ++tries_ < MostTrips) {
    waitsUntil_ = now_ + TriesAgain;
    if (tries_ == 1) app_.Say("TOWN_LATER");
    return;
  }
  if (state == Goes) return;
  if (state == Arrived && restocks_) {
    app_.StopWalking();
    errands_ = true;
    return;
  }
  // Arrival with restocks_ set has returned above, so here the trip itself failed, and the empty
  // reason it set out with is replaced.
  if (std::exchange(restocks_, false)) why_ = "TOWN_FAILED", whyValue_ = "WALK_NO_WAY";
  End(why_, whyValue_);
}

void AutoHuntEngine::End(std::string_view why, std::string_view value) {
  StopAutoHunt();
  app_.Say(why, value);
  Ended.Raise({why, value, {}});
}

}  // namespace automation
