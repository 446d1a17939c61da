/*
 * Works through the player's list of goals, one level and one question at a time. When a tick is
 * due, it goes down the list, has the rules judge the next level of each goal and sends the first
 * one that can be had now. The answer comes back through the session's events to Hear, which frees
 * the way for the next question or lets a refused goal rest. asked_ ties both halves together:
 * from 0 on, a question is open.
 */
#include "automation/company/skill_plan.h"

#include "automation/hunt/hunt_settings.h"
#include "features/growth/practice.h"
#include "features/growth/skill_pause.h"
#include "features/own/own_character.h"
#include "features/skills/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "net/guard/skill_pause.h"
#include "net/records/characters.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "rules/learning.h"

namespace automation {

namespace {

constexpr double Between = 2, AnswersWithin = 60, RestsFor = 600;  // seconds

}  // namespace

void SkillPlan::OnSession(net::GameSession& session) {
  // A question put to an earlier session gets no answer in this one, so it is dropped, and its
  // subscriptions go before the new ones are made.
  asked_ = -1;
  heard_.clear();
  heard_.push_back(session.On<net::SkillLearned>(
      [this](const net::SkillLearned& answer) { Hear(answer.Result); }));
  heard_.push_back(session.On<net::MasteryRaised>(
      [this](const net::MasteryRaised& answer) { Hear(answer.Result); }));
  heard_.push_back(session.On<net::SkillUpPaused>([this](const auto&) { asked_ = -1; }));
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { asked_ = -1; }));
}

void SkillPlan::OnOtherCharacter() {
  asked_ = -1;
  rests_.clear();
}

void SkillPlan::Hear(const net::Result& answer) {
  if (asked_ < 0) return;  // the player has asked himself
  asked_ = -1;
  // Mastery and skill ids may be the same number, hence the flag in the key. Refused at 100 s, a
  // goal is passed over until 700 s.
  if (!answer.Done()) rests_[{wish_.Mastery, wish_.Id}] = now_ + RestsFor;
}

int SkillPlan::LevelOf(const Goal& goal) const {
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  if (goal.Mastery) return rules::MasteryLevelOf(own, goal.Id);
  const gamedata::SkillRow* skill = services_.Data.Data().SkillById(goal.Id);
  return skill ? rules::KnownLevel(own, services_.Tables, *skill) : 0;
}

// Leaves in next what has to be sent: the mastery's own id or, for a skill, the id of the row that
// follows his present level.
SkillPlan::Can SkillPlan::Try(const Goal& goal, std::uint32_t& next) const {
  const int level = LevelOf(goal);
  if (level >= goal.Level) return Can::NotYet;
  const auto rest = rests_.find({goal.Mastery, goal.Id});
  if (rest != rests_.end() && now_ < rest->second) return Can::NotYet;
  const net::OwnCharacterState& own = *services_.Own.OwnCharacter();
  next = goal.Id;
  if (!goal.Mastery) {
    const gamedata::SkillRow* skill = services_.Data.Data().SkillById(goal.Id);
    const gamedata::SkillRow* row =
        skill ? services_.Info.NextSkillLevelRow(*skill, level) : nullptr;
    if (!row) return Can::NotYet;
    next = row->Id;
  }
  // This only works out the answer from his present state; Tick does the sending.
  const net::Result answer =
      goal.Mastery
          ? rules::PlanAnswer(own, services_.Tables, net::RaiseMastery{next}).Message.Result
          : rules::PlanAnswer(own, services_.Tables, net::LearnSkill{next}).Message.Result;
  if (answer.Done()) return Can::Now;
  return answer.Code == rules::NotEnoughPoints ? Can::Later : Can::NotYet;
}

// What he can't learn yet for another reason than its price lets the next one go first.
void SkillPlan::Tick(double now) {
  now_ = now;
  if (now < next_) return;
  next_ = now + Between;
  const auto& plan = services_.Settings.Extras().SkillUp;
  // Try and LevelOf use the own character without a check, so this one has to come first.
  if (!permit_.Ask(plan.On) || !services_.Own.OwnCharacter() ||
      services_.Pause.SkillUpWaitSeconds() > 0 || (asked_ >= 0 && now - asked_ < AnswersWithin))
    return;
  for (const Goal& goal : plan.Goals) {
    std::uint32_t next = 0;
    const Can can = Try(goal, next);
    // Going on here would let a cheaper goal further down spend the points that this one is
    // waiting for.
    if (can == Can::Later) return;
    if (can != Can::Now) continue;
    asked_ = now;
    wish_ = goal;
    return goal.Mastery ? services_.Practice.RaiseMastery(next) : services_.Practice.Learn(next);
  }
}

}  // namespace automation
