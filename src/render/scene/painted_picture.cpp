#include "render/scene/painted_picture.h"

#include <chrono>
#include <cstring>
#include <span>

#include "engine/graphics/texture_upload.h"
#include "engine/platform/compression.h"
#include "engine/platform/thread_pool.h"
#include "render/scene/scenery_pictures.h"

namespace render {

void PaintedPicture::Begin() {
  static engine::ThreadPool painters("Painters", 2);
  if (painting_.valid() || (texture_ && texture_->StillValid())) return;
  painting_ = painters.Run([this] { return packed_.empty() ? PaintAndPack() : Unpacked(); });
}

engine::Picture PaintedPicture::PaintAndPack() {
  engine::Picture picture = paint_();
  engine::TurnOver(picture);
  width_ = picture.width;
  height_ = picture.height;
  packed_ = engine::Pack(std::as_bytes(std::span(picture.Rgba)), engine::Packing::Deflate);
  return picture;
}

engine::Picture PaintedPicture::Unpacked() const {
  engine::Picture picture{.width = width_, .height = height_};
  picture.Rgba.resize(static_cast<std::size_t>(width_) * height_ * 4);
  const engine::Bytes pixels =
      engine::Unpack(packed_, engine::Packing::Deflate, picture.Rgba.size());
  std::memcpy(picture.Rgba.data(), pixels.data(), pixels.size());
  return picture;
}

engine::Handle<engine::Texture> PaintedPicture::Get(bool wait) {
  if (texture_ && texture_->StillValid()) return *texture_;
  Begin();
  if (!wait && painting_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return {};
  texture_ = engine::Texture::FromPicture(painting_.get(), settings_);
  return *texture_;
}

PaintedPicture& Clouds() {
  // No screen shows so much sky that it would have to shrink.
  static PaintedPicture picture([] { return CloudPicture(4096, 512); },
                                {.Wrap = engine::Wrap::Repeat, .Name = "clouds"});
  return picture;
}

PaintedPicture& Waves() {
  static PaintedPicture picture([] { return WavePicture(256); },
                                {.Wrap = engine::Wrap::Repeat, .Mipmaps = true, .Name = "waves"});
  return picture;
}

}  // namespace render
