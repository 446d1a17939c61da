#pragma once

#include <cstdint>

#include "engine/core/callback.h"
#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "hud/overlay/pointer_pictures.h"

namespace hud {

class GameHud;

// Where there is no pointer: its picture at the place that was tapped says what the tap means. It
// goes with the next press, or with whom it was for. A shape that the game forces on the pointer
// follows the finger. On the object of the HUD.
class TalkBubble final : public engine::Component {
 public:
  TalkBubble(const GameHud& hud, PointerPictures& pictures) : hud_(hud), pictures_(pictures) {}

  engine::Callback<int(engine::Vec2 point)> ShapeAt;  // what a press there would do
  engine::Callback<int()> ForcedShape;                // 0: none

  // `point`: in pixels from the lower left corner, as fingers have it.
  void ShowTalkBubbleAt(engine::Vec2 point, std::uint32_t uniqueId);
  void HideTalkBubble() { shape_ = pointer_shape::None; }
  bool IsShown() const { return shape_ != pointer_shape::None; }

  void OnFrame() override;
  void OnGui(engine::Gui& gui) override;

 private:
  void FollowPointer();

  const GameHud& hud_;
  PointerPictures& pictures_;
  int shape_ = pointer_shape::None;
  std::uint32_t entity_ = 0;
  engine::Vec2 point_{0};
  std::int64_t frame_ = 0;  // in which it came
  int forced_ = 0;
  engine::Vec2 forcedAt_{0};
};

}  // namespace hud
