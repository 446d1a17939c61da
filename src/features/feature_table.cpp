#include "features/feature_table.h"

#include "engine/core/clock.h"
#include "engine/log/log.h"

namespace features {

namespace {

constexpr int LoggedFailures = 5;  // of each feature: a broken one would fill the log

}  // namespace

FeatureTable::~FeatureTable() {
  while (!rows_.empty()) rows_.pop_back();
}

void FeatureTable::OnSession(net::GameSession& session) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (Row& row = rows_[i]; row.Doors.OnSession)
      engine::Guarded([&] { row.Doors.OnSession(row.Feature.get(), session); });
}

void FeatureTable::OnHud(hud::GameHud& hud) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (Row& row = rows_[i]; row.Doors.OnHud)
      engine::Guarded([&] { row.Doors.OnHud(row.Feature.get(), hud); });
}

void FeatureTable::OnLeaveWorld() {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (Row& row = rows_[i]; row.Doors.OnLeaveWorld)
      engine::Guarded([&] { row.Doors.OnLeaveWorld(row.Feature.get()); });
}

void FeatureTable::Tick(double now) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i].Doors.Tick) TickRow(rows_[i], now);
}

void FeatureTable::TickInBackground(double now) {
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i].Doors.Tick && rows_[i].Doors.RunsInBackground) TickRow(rows_[i], now);
}

void FeatureTable::TickRow(Row& row, double now) {
  const engine::Stopwatch time;
  try {
    row.Doors.Tick(row.Feature.get(), now);
  } catch (...) {
    if (++row.Failures <= LoggedFailures) engine::LogException();
  }
  row.Seconds = time.Seconds();
}

std::vector<FeatureTable::TickTime> FeatureTable::TickTimes() const {
  std::vector<TickTime> times;
  for (const Row& row : rows_)
    if (row.Doors.Tick) times.push_back({row.Name, row.Seconds});
  return times;
}

}  // namespace features
