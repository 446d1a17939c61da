/*
 * Runs the smoke check, from the launch switch to the exit code. CheckAndQuit waits for a
 * character in the world and then lets RunSmokeCheck try the wanted parts one at a time. For each,
 * SmokeRun closes the windows, opens the part, watches the draw log and fills in a row, where
 * exceptions logged meanwhile end up as well. Rows are judged by what the HUD records as drawn, so
 * recording has to be on during the run. Finish writes the results and quits.
 */
#include "devtools/smoke/smoke_run.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <memory>
#include <set>
#include <utility>

#include "devtools/capture/tour.h"
#include "devtools/smoke/smoke_parts.h"
#include "devtools/staging/staged_run.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/layout/rects.h"
#include "hud/registry/window_rows.h"

namespace devtools {

namespace {

using engine::Rect;

// The first exception that anybody logs while a part is tried.
class Exceptions {
 public:
  // The handler holds this, so the object must stay where it is. said_ is declared before heard_,
  // so it exists before the first line can arrive and still stands when the subscription ends.
  Exceptions()
      : heard_(engine::ReceiveLog(engine::LogThread::Main, [this](const engine::LogLine& line) {
          if (line.Level != engine::LogLevel::Exception || !said_.empty()) return;
          said_ = line.Text;
          const std::string stack = line.Stack();
          // Takes the top line of the stack: "bad id" with a stack that begins "Foo()" becomes
          // "bad id @ Foo()". Without a line break, find gives npos and the whole stack is taken.
          const auto first = engine::Trim(std::string_view(stack).substr(0, stack.find('\n')));
          if (!first.empty()) said_.append(" @ ").append(first);
        })) {}

  // Waiting lines are delivered before the text is cleared; the other way round, a late exception
  // of the part before would be blamed on the next one.
  void Forget() {
    engine::DeliverLog();
    said_.clear();
  }
  const std::string& Said() {
    engine::DeliverLog();
    return said_;
  }

 private:
  std::string said_;
  engine::Subscription heard_;
};

void SaveScreenRegionPng(const std::filesystem::path& path, const engine::Picture& screen,
                         Rect at) {
  constexpr int Margin = 16;
  const auto edge = [](float pixel, int least, int most) {
    return std::clamp(static_cast<int>(pixel), least, most);
  };
  // The margin is cut off at the borders: an x of 10 would start at -6 and becomes 0. As left
  // stops at width - 1 and right is at least left + 1, even a rectangle off the screen gives a
  // picture one pixel wide.
  const int left = edge(std::floor(at.x) - Margin, 0, screen.width - 1);
  const int top = edge(std::floor(at.y) - Margin, 0, screen.height - 1);
  const int right = edge(std::ceil(at.Right()) + Margin, left + 1, screen.width);
  const int bottom = edge(std::ceil(at.Bottom()) + Margin, top + 1, screen.height);
  engine::Picture part{right - left, bottom - top, engine::PictureRows::TopFirst, {}};
  for (int y = top; y < bottom; ++y)
    part.Rgba.insert(part.Rgba.end(), screen.At(left, y), screen.At(left, y) + 4 * part.width);
  engine::WritePng(path, part);
}

class SmokeRun {
 public:
  // tour_ is built from the member settings_, since the parameter has been moved from by then;
  // settings_ therefore has to be declared before tour_.
  SmokeRun(Stage& stage, SmokeSettings settings)
      : stage_(stage),
        settings_(std::move(settings)),
        hud_(stage.Hud()),
        time_(stage.App().OwnEngine().Time()),
        tour_(stage, "SMOKE", settings_.Pictures) {
    hud_.DrawLog.ClearDrawLog();
    hud_.DrawLog.Recording = true;
  }
  SmokeRun(const SmokeRun&) = delete;
  ~SmokeRun() { hud_.DrawLog.Recording = false; }

  // A piece of the key is enough, and case doesn't matter: "pet" picks both win.PetFilter and
  // hud.Pets. An empty list wants everything.
  bool Wants(std::string_view key) const {
    return settings_.Only.empty() ||
           std::ranges::any_of(settings_.Only, [&](const std::string& word) {
             return engine::ToLower(key).find(engine::ToLower(word)) != std::string::npos;
           });
  }

  // The part is taken by value, so it lives in the coroutine's frame, and the references given to
  // Watch and Photograph stay good across their waits.
  engine::Routine Check(const SmokePart part, SmokeRow& row) {
    CloseWindows(stage_);
    co_await engine::Frames(2);
    exceptions_.Forget();
    const std::int64_t since = time_.Frame();
    co_await Open(part, row);
    if (row.Opened) {
      co_await Watch(part, since, row);
      if (row.Drew && !settings_.Pictures.empty()) co_await Photograph(part, row);
      if (row.Said.empty() && !row.Drew) row.Said = WhyNot(part, since);
    }
    // Leaving comes before the log is asked, so that an exception logged while the part is taken
    // down still lands in its row. Such a text replaces what was said before, even the reason for
    // a skip.
    tour_.Leave();
    if (!exceptions_.Said().empty()) row.Said = exceptions_.Said();
    engine::LogGame(fmt::format("SMOKE {} opened={} drew={}{}{}", row.Key,
                                row.Skipped  ? "-"
                                : row.Opened ? "1"
                                             : "0",
                                row.Skipped ? "skipped"
                                : row.Drew  ? "1"
                                            : "0",
                                row.Drew ? " at " + FormatRectText(row.At) : "",
                                row.Said.empty() ? "" : " exception: " + row.Said));
  }

 private:
  engine::Routine Open(const SmokePart part, SmokeRow& row) {
    try {
      if (!stage_.InWorld()) throw SmokeCheckFailure("no player");
      if (part.IsAlone && stage_.Session().IsOnline())
        throw SmokeCheckFailure(std::string(OnlyAlone));
      hud::HudWindow* window = hud_.Windows.Find(part.Window);
      const bool shows = part.Shows.Show || !part.Shows.Lines[0].empty();
      if (part.Window.empty() ? !shows : !window) throw SmokeCheckFailure(std::string(NotBuilt));
      co_await tour_.Open(part.Shows);
      if (window) window->Sample("");
      row.Opened = true;
    } catch (const SmokeCheckFailure& failure) {
      row.Skipped = true;
      row.Said = failure.what();
    } catch (...) {
      engine::LogException();  // where it is heard
    }
  }

  Rect Screen() const {
    const engine::Vec2 size = hud_.Screen().Size;
    return {0, 0, size.x, size.y};
  }

  // It has drawn contents since then, on the screen.
  bool Look(const SmokePart& part, std::int64_t since, SmokeRow& row) const {
    const auto* drawing = hud_.DrawLog.Find(part.Drawn);
    row.Drew =
        drawing && hud_.DrawLog.DrewSince(part.Drawn, since) && hud::Overlap(drawing->At, Screen());
    if (row.Drew) row.At = drawing->At;
    return row.Drew;
  }

  engine::Routine Watch(const SmokePart& part, std::int64_t since, SmokeRow& row) {
    // At least three frames are looked at, even if the first one brought a drawing or a slow frame
    // has used up the deadline.
    constexpr int FewestLooks = 3;
    const double deadline = time_.RealTime() + part.Waits;
    for (int looks = 1;; ++looks) {
      co_await engine::NextFrame();
      const bool drew = Look(part, since, row);
      if (looks >= FewestLooks && (drew || time_.RealTime() > deadline)) break;
    }
    if (part.Settles > 0) {
      co_await engine::RealSeconds(part.Settles);
      Look(part, since, row);
    }
    // A window that shows its frame but no contents counts as opened though not as drawn; the row
    // then fails with the words of WhyNot.
    if (!part.Window.empty())
      row.Opened = row.Drew || hud_.DrawLog.WindowShownSince(part.Window, since);
  }

  // Once it has faded in.
  engine::Routine Photograph(const SmokePart& part, SmokeRow& row) {
    constexpr double FadesIn = 0.3;
    co_await engine::RealSeconds(FadesIn);
    co_await engine::EndOfFrame();
    if (const auto* drawing = hud_.DrawLog.Find(part.Drawn)) row.At = drawing->At;
    const auto path = settings_.Pictures / (SanitizeFileName(row.Key) + ".png");
    try {
      SaveScreenRegionPng(path, stage_.App().OwnEngine().Screen().Read(), row.At);
    } catch (const std::exception& error) {
      engine::LogGame(fmt::format("SMOKE shot {}: {}", path.string(), error.what()));
    }
  }

  std::string WhyNot(const SmokePart& part, std::int64_t since) const {
    const auto* drawing = hud_.DrawLog.Find(part.Drawn);
    if (!drawing || drawing->LastShown < since) return "nothing is drawn";
    if (!hud::Overlap(drawing->At, Screen()))
      return "it stands off the screen, at " + FormatRectText(drawing->At);
    return "no more than its frame is drawn";
  }

  Stage& stage_;
  const SmokeSettings settings_;
  hud::GameHud& hud_;
  const engine::Clocks& time_;
  Tour tour_;
  Exceptions exceptions_;
};

void Finish(Stage& stage, const std::filesystem::path& folder, const SmokeReport& report) {
  engine::LogGame("" + report.Summary());
  engine::Guarded(
      [&] { engine::WriteFile(folder / "smoke.tsv", engine::AsBytes(report.Table())); });
  // Written after the table, so whoever waits for done.txt doesn't read smoke.tsv too early.
  engine::Guarded(
      [&] { engine::WriteFile(folder / "done.txt", engine::AsBytes(report.Summary() + "\n")); });
  stage.App().OwnEngine().Quit(report.IsSound() ? 0 : 1);
}

engine::Routine CheckAndQuit(Stage& stage, std::filesystem::path folder,
                             std::shared_ptr<const bool> stands) {
  constexpr double Longest = 66;
  app::LaunchSwitches& all = stage.App().Switches;
  const engine::Clocks& time = stage.App().OwnEngine().Time();
  SmokeSettings settings;
  if (all.HasSwitch("-smokeshots")) settings.Pictures = folder;
  if (const std::string only = stage.Launched().Text("-smokeonly"); !only.empty())
    for (const std::string_view word : engine::Split(only, ',')) settings.Only.emplace_back(word);
  engine::Guarded([&] { std::filesystem::create_directories(folder); });

  const double limit = time.RealTime() + Longest;
  // Once 66 seconds are over the wait ends either way. A character who is in the world by then is
  // checked even if stands was never set; without one the report fails.
  co_await engine::Until([&] { return (*stands && stage.InWorld()) || time.RealTime() > limit; });
  SmokeReport report;
  if (stage.InWorld())
    co_await RunSmokeCheck(stage, std::move(settings), report);
  else
    report.Failure = "no character has entered the world";
  Finish(stage, folder, report);
}

}  // namespace

engine::Routine RunSmokeCheck(Stage& stage, SmokeSettings settings, SmokeReport& report) {
  constexpr int UntilRivalsStand = 10;
  // Their keys live as long as the run.
  std::vector<SmokePart> parts(SmokeParts().begin(), SmokeParts().end());
  std::set<std::string, std::less<>> opened;
  for (const SmokePart& part : parts) {
    // Both names go in, since a key can differ from its window: win.WholeChat opens ChatDrawers,
    // which would otherwise be listed as untested.
    opened.emplace(part.Key());
    if (!part.Window.empty()) opened.insert("win." + std::string(part.Window));
  }
  std::vector<std::string> others;
  for (const hud::WindowRow& row : hud::WindowRows())
    if (!opened.contains("win." + std::string(row.Name)))
      others.push_back("win." + std::string(row.Name));
  // These parts hold views into the strings of others, so others must not change from here on.
  if (settings.EveryWindow)
    for (const std::string& key : others)
      parts.push_back({{key}, key, std::string_view(key).substr(4)});

  const bool all = settings.Only.empty();
  {
    const StagedRun guard(stage, StagedRun::Where::AlsoOnline);
    const TakeBack rivals = SpawnSmokeRivals(stage);
    co_await engine::Frames(UntilRivalsStand);
    SmokeRun run(stage, std::move(settings));
    for (const SmokePart& part : parts) {
      if (!run.Wants(part.Key())) continue;
      if (!guard.GoesOn()) {
        report.Failure = "the world has ended";
        break;
      }
      SmokeRow row{.Key = std::string(part.Key())};
      co_await run.Check(part, row);
      report.Rows.push_back(std::move(row));
    }
    // Reached after a break too, so the windows are closed and the rivals taken back while guard
    // still stands.
    CloseWindows(stage);
    rivals();
  }
  // A report without rows would otherwise pass as sound, for example when -smokeonly holds a
  // misspelt word.
  if (report.Rows.empty() && report.Failure.empty()) report.Failure = "no part has such a name";
  if (!all) co_return;
  const hud::GameHud& hud = stage.Hud();
  // If parts has grown, the other windows were tried above. One whose class can't be found is left
  // out here.
  for (const std::string& key : others)
    if (parts.size() == SmokeParts().size() && hud.Windows.Find(key.substr(4)))
      report.Rows.push_back({.Key = key, .Untested = true, .Said = "no opener in the smoke check"});
}

void AddSmokeCheck(Stage& stage) {
  using enum app::SwitchMoment;
  using enum app::SwitchRow::Kind;
  app::LaunchSwitches& all = stage.App().Switches;
  all.Add({.Name = "-smokeshots", .Takes = Flag});
  all.Add({.Name = "-smokeonly"});
  all.Add({.Name = "-smokeqscript"});
  // The switch has two rows because it acts at two moments: one starts the routine, the other sets
  // the flag that it waits for. Both share the flag, so it doesn't matter which of them acts
  // first.
  auto stands = std::make_shared<bool>(false);
  all.Add({.Name = "-smokecheck", .Takes = Flag, .At = SpawnsPlaced, .Act = [stands](auto&) {
             *stands = true;
           }});
  all.Add({.Name = "-smokecheck",
           .Takes = Either,
           .At = FeaturesWired,
           .Act = [&stage, stands](const std::string& given) {
             const std::filesystem::path folder =
                 given.empty() ? stage.App().OwnEngine().Phone().Folders().Persistent / "smokecheck"
                               : std::filesystem::path(given);
             stage.App().Start(CheckAndQuit(stage, folder, stands));
           }});
}

}  // namespace devtools
