#pragma once

#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata

namespace hud {

// The skills of the game by their masteries, each with all its levels. Built once for each load of
// the game's data.
class SkillCatalog {
 public:
  struct Skill {
    std::vector<const gamedata::SkillRow*> Levels;  // the first one first

    // The highest of these ids; null: none is learned.
    const gamedata::SkillRow* Learned(std::span<const std::uint32_t> skills) const;
    const gamedata::SkillRow* After(const gamedata::SkillRow* learned) const;  // null: no more
  };

  explicit SkillCatalog(const gamedata::GameDataContext& data) : data_(data) {}

  // In the order in which a mastery opens them. Valid until the data change.
  std::span<const Skill> Of(std::uint32_t mastery);

 private:
  void Build();

  const gamedata::GameDataContext& data_;
  std::uint32_t generation_ = 0;
  std::unordered_map<std::uint32_t, std::vector<Skill>> skills_;
};

}  // namespace hud
