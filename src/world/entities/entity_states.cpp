/*
 * Keeps how everybody fares: health, life and death, abnormal states and running buffs. Messages
 * change the figure's record at once, but what is seen of a loss or a death may wait for the blow
 * that causes it. Such deaths stand in dying_ until Step lets them fall. State bits are kept by id
 * in states_, apart from the records, so Forget has to be called for whoever leaves.
 */
#include "world/entities/entity_states.h"

#include <algorithm>
#include <bit>
#include <fmt/format.h>
#include <stdexcept>

namespace world {

void EntityStates::Came(EntityRecord& entity) {
  const net::SpawnRecord& spawn = entity.Spawn;
  entity.Hp = entity.ShownHp = spawn.Hp;
  entity.MaxHp = spawn.MaxHp;
  if (!spawn.Alive()) entity.Die(false, true);
  // Whoever rides isn't put on the ground, even if his motion says seated.
  entity.Posture.Sit(spawn.MotionState == Figure::SeatedMotion && spawn.RideId == 0, false);
  // The entity must be in the list already, or PutStates drops the bits. No levels come with them,
  // so each level reads as 0 until a state record brings some.
  if (spawn.StateBits != 0) PutStates(spawn.UniqueId, {spawn.StateBits, {}});
}

std::uint32_t EntityStates::BitsOf(std::uint32_t uniqueId) const {
  const auto found = states_.find(uniqueId);
  return found == states_.end() ? 0 : found->second.Bits;
}

void EntityStates::PutStates(std::uint32_t uniqueId, States states) {
  // States of somebody who isn't there would never be forgotten, and Check would throw.
  if (!scope_.IsOwn(uniqueId) && !scope_.Entities.Find(uniqueId)) return;
  const std::uint32_t before = BitsOf(uniqueId), now = states.Bits;
  states_[uniqueId] = std::move(states);
  // Raised after storing, so that a listener who asks BitsOf gets the new bits. New levels with
  // the same bits raise nothing.
  if (before != now) Changed.Raise(uniqueId, before, now);
}

void EntityStates::ApplyEntityState(const net::EntityStateRecord& state) {
  if (state.HasStates()) PutStates(state.UniqueId, {state.StateBits, state.Levels});
  Figure* figure = state.HasHp() ? scope_.FigureOf(state.UniqueId) : nullptr;
  if (!figure) return;
  figure->Hp = state.Hp;
  // A gain shows at once, a loss waits while a blow is on its way. From 100 shown, a new 60 leaves
  // 100 standing if a blow is coming, else it shows 60; a new 120 shows right away.
  if (figure->ShownHp < state.Hp || !BlowIsComing(state.UniqueId)) figure->ShownHp = state.Hp;
  ShowLife(*figure, state.Hp > 0);
}

void EntityStates::Apply(const net::EntityStateChanged& change) {
  using enum net::EntityStateChanged::Change;
  Figure* figure = scope_.FigureOf(change.UniqueId);
  if (!figure) return;
  if (change.Kind == Life) ShowLife(*figure, change.Value != Figure::DeadState);
  if (change.Kind == Motion) figure->ChangeMotion(change.Value);
  if (change.Kind == Visibility) {
    figure->Spawn.ShowLevel = change.Value;
    ShowState(*figure);
  }
  if (change.Kind == Pvp) figure->Spawn.PvpState = change.Value;
}

void EntityStates::ShowState(Figure& figure) const {
  constexpr float Pale = 80.0f / 255;  // to itself
  // Hidden others vanish altogether, while the own character stays visible at about 0.31.
  const float hidden = scope_.IsOwn(figure.UniqueId()) ? Pale : 0;
  if (figure.Body) figure.Body->SetSight(BodyModel::Sight::State, figure.Hidden() ? hidden : 1);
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
  // A buff that is announced again under the same token replaces its entry instead of standing
  // there twice.
  std::erase_if(running, [&](const net::SpawnBuff& one) { return one.Token == buff.Token; });
  running.push_back({buff.SkillId, buff.Token, buff.Flag});
}

void EntityStates::Apply(const net::BuffEnded& ended) {
  // The end names tokens but no bearer, so every entity's buffs are searched.
  scope_.Entities.Each([&](EntityRecord& entity) {
    std::erase_if(entity.Spawn.Buffs, [&](const net::SpawnBuff& one) {
      return std::ranges::find(ended.Tokens, one.Token) != ended.Tokens.end();
    });
  });
}

// Whoever is being struck falls with the blow, but not much later.
void EntityStates::ShowLife(Figure& figure, bool alive) {
  constexpr double Longest = 3;
  // Removed first in any case: a revival thereby cancels a fall that was still waiting, and a
  // repeated death doesn't wait twice.
  std::erase_if(dying_, [&](const Dying& one) { return one.UniqueId == figure.UniqueId(); });
  if (alive) return figure.Revive();
  if (figure.Dead) return;
  if (BlowIsComing(figure.UniqueId()))
    dying_.push_back({figure.UniqueId(), now_ + Longest});
  else
    figure.Die();
}

void EntityStates::Step(double now, float) {
  // ShowLife has no clock of its own and counts its limit from this time.
  now_ = now;
  std::erase_if(dying_, [&](const Dying& one) {
    // A death noted at 10 falls in the first step without a coming blow, and at 13 at the latest.
    // If the figure has gone meanwhile, the entry is just dropped.
    if (now < one.Latest && BlowIsComing(one.UniqueId)) return false;
    if (Figure* figure = scope_.FigureOf(one.UniqueId)) figure->Die();
    return true;
  });
}

void EntityStates::Forget(std::uint32_t uniqueId) {
  states_.erase(uniqueId);
  std::erase_if(dying_, [&](const Dying& one) { return one.UniqueId == uniqueId; });
}

// Throws if somebody left without Forget, as his states would otherwise pass to whoever gets the
// same id next.
void EntityStates::Check() const {
  for (const auto& [id, states] : states_)
    if (!scope_.IsOwn(id) && !scope_.Entities.Find(id))
      throw std::logic_error(fmt::format("{} has gone, and its states {:x} stay", id, states.Bits));
}

std::uint8_t EntityStates::GetEntityStateLevel(std::uint32_t uniqueId, std::uint32_t bit) const {
  const auto found = states_.find(uniqueId);
  // A bit of 0 or several bits at once name no single state, and give 0.
  if (found == states_.end() || !std::has_single_bit(bit)) return 0;
  const States& states = found->second;
  if ((states.Bits & bit) == 0) return 0;
  // Levels holds one entry for each set bit, the lowest first. With bits 10110 and the bit 10000
  // asked for, two set bits lie below it, so its level is Levels[2]. A list that is too short
  // gives 0.
  const auto place = static_cast<std::size_t>(std::popcount(states.Bits & (bit - 1)));
  return place < states.Levels.size() ? states.Levels[place] : 0;
}

}  // namespace world
