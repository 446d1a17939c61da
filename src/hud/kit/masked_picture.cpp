/*
 * Makes round alpha masks and draws pictures through a mask material. Both mask makers share one
 * routine that leaves the colour black and writes only the alpha. The material and the default
 * disc are made at the first repaint that needs them and then kept.
 */
#include "hud/kit/masked_picture.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/picture.h"

namespace hud {

namespace {

// `middle` in pixels from the upper left corner; the edge fades over `edge` pixels.
std::unique_ptr<engine::Texture> Disc(int size, engine::Vec2 middle, float radius, float edge) {
  engine::Picture disc{.width = size, .height = size};
  disc.Rgba.resize(static_cast<std::size_t>(size) * size * 4);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      const float away = std::hypot(static_cast<float>(x) + 0.5f - middle.x,
                                    static_cast<float>(y) + 0.5f - middle.y);
      // The fade is centred on the radius: with radius 63 and edge 1, a pixel 62.5 away gets 1,
      // one 63 away 0.5 and one 63.5 away 0.
      const float cover = std::clamp((radius - away) / edge + 0.5f, 0.0f, 1.0f);
      disc.At(x, y)[3] = static_cast<std::uint8_t>(255 * cover);
    }
  return engine::Texture::FromPicture(disc, {.Name = "round mask"});
}

}  // namespace

std::unique_ptr<engine::Texture> CircleMaskTexture(int size) {
  const float half = static_cast<float>(size) / 2;
  // One pixel less than half, so that the fade ends inside the texture: for 64 the radius is 31
  // and the alpha reaches 0 at 31.5.
  return Disc(size, {half, half}, half - 1, 1);
}

std::unique_ptr<engine::Texture> MakeRoundMask() {
  constexpr int Size = 128;
  return Disc(Size, {59, Size - 69}, 57, 1.5f);
}

void MaskedPicture::Draw(engine::Gui& gui, const engine::Handle<engine::Texture>& picture,
                         engine::Rect at, const engine::Handle<engine::Texture>& mask) {
  constexpr int Size = 64;
  if (!gui.Repainting() || !picture) return;
  if (!material_) material_ = engine::Material::Make("Tornvale/UIMask");
  // A disc whose texture is no longer valid is built again; with a mask from the caller none is
  // needed.
  if (!mask && (!disc_ || !disc_->StillValid())) disc_ = CircleMaskTexture(Size);
  material_->Set("_MaskTex", mask ? mask : disc_.get());
  gui.Draw(picture, at, {.Material = material_.get()});
}

}  // namespace hud
