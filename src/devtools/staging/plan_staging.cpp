/*
 * Gives the auto-hunt plans and figures to show: a plan for stat points, goals for skills, and
 * statistics of a hunt. The plans are written into the shared MacroExtras through ChangeExtras,
 * and PutOwn supplies the points they would spend. Each of these scenes logs whether HuntRights
 * blocks its feature, and returns a TakeBack for what it set. AddPlanStaging binds them to their
 * switches, along with one that just opens the extras.
 */
#include "devtools/staging/plan_staging.h"

#include <algorithm>
#include <fmt/format.h>

#include "automation/company/hunt_statistics.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/window/hunt_windows.h"
#include "devtools/staging/extras_staging.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/windows/skills/skill_catalog.h"

namespace devtools {
namespace {

using automation::HuntFeature;
using automation::MacroExtras;

void Log(const Stage& stage, const std::string& what, HuntFeature kind) {
  const auto block = stage.Get<automation::HuntRights>().CheckAutoHuntAllowed(kind);
  engine::AppendLogLine(fmt::format("FAKEMACRO {}, block {}", what, automation::NameOf(block)));
}

// What can't be read stays as it is.
void ReadPlan(MacroExtras::StatPart& stats, std::string_view plan) {
  // These values are stored in stats.Plan, and TextOf relies on them: 0 and 1 index its names, and
  // 2 is written as a ratio.
  enum { Strength, Intellect, Ratio };
  const auto colon = plan.find(':');
  stats.On = true;
  // "int" alone means intellect, and a colon makes a ratio. Any other word, an empty one too,
  // means strength.
  stats.Plan = plan == "int" ? Intellect : colon == std::string_view::npos ? Strength : Ratio;
  if (stats.Plan != Ratio) return;
  const auto read = [](std::string_view side, int& value) {
    // Both sides are kept within 0 and 10: "3:15" becomes 3 and 10, while "3:x" sets 3 and keeps
    // the intellect that was there.
    value = std::clamp(engine::ParseInteger<int>(side).value_or(value), 0, 10);
  };
  read(plan.substr(0, colon), stats.Strength);
  read(plan.substr(colon + 1), stats.Intellect);
}

std::string TextOf(const MacroExtras::StatPart& stats) {
  constexpr std::string_view Plans[] = {"STR", "INT"};
  return stats.Plan < 2 ? std::string(Plans[stats.Plan])
                        : fmt::format("{}:{}", stats.Strength, stats.Intellect);
}

}  // namespace

TakeBack StageStatPlan(const Stage& stage, std::string_view plan) {
  constexpr std::uint16_t Points = 9;
  TakeBack points = PutOwn(stage, &net::OwnCharacterState::StatPoints, Points);
  std::string text;
  // The callback fills `text`, which the log line below reads, so it has to have run when
  // ChangeExtras returns.
  TakeBack planned = ChangeExtras(stage, [&](MacroExtras& extras) {
    ReadPlan(extras.Stats, plan);
    text = TextOf(extras.Stats);
  });
  Log(stage, fmt::format("auto-stats {} with {} points", text, Points), HuntFeature::Stats);
  return AllOf({std::move(points), std::move(planned)});
}

TakeBack StageFakeSkillUpPlan(const Stage& stage) {
  constexpr std::uint32_t Points = 500;
  constexpr int Levels = 3;
  constexpr std::size_t Skills = 2;
  TakeBack points = PutOwn(stage, &net::OwnCharacterState::SkillPoints, Points);
  hud::SkillCatalog catalog(stage.Get<gamedata::GameDataContext>());
  std::size_t goals = 0;
  TakeBack planned = ChangeExtras(stage, [&](MacroExtras& extras) {
    // Replaces the whole plan, so goals from before don't mix with the staged ones.
    extras.SkillUp = {.On = true, .Goals = {}};
    for (const net::MasteryLevel& known : stage.Own().Masteries) {
      // A mastery's goal counts from its present level: one at 20 gets 23 as its goal.
      extras.SkillUp.Goals.push_back(
          {.Mastery = true, .Id = known.Mastery, .Level = known.Level + Levels});
      const auto skills = catalog.Of(known.Mastery);
      // Takes at most two skills of a mastery, fewer if it has fewer. A skill is named by the id
      // of its first level, and its goal is level 3 or its last level if that is lower. Two
      // masteries with two skills or more each make 2 x (1 + 2) = 6 goals.
      for (const auto& skill : skills.first(std::min(Skills, skills.size())))
        extras.SkillUp.Goals.push_back({.Mastery = false,
                                        .Id = skill.Levels.front()->Id,
                                        .Level = std::min(Levels, skill.Levels.back()->Level)});
    }
    goals = extras.SkillUp.Goals.size();
  });
  Log(stage, fmt::format("skill-up plan with {} goals", goals), HuntFeature::SkillUp);
  return AllOf({std::move(points), std::move(planned)});
}

TakeBack StageHuntFigures(const Stage& stage, std::int64_t experience) {
  auto& statistics = stage.Get<automation::HuntStatistics>();
  statistics.ExperienceAKill = experience;
  // Reads ExperienceAKill anew at each call, so a later change of it shows in the figures. The
  // reference to the statistics is kept until the take-back clears this function.
  statistics.StagedView = [&statistics](automation::HuntStatisticsView& view) {
    constexpr int Kills = 412, KillsAnHour = 325, KillsToLevel = 980;
    view.Shown = view.Running = true;
    view.RunTime = "01:16:04";
    // The figures agree with each other: 412 kills in 1:16:04 are about 325 an hour. With 12345
    // experience a kill that makes 4012125 an hour.
    view.Kills = Kills;
    view.KillsAnHour = KillsAnHour;
    view.ExperienceAnHour = static_cast<double>(statistics.ExperienceAKill) * KillsAnHour;
    view.KillsToLevel = KillsToLevel;
    // The cast keeps the fraction: 980 / 325 is about 3.02 hours, where whole numbers would give
    // 3.
    view.HoursToLevel = static_cast<double>(KillsToLevel) / KillsAnHour;
    view.Deaths = 1;
    view.Items = 87;
  };
  TakeBack planned = ChangeExtras(stage, [](MacroExtras& extras) { extras.Statistics = true; });
  Log(stage, fmt::format("statistics: {} EXP a kill", experience), HuntFeature::Statistics);
  return [&statistics, planned = std::move(planned)] {
    statistics.StagedView = nullptr;
    planned();
  };
}

void AddPlanStaging(Stage& stage) {
  using enum app::SwitchMoment;
  constexpr double UntilHeStands = 6;
  stage.Scene(
      "-fakeautostats", SpawnsPlaced,
      [&stage](const Words& words) { return StageStatPlan(stage, words.Value()); }, UntilHeStands);
  stage.Scene(
      "-fakeskillup", SpawnsPlaced, [&stage] { return StageFakeSkillUpPlan(stage); },
      UntilHeStands);
  stage.Scene(
      "-fakemacrostats", SpawnsPlaced,
      [&stage](const Words& words) {
        constexpr std::int64_t Otherwise = 12'345;
        const auto experience = words.ValueOr(Otherwise);
        // 0 and negative numbers are replaced by the default, so the rate an hour stays above
        // zero.
        return StageHuntFigures(stage, experience > 0 ? experience : Otherwise);
      },
      UntilHeStands);
  // Only opens the extras with the given word and changes no plan, so there is nothing to take
  // back.
  stage.Scene(
      "-fakemacroextras", SpawnsPlaced,
      [&stage](const Words& words) {
        stage.Hud().Windows.CloseWindow("Ombrelis");
        stage.Get<automation::HuntWindows>().Window().OpenExtras(words.Value());
      },
      UntilHeStands);
}

}  // namespace devtools
