/*
 * Sets the weather of the world from a launch switch whose value is a kind and a strength with a
 * comma between.
 */
#include "devtools/staging/world_staging.h"

#include "app/world/world_owner.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace devtools {

TakeBack StageWeather(const Stage& stage, std::uint8_t kind, std::uint8_t strength) {
  auto& worlds = stage.Get<app::WorldOwner>();
  worlds.SetWeather(kind, strength);
  // Goes back to clear weather, not to what was there before.
  return [&worlds] { worlds.SetWeather(render::WeatherEffects::Clear, 0); };
}

void AddWorldStaging(Stage& stage) {
  stage.Scene("-fakeweather", app::SwitchMoment::WorldEntered, [&stage](const Words& words) {
    const std::string value = words.Value();
    const auto parts = engine::Split(value, ',');
    // A missing part counts like an unreadable one, so "2" alone stages nothing.
    const auto part = [&parts](std::size_t index) {
      return index < parts.size() ? engine::ParseInteger<std::uint8_t>(parts[index]) : std::nullopt;
    };
    return part(0) && part(1) ? StageWeather(stage, *part(0), *part(1)) : TakeBack();
  });
}

}  // namespace devtools
