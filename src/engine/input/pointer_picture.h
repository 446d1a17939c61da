#pragma once

#include "engine/core/geometry.h"

struct SDL_Cursor;

namespace engine {

struct Picture;
class Texture;

// What the mouse pointer looks like; the system's own look returns with this object's end. Does
// nothing where there is no pointer. Main thread only.
class PointerPicture {
 public:
  PointerPicture() = default;
  PointerPicture(const PointerPicture&) = delete;
  PointerPicture& operator=(const PointerPicture&) = delete;
  ~PointerPicture() { UseSystemPointer(); }

  // `hotspot` is the pixel that points, from the upper left corner.
  void Show(const Picture& picture, Vec2 hotspot);
  void Show(Texture& texture, Vec2 hotspot);
  void UseSystemPointer();

 private:
  SDL_Cursor* cursor_ = nullptr;
};

}  // namespace engine
