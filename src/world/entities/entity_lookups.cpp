/*
 * Answers questions about who is in view from the scope alone; only RenamePet writes, and it
 * writes into a record. Questions by id go through the list's map. Searches by kind, name or place
 * go through First, so that among several that fit the earliest to arrive wins. Where nobody fits,
 * the answer is a plain value such as 0, null or an empty list.
 */
#include "world/entities/entity_lookups.h"

#include <glm/geometric.hpp>
#include <limits>
#include <utility>

#include "engine/graphics/camera.h"
#include "engine/platform/maths.h"

namespace world {

net::EntityKind GetEntityKind(const EntityScope& scope, std::uint32_t uniqueId) {
  const EntityRecord* entity = scope.IsOwn(uniqueId) ? nullptr : scope.Entities.Find(uniqueId);
  return entity ? entity->Kind() : net::EntityKind::Structure;
}

std::uint32_t RefObjIdOf(const EntityScope& scope, std::uint32_t uniqueId) {
  const EntityRecord* entity = scope.Entities.Find(uniqueId);
  return entity ? entity->Spawn.RefId : 0;
}

std::uint32_t FirstUniqueIdOfKind(const EntityScope& scope, net::EntityKind kind) {
  const EntityRecord* first =
      scope.Entities.First([&](const EntityRecord& one) { return one.Kind() == kind; });
  return first ? first->UniqueId() : 0;
}

std::uint32_t FindEntityNearPoint(const EntityScope& scope, engine::Vec3 point) {
  constexpr float reach = 20;
  // Takes the earliest arrival within reach, not the nearest: a monster at 15 units that came
  // before an NPC at 3 is the one found. Exactly 20 is out of reach, and somebody who has a rider
  // is passed over.
  const EntityRecord* near = scope.Entities.First([&](const EntityRecord& one) {
    using enum net::EntityKind;
    const bool lives = one.Kind() == Monster || one.Kind() == Npc || one.Kind() == Pet;
    return lives && glm::distance(one.Position, point) < reach && scope.CanBeTapped(one) &&
           !scope.IsOwnServant(one.Spawn) && !scope.RiderOf(one.UniqueId());
  });
  return near ? near->UniqueId() : 0;
}

namespace {

const EntityRecord* FindByName(const EntityScope& scope, std::string_view name) {
  // An empty name would otherwise fit the first entity that has none.
  if (name.empty()) return nullptr;
  return scope.Entities.First([&](const EntityRecord& one) { return one.Spawn.Name == name; });
}

}  // namespace

const EntityRecord* FindPlayerByName(const EntityScope& scope, std::string_view name) {
  return scope.Entities.First([name](const EntityRecord& one) {
    return one.Kind() == net::EntityKind::Character && one.Spawn.Name == name;
  });
}

std::optional<engine::Vec3> FindEntityPositionByName(const EntityScope& scope,
                                                     std::string_view name) {
  const EntityRecord* found = FindByName(scope, name);
  return found ? std::optional(found->Position) : std::nullopt;
}

std::vector<std::uint32_t> FindEntityIdsByName(const EntityScope& scope, std::string_view name) {
  std::vector<std::uint32_t> ids;
  // Empty both when nobody has the name and when he came without buffs.
  if (const EntityRecord* found = FindByName(scope, name))
    for (const net::SpawnBuff& buff : found->Spawn.Buffs) ids.push_back(buff.SkillId);
  return ids;
}

bool IsPartyServant(const EntityScope& scope, const net::SpawnRecord& one) {
  return one.HasOwner && scope.IsInParty(one.OwnerName);
}

void RenamePet(const EntityScope& scope, std::uint32_t uniqueId, std::string name) {
  // The scope is const, yet its list hands out records that can be changed.
  EntityRecord* entity = scope.Entities.Find(uniqueId);
  if (entity && entity->Kind() == net::EntityKind::Pet) entity->Spawn.Name = std::move(name);
}

engine::Color FloatingTextColor(bool onOneself, bool fromOneself) {
  if (onOneself) return engine::Color::Rgb(fromOneself ? 0xFF713A : 0xFF3A3A);
  return engine::Color::Rgb(fromOneself ? 0xFFD33A : 0xFFFFFF);
}

float OwnBodyScreenDistance(const EntityScope& scope, const engine::Camera& camera,
                            engine::Vec2 point) {
  constexpr float Unseen = std::numeric_limits<float>::max();
  const Figure* own = scope.OwnFigure();
  if (!own) return Unseen;
  const engine::Vec3 feet = camera.WorldToScreen(own->Position);
  // Only the feet decide whether the body counts as seen; the head isn't tested.
  if (feet.z <= 0) return Unseen;
  const engine::Vec2 from(feet);
  const engine::Vec2 body = engine::Vec2(camera.WorldToScreen(own->Head())) - from;
  const float length = glm::dot(body, body);
  // The length is squared, and part says how far up the body the nearest point lies. With feet at
  // (100,200), head at (100,100) and the point at (130,150), it is 5000 / 10000 = 0.5, which gives
  // (100,150) and a distance of 30. Clamping keeps to the ends of the line; a body of one pixel or
  // less counts as its feet, which avoids dividing by almost nothing.
  const float part = length > 1 ? engine::Clamp01(glm::dot(point - from, body) / length) : 0;
  return glm::distance(point, from + body * part);
}

}  // namespace world
