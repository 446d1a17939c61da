/*
 * Fills the frames around the own character with buffs, a buff's tooltip, experience and speech,
 * each with a way to take it back. The functions can be called on their own; AddFramesStaging ties
 * them to switches. StageBuffs is built on StageBuff, and StageBuffTip describes the last buff in
 * the own character's state, so a buff has to be there first.
 */
#include "devtools/staging/frames_staging.h"

#include <algorithm>
#include <set>

#include "combat/effects/skill_effect_player.h"
#include "engine/core/object.h"
#include "features/skills/running_buffs.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/tables/skill_table.h"
#include "hud/game_hud.h"
#include "hud/overlay/overhead_chat_lines.h"
#include "hud/windows/chat/chat_kinds.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/buffs.h"
#include "net/records/own_character.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "world/entities/entity_manager.h"

namespace devtools {

TakeBack StageBuff(const Stage& stage, std::uint32_t skill, std::chrono::milliseconds length) {
  constexpr std::uint32_t Unused = 0x7E000000;  // no server gives such tokens
  // Skill 5 gets 0x7E000005. Both messages below carry this token; if the realm begins the buff
  // itself, its own token replaces it here.
  std::uint32_t token = Unused + skill;
  net::BuffBegan begun;
  begun.TargetId = stage.Own().UniqueId;
  begun.SkillId = skill;
  begun.Token = token;
  stage.Change(
      [&](realm::Realm& realm, realm::Client& player) {
        token = realm.Use<realm::Buffs>().Begin(*player.Body, skill, length, player.Body);
      },
      begun, net::BuffTime{token, static_cast<std::uint32_t>(length.count())});
  // Copies the token only after Change, so it ends the right buff whichever token was used.
  return [&stage, token] {
    stage.Change(
        [token](realm::Realm& realm, realm::Client&) { realm.Use<realm::Buffs>().End(token); },
        net::BuffEnded{{token}});
  };
}

TakeBack StageBuffs(const Stage& stage, std::size_t count) {
  std::vector<TakeBack> begun;
  std::set<std::uint32_t> kinds;  // nobody is under two of one
  // He is to stay as he is, for whatever else is looked at.
  auto& traits = stage.Entities().FindService<combat::SkillEffectPlayer>()->Traits;
  const auto changesHim = [&traits](const gamedata::SkillRow& skill) {
    const combat::SkillTraits& one = traits.Of(skill.Id);
    return one.Hides || one.Freezes || one.Scale > 0;
  };
  for (const gamedata::SkillRow& skill : stage.Data().Skills->All()) {
    // The insert stands last on purpose: a skill passed over for another reason must not use up
    // its BuffCode. Once the count is reached, the remaining rows are merely skipped.
    if (!skill.TimedBuff || skill.IconPath.empty() || begun.size() == count || changesHim(skill) ||
        !kinds.insert(skill.BuffCode).second)
      continue;
    const auto number = static_cast<int>(begun.size()) + 1;
    // Lengths grow with the square: 37 seconds, 148, 333, and for the fourteenth 7,252, a little
    // over two hours. Short and long times are thus seen side by side.
    begun.push_back(StageBuff(stage, skill.Id, number * number * std::chrono::seconds(37)));
  }
  return AllOf(std::move(begun));
}

TakeBack StageBuffTip(const Stage& stage) {
  const auto& buffs = stage.Own().Buffs;
  // Without a buff there is nothing to describe and the tooltip is left alone.
  if (!buffs.empty()) {
    const hud::BuffIcon last{.SkillId = buffs.back().SkillId, .Token = buffs.back().Token};
    stage.Hud().Tooltip->Fill(stage.Get<features::RunningBuffs>().TipLines(last));
  }
  return [&stage] {
    if (stage.InWorld()) stage.Hud().Tooltip->Close();
  };
}

TakeBack StageExperience(const Stage& stage, double percent) {
  const auto level = static_cast<double>(stage.Data().Levels->Experience(stage.Own().Level));
  // Percentages outside 0 to 100 are clamped, and the cast drops fractions: 25 percent of 1,001
  // points is 250.
  const double share = std::clamp(percent, 0.0, 100.0) / 100;
  return PutOwn(stage, &net::OwnCharacterState::Exp, static_cast<std::uint64_t>(share * level));
}

TakeBack StageSpeech(const Stage& stage) {
  const auto say = [&stage](std::uint32_t id, std::string_view text) {
    // Looked up at each call, because the take-back may run after the world was left; then nothing
    // is said.
    auto* lines = stage.InWorld() ? stage.Hud().Owner().Find<hud::OverheadChatLines>() : nullptr;
    if (lines) lines->Say(id, std::string(text), hud::ColorOf(net::ChatKind::All));
  };
  // The own character comes first, as front() below relies on it.
  std::vector<std::uint32_t> speakers{stage.Entities().OwnUniqueId};
  say(speakers.front(), "Good evening, everybody!");
  stage.Entities().Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() != net::EntityKind::Npc && one.Kind() != net::EntityKind::Character) return;
    speakers.push_back(one.UniqueId());
    say(one.UniqueId(), "Fair at the bridge tonight!");
  });
  // Keeps its own copy of the ids and silences exactly those who were given a line, with an empty
  // text.
  return [say, speakers] {
    for (const std::uint32_t id : speakers) say(id, "");
  };
}

void AddFramesStaging(Stage& stage) {
  using enum app::SwitchMoment;
  constexpr std::size_t MostBuffs = 14;
  constexpr double UsualExperience = 54.24;
  stage.Scene("-fakebuffs", SpawnsPlaced,
              [&stage](const Words& words) { return StageBuffs(stage, words.ValueOr(MostBuffs)); });
  // The braces are evaluated from left to right, so the buff is begun before the tip looks for it.
  stage.Scene("-fakebufftip", SpawnsPlaced, [&stage] {
    return AllOf({StageBuffs(stage, 1), StageBuffTip(stage)});
  });
  stage.Scene("-fakeexp", SpawnsPlaced, [&stage](const Words& words) {
    return StageExperience(stage, words.ValueOr(UsualExperience));
  });
  stage.Scene("-fakespeech", SpawnsPlaced, [&stage] { return StageSpeech(stage); });
}

}  // namespace devtools
