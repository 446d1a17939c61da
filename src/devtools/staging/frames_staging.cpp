#include "devtools/staging/frames_staging.h"

#include <algorithm>
#include <set>

#include "combat/effects/skill_effect_player.h"
#include "engine/core/object.h"
#include "engine/platform/numbers.h"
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

void EndStagedBuffs(const Stage& stage, const net::BuffEnded& ended) {
  if (realm::Realm* realm = stage.Realm())
    for (const std::uint32_t token : ended.Tokens) realm->Use<realm::Buffs>().End(token);
  else
    return stage.Hear(ended);
  stage.CatchUp();
}

TakeBack StageBuffs(const Stage& stage, std::size_t count) {
  stage.CatchUp();
  constexpr std::uint32_t FirstToken = 9'000;
  net::BuffEnded ended;
  std::uint32_t token = FirstToken;
  std::set<std::uint32_t> kinds;  // nobody is under two of one
  // He is to stay as he is, for whatever else is looked at.
  auto& traits = stage.Entities().FindService<combat::SkillEffectPlayer>()->Traits;
  const auto changesHim = [&traits](const gamedata::SkillRow& skill) {
    const combat::SkillTraits& one = traits.Of(skill.Id);
    return one.Hides || one.Freezes || one.Scale > 0;
  };
  for (const gamedata::SkillRow& skill : stage.Data().Skills->All()) {
    if (!skill.TimedBuff || skill.IconPath.empty() || ended.Tokens.size() == count ||
        changesHim(skill) || !kinds.insert(skill.BuffCode).second)
      continue;
    const std::uint32_t number = ++token - FirstToken, length = number * number * 37'000;
    if (realm::Realm* realm = stage.Realm(); realm && stage.Guest()->Body) {
      realm::Entity& own = *stage.Guest()->Body;
      ended.Tokens.push_back(
          realm->Use<realm::Buffs>().Begin(own, skill.Id, std::chrono::milliseconds(length), &own));
      continue;
    }
    net::BuffBegan buff;
    buff.TargetId = stage.Own().UniqueId;
    buff.SkillId = skill.Id;
    buff.Token = token;
    ended.Tokens.push_back(token);
    stage.Hear(buff);
    stage.Hear(net::BuffTime{token, length});
  }
  stage.CatchUp();
  return [&stage, ended] { EndStagedBuffs(stage, ended); };
}

TakeBack StageBuffTip(const Stage& stage) {
  const auto& buffs = stage.Own().Buffs;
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
  const double share = std::clamp(percent, 0.0, 100.0) / 100;
  return PutOwn(stage, &net::OwnCharacterState::Exp, static_cast<std::uint64_t>(share * level));
}

TakeBack StageSpeech(const Stage& stage) {
  const auto say = [&stage](std::uint32_t id, std::string_view text) {
    auto* lines = stage.InWorld() ? stage.Hud().Owner().Find<hud::OverheadChatLines>() : nullptr;
    if (lines) lines->Say(id, std::string(text), hud::ColorOf(net::ChatKind::All));
  };
  std::vector<std::uint32_t> speakers{stage.Entities().OwnUniqueId};
  say(speakers.front(), "Good evening, everybody!");
  stage.Entities().Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() != net::EntityKind::Npc && one.Kind() != net::EntityKind::Character) return;
    speakers.push_back(one.UniqueId());
    say(one.UniqueId(), "Fair at the bridge tonight!");
  });
  return [say, speakers] {
    for (const std::uint32_t id : speakers) say(id, "");
  };
}

void AddFramesStaging(Stage& stage) {
  using enum app::SwitchMoment;
  constexpr std::size_t MostBuffs = 14;
  constexpr double UsualExperience = 54.24;
  stage.Flag("-fakebuffs", SpawnsPlaced, [&stage] { StageBuffs(stage, MostBuffs); });
  stage.Flag("-fakebufftip", SpawnsPlaced, [&stage] {
    StageBuffs(stage, 1);
    StageBuffTip(stage);
  });
  stage.Value("-fakeexp", SpawnsPlaced, [&stage, UsualExperience](const std::string& percent) {
    StageExperience(stage, engine::ParseNumber(percent).value_or(UsualExperience));
  });
  stage.Flag("-fakespeech", SpawnsPlaced, [&stage] { StageSpeech(stage); });
}

}  // namespace devtools
