/*
 * Numbers characters and finds them by number or name, without owning them.
 */
#include "realm/entry/character_roll.h"

#include <algorithm>

#include "realm/entry/accounts.h"

namespace realm {

void CharacterRoll::Add(PracticeCharacter& one) {
  // Numbers start at 1 and aren't used again after Remove, since last_ only grows.
  one.Number = ++last_;
  all_[one.Number] = &one;
}

void CharacterRoll::Remove(const PracticeCharacter& one) {
  all_.erase(one.Number);
}

PracticeCharacter* CharacterRoll::Find(std::uint32_t number) const {
  const auto found = all_.find(number);
  return found == all_.end() ? nullptr : found->second;
}

// Walks the whole map; among equal names the lowest number wins.
PracticeCharacter* CharacterRoll::Find(std::string_view name) const {
  const auto found = std::ranges::find_if(
      all_, [name](const auto& one) { return one.second->State.Name == name; });
  return found == all_.end() ? nullptr : found->second;
}

}  // namespace realm
