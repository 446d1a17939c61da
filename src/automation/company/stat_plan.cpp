/*
 * Spends free stat points one at a time by the player's plan. Once a second Tick checks the
 * permit, the free points and whether a question is open, lets NextStat choose and asks through
 * the character sheet. Word of the free points closes the question; without it, Tick asks again
 * after 60 s.
 */
#include "automation/company/stat_plan.h"

#include "automation/hunt/hunt_settings.h"
#include "features/growth/character_sheet.h"
#include "features/own/own_character.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "net/session/game_session.h"

namespace automation {

namespace {

constexpr double Between = 1, AnswersWithin = 60;  // seconds

}  // namespace

std::optional<net::RaisedStat> NextStat(const MacroExtras::StatPart& plan, int strength,
                                        int intelligence) {
  using enum net::RaisedStat;
  enum Plan { ByStrength, ByIntellect };
  if (plan.Plan == ByStrength) return Strength;
  if (plan.Plan == ByIntellect) return Intelligence;
  if (plan.Strength == 0 && plan.Intellect == 0) return std::nullopt;
  // Compares the two shares crosswise, without a division. For a plan of 3 to 1 with strength 30
  // and intelligence 12, 30 is less than 36, so strength goes up; at 36 strength both sides are
  // equal and intelligence is next.
  return plan.Intellect == 0 || strength * plan.Intellect < intelligence * plan.Strength
             ? Strength
             : Intelligence;
}

void StatPlan::OnSession(net::GameSession& session) {
  asked_ = -1;
  heard_.clear();
  heard_.push_back(session.On<net::OwnValue>([this](const net::OwnValue& told) {
    if (told.Kind == net::OwnValue::Which::StatPoints) asked_ = -1;
  }));
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { asked_ = -1; }));
}

void StatPlan::Tick(double now) {
  now_ = now;
  if (now < next_) return;
  next_ = now + Between;
  const auto& plan = services_.Settings.Extras().Stats;
  if (!permit_.Ask(plan.On)) return;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const net::CharacterStats* stats = services_.Own.Stats();
  // Stats may still be unknown when the character is there already, so both are checked.
  if (!own || own->StatPoints == 0 || !stats) return;
  if (asked_ >= 0 && now - asked_ < AnswersWithin) return;
  const auto next = NextStat(plan, stats->Strength, stats->Intelligence);
  if (!next) return;
  asked_ = now;
  services_.Sheet.Character().RaiseStat(static_cast<hud::CharacterInfoWindow::Stat>(*next));
}

}  // namespace automation
