/*
 * Notices who has died, gives him the body that the table names for his resource key, and plays
 * effects and sound at the moments of his death clip. Show drives it: it refreshes the table,
 * compares the entities with fallen_, and plays what has come due. An entry in fallen_ means that
 * this death is already dealt with, so Came and SightChanged add entries without a How to keep old
 * deaths silent. How points into ways_, so the two must change together.
 */
#include "combat/hits/death_show.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "combat/effects/skill_effect_player.h"
#include "engine/log/app_log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/text_table_reader.h"
#include "world/body/body_model.h"
#include "world/entities/entity_scope.h"
#include "world/entities/worn_look.h"

namespace combat {

void DeathShow::ReadTable() {
  const gamedata::GameSnapshot* data = services_.Models.Data();
  // The new data is remembered even if the file can't be opened, so a missing file isn't tried
  // again until the data changes.
  if (std::exchange(tableOf_, data) == data) return;
  ways_.clear();
  // These pointers lead into the map that was just cleared and would dangle. Falls under way
  // therefore lose what they had left to show.
  for (Fallen& one : fallen_) one.How = nullptr;
  auto file =
      data && data->Media ? data->Media->TryOpenFile("resinfo/resourceinfo.txt") : std::nullopt;
  if (!file) return;
  enum Column : int { Key = 1, Body = 5, EffectSet = 6, Sound = 10 };
  gamedata::TextTableReader table(std::move(*file));
  // The first row of a key wins, as try_emplace leaves an existing entry alone.
  while (table.Next())
    ways_.try_emplace(
        std::string(table.TextField(Key)),
        Way{std::string(table.TextField(Body)), std::string(table.TextField(EffectSet)),
            std::string(table.TextField(Sound))});
}

// Who comes as a body has fallen long ago.
void DeathShow::Came(world::EntityRecord& one) {
  if (one.Dead || !one.Spawn.Alive()) fallen_.push_back({.UniqueId = one.UniqueId()});
}

// Whoever fell meanwhile lies there as if he had for long.
void DeathShow::SightChanged(bool seen) {
  if (!seen) return;
  for (Fallen& one : fallen_) one.How = nullptr;
  // Without these entries the next Show would take everybody who died meanwhile for newly fallen.
  services_.Scope.Entities.Each([this](const world::EntityRecord& one) {
    if (one.Dead && std::ranges::find(fallen_, one.UniqueId(), &Fallen::UniqueId) == fallen_.end())
      fallen_.push_back({.UniqueId = one.UniqueId()});
  });
}

void DeathShow::Forget(std::uint32_t uniqueId) {
  std::erase_if(fallen_, [&](const Fallen& one) { return one.UniqueId == uniqueId; });
}

void DeathShow::Fall(world::EntityRecord& one, double now) {
  const gamedata::ObjectRow* row = world::FindObject(services_.Models, one.Spawn.RefId);
  const auto way = row ? ways_.find(std::string(row->ResourceKey)) : ways_.end();
  Fallen fallen{.UniqueId = one.UniqueId(), .Since = now};
  if (way != ways_.end() && one.Body) {
    fallen.How = &way->second;
    // The times come from the body he dies in, so they must be read before Wear replaces it.
    fallen.Fall = one.Body->TimesOf(world::ClipId::Death);
    // A fall without such a moment shows it when the body lies there.
    if (fallen.Fall.HitCount == 0) fallen.Fall.Hits[fallen.Fall.HitCount++] = fallen.Fall.Length;
    if (const std::string& other = way->second.Body; !other.empty()) {
      std::string error;
      if (auto body = world::BodyModel::LoadBody(services_.Models, other, error, one.UniqueId())) {
        // The new body takes over his present size. If it can't be loaded, he keeps the old one,
        // and effects and sound still follow.
        body->Root().SetLocalScale(one.Body->Root().LocalScale());
        one.Wear(std::move(body));
      } else {
        engine::LogGame(fmt::format("death body {}: {}", other, error));
      }
    }
  }
  // Added even when there is nothing to show, or Show would call Fall for him again.
  fallen_.push_back(fallen);
}

// Plays one moment at most and tells whether one was used up, so the caller repeats it until
// false. With hits at 0.4 and 1.0 after a fall at 10, a first call at 11.2 plays both in turn.
bool DeathShow::ShowNext(Fallen& one, double now) {
  if (!one.How || one.Shown == one.Fall.HitCount) return false;
  if (now < one.Since + one.Fall.Hits[static_cast<std::size_t>(one.Shown)]) return false;
  // Counted before the figure is looked up: a moment without a figure is skipped, and the caller's
  // loop still comes to an end.
  ++one.Shown;
  const world::Figure* figure = services_.Scope.FigureOf(one.UniqueId);
  if (!figure) return true;
  if (!one.How->EffectSet.empty()) effects_.PlayNamedEffect(one.UniqueId, one.How->EffectSet);
  if (!one.How->Sound.empty()) effects_.Rows.SoundAtHook(one.How->Sound, figure->Position);
  return true;
}

void DeathShow::Show(double now, float) {
  ReadTable();
  services_.Scope.Entities.EachInTurn([&](world::EntityRecord& one) {
    const auto known = std::ranges::find(fallen_, one.UniqueId(), &Fallen::UniqueId);
    // Fall may reallocate fallen_ and make `known` invalid, but the next line then stops at
    // one.Dead before it uses it.
    if (one.Dead && known == fallen_.end()) Fall(one, now);
    // Both signs of life are needed. Somebody whom Came entered for his spawn record alone may not
    // be marked Dead, and would lose his entry here.
    if (!one.Dead && one.Spawn.Alive() && known != fallen_.end()) fallen_.erase(known);
  });
  for (Fallen& one : fallen_)
    while (ShowNext(one, now)) continue;
}

}  // namespace combat
