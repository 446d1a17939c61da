#include "devtools/staging/world_staging.h"

#include "app/tornvale_app.h"
#include "app/world/world_owner.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace devtools {

void AddWorldStaging(app::TornvaleApp& app) {
  // Kind and strength: "2,40" is heavy rain, "3,20" light snow.
  app.Switches.Add({.Name = "-fakeweather",
                    .At = app::SwitchMoment::WorldEntered,
                    .Act = [&app](const std::string& value) {
                      const auto parts = engine::Split(value, ',');
                      if (parts.size() < 2) return;
                      const auto kind = engine::ParseInteger<std::uint8_t>(parts[0]);
                      const auto strength = engine::ParseInteger<std::uint8_t>(parts[1]);
                      if (kind && strength)
                        app.Features.Get<app::WorldOwner>().SetWeather(*kind, *strength);
                    }});
}

}  // namespace devtools
