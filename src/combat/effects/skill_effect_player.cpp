/*
 * Brings together the casts, flights, lights and single rows of skill effects, and itself keeps
 * the named effects that belong to a body. A named effect whose body isn't there yet waits in a
 * list, and Show tries it again with each call after moving the other parts on to the same game
 * time. Blows take a path of their own: ShowHit first plays what the skill brings and falls back
 * to a common spark. SightChanged and Forget clean up the parts and the list together.
 */
#include "combat/effects/skill_effect_player.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "combat/effects/effect_limits.h"
#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/object_row.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_store.h"
#include "world/body/body_model.h"
#include "world/body/model_store.h"
#include "world/entities/entity_scope.h"
#include "world/entities/worn_look.h"

namespace combat {

using engine::Object;
using render::EffectPlayer;

// Air is given Rows, and Casts is given Shows, Rows and Air. Members are built in the order of
// their declaration, so the class must declare them in this order.
SkillEffectPlayer::SkillEffectPlayer(const Services& services)
    : Shows(services.Models),
      Rows(services),
      Air(services, Rows),
      Casts(services, Shows, Rows, Air),
      services_(services) {
  // The hook holds `this`, so the player has to stay at its address while Rows can call it. A
  // light name that the table doesn't know lights nothing.
  Rows.Flare = [this](std::string_view light, std::uint32_t on, engine::Vec3 at) {
    if (const HitLightSpec* spec = Shows.Table().Light(light))
      Lights.SpawnHitLight(services_.Models.Objects(), on, at, *spec, services_.Time.Time());
  };
}

// Null when there is no such figure, and also when the figure has no body yet.
world::BodyModel* SkillEffectPlayer::BodyOf(std::uint32_t uniqueId) const {
  const world::Figure* figure = services_.Scope.FigureOf(uniqueId);
  return figure ? figure->Body.get() : nullptr;
}

// False means only that the set has no rows. True is also the answer when the effect already
// loops, has to wait for its body, or is dropped because nobody is looking.
bool SkillEffectPlayer::PlayNamedEffect(std::uint32_t uniqueId, std::string_view name, bool loops) {
  if (Shows.Table().EffectSetRows(name).empty()) return false;
  if (loops && IsNamedEffectOn(uniqueId, name)) return true;
  // A single effect that nobody sees is not made up for later, but a loop is kept and put on once
  // there is a body.
  if (!loops && !services_.Scope.IsSeen()) return true;
  Named named{.UniqueId = uniqueId,
              .Name = std::string(name),
              .Loops = loops,
              .GivesUpAt = services_.Time.Time() + LongestWaitForBody};
  if (services_.Scope.IsSeen()) PutOn(named);
  // A single effect that found its body needs no entry. One without a body waits until GivesUpAt,
  // and a loop stays so that it can be ended or put on a new body.
  if (loops || !named.On) named_.push_back(std::move(named));
  return true;
}

void SkillEffectPlayer::EndNamedEffect(std::uint32_t uniqueId, std::string_view name) {
  std::erase_if(named_, [&](Named& named) {
    if (!named.Loops || named.UniqueId != uniqueId || named.Name != name) return false;
    End(named.Shown);
    // PutOn leaves the closing rows of a loop out, and they play here once, if the body is still
    // there.
    if (named.On)
      for (const SkillEffectSetRow& row : Shows.Table().EffectSetRows(name))
        if (row.AtEnd()) Rows.Play(row, {.Acting = *named.On});
    return true;
  });
}

bool SkillEffectPlayer::IsNamedEffectOn(std::uint32_t uniqueId, std::string_view name) const {
  return std::ranges::any_of(named_, [&](const Named& named) {
    return named.Loops && named.UniqueId == uniqueId && named.Name == name;
  });
}

void SkillEffectPlayer::ShowItemEffect(std::uint32_t uniqueId, std::uint32_t itemRefId) {
  const gamedata::ObjectRow* item = world::FindObject(services_.Models, itemRefId);
  if (item && !item->EffectSet.empty()) PlayNamedEffect(uniqueId, item->EffectSet);
}

// Plays the opening rows of a skill's set when starting, else the rows of its End phase. The same
// figure is both acting and target, so rows for either place show on it.
void SkillEffectPlayer::PlayLookStep(std::uint32_t uniqueId, const gamedata::SkillRow& skill,
                                     bool own, bool starting) {
  world::BodyModel* const body = BodyOf(uniqueId);
  if (!body || !services_.Scope.IsSeen()) return;
  // Only a set that has an OthersOnce row treats a look given by somebody else differently;
  // without one, Once is used for both.
  const auto rows = Shows.Of(body->MotionGroup(), Shows.PlayedSkillRow(skill)).Rows;
  // What others give looks the same unless the set says otherwise.
  const bool others = !own && std::ranges::find(rows, EffectPhase::OthersOnce,
                                                &SkillEffectSetRow::Phase) != rows.end();
  const EffectPhase once = others ? EffectPhase::OthersOnce : EffectPhase::Once;
  for (const SkillEffectSetRow& row : rows)
    if (starting ? row.BelongsTo(once, false) : row.Phase == EffectPhase::End)
      Rows.Play(row, {.Acting = *body, .Target = services_.Scope.FigureOf(uniqueId)});
}

namespace {

// Where a blow from there meets him: on his outside, half way up.
engine::Vec3 ImpactPoint(const world::Figure& target, const world::Figure* from) {
  constexpr float Inside = 0.8f;
  const engine::Vec3 middle = target.Position + engine::Vec3(0, target.PlateHeight / 2, 0);
  const world::Model* const shape = target.Body->Shape();
  if (!from || !shape || shape->RestBounds().Empty()) return middle;
  const engine::Object& root = target.Body->Root();
  // The bounds are those of the unturned shape, so the direction is brought into the body's own
  // axes first and turned back in the return.
  engine::Vec3 way = glm::conjugate(root.Rotation()) * (from->Position - target.Position);
  way.y = 0;
  if (glm::length(way) < 0.001f) return middle;
  way = glm::normalize(way);
  const engine::Vec3 half = shape->RestBounds().Extent() * std::abs(root.Scale().x);
  // Distance from the middle to the side of the box along `way`. With halves of 1 and 2 and a way
  // of (0.6, 0.8), the sides are 1.67 and 2.5 away; the nearer one counts, and 0.8 of it puts the
  // point 1.33 out. The 0.01 keeps a way along one axis from dividing by zero.
  const float out = std::min(half.x / std::max(std::abs(way.x), 0.01f),
                             half.z / std::max(std::abs(way.z), 0.01f));
  return middle + root.Rotation() * way * (out * Inside);
}

}  // namespace

void SkillEffectPlayer::ShowHit(const world::Figure& target, const Hit& hit) {
  if (!target.Body || !target.Body->IsShown() || !services_.Scope.IsSeen()) return;
  // ShowOwnHit comes before the question of detail because its rows are still heard when nothing
  // of the blow may be seen. Only the common spark is left out then.
  if (hit.Blocked || ShowOwnHit(target, hit) ||
      Casts.DetailOfBlows(hit.CasterId) == CastDetail::Nothing)
    return;
  Rows.Spark(SparkOf(target, hit.Critical), target,
             ImpactPoint(target, services_.Scope.FigureOf(hit.CasterId)));
}

// What the skill itself brings for this blow; false: nothing is seen of it.
bool SkillEffectPlayer::ShowOwnHit(const world::Figure& target, const Hit& hit) {
  const world::Figure* const caster = services_.Scope.FigureOf(hit.CasterId);
  const gamedata::SkillRow* const skill = Shows.Skill(hit.SkillId);
  if (!caster || !caster->Body || !skill) return false;
  const bool seen = Casts.DetailOfBlows(hit.CasterId) != CastDetail::Nothing;
  const SkillShow show = Shows.Of(caster->Body->MotionGroup(), Shows.PlayedSkillRow(*skill));
  bool shown = false;
  for (const SkillEffectSetRow& row : show.Rows) {
    // Event 0 fits every blow and an Event of 2 only the second. Rows with Damage 0 don't belong
    // to blows.
    if (row.Damage == 0 || (row.Event != 0 && row.Event != hit.Number) ||
        !row.SubKey.Allow(hit.Critical))
      continue;
    const bool played =
        Rows.Play(
            row,
            {.Acting = *caster->Body, .Target = &target, .Shakes = hit.Shakes, .Seen = seen}) !=
        nullptr;
    // The row has been played before this line, so an earlier success doesn't keep later rows from
    // playing.
    shown = shown || played;
  }
  if (!show.Motion || !seen) return shown;
  const engine::Vec3 at = ImpactPoint(target, caster);
  Rows.Flare(show.Motion->Light, target.UniqueId(), at);
  // A spark of the motion returns true, which keeps ShowHit from adding the common one.
  if (show.Motion->DamageEfp.empty()) return shown;
  Rows.Spark(show.Motion->DamageEfp, target, at);
  return true;
}

// Each kind of target is looked up once, and an empty entry remembers that it has no file of its
// own. The result may point into hitFiles_, so it is meant to be used at once and not kept.
std::string_view SkillEffectPlayer::SparkOf(const world::Figure& target, bool critical) {
  const auto [known, isNew] = hitFiles_.try_emplace(target.Spawn.RefId);
  const gamedata::ObjectRow* row =
      isNew ? world::FindObject(services_.Models, target.Spawn.RefId) : nullptr;
  if (row) {
    // A CodeName of "MOB_A" leads to "hiteffect/mob_a.efp".
    std::string file = "hiteffect/" + engine::ToLower(row->CodeName) + ".efp";
    if (services_.Effects.LoadEffectFile(file)) known->second = std::move(file);
  }
  if (!known->second.empty()) return known->second;
  return critical ? "hiteffect/hit_cri.efp" : "hiteffect/hit.efp";
}

void SkillEffectPlayer::Show(double now, float) {
  Casts.Step(now);
  Air.Step(now);
  Lights.Step(now);
  // An effect without a body is tried again, which also brings a loop back when its old body was
  // replaced. Single effects leave once they are put on or their time is up; loops stay until
  // EndNamedEffect or Forget takes them out.
  std::erase_if(named_, [&](Named& named) {
    if (!named.On) PutOn(named);
    return !named.Loops && (named.On || now >= named.GivesUpAt);
  });
}

// What flies or burns for a moment is over when somebody looks again.
void SkillEffectPlayer::SightChanged(bool seen) {
  if (seen) return;
  Casts.Clear();
  Air.Clear();
  Lights.Clear();
  std::erase_if(named_, [](const Named& named) { return !named.Loops; });
}

void SkillEffectPlayer::Forget(std::uint32_t uniqueId) {
  Casts.Forget(uniqueId);
  Air.Forget(uniqueId);
  if (services_.Scope.IsOwn(uniqueId)) Lights.Clear();  // the place was left
  // Unlike EndNamedEffect, this plays no closing rows.
  std::erase_if(named_, [&](Named& named) {
    if (named.UniqueId != uniqueId) return false;
    End(named.Shown);
    return true;
  });
}

// The list is emptied as well, so nothing in it is ended twice.
void SkillEffectPlayer::End(Objects& objects) {
  for (const auto& object : objects) EffectPlayer::EndEffect(object.Get());
  objects.clear();
}

void SkillEffectPlayer::PutOn(Named& named) {
  world::BodyModel* body = BodyOf(named.UniqueId);
  if (!body) return;
  End(named.Shown);  // what was left where another body stood
  // Set before the rows play and whether or not they show anything, so Show doesn't start the same
  // effect again with each call.
  named.On = body;
  for (const SkillEffectSetRow& row : Shows.Table().EffectSetRows(named.Name)) {
    // A single effect plays its closing rows together with the others, since nothing ends it
    // later.
    if (row.AtEnd() && named.Loops) continue;
    // Only the objects of loops are remembered, because only they have to be ended from here.
    if (Object* shown = Rows.Play(row, {.Acting = *body, .Loops = named.Loops});
        shown && named.Loops)
      named.Shown.emplace_back(shown);
  }
}

}  // namespace combat
