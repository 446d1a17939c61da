#pragma once

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "engine/graphics/device.h"

namespace engine {

class Material;
class Texture;

// Draws flat pictures into a target, in pixels from its upper left corner, at any time of a frame.
// What was drawn into before is back when this is destroyed. None as target: the screen.
class TargetPainter {
 public:
  explicit TargetPainter(RenderTarget* target) : scope_(target) {}

  void Clear(Color color) { device.Clear(color); }
  // `uv` counts from the picture's lower left corner.
  void Draw(const Handle<Texture>& picture, Rect at, Rect uv = {0, 0, 1, 1}, Color color = {});
  void Draw(const Material& material, const Handle<Texture>& picture, Rect at,
            Rect uv = {0, 0, 1, 1}, Color color = {});

 private:
  TargetScope scope_;
};

// Over the whole of `target` (none: the screen), stretched where the sizes differ. `through` sees
// the picture as its main texture.
void CopyPicture(const Handle<Texture>& from, RenderTarget* target,
                 const Material* through = nullptr);
// To a target a half or a third as wide and high (`by` 2 or 3); every pixel counts the same.
void CopyScaledDown(const Handle<Texture>& from, RenderTarget* target, int by);

}  // namespace engine
