/*
 * Puts states such as fire, sleep or stun on somebody for a while and takes them off again. Each
 * pair of an entity's id and a single bit has its entry in running_, while Shown.StateBits is what
 * others are told; Begin and End keep the two in step. Begin starts Watch, which ends a state when
 * its time is up, and for the aching ones Ache, which hurts each second. Both look for the entry
 * again at each turn and stop if it is gone.
 */
#include "realm/life/states.h"

#include <algorithm>
#include <bit>

#include "engine/platform/texts.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/entities.h"
#include "realm/life/health.h"
#include "realm/realm.h"
#include "realm/things/item_uses.h"
#include "realm/world/movement.h"
#include "rules/influences.h"
#include "world/entities/abnormal_states.h"

namespace realm {
namespace {

constexpr std::uint32_t Frozen = 0x1, Burning = 0x8, Poisoned = 0x10, Asleep = 0x40,
                        Bleeding = 0x800, Stunned = 0x4000;
constexpr std::uint32_t Aching = Burning | Poisoned | Bleeding;

std::uint32_t StateOf(std::string_view name) {
  // The place in the table is the number of the bit: a name at place 3 gives 8. An unknown name
  // gives 0, which begins and ends nothing; an empty one must not match a row without a name.
  for (std::size_t bit = 0; bit < world::AbnormalStates.size(); ++bit)
    if (!name.empty() && world::AbnormalStates[bit].Name == name) return 1u << bit;
  return 0;
}

}  // namespace

States::States(Realm& realm) : realm_(realm) {
  constexpr std::uint32_t All = 0xFFFFFFFF;
  realm.Keep(
      realm.Use<Health>().Died.Subscribe([this](Entity* one, Entity*) { End(one->Id(), All); }));
  realm.Keep(realm.Quit.Subscribe([this](Client& client) { End(client.UniqueId(), All); }));
  // Whoever comes in with states still on him has them told anew.
  realm.Keep(realm.Entered.Subscribe([this](Client& client) {
    if (client.Body->Shown.StateBits != 0) Tell(*client.Body);
  }));
}

// A skill that freezes counts although it sets no state bit, so callers have to ask for both.
bool States::IsFrozenBySkill(const Entity& one) const {
  return std::ranges::any_of(one.Shown.Buffs, [this](const net::SpawnBuff& buff) {
    const gamedata::SkillRow* skill = realm_.Tables.Data().SkillById(buff.SkillId);
    return skill && skill->Freezes;
  });
}

bool States::IsRooted(const Entity& one) const {
  return (one.Shown.StateBits & world::RootingStates) != 0 || IsFrozenBySkill(one);
}

bool States::IsHelpless(const Entity& one) const {
  return (one.Shown.StateBits & (Frozen | Asleep | Stunned)) != 0 || IsFrozenBySkill(one);
}

bool States::Aches(const Entity& one) {
  return (one.Shown.StateBits & Aching) != 0;
}

void States::Tell(const Entity& one) const {
  constexpr std::uint8_t HasStates = 4;
  net::EntityStatus told;
  told.UniqueId = one.Id();
  told.Flags = HasStates;
  told.StateBits = one.Shown.StateBits;
  // One level for each bit set, as each step clears the lowest: 0x48 has two bits and gets two
  // levels.
  for (std::uint32_t bits = told.StateBits; bits != 0; bits &= bits - 1) told.Levels.push_back(1);
  realm_.Entities.Tell(one, told);
}

void States::Begin(Entity& one, std::uint32_t bits, Time::duration length, Entity* by) {
  if (bits == 0 || !one.Alive()) return;
  const Time until = realm_.Now() + length;
  for (std::uint32_t left = bits; left != 0; left &= left - 1) {
    // The lowest bit alone: of 0x48 first 0x8, then 0x40.
    const std::uint32_t bit = left & (~left + 1);
    const auto [state, isNew] = running_.try_emplace({one.Id(), bit});
    // The later end wins: with 10 seconds left, a new 3 change nothing. The doer, though, is
    // always the latest.
    state->second.Until = std::max(state->second.Until, until);
    state->second.By = by ? by->Id() : 0;
    // One that runs already has its Watch and Ache; a second Ache would hurt twice each second.
    if (!isNew) continue;
    Watch(one.Id(), bit);
    if ((bit & Aching) != 0) Ache(one.Id(), bit);
  }
  // Asked before the new bits are set, so that he is stopped only when he becomes rooted, not at
  // each renewal.
  const bool rooted = IsRooted(one);
  one.Shown.StateBits |= bits;
  Tell(one);
  if (!rooted && IsRooted(one) && one.Walk.Walks(realm_.Now()))
    realm_.Use<Movement>().Stop(one, one.Angle());
}

void States::Watch(std::uint32_t id, std::uint32_t bit) {
  const auto state = running_.find({id, bit});
  if (state == running_.end()) return;
  // The end may have moved since the timer was set. If a state due at 10 was renewed until 20, the
  // turn at 10 only sets a new timer, and the one at 20 ends it.
  if (realm_.Now() >= state->second.Until) return End(id, bit);
  realm_.Clock.At(state->second.Until, [this, id, bit] { Watch(id, bit); });
}

// Fire, poison and open wounds take a little each second, but never the last of it.
void States::Ache(std::uint32_t id, std::uint32_t bit) {
  realm_.Clock.After(std::chrono::seconds(1), [this, id, bit] {
    const auto state = running_.find({id, bit});
    if (state == running_.end()) return;
    // With 2000 at most it takes 21 a second; with 15 left it takes 14, and at 1 it waits. It goes
    // on even then, as he may be healed meanwhile.
    if (Entity* one = realm_.Entities.Find(id); one && one->Alive() && one->Hp() > 1)
      realm_.Use<Health>().Hurt(*one, std::min(one->Hp() - 1, one->MaxHp() / 100 + 1),
                                realm_.Entities.Find(state->second.By));
    Ache(id, bit);
  });
}

void States::End(std::uint32_t id, std::uint32_t bits) {
  std::uint32_t ended = 0;
  std::erase_if(running_, [&](const auto& state) {
    const auto& [whose, bit] = state.first;
    if (whose != id || (bit & bits) == 0) return false;
    // Only what was really running is gathered, so ending a state that he doesn't have tells
    // nobody.
    ended |= bit;
    return true;
  });
  if (ended == 0) return;
  if (Entity* one = realm_.Entities.Find(id)) {
    one->Shown.StateBits &= ~ended;
    return Tell(*one);
  }
  // A player may be known to the realm without being among the entities; then his bits are cleared
  // and nobody is told.
  if (Client* client = realm_.FindPlayer(id)) client->Shown.StateBits &= ~ended;
}

void States::Strike(Entity& one, const gamedata::SkillRow& skill, Entity& by) {
  constexpr std::size_t LongestTag = 4;
  for (std::size_t bit = 0; bit < world::AbnormalStates.size(); ++bit) {
    const std::string code = engine::ToLower(world::AbnormalStates[bit].Code);
    // Codes longer than a tag can hold are passed over.
    if (code.empty() || code.size() > LongestTag) continue;
    const int length = skill.Parameters.Value(gamedata::SkillTag(code));
    // The skill's value under that tag is the length in milliseconds: 5000 is 5 seconds, and 0 or
    // less leaves the state out.
    if (length > 0) Begin(one, 1u << bit, std::chrono::milliseconds(length), &by);
  }
}

void AddStates(Realm& realm) {
  auto& states = realm.Use<States>();
  // "!state burn 10": whoever is selected, or else oneself, burns for so many seconds; 0 ends it.
  realm.OnOrder("state", [&realm, &states](Client& client, const Order& order) {
    Entity* selected = realm.Entities.Find(client.Selected);
    Entity& one = selected ? *selected : *client.Body;
    const std::uint32_t bits = order.Words.empty() ? 0 : StateOf(order.Words[0]);
    const std::chrono::seconds length(order.Number(1, 10u));
    if (length.count() == 0) return states.End(one.Id(), bits);
    states.Begin(one, bits, length);
  });
  for (const int kind : rules::RemedyKinds)
    realm.Use<ItemUses>().On({rules::Remedy, kind},
                             [&states](Client& client, const UsedItem& used) {
                               // Ends only the states that this remedy cures; others go on.
                               states.End(client.UniqueId(), rules::CuredBy(used.Row));
                             });
}

}  // namespace realm
