/*
 * Tests the player's frame, the target window and the notices at the side on a running HUD, and
 * the small rules behind them on their own. Each panel asks for its data and reports taps through
 * functions, which the tests fill with counters and switches. The panel is then hung into the HUD,
 * frames are run, and controls are tapped by name or by their place on the screen.
 */
#include <gmock/gmock.h>

#include "gamedata/tables/item_wear.h"
#include "gamedata/tables/object_row.h"
#include "hud/panels/notices/side_notices.h"
#include "hud/panels/notices/worn_warning.h"
#include "hud/panels/player/player_frame.h"
#include "hud/panels/target/target_frame.h"
#include "net/records/world.h"
#include "options/game_options.h"
#include "support/hud_screen.h"

namespace tests {
namespace {

using hud::TargetView;
using net::EntityKind;

TEST(TargetViewTest, FoesAreGradedByTheirLevelAndMeasuredInWholePercents) {
  // The pairs stand on both sides of each border: the grade changes between -7 and -6, -4 and -3,
  // 0 and 1, and 5 and 6.
  constexpr std::pair<int, int> Grades[] = {{-40, 0}, {-7, 0}, {-6, 1}, {-4, 1}, {-3, 2},
                                            {0, 2},   {1, 3},  {5, 3},  {6, 4},  {90, 4}};
  for (const auto& [gap, grade] : Grades) EXPECT_EQ(hud::GemGradeOfLevelGap(gap), grade) << gap;
  // A hundred times 50 million is more than 32 bits hold, so the sum has to be done in a wider
  // type. Below, 99.9 is cut to 99, and more health than the greatest still gives 100.
  EXPECT_EQ(hud::HpPercent(50'000'000, 100'000'000), 50);
  EXPECT_EQ(hud::HpPercent(999, 1000), 99);
  EXPECT_EQ(hud::HpPercent(2000, 1000), 100);
}

TEST(LowBarAlarmTest, IsHeardOnceForEachDrop) {
  hud::LowBarAlarm alarm;
  std::string heard;
  // Low means below 0.3 and above 0. The alarm sounds at 0.29 and keeps quiet at 0.1; at 0 it is
  // no longer low, so the next 0.1 sounds again, as does 0.2 after the return to 0.3.
  for (const float share : {1.0f, 0.3f, 0.29f, 0.1f, 0.0f, 0.1f, 0.3f, 0.2f})
    heard += alarm.Follow(share) ? '!' : alarm.IsLow() ? 'l' : '-';
  EXPECT_EQ(heard, "--!l-!-!");
}

class FramesTest : public HudScreen {
 protected:
  FramesTest() {
    hud_.Name = "Maren";
    hud_.Level = 34;
    hud_.Hp = 4318;
    hud_.MaxHp = 5960;
    hud_.Mp = 1204;
    hud_.MaxMp = 2180;
    hud_.ExpPercent = 45.6;
  }
  // Counts y from the top, as panels do, and turns it round for the pointer, which counts from the
  // bottom.
  engine::Vec2 Unit(float x, float y) {  // of the screen, from the panel's corner
    const float unit = hud_.Screen().HudUnit();
    return {x * unit, static_cast<float>(engine_.Screen().Height()) - y * unit};
  }
};

TEST_F(FramesTest, TheOwnFrameIsSelectedBesideThePortraitAndWarnsWhenHealthIsLow) {
  hud::PlayerFrame frame(hud_);
  int selected = 0, revived = 0, alarms = 0;
  bool dead = false;
  options::GameOptions options;
  options.HpWarning = options.WarningSound = true;
  net::CharacterStats stats;
  stats.Strength = 123;
  frame.Stats = [&stats] { return &stats; };
  frame.Options = [&options] { return &options; };
  frame.IsSelected = [&selected] { return selected > 0; };
  frame.Select = [&selected] { ++selected; };
  frame.RevivePending = [&dead] { return dead; };
  frame.ReopenRevive = [&revived] { ++revived; };
  frame.SoundAlarm = [&alarms] { ++alarms; };
  // The HUD works with this very object: the tap on the stats further down changes StatsShown in
  // it.
  hud_.PlayerFrame = frame;
  Frames(2);

  // While the player lives the portrait does nothing. Once he is dead it brings the revive
  // question back, still without selecting him.
  Tap(On("portrait", "PlayerFrame"));
  EXPECT_EQ(selected + revived, 0);
  dead = true;
  Tap(On("portrait", "PlayerFrame"));
  EXPECT_EQ(revived, 1);
  // A point inside the panel but beside the portrait. He is still dead here, and can be selected
  // all the same.
  Tap(Unit(4 + 120, 7 + 30));
  EXPECT_EQ(selected, 1);
  // 900 of 5960 is about 15 percent, down from 72. Three frames run at that level, yet one alarm
  // is heard.
  hud_.Hp = 900;
  Frames(3);
  EXPECT_EQ(alarms, 1);
  Tap(On("stats", "PlayerFrame"));
  EXPECT_TRUE(frame.StatsShown);
  Photograph("player-frame");
}

TEST_F(FramesTest, TheTargetWindowOffersPlayersToSpeakTo) {
  hud::TargetFrame frame(hud_);
  std::vector<int> chosen;
  int closed = 0;
  // Entry 1 is refused, so it must have no button later, while its neighbours work.
  frame.PlayerMenuOffered = [](int entry) { return entry != 1; };
  frame.PlayerMenu = [&chosen](int entry, std::uint32_t) { chosen.push_back(entry); };
  frame.Deselect = [&closed] { ++closed; };
  hud_.TargetFrame = frame;
  const auto isOffered = [this] {
    return engine_.Interface().PointOn(hud_, engine::GuiId("player", 0).In("TargetFrame"));
  };
  Frames(2);
  EXPECT_EQ(frame.DrawnAt.width, 0);

  frame.Target = {.UniqueId = 7,
                  .Kind = EntityKind::Monster,
                  .Name = "Strong Crag Ram",
                  .Level = 36,
                  .Hp = 38,
                  .MaxHp = 100,
                  .RankIcon = "strong",
                  .Rank = "Strong"};
  Frames(2);
  EXPECT_FALSE(isOffered());
  Photograph("target-monster");
  // Only the kind changes, which shows that an NPC gets no player menu either.
  frame.Target.Kind = EntityKind::Npc;
  Frames(2);
  EXPECT_FALSE(isOffered());

  frame.Target = {.UniqueId = 8,
                  .Kind = EntityKind::Character,
                  .Name = "Isolde",
                  .Level = 33,
                  .Hp = 90,
                  .MaxHp = 100,
                  .Job = 3,
                  .JobGrade = 2,
                  .JobTitle = "Hunter"};
  Frames(2);
  Photograph("target-player");
  // Tapped out of order, so that the list shows each button passes on its own number.
  for (const int entry : {4, 0}) Tap(On(engine::GuiId("player", entry), "TargetFrame"));
  EXPECT_THAT(chosen, testing::ElementsAre(4, 0));
  EXPECT_FALSE(engine_.Interface().PointOn(hud_, engine::GuiId("player", 1).In("TargetFrame")));
  Tap(On("close", "TargetFrame"));
  EXPECT_EQ(closed, 1);
}

TEST(ItemWearTest, WarnsBeforeThingsBreakButNeverOfJewellery) {
  using enum gamedata::ItemWear;
  const gamedata::ObjectRow sword{.TypeId1 = 3, .TypeId2 = 1, .TypeId3 = 6},
      ring{.TypeId1 = 3, .TypeId2 = 1, .TypeId3 = 5}, potion{.TypeId1 = 3, .TypeId2 = 3};
  // The last number is what the thing has left: 7 is fine, 6 warns and 0 is broken. The same sword
  // at 0 counts as fine in place 13, and so do the ring, the potion and a missing row.
  EXPECT_EQ(gamedata::WearOf(6, &sword, 7), Fine);
  EXPECT_EQ(gamedata::WearOf(6, &sword, 6), NearBreaking);
  EXPECT_EQ(gamedata::WearOf(6, &sword, 0), Broken);
  EXPECT_EQ(gamedata::WearOf(13, &sword, 0), Fine) << "in the bag";
  EXPECT_EQ(gamedata::WearOf(7, &ring, 0), Fine);
  EXPECT_EQ(gamedata::WearOf(6, &potion, 0), Fine);
  EXPECT_EQ(gamedata::WearOf(6, nullptr, 0), Fine);
}

TEST_F(FramesTest, SideNoticesCloseUpAndTheGuardianIsAnnouncedOnce) {
  hud::SideNotices notices(hud_);
  hud_.Level = 40;
  int letters = 1, announced = 0, opened = 0;
  notices.LetterAlarm.Count = [&letters] { return letters; };
  notices.Reputation.Count = [] { return 1; };
  notices.Reputation.Tapped = [&opened](int) { ++opened; };
  notices.OpenGuardian = [] {};
  notices.NewGuardian = [&announced] { ++announced; };
  hud_.SideNotices = notices;
  Frames(3);
  // Remembers where the letter's notice stands; the others have to move up to exactly this point
  // when it goes.
  const engine::Vec2 second = On(engine::GuiId("g_letter", 0), "SideNotices");
  EXPECT_EQ(announced, 0) << "too old for one";
  letters = 0;
  Frames(2);
  EXPECT_EQ(On(engine::GuiId("g_reputation", 0), "SideNotices"), second);
  Tap(second);
  EXPECT_EQ(opened, 1);

  // One level lower a guardian is possible. Five frames run and the announcement comes once, with
  // its notice at the remembered place.
  hud_.Level = 39;
  Frames(5);
  EXPECT_EQ(announced, 1);
  EXPECT_EQ(On(engine::GuiId("g_mentor", 0), "SideNotices"), second);
}

}  // namespace
}  // namespace tests
