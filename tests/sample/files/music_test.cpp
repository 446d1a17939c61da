/*
 * Finds the track under Place::Music whose path is written in config/option.txt, decodes it and
 * measures the peak of each full second. It has to have two channels and more than twenty such
 * seconds, none nearly silent and none close to clipping.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "engine/sound/sound_file.h"
#include "sample/files/game_files.h"

namespace sample {
namespace {

TEST(SampleGame, HasTheMusicThatItsLoginPlays) {
  constexpr std::string_view subjects[] = {"configuration", "music"};
  const GameFiles files = MakeGameFiles(subjects);
  const auto options = std::ranges::find(files, "config/option.txt", &GameFile::Path);
  ASSERT_NE(options, files.end());
  const auto music = std::ranges::find_if(files, [&](const GameFile& file) {
    return file.In == Place::Music &&
           engine::AsText(options->Bytes).find(file.Path) != std::string_view::npos;
  });
  ASSERT_NE(music, files.end());

  engine::SoundFile sound(music->Bytes);
  EXPECT_EQ(sound.Info().channels, 2);
  const auto rate = static_cast<std::size_t>(sound.Info().samplerate);
  std::vector<float> second(2 * rate);
  int seconds = 0;
  // A last second that is not full ends the loop unmeasured, so a fade into silence there does not
  // fail the lower bound.
  while (sound.Read(second.data(), rate) == rate) {
    const float loudest = std::abs(
        *std::ranges::max_element(second, {}, [](float sample) { return std::abs(sample); }));
    EXPECT_GT(loudest, 0.1f) << seconds;
    EXPECT_LT(loudest, 0.95f) << seconds;
    ++seconds;
  }
  EXPECT_GT(seconds, 20);
}

}  // namespace
}  // namespace sample
