/*
 * Counts the time, experience, kills, deaths and finds of a hunt and turns them into a view with
 * figures per hour and what is left to the next level. Events add to the counters as they come,
 * but only while ran_ is set. Tick decides about ran_ each half second, adds up the time and has
 * the view filled anew about once a second. Kills and finds arrive only after Join, experience
 * only after OnSession.
 */
#include "automation/company/hunt_statistics.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <utility>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/powersave/hunt_exp_statistics.h"
#include "automation/powersave/hunt_spoils.h"
#include "engine/core/clock.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/object_row.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/session/game_session.h"
#include "rules/revival.h"

namespace automation {

void HuntStatistics::Join(HuntSpoils& spoils) {
  killed_ = spoils.Killed.Subscribe([this](std::uint32_t monster) {
    if (!ran_) return;
    ++kills_;
    lastKill_ = monster;
    // A kill and its experience may come in either order, so each handler keeps its last monster
    // for the other. If 120 from monster 7 comes first, lastLesson_ is {7, 120} and the kill of 7
    // takes the 120 from there; otherwise the handler of experience finds 7 in lastKill_.
    if (lastLesson_.first == monster) ExperienceAKill = lastLesson_.second;
  });
  found_ = spoils.Found.Subscribe([this](std::uint32_t, int pieces) {
    if (ran_) items_ += pieces;
  });
}

void HuntStatistics::OnSession(net::GameSession& session) {
  heard_.clear();
  // Of those whom his party kills he learns, too.
  heard_.push_back(session.On<net::ExpChanged>([this](const net::ExpChanged& change) {
    if (!ran_) return;
    learnt_ += change.Experience;
    lastLesson_ = {change.SourceId, change.Experience};
    // lastKill_ is 0 until the first kill, so without the test for 0 experience that names no
    // source would pass for that of a kill.
    if (change.SourceId != 0 && change.SourceId == lastKill_) ExperienceAKill = change.Experience;
  }));
  // He may have risen again before the next tick.
  heard_.push_back(session.On<net::EntityStateChanged>([this](const auto& change) {
    if (change.Kind == net::EntityStateChanged::Change::Life) NoticeLife();
  }));
}

// Counts the change from alive to dead, not the state. wasDead_ is kept up to date without a hunt
// as well, so a death that both the event and Tick notice counts once, and one from before the
// hunt isn't added at its start.
void HuntStatistics::NoticeLife() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const bool dead = own && rules::IsDead(*own);
  if (!std::exchange(wasDead_, dead) && dead && ran_) ++deaths_;
}

void HuntStatistics::Begin() {
  seconds_ = 0;
  learnt_ = ExperienceAKill = 0;
  kills_ = deaths_ = items_ = 0;
  lastKill_ = 0;
  lastLesson_ = {};
}

void HuntStatistics::OnOtherCharacter() {
  Begin();
  ran_ = begun_ = on_ = wasDead_ = false;
  view_ = {};
}

void HuntStatistics::Tick(double) {
  constexpr double Every = 0.5, TellsEvery = 1;
  const double now = services_.Time.Time();
  if (now - now_ < Every && now >= now_) return;
  // A clock that was set back adds nothing instead of taking time away.
  const double passed = std::max(0.0, now - std::exchange(now_, now));
  const bool wants = services_.Settings.Extras().Statistics;
  // Both flags can only fall here, before the time is added: a hunt that has just ended gets
  // nothing more.
  begun_ = begun_ && wants && services_.Hunt.IsHunting();
  ran_ = ran_ && begun_;
  if (ran_) seconds_ += passed;  // also on the way from one place to another
  if (!services_.App.Self()) return;
  on_ = permit_.Ask(wants);
  // After a lost line his rights come later than he does: that begins nothing anew.
  if (on_ && services_.Hunt.IsHunting() && !std::exchange(begun_, true)) Begin();
  // begun_ outlives a refused permit, ran_ doesn't. The counters then stand still and later go on
  // from where they were.
  ran_ = on_ && begun_;
  NoticeLife();
  if (now - told_ < TellsEvery) return;
  told_ = now;
  Tell();
}

void HuntStatistics::Tell() {
  view_.Shown = on_;
  view_.Running = ran_;
  view_.Premium = services_.Rights.PremiumSeconds() > 0;
  view_.Paused = ran_ && services_.Hunt.Now() != AutoHuntEngine::Mode::Fight;
  view_.TargetId = services_.Hunt.Target();
  view_.TargetName.clear();
  if (const auto target = services_.App.Monster(view_.TargetId))
    if (const auto* row = services_.Data.Data().ObjectById(target->Kind))
      view_.TargetName = services_.Data.LookUpText(row->NameKey);
  // The figures of a hunt that is over stay, since seconds_ goes back to 0 only in Begin.
  if (on_ && (ran_ || seconds_ > 0)) TellFigures();
  if (StagedView) StagedView(view_);
}

void HuntStatistics::TellFigures() {
  constexpr double LeastTime = 60;  // before that an hour's figures say nothing
  const auto whole = static_cast<int>(seconds_);
  // 3725 seconds give 01:02:05.
  view_.RunTime = fmt::format("{:02}:{:02}:{:02}", whole / 3600, whole / 60 % 60, whole % 60);
  view_.Kills = kills_;
  view_.Deaths = deaths_;
  view_.Items = items_;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own || seconds_ < LeastTime) return;
  view_.ExperienceAnHour = PerHour(static_cast<double>(learnt_), seconds_);
  view_.KillsAnHour = static_cast<std::int32_t>(std::lround(PerHour(kills_, seconds_)));
  const std::uint64_t level = services_.Data.Data().Levels->Experience(own->Level);
  // Both are unsigned: without the min, experience beyond the level's figure would wrap round to a
  // huge remainder instead of 0.
  const auto left = static_cast<double>(level - std::min(level, own->Exp));
  view_.HoursToLevel = learnt_ > 0 ? left / view_.ExperienceAnHour : -1;
  // Rounded up, as a part of a kill is still a kill: 1000 left at 300 each makes 4.
  view_.KillsToLevel =
      ExperienceAKill > 0
          ? static_cast<std::int32_t>(std::ceil(left / static_cast<double>(ExperienceAKill)))
          : -1;
}

}  // namespace automation
