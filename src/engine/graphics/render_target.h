#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/geometry.h"
#include "engine/graphics/texture.h"

namespace engine {

struct Picture;

struct TargetSettings {
  bool Hdr = false;    // where the device has it
  int DepthBits = 24;  // 0, 16 or 24
  int Samples = 1;     // 1 to 8; fewer when the device has fewer
  engine::Filter Filter = Filter::Bilinear;
  engine::Wrap Wrap = Wrap::Clamp;
  std::string Name;
};

// A texture that can be drawn into. Its owner releases it by destroying it. Main thread only.
class RenderTarget : public Texture {
 public:
  static std::unique_ptr<RenderTarget> Make(int width, int height,
                                            const TargetSettings& settings = {});
  ~RenderTarget();

  int Samples() const { return samples_; }
  int DepthBits() const { return depthBits_; }
  bool IsHdr() const { return hdr_; }
  static std::size_t LiveTargets();

  // All drawing goes here from now on; see also `TargetScope`.
  void Bind();
  // `area` counts from the lower left corner. Rows from the bottom.
  Picture Read();
  Picture Read(const Rect& area);

 private:
  friend class Device;
  std::uint32_t Framebuffer() const { return samples_ > 1 ? sampledFramebuffer_ : framebuffer_; }
  void Resolve();
  RenderTarget(int width, int height, const TargetSettings& settings, std::uint32_t texture);

  std::uint32_t framebuffer_ = 0;
  std::uint32_t sampledFramebuffer_ = 0;  // with several samples: what drawing goes to
  std::uint32_t color_ = 0, depth_ = 0;
  int samples_ = 1, depthBits_ = 0;
  bool hdr_ = false;
};

}  // namespace engine
