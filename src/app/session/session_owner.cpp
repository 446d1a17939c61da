/*
 * Keeps the one game session and links it to the registry and the features. Creating a session
 * subscribes to its log and state, then lets the registry and the features subscribe; each tick
 * pumps it, which turns what has arrived into events. State changes come back here, where the
 * registry is cleared and the features are told of leaving. The registry is made once and serves
 * all later sessions.
 */
#include "app/session/session_owner.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/phone/phone_values.h"
#include "engine/platform/texts.h"
#include "features/feature_table.h"
#include "net/records/own_character.h"
#include "net/session/client_identity.h"
#include "net/session/game_session.h"
#include "world/entities/entity_check.h"
#include "world/entities/entity_manager.h"

namespace app {

SessionOwner::SessionOwner(engine::Engine& engine, features::FeatureTable& features)
    : engine_(engine), features_(features) {}

SessionOwner::~SessionOwner() {
  // The listeners go first, so that closing calls nothing in an owner that is being destroyed.
  subscriptions_.clear();
  if (session_) session_->Close();
}

void SessionOwner::CreateGameSession() {
  // The other way round from the destructor: the listeners are still there while the old session
  // closes, so its last state change can still clean up the registry and the features.
  if (session_) session_->Close();
  subscriptions_.clear();
  net::GameSessionSettings settings;
  settings.Device = net::MakeDeviceMac(engine_.Phone().Identity().DeviceId);
  settings.PlainLogin = TORNVALE_PLAIN_LOGIN;
  auto session = std::make_unique<net::GameSession>(
      std::move(settings), [&time = engine_.Time()] { return time.Moment(); });
  session->HoldAgentUntilWorld = true;
  subscriptions_.push_back(session->On<net::SessionLogLine>(
      [](const net::SessionLogLine& line) { engine::AppendLogLine(line.Text); }));
  subscriptions_.push_back(session->On<net::SessionStateChanged>(
      [this](const net::SessionStateChanged& change) { OnSessionStateChanged(change.State); }));
  // Before the features: it has changed already when they ask it about what they hear.
  MakeRegistry();
  registry_->OnSession(*session);
  features_.OnSession(*session);
  // Until this line the member is null or still the closed session, so whoever handles OnSession
  // must use the session passed to it, not Session().
  session_ = std::move(session);  // the old one goes once nobody listens to it
}

bool SessionOwner::IsLive() const {
  return session_ && session_->IsOnline();
}

world::EntityManager* SessionOwner::Registry() const {
  return registry_.Get();
}

void SessionOwner::Tick(double) {
  if (session_) session_->Pump();
}

void SessionOwner::Check() const {
  if (registry_) {
    world::CheckEntities(*registry_);
    registry_->States.Check();
  }
}

void SessionOwner::OnSessionStateChanged(net::SessionState state) {
  using enum net::SessionState;
  // Comes before the clearing below, so features forget another character's things before the new
  // world fills.
  if (state == LoadingWorld) TellWhoPlays(session_->LoggedInAs().Character);
  if (state == InGame) engine_.Phone().KeepScreenOn(true);
  // Loading a world clears the entities too, but the features hear of leaving only at the
  // character selection or the end. A change from one world to the next is not a leaving for them.
  if (state == CharacterSelection || state == LoadingWorld || state == Closed) registry_->Clear();
  if (state == CharacterSelection || state == Closed) features_.OnLeaveWorld();
}

// Names repeat from server to server.
void SessionOwner::TellWhoPlays(std::string_view name) {
  // Host, shard and name together, as in "gate-3-Ann", so that the same name on shard 4 counts as
  // somebody else.
  std::string who =
      fmt::format("{}-{}-{}", session_->GatewayHost(), session_->LoggedInAs().ShardId, name);
  // The same character entering again keeps what the features remember of him.
  if (who == playing_) return;
  // For the first character of the run there is nothing to forget, so the features are not told.
  const bool another = !playing_.empty();
  playing_ = std::move(who);
  if (another) features_.OnOtherCharacter();
}

void SessionOwner::MakeRegistry() {
  if (registry_) return;
  engine::Object& entities = engine_.Objects().Create("Entities");
  // Lets the registry outlast a clearing of the scene, since the features are given it only once,
  // below.
  entities.SurviveClear(true);
  registry_ = entities.Add<world::EntityManager>(engine_, features_.Get<world::ModelStore>(),
                                                 features_.Get<world::EntitySettings>());
  registry_->View = &features_.Get<world::ViewState>();
  // A callback, because the first session is not stored yet when this runs and its shard is known
  // only after login. The folder is 16 hex digits of the host's hash, a dash and the shard, which
  // keeps the crests of different servers apart.
  registry_->GetCrestStore().Folder = [this] {
    const auto server = fmt::format("{:016x}-{}", engine::StableHash(session_->GatewayHost()),
                                    session_->LoggedInAs().ShardId);
    return engine_.Phone().Folders().Cache / "crests" / server;
  };
  features_.OnRegistry(*registry_);
}

}  // namespace app
