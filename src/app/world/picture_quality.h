#pragma once

#include "render/scene/adaptive_resolution.h"

namespace engine {
class Engine;
}
namespace options {
class OptionsStore;
}
namespace world {
struct BodySettings;
class ModelStore;
}  // namespace world

namespace app {

// Draws the world as finely and brightly as the player has chosen, less finely while frames come
// late, and less often while nobody touches the screen. Owned by the app; main thread only.
class PictureQuality {
 public:
  static constexpr bool RunsInBackground = false;

  PictureQuality(engine::Engine& engine, options::OptionsStore& options, world::ModelStore& models,
                 world::BodySettings& bodies)
      : engine_(engine), options_(options), models_(models), bodies_(bodies) {}

  void Tick(double now);

 private:
  double WantedFrame() const;  // seconds
  void RestWithoutTouches(double now);
  void ChooseModelLooks();

  engine::Engine& engine_;
  options::OptionsStore& options_;
  world::ModelStore& models_;
  world::BodySettings& bodies_;
  render::AdaptiveResolution adaptive_;
  double touchedAt_ = 0;
};

}  // namespace app
