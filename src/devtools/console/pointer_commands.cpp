/*
 * Tells a script where on the screen to press for a control, a character or a place on the map.
 * "where" picks one of three searches by its first word, and each gives a point or nothing, so a
 * single reply serves them all. "body" and "map" have their meaning only in the world; elsewhere
 * they are taken as names of controls. Nothing is pressed here.
 */
#include "devtools/console/pointer_commands.h"

#include <fmt/format.h>
#include <optional>
#include <string>
#include <string_view>

#include "app/tornvale_app.h"
#include "app/world/world_hud.h"
#include "devtools/console/dev_console.h"
#include "devtools/staging/stage.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/display.h"
#include "engine/gui/gui_system.h"
#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/wanted.h"
#include "hud/game_hud.h"
#include "hud/windows/map/world_map_window.h"
#include "login/start_screens.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_picking.h"
#include "world/entities/entity_search.h"

namespace devtools {
namespace {

using engine::Vec2;

// "good:3" is the fourth of that name.
engine::GuiId ControlOf(std::string_view text) {
  // Text without a colon is the whole name. A number that can't be read, as in "good:x", counts as
  // 0, the first of that name.
  const std::size_t colon = text.find(':');
  if (colon == text.npos) return text;
  return {text.substr(0, colon),
          engine::ParseInteger<std::uint64_t>(text.substr(colon + 1)).value_or(0)};
}

std::optional<Vec2> PointOnControl(const app::TornvaleApp& app, const DevCommandLine& command) {
  const engine::GuiSystem& interface = app.OwnEngine().Interface();
  engine::GuiId control;  // each part in the one behind it
  // Goes from the last argument to the first, so each is placed inside the one after it: "where ok
  // dialog" starts with dialog and ends with ok inside it.
  for (auto part = command.Args.rbegin(); part != command.Args.rend(); ++part)
    control = ControlOf(*part).In(control);
  // The start screens are asked first if there are any; the HUD gets its turn only when they have
  // no such point.
  if (const auto* screens = app.Owner().Find<login::StartScreens>())
    if (const auto point = interface.PointOn(*screens, control)) return point;
  const hud::GameHud* hud = app.Features.Get<app::WorldHud>().Hud();
  return hud ? interface.PointOn(*hud, control) : std::nullopt;
}

// Where a finger would meet him and nothing of the interface.
std::optional<Vec2> PointOnBody(const Stage& stage, const engine::GuiSystem& interface,
                                const std::string& who) {
  constexpr int Steps = 12;
  const gamedata::Wanted wanted(stage.Get<gamedata::GameDataContext>(), who);
  const std::uint32_t id = world::FindNpcByName(stage.Entities(), stage.Data(), wanted);
  const world::EntityRecord* entity = stage.Entities().Entities.Find(id);
  const engine::Camera* camera = engine::MainCamera();
  // Tries 11 heights from the feet up, leaving out both ends: with a PlateHeight of 2.4 they run
  // from 0.2 to 2.2. Without an entity or a camera the loop never starts.
  for (int step = 1; entity && camera && step < Steps; ++step) {
    const float height = entity->PlateHeight * static_cast<float>(step) / Steps;
    const engine::Vec3 at = camera->WorldToScreen(entity->Position + engine::Vec3(0, height, 0));
    const Vec2 point(at);
    // Picking at the point must give the same id, so a spot where somebody else would be hit is
    // passed over and the next height is tried.
    if (at.z > 0 && !interface.IsClaimed(point) &&
        world::PickEntityAtScreenPoint(stage.Entities(), *camera, point, false) == id)
      return point;
  }
  return std::nullopt;
}

// Where a finger would tap that place on the open map.
std::optional<Vec2> PointOnMap(const Stage& stage, const DevCommandLine& command) {
  const hud::WorldMapWindow& map = *stage.Hud().WorldMap;
  // Reads from argument 1, since argument 0 is the word "map". A closed map or an unreadable place
  // gives no point.
  const auto place = ParseDevPoint(command.Args, 1);
  return map.Open && place ? std::optional(map.PlaceOnScreen(*place)) : std::nullopt;
}

}  // namespace

void AddPointerCommands(DevConsole& console, const Stage& stage, app::TornvaleApp& app) {
  const auto where = [&console, &stage, &app](const DevCommandLine& command) {
    if (command.Args.empty())
      return console.ReplyDevCommand(command,
                                     "fail: where <control> [<part>] | body <name> | map <x,y>");
    engine::Engine& engine = app.OwnEngine();
    const auto find = [&] {
      if (console.IsInWorld() && command.Args[0] == "body")
        return PointOnBody(stage, engine.Interface(), command.Rest(1));
      if (console.IsInWorld() && command.Args[0] == "map") return PointOnMap(stage, command);
      return PointOnControl(app, command);
    };
    const std::optional<Vec2> point = find();
    // The reply counts y from the opposite edge: on a screen 720 high, a y of 700 is told as 20.
    console.ReplyDevCommand(command, point ? fmt::format("ok {:.0f} {:.0f}", point->x,
                                                         engine.Screen().Height() - point->y)
                                           : "fail: it doesn't show");
  };
  // Allowed outside the world too, so that controls of the start screens can be found.
  console.Add("where", where, true);
}

}  // namespace devtools
