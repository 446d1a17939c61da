/*
 * Keeps what belongs to a level in maps, one for each kind of value. The two readers fill them and
 * the getters look values up through At. Reading adds to what is there, and a later row overrides
 * an earlier one of the same level.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <unordered_map>

namespace gamedata {

class TextTableReader;

// What the levels of characters, pets and masteries need and give.
class LevelTable {
 public:
  // The values index the arrays in `jobs_`, which are filled from columns 6, 7 and 8, so the order
  // must match those columns.
  enum Job { Trader, Thief, Hunter };

  void ReadLevels(TextTableReader& table);
  void ReadGold(TextTableReader& table);

  // 0 for a level outside the tables.
  std::uint64_t Experience(std::int32_t level) const { return At(experience_, level); }
  // Capped at 100 when the experience exceeds the need: 50 of 200 gives 25, and 300 of 200 gives
  // 100. A need of 0 gives 0 instead of a division by zero.
  double PercentOf(std::int32_t level, std::uint64_t experience) const {
    const std::uint64_t need = Experience(level);
    return need == 0
               ? 0
               : 100 * static_cast<double>(std::min(experience, need)) / static_cast<double>(need);
  }
  // Skill points that mastering the level costs.
  std::int32_t SkillPoints(std::int32_t level) const { return level > 0 ? At(points_, level) : 0; }
  std::int32_t DeathGold(std::int32_t level) const { return At(deathGold_, level); }
  std::int32_t JobExperience(std::int32_t level, Job job) const { return At(jobs_, level)[job]; }
  std::int32_t DropGold(std::int32_t level) const { return At(dropGold_, level); }

 private:
  template <class Value>
  using ByLevel = std::unordered_map<std::int32_t, Value>;
  template <class Value>
  static Value At(const ByLevel<Value>& values, std::int32_t level) {
    // Uses find because the map's [] would add an entry for each unknown level. Value{} is 0 for
    // numbers and three zeros for the job array, so indexing that by job still works.
    const auto found = values.find(level);
    return found == values.end() ? Value{} : found->second;
  }

  ByLevel<std::uint64_t> experience_;
  ByLevel<std::int32_t> points_, deathGold_, dropGold_;
  ByLevel<std::array<std::int32_t, 3>> jobs_;
};

}  // namespace gamedata
