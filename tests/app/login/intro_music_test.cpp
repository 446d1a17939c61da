/*
 * Starts the client with sample data and checks that the theme is really heard, not merely asked
 * for. The music is played from an .ogg copy in the client's folder, and a second start has to
 * find that copy and leave it as it is.
 */
#include <cmath>
#include <gmock/gmock.h>

#include "engine/core/engine.h"
#include "engine/platform/files.h"
#include "engine/sound/sound.h"
#include "render/sound/music_player.h"
#include "support/app_tester.h"
#include "support/sample_game.h"

namespace tests {
namespace {

// The whole client, whose screens ask for the theme.
class IntroMusicTest : public testing::Test {
 protected:
  IntroMusicTest() { app_.Start(); }
  // Searches the whole log after each step, so a line written before the call counts as well.
  bool Hears(const std::string& line) {
    return app_.Until([&] {
      return std::ranges::any_of(
          app_.Log(), [&](const std::string& shown) { return shown.find(line) != shown.npos; });
    });
  }

  AppTester app_{
      {"-pk2dir", SampleGame().string(), "-nostartcheck"}, {}, engine::ScreenKind::WhenRead};
};

TEST_F(IntroMusicTest, PlaysTheThemeFromACopy) {
  ASSERT_TRUE(Hears("Music maintheme_cut "));
  const auto copies = engine::ListFiles(app_.Folder(), "music_*.ogg", true);
  ASSERT_EQ(copies.size(), 1u);
  const auto written = std::filesystem::last_write_time(copies[0]);

  render::MusicPlayer& music = app_.Get<render::MusicPlayer>();
  // Throws away what was heard so far, so that loudness measures new samples.
  app_.Engine().Sounds().TakeHeard();
  const auto loudness = [&] {
    float most = 0;
    for (const float sample : app_.Engine().Sounds().TakeHeard())
      most = std::max(most, std::fabs(sample));
    return most;
  };
  EXPECT_TRUE(app_.Until([&] { return loudness() > 0.001f; }));
  EXPECT_EQ(music.Name(), "maintheme_cut");

  app_.Start();
  ASSERT_TRUE(Hears("Music maintheme_cut "));
  // An unchanged write time shows that the copy was not written anew.
  EXPECT_EQ(std::filesystem::last_write_time(copies[0]), written) << "it is used again";
}

}  // namespace
}  // namespace tests
