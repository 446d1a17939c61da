/*
 * Plays runs of the game and turns what they find into an exit code: with no words the fixed runs
 * and a new seed, with "long" or "learn" a row of seeds, with "shorten" a search for a smaller
 * plan that still fails, else one run told aloud. For many runs PlayAll gets two callbacks, one
 * that hands out plans until it returns none and one that feeds outcomes to Totals. Totals prints
 * a failure as soon as it is added and keeps the sums for the end.
 */
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fmt/format.h>
#include <iterator>
#include <random>
#include <span>
#include <unistd.h>

#include "dice/custom_table.h"
#include "dice/fixed_runs.h"
#include "dice/scene.h"
#include "dice/series.h"
#include "engine/core/clock.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/worker.h"

namespace {

constexpr const char* Usage =
    "dice\n"
    "Plays the fixed runs, and one that nobody has seen yet.\n"
    "dice long [HOURS] [PROCESSES] [FIRST SEED] [about=company]\n"
    "Plays new seeds on all cores for so many hours of the game in all, and tells what didn't "
    "hold; about one thing only, half an hour at a time.\n"
    "dice learn [HOURS] [PROCESSES] [FIRST SEED]\n"
    "The same, and writes down what has always come of what, for \"long\" to miss it.\n"
    "dice shorten SEED [HOURS] [players=...] [about=...] [luck=...] [deeds=...]\n"
    "Looks for the fewest kinds of bad luck and the fewest deeds that still lead there.\n"
    "dice SEED [HOURS] [players=2] [about=company] [luck=cut,slow] [deeds=12.0:talk,...]\n"
    "Plays one run and tells each deed; with \"-v\" behind it, the client's own log too.\n";

using dice::Outcome, dice::Plan;

struct Totals {
  double Hours = 0;
  int Runs = 0, Findings = 0;
  std::map<std::string, dice::Run::Count> Counts;
  dice::CustomTable Customs;

  void Add(const Outcome& outcome) {
    ++Runs;
    // Hours are counted per player: two players in a run of 1.5 hours make 3.
    Hours += outcome.Hours * PlayersOf(outcome.Played);
    for (const auto& [name, count] : outcome.Counts) {
      Counts[name].Done += count.Done;
      Counts[name].Tried += count.Tried;
    }
    if (!outcome.Customs.empty()) Customs.AddRun(outcome.Customs);
    if (!outcome.Finding) return;
    ++Findings;
    fmt::print("\nDICE {} failed at {:.2f} h:\n{}\nThe last deeds:\n", LineOf(outcome.Played),
               outcome.Hours, *outcome.Finding);
    for (const std::string& line : outcome.Diary) fmt::print("{}\n", line);
    std::fflush(stdout);
  }
  // What many runs together miss.
  void CompareCustoms() {
    const std::string broken = Customs.Broken(engine::ReadTextFile(TORNVALE_DICE_CUSTOMS));
    if (broken.empty()) return;
    // However many customs are broken, they add one finding, which is enough to change the exit
    // code.
    ++Findings;
    fmt::print("\nDICE {:.1f} h have not been as they used to be:\n{}", Hours, broken);
  }
  // Counts holds deeds and results side by side: a name that was ever tried is a deed, one without
  // tries is something that came of them. Requests are passed over in the second list and printed
  // last from EveryRequest(), so that one never made still shows, with 0.
  void TellDeeds() const {
    fmt::print("\nWhat he did, and how often he tried:\n");
    for (const auto& [name, count] : Counts)
      if (count.Tried > 0) fmt::print("{:28} {:7} of {:7}\n", name, count.Done, count.Tried);
    fmt::print("\nWhat came of it:\n");
    std::string windows;
    for (const auto& [name, count] : Counts) {
      if (count.Tried > 0 || name.starts_with(dice::Accomplished::Request)) continue;
      if (name.starts_with(dice::Accomplished::Window))
        windows +=
            fmt::format(" {} {}", name.substr(dice::Accomplished::Window.size()), count.Done);
      else
        fmt::print("{:28} {:7}\n", name, count.Done);
    }
    fmt::print("\nWindows, and how often he had them open:{}\n", windows);
    std::string requests;
    for (const std::string_view name : dice::Accomplished::EveryRequest()) {
      const auto asked = Counts.find(std::string(dice::Accomplished::Request) + std::string(name));
      requests += fmt::format(" {} {}", name, asked == Counts.end() ? 0 : asked->second.Done);
    }
    fmt::print("\nRequests, and how often he made them:{}\n\n", requests);
  }
  void Tell(double seconds) const {
    fmt::print("DICE {} runs, {:.1f} h of play in {:.0f} s, {} findings\n", Runs, Hours, seconds,
               Findings);
  }
};

std::uint64_t NewSeed() {
  return std::random_device{}();
}

int Cores() {
  return static_cast<int>(std::max(1L, sysconf(_SC_NPROCESSORS_ONLN)));
}

int Check(const std::filesystem::path& game) {
  const engine::Stopwatch watch;
  std::vector<Plan> plans{{.Seed = NewSeed(), .Hours = 1}};
  const std::uint64_t newOne = plans.front().Seed;
  for (const char* line : dice::FixedRuns) plans.push_back(dice::PlanOf(line));
  fmt::print("DICE the new seed is {}\n", newOne);
  Totals totals;
  bool newFails = false;
  std::size_t at = 0;
  dice::PlayAll(
      game, Cores(), [&] { return at < plans.size() ? std::optional(plans[at++]) : std::nullopt; },
      [&](const Outcome& outcome) {
        totals.Add(outcome);
        newFails |= outcome.Finding && outcome.Played.Seed == newOne;
      });
  totals.Tell(watch.Seconds());
  if (!newFails) return totals.Findings > 0;
  // Chance alone must hold up nobody who has changed something else.
  const bool forgiven = std::getenv("CI") != nullptr;
  fmt::print("DICE the new seed {} has found something{}\n", newOne,
             forgiven ? "; this is no failure here, but mend it" : "");
  // With CI set, the new seed's own finding is let off: alone it gives 1 > 1 and exit code 0, but
  // with a failing fixed run beside it 2 > 1 still fails.
  return totals.Findings > (forgiven ? 1 : 0);
}

// Among the runs that do everything, some are about one thing.
std::string SubjectOf(std::uint64_t seed) {
  // One seed in four gets a scene, and the scenes take turns: seed 12 gives 12 / 4 = 3, so row 3
  // modulo the number of rows, while 13 gives an empty name.
  constexpr std::uint64_t Every = 4, Scenes = std::size(dice::SceneRows);
  return std::string(seed % Every == 0 ? dice::SceneRows[seed / Every % Scenes].Name : "");
}

// Hands out seeds one after another until the planned hours reach what was asked for. The sum
// grows when a plan is handed out, not when it ends, so that runs still being played are counted
// already; the last plan may overshoot it.
int PlayLong(const std::filesystem::path& game, double hours, int atOnce, std::uint64_t seed,
             const std::string& about, bool learns) {
  const engine::Stopwatch watch;
  Totals totals;
  double planned = 0;
  dice::PlayAll(
      game, atOnce,
      [&]() -> std::optional<Plan> {
        if (planned >= hours) return std::nullopt;
        Plan plan{.Seed = seed, .About = about.empty() && !learns ? SubjectOf(seed) : about};
        ++seed;
        // A scene brings its own length and one player. Otherwise a run gets its share of what is
        // left, between one and four hours: with 8 at once, 100 hours left give 12.5, cut to 4; 16
        // left give 2; 4 left give 0.5, raised to 1.
        if (const dice::SceneRow* scene = dice::FindScene(plan.About))
          plan.Hours = scene->Hours, plan.Players = 1;
        else  // the last ones are short, so that no core waits long for another
          plan.Hours = std::clamp((hours - planned) / atOnce, 1.0, 4.0);
        // Nobody starts the game anew while he sleeps.
        if (plan.About == "night") plan.Luck = Plan::Names{"away", "cut", "hidden", "slow"};
        planned += plan.Hours * PlayersOf(plan);
        return plan;
      },
      [&](const Outcome& outcome) { totals.Add(outcome); });
  totals.TellDeeds();
  if (learns) {
    const std::string customs = totals.Customs.Learnt();
    engine::WriteFile(TORNVALE_DICE_CUSTOMS, std::as_bytes(std::span(customs)));
  } else {
    totals.CompareCustoms();
  }
  totals.Tell(watch.Seconds());
  return totals.Findings > 0;
}

int PlayAloud(const std::filesystem::path& game, Plan plan) {
  plan.Aloud = true;
  const Outcome outcome = dice::PlayOne(game, plan);
  fmt::print("{:.2f} h, {:016x}\n{}\n", outcome.Hours, outcome.Checksum,
             outcome.Finding.value_or("All has held."));
  return outcome.Finding ? 1 : 0;
}

// Clients wait until the disk has what they store, nearly each minute of play: here for nothing.
void KeepFoldersInMemory() {
  constexpr const char* Memory = "/dev/shm";
  constexpr std::uintmax_t Enough = std::uintmax_t{1} << 30;
  std::error_code missing;
  // With an error code passed in, a system without this folder throws nothing, and TMPDIR stays as
  // it was. The 0 below also keeps a TMPDIR that somebody has already set.
  const auto space = std::filesystem::space(Memory, missing);
  if (!missing && space.available >= Enough) setenv("TMPDIR", Memory, 0);
}

}  // namespace

int main(int count, char** arguments) {
  engine::WorkAtOnce();
  KeepFoldersInMemory();
  const std::filesystem::path game = TORNVALE_SAMPLE_GAME;
  std::vector<std::string> words(arguments + 1, arguments + count);
  // Taken out wherever it stands, since the other words are read by position.
  const bool logs = std::erase(words, "-v") > 0;
  if (words.empty()) return Check(game);
  // A word that is missing or isn't a number gives the default, so "long" alone means 1000 hours,
  // one process per core and a random first seed.
  const auto number = [&words](std::size_t at, double otherwise) {
    return at < words.size() ? engine::ParseNumber(words[at]).value_or(otherwise) : otherwise;
  };
  const bool learns = words[0] == "learn";
  if (words[0] == "long" || learns) {
    constexpr std::string_view About = "about=";
    std::string about;
    if (words.back().starts_with(About)) {
      about = words.back().substr(About.size());
      words.pop_back();
    }
    return PlayLong(game, number(1, 1000), static_cast<int>(number(2, Cores())),
                    static_cast<std::uint64_t>(number(3, static_cast<double>(NewSeed()))), about,
                    learns);
  }
  const bool shortens = words[0] == "shorten";
  if (shortens) words.erase(words.begin());
  if (words.empty() || words[0].starts_with('-')) {
    std::fputs(Usage, stdout);
    return 0;
  }
  std::string line;
  for (const std::string& word : words) line += (line.empty() ? "" : " ") + word;
  Plan plan = dice::PlanOf(line);
  plan.Logs = logs;
  if (!shortens) return PlayAloud(game, plan);
  // Shortening starts from an outcome that has failed, so the whole plan is played once first.
  const Outcome found = dice::PlayOne(game, plan);
  if (!found.Finding) {
    fmt::print("All has held.\n");
    return 0;
  }
  // This Totals serves only for the way Add prints a failure; its sums are dropped.
  Totals().Add(dice::Shorten(game, found));
  return 1;
}
