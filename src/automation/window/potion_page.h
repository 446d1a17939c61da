#pragma once

#include <array>

#include "automation/hunt/auto_potion_rules.h"
#include "automation/window/thing_choice.h"

namespace automation {

// When he and his pets drink, and what.
class PotionPage final : public HuntPage {
 public:
  explicit PotionPage(const HuntPageParts& parts) : HuntPage(parts) {}

  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;

 private:
  struct Row;
  static const std::array<Row, 3> Rows;
  void DrawRow(engine::Gui& gui, engine::Rect at, std::size_t place);

  std::array<ThingChoice, 3> draughts_{ThingChoice(parts_), ThingChoice(parts_),
                                       ThingChoice(parts_)};
  std::array<std::uint32_t, 3> usual_{};  // what he takes without a choice
  int open_ = 0;
};

}  // namespace automation
