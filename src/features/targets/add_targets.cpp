/*
 * Sets up what has to do with targets: which entities are seen, whose side they are on, and how
 * the player aims at them. The features are made once in the table, while the sight is joined to a
 * registry of entities whenever one is handed to the callback. At the end, attacking and picking
 * up are entered as actions that may run only in the world.
 */
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/pick_ups.h"
#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "features/skills/running_buffs.h"
#include "features/targets/own_side.h"
#include "features/targets/target_mode.h"
#include "features/targets/target_watch.h"
#include "features/targets/targeting.h"
#include "features/targets/view_over_heads.h"
#include "features/targets/view_turn.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "render/scene/body_culling.h"
#include "render/scene/target_ring.h"
#include "rules/pets.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_visibility.h"
#include "world/terrain/view_state.h"

namespace features {

namespace {

// By the game's table of actions.
enum Action : std::uint32_t { Attack = 1002, PickUp = 1004 };

void JoinSight(world::EntityManager& registry, const Basics& basics) {
  // The explicit return type hands out a reference to the current options. A lambda without it
  // would return a copy at each call.
  auto& sight = registry.AddService<world::EntityVisibility>(
      registry, [&options = basics.Options]() -> const auto& { return options.Current(); });
  sight.IsEnemy = [&targets = registry.Targets](const net::SpawnRecord& player) {
    return targets.IsEnemy(player);
  };
  sight.CosKindOf = [&data = basics.Data](std::uint32_t refId) {
    const gamedata::ReferenceData& tables = data.Data();
    const gamedata::ObjectRow* pet = tables.ObjectById(refId);
    // An id that the tables don't know gives 0.
    return pet ? pet->CosKind() : 0;
  };
  registry.Side.IsCart = [&data = basics.Data](std::uint32_t refId) {
    const gamedata::ObjectRow* pet = data.Data().ObjectById(refId);
    return pet && rules::PetKindOf(*pet) == rules::PetKind::Transport;
  };
  // The registry and the sight refer to each other from here on: the sight asks it who is an
  // enemy, and it asks the sight who is hidden.
  registry.IsEntityHidden = [&sight](const net::SpawnRecord& one) {
    return sight.IsEntityHidden(one);
  };
}

}  // namespace

void AddTargets(FeatureTable& table, const Basics& basics) {
  const auto& settings = table.Get<world::EntitySettings>();
  const auto& view = table.Get<world::ViewState>();
  // The callback outlives this call, so it keeps its own copy of basics. The settings and the view
  // are held by reference and have to live as long as it does.
  table.Make<RegistryJoin>("sight", [basics, &settings, &view](world::EntityManager& registry) {
    JoinSight(registry, basics);
    // JoinSight has to come first, since it adds the service that is looked up here.
    registry.FindService<world::EntityVisibility>()->HideOthers = settings.HideOthers;
    registry.AddService<render::TargetRing>(registry, basics.Models);
    if (!basics.Models.Settings().NoCulling)
      registry.Owner().Add<render::BodyCulling>(registry, view);
  });
  table.Make<OwnSide>("own side", table.Get<PetList>(), table.Get<OwnServants>());
  table.Make<TargetMode>("target mode", basics.Kit, basics.Data, basics.Engine.Stored());
  table.Make<TargetWatch>("target", basics.Kit, table.Get<RunningBuffs>());
  table.Make<ViewTurn>("view", basics.Engine);
  table.Make<ViewOverHeads>("view over heads");
  auto& targeting = table.Make<Targeting>("targeting", basics.Kit, basics.Engine.Inputs(),
                                          basics.Engine.Phone().Folders().AppData / "art");

  targeting.RideAttack = [&orders = table.Get<PetOrders>()](std::uint32_t target) {
    return orders.RideAttack(target);
  };
  auto& actions = table.Get<ActionCommandSet>();
  // Asks for the session at each use, since it may enter or leave the world after this setup.
  const auto inWorld = [&own = basics.Own] { return own.Session().IsInWorld(); };
  actions.Take(Attack, {.Run = [&targeting] { targeting.AttackTarget(); }, .MayRun = inWorld});
  // PickUps is looked up now and not when the action runs, so it has to be in the table already.
  actions.Take(PickUp,
               {.Run = [&ups = table.Get<PickUps>()] { ups.PickUpNearest(); }, .MayRun = inWorld});
}

}  // namespace features
