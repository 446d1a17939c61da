#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/log/few_failures.h"
#include "world/entities/attachments.h"
#include "world/entities/body_resizes.h"
#include "world/entities/crest_cache.h"
#include "world/entities/entity_bodies.h"
#include "world/entities/entity_looks.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_settings.h"
#include "world/entities/entity_states.h"
#include "world/entities/entity_targets.h"
#include "world/entities/ground_tilt.h"
#include "world/entities/head_countdowns.h"
#include "world/entities/item_expiry.h"
#include "world/entities/movement_sync.h"
#include "world/entities/registry_staging.h"
#include "world/entities/riders.h"
#include "world/entities/skill_objects.h"
#include "world/entities/spawn_queue.h"
#include "world/entities/world_taps.h"

namespace net {
class GameSession;
struct RideChanged;
}  // namespace net

namespace world {

// Everyone and everything that the server announces near the player. Makes, joins and steps the
// services that do the work; each keeps its own state, and forgets an id when told here. On the
// object "Entities" from the first session on, whose messages it hears before the features do;
// emptied with each leaving.
class EntityManager : public engine::Component, public EntityScope {
 public:
  static constexpr int FrameOrder = -50;  // after what has arrived, before the player

  EntityManager(engine::Engine& engine, ModelStore& models, const EntitySettings& settings);
  ~EntityManager() override;

  void OnSession(net::GameSession& session);
  void SetOwnUniqueId(std::uint32_t uniqueId);
  // Who the own character is in this world, until that is left.
  void SetOwnFigure(Figure& own);

  // Waits while there's no world. One that is there already comes anew.
  void SpawnOrQueue(const net::SpawnRecord& record);
  // `shown`: the server said so, not we.
  void DespawnEntity(std::uint32_t uniqueId, bool shown);
  void Clear();  // also lets go of the world
  // The own character has no mount any more, whether a server has said so or not.
  void GetOff();

  SpawnQueue Spawns;
  MovementSync Movement{*this};
  EntityStates States{*this};
  ItemExpiry Expiry;
  EntityBodies Bodies;
  EntityLooks Looks;
  BodyResizes Resizes{*this};
  GroundTilt Tilt;
  world::Riders Riders{*this};
  Attachments Attached;
  HeadCountdowns Countdowns;
  SkillObjects Skills;
  CrestCache& GetCrestStore() { return crests_; }
  EntityTargets Targets;
  WorldTaps Taps;

  // For other rooms: steps with the others, and ends with the registry.
  template <class Service, class... Arguments>
  Service& AddService(Arguments&&... arguments) {
    auto made = std::make_unique<Service>(std::forward<Arguments>(arguments)...);
    Service& service = *made;
    added_.push_back(std::move(made));
    services_.push_back({&service});
    return service;
  }
  template <class Service>
  Service* FindService() const {  // null unless somebody added it
    for (const auto& added : added_)
      if (auto* found = dynamic_cast<Service*>(added.get())) return found;
    return nullptr;
  }

  // What moves, in and without frames; the late part follows the own character's step.
  void Step();
  void LateStep();

  void OnCreated() override;
  void OnFrame() override;
  void OnLateStep() override;
  void OnDestroyed() override;

 private:
  struct Row {
    EntityService* Service;
    engine::FewFailures Failures;
  };
  // Each service alone: a failing one stops no other.
  template <class Call>
  void Tell(const Call& call);
  void SpawnEntity(const net::SpawnRecord& record);
  void ChangeRide(const net::RideChanged& ride);
  void JoinTaps();
  void BodyCame(Figure& figure);
  void NoticeSight();
  double Now() const;
  float Seconds() const;  // since the last step

  engine::Engine& engine_;
  ModelStore& models_;
  RegistryStaging staging_;
  CrestCache crests_{*this};
  std::vector<Row> services_;
  std::vector<std::unique_ptr<EntityService>> added_;
  std::vector<engine::Subscription> subscriptions_;
  bool seen_ = true;  // as the services know
};

}  // namespace world
