#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/handle.h"
#include "render/scene/shadow_sphere.h"
#include "render/scene/weather_effects.h"
#include "render/scene/world_viewer.h"

namespace features {
class FeatureTable;
}
namespace net {
class GameSession;
}

namespace world {
struct EntityRecord;
}

namespace app {

class LaunchSwitches;

// What every view of a world needs.
render::SceneryServices SceneryOf(const features::FeatureTable& features);

// The one open view of a world, and what belongs to any such view: weather, mirroring water, round
// shadows. Owned by the app; main thread only.
class WorldOwner {
 public:
  WorldOwner(const render::WorldViewer::Services& services, features::FeatureTable& features,
             const LaunchSwitches& switches);
  ~WorldOwner();

  // At a place in game coordinates. A failure goes to `WorldError` and the log.
  void LoadWorld(float x, float y);
  // At a point in a dungeon. Throws what goes wrong.
  void StartWorldViewer(std::uint16_t dungeon, engine::Vec3 point);
  void LeaveGameWorld();  // with all that features keep of it
  void OnLeaveWorld();

  render::WorldViewer* Viewer() const { return viewer_.Get(); }  // none: no world is open
  std::string WorldError;
  std::function<void(bool shows)> ViewChanged;
  std::function<void()> Stands;  // the land near the camera of a new view, and all bodies

  void SetWeather(std::uint8_t kind, std::uint8_t strength);  // as the server says it
  void SetServerEvent(bool running);
  render::WeatherEffects* Weather() const { return weather_.get(); }

  void OnSession(net::GameSession& session);
  void Tick(double now);

 private:
  void Show(render::WorldViewer& viewer);
  void UpdateWeather(double seconds);
  void ApplyWeather();
  void LoadShadowSphere();

  render::WorldViewer::Services services_;
  features::FeatureTable& features_;
  const LaunchSwitches& switches_;
  engine::Handle<render::WorldViewer> viewer_;
  std::unique_ptr<render::WeatherEffects> weather_;
  render::WeatherEffects::Gathered gathered_;  // when the last place was left
  std::unique_ptr<render::ShadowSphere> shadows_;
  // With the square of its distance.
  std::vector<std::pair<float, const world::EntityRecord*>> near_;
  std::vector<render::ShadowSphere::Body> shadowed_;
  std::uint8_t weatherKind_ = render::WeatherEffects::Clear, weatherStrength_ = 0;
  bool serverEvent_ = false;
  engine::Subscription skyChanged_, eventPhase_, eventsRunning_;
  double before_ = 0;
  bool stands_ = false;
};

}  // namespace app
