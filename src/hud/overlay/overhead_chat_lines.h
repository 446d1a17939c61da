#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/geometry.h"

namespace hud {

class GameHud;

// What is said in view, over the head of whoever says it: the last words of each, for as long as it
// takes to read them. On the object of the HUD, behind all its parts.
class OverheadChatLines final : public engine::Component {
 public:
  explicit OverheadChatLines(GameHud& hud) : hud_(hud) {}

  void Say(std::uint32_t uniqueId, std::string text, engine::Color ink);
  std::size_t Shown() const { return lines_.size(); }

  void OnGui(engine::Gui& gui) override;

 private:
  struct Line {
    std::uint32_t UniqueId;
    std::string Text;
    engine::Color Ink;
    double Since;  // real time; below 0: not seen yet
  };
  // Answers what it covers.
  engine::Rect Draw(engine::Gui& gui, const Line& line, engine::Vec2 head) const;

  GameHud& hud_;
  std::vector<Line> lines_;
};

}  // namespace hud
