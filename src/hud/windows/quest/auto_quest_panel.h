#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// At the foot of the quests: whether they go on by themselves, and what is being done. Whoever does
// them fills it; until then it takes no room.
class AutoQuestPanel {
 public:
  enum class Choice : std::uint8_t { Auto, Chain, Hunts };  // all of it, the next ones, at the goal
  struct State {
    bool Auto = false, Chain = false, Hunts = false;
    std::string Quest, Doing;  // empty: nothing
    bool Rests = false;        // though there are some to do
    bool operator==(const State&) const = default;
  };
  explicit AutoQuestPanel(const SkinPainter& skin) : skin_(skin) {}

  std::function<State()> Now;
  // `quest`: whose page shows; 0: the list.
  std::function<void(Choice choice, bool on, std::uint32_t quest)> Choose;
  std::function<void(std::uint32_t quest)> Start;
  std::function<void()> Stop;

  void AskRows();
  bool IsStale() const { return Now && Now() != state_; }
  float Height() const;
  void Draw(engine::Gui& gui, engine::Rect at, std::uint32_t quest);

 private:
  const SkinPainter& skin_;
  State state_;
};

}  // namespace hud
