/*
 * Paints pictures on worker threads and makes textures of them when somebody asks. Get starts the
 * work through Begin, then polls or waits for it. The first painting leaves a packed copy behind,
 * and once the texture was released or lost, the next round unpacks that instead of painting
 * again.
 */
#include "render/scene/painted_picture.h"

#include <chrono>

#include "engine/graphics/display.h"
#include "engine/platform/compression.h"
#include "engine/platform/thread_pool.h"
#include "render/scene/scenery_pictures.h"

namespace render {

void PaintedPicture::Begin() {
  static engine::ThreadPool painters("Painters", 2);
  // A valid future is a job that still runs or whose result wasn't fetched. So there is one job at
  // a time for a picture, and `packed_` and the sizes need no lock.
  if (painting_.valid() || (texture_ && texture_->StillValid())) return;
  if (engine::Display::Current()->IsBlind())
    painting_ = painters.Run([this] { return Unseen(); });
  else
    painting_ = painters.Run([this] { return packed_.empty() ? PaintAndPack() : Unpacked(); });
}

engine::DevicePicture PaintedPicture::Unseen() const {
  return engine::DevicePicture::Of({.width = 1, .height = 1, .Rgba = {0, 0, 0, 0}}, false, pixels_);
}

engine::DevicePicture PaintedPicture::PaintAndPack() {
  auto picture = engine::DevicePicture::Of(paint_(), settings_.Mipmaps, pixels_);
  width_ = picture.width;
  height_ = picture.height;
  // Only the largest level is kept; Unpacked makes the smaller ones again.
  packed_ = engine::Pack(picture.Levels.front(), engine::Packing::Deflate);
  return picture;
}

engine::DevicePicture PaintedPicture::Unpacked() const {
  engine::DevicePicture picture{.width = width_, .height = height_, .Pixels = pixels_};
  // Unpack is told the full size: for the clouds 4096 * 512 * 2 = 4194304 bytes.
  const std::size_t bytes = pixels_ == Kind::Grey ? 2 : 4;
  picture.Levels.push_back(engine::Unpack(packed_, engine::Packing::Deflate,
                                          static_cast<std::size_t>(width_) * height_ * bytes));
  if (settings_.Mipmaps) picture.AddMipmaps();
  return picture;
}

engine::Handle<engine::Texture> PaintedPicture::Get(bool wait) {
  if (texture_ && texture_->StillValid()) return *texture_;
  Begin();
  if (!wait && painting_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return {};
  // get() waits if need be and leaves the future invalid, which lets Begin start anew once the
  // texture is gone.
  texture_ = engine::Texture::FromDevicePicture(painting_.get(), settings_);
  return *texture_;
}

PaintedPicture& Clouds() {
  // No screen shows so much sky that it would have to shrink.
  static PaintedPicture picture([] { return CloudPicture(4096, 512); }, PaintedPicture::Kind::Grey,
                                {.Wrap = engine::Wrap::Repeat, .Name = "clouds"});
  return picture;
}

PaintedPicture& Sun() {
  static PaintedPicture picture([] { return DiscPicture(256, 1); }, PaintedPicture::Kind::Colors,
                                {.Name = "sun"});
  return picture;
}

PaintedPicture& Waves() {
  static PaintedPicture picture([] { return WavePicture(256); }, PaintedPicture::Kind::Colors,
                                {.Wrap = engine::Wrap::Repeat, .Mipmaps = true, .Name = "waves"});
  return picture;
}

}  // namespace render
