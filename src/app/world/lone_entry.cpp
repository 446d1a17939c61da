/*
 * Builds a character's state locally and hands it to LoneRealm, so that a world opens without a
 * server. A request comes in as map coordinates or as dungeon text, is turned into a place, and
 * ends in Enter either way.
 */
#include "app/world/lone_entry.h"

#include <stdexcept>
#include <string>

#include "app/session/lone_realm.h"
#include "app/session/session_owner.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "login/characters/character_flow.h"
#include "net/session/game_session.h"
#include "rules/things.h"
#include "world/terrain/region_place.h"
#include "world/viewer/viewer_requests.h"

namespace app {

namespace {

constexpr std::uint8_t BagSize = 45;
constexpr std::uint16_t ToTheSouth = 49'169;

// Stands in when no character was chosen, so that a world can be opened without a login.
net::CharacterEntry PlainCharacter() {
  net::CharacterEntry plain;
  plain.Name = "Aldis";
  plain.ModelId = 1911;
  plain.Hp = plain.Mp = 200;
  for (const std::uint32_t item : {287, 359, 395, 431, 467, 503, 71, 251})
    plain.Worn.push_back({item, 0});
  return plain;
}

net::OwnCharacterState StateOf(const net::CharacterEntry& entry,
                               const gamedata::ReferenceData& data) {
  net::OwnCharacterState own;
  own.Name = entry.Name;
  own.RefObjId = entry.ModelId;
  own.Scale = entry.Scale;
  own.Level = own.HighestLevel = entry.Level;
  own.Exp = entry.Exp;
  own.StatPoints = entry.StatPoints;
  // The entry's health and mana serve as the maximum too, so the character enters with both full.
  own.Hp = own.MaxHp = entry.Hp;
  own.Mp = own.MaxMp = entry.Mp;
  own.BagSize = BagSize;
  own.Angle = ToTheSouth;
  own.Inventory = rules::WornThings(data, entry.Worn);
  for (const gamedata::MasteryRow& mastery : data.Masteries->All())
    own.Masteries.push_back({mastery.Id, 0});
  return own;
}

}  // namespace

// The handlers hold this, so the object must stay where it is for as long as the requests may call
// them.
LoneEntry::LoneEntry(const Services& services) : services_(services) {
  services_.Requests.OpenWorld = [this](engine::Vec2 at) { EnterWorld(at); };
  services_.Requests.OpenDungeon = [this](const std::string& place) {
    StartWorldViewerFromText(place);
  };
}

void LoneEntry::EnterWorld(engine::Vec2 at) {
  constexpr world::MapFrame Map{{0, 0}};
  const engine::Vec3 point = Map.PointOfGame(at);
  const world::RegionPlace region = Map.RegionOf(point);
  // A place counts from its region's origin, so that origin is taken off. The height is passed as
  // 0, since map coordinates have none.
  const engine::Vec3 local = point - Map.OriginOf(region);
  Enter(net::Place{region.Id(), local.x, 0, local.z});
}

void LoneEntry::StartWorldViewerFromText(std::string_view text) {
  const auto parts = engine::Split(text, ',');
  // "32786,0,0" has three parts and throws; parts after the fourth are not read.
  if (parts.size() < 4) throw std::invalid_argument("A dungeon needs its number, x, y and z");
  const auto id = engine::ParseInteger<std::uint16_t>(parts[0]);
  const auto x = engine::ParseNumber(parts[1]), y = engine::ParseNumber(parts[2]),
             z = engine::ParseNumber(parts[3]);
  if (!id || !x || !y || !z)
    throw std::invalid_argument("Not a place in a dungeon: " + std::string(text));
  Enter(net::Place{*id, static_cast<float>(*x), static_cast<float>(*y), static_cast<float>(*z)});
}

void LoneEntry::Enter(const net::PlaceF& place) {
  const auto& chosen = services_.Characters.ChosenCharacter;
  net::CharacterEntry entry = chosen ? *chosen : PlainCharacter();
  // Replaces the clothes in the copy, so the chosen character keeps his own. It has to precede
  // StateOf, which builds the inventory from Worn.
  if (auto worn = services_.Requests.TakeEquip(); !worn.empty()) entry.Worn = std::move(worn);
  net::OwnCharacterState own = StateOf(entry, services_.Data.Data());
  own.Position = place;
  own.PositionValid = true;
  services_.Realm.Enter(services_.Session.Session(), std::move(own));
}

}  // namespace app
