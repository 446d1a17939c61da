/*
 * Follows NextInChain from row to row and stops at 0, at an id that `find` doesn't know, at a row
 * already taken or after 16 rows.
 */
#include "gamedata/tables/skill_chain.h"

#include <algorithm>

#include "gamedata/tables/skill_row.h"

namespace gamedata {

SkillChain::SkillChain(const SkillRow& first, const FindSkill& find) {
  const SkillRow* step = &first;
  while (step && count_ < steps_.size() && std::find(begin(), end(), step) == end()) {
    steps_[count_++] = step;
    step = step->NextInChain != 0 ? find(step->NextInChain) : nullptr;
  }
}

}  // namespace gamedata
