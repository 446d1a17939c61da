#pragma once

#include <optional>

#include "login/scene/stage_layout.h"

namespace login {

// The camera before the characters: comes closer at first, and glides to whoever is chosen.
class SelectCamera {
 public:
  struct Ways {
    float OverviewTime = 2;  // seconds of coming closer; 0: it stays back
    float Distance = 30;
  };
  void Begin(engine::Vec3 origin, const Ways& ways);
  // Goes on from another view.
  void TakeOver(const CameraPose& from);
  // `chosen` is the number of a character and where it is seen from; none: all of them.
  struct Chosen {
    int Index;
    CameraPose From;
  };
  CameraPose Step(const std::optional<Chosen>& chosen, float seconds);
  float Distance() const { return ways_.Distance; }

 private:
  static constexpr float GlideTime = 2;
  CameraPose Overview() const;

  engine::Vec3 origin_{0};
  Ways ways_;
  float overview_ = 0;  // 0 to 1, as the next
  float glide_ = 1;
  int target_ = -1;
  CameraPose from_, now_;
};

}  // namespace login
