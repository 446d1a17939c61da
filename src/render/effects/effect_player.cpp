/*
 * Plays one effect on an object: it turns passed time into ticks, runs the simulation for them and
 * hands the live pieces to the geometry for a camera. OnLateStep steps an effect that is seen and
 * lets others wait, and OnBeforeDrawn catches up before it draws. Both paths share ticksDone_, so
 * a tick that one has worked off isn't due in the other. The first step or wait fixes the origin,
 * so the object must be in place by then. At its end a player is either kept by the store for
 * another run or destroyed.
 */
#include "render/effects/effect_player.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/render_world.h"
#include "render/effects/effect_tuning.h"
#include "render/effects/world_turn.h"
#include "world/body/body_model.h"

namespace render {

using engine::Handle;
using engine::Object;
using engine::Vec3;

EffectPlayer* EffectPlayer::PlayEffect(EffectStore& store, std::string_view name, Object& parent,
                                       float scale, Vec3 offset, float viewDistance) {
  auto file = store.LoadEffectFile(name);
  const bool drawable = file && file->IsDrawable();
  // Told also of effects that can't be drawn, before null is returned for them.
  if (store.OnPlay) store.OnPlay(name, parent, drawable);
  if (!drawable) return nullptr;
  EffectPlayer* const again = store.TakeRested(*file);
  Object& object = again ? again->Owner() : parent.OwnScene().Create("effect " + std::string(name));
  object.SetLayer(parent.Layer());
  object.SetParent(&parent, Object::Keep::LocalValues);
  object.SetLocalPosition(offset);
  if (!again) return &object.Add<EffectPlayer>(store, std::move(file), scale, viewDistance);
  // A rested object may still be turned or scaled from its last run.
  object.SetLocalRotation({1, 0, 0, 0});
  object.SetLocalScale(Vec3(1));
  again->BeginAgain(scale, viewDistance);
  return again;
}

EffectPlayer* EffectPlayer::PlayEffectOneShot(EffectStore& store, std::string_view name,
                                              Object& parent, float scale, Vec3 offset,
                                              float viewDistance) {
  EffectPlayer* player = PlayEffect(store, name, parent, scale, offset, viewDistance);
  if (player) player->MakeEffectOneShot();
  return player;
}

// Must put back what a run may have changed. Glow isn't put back here, which is why SetEffectGlow
// rules out resting.
void EffectPlayer::BeginAgain(float scale, float viewDistance) {
  scale_ = file_->Scale * scale;
  viewDistance_ = viewDistance;
  frozenScale_ = fadeIn_ = fadeOut_ = 0;
  lastUnscale_ = 1;
  ticksDone_ = ticksWorked_ = 0;
  leftOut_ = 0;
  endsAt_.reset();
  fadeOutStart_.reset();
  resting_ = finished_ = oneShot_ = Driven = OnlyWithBody = Coarse = farOff_ = tooLate_ = false;
  Of = nullptr;
  UnscaledBy = nullptr;
  origin_.reset();
  chance_.reset();
  // Comes after the reset above, because SetEffectSeed keeps a seed that is already there.
  if (effects_.DefaultSeed >= 0) SetEffectSeed(effects_.DefaultSeed);
  simulation_.BeginAgain();
  simulation_.Loop = true;
  startTime_ = EffectClock();
  startFrame_ = OwnEngine().Time().Frame();
  Owner().SetActive(true);
}

void EffectPlayer::Rest() {
  if (resting_) return;
  // Kept only if nothing has ruled it out, a renderer exists and the store accepts it; otherwise
  // the object is destroyed.
  if (!rests_ || !renderer_ || !effects_.KeepRested(*file_, *this)) return Owner().Destroy();
  resting_ = finished_ = true;
  if (auto* turn = Owner().Find<WorldTurn>()) turn->Destroy();
  renderer_->Hidden = true;
  Owner().SetActive(false);
  Owner().SetParent(nullptr, Object::Keep::LocalValues);
}

void EffectPlayer::EndEffect(Object* effect) {
  if (!effect) return;
  auto* player = effect->Find<EffectPlayer>();
  if (!player) return effect->Destroy();
  if (player->fadeOut_ <= 0) return player->Rest();
  // A second call must not start the fade again and so put off the end.
  if (player->fadeOutStart_) return;
  player->fadeOutStart_ = player->EffectClock();
  // Measured in the engine's time, as OnLateStep compares it, because the effect's own clock may
  // be fixed.
  player->endsAt_ = player->OwnEngine().Time().Time() + player->fadeOut_;
}

// The argument is moved into file_, so the initialisers after it must read file_ instead.
EffectPlayer::EffectPlayer(EffectStore& store, std::shared_ptr<const gamedata::EffectFile> file,
                           float scale, float viewDistance)
    : effects_(store),
      file_(std::move(file)),
      extent_(store.ExtentOf(file_)),
      simulation_(file_, store.Chance),
      scale_(file_->Scale * scale),
      viewDistance_(viewDistance) {
  int index = 0;
  for (const gamedata::EffectElement& element : file_->Elements) {
    EffectRenderPart part = MakeEffectRenderPart(element, index++);
    auto mesh = store.LoadEffectMeshCached(part.Mesh);
    elements_.push_back({std::move(part), std::move(mesh), {}});
  }
  if (store.DefaultSeed >= 0) SetEffectSeed(store.DefaultSeed);
}

void EffectPlayer::OnCreated() {
  startTime_ = EffectClock();
  startFrame_ = OwnEngine().Time().Frame();
  renderer_ = Owner().Add<engine::Renderer>();
  renderer_->DrawnAs = engine::Renderer::Kind::Effect;
}

// Now that it stands where it belongs.
void EffectPlayer::Begin() {
  origin_ = Owner().Position();
  // The bounds are local and get scaled with the object, so the reach is divided by that scale;
  // the lower limit avoids division by 0.
  const Vec3 half((Reach() + (OnlyWithBody ? 0 : LeftBehind)) /
                  std::max(std::abs(Owner().Scale().x), SmallestParentScale));
  renderer_->SetLocalBounds({-half, half});
}

double EffectPlayer::EffectClock() const {
  return effects_.FixedEffectTime >= 0 ? effects_.FixedEffectTime : OwnEngine().Time().Time();
}

void EffectPlayer::EndEffectAfter(float seconds) {
  rests_ = false;
  // The fade is part of the time: 5 seconds with a fade of 1 start it after 4. Fades must
  // therefore be set before this call.
  const double wait = std::max(seconds - fadeOut_, ShortestEffectWait);
  Start([this, wait]() -> engine::Routine {
    co_await engine::Seconds(wait);
    EndEffect(&Owner());
  });
}

void EffectPlayer::SetEffectFades(float fadeIn, float fadeOut) {
  fadeIn_ = fadeIn;
  fadeOut_ = fadeOut;
  fadeInStart_ = EffectClock();
}

void EffectPlayer::SetEffectGlow(bool on, float alpha) {
  rests_ = false;
  // The materials were made for the other glow state, so they are dropped and fetched again when
  // next drawn.
  if (on != glow_)
    for (Element& element : elements_) element.Materials[0] = element.Materials[1] = nullptr;
  glow_ = on;
  glowAlpha_ = on ? std::clamp(alpha, 0.0f, 1.0f) : 1;
}

void EffectPlayer::MakeEffectOneShot() {
  oneShot_ = true;
  // Counted from the ticks already done: 10 done and an extent of 60 end it after tick 70.
  endsAfter_ = ticksDone_ + extent_.Ticks;
  simulation_.Loop = simulation_.Released = false;
}
void EffectPlayer::ResumeEffectLoop() {
  if (oneShot_) return;
  simulation_.Loop = true;
  simulation_.Released = false;
}
void EffectPlayer::ReleaseEffectLoop() {
  if (oneShot_) return;
  // Once released, Wait no longer leaves out its ticks.
  simulation_.Loop = simulation_.Released = true;
}

// The first seed stays, so a default seed set at the start wins over later calls; negative ones
// are ignored.
void EffectPlayer::SetEffectSeed(int seed) {
  if (seed >= 0 && !chance_) chance_.emplace(seed, effects_.Chance);
}

std::uint8_t EffectPlayer::EffectFadeAlpha() const {
  if (fadeIn_ <= 0 && !fadeOutStart_) return 255;
  const double now = EffectClock();
  // Both fades multiply: half in and half out give 0.25, which is rounded to 64.
  double alpha = fadeIn_ > 0 ? std::clamp((now - fadeInStart_) / fadeIn_, 0.0, 1.0) : 1;
  if (fadeOutStart_ && fadeOut_ > 0)
    alpha *= std::clamp(1 - (now - *fadeOutStart_) / fadeOut_, 0.0, 1.0);
  return static_cast<std::uint8_t>(alpha * 255 + 0.5);
}

float EffectPlayer::EffectScale() {
  if (frozenScale_ > 0) return frozenScale_;
  if (UnscaledBy)
    if (const float size = std::abs(UnscaledBy->Scale().x); size > SmallestParentScale)
      lastUnscale_ = size;
  return scale_ * std::abs(Owner().Scale().x) / lastUnscale_;
}

void EffectPlayer::FreezeEffectScale() {
  // Cleared first, or EffectScale would return the old frozen value.
  frozenScale_ = 0;
  frozenScale_ = EffectScale();
}

void EffectPlayer::OnLateStep() {
  if (endsAt_ && OwnEngine().Time().Time() >= *endsAt_) return Rest();
  renderer_->Hidden = Of && (!Of->IsShown() || (OnlyWithBody && Of->IsCulled()));
  if (!Driven) StepIfSeen();
}

void EffectPlayer::StepIfSeen() {
  if (effects_.WorksOutAll() || (!renderer_->Hidden && !farOff_ && renderer_->SeenLastFrame()))
    StepEffect();
  else
    Wait();
}

// A loop leaves out what nobody sees; one that ends makes up for it, or has ended by then.
void EffectPlayer::Wait() {
  if (finished_) return;
  if (!origin_) Begin();
  const int due = TicksDue();
  if (simulation_.Loop && !simulation_.Released) {
    // One tick stays due so that StepEffect has something to do on return: with 20 done and 50
    // due, 29 are left out and 49 count as done.
    leftOut_ += std::max(due - 1 - ticksDone_, 0);
    ticksDone_ = std::max(ticksDone_, due - 1);
  } else if (oneShot_ && due > endsAfter_) {
    finished_ = true;
    Rest();
  }
}

double EffectPlayer::Elapsed() const {
  const engine::Clocks& time = OwnEngine().Time();
  if (effects_.FixedEffectTime >= 0 || time.CaptureRate() < 1) return EffectClock() - startTime_;
  // While capturing, frames count instead of the clock: 30 frames at a rate of 60 are half a
  // second.
  return static_cast<double>(time.Frame() - startFrame_) / time.CaptureRate();
}

int EffectPlayer::TicksDue() const {
  // The first tick is due at time 0. The small addition makes up for rounding, so 2.9995 ticks
  // count as 3 and 4 are due.
  return static_cast<int>(std::floor(Elapsed() * EffectTicksPerSecond + 0.001)) + 1;
}

void EffectPlayer::SetPose() {
  // In the effect's own unit: 6 away from the origin at a scale of 2 is 3.
  place_ = (Owner().Position() - *origin_) / std::max(EffectScale(), SmallestEffectScale);
  turned_ = Owner().Rotation();
  simulation_.SetEmitterPose(place_, RotationMatrixArray(turned_));
}

void EffectPlayer::StepEffect() {
  if (finished_) return;
  if (!origin_) Begin();
  const int target = TicksDue();
  int due = std::min(target - ticksDone_, MostEffectTicksAtOnce);
  // A coarse effect waits until two ticks are due and does them together, except for its very
  // first.
  if (due < (Coarse && ticksWorked_ > 0 ? 2 : 1)) return;
  // A loop burns as if it had never waited, once it has had the time to flare up.
  const bool returns = leftOut_ > 0 && simulation_.Loop;
  // Having worked 5 ticks with 30 due, it does at least 25 now, if the limit allows 30.
  if (returns) due = std::max(due, std::min(target, MostEffectTicksAtOnce) - ticksWorked_);
  // A long catch-up needs the store's leave. Without it nothing is counted as done, the effect
  // isn't drawn, and the next call asks again.
  tooLate_ = due > FewEffectTicks && !effects_.TakeTicksToMakeUp(due, OwnEngine().Time().Frame());
  if (tooLate_) return;
  const EffectRandomScope scope(effects_.Chance, chance_ ? &*chance_ : nullptr);
  const Vec3 before = place_;
  SetPose();
  // What had stayed behind then would hang where he has left.
  if (returns && ticksWorked_ > 0 && leftOut_ > FewEffectTicks) simulation_.Carry(place_ - before);
  leftOut_ = 0;
  simulation_.Alpha = EffectFadeAlpha();
  // Starts at target - due, which passes over ticks beyond the limit and goes back for a returning
  // loop.
  for (ticksDone_ = target - due; !finished_ && ticksDone_ < target; ++ticksDone_, ++ticksWorked_)
    finished_ = !simulation_.Tick();
  if (finished_ && oneShot_) Rest();
}

EffectPlayer::Live EffectPlayer::CountLive() {
  if (!Driven) StepEffect();
  pieces_.clear();
  for (std::size_t i = 0; i < elements_.size() && !finished_; ++i)
    if (file_->Elements[i].IsDrawable()) simulation_.ListLive(static_cast<int>(i), pieces_);
  Live live{.Pieces = pieces_.size()};
  // Adds up alphas from 0 to 255, so two opaque pieces without glow give 510.
  for (const EffectParticle* piece : pieces_) live.Alpha += (piece->Color >> 24) * glowAlpha_;
  return live;
}

// Between two ticks what follows keeps up with its body.
void EffectPlayer::RefreshEffectPose() {
  if (finished_ || !origin_ || ticksDone_ == 0) return;
  const Vec3 place = (Owner().Position() - *origin_) / std::max(EffectScale(), SmallestEffectScale);
  if (place == place_ && Owner().Rotation() == turned_) return;
  SetPose();
  simulation_.RefreshPose();
}

const EffectInk& EffectPlayer::InkOf(Element& element) {
  const int edition = effects_.SheetEdition();
  // Ink that isn't shared is asked for again each time, and shared ink when the sheet has a new
  // edition or the effect glows.
  if (element.Part.Plain && (!element.Ink.Shared || element.InkFrom != edition || glow_)) {
    element.Ink = effects_.InkOf(element.Part, glow_);
    element.InkFrom = edition;
  }
  return element.Ink;
}

Handle<engine::Material> EffectPlayer::GetCachedEffectMaterial(const EffectRenderPart& part,
                                                               bool depthWrite) {
  // OrderKey must be the element's index in elements_. Its ink has to be current, as it decides
  // between the sheet's material and its own.
  Element& element = elements_[static_cast<std::size_t>(part.OrderKey)];
  if (element.Ink.Shared) return effects_.SheetMaterial();
  auto& material = element.Materials[depthWrite];
  if (!material || !material->TextureOf("_MainTex"))
    material = effects_.GetEffectMaterial(part, depthWrite, glow_);
  return material;
}

void EffectPlayer::OnBeforeDrawn(engine::Camera& camera) {
  const float away =
      viewDistance_ > 0 ? glm::distance(camera.Owner().Position(), Owner().Position()) : 0;
  // With a view distance of 0 the distance stays 0 too, so the effect is never far off.
  farOff_ = away > viewDistance_;
  if (!farOff_ || effects_.WorksOutAll()) StepEffect();
  // The step may have ended the effect, and then it has been destroyed or put to rest.
  if (Gone() || !Owner().Active()) return;
  if (farOff_ || tooLate_ || finished_) return;
  RefreshEffectPose();
  BuildEffectGeometry(camera);
}

void EffectPlayer::BuildEffectGeometry(const engine::Camera& camera) {
  // The rows of its matrix are its own axes, also where it mirrors the world.
  const engine::Mat4 rows = glm::transpose(camera.WorldToCamera());
  const EffectViewContext axes{Vec3(rows[0]), Vec3(rows[1]),
                               glm::cross(Vec3(rows[0]), Vec3(rows[1]))};
  geometry_.Begin({.Camera = axes,
                   .Origin = origin_.value_or(Owner().Position()),
                   .Scale = EffectScale(),
                   .GlowAlpha = glowAlpha_ * (Of ? Of->Alpha() : 1),
                   .ElementFirst = effects_.ElementFirst},
                  engine::renderWorld.Shapes());
  for (std::size_t i = 0; i < elements_.size(); ++i) {
    // The index stays that of the file, since elements_ has an entry for these too.
    if (!file_->Elements[i].IsDrawable()) continue;  // it only emits others
    pieces_.clear();
    simulation_.ListLive(static_cast<int>(i), pieces_);
    geometry_.Add(elements_[i].Part, pieces_, elements_[i].Mesh.get(), InkOf(elements_[i]));
  }
  // Comes after all elements are added, since neighbours can only be joined once all are known.
  geometry_.End([this](const EffectRenderPart& part,
                       bool depthWrite) { return GetCachedEffectMaterial(part, depthWrite); },
                file_->GatherBatches);
}

}  // namespace render
