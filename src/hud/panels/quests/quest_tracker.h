#pragma once

#include "engine/core/callback.h"
#include "hud/panels/hud_panel.h"

namespace hud {

// The quests that the player follows, beside the minimap. Whoever knows them draws them; this gives
// them their room. Owned by the `GameHud`.
class QuestTracker final : public HudPanel {
 public:
  explicit QuestTracker(HudKit& kit) : HudPanel("QuestTracker", kit) {}

  // On every event, in pixels. Answers how much of the height it took; 0: there is nothing to show.
  engine::Callback<float(engine::Gui& gui, engine::Rect room)> DrawQuests{*this, "DrawQuests"};

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
};

}  // namespace hud
