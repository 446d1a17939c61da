/*
 * Turns the waist node of a body towards a point that may move, frame by frame, until time runs
 * out. StartWaistAim finds or adds the component on the body's root and fills it; OnFrame then
 * asks the target for its point and passes the turn from AimTurn to the poser. StopWaistAim leaves
 * the component in place but disabled, ready for another start.
 */
#include "combat/effects/waist_aim.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/bodies/body.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "world/body/body_model.h"

namespace combat {

namespace {

constexpr std::string_view Waist = "Spine_Base";
// In radians, about 100 degrees. OnFrame's angles stay within 90, so this limits just what other
// callers pass.
constexpr float MostTurn = 1.745329f;

}  // namespace

// Modes go in pairs, 1 and 2 about x, 3 and 4 about y, 5 and 6 about z; even ones turn the other
// way. Mode 4 gives axis (4 - 1) / 2 = 1, which is y, and -turn. Outside the range there is no
// turn.
engine::Quat AimTurn(int mode, float up) {
  if (mode < 1 || mode > 6) return {1, 0, 0, 0};
  const float turn = std::clamp(up, -MostTurn, MostTurn);
  engine::Vec3 axis(0);
  axis[(mode - 1) / 2] = 1;
  return glm::angleAxis(mode % 2 == 1 ? turn : -turn, axis);
}

void WaistAim::StartWaistAim(world::BodyModel& body, int mode, float heightOffset, Target target,
                             float seconds) {
  engine::Body* const poser = body.Poser();
  const int waist = poser ? poser->FindNode(Waist) : -1;
  if (mode == 0 || !target || waist < 0 || seconds <= 0) return StopWaistAimOn(body);
  auto* aim = body.Root().Find<WaistAim>();
  if (!aim) aim = &body.Root().Add<WaistAim>();
  aim->body_ = *poser;
  aim->waist_ = waist;
  aim->mode_ = mode;
  aim->heightOffset_ = heightOffset;
  aim->target_ = std::move(target);
  aim->until_ = aim->OwnEngine().Time().Time() + seconds;
  // Needed when the component is reused, as an earlier stop has disabled it.
  aim->SetEnabled(true);
}

void WaistAim::StopWaistAimOn(world::BodyModel& body) {
  if (auto* aim = body.Root().Find<WaistAim>()) aim->StopWaistAim();
}

void WaistAim::StopWaistAim() {
  if (body_) body_->ClearTurns();
  // Lets go of whatever the target function holds on to.
  target_ = nullptr;
  SetEnabled(false);
}

void WaistAim::OnFrame() {
  const auto point = target_ ? target_() : std::nullopt;
  if (!body_ || !point || OwnEngine().Time().Time() >= until_) return StopWaistAim();
  const engine::Vec3 way = *point - Owner().Position();
  // The offset is added to the height difference: a way of (3, 0, 4) with offset 5 gives atan2(5,
  // 5), 45 degrees up.
  const float up = std::atan2(way.y + heightOffset_, std::hypot(way.x, way.z));
  body_->SetTurn(waist_, AimTurn(mode_, up));
}

}  // namespace combat
