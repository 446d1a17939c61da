#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/handle.h"

namespace engine {

struct DevicePicture;
struct Picture;

enum class Filter { Point, Bilinear };
enum class Wrap { Clamp, Repeat };

struct TextureSettings {
  engine::Filter Filter = Filter::Bilinear;
  engine::Wrap Wrap = Wrap::Clamp;
  bool Mipmaps = false;
  std::string Name;
};

// A picture on the graphics device. Whoever makes it owns it; everyone else keeps a
// `Handle<Texture>`. Main thread only. Texture coordinates start at the bottom left.
class Texture : public Mortal {
 public:
  static std::unique_ptr<Texture> FromPicture(const Picture& picture,
                                              const TextureSettings& settings = {});
  // The same from one that is ready for the device: nothing is left to do but to hand it over.
  static std::unique_ptr<Texture> FromDevicePicture(const DevicePicture& picture,
                                                    const TextureSettings& settings = {});
  virtual ~Texture();

  int Width() const { return width_; }
  int Height() const { return height_; }
  const std::string& Name() const { return settings_.Name; }
  const TextureSettings& Settings() const { return settings_; }
  // Replaces a part; rows from the bottom. Mipmaps follow.
  void Update(int x, int y, const Picture& part);
  std::uint32_t DeviceName() const { return device_; }
  // False after a lost device: make a new one.
  bool StillValid() const;
  // Takes the picture of a new one over, so that whoever refers to the lost one sees it again.
  void Become(std::unique_ptr<Texture> made);

  // Whether all pictures with mipmaps are looked at more closely where one sees them aslant.
  static void FilterSlopes(bool closely);

  static std::size_t LiveCount();
  static std::size_t LiveBytes();

 protected:
  // `layers`: of an array; 0: it is a single picture.
  Texture(int width, int height, TextureSettings settings, std::uint32_t device, int layers = 0);

 private:
  int width_;
  int height_;
  TextureSettings settings_;
  std::uint32_t device_;
  std::uint32_t deviceNumber_;
  std::size_t bytes_;
  bool isArray_;
};

}  // namespace engine
