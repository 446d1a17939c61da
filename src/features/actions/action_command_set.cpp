/*
 * Holds what each numbered action does and offers it to the window and to other callers. Features
 * hand in their commands with `Take`; the constructor does so for sitting and walking. `Entries`
 * joins the rows of the game's table with the state of their commands, and `Run` carries one out
 * if its condition allows. Conditions are functions asked at the moment of use, since they depend
 * on the player's body in the world.
 */
#include "features/actions/action_command_set.h"

#include <utility>

#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/action_row.h"
#include "gamedata/tables/row_table.h"
#include "hud/hud_kit.h"
#include "net/records/movement.h"
#include "net/records/quick_slots.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

namespace {

enum Action : std::uint32_t { SitOrStand = 1000, WalkOrRun = 1001 };

}  // namespace

ActionCommandSet::ActionCommandSet(hud::HudKit& kit, gamedata::GameDataContext& data,
                                   OwnCharacterSource& own)
    : kit_(kit), data_(data), own_(own), window_(kit) {
  window_.Entries = [this] { return Entries(); };
  window_.Run = [this](std::uint32_t action) { Run(action); };
  // Looks the body up at each call, because `OnWorld` replaces the surroundings and there may be
  // no body at all. A command must not keep the pointer.
  const auto player = [this] { return around_.Player.Get(); };
  Take(SitOrStand, {.Run =
                        [player] {
                          if (auto* body = player()) body->SitOrStand();
                        },
                    .MayRun =
                        [player] {
                          const auto* body = player();
                          return body && !body->Dead && body->Spawn.RideId == 0 &&
                                 body->Spawn.StallTitle.empty();
                        },
                    .IsOn =
                        [player] {
                          const auto* body = player();
                          return body && body->Posture.Sits();
                        }});
  // There is no `MayRun`, so this action counts as enabled even without a player; that is why
  // `Run` checks the body itself.
  Take(WalkOrRun, {.Run =
                       [this, player] {
                         using enum net::WalkMode;
                         // In this block `Run` and `Walk` are walk modes: the `using enum` hides
                         // the member function `Run`. A walking body asks to run, any other to
                         // walk.
                         auto* body = player();
                         if (!body) return;
                         own_.Session().Send(net::SetWalkMode{body->Walking ? Run : Walk});
                       },
                   .IsOn =
                       [player] {
                         const auto* body = player();
                         return body && body->Walking;
                       }});
  kit.Show(window_);
}

// Whom one faces, how one stands: what an action depends on is known to it alone.
void ActionCommandSet::Tick() {
  // The conditions need not be asked for a window that nobody sees.
  if (!window_.Open) return;
  bool changed = false;
  for (auto& [action, taken] : commands_) {
    changed |= std::exchange(taken.MayRun, Enabled(action)) != taken.MayRun;
    changed |= std::exchange(taken.IsOn, IsOn(action)) != taken.IsOn;
  }
  if (changed) window_.Changed();
}

const gamedata::ActionRow* ActionCommandSet::RowOf(std::uint32_t action) const {
  return data_.Data().Actions->Find(action);
}

std::vector<hud::GridEntry> ActionCommandSet::Entries() const {
  std::vector<hud::GridEntry> entries;
  // Rows that no feature has taken over are listed too, neither enabled nor lit. A command whose
  // number has no row gets no entry, but can still be run by its number.
  for (const gamedata::ActionRow& row : data_.Data().Actions->All())
    entries.push_back({.Kind = static_cast<std::uint8_t>(net::QuickSlotKind::Action),
                       .Id = row.Id,
                       .Name = std::string(data_.LookUpText(row.NameKey)),
                       .Picture = std::string(row.IconPath),
                       .Enabled = Enabled(row.Id),
                       .Lit = IsOn(row.Id)});
  return entries;
}

// The defaults are opposite: a taken action without `MayRun` is enabled, while one without `IsOn`
// is off. An action not taken is neither.
bool ActionCommandSet::Enabled(std::uint32_t action) const {
  const auto found = commands_.find(action);
  return found != commands_.end() && (!found->second.Does.MayRun || found->second.Does.MayRun());
}
bool ActionCommandSet::IsOn(std::uint32_t action) const {
  const auto found = commands_.find(action);
  return found != commands_.end() && found->second.Does.IsOn && found->second.Does.IsOn();
}
void ActionCommandSet::Run(std::uint32_t action) const {
  constexpr int General = 1, NotPossible = 1;
  // Asks the condition anew, because the `MayRun` kept for the window may be out of date. Passing
  // it also proves that the action is in the map, so `at` cannot throw; the command still needs a
  // `Run` that is set.
  if (!Enabled(action)) return kit_.ShowGameMessage(General, NotPossible);
  commands_.at(action).Does.Run();
}

// Depends on the table alone, so an action that nobody has taken over has its picture as well.
std::string ActionCommandSet::PictureOf(std::uint32_t action) const {
  const gamedata::ActionRow* row = RowOf(action);
  return std::string(row ? row->IconPath : "");
}

}  // namespace features
