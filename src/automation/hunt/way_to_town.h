#pragma once

#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

// Brings the own character to town: by a scroll, else on foot. Part of whoever leads him.
class WayToTown {
 public:
  explicit WayToTown(AutoHuntCallbacks& app) : app_(app) {}

  enum class State : std::uint8_t { Fights, Goes, Arrived, Fails };
  void Begin(double now);
  void HearRevival() { jumped_ = true; }
  void ChangePlace() { jumped_ = jumped_ || reads_; }  // by the scroll, or by a gate on his way
  // `struck`: somebody is at him whom he may and can fight first.
  State Step(const HuntSelf& self, bool struck, double now);

 private:
  bool IsInTown(const HuntSelf& self) const;
  bool IsCalm(const HuntSelf& self);  // nobody is near enough to break off what he reads
  State Read(double now);
  State Walk(const HuntPlace& town, double now);

  AutoHuntCallbacks& app_;
  double fightsUntil_ = 0, read_ = 0, walked_ = 0;
  int scrolls_ = 0, walks_ = 0;
  std::vector<HuntMonster> near_;
  bool reads_ = false;   // the last thing that he has done to get there
  bool jumped_ = false;  // by that, or by a revival
};

}  // namespace automation
