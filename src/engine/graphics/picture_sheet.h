#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"

namespace engine {

class RenderTarget;
class Texture;

// Copies of pictures on one large one, so that things in the world which show them are drawn
// together. Colours are multiplied by how much they cover: then it is the corners' alpha that says
// whether something covers or only adds light. Main thread only.
class PictureSheet {
 public:
  PictureSheet();
  ~PictureSheet();

  // The part that shows the picture, from 0 to 1, counted from the lower left; null: it has no room
  // there, or isn't there yet.
  const Rect* Find(const Handle<Texture>& picture);
  Handle<Texture> Sheet();  // with all that was found so far
  // Another one as soon as places don't hold any more.
  int Edition();

 private:
  struct Shelf {
    int Top, Height, Used;  // from the left
  };
  Rect Place(int width, int height);  // in pixels; empty: no room
  Rect Copy(const Handle<Texture>& picture);

  std::unique_ptr<RenderTarget> sheet_;
  std::unordered_map<std::uint64_t, Rect> places_;  // by picture
  std::vector<Shelf> shelves_;
  bool smallerAreStale_ = false;
  int edition_ = 0;
};

}  // namespace engine
