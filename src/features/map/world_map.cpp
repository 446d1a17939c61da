#include "features/map/world_map.h"

#include <memory>
#include <optional>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/windows/map/world_map_window.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

using hud::WorldMapWindow;
using net::EntityKind;

constexpr float NameZoom = 1.6f;
constexpr int Unique = 3;  // rarity

std::string NameOf(const world::EntityRecord& entity, const gamedata::GameDataContext& data) {
  if (!entity.Spawn.Name.empty()) return entity.Spawn.Name;
  const gamedata::ReferenceData* tables = data.Data();
  const gamedata::ObjectRow* row = tables ? tables->ObjectById(entity.Spawn.RefId) : nullptr;
  return row ? std::string(data.LookUpText(row->NameKey)) : std::string();
}

// None for what the map doesn't show.
std::optional<hud::MapMark> MarkOf(const world::EntityRecord& entity) {
  const auto mark = [](std::string_view picture, WorldMapWindow::Layers layer) {
    return hud::MapMark{.Picture = picture, .LabelZoom = NameZoom, .Layer = layer};
  };
  switch (entity.Kind()) {
    case EntityKind::Character:
      return mark("interface/minimap/mm_sign_otherplayer", WorldMapWindow::People);
    case EntityKind::Npc:
      return mark("interface/minimap/mm_sign_npc", WorldMapWindow::People);
    case EntityKind::Monster:
      return mark((entity.Spawn.Rarity & 0xF) == Unique ? "interface/minimap/mm_sign_unique"
                                                        : "interface/minimap/mm_sign_monster",
                  WorldMapWindow::Monsters);
    default:
      return std::nullopt;
  }
}

}  // namespace

void WorldMap::OnHud(hud::GameHud& hud) {
  auto window = std::make_shared<WorldMapWindow>(hud.Skin());
  const hud::GameHud::Services& world = hud.World();
  window->OwnPlace = [&world]() -> std::optional<hud::MapView::Person> {
    if (!world.World || !world.Player || world.World->IsDungeon()) return std::nullopt;
    return hud::MapView::Person{world.World->GameCoordinates(world.Player->Position()),
                                world.Player->Facing().Degrees};
  };
  window->Around = [&world](std::vector<hud::MapMark>& marks) {
    if (!world.World || !world.Entities || world.World->IsDungeon()) return;
    world.Entities->Entities.Each([&](const world::EntityRecord& entity) {
      auto mark = entity.Dead || entity.Hidden() ? std::nullopt : MarkOf(entity);
      if (!mark) return;
      mark->At = world.World->GameCoordinates(entity.Position);
      mark->Label = NameOf(entity, world.Assets);
      mark->Id = entity.UniqueId();
      marks.push_back(std::move(*mark));
    });
  };
  hud.WorldMap = std::move(window);
}

}  // namespace features
