/*
 * Leads the gauge through made-up times and counts how many of its points still burn. Nothing
 * waits for a real clock: each step hands over the time in seconds, the points the player has and
 * whether he is berserk. The gauge remembers earlier steps, so their order and the gaps between
 * them decide the result.
 */
#include "hud/panels/berserk/berserk_gauge.h"

#include <gmock/gmock.h>

#include "hud/panels/berserk/spirit_button.h"

namespace hud {
namespace {

class BerserkGaugeTest : public testing::Test {
 protected:
  void At(double now, int count, bool berserk) {
    gauge_.Update(count, berserk, length_, now, [](int) { return 0; });
  }
  // Goes by where the light is heading, so a point that has begun to go out no longer counts.
  int Burning() const {  // points that aren't out yet
    return static_cast<int>(std::ranges::count_if(
        gauge_.All(), [](const auto& point) { return point.Lit && point.Light.To > 0; }));
  }
  BerserkGauge gauge_;
  BerserkGauge::Length length_;
};

TEST_F(BerserkGaugeTest, FillsFromTheLastPointAndBurnsDownOverTheServersSeconds) {
  At(0, 0, false);
  At(1, 3, false);
  EXPECT_FALSE(gauge_.All()[1].Lit);
  EXPECT_TRUE(gauge_.All()[2].Lit);
  At(2, 5, false);
  EXPECT_TRUE(gauge_.IsFull());
  // Five points share 120 seconds, 24 for each. At 33 only 23 have passed since the start at 10,
  // so none is out; at 84 it is 74, three shares and a little, which leaves 2.
  length_.ByServer = 120;
  At(10, 0, true);  // used: the points stay, and burn
  EXPECT_FALSE(gauge_.IsFull());
  EXPECT_EQ(Burning(), 5);
  At(33, 0, true);
  EXPECT_EQ(Burning(), 5);
  At(84, 0, true);  // after a stall two go at once
  EXPECT_EQ(Burning(), 2);
  EXPECT_TRUE(gauge_.IsBurning());
  At(130, 0, true);
  EXPECT_FALSE(gauge_.IsBurning());
}

TEST_F(BerserkGaugeTest, WithoutATimeItBurnsUntilTheServerEndsIt) {
  length_.ByServer = 0;
  At(0, 5, false);
  At(1, 0, true);
  At(1000, 0, true);
  EXPECT_EQ(Burning(), 5);
  // A break of half a second doesn't end the burning, but one of two seconds, from 1005 to 1007,
  // does.
  At(1001, 0, false);
  At(1001.5, 0, true);  // only a gate
  At(1004, 0, true);
  EXPECT_TRUE(gauge_.IsBurning());
  At(1005, 0, false);
  At(1007, 0, false);
  EXPECT_FALSE(gauge_.IsBurning());
}

TEST_F(BerserkGaugeTest, WhatIsLostWithoutBerserkGoesOut) {
  At(0, 3, false);
  At(1, 0, false);
  EXPECT_EQ(Burning(), 3) << "berserk may still begin";
  At(2.1, 0, false);
  EXPECT_EQ(Burning(), 0);
  At(3, 2, false);
  At(4, 0, false);
  // The points return a tenth of a second after they were lost, so they must not go out later on.
  At(4.1, 2, false);
  At(6, 2, false);
  EXPECT_EQ(Burning(), 2);
}

TEST_F(BerserkGaugeTest, OnceARageIsOverItShowsWhatHeHas) {
  length_.ByServer = 10;
  At(0, 4, false);
  At(1, 4, true);  // by a thing, which costs no points
  At(12, 4, true);
  At(13, 4, false);
  At(15, 4, false);
  EXPECT_EQ(Burning(), 4);
  At(16, 5, false);
  At(17, 0, true);
  At(28, 0, false);
  // The full count shows up only briefly between two rages. Once the second is over the gauge has
  // to show 0 and not these five.
  At(28.1, 5, false);
  At(28.5, 0, true);  // before the last one was over
  At(40, 0, false);
  At(42, 0, false);
  EXPECT_EQ(Burning(), 0);
}

TEST(ShortRemainingTime, SaysAsMuchAsCounts) {
  // The two largest parts are kept: 90,061 seconds are a day, an hour, a minute and a second, and
  // the last two are dropped. 3723 reads as hours and minutes, 65 as minutes and seconds.
  const std::pair<double, std::string> cases[] = {
      {90'061, "1d 1h"}, {3723, "1:02"}, {65, "1m 05s"}, {0, "0:00"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(ShortRemainingTime(seconds), text);
}

}  // namespace
}  // namespace hud
