#include "devtools/capture/window_tours.h"

#include <algorithm>
#include <filesystem>
#include <fmt/chrono.h>
#include <fmt/format.h>
#include <memory>
#include <optional>
#include <span>
#include <utility>
#include <vector>

#include "devtools/capture/window_cases.h"
#include "devtools/console/member_path.h"
#include "devtools/smoke/smoke_parts.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/files.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"

namespace devtools {

namespace {

namespace fs = std::filesystem;

// Until land and bodies stand, behind which the switch of the tour has a second moment.
engine::Routine WaitForWorld(const Stage& stage, std::string_view name, double longest) {
  const engine::Clocks& time = stage.App().OwnEngine().Time();
  const double limit = time.RealTime() + longest;
  const auto stands = std::make_shared<bool>(false);
  stage.App().Switches.Add({.Name = name,
                            .Takes = app::SwitchRow::Kind::Flag,
                            .At = app::SwitchMoment::SpawnsPlaced,
                            .Act = [stands](auto&) { *stands = true; }});
  co_await engine::Until([&] { return (*stands && stage.InWorld()) || time.RealTime() > limit; });
}

// One kind of tour; its word begins all that it logs.
class Tour {
 public:
  Tour(Stage& stage, std::string_view word, fs::path folder)
      : stage_(stage), word_(word), folder_(std::move(folder)) {
    engine::Guarded([&] { fs::create_directories(folder_); });
  }

  void Log(std::string_view text) const { engine::LogGame(fmt::format("{} {}", word_, text)); }
  // False, and the log says why, when it fails.
  template <class Act>
  bool Try(std::string_view what, const Act& act) {
    try {
      act();
      return true;
    } catch (const std::exception& error) {
      Log(fmt::format("{}: {}", what, error.what()));
      IsWhole = false;
      return false;
    }
  }

  // As the finished frame shows it.
  engine::Routine Photograph(std::string name) {
    co_await engine::EndOfFrame();
    const fs::path path = folder_ / (name + ".png");
    if (Try(path.string(),
            [&] { engine::WritePng(path, stage_.App().OwnEngine().Screen().Read()); }))
      Log(path.string());
  }

  engine::Routine Show(std::span<const WindowCase> cases, std::string only, std::string prefix,
                       double settles) {
    const auto names = engine::Split(only, ',');
    for (const WindowCase& one : cases) {
      if (!only.empty() && std::ranges::find(names, one.Name) == names.end()) continue;
      if (!stage_.InWorld()) break;
      CloseSmokeWindows(stage_);
      co_await engine::NextFrame();
      TakeBack back = [] {};
      if (!Try(fmt::format("{} failed", one.Name), [&] { back = OpenWindowCase(stage_, one); }))
        continue;
      co_await engine::RealSeconds(settles);
      co_await Photograph(prefix + std::string(one.Name));
      engine::Guarded(back);
    }
    CloseSmokeWindows(stage_);
  }

  void Finish(const std::string& marker) {
    Log("done");
    Try("done.txt", [&] { engine::WriteFile(folder_ / "done.txt", engine::AsBytes(marker)); });
  }

  bool IsWhole = true;  // nothing has failed

 private:
  Stage& stage_;
  const std::string_view word_;
  const fs::path folder_;
};

std::string Now() {
  return fmt::format("{:%Y-%m-%dT%H:%M:%S}", engine::LocalTime());
}

// An entry of a script: a pause, or a picture and the steps to it.
struct Entry {
  std::string Name, Steps;
  std::optional<double> Pause;
  bool Keeps = false;
};
std::optional<Entry> ReadEntry(std::string_view text) {
  constexpr std::string_view Wait = "wait", Keep = "keep";
  const std::size_t colon = text.find(':');
  if (colon == text.npos || colon == 0) return std::nullopt;
  Entry entry{std::string(engine::Trim(text.substr(0, colon))), std::string(text.substr(colon + 1)),
              std::nullopt};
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
  co_await tour.Show(AmongOthers(), std::move(only), "ours_", Settles);
  tour.Finish(Now());
}

engine::Routine SweepWindows(Stage& stage, std::string folder, std::string only) {
  constexpr double Longest = 40, Settles = 1.5;
  Tour tour(stage, "WINDOWSWEEP", folder);
  co_await WaitForWorld(stage, "-windowsweep", Longest);
  if (!stage.InWorld()) tour.IsWhole = false;
  co_await tour.Show(EveryForm(), std::move(only), "", Settles);
  tour.Finish(Now());
  stage.App().OwnEngine().Quit(tour.IsWhole ? 0 : 1);
}

engine::Routine SweepBySteps(Stage& stage, std::string script) {
  constexpr double Begins = 14, Longest = 40, Settles = 0.5;
  constexpr int Frames = 6;
  const auto entries = engine::Split(script, '|');
  Tour tour(stage, "WINSWEEP", fs::path(engine::Trim(entries[0])));
  co_await engine::Seconds(
      engine::ParseNumber(stage.App().Switches.SwitchValue("-winsweepwait").value_or(""))
          .value_or(Begins));
  co_await WaitForWorld(stage, "-winsweep", Longest);  // on a slow device
  for (std::size_t i = 1; i < entries.size(); ++i) {
    const std::optional<Entry> entry = ReadEntry(entries[i]);
    if (!entry) continue;
    if (!entry->Keeps || entry->Pause) CloseSmokeWindows(stage);
    if (entry->Pause) {
      co_await engine::RealSeconds(*entry->Pause);
      continue;
    }
    co_await engine::NextFrame();
    for (const std::string_view text : engine::Split(entry->Steps, '+')) {
      const std::string_view step = engine::Trim(text);
      if (step.empty()) continue;
      tour.Try(fmt::format("{} step {}", entry->Name, text), [&] {
        if (!stage.InWorld()) throw std::runtime_error("no interface");
        InvokeDevMethodPath(stage.Hud(), stage.App(), step);
      });
      co_await engine::NextFrame();
    }
    co_await engine::Frames(Frames);
    co_await engine::Seconds(Settles);
    co_await tour.Photograph(entry->Name);
  }
  CloseSmokeWindows(stage);
  tour.Log("done");
  co_await engine::Seconds(Settles);
  stage.App().OwnEngine().Quit(tour.IsWhole ? 0 : 1);
}

void AddWindowTours(Stage& stage) {
  using enum app::SwitchMoment;
  using enum app::SwitchRow::Kind;
  app::LaunchSwitches& all = stage.App().Switches;
  for (const char* name : {"-windowshotsbonly", "-windowout", "-winsweepwait"})
    all.Add({.Name = name});
  all.Add({.Name = "-windowshotsb",
           .At = FeaturesWired,
           .Act = [&stage, &all](const std::string& folder) {
             stage.App().Start(
                 TourWindows(stage, folder, all.SwitchValue("-windowshotsbonly").value_or("")));
           }});
  all.Add({.Name = "-windowsweep",
           .Takes = Either,
           .At = FeaturesWired,
           .Act = [&stage, &all](const std::string& names) {
             const auto folder = all.SwitchValue("-windowout");
             const auto usual =
                 stage.App().OwnEngine().Phone().Folders().Persistent / "windowsweep";
             stage.App().Start(SweepWindows(stage, folder ? *folder : usual.string(),
                                            names.starts_with('-') ? "" : names));
           }});
  all.Add({.Name = "-winsweep", .At = FeaturesWired, .Act = [&stage](const std::string& script) {
             stage.App().Start(SweepBySteps(stage, script));
           }});
}

}  // namespace devtools
