/*
 * Binds attacking, picking up and inviting to the party to the features that carry them out. Each
 * action gets a Run and a MayRun, which look at the live state when they are called. They hold
 * references to the features, so these must outlive the actions.
 */
#include "app/action_links.h"

#include "app/session_owner.h"
#include "features/actions/action_command_set.h"
#include "features/feature_table.h"
#include "features/own/own_character.h"
#include "features/players/player_menu.h"
#include "features/targets/targeting.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/nearest_item.h"

namespace app {

namespace {

// By the game's table of actions.
enum Action : std::uint32_t { Attack = 1002, PickUp = 1004, InviteToParty = 1007 };

}  // namespace

void JoinActions(features::FeatureTable& features) {
  auto& actions = features.Get<features::ActionCommandSet>();
  auto& own = features.Get<features::OwnCharacterSource>();
  auto& targeting = features.Get<features::Targeting>();
  auto& players = features.Get<features::PlayerMenu>();
  // Asked for at each call, so that the actions follow the registry that the session owner has at
  // that moment.
  const auto registry = [&features] { return features.Get<SessionOwner>().Registry(); };
  const auto inWorld = [&own] { return own.IsInWorld(); };

  actions.Take(Attack, {.Run = [&targeting] { targeting.AttackTarget(); }, .MayRun = inWorld});
  actions.Take(PickUp, {.Run =
                            [&own, registry] {
                              const std::uint32_t item =
                                  world::FindItemToPickUp(*registry(), own.OwnCharacter()->Party);
                              // An item of 0 means that there is none to pick up, and then nothing
                              // is requested.
                              if (item != 0) registry()->Taps.PickupRequested(item);
                            },
                        .MayRun = inWorld});
  actions.Take(InviteToParty,
               {.Run = [&players, registry] { players.InviteToPartyById(registry()->Selected); },
                .MayRun =
                    [inWorld, registry] {
                      // The world is asked first, so the registry isn't looked at outside it. With
                      // anything but a character selected there is nobody to invite.
                      return inWorld() && world::GetEntityKind(*registry(), registry()->Selected) ==
                                              net::EntityKind::Character;
                    }});
}

}  // namespace app
