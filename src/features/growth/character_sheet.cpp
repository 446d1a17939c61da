/*
 * Fills the windows for the character and its skills with callbacks and hands both to a HUD. The
 * windows belong to this object, so they and their callbacks carry over from one HUD to the next.
 */
#include "features/growth/character_sheet.h"

#include "features/own/own_character.h"
#include "features/skills/skill_info.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "net/records/growth.h"
#include "net/session/game_session.h"

namespace features {

CharacterSheet::CharacterSheet(hud::HudKit& kit, OwnCharacterSource& own, SkillInfo& skills)
    : own_(own), skills_(skills), character_(kit), known_(kit) {
  FillCharacterInfo();
  FillSkills();
}

void CharacterSheet::OnHud(hud::GameHud& hud) {
  hud.CharacterInfo = character_;
  hud.Skills = known_;
}

void CharacterSheet::FillCharacterInfo() {
  using Stat = hud::CharacterInfoWindow::Stat;
  character_.Figures = [this] { return own_.Stats(); };
  character_.RaiseStat = [this](Stat stat) {
    // The session is asked for at the click, not kept. The cast needs both enums to number the
    // stats alike.
    own_.Session().Send(net::RaiseStat{static_cast<net::RaisedStat>(stat)});
  };
}

void CharacterSheet::FillSkills() {
  using Skill = gamedata::SkillRow;
  known_.SkillLines = [this](const Skill& skill) {
    return skills_.SkillInfoLines(skill, own_.OwnCharacter());
  };
}

}  // namespace features
