/*
 * Checks the small rules the start screens are built on: which screen to show, what counts as a
 * double tap, how full a server is, how far a loading gauge has come, and how short texts are
 * read. The rules get time and state as arguments, so the tests need no clock, window or server.
 * Most of them are tables of input and expected result. The tap and loading tests also depend on
 * the order of their calls, because their objects keep state between them.
 */
#include <gmock/gmock.h>

#include "login/characters/double_tap.h"
#include "login/characters/staged_characters.h"
#include "login/panels/character_select_panel.h"
#include "login/panels/login_panel.h"
#include "login/panels/shard_crowding.h"
#include "login/plain/data_browser.h"
#include "login/plain/plain_screens.h"
#include "login/screen_choice.h"
#include "login/world_loading.h"

namespace login {
namespace {

using enum net::SessionState;

// Fields a row leaves out keep their defaults, so a row names just what matters to it. Several
// rows fix which condition wins: files being read beat a standing stage, a wanted server screen
// beats the characters, and a loading world beats one that is already open.
TEST(StartRulesTest, ShowsTheScreenOfEachState) {
  const struct {
    const char* When;
    ScreenQuestion Question;
    StartScreen Screen;
  } cases[] = {
      {"files are being read", {.DataLoading = true, .HasStage = true}, StartScreen::GameLoading},
      {"at the start", {.HasStage = true}, StartScreen::Login},
      {"closed", {.State = Closed, .HasStage = true}, StartScreen::Login},
      {"closed without pictures", {.State = Closed}, StartScreen::Plain},
      {"code asked", {.State = ImageCodeAsked, .HasStage = true}, StartScreen::ImageCode},
      {"choosing", {.State = CharacterSelection, .HasStage = true}, StartScreen::Characters},
      {"address wanted while choosing",
       {.State = CharacterSelection, .HasStage = true, .ServerScreenWanted = true},
       StartScreen::Plain},
      {"joining",
       {.State = JoiningGame, .WorldIsLoading = true, .HasPictures = true, .HasStage = true},
       StartScreen::WorldLoading},
      {"on the way to another place, where no stage stands",
       {.State = InGame, .WorldIsLoading = true, .HasPictures = true},
       StartScreen::WorldLoading},
      {"joining without pictures",
       {.State = JoiningGame, .WorldIsLoading = true},
       StartScreen::Plain},
      {"the HUD stands, the gauge still fills",
       {.State = InGame, .WorldIsLoading = true, .WorldOpen = true},
       StartScreen::WorldLoading},
      {"in the world", {.State = InGame, .WorldOpen = true}, StartScreen::None},
      {"staged characters", {.HasStage = true, .HasPreview = true}, StartScreen::Characters},
  };
  for (const auto& [when, question, screen] : cases)
    EXPECT_EQ(ChooseScreen(question), screen) << when;
}

// The gap must lie between 80 and 450, both included, and both taps must hit the same index. With
// the first tap at 1000, a second at 1079 is too early and one at 1451 too late.
TEST(StartRulesTest, CountsTwoTapsOnOneFigureAsAStart) {
  const struct {
    double Gap;
    int Second;
    bool Starts;
  } cases[] = {{79, 1, false}, {80, 1, true}, {450, 1, true}, {451, 1, false}, {200, 0, false}};
  for (const auto& [gap, second, starts] : cases) {
    TapTracker taps;
    EXPECT_FALSE(IsDoubleTap(taps, true, 1, 1000));
    EXPECT_EQ(IsDoubleTap(taps, true, second, 1000 + gap), starts) << gap;
  }
  // The last tap comes 200 after the first on the same figure, which alone would be a pair. The
  // tap on -1 between them has replaced the remembered figure.
  TapTracker taps;
  IsDoubleTap(taps, true, 1, 1000);
  IsDoubleTap(taps, true, -1, 1050);
  EXPECT_FALSE(IsDoubleTap(taps, true, 1, 1200)) << "a tap beside them ends the pair";
}

// The two shares are lower bounds that belong to the higher level: 350 of 1000 is already
// Populated at 0.35, and 970 is Crowded at 0.97. A capacity of 0 counts as Full, and an offline
// server is Closed however empty it is.
TEST(StartRulesTest, TellsHowCrowdedAServerIs) {
  const struct {
    std::uint16_t Current, Capacity;
    bool Online;
    Crowding Level;
  } cases[] = {{120, 1000, true, Crowding::Easy},      {350, 1000, true, Crowding::Populated},
               {969, 1000, true, Crowding::Populated}, {970, 1000, true, Crowding::Crowded},
               {990, 1000, true, Crowding::Crowded},   {1000, 1000, true, Crowding::Full},
               {0, 0, true, Crowding::Full},           {0, 1000, false, Crowding::Closed}};
  for (const auto& [current, capacity, online, level] : cases)
    EXPECT_EQ(CrowdingOf({1, "", current, capacity, online}, 0.35, 0.97), level) << current;
}

TEST(StartRulesTest, CountsTheTimeUntilACharacterIsGone) {
  // 1441 minutes are one day of 1440 and one minute more. Passed is the share of seven days, 10080
  // minutes, already gone: 1 - 1441 / 10080 = 0.857. Times beyond seven days are held at 0, as
  // 20'000 shows.
  const DeletionTime time = DeletionTime::Of(1441);
  EXPECT_EQ(time.Days, 1u);
  EXPECT_EQ(time.Hours, 0u);
  EXPECT_EQ(time.Minutes, 1u);
  EXPECT_NEAR(time.Passed, 0.857, 0.001);
  EXPECT_EQ(DeletionTime::Of(0).Passed, 1);
  EXPECT_EQ(DeletionTime::Of(20'000).Passed, 0);
}

TEST(StartRulesTest, FillsTheGaugeOfTheWorld) {
  // Until the world is ready the gauge nears 0.6 without passing it. The first two readings fit
  // 0.6 * (1 - e^(-t / 0.3)): 0.379 at t = 0.3 and 0.579 at t = 1. InGame then stands at 0.6
  // itself, where that curve would still give 0.599.
  WorldLoading loading{.LoadingScreenStart = 10};
  EXPECT_NEAR(loading.Progress(JoiningGame, 10.3), 0.379, 0.001);
  EXPECT_NEAR(loading.Progress(LoadingWorld, 11), 0.579, 0.001);
  EXPECT_FLOAT_EQ(loading.Progress(InGame, 12), 0.6f);
  EXPECT_TRUE(loading.IsWorldLoading(InGame, true, 12));
  EXPECT_FALSE(loading.IsWorldLoading(InGame, false, 12)) << "without files no world comes";
  // Once the world is ready the gauge climbs on from 0.6 and the screen stays until HoldUntil.
  // That moment itself no longer counts as loading.
  loading.WorldReady = true;
  loading.HoldUntil = 12.4;
  EXPECT_NEAR(loading.Progress(InGame, 12.2), 0.8, 0.001);
  EXPECT_TRUE(loading.IsWorldLoading(InGame, true, 12.39));
  EXPECT_FALSE(loading.IsWorldLoading(InGame, true, 12.4));
}

TEST(StartRulesTest, ReadsWhatTheLoginScreenShows) {
  // The line with # must not set Type, and blanks and either kind of line end are trimmed away.
  // Backslashes become slashes, unknown keys are ignored, and a bare "flag" without = leaves Flag
  // empty.
  const auto file = LoginScreenFile::Read(
      "# type = no\\such.ddj\r\n type = interface\\outer\\a.ddj \r\n\nrace=b.ddj\nother=1\nflag");
  EXPECT_EQ(file.Type, "interface/outer/a.ddj");
  EXPECT_EQ(file.Race, "b.ddj");
  EXPECT_EQ(file.Flag, "");
}

TEST(StartRulesTest, NamesStatesAndModels) {
  EXPECT_EQ(SessionStateText(ShardListAsked), "Loading servers");
  EXPECT_EQ(SessionStateText(Closed), "Closed");
  EXPECT_EQ(RaceGenderLabel("CHAR_CH_WOMAN_FOX"), "Chinese female");
  EXPECT_EQ(RaceGenderLabel("CHAR_EU_MAN_KNIGHT"), "European male");
  // MANGNYANG begins with MAN, so a search for "_MAN" alone would wrongly call it male.
  EXPECT_EQ(RaceGenderLabel("MOB_CH_MANGNYANG"), "Chinese");
  EXPECT_EQ(RaceGenderLabel("ITEM_ETC_GOLD"), "");
}

TEST(StartRulesTest, StagesCharacters) {
  // Entries are split at semicolons, with worn items behind the colon. The entry "x" is no number
  // and is dropped, and names count the kept characters: 1920 is third in the text but becomes
  // Tornvale2.
  const auto characters = StageCharacters("1907:71,287;x:1;1920");
  ASSERT_EQ(characters.size(), 2u);
  EXPECT_EQ(characters[0].Worn, (std::vector<net::WornItem>{{71, 0}, {287, 0}}));
  EXPECT_EQ(characters[1].Name, "Tornvale2");
  EXPECT_EQ(StageCharacters("weapons").size(), 5u);
  EXPECT_TRUE(StageCharacters("1907;1920", true)[1].Deleting);
}

}  // namespace
}  // namespace login
