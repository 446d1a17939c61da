#pragma once

#include <memory>

#include "automation/hunt/auto_hunt_callbacks.h"
#include "automation/quest/quest_atlas.h"

namespace automation {

class AutoHunt;
class MapWalker;

// Leads him to where a quest goes on, as a tap on the map does. Whoever strikes him on the way is
// fought for a while, if he may hunt. Part of the `AutoQuest`.
class QuestWalk {
 public:
  QuestWalk(MapWalker& walker, AutoHunt& hunt) : walker_(walker), hunt_(hunt) {}

  enum class State : std::uint8_t { Goes, Arrived, NoWay, Elsewhere };  // the last: by hand
  void Begin(double now);                                               // anew
  State Step(const QuestWalkGoal& goal, float near, const HuntSelf& self, double now);
  void End();
  bool Defends(const HuntSelf& self, double now);  // true: he is at it
  bool IsElsewhere() const;                        // the player has himself led to another place

  // He defends himself, and does nothing else by himself.
  void StandGuard(const HuntSelf& self);

 private:
  bool IsLed() const { return way_.use_count() > 1; }

  MapWalker& walker_;
  AutoHunt& hunt_;
  // The walker shares it as long as it leads. True: that was all it could do; else something has
  // turned him away, such as a thing on the ground.
  std::shared_ptr<bool> way_;
  bool fights_ = false;
  bool lent_ = false;  // he hunts for that alone
  double foughtAt_ = 0, next_ = 0;
  int tries_ = 0;
  float nearest_ = 0;
  std::uint16_t dungeon_ = 0;  // where he was then
};

}  // namespace automation
