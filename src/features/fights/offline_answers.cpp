/*
 * Answers the own character's cast wishes locally, by raising the same kinds of records that the
 * rest of the client listens to. OnSession has to run first, because Cast and BeginBuff work on
 * the session that it stores. A cast on a target is played as a chain of delayed actions, with a
 * buff beside it for timed skills; a cast on a place is one action, raised at once.
 */
#include "features/fights/offline_answers.h"

#include <algorithm>
#include <chrono>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_chain.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "rules/skill_use.h"

namespace features {

using std::chrono::milliseconds;

void FightAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::CastSkill>([this](const net::CastSkill& wish) {
    const gamedata::SkillRow* skill = data_.Data().SkillById(wish.Skill);
    if (!skill) return;
    // Each step of a chain by itself, as it comes from a server.
    milliseconds wait{0};
    for (const gamedata::SkillRow* step : gamedata::SkillChain(
             *skill, [this](std::uint32_t id) { return data_.Data().SkillById(id); })) {
      // The delay is the summed time of the steps before: with steps of 500 and 700 ms, the first
      // goes out after 0, the second after 500, a third after 1200. The target is copied, since
      // the wish is gone when the step runs.
      session_->After(wait, [this, step, target = wish.TargetId] { Cast(*step, target); });
      wait += milliseconds(step->PreparationTime + step->CastTime + step->ActionTime);
    }
    if (skill->TimedBuff) BeginBuff(*skill);
  });
  session.Answer<net::CastSkillAt>([this](const net::CastSkillAt& wish) {
    const gamedata::SkillRow* skill = data_.Data().SkillById(wish.Skill);
    if (!skill) return;
    // Target 0 keeps Cast from adding hits.
    Cast(*skill, 0, rules::LeadsThere(*skill) ? std::optional(wish.Target) : std::nullopt);
  });
}

void FightAnswers::Cast(const gamedata::SkillRow& skill, std::uint32_t targetId,
                        const std::optional<net::PlaceF>& slide) const {
  constexpr std::uint32_t FirstDamage = 321;
  net::ActionStarted started;
  started.SkillId = skill.Id;
  started.CasterId = session_->OwnCharacter().UniqueId;
  started.TargetId = targetId;
  started.Slide = slide;
  const bool strikes = targetId != 0 && skill.Strikes();
  // A skill with 0 hits still strikes once; one with 3 deals 321, 322 and 323.
  for (int i = 0; strikes && i < std::max(1, skill.Hits); ++i)
    started.Hits.push_back({.TargetId = targetId,
                            .Flags = net::HitRecord::Critical,
                            .Damage = FirstDamage + static_cast<std::uint32_t>(i)});
  started.HitsPerTarget = static_cast<std::uint8_t>(started.Hits.size());
  session_->Raise(started);
}

// Only for a look at it.
void FightAnswers::BeginBuff(const gamedata::SkillRow& skill) {
  constexpr milliseconds Begins{500}, Lasts{4000};
  constexpr std::uint32_t FirstToken = 30000;
  // Counting up gives each buff its own token, by which the end names the buff that began.
  const std::uint32_t token = FirstToken + ++buffs_;
  session_->After(Begins, [this, token, id = skill.Id] {
    net::BuffBegan begun;
    begun.TargetId = session_->OwnCharacter().UniqueId;
    begun.SkillId = id;
    begun.Token = token;
    session_->Raise(begun);
  });
  session_->After(Begins + Lasts, [this, token] { session_->Raise(net::BuffEnded{{token}}); });
}

}  // namespace features
