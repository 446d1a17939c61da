/*
 * Puts actions such as sitting, walking and greeting into quick slots, taps them there and checks
 * that he is seen to do them. The bar is searched for actions first; while it shows few of them, a
 * call may add one instead of tapping. Before a tap, the present state is kept and a check is
 * built from it, since a change can only be told against what was there before. Whether the action
 * is possible is worked out as well, so that a refusal in words can count as the right outcome.
 */
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/deeds.h"
#include "dice/own_things.h"
#include "engine/gui/gui_system.h"
#include "features/actions/action_command_set.h"
#include "features/npc/npc_talk.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/item_use.h"
#include "net/records/movement.h"
#include "net/records/quick_slots.h"
#include "world/entities/nearest_item.h"
#include "world/player/player_controller.h"

namespace dice {
namespace {

// By the game's table of actions.
enum Action : std::uint32_t { SitOrStand = 1000, WalkOrRun = 1001, PickUp = 1004, Greet = 4000 };
// Only these are put on the bar and tapped. Greet is the base of the gestures, so Greet + 4 is
// 4004; 4003 is left out.
constexpr std::uint32_t Actions[] = {SitOrStand, WalkOrRun, PickUp,    Greet,
                                     Greet + 1,  Greet + 2, Greet + 4, Greet + 5};
constexpr auto OfActions = static_cast<std::uint8_t>(net::QuickSlotKind::Action);

const world::PlayerController* BodyOf(Witness& see) {
  // Looked up anew on each call, because a check may run long after it was made, when the hud or
  // the body it saw is gone. Null means that there is no body now.
  hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
  return hud ? hud->World().Player.Get() : nullptr;
}

// Whether he sees himself do it, from now on; none: there is nothing to do it with.
std::function<bool()> SeenDoing(Player& player, std::uint32_t action) {
  Witness& see = player.Sees;
  // Keeps what look gives now and compares it with what it gives later. A body that has vanished
  // by then counts as a change, so the check doesn't wait for somebody who isn't there. Without a
  // body now, the empty function tells the caller to decline.
  const auto changes = [&see](auto look) -> std::function<bool()> {
    const auto* body = BodyOf(see);
    if (!body) return {};
    return [&see, look, was = look(*body)] {
      const auto* now = BodyOf(see);
      return !now || look(*now) != was;
    };
  };
  switch (action) {
    case SitOrStand:
      return changes([](const auto& body) { return body.Posture.Sits(); });
    case WalkOrRun:
      return changes([](const auto& body) { return body.Walking; });
    case PickUp: {
      // With nothing to pick up, or when he may not walk, the empty function makes the caller
      // decline before it taps.
      if (!player.MayWalk() || world::FindItemToPickUp(player.Registry(), player.Own()) == 0)
        return {};
      const auto any = [](const auto&) { return true; };
      // Picking up may start with the request itself or with going there, on foot or on horseback,
      // so one of them is enough. The watchers are made here, before the tap, so they count from
      // now on.
      return [takes = see.Asked<net::PickUp>(any), goes = see.Asked<net::Walk>(any),
              rides = see.Asked<net::RideWalk>(any), &see, words = see.Words()] {
        return takes() || goes() || rides() || see.Words() != words;  // no way may lead there
      };
    }
    default:
      // Gestures of others are heard too; only one under his own id proves that he did it.
      return see.Heard<net::EntityGesture>(
          [self = player.Registry().OwnUniqueId](const net::EntityGesture& made) {
            return made.UniqueId == self;
          });
  }
}

// By how he is seen: nobody greets from his seat, and nobody sits down on a horse.
bool MayDo(Witness& see, std::uint32_t action) {
  const auto* body = BodyOf(see);
  if (!body || action == WalkOrRun || action == PickUp) return body != nullptr;
  // On a horse neither sitting nor greeting works. On foot but seated, 1000 is still possible, as
  // it makes him stand up, while 4001 is not.
  return body->Spawn.RideId == 0 && (action == SitOrStand || !body->Posture.Sits());
}

struct Placed {
  engine::Vec2 At;
  std::uint32_t Action;
};

std::vector<Placed> ActionsInView(Player& player) {
  std::vector<Placed> all;
  for (int place = 0; place < hud::QuickSlotBar::Places; ++place) {
    // A place is a position on the bar as shown, and the slot behind it comes from the bar itself.
    // Places that can't be reached on the screen give no point and are skipped.
    const int slot = player.Hud().Quick->SlotAt(place);
    const auto record = net::RecordOf(player.Own().QuickSlots, slot);
    const engine::GuiId id("slot", static_cast<std::uint64_t>(slot));
    const auto at = player.Engine().Interface().PointOn(player.Hud(), id.In("QuickSlots"));
    // The kind has to be tested along with the value, since a value is an action's number only in
    // a slot that holds an action.
    if (at && record.Kind == OfActions &&
        std::ranges::find(Actions, record.Value) != std::end(Actions))
      all.push_back({*at, record.Value});
  }
  return all;
}

// Whoever taps an action sees himself do it; where that can't be, he reads so.
bool ActFromBar(Player& player) {
  constexpr int FirstPlace = 4;  // the draughts have those before
  constexpr std::size_t Enough = 3;
  if (!HasFreeHands(player)) return false;
  const std::vector<Placed> all = ActionsInView(player);
  // With no action in view he has to add one; with one or two he does so a third of the time; from
  // three on he only taps.
  if (all.size() < Enough && (all.empty() || player.OneIn(3))) {
    const int slot =
        player.Hud().Quick->SlotAt(player.Dice.Integer(FirstPlace, hud::QuickSlotBar::Places));
    const std::uint32_t action = *player.Any(Actions);
    player.With = fmt::format("puts {} into slot {}", action, slot);
    player.Hud().SetSlot(slot, OfActions, action);
    return true;
  }
  // The list can't be empty here, as that case has returned above, so the pick may be
  // dereferenced.
  const auto [at, action] = *player.Any(all);
  // Has to come before the tap: it remembers how he looks now.
  auto seen = SeenDoing(player, action);
  if (!seen) return false;
  const bool may = MayDo(player.Sees, action);
  player.With = fmt::format("{}", action);
  player.Tap(at);
  player.Sees.Expect(
      fmt::format("Action {} in a quick slot is {}", action, may ? "done" : "refused in words"),
      [&see = player.Sees, action, may, seen = std::move(seen), words = player.Sees.Words()] {
        // Words count only where a refusal was foreseen; an action that should work has to be
        // seen.
        if (seen() || (!may && see.Words() != words) || see.IsDisturbed()) return true;
        // If he has mounted or sat down meanwhile, what was foreseen no longer holds, and the
        // check lets it pass.
        return MayDo(see, action) != may ||
               see.Client.Get<features::NpcTalk>().NpcRef() != 0;  // a talk hides the bar
      });
  return true;
}

// On a horse, too; whoever sees it must agree where he is.
bool RideAtAWalk(Player& player) {
  const auto* body = BodyOf(player.Sees);
  if (!body || !player.Hud().Chat || !player.HasFreeHands()) return false;
  // Mounting takes a call of its own; only a later one, which finds him on the horse, switches
  // between walking and running.
  if (body->Spawn.RideId == 0)
    player.Say("!ride");
  else
    player.Get<features::ActionCommandSet>().Run(WalkOrRun);
  return true;
}

constexpr Deed Rows[] = {{"act from the bar", 24, ActFromBar}, {"ride at a walk", 2, RideAtAWalk}};

}  // namespace

std::span<const Deed> ActionDeeds() {
  return Rows;
}

}  // namespace dice
