#pragma once

#include <string>

#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "engine/core/frame_pacing.h"
#include "hunt_road.h"

namespace tests {

// Somebody hunts, and his phone lies beside the bed.
class PowerSaveRoad : public HuntRoad {
 protected:
  void PlayInField() {
    Play();
    app_->Engine().Screen().Resize(1280, 720);
    GoToField();
  }
  automation::PowerSaveScreen& Dark() { return app_->Get<automation::PowerSaveScreen>(); }
  engine::Vec2 Size() {
    return engine::Vec2(app_->Engine().Screen().Width(), app_->Engine().Screen().Height());
  }
  void TapMoon() {
    Settle();
    const engine::Vec2 at = Hud().Layout.RectOf("moon").Center();
    TapAt({at.x, Size().y - at.y});
  }
  engine::Vec2 At(float x, float y) { return {x * Size().x, (1 - y) * Size().y}; }
  // So much of the knob's way.
  void Slide(float share) {
    const float height = 0.074f * Size().y, way = 0.225f * Size().x - height;
    const engine::Vec2 knob = At(0.3875f, 0.893f) + engine::Vec2(height / 2, 0);
    Script().Drag(Now(), 1, knob, knob + engine::Vec2(share * way, 0), 4);
    Frames(6);
  }
  int Rate() { return app_->Engine().Pacing().TargetRate(); }
  // Nothing but the dark picture, whatever has opened meanwhile: at the edges it says nothing.
  void ExpectDark() {
    const auto& picture = app_->Engine().Screen().Read();
    for (const auto& [x, y] : {std::pair(20, 20), {1260, 700}, {8, 450}, {1272, 360}, {430, 700}}) {
      const Pixel pixel = PixelAt(picture, x, y);
      EXPECT_EQ(pixel[0] + pixel[1] + pixel[2], 0) << x << ", " << y;
    }
  }
};

}  // namespace tests
