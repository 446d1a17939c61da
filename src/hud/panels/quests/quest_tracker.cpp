#include "hud/panels/quests/quest_tracker.h"

#include "hud/layout/hud_layout.h"

namespace hud {

engine::Rect QuestTracker::Draw(engine::Gui& gui, const HudScreen&, engine::Rect at) {
  if (!DrawQuests) return {};
  at.height = DrawQuests(gui, layout_.LayoutQuestTracker());
  return at.height > 0 ? at : engine::Rect{};
}

}  // namespace hud
