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

// Copies of small pictures on one large one, so that the interface draws them together. A picture
// is copied when it is drawn for the first time: one that changes has to be a `RenderTarget`, which
// stays away from here. Main thread only.
class GuiSheet {
 public:
  static constexpr int LeastHeight = 512;

  GuiSheet();
  ~GuiSheet();

  // Before each repaint: all places hold until the next one.
  void BeginRepaint();
  // The part of the sheet that shows the picture; null: it is drawn from its own texture.
  const Rect* Find(const Handle<Texture>& picture);
  Handle<Texture> Sheet() const;
  // Before anything is drawn from the sheet.
  void CopyNew();

 private:
  // The lower edge of all that stands on the sheet goes down and up in steps, from the left.
  struct Step {
    int Left, Bottom;
  };
  struct Copy {
    Handle<Texture> Picture;
    Rect At;  // in pixels from the upper left corner
  };
  Rect Place(const Texture& picture);  // the same; empty: no room
  void Empty();

  std::unique_ptr<RenderTarget> sheet_;
  std::unordered_map<std::uint64_t, Rect> places_;  // by picture; empty: it has none
  std::vector<Step> steps_{{0, 0}};
  std::vector<Copy> new_;
  int height_ = LeastHeight;  // more once it is full
  bool clean_ = false, full_ = false;
  int repaints_ = 0;  // since it was empty
};

}  // namespace engine
