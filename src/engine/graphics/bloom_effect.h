#pragma once

#include <memory>

#include "engine/graphics/image_effect.h"

namespace engine {

class Material;

// What is bright shines over its edges.
class BloomEffect : public ImageEffect {
 public:
  float Threshold = 0.82f;  // brightness from which things shine
  float Strength = 1;

  BloomEffect();
  ~BloomEffect() override;
  void CopyFields(const BloomEffect& from);
  void OnImage(Camera& camera, const Handle<Texture>& source, RenderTarget* to) override;

 private:
  std::unique_ptr<Material> bright_, blur_, joined_;
  std::unique_ptr<RenderTarget> small_, other_;
};

}  // namespace engine
