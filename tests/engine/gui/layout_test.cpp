/*
 * Checks the rectangles that automatic layout gives to controls, and the sizes measured for text.
 * A lambda reserves places inside an area, row or scroll view, and the test compares them after a
 * frame. The lambda can run several times in a frame and must ask for the same controls each time,
 * because the places are worked out before they are used.
 */
#include <gmock/gmock.h>

#include "gui_tester.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST(GuiLayout, SharesWhatIsLeft) {
  GuiTester gui;
  std::vector<Rect> places;
  gui.Add([&](Gui& g) {
    // Keeps the places of the last run alone, as earlier runs of the same frame would add theirs
    // too.
    places.clear();
    const auto area = g.Area({10, 20, 200, 100});
    {
      // A width of 0 asks for a share of the rest: 200 - 30 - 10 leaves 160, so two places of 80
      // begin at x = 50 and x = 130.
      const auto row = g.Row();
      places.push_back(g.Reserve(30, 20));
      g.Gap(10);
      places.push_back(g.Reserve(0, 10));
      places.push_back(g.Reserve(0, 10));
    }
    // Takes the height that remains: the row ends at 40 and the area at 120, so the last 25 are
    // pushed down to y = 95.
    g.FlexibleGap();
    places.push_back(g.Reserve(0, 25));
  });
  gui.Frame();
  EXPECT_THAT(places, ElementsAre(Rect{10, 20, 30, 20}, Rect{50, 20, 80, 10}, Rect{130, 20, 80, 10},
                                  Rect{10, 95, 200, 25}));
}

TEST(GuiLayout, AWrappedTextIsAsHighAsItsWidthMakesIt) {
  GuiTester gui;
  Rect wide, narrow;
  gui.Add([&](Gui& g) {
    GuiStyle style;
    style.Text = {.Size = 16, .Wrap = true};
    const auto area = g.Area({0, 0, 400, 300});
    // Without a width the text gets the full 400 and fits on one line. At 60 it must wrap, and its
    // place begins right below the first.
    wide = g.ReserveText("the upper vale in winter", style);
    narrow = g.ReserveText("the upper vale in winter", style, 60);
  });
  gui.Frame();
  EXPECT_EQ(wide.width, 400);
  EXPECT_EQ(narrow.width, 60);
  EXPECT_EQ(narrow.y, wide.height);
  EXPECT_GE(narrow.height, 3 * wide.height);
}

TEST(GuiLayout, ATextIsMeasuredAsItIsDrawnWithItsSpans) {
  GuiTester gui;
  // Covers "Heronbill", the first nine bytes, at twice the size. Measuring without the span would
  // reserve too little height.
  const TextSpan large{.Begin = 0, .End = 9, .SizeFactor = 2};
  Vec2 plain{0}, spanned{0};
  gui.Add([&](Gui& g) {
    GuiStyle style;
    style.Text = {.Size = 16, .Wrap = true};
    plain = g.MeasureText("Heronbill and ash", style, 130);
    spanned = g.MeasureText("Heronbill and ash", style, 130, {&large, 1});
  });
  gui.Frame();
  EXPECT_GT(spanned.y, plain.y);
}

TEST(GuiLayout, ScrolledContentsStartAtZeroAndStayInside) {
  GuiTester gui;
  // Starts far beyond the end. Five rows of 40 in a view of 80 allow at most 200 - 80 = 120.
  Vec2 position{0, std::numeric_limits<float>::max()};
  std::vector<Rect> rows;
  gui.Add([&](Gui& g) {
    rows.clear();
    const auto area = g.Area({0, 0, 100, 80});
    const auto view = g.Scroll("rows", position);
    for (int i = 0; i < 5; ++i) rows.push_back(g.Reserve(0, 40));
  });
  gui.Frame();
  EXPECT_EQ(position, Vec2(0, 120));
  // Places count from the top of the contents, not from the scrolled view: 4 * 40 = 160. The row
  // is 8 narrower than the view.
  EXPECT_EQ(rows.at(4), (Rect{0, 160, 92, 40}));
}

TEST(GuiLayout, AMismatchEndsTheCall) {
  GuiTester gui;
  int after = 0;
  gui.Add([&](Gui& g) {
    const auto area = g.Area({0, 0, 100, 80});
    g.Reserve(10, 10);
    // The repaint asks for one place more than was laid out, so the second Reserve throws. The
    // comma puts the count behind it, so after grows only when that call returned.
    if (g.Repainting()) g.Reserve(10, 10), ++after;
  });
  gui.Frame();
  EXPECT_EQ(after, 1) << "only while it is not yet known to use the layout";
  EXPECT_THAT(gui.Failures, ElementsAre("The controls differ between layout and event"));
}

TEST(GuiTextTest, FitsIntoTheRoomThatWasMeasuredForIt) {
  GuiTester gui;
  constexpr std::string_view Tip = "Each level brings points for strength or wit.";
  int cut = 0;
  gui.Add([&](Gui& pass) {
    for (int percent = 80; percent < 200; ++percent) {
      // Adding 36 and taking off 2 * 18 gives back the measured width only up to rounding. Trying
      // 120 scales from 0.8 to 1.99 shows that such a tiny loss doesn't shorten the text.
      const auto units = pass.Scale(static_cast<float>(percent) / 100);
      const float room = pass.MeasureText(Tip, {}).x + 36;
      cut += pass.ShortenText(Tip, {}, room - 2 * 18) != Tip;
    }
  });
  gui.Frame();
  EXPECT_EQ(cut, 0);
}

}  // namespace
}  // namespace engine
