/*
 * Runs the picture tours that launch switches ask for. AddWindowTours registers the switches, and
 * each of the main ones starts a routine that waits for the world, opens a StagedRun and lets a
 * Tour take the pictures. Two routines walk the tables of window_stops.h; the third reads its
 * pictures and steps from a script. The sweeps end by quitting the app with an exit code, while
 * TourWindows leaves it running. All of them hold the stage by reference across frames, so it must
 * outlive them.
 */
#include "devtools/capture/window_tours.h"

#include <filesystem>
#include <fmt/chrono.h>
#include <fmt/format.h>
#include <memory>
#include <optional>
#include <utility>

#include "devtools/capture/tour.h"
#include "devtools/capture/window_stops.h"
#include "devtools/console/dev_console.h"
#include "devtools/staging/staged_run.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace devtools {

namespace {

namespace fs = std::filesystem;

// Until land and bodies stand, behind which the switch of the tour has a second moment.
engine::Routine WaitForWorld(const Stage& stage, std::string_view name, double longest) {
  // Measured in real time, so the limit is reached whatever the game's own clock does. Running out
  // of time is no error here: the routine just returns, and who needs the world must ask InWorld
  // afterwards.
  const engine::Clocks& time = stage.App().OwnEngine().Time();
  const double limit = time.RealTime() + longest;
  // Shared with the switch's action, which stays registered after this routine has ended. A local
  // bool would be gone if the spawns were placed only after the time limit.
  const auto stands = std::make_shared<bool>(false);
  stage.App().Switches.Add({.Name = name,
                            .Takes = app::SwitchRow::Kind::Flag,
                            .At = app::SwitchMoment::SpawnsPlaced,
                            .Act = [stands](auto&) { *stands = true; }});
  co_await engine::Until([&] { return (*stands && stage.InWorld()) || time.RealTime() > limit; });
}

std::string Now() {
  return fmt::format("{:%Y-%m-%dT%H:%M:%S}", engine::LocalTime());
}

// An entry of a script: a pause, or a picture and the steps to it.
struct Entry {
  std::string Name, Steps;
  std::optional<double> Pause;
  bool Keeps = false;
};
// Reads "name:steps", split at the first colon, so steps may hold colons themselves. Without a
// colon, or with nothing before it, there is no entry. "wait:2.5" becomes a pause of 2.5 seconds,
// and "keeptip:Inventory.ShowTipOf(13)" a picture named "tip" that keeps what is open.
std::optional<Entry> ReadEntry(std::string_view text) {
  constexpr std::string_view Wait = "wait", Keep = "keep";
  const std::size_t colon = text.find(':');
  if (colon == text.npos || colon == 0) return std::nullopt;
  Entry entry{std::string(engine::Trim(text.substr(0, colon))), std::string(text.substr(colon + 1)),
              std::nullopt};
  // A name that begins with "wait" is a pause only if its text is a number; "waitroom:Inventory"
  // stays a picture.
  if (entry.Name.starts_with(Wait)) entry.Pause = engine::ParseNumber(engine::Trim(entry.Steps));
  entry.Keeps = entry.Name.starts_with(Keep);
  if (entry.Keeps) entry.Name.erase(0, Keep.size());
  return entry;
}

}  // namespace

engine::Routine TourWindows(Stage& stage, std::string folder, std::string only) {
  constexpr double Longest = 60, Settles = 2.5;
  Tour tour(stage, "WINDOWSHOT", folder);
  co_await WaitForWorld(stage, "-windowshotsb", Longest);
  {
    // The block ends the staged run before the tour is finished.
    const StagedRun run(stage);
    co_await tour.Visit(AmongOthers(), std::move(only), Settles, "ours_");
  }
  tour.Finish(Now());
}

engine::Routine SweepWindows(Stage& stage, std::string folder, std::string only) {
  constexpr double Longest = 40, Settles = 1.5;
  Tour tour(stage, "WINDOWSWEEP", folder);
  co_await WaitForWorld(stage, "-windowsweep", Longest);
  // The wait may have ended by its time limit. Then no stop is tried and the tour gets a single
  // failure with the reason.
  if (stage.InWorld()) {
    const StagedRun run(stage);
    co_await tour.Visit(EveryForm(), std::move(only), Settles);
  } else {
    tour.Failed("no character has entered the world");
  }
  tour.Finish(Now());
  stage.App().OwnEngine().Quit(tour.IsWhole() ? 0 : 1);
}

namespace {

// A window or a member of one, as "open" takes it, or any scene or order.
std::string LineOf(std::string_view step) {
  // Steps that begin with one of the console's own prefixes pass unchanged; "Inventory" becomes
  // "open Inventory".
  const bool whole = step.starts_with(DevConsole::Scene) || step.starts_with(DevConsole::Order);
  return whole ? std::string(step) : fmt::format("open {}", step);
}

// Takes one entry from clearing up to the photograph. The entry is a copy, because the routine
// reads it again after later frames.
engine::Routine FollowSteps(Stage& stage, Tour& tour, const Entry entry) {
  constexpr double Settles = 0.5;
  constexpr int Frames = 6;
  // A pause always clears what is open, so a "keep" entry right after one finds nothing to keep.
  if (!entry.Keeps || entry.Pause) tour.Leave();
  if (entry.Pause) {
    co_await engine::RealSeconds(*entry.Pause);
    co_return;
  }
  if (!entry.Keeps) co_await tour.Open({});
  for (const std::string_view text : engine::Split(entry.Steps, '+')) {
    const std::string_view step = engine::Trim(text);
    if (step.empty()) continue;
    std::string failure = stage.InWorld() ? "" : "no interface";
    try {
      // An exception ends this step only. Its text is reported below, the remaining steps still
      // run, and the picture is taken all the same.
      if (failure.empty()) co_await tour.Say({LineOf(step)});
    } catch (const std::exception& error) {
      failure = error.what();
    }
    if (!failure.empty()) tour.Failed(fmt::format("{} step {}", entry.Name, failure));
    co_await engine::NextFrame();
  }
  // Frames and time are both waited for: when frames are slow, the half second alone might cover
  // hardly any of them.
  co_await engine::Frames(Frames);
  co_await engine::Seconds(Settles);
  co_await tour.Photograph(entry.Name);
}

}  // namespace

// The first part of the script is the folder, and the parts after it are entries. Those that
// ReadEntry can't read are passed over without a word. If the world never comes, the entries still
// run, and each of their steps fails with "no interface".
engine::Routine SweepBySteps(Stage& stage, std::string script) {
  constexpr double Begins = 14, Longest = 40, Settles = 0.5;
  const auto entries = engine::Split(script, '|');
  Tour tour(stage, "WINSWEEP", fs::path(engine::Trim(entries[0])));
  co_await engine::Seconds(stage.Launched().NumberOr("-winsweepwait", Begins));
  co_await WaitForWorld(stage, "-winsweep", Longest);  // on a slow device
  {
    const StagedRun run(stage, StagedRun::Where::AlsoOnline);
    for (std::size_t i = 1; i < entries.size(); ++i)
      if (const std::optional<Entry> entry = ReadEntry(entries[i]))
        co_await FollowSteps(stage, tour, *entry);
    tour.Leave();
  }
  tour.Log("done");
  co_await engine::Seconds(Settles);
  stage.App().OwnEngine().Quit(tour.IsWhole() ? 0 : 1);
}

// The first three switches do nothing themselves. They are registered by name, and their values
// are read when one of the tours starts.
void AddWindowTours(Stage& stage) {
  using enum app::SwitchMoment;
  using enum app::SwitchRow::Kind;
  app::LaunchSwitches& all = stage.App().Switches;
  for (const char* name : {"-windowshotsbonly", "-windowout", "-winsweepwait"})
    all.Add({.Name = name});
  all.Add(
      {.Name = "-windowshotsb", .At = FeaturesWired, .Act = [&stage](const std::string& folder) {
         stage.App().Start(TourWindows(stage, folder, stage.Launched().Text("-windowshotsbonly")));
       }});
  all.Add({.Name = "-windowsweep",
           .Takes = Either,
           .At = FeaturesWired,
           .Act = [&stage](const std::string& names) {
             const auto folder = stage.Launched().ValueOf("-windowout");
             // Used when "-windowout" gives no folder: a place in the app's persistent storage.
             const auto usual =
                 stage.App().OwnEngine().Phone().Folders().Persistent / "windowsweep";
             stage.App().Start(SweepWindows(stage, folder ? *folder : usual.string(), names));
           }});
  all.Add({.Name = "-winsweep", .At = FeaturesWired, .Act = [&stage](const std::string& script) {
             stage.App().Start(SweepBySteps(stage, script));
           }});
}

}  // namespace devtools
