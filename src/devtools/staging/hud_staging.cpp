#include "devtools/staging/hud_staging.h"

#include <fmt/format.h>

#include "app/hud/world_hud.h"
#include "app/tornvale_app.h"
#include "app/world_entry.h"
#include "devtools/staging/own_things_staging.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "net/records/own_character.h"
#include "world/terrain/region_place.h"
#include "world/viewer/viewer_requests.h"

namespace devtools {

namespace {

net::PlaceF PlaceOf(engine::Vec2 at) {
  const world::RegionPlace region{135 + static_cast<int>(std::floor(at.x / 192)),
                                  92 + static_cast<int>(std::floor(at.y / 192))};
  const engine::Vec3 point = world::MapFrame{region}.PointOfGame(at);
  return net::Place{region.Id(), point.x, 0, point.z};
}

void OpenWindows(hud::GameHud& hud, const std::string& names) {
  for (const std::string_view name : engine::Split(names, ',')) {
    hud::HudWindow* window = hud.Windows.Find(engine::Trim(name));
    if (window)
      window->Sample("");
    else
      engine::Log(fmt::format("[Tornvale] No window {}", name));
  }
}

}  // namespace

void AddHudStaging(app::TornvaleApp& app) {
  using enum app::SwitchMoment;
  auto& hud = app.Features.Get<app::WorldHud>();
  app.Switches.AddFlag("-logwindows", hud.LogsWindows);
  // With "-world": somebody made up enters it, as if a server had let him in.
  app.Switches.Add({.Name = "-fakehud",
                    .Takes = app::SwitchRow::Kind::Flag,
                    .At = FeaturesWired,
                    .Act = [&app](const std::string&) {
                      auto& requests = app.Features.Get<world::ViewerRequests>();
                      requests.OpenWorld = [&app](engine::Vec2 at) {
                        const auto& data = app.Features.Get<gamedata::GameDataContext>();
                        net::OwnCharacterState own = MadeUpCharacter(*data.Data());
                        own.Position = PlaceOf(at);
                        own.PositionValid = true;
                        app.Features.Get<app::WorldEntry>().EnterOffline(own);
                      };
                    }});
  app.Switches.Add({.Name = "-fakewindows",
                    .At = HudBuilt,
                    .Act = [&hud](const std::string& names) { OpenWindows(*hud.Hud(), names); }});
  app.Switches.Add({.Name = "-fakemain", .At = HudBuilt, .Act = [&hud](const std::string& kind) {
                      hud.Hud()->OpenMenuEntry(engine::ParseInteger<int>(kind).value_or(0));
                    }});
}

}  // namespace devtools
