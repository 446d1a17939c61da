/*
 * Plays out a blow at the moment it lands: Land looks up the struck figure, raises a number, shows
 * the spark, plays the sound, lowers the shown health and then lets the body react. Hurts tells
 * real harm from a miss, a block or a resisted hit, and IsNearOwnCharacter keeps distant numbers
 * and block sounds away. While the scene is not seen, numbers and sparks are left out, but health,
 * posture and position still change. Numbers is shared with AddOwnNumber and AddGain, which add
 * texts that belong to no blow.
 */
#include "combat/hits/blow_show.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "combat/effects/skill_effect_player.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/clock.h"
#include "gamedata/tables/object_row.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/worn_look.h"

namespace combat {

using engine::Vec3;
using net::HitRecord;
using world::Figure;
using Way = HitRecord::Way;

namespace {

constexpr float Near = 200;           // of the own character: numbers are shown
constexpr float NumberHeight = 20;    // above the feet
constexpr double KnockSeconds = 0.3;  // of sliding
constexpr std::uint8_t BerserkLevel = 1;
constexpr std::string_view LightShake = "SCT_SHAKECAM0", HeavyShake = "SCT_SHAKECAM1";

// The row may be null or may not be a creature's, and a DownTime of 0 or less counts as unset:
// 3000 ms are taken then. A DownTime of 2000 gives (2000 + 500) / 1000 = 2.5 seconds, no row gives
// 3.5.
double KnockdownSeconds(const gamedata::ObjectRow* row) {
  constexpr int Usual = 3000, GettingUp = 500;  // ms
  const gamedata::CreatureDetails* creature = row ? row->AsCreature() : nullptr;
  const int down = creature && creature->DownTime > 0 ? creature->DownTime : Usual;
  return (down + GettingUp) / 1000.0;
}

}  // namespace

// Damage alone doesn't decide it: a blocked, unseen or resisted hit may carry some, and still must
// not lower the bar or make the body flinch.
bool Hurts(const HitRecord& hit) {
  return hit.Damage != 0 && hit.Kind != Way::Blocked && hit.Kind != Way::Unseen &&
         ClassifyFloatingText(hit) != NumberKind::Resisted;
}

void BlowShow::Land(const Blow& blow, bool last) {
  Figure* target = services_.Scope.FigureOf(blow.Hit.TargetId);
  if (!target) return;
  const bool seen = services_.Scope.IsSeen();
  if (seen) AddHitNumber(blow);
  if (seen && target->Body) ShowHit(blow, *target);
  // Whoever looks at a map that fills the screen still hears that he is struck.
  if (!seen || target->Body) SoundHit(blow, *target);
  // The cut is capped at what is shown, so the bar stops at 0. With 100 shown, 40 real and two
  // blows of 30 under way, the first leaves max(70, 40) = 70, and the last sets 40 whatever the
  // blows add up to.
  if (Hurts(blow.Hit)) target->ShownHp -= std::min(target->ShownHp, blow.Hit.Damage);
  target->ShownHp = last ? target->Hp : std::max(target->ShownHp, target->Hp);
  React(blow.Hit, *target);
}

// A blow that involves the own character counts as near at any distance, and so does every blow
// while there is no own figure to measure from. Otherwise somebody without a figure is not near,
// and neither is one at exactly 200.
bool BlowShow::IsNearOwnCharacter(std::uint32_t uniqueId, std::uint32_t otherId) const {
  const world::EntityScope& scope = services_.Scope;
  const Figure* own = scope.OwnFigure();
  if (scope.IsOwn(uniqueId) || scope.IsOwn(otherId) || !own) return true;
  const Figure* figure = scope.FigureOf(uniqueId);
  return figure && glm::distance(figure->Position, own->Position) < Near;
}

void BlowShow::AddHitNumber(const Blow& blow) {
  const HitRecord& hit = blow.Hit;
  // A blocked or resisted hit gets an entry too as long as it carries damage. One of 0 gets none.
  if (hit.Damage == 0 || hit.Kind == Way::Unseen ||
      !IsNearOwnCharacter(hit.TargetId, blow.CasterId))
    return;
  const world::EntityScope& scope = services_.Scope;
  Numbers.Add(
      {.UniqueId = hit.TargetId,
       .Kind = ClassifyFloatingText(hit),
       .Digits = std::to_string(hit.Damage),
       .Ink = world::FloatingTextColor(scope.IsOwn(hit.TargetId), scope.IsOwn(blow.CasterId)),
       .Start = services_.Time.Time(),
       .Height = NumberHeight});
}

void BlowShow::AddOwnNumber(std::uint32_t value) {
  const Figure* own = services_.Scope.OwnFigure();
  if (!own || value == 0 || !services_.Scope.IsSeen()) return;
  Numbers.Add({.UniqueId = own->UniqueId(),
               .Kind = NumberKind::Plain,
               .Digits = std::to_string(value),
               .Ink = engine::Color::Rgb(0x3A3AFF),
               .Start = services_.Time.Time(),
               .Height = own->PlateHeight / 2});
}

// Digits stay empty because Words take their place. Nothing is kept for later: without a figure at
// this moment the text is dropped.
void BlowShow::AddGain(std::uint32_t uniqueId, std::string words, engine::Color ink) {
  if (!services_.Scope.IsSeen() || !services_.Scope.FigureOf(uniqueId)) return;
  Numbers.Add({.UniqueId = uniqueId,
               .Kind = NumberKind::Plain,
               .Digits = {},
               .Ink = ink,
               .Start = services_.Time.Time(),
               .Height = NumberHeight,
               .Words = std::move(words)});
}

void BlowShow::ShowHit(const Blow& blow, const Figure& target) {
  const HitRecord& hit = blow.Hit;
  const bool blocked = hit.Kind == Way::Blocked;
  if (!blocked && !Hurts(hit)) return;
  const world::EntityScope& scope = services_.Scope;
  const bool own = scope.IsOwn(hit.TargetId), heavy = hit.IsCritical();
  services_.Effects.ShowHit(target, {.CasterId = blow.CasterId,
                                     .SkillId = blow.SkillId,
                                     .Number = blow.Number,
                                     .Critical = heavy,
                                     .Blocked = blocked,
                                     .Shakes = own || scope.IsOwn(blow.CasterId)});
  // Here it has to be the own character who is struck, while Shakes above is also true when he is
  // the caster. A critical hit or the berserk level alone gives LightShake, both together give
  // HeavyShake.
  const bool berserk = target.Spawn.ShowLevel == BerserkLevel;
  if (!blocked && own && (heavy || berserk))
    services_.Effects.Rows.ShakeCamera(heavy && berserk ? HeavyShake : LightShake, false);
}

void BlowShow::SoundHit(const Blow& blow, const Figure& target) {
  const HitRecord& hit = blow.Hit;
  if (hit.Kind == Way::Blocked) {
    if (IsNearOwnCharacter(hit.TargetId, blow.CasterId))
      services_.Sounds.PlayBlockSound(hit, target);
  } else if (Hurts(hit)) {
    // The caster's figure may be null, since his id is 0 when unknown. Unlike a block, a hit that
    // hurts is passed on at any distance.
    services_.Sounds.PlayHitSound(hit, services_.Scope.FigureOf(blow.CasterId),
                                  services_.Effects.Shows.Skill(blow.SkillId));
  }
}

void BlowShow::React(const HitRecord& hit, Figure& target) {
  // Knock comes first because a hit that ends him returns right after it: a dying body is still
  // pushed to its place. Of the other reactions one at most is taken, so a knockdown doesn't
  // flinch as well.
  Knock(hit, target);
  if (hit.Ends) return target.Die(hit.Kind == Way::KnockedDown || target.Posture.Lies());
  if (hit.Kind == Way::KnockedDown)
    target.FallFor(KnockdownSeconds(world::FindObject(services_.Models, target.Spawn.RefId)));
  else if (hit.Kind == Way::KnockedBack)
    target.Flinch(world::ClipId::KnockedBack);
  else if (Hurts(hit))
    target.Flinch();
}

void BlowShow::Knock(const HitRecord& hit, Figure& target) {
  if (hit.Kind == Way::KnockedBack)
    services_.Effects.PlayNamedEffect(hit.TargetId, "SYSTEM_KNOCKBACK");
  // Either step may give nothing: the hit names no place, or the place can't be turned into world
  // coordinates. Then nobody is moved, though the effect above has been played.
  const auto to = hit.Knock ? services_.Scope.RegionToWorld(*hit.Knock) : std::nullopt;
  if (!to) return;
  // The own mount goes where its rider does.
  Figure* own = hit.TargetId == services_.Scope.OwnMount ? services_.Scope.OwnFigure() : nullptr;
  Figure& goes = own ? *own : target;
  // Taken before the figure is moved, as afterwards the difference would no longer tell the
  // direction. A way of almost no length has no direction, so the old facing is kept then.
  const Vec3 way = *to - goes.Position;
  if (services_.Scope.IsSeen())
    goes.SlideTo(*to, KnockSeconds);
  else
    goes.TeleportTo(*to);
  if (glm::length(way) > 0.001f) goes.FaceYaw(world::Yaw::Of(way));
}

}  // namespace combat
