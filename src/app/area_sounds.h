#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "render/sound/ambient_player.h"
#include "render/sound/region_sound_table.h"

namespace engine {
class Engine;
}
namespace gamedata {
class GameDataContext;
}
namespace options {
class OptionsStore;
}
namespace world {
class PlayerController;
class WorldTerrain;
struct WorldSettings;
}  // namespace world

namespace app {

class WorldEntry;
class WorldOwner;

// What the land around the own character sounds like: the music and the ambience of the area that
// he stands in. Owned by the app; main thread only.
class AreaSounds {
 public:
  struct Services {
    engine::Engine& Engine;
    const gamedata::GameDataContext& Data;
    options::OptionsStore& Options;
    const world::WorldSettings& Settings;  // the time of day
    const WorldOwner& Worlds;
    const WorldEntry& Entry;
    render::SoundPlayer& Sounds;
  };
  explicit AreaSounds(const Services& services);

  std::function<void(std::string_view name)> PlayMusic;

  void Tick(double now);
  void OnLeaveWorld();
  const render::RegionSoundTable& Regions() const { return regions_; }

 private:
  void LoadAmbientSounds();
  void HearSteps(world::PlayerController& player);
  std::string_view AreaOf(const world::WorldTerrain& world,
                          const world::PlayerController& player) const;

  Services services_;
  render::RegionSoundTable regions_;
  render::AmbientPlayer ambient_;
  std::uint32_t generation_ = 0;
  double nextLook_ = 0;
};

}  // namespace app
