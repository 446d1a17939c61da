#pragma once

#include "engine/core/component.h"

namespace render {

// On an object with a camera: whatever that draws stands in even light from the front, without fog,
// whatever the world's hour and weather. Main thread only.
class PortraitLight : public engine::Component {
 public:
  // Several may begin within each other: the last end brings the world's light back.
  static void BeginPortraitLight();
  static void EndPortraitLight();

  void OnBeforeCull(engine::Camera&) override { BeginPortraitLight(); }
  void OnAfterRender(engine::Camera&) override { EndPortraitLight(); }
};

}  // namespace render
