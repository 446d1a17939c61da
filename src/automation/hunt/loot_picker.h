#pragma once

#include <cstdint>
#include <vector>

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

// Fetches what lies around, one thing after the other, and leaves what he doesn't get. Part of the
// `AutoHuntEngine`.
class LootPicker {
 public:
  explicit LootPicker(AutoHuntCallbacks& app) : app_(app) {}

  void Forget();
  bool IsAtIt() const { return wanted_ != 0; }
  void PutOff() { wanted_ = 0; }                     // a fight goes first; that is no failure
  void BreakOff() { brokenOff_ = true; }             // he does something else on his way there
  static constexpr float Reach = 15, AtHisFeet = 4;  // m
  // `any`: whatever he likes, not only those kinds. True: he is at it.
  bool Step(const HuntSelf& self, bool any, const std::vector<std::uint32_t>& kinds, float reach,
            double now);

 private:
  struct Left {
    std::uint32_t Id;
    double Until;
  };
  void LeaveThere(std::uint32_t id, double now);

  AutoHuntCallbacks& app_;
  std::uint32_t wanted_ = 0;  // 0: nothing
  engine::Vec2 at_{0};
  float nearest_ = 0;  // m, that he has come to it
  double since_ = 0;   // when he last got nearer
  bool brokenOff_ = false;
  std::vector<Left> left_;
  std::vector<HuntThing> things_;
};

}  // namespace automation
