/*
 * Taps, drags and holds the controls of the kit's sample sheet, and reads the result from the
 * sheet's own fields and its list of heard events. Controls are named by id and turned into screen
 * points, so a tap on something covered fails at once. Screen points count upwards from the
 * bottom, while the sheet is laid out from the top in units of 1/525 of the height, which is why
 * some tests convert between the two. The last test needs no screen and checks how times and
 * numbers are written.
 */
#include <gmock/gmock.h>

#include "engine/core/allocations.h"
#include "engine/text/text_engine.h"
#include "hud/kit/grouped_amount.h"
#include "hud/kit/short_text.h"
#include "kit_sheet.h"
#include "support/hud_screen.h"

namespace hud {
namespace {

using engine::GuiId;
using engine::Vec2;
using testing::ElementsAre;
using testing::IsEmpty;

class KitPartsTest : public tests::HudScreen {
 protected:
  KitPartsTest() {
    engine_.Time().SetCaptureRate(60);
    hud_.UiHidden = true;
    engine_.Screen().Resize(1600, 900);
    Frames(3);
  }
  // A control that can't be found fails the test here and gives (-1, -1), a point off the screen,
  // so that the tap that follows hits nothing by chance.
  Vec2 At(GuiId control) {
    const auto point = engine_.Interface().PointOn(sheet_, control);
    EXPECT_TRUE(point) << "the control is covered or not shown";
    return point.value_or(Vec2(-1));
  }
  using HudScreen::Tap;
  // This overload would hide the base's Tap for points, which it calls itself; the using line
  // above keeps both.
  void Tap(GuiId control) { Tap(At(control)); }
  static GuiId In(const char* part, GuiId control) { return control.In(part); }
  void Save(const std::string& name) { tests::SavePicture(name, engine_.Screen().Read()); }

  KitParts& sheet_ = engine_.Objects().Create("sheet").Add<KitParts>(hud_.Skin());
};

TEST_F(KitPartsTest, ShowsItselfOnEveryScreenInEveryScript) {
  const struct {
    const char* Name;
    int width, height;
  } screens[] = {{"phone", 2340, 1080}, {"wide", 1600, 900}, {"tablet", 1440, 1080}};
  for (const auto& screen : screens)
    for (int sheet = 0; sheet < 2; ++sheet) {
      engine_.Screen().Resize(screen.width, screen.height);
      sheet_.Sheet = sheet;
      Frames(14);
      Save(fmt::format("kit-{}-{}", sheet + 1, screen.Name));
    }
  engine_.Screen().Resize(1600, 900);
  for (const SheetWords& words : AllSheetWords) {
    sheet_.Speak(words);
    for (sheet_.Sheet = 0; sheet_.Sheet < 2; ++sheet_.Sheet) {
      Frames(14);
      Save(fmt::format("kit-{}-{}", sheet_.Sheet + 1, words.Language));
    }
  }
}

TEST_F(KitPartsTest, ListsFormatOnlyWhatIsInView) {
  sheet_.Rows = 100'000;
  Frames(2);
  // The count covers all calls of Fill since the sheet was made, so fewer than 40 means that the
  // 100,000 rows weren't walked through.
  EXPECT_LT(sheet_.Formatted, 40);
  const int formatted = sheet_.Formatted;
  Frames(5);
  EXPECT_EQ(sheet_.Formatted, formatted) << "an unchanged pass formats nothing";
}

TEST_F(KitPartsTest, AnUnchangedPassAllocatesNothing) {
  // A system of its own, with just the sheet in it, keeps the passes of other components out of
  // the count. The first twenty passes let buffers grow to their size.
  engine::GuiSystem system(engine_.Texts());
  engine::Component* components[] = {&sheet_};
  double now = 0;
  const auto passes = [&](int count) {
    for (int i = 0; i < count; ++i) {
      system.RunPass(components, {1600, 900}, now += 0.016);
      engine_.Texts().EndFrame();
    }
  };
  for (sheet_.Sheet = 0; sheet_.Sheet < 2; ++sheet_.Sheet) {
    passes(20);
    const auto before = engine::Allocations::SoFar().Count;
    passes(5);
    EXPECT_EQ(engine::Allocations::SoFar().Count, before) << "sheet " << sheet_.Sheet;
  }
}

TEST_F(KitPartsTest, AListKeepsItsChoiceWhileItIsSorted) {
  Tap(In("list", {"row", 2}));
  Tap(In("list", {"row", 2}));
  // Levels are 35 - row % 7, so row 2 has 33 and row 6 has 29. Ids go by row, not by place, and
  // the choice stays on 2 wherever sorting puts it. A second tap on the column turns the order
  // round, and row 0 with 35 can be reached at the top.
  Tap(In("list", {"sort", 1}));
  EXPECT_EQ(sheet_.List.Selected, 2);
  Tap(In("list", {"row", 6}));  // the lowest level comes first now
  Tap(In("list", {"sort", 1}));
  Tap(In("list", {"row", 0}));
  EXPECT_THAT(sheet_.Heard, ElementsAre("row 2", "details 2", "row 6", "row 0"));
}

TEST_F(KitPartsTest, FormsAnswerTapsHoldsAndDrags) {
  Tap("warn");
  EXPECT_FALSE(sheet_.Warn);
  Tap(In("loot", {"choice", 2}));
  EXPECT_EQ(sheet_.Chosen, 2);
  Tap(In("level", "more"));
  EXPECT_EQ(sheet_.Level, 31);
  sheet_.Level = 500'000;
  const Vec2 less = At(In("level", "less"));
  Script().Press(Now(), 1, less);
  Pass(0.7);
  // Below 499,998 takes at least three steps in 0.7 seconds, more than a single tap makes.
  EXPECT_LT(sheet_.Level, 499'998) << "a held button repeats";
  Script().Release(Now(), 1, less);
  Frames(2);
  const int held = sheet_.Level;
  Tap(In("level", "less"));
  EXPECT_EQ(sheet_.Level, held - 1) << "the release after a hold is no tap, the next tap is one";

  Script().Drag(Now(), 1, At("sound"), At("sound") + Vec2(900, 40), 3);
  Frames(6);
  EXPECT_EQ(sheet_.Sound, 100);
}

TEST_F(KitPartsTest, AnOpenDropDownCoversTheWindow) {
  Tap("purpose");
  Save("kit-drop-down");
  EXPECT_FALSE(engine_.Interface().PointOn(sheet_, "warn")) << "everything else waits";
  Tap(In("open list", {"row", 2}));
  EXPECT_EQ(sheet_.Kind, 2);
  Tap("purpose");
  Tap({40, 40});
  EXPECT_EQ(sheet_.Kind, 2);
  EXPECT_THAT(sheet_.Heard, IsEmpty()) << "the press that closes it does nothing else";
  EXPECT_TRUE(engine_.Interface().PointOn(sheet_, "warn"));
}

TEST_F(KitPartsTest, ALogFollowsItsEndOnlyWhileThatIsInView) {
  sheet_.Sheet = 1;
  const auto add = [&](int count) {
    for (int i = 0; i < count; ++i) sheet_.Log.Add({1, "One more line", ink::Linen, {}});
    Frames(2);
  };
  add(1500);
  EXPECT_EQ(sheet_.Log.Count(), 1000) << "the oldest go";
  EXPECT_EQ(sheet_.Log.Unread(), 0);
  const Vec2 middle{300, 720};
  // Towards smaller y is down the screen, which brings older lines into view. With the end out of
  // sight, new lines count as unread instead of pulling the log along.
  Script().Drag(Now(), 1, middle, middle + Vec2(0, -160), 3);
  Frames(60);
  add(3);
  EXPECT_EQ(sheet_.Log.Unread(), 3);
  Save("kit-log-unread");
  Tap(In("log", "to the end"));
  EXPECT_EQ(sheet_.Log.Unread(), 0);

  sheet_.Log.Add({1, "[Heronbill]", ink::Linen, {{.Begin = 0, .End = 11, .Link = 5}}});
  Frames(2);
  // 184 units from the top is 4 above the log's lower edge at 188, where the newest line stands.
  // Times 900 / 525 that is about 315 pixels, taken from 900 because y counts upwards.
  Tap({60, 900 - 184 * 900 / 525.0f});
  EXPECT_THAT(sheet_.Heard, testing::Contains("link 5"));
}

TEST_F(KitPartsTest, AMapKeepsItsPointsUnderTheFingers) {
  sheet_.Sheet = 1;
  Frames(2);
  const float unit = 900.0f / 525;
  const auto screenOf = [&](Vec2 point) {
    const Vec2 at = sheet_.Map.ToScreen(point) * unit;
    return Vec2(at.x, 900 - at.y);
  };
  Tap(screenOf({2.9f, 3.2f}) + Vec2(20, 10));
  Tap(screenOf({2.5f, 2.9f}));
  EXPECT_THAT(sheet_.Heard, ElementsAre("mark 8", "point"));

  const Vec2 left{1000, 400}, right{1200, 400};
  const auto mapPoint = [&](Vec2 screen) {
    return sheet_.Map.ToMap(Vec2(screen.x, 900 - screen.y) / unit);
  };
  const Vec2 under = mapPoint(left);
  Script().Press(Now(), 1, left);
  Script().Press(Now(), 2, right);
  // The fingers go from 200 to 300 pixels apart, half as far again. From a zoom of 240 that leads
  // towards 360, over the 300 asked for and under the sheet's limit of 400.
  Script().Move(Now().After(1), 2, right + Vec2(100, 0));
  Frames(3);
  EXPECT_GT(sheet_.Map.Zoom, 300);
  EXPECT_NEAR(glm::length(mapPoint(left) - under), 0, 0.02f) << "what a finger holds stays there";
  Script().Release(Now(), 1, left);
  Script().Release(Now(), 2, right + Vec2(100, 0));
  Frames(3);
  EXPECT_EQ(sheet_.Heard.size(), 2) << "a zoom is no tap";
}

TEST(ShortTextTest, WritesTimesAndNumbers) {
  // Parts of a second are rounded up, so 0.2 shows 0:01. Exactly 48 hours stay in hours, one
  // second more gives whole days, and 1e30 ends at a cap.
  const struct {
    double Seconds;
    const char* Text;
  } times[] = {{-3, "0:00"},      {0.2, "0:01"},        {59, "0:59"},    {3599, "59:59"},
               {3600, "1:00:00"}, {172800, "48:00:00"}, {172801, "2 d"}, {1e30, "11574074 d"}};
  for (const auto& time : times)
    EXPECT_EQ(std::string_view(CountdownText(time.Seconds)), time.Text);
  EXPECT_EQ(std::string_view(GroupedNumber(0)), "0");
  EXPECT_EQ(std::string_view(GroupedNumber(1284560)), "1,284,560");
  // The lowest int64 has no positive counterpart, so simply negating it would overflow.
  // GroupedAmount leaves out the sign.
  EXPECT_EQ(std::string_view(GroupedNumber(INT64_MIN)), "-9,223,372,036,854,775,808");
  EXPECT_EQ(GroupedAmount(INT64_MIN), "9,223,372,036,854,775,808");
}

}  // namespace
}  // namespace hud
