#pragma once

#include <cstdint>
#include <filesystem>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "hud/kit/built_in_art.h"

namespace hud {

class GameHud;

// Where there is no pointer: its picture at the place that was tapped says what the tap means. It
// goes with the next press, or with whom it was for. On the object of the HUD.
class TalkBubble final : public engine::Component {
 public:
  TalkBubble(const GameHud& hud, std::filesystem::path pictures)
      : hud_(hud), art_(std::move(pictures)) {}

  // `point`: in pixels from the lower left corner, as fingers have it.
  void ShowTalkBubbleAt(engine::Vec2 point, std::uint32_t uniqueId);
  void HideTalkBubble() { shape_ = None; }
  bool IsShown() const { return shape_ != None; }

  void OnFrame() override;
  void OnGui(engine::Gui& gui) override;

 private:
  static constexpr int None = -1;
  const GameHud& hud_;
  BuiltInArt art_;
  int shape_ = None;  // one of the game's pointers
  std::uint32_t entity_ = 0;
  engine::Vec2 point_{0};
  std::int64_t frame_ = 0;  // in which it came
};

}  // namespace hud
