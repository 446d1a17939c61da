#pragma once

#include <cstdint>
#include <memory>

#include "engine/core/callback.h"
#include "engine/graphics/texture.h"
#include "hud/hud_values.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// Clock, battery, network, frame rate and skill points at the lower edge.
class StatusLine final : public HudPanel {
 public:
  explicit StatusLine(HudKit& kit) : HudPanel("StatusLine", kit) {}

  engine::Callback<int()> Minute{*this, "Minute"};      // of the local day
  engine::Callback<float()> Battery{*this, "Battery"};  // 0 to 1; negative: unknown, shown as full
  engine::Callback<bool()> HasBattery{*this, "HasBattery"};            // whether it is shown
  engine::Callback<bool()> HasNetwork{*this, "HasNetwork"};            // the phone is connected
  engine::Callback<bool()> ShowsFrames{*this, "ShowsFrames"};          // frame rate and ping
  engine::Callback<int()> FrameRate{*this, "FrameRate"};               // 0: not measured yet
  engine::Callback<std::int64_t()> SkillPoints{*this, "SkillPoints"};  // negative: unknown

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;

 private:
  std::unique_ptr<engine::Texture> signal_;
  float width_ = 0;  // of the last pass, in units
  float unit_ = 0;   // its size there, in pixels
};

}  // namespace hud
