#pragma once

#include "hud/windows/character/character_info_window.h"
#include "hud/windows/skills/skills_window.h"

namespace features {

class OwnCharacterSource;
class SkillInfo;

// Shows who the character is and what it has learned, and carries what the player raises there to
// the server. Owned by the app; main thread only.
class CharacterSheet {
 public:
  CharacterSheet(hud::HudKit& kit, OwnCharacterSource& own, SkillInfo& skills);

  hud::CharacterInfoWindow& Character() { return character_; }  // for whoever spends its points
  hud::SkillsWindow& Skills() { return known_; }  // for whoever learns, or takes back

 private:
  void FillCharacterInfo();
  void FillSkills();

  OwnCharacterSource& own_;
  SkillInfo& skills_;
  hud::CharacterInfoWindow character_;
  hud::SkillsWindow known_;
};

}  // namespace features
