#include "devtools/staging/world_staging.h"

#include "app/world/world_owner.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace devtools {

TakeBack StageWeather(const Stage& stage, std::uint8_t kind, std::uint8_t strength) {
  auto& worlds = stage.Get<app::WorldOwner>();
  worlds.SetWeather(kind, strength);
  return [&worlds] { worlds.SetWeather(render::WeatherEffects::Clear, 0); };
}

void AddWorldStaging(Stage& stage) {
  // Also for a mere view of the world.
  stage.App().Switches.Add({.Name = "-fakeweather",
                            .At = app::SwitchMoment::WorldEntered,
                            .Act = [&stage](const std::string& value) {
                              const auto parts = engine::Split(value, ',');
                              if (parts.size() < 2) return;
                              const auto kind = engine::ParseInteger<std::uint8_t>(parts[0]);
                              const auto strength = engine::ParseInteger<std::uint8_t>(parts[1]);
                              if (kind && strength) StageWeather(stage, *kind, *strength);
                            }});
}

}  // namespace devtools
