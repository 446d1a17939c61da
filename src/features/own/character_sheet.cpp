/*
 * Fills the character window and the skill window, and asks before skill points are spent on a
 * skill or a mastery. A yes only sends the request; the own character's lists change when the
 * server's answer comes, and a refusal becomes a game message. The session must be set before a
 * stat is raised or a question is answered.
 */
#include "features/own/character_sheet.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "features/own/own_character.h"
#include "features/skills/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "net/records/growth.h"
#include "net/session/game_session.h"

namespace features {

CharacterSheet::CharacterSheet(hud::HudKit& kit, gamedata::GameDataContext& data,
                               OwnCharacterSource& own, SkillInfo& skills)
    : kit_(kit), data_(data), own_(own), skills_(skills), character_(kit), known_(kit) {
  FillCharacterInfo();
  FillSkills();
}

void CharacterSheet::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  // The skill is added once, even if the server tells it twice. Other rows in the list stay as
  // they are.
  heard_.push_back(session.On<net::SkillLearned>([this, &session](const auto& learned) {
    if (!learned.Result.Done()) return Refuse(learned.Result);
    auto& skills = session.OwnCharacter().Skills;
    if (std::ranges::find(skills, learned.Skill) == skills.end()) skills.push_back(learned.Skill);
  }));
  heard_.push_back(session.On<net::MasteryRaised>([this, &session](const auto& raised) {
    if (!raised.Result.Done()) return Refuse(raised.Result);
    // Only a mastery already in the list gets its new level; one that isn't there is not added.
    for (net::MasteryLevel& known : session.OwnCharacter().Masteries)
      if (known.Mastery == raised.Mastery) known.Level = raised.Level;
  }));
}

void CharacterSheet::Refuse(const net::Result& answer) {
  constexpr int Learning = 8;  // the messages' category
  kit_.ShowGameMessage(Learning, answer.Code);
}

void CharacterSheet::OnHud(hud::GameHud& hud) {
  hud.CharacterInfo = character_;
  hud.Skills = known_;
}

void CharacterSheet::FillCharacterInfo() {
  using Stat = hud::CharacterInfoWindow::Stat;
  character_.Figures = [this] { return own_.Stats(); };
  character_.RaiseStat = [this](Stat stat) {
    // The stat is carried over by its number, so both enums have to keep the same values.
    session_->Send(net::RaiseStat{static_cast<net::RaisedStat>(stat)});
  };
}

void CharacterSheet::FillSkills() {
  using Skill = gamedata::SkillRow;
  known_.SkillLines = [this](const Skill& skill) {
    return skills_.SkillInfoLines(skill, own_.OwnCharacter());
  };
  // Asked before they are paid for; the window for practice will show what the level brings.
  known_.ShowNextLevel = [this](const Skill& skill) { AskToLearn(skill); };
  known_.ShowMastery = [this](std::uint32_t mastery) { AskToMaster(mastery); };
}

void CharacterSheet::Ask(std::string_view nameKey, int level, std::int64_t points,
                         std::function<void()> yes) {
  const auto word = [this](std::string_view english) { return hud::WordOf(data_, english); };
  // The title names what is learned and its level, the text sets the price against the points he
  // has. With a price of 40 and 300 points it ends in 40 / 300. Too few points don't stop the
  // question here; the server decides.
  kit_.Questions.AskYesNo(
      fmt::format("{}, {} {}", data_.LookUpText(nameKey), word("Level"), level),
      fmt::format("{}: {} / {}", word("Skill points"), std::string_view(hud::GroupedNumber(points)),
                  std::string_view(hud::GroupedNumber(own_.OwnCharacter()->SkillPoints))),
      std::move(yes));
  kit_.Questions.SetBoxTitleKey("UIIT_STT_SKILL");
}

void CharacterSheet::AskToLearn(const gamedata::SkillRow& skill) {
  const auto& known = own_.OwnCharacter()->Skills;
  // Learned means that this very row's id is in the list. If it isn't, the row itself is offered,
  // and if it is, the one for the next level. Without a next level nothing is asked.
  const bool learned = std::ranges::find(known, skill.Id) != known.end();
  const auto* next = learned ? skills_.NextSkillLevelRow(skill, skill.Level) : &skill;
  if (!next) return;
  // The id is copied, so the answer doesn't depend on the row that was clicked.
  Ask(next->NameKey, next->Level, next->SkillPoints,
      [this, id = next->Id] { session_->Send(net::LearnSkill{id}); });
}

void CharacterSheet::AskToMaster(std::uint32_t mastery) {
  const auto& masteries = own_.OwnCharacter()->Masteries;
  const auto known = std::ranges::find(masteries, mastery, &net::MasteryLevel::Mastery);
  const auto* row = data_.Data().Masteries->Find(mastery);
  // A mastery that the data or the character doesn't know can't be raised from here.
  if (!row || known == masteries.end()) return;
  // The price is that of the level to be reached: from 7 he is asked about 8 and pays what the
  // level table gives for 8. The request names only the mastery, not the level.
  const int next = known->Level + 1;
  Ask(row->NameKey, next, data_.Data().Levels->SkillPoints(next),
      [this, mastery] { session_->Send(net::RaiseMastery{mastery}); });
}

}  // namespace features
