#include "hud/kit/masked_picture.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/picture.h"

namespace hud {

std::unique_ptr<engine::Texture> CircleMaskTexture(int size) {
  engine::Picture disc{.width = size, .height = size};
  disc.rgba.resize(static_cast<std::size_t>(size) * size * 4);
  const float middle = static_cast<float>(size - 1) / 2, radius = static_cast<float>(size) / 2;
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const float away = std::hypot(static_cast<float>(x) - middle, static_cast<float>(y) - middle);
      const float cover = std::clamp(radius - 0.5f - away, 0.0f, 1.0f);
      disc.At(x, y)[3] = cover >= 1 ? 255 : static_cast<std::uint8_t>(254 * cover);
    }
  return engine::Texture::FromPicture(disc, {.name = "round mask"});
}

void MaskedPicture::Draw(engine::Gui& gui, const engine::Handle<engine::Texture>& picture,
                         engine::Rect at, const engine::Handle<engine::Texture>& mask) {
  constexpr int Size = 64;
  if (!gui.Repainting() || !picture) return;
  if (!material_) material_ = engine::Material::Make("Tornvale/UIMask");
  if (!mask && (!disc_ || !disc_->StillValid())) disc_ = CircleMaskTexture(Size);
  material_->Set("_MaskTex", mask ? mask : disc_.get());
  gui.Draw(picture, at, {.material = material_.get()});
}

}  // namespace hud
