#pragma once

#include <array>

#include "automation/town/supplies.h"
#include "automation/window/thing_choice.h"

namespace automation {

// What he buys in town, and up to how many he has of it.
class SupplyPage final : public HuntPage {
 public:
  explicit SupplyPage(const HuntPageParts& parts) : HuntPage(parts) {}
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override { row_ = 0; }

 private:
  static constexpr std::size_t Rows = 6;
  void DrawRow(engine::Gui& gui, engine::Rect at, std::size_t place);

  std::array<ThingChoice, Rows> things_{ThingChoice(parts_), ThingChoice(parts_),
                                        ThingChoice(parts_), ThingChoice(parts_),
                                        ThingChoice(parts_), ThingChoice(parts_)};
  std::array<std::string_view, Supplies> kinds_;
  int row_ = 0;  // that scripts turn to
};

}  // namespace automation
