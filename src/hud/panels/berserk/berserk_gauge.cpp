#include "hud/panels/berserk/berserk_gauge.h"

#include <algorithm>
#include <utility>

namespace hud {

namespace {

constexpr double PointFades = 1, GlowFades = 3;  // seconds

}  // namespace

// From the last one down.
void BerserkGauge::Show(int count) {
  burning_ = false;
  glow_ = SteadyHudFade(0);
  for (int i = 0; i < Points; ++i)
    points_[static_cast<std::size_t>(i)] = {.Lit = i >= Points - count};
  full_ = count >= Points;
}

void BerserkGauge::Begin(const Length& length, double now, const std::function<int(int)>& dice) {
  constexpr int Usual = 60, Pictures = 12;
  const double seconds = length.Staged > 0     ? length.Staged
                         : length.ByServer > 0 ? length.ByServer
                                               : Usual + std::max(length.Extra, 0);
  full_ = false;
  burning_ = true;
  untilServerEnds_ = length.ByServer == 0 && length.Staged <= 0;
  putOut_ = 0;
  since_ = now;
  step_ = seconds / Points;
  next_ = now + step_;
  for (Point& point : points_) {
    point.Offset = dice(Pictures);
    point.Burns = true;
    point.Ember = MakeHudFade(0, 1, now, PointFades);
  }
  glow_ = MakeHudFade(0, 1, now, GlowFades);
}

void BerserkGauge::PutOutNext(double at) {
  Point& point = points_[static_cast<std::size_t>(putOut_++)];
  point.Light = point.Ember = MakeHudFade(1, 0, at, PointFades);
  next_ = at + step_;
  if (putOut_ < Points) return;
  burning_ = false;
  glow_ = MakeHudFade(1, 0, at, GlowFades);
}

void BerserkGauge::Update(int count, bool berserk, const Length& length, double now,
                          const std::function<int(int)>& dice) {
  constexpr double Grace = 1;  // neither is known at the same moment as the other
  count = std::clamp(count, 0, Points);
  bool again = false;  // in the middle of a rage he has used up what he had gathered meanwhile
  if (const int before = std::exchange(count_, count); before != count) {
    if (count > 0 || before < 0)
      Show(count);
    else
      full_ = false;  // used up: they burn
    emptiedSince_ = count == 0 && before > 0 ? now : -1;
    again = berserk && before == Points && count == 0 && now > since_ + Grace;
  }
  const bool begins = berserk && !std::exchange(wasBerserk_, true) && !burning_;
  if (begins || again) Begin(length, now, dice);
  if (burning_ || berserk) emptiedSince_ = -1;
  if (emptiedSince_ >= 0 && now >= emptiedSince_ + Grace) {
    emptiedSince_ = -1;  // lost in another way
    Show(0);
  }
  if (berserk)
    calmSince_ = -1;
  else if (wasBerserk_ && calmSince_ < 0)
    calmSince_ = now;
  const bool over = calmSince_ >= 0 && now >= calmSince_ + Grace;
  if (over) {
    wasBerserk_ = false;
    calmSince_ = -1;
    const bool burnt = burning_;
    while (burning_) PutOutNext(now);
    // Another rage may have begun before the last one was over, or cost no points.
    if (count_ > 0 || !burnt) Show(count_);
  }
  while (burning_ && !untilServerEnds_ && now >= next_) PutOutNext(next_);
}

}  // namespace hud
