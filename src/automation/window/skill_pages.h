#pragma once

#include "automation/window/skill_cells.h"
#include "hud/kit/list_view.h"

namespace automation {

// What he strikes with, in which order, and whom with something else.
class AttackPage final : public HuntPage {
 public:
  explicit AttackPage(const HuntPageParts& parts) : HuntPage(parts) {}
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override;

 private:
  SkillCells& Cells();
  void DrawImbue(engine::Gui& gui, engine::Rect at);

  SkillCellsView cells_{parts_, LearnedSkills::Use::Attack};
  int list_ = 0;  // 0: against everybody, else a type's
  WordList types_, imbues_;
  std::vector<std::uint32_t> imbueSkills_;
};

// What he keeps up on himself, always or only while he fights.
class BuffPage final : public HuntPage {
 public:
  explicit BuffPage(const HuntPageParts& parts) : HuntPage(parts) {}
  void AskRows() override { cells_.AskRows(); }
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override { cells_.ForgetCharacter(); }

 private:
  SkillCellsView cells_{parts_, LearnedSkills::Use::Buff};
};

// What he does for his party, and for whom of it.
class PartyBuffPage final : public HuntPage {
 public:
  explicit PartyBuffPage(const HuntPageParts& parts);
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override { cells_.ForgetCharacter(); }

 private:
  void DrawChosen(engine::Gui& gui, engine::Rect at);

  SkillCellsView cells_{parts_, LearnedSkills::Use::PartyBuff};  // only its skills show
  hud::ListView rows_;
  std::uint64_t revision_ = 0;  // of the rows
  std::vector<std::string> members_;
  WordList names_;  // of the members, after "Everybody"
};

}  // namespace automation
