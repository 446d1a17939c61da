#pragma once

#include <glm/geometric.hpp>
#include <optional>

#include "engine/core/geometry.h"

namespace automation {

// Tells from time to time that somebody hasn't come nearer to where he goes.
class QuestWalkProgressTracker {
 public:
  QuestWalkProgressTracker(double seconds, float nearer) : seconds_(seconds), nearer_(nearer) {}

  void Restart() { since_.reset(); }  // he goes elsewhere, or waits for something
  bool Misses(double now, float distance) {
    if (since_ && now - *since_ < seconds_) return false;
    const bool misses = since_ && distance > distance_ - nearer_;
    since_ = now;
    distance_ = distance;
    return misses;
  }

 private:
  double seconds_;
  float nearer_, distance_ = 0;
  std::optional<double> since_;
};

// What to do about it.
class QuestWalkStuckTracker {
 public:
  enum class Advice { GoOn, NewPlan, GiveUp };
  QuestWalkStuckTracker(int misses, int plans, float away)
      : mostMisses_(misses), mostPlans_(plans), away_(away) {}

  Advice Miss(engine::Vec2 at) { return ++misses_ < mostMisses_ ? Advice::GoOn : Stop(at); }
  void ComesNearer() { misses_ = 0; }
  // Something is plainly in the way: no use in waiting.
  Advice Stop(engine::Vec2 at) {
    misses_ = 0;
    if (!from_ || glm::length(at - *from_) >= away_) {
      from_ = at;
      plans_ = 0;
    }
    return ++plans_ > mostPlans_ ? Advice::GiveUp : Advice::NewPlan;
  }
  int Plans() const { return plans_; }  // since he last got on

 private:
  int mostMisses_, mostPlans_, misses_ = 0, plans_ = 0;
  float away_;
  std::optional<engine::Vec2> from_;
};

}  // namespace automation
