/*
 * Joins used and worn things to the sounds and effects that go with them. The cues and the item
 * use know nothing of the world: they call back into here, where the registry and its effect
 * player are looked up anew each time. An effect asked for without a world is therefore just left
 * out.
 */
#include "app/item_cues_links.h"

#include "app/session_owner.h"
#include "app/tornvale_app.h"
#include "combat/effects/skill_effect_player.h"
#include "features/items/item_cues.h"
#include "features/items/item_use.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/object_row.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"

namespace app {

void MakeItemCues(TornvaleApp& app) {
  features::FeatureTable& all = app.Features;
  auto& cues = all.Make<features::ItemCues>("cues of things", all.Get<gamedata::GameDataContext>(),
                                            all.Get<features::OwnCharacterSource>(),
                                            all.Get<render::SoundPlayer>());
  // On the own body, while there is a world.
  const auto withEffects = [&all](const auto& show) {
    // There is no registry before the first session, and it may lack an effect player; in both
    // cases nothing is shown.
    const world::EntityManager* registry = all.Get<SessionOwner>().Registry();
    if (auto* effects = registry ? registry->FindService<combat::SkillEffectPlayer>() : nullptr)
      show(*effects, registry->OwnUniqueId);
  };
  // Each callback keeps its own copy of the helper, which holds only a reference to the table and
  // so may outlive this function.
  cues.PlayEffect = [withEffects](std::string_view name) {
    withEffects([&](auto& effects, std::uint32_t own) { effects.PlayNamedEffect(own, name); });
  };
  // Must already be in the table, unlike the cues, which are made here.
  auto& use = all.Get<features::ItemUse>();
  use.PlayPotion = [&cues] { cues.PlayPotion(); };
  use.Used = [withEffects](const gamedata::ObjectRow& item) {
    withEffects([&](auto& effects, std::uint32_t own) { effects.ShowItemEffect(own, item.Id); });
  };
}

}  // namespace app
