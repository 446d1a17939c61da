#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>

#include "engine/core/event.h"
#include "render/sound/ambient_player.h"
#include "world/player/surroundings.h"

namespace engine {
class Engine;
}
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}
namespace options {
class OptionsStore;
}
namespace world {
struct WorldSettings;
}

namespace features {

// What the land around the own character sounds like: the music and the ambience of the area that
// he stands in. Owned by the app; main thread only.
class AreaSounds {
 public:
  static constexpr bool RunsInBackground = false;

  struct Services {
    engine::Engine& Engine;
    const gamedata::GameDataContext& Data;
    options::OptionsStore& Options;
    const world::WorldSettings& Settings;  // the time of day
    render::SoundPlayer& Sounds;
  };
  explicit AreaSounds(const Services& services);

  std::function<void(std::string_view name)> PlayMusic;

  std::optional<std::uint16_t> Town() const;  // the region that he stands in, if it is one's

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around);
  void Tick(double now);

 private:
  void LoadAmbientSounds();
  void LookLater();
  std::string_view OwnArea() const;

  Services services_;
  world::Surroundings around_;
  render::AmbientPlayer ambient_;
  std::uint32_t generation_ = 0;
  double nextLook_ = 0;
  engine::Subscription clock_;
};

}  // namespace features
