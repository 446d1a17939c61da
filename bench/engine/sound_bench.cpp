#include <SDL.h>
#include <benchmark/benchmark.h>

#include "engine/sound/sound.h"
#include "engine/sound/sound_mixer.h"

namespace {

constexpr int Sources = 36;
constexpr std::size_t Frames = 512;

// One call of the sound card with all sources playing, at a rate that isn't the card's.
void SoundMixing(benchmark::State& state) {
  engine::Sound sound({.Device = false});
  const auto clip =
      engine::SoundClip::FromSamples("noise", 2, 44100, std::vector<float>(88200, 0.01f));
  std::vector<std::unique_ptr<engine::SoundSource>> sources;
  for (int i = 0; i < Sources; ++i) {
    sources.push_back(sound.MakeSource());
    sources.back()->SetLoop(true);
    sources.back()->Play(clip);
  }
  std::vector<float> mixed(Frames * 2);
  for (auto _ : state) sound.Mixer()->Mix(mixed.data(), Frames);
}
BENCHMARK(SoundMixing)->Unit(benchmark::kMicrosecond);

// SDL adding up as many buffers that are at the card's rate already.
void SoundMixingYardstickSdl(benchmark::State& state) {
  const std::vector<float> source(Frames * 2, 0.01f);
  std::vector<float> mixed(Frames * 2);
  for (auto _ : state)
    for (int i = 0; i < Sources; ++i)
      SDL_MixAudioFormat(reinterpret_cast<Uint8*>(mixed.data()),
                         reinterpret_cast<const Uint8*>(source.data()), AUDIO_F32SYS,
                         static_cast<Uint32>(Frames * 2 * sizeof(float)), SDL_MIX_MAXVOLUME / 2);
}
BENCHMARK(SoundMixingYardstickSdl)->Unit(benchmark::kMicrosecond);

}  // namespace
