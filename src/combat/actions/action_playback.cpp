/*
 * Turns records of actions into motions and into blows that fall at their time. A started action
 * opens a cast or joins a running chain, its result finds that cast by id, and the hits of both
 * become blows in `blows_`. Step then moves the casts through their phases and lands each blow
 * that is due, by the clock or by the flight it waits for. Pointers to casts lead into the vector
 * `casts_`, so none may be kept across an addition or a removal.
 */
#include "combat/actions/action_playback.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <utility>

#include "combat/effects/skill_effect_player.h"
#include "combat/sounds/body_sounds.h"
#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_chain.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/own_groups.h"
#include "world/body/body_model.h"
#include "world/body/model_store.h"
#include "world/entities/entity_manager.h"
#include "world/entities/entity_tuning.h"

namespace combat {

using engine::Vec3;
using net::HitRecord;
using world::ClipId;
using world::Figure;

namespace {

// Seconds. Remember adds them to the time of the last blow, and Step drops the name when they are
// over.
constexpr double RecentOpponent = 20;
constexpr double LatestAnswer = 8;     // seconds after a cast's end in which its result may come
constexpr double LatestLanding = 0.5;  // seconds after the time at which a flight should be over
// World units per second: a slide over 250 units takes 0.5 s.
constexpr float DashSpeed = 500;

// One doesn't stand still for a stroke that costs nothing.
bool IsPlain(const gamedata::SkillRow& skill) {
  // A cooldown alone is enough to make a skill not plain, even if it has neither preparation nor
  // cast time.
  return skill.PreparationTime + skill.CastTime + skill.Cooldown == 0;
}

bool HasCritical(const net::ActionRecord& action) {
  return std::ranges::any_of(action.Hits, [](const HitRecord& hit) { return hit.IsCritical(); });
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
  // Both callbacks hold `this`, so the registry must not call them once this object is gone.
  services.Registry.States.BlowIsComing = [this](std::uint32_t id) { return IsBlowComing(id); };
  services.Registry.Side.RecentOpponent = [this](std::string_view name) {
    return IsRecentOpponent(name);
  };
}

double ActionPlayback::Now() const {
  return services_.Time.Time();
}

CastRecord* ActionPlayback::FindCast(std::uint32_t castId) {
  const auto found =
      std::ranges::find_if(casts_, [&](const CastRecord& cast) { return cast.Is(castId); });
  // Id 0 stands for "no cast" and finds nothing, whatever the casts in the list hold.
  return castId == 0 || found == casts_.end() ? nullptr : &*found;
}

CastRecord* ActionPlayback::LatestCastOf(std::uint32_t casterId) {
  // Searched from the back because new casts are appended: the first match is the caster's newest,
  // whether it is over or not.
  const auto found = std::find_if(casts_.rbegin(), casts_.rend(), [&](const CastRecord& cast) {
    return cast.Stage.CasterId == casterId;
  });
  return found == casts_.rend() ? nullptr : &*found;
}

CastRecord* ActionPlayback::RunningChain(std::uint32_t casterId, const gamedata::SkillRow& skill) {
  CastRecord* const cast = LatestCastOf(casterId);
  // A cast past its end takes no more steps, even while it stays in the list for a late answer.
  if (!cast || Now() >= cast->End(Now())) return nullptr;
  const SkillShows& shows = services_.Effects.Shows;
  const gamedata::SkillRow* before = shows.Skill(cast->Stage.SkillId);
  // Walks from the cast's skill along NextInChain. With a chain 10, 11, 12 and a cast of 10, skill
  // 12 is found in the second round, by way of 11. The limit on rounds ends the walk if the rows
  // form a ring.
  for (int step = 0; before && before->NextInChain != 0 && step < CastRecord::MostTimes; ++step) {
    if (before->NextInChain == skill.Id) return cast;
    before = shows.Skill(before->NextInChain);
  }
  return nullptr;
}

// What is meant to do harm makes opponents, and what does it; whoever heals somebody is no foe.
void ActionPlayback::NoteOpponents(std::uint32_t casterId, const net::ActionRecord& action,
                                   const gamedata::SkillRow* skill) {
  const world::EntityManager& registry = services_.Registry;
  Figure* caster = registry.FigureOf(casterId);
  if (!caster) return;
  // Id 0 leaves the last known skill in place, as results may come without one.
  if (action.SkillId != 0) caster->ActsBy = action.SkillId;
  bool byMonster = false;
  const auto struck = [&](std::uint32_t id) {
    const bool byOwn = registry.IsOwn(casterId);
    // Counts only between the own side and others: a blow among strangers, or of the own side on
    // itself, makes no opponent.
    if (id == 0 || byOwn == registry.IsOwn(id)) return;
    const Figure* other = byOwn ? registry.FigureOf(id) : caster;
    // Guilds at war have no other quarrel: with its end it is over.
    const bool atWar =
        other && registry.OwnState && net::IsAtWarWith(*registry.OwnState, other->Spawn.GuildId);
    // Only characters are remembered, and by name, so the entry still holds if the same one comes
    // back under another id.
    if (other && !atWar && other->Kind() == net::EntityKind::Character) Remember(other->Spawn.Name);
    byMonster |= !byOwn && caster->Kind() == net::EntityKind::Monster;
  };
  if (skill && skill->Strikes() && action.TargetId != 0) {
    caster->ActsOn = action.TargetId;
    if (registry.IsOwn(action.TargetId)) {
      // Old entries go before the new one is written, so the map doesn't grow with each monster
      // that ever struck.
      std::erase_if(struckOwn_, [this](const auto& one) { return !HasJustStruckOwn(one.first); });
      struckOwn_[casterId] = Now();
    }
    struck(action.TargetId);
  }
  // Hits count even where `skill` is null, as it is for results; then they alone make opponents.
  for (const HitRecord& hit : action.Hits)
    if (Hurts(hit)) struck(hit.TargetId);
  // Raised once for an action, after all its hits, however many of them struck.
  if (byMonster) SelfAttackedBy.Raise(casterId);
}

void ActionPlayback::Remember(const std::string& name) {
  // The old entry gives way to the new one, so a name stands here once, with its latest end: noted
  // at 100 and again at 110, it lasts until 130.
  std::erase_if(opponents_, [&](const Opponent& one) { return one.Name == name; });
  opponents_.push_back({name, Now() + RecentOpponent});
}

bool ActionPlayback::HasJustStruckOwn(std::uint32_t id) const {
  constexpr double Lately = 6;  // seconds; the slowest strike oftener
  const auto struck = struckOwn_.find(id);
  // Struck at 10, this holds up to 16 and no longer at 16 itself. An id that isn't in the map has
  // not struck.
  return struck != struckOwn_.end() && Now() - struck->second < Lately;
}

bool ActionPlayback::IsRecentOpponent(std::string_view name) const {
  // The time is checked here too, since entries that have run out stay in the list until the next
  // Step.
  return std::ranges::any_of(
      opponents_, [&](const Opponent& one) { return one.Name == name && Now() < one.Until; });
}

// Nobody strikes from where he can't reach: whoever is still on his way there, because much has
// come at once, has arrived.
void ActionPlayback::BringToBlow(const net::ActionRecord& started,
                                 const gamedata::SkillRow& skill) {
  constexpr float Behind = 20;    // his server's body, in any other case
  constexpr double Glides = 0.2;  // s; a longer way is none that anybody should see
  world::EntityRecord* caster = services_.Registry.Entities.Find(started.CasterId);
  const Figure* target = services_.Registry.FigureOf(started.TargetId);
  const auto there = caster ? caster->Goal() : std::nullopt;
  // Without a goal the caster isn't on his way anywhere, and without a target there is no distance
  // to judge by.
  if (!there || !target) return;
  const auto reaches = [&](engine::Vec3 from) {
    return glm::distance(from, target->Position) <= static_cast<float>(skill.Reach) + Behind;
  };
  // He is moved only if he can't reach from here but could from his goal. With a reach of 30 the
  // limit is 50: standing 120 away with a goal 40 away, he is moved; with a goal 60 away, he
  // stays.
  if (reaches(caster->Position) || !reaches(*there)) return;
  if (glm::distance(caster->Position, *there) > world::tuning::SnapDistance)
    caster->TeleportTo(*there);
  else
    caster->SlideTo(*there, Glides, {});
}

void ActionPlayback::PlaySkillAction(const net::ActionRecord& started) {
  if (!started.Success || FindCast(started.CastId)) return;  // or it has come before
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(started.SkillId);
  if (skill) BringToBlow(started, *skill);
  NoteOpponents(started.CasterId, started, skill);
  if (!services_.Registry.IsSeen()) {
    // A skill that nobody knows counts as a beginning, since nothing shows it to be a later step.
    const bool begins = !skill || !services_.Effects.Shows.IsLaterStep(*skill);
    CastRecord& unseen = NoteUnseen(started, begins);
    ShowHits(&unseen, started);
    return PlaySlide(started, &unseen);
  }
  // A later step of a running chain adds its id and its hits to the cast that is there; no second
  // motion begins.
  CastRecord* cast = skill ? RunningChain(started.CasterId, *skill) : nullptr;
  // A later step that comes when its movement has ended makes no second one.
  if (skill && !cast && !services_.Effects.Shows.IsLaterStep(*skill))
    cast = &Begin(started, *skill);
  // The result of this step names its own cast id, and FindCast has to lead it to the cast of the
  // whole chain.
  if (cast) cast->AddId(started.CastId);
  ShowHits(cast, started);
  PlaySlide(started, cast);
  // Stepped at once: BeginPhase takes a step as the beginning only if it comes no later than the
  // cast's start, so waiting for the next frame would lose the sound, the tracking and the hold on
  // the body.
  if (cast) StepCast(*cast, Now());
}

// Only whose it was: the result doesn't say it again. Between two steps of one he may have gone on.
CastRecord& ActionPlayback::NoteUnseen(const net::ActionRecord& started, bool begins) {
  // Only a beginning stops his walk and makes him stand up; a later step leaves him as he is.
  if (Figure* caster = begins ? services_.Registry.FigureOf(started.CasterId) : nullptr) {
    caster->BreakWalk();
    caster->Posture.Sit(false, false);
  }
  CastRecord& cast = casts_.emplace_back();
  cast.Stage = {.Use = ++uses_,
                .CasterId = started.CasterId,
                .TargetId = started.TargetId,
                .SkillId = started.SkillId};
  cast.Start = Now();
  cast.Motion = {Now(), false};
  // Over from the start, so StepCast never plays it. It stays in the list all the same, for its
  // result to find.
  cast.Over = true;
  cast.AddId(started.CastId);
  return cast;
}

CastRecord& ActionPlayback::Begin(const net::ActionRecord& started,
                                  const gamedata::SkillRow& skill) {
  world::EntityManager& registry = services_.Registry;
  SkillShows& shows = services_.Effects.Shows;
  const Figure* caster = registry.FigureOf(started.CasterId);
  const world::BodyModel* body = caster ? caster->Body.get() : nullptr;
  // Motion and timing come from the row that is played, while the cast's id and its chain stay
  // those of `skill`.
  const gamedata::SkillRow& played = shows.PlayedSkillRow(skill);
  const SkillShow show = body ? shows.Of(body->MotionGroup(), played) : SkillShow{};
  // The older cast yields to one of equal or higher priority. This has to come before the new one
  // is added: EndCast stops the figure's action only for the caster's latest cast, and a growing
  // vector may leave `before` dangling.
  if (CastRecord* before = LatestCastOf(started.CasterId);
      before && before->Priority <= (show.Motion ? show.Motion->Priority : 0))
    EndCast(*before);

  CastRecord& cast = casts_.emplace_back();
  // A skill on oneself is kept with target 0, so that BeginPhase doesn't make the figure track
  // itself.
  cast.Stage = {.Use = ++uses_,
                .CasterId = started.CasterId,
                .TargetId = started.TargetId == started.CasterId ? 0 : started.TargetId,
                .SkillId = skill.Id,
                .Critical = HasCritical(started),
                .Shakes = registry.IsOwn(started.CasterId) || registry.IsOwn(started.TargetId)};
  cast.Start = Now();
  world::ClipTimes shot;
  float ready = 0;
  if (show.Motion) {
    cast.Priority = show.Motion->Priority;
    // The same number goes into all three choices, so the ready, wait and shot clips aren't drawn
    // independently of each other.
    const int chance = services_.Dice.Integer(0, 1 << 16);
    cast.Clips[0] = show.Motion->Ready.At(chance, ClipId::None);
    cast.Clips[1] = show.Motion->Wait.At(chance, ClipId::None);
    cast.Clips[2] = show.Motion->Shot.At(chance, ClipId::Attack);
  }
  if (body) {
    // Clips that this body lacks are dropped before any times are read from them. The shot alone
    // has a substitute, the common attack, if the body has that.
    for (ClipId& clip : cast.Clips)
      if (!body->HasClip(clip)) clip = ClipId::None;
    if (cast.Clips[2] == ClipId::None && body->HasClip(ClipId::Attack))
      cast.Clips[2] = ClipId::Attack;
    shot = body->TimesOf(cast.Clips[2]);
    ready = body->ClipLength(cast.Clips[0], ClipId::None);
  }
  const ChainTimes chain = TimesOf({skill, [&shows](std::uint32_t id) { return shows.Skill(id); }});
  cast.Timing = SkillActionTiming(played, ready, shot);
  // The cast lasts at least as long as its whole chain, or RunningChain would find it ended when a
  // later step comes. A step of 1.2 s in a chain of 3 s gives 3 s.
  cast.Timing.EndTime = std::max(cast.Timing.EndTime, chain.Seconds);
  cast.PlanHits(shot, std::max(show.Hits, chain.Hits));
  // Waiting makes sense only with a clip to wait in, an id by which the answer can find the cast,
  // and no hits told already.
  const bool waits = cast.Clips[1] != ClipId::None && started.CastId != 0 && started.Hits.empty();
  cast.Motion = {Now() + cast.Timing.ShotTime, waits};
  return cast;
}

void ActionPlayback::StepCast(CastRecord& cast, double now) {
  if (cast.Over) return;
  const EffectPhase before = cast.Motion.Phase();
  const Figure* caster = services_.Registry.FigureOf(cast.Stage.CasterId);
  // Whoever has fallen meanwhile, or walked away, doesn't go on.
  const bool able = caster && !caster->Held && !caster->Posture.Lies() &&
                    (before == EffectPhase::None || caster->Posture.Acts());
  if (!able || now >= cast.End(now)) return EndCast(cast);
  const auto phase = cast.Motion.Step(now);
  if (!phase) return;
  // The old phase's effects end before the new ones start. At the first step there are none to
  // end.
  if (before != EffectPhase::None) services_.Effects.Casts.EndPhase(cast.Stage, before);
  BeginPhase(cast, *phase, now);
}

void ActionPlayback::BeginPhase(CastRecord& cast, EffectPhase phase, double now) {
  // Needs a caster that is there: StepCast has just checked it. The phase must be Ready, Wait or
  // Shot, because their distance from Ready picks the clip, 0 to 2.
  Figure& caster = *services_.Registry.FigureOf(cast.Stage.CasterId);
  CastEffects& effects = services_.Effects.Casts;
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(cast.Stage.SkillId);
  const SkillMotionRow* motion = effects.ShowOf(cast.Stage).Motion;
  const auto place = static_cast<std::size_t>(phase) - static_cast<std::size_t>(EffectPhase::Ready);
  const ClipId clip = cast.Clips[place];
  const bool onTheMove = motion && motion->AniFlag != 0;
  const double seconds = cast.End(now) - now;
  // How long the answer takes isn't known, so the action gets the longest wait on top and doesn't
  // run out in the middle of it.
  const double waits = phase == EffectPhase::Wait ? CastMotion::LongestWait : 0;
  // Steady is the time left until the first blow. With 2 s to go, an EndTime of 2 and an
  // ImpactTime of 0.8, it is 0.8 s; half a second later it would be 0.3.
  const world::TimedAction action{.Clip = clip,
                                  .Seconds = seconds + waits,
                                  .Holds = skill && !IsPlain(*skill) && !onTheMove,
                                  .OnTheMove = onTheMove,
                                  .Priority = cast.Priority,
                                  .Steady = seconds - cast.Timing.EndTime + cast.Timing.ImpactTime};
  // True for the step made at the start itself. Later phases change only the posture and don't
  // hold the body, track or sound again.
  const bool begins = now <= cast.Start;
  if (begins && !onTheMove)
    caster.Act(action);
  else
    caster.Posture.Act(action);
  if (begins) {
    effects.HoldBody(cast.Stage, seconds);
    if (cast.Stage.TargetId != 0)
      caster.Track([registry = &services_.Registry, id = cast.Stage.TargetId]() {
        // Looked up by id each time, because the target may go while the caster still turns to it;
        // then there is no place to look at.
        const Figure* target = registry->FigureOf(id);
        return target ? std::optional(target->Position) : std::nullopt;
      });
    services_.Sounds.PlayActivationSound(caster, skill);
  }
  if (phase == EffectPhase::Shot)
    effects.FireSkill(cast.Stage, caster.Body ? caster.Body->TimesOf(clip) : world::ClipTimes{},
                      cast.Targets());
  else
    effects.StartCastEffects(cast.Stage, phase);
}

void ActionPlayback::EndCast(CastRecord& cast) {
  // A second call does nothing, so several places may end the same cast.
  if (std::exchange(cast.Over, true)) return;
  services_.Effects.Casts.End(cast.Stage);
  Figure* caster = services_.Registry.FigureOf(cast.Stage.CasterId);
  // An older cast that ends late must not stop the motion of a newer one by the same caster.
  if (caster && LatestCastOf(cast.Stage.CasterId) == &cast) caster->EndAction();
}

void ActionPlayback::BreakOff(std::uint32_t casterId) {
  CastRecord* cast = LatestCastOf(casterId);
  // A cast that has its answer, or whose blows have begun, is left to run to its end.
  if (cast && !cast->Answered && cast->Motion.Phase() != EffectPhase::Shot) EndCast(*cast);
}

void ActionPlayback::StepCasts(double now) {
  for (CastRecord& cast : casts_) StepCast(cast, now);
  // Without an answer a cast that ends at 12 stays until 20, so that a late result still learns
  // whose it was. An answered one goes at 12.
  std::erase_if(casts_, [now](const CastRecord& cast) {
    return cast.Over && now >= cast.End(now) + (cast.Answered ? 0 : LatestAnswer);
  });
}

void ActionPlayback::PlayActionResult(const net::ActionRecord& result) {
  if (!result.Success) return;
  CastRecord* cast = FindCast(result.CastId);
  // An answer that the cast doesn't take is dropped whole, hits and slide included.
  if (cast && !cast->TakeAnswer(result.CastId)) return;
  if (cast) {
    const world::EntityManager& registry = services_.Registry;
    // Null for the skill: the target it was meant for has been noted at the start, so only the
    // hits add something now.
    NoteOpponents(cast->Stage.CasterId, result, nullptr);
    cast->Answered = true;
    cast->Stage.Critical = cast->Stage.Critical || HasCritical(result);
    for (const HitRecord& hit : result.Hits)
      cast->Stage.Shakes = cast->Stage.Shakes || registry.IsOwn(hit.TargetId);
  }
  ShowHits(cast, result);
  if (cast && StrikesNobody(*cast, result)) return EndCast(*cast);
  // Told to the motion so that a waiting cast can go on to its blows instead of sitting out the
  // longest wait.
  if (cast) cast->Motion.ResultArrived();
  PlaySlide(result, cast);
}

// He broke it off, or the one it was meant for has gone.
bool ActionPlayback::StrikesNobody(const CastRecord& cast, const net::ActionRecord& result) const {
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(cast.Stage.SkillId);
  // A slide without hits is still a result. Once the shot plays it is too late to take it back, so
  // the cast runs on.
  return result.Hits.empty() && !result.Slide && cast.Motion.Phase() != EffectPhase::Shot &&
         skill && skill->NeedsTarget && skill->Strikes();
}

void ActionPlayback::ShowHits(CastRecord* cast, const net::ActionRecord& action) {
  const double now = Now();
  const SkillShow show = cast ? services_.Effects.Casts.ShowOf(cast->Stage) : SkillShow{};
  for (const HitRecord& hit : action.Hits) {
    // The cast spreads its blows over the motion. Without one, each hit is the first blow and
    // falls with no delay.
    const auto slot = cast ? cast->TakeSlot(hit.TargetId, now) : CastRecord::Slot{0, 1};
    Blow blow{.At = now + slot.Delay,
              .Told = now,
              .Hit = hit,
              .Number = slot.Number,
              .CasterId = cast ? cast->Stage.CasterId : action.CasterId,
              .SkillId = cast ? cast->Stage.SkillId : action.SkillId};
    const SkillEffectSetRow* flight =
        services_.Registry.IsSeen() ? show.FlightOf(slot.Number) : nullptr;
    if (flight) WaitForFlight(blow, *cast, *flight);
    Add(blow);
  }
  if (!cast || action.Hits.empty()) return;
  // Hits that came with the start are an answer as well: StepCasts then needn't keep the cast for
  // a late one.
  cast->Answered = true;
  TellTargets(*cast, action);
}

// What nobody sees has happened as soon as it is told.
void ActionPlayback::Add(const Blow& blow) {
  if (services_.Registry.IsSeen())
    blows_.push_back(blow);
  else
    Show.Land(blow, true);
}

void ActionPlayback::WaitForFlight(Blow& blow, const CastRecord& cast,
                                   const SkillEffectSetRow& flight) {
  const double now = Now();
  // With event 0 the object leaves when the shot begins, otherwise when its own blow would fall.
  const double leaves = flight.Event == 0 ? cast.Motion.ReleaseTime(now) : blow.At;
  // Released at 10.0 and told at 10.4, the object can't be waited for any more. The flights land,
  // and the blow keeps the time from its slot.
  if (cast.Motion.Phase() == EffectPhase::Shot && leaves < now)  // told too late for it
    return services_.Effects.Air.LandFlights(cast.Stage.Use, blow.Hit.TargetId);
  FlyWith(blow, cast.Stage.Use, flight, leaves);
}

void ActionPlayback::FlyWith(Blow& blow, std::uint32_t use, const SkillEffectSetRow& flight,
                             double leaves) {
  const std::uint32_t targetId = blow.Hit.TargetId;
  const Figure* caster = services_.Registry.FigureOf(blow.CasterId);
  const Figure* target = services_.Registry.FigureOf(targetId);
  // If either figure is missing there is no distance to fly, and the blow falls when the object
  // leaves.
  const float travels =
      caster && target ? Flights::TravelTime(flight, caster->Position, target->Position) : 0;
  // Leaving at 10.0 with 0.6 s to travel, the blow is reckoned for 10.6. IsDue waits until 11.1 at
  // most, and the flight is expected until 11.6, so it outlasts the blow's own limit.
  blow.At = leaves + travels;
  blow.FlightOf = use;
  services_.Effects.Air.Expect(use, targetId, blow.At + 2 * LatestLanding);
}

bool ActionPlayback::IsDue(const Blow& blow, double now) {
  if (blow.FlightOf == 0) return now >= blow.At;
  // A blow that flies falls when its object no longer keeps it waiting, be that before or after
  // `At`; the time is only the limit if the object never tells.
  return now >= blow.At + LatestLanding ||
         !services_.Effects.Air.KeepWaitingForHit(blow.FlightOf, blow.Hit.TargetId);
}

// The own skills that fly, for whoever looks into their timing.
void ActionPlayback::TellLate(const Blow& blow, double now) const {
  if (blow.FlightOf == 0 || !services_.Registry.IsOwn(blow.CasterId)) return;
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(blow.SkillId);
  const auto object = services_.Effects.Air.FlightState(blow.FlightOf, blow.Hit.TargetId);
  // Told at 10.0, reckoned for 10.6 and shown at 10.7, this reads 0.70 s, counted 0.60 s.
  engine::LogGame(fmt::format(
      "HITLATE {} use {}: shown on the body after {:.2f} s (counted {:.2f} "
      "s), object {}{}",
      skill ? skill->CodeName : "?", blow.FlightOf, now - blow.Told, blow.At - blow.Told,
      object.Name, object.Name == "air" ? "" : fmt::format(" {:.2f} s", object.Since)));
}

void ActionPlayback::TellTargets(const CastRecord& cast, const net::ActionRecord& action) const {
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(cast.Stage.SkillId);
  if (!skill || !services_.Registry.IsOwn(cast.Stage.CasterId) ||
      skill->CodeName.find("_BASE_") != std::string_view::npos)
    return;
  std::size_t targets = 0;
  // A target counts wherever the id differs from the one before: 7, 7, 9 makes two, but 7, 9, 7
  // would make three, so hits on one target have to stand together.
  for (std::size_t i = 0; i < action.Hits.size(); ++i)
    if (i == 0 || action.Hits[i].TargetId != action.Hits[i - 1].TargetId) ++targets;
  engine::LogGame(fmt::format("TARGETS {} {} action {}: {} targets, {} hits", skill->CodeName,
                              action.SkillId == 0 ? "0xB071" : "0xB070", action.CastId, targets,
                              action.Hits.size()));
}

// A dash, or a place where the caster is at once.
void ActionPlayback::PlaySlide(const net::ActionRecord& action, const CastRecord* cast) const {
  const world::EntityManager& registry = services_.Registry;
  Figure* caster = registry.FigureOf(cast ? cast->Stage.CasterId : action.CasterId);
  if (!caster) return;
  if (const auto to = action.Slide ? registry.RegionToWorld(*action.Slide) : std::nullopt) {
    const Vec3 way = *to - caster->Position;
    // A way of no length has no direction, so he keeps the one he has.
    if (glm::length(way) > 0.001f) caster->FaceYaw(world::Yaw::Of(way));
    if (registry.IsSeen())
      caster->SlideTo(*to, glm::length(way) / DashSpeed);
    else
      caster->TeleportTo(*to);
    const ClipId wait = cast ? cast->Clips[1] : ClipId::None;
    engine::LogGame(
        fmt::format("SLIDE skill {}: {:.0f} units, WAIT clip {}, row {}",
                    cast ? cast->Stage.SkillId : action.SkillId, glm::length(way),
                    wait == ClipId::None ? "none" : std::to_string(static_cast<int>(wait)),
                    wait == ClipId::None ? "False" : "True"));
  }
  // Comes after the slide, so if a record has both, he ends up at the snap. The heading is last
  // for the same reason and overrides the way he slid.
  if (const auto at = action.Snap ? registry.RegionToWorld(*action.Snap) : std::nullopt)
    caster->TeleportTo(*at);
  if (action.Heading) caster->FaceYaw(world::Heading{*action.Heading}.ToYaw());
}

void ActionPlayback::ApplyImpact(const net::SkillImpactRecord& impact) {
  using enum net::SkillImpactRecord::Way;
  const world::EntityManager& registry = services_.Registry;
  // A trap strikes in the name of who has set it.
  const std::uint32_t owner = registry.Skills.OwnerOf(impact.BodyId);
  CastStage stage{.Use = ++uses_,
                  .CasterId = owner != 0 ? owner : impact.BodyId,
                  .TargetId = impact.Hits.empty() ? 0 : impact.Hits.front().TargetId,
                  .SkillId = impact.SkillId};
  if (impact.Kind == BloodExplosion) PlayBloodExplosion(stage);
  if (impact.Kind == Returns)
    ShowReturn(stage, impact.Hits);
  else
    for (const HitRecord& hit : impact.Hits)
      Add({.At = Now(), .Hit = hit, .CasterId = stage.CasterId, .SkillId = impact.SkillId});
  Figure* body = registry.FigureOf(impact.BodyId);
  // What dies is the body that struck, not the owner in whose name it did.
  if (body && (impact.Kind == Kills || (impact.Kind == Strikes && impact.Flag))) body->Die();
}

// What comes back does so from where it was sent. A skill that says nothing of that is the own
// character's.
void ActionPlayback::ShowReturn(CastStage& stage, const std::vector<HitRecord>& hits) {
  CastEffects& effects = services_.Effects.Casts;
  const SkillShow show = effects.ShowOf(stage);
  const bool returns = std::ranges::find(show.Rows, EffectPhase::Return,
                                         &SkillEffectSetRow::Phase) != show.Rows.end();
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(stage.SkillId);
  engine::LogGame(fmt::format("SKILLRETURN kind 2 body {} skill {} {}{} hits {}", stage.CasterId,
                              stage.SkillId, skill ? skill->CodeName : "",
                              returns ? " S_RETURN" : " SHOT", hits.size()));
  // Set before the blows are made, so they count as the own character's, in StopFor too.
  if (!returns) stage.CasterId = services_.Registry.OwnUniqueId;
  const SkillEffectSetRow* flight =
      services_.Registry.IsSeen() ? show.FlightOf(1, EffectPhase::Return) : nullptr;
  for (const HitRecord& hit : hits) {
    Blow blow{.At = Now(),
              .Told = Now(),
              .Hit = hit,
              .CasterId = stage.CasterId,
              .SkillId = stage.SkillId};
    if (flight) FlyWith(blow, stage.Use, *flight, Now());
    Add(blow);
  }
  if (returns) effects.StartCastEffects(stage, EffectPhase::Return, {&stage.TargetId, 1});
}

void ActionPlayback::PlayBloodExplosion(CastStage stage) {
  constexpr std::string_view Code = "SKILL_EU_WARLOCK_BLOODA_EXPLOSION_A";
  const gamedata::GameSnapshot* data = services_.Models.Data();
  const gamedata::SkillRow* skill =
      data && data->Reference ? data->Reference->SkillByCodeName(Code) : nullptr;
  if (!skill) return;
  // `stage` is a copy: the hits of the same impact keep the skill that the record names.
  stage.SkillId = skill->Id;
  services_.Effects.Casts.FireSkill(stage, {}, {&stage.TargetId, 1});
}

bool ActionPlayback::IsBlowComing(std::uint32_t uniqueId) const {
  return std::ranges::any_of(
      blows_, [uniqueId](const Blow& blow) { return blow.Hit.TargetId == uniqueId; });
}

// A heavy blow that the own character deals or takes.
void ActionPlayback::StopFor(const Blow& blow) {
  const world::EntityManager& registry = services_.Registry;
  if (!registry.IsOwn(blow.CasterId) && !registry.IsOwn(blow.Hit.TargetId)) return;
  const gamedata::SkillRow* skill = services_.Effects.Shows.Skill(blow.SkillId);
  if (skill && skill->Parameters.Has(gamedata::SkillTag("stns"))) stop_.StartHitStop();
}

void ActionPlayback::Step(double now, float) {
  stop_.EndHitStop(false);
  StepCasts(now);
  // After an erasure the next blow has moved to `i`, so the index advances only past those that
  // aren't due yet.
  for (std::size_t i = 0; i < blows_.size();) {
    if (!IsDue(blows_[i], now)) {
      ++i;
      continue;
    }
    // Taken out of the list before it lands, so that IsBlowComing asks about the others only. Of
    // two blows due on one body, the first lands with false and the last with true.
    const Blow blow = std::move(blows_[i]);
    blows_.erase(blows_.begin() + static_cast<std::ptrdiff_t>(i));
    TellLate(blow, now);
    StopFor(blow);
    Show.Land(blow, !IsBlowComing(blow.Hit.TargetId));
  }
  Show.Numbers.Step(now);
  std::erase_if(opponents_, [now](const Opponent& one) { return now >= one.Until; });
}

void ActionPlayback::SightChanged(bool seen) {
  if (seen) return;
  stop_.EndHitStop(true);  // no frame will
  // The casts are ended but stay in the list, since their results may still come.
  for (CastRecord& cast : casts_) EndCast(cast);
  // The list is emptied first, so whoever asks during the landing hears of no more blows to come.
  for (const Blow& blow : std::exchange(blows_, {})) Show.Land(blow, true);
}

void ActionPlayback::BodyCame(Figure& figure) {
  const CastRecord* cast = LatestCastOf(figure.UniqueId());
  // A new body in the middle of a cast takes over the phase that is running and the time that is
  // left of it.
  if (cast && !cast->Over)
    services_.Effects.Casts.BodyReplaced(cast->Stage, cast->Motion.Phase(),
                                         cast->End(Now()) - Now());
}

void ActionPlayback::Forget(std::uint32_t uniqueId) {
  // Blows on the one who has gone are dropped, while those he has dealt to others still fall.
  std::erase_if(blows_, [&](const Blow& blow) { return blow.Hit.TargetId == uniqueId; });
  std::erase_if(casts_, [&](const CastRecord& cast) { return cast.Stage.CasterId == uniqueId; });
  Show.Numbers.Forget(uniqueId);
}

}  // namespace combat
