#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/image_effect.h"

namespace engine {

class Camera;

// What a camera draws into: its target, or one in between when effects follow or the camera asks
// for more than the target has. Targets in between are kept for the next frames.
class ImageChain {
 public:
  void Begin(Camera& camera);  // also clears, if the camera does
  void Finish(Camera& camera);

 private:
  RenderTarget* Between(std::size_t place, int width, int height, bool hdr, int samples);
  void TakeOver(RenderTarget* target);

  std::vector<std::unique_ptr<RenderTarget>> between_;
  std::vector<ImageEffect*> effects_;
  RenderTarget* drawn_ = nullptr;  // none: the camera's target itself
};

}  // namespace engine
