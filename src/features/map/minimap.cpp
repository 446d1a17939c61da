/*
 * Supplies the minimap with the points it draws and ties its taps to the world map. The
 * constructor hands the map callbacks that refill two lists from the current surroundings and the
 * own character whenever the map asks. OnWorld brings those surroundings, OnHud gives the map to
 * the HUD, and Tick moves it on with the real frame time.
 */
#include "features/map/minimap.h"

#include <algorithm>
#include <optional>
#include <span>
#include <utility>

#include "engine/core/clock.h"
#include "features/map/map_points.h"
#include "hud/game_hud.h"
#include "hud/windows/map/world_map_window.h"
#include "net/records/academy.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

// Points into the party's own list, so the result holds only until that list changes. Null outside
// a party.
const net::PartyMember* MemberNamed(const net::OwnCharacterState& own, std::string_view name) {
  if (!own.Party->InParty) return nullptr;
  const auto found = std::ranges::find(own.Party->Members, name, &net::PartyMember::Name);
  return found == own.Party->Members.end() ? nullptr : &*found;
}

void AddMates(const world::Surroundings& around, const net::OwnCharacterState& own,
              std::vector<hud::MinimapMate>& mates) {
  EachMate(around, own, [&](const auto&, engine::Vec2 at) { mates.push_back({at, false}); });
  // Of these no places are told.
  if (own.Academy->InAcademy)
    for (const net::AcademyMember& member : own.Academy->Members) {
      // Whoever is in the party as well is left to EachMate, else he would get two signs.
      if (member.Name == own.Name || MemberNamed(own, member.Name)) continue;
      const auto* inView = world::FindPlayerByName(*around.Entities, member.Name);
      if (inView && !inView->Hidden())
        mates.push_back({around.World->GameCoordinates(inView->Position), true});
    }
}

void AddQuestSigns(const world::Surroundings& around, const net::OwnCharacterState& own,
                   std::vector<engine::Vec2>& points) {
  for (const net::QuestMapMark& mark : own.QuestMarks) {
    if (!mark.Shows()) continue;
    if (const auto at =
            PointOf(around, around.Entities->Entities.Find(mark.EntityId), mark.Position))
      points.push_back(*at);
  }
}

}  // namespace

Minimap::Minimap(hud::HudKit& kit, const engine::Clocks& time) : kit_(kit), time_(time), map_(kit) {
  map_.IsPartyMember = [this](std::string_view name) {
    const net::OwnCharacterState* own = kit_.OwnCharacter();
    return own && MemberNamed(*own, name);
  };
  // Builds the callback for one list: it captures that member by reference and this object by
  // pointer, so the Minimap must stay where it is. The list is cleared before the checks, so
  // without a character or a world the map gets an empty span instead of the last frame's points.
  // The span holds until the same callback runs again.
  const auto filled = [this](auto& list, auto add) {
    return [this, &list, add] {
      list.clear();
      const net::OwnCharacterState* own = kit_.OwnCharacter();
      if (own && around_.World) add(around_, *own, list);
      return std::span(std::as_const(list));
    };
  };
  map_.MinimapMates = filled(mates_, AddMates);
  map_.QuestSignPoints = filled(questSigns_, AddQuestSigns);
}

void Minimap::OnHud(hud::GameHud& hud) {
  map_.ToggleWorldMap = [&hud] {
    if (hud.WorldMap) hud.WorldMap->Open = !hud.WorldMap->Open;
  };
  // The window is looked up at the tap, not when the callback is set, so it may be missing and the
  // tap then does nothing.
  map_.Tapped = [&hud, this](engine::Vec2 point) {
    if (!hud.WorldMap) return;
    // The land is not drawn below ground.
    if (around_.World && around_.World->IsDungeon())
      hud.WorldMap->Open = true;
    else
      hud.WorldMap->ShowPlace(point);
  };
  hud.Minimap = map_;
}

void Minimap::Tick(double now) {
  map_.Step(now, time_.RealFrameTime());
}

}  // namespace features
