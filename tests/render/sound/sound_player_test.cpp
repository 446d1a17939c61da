/*
 * Checks the arithmetic of loudness and the table that maps events to sound files. Levels are
 * hundredths of a decibel, from 0 for full down to -3000, where a sound is dropped. Table rows are
 * found by keys, and each row remembers its own turns; animation event names are sorted into
 * steps, stands, voices and swings.
 */
#include "render/sound/sound_player.h"

#include <gmock/gmock.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/random.h"
#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "engine/sound/sound.h"
#include "gamedata/store/game_data_context.h"
#include "render/sound/sound_levels.h"
#include "support/temporary_folder.h"

namespace render {
namespace {

using testing::ElementsAre;

engine::Bytes BytesOf(std::string_view text) {
  const auto* first = reinterpret_cast<const std::byte*>(text.data());
  return {first, first + text.size()};
}

TEST(SoundLevelsTest, FollowDistanceVolumeAndSide) {
  using namespace sound_levels;
  EXPECT_EQ(DistanceAttenuation(100), 0);
  // Up to 100 nothing is lost, at 300 the sound is gone, and 200 lies halfway. A distance that is
  // no number counts as too far.
  EXPECT_EQ(DistanceAttenuation(200), -1500);
  EXPECT_EQ(DistanceAttenuation(300), -3000);
  EXPECT_EQ(DistanceAttenuation(NAN), -3000);
  // Half the volume is 2000 * log10(0.5), about -602.
  EXPECT_EQ(MasterAttenuation(0.5f), -602);
  EXPECT_EQ(CombineLevels(0, 0, 0.5f), -1500);
  EXPECT_EQ(CombineLevels(-1500, 0, 1), -1500);
  // At -3000 there is no level at all, so callers must expect an empty result and play nothing.
  EXPECT_EQ(CombineLevels(-3000, 0, 1), std::nullopt);
  EXPECT_EQ(CombineLevels(0, MasterAttenuation(0), 1), std::nullopt);
  EXPECT_NEAR(LevelToVolume(-1500), 0.178, 0.001);
  EXPECT_NEAR(PanFromOffset(300), 1, 0.001);
  EXPECT_NEAR(PanFromOffset(-500), -1, 0.001);
  EXPECT_EQ(PanFromOffset(INFINITY), 0);
  // The fade runs evenly in levels, not in volume: 0.6 is about -444, halfway to -3000 is about
  // -1722, and that is 0.138.
  EXPECT_NEAR(FadeVolume(0.6f, 5), 0.138, 0.001);
  EXPECT_EQ(FadeVolume(0.6f, 0), 0.6f);
  EXPECT_EQ(FadeVolume(0.6f, 10), 0);
  EXPECT_EQ(FadeVolume(0, 1), 0);
}

TEST(EffectSoundTableTest, FindsRowsAndSkipsTurns) {
  EffectSoundTable table(
      BytesOf("//\tUI\tA\t-\t-\t-\t-\t0\tui\\\tno.wav\t100\r\n"
              "1\tUI\tA\t-\tX\t-\t-\t2\tUI\\\tClick.WAV\t50\r\n"
              "1\tUI\tA\t*\tY\t-\t-\t-5\tui\\\tb.wav\tloud\n"
              "1\tMOB_WOLF\tSND_DMG\t-\t-\t-\t-\t0\t\td.wav\t100\n"
              "1\tUI\tshort\n"));
  // The line that begins with slashes and the one with too few columns do not count; the row with
  // the unreadable volume does.
  EXPECT_EQ(table.RowCount(), 3u);
  // In a question a star fits anything, while a dash fits only a dash. The row that itself holds a
  // star is therefore found here but not by the next question.
  EXPECT_EQ(table.FindSoundRows({"UI", "A", "*", "*", "*", "*"}).size(), 2u);
  EXPECT_EQ(table.FindSoundRows({"UI", "A", "-", "*", "*", "*"}).size(), 1u)
      << "in the table a star is a letter like others";
  EffectSoundRow& row = *table.FindSoundRows({"UI", "A", "-", "X", "-", "-"}).front();
  EXPECT_EQ(row.File, "ui/click.wav");
  std::vector<bool> turns;
  for (int i = 0; i < 7; ++i) turns.push_back(row.TakeTurn());
  // A row with 2 in its turn column plays once and then skips two. The count lives in the row, so
  // row must be a reference into the table.
  EXPECT_THAT(turns, ElementsAre(true, false, false, true, false, false, true));
  // Extra parts in the code name do not matter as long as those of the category are there; a
  // category that is given wins over the code name.
  EXPECT_EQ(table.ResolveCategory("", "MOB_CH_WOLF_L3_CLON"), "MOB_WOLF");
  EXPECT_EQ(table.ResolveCategory("UI", "MOB_WOLF"), "UI");
  EXPECT_EQ(table.ResolveCategory("", "MOB_CH_BEAR"), "");
}

TEST(EffectSoundTableTest, TellsWhatAnimationEventsMean) {
  EXPECT_TRUE(FootstepSound("snd_walk1"));
  EXPECT_FALSE(FootstepSound("snd_walk"));
  EXPECT_TRUE(IsStandSound("snd_stand"));
  EXPECT_TRUE(IsStandSound("snd_stand4"));
  EXPECT_FALSE(IsStandSound("snd_stand5"));
  EXPECT_FALSE(IsStandSound("snd_stand10"));
  EXPECT_TRUE(IsVoiceSound("voc_moan"));
  EffectSoundTable::SwingKeys keys;
  EXPECT_FALSE(EffectSoundTable::BuildSwingSoundKeys("snd_swing", "", "SWORD", false, keys));
  EXPECT_TRUE(EffectSoundTable::BuildSwingSoundKeys("snd_swing1", "", "SWORD", false, keys));
  EXPECT_THAT(keys.Keys, ElementsAre("SND_SWING1", "-", "SWORD", "-", "-"));
  EXPECT_TRUE(EffectSoundTable::BuildSwingSoundKeys("snd_swing_s1", "", "", false, keys));
  // The s1 swing becomes number 3, and without a weapon its key is a star that fits any.
  EXPECT_THAT(keys.Keys, ElementsAre("SND_SWING3", "-", "*", "-", "-"));
}

}  // namespace
}  // namespace render
