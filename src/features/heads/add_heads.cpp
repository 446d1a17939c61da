/*
 * Makes the features that show something about heads and hands each its services. Pointer and
 * PlayerFlags come before Plates, which is given both; the capes feature is also tied to an action
 * of the command set.
 */
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/actions/action_command_set.h"
#include "features/basics.h"
#include "features/feature_table.h"
#include "features/heads/arrivals.h"
#include "features/heads/free_pvp.h"
#include "features/heads/head_marks.h"
#include "features/heads/plates.h"
#include "features/heads/player_flags.h"
#include "features/heads/pointer.h"
#include "net/guard/guard_values.h"
#include "render/effects/effect_store.h"
#include "world/entities/entity_settings.h"

namespace features {

void AddHeads(FeatureTable& table, const Basics& basics) {
  table.Make<HeadMarks>("head marks", table.Get<render::EffectStore>(), basics.Models);
  table.Make<Arrivals>("arrivals", basics.Engine.Time(), basics.Sounds);

  const auto& pointer = table.Make<Pointer>("pointer", basics.Engine, basics.GameFolder);
  const auto& flags =
      table.Make<PlayerFlags>("flags of players", table.Get<net::GuardValueTable>());
  // Both captures are references and are read at each call, so a change of PhoneDropNames counts
  // without making Plates anew.
  const auto onPhone = [&phone = basics.Engine.Phone(),
                        &settings = table.Get<world::EntitySettings>()] {
    return phone.Identity().OnPhone || settings.PhoneDropNames;
  };
  table.Make<Plates>("plates", basics.Options, pointer, flags, onPhone);

  constexpr std::uint32_t ShowCapes = 1009;  // by the game's table of actions
  auto& capes = table.Make<FreePvp>("free fights", basics.Kit, basics.Messages, basics.Own);
  // Run toggles the window, while IsOn follows the cape: the action can be on with the window
  // shut.
  table.Get<ActionCommandSet>().Take(ShowCapes, {.Run = [&capes] { capes.ToggleWindow(); },
                                                 .IsOn = [&capes] { return capes.Worn() != 0; }});
}

}  // namespace features
