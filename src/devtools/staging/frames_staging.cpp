#include "devtools/staging/frames_staging.h"

#include <algorithm>

#include "app/session/session_owner.h"
#include "app/tornvale_app.h"
#include "app/world/world_hud.h"
#include "engine/core/object.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/skills/running_buffs.h"
#include "gamedata/store/game_data_context.h"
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
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace devtools {

namespace {

// As if a server had announced them, each a little longer than the one before.
void BeginBuffs(const app::TornvaleApp& app, std::size_t most) {
  const gamedata::ReferenceData* data = app.Features.Get<gamedata::GameDataContext>().Data();
  net::GameSession& session = app.Features.Get<app::SessionOwner>().Session();
  const auto tell = [&session](const auto& message) {
    session.InjectIncomingPacket(net::OpcodeTable::Game().Build(message));
  };
  std::uint32_t token = 9'000;
  for (const gamedata::SkillRow& skill : data->Skills->All()) {
    if (!skill.TimedBuff || skill.IconPath.empty() || most == 0) continue;
    --most;
    net::BuffBegan buff;
    buff.TargetId = session.OwnCharacter().UniqueId;
    buff.SkillId = skill.Id;
    buff.Token = ++token;
    tell(buff);
    tell(net::BuffTime{token, (token - 9'000) * (token - 9'000) * 37'000});
  }
}

void SetExperience(const app::TornvaleApp& app, const std::string& percent) {
  constexpr double Usual = 54.24;
  const gamedata::ReferenceData* data = app.Features.Get<gamedata::GameDataContext>().Data();
  net::OwnCharacterState& own = app.Features.Get<app::SessionOwner>().Session().OwnCharacter();
  const double share = std::clamp(engine::ParseNumber(percent).value_or(Usual), 0.0, 100.0) / 100;
  own.Exp =
      static_cast<std::uint64_t>(share * static_cast<double>(data->Levels->Experience(own.Level)));
}

void Speak(const app::TornvaleApp& app) {
  const hud::GameHud& hud = *app.Features.Get<app::WorldHud>().Hud();
  auto* lines = hud.Owner().Find<hud::OverheadChatLines>();
  const world::EntityManager* entities = hud.World().Entities.Get();
  if (!lines || !entities) return;
  const auto ink = hud::ColorOf(net::ChatKind::All);
  lines->Say(entities->OwnUniqueId, "Good evening, everybody!", ink);
  entities->Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() == net::EntityKind::Npc || one.Kind() == net::EntityKind::Character)
      lines->Say(one.UniqueId(), "Fair at the bridge tonight!", ink);
  });
}

}  // namespace

void AddFramesStaging(app::TornvaleApp& app) {
  constexpr std::size_t MostBuffs = 14;
  const auto add = [&app](const char* name, auto takes, auto act) {
    app.Switches.Add(
        {.Name = name, .Takes = takes, .At = app::SwitchMoment::SpawnsPlaced, .Act = act});
  };
  using enum app::SwitchRow::Kind;
  add("-fakebuffs", Flag, [&app](const std::string&) { BeginBuffs(app, MostBuffs); });
  add("-fakebufftip", Flag, [&app](const std::string&) {
    BeginBuffs(app, 1);
    const auto& own = app.Features.Get<app::SessionOwner>().Session().OwnCharacter();
    if (own.Buffs.empty()) return;
    const hud::BuffIcon last{.SkillId = own.Buffs.back().SkillId, .Token = own.Buffs.back().Token};
    app.Features.Get<app::WorldHud>().Hud()->Tooltip->Fill(
        app.Features.Get<features::RunningBuffs>().TipLines(last));
  });
  add("-fakeexp", Value, [&app](const std::string& percent) { SetExperience(app, percent); });
  add("-fakespeech", Flag, [&app](const std::string&) { Speak(app); });
}

}  // namespace devtools
