/*
 * Checks how menu switches and side links are read from the operator's settings file, and how a
 * link told by the guard over the session replaces the file's. Anything the file does not clearly
 * turn off stays on, and a link that is not known comes back empty.
 */
#include "features/menu/guard_features.h"

#include <gtest/gtest.h>

#include "engine/platform/files.h"
#include "net/session/game_session.h"
#include "support/temporary_folder.h"

namespace features {
namespace {

TEST(GuardFeaturesTest, ReadsTheOperatorsFileAndPrefersWhatTheGuardSays) {
  tests::TemporaryFolder folder;
  std::string opened;
  GuardFeatures features({.GameFolder = [&folder] { return folder.Path(); },
                          .OpenLink =
                              [&opened](const std::string& address) {
                                opened = address;
                                return true;
                              }});
  EXPECT_TRUE(features.IsGuardFeatureOn("MenuRanking")) << "without a file everything is on";
  EXPECT_EQ(features.GuardFeatureLink("Website"), "");

  engine::MakeFolders(folder / "setting");
  // Names match in any case and blanks around a line are dropped, but a blank before the sign
  // spoils the name, and "00" does not count as off. Switches are read both above the first
  // heading and under [links]. Links count only under [links], where the first of two wins, so
  // neither the Website line at the top nor the last one is taken.
  engine::WriteFile(folder / "setting/ombrelis_features.ini",
                    engine::AsBytes("Website=https://outside.example/\r\n"
                                    " MENURANKING=0 \r\nMenuPoints = 0\r\nMenuSchedules=00\r\n"
                                    "[links]\r\n"
                                    "MenuRanking=1\r\nMenuTitleManager=0\r\n"
                                    "Website=https://vale.example/\r\nWebsite=https://later/\r\n"
                                    "Forum=file:///etc/passwd\r\n"
                                    "[Other]\r\nDiscord=https://other.example/\r\n"));
  EXPECT_FALSE(features.IsGuardFeatureOn("MenuRanking")) << "the first line decides";
  EXPECT_TRUE(features.IsGuardFeatureOn("MenuPoints")) << "a blank before the sign";
  EXPECT_TRUE(features.IsGuardFeatureOn("MenuSchedules"));
  EXPECT_FALSE(features.IsGuardFeatureOn("MenuTitleManager")) << "also among the links";
  EXPECT_EQ(features.GuardFeatureLink("Website"), "https://vale.example/");
  EXPECT_EQ(features.GuardFeatureLink("Discord"), "");
  features.OpenSideLink("Forum");
  EXPECT_EQ(opened, "") << "no page of the web";

  net::GameSession session;
  features.OnSession(session);
  net::GuardFeatures told;
  // This place among the guard's links belongs to "Website", so the page opened below is no longer
  // the one from the file.
  told.Links[net::GuardFeatures::SecondPage] = "https://guard.example/";
  session.Raise(told);
  features.OpenSideLink("Website");
  EXPECT_EQ(opened, "https://guard.example/");
}

}  // namespace
}  // namespace features
