/*
 * Swings the camera toward a point within five sixths of a second and then runs a follow-up.
 * Toward records the start and the change, Tick moves the view along, and End closes the turn. If
 * the player takes hold of the view, the turn stops where it is, but the follow-up still runs.
 */
#include "features/targets/view_turn.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/engine.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/platform/maths.h"
#include "world/entities/directions.h"
#include "world/player/player_controller.h"

namespace features {

void ViewTurn::Toward(engine::Vec3 somebody, float aside, std::function<void()> then) {
  constexpr float Pitch = 15;
  // Who only shows himself meanwhile keeps nobody from what he was about to do.
  if (!then && turn_) then = std::move(turn_->Then);
  // Dropped before the early return below, or an old turn would go on after its follow-up had been
  // run.
  turn_.reset();
  const world::PlayerController* player = around_.Player.Get();
  const engine::Vec3 way = player ? somebody - player->Position : engine::Vec3(0);
  // With no player, a resting camera or no level direction to turn to, the follow-up runs at once,
  // so it isn't lost.
  if (!player || player->Camera.Resting || std::hypot(way.x, way.z) < 0.001f) {
    if (then) then();
    return;
  }
  const world::OrbitCamera& view = player->Camera;
  turn_ = {now_,
           view.Yaw,
           view.Pitch,
           engine::AngleBetween(view.Yaw, world::Yaw::Of(way).Degrees + aside),
           Pitch - view.Pitch,
           std::move(then)};
}

// One that pulls the joystick isn't on it.
bool ViewTurn::IsHeld() const {
  const engine::Input& input = engine_.Inputs();
  const engine::GuiSystem& interface = engine_.Interface();
  const auto onWorld = std::ranges::count_if(input.Touches(), [&](const engine::Touch& touch) {
    return !interface.WentDownOnClaim(touch.Finger);
  });
  constexpr std::size_t Right = 1;
  // A held joystick accounts for one touch: with it, one touch gives 1 > 1 and doesn't count, a
  // second one does.
  return onWorld > (around_.Player->Controls.Joystick.Held() ? 1 : 0) ||
         input.Pointer().Held[Right];
}

void ViewTurn::End() {
  // turn_ is emptied before the follow-up runs, as that may call Toward and start a new turn,
  // which must survive. It must hold a value here.
  const auto then = std::exchange(turn_, std::nullopt)->Then;
  if (then) then();
}

void ViewTurn::Tick(double now) {
  constexpr double Length = 5.0 / 6;
  now_ = now;
  if (!turn_ || !around_.Player) return;
  if (IsHeld()) return End();
  // Capped at 1, so a late tick ends exactly on the goal instead of beyond it.
  const auto part = static_cast<float>(std::min((now - turn_->Began) / Length, 1.0));
  world::OrbitCamera& view = around_.Player->Camera;
  view.Yaw = engine::WrapAngle(turn_->Yaw + turn_->YawChange * part);
  view.Pitch = turn_->Pitch + turn_->PitchChange * part;
  if (part >= 1) End();
}

}  // namespace features
