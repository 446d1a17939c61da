#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hud/registry/framed_window.h"

namespace hud {

// The quests that a new level brings, and who waits with them.
class QuestInfoPanel final : public FramedWindow {
 public:
  struct Row {
    std::uint32_t Quest = 0;
    std::string Name, Giver;  // and where he is
  };
  explicit QuestInfoPanel(HudKit& kit) : FramedWindow("QuestInfo", kit) {}

  engine::Callback<std::vector<Row>()> News{*this, "News"};
  engine::Callback<void(std::uint32_t quest)> ShowGiver{*this, "ShowGiver"};  // on the map
  // None: there is nobody who walks by himself, and the button is grey.
  engine::Callback<void(std::uint32_t quest)> GoToGiver;

  std::uint32_t FirstListedQuest() const {  // 0: none
    const std::vector<Row> rows = News();
    return rows.empty() ? 0 : rows.front().Quest;
  }

 protected:
  void AskRows() override { rows_ = News(); }
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  std::vector<Row> rows_;
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
