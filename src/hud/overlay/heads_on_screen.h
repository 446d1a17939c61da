#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {
class Gui;
}
namespace world {
struct Figure;
}

namespace hud {

class GameHud;

// Where everybody's head is in the picture, found once for each. Names, bars, words and the numbers
// of fights hang on these places, so that they move as one. Part of the `GameHud`.
class HeadsOnScreen {
 public:
  struct Head {
    const world::Figure* Of;  // until the repaint ends
    engine::Vec2 At;          // whole pixels from the upper left corner; of a thing: just above it
    engine::Vec2 Feet;
    float Depth;     // in front of the camera
    float Distance;  // from the own character, else from the camera
    float Shown;     // 0 to 1, as the body is seen
    float Above;     // pixels that its plate takes up above the head
  };

  explicit HeadsOnScreen(const GameHud& hud) : hud_(hud) {}

  // Whoever is neither hidden nor behind us nor beside the picture, the farthest first. At a
  // repaint; empty outside the world and while the interface is hidden.
  const std::vector<Head>& All(const engine::Gui& gui);
  const Head* Of(const engine::Gui& gui, std::uint32_t uniqueId);  // null: not among them
  // What others are to keep off, until the next time.
  void PutAbove(std::uint32_t uniqueId, float pixels);

 private:
  struct Place {
    engine::Vec2 At{0};
    float Above = 0;
    std::int64_t Frame = -1;
    std::size_t Index = 0;  // of `heads_`
  };
  void Look(engine::Vec2 screen);
  static engine::Vec2 Settle(engine::Vec2 before, engine::Vec2 now, bool known);

  const GameHud& hud_;
  std::vector<Head> heads_;
  std::unordered_map<std::uint32_t, Place> places_;
  std::int64_t frame_ = -1;
};

}  // namespace hud
