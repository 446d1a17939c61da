/*
 * Lets the player pick a skill or mastery in the skills window and raise it in the practice
 * window. The choice lives in skill_ and mastery_, and the window asks Chosen for its contents,
 * which are worked out anew from the own character's state. LevelUp merely sends a wish; the state
 * changes when the answer reaches the handlers in OnSession, or Refuse keeps the reason. A session
 * has to be set before anything is chosen, since the contents read the character from it.
 */
#include "features/growth/practice.h"

#include <algorithm>
#include <fmt/format.h>

#include "features/growth/skill_pause.h"
#include "features/messages/game_messages.h"
#include "features/skills/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/skill_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/windows/skills/skills_window.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/learning.h"

namespace features {

using gamedata::SkillRow;
using hud::InfoLine;
using Contents = hud::PracticeWindow::Contents;
using Level = hud::PracticeWindow::Level;

namespace {

constexpr std::uint8_t Learning = 8;  // the messages' category

}  // namespace

Practice::Practice(const Basics& basics, const Services& services)
    : basics_(basics), services_(services), window_(basics.Kit) {
  // The callbacks hold this object's address, so it must not move while either window can call
  // them.
  window_.Chosen = [this] { return Chosen(); };
  window_.LevelUp = [this] { LevelUp(); };
  window_.WaitSeconds = [this] { return services_.Pause.SkillUpWaitSeconds(); };
  hud::SkillsWindow& skills = services_.Skills;
  skills.ShowNextLevel = [this](const SkillRow& skill) { ShowNextSkillLevelInPractice(skill); };
  skills.ShowMastery = [this](std::uint32_t mastery) { ShowMasteryInPractice(mastery); };
  skills.HideLevels = [this] { Close(); };
  skills.WaitSeconds = [this] { return static_cast<float>(services_.Pause.SkillUpWaitSeconds()); };
  basics.Kit.Show(window_);
}

void Practice::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::SkillLearned>([this](const net::SkillLearned& learned) {
    if (!learned.Result.Done()) return Refuse(learned.Result);
    const SkillRow* row = basics_.Data.Data().SkillById(learned.Skill);
    net::OwnCharacterState& own = session_->ChangeOwn({net::OwnPart::Skills});
    // The level is only ever raised here: if level 5 is known already, an answer for level 4
    // changes nothing.
    if (row && rules::KnownLevel(own, basics_.Tables, *row) < row->Level)
      rules::SetKnownLevel(own, basics_.Tables, *row, row->Level);
    window_.Changed();
  }));
  heard_.push_back(session.On<net::MasteryRaised>([this](const net::MasteryRaised& raised) {
    if (!raised.Result.Done()) return Refuse(raised.Result);
    net::ApplyMastery(session_->ChangeOwn({net::OwnPart::Skills}), raised);
    window_.Changed();
  }));
  heard_.push_back(session.On<net::OwnValue>([this](const net::OwnValue&) { window_.Changed(); }));
  // Levels are also given back, and some skills need a weapon.
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    using enum net::OwnPart;
    // Inside this handler Level is the part of the character, not the window's Level named at the
    // top of the file.
    if (changed.HasAny({Skills, Level, Bag})) window_.Changed();
  }));
}

// Also in the window, which may lie over all other lines.
void Practice::Refuse(const net::Result& answer) {
  basics_.Messages.ShowGameMessage(Learning, answer.Code);
  // Kept until the next choice or the next try, so that the reason stays readable when the message
  // has passed.
  refusal_ = basics_.Messages.ReasonOf(Learning, answer.Code);
  window_.Changed();
}

// Callers pass 0 for the kind that isn't meant. An old refusal belonged to the former choice and
// goes with it.
void Practice::Choose(std::uint32_t skill, std::uint32_t mastery) {
  skill_ = skill;
  mastery_ = mastery;
  refusal_.clear();
  window_.Changed();
}

void Practice::ShowNextSkillLevelInPractice(const SkillRow& skill) {
  Choose(skill.Id, 0);
  window_.Open = true;
}

void Practice::ShowMasteryInPractice(std::uint32_t mastery) {
  // An unknown mastery leaves the window and its present choice as they are.
  if (!basics_.Data.Data().Masteries->Find(mastery)) return;
  Choose(0, mastery);
  window_.Open = true;
}

void Practice::Clear() {
  Choose(0, 0);
  window_.Open = true;
}

std::uint32_t Practice::NextId() const {
  const SkillRow* skill = basics_.Data.Data().SkillById(skill_);
  if (!skill) return 0;
  // The known level counts, not that of the chosen row: whichever row of the skill was clicked,
  // the result is the one after what the character has.
  const int known = rules::KnownLevel(session_->OwnCharacter(), basics_.Tables, *skill);
  const SkillRow* next = services_.Info.NextSkillLevelRow(*skill, known);
  return next ? next->Id : 0;
}

// What the server would refuse the next level for; none: nothing is known to be missing.
std::optional<std::uint16_t> Practice::Missing() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // Turns an answer around: success becomes none, a failure becomes its code.
  const auto code = [](const net::Result& answer) {
    return answer.Done() ? std::nullopt : std::optional(answer.Code);
  };
  // The rules plan the answer on the client's own copy of the character, without sending anything.
  // The mastery goes first, as it does in LevelUp.
  if (mastery_ != 0)
    return code(rules::PlanAnswer(own, basics_.Tables, net::RaiseMastery{mastery_}).Message.Result);
  return code(rules::PlanAnswer(own, basics_.Tables, net::LearnSkill{NextId()}).Message.Result);
}

Contents Practice::Chosen() const {
  const SkillRow* skill = basics_.Data.Data().SkillById(skill_);
  Contents contents = skill ? OfSkill(*skill) : mastery_ != 0 ? OfMastery() : Contents();
  // Asked only where a next level exists; at the highest one there is nothing to plan, and the
  // note about it stands alone.
  const auto missing = contents.MayRise ? Missing() : std::nullopt;
  if (missing) contents.MayRise = false;
  // What is known to be missing now outranks the reason of the last refusal, so at most one such
  // line is added.
  const std::string why = missing ? basics_.Messages.ReasonOf(Learning, *missing) : refusal_;
  if (!why.empty())
    contents.Needs.push_back({.Is = InfoLine::Kind::Note, .Text = why, .Ink = hud::ink::Bad});
  return contents;
}

Contents Practice::OfSkill(const SkillRow& skill) const {
  const gamedata::ReferenceData& data = basics_.Data.Data();
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const hud::SkinPainter& skin = basics_.Kit.Skin();
  const int known = rules::KnownLevel(own, basics_.Tables, skill);
  // The row of the present level is found as the one after the level below: with level 3 known, it
  // asks for what follows 2. At 0 there is no such row, and the window says so.
  const SkillRow* now = known > 0 ? services_.Info.NextSkillLevelRow(skill, known - 1) : nullptr;
  const SkillRow* next = data.SkillById(NextId());
  const auto level = [&](const SkillRow& row) {
    return Level{fmt::format("{} {}", skin.Word("Level"), row.Level),
                 services_.Info.LevelLines(row)};
  };
  Contents contents{.Name = std::string(skin.Text(skill.NameKey)), .IconPath = skill.IconPath};
  contents.Now = now ? level(*now) : Level{std::string(skin.Word("Not learned yet")), {}};
  contents.MayRise = next != nullptr;
  if (next) {
    contents.Next = level(*next);
    contents.Needs = services_.Info.NeedLines(*next, own);
  } else {
    contents.Needs = {{.Text = std::string(skin.Word("This is the highest level."))}};
  }
  return contents;
}

// The skills that it opens, and how far they can be learned then.
Level Practice::LevelOfMastery(int level) const {
  const hud::SkinPainter& skin = basics_.Kit.Skin();
  Level shown{fmt::format("{} {}", skin.Word("Level"), level), {}};
  std::vector<const SkillRow*> highest;
  for (const SkillRow& row : basics_.Data.Data().Skills->All()) {
    // Only the first mastery of a skill is looked at, and rows that need more than the given level
    // drop out.
    if (row.Masteries[0] != mastery_ || row.MasteryLevels[0] > level || !row.Service || row.Hidden)
      continue;
    // One row is kept for each group, the highest within reach. If levels 1, 2 and 3 of a skill
    // need mastery 10, 20 and 30, then mastery 20 shows level 2.
    const auto same = std::ranges::find(highest, row.Group, &SkillRow::Group);
    if (same == highest.end())
      highest.push_back(&row);
    else if (row.Level > (*same)->Level)
      *same = &row;
  }
  // The good colour marks rows that need exactly this mastery level, which are those that it newly
  // brings.
  for (const SkillRow* row : highest)
    shown.Lines.push_back({.Is = InfoLine::Kind::Pair,
                           .Text = std::string(skin.Text(row->NameKey)),
                           .Ink = row->MasteryLevels[0] == level ? hud::ink::Good : hud::ink::Linen,
                           .Value = std::to_string(row->Level)});
  return shown;
}

Contents Practice::OfMastery() const {
  const gamedata::ReferenceData& data = basics_.Data.Data();
  const gamedata::MasteryRow* row = data.Masteries->Find(mastery_);
  if (!row) return {};
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const hud::SkinPainter& skin = basics_.Kit.Skin();
  const int level = rules::MasteryLevelOf(own, mastery_);
  // The price belongs to the level to be reached. Without a positive one there is no further
  // level, and the contents end with the present one.
  const int price = data.Levels->SkillPoints(level + 1);
  Contents contents{.Name = std::string(skin.Text(row->NameKey)), .IconPath = row->IconPath};
  contents.Now = LevelOfMastery(level);
  contents.MayRise = price > 0;
  if (!contents.MayRise) return contents;
  contents.Next = LevelOfMastery(level + 1);
  const auto need = [&](std::string_view word, int value, bool met) {
    contents.Needs.push_back({.Is = InfoLine::Kind::Note,
                              .Text = fmt::format("{} {}", skin.Word(word), value),
                              .Ink = met ? hud::ink::Good : hud::ink::Bad});
  };
  // The character must have at least the mastery level aimed for: going from 20 to 21 needs level
  // 21. These two lines only inform; whether the rise is offered is settled in Chosen by way of
  // Missing.
  need("Level", level + 1, own.Level > level);
  need("Skill points", price, own.SkillPoints >= static_cast<std::uint32_t>(price));
  return contents;
}

// What the client can't know, the server says.
void Practice::LevelUp() {
  // Cleared before sending, so that an old reason doesn't stand there while the new answer is
  // awaited.
  refusal_.clear();
  window_.Changed();
  if (mastery_ != 0)
    RaiseMastery(mastery_);
  else if (const std::uint32_t next = NextId())
    Learn(next);
}

void Practice::Learn(std::uint32_t skill) {
  session_->Send(net::LearnSkill{skill});
}
void Practice::RaiseMastery(std::uint32_t mastery) {
  session_->Send(net::RaiseMastery{mastery});
}

}  // namespace features
