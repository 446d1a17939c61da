/*
 * Plays each plan in a forked child, which writes what happens to a file, and reads that file into
 * an Outcome once the child has ended. With several players the child becomes the realm and forks
 * a process for each of them, with a file for each. PlayAll keeps the children going and hands on
 * their outcomes; Shorten plays ever smaller plans for as long as the same kind of finding comes
 * back. The lines that Report writes must match what Read takes apart.
 */
#include "dice/series.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <fstream>
#include <sched.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

#include "dice/shared_land.h"
#include "dice/shared_world.h"
#include "engine/log/crash_report.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "support/temporary_folder.h"

namespace dice {
namespace {

constexpr char Between = '\t';

// A line for each thing to tell, written at once: whoever dies has told what led there.
class Report {
 public:
  explicit Report(const std::filesystem::path& to) : file_(to) {}
  void Tell(std::string_view what, std::string value) {
    // A value has to stay on one line, since Read goes line by line; there '\v' becomes a newline
    // again.
    std::ranges::replace(value, '\n', '\v');
    file_ << what << Between << value << std::endl;
  }

 private:
  std::ofstream file_;
};

std::string CrashOf(const std::filesystem::path& report) {
  return report.string() + ".crash";
}

void Play(const Plan& plan, World& world, int player, const std::filesystem::path& to) {
  engine::SetLogEcho(false);  // its thread would not live through the fork
  engine::WatchForCrashes(CrashOf(to));
  Report report(to);
  Run run(plan, world, player,
          [&report](std::string_view what, const std::string& value) { report.Tell(what, value); });
  for (const std::string& luck : run.Luck()) report.Tell("luck", luck);
  const auto finding = run.Play();
  report.Tell("hours", fmt::format("{}", run.Hours()));
  // Signed in the file: 2^64 - 1 is written as -1, and the cast in Read turns it back. Read also
  // takes this line as the sign that the run came to its end.
  report.Tell("sum", fmt::format("{}", static_cast<std::int64_t>(run.Checksum())));
  for (const auto& [name, count] : run.Counts())
    report.Tell("count", fmt::format("{},{},{}", count.Done, count.Tried, name));
  if (plan.About.empty()) report.Tell("customs", run.Customary());
  if (finding) report.Tell("finding", *finding);
  std::fflush(stdout);  // the process ends without
}

// For a report "5", player 0 writes "5.0" and player 1 "5.1"; "5" itself is for the realm of
// several players.
std::filesystem::path PartOf(const std::filesystem::path& report, int player) {
  return report.string() + "." + std::to_string(player);
}

// `status` is as wait gives it: signal 11 reads "died of signal 11", exit code 3 "ended with 3".
// The stack starts on a second line, which KindOf leaves out.
std::string DeathBy(int status, const std::filesystem::path& report) {
  const auto crash = engine::TakeCrashReport(CrashOf(report));
  return fmt::format("The client {} {}{}{}", WIFSIGNALED(status) ? "died of signal" : "ended with",
                     WIFSIGNALED(status) ? WTERMSIG(status) : WEXITSTATUS(status),
                     crash ? "\n" : "", crash ? crash->Stack : "");
}

// Players who take turns are a fifth quicker where the memory of the last one is still near. A
// series that leaves cores to others lets them be chosen: else all such series would crowd on the
// first.
void StayOnCore(int number, int atOnce) {
  cpu_set_t all, one;
  if (sched_getaffinity(0, sizeof all, &all) != 0 || atOnce < CPU_COUNT(&all)) return;
  number %= CPU_COUNT(&all);
  // Counts only cores that this process may use. With 2, 3, 6 and 7 allowed, number 5 becomes 1;
  // cores 0 and 1 are passed over, core 2 uses up the 1, and core 3 is taken.
  int core = 0;
  while (!CPU_ISSET(core, &all) || number-- > 0) ++core;
  CPU_ZERO(&one);
  CPU_SET(core, &one);
  sched_setaffinity(0, sizeof one, &one);
}

// Each in a process of his own, since a process has one client.
void PlayTogether(const std::filesystem::path& game, const Plan& plan,
                  const std::filesystem::path& to) {
  std::vector<Pipe> doors;
  std::vector<pid_t> players;
  for (int player = 0; player < PlayersOf(plan); ++player) {
    auto [here, there] = JoinedPipes();
    const pid_t child = fork();
    if (child == 0) {
      // The fork has copied the realm's ends of the earlier pipes into this child; he drops them
      // and that of his own pipe, and keeps `there`.
      doors.clear();
      Pipe(std::move(here));
      SharedWorld world(std::move(there), game);
      Play(plan, world, player, PartOf(to, player));
      // Without this he would go on with the loop and fork players himself.
      std::_Exit(0);
    }
    players.push_back(child);
    doors.push_back(std::move(here));
  }
  RealmWorld world(plan.Seed, game);
  engine::WatchForCrashes(CrashOf(to));
  Report report(to);
  // Serve tells the players to end before it returns, so that the waiting below can come to an end
  // too.
  if (const auto finding = Serve(world, std::move(doors))) report.Tell("finding", *finding);
  for (std::size_t player = 0; player < players.size(); ++player) {
    int status = 0;
    if (waitpid(players[player], &status, 0) == players[player] && status != 0)
      report.Tell("finding", DeathBy(status, PartOf(to, static_cast<int>(player))));
  }
}

// In the child, which ends here.
[[noreturn]] void PlayAndEnd(const std::filesystem::path& game, const Plan& plan,
                             const std::filesystem::path& to) {
  if (PlayersOf(plan) == 1) {
    RealmWorld world(plan.Seed, game);
    Play(plan, world, 0, PartOf(to, 0));
  } else {
    PlayTogether(game, plan, to);
  }
  std::_Exit(0);
}

constexpr std::size_t When = 12;  // letters of each line of a diary

// Adds one file to what the others have given. With one player there is none of the realm, so it
// may be missing.
void Read(Outcome& outcome, const std::filesystem::path& from) {
  if (!exists(from)) return;
  const std::string text = engine::ReadTextFile(from);
  std::string tried, when;
  bool ended = false;
  for (const std::string_view line : engine::SplitLines(text)) {
    const auto at = line.find(Between);
    if (at == line.npos) continue;
    const std::string_view what = line.substr(0, at);
    std::string value(line.substr(at + 1));
    std::ranges::replace(value, '\v', '\n');
    if (what == "hours")
      outcome.Hours = std::max(outcome.Hours, engine::ParseNumber(value).value_or(0));
    if (what == "sum") {
      // The order of the players counts: sums 5 and 7 make 5 * 31 + 7 = 162, but 7 and 5 make 222.
      outcome.Checksum =
          outcome.Checksum * 31 + static_cast<std::uint64_t>(engine::ParseWhole(value).value_or(0));
      ended = true;
    }
    if (what == "diary") {
      when = value.substr(0, When);
      outcome.Diary.push_back(value);
    }
    if (what == "tries") tried = value;
    if (what == "done") outcome.Done.push_back(value);
    if (what == "customs") outcome.Customs += value;
    if (what == "luck") outcome.Luck.insert(value);
    if (what == "finding" && !outcome.Finding) outcome.Finding = value;
    if (what == "count") {
      const auto parts = engine::Split(value, ',');
      Run::Count& count = outcome.Counts[std::string(parts.at(2))];
      count.Done += engine::ParseInteger<int>(parts[0]).value_or(0);
      count.Tried += engine::ParseInteger<int>(parts[1]).value_or(0);
    }
  }
  // Without a "sum" the player broke off; the realm's file has no "tries" and also stops here.
  if (ended || tried.empty()) return;
  // He died in that deed, or soon after it.
  outcome.Hours = std::max(outcome.Hours, engine::ParseNumber(when).value_or(0) / 3600);
  outcome.Diary.push_back(when + "dies after " + tried);
  // Counts as done, so that Shorten has the fatal deed in its list.
  outcome.Done.push_back(std::move(tried));
}

// What each of them has told, in the order in which it happened.
Outcome Read(const Plan& plan, const std::filesystem::path& from, int status) {
  const std::size_t longest = PlayersOf(plan) == 1 ? 20 : 40;
  Outcome outcome{.Played = plan};
  // With one player the child itself played and watched for crashes under his file; with more it
  // was the realm.
  if (status != 0) outcome.Finding = DeathBy(status, PlayersOf(plan) == 1 ? PartOf(from, 0) : from);
  Read(outcome, from);
  for (int player = 0; player < PlayersOf(plan); ++player) Read(outcome, PartOf(from, player));
  std::ranges::stable_sort(outcome.Diary, {},
                           [](const std::string& line) { return line.substr(0, When); });
  if (outcome.Diary.size() > longest)
    outcome.Diary.erase(outcome.Diary.begin(),
                        outcome.Diary.end() - static_cast<std::ptrdiff_t>(longest));
  for (std::string& line : outcome.Diary) line.erase(0, When);
  return outcome;
}

// What went wrong, whatever its numbers are.
std::string KindOf(const std::string& finding) {
  // Signal 11 and signal 6 are one kind here: both leave "The client died of signal ", without
  // digits and stack.
  std::string kind = finding.substr(0, finding.find('\n'));
  std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
  return kind.substr(0, 60);
}

}  // namespace

void PlayAll(const std::filesystem::path& game, int atOnce,
             const std::function<std::optional<Plan>()>& next,
             const std::function<void(const Outcome&)>& told) {
  const tests::TemporaryFolder folder;
  SharedLand = folder / "land";
  struct Running {
    Plan Played;
    std::filesystem::path File;
    int Place;
  };
  std::map<pid_t, Running> running;
  int number = 0;
  for (std::optional<Plan> plan = next(); plan || !running.empty();) {
    if (plan && static_cast<int>(running.size()) < atOnce) {
      const auto file = folder.Path() / std::to_string(++number);
      // The lowest place that is free: with 0 and 2 taken it is 1. So places stay below `atOnce`.
      int place = 0;
      while (std::ranges::any_of(running, [&](auto& one) { return one.second.Place == place; }))
        ++place;
      // What is still in the buffer would be copied into the child and printed twice.
      std::fflush(stdout);
      const pid_t child = fork();
      if (child == 0) {
        // Before the players are forked, since they inherit the core from this process.
        if (PlayersOf(*plan) > 1) StayOnCore(place, atOnce);
        PlayAndEnd(game, *plan, file);
      }
      running.emplace(child, Running{*plan, file, place});
      plan = next();
      continue;
    }
    int status = 0;
    const pid_t ended = wait(&status);
    if (ended < 0) throw std::runtime_error("A run has got lost");
    const auto run = running.extract(ended);
    if (!run.empty()) told(Read(run.mapped().Played, run.mapped().File, status));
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

// `found` must have a finding, or value() throws. Each smaller plan that still fails puts its
// outcome in the place of `found`.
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
  for (int players = 1; players < PlayersOf(found.Played); ++players) {
    Plan fewer = plan;
    fewer.Players = players;
    if (!stillFails(fewer)) continue;
    plan = fewer;
    break;
  }
  // A copy, since stillFails replaces `found` while this goes on.
  for (const std::string& luck : Plan::Names(found.Luck)) {
    Plan less = plan;
    less.Luck = found.Luck;
    less.Luck->erase(luck);
    if (stillFails(less)) plan = less;
  }
  // A half at a time, then a quarter, down to single ones.
  std::vector<std::string> deeds = found.Done;
  // With 8 deeds it tries without 0 to 3, then without 4 to 7, then pieces of 2, then of 1. The
  // least length of 1 matters for a single deed: with 0, `from` would not move on.
  for (std::size_t length = std::max<std::size_t>(1, deeds.size() / 2);; length /= 2) {
    for (std::size_t from = 0; from < deeds.size();) {
      std::vector<std::string> fewer = deeds;
      const auto begin = fewer.begin() + static_cast<std::ptrdiff_t>(from);
      fewer.erase(begin,
                  begin + static_cast<std::ptrdiff_t>(std::min(length, deeds.size() - from)));
      Plan less = plan;
      less.Deeds.emplace(fewer.begin(), fewer.end());
      if (stillFails(less)) {
        // `from` stays, as the next deeds have moved up to it.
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

// The order is fixed, since PlanOf cuts the fields off from the back. An empty set gives " luck="
// and is read as empty again, not as left to the seed.
std::string LineOf(const Plan& plan) {
  std::string line = fmt::format("{} {:.3f}", plan.Seed, plan.Hours);
  if (plan.Players) line += fmt::format(" players={}", *plan.Players);
  if (!plan.About.empty()) line += " about=" + plan.About;
  if (plan.Luck) line += fmt::format(" luck={}", fmt::join(*plan.Luck, ","));
  if (plan.Deeds) line += fmt::format(" deeds={}", fmt::join(*plan.Deeds, ","));
  return line;
}

// Takes "7 1.500 players=2 luck=a deeds=12.0:talk" apart from its end: each field is cut off with
// all behind it, until "7 1.500" is left for seed and hours. A field out of this order would be
// swallowed by the one before it.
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
  if (const auto at = line.find(" about="); at != line.npos) {
    plan.About = line.substr(at + 7);
    line = line.substr(0, at);
  }
  if (const auto at = line.find(" players="); at != line.npos) {
    plan.Players = engine::ParseInteger<int>(line.substr(at + 9));
    line = line.substr(0, at);
  }
  const auto words = engine::Split(line, ' ');
  const auto seed = engine::ParseInteger<std::uint64_t>(words[0]);
  if (!seed) throw std::invalid_argument("Not a run: " + std::string(line));
  plan.Seed = *seed;
  // Hours that are left out or can't be read become 1; only the seed is required.
  if (words.size() > 1) plan.Hours = engine::ParseNumber(words[1]).value_or(1);
  return plan;
}

}  // namespace dice
