/*
 * Gives each new HUD a character window and a skills window whose callbacks read the own character
 * afresh, and turns what is raised there into requests. In the world the callbacks only send; the
 * handlers set in OnSession write learned skills and mastery levels into the session's character
 * once the server confirms them. The callbacks hold this object and use session_, so it has to
 * outlive them, and OnSession has to run before anything is sent.
 */
#include "features/items/character_sheet.h"

#include <algorithm>

#include "features/items/own_character.h"
#include "features/items/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/windows/character/character_info_window.h"
#include "hud/windows/skills/skills_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/growth.h"
#include "net/session/game_session.h"

namespace features {

void CharacterSheet::OnSession(net::GameSession& session) {
  session_ = &session;
  // Both handlers hold a reference to their session, so those of the earlier one go first.
  heard_.clear();
  heard_.push_back(session.On<net::SkillLearned>([&session](const net::SkillLearned& learned) {
    auto& skills = session.OwnCharacter().Skills;
    if (learned.Result.Done() && std::ranges::find(skills, learned.Skill) == skills.end())
      skills.push_back(learned.Skill);
  }));
  heard_.push_back(session.On<net::MasteryRaised>([&session](const net::MasteryRaised& raised) {
    if (!raised.Result.Done()) return;
    // Changes the level of a mastery already listed; one that isn't listed is not added.
    for (net::MasteryLevel& known : session.OwnCharacter().Masteries)
      if (known.Mastery == raised.Mastery) known.Level = raised.Level;
  }));
}

void CharacterSheet::OnHud(hud::GameHud& hud) {
  MakeCharacterInfo(hud);
  MakeSkills(hud);
}

void CharacterSheet::MakeCharacterInfo(hud::GameHud& hud) {
  using Stat = hud::CharacterInfoWindow::Stat;
  auto window = std::make_shared<hud::CharacterInfoWindow>(hud.Skin());
  window->Own = [this] { return own_.OwnCharacter(); };
  window->Figures = [this]() -> const net::CharacterStats* {
    return own_.Stats ? &*own_.Stats : nullptr;
  };
  window->RaiseStat = [this](Stat stat) {
    if (own_.IsInWorld()) {
      // The cast needs both enums to number the stats alike.
      session_->Send(net::RaiseStat{static_cast<net::RaisedStat>(stat)});
    } else if (net::OwnCharacterState* own = own_.PreviewNow(); own && own->StatPoints > 0) {
      // Outside the world the point is spent right here: 3 points and a Strength of 20 become 2
      // and 21.
      --own->StatPoints;
      if (own_.Stats) ++(stat == Stat::Strength ? own_.Stats->Strength : own_.Stats->Intelligence);
    }
  };
  hud.CharacterInfo = std::move(window);
}

void CharacterSheet::MakeSkills(hud::GameHud& hud) {
  using Skill = gamedata::SkillRow;
  auto window = std::make_shared<hud::SkillsWindow>(hud.Skin(), hud.Drag, *hud.Tooltip);
  window->Own = [this] { return own_.OwnCharacter(); };
  window->SkillLines = [this](const Skill& skill) {
    return skills_.SkillInfoLines(skill, own_.OwnCharacter());
  };
  // Asked before they are paid for; the window for practice will show what the level brings.
  window->ShowNextLevel = [this, &hud](const Skill& skill) {
    const auto& known = own_.OwnCharacter()->Skills;
    const bool learned = std::ranges::find(known, skill.Id) != known.end();
    // A skill not learned yet is offered itself, a learned one the row after its level. When there
    // is no further row, nothing is asked.
    const Skill* next = learned ? skills_.NextSkillLevelRow(skill, skill.Level) : &skill;
    if (!next) return;
    hud.Questions.AskYesNo(std::string(data_.LookUpText(next->NameKey)),
                           std::string(hud::WordOf(data_, "Learn")), [this, id = next->Id] {
                             // Checked when the answer comes, as the world may have been left
                             // since the question.
                             if (own_.IsInWorld()) session_->Send(net::LearnSkill{id});
                           });
  };
  window->ShowMastery = [this](std::uint32_t mastery) {
    if (own_.IsInWorld()) session_->Send(net::RaiseMastery{mastery});
  };
  hud.Skills = std::move(window);
}

}  // namespace features
