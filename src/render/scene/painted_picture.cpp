#include "render/scene/painted_picture.h"

#include <chrono>

#include "engine/graphics/texture_upload.h"
#include "engine/platform/thread_pool.h"
#include "render/scene/scenery_pictures.h"

namespace render {

void PaintedPicture::Begin() {
  static engine::ThreadPool painters("Painters", 2);
  if (painting_.valid() || painted_) return;
  painting_ = painters.Run([paint = paint_] {
    engine::Picture picture = paint();
    engine::TurnOver(picture);
    return picture;
  });
}

engine::Handle<engine::Texture> PaintedPicture::Get(bool wait) {
  if (texture_ && texture_->StillValid()) return *texture_;
  Begin();
  if (!painted_) {
    if (!wait && painting_.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
      return {};
    painted_ = painting_.get();
  }
  texture_ = engine::Texture::FromPicture(*painted_, settings_);
  return *texture_;
}

PaintedPicture& Clouds() {
  static PaintedPicture picture([] { return CloudPicture(4096, 512); },
                                {.Wrap = engine::Wrap::Repeat, .Mipmaps = true, .Name = "clouds"});
  return picture;
}

PaintedPicture& Waves() {
  static PaintedPicture picture([] { return WavePicture(256); },
                                {.Wrap = engine::Wrap::Repeat, .Mipmaps = true, .Name = "waves"});
  return picture;
}

}  // namespace render
