/*
 * Makes the features around items and joins them to each other by callbacks. Order matters: the
 * use of things and the moves under way come before the bag, which is handed both, and the
 * transfers and weapon sets come after. What needs the world's entities waits in a RegistryJoin
 * until a registry is handed to it. The callbacks hold references, so what they refer to must live
 * as long as they can be called. The server time, guard values and effect store are fetched, not
 * made, and so have to be in the table first.
 */
#include "combat/effects/skill_effect_player.h"
#include "engine/core/engine.h"
#include "engine/input/input.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/items/bag.h"
#include "features/items/bag_transfers.h"
#include "features/items/item_cues.h"
#include "features/items/item_info.h"
#include "features/items/item_look.h"
#include "features/items/item_use.h"
#include "features/items/moves_under_way.h"
#include "features/items/pick_ups.h"
#include "features/items/tidying.h"
#include "features/items/weapon_sets.h"
#include "features/own/own_character.h"
#include "features/own/server_time.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "net/guard/guard_values.h"
#include "render/effects/effect_store.h"
#include "render/sound/drop_sounds.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"

namespace features {

namespace {

// What is heard and seen of things that are used and worn. Effects show on the own body, while
// there is one.
void AddCues(FeatureTable& table, const Basics& basics, ItemUse& use) {
  // The potion cue needs no world and is joined at once; the effects wait for the registry.
  auto& cues = table.Make<ItemCues>("cues of things", basics.Data, basics.Own, basics.Sounds);
  use.PlayPotion = [&cues] { cues.PlayPotion(); };
  table.Make<RegistryJoin>("effects of things", [&cues, &use](world::EntityManager& registry) {
    // Used without a check: the skill effect player must be a service of the registry before this
    // join runs.
    auto& effects = *registry.FindService<combat::SkillEffectPlayer>();
    cues.PlayEffect = [&](std::string_view name) {
      // The own id is read at each call, not when joined, so the effect goes to the body that is
      // the own one by then.
      return effects.PlayNamedEffect(registry.OwnUniqueId, name);
    };
    use.Used = [&](const gamedata::ObjectRow& item) {
      // All who see a firework are told of it, the own client too.
      if (!rules::IsFirework(item)) effects.ShowItemEffect(registry.OwnUniqueId, item.Id);
    };
  });
}

}  // namespace

void AddItems(FeatureTable& table, const Basics& basics) {
  auto& use = table.Make<ItemUse>("use of things", basics.Kit, basics.Data);
  auto& moves = table.Make<MovesUnderWay>("moves under way");
  auto& bag = table.Make<Bag>("bag", Bag::Services{.Kit = basics.Kit,
                                                   .Data = basics.Data,
                                                   .Own = basics.Own,
                                                   .Use = use,
                                                   .Models = basics.Models,
                                                   .Tables = basics.Tables,
                                                   .Moves = moves,
                                                   .Time = table.Get<ServerTime>()});
  bag.Pages = [&values = table.Get<net::GuardValueTable>()] {
    // A value that the server hasn't given counts as 0 pages.
    return values.GuardValueOf(net::GuardFeature::InventoryPages).value_or(0);
  };
  bag.IsMarked = [&own = basics.Own, &tables = basics.Tables,
                  &values = table.Get<net::GuardValueTable>()](const net::InventoryItem& item) {
    const net::OwnCharacterState* state = own.OwnCharacter();
    // Marks are on while the guard value is missing or 0, and any other value turns them off. The
    // comparison with worn things comes last, so it is skipped when no mark could be shown.
    return state && values.GuardValueOf(net::GuardFeature::BetterMarksOff).value_or(0) == 0 &&
           rules::IsBetterThanWorn(*state, tables, item);
  };
  // Given the same moves as the bag, so both go by one record of what is on its way.
  auto& transfers = table.Make<BagTransfers>("transfers", basics.Kit, basics.Own, moves);
  transfers.NameOf = [&data = basics.Data](const net::InventoryItem& item) {
    return ItemName(data, item);
  };
  transfers.Rests = [&kit = basics.Kit] { return kit.WindowsHoldThings(); };
  // Set here and not with the bag's other callbacks, because the transfers have to exist first.
  bag.TakeFromOther = [&transfers](const hud::ItemDragState::Cargo& cargo, int slot) {
    transfers.Drop(cargo, {}, slot);
  };
  table.Make<Tidying>("tidying", basics.Kit, basics.Own, basics.Tables);
  table.Make<PickUps>("pick-ups", basics.Kit);
  // The keys are read whenever this is asked, so either Shift counts as it is held at that moment.
  basics.Kit.Drag.SplitModifierHeld = [&input = basics.Engine.Inputs()] {
    return input.IsHeld(engine::Key::LeftShift) || input.IsHeld(engine::Key::RightShift);
  };
  table.Make<WeaponSets>("weapon sets", basics, bag);
  AddCues(table, basics, use);
  table.Make<ItemLookShow>("looks of items", basics.Data, table.Get<render::EffectStore>());
  table.Make<RegistryJoin>("sounds of drops", [&sounds = basics.Sounds](auto& registry) {
    // The word template is needed because the type of registry is deduced; without it the < would
    // be read as a comparison.
    registry.template AddService<render::DropSounds>(sounds);
  });
}

}  // namespace features
