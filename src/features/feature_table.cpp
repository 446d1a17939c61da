/*
 * Passes each lifecycle call to the owned features in the order they were made, skipping rows
 * whose door is null. Lifecycle calls run guarded one at a time and ticks go through the row's own
 * failure guard, so one feature's exception doesn't cost the next its turn. Check has no guard:
 * its exception reaches the caller.
 */
#include "features/feature_table.h"

#include "engine/log/log.h"

namespace features {

// Popped by hand because a later feature may hold references to earlier ones.
FeatureTable::~FeatureTable() {
  while (!rows_.empty()) rows_.pop_back();
}

template <class... Values>
void FeatureTable::Call(void (*Doors::*door)(void*, Values...),
                        std::type_identity_t<Values>... values) {
  // By index, with the size read anew: a called feature may append a row, which invalidates a
  // deque's iterators.
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (const auto call = rows_[i].Doors.*door)
      engine::Guarded([&] { call(rows_[i].Feature.get(), values...); });
}

void FeatureTable::OnSession(net::GameSession& session) {
  Call(&Doors::OnSession, session);
}
void FeatureTable::OnRegistry(world::EntityManager& registry) {
  Call(&Doors::OnRegistry, registry);
}
void FeatureTable::OnOtherCharacter() {
  Call(&Doors::OnOtherCharacter);
}
void FeatureTable::OnWorld(const world::Surroundings& around) {
  Call(&Doors::OnWorld, around);
}
void FeatureTable::OnHud(hud::GameHud& hud) {
  Call(&Doors::OnHud, hud);
}
void FeatureTable::OnLeaveWorld() {
  Call(&Doors::OnLeaveWorld);
}

void FeatureTable::Check() const {
  for (const Row& row : rows_)
    if (row.Doors.Check) row.Doors.Check(row.Feature.get());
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
  row.Failures.Guard([&] { row.Doors.Tick(row.Feature.get(), now); });
}

}  // namespace features
