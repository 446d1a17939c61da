#include "app/session_owner.h"

#include <fmt/format.h>

#include "app/client_identity.h"
#include "app/world_owner.h"
#include "combat/effects/skill_effect_player.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/phone/phone_values.h"
#include "engine/platform/texts.h"
#include "features/feature_table.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/effects/effect_store.h"
#include "render/scene/target_ring.h"
#include "render/sound/drop_sounds.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"
#include "world/entities/structure_marks.h"

namespace app {

SessionOwner::SessionOwner(engine::Engine& engine, features::FeatureTable& features)
    : engine_(engine), features_(features) {}

SessionOwner::~SessionOwner() {
  subscriptions_.clear();
  if (session_) session_->Close();
}

void SessionOwner::CreateGameSession() {
  if (session_) session_->Close();
  subscriptions_.clear();
  net::GameSessionSettings settings;
  settings.Device = MakeDeviceMac(engine_.Phone().Identity().DeviceId);
  auto session = std::make_unique<net::GameSession>(std::move(settings));
  session->HoldAgentUntilWorld = true;
  subscriptions_.push_back(session->On<net::SessionLogLine>(
      [](const net::SessionLogLine& line) { engine::AppendLogLine(line.Text); }));
  subscriptions_.push_back(session->On<net::SessionStateChanged>(
      [this](const net::SessionStateChanged& change) { OnSessionStateChanged(change.State); }));
  features_.OnSession(*session);
  if (registry_) registry_->OnSession(*session);
  session_ = std::move(session);  // the old one goes once nobody listens to it
}

bool SessionOwner::IsLive() const {
  return session_ && session_->IsInWorld();
}

world::EntityManager* SessionOwner::Registry() const {
  return registry_.Get();
}

void SessionOwner::Tick(double) {
  if (session_) session_->Pump();
}

void SessionOwner::OnSessionStateChanged(net::SessionState state) {
  using enum net::SessionState;
  if (state == InGame) EnterWorld();
  if (state == CharacterSelection || state == LoadingWorld || state == Closed)
    if (registry_) registry_->Clear();
  if (state == CharacterSelection || state == Closed) features_.OnLeaveWorld();
}

void SessionOwner::EnterWorld() {
  MakeRegistry();
  engine_.Phone().KeepScreenOn(true);
}

void SessionOwner::MakeRegistry() {
  if (registry_) return;
  engine::Object& entities = engine_.Objects().Create("Entities");
  entities.SurviveClear(true);
  registry_ = entities.Add<world::EntityManager>(engine_, features_.Get<world::ModelStore>(),
                                                 features_.Get<world::EntitySettings>());
  registry_->AddService<render::DropSounds>(features_.Get<render::SoundPlayer>());
  auto& sight = registry_->AddService<world::EntityVisibility>(
      *registry_, [&options = features_.Get<options::OptionsStore>()]() -> const auto& {
        return options.Current();
      });
  sight_ = &sight;
  sight.IsEnemy = [&targets = registry_->Targets](const net::SpawnRecord& player) {
    return targets.IsEnemy(player);
  };
  sight.HideOthers = features_.Get<world::EntitySettings>().HideOthers;
  sight.CosKindOf = [&data = features_.Get<gamedata::GameDataContext>()](std::uint32_t refId) {
    const gamedata::ReferenceData* tables = data.Data();
    const gamedata::ObjectRow* pet = tables ? tables->ObjectById(refId) : nullptr;
    return pet ? pet->CosKind() : 0;
  };
  registry_->IsEntityHidden = [&sight](const net::SpawnRecord& one) {
    return sight.IsEntityHidden(one);
  };
  sight.InParty = [&side = registry_->Side](std::string_view name) { return side.InParty(name); };
  registry_->GetCrestStore().Folder = [this] {
    const auto server = fmt::format("{:016x}-{}", engine::StableHash(session_->GatewayHost()),
                                    session_->LoggedInAs().ShardId);
    return engine_.Phone().Folders().Cache / "crests" / server;
  };
  registry_->AddService<render::TargetRing>(*registry_, features_.Get<world::ModelStore>());
  auto& effects = registry_->AddService<combat::SkillEffectPlayer>(
      combat::SkillEffectPlayer::Services{.Scope = *registry_,
                                          .Models = features_.Get<world::ModelStore>(),
                                          .Effects = features_.Get<render::EffectStore>(),
                                          .Time = engine_.Time()});
  effects.SoundAtHook = [&sounds = features_.Get<render::SoundPlayer>()](std::string_view file,
                                                                         engine::Vec3 at) {
    sounds.PlaySoundAt(file, at);
  };
  registry_->AddService<world::StructureMarks>([this] {
    const auto* worlds = features_.Find<WorldOwner>();
    return worlds && worlds->Viewer() ? worlds->Viewer()->World() : nullptr;
  });
  registry_->OnSession(*session_);
}

}  // namespace app
