#include "devtools/staging/stage.h"

#include "app/session/lone_realm.h"
#include "app/session/session_owner.h"
#include "app/world/world_entry.h"
#include "app/world/world_hud.h"
#include "app/world/world_owner.h"
#include "engine/core/routine.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "realm/realm.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

net::GameSession& Stage::Session() const {
  return Get<app::SessionOwner>().Session();
}
const net::OwnCharacterState& Stage::Own() const {
  return Session().OwnCharacter();
}
const gamedata::ReferenceData& Stage::Data() const {
  return Get<gamedata::GameDataContext>().Data();
}

bool Stage::InWorld() const {
  return Get<app::WorldEntry>().Player() && Get<app::WorldHud>().Hud();
}
world::PlayerController& Stage::Player() const {
  return *Get<app::WorldEntry>().Player();
}
world::EntityManager& Stage::Entities() const {
  return *Get<app::SessionOwner>().Registry();
}
world::WorldTerrain& Stage::Land() const {
  return *Get<app::WorldOwner>().Viewer()->World();
}
hud::GameHud& Stage::Hud() const {
  return *Get<app::WorldHud>().Hud();
}

realm::Realm* Stage::Realm() const {
  return Get<app::LoneRealm>().Realm();
}

// The world may be about to open: nothing that is told waits for it any more.
void Stage::CatchUp() const {
  net::GameSession& session = Session();
  if (!session.IsAlone()) return;
  Get<app::LoneRealm>().Tick();
  session.ReleaseAgentHold();
  do {
    session.Pump();
  } while (!session.HoldsAgent() && session.PendingPackets() > 0);
}

void Stage::Hear(net::Packet packet) const {
  if (Session().IsOnline()) Session().InjectIncomingPacket(std::move(packet));
}

bool Stage::Ask(const Deed& deed) const {
  if (!Realm()) return false;
  CatchUp();
  realm::Client& player = *Get<app::LoneRealm>().Player();
  if (player.Body) deed(*Realm(), player);
  CatchUp();
  return true;
}

bool Stage::Order(std::string_view order) const {
  return Ask([order](realm::Realm& realm, realm::Client& player) { realm.Obeys(player, order); });
}

TakeBack Stage::Bring(const net::SpawnRecord& made) const {
  if (Realm()) {
    Realm()->Entities.Add(made);
    CatchUp();
  } else {
    Entities().SpawnOrQueue(made);
  }
  return [this, id = made.UniqueId] {
    if (Realm() && Realm()->Entities.Find(id)) {
      Realm()->Entities.Remove(id);
      CatchUp();
    } else {
      Entities().DespawnEntity(id, true);
    }
  };
}

void Stage::Change(const std::function<void(net::OwnCharacterState&)>& how) const {
  if (!Realm()) return how(Session().ChangeOwn(net::OwnChanged::All()));
  CatchUp();
  Get<app::LoneRealm>().Change(how);
  CatchUp();
}

void Stage::Add(std::string_view name, app::SwitchRow::Kind takes, app::SwitchMoment at, Act act,
                double seconds) {
  app_.Switches.Add({.Name = name,
                     .Takes = takes,
                     .At = at,
                     .Act = [this, act = std::move(act), seconds](const std::string& value) {
                       if (!InWorld()) return;
                       if (seconds == 0) return act(value);
                       Player().Start([act, value, seconds]() -> engine::Routine {
                         co_await engine::Seconds(seconds);
                         act(value);
                       });
                     }});
}

void Stage::Flag(std::string_view name, app::SwitchMoment at, std::function<void()> act,
                 double seconds) {
  Add(
      name, app::SwitchRow::Kind::Flag, at, [act = std::move(act)](auto&) { act(); }, seconds);
}

void Stage::Value(std::string_view name, app::SwitchMoment at, Act act, double seconds) {
  Add(name, app::SwitchRow::Kind::Either, at, std::move(act), seconds);
}

TakeBack PutOption(const Stage& stage, bool options::OptionValues::*option, bool on) {
  auto& store = stage.Get<options::OptionsStore>();
  const auto put = [&store, option](bool value) {
    options::GameOptions options = store.Current();
    options.*option = value;
    store.SetCurrentOptions(options, false);
  };
  const bool before = store.Current().*option;
  put(on);
  return [put, before] { put(before); };
}

}  // namespace devtools
