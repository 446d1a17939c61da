#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/geometry.h"
#include "hud/overlay/plate.h"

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
  // The same one as long as somebody is in view.
  struct Head {
    const world::Figure* Of = nullptr;  // until the repaint ends
    engine::Vec2 At{0};  // whole pixels from the upper left corner; of a thing: just above it
    engine::Vec2 Feet{0};
    float Depth = 0;     // in front of the camera; 0: not seen
    float Distance = 0;  // from the own character, else from the camera
    float Shown = 0;     // 0 to 1, as the body is seen
    // Time to look at him anew. What rarely changes is kept until then: an eighth of all have their
    // turn in each frame, and whoever has just come into the picture.
    bool Due = true;
    std::int64_t Look = -1;  // the last one that he was in

    // By `NamePlates`.
    float Above = 0;  // pixels that the plate takes up above the head
    float Free = -1;  // of the plate, 0 to 1: the rest gives way to others; below 0: not known yet
    hud::Plate Plate;
    PlateText Text;
  };

  explicit HeadsOnScreen(const GameHud& hud) : hud_(hud) {}

  // Whoever is neither hidden nor behind us nor beside the picture, the farthest first. At a
  // repaint; empty outside the world and while the interface is hidden.
  const std::vector<Head*>& All(const engine::Gui& gui);
  const Head* Of(const engine::Gui& gui, std::uint32_t uniqueId);  // null: not among them
  void Forget(std::uint32_t uniqueId);  // he leaves view: the next one with his number is another
  void ForgetAll();

 private:
  void Look(engine::Vec2 screen);
  // `place`: in the order in which a look comes by everybody.
  Head& HeadOf(const world::Figure& figure, std::size_t place);
  static engine::Vec2 Settle(engine::Vec2 before, engine::Vec2 now, bool known);

  const GameHud& hud_;
  std::unordered_map<std::uint32_t, Head> heads_;
  std::vector<Head*> seen_;   // by the last look
  std::vector<Head*> order_;  // of the last look: hardly anybody has to be looked up by his number
  std::int64_t frame_ = -1, looks_ = 0;
};

}  // namespace hud
