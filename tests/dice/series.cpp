#include "dice/series.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <span>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "support/temporary_folder.h"

namespace dice {
namespace {

constexpr char Between = '\t';

// In the child, which ends here: a line for each thing to tell.
[[noreturn]] void Report(const std::filesystem::path& game, const Plan& plan,
                         const std::filesystem::path& to) {
  Run run(plan, game);
  const auto finding = run.Play();
  std::string text;
  const auto tell = [&text](std::string_view what, std::string value) {
    std::ranges::replace(value, '\n', '\v');
    text += fmt::format("{}{}{}\n", what, Between, value);
  };
  tell("hours", fmt::format("{}", run.Hours()));
  tell("sum", fmt::format("{}", run.Checksum()));
  for (const std::string& line : run.Diary()) tell("diary", line);
  for (const std::string& deed : run.Done()) tell("done", deed);
  for (const std::string& luck : run.Luck()) tell("luck", luck);
  for (const auto& [name, count] : run.Counts())
    tell("count", fmt::format("{},{},{}", count.Done, count.Tried, name));
  if (finding) tell("finding", *finding);
  engine::WriteFile(to, std::as_bytes(std::span(text)));
  std::_Exit(0);
}

Outcome Read(const Plan& plan, const std::filesystem::path& from, int status) {
  Outcome outcome{.Played = plan};
  if (status != 0)
    outcome.Finding = WIFSIGNALED(status)
                          ? fmt::format("The client died of signal {}", WTERMSIG(status))
                          : fmt::format("The client ended with {}", status);
  if (!exists(from)) return outcome;
  const std::string text = engine::ReadTextFile(from);
  for (const std::string_view line : engine::SplitLines(text)) {
    const auto at = line.find(Between);
    if (at == line.npos) continue;
    const std::string_view what = line.substr(0, at);
    std::string value(line.substr(at + 1));
    std::ranges::replace(value, '\v', '\n');
    if (what == "hours") outcome.Hours = engine::ParseNumber(value).value_or(0);
    if (what == "sum") outcome.Checksum = engine::ParseInteger<std::uint64_t>(value).value_or(0);
    if (what == "diary") outcome.Diary.push_back(value);
    if (what == "done") outcome.Done.push_back(value);
    if (what == "luck") outcome.Luck.insert(value);
    if (what == "finding") outcome.Finding = value;
    if (what == "count") {
      const auto parts = engine::Split(value, ',');
      outcome.Counts[std::string(parts.at(2))] = {engine::ParseInteger<int>(parts[1]).value_or(0),
                                                  engine::ParseInteger<int>(parts[0]).value_or(0)};
    }
  }
  return outcome;
}

// What went wrong, whatever its numbers are.
std::string KindOf(const std::string& finding) {
  std::string kind = finding.substr(0, finding.find('\n'));
  std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
  return kind.substr(0, 60);
}

}  // namespace

void PlayAll(const std::filesystem::path& game, int atOnce,
             const std::function<std::optional<Plan>()>& next,
             const std::function<void(const Outcome&)>& told) {
  const tests::TemporaryFolder folder;
  std::map<pid_t, std::pair<Plan, std::filesystem::path>> running;
  int number = 0;
  for (std::optional<Plan> plan = next(); plan || !running.empty();) {
    if (plan && static_cast<int>(running.size()) < atOnce) {
      const auto file = folder.Path() / std::to_string(++number);
      std::fflush(stdout);
      const pid_t child = fork();
      if (child == 0) Report(game, *plan, file);
      running.emplace(child, std::pair(*plan, file));
      plan = next();
      continue;
    }
    int status = 0;
    const pid_t ended = wait(&status);
    if (ended < 0) throw std::runtime_error("A run has got lost");
    const auto run = running.extract(ended);
    if (!run.empty()) told(Read(run.mapped().first, run.mapped().second, status));
  }
}

Outcome PlayOne(const std::filesystem::path& game, const Plan& plan) {
  std::optional<Plan> left = plan;
  Outcome outcome;
  PlayAll(
      game, 1, [&left] { return std::exchange(left, std::nullopt); },
      [&outcome](const Outcome& one) { outcome = one; });
  return outcome;
}

Outcome Shorten(const std::filesystem::path& game, Outcome found) {
  const std::string kind = KindOf(found.Finding.value());
  const auto stillFails = [&](const Plan& plan) {
    Outcome outcome = PlayOne(game, plan);
    if (!outcome.Finding || KindOf(*outcome.Finding) != kind) return false;
    outcome.Played = plan;
    found = std::move(outcome);
    return true;
  };
  Plan plan = found.Played;
  plan.Hours = found.Hours + 0.2;
  for (const std::string& luck : Plan::Names(found.Luck)) {
    Plan less = plan;
    less.Luck = found.Luck;
    less.Luck->erase(luck);
    if (stillFails(less)) plan = less;
  }
  // A half at a time, then a quarter, down to single ones.
  std::vector<std::string> deeds = found.Done;
  for (std::size_t length = std::max<std::size_t>(1, deeds.size() / 2);; length /= 2) {
    for (std::size_t from = 0; from < deeds.size();) {
      std::vector<std::string> fewer = deeds;
      const auto begin = fewer.begin() + static_cast<std::ptrdiff_t>(from);
      fewer.erase(begin,
                  begin + static_cast<std::ptrdiff_t>(std::min(length, deeds.size() - from)));
      Plan less = plan;
      less.Deeds.emplace(fewer.begin(), fewer.end());
      if (stillFails(less)) {
        deeds = std::move(fewer);
        plan = less;
        fmt::print("{} deeds\n", deeds.size());
        std::fflush(stdout);
      } else {
        from += length;
      }
    }
    if (length <= 1) return found;
  }
}

std::string LineOf(const Plan& plan) {
  std::string line = fmt::format("{} {:.3f}", plan.Seed, plan.Hours);
  if (plan.Luck) line += fmt::format(" luck={}", fmt::join(*plan.Luck, ","));
  if (plan.Deeds) line += fmt::format(" deeds={}", fmt::join(*plan.Deeds, ","));
  return line;
}

Plan PlanOf(std::string_view line) {
  Plan plan;
  const auto names = [](std::string_view list) {
    Plan::Names all;
    for (const std::string_view name : engine::Split(list, ','))
      if (!name.empty()) all.emplace(name);
    return all;
  };
  // Deeds have blanks in their names.
  if (const auto at = line.find(" deeds="); at != line.npos) {
    plan.Deeds = names(line.substr(at + 7));
    line = line.substr(0, at);
  }
  if (const auto at = line.find(" luck="); at != line.npos) {
    plan.Luck = names(line.substr(at + 6));
    line = line.substr(0, at);
  }
  const auto words = engine::Split(line, ' ');
  const auto seed = engine::ParseInteger<std::uint64_t>(words[0]);
  if (!seed) throw std::invalid_argument("Not a run: " + std::string(line));
  plan.Seed = *seed;
  if (words.size() > 1) plan.Hours = engine::ParseNumber(words[1]).value_or(1);
  return plan;
}

}  // namespace dice
