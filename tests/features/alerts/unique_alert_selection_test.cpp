/*
 * Checks that a stored list is read leniently: words, blanks, zero, negative and oversized numbers
 * drop out, and the rest comes back in ascending order.
 */
#include "features/alerts/unique_alert_selection.h"

#include <gtest/gtest.h>

namespace features {
namespace {

TEST(UniqueAlertSelection, ReadsWhatItCanOfWhatWasStored) {
  UniqueAlertSelection selection;
  selection.Load("Corvin", " 1982,ram,1954,,0,-3,99999999999");
  EXPECT_EQ(selection.TickedText(), "1954,1982");
  selection.SetTicked(1982, false);
  EXPECT_EQ(selection.TickedText(), "1954");
  selection.Load("Aldis", "");
  EXPECT_EQ(selection.TickedText(), "") << "another character has his own";
}

}  // namespace
}  // namespace features
