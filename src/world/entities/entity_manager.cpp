/*
 * Turns the session's messages into entities and into calls on the services that move, dress and
 * show them. A spawn waits in Spawns until there is a World, then becomes a record and is
 * announced with Came. A despawn tells Leaves, gives the body away to fade, removes the record and
 * ends with Forget. OnFrame and OnLateStep drive the services in the order of services_, and their
 * showing halves run only while the world is seen.
 */
#include "world/entities/entity_manager.h"

#include <fmt/format.h>
#include <optional>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/camera.h"
#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"
#include "net/records/entities.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "world/entities/entity_picking.h"
#include "world/entities/outward_changes.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

// Whom the game's tables don't know nobody could see, and buttons that look for a target would find
// him all the same.
bool IsKnown(const ModelStore& models, const net::SpawnRecord& record) {
  // Skill objects pass unchecked, and so does everybody when no game data are loaded, since there
  // is no table to ask.
  if (record.Kind == net::EntityKind::SkillObject || !models.Data() ||
      FindObject(models, record.RefId))
    return true;
  engine::LogGame(fmt::format("unknown RefObj {}", record.RefId));
  return false;
}

constexpr float UsualSpeed = 100;  // percent

// Whoever rages is faster, for as long; none: that changes nothing.
std::optional<float> SpeedFactorAfter(const Figure& figure, const net::EntityStateChanged& change) {
  constexpr std::uint8_t Rages = 1;
  const bool rages = change.Value == Rages;
  if (change.Kind != net::EntityStateChanged::Change::Visibility ||
      rages == (figure.Spawn.ShowLevel == Rages))
    return std::nullopt;
  const float percent = figure.Spawn.BerserkSpeed;
  // A BerserkSpeed of 150 gives 1.5. The end of the rage gives 1, and so does a record without a
  // speed of its own.
  return rages && percent > 0 ? percent / UsualSpeed : 1;
}

}  // namespace

EntityManager::EntityManager(engine::Engine& engine, ModelStore& models,
                             const EntitySettings& settings)
    : Bodies(*this, models, engine.Dice(), engine.Time()),
      Looks(*this, models, Bodies, engine.Time()),
      Tilt(*this, settings),
      Attached(*this),
      Countdowns(engine.Time()),
      Targets(*this),
      Taps(*this, settings),
      engine_(engine),
      models_(models),
      staging_(settings) {
  // In this order they step; bodies are in place before somebody sits on them.
  services_ = {{&Spawns},  {&States}, {&Movement}, {&Expiry},   {&Tilt},       {&Bodies}, {&Looks},
               {&Resizes}, {&Riders}, {&Skills},   {&Attached}, {&Countdowns}, {&crests_}};
  Bodies.OnBody = [this](Figure& figure) { BodyCame(figure); };
  JoinTaps();
}

EntityManager::~EntityManager() = default;

void EntityManager::JoinTaps() {
  Taps.PickEntityAtScreenPoint = [this](engine::Vec2 point, bool own) {
    const engine::Camera* camera = engine::MainCamera();
    return camera ? PickEntityAtScreenPoint(*this, *camera, point, own) : 0;
  };
  Taps.SelectEntity = [this](std::uint32_t id) {
    // A tap has one target: choosing somebody drops the item and the mark on the ground that an
    // earlier tap may have left.
    Taps.TappedDropId = 0;
    Taps.GroundMark.reset();
    Targets.SelectEntity(id);
  };
  Taps.MayAttack = [this](std::uint32_t id, bool force) { return Targets.MayAttack(id, force); };
}

void EntityManager::BodyCame(Figure& figure) {
  // The figure is looked up anew each time: it may have gone before its clip has ended.
  figure.Body->OnClipEvent = [this, id = figure.UniqueId()](const auto& event) {
    Figure* of = IsSeen() ? FigureOf(id) : nullptr;
    if (of) Tell([&](EntityService& one) { one.ClipEvent(*of, event); });
  };
  // Told after OnClipEvent is set, so that a clip which a service starts here already reports its
  // events.
  Tell([&](EntityService& service) { service.BodyCame(figure); });
}

double EntityManager::Now() const {
  return engine_.Time().Time();
}

float EntityManager::Seconds() const {
  return static_cast<float>(engine_.Time().FrameTime());
}

// Each service has its own guard, so that one that fails doesn't keep the call from those after
// it.
template <class Call>
void EntityManager::Tell(const Call& call) {
  for (std::size_t i = 0; i < services_.size(); ++i)
    services_[i].Failures.Guard([&] { call(*services_[i].Service); });
}

void EntityManager::OnSession(net::GameSession& session) {
  // The old subscriptions go first, or a second session would leave the handlers of the first in
  // place.
  subscriptions_.clear();
  // Message is deduced from the handler's signature. That works only with a plain function
  // pointer, hence the + before the lambdas below; they capture nothing and get the manager as
  // self.
  const auto hear = [&]<class Message>(void (*handle)(EntityManager&, const Message&)) {
    subscriptions_.push_back(
        session.On<Message>([this, handle](const Message& message) { handle(*this, message); }));
  };
  using Self = EntityManager;
  OwnState = &session.OwnCharacter();
  // The session may know the id already; the message below brings one that comes later.
  SetOwnUniqueId(OwnState->UniqueId);
  hear(+[](Self& self, const net::OwnIdReceived& own) { self.SetOwnUniqueId(own.UniqueId); });
  hear(+[](Self& self, const net::EntitiesSpawned& spawned) {
    for (const auto& record : spawned.Entities)
      if (IsKnown(self.models_, record)) self.SpawnOrQueue(record);
  });
  hear(+[](Self& self, const net::EntitiesDespawned& gone) {
    for (const std::uint32_t uniqueId : gone.UniqueIds) self.DespawnEntity(uniqueId, true);
  });
  hear(+[](Self& self, const net::EntityMoved& moved) { self.Movement.ApplyMovement(moved); });
  hear(+[](Self& self, const net::EntityStopped& at) { self.Movement.ApplyEntityStop(at); });
  hear(+[](Self& self, const net::EntityPlaced& at) { self.Movement.ApplyPositionCorrection(at); });
  hear(+[](Self& self, const net::EntityTurned& turned) { self.Movement.ApplyTurn(turned); });
  hear(+[](Self& self, const net::SpeedChanged& speed) {
    self.Movement.ApplySpeedChange(speed.UniqueId, speed.Walk, speed.Run);
  });
  hear(+[](Self& self, const net::EntityStateChanged& change) {
    const Figure* figure = self.FigureOf(change.UniqueId);
    // Must be asked before States hears of the change, because it compares the new value with the
    // level still in the record.
    if (const auto factor = figure ? SpeedFactorAfter(*figure, change) : std::nullopt)
      self.Movement.SetSpeedFactor(change.UniqueId, *factor);
    self.States.Apply(change);
  });
  hear(+[](Self& self, const net::EntityStatus& state) { self.States.ApplyEntityState(state); });
  hear(+[](Self& self, const net::NpcSelectAnswered& answer) { self.States.Apply(answer); });
  hear(+[](Self& self, const net::BuffBegan& buff) { self.States.Apply(buff); });
  hear(+[](Self& self, const net::BuffEnded& ended) { self.States.Apply(ended); });
  hear(+[](Self& self, const net::EntityLook& look) { self.Looks.Apply(look); });
  hear(+[](Self& self, const net::WornItemChanged& change) { self.Looks.Apply(change); });
  hear(+[](Self& self, const net::RideChanged& ride) { self.ChangeRide(ride); });
  hear(+[](Self& self, const net::CrestReceived& crest) { self.crests_.Receive(crest); });
  for (engine::Subscription& heard : HearOutwardChanges(session, *this))
    subscriptions_.push_back(std::move(heard));
  // Holds the session by reference, so the session must live as long as crests may be asked for.
  crests_.Ask = [&session](const net::AskCrest& ask) {
    return session.IsInWorld() && session.Send(ask);
  };
}

void EntityManager::ChangeRide(const net::RideChanged& ride) {
  const std::uint32_t mount = ride.Mounted ? ride.RideId : 0;
  // Noted before the figure is looked up, since the own figure may not be there yet; SetOwnFigure
  // copies it later.
  if (IsOwn(ride.RiderId)) OwnMount = mount;
  Figure* rider = FigureOf(ride.RiderId);
  if (!rider) return;
  rider->Spawn.RideId = mount;
  if (mount != 0) rider->Posture.Sit(false, false);  // nobody sits on the ground and in the saddle
}

void EntityManager::GetOff() {
  OwnMount = 0;
  if (Figure* own = OwnFigure()) own->Spawn.RideId = 0;
}

void EntityManager::SetOwnUniqueId(std::uint32_t uniqueId) {
  // The same id again must stop here: DespawnEntity would clear a selection of oneself and make
  // the services forget what they keep for him.
  if (uniqueId == OwnUniqueId) return;
  OwnUniqueId = uniqueId;
  DespawnEntity(uniqueId, false);  // announced before it was known to be oneself
}

void EntityManager::SetOwnFigure(Figure& own) {
  PutOwnFigure(&own);
  SetOwnUniqueId(own.UniqueId());
  own.Spawn.RideId = OwnMount;  // which may have been told already
  if (OwnState) {
    own.Hp = own.ShownHp = OwnState->Hp;
    own.MaxHp = OwnState->MaxHp;
    // A SpeedValue of 120 gives the factor 1.2; 0 leaves the factor alone.
    if (OwnState->SpeedValue > 0)
      Movement.SetSpeedFactor(own.UniqueId(), OwnState->SpeedValue / UsualSpeed);
  }
  if (!IsSeen()) own.Posture.Use(nullptr);
  if (own.Body) Bodies.TellBody(own);
}

void EntityManager::SpawnOrQueue(const net::SpawnRecord& record) {
  // Oneself never enters the list this way; the own figure comes through SetOwnFigure.
  if (IsOwn(record.UniqueId)) return;
  if (World) return SpawnEntity(record);
  // An earlier record of this id is taken out first, so that only the latest waits. Its body is
  // prepared meanwhile, though the entity itself comes in Step once there is a World.
  Spawns.Forget(record.UniqueId);
  Spawns.Add(record);
  Bodies.Prepare(record);
}

void EntityManager::SpawnEntity(const net::SpawnRecord& record) {
  // Skill objects get no record in the list; only the services know of them.
  if (record.Kind == net::EntityKind::SkillObject)
    return Tell([&](EntityService& service) { service.SkillObjectCame(record); });
  // Add would replace the old record too, but without Leaves and Forget the services would keep
  // what belongs to it.
  if (Entities.Find(record.UniqueId)) DespawnEntity(record.UniqueId, false);
  const auto position = RegionToWorld(record.Position);
  // Without a place in the world nobody comes, although an older one of this id has gone by now.
  if (!position) return;
  auto made = std::make_unique<EntityRecord>(engine_.Time());
  made->Spawn = record;
  staging_.Change(made->Spawn);
  // A skin that the tables know takes over RefId, so the code name, tilt and decay time below come
  // from its row. An unknown one leaves the model as it was.
  if (FindObject(models_, record.LookId)) made->Spawn.RefId = record.LookId;  // a bought skin
  made->Position = *position;
  made->Facing = Heading::FromUnits(record.Angle).ToYaw();
  EntityRecord& entity = Entities.Add(std::move(made));
  entity.FastMover = record.Kind == net::EntityKind::Pet;
  if (const gamedata::ObjectRow* object = FindObject(models_, entity.Spawn.RefId)) {
    entity.CodeName = object->CodeName;
    entity.Creep = object->GroundTilt;
    if (record.Kind == net::EntityKind::Item) Expiry.Add(record.UniqueId, object->DecayTime, Now());
  }
  // Comes last, so that the services find the place, facing and table values filled in.
  Tell([&](EntityService& service) { service.Came(entity); });
}

void EntityManager::DespawnEntity(std::uint32_t uniqueId, bool shown) {
  if (EntityRecord* entity = Entities.Find(uniqueId)) {
    // The services hear of it while the record is still in the list and has its body; after the
    // next line the body is gone from it.
    Tell([&](EntityService& service) { service.Leaves(*entity, shown); });
    Bodies.FadeOut(std::move(entity->Body), Now());
    Entities.Remove(uniqueId);
  }
  if (Selected == uniqueId) Selected = 0;
  // Only a despawn told by the session ends the ride. A mount that is merely replaced by a new
  // record of the same id is still the mount. An OwnMount of 0 means none, hence the test for 0.
  if (shown && uniqueId != 0 && OwnMount == uniqueId) GetOff();
  // Told even when no record was found: a spawn still waiting or a skill object is known to the
  // services alone.
  Tell([&](EntityService& service) { service.Forget(uniqueId); });
}

void EntityManager::Clear() {
  // Those still waiting have no record, but their bodies may have been prepared, so the services
  // must forget them too.
  for (const net::SpawnRecord& waiting : Spawns.TakeAll()) DespawnEntity(waiting.UniqueId, false);
  // Removing during the walk is allowed: Each keeps the records alive until it ends.
  Entities.Each([&](EntityRecord& entity) { DespawnEntity(entity.UniqueId(), false); });
  // Skill objects and oneself aren't in the list, so the walk above misses them.
  for (const std::uint32_t uniqueId : Skills.All()) DespawnEntity(uniqueId, false);
  if (OwnUniqueId != 0) DespawnEntity(OwnUniqueId, false);
  crests_.DropPictures();
  // After all despawns, since each may add a fading body.
  Bodies.DropFading();
  World = nullptr;
  OwnMount = 0;
  PutOwnFigure(nullptr);
}

void EntityManager::OnCreated() {
  Bodies.Home = Owner();
}

void EntityManager::NoticeSight() {
  const bool seen = IsSeen();
  // The services hear only of changes. OnFrame and OnLateStep read the stored value, so both
  // halves of a frame agree even if IsSeen changes in between.
  if (std::exchange(seen_, seen) != seen)
    Tell([&](EntityService& service) { service.SightChanged(seen); });
}

void EntityManager::Step() {
  NoticeSight();
  // Whoever waited comes before the services step, and so takes part in this same step. Without a
  // World the queue is left untouched.
  if (World)
    for (const net::SpawnRecord& record : Spawns.TakeAll()) SpawnEntity(record);
  staging_.Step(*this, States);
  const double now = Now();
  // Done before the services step, so that none of them still moves or shows what has expired.
  for (const std::uint32_t uniqueId : Expiry.TakeExpired(now)) DespawnEntity(uniqueId, false);
  Tell([&](EntityService& service) { service.Step(now, Seconds()); });
}

void EntityManager::LateStep() {
  Tell([&](EntityService& service) { service.LateStep(Now(), Seconds()); });
}

void EntityManager::OnFrame() {
  Step();
  // Stepping goes on unseen; only the showing is left out.
  if (seen_) Tell([&](EntityService& service) { service.Show(Now(), Seconds()); });
}

void EntityManager::OnLateStep() {
  LateStep();
  if (seen_) Tell([&](EntityService& service) { service.LateShow(Now(), Seconds()); });
}

void EntityManager::OnDestroyed() {
  // Unsubscribed first, so that no message can bring somebody in while or after the rest is
  // cleared.
  subscriptions_.clear();
  Clear();
}

}  // namespace world
