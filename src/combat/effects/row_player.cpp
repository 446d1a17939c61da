/*
 * Turns one row of an effect set into sound, camera shake, light and a visible effect on the body
 * it is meant for. Play chooses the body and calls the hooks, Show starts the effect and sets its
 * size, fades and end, and Lay then turns it or takes it off the body. Spark is a shorter way for
 * a single effect file that has no row.
 */
#include "combat/effects/row_player.h"

#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "combat/effects/effect_limits.h"
#include "engine/core/object.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_tuning.h"
#include "render/effects/world_turn.h"
#include "world/body/body_model.h"
#include "world/entities/entity_scope.h"

namespace combat {

using engine::Object;
using engine::Vec3;
using render::EffectPlayer;

namespace {

// For these places Play needs the target's body and stops without one. Lay relies on that when it
// reads stage.Target unchecked.
bool IsOnTarget(EffectPlace place) {
  using enum EffectPlace;
  return place == Target || place == TargetFacing || place == Ground;
}

// What he leaves behind is seen without him.
bool StaysOn(const SkillEffectSetRow& row) {
  using enum EffectPlace;
  return row.Attach != ActingSource && row.Attach != ActingEnd && row.Attach != Ground &&
         row.Phase != EffectPhase::Moving;
}

}  // namespace

Object* RowPlayer::Play(const SkillEffectSetRow& row, const Stage& stage) const {
  if (row.Attach == EffectPlace::Unknown || row.Flies()) return nullptr;
  // A row for the ground plays only if its sub keys hold OnGround.
  if (row.Attach == EffectPlace::Ground && !row.SubKey.Has(EffectSubKeys::OnGround)) return nullptr;
  world::BodyModel* body =
      IsOnTarget(row.Attach) ? stage.Target ? stage.Target->Body.get() : nullptr : &stage.Acting;
  if (!body) return nullptr;
  if (!row.StartSound.empty()) SoundAtHook(row.StartSound, body->Root().Position());
  if (stage.Shakes && !row.Control.empty()) ShakeCamera(row.Control, false);
  if (stage.Seen && !row.Light.empty())
    Flare(row.Light, body->UniqueId(),
          body->Root().Position() + body->Root().Rotation() * row.Offset());
  // Rows of other kinds, and unseen ones, return null here although their sound or shake has
  // already been given out. Null therefore doesn't mean that the row did nothing.
  const bool seen = stage.Seen && row.WhatKind() == SetRowKind::Effect;
  return seen ? Show(row, stage, *body) : nullptr;
}

Object* RowPlayer::Show(const SkillEffectSetRow& row, const Stage& stage,
                        world::BodyModel& body) const {
  Object& root = body.Root();
  Object* const bone = row.Bone.empty() ? nullptr : body.FindBone(row.Bone);
  Object& parent = bone ? *bone : root;
  // The size of the body goes into the effect, and a mirrored body must not make it negative. A
  // row's Scale of 0 counts as 1: on a body of size 1.5, a Scale of 0 gives 1.5 and a Scale of 2
  // gives 3.
  const float size = std::abs(root.Scale().x);
  const float scale = (row.Scale == 0 ? 1 : row.Scale) * size;
  EffectPlayer* player =
      stage.Loops ? EffectPlayer::PlayEffect(services_.Effects, row.Effect, parent, scale,
                                             row.Offset(), EffectSight)
                  : EffectPlayer::PlayEffectOneShot(services_.Effects, row.Effect, parent, scale,
                                                    row.Offset(), EffectSight);
  if (!player) return nullptr;
  player->Of = body;
  player->UnscaledBy = parent;
  player->Coarse = stage.Coarse;
  // Only an effect that stays on the body and keeps close to it may depend on the body being seen.
  // Reach and the scaled offset are added, so a small effect far from the body doesn't count as
  // close.
  player->OnlyWithBody =
      StaysOn(row) && player->Reach() + glm::length(row.Offset()) * size <= render::BodyEffectReach;
  // One fade is enough to set both, and the other is then passed as 0. The rows hold milliseconds,
  // so 500 becomes 0.5 seconds.
  if (row.FadeMs > 0 || row.FadeMs2 > 0)
    player->SetEffectFades(static_cast<float>(row.FadeMs) / 1000,
                           static_cast<float>(row.FadeMs2) / 1000);
  if (row.End > 0) player->EndEffectAfter(static_cast<float>(row.End) / 1000);
  Lay(player->Owner(), row, stage);
  return &player->Owner();
}

// Turns it as its place wants it, and leaves it there if it is to stay.
void RowPlayer::Lay(Object& effect, const SkillEffectSetRow& row, const Stage& stage) const {
  using enum EffectPlace;
  if (row.Attach == ActingSource || row.Attach == ActingEnd) return effect.SetParent(nullptr);
  if (row.Attach != TargetFacing && row.Attach != Ground) return;
  Vec3 blow = stage.Target->Position - stage.Acting.Root().Position();
  // Without the height the effect turns only about the upright axis, even if one of the two stands
  // higher.
  blow.y = 0;
  // Two bodies on the same spot give no direction to turn to.
  if (glm::length(blow) < 0.001f) return;
  // Effects look along their -z, like bodies.
  const engine::Quat along = engine::LookRotation(-blow, {0, 1, 0});
  // Built from blow and not from -blow, so it looks the opposite way to `along`.
  if (row.Attach == TargetFacing) {  // also while the struck one turns away
    effect.Add<render::WorldTurn>().Turn = engine::LookRotation(blow, {0, 1, 0});
    return effect.SetRotation(engine::LookRotation(blow, {0, 1, 0}));
  }
  effect.SetParent(nullptr);
  // The position has to be set before the next line, which reads the slope of the ground at that
  // position. The effect is first turned along the blow and then tilted with the slope.
  effect.SetPosition(services_.Scope.OnFloor(stage.Target->Position));
  effect.SetRotation(world::GroundSlopeRotation(services_.Scope.World, effect.Position()) * along);
}

std::unique_ptr<world::BodyModel> RowPlayer::LoadModel(const SkillEffectSetRow& row) const {
  std::string error;
  auto model =
      world::BodyModel::LoadBody(services_.Models, "res/" + std::string(row.Effect), error);
  if (!model) engine::LogGame(fmt::format("skill model {}: {}", row.Effect, error));
  return model;
}

void RowPlayer::Spark(std::string_view file, const world::Figure& target, Vec3 at) const {
  // It starts as a child of the body, so it goes with it, and is then moved to the given point of
  // the world.
  if (EffectPlayer* player =
          EffectPlayer::PlayEffectOneShot(services_.Effects, file, target.Body->Root())) {
    player->Of = *target.Body;
    player->UnscaledBy = target.Body->Root();
    player->Owner().SetPosition(at);
  }
}

}  // namespace combat
