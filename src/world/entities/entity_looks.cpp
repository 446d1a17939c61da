#include "world/entities/entity_looks.h"

#include <algorithm>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "engine/core/counters.h"
#include "engine/log/log.h"
#include "world/entities/entity_bodies.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

double Milliseconds(double seconds) {
  return seconds * 1000;
}

int CounterOf(std::string_view name) {
  return static_cast<int>(engine::Counters::Read(name).value_or(0));
}

}  // namespace

void EntityLooks::Apply(const net::EntityLookRecord& look) {
  EntityRecord* entity = scope_.Entities.Find(look.UniqueId);
  if (!entity) return;
  if (look.Items) entity->Spawn.WornItems = *look.Items;
  if (look.Model != 0 && look.Model != entity->Spawn.RefId) {
    entity->Spawn.RefId = look.Model;
    bodies_.Rebuild(*entity);
  } else if (look.Items) {
    ApplyLookChange(look.UniqueId);
  }
}

void EntityLooks::Apply(const net::WornItemChanged& change) {
  EntityRecord* entity = scope_.Entities.Find(change.UniqueId);
  if (!entity) return;
  auto& worn = entity->Spawn.WornItems;
  std::erase_if(worn, [&](const auto& one) { return one.RefId == change.Item.RefId; });
  if (change.Worn) worn.push_back(change.Item);
  ApplyLookChange(change.UniqueId);
}

void EntityLooks::ApplyLookChange(std::uint32_t uniqueId) {
  EntityRecord* entity = scope_.Entities.Find(uniqueId);
  if (!entity || !entity->Body || entity->Kind() != net::EntityKind::Character) return;
  if (IsReady(*entity)) return Change(*entity);
  if (std::ranges::find(changing_, uniqueId) == changing_.end()) changing_.push_back(uniqueId);
}

void EntityLooks::PrefetchLookTextures(const net::SpawnRecord& coming) {
  const engine::Stopwatch time;
  const auto paths = WornModelsOf(coming, models_);
  for (const std::string& path : paths) models_.Request(path);
  engine::Log(
      fmt::format("[Tornvale] LOOKCHANGE prefetch {}: {} model(s) being read, {:.1f} ms, "
                  "frame {}",
                  coming.UniqueId, paths.size(), Milliseconds(time.Seconds()), time_.Frame()));
}

bool EntityLooks::IsReady(const EntityRecord& entity) const {
  const auto paths = WornModelsOf(entity.Spawn, models_);
  // Asks for all of them before it waits for any.
  return std::ranges::count_if(paths, [&](const auto& path) { return !models_.IsReady(path); }) ==
         0;
}

void EntityLooks::BodyCame(EntityRecord& entity) {
  LookChange change;
  const auto worn = WornItemsOf(entity.Spawn, models_);
  if (entity.Body->ApplyLookInPlace(worn, change)) return;
  for (const WornItem& item : worn) entity.Body->WearItem(*item.Item, item.Slot, item.Plus);
}

void EntityLooks::Step(double, float) {
  std::erase_if(changing_, [&](std::uint32_t uniqueId) {
    EntityRecord* entity = scope_.Entities.Find(uniqueId);
    if (entity && !IsReady(*entity)) return false;
    if (entity && entity->Body) Change(*entity);
    return true;
  });
}

void EntityLooks::Change(EntityRecord& entity) {
  const engine::Stopwatch all;
  const int textures = CounterOf("textures");
  const auto worn = WornItemsOf(entity.Spawn, models_);
  const double resolved = all.Seconds();
  LookChange change;
  const bool inPlace = entity.Body->ApplyLookInPlace(worn, change);
  const engine::Stopwatch rebuilding;
  if (!inPlace) bodies_.Rebuild(entity);
  const double rebuilt = inPlace ? 0 : rebuilding.Seconds();
  engine::Log(fmt::format(
      "[Tornvale] LOOKCHANGE {} {} [{}]: {:.1f} ms (rows off {} {:.1f} ms, on {} {:.1f} ms with {} "
      "part(s), resolve {:.1f} ms{}; rebuild+restart {:.1f} ms; textures decoded now {}, "
      "prefetched waited {}), frame {}",
      entity.UniqueId(), inPlace ? "in place" : "REBUILT",
      fmt::join(LookKeysOf(entity.Spawn, models_), ","), Milliseconds(all.Seconds()),
      change.RowsOff, Milliseconds(change.SecondsOff), change.RowsOn,
      Milliseconds(change.SecondsOn), change.Parts, Milliseconds(resolved),
      change.StanceSwapped ? ", stance clip swapped" : "", Milliseconds(rebuilt),
      CounterOf("textures") - textures, CounterOf("pictures waited for"), time_.Frame()));
}

void EntityLooks::Forget(std::uint32_t uniqueId) {
  std::erase(changing_, uniqueId);
}

}  // namespace world
