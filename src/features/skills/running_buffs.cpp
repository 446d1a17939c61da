#include "features/skills/running_buffs.h"

#include <fmt/format.h>

#include "features/skills/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/game_hud.h"
#include "hud/kit/short_text.h"
#include "net/records/buffs.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_manager.h"

namespace features {

RunningBuffs::RunningBuffs(hud::HudKit& kit, const SkillInfo& skills, render::SoundPlayer& sounds)
    : kit_(kit), skills_(skills), sounds_(sounds), panel_(kit) {
  panel_.Icons.TipLines = [this](const hud::BuffIcon& buff) { return TipLines(buff); };
  panel_.Icons.Cancel = [this](const hud::BuffIcon& buff) {
    session_->Send(net::CancelBuff{buff.Token});
  };
}

void RunningBuffs::OnSession(net::GameSession& session) {
  session_ = &session;
  until_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::BuffTime>(
      [this](const net::BuffTime& time) { until_[time.Token] = now_ + time.LeftMs / 1000.0; }));
  heard_.push_back(session.On<net::BuffEnded>([this](const net::BuffEnded& ended) {
    bool own = false;
    for (const std::uint32_t token : ended.Tokens) own |= until_.erase(token) > 0;
    if (own) sounds_.PlaySoundFile("ui/buf_disappear.wav");
  }));
}

void RunningBuffs::OnHud(hud::GameHud& hud) {
  hud.Buffs = panel_;
}

void RunningBuffs::OnLeaveWorld() {
  until_.clear();
}

double RunningBuffs::EndOf(const net::OwnBuff& buff) {
  const auto known = until_.find(buff.Token);
  if (known != until_.end()) return known->second;
  double seconds = buff.DurationMs / 1000.0;
  const gamedata::ReferenceData& data = kit_.Skin().Data().Data();
  const gamedata::SkillRow* skill = data.SkillById(buff.SkillId);
  if (seconds == 0 && skill && skill->Duration > 0)
    seconds = static_cast<double>(skill->Duration) / 1000;
  return until_[buff.Token] = seconds > 0 ? now_ + seconds : 0;
}

void RunningBuffs::Tick(double now) {
  now_ = now;
  std::vector<hud::BuffIcon>& shown = panel_.Buffs;
  shown.clear();
  if (const world::EntityManager* registry = around_.Entities.Get())
    world::EachAbnormalState(registry->States.BitsOf(registry->OwnUniqueId),
                             [&](const auto& state) { shown.push_back({.State = &state}); });
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own) return;
  // One whose time is over waits for the server to end it.
  for (const net::OwnBuff& buff : own->Buffs)
    shown.push_back({.SkillId = buff.SkillId, .Token = buff.Token, .Until = EndOf(buff)});
}

std::vector<hud::InfoLine> RunningBuffs::TipLines(const hud::BuffIcon& buff) const {
  using enum hud::InfoLine::Kind;
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  if (buff.State)
    return {
        {.Text = std::string(data.LookUpTextOr(
             fmt::format("UIIT_MSG_STATE_SKILL_CURSING_{}", buff.State->Code), buff.State->Name))}};
  const gamedata::SkillRow* skill = data.Data().SkillById(buff.SkillId);
  if (!skill) return {};
  std::vector<hud::InfoLine> lines = skills_.SkillTipLines(*skill);
  if (buff.Until > now_)
    lines.push_back(
        {.Is = Pair,
         .Text = std::string(data.LookUpTextOr("TVM_SLEEP_TIME_LEFT", "Time left")),
         .Value = std::string(std::string_view(hud::CountdownText(buff.Until - now_)))});
  return lines;
}

}  // namespace features
