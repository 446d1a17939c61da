/*
 * Keeps the weapon sets in memory and turns them into one line of text and back. Reading is all or
 * nothing: a wrong count of fields, or a field that is no number, gives new sets. The setters
 * differ on a set that doesn't exist: SetWeapon and SetShield throw, the others do nothing.
 */
#include "hud/panels/weapon_sets/weapon_set_store.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace hud {

WeaponSetStore WeaponSetStore::ParseWeaponSets(std::string_view text) {
  // 4 fields or 7, the active set included.
  constexpr std::size_t WithoutShields = 1 + Count, WithShields = WithoutShields + Count;
  const auto fields = engine::Split(text, ';');
  if (fields.size() != WithoutShields && fields.size() != WithShields) return {};
  const auto active = engine::ParseInteger<int>(fields[0]);
  if (!active || !IsSet(*active)) return {};
  WeaponSetStore store;
  store.active_ = *active;
  for (std::size_t i = 1; i < fields.size(); ++i) {
    const auto item = engine::ParseInteger<std::uint32_t>(fields[i]);
    if (!item) return {};
    // Fields 1 to 3 are weapons, 4 to 6 shields: i = 2 and i = 5 both land in set 1.
    WeaponSet& set = store.sets_[(i - 1) % Count];
    (i < WithoutShields ? set.Weapon : set.Shield) = *item;
  }
  return store;
}

std::string WeaponSetStore::FormatWeaponSets() const {
  std::string text = fmt::format("{}", active_);
  for (const WeaponSet& set : sets_) text += fmt::format(";{}", set.Weapon);
  // One shield is enough to write all three, zeros included, as the reader takes no count between
  // 4 and 7.
  if (std::ranges::any_of(sets_, &WeaponSet::Shield))
    for (const WeaponSet& set : sets_) text += fmt::format(";{}", set.Shield);
  return text;
}

WeaponSet& WeaponSetStore::Changed(int set) {
  if (!IsSet(set)) throw std::out_of_range("set");
  return sets_[Index(set)];
}

bool WeaponSetStore::SelectSet(int set) {
  // The exchange runs only for a set that exists, so a wrong number leaves the active one alone.
  return IsSet(set) && std::exchange(active_, set) != set;
}

void WeaponSetStore::SetWeapon(int set, std::uint32_t weapon) {
  // Comes first, so that a wrong set throws before another set has lost its weapon.
  WeaponSet& changed = Changed(set);
  for (WeaponSet& other : sets_)
    if (other.Weapon == weapon) other.Weapon = 0;
  changed.Weapon = weapon;
}

void WeaponSetStore::SetShield(int set, std::uint32_t shield) {
  Changed(set).Shield = shield;
}

void WeaponSetStore::ClearShield(int set) {
  if (IsSet(set)) sets_[Index(set)].Shield = 0;
}

void WeaponSetStore::ClearSet(int set) {
  if (IsSet(set)) sets_[Index(set)] = {};
}

bool WeaponSetStore::MoveShield(int from, int to) {
  // A `from` that doesn't exist reads as empty through At and is refused here, before it is used
  // as an index. A shield already in `to` is replaced.
  if (from == to || !IsSet(to) || At(from).Shield == 0) return false;
  sets_[Index(to)].Shield = std::exchange(sets_[Index(from)].Shield, 0);
  return true;
}

}  // namespace hud
