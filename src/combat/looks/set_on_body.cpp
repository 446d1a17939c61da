#include "combat/looks/set_on_body.h"

#include <algorithm>
#include <fmt/format.h>

#include "combat/effects/row_player.h"
#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/log/log.h"
#include "render/effects/effect_player.h"
#include "world/body/body_model.h"

namespace combat {

using engine::Object;
using render::EffectPlayer;
using world::Figure;

SetOnBody::SetOnBody(const RowPlayer& player, const engine::Clocks& time, Look look, Figure& on)
    : player_(player), time_(time), look_(std::move(look)), place_(on.Position) {
  Show(on);
}

SetOnBody::~SetOnBody() {
  for (const Shown& one : shown_)
    if (one.Effect) one.Effect->Destroy();
}

void SetOnBody::Show(Figure& on) {
  using enum EffectPhase;
  const Rows rows = look_.Ask();
  const bool others = look_.ByOthers && std::ranges::find(rows, OthersLasting,
                                                          &SkillEffectSetRow::Phase) != rows.end();
  for (const SkillEffectSetRow& row : rows) {
    if (row.AtEnd() || (row.Phase != Moving && row.Phase != (others ? OthersLasting : Lasting)))
      continue;
    if (row.WhatKind() == SetRowKind::Model) {
      if (!row.IsHawk()) Hang(row, *on.Body);  // hawks have a life of their own
      continue;
    }
    if (Object* shown = player_.Play(row, {.Acting = *on.Body, .Target = &on, .Loops = true}))
      shown_.push_back({*shown, row.Phase == Moving});
  }
}

void SetOnBody::Hang(const SkillEffectSetRow& row, const world::BodyModel& body) {
  auto model = player_.LoadModel(row);
  if (!model) return;
  Object* const bone = row.Bone.empty() ? nullptr : body.FindBone(row.Bone);
  Object& root = model->Root();
  root.SetParent(bone ? bone : &body.Root(), Object::Keep::LocalValues);
  root.SetLocalPosition(row.Offset());
  if (row.Scale > 0) root.SetLocalScale(engine::Vec3(row.Scale));
  models_.push_back(std::move(model));
}

void SetOnBody::Follow(Figure& of) {
  for (const auto& model : models_)
    model->SetSight(world::BodyModel::Sight::Presence, of.Body->Alpha());
  FollowSteps(of);
  if (time_.Time() >= nextLook_) WatchForStalls(of);
}

void SetOnBody::FollowSteps(const Figure& of) {
  const bool moves = of.Position != place_;
  place_ = of.Position;
  if (std::exchange(moves_, moves) == moves) return;
  for (const Shown& one : shown_) {
    auto* effect = one.WhileHeMoves && one.Effect ? one.Effect->Find<EffectPlayer>() : nullptr;
    if (effect) moves ? effect->ResumeEffectLoop() : effect->ReleaseEffectLoop();
  }
}

void SetOnBody::WatchForStalls(Figure& of) {
  constexpr int Longest = 8, MostTimes = 2;  // looks, one a second
  nextLook_ = time_.Time() + 1;
  int ticks = 0;
  bool runs = false;
  for (const Shown& one : shown_)
    if (const auto* effect = one.Effect ? one.Effect->Find<EffectPlayer>() : nullptr) {
      ticks += effect->TicksDone();
      runs = runs || !effect->Finished();
    }
  const bool stalls = runs && std::exchange(ticks_, ticks) == ticks;
  stalledLooks_ = stalls ? stalledLooks_ + 1 : 0;
  if (stalledLooks_ < Longest || madeAnew_ == MostTimes) return;
  stalledLooks_ = 0;
  ++madeAnew_;
  engine::Log(
      fmt::format("[Tornvale] FREEZEWATCH {} on {} held {} s at {} ticks | frame {} -> "
                  "made again",
                  look_.Name, of.UniqueId(), Longest, ticks, time_.Frame()));
  for (const Shown& one : shown_)
    if (one.Effect) one.Effect->Destroy();
  shown_.clear();
  models_.clear();
  Show(of);
}

void SetOnBody::End(Figure& of) {
  for (const Shown& one : shown_) EffectPlayer::EndEffect(one.Effect.Get());
  shown_.clear();
  models_.clear();
  for (const SkillEffectSetRow& row : look_.Ask())
    if (row.AtEnd()) player_.Play(row, {.Acting = *of.Body, .Target = &of});
}

}  // namespace combat
