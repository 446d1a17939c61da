#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "hud/panels/buffs/buff_icon_row.h"
#include "net/records/spawn_record.h"

namespace hud {

// Whom the player faces, as the target window shows it.
struct TargetView {
  std::uint32_t UniqueId = 0;  // 0: nobody
  net::EntityKind Kind = net::EntityKind::Monster;
  bool Own = false;  // the own character
  std::string Name;
  int Level = 0;  // 0: has none
  std::uint32_t Hp = 0, MaxHp = 0;

  // Monsters. Empty: without a rank.
  std::string_view RankIcon;  // "strong"
  std::string Rank;

  // Players.
  bool European = false;
  std::uint8_t Job = 4, JobGrade = 0;  // 1 trader, 2 thief, 3 hunter, 4 none
  std::string JobTitle;

  std::vector<BuffIcon> Buffs;
};

// How strong a foe is against the own character, from 0 (weak) to 4.
constexpr int GemGradeOfLevelGap(int gap) {
  return gap < -6 ? 0 : gap < -3 ? 1 : gap < 1 ? 2 : gap < 6 ? 3 : 4;
}

// Whole percents; there are foes with more than 40 million points.
constexpr int HpPercent(std::uint32_t hp, std::uint32_t most) {
  return most == 0 ? 100 : static_cast<int>(std::uint64_t{100} * (hp < most ? hp : most) / most);
}

}  // namespace hud
