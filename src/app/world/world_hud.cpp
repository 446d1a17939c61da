#include "app/world/world_hud.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include "app/session/session_owner.h"
#include "app/start/launch_switches.h"
#include "app/world/world_owner.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/log/log.h"
#include "features/feature_table.h"
#include "hud/game_hud.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace app {

hud::GameHud* WorldHud::Hud() const {
  return hud_.Get();
}

void WorldHud::AssembleWorldHud(world::PlayerController& player) {
  OnLeaveWorld();
  hud::GameHud& hud = services_.Objects.Create("Hud").Add<hud::GameHud>(
      hud::GameHud::Services{.Assets = services_.Data,
                             .World = services_.Worlds.Viewer()->World(),
                             .Player = &player,
                             .Entities = services_.Session.Registry(),
                             .View = &services_.View});
  hud_ = &hud;
  const net::OwnCharacterState& own = services_.Session.Session().OwnCharacter();
  hud.Name = own.Name;
  hud.Level = own.Level;
  hud.Dungeon = services_.Worlds.Viewer()->World()->IsDungeon();
  hud.Hp = own.Hp;
  hud.MaxHp = own.MaxHp;
  hud.Mp = own.Mp;
  hud.MaxMp = own.MaxMp;
  hud.LogsWindows = LogsWindows;
  hud.Windows.Places = std::move(windowPlaces_);
  hud.OwnCharacter = [&session = services_.Session.Session()] { return &session.OwnCharacter(); };
  hud.PlaySound = [this](std::string_view event) { services_.Sounds.PlayUiSound(event); };

  services_.Features.OnHud(hud);
  ReportGaps(hud);
  services_.Switches.Reach(SwitchMoment::HudBuilt);
}

// Nothing is silently neutral: what nobody answers is said once for each world.
void WorldHud::ReportGaps(hud::GameHud& hud) const {
  const auto unfilled = hud.UnfilledCallbacks();
  if (!unfilled.empty())
    engine::Log(fmt::format("[Tornvale] Nobody answers {}", fmt::join(unfilled, ", ")));
}

void WorldHud::OnLeaveWorld() {
  if (!hud_) return;
  windowPlaces_ = hud_->Windows.TakePlaces();
  hud_->Owner().Destroy();
  hud_ = nullptr;
}

}  // namespace app
