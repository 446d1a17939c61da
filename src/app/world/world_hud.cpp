/*
 * Keeps one interface object for all worlds and only joins it to each world and parts it again. It
 * is made inactive, the features fill its callbacks, and shows_ then tells whether a world is on.
 * That flag decides whether Hud gives the interface out and whether its windows may hide the
 * world.
 */
#include "app/world/world_hud.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <utility>

#include "app/start/launch_switches.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "features/feature_table.h"
#include "hud/game_hud.h"
#include "world/terrain/view_state.h"

namespace app {

WorldHud::WorldHud(const Services& services)
    : services_(services),
      hud_(services.Objects.Create("Hud").Add<hud::GameHud>(services.Data, &services.View)) {
  // hud_ is a plain reference, so its object must not go when the scene is cleared.
  hud_.Owner().SurviveClear(true);
  hud_.Owner().SetActive(false);
}

hud::HudKit& WorldHud::Kit() const {
  return hud_;
}
hud::GameHud* WorldHud::Hud() const {
  return shows_ ? &hud_ : nullptr;
}

// Nothing is silently neutral: what nobody answers is said once.
void WorldHud::FillHud() {
  services_.Features.OnHud(hud_);
  // Asked after the features have had their turn, else every callback would count as unanswered.
  const auto unfilled = hud_.UnfilledCallbacks();
  if (!unfilled.empty())
    engine::LogGame(fmt::format("Nobody answers {}", fmt::join(unfilled, ", ")));
}

void WorldHud::AssembleWorldHud(const world::Surroundings& around) {
  hud_.EnterWorld(around);
  shows_ = true;
  services_.Switches.Reach(SwitchMoment::HudBuilt);
}

void WorldHud::OnOtherCharacter() {
  hud_.ForgetCharacter();
}

void WorldHud::Tick() {
  services_.View.WorldHidden = shows_ && !hud_.UiHidden && hud_.Windows.HidesWorld();
}

void WorldHud::OnLeaveWorld() {
  // A second call, or one without a world, does nothing.
  if (!std::exchange(shows_, false)) return;
  hud_.LeaveWorld();
  services_.View.WorldHidden = false;
}

}  // namespace app
