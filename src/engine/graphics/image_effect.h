#pragma once

#include "engine/core/component.h"
#include "engine/core/handle.h"
#include "engine/graphics/render_target.h"

namespace engine {

class Camera;

// On an object with a camera: turns the finished picture into another one. Several work in the
// order of adding.
class ImageEffect : public Component {
 public:
  // Must fill `to` (none: the screen).
  virtual void OnImage(Camera& camera, const Handle<Texture>& source, RenderTarget* to) = 0;
};

}  // namespace engine
