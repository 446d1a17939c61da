/*
 * Checks the record of options by itself: NormalizeValues brings odd or old values into range,
 * video profiles and graphics levels set several fields at once, and pages copy or reset the
 * fields that belong to them. DescribeFields turns a record into text, which lets a test see at
 * once whether anything in it has moved.
 */
#include "options/option_values.h"

#include <gmock/gmock.h>

#include "engine/platform/json_record.h"
#include "options/graphics_levels.h"
#include "options/option_pages.h"

namespace options {
namespace {

using testing::HasSubstr;
using testing::StartsWith;

TEST(OptionValues, DescribesAndNormalizesANewRecordOnce) {
  OptionValues values;
  EXPECT_THAT(values.DescribeFields(),
              StartsWith("Bgm=30;Effects=50;Environment=50;MuteBgm=False;"));
  EXPECT_THAT(values.DescribeFields(), HasSubstr(";Video=1,1,2,2,0,1,1,1,1,1,1,1,1,2,0,0;"));
  // The result tells whether something was changed. The first call makes the level custom, and the
  // second finds nothing left to do.
  EXPECT_TRUE(values.NormalizeValues());
  EXPECT_EQ(values.GraphicsLevel, CustomGraphicsLevel);
  EXPECT_FALSE(values.NormalizeValues());
}

TEST(OptionValues, BringsEveryValueIntoItsRange) {
  struct Case {
    const char* Stored;
    int OptionValues::*Field;
    int Expected;
  };
  // A pointer to the member lets one loop check different fields. Render percents go to the
  // nearest step of five and stay within 50 to 100: 72 gives 70, 73 gives 75, 40 gives 50 and 130
  // gives 100. The last record has no percent of its own and gets 80 from its RenderScaleIndex.
  for (const Case& each : {
           Case{R"({"FpsLimit":45})", &OptionValues::FpsLimit, 0},
           Case{R"({"Language":3})", &OptionValues::Language, 8},
           Case{R"({"MaxPlayers":30,"GraphicsLevel":2})", &OptionValues::MaxPlayers, 0},
           Case{R"({"CameraRotate":0})", &OptionValues::CameraRotate, 1},
           Case{R"({"CameraRotate":2})", &OptionValues::CameraRotate, 2},
           Case{R"({"RenderPercent":72,"GraphicsLevel":2})", &OptionValues::RenderPercent, 70},
           Case{R"({"RenderPercent":73,"GraphicsLevel":2})", &OptionValues::RenderPercent, 75},
           Case{R"({"RenderPercent":40,"GraphicsLevel":2})", &OptionValues::RenderPercent, 50},
           Case{R"({"RenderPercent":130,"GraphicsLevel":2})", &OptionValues::RenderPercent, 100},
           Case{R"({"RenderScaleIndex":1})", &OptionValues::RenderPercent, 80},
       }) {
    auto values = engine::ReadRecord<OptionValues>(each.Stored);
    values.NormalizeValues();
    EXPECT_EQ(values.*each.Field, each.Expected) << each.Stored;
  }
  // In a list of full length only the bad entry is mended, here the 7 at index 13. A list of two
  // is too short to mend and is replaced by the preset.
  auto values = engine::ReadRecord<OptionValues>(
      R"({"Video":[1,1,2,2,0,1,1,1,1,1,1,1,1,7,0,0],"VideoOther":[1,2]})");
  values.NormalizeValues();
  EXPECT_EQ(values.Video[13], 2);
  EXPECT_EQ(values.VideoOther, PresetRows(1));
}

TEST(OptionValues, FindsTheNearestRenderScale) {
  EXPECT_EQ(OptionValues::NearestRenderScaleIndex(72), 0);
  EXPECT_EQ(OptionValues::NearestRenderScaleIndex(90), 1);
  EXPECT_EQ(OptionValues::NearestRenderScaleIndex(55), 0);
}

TEST(OptionValues, SwitchingTheVideoProfileTwiceRestoresIt) {
  OptionValues values;
  values.Video = PresetRows(2);
  values.Brightness = 4;
  const std::string before = values.DescribeFields();
  // Each profile has its own rows and brightness, so 4 gives way to 2 here and has to come back
  // with profile 0.
  values.SwitchVideoProfile(1);
  EXPECT_EQ(values.Brightness, 2);
  values.SwitchVideoProfile(0);
  EXPECT_EQ(values.DescribeFields(), before);
}

TEST(GraphicsLevels, ApplyWhatTheyAreComparedWith) {
  // The first argument wins unless it is 0, then the second one counts, and if both are 0 the
  // level is 2.
  EXPECT_EQ(EffectiveGraphicsLevel(0, 0), 2);
  EXPECT_EQ(EffectiveGraphicsLevel(0, 3), 3);
  EXPECT_EQ(EffectiveGraphicsLevel(4, 1), 4);

  OptionValues values;
  const std::string before = values.DescribeFields();
  // Custom means that the player's own values stand, so applying it must not touch any field.
  ApplyGraphicsLevel(values, CustomGraphicsLevel, 0, 60, false);
  EXPECT_EQ(values.DescribeFields(), before);
  for (int level = 0; level <= 4; ++level) {
    ApplyGraphicsLevel(values, level, 3, 120, false);
    EXPECT_TRUE(MatchesGraphicsLevel(values, 120, true)) << level;
    // Flipping one bit of one video row is enough to break the match. The next round applies a
    // whole level again, so the flip doesn't carry over.
    values.Video[5] ^= 1;
    EXPECT_FALSE(MatchesGraphicsLevel(values, 120, true)) << level;
  }
  ApplyGraphicsLevel(values, 1, 0, 120, false);
  EXPECT_EQ(values.RenderPercent, 55);
  EXPECT_EQ(values.MaxPlayers, 25);
  ApplyGraphicsLevel(values, 4, 0, 90, true);
  EXPECT_EQ(values.FpsLimit, 90);
}

TEST(OptionPages, CopyOnlyTheirOwnValues) {
  OptionValues changed;
  // Four changes spread over different pages, so that a copy reaching too far shows up.
  changed.Bgm = 7;
  changed.OwnName = false;
  changed.Brightness = 4;
  changed.ShowStats = false;
  OptionValues values;
  CopyPage(values, changed, OptionPage::Sound);
  EXPECT_EQ(values.Bgm, 7);
  EXPECT_TRUE(values.OwnName && values.ShowStats && values.Brightness == 2);
  // The main pages take in OwnName and Brightness but leave ShowStats alone.
  CopyMainPages(values, changed);
  EXPECT_TRUE(!values.OwnName && values.ShowStats && values.Brightness == 4);
  // OwnName was copied as false just above, so true here comes from the reset.
  ResetPage(values, OptionPage::Display, 19);
  EXPECT_TRUE(values.OwnName && values.BeginnerMark && values.CosBars);
}

}  // namespace
}  // namespace options
