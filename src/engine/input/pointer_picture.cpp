/*
 * Makes an SDL cursor from a picture and owns the one in use. Textures are first drawn into a
 * render target and read back, then take the same path as pictures.
 */
#include "engine/input/pointer_picture.h"

#include <SDL.h>
#include <cstring>
#include <memory>
#include <utility>

#include "engine/graphics/picture.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"

namespace engine {

void PointerPicture::Show(const Picture& picture, Vec2 hotspot) {
  const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
      SDL_CreateRGBSurfaceWithFormat(0, picture.width, picture.height, 32, SDL_PIXELFORMAT_RGBA32),
      SDL_FreeSurface);
  // On failure here or below, the pointer shown before stays in use.
  if (!surface) return;
  // Copied row by row, since SDL may pad its rows beyond four bytes a pixel.
  for (int y = 0; y < picture.height; ++y)
    std::memcpy(static_cast<std::uint8_t*>(surface->pixels) + y * surface->pitch, picture.At(0, y),
                static_cast<std::size_t>(picture.width) * 4);
  SDL_Cursor* made = SDL_CreateColorCursor(surface.get(), static_cast<int>(hotspot.x),
                                           static_cast<int>(hotspot.y));
  if (!made) return;
  SDL_SetCursor(made);
  // Freed only after the new one is set, as SDL falls back to its default when the current cursor
  // is freed.
  if (SDL_Cursor* old = std::exchange(cursor_, made)) SDL_FreeCursor(old);
}

void PointerPicture::Show(Texture& texture, Vec2 hotspot) {
  // Through a target, since what the device has of a texture can't always be read.
  const auto readable = RenderTarget::Make(texture.Width(), texture.Height(), {.DepthBits = 0});
  CopyPicture(texture, readable.get());
  Show(readable->Read(), hotspot);
}

void PointerPicture::UseSystemPointer() {
  // Emptied first, so a second call, such as the destructor's, finds nothing to free.
  SDL_Cursor* old = std::exchange(cursor_, nullptr);
  // With the video system its cursors have gone too.
  if (!old || !SDL_WasInit(SDL_INIT_VIDEO)) return;
  SDL_SetCursor(SDL_GetDefaultCursor());
  SDL_FreeCursor(old);
}

}  // namespace engine
