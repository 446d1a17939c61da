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
  void ChangePlace() { jumped_ = true; }  // by a scroll, a gate or a revival
  // `struck`: somebody is at him, whom he may fight first.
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
  bool jumped_ = false;
};

}  // namespace automation
