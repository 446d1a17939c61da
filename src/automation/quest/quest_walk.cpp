/*
 * Leads the character to the place of a quest goal and lets him fight back on the way. Begin
 * clears the counts, then each Step checks in turn for arrival, for a walk the player has begun
 * himself and for a fight, and only then asks the walker for a route. A route counts as running
 * while the walker still holds copies of way_. End stops that route and gives the hunt back, and
 * it also runs before and after each fight.
 */
#include "automation/quest/quest_walk.h"

#include <limits>
#include <utility>

#include "automation/hunt/auto_hunt.h"
#include "automation/walk/map_walker.h"

namespace automation {

namespace {

constexpr double LongestFight = 20, HearsWithin = 4, WalksBetween = 10;  // seconds
constexpr double TriesAgain = 1, Recovers = 4;
constexpr int Attempts = 3;
constexpr float GotOn = 20, BesideSomebody = 40;  // m, and units of the world

}  // namespace

void QuestWalk::Begin(double now) {
  End();
  // Set 30 s back, the sum of both spans, so that the very first blow may be answered at once.
  foughtAt_ = now - LongestFight - WalksBetween;
  next_ = 0;
  tries_ = 0;
  // Any real distance is shorter than infinity, so the first Step that measures one takes it as
  // the mark to beat.
  nearest_ = std::numeric_limits<float>::infinity();
}

void QuestWalk::End() {
  if (IsLed()) walker_.StopRoute();
  way_.reset();
  const bool fought = std::exchange(fights_, false);
  // A hunt lent for the fight is handed back; one that ran already only loses the guard's ground.
  // Both flags are cleared on the way, so a second End does nothing more to the hunt.
  if (std::exchange(lent_, false))
    hunt_.Engine().ReturnHunt();
  else if (fought)
    hunt_.Engine().Take({});  // whoever hunted before goes on
}

bool QuestWalk::IsElsewhere() const {
  return !IsLed() && walker_.IsWalking() && !hunt_.World().IsLed();
}

void QuestWalk::StandGuard(const HuntSelf& self) {
  constexpr std::uint32_t Nobody = 0;
  hunt_.Engine().Take(HuntGround{self.Place, 0, {Nobody}, {}});
}

bool QuestWalk::Defends(const HuntSelf& self, double now) {
  AutoHuntEngine& engine = hunt_.Engine();
  const bool struck = engine.IsStruck();
  if (fights_) {
    // A hunt that has just begun hasn't heard of anybody yet.
    const double fights = now - foughtAt_;
    if ((struck || engine.Target() != 0 || fights < HearsWithin) && fights < LongestFight)
      return true;
    End();
    // Counts as if the fight had lasted its full 20 s. A fight broken off after 6 s is thus also
    // followed by 10 s of walking before the next may begin.
    foughtAt_ = now - LongestFight;
    return false;
  }
  if (!struck || now - foughtAt_ < LongestFight + WalksBetween ||
      hunt_.World().CheckAutoHuntAllowed(HuntFeature::Hunt) != AutoHuntBlock::None)
    return false;
  End();
  foughtAt_ = now;
  StandGuard(self);
  // The hunt is borrowed only if none runs, and lent_ remembers that for End. Whether he fights is
  // then read from the engine, so a loan that starts nothing doesn't hold up the walk.
  if (!engine.IsHunting()) lent_ = engine.LendHunt();
  fights_ = engine.IsHunting();
  return fights_;
}

QuestWalk::State QuestWalk::Step(const QuestWalkGoal& goal, float near, const HuntSelf& self,
                                 double now) {
  const HuntPlace& to = goal.Ground.Centre;
  const float away = DistanceBetween(self.Place, to);
  if (away <= near) {
    End();
    return State::Arrived;
  }
  if (IsElsewhere()) return State::Elsewhere;
  if (Defends(self, now)) return State::Goes;
  const float left = WayBetween(hunt_.World(), self.Place, to);
  // Getting 20 m closer than ever before, or a change of dungeon, clears the failed tries.
  // Nearest_ is set anew in both cases, because a distance from another dungeon is no measure
  // here.
  if (std::exchange(dungeon_, self.Place.Dungeon) != self.Place.Dungeon ||
      left < nearest_ - GotOn) {
    nearest_ = left;
    tries_ = 0;
  }
  if (IsLed() || now < next_) return State::Goes;
  // True means that the walker has ended the route by itself, yet he isn't near enough: the third
  // such end without progress is NoWay. A route dropped without either callback leaves it false
  // and is asked for again without being counted.
  if (way_ && *way_) {  // a slow line may have held him there
    way_.reset();
    next_ = now + Recovers;
    return ++tries_ == Attempts ? State::NoWay : State::Goes;
  }
  next_ = now + TriesAgain;
  way_ = std::make_shared<bool>(false);
  // Both callbacks set the same flag, since Step judges arrival by distance alone. Their copies of
  // way_ are also what IsLed counts, so they must keep holding it.
  walker_.WalkTo({.To = to.At,
                  .Dungeon = to.Dungeon,
                  .Label = goal.Label,
                  .Arrived = [way = way_] { *way = true; },
                  .Failed = [way = way_] { *way = true; },
                  .Short = goal.Is == QuestWalkGoal::Kind::Hunt ? 0 : BesideSomebody,
                  .Quiet = true});
  return State::Goes;
}

}  // namespace automation
