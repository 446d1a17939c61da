/*
 * Puts the features around skills into the table and the effects on bodies into an entity
 * registry. AddSkills makes information, tickets, buffs and hawk blows at once, but wraps the
 * effects in a RegistryJoin, because they need a registry to live in. JoinEffects then adds them
 * as services of that registry, built around one SkillEffectPlayer whose parts the others share.
 * In both functions the order matters where a later object takes a reference to an earlier one.
 */
#include <cmath>

#include "combat/effects/berserk_orbs.h"
#include "combat/effects/particle_objects.h"
#include "combat/effects/skill_effect_player.h"
#include "combat/effects/skill_object_show.h"
#include "combat/hits/death_show.h"
#include "combat/looks/body_changes.h"
#include "combat/looks/hawks.h"
#include "combat/looks/lasting_looks.h"
#include "combat/looks/stall_watch.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/skills/buff_starts.h"
#include "features/skills/hawk_blows.h"
#include "features/skills/premium_tickets.h"
#include "features/skills/running_buffs.h"
#include "features/skills/skill_info.h"
#include "net/guard/guard_values.h"
#include "options/options_store.h"
#include "render/body/body_glows.h"
#include "render/effects/effect_store.h"
#include "render/scene/footprints.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/world_settings.h"

namespace features {

namespace {

// What is seen and heard on bodies, of skills and of themselves.
void JoinEffects(world::EntityManager& registry, const Basics& basics, render::EffectStore& shown,
                 const world::WorldSettings& settings) {
  // One bundle for all the effects below, so they share the same models, effect store, clock and
  // dice.
  const combat::EffectServices services{.Scope = registry,
                                        .Models = basics.Models,
                                        .Effects = shown,
                                        .Time = basics.Engine.Time(),
                                        .Dice = basics.Engine.Dice()};
  // Must be added first: the services below are handed the player itself or its Shows, Rows and
  // Traits.
  auto& effects = registry.AddService<combat::SkillEffectPlayer>(services);
  // Phones get half as many lights from hits, 2 in place of 4.
  effects.Lights.MaxHitLights = basics.Engine.Phone().Identity().OnPhone ? 2 : 4;
  // Only the sounds are captured, by reference, since basics is a parameter and the hook stays on
  // after this function returns.
  effects.Rows.SoundAtHook = [&sounds = basics.Sounds](std::string_view file, engine::Vec3 at) {
    sounds.PlaySoundAt(file, at);
  };
  registry.AddService<combat::SkillObjectShow>(services, effects.Shows);
  registry.AddService<combat::BerserkOrbs>(services, effects.Rows);
  registry.AddService<combat::DeathShow>(services, effects);
  registry.AddService<combat::BodyChanges>(registry, effects.Traits);
  // Kept in a variable because LastingLooks, added next, needs it.
  auto& watch = registry.AddService<combat::StallWatch>(registry, basics.Engine);
  registry.AddService<combat::LastingLooks>(registry, effects, basics.Engine.Time(), watch);
  registry.AddService<combat::Hawks>(registry, effects.Traits, effects.Rows);
  registry.AddService<combat::ParticleObjects>(services, effects.Shows, effects.Rows);
  registry.AddService<combat::BodySounds>(registry, basics.Models, basics.Sounds);
  registry.AddService<render::Footprints>(registry, basics.Models, basics.Engine.Time());
  // The world is looked up at each call, not once, as the registry may have none at that moment.
  // The answer is then NaN, which compares false with any height, so users must test for it and
  // not take it for a floor at 0.
  const auto floor = [&registry](engine::Vec3 point) {
    return registry.World ? registry.World->FloorAt(point) : std::nanf("");
  };
  registry.AddService<render::BodyGlows>(basics.Models, shown,
                                         render::GlowWorld{settings, basics.Options, floor});
}

}  // namespace

void AddSkills(FeatureTable& table, const Basics& basics) {
  // Skills and tickets are made before RunningBuffs, which keeps both among its services.
  const auto& skills = table.Make<SkillInfo>("skill information", basics.Data);
  auto& tickets = table.Make<PremiumTickets>("premium tickets", basics.Kit, basics.Engine.Time());
  // The table of guard values is fetched, not made, so it must have been put into the table before
  // this runs.
  table.Make<RunningBuffs>("running buffs",
                           RunningBuffs::Services{.Kit = basics.Kit,
                                                  .Skills = skills,
                                                  .Sounds = basics.Sounds,
                                                  .Tickets = tickets,
                                                  .Values = table.Get<net::GuardValueTable>(),
                                                  .Time = basics.Engine.Time()});
  table.Make<BuffStarts>("starts of buffs", basics.Engine.Time());
  // The lambda may run after AddSkills has returned, so basics is copied into it. The effect store
  // and the world settings are held by reference and must outlive it; both have to be in the table
  // already.
  table.Make<RegistryJoin>("effects on bodies", [basics, &shown = table.Get<render::EffectStore>(),
                                                 &settings = table.Get<world::WorldSettings>()](
                                                    world::EntityManager& registry) {
    JoinEffects(registry, basics, shown, settings);
  });
  table.Make<HawkBlows>("blows of hawks");
}

}  // namespace features
