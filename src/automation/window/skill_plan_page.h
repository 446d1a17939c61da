/*
 * Declares the page that builds an ordered learning list in the hunt draft, offering what belongs
 * to one mastery at a time.
 */
#pragma once

#include <cstdint>

#include "automation/window/hunt_page.h"
#include "hud/kit/list_view.h"
#include "hud/windows/skills/skill_catalog.h"

namespace automation {

class SkillPlan;

// What he learns as soon as he can, and in which order.
class SkillPlanPage final : public HuntPage {
 public:
  SkillPlanPage(const HuntPageParts& parts, const SkillPlan& plan);
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override;

 private:
  using Goal = MacroExtras::SkillUpPart::Goal;
  // Gives a reference, so an edit through it lands in the draft at once, without a separate step
  // to save it there.
  std::vector<Goal>& Goals() { return parts_.Draft.Extras.SkillUp.Goals; }
  struct Shown {
    std::string_view Icon, Name;
  };
  Shown Describe(const Goal& goal) const;
  int GreatestLevel(const Goal& goal);
  void FillRow(hud::ListRow& made, const Goal& goal, std::string levels) const;
  void ListChoices();
  void Add(const Goal& choice);
  void DrawChosen(engine::Gui& gui, engine::Rect at);

  // Held by reference, so the plan must outlive the page.
  const SkillPlan& plan_;
  hud::SkillCatalog catalog_;
  hud::ListView goals_, choices_;
  std::vector<Goal> offered_;  // of the mastery that shows, with their greatest levels
  // In the same order as names_, one for one.
  std::vector<std::uint32_t> masteries_;
  WordList names_;
  // Index into masteries_; 0 as well when there are none.
  int mastery_ = 0;
  std::uint64_t revision_ = 0;
};

}  // namespace automation
