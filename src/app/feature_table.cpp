/*
 * Hands session events, HUD events and frame ticks to the features in the order of their rows,
 * skipping those without the matching door. A tick that throws is caught in its own row, so the
 * features after it still get their turn. Each ticking row also keeps its last duration, which
 * TickTimes reports.
 */
#include "app/feature_table.h"

#include "engine/core/clock.h"
#include "engine/log/log.h"

namespace app {

namespace {

constexpr int kLoggedFailures = 5;  // of each feature: a broken one would fill the log

}  // namespace

// Drops the rows from the back, because a later feature may hold references to earlier ones.
FeatureTable::~FeatureTable() {
  while (!rows_.empty()) rows_.pop_back();
}

void FeatureTable::OnSession(net::GameSession& session) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (Row& row = rows_[i]; row.doors.onSession)
      engine::Guarded([&] { row.doors.onSession(row.feature.get(), session); });
}

void FeatureTable::OnHud(hud::GameHud& hud) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (Row& row = rows_[i]; row.doors.onHud)
      engine::Guarded([&] { row.doors.onHud(row.feature.get(), hud); });
}

void FeatureTable::OnLeaveWorld() {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (Row& row = rows_[i]; row.doors.onLeaveWorld)
      engine::Guarded([&] { row.doors.onLeaveWorld(row.feature.get()); });
}

void FeatureTable::Tick(double now) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i].doors.tick) TickRow(rows_[i], now);
}

void FeatureTable::TickInBackground(double now) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i].doors.tick && rows_[i].doors.runsInBackground) TickRow(rows_[i], now);
}

void FeatureTable::TickRow(Row& row, double now) {
  const engine::Stopwatch time;
  try {
    row.doors.tick(row.feature.get(), now);
  } catch (...) {
    // Counting goes on past the limit: the sixth failure and those after it are swallowed without
    // a log line.
    if (++row.failures <= kLoggedFailures) engine::LogException();
  }
  // Measured after a failure too, so a tick that throws still shows its time.
  row.seconds = time.Seconds();
}

std::vector<FeatureTable::TickTime> FeatureTable::TickTimes() const {
  std::vector<TickTime> times;
  for (const Row& row : rows_)
    if (row.doors.tick) times.push_back({row.name, row.seconds});
  return times;
}

}  // namespace app
