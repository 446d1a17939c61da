#include "world/entities/entity_states.h"

#include <algorithm>
#include <bit>

#include "world/entities/movement_sync.h"

namespace world {

namespace {

constexpr std::uint8_t DeadValue = 2, RunningValue = 3;

}  // namespace

void EntityStates::Came(EntityRecord& entity) {
  const net::SpawnRecord& spawn = entity.Spawn;
  entity.Hp = entity.ShownHp = spawn.Hp;
  entity.MaxHp = spawn.MaxHp;
  entity.Dead = !spawn.Alive();
  if (spawn.StateBits != 0) PutStates(spawn.UniqueId, {spawn.StateBits, {}});
}

std::uint32_t EntityStates::BitsOf(std::uint32_t uniqueId) const {
  const auto found = states_.find(uniqueId);
  return found == states_.end() ? 0 : found->second.Bits;
}

void EntityStates::PutStates(std::uint32_t uniqueId, States states) {
  if (!scope_.IsOwn(uniqueId) && !scope_.Entities.Find(uniqueId)) return;
  const std::uint32_t before = BitsOf(uniqueId), now = states.Bits;
  states_[uniqueId] = std::move(states);
  if (before == now) return;
  if (OnChange) OnChange(uniqueId, before, now);
  if (scope_.IsOwn(uniqueId)) scope_.Orders.OwnStatusChanged(before, now);
}

void EntityStates::ApplyEntityState(const net::EntityStateRecord& state) {
  if (state.HasStates()) PutStates(state.UniqueId, {state.StateBits, state.Levels});
  if (!state.HasHp()) return;
  if (scope_.IsOwn(state.UniqueId)) {
    if (state.Hp > 0 && std::exchange(ownDeathShown_, false))
      scope_.Orders.SelfKilled(false, false, false);
    return;
  }
  EntityRecord* entity = scope_.Entities.Find(state.UniqueId);
  if (!entity) return;
  entity->Hp = entity->ShownHp = state.Hp;
  // Whoever is being struck falls with the blow.
  if (state.Hp == 0 && entity->ActionUntil == 0) ShowLife(*entity, false);
}

void EntityStates::Apply(const net::EntityStateChanged& change) {
  using enum net::EntityStateChanged::Change;
  if (scope_.IsOwn(change.UniqueId)) {
    if (change.Kind == Motion) return scope_.Orders.SelfMotion(change.Value);
    if (change.Kind != Life) return;
    ownDeathShown_ = change.Value == DeadValue;
    return scope_.Orders.SelfKilled(ownDeathShown_, false, false);
  }
  EntityRecord* entity = scope_.Entities.Find(change.UniqueId);
  if (!entity) return;
  if (change.Kind == Life) ShowLife(*entity, change.Value != DeadValue);
  if (change.Kind == Motion) {
    entity->Spawn.MotionState = change.Value;
    movement_.SetRunning(*entity, change.Value == RunningValue);
  }
  if (change.Kind == Visibility) {
    entity->Spawn.ShowLevel = change.Value;
    if (entity->Body) entity->Body->SetShown(!entity->Hidden());
  }
  if (change.Kind == Pvp) entity->Spawn.PvpState = change.Value;
}

void EntityStates::Apply(const net::NpcSelectAnswer& selected) {
  EntityRecord* entity = scope_.Entities.Find(selected.UniqueId);
  if (!entity || !selected.Result.Done() || !selected.Fights()) return;
  entity->Hp = entity->ShownHp = selected.Hp;
  entity->MaxHp = selected.MaxHp;
}

void EntityStates::Apply(const net::BuffBegan& buff) {
  EntityRecord* entity = scope_.Entities.Find(buff.TargetId);
  if (!entity || buff.Token == 0) return;
  std::vector<net::SpawnBuff>& running = entity->Spawn.Buffs;
  std::erase_if(running, [&](const net::SpawnBuff& one) { return one.Token == buff.Token; });
  running.push_back({buff.SkillId, buff.Token, buff.Flag});
}

void EntityStates::Apply(const net::BuffEnded& ended) {
  scope_.Entities.Each([&](EntityRecord& entity) {
    std::erase_if(entity.Spawn.Buffs, [&](const net::SpawnBuff& one) {
      return std::ranges::find(ended.Tokens, one.Token) != ended.Tokens.end();
    });
  });
}

void EntityStates::ShowLife(EntityRecord& entity, bool alive) {
  if (entity.Dead == !alive) return;
  entity.Dead = !alive;
  entity.Spawn.LifeState = alive ? 1 : DeadValue;
  if (alive) return;
  entity.Destination.reset();
  entity.PendingYaw.reset();
  if (entity.Body) entity.Body->PlayClip(ClipId::Death);
}

std::uint8_t EntityStates::GetEntityStateLevel(std::uint32_t uniqueId, std::uint32_t bit) const {
  const auto found = states_.find(uniqueId);
  if (found == states_.end() || !std::has_single_bit(bit)) return 0;
  const States& states = found->second;
  if ((states.Bits & bit) == 0) return 0;
  const auto place = static_cast<std::size_t>(std::popcount(states.Bits & (bit - 1)));
  return place < states.Levels.size() ? states.Levels[place] : 0;
}

}  // namespace world
