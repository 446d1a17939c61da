#pragma once

#include <memory>

#include "engine/graphics/texture.h"

namespace engine {

// Layers of one size, each filled and refilled alone. Shaders choose the layer for each pixel.
// Owned by whoever made it. Main thread only.
class TextureArray : public Texture {
 public:
  // `settings.mipmaps` keeps them for every layer.
  static std::unique_ptr<TextureArray> Make(int width, int height, int layers,
                                            const TextureSettings& settings = {});

  int Layers() const { return layers_; }
  // The picture has the array's size, and mipmaps where the array has some.
  void Fill(int layer, const DevicePicture& picture);

 private:
  TextureArray(int width, int height, int layers, const TextureSettings& settings,
               std::uint32_t device);
  int layers_;
};

}  // namespace engine
