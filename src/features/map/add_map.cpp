/*
 * Puts the map features into the feature table and connects them with features made elsewhere.
 * AddMap creates the maps, pings, zone names and area sounds, then links the sounds to the skill
 * pause and the music player through callbacks. A small helper class lets the entities and the
 * land ask each other about structures.
 */
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/growth/skill_pause.h"
#include "features/map/area_sounds.h"
#include "features/map/map_pings.h"
#include "features/map/minimap.h"
#include "features/map/world_map.h"
#include "features/map/zone_names.h"
#include "login/world_loading.h"
#include "net/guard/guard_values.h"
#include "render/sound/music_player.h"
#include "world/entities/entity_manager.h"
#include "world/entities/structure_marks.h"
#include "world/terrain/world_settings.h"
#include "world/terrain/world_terrain.h"

namespace features {

namespace {

// The land draws the structures of a fortress itself where none stands as an entity.
class Structures {
 public:
  void OnRegistry(world::EntityManager& registry) const {
    // The land is looked up at each request, so the service can be added before OnWorld has set
    // land_ and follows a later change of world.
    registry.AddService<world::StructureMarks>([this] { return land_.Get(); });
  }
  void OnWorld(const world::Surroundings& around) {
    land_ = around.World;
    // The registry handle is captured by value and tested on each call, because the land may ask
    // when the entities are gone; the answer is then no.
    land_->StructurePresent = [registry = around.Entities](std::uint32_t uniqueId) {
      return registry && registry->Entities.Find(uniqueId);
    };
  }

 private:
  engine::Handle<world::WorldTerrain> land_;
};

}  // namespace

void AddMap(FeatureTable& table, const Basics& basics) {
  const engine::Clocks& time = basics.Engine.Time();
  table.Make<WorldMap>("world map", basics.Kit);
  table.Make<Minimap>("minimap", basics.Kit, time);
  table.Make<MapPings>("map pings", basics.Kit, time, basics.Messages,
                       table.Get<net::GuardValueTable>());
  table.Make<ZoneNames>("names of lands", basics.Kit, basics.Data,
                        table.Get<login::WorldLoading>());
  auto& sounds = table.Make<AreaSounds>(
      "area sounds", AreaSounds::Services{.Engine = basics.Engine,
                                          .Data = basics.Data,
                                          .Options = basics.Options,
                                          .Settings = table.Get<world::WorldSettings>(),
                                          .Sounds = basics.Sounds});
  // Both callbacks keep references to objects from the table, so those have to live as long as the
  // callbacks can be called.
  table.Get<SkillPause>().Town = [&sounds] { return sounds.Town(); };
  sounds.PlayMusic = [&music = table.Get<render::MusicPlayer>()](std::string_view name) {
    music.PlayMusic(name);
  };
  table.Make<Structures>("structures");
}

}  // namespace features
