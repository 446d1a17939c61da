/*
 * Lets the DrawQuests callback fill the layout's room and reports the height taken, or an empty
 * rectangle if there is none.
 */
#include "hud/panels/quests/quest_tracker.h"

#include "hud/hud_kit.h"
#include "hud/layout/hud_layout.h"

namespace hud {

engine::Rect QuestTracker::Draw(engine::Gui& gui, const HudScreen&, engine::Rect at) {
  if (!DrawQuests) return {};
  at.height = DrawQuests(gui, kit_.Layout.LayoutQuestTracker());
  return at.height > 0 ? at : engine::Rect{};
}

}  // namespace hud
