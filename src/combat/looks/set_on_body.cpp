/*
 * Plays the looping effects and hangs the models that a set's rows ask for, and looks after them
 * while the set lasts. `Show` fills the two lists; `Follow` fades the models with the body, tells
 * the effects whether he walks, and builds everything anew when a part has stalled. `End` and
 * `Leave` empty the lists themselves, so that the destructor doesn't cut off effects that are
 * still running out.
 */
#include "combat/looks/set_on_body.h"

#include <algorithm>

#include "combat/effects/row_player.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "render/effects/effect_player.h"
#include "world/body/body_model.h"

namespace combat {

using engine::Object;
using render::EffectPlayer;
using world::Figure;

namespace {

// Fades with the body on which it hangs, and ends with it.
class Leaving final : public engine::Component {
 public:
  explicit Leaving(std::unique_ptr<world::BodyModel> model) : model_(std::move(model)) {
    model_->FadeSight(world::BodyModel::Sight::Presence, 0);
  }

 private:
  std::unique_ptr<world::BodyModel> model_;
};

}  // namespace

SetOnBody::SetOnBody(const RowPlayer& player, StallWatch& watch, Look look, Figure& on)
    : player_(player), watch_(watch), look_(std::move(look)), place_(on.Position) {
  Show(on);
}

SetOnBody::~SetOnBody() {
  for (const Shown& one : shown_)
    if (one.Effect) one.Effect->Destroy();
}

void SetOnBody::Show(Figure& on) {
  using enum EffectPhase;
  // Loops start out running, so one tied to walking is released at the next `Follow` if he stands.
  moves_ = true;
  const Rows rows = look_.Ask();
  // Rows for others replace the lasting ones only if the set has such rows; otherwise the lasting
  // ones serve here too.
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
  models_.push_back({std::move(model)});
}

void SetOnBody::Follow(Figure& of) {
  for (const Hung& one : models_)
    one.Model->SetSight(world::BodyModel::Sight::Presence, of.Body->Alpha());
  FollowSteps(of);
  const double now = watch_.Now();
  // The order matters: `IsToBeMadeAnew` updates the progress and may use up one of the few
  // rebuilds, so it is asked last, and not for a culled body.
  if (!rhythm_.IsDue(now) || of.Body->IsCulled() || !IsToBeMadeAnew(now)) return;
  for (const Shown& one : shown_)
    if (one.Effect) one.Effect->Destroy();
  shown_.clear();
  models_.clear();
  Show(of);
}

void SetOnBody::FollowSteps(const Figure& of) {
  const bool moves = of.Position != place_;
  place_ = of.Position;
  // Stores the new state and goes on only if it differs from the old one.
  if (std::exchange(moves_, moves) == moves) return;
  for (const Shown& one : shown_) {
    auto* effect = one.WhileHeMoves && one.Effect ? one.Effect->Find<EffectPlayer>() : nullptr;
    if (effect) moves ? effect->ResumeEffectLoop() : effect->ReleaseEffectLoop();
  }
}

bool SetOnBody::IsToBeMadeAnew(double now) {
  for (Shown& one : shown_) {
    const auto* effect = one.Effect ? one.Effect->Find<EffectPlayer>() : nullptr;
    if (effect && !effect->Finished() &&
        StallWatch::StandsStill(one.Progress, effect->TicksDone(), effect->EffectClock()))
      return watch_.MakesAnew(look_.Name, one.Effect->Name());
  }
  for (Hung& one : models_) {
    const auto progress = StallWatch::ProgressOf(*one.Model);
    // Time without measurable progress must not count as a stall, so the count starts over.
    if (!progress)
      one.Progress = {};
    else if (StallWatch::StandsStill(one.Progress, *progress, now))
      return watch_.MakesAnew(look_.Name, one.Model->Path());
  }
  return false;
}

// Effects are let go without being ended. Each model passes to the object it hangs on and fades
// there; one without a parent is destroyed with the list.
void SetOnBody::Leave() {
  shown_.clear();
  for (Hung& one : models_)
    if (Object* on = one.Model->Root().Parent()) on->Add<Leaving>(std::move(one.Model));
  models_.clear();
}

void SetOnBody::End(Figure& of) {
  for (const Shown& one : shown_) EffectPlayer::EndEffect(one.Effect.Get());
  shown_.clear();
  models_.clear();
  // Asked for again to find the rows meant for the end, which `Show` passed over; they play
  // without looping.
  for (const SkillEffectSetRow& row : look_.Ask())
    if (row.AtEnd()) player_.Play(row, {.Acting = *of.Body, .Target = &of});
}

}  // namespace combat
