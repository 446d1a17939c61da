/*
 * Adds up the time and the heap bytes of the frames and keeps the longest one until at least a
 * second is full, then logs the averages beside the counters of the renderer. OnEnabled sets the
 * start for the byte count, OnFrame feeds CountFrame with differences, and CountFrame gives a text
 * only when its window is full. The counters are read once for a line, not averaged over the
 * window.
 */
#include "devtools/capture/perf_stats.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/allocations.h"
#include "engine/core/clock.h"
#include "engine/core/counters.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"

namespace devtools {

namespace {

// A counter without a value shows as "-"; otherwise it is divided by the unit, so 45000 triangles
// with 1000 and "k" read "45k".
std::string FormatCounter(std::string_view name, double unit = 1, const char* mark = "") {
  const auto value = engine::Counters::Read(name);
  return value ? engine::FormatNumber(*value / unit, "0") + mark : "-";
}

// The heap isn't collected: that count is always 0, for the tools that read the line.
std::string DescribeDrawing() {
  return fmt::format(
      "batches {} draws {} setpass {} tris {} skinned {} | renderers on {} visible {} (instanced "
      "mats {})",
      FormatCounter("batches"), FormatCounter("draw calls"), FormatCounter("program changes"),
      FormatCounter("triangles", 1000, "k"), FormatCounter("skinned meshes"),
      FormatCounter("renderers on"), FormatCounter("renderers visible"),
      FormatCounter("instanced materials"));
}

}  // namespace

void PerfStats::Install(engine::Engine& engine) {
  engine::Object& object = engine.Objects().Create("PerfStats");
  object.SurviveClear(true);
  object.Add<PerfStats>();
}

void PerfStats::OnEnabled() {
  window_ = {};
  lastBytes_ = engine::Allocations::SoFar().Bytes;
  engine::LogGame(fmt::format("PERF on: one line a second (gc recorder yes, render counters {})",
                              engine::Counters::Read("batches") ? "yes" : "no"));
}

void PerfStats::OnFrame() {
  const std::int64_t bytes = engine::Allocations::SoFar().Bytes;
  const std::string line =
      CountFrame(OwnEngine().Time().RealFrameTime(), bytes - std::exchange(lastBytes_, bytes));
  if (!line.empty()) engine::LogGame("PERF " + line + DescribeDrawing());
}

std::string PerfStats::CountFrame(double seconds, std::int64_t bytes) {
  window_.Seconds += seconds;
  window_.Worst = std::max(window_.Worst, seconds);
  window_.Bytes += bytes;
  ++window_.Frames;
  if (window_.Seconds < 1) return {};
  // Taking the window also empties it for the next line. 60 frames in 1.2 seconds give fps 50.0
  // and 20.0 ms; Frames is at least 1 here, so the divisions below hold.
  const Window full = std::exchange(window_, {});
  const auto one = [](double value) { return engine::FormatNumber(value, "F1"); };
  return fmt::format("fps {} frame {} ms (worst {}) gc {} KB/frame 0 GCs | ",
                     one(full.Frames / full.Seconds), one(full.Seconds * 1000 / full.Frames),
                     one(full.Worst * 1000),
                     one(static_cast<double>(full.Bytes) / full.Frames / 1024));
}

}  // namespace devtools
