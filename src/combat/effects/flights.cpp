/*
 * Sends effects through the air and holds back blows until they land. Expect opens an entry for a
 * use and a target; Launch and the landing callback then count in it, and KeepWaitingForHit
 * compares the counts. Expect has to come before Launch, as a launch without an entry is counted
 * nowhere. Movers that have finished are gathered by Step and taken again by Fly, so a later
 * flight can reuse the object and perhaps its model.
 */
#include "combat/effects/flights.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <optional>

#include "combat/effects/cast_effects.h"
#include "combat/effects/effect_limits.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "gamedata/tables/object_row.h"
#include "render/effects/effect_player.h"
#include "render/flight/effect_mover.h"
#include "world/body/body_model.h"
#include "world/entities/entity_scope.h"
#include "world/entities/worn_look.h"

namespace combat {

using engine::Vec3;
using world::Figure;

namespace {

constexpr float UsualSpeed = 300, GreatestSpeed = 100'000;

// One fixed speed for reckoning ahead, where PickSpeed may draw a random one. Limits of 0 and 400
// give 400, 200 and 400 give 200, and two zeros give 300.
float NominalSpeed(const SkillEffectSetRow& row) {
  const float most = std::max(row.SpeedMin, row.SpeedMax);
  if (most <= 0) return UsualSpeed;
  return row.SpeedMin > 0 ? row.SpeedMin : most;
}

Vec3 MiddleOf(const Figure& figure) {
  return figure.Position + Vec3(0, figure.PlateHeight / 2, 0);
}

// Where it leaves whoever acts.
Vec3 StartOf(const Figure& caster, const SkillEffectSetRow& row) {
  const engine::Object& root = caster.Body->Root();
  const engine::Object* bone = row.Bone.empty() ? nullptr : caster.Body->FindBone(row.Bone);
  // The offset turns and grows with the body, even where the start is a bone.
  return (bone ? bone->Position() : root.Position()) +
         root.Rotation() * (row.Offset() * std::abs(root.Scale().x));
}

}  // namespace

// What is in the air still lands.
Flights::~Flights() {
  // Nobody is left to take a resting mover again, so those in the air must not come to rest.
  for (const InAir& one : air_)
    if (one.Mover) one.Mover->Rests = false;
  for (const auto& one : rested_)
    if (one) one->Owner().Destroy();
}

float Flights::TravelTime(const SkillEffectSetRow& row, Vec3 from, Vec3 to) {
  if (!row.Flies()) return 0;
  const float way = glm::distance(from, to) / NominalSpeed(row);
  // The limit covers only the way, not the delay. 600 units at 300 a second after 500 ms take 2.5
  // seconds, unless LongestFlight is shorter than 2.
  return static_cast<float>(row.DelayMs) / 1000 +
         std::min(way, static_cast<float>(render::EffectMover::LongestFlight));
}

float Flights::PickSpeed(const SkillEffectSetRow& row) const {
  const float least = std::clamp(row.SpeedMin, 0.0f, GreatestSpeed);
  // A SpeedMin of 1 or less counts as unset: 0 and 500 draw from 300 to 500. Equal limits of 400
  // give 400 without a draw.
  const float from = least > 1 ? least : UsualSpeed, to = std::max(least, row.SpeedMax);
  return to > from ? services_.Dice.Float(from, std::min(to, GreatestSpeed)) : from;
}

Flights::Way* Flights::Find(std::uint32_t use, std::uint32_t targetId) {
  const auto found = std::ranges::find_if(
      ways_, [&](const Way& way) { return way.Use == use && way.TargetId == targetId; });
  return found == ways_.end() ? nullptr : &*found;
}

void Flights::Expect(std::uint32_t use, std::uint32_t targetId, double until) {
  // A second call for the same pair keeps its counts and can only move the end later.
  if (Way* way = Find(use, targetId))
    way->Until = std::max(way->Until, until);
  else
    ways_.push_back({.Use = use, .TargetId = targetId, .Until = until});
}

// What runs ahead comes for all who are struck.
void Flights::Count(std::uint32_t use, std::uint32_t targetId, int Way::*what) {
  for (Way& way : ways_) {
    // A target of 0 matches all entries of this use.
    if (way.Use != use || (targetId != 0 && way.TargetId != targetId)) continue;
    ++(way.*what);
    if (what == &Way::Landed) way.LandedAt = services_.Time.Time();
  }
}

Flights::State Flights::FlightState(std::uint32_t use, std::uint32_t targetId) const {
  const auto way = std::ranges::find_if(
      ways_, [&](const Way& one) { return one.Use == use && one.TargetId == targetId; });
  if (way == ways_.end()) return {};
  // Also the answer before anything was launched, since only a landing sets the time.
  if (way->LandedAt < 0) return {.Name = "air"};
  return {"landed", services_.Time.Time() - way->LandedAt};
}

bool Flights::KeepWaitingForHit(std::uint32_t use, std::uint32_t targetId) {
  Way* const way = Find(use, targetId);
  // Step removes an entry when its time is up, so a lost flight can't hold a blow for ever.
  if (!way) return false;
  // One arrow frees all blows, several free one each.
  if (way->Launched == 0 || way->Landed < std::min(way->Shown + 1, way->Launched)) return true;
  ++way->Shown;
  return false;
}

void Flights::LandFlights(std::uint32_t use, std::uint32_t targetId) {
  if (Way* way = Find(use, targetId)) {
    // Frees the blows before the movers arrive. These still call back when they land, so Landed
    // may end up above Launched, which does no harm to the comparison.
    way->Landed = way->Launched;
    way->LandedAt = services_.Time.Time();
  }
  for (const InAir& one : air_)
    if (one.Use == use && one.TargetId == targetId && one.Mover) one.Mover->LockTarget();
}

void Flights::Launch(const CastStage& cast, const SkillMotionRow* motion,
                     const SkillEffectSetRow& row, std::uint32_t targetId, bool seen) {
  Count(cast.Use, targetId, &Way::Launched);
  // What can't fly counts as landed at once, or its blow would wait until the entry runs out.
  if (!Fly(cast, motion, row, targetId, seen)) Count(cast.Use, targetId, &Way::Landed);
}

bool Flights::Fly(const CastStage& cast, const SkillMotionRow* motion, const SkillEffectSetRow& row,
                  std::uint32_t targetId, bool seen) {
  constexpr float Thousand = 1000;
  const Figure* const caster = services_.Scope.FigureOf(cast.CasterId);
  const Figure* const target = services_.Scope.FigureOf(targetId);
  // FlightAhead has two forms: with a Travel it runs straight on and needs no target, without one
  // it falls onto the target from the row's offset.
  const bool ahead = row.Attach == EffectPlace::FlightAhead && row.Travel > 0;
  if (!caster || !caster->Body || (!target && !ahead)) return false;
  const engine::Object& root = caster->Body->Root();
  if (!row.StartSound.empty()) rows_.SoundAtHook(row.StartSound, root.Position());
  if (seen && !row.Light.empty()) rows_.Flare(row.Light, cast.CasterId, StartOf(*caster, row));

  const bool falls = row.Attach == EffectPlace::FlightAhead && !ahead;
  const Vec3 from = falls ? target->Position + row.Offset() : StartOf(*caster, row);
  // Turn is in degrees around the upright axis, applied before the body's own rotation; 0 is
  // straight ahead of him.
  const Vec3 front =
      root.Rotation() * glm::angleAxis(glm::radians(row.Turn), Vec3(0, 1, 0)) * Vec3(0, 0, -1);
  const Vec3 to = ahead   ? caster->Position + front * row.Travel + row.Offset()
                  : falls ? target->Position
                          : MiddleOf(*target);

  render::FlightPlan plan;
  plan.Speed = PickSpeed(row);
  plan.ArcHeight = row.Arc / Thousand;
  // A spread below 1 isn't drawn at random but uses TiltMin.
  plan.ArcTilt =
      row.TiltMax - row.TiltMin >= 1 ? services_.Dice.Float(row.TiltMin, row.TiltMax) : row.TiltMin;
  plan.StartDelay = static_cast<float>(row.DelayMs) / Thousand;
  plan.FaceTravel = true;
  plan.Wanders = row.Motion == "MOV_HWAN";
  plan.FadeOut = static_cast<float>(row.FadeMs) / Thousand;
  plan.EndMode = static_cast<float>(row.EndMode);
  plan.ImpactEffect = seen ? row.Impact : std::string_view();
  plan.ImpactTurn = world::RootRotation(caster->Facing);
  if (ahead && seen) {
    plan.PuffSpacing = row.Spacing;
    plan.PuffEffect = row.Effect;
    plan.PuffScale = row.Scale == 0 ? 1 : row.Scale;
  }
  // The others fly to the point worked out above, even if the target walks away meanwhile.
  const bool follows = !ahead && !falls && row.NoFollow == 0 && row.Attach != EffectPlace::Target;
  const auto live = [&scope = services_.Scope, targetId]() -> std::optional<Vec3> {
    const Figure* one = scope.FigureOf(targetId);
    return one ? std::optional(MiddleOf(*one)) : std::nullopt;
  };
  // A mover that flew before still has its old aim, place and callback, so all of these are set
  // anew below.
  render::EffectMover* const again = TakeRested();
  engine::Object& flying = again ? again->Owner() : root.OwnScene().Create("flight");
  flying.SetPosition(from);
  flying.SetRotation(root.Rotation());
  auto aim = follows ? render::EffectMover::Target(live) : render::EffectMover::Target();
  if (again) again->FlyAgain(std::move(plan), to, std::move(aim));
  render::EffectMover& mover = again ? *again
                                     : flying.Add<render::EffectMover>(
                                           services_.Effects, std::move(plan), to, std::move(aim));
  mover.Rests = true;
  // It may outlive both the table and those who wait for it.
  mover.Landed = [self = engine::Handle(*this), use = cast.Use, targetId, shakes = cast.Shakes,
                  sound = std::string(row.ArrivalSound),
                  control = std::string(row.Control)](std::optional<Vec3> at) {
    if (!self) return;
    // Counted before the place is looked at, so a flight that ends without one frees its blow too.
    self->Count(use, targetId, &Way::Landed);
    if (!at) return;
    if (!sound.empty()) self->rows_.SoundAtHook(sound, *at);
    if (shakes) self->rows_.ShakeCamera(control, true);
  };
  if (!seen) mover.Model.reset();
  air_.push_back({cast.Use, targetId, mover});
  if (seen && !Show(flying, mover, *caster, motion, row)) {
    flying.Destroy();
    // False would make Launch count a second landing.
    return true;  // which lands it
  }
  mover.StepNow();
  return true;
}

// A model, the caster's own weapon, or an effect.
bool Flights::Show(engine::Object& flying, render::EffectMover& mover, const Figure& caster,
                   const SkillMotionRow* motion, const SkillEffectSetRow& row) const {
  std::string path;
  // An empty path means that an effect is played instead of a model.
  if (row.Effect.ends_with(".bsr")) path = "res/" + std::string(row.Effect);
  if (row.WhatKind() == SetRowKind::Weapon)
    for (const world::WornItem& worn : world::WornItemsOf(caster.Spawn, services_.Models))
      if (worn.Slot == world::WeaponSlot) path = world::ModelPathOf(*worn.Item);
  const float size = std::abs(caster.Body->Root().Scale().x) * (row.Scale == 0 ? 1 : row.Scale);
  // A model with the same path is kept, which saves loading it again for the next arrow.
  if (mover.Model && mover.Model->Path() != path) mover.Model.reset();  // of its last flight
  if (!path.empty()) {
    std::string error;
    if (!mover.Model) mover.Model = world::BodyModel::LoadBody(services_.Models, path, error);
    if (!mover.Model) {
      engine::LogGame(fmt::format("skill model {}: {}", path, error));
      return false;
    }
    mover.Model->Root().SetParent(&flying, engine::Object::Keep::LocalValues);
    mover.Model->Root().SetLocalScale(Vec3(size));
  } else {
    auto* effect = render::EffectPlayer::PlayEffect(services_.Effects, row.Effect, flying, size,
                                                    Vec3(0), EffectSight);
    if (!effect) return false;
    effect->Driven = true;
    if (row.FadeMs > 0) {
      const float fade = static_cast<float>(row.FadeMs) / 1000;
      effect->SetEffectFades(fade, fade);
    }
  }
  // Force and tail come on top of the model or effect, and only for arrows.
  if (motion && row.Control.starts_with("SCT_ARROW"))
    for (const std::string_view extra : {motion->ArrowForce, motion->ArrowTail})
      if (!extra.empty())
        render::EffectPlayer::PlayEffect(services_.Effects, extra, flying, size, Vec3(0),
                                         EffectSight);
  return true;
}

void Flights::Step(double now) {
  std::erase_if(ways_, [now](const Way& way) { return now >= way.Until; });
  std::erase_if(air_, [this](const InAir& one) {
    // A mover whose object is switched off has finished and can be reused. If the handle is empty,
    // only the entry goes.
    if (one.Mover && one.Mover->Owner().ActiveSelf()) return false;
    if (one.Mover) rested_.push_back(one.Mover);
    return true;
  });
}

render::EffectMover* Flights::TakeRested() {
  while (!rested_.empty()) {
    render::EffectMover* const one = rested_.back().Get();  // none: its scene was cleared
    rested_.pop_back();
    if (one) return one;
  }
  return nullptr;
}

void Flights::Forget(std::uint32_t uniqueId) {
  // Only the waiting ends here. A flight that follows him finds nobody from now on.
  std::erase_if(ways_, [uniqueId](const Way& way) { return way.TargetId == uniqueId; });
  if (services_.Scope.IsOwn(uniqueId)) Clear();  // the place was left
}

void Flights::Clear() {
  // Cleared first, so that landings told while the movers are destroyed find no entry.
  ways_.clear();
  for (const InAir& one : air_)
    if (one.Mover) one.Mover->Owner().Destroy();
  // Resting movers are kept for later flights; only their models are let go.
  for (const auto& one : rested_)
    if (one) one->Model.reset();
}

}  // namespace combat
