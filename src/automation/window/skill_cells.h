#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "automation/window/hunt_page.h"

namespace automation {

// The cells of a list of skills, and beside them all that fit it. A tap puts a skill into the
// chosen cell or the first empty one; skills can be carried as well, from the skills window too.
// What he can't use now stays, grey. Pages own one.
class SkillCellsView {
 public:
  static constexpr float CellSide = 45, Width = 12 * CellSide, Height = 2 * CellSide;

  SkillCellsView(const HuntPageParts& parts, LearnedSkills::Use use) : parts_(parts), use_(use) {}

  int Chosen = -1;

  void AskRows();
  void DrawCells(engine::Gui& gui, engine::Rect at, SkillCells& cells,
                 std::span<const std::uint32_t> marked = {});
  // What lies in the chosen cell, with a button that empties it. The rest of the row is free.
  engine::Rect DrawChosen(engine::Gui& gui, engine::Rect at, SkillCells& cells);
  // The skill that was tapped, or 0. `taken` ones are lit.
  std::uint32_t DrawLearned(engine::Gui& gui, engine::Rect at,
                            std::span<const std::uint32_t> taken);
  void Add(SkillCells& cells, std::uint32_t skill);
  bool SetView(std::string_view key, int value);
  void ForgetCharacter();

 private:
  void DrawCell(engine::Gui& gui, engine::Rect at, std::uint32_t skill, bool chosen, bool marked);
  void Drop(SkillCells& cells, std::size_t cell, std::uint32_t skill);

  HuntPageParts parts_;
  LearnedSkills::Use use_;
  hud::EntryGrid grid_;
  std::vector<hud::GridEntry> learned_;
  std::vector<std::uint32_t> masteries_;
  WordList names_;  // of the masteries, after "All"
  int mastery_ = 0;
};

}  // namespace automation
