/*
 * Adds up the points of each fallen foe and later sends them as lights from his body to the own
 * character. AddHwanPoints only gathers; Show releases each entry once IsDue says so, and every
 * light calls Arrive where it lands. Entities are looked up by id at each step, so one who has
 * gone by then simply launches nothing.
 */
#include "combat/effects/berserk_orbs.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "render/effects/effect_player.h"
#include "render/flight/effect_mover.h"
#include "world/body/body_model.h"
#include "world/entities/entity_scope.h"

namespace combat {

using engine::Vec3;
using render::EffectPlayer;
using world::Figure;

namespace {

constexpr int MostPoints = 255;  // of a kind, at once

// Where they fly to.
Vec3 ChestOf(const Figure& figure) {
  constexpr float Above = 10;
  const engine::Object* spine = figure.Body ? figure.Body->FindBone("Bip01 Spine1") : nullptr;
  return spine ? spine->Position() : figure.Position + Vec3(0, Above, 0);
}

}  // namespace

void BerserkOrbs::AddHwanPoints(std::uint32_t uniqueId, int gained, int held) {
  if (!services_.Scope.IsSeen()) return;
  const Figure* from = services_.Scope.FigureOf(uniqueId);
  // LaunchHwanOrbs needs a body, so no entry is kept for one without it.
  if (!from || !from->Body) return ShowHwanEffects(uniqueId, gained, held);
  auto points = std::ranges::find(gathered_, uniqueId, &Gathered::UniqueId);
  if (points == gathered_.end())
    points =
        gathered_.insert(gathered_.end(), {.UniqueId = uniqueId, .Since = services_.Time.Time()});
  // 250 held and 10 more give 255; a negative number adds nothing.
  points->Gained = std::min(MostPoints, points->Gained + std::max(0, gained));
  points->Held = std::min(MostPoints, points->Held + std::max(0, held));
}

// The blow that kills may be seen much later than it was told.
bool BerserkOrbs::IsDue(Gathered& points, double now) const {
  constexpr double Longest = 3, Falls = 1.2;
  const Figure* from = services_.Scope.FigureOf(points.UniqueId);
  // Set once, at the first look that finds him dead, and from then on it replaces the limit of 3
  // seconds. Points from 10.0 whose foe is first seen dead at 12.5 are due at 13.7, not at 13.0.
  if (from && from->Dead && points.Lies < 0) points.Lies = now + Falls;
  return now >= (points.Lies < 0 ? points.Since + Longest : points.Lies);
}

void BerserkOrbs::Show(double now, float) {
  std::erase_if(flying_, [](const auto& orb) { return !orb; });
  for (std::size_t i = 0; i < gathered_.size();) {
    if (!IsDue(gathered_[i], now)) {
      ++i;
      continue;
    }
    const Gathered due = gathered_[i];
    // The next entry moves into this place, so the index stays as it is.
    gathered_.erase(gathered_.begin() + static_cast<std::ptrdiff_t>(i));
    ShowHwanEffects(due.UniqueId, due.Gained, due.Held);
  }
}

void BerserkOrbs::Forget(std::uint32_t uniqueId) {
  std::erase_if(gathered_, [&](const Gathered& points) { return points.UniqueId == uniqueId; });
  if (services_.Scope.IsOwn(uniqueId)) Clear();  // the place was left
}

void BerserkOrbs::SightChanged(bool seen) {
  if (!seen) Clear();
}

void BerserkOrbs::Clear() {
  gathered_.clear();
  // The handles stay in the list until the next Show drops the empty ones.
  for (const auto& orb : flying_)
    if (orb) orb->Owner().Destroy();
}

void BerserkOrbs::ShowHwanEffects(std::uint32_t uniqueId, int gained, int held) {
  LaunchHwanOrbs(uniqueId, gained, {"battle/hwan_g.efp", "battle/hwn_blue_indraft.efp"});
  LaunchHwanOrbs(uniqueId, held, {"battle/hwan_y.efp", "battle/hwn_red_indraft.efp"});
}

void BerserkOrbs::LaunchHwanOrbs(std::uint32_t uniqueId, int count, const Kind& kind) {
  const Figure* from = services_.Scope.FigureOf(uniqueId);
  const bool creature = from && from->Body && from->Kind() == net::EntityKind::Monster;
  if (count < 1 || !creature || !Wanted()) return;
  const engine::Object* middle = from->Body->FindBone("Bip01");
  const Vec3 start = (middle ? *middle : from->Body->Root()).Position();
  // Finds the own character anew at each call, so the light follows him as he walks, and gives
  // nothing once he is gone.
  const auto chest = [&scope = services_.Scope]() -> std::optional<Vec3> {
    const Figure* own = scope.OwnFigure();
    return own ? std::optional(ChestOf(*own)) : std::nullopt;
  };
  for (int i = 0; i < count; ++i) {
    engine::Object& flying = from->Body->Root().OwnScene().Create("hwan orb");
    flying.SetPosition(start);
    EffectPlayer::PlayEffect(services_.Effects, kind.Orb, flying);
    auto& orb = flying.Add<render::EffectMover>(services_.Effects,
                                                render::FlightPlan{.Wanders = true, .EndMode = -1},
                                                chest().value_or(start), chest);
    // The light may outlive this object, hence the handle. Without a place to land there is
    // neither sound nor burst.
    orb.Landed = [self = engine::Handle(*this), burst = kind.Burst](std::optional<Vec3> at) {
      if (self && at) self->Arrive(*at, burst);
    };
    flying_.emplace_back(orb);
  }
}

void BerserkOrbs::Arrive(Vec3 at, std::string_view burst) const {
  rows_.SoundAtHook("ui/hyanget.wav", at);
  const Figure* own = services_.Scope.OwnFigure();
  if (!own || !own->Body) return;
  // The burst belongs to the own body but is moved to where the light came in.
  if (auto* shown = EffectPlayer::PlayEffectOneShot(services_.Effects, burst, own->Body->Root()))
    shown->Owner().SetPosition(at);
}

}  // namespace combat
