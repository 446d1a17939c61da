/*
 * Turns the effect rows of a cast into things seen and heard, and ends them with it.
 * StartCastEffects plays its rows at once, while FireSkill queues the SHOT rows with their hit
 * times for Step to play when due. Play hands flying rows to the flights and remembers lasting
 * ones until EndPhase; the number in Use ties all of them to their cast. Queued and lasting
 * entries point to rows of the skill table, so DropOldRows has to run before these are used.
 */
#include "combat/effects/cast_effects.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>

#include "combat/effects/waist_aim.h"
#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "gamedata/store/game_textures.h"
#include "render/body/weapon_trail.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_store.h"
#include "world/body/body_model.h"
#include "world/entities/entity_scope.h"

namespace combat {

namespace {

// Once for each of those who are struck, for the first one alone, or for nobody.
std::span<const std::uint32_t> TargetsOf(const SkillEffectSetRow& row,
                                         std::span<const std::uint32_t> struck) {
  // One entry of 0 lets a row without a target play exactly once, whereas an empty list would skip
  // it.
  static constexpr std::uint32_t Nobody[] = {0};
  using enum EffectPlace;
  if (row.Attach == FlightToOne) return struck.first(std::min<std::size_t>(struck.size(), 1));
  // FlightAhead without a Travel comes down on each target, so it needs one flight for each of
  // them.
  const bool each = row.Attach == Target || row.Attach == TargetFacing ||
                    row.Attach == FlightToAll || (row.Attach == FlightAhead && row.Travel <= 0);
  return each ? struck : Nobody;
}

}  // namespace

SkillShow CastEffects::ShowOf(const CastStage& cast) const {
  const world::Figure* caster = services_.Scope.FigureOf(cast.CasterId);
  const gamedata::SkillRow* skill = shows_.Skill(cast.SkillId);
  if (!caster || !caster->Body || !skill) return {};
  return shows_.Of(caster->Body->MotionGroup(), shows_.PlayedSkillRow(*skill));
}

CastDetail CastEffects::DetailOf(const CastStage& cast) {
  const auto [known, isNew] = decided_.try_emplace(cast.CasterId);
  // The answer holds until the caster's Use changes. A fresh entry has Use 0, so isNew is needed
  // for a cast whose own Use is 0.
  if (isNew || known->second.Use != cast.Use) known->second = {cast.Use, Decide(cast.CasterId)};
  return known->second.Detail;
}

CastDetail CastEffects::DetailOfBlows(std::uint32_t casterId) const {
  const auto known = decided_.find(casterId);
  // With no cast known the question is asked anew, and the answer isn't kept.
  return known == decided_.end() ? Decide(casterId) : known->second.Detail;
}

// New game data bring new rows.
void CastEffects::DropOldRows() {
  shows_.Table();
  // Stores the new count and compares the old one, so the rest runs once for each change.
  if (std::exchange(loads_, shows_.Loads()) == shows_.Loads()) return;
  coming_.clear();
  trails_.clear();
  // What is shown goes on until its phase ends, but without a row BodyReplaced can't start it
  // again on a new body.
  for (Lasting& one : lasting_) one.Row = nullptr;
}

void CastEffects::Play(const CastStage& cast, const SkillEffectSetRow& row,
                       std::uint32_t targetId) {
  const world::Figure* caster = services_.Scope.FigureOf(cast.CasterId);
  if (!caster || !caster->Body || !services_.Scope.IsSeen()) return;
  const CastDetail detail = DetailOf(cast);
  const bool seen = detail >= CastDetail::Coarse;
  // Launched even if it isn't to be seen, because blows wait for its landing.
  if (row.Flies()) return air_.Launch(cast, ShowOf(cast).Motion, row, targetId, seen);
  engine::Object* shown = rows_.Play(row, {.Acting = *caster->Body,
                                           .Target = services_.Scope.FigureOf(targetId),
                                           .Loops = row.Lasts(),
                                           .Shakes = cast.Shakes,
                                           .Seen = seen,
                                           .Coarse = detail == CastDetail::Coarse});
  if (shown && row.Lasts()) lasting_.push_back({cast.Use, &row, *shown});
}

void CastEffects::HoldBody(const CastStage& cast, double seconds) const {
  const world::Figure* caster = services_.Scope.FigureOf(cast.CasterId);
  const SkillMotionRow* motion = ShowOf(cast).Motion;
  if (!caster || !caster->Body) return;
  caster->Body->EmptyHands(motion ? motion->Hide : 0);
  if (!motion || motion->WaistMode == 0 || cast.TargetId == 0) return;
  // Looks the target up by id at each call, so the waist follows him, and no pointer to a figure
  // is held that might go stale.
  const auto target = [&scope = services_.Scope, id = cast.TargetId] {
    const world::Figure* one = scope.FigureOf(id);
    return one ? std::optional(one->Position) : std::nullopt;
  };
  WaistAim::StartWaistAim(*caster->Body, motion->WaistMode, motion->WaistHeight, target,
                          static_cast<float>(seconds));
}

void CastEffects::BodyReplaced(const CastStage& cast, EffectPhase phase, double seconds) {
  DropOldRows();
  HoldBody(cast, seconds);
  // A trail is set up on one particular body, so a new one needs its own if the strike is already
  // under way.
  if (phase == EffectPhase::Shot) Swing(cast, ShowOf(cast).Motion);
  // What was on the old body ends with it.
  for (std::size_t i = 0, count = lasting_.size(); i < count; ++i)
    if (const SkillEffectSetRow* row = lasting_[i].Row; row && lasting_[i].Use == cast.Use) {
      render::EffectPlayer::EndEffect(lasting_[i].Shown.Get());
      lasting_[i].Row = nullptr;
      lasting_[i].Shown = nullptr;
      Play(cast, *row, 0);
    }
}

void CastEffects::StartCastEffects(const CastStage& cast, EffectPhase phase,
                                   std::span<const std::uint32_t> targets) {
  DropOldRows();
  for (const SkillEffectSetRow& row : ShowOf(cast).Rows)
    if (row.BelongsTo(phase, cast.Critical))
      for (const std::uint32_t target : TargetsOf(row, targets)) Play(cast, row, target);
}

void CastEffects::FireSkill(const CastStage& cast, const world::ClipTimes& shot,
                            std::span<const std::uint32_t> targets) {
  if (!services_.Scope.IsSeen()) return;
  DropOldRows();
  const double now = services_.Time.Time();
  const SkillShow show = ShowOf(cast);
  Swing(cast, show.Motion);
  for (const SkillEffectSetRow& row : show.Rows) {
    if (!row.BelongsTo(EffectPhase::Shot, cast.Critical)) continue;
    // Events count hits from 1. With two hits, Event 3 falls on the second one; Event 0, or a clip
    // without hits, means at once.
    const int hit = std::min(row.Event, shot.HitCount);
    const double at = hit > 0 ? now + shot.Hits[static_cast<std::size_t>(hit - 1)] : now;
    for (const std::uint32_t target : TargetsOf(row, targets))
      coming_.push_back({at, cast, target, &row});
  }
  // Rows that are due right now play within this call instead of a step later.
  Step(now);
}

void CastEffects::Swing(const CastStage& cast, const SkillMotionRow* motion) {
  const world::Figure* caster = services_.Scope.FigureOf(cast.CasterId);
  if (!motion || motion->Trail.empty() || !caster || !caster->Body || !caster->Body->IsShown() ||
      !services_.Scope.IsSeen() || DetailOf(cast) < CastDetail::Coarse)
    return;
  // Pictures are remembered by the address of their motion row, which is why DropOldRows has to
  // forget them too.
  auto trail = std::ranges::find(trails_, motion, &Trail::Of);
  if (trail == trails_.end())
    trail = trails_.insert(trail, {motion, services_.Models.Textures().EffectTexture(
                                               "textures/" + std::string(motion->Trail))});
  render::WeaponTrail::SetUpAfterImage(
      *caster->Body,
      {.Picture = trail->Picture,
       .Ink = services_.Effects.InkOf(trail->Picture, motion->TrailAdd != 0),
       .Sheet = services_.Effects.SheetMaterial(),
       .Tint = engine::Color::Argb(motion->TrailColor),
       .Added = motion->TrailAdd != 0,
       .LifeMs = static_cast<float>(motion->TrailMs)},
      services_.Scope.IsOwn(cast.CasterId));
}

// Ends what lasts of this use, whichever phase began it, and only then plays the closing rows of
// the given phase, so that these aren't ended along with the rest.
void CastEffects::EndPhase(const CastStage& cast, EffectPhase phase) {
  DropOldRows();
  std::erase_if(lasting_, [&](const Lasting& one) {
    if (one.Use != cast.Use) return false;
    render::EffectPlayer::EndEffect(one.Shown.Get());
    return true;
  });
  for (const SkillEffectSetRow& row : ShowOf(cast).Rows)
    if (row.Phase == phase && row.Attach == EffectPlace::ActingEnd) Play(cast, row, 0);
}

void CastEffects::End(const CastStage& cast) {
  EndPhase(cast, EffectPhase::Shot);
  // Rows still queued for a later hit are dropped. Flights that have already left aren't touched
  // and land on their own.
  std::erase_if(coming_, [&](const Coming& one) { return one.Cast.Use == cast.Use; });
  // The body is set back here by hand, because empty hands, waist and trail aren't among the
  // lasting effects.
  const world::Figure* caster = services_.Scope.FigureOf(cast.CasterId);
  if (!caster || !caster->Body) return;
  caster->Body->EmptyHands(0);
  WaistAim::StopWaistAimOn(*caster->Body);
  render::WeaponTrail::StopOn(*caster->Body);
}

void CastEffects::Step(double now) {
  DropOldRows();
  // What plays may end others, so each is taken out first.
  for (std::size_t i = 0; i < coming_.size();) {
    if (coming_[i].At > now) {
      ++i;
      continue;
    }
    const Coming due = coming_[i];
    coming_.erase(coming_.begin() + static_cast<std::ptrdiff_t>(i));
    Play(due.Cast, *due.Row, due.TargetId);
  }
  // Drops effects that ended by themselves and entries that BodyReplaced emptied.
  std::erase_if(lasting_, [](const Lasting& one) { return !one.Shown; });
}

void CastEffects::Forget(std::uint32_t uniqueId) {
  decided_.erase(uniqueId);
  // Goes by either end: a queued row needs its caster, and one meant for somebody who has left has
  // nobody to strike.
  std::erase_if(coming_, [&](const Coming& one) {
    return one.Cast.CasterId == uniqueId || one.TargetId == uniqueId;
  });
}

}  // namespace combat
