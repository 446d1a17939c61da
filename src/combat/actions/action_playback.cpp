#include "combat/actions/action_playback.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/log.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "world/body/body_model.h"
#include "world/body/model_store.h"
#include "world/entities/entity_manager.h"

namespace combat {

using engine::Vec3;
using net::HitRecord;
using world::ClipId;
using world::Figure;

namespace {

constexpr std::size_t CastsBeforePruning = 64;
constexpr double LongestCast = 15, RecentOpponent = 20;
constexpr float DashSpeed = 500;

// One doesn't stand still for a stroke that costs nothing.
bool IsPlain(const gamedata::SkillRow& skill) {
  return skill.PreparationTime + skill.CastTime + skill.Cooldown == 0;
}

}  // namespace

ActionPlayback::ActionPlayback(const Services& services)
    : Show({.Scope = services.Registry,
            .Models = services.Models,
            .Effects = services.Effects,
            .Sounds = services.Sounds,
            .Time = services.Time}),
      services_(services),
      stop_(services.Time) {
  services.Registry.States.BlowIsComing = [this](std::uint32_t id) { return IsBlowComing(id); };
  services.Registry.Side.RecentOpponent = [this](std::string_view name) {
    return IsRecentOpponent(name);
  };
}

double ActionPlayback::Now() const {
  return services_.Time.Time();
}

const gamedata::SkillRow* ActionPlayback::Skill(std::uint32_t id) const {
  const gamedata::GameSnapshot* data = services_.Models.Data();
  return data && data->Reference && id != 0 ? data->Reference->SkillById(id) : nullptr;
}

CastRecord* ActionPlayback::FindCast(std::uint32_t castId) {
  const auto found = std::ranges::find(casts_, castId, &CastRecord::CastId);
  return castId == 0 || found == casts_.end() ? nullptr : &*found;
}

CastRecord* ActionPlayback::RunningChain(std::uint32_t casterId, const gamedata::SkillRow& skill) {
  for (auto cast = casts_.rbegin(); cast != casts_.rend(); ++cast) {
    if (cast->CasterId != casterId) continue;
    const gamedata::SkillRow* before = Now() < cast->End ? Skill(cast->SkillId) : nullptr;
    for (int step = 0; before && before->NextInChain != 0 && step < CastRecord::MostTimes; ++step) {
      if (before->NextInChain == skill.Id) return &*cast;
      before = Skill(before->NextInChain);
    }
    return nullptr;  // only the latest one goes on
  }
  return nullptr;
}

void ActionPlayback::NoteOpponents(const net::ActionRecord& action) {
  const world::EntityManager& registry = services_.Registry;
  Figure* caster = registry.FigureOf(action.CasterId);
  if (!caster) return;
  if (action.TargetId != 0) caster->ActsOn = action.TargetId;
  const bool byOwn = registry.IsOwn(action.CasterId);
  const auto strikesOwn = [&] {
    return registry.IsOwn(action.TargetId) ||
           std::ranges::any_of(action.Hits,
                               [&](const HitRecord& hit) { return registry.IsOwn(hit.TargetId); });
  };
  if (!byOwn && !strikesOwn()) return;
  if (!byOwn && caster->Kind() == net::EntityKind::Monster)
    return SelfAttackedBy.Raise(action.CasterId);
  const Figure* other = byOwn ? registry.FigureOf(action.TargetId) : caster;
  if (!other || registry.IsOwn(other->UniqueId()) || other->Kind() != net::EntityKind::Character)
    return;
  std::erase_if(opponents_, [&](const Opponent& one) { return one.Name == other->Spawn.Name; });
  opponents_.push_back({other->Spawn.Name, Now() + RecentOpponent});
}

bool ActionPlayback::IsRecentOpponent(std::string_view name) const {
  return std::ranges::any_of(
      opponents_, [&](const Opponent& one) { return one.Name == name && Now() < one.Until; });
}

void ActionPlayback::PlaySkillAction(const net::ActionRecord& started) {
  if (!started.Success) return;
  NoteOpponents(started);
  const gamedata::SkillRow* skill = Skill(started.SkillId);
  CastRecord* cast = skill ? RunningChain(started.CasterId, *skill) : nullptr;
  if (skill && !cast) {
    PruneCasts();
    casts_.push_back(Begin(started, *skill, services_.Registry.FigureOf(started.CasterId)));
    cast = &casts_.back();
  }
  ShowHits(cast, started);
  PlaySlide(started, started.CasterId);
}

CastRecord ActionPlayback::Begin(const net::ActionRecord& started, const gamedata::SkillRow& skill,
                                 Figure* caster) {
  ShotMotion motion;
  std::vector<float> times;
  if (caster && caster->Body) {
    times = caster->Body->ClipHitTimes(ClipId::Attack);
    motion = {caster->Body->ClipLength(ClipId::Attack, ClipId::Stand), times};
  }
  const ActionTiming timing = SkillActionTiming(skill, motion);
  const SkillChain chain = ChainOf(skill, [this](std::uint32_t id) { return Skill(id); });
  const double seconds = std::max(timing.EndTime, chain.Seconds);
  CastRecord cast;
  cast.CastId = started.CastId;
  cast.CasterId = started.CasterId;
  cast.SkillId = skill.Id;
  cast.Start = Now();
  cast.End = Now() + seconds;
  PlanHits(cast, timing, motion, chain.Hits);
  if (!caster || caster->Dead) return cast;
  caster->Act({.Clip = ClipId::Attack, .Seconds = seconds, .Holds = !IsPlain(skill)});
  if (started.TargetId != 0 && started.TargetId != started.CasterId)
    caster->Track([registry = &services_.Registry, id = started.TargetId]() {
      const Figure* target = registry->FigureOf(id);
      return target ? std::optional(target->Position) : std::nullopt;
    });
  std::erase_if(acting_, [&](const Acting& one) { return one.CasterId == started.CasterId; });
  acting_.push_back({started.CasterId, cast.End});
  return cast;
}

void ActionPlayback::PlayActionResult(const net::ActionRecord& result) {
  if (!result.Success) return;
  CastRecord* cast = FindCast(result.CastId);
  ShowHits(cast, result);
  PlaySlide(result, cast ? cast->CasterId : result.CasterId);
}

void ActionPlayback::ShowHits(CastRecord* cast, const net::ActionRecord& action) {
  for (const HitRecord& hit : action.Hits) {
    const double delay = cast ? cast->HitDelay(hit.TargetId, Now()) : 0;
    blows_.push_back({.At = Now() + delay,
                      .Hit = hit,
                      .CasterId = cast ? cast->CasterId : action.CasterId,
                      .SkillId = cast ? cast->SkillId : action.SkillId});
  }
  if (!cast || action.Hits.empty() || !services_.Registry.IsOwn(cast->CasterId)) return;
  const gamedata::SkillRow* skill = Skill(cast->SkillId);
  if (skill && skill->CodeName.find("_BASE_") == std::string_view::npos)
    engine::Log(fmt::format("[Tornvale] TARGETS {} action {}: {} hits", skill->CodeName,
                            cast->CastId, action.Hits.size()));
}

// A dash, or a place where the caster is at once.
void ActionPlayback::PlaySlide(const net::ActionRecord& action, std::uint32_t casterId) const {
  const world::EntityManager& registry = services_.Registry;
  Figure* caster = registry.FigureOf(casterId);
  if (!caster) return;
  if (const auto to = action.Slide ? registry.RegionToWorld(*action.Slide) : std::nullopt) {
    const Vec3 way = *to - caster->Position;
    if (glm::length(way) > 0.001f) caster->FaceYaw(world::Yaw::Of(way));
    caster->SlideTo(*to, glm::length(way) / DashSpeed);
  }
  if (const auto at = action.Snap ? registry.RegionToWorld(*action.Snap) : std::nullopt)
    caster->TeleportTo(*at);
  if (action.Heading) caster->FaceYaw(world::Heading{*action.Heading}.ToYaw());
}

void ActionPlayback::ApplyImpact(const net::SkillImpactRecord& impact) {
  using enum net::SkillImpactRecord::Way;
  for (const HitRecord& hit : impact.Hits)
    blows_.push_back(
        {.At = Now(), .Hit = hit, .CasterId = impact.BodyId, .SkillId = impact.SkillId});
  Figure* body = services_.Registry.FigureOf(impact.BodyId);
  if (body && (impact.Kind == Kills || (impact.Kind == Strikes && impact.Flag))) body->Die();
}

bool ActionPlayback::IsBlowComing(std::uint32_t uniqueId) const {
  return std::ranges::any_of(
      blows_, [uniqueId](const Blow& blow) { return blow.Hit.TargetId == uniqueId; });
}

// A heavy blow that the own character deals or takes.
void ActionPlayback::StopFor(const Blow& blow) {
  const world::EntityManager& registry = services_.Registry;
  if (services_.Time.BackgroundStepsRunning() ||
      (!registry.IsOwn(blow.CasterId) && !registry.IsOwn(blow.Hit.TargetId)))
    return;
  const gamedata::SkillRow* skill = Skill(blow.SkillId);
  if (skill && skill->Parameters.Has(gamedata::SkillTag("stns"))) stop_.StartHitStop();
}

void ActionPlayback::Step(double now, float) {
  stop_.EndHitStop(false);
  for (std::size_t i = 0; i < blows_.size();) {
    if (blows_[i].At > now) {
      ++i;
      continue;
    }
    const Blow blow = std::move(blows_[i]);
    blows_.erase(blows_.begin() + static_cast<std::ptrdiff_t>(i));
    StopFor(blow);
    Show.Land(blow, !IsBlowComing(blow.Hit.TargetId));
  }
  Show.Numbers.Step(now);
  EndActions(now);
  std::erase_if(opponents_, [now](const Opponent& one) { return now >= one.Until; });
}

void ActionPlayback::EndActions(double now) {
  std::erase_if(acting_, [&](const Acting& one) {
    if (now < one.Until) return false;
    if (Figure* caster = services_.Registry.FigureOf(one.CasterId)) caster->EndAction();
    return true;
  });
}

void ActionPlayback::PruneCasts() {
  if (casts_.size() < CastsBeforePruning) return;
  std::erase_if(casts_,
                [now = Now()](const CastRecord& cast) { return now - cast.Start > LongestCast; });
}

void ActionPlayback::Forget(std::uint32_t uniqueId) {
  std::erase_if(blows_, [&](const Blow& blow) { return blow.Hit.TargetId == uniqueId; });
  std::erase_if(acting_, [&](const Acting& one) { return one.CasterId == uniqueId; });
  Show.Numbers.Forget(uniqueId);
}

}  // namespace combat
