/*
 * Keeps whom the own character has selected, finds who may come next, and judges who may be
 * attacked. PickTargetInRange takes a sorted list from FindNearbyEntities and lets
 * NextTargetInList step on from the selected entry. Listing and judging both gather the relation
 * through EnmityWith, then leave the ruling to the rules functions. The selection itself lies in
 * the shared scope, where other code can change it too.
 */
#include "world/entities/entity_targets.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <tuple>

#include "net/records/own_groups.h"
#include "rules/enmity.h"
#include "world/entities/entity_lookups.h"

namespace world {

using net::EntityKind;
using net::SpawnRecord;

namespace {

// Exactly half isn't hurt: of 100, 49 gives 1 and 50 gives 2. The product is taken in 64 bits,
// since twice a large Hp wouldn't fit in 32.
int PriorityOf(const EntityRecord& entity, const EntityScope& scope) {
  if (!scope.IsOwn(entity.ActsOn)) return 0;
  const bool hurt = entity.Hp != 0 && std::uint64_t{entity.Hp} * 2 < entity.MaxHp;
  return hurt ? 1 : 2;
}

}  // namespace

std::uint32_t NextTargetInList(std::span<const TargetCandidate> list, std::uint32_t selected) {
  if (list.empty()) return 0;
  const auto current = std::ranges::find(list, selected, &TargetCandidate::UniqueId);
  // With 7, 3, 9 listed, 3 leads to 9, while 9 and an unlisted 5 both lead to 7.
  if (current == list.end() || current + 1 == list.end()) return list.front().UniqueId;
  return (current + 1)->UniqueId;
}

void EntityTargets::SelectEntity(std::uint32_t id) {
  scope_.Selected = scope_.IsOwn(id) || scope_.Entities.Find(id) ? id : 0;
  // Selecting the same one again must not shift the pair, or both places would hold it and
  // LatestTarget would name the current one. After A and then B the pair is B, A: A is the latest
  // while B is selected, B once nobody is.
  if (id != latest_[0] && !scope_.IsOwn(id) && scope_.Selected != 0) {
    latest_[1] = latest_[0];
    latest_[0] = id;
  }
  if (scope_.Selected != 0) TargetSelected(id);
}

std::vector<TargetCandidate> EntityTargets::FindNearbyEntities(engine::Vec3 point, float range,
                                                               bool players) const {
  const SpawnRecord& own = scope_.OwnLook();
  std::vector<TargetCandidate> found;
  scope_.Entities.Each([&](const EntityRecord& entity) {
    const SpawnRecord& spawn = entity.Spawn;
    if (entity.Dead || scope_.IsOwn(spawn.UniqueId) || scope_.IsEntityHidden(spawn)) return;
    if (spawn.Kind != (players ? EntityKind::Character : EntityKind::Monster)) return;
    if (scope_.IsOwnServant(spawn) || !IsEnemy(spawn)) return;
    // Guild mates are left out only while the own side has no team; two empty guild names would
    // match, so they don't count as one guild.
    const bool ownGuild =
        own.Team == rules::NoTeam && !own.GuildName.empty() && own.GuildName == spawn.GuildName;
    if (players && (ownGuild || entity.Hidden())) return;
    const float distance = glm::distance(entity.Position, point);
    if (distance <= range) found.push_back({spawn.UniqueId, PriorityOf(entity, scope_), distance});
  });
  // The id settles equal distances, so repeated calls step through the same order.
  std::ranges::sort(found, {}, [](const TargetCandidate& one) {
    return std::tuple(one.Priority, one.Distance, one.UniqueId);
  });
  return found;
}

std::uint32_t EntityTargets::PickTargetInRange(float range) const {
  const Figure* own = scope_.OwnFigure();
  if (!own) return 0;
  const engine::Vec3 point = own->Position;
  const TargetMode mode = Mode();
  if (mode != TargetMode::Monsters) {
    const auto players = FindNearbyEntities(point, range, true);
    if (!players.empty() || mode == TargetMode::Players)
      return NextTargetInList(players, scope_.Selected);
  }
  return NextTargetInList(FindNearbyEntities(point, range, false), scope_.Selected);
}

rules::Enmity EntityTargets::EnmityWith(const SpawnRecord& other, bool force) const {
  const SideQuestions& side = scope_.Side;
  return {.Party = scope_.IsInParty(other.Name) || IsPartyServant(scope_, other),
          .GuildWar = scope_.OwnState && net::IsAtWarWith(*scope_.OwnState, other.GuildId),
          .EnemyFortressSide = side.FortressRelationOf(other.GuildId) == FortressRelation::Enemy,
          .RecentOpponent = side.RecentOpponent(other.Name),
          .Force = force};
}

bool EntityTargets::IsEnemy(const SpawnRecord& other, bool force) const {
  const rules::Enmity between = EnmityWith(other, force);
  return !between.Party &&
         rules::RelationRule(rules::SideOf(scope_.OwnLook()), rules::SideOf(other), between);
}

rules::Verdict EntityTargets::Judge(std::uint32_t id, bool force) const {
  const EntityRecord* entity = scope_.Entities.Find(id);
  if (!entity || scope_.IsOwnServant(entity->Spawn)) return rules::Verdict::No;
  // A cart can be struck by whoever may strike its owner, as long as one sees who that is.
  const bool cart = entity->Kind() == EntityKind::Pet && scope_.Side.IsCart(entity->Spawn.RefId);
  // With the owner out of the registry, the cart is judged by its own record.
  if (const EntityRecord* owner = cart ? scope_.Entities.Find(entity->Spawn.OwnerId) : nullptr)
    entity = owner;
  return rules::MayAttack(rules::SideOf(scope_.OwnLook()), rules::SideOf(entity->Spawn),
                          EnmityWith(entity->Spawn, force));
}

bool EntityTargets::IsOpenTo(std::uint32_t id, bool force) const {
  return Judge(id, force) == rules::Verdict::Yes;
}

std::uint16_t EntityTargets::WhyNot(std::uint32_t id, bool force) const {
  // Other refusals give 0, so MayAttack stays silent and still answers false.
  return Judge(id, force) == rules::Verdict::TooYoung ? rules::TooYoungToFight : std::uint16_t{0};
}

bool EntityTargets::MayAttack(std::uint32_t id, bool force) const {
  if (const std::uint16_t code = WhyNot(id, force)) AttackRefused(code);
  return IsOpenTo(id, force);
}

}  // namespace world
