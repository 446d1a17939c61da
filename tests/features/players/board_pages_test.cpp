/*
 * Checks how pages of listings are asked for, gathered and filtered, and separately which typed
 * bets a duel accepts. The lambda notes the pages asked for, and the test hands in the answers
 * itself.
 */
#include "features/players/board_pages.h"

#include <gtest/gtest.h>

#include "features/players/duels.h"

namespace features {
namespace {

struct Listing {
  std::uint32_t Number = 0;
  friend bool operator==(const Listing&, const Listing&) = default;
};

TEST(BoardPages, WhateverIsLookedForComesFromAllPages) {
  std::vector<int> asked;
  BoardPages<Listing> pages([&asked](std::uint8_t page) { asked.push_back(page); });
  using All = std::vector<Listing>;
  pages.Turn(1);
  EXPECT_FALSE(pages.Hear(0, 3, {{1}, {2}})) << "an answer to something else";
  EXPECT_TRUE(pages.Hear(1, 3, {{3}, {4}}));
  EXPECT_EQ(pages.Page, 1);
  EXPECT_EQ(pages.Pages, 3);

  // A search starts over at page 0 and asks for the next page by itself, hence 1, 0, 1 in asked.
  pages.Search([](const Listing& one) { return one.Number % 2 == 1; });
  EXPECT_FALSE(pages.Hear(0, 2, {{1}, {2}}));
  EXPECT_EQ(pages.Listings, (All{{3}, {4}})) << "until all is there";
  // Gathered from page 0 but not shown yet, this one must not turn up in the result.
  pages.Remove(1);
  EXPECT_TRUE(pages.Hear(1, 2, {{3}, {5}}));
  EXPECT_EQ(pages.Listings, (All{{3}, {5}}));
  EXPECT_EQ(pages.Pages, 1);
  EXPECT_EQ(asked, (std::vector{1, 0, 1}));
  pages.Turn(2);
  EXPECT_TRUE(pages.Hear(0, 1, {{7}})) << "the last page that there is now";
}

TEST(Duels, ABetIsANumberWithinTheLimit) {
  const struct {
    const char* Text;
    std::int32_t Most, Bet;  // 0: none
  } cases[] = {{"1000000", 0, 1'000'000},
               {"501", 500, 0},
               {" 500 ", 500, 500},
               {"0", 0, 0},
               {"-5", 0, 0},
               {"ten", 0, 0},
               {"", 0, 0},
               {"5000000000", 0, 0}};
  // A text that is refused counts as 0 here. A Most of 0 sets no limit, yet 5000000000 doesn't fit
  // into 32 bits.
  for (const auto& [text, most, bet] : cases)
    EXPECT_EQ(Duels::CheckBetText(text, most).value_or(0), bet) << text;
}

}  // namespace
}  // namespace features
