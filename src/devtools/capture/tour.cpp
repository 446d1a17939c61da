/*
 * Walks a list of stops, brings up what each shows, photographs it and puts the world back. For a
 * stop Visit calls Open, Photograph and Leave in that order; Open notes the state beforehand and
 * the function that undoes the stop, and Leave uses up both. An error from Open becomes a line in
 * the log and clears the flag that IsWhole reports, and the walk goes on with the next stop.
 * Finish comes last, as its marker file tells that the pictures are done.
 */
#include "devtools/capture/tour.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <stdexcept>
#include <utility>

#include "devtools/console/dev_console.h"
#include "devtools/console/line_runner.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/registry/window_rows.h"

namespace devtools {
namespace {

// One that has been closed can still be seen.
bool AnyFades(const Stage& stage) {
  const double now = stage.App().OwnEngine().Time().RealTime();
  return stage.InWorld() && std::ranges::any_of(hud::WindowRows(), [&](const hud::WindowRow& row) {
           const hud::HudWindow* window = stage.Hud().Windows.Find(row.Name);
           return window && !window->IsOpen() && window->Stands.Shown.At(now) > 0;
         });
}

}  // namespace

void CloseWindows(const Stage& stage) {
  if (!stage.InWorld()) return;
  hud::GameHud& hud = stage.Hud();
  hud.UiHidden = false;
  // Guarded one by one, so that trouble with the questions doesn't keep the windows open.
  engine::Guarded([&] { hud.Questions.CloseAll(); });
  engine::Guarded([&] { hud.Windows.CloseAll(); });
}

Tour::Tour(Stage& stage, std::string_view word, std::filesystem::path folder)
    : stage_(stage), word_(word), folder_(std::move(folder)) {
  if (!folder_.empty()) engine::Guarded([&] { std::filesystem::create_directories(folder_); });
}

void Tour::Log(std::string_view text) const {
  engine::LogGame(fmt::format("{} {}", word_, text));
}

void Tour::Failed(std::string_view text) {
  Log(text);
  whole_ = false;
}

engine::Routine Tour::Say(std::vector<std::string> lines) {
  LineRunner runner(stage_.Get<DevConsole>());
  for (const std::string& line : lines) runner.Add(line);
  // One step per frame until the runner is done; what failed is thrown at the end as one text,
  // joined by "; ".
  for (runner.Step(); !runner.IsDone(); runner.Step()) co_await engine::NextFrame();
  if (const auto failures = runner.Failures(); !failures.empty())
    throw std::runtime_error(fmt::format("{}", fmt::join(failures, "; ")));
}

engine::Routine Tour::Open(const Stop stop) {
  constexpr double Longest = 1;
  const engine::Clocks& time = stage_.App().OwnEngine().Time();
  // A closed window that is still fading holds the stop up for about one second at most.
  const double limit = time.RealTime() + Longest;
  co_await engine::Until([&] { return !AnyFades(stage_) || time.RealTime() > limit; });
  // Taken before the stop changes anything, as Leave returns to this state.
  if (stage_.InWorld()) before_.emplace(stage_);
  if (stop.Show) shown_ = stop.Show(stage_);
  co_await Say({stop.Lines.begin(), stop.Lines.end()});
}

void Tour::Leave() {
  CloseWindows(stage_);
  stage_.Back();
  // Emptied before the call, so a second Leave doesn't undo the stop twice.
  if (const TakeBack back = std::exchange(shown_, nullptr)) engine::Guarded(back);
  if (before_ && stage_.InWorld())
    engine::Guarded([this] {
      const Moment now(stage_);
      before_->Return(stage_, now, now);
    });
  before_.reset();
}

engine::Routine Tour::Photograph(std::string name) {
  co_await engine::EndOfFrame();
  const std::filesystem::path path = folder_ / (name + ".png");
  try {
    engine::WritePng(path, stage_.App().OwnEngine().Screen().Read());
    Log(path.string());
  } catch (const std::exception& error) {
    Failed(fmt::format("{}: {}", path.string(), error.what()));
  }
}

engine::Routine Tour::Visit(std::span<const Stop> stops, std::string only, double settles,
                            std::string prefix) {
  const auto names = engine::Split(only, ',');
  CloseWindows(stage_);
  for (const Stop& stop : stops) {
    if (!only.empty() && std::ranges::find(names, stop.Name) == names.end()) continue;
    // Looked at before each stop, since a connection can come during the waits; it ends the whole
    // visit unless the stage may act online.
    if (stage_.Session().IsOnline() && !stage_.ActsOnline) co_return Failed("a server has come");
    std::string failure;
    try {
      co_await Open(stop);
    } catch (const std::exception& error) {
      failure = error.what();
    }
    if (failure.empty()) {
      co_await engine::RealSeconds(settles);
      co_await Photograph(prefix + std::string(stop.Name));
    } else {
      Failed(fmt::format("{} failed: {}", stop.Name, failure));
    }
    // Reached after a failure too, as a stop that broke off halfway has to be undone as well.
    Leave();
  }
}

void Tour::Finish(std::string_view marker) {
  Log("done");
  try {
    engine::WriteFile(folder_ / "done.txt", engine::AsBytes(marker));
  } catch (const std::exception& error) {
    Failed(fmt::format("done.txt: {}", error.what()));
  }
}

}  // namespace devtools
