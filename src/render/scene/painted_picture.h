#pragma once

#include <future>
#include <memory>

#include "engine/graphics/device_picture.h"
#include "engine/graphics/picture.h"
#include "engine/graphics/texture.h"
#include "engine/platform/bytes.h"

namespace render {

// A picture that the client paints by itself: once a run, beside the frames, for all who show it.
// Main thread only.
class PaintedPicture {
 public:
  using Paint = engine::Picture (*)();
  using Kind = engine::DevicePicture::Kind;
  PaintedPicture(Paint paint, Kind pixels, engine::TextureSettings settings)
      : paint_(paint), pixels_(pixels), settings_(std::move(settings)) {}

  void Begin();  // so that it's there when somebody wants it
  // None while it is being painted; with `wait` it is there in any case.
  engine::Handle<engine::Texture> Get(bool wait);
  void Release() { texture_.reset(); }  // from the graphics device

 private:
  engine::DevicePicture Unseen() const;  // in its place, where nothing is drawn
  engine::DevicePicture PaintAndPack();
  engine::DevicePicture Unpacked() const;

  Paint paint_;
  Kind pixels_;
  engine::TextureSettings settings_;
  std::future<engine::DevicePicture> painting_;
  // As it was painted; only whoever paints uses it.
  engine::Bytes packed_;
  int width_ = 0, height_ = 0;
  std::unique_ptr<engine::Texture> texture_;
};

// Of all skies and waters.
PaintedPicture& Clouds();
PaintedPicture& Sun();
PaintedPicture& Waves();

}  // namespace render
