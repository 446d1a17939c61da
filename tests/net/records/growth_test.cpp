#include "net/records/growth.h"

#include <gtest/gtest.h>
#include <limits>

#include "net/records/own_character.h"

namespace net {
namespace {

// Three levels that take 100, 200 and 300.
struct ThreeLevels : RecordTables {
  std::optional<ItemKind> ItemKindOf(std::uint32_t) const override { return {}; }
  std::uint64_t ExperienceOf(int level) const override {
    return level >= 1 && level <= 3 ? 100u * static_cast<unsigned>(level) : 0;
  }
};

TEST(GrowthTest, ExperienceGoesOnIntoTheNextLevelAndBack) {
  constexpr std::int64_t Most = std::numeric_limits<std::int64_t>::max();
  const struct {
    int Level;
    std::uint64_t Exp;
    std::int64_t Change;
    int LevelAfter;
    std::uint64_t ExpAfter;
  } cases[] = {
      {1, 40, 59, 1, 99},  {1, 40, 60, 2, 0},
      {1, 40, 261, 3, 1},  {3, 250, 900, 3, 1150},  // there is no fourth
      {3, 20, -20, 3, 0},  {3, 20, -21, 2, 199},
      {2, 20, -400, 1, 0}, {2, 20, -Most - 1, 1, 0},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.Level << ", " << each.Exp << " " << each.Change);
    OwnCharacterState own;
    own.Level = own.HighestLevel = static_cast<std::uint8_t>(each.Level);
    own.Exp = each.Exp;
    ExpChangeRecord change;
    change.Experience = each.Change;
    ApplyExperience(own, change, ThreeLevels());
    EXPECT_EQ(own.Level, each.LevelAfter);
    EXPECT_EQ(own.Exp, each.ExpAfter);
    EXPECT_EQ(own.HighestLevel, std::max(each.Level, each.LevelAfter));
  }
}

}  // namespace
}  // namespace net
