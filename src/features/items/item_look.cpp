/*
 * Turns the news that an item shows itself on somebody into something visible. A net::ItemLook
 * from the session goes to ShowItemLook, which looks up the item's row and the figure and shows
 * nothing if either is missing. What another character wears becomes a change of its model and
 * ends there. The rest ends in a firework's particles or in one-shot effects picked from the item
 * effect table.
 */
#include "features/items/item_look.h"

#include <algorithm>
#include <fmt/format.h>

#include "combat/effects/particle_objects.h"
#include "combat/effects/skill_effect_player.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "net/records/entities.h"
#include "net/session/game_session.h"
#include "render/effects/effect_player.h"
#include "rules/influences.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// Of a spirit that awakes.
std::string_view NasrunEffectName(int type) {
  return type == 1 ? "EFFECT_NASRUN_NASRUN_RUN_01" : "EFFECT_NASRUN_NASRUN_RUN_02";
}

}  // namespace

void ItemLookShow::OnSession(net::GameSession& session) {
  heard_ = session.On<net::ItemLook>(
      [this](const net::ItemLook& look) { ShowItemLook(look.UniqueId, look.RefId); });
}

void ItemLookShow::ShowItemLook(std::uint32_t uniqueId, std::uint32_t itemId) {
  world::EntityManager* registry = around_.Entities.Get();
  const gamedata::ReferenceData& data = data_.Data();
  const gamedata::ObjectRow* item = data.ObjectById(itemId);
  if (!registry || !item || !item->AsItem()) return;
  const world::Figure* figure = registry->FigureOf(uniqueId);
  if (!figure) return;
  // No return here: a spirit plays its named effect and then goes through the steps below like
  // other items.
  if (rules::IsSpirit(*item))
    registry->FindService<combat::SkillEffectPlayer>()->PlayNamedEffect(
        uniqueId, NasrunEffectName(item->TypeId4));
  const bool wears = figure->Kind() == net::EntityKind::Character && item->AsItem()->Slot >= 0;
  // The own character is left out here and goes on to the effects below.
  if (wears && !registry->IsOwn(uniqueId)) {
    const auto& worn = figure->Spawn.WornItems;
    // The plus comes from what the figure wore when it spawned, matched by item id. An item that
    // isn't listed there is shown with plus 0.
    const auto known = std::ranges::find(worn, itemId, &net::WornItem::RefId);
    const std::uint8_t plus = known == worn.end() ? std::uint8_t{0} : known->Plus;
    return registry->Looks.Apply(net::WornItemChanged{uniqueId, {itemId, plus}, true});
  }
  const world::BodyModel* body = figure->Body.get();
  // This stands before the check for a body, so a firework is passed on even when the body is
  // null.
  if (rules::IsFirework(*item)) {
    registry->FindService<combat::ParticleObjects>()->ShowParticleObject(body, item->EffectSet);
    return;
  }
  if (!body) return;
  // Table rows name either a whole kind or one code name: TypeId3 3 with TypeId4 1 gives "3:1".
  // Each row that matches plays, so one item can have several effects.
  const std::string kind = fmt::format("{}:{}", item->TypeId3, item->TypeId4);
  for (const gamedata::ItemEffectRow& row : data.ItemEffects->All())
    if (row.Item == kind || row.Item == item->CodeName) {
      // A bone this body doesn't have puts the effect at the root instead of dropping it.
      engine::Object* const bone = body->FindBone(row.Bone);
      render::EffectPlayer::PlayEffectOneShot(effects_, row.Effect, bone ? *bone : body->Root());
    }
}

}  // namespace features
