#pragma once

#include "automation/window/thing_choice.h"
#include "hud/windows/pets/pet_filter_rows.h"

namespace features {
class PetPickUp;
}

namespace automation {

// Where he hunts, whom he rages at, and what he does once he has fallen.
class FieldPage final : public HuntPage {
 public:
  explicit FieldPage(const HuntPageParts& parts) : HuntPage(parts) {}
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;

 private:
  WordList ranges_, monsters_;
  int open_ = 0;
};

// Scrolls that he reads whenever what they do has ended.
class ScrollPage final : public HuntPage {
 public:
  explicit ScrollPage(const HuntPageParts& parts) : HuntPage(parts) {}
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;

 private:
  static constexpr int Rows = 10;
  ThingChoice things_{parts_};
  int open_ = 0;
};

// What is picked up, by him and by his pet. A change counts at once, as in the filter's own window.
class PickUpPage final : public HuntPage {
 public:
  PickUpPage(const HuntPageParts& parts, features::PetPickUp& gathering)
      : HuntPage(parts), gathering_(gathering) {}
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override { page_ = 0; }

 private:
  features::PetPickUp& gathering_;
  hud::PetFilterRows rows_;
  int page_ = 0;
};

}  // namespace automation
