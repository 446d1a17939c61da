#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "hud/kit/entry_grid.h"
#include "hud/kit/info_lines.h"

namespace features {
class Bag;
class OwnCharacterSource;
class SkillInfo;
}  // namespace features
namespace gamedata {
class GameDataContext;
struct SkillRow;
}  // namespace gamedata

namespace automation {

class HuntWorld;

// What the own character can do, for whoever chooses among it. Owned by the app; main thread only.
class LearnedSkills {
 public:
  enum class Use : std::uint8_t { Attack, Buff, PartyBuff };
  struct Services {
    const gamedata::GameDataContext& Data;
    features::OwnCharacterSource& Own;
    const features::Bag& Things;
    const HuntWorld& World;
    features::SkillInfo& Info;
  };
  explicit LearnedSkills(const Services& services) : services_(services) {}

  // As he has learned it, else as it was put in. Null: the game doesn't know it.
  const gamedata::SkillRow* Find(std::uint32_t skill) const;
  // He has learned it, and his weapon allows it.
  bool IsUsable(std::uint32_t skill) const;
  bool Fits(std::uint32_t skill, Use use) const;
  // Where it is among those, at whatever level; -1: nowhere.
  int PlaceIn(std::span<const std::uint32_t> skills, std::uint32_t skill) const;
  // Of one mastery, or of all (0): first what his weapon allows.
  std::vector<hud::GridEntry> List(Use use, std::uint32_t mastery) const;
  std::vector<std::uint32_t> Masteries() const;
  std::vector<hud::InfoLine> Tip(std::uint32_t skill) const;

 private:
  Services services_;
};

}  // namespace automation
