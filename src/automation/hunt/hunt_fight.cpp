/*
 * Carries on the fight with one monster from Begin to End, one Step at a time. Step measures how
 * long nothing has come of it; hits, ground gained and time spent busy or on the way hold that
 * clock back. Meanwhile he casts, or strikes when no cast is asked for, and now and then walks
 * closer. When Step returns false, the target is to be given up.
 */
#include "automation/hunt/hunt_fight.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>
#include <utility>

#include "automation/hunt/hunt_records.h"

namespace automation {

namespace {

// Minus infinity makes each wait since such a time already over: the first strike needs no special
// case, and HitLately is false before the first hit.
constexpr double Never = -std::numeric_limits<double>::infinity();
constexpr double StrikesAgain = 3, ApproachesAfter = 4, GivesUpAfter = 12, LongestWay = 60;
constexpr double KillsWithin = 10;  // of his last blow, or it was somebody else
constexpr float Beside = 2, InReach = 3, Nearer = 0.5f;  // m

}  // namespace

void HuntFight::Begin(std::uint32_t target, double now) {
  target_ = target;
  began_ = seen_ = idleSince_ = now;
  hit_ = struck_ = approached_ = Never;
  nearest_ = std::numeric_limits<float>::infinity();
  approaches_ = false;
}

void HuntFight::End() {
  if (std::exchange(approaches_, false)) app_.StopWalking();
  target_ = 0;
}

bool HuntFight::HitLately(double now) const {
  return target_ != 0 && now - hit_ < KillsWithin;
}

bool HuntFight::ComesNearer(float distance) {
  if (distance > nearest_ - Nearer) return false;
  nearest_ = distance;
  return true;
}

bool HuntFight::Step(const HuntSelf& self, const HuntMonster& target, const MacroSettings& settings,
                     bool strikes, bool casts, double now) {
  const float distance = glm::distance(self.Place.At, target.At);
  const bool nearer = ComesNearer(distance);
  const bool isLed = approaches_ && distance > InReach && (self.Walks || app_.IsLed());
  const double passed = now - std::exchange(seen_, now);
  if (nearer || isLed || self.Busy) idleSince_ += passed;
  if (self.Busy) {
    skills_.Stand(now);
    return true;
  }
  // Comes before isLed, so that even a walk still under way ends 60 s after the last hit or the
  // beginning.
  if (now - std::max(hit_, began_) >= LongestWay) return false;
  if (isLed) return true;
  if (std::exchange(approaches_, false)) struck_ = Never;  // he has forgotten it on the way
  if (now - idleSince_ >= GivesUpAfter) return false;
  // With nothing gained he sets out at about 4 and 8 idle seconds, and gives up at 12.
  if (now - idleSince_ >= ApproachesAfter && now - approached_ >= ApproachesAfter && strikes) {
    Approach(self, target, now);
    return true;
  }
  if (skills_.Waits(now, nearer)) return true;
  if (casts && CastNext(target, settings, now)) return true;
  if (strikes && now - struck_ >= StrikesAgain) {
    struck_ = now;
    app_.Strike(target_);
  }
  return true;
}

void HuntFight::Approach(const HuntSelf& self, const HuntMonster& target, double now) {
  approached_ = now;
  approaches_ = true;
  if (!app_.IsWayOpen(target.At)) return app_.LeadTo({target.At, self.Place.Dungeon}, Beside);
  const engine::Vec2 way = self.Place.At - target.At;
  const float length = glm::length(way);
  // From 10 m away the scale is 2 / 10, which ends 2 m from the target on his side. The test also
  // keeps a length of 0 out of the division.
  app_.WalkTo(length > Beside ? target.At + way * (Beside / length) : target.At);
}

bool HuntFight::CastNext(const HuntMonster& target, const MacroSettings& settings, double now) {
  if (settings.ImbueSkill != 0 && !app_.HasBuff(settings.ImbueSkill) &&
      skills_.IsReady(settings.ImbueSkill, now))
    return skills_.Ask(settings.ImbueSkill, now);
  const SkillCells& list = settings.AttackList(MonsterSort::Of(target.Rarity));
  const SkillCells cells = IsEmpty(list) ? app_.SlotAttacks() : list;
  const bool takeTurns = settings.OrderIndex == 1;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    // next_ may lie one past the last cell; the remainder brings it back to the first.
    const std::size_t cell = takeTurns ? (next_ + i) % cells.size() : i;
    if (!skills_.IsReady(cells[cell], now) || app_.HasBuff(cells[cell]) ||
        !skills_.Ask(cells[cell], now))
      continue;
    next_ = cell + 1;
    return true;
  }
  return false;
}

}  // namespace automation
