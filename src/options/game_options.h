#pragma once

#include <optional>
#include <string>

#include "options/option_values.h"

namespace options {

// The player's choices, with the answers that renderers and sounds ask for. The `OptionsStore` has
// the current ones.
struct GameOptions : OptionValues {
  std::optional<bool> BloomOverride;  // of the launch, never stored

  int ShadowDetail() const { return Entry(VideoEntry::ShadowDetail); }
  bool HasShadows() const { return ShadowDetail() != 0; }
  int ScenerySightRange() const { return Entry(VideoEntry::ScenerySightRange); }
  int PlantSightRange() const { return Entry(VideoEntry::PlantSightRange); }
  bool WaterReflection() const { return Entry(VideoEntry::WaterReflection) != 0; }
  int WaterDetail() const { return Entry(VideoEntry::WaterDetail); }
  bool MetalDetail() const { return Entry(VideoEntry::MetalDetail) != 0; }
  bool LightEffect() const { return Entry(VideoEntry::LightEffect) != 0; }
  bool Filtering() const { return Entry(VideoEntry::Filtering) != 0; }
  int TextureDetail() const { return Entry(VideoEntry::TextureDetail); }
  bool LensFlare() const { return Entry(VideoEntry::LensFlare) != 0; }
  bool BloomOption() const { return Entry(VideoEntry::Bloom) != 0; }
  bool BloomEnabled() const { return BloomOverride.value_or(BloomOption()); }
  bool DynamicAnimation() const { return Entry(VideoEntry::DynamicAnimation) != 0; }
  int EffectQuality() const { return NoSkillEffects ? 0 : Entry(VideoEntry::EffectQuality); }
  bool FewerEffectsInCrowds() const { return Entry(VideoEntry::Expression) != 0; }

  float MaxCameraDistance() const { return InfiniteZoom ? 250.0f : 110.0f; }
  static float VolumeGain(int volume, bool muted);  // 0 to 1

  std::string DescribeOptions() const;  // one line for the log
  // "Bgm=70;Video=1,0,...": sets fields by name, and logs what it did with each.
  void ApplySetOptionSwitches(std::string_view pieces);

 private:
  int Entry(VideoEntry entry) const { return Video[static_cast<std::size_t>(entry)]; }
};

}  // namespace options
