#include "combat/effects/skill_effect_player.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/engine.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/skills/running_buffs.h"
#include "features/skills/skill_info.h"
#include "features/subjects.h"
#include "render/effects/effect_store.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"

namespace features {

void AddSkills(FeatureTable& table, const Basics& basics) {
  const auto& skills = table.Make<SkillInfo>("skill information", basics.Data);
  table.Make<RunningBuffs>("running buffs", basics.Kit, skills, basics.Sounds);

  auto& shown = table.Get<render::EffectStore>();
  table.Make<RegistryJoin>("effects on bodies", [basics, &shown](world::EntityManager& registry) {
    auto& effects = registry.AddService<combat::SkillEffectPlayer>(
        combat::SkillEffectPlayer::Services{.Scope = registry,
                                            .Models = basics.Models,
                                            .Effects = shown,
                                            .Time = basics.Engine.Time(),
                                            .Dice = basics.Engine.Dice()});
    effects.Rows.SoundAtHook = [&sounds = basics.Sounds](std::string_view file, engine::Vec3 at) {
      sounds.PlaySoundAt(file, at);
    };
    registry.AddService<combat::BodySounds>(registry, basics.Models, basics.Sounds);
  });
}

}  // namespace features
