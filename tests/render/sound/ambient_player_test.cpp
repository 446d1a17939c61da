/*
 * Plays the surrounding sounds of a place without a sound device and checks by the mixed samples
 * whether anything can be heard. Sample data is loaded first, then a table made from text names
 * the sounds of one area. The test goes in order through entering, muting, nightfall and leaving,
 * and each step builds on the state before it.
 */
#include "render/sound/ambient_player.h"

#include <algorithm>
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/sound/sound.h"
#include "gamedata/store/game_data_context.h"
#include "render/sound/sound_player.h"
#include "support/sample_game.h"
#include "support/until.h"

namespace render {
namespace {

TEST(AmbientPlayerTest, AnAreaIsHeardOnceItsSoundsAreRead) {
  engine::Engine engine({.width = 16, .height = 16, .Screen = engine::ScreenKind::WhenRead});
  gamedata::GameDataContext data(
      {.Places = [] { return gamedata::GamePlaces{.Candidates = {tests::SampleGame()}}; }},
      engine.Texts());
  data.BeginLoad(gamedata::TextLanguage::English);
  // Loading proceeds only as Tick is called, so the wait has to keep calling it until the store is
  // ready.
  ASSERT_TRUE(tests::Until([&] { return data.State() == gamedata::StoreState::Ready; },
                           [&] { data.Tick(); }));
  engine::Sound sound({.Device = false});
  SoundPlayer sounds(data, sound, engine.Dice(), engine.Time());
  AmbientPlayer ambient(sounds, sound, engine.Dice());
  ambient.Table = AmbientTable::ParseAmbientSets(engine::AsBytes(
      "<1> quay\r\n<2> \xB3\xB7\r\n<3> \"nothing.wav\" 0~0\r\n<3> \"wind.wav\" 0~0\r\n"));
  // Each call moves the sound on by 0.05 s and takes the samples of that stretch. Loading and
  // fading need several calls, hence the Until around it.
  const auto heard = [&] {
    ambient.Tick(0);
    sound.Advance(0.05);
    return std::ranges::any_of(sound.TakeHeard(), [](float value) { return value != 0; });
  };
  EXPECT_FALSE(heard());
  ambient.PlayAmbientFor("quay", false, 0);
  EXPECT_TRUE(tests::Until(heard, [] {}));
  // Switched off and on it is heard again where one stands.
  ambient.SetAmbientVolume(1, true);
  EXPECT_TRUE(tests::Until([&] { return !heard(); }, [] {}));
  ambient.SetAmbientVolume(1, false);
  ambient.PlayAmbientFor("quay", false, 0);
  EXPECT_TRUE(tests::Until(heard, [] {}));
  // The night has no sounds here. It begins with the next area, or with a clock that is set.
  ambient.PlayAmbientFor("quay", true, 0);
  // The area has not changed, so its day sounds go on although night is passed in.
  EXPECT_TRUE(heard());
  ambient.ClockWasSet();
  ambient.PlayAmbientFor("quay", true, 0);
  EXPECT_TRUE(tests::Until([&] { return !heard(); }, [] {}));
  // The empty name leaves the area, so that entering it again chooses the list anew, this time by
  // day.
  ambient.PlayAmbientFor("", false, 0);
  ambient.PlayAmbientFor("quay", false, 0);
  EXPECT_TRUE(tests::Until(heard, [] {}));
  ambient.PlayAmbientFor("", false, 0);
  EXPECT_TRUE(tests::Until([&] { return !heard(); }, [] {})) << "it fades away";
}

}  // namespace
}  // namespace render
