#include "render/scene/adaptive_resolution.h"

#include <algorithm>

namespace render {
namespace {

constexpr double Window = 1;                       // seconds between two judgements
constexpr double Late = 1.25;                      // times the wanted length
constexpr double ManyLate = 0.25, FewLate = 0.04;  // of the frames
constexpr double LeastCalm = 4, MostCalm = 64;     // seconds
constexpr double SoonAfter = 5;  // a step up that doesn't hold so long was one too many

}  // namespace

int AdaptiveResolution::PercentFor(int chosen, double frame, double wanted) {
  if (frame < Window) {  // else the game was away
    seconds_ += frame;
    ++frames_;
    late_ += frame > wanted * Late;
  }
  if (seconds_ >= Window) Judge();
  below_ = std::clamp(below_, 0, std::max(0, (chosen - Least + Step - 1) / Step * Step));
  return std::max(std::min(chosen, Least), chosen - below_);
}

void AdaptiveResolution::Judge() {
  const double share = static_cast<double>(late_) / frames_;
  sinceRaised_ += seconds_;
  calm_ = share <= FewLate ? calm_ + seconds_ : 0;
  if (share >= ManyLate) {
    if (sinceRaised_ < SoonAfter) needsCalm_ = std::min(needsCalm_ * 2, MostCalm);
    below_ += Step;
  } else if (calm_ >= needsCalm_) {
    calm_ = 0;
    if (below_ == 0) {
      needsCalm_ = LeastCalm;
    } else {
      below_ = std::max(0, below_ - Step);
      sinceRaised_ = 0;
    }
  }
  seconds_ = 0;
  frames_ = late_ = 0;
}

}  // namespace render
