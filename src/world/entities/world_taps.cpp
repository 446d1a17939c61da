/*
 * Turns a tap on the world into a request, by what it hit. HandleWorldTap deals with a busy
 * interface, the ground and the own character; the others go to TapEntity, which branches on their
 * kind and leaves players to TapPlayer. Results leave through the callbacks, and whether the
 * target was selected already often decides between selecting and acting.
 */
#include "world/entities/world_taps.h"

#include <fmt/format.h>

#include "engine/log/log.h"
#include "net/records/entities.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_settings.h"

namespace world {

using net::EntityKind;

void WorldTaps::HandleWorldTap(const WorldTap& tap) {
  const auto log = [&](const std::string& what) {
    if (settings_.LogClicks)
      engine::Log(fmt::format("[Click] {:.0f},{:.0f} {}", tap.Point.x, tap.Point.y, what));
  };
  if (InputBusy()) return log("ignored: the interface is busy");
  const std::uint32_t id = PickEntityAtScreenPoint(tap.Point, true);
  // Cleared only after the busy check, so an ignored tap leaves the earlier drop's name standing.
  TappedDropId = 0;
  if (id == 0) {
    log("on the ground");
    if (!tap.Long) GroundTapped(tap);
    return;
  }
  if (scope_.IsOwn(id)) {
    log(fmt::format("on oneself {}", id));
    SelectEntity(id);
    return SelfPicked();
  }
  const EntityRecord* entity = scope_.Entities.Find(id);
  if (entity) log(fmt::format("on {} {}", NameOf(entity->Kind()), id));
  TapEntity(id, tap);
}

void WorldTaps::TapEntity(std::uint32_t id, const WorldTap& tap) {
  // The event goes out before the branches, so listeners hear of long taps too, even where these
  // lead to nothing.
  const EntityRecord* entity = scope_.Entities.Find(id);
  if (!entity) return;
  EntityTapped.Raise(id, tap.Point);
  const EntityKind kind = entity->Kind();
  if (kind == EntityKind::Item) {
    if (tap.ByFinger || settings_.PhoneDropNames) TappedDropId = id;
    return PickupRequested(id);
  }
  if (kind == EntityKind::Character) return TapPlayer(*entity, tap);
  if (tap.Long) return;
  if (kind == EntityKind::Npc || kind == EntityKind::Gate) {
    if (scope_.Selected != id) SelectEntity(id);
    return NpcClicked(id, tap.Point);
  }
  if (scope_.IsOwnServant(entity->Spawn)) return SelectEntity(id);
  // Monsters are struck at the first tap, but one that serves a party member has to be selected
  // first.
  if (kind == EntityKind::Monster && !IsPartyServant(scope_, entity->Spawn))
    return AttackAtOnce(id);
  SelectThenAttack(id);
}

void WorldTaps::TapPlayer(const EntityRecord& player, const WorldTap& tap) {
  const std::uint32_t id = player.UniqueId();
  if (!player.Spawn.StallTitle.empty()) {
    SelectEntity(id);
    return StallTapped(id);
  }
  // Whoever may be attacked is selected by the first tap and attacked by the second. For others,
  // and for the dead, the second tap opens the menu, though only by finger; the mouse has
  // OpenPlayerMenuOnClick.
  if (!player.Dead && MayAttack(id, tap.Long || tap.Force)) return SelectThenAttack(id);
  if (scope_.Selected != id)
    SelectEntity(id);
  else if (tap.ByFinger)
    PlayerMenu(id, tap.Point);
}

void WorldTaps::AttackAtOnce(std::uint32_t id) {
  if (scope_.Selected != id) SelectEntity(id);
  AttackRequested(id);
}

void WorldTaps::SelectThenAttack(std::uint32_t id) {
  if (scope_.Selected == id)
    AttackRequested(id);
  else
    SelectEntity(id);
}

void WorldTaps::OpenPlayerMenuOnClick(engine::Vec2 point) {
  const std::uint32_t id = PickEntityAtScreenPoint(point, false);
  const EntityRecord* entity = scope_.Entities.Find(id);
  if (!entity || scope_.IsOwn(id) || entity->Kind() != EntityKind::Character) return;
  SelectEntity(id);
  PlayerMenu(id, point);
}

}  // namespace world
