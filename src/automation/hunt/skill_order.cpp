/*
 * Keeps at most one request for a skill open and judges by time whether it has gone unanswered.
 * Ask opens it, Waits has to be called regularly to let it lapse, and the Hear methods close it
 * early.
 */
#include "automation/hunt/skill_order.h"

#include <algorithm>
#include <utility>

namespace automation {

namespace {

constexpr double AnswersWithin = 1.5, RestsFor = 10, Between = 0.3;  // seconds

}  // namespace

void SkillOrder::Forget() {
  asked_ = missed_ = 0;
  last_ = -1;
  rests_.clear();
}

bool SkillOrder::IsReady(std::uint32_t skill, double now) const {
  const auto rest = std::ranges::find(rests_, skill, &Resting::Skill);
  return skill != 0 && (rest == rests_.end() || now >= rest->Until) && app_.MayCast(skill);
}

bool SkillOrder::Ask(std::uint32_t skill, double now) {
  if (!app_.Cast(skill)) {
    Rest(skill, now);
    return false;
  }
  asked_ = skill;
  since_ = last_ = now;
  return true;
}

bool SkillOrder::Waits(double now, bool comesNearer) {
  if (asked_ != 0 && comesNearer) since_ = now;
  // Asked at 10, a skill that stays silent is dropped at 11.5 and may be asked for again. A second
  // silence makes it rest. `missed_` outlasts that rest, so one more silence afterwards is enough,
  // unless HearBegun clears it.
  if (asked_ != 0 && now - since_ >= AnswersWithin) {
    const std::uint32_t again = asked_;
    if (missed_ == asked_)
      HearRefused(now);
    else
      asked_ = 0;  // a step that he made then may have ended it
    missed_ = again;
  }
  return asked_ != 0 || now - last_ < Between;
}

void SkillOrder::HearRefused(double now) {
  if (asked_ != 0) Rest(std::exchange(asked_, 0), now);
}

void SkillOrder::Rest(std::uint32_t skill, double now) {
  std::erase_if(rests_, [&](const Resting& one) { return one.Skill == skill || now >= one.Until; });
  rests_.push_back({skill, now + RestsFor});
}

}  // namespace automation
