#pragma once

#include "render/scene/adaptive_resolution.h"

namespace engine {
class Engine;
}
namespace options {
class OptionsStore;
}

namespace app {

// Draws the world as finely and brightly as the player has chosen, less finely while frames come
// late, and less often while nobody touches the screen. Owned by the app; main thread only.
class PictureQuality {
 public:
  static constexpr bool RunsInBackground = false;

  PictureQuality(engine::Engine& engine, options::OptionsStore& options)
      : engine_(engine), options_(options) {}

  void Tick(double now);

 private:
  double WantedFrame() const;  // seconds
  void RestWithoutTouches(double now);

  engine::Engine& engine_;
  options::OptionsStore& options_;
  render::AdaptiveResolution adaptive_;
  double touchedAt_ = 0;
};

}  // namespace app
