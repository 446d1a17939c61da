#pragma once

#include <cstdint>
#include <unordered_set>
#include <vector>

#include "gamedata/tables/coded_rows.h"
#include "gamedata/tables/skill_row.h"

namespace gamedata {

// Skills of one file, with the memory of their texts and parameters.
struct SkillPart {
  std::vector<SkillRow> Rows;
  std::vector<std::uint32_t> CreatorBuffs;
  TextArena Texts;
  std::vector<std::int32_t> Numbers;
};
SkillPart ReadSkillPart(TextTableReader& table);

// All levels of all skills. Never changes once it's made.
class SkillTable : public CodedRows<SkillRow> {
 public:
  SkillTable() = default;
  explicit SkillTable(std::vector<SkillPart> parts);

  // Skills whose buff belongs to who cast it.
  const std::unordered_set<std::uint32_t>& CreatorBuffSkills() const { return creatorBuffs_; }

 private:
  std::vector<TextArena> texts_;
  std::vector<std::vector<std::int32_t>> numbers_;
  std::unordered_set<std::uint32_t> creatorBuffs_;
};

}  // namespace gamedata
