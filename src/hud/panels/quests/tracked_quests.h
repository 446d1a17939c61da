#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/sight_fade.h"

namespace hud {

// What is to be done for a quest, ready to be shown.
struct QuestLines {
  struct Goal {
    std::string Text, Count;  // "7 / 12"; empty where there is nothing to count
    bool Done = false;
    int Step = 0;           // its number
    bool HasPlace = false;  // where one can go for it
  };
  std::uint32_t Id = 0;
  std::string Name;
  std::vector<Goal> Goals;
  std::string TurnIn;     // what follows them
  bool Complete = false;  // nothing but that is left
};

// The quests that the player follows, on a piece of paper beside the minimap. A tap on one of them
// asks for more. The paper alone grows faint before somebody: what is to be done can still be read.
// Whoever knows the quests owns it.
class TrackedQuests : public engine::CallbackOwner {
 public:
  explicit TrackedQuests(const SkinPainter& skin) : skin_(skin) {}

  engine::Callback<void(std::uint32_t quest)> Tapped{*this, "Tapped"};  // 0: the list of all
  SightFade Sight;

  void Show(std::vector<QuestLines> quests) { quests_ = std::move(quests); }
  const std::vector<QuestLines>& Shown() const { return quests_; }

  // In as much of the room, in pixels, as they need; answers its height.
  float Draw(engine::Gui& gui, engine::Rect room);

 private:
  void DrawQuest(engine::Gui& gui, const QuestLines& quest, engine::Rect at, bool brief) const;

  const SkinPainter& skin_;
  std::vector<QuestLines> quests_;
};

}  // namespace hud
